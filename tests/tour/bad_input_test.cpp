// Every server message with bad bodies (tour/bad_bodies.h): once under the bare HUD, and again while each window that asks for it
// or is sent it is open, as the answer to its opening and to its buttons. An error may be reported. A crash, a sanitizer's report,
// a hang and a player's name that turns into a link fail. In sound messages such a name must show just as it is written.
#include <unistd.h>

#include <csignal>
#include <map>

#include "all_systems.h"
#include "app/const/GlobalDef.h"
#include "app/session.h"
#include "client_test.h"
#include "core/format.h"
#include "core/report.h"
#include "engine/inspect.h"
#include "practice/showcase.h"
#include "tour/bad_bodies.h"
#include "tour/chatter.h"
#include "tour/texts.h"
#include "tour/tour.h"

namespace {

constexpr int kHighestId = 9999;
constexpr int kPatience = 120;                     // s of real time for one message or tap, on a busy machine
constexpr size_t kMostButtons = 10;                // of a window

// PLAY_SEED=17 makes other bodies than the usual ones.
uint64_t otherSeed() {
    const char* wanted = std::getenv("PLAY_SEED");
    return wanted ? std::strtoull(wanted, nullptr, 10) : 0;
}

// Ends the program when what runs within its life does not.
class Watchdog {
public:
    explicit Watchdog(std::string doing) : doing_(std::move(doing)), turn_(doing_) {
        std::signal(SIGALRM, [](int) {
            std::fprintf(stderr, "It hangs in: %s\n", currentTurns().c_str());
            std::abort();
        });
        alarm(kPatience);
    }
    ~Watchdog() { alarm(0); }

private:
    std::string doing_;
    Turn turn_;
};

// The veteran in the practice game, whose answers can be spoiled on their way.
class BadGame : public ClientTest {
public:
    BadGame() {
        startClient("android");
        enterAsVeteran();
        MessageState::onRequest = [this](const Request& request) {
            waiting_.push_back(request);
            return true;
        };
        View::onFrame([this] { work(); });
        showcase.emplace();
        if (otherSeed()) seedRandom(otherSeed());
    }
    ~BadGame() override {
        MessageState::onRequest = [](const Request&) { return true; };     // windows may still send while the client shuts down
        forgetErrors();
    }
    void TestBody() override {}

    void run(const std::string& steps) { server.run(steps); }
    void forgetErrors() { folder.messages.clear(); }
    static void deliver(const MsgFrame& frame) { net().ParseMsg(net()._connected_kuafu, ByteArray(frame.bytes())); }

    std::optional<Showcase> showcase;
    std::optional<Bad> bad;                        // what becomes of the answers
    bool renames = false;                          // all players and guilds get the hostile name
    std::map<int, MsgFrame> heard;                 // the last sound message of each id

private:
    void work() {
        for (const Request& request : std::exchange(waiting_, {})) {
            const std::string payload = request.body ? MsgParser::encode(request.id, request.body).value_or("") : "";
            server.play({.id = request.id, .uuid = request.uuid, .payload = payload}, [this, id = request.id](ByteArray bytes) {
                MsgFrame frame = MsgFrame::read(std::move(bytes));
                if (renames) frame = renamed(frame);
                if (!bad && !isChatter(frame.id) && frame.result == 0) heard[frame.id] = frame;
                replies_.push_back(bad && frame.id == id && !isChatter(id) ? spoiled(frame, *bad) : frame);
            });
        }
        for (const MsgFrame& reply : std::exchange(replies_, {})) deliver(reply);
    }

