// A random player lives in the practice game: he opens windows, taps whatever can be tapped, drags, walks, fights and travels, while
// some requests are refused and some answers come late. Whenever all is quiet, the client and the server must agree on his values,
// money among them, on his things and on his place; he stands on free ground, and no error was reported.
//
// A seed makes a whole life: the device, the character and each action. A failure tells how to live it again:
//     PLAY_SEED=17 PLAY_ACTIONS=300 build/quick/client_tests --gtest_filter='RandomPlayer*'
// PLAY_TELLS=1 prints the messages of that life. PLAY_DEVICE=android (or windows1) chooses the device, and with PLAY_SECONDS=3600
// ever new seeds follow each other for an hour. With PLAY_HOSTILE=1 many answers are bad (tour/bad_bodies.h), and only a crash or a
// sanitizer's report fails.
#include <cmath>
#include <cstdlib>
#include <deque>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/const/attributes.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/maps.h"
#include "app/net/state/own_values.h"
#include "client_test.h"
#include "core/format.h"
#include "core/report.h"
#include "engine/input.h"
#include "engine/inspect.h"
#include "native/world/ghosts.h"
#include "practice/reach/taps.h"
#include "practice/rules/speech.h"
#include "practice/showcase.h"
#include "practice/world/attributes.h"
#include "practice/world/world.h"
#include "tour/bad_bodies.h"
#include "tour/chatter.h"
#include "tour/texts.h"

namespace {

int setting(const char* name, int usual) {
    const char* wanted = std::getenv(name);
    return wanted ? std::atoi(wanted) : usual;
}

std::string deviceOf(int seed) {
    const char* wanted = std::getenv("PLAY_DEVICE");
    if (wanted) return wanted;
    return seed % 2 ? "android" : "windows1";
}

bool chance(int oneIn) { return randomInt(1, oneIn) == 1; }

Vec2 anyPoint() {
    const auto x = static_cast<float>(randomReal()), y = static_cast<float>(randomReal());
    return View::origin() + Vec2{View::visible().w * x, View::visible().h * y};
}

// What one side holds for true, each thing by its name -------------------------------------------------------------

using Facts = std::map<std::string, std::string>;

void addItem(Facts& facts, const Value& item) {
    const std::string place = formatText("container %d, slot %d", {item["currentIndexX"].i(), item["currentIndexY"].i()});
    facts[place] = formatText("%d of %s (%s)", {item["count"].i(), item["id"].str(), item["realId"].str()});
}

// Two stores are told only when their windows ask.
bool isTold(int container) { return container >= 0 && container != ItemConst::storegeIndex && container != ItemConst::xunBaoStoreIndex; }

// The client makes a factor of the speed, and says the opposite of the fashions.
bool isKept(int key, const Value& state) {
    if (key == Const::net_speed || key == Const::net_fashion_show || Const::AttNotNeed2Str(key)) return false;
    return loginSourceOf(key) || state["attributes"].has(Const::attributeName(key));
}

std::string rounded(const Value& value) { return numberText(std::round(value.num() * 1000) / 1000); }

Facts ofTheClient(const Value& state) {
    Facts facts;
    facts["place"] = formatText("%s at %d,%d", {net().mCurMapId, MainRole::getAttr(Const::net_x), MainRole::getAttr(Const::net_y)});
    for (int key = 0; key < Const::attribute_count; ++key)
        if (isKept(key, state)) facts[std::string(Const::attributeName(key))] = rounded(net().getPlayerValue(key));
    for (const auto& [container, items] : net().itemsInfo.fields())
        for (const auto& [slot, item] : items.fields())
            if (isTold(item["currentIndexX"].i())) addItem(facts, item);
    return facts;
}

Facts ofTheServer(const Value& state) {
    Facts facts;
    const Practice::Place place = Practice::here(state);
    facts["place"] = formatText("%s at %d,%d", {place.map, place.x, place.y});
    for (int key = 0; key < Const::attribute_count; ++key)
        if (isKept(key, state))
            facts[std::string(Const::attributeName(key))] = rounded(Practice::attribute(state, Const::attributeName(key)));
    for (const Value& item : state["items"].items())
        if (isTold(item["currentIndexX"].i())) addItem(facts, item);
    return facts;
}

// The first thing of which only one side knows, or both differently.
std::string firstDifference(const Facts& client, const Facts& server) {
    auto tell = [](const Facts& facts, const std::string& name) { return facts.contains(name) ? facts.at(name) : "nothing"; };
    for (const Facts* side : {&client, &server})
        for (const auto& [name, fact] : *side)
            if (tell(client, name) != tell(server, name))
                return name + ": the client has " + tell(client, name) + ", the server " + tell(server, name);
    return {};
}

// The life ---------------------------------------------------------------------------------------------------------

class RandomPlayer : public ClientTest {
public:
    explicit RandomPlayer(int seed) : seed_(seed) {
        Practice::isTerse = seed % 4 == 3 || seed % 4 == 0;
        startClient(deviceOf(seed));
        const bool isNew = seed / 2 % 2;
        if (isNew) {
            rich = true;
            enterGame();
            serve();
        } else enterAsVeteran();
        MessageState::onRequest = [this](const Request& request) {
            take(request);
            return true;
        };
        View::onFrame([this] { deliver(); });
        showcase_.emplace();
        seedRandom(static_cast<uint64_t>(seed));
    }
    ~RandomPlayer() override {                     // windows may still send as they close
        MessageState::onRequest = [](const Request&) { return true; };
    }
    void TestBody() override {}

