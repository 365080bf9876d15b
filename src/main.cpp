// The program: plays in a window, or unseen to take pictures and to walk the roads.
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
#include "app/MyApp.h"
#include "app/MyLog.h"
#include "app/StartApp.h"
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "core/clock.h"
#include "core/durations.h"
#include "core/format.h"
#include "core/random.h"
#include "core/report.h"
#include "engine/audio.h"
#include "engine/files.h"
#include "engine/skin.h"
#include "engine/view.h"
#include "native/device.h"
#include "options.h"
#include "practice/phone.h"
#include "practice/player.h"
#include "practice/reach/reach.h"
#include "practice/server.h"
#include "practice/shots.h"
#include "practice/showcase.h"
#include "practice/system_roads.h"

// The path is made absolute because the working folder may change later, after which a relative
// one would point elsewhere. A faulty file throws, which ends the program with result 1.
static void readDescriptor(const std::string& file) {
    MsgParser::definitionsFile = std::filesystem::absolute(file).string();
    if (std::string fault = MsgParser::faultOf(MsgParser::definitionsFile); !fault.empty()) throw std::runtime_error(file + ": " + fault);
}

static void logAll() {
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // who sends it to a file reads along
    LOGLEVEL = 1;
    Skin::onMissing([](std::string_view file, Size size) {
        // The size is left out when the width is 0, as nothing useful is known about the room
        // then.
        const std::string room = size.w > 0 ? formatText(", %dx%d", {std::lround(size.w), std::lround(size.h)}) : "";
        MyLog::print("missing picture " + std::string(file) + room);
    });
}

// Where a client without a window keeps its files; it goes with the program.
struct PlayFolder {
    // Makes the folder at the first call and answers the same one afterwards. The path is static,
    // so callers need no object; the one object in main is there to remove the folder at the end.
    static const std::string& path() {
        if (made_.empty()) {
            made_ = (std::filesystem::temp_directory_path() / "client-XXXXXX").string();
            // mkdtemp replaces the six X in place, so made_ then holds the real name.
            if (!mkdtemp(made_.data())) throw std::runtime_error("no folder can be made like " + made_);
        }
        return made_;
    }
    ~PlayFolder() {
        // With an error code a failed removal is passed over instead of throwing out of the
        // destructor.
        std::error_code ignored;
        if (!made_.empty()) std::filesystem::remove_all(made_, ignored);
    }

private:
    static inline std::string made_;
};

// The name of the shot picks the way there: a login scene is entered directly, the main scene
// needs only the veteran's login, and anything else must be the subject of a surveyed sight. The
// taps follow in the order given, then the picture is saved.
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
        // Time passes before each tap, the first included, so that what the step before opened can
        // settle.
        Player::pass(0.6);
        const auto [name, position] = Player::readTarget(target);
        Player::tap(name, position);
    }
    Player::pass(1.5);
    // savePicture takes the last drawn frame, so one is drawn here after the waiting.
    View::frame();
    if (!View::savePicture(options.picture)) throw std::runtime_error("the picture can't be saved: " + options.picture);
}

// Two passes on one server: first the main road, then, after leaving to the login, the systems as
// a veteran. An exception in the first pass skips the second.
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
    constexpr int kHour = 17;
    const int64_t now = Clock::wallSeconds() + StartApp::kZone;
    // The zone is added so that the remainder counts from local midnight, and taken off again at
    // the end. At 09:20 local time, now % kDaySeconds is 9 h 20 min; without it midnight is left,
    // and 17 hours more give 17:00 of the same day. Late in the evening the result lies in the
    // past.
    return now - now % kDaySeconds + kHour * kHourSeconds - StartApp::kZone;
}

// What the game keeps in the folder where it runs is the player's.
static void workInUserFolder() {
    Files::packagePath();                          // it may be found from here only
    std::error_code ignored;
    std::filesystem::create_directories(Files::userPath(), ignored);
    std::filesystem::current_path(Files::userPath(), ignored);
}

// A client that nobody watches has a clock, chance and files of its own.
static void prepareUnseen() {
    // Set before anything opens the sound, and over a value the environment may already have.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Clock::setManual(1000, thisAfternoon());
    seedRandom(1);                                 // what fails once fails again
    Files::setUserPath(PlayFolder::path());        // the player's own stay as they are
}