    std::vector<Request> waiting_;
    std::vector<MsgFrame> replies_;
};

void expectNoLinkFromAName(const std::string& doing) {
    for (const Inspect::Writing& writing : Inspect::writings(scene::root())) {
        if (!scene::isKind(writing.node, "RichText")) continue;
        const bool isLink = writing.node.as<RichText>().markup().find("<a href='event:open,Panel_gm'") != std::string::npos;
        EXPECT_FALSE(isLink) << "a name is markup in " << pathOf(writing.node) << ", after " << doing << ": use MyUtil::shownName";
    }
}

// Answers how often the hostile name shows.
int expectNamesAsWritten(Node root, const std::string& doing) {
    expectNoLinkFromAName(doing);
    int shown = 0;
    for (const Inspect::Writing& writing : Inspect::writings(root)) {
        std::string rest = writing.words;
        std::erase(rest, '\n');
        for (size_t at; (at = rest.find(kHostileName)) != std::string::npos; ++shown) rest.erase(at, std::size(kHostileName) - 1);
        for (const char* scrap : {"href", "gm'", "&gt;"})
            EXPECT_EQ(rest.find(scrap), std::string::npos)
                << pathOf(writing.node) << " garbles a name, after " << doing << ": " << writing.words;
    }
    return shown;
}

void attempt(const std::string& what, Bad bad, const std::function<void()>& action) {
    const std::string doing = what + " (" + nameOf(bad) + ")";
    const Watchdog watchdog(doing);
    guarded("bad input", action);
    Showcase::settle(0.1);
    if (bad == Bad::texts) expectNoLinkFromAName(doing);
}

void send(MsgFrame frame, Bad bad) {
    frame.uuid = 0;
    attempt("message " + std::to_string(frame.id), bad, [&] { BadGame::deliver(spoiled(frame, bad)); });
}

class BadMessages : public testing::TestWithParam<Bad> {};

TEST_P(BadMessages, NoneHarmsTheClient) {
    std::optional<BadGame> game;
    int sent = 0;
    for (int id = 1; id <= kHighestId; ++id) {
        if (MsgProtocol::respName(id).empty()) continue;
        if (!game || !MAIN_IS_IN_GAME) {
            game.reset();
            game.emplace();
            seedRandom(static_cast<uint64_t>(id) + otherSeed());
        }
        send({.id = id}, GetParam());
        game->showcase->clear();
        ++sent;
    }
    EXPECT_GT(sent, 500);
}
INSTANTIATE_TEST_SUITE_P(Hud, BadMessages, testing::ValuesIn(kAllBad), [](const auto& each) { return nameOf(each.param); });

// What comes with the login or only after a tap, and the proof that there are names to judge.
TEST(HostileName, ShowsAsItIsWritten) {
    NEEDS_ALL_SYSTEMS();
    BadGame game;
    game.renames = true;
    net().sendPbMsg(C_2_IdMsg, {{"strValue", game::selectedId}});
    Showcase::settle(2);
    struct Case { const char *window, *command = nullptr, *list = nullptr; Value args = {}; };
    const Case cases[]{
        {.window = "Panel_chat", .args = Record{{"par", 6}}},  // every channel; it would open on the tab chosen last
        {"Panel_rank"},
        {"Panel_family_base"},
        {"Panel_team_base", "gmteam"},
        {"Panel_friends"},
        {"Panel_xunbao_base"},
        {.window = "Panel_mail", .list = "list_mail"},
        {.window = "top_notice", .command = "gmnotices"},
    };
    for (const auto& [window, command, list, args] : cases) {
        game.showcase->clear();
        const Node widget = LayerManager::open(window, args, false, true)->widget;
        if (command) game.run(formatText(R"([["do", "%s"]])", {command}));
        Showcase::settle(1);
        int shown = expectNamesAsWritten(widget, window);
        for (int row = 1; list && Player::find(list, row); ++row) {
            Player::tap(list, row);
            Showcase::settle();
            shown += expectNamesAsWritten(widget, window);
        }
        EXPECT_GT(shown, 0) << window;
    }
}

class BadAnswers : public testing::Test {
public:
    explicit BadAnswers(std::string subject) : subject_(std::move(subject)) {}

    void TestBody() override {
        const std::vector<Sight>& sights = Tour::sightsOn(On::phone);
        const auto sight = std::ranges::find(sights, subject_, &Sight::subject);
        if (sight == sights.end()) return;
        const Turn turn(subject_);
        BadGame game;
        game.showcase->supply(*sight);
        game.heard.clear();
        game.renames = true;
        game.showcase->show(*sight);
        expectNamesAsWritten(scene::root(), "opening");
        game.renames = false;
        for (Bad bad : kAllBad) {
            if (!MAIN_IS_IN_GAME) return;
            spoilWindow(game, *sight, bad);
        }
    }

private:
    static void spoilWindow(BadGame& game, const Sight& sight, Bad bad) {
        auto reopen = [&] {
            game.showcase->clear();
            game.showcase->open(sight);
            Showcase::settle(0.2);
        };
        game.bad.reset();
        guarded("opening", reopen);
        game.bad = bad;
        const Panel* subject = Showcase::shown(sight);
        std::vector<Node> buttons = subject ? Inspect::buttons(subject->widget) : std::vector<Node>();
        std::erase_if(buttons, [](const Node& button) { return button.name() == "btn_close" || !scene::isKind(button, "Button"); });
        buttons.resize(std::min(buttons.size(), kMostButtons));
        for (const Node& button : buttons)
            if (button.shown()) attempt("a tap on " + pathOf(button), bad, [&] { button.click(); });

        attempt("opening", bad, reopen);
        for (const auto& [id, frame] : std::map(game.heard))
            if (MAIN_IS_IN_GAME) send(frame, bad);
        attempt("a while", bad, [] { Showcase::settle(2); });
    }

    std::string subject_;
};

}  // namespace

void registerBadInputTests() {
    for (const std::string& subject : Showcase::subjects())
        testing::RegisterTest("BadAnswers", subject.c_str(), nullptr, nullptr, __FILE__, __LINE__, [subject] {
            return new BadAnswers(subject);
        });
}