    // Ends early with a fault, and when he has tapped his way out of the game.
    void live(int actions) {
        while (acted < actions && MAIN_IS_IN_GAME && fault_.empty()) {
            const std::string now = formatText("PLAY_SEED=%d PLAY_ACTIONS=%d", {seed_, ++acted});
            const Turn turn(now);                  // a crash tells it
            act();
            if (MAIN_IS_IN_GAME) judge();
        }
        if (fault_.empty()) return;
        for (const std::string& action : lastActions_) fault_ += "\n    " + action;
        ADD_FAILURE() << fault_ << "\nPLAY_SEED=" << seed_ << " PLAY_DEVICE=" << deviceOf(seed_) << " PLAY_ACTIONS=" << acted;
    }

    int acted = 0, compared = 0;

private:
    // What differs may still be under way. It counts when it is the same a second later.
    void judge() {
        constexpr double kPatience = 1;            // seconds
        if (isHostile_) return folder.messages.clear();
        if (std::string before = difference(); !before.empty()) {
            step(kPatience);
            if (MAIN_IS_IN_GAME && difference() == before) fault_ = before;
        }
        for (const std::string& error : std::exchange(folder.messages, {})) fault_ = error;
    }

    std::string difference() {
        if (!isQuiet()) return {};
        ++compared;
        const Value state = server.state();
        const Practice::Place place = Practice::here(state);
        const std::string found = firstDifference(ofTheClient(state), ofTheServer(state));
        if (!found.empty() || !NetCC::getMap()->getLogicBlock(place.x, place.y)) return found;
        return formatText("he stands on a blocked tile, %s at %d,%d", {place.map, place.x, place.y});
    }

    // No answer is under way, no walk, and no prize that is shown later.
    bool isQuiet() const {
        return arriving_.empty() && Clock::now() >= lateUntil_ && MainRole::getState() == Const::STATE_IDLE && net().choujiang_msg.empty();
    }

    void act() {
        struct Habit { int weight; void (RandomPlayer::*act)(); };
        static constexpr Habit kHabits[]{
            {58, &RandomPlayer::tapButton},  {8, &RandomPlayer::tapPoint}, {8, &RandomPlayer::drag},  {4, &RandomPlayer::pressKey},
            {10, &RandomPlayer::openWindow}, {4, &RandomPlayer::travel},   {4, &RandomPlayer::clear}, {4, &RandomPlayer::fight},
        };
        constexpr double kLongestDelay = 3000;     // ms
        if (chance(8)) lateUntil_ = Clock::now() + randomReal() * kLongestDelay;
        int choice = randomInt(1, 100);
        for (const Habit& habit : kHabits) {
            if (choice > 0 && choice <= habit.weight) (this->*habit.act)();
            choice -= habit.weight;
        }
        step(randomReal() * 2);
    }

    void tapButton() {
        const std::vector<Node> buttons = Inspect::buttons(scene::root());
        if (buttons.empty()) return;
        const Node button = buttons[static_cast<size_t>(randomInt(0, static_cast<int>(buttons.size()) - 1))];
        const std::string name = pathOf(button);
        const std::optional<Vec2> spot = Reach::spotOn(button);
        if (!spot) return;
        note("taps " + name);
        Input::tap(*spot);
    }

    void tapPoint() {
        const Vec2 point = anyPoint();
        note(formatText("taps at %.0f, %.0f", {point.x, point.y}));
        Input::tap(point);
    }

    void drag() {
        const Vec2 from = anyPoint(), to = anyPoint();
        note(formatText("drags from %.0f, %.0f to %.0f, %.0f", {from.x, from.y, to.x, to.y}));
        Player::drag(from, to, randomInt(0, 1));
    }

