// The program: reads its options, then plays in a window, or unseen to take pictures and to walk the roads.
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "app/MsgParser.h"
#include "app/MsgProtocol.h"
#include "app/MyLog.h"
#include "app/MyApp.h"
#include "app/StartApp.h"
#include "app/const/Const.h"
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "core/clock.h"
#include "core/json.h"
#include "core/random.h"
#include "core/report.h"
#include "engine/audio.h"
#include "engine/files.h"
#include "engine/skin.h"
#include "engine/view.h"
#include "native/device.h"
#include "practice/phone.h"
#include "practice/player.h"
#include "practice/reach/reach.h"
#include "practice/server.h"
#include "practice/shots.h"
#include "practice/showcase.h"
#include "practice/system_roads.h"

static constexpr const char* kHelp = R"(The client of the game. Without --server it plays against a practice server of its own.

  --server HOST:PORT     the game server
  --descriptor FILE      the server's compiled message definitions, in place of proto/message.pb
  --platform KIND        windows1 (the PC client: what a window shows unless said otherwise), android or ios (a phone), windows (the
                         developers' kind, which tells of errors on the screen: what is taken or walked unseen)
  --size WxH             of the window; else 1700x955 for the PC client and 1134x750 for the others
  --user FOLDER          where settings and downloads are kept
  --account NAME[:TOKEN] logs in through the operator's services (PlatformConfig.json), as if a publisher's channel had sent him
  --channel ID           whose addresses a phone then uses: a channel of that file; the PC client uses those of "kzgame"
  --tell MESSAGE         what a channel's SDK or launcher tells the client, as "onInit|5062|kzgame|..."; may be given several times
  --messages             lists the messages as side_id_body, C the client's and S the server's, and ends
  --attributes           lists the codes of message 353 with their names, and ends
  --log                  prints each message that goes out or comes in, and each picture that is missing

  --shot NAME FILE [JSON]   opens a window, page or scene unseen and saves its picture; the JSON are its arguments
  --tap NAME                before that, taps what has this name, title or words of a link; may be given several times.
                            "list_item:3" is the third item
  --shots FOLDER [PATTERN]  saves a picture of each window and page, and sheets of six. The pattern is a part of their names or
                            a system's folder, or a regular expression of such: "forge|Panel_bag"
  --play                    plays without a window: a new character's main road, then the veteran's short road through each
                            system; ends with 0 when all went well
  --reach [PATTERN]         walks the veteran's way from the HUD to each window, as res/reach lists them; ends with 0 when he got
                            to all. The pattern is that of --shots
  --help
)";

struct Options {
    std::string platform, server, descriptor, user;
    PracticePhone::Account account{.name = ""};
    bool log = false;
    std::optional<Size> size;
    std::string shot, picture, shots, pattern;
    Value arguments;
    std::vector<std::string> messages, taps;
    bool play = false, reach = false, help = false;
    void (*list)() = nullptr;                      // printed in place of playing

    bool unseen() const { return !shot.empty() || !shots.empty() || play || reach; }
};

// The command line, word by word.
class Words {
public:
    explicit Words(std::vector<std::string> words) : words_(std::move(words)) {}

    bool more() const { return at_ < words_.size(); }
    bool valueFollows() const { return more() && !words_[at_].starts_with("--"); }
    std::string next(const char* what) {
        if (!more()) throw std::runtime_error(std::string("missing: ") + what);
        return words_[at_++];
    }

private:
    std::vector<std::string> words_;
    size_t at_ = 0;
};

static Size readSize(const std::string& text) {
    constexpr float kLeastSide = 100;
    Size size;
    if (std::sscanf(text.c_str(), "%fx%f", &size.w, &size.h) != 2 || size.w < kLeastSide || size.h < kLeastSide)
        throw std::runtime_error("a size is written 1134x750");
    return size;
}

static Value readArguments(const std::string& json) {
    std::string error;
    Value arguments = parseJson(json, &error);
    if (!arguments) throw std::runtime_error("arguments: " + error);
    return arguments;
}

static void readAccount(const std::string& text, PracticePhone::Account& account) {
    const size_t colon = text.find(':');
    account.name = text.substr(0, colon);
    if (colon != std::string::npos) account.token = text.substr(colon + 1);
    account.time = std::to_string(Clock::wallSeconds());
}

