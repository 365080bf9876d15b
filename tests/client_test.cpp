/*
 * Drives the client through a test by standing between it and the network. Requests caught by the
 * hook are recorded in sent and, while the practice server serves, also played to it; its answers
 * wait in arriving_ until deliver() passes them to the client's parser. Entering the game runs in
 * a fixed order: start the client, load the tables, let the server serve, log in, choose the
 * character, run the scene. The client keeps much of its state in statics that outlive the
 * fixture, so the destructor puts them back for the next test.
 */
#include "client_test.h"

#include <filesystem>

#include "app/MyApp.h"
#include "app/StartApp.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/clicks.h"
#include "app/requireAll.h"
#include "app/session.h"
#include "engine/input.h"
#include "engine/rich_text.h"
#include "engine/view.h"
#include "native/channel_sdk.h"
#include "native/device.h"
#include "native/world/ghosts.h"
#include "practice/rules/speech.h"

ClientTest::ClientTest() {
    server.hurry();
    Practice::isTerse = Practice::tellsThingsLate = false;
    MyUtil::checkCanClick(0);                      // every test begins at the same time: the last one's tap must not refuse one of this
    MyUtil::checkCanClick2(0);
    MessageState::onRequest = [this](const Request& request) {
        if (!takeRequests) return false;
        // Recorded before serving_ is looked at, so EXPECT_SENT works while the practice game
        // answers too. When it does not serve, the request is only recorded and waits for the
        // test's own reply.
        sent.push_back(request);
        if (!serving_) return true;
        MsgFrame frame{.id = request.id, .uuid = request.uuid, .payload = request.body ? *MsgParser::encode(request.id, request.body) : ""};
        // Answers are queued and not parsed here, because this runs inside the client's own send
        // call; an answer handled now would reach code that has not finished sending.
        server.play(frame, [this](ByteArray bytes) { arriving_.push_back(std::move(bytes)); });
        return true;
    };
}

ClientTest::~ClientTest() {
    LayerManager::dispose();
    RedNodeManager::dispose();
    MainRole::initVar();
    net().disconnect();                            // or the next test would hear of the line's loss
    View::close();
    NetCC::initClient();
    // The handler from startClient() holds this fixture's address and must not run once the
    // fixture is gone.
    View::clearFrameHandlers();
    ChannelSdk::reset();
    for (auto set : {PlatformManager::setSDKInitCallBack, PlatformManager::setSDKLoginCallBack, PlatformManager::setSDKLoginOutCallBack})
        set({});
    PlatformManager::setApkNeedUpdate({});
    PlatformManager::device() = {};
    PlatformManager::resetPlatformInfo();
    IS_DEBUG_PLATFORM = 1;
    WINDOWS_APP = MAIN_IS_IN_GAME = false;
    Device::setPlatform("windows");
    // Each expected part must match at least one message, and the matches are erased. If one
    // message contains two expected parts, the first takes it and the second is reported as not
    // told.
    for (const std::string& part : expected_)
        if (!std::erase_if(folder.messages, [&](const std::string& message) { return message.find(part) != std::string::npos; }))
            ADD_FAILURE() << "no error told of \"" << part << "\"";
}

// A test may call this first to choose the platform; started_ then keeps logIn() from starting the
// client again as "windows".
void ClientTest::startClient(std::string_view platform) {
    started_ = true;
    Device::setPlatform(platform);
    View::open({.window = false});
    StartApp::run();
    View::onFrame([this] { deliver(); });
    step(0);
}

// They are read once for all tests, but for those that a test has dropped.
static void loadTables() {
    using namespace GameConfigManager;
    // The flag lives as long as the process. The first call finds it false and leaves through
    // requireAll(); later calls go on to the loop, which passes over lazy tables.
    static bool loaded = false;
    if (!std::exchange(loaded, true)) return requireAll();
    for (Table* table : allTables())
        if (table->when() != When::lazy) table->loadOnce();
    loadMonstersCfg();                             // with the things to collect
    startManagers();
}

void ClientTest::enterGame(const Value& character) {
    logIn();
    net().sendPbMsg(C_44_IntStr2Msg, {{"strValue", "云游"}, {"intValue", character["vocation"].i()}});
    deliver();
    // The character must exist before the state is taken, and the state must be emptied before
    // enterWith() asks for the login record. The server falls silent only at the end, since
    // entering needs its answers.
    Value state = server.state();
    if (!rich) {
        state.set("items", List{});
        for (const char* part : {"pre", "pre2", "attributes"}) state.set(std::string_view(part), Record{});
        state.set("greeted", false);
    }
    enterWith(state, character);
    Player::skipWelcome();
    serve(false);
}