// The order matters: an unseen client first gets its temporary folder, and a user folder named in
// the options then takes its place. Logging comes last, so a faulty descriptor throws before it is
// on.
static void prepare(const Options& options) {
    if (options.unseen()) prepareUnseen();
    if (!options.user.empty()) Files::setUserPath(options.user);
    if (!options.descriptor.empty()) readDescriptor(options.descriptor);
    if (options.log) logAll();
}

// Answers its size in pixels.
static Size openView(const Options& options) {
    const bool isPcByDefault = !options.unseen() || options.reach;
    // A platform named in the options wins. Otherwise a window or a reach walk gets "windows1",
    // and other unseen runs get "windows".
    Device::setPlatform(!options.platform.empty() ? options.platform : isPcByDefault ? "windows1" : "windows");
    const Size design = Device::platform() == "windows1" ? StartApp::kPcClient : Size{1134, 750};
    // A size from the options changes only the pixels; the design area still follows the platform.
    const Size pixels = options.size.value_or(design);
    if (!View::open({.window = !options.unseen(), .design = design, .pixels = pixels, .title = "仙域"}))
        throw std::runtime_error("there is no window to play in");
    return pixels;
}

static std::unique_ptr<PracticeServer> startPractice(const Options& options) {
    auto practice = std::make_unique<PracticeServer>();
    // Only a practice game in a window keeps its state in a file, in the user folder; an unseen
    // one is hurried and is given no such file.
    if (options.unseen()) practice->hurry();
    else practice->keepIn(Files::userPath() + "practice.json");
    return practice;
}

// Everything that the game reads at its start, such as the server address and the phone, is set
// before StartApp::run(). A reach walk returns earlier and needs neither server nor game.
static void run(const Options& options) {
    prepare(options);
    const Size pixels = openView(options);
    if (options.reach) {
        std::puts(Reach::walkWays(PlayFolder::path(), options.pattern).c_str());
        return;
    }
    // Only after prepare(), which has to resolve a relative descriptor path from the folder where
    // the program was started.
    if (!options.unseen()) workInUserFolder();

    // Declared out here so that the server outlives the branch below and still exists while the
    // game is played and cleaned up.
    std::unique_ptr<PracticeServer> practice;
    if (options.isPractice()) {
        practice = startPractice(options);
        // The port is asked of the running server, so it has to be made first. Practice goes
        // before a server named in the options.
        localServerAddress = "127.0.0.1:" + std::to_string(practice->port());
    } else if (!options.server.empty()) {
        localServerAddress = options.server;
    }
    PracticePhone::plugIn();
    if (options.asksServices()) PracticePhone::logInAs(options.account);
    for (const std::string& message : options.messages) PracticePhone::say(message);

    StartApp::run();
    // The first that applies wins: one shot, then several, then the roads, and a window if none
    // was asked for.
    if (!options.shot.empty()) takePicture(options);
    else if (!options.shots.empty()) takeShots(options.shots, options.pattern, pixels);
    else if (options.play) play(*practice);
    else playInWindow();
    game::cleanGame();
}

// An error stops no player, but it fails a walk of the roads.
static void runAndWatch(const Options& options) {
    static std::string firstError;                 // the handler stays when run() throws
    setErrorHandler([](const std::string& message) {
        // Only the first error is kept, as later ones often follow from it; each is still passed
        // to the log.
        if (firstError.empty()) firstError = message;
        G_TRACKBACK(message);
    });
    run(options);
    setErrorHandler({});
    // Checked after the walk, so one error does not cut it short. Other kinds of run only log
    // their errors.
    if (options.play && !firstError.empty()) throw std::runtime_error("played to the end, with an error: " + firstError);
}

int main(int argc, char** argv) {
    // Outside the try block, so the folder is removed only on return, after sound and view are
    // closed, and also when a run has failed.
    PlayFolder folder;
    int result = 0;
    try {
        const Options options = readOptions(argc, argv);
        if (options.print) options.print();
        else runAndWatch(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        result = 1;
    }
    Audio::close();
    View::close();
    return result;
}