static void readDescriptor(const std::string& file) {
    MsgParser::definitionsFile = std::filesystem::absolute(file).string();
    if (std::string fault = MsgParser::faultOf(MsgParser::definitionsFile); !fault.empty()) throw std::runtime_error(file + ": " + fault);
}

static void logAll() {
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // who sends it to a file reads along
    LOGLEVEL = 1;
    Skin::onMissing([](std::string_view file, Size size) {
        const std::string room = size.w > 0 ? formatText(", %dx%d", {std::lround(size.w), std::lround(size.h)}) : "";
        MyLog::print("missing picture " + std::string(file) + room);
    });
}

static void listMessages() {
    constexpr int kHighest = 0x7FFF;               // a frame has two bytes for it
    for (int id = 0; id <= kHighest; ++id)
        for (std::string_view name : {MsgProtocol::reqName(id), MsgProtocol::respName(id)})
            if (!name.empty()) std::printf("%.*s\n", static_cast<int>(name.size()), name.data());
}

static void listAttributes() {
    constexpr int kHighest = 2000;
    for (int code = 0; code < kHighest; ++code)
        if (std::string_view name = Const::attributeName(Const::ATT_MAP(code)); !name.empty())
            std::printf("%d %.*s\n", code, static_cast<int>(name.size()), name.data());
}

static Options readOptions(Words words) {
    Options options;
    while (words.more()) {
        const std::string option = words.next("an option");
        if (option == "--platform") options.platform = words.next("the platform");
        else if (option == "--server") options.server = words.next("HOST:PORT");
        else if (option == "--descriptor") options.descriptor = words.next("the file");
        else if (option == "--user") options.user = words.next("the folder");
        else if (option == "--tap") options.taps.push_back(words.next("the name"));
        else if (option == "--tell") options.messages.push_back(words.next("the message"));
        else if (option == "--channel") options.account.channel = words.next("the channel");
        else if (option == "--account") readAccount(words.next("the account"), options.account);
        else if (option == "--log") options.log = true;
        else if (option == "--messages") options.list = listMessages;
        else if (option == "--attributes") options.list = listAttributes;
        else if (option == "--size") options.size = readSize(words.next("the size"));
        else if (option == "--play") options.play = true;
        else if (option == "--help" || option == "-h") options.help = true;
        else if (option == "--shot") {
            options.shot = words.next("the panel's name");
            options.picture = words.next("the picture's file");
            if (words.valueFollows()) options.arguments = readArguments(words.next("the arguments"));
        } else if (option == "--shots") {
            options.shots = words.next("the folder");
            if (words.valueFollows()) options.pattern = words.next("the pattern");
        } else if (option == "--reach") {
            options.reach = true;
            if (words.valueFollows()) options.pattern = words.next("the pattern");
        } else {
            throw std::runtime_error("unknown option " + option + "; --help lists them");
        }
    }
    return options;
}

// Where a client without a window keeps its files; it goes with the program.
struct PlayFolder {
    static std::string path() { return (std::filesystem::temp_directory_path() / ("client-" + std::to_string(getpid()))).string(); }
    ~PlayFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path(), ignored);
    }
};

static void takePicture(const Options& options) {
    if (options.shot.starts_with("Scene")) {       // one of the login
        Player::until("the first scene", [] { return !GAMEAPP::runningScene().empty(); });
        GAMEAPP::enterScene(options.shot);
    } else if (options.shot == "MainScene") {
        Player::enterAsVeteran();
    } else {
        Player::enterAsVeteran();
        Showcase showcase;
        std::vector<Sight> sights = showcase.survey();
        auto sight = std::ranges::find(sights, options.shot, &Sight::subject);
        if (sight == sights.end()) throw std::runtime_error("there is no window or page " + options.shot);
        showcase.show(*sight, options.arguments);
    }
    for (const std::string& target : options.taps) {
        Player::pass(0.6);
        size_t mark = target.rfind(':');
        Player::tap(target.substr(0, mark), mark == std::string::npos ? 0 : static_cast<int>(numberOf(target.substr(mark + 1))));
    }
    Player::pass(1.5);
    View::frame();
    if (!View::savePicture(options.picture)) throw std::runtime_error("the picture can't be saved: " + options.picture);
}