void ClientTest::enterAsVeteran(const Value& character) {
    logIn();
    // The folder of the test's source names the system: tests/collection/collection_test.cpp gives
    // "collection". GoogleTest returns null here when no test is running.
    if (const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info())
        server.supply(std::filesystem::path(test->file()).parent_path().filename().string());
    const Value veteran = server.veteran();
    if (character.has("maxAttack")) veteran["pre"].set("feishengattack", 0);       // he has only what the test gives him
    if (character.has("maxDefence")) veteran["pre"].set("feishengdefense", 0);
    enterWith(veteran, character);
}

void ClientTest::logIn() {
    if (!started_) startClient();
    loadTables();
    serve();
    net().disconnect();                            // what the login scene has begun by itself
    // Set by hand after the disconnect, since no connection is opened here. serve() has to come
    // earlier, or the login request would be recorded but not answered.
    net()._connected = true;
    game::mServerID = "yy_s2";
    game::mServerIndex = 2;
    game::mServerName = "2服";
    net().sendPbMsg(C_1_LoginCheckReq, {{"serverId", game::mServerID}});
    deliver();
}

void ClientTest::enterWith(const Value& state, const Value& character) {
    for (const auto& [field, value] : character.fields()) state["player"].set(field, value);
    // Read after the fields are replaced, so a test that gives its own "id" also enters with it.
    game::selectedId = state["player"]["id"].str();
    net().sendPbMsg(C_2_IdMsg, {{"strValue", game::selectedId}});
    deliver();
    if (!MAIN_IS_IN_GAME) GAMEAPP::enterScene("MainScene");
    step(0.2);
    // Drops what the client asked for while entering, so that the test's checks see only later
    // requests.
    sent.clear();
    if (!MAIN_IS_IN_GAME) ADD_FAILURE() << "the game scene does not run, but \"" << GAMEAPP::runningScene() << "\"";
}

void ClientTest::serve(bool on) {
    serving_ = on;
    server.paused = !on;
}

void ClientTest::deliver() {
    // Stops once the main scene is next, so the remaining answers wait for a later frame, when
    // that scene runs and can take them. Each frame leaves the queue before it is parsed, as
    // parsing may send requests whose answers are appended; the loop takes those too.
    while (!arriving_.empty() && GAMEAPP::nextScene() != "MainScene") {
        ByteArray frame = std::move(arriving_.front());
        arriving_.pop_front();
        net().ParseMsg(net()._connected_kuafu, std::move(frame));
    }
}

Panel& ClientTest::open(const std::string& panel, const Value& args) {
    Panel* opened = LayerManager::open(panel, args, false, true);
    step(0.6);                                     // its opening animation
    // Throws because the function returns a reference and has no panel to give. A panel that
    // closes itself during the animation also counts as not opened.
    if (!opened || !LayerManager::isPanelOpened(panel)) throw std::runtime_error(panel + " does not open");
    return *opened;
}

// A Com_prompt directly under the scene's root goes before Panel_prompt. Without either the node
// is empty, which callers have to expect.
Node ClientTest::prompt() {
    if (Node alert = scene::root().child("Com_prompt")) return alert;
    Panel* panel = LayerManager::getPanelByName("Panel_prompt");
    return panel ? panel->getWidget() : Node();
}

std::string ClientTest::promptText() {
    Node box = prompt();
    if (box.name() == "Com_prompt") return box.get<Text>("txt_desc").text();
    // Searches depth first and returns the first markup that is not empty, so blank rich texts are
    // passed over. It is a std::function because it calls itself.
    std::function<std::string(Node)> markup = [&](Node node) {
        if (scene::isKind(node, "RichText")) return node.as<RichText>().markup();
        for (Node child : node.children())
            if (std::string text = markup(child); !text.empty()) return text;
        return std::string();
    };
    return markup(box.find("scroll_txt"));
}

void ClientTest::answerPrompt(std::string_view button) {
    step(Player::kBetweenTaps);                    // he reads it
    Node box = prompt();
    if (!box) ADD_FAILURE() << "there is no question to answer";
    else if (Node target = box.find(button); !target.shown()) ADD_FAILURE() << "the question has no " << button;
    else Input::tap(target.worldBox().centre());
    step(0);
}

void ClientTest::picture(const std::string& path) {
    // Draws a frame first, so that the picture includes changes made since the last one.
    View::frame();
    View::savePicture(path);
}

void ClientTest::expectError(std::string_view part) { expected_.emplace_back(part); }