    void pressKey() {
        constexpr std::string_view kKeys = "123456abcdefghijklmnopqrstuvwxyz";
        const char key = kKeys[static_cast<size_t>(randomInt(0, static_cast<int>(kKeys.size()) - 1))];
        note(std::string("presses ") + key);
        for (bool down : {true, false}) Input::key(Input::keyCode(key), down);
    }

    void openWindow() {
        static const std::vector<std::string> names = Showcase::subjects();
        const std::string& name = names[static_cast<size_t>(randomInt(0, static_cast<int>(names.size()) - 1))];
        if (!LayerManager::getComponentByName(name)) return;   // a page
        note("opens " + name);
        try {
            showcase_->open({name, name});
        } catch (const std::runtime_error&) {      // the way to its map was refused
        }
    }

    void travel() {
        const Value maps = GameConfigManager::gameMaps.rows();
        const Value map = maps[randomInt(1, static_cast<int>(maps.size()))]["id"];
        note("travels to " + map.str());
        net().enterMap(map);
    }

    void clear() {
        note("closes all windows");
        showcase_->clear();
    }

    void fight() {
        note(MainRole::_autoFight ? "fights no longer" : "fights");
        if (MainRole::_autoFight) MainRole::stopMoveAndFight();
        else MainRole::startAutoFight();
    }

    void note(const std::string& action) {
        constexpr size_t kTold = 12;
        lastActions_.push_back(action);
        if (lastActions_.size() > kTold) lastActions_.pop_front();
        if (tells_) std::puts(action.c_str());
    }

    // The line to the server -----------------------------------------------------------------------------------------

    struct Arriving { bool cross; MsgFrame frame; };

    void take(const Request& request) {
        tell(MsgProtocol::reqName(request.id), request.body);
        if (!isChatter(request.id) && chance(15))
            return arriving_.push_back({request.cross, {.id = request.id, .uuid = request.uuid, .result = -1}});
        auto receive = [this, cross = request.cross](ByteArray bytes) { arriving_.push_back({cross, MsgFrame::read(std::move(bytes))}); };
        const std::string payload = request.body ? MsgParser::encode(request.id, request.body).value_or("") : "";
        server.play({.id = request.id, .uuid = request.uuid, .payload = payload}, receive, request.cross);
    }

    void deliver() {
        if (Clock::now() < lateUntil_) return;
        for (Arriving& next : std::exchange(arriving_, {})) {
            if (next.cross && !net()._connected_kuafu) continue;           // that line is closed
            MsgFrame& frame = next.frame;
            if (isHostile_ && !isChatter(frame.id) && chance(4)) frame = spoiled(frame, kAllBad[randomInt(0, std::size(kAllBad) - 1)]);
            if (tells_) tell("    " + std::to_string(frame.result) + " " + std::string(MsgProtocol::respName(frame.id)), bodyOf(frame));
            net().ParseMsg(net()._connected_kuafu, ByteArray(frame.bytes()));      // what home answers on the way there counts too
        }
    }

    static Value bodyOf(const MsgFrame& frame) { return frame.payload.empty() ? Value() : MsgParser::decode(frame.id, frame.payload); }
    void tell(std::string_view what, const Value& body) const {
        if (tells_) std::printf("%8.2f %s %s\n", Clock::now() / 1000, std::string(what).c_str(), toJson(body).c_str());
    }

    int seed_;
    const bool tells_ = std::getenv("PLAY_TELLS"), isHostile_ = std::getenv("PLAY_HOSTILE");
    std::optional<Showcase> showcase_;
    std::vector<Arriving> arriving_;
    double lateUntil_ = 0;                         // ms
    std::deque<std::string> lastActions_;
    std::string fault_;
};

TEST(RandomPlayer, AgreesWithTheServer) {
    constexpr int kLives = 4, kActions = 60;
    const bool isChosen = std::getenv("PLAY_SEED");
    const int first = setting("PLAY_SEED", 1), actions = setting("PLAY_ACTIONS", kActions);
    const std::chrono::seconds wanted(setting("PLAY_SECONDS", 0));
    const auto start = std::chrono::steady_clock::now();
    int lives = 0, acted = 0, compared = 0;
    do {
        RandomPlayer player(first + lives++);
        player.live(actions);
        acted += player.acted;
        compared += player.compared;
    } while (wanted.count() ? std::chrono::steady_clock::now() - start < wanted : !isChosen && lives < kLives);
    std::printf("%d lives, %d actions, %d comparisons\n", lives, acted, compared);
    EXPECT_TRUE(compared > 0 || std::getenv("PLAY_HOSTILE"));
}

}  // namespace