static void play(PracticeServer& server) {
    Player::playMainRoad(server);
    std::puts("the main road was played to its end");
    game::ExitToRelogin();
    Player::enterAsVeteran();
    std::printf("the veteran walked the roads of %d systems\n", Player::playSystemRoads(server));
}

static void playInWindow() {
    bool open = true;
    while (open && !GAMEAPP::ended()) open = View::frame();
}

// What runs unseen begins at an hour at which the daily dungeons are open.
static int64_t thisAfternoon() {
    Clock::Date today = Clock::localDate(Clock::wallSeconds());
    return Clock::fromLocalDate({.year = today.year, .month = today.month, .day = today.day, .hour = 17});
}

// What the game keeps in the folder where it runs is the player's.
static void workInUserFolder() {
    Files::packagePath();                          // it may be found from here only
    std::error_code ignored;
    std::filesystem::create_directories(Files::userPath(), ignored);
    std::filesystem::current_path(Files::userPath(), ignored);
}

static void run(const Options& options) {
    constexpr int kGameZone = 8 * 3600;            // where the days of the practice game begin, as the client counts them
    const bool window = !options.unseen();
    if (options.server.empty() && options.account.name.empty()) Clock::setZoneOffset(kGameZone);
    if (!window) {
        setenv("SDL_AUDIODRIVER", "dummy", 1);     // nobody listens
        Clock::setManual(1000, thisAfternoon());
        seedRandom(1);                             // what fails once fails again
    }
    if (!options.user.empty()) Files::setUserPath(options.user);
    else if (!window) Files::setUserPath(PlayFolder::path());  // the player's own files stay as they are
    if (!options.descriptor.empty()) readDescriptor(options.descriptor);
    if (options.log) logAll();
    const std::string platform = !options.platform.empty() ? options.platform : window || options.reach ? "windows1" : "windows";
    Device::setPlatform(platform);
    Size design = platform == "windows1" ? StartApp::kPcClient : Size{1134, 750};
    if (!View::open({.window = window, .design = design, .pixels = options.size.value_or(design), .title = "仙域"}))
        throw std::runtime_error("there is no window to play in");

    if (options.reach) {
        std::puts(Reach::walkWays(PlayFolder::path(), options.pattern).c_str());
        return;
    }

    if (window) workInUserFolder();

    std::unique_ptr<PracticeServer> practice;
    const bool asksServices = !options.account.name.empty();
    if ((options.server.empty() && !asksServices) || options.play) {
        practice = std::make_unique<PracticeServer>();
        if (window) practice->keepIn(Files::userPath() + "practice.json");
        else practice->hurry();
        localServerAddress = "127.0.0.1:" + std::to_string(practice->port());
    } else if (!options.server.empty()) {
        localServerAddress = options.server;
    }
    PracticePhone::plugIn();
    if (asksServices) PracticePhone::logInAs(options.account);
    for (const std::string& message : options.messages) PracticePhone::say(message);

    StartApp::run();
    if (!options.shot.empty()) takePicture(options);
    else if (!options.shots.empty()) takeShots(options.shots, options.pattern, options.size.value_or(design));
    else if (options.play) play(*practice);
    else playInWindow();
    game::cleanGame();
}

// An error stops no player, but it fails a walk of the roads.
static void runAndWatch(const Options& options) {
    static std::string firstError;                 // the handler stays when run() throws
    setErrorHandler([](const std::string& message) {
        if (firstError.empty()) firstError = message;
        G_TRACKBACK(message);
    });
    run(options);
    setErrorHandler({});
    if (options.play && !firstError.empty()) throw std::runtime_error("played to the end, with an error: " + firstError);
}

int main(int argc, char** argv) {
    PlayFolder folder;
    int result = 0;
    try {
        Options options = readOptions(Words({argv + 1, argv + argc}));
        if (options.help) std::fputs(kHelp, stdout);
        else if (options.list) options.list();
        else runAndWatch(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        result = 1;
    }
    Audio::close();
    View::close();
    return result;
}
