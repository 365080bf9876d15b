/*
 * Leads the player from a server to a character and into the world, as a chain of requests whose
 * answers start the next step. Service answers come through callbacks, those of the game server
 * through events. One waiting window covers the scene during a request, and both a timeout and
 * most errors end in fail(), which closes the connection and returns to the server page. The
 * chosen server is kept in game::mServerIndex, outside the scene, so a later login finds it again.
 */
#include "app/scenes/login_scene.h"

#include "app/MsgParser.h"
#include "app/UserConfig.h"
#include "app/config.h"
#include "app/const/Const.h"
#include "app/exits.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/scenes/login_screen.h"
#include "app/scenes/role_page.h"
#include "app/scenes/server_list.h"
#include "app/session.h"
#include "app/ui/widgets/Com_prompt.h"
#include "app/ui/widgets/UIRichText.h"
#include "engine/actions.h"
#include "engine/scheduler.h"

constexpr double kPatience = 10;                   // s, with the game server; a question to the services ends by itself

void LoginScene::init(Node root) {
    root_ = root;
    // Needed before buildAccount(), where SceneLogin asks it whether the service is local. page_
    // has to be ready by then too.
    login_ = std::make_unique<LoginManager>();
    // A copy for this scene: the first server answer uses it up, and a failure clears it.
    autoGoes_ = autoEnter;
    LoginScreen::addBackground(root);
    LoginScreen::showTips(root);
    page_ = LoginScreen::addPage(root, "UI_login.csb");
    page_.get<Text>("txt_version").set("版本 " + (G_Version.empty() ? "1.0.0" : G_Version));
    page_.get("btn_server").onClick([this] { openList(); });
    page_.get("btn_notice").onClick([this] { openNotice(); });
    page_.get("btn_enter").onClick([this] { enter(); });
    page_.get<EditBox>("edit_account").onEvent([this](std::string_view event) {
        if (event == "enter") enter();
    });
    buildAccount();
    game::submitPoint(Const::SUBMIT_CALL_SDK);

    EventProxy events(root);
    events.addEventListener(EVENT_TEXT_TIPS, [this](const Value& event) {
        // Kept only while a request is pending, as the likely reason if that request fails.
        if (waiting_) told_ = event["params"]["text"].str();
    });
    events.addEventListener(EVENT_LOGIN_CHECK_RESP, [this](const Value& event) {
        if (event["result"].i() != 0) fail("登录验证没有通过，请重新登录。");
        else showRoles(event["params"]);
    });
    // The answer to createRole(), with the new character's id in "strValue". A refusal leaves the
    // connection and the role page as they are, so that another name can be tried. The general
    // message appears only if the server sent no tip of its own.
    events.addEventListener(S_44_IdMsg, [this](const Value& event) {
        stopWaiting();
        const std::string role = event["result"].i() == 0 ? event["msg"]["strValue"].str() : "";
        if (role.empty()) {
            if (std::exchange(told_, "").empty()) net().showErrTxt("创建角色失败，请换个名字再试");
            return;
        }
        game::mFirstLogin = true;
        enterGame(role);
    });
    events.addEventListener(EVENT_LOGIN_INIT_RESP, [this](const Value& event) {
        if (event["result"]) fail("进入游戏失败，请稍后再试。");
    });
    chooseDefault();
}

// The server -----------------------------------------------------------------------------------------------------

void LoginScene::chooseDefault() {
    // 0 means that no server has been chosen yet. A choice made earlier in this run wins; then
    // comes the service's advice, or on a local list the last server used, or else the default.
    if (game::mServerIndex != 0) choose(game::mServerIndex);
    else if (!login_->isLocal()) choose(-1);
    else {
        std::string last = UserConfig::getConf("LastServer").str();
        choose((last.empty() ? LoginManager::getLoacalDefault() : LoginManager::getLocalServerById(last))["index"].i());
    }
}

void LoginScene::choose(int index) {
    wait("正在获取服务器信息…");
    // The answer may name another server than the one asked for, as it must for -1, so everything
    // below uses "answered".
    login_->loadServerInfo(index, [this](int answered, int code, const std::string& message, const Value&) {
        stopWaiting();
        if (code != 0) return fail(message);
        Value server = login_->isLocal() ? LoginManager::getLocalServerByIndex(answered) : login_->getServerInfo(answered);
        std::string id = server["id"].str();
        game::mServerIndex = answered;
        // A server without an id gets one from platform and number: platform "demo" and server 7
        // make "demo_s7".
        game::mServerID = id.empty() ? PlatformManager::getPlatformId() + "_s" + std::to_string(answered) : id;
        game::mServerName = login_->isLocal() ? server["name"].str() : login_->getSverNameByIndex(answered);
        showServer();
        // Cleared as it is read, so one press of the button joins once and choosing from the list
        // afterwards merely shows the server.
        if (std::exchange(autoGoes_, false)) join();
    });
}

void LoginScene::showServer() {
    ServerStatus status = serverStatus(login_->getSvrStatus(game::mServerIndex));
    page_.get<Text>("txt_server").set(game::mServerName);
    page_.get<Text>("txt_status").set(status.text).setColor(status.color);
}

void LoginScene::openList() {
    wait("正在获取服务器列表…");
    login_->loadAllServers([this](int code, const std::string& message) {
        stopWaiting();
        if (code != 0) return fail(message);
        showServerList(root_, *login_, [this](int index) { choose(index); });
    });
}

void LoginScene::openNotice() {
    login_->loadNoticeTxt([this](const std::string& text) {
        Node window = LoginScreen::addWindow(root_, "UI_login_notice.csb");
        window.get<UIRichText>("txt_notice").setString(text.empty() ? "暂无公告" : text);
    });
}

// The character --------------------------------------------------------------------------------------------------

void LoginScene::enter() {
    if (!readAccount()) return;
    // autoGoes_ is not set yet, so the choice from the list is only shown and the player presses
    // enter again.
    if (game::mServerIndex == 0) return openList();
    autoGoes_ = true;
    choose(game::mServerIndex);                    // it may have opened or moved since, and a login code works once
}

void LoginScene::join() {
    // Checked against the status that has just arrived. Nothing is connected yet, so a message is
    // enough and fail() is not needed.
    if (std::string_view closed = serverStatus(login_->getSvrStatus(game::mServerIndex)).closed; !closed.empty())
        return net().showErrTxt(closed);
    // Without complete message definitions the game server cannot be talked to, so this stops
    // before connecting.
    if (!MsgParser::fault().empty()) return fail("游戏文件不完整，请重新安装。（" + MsgParser::definitionsFile + "）");
    game::submitPoint(Const::SUBMIT_CHOOSE_SVR);
    waitForServer("连接服务器…");
    login_->selectServer(game::mServerIndex, [this](int, const std::string& message) { fail(message); }, {}, [this] {
        // Opens a new window with a new timer, so connecting and logging in have ten seconds each.
        waitForServer("正在登录…");
        net().loginCheckReq();
    });
}

void LoginScene::showRoles(const Value& roles) {
    stopWaiting();
    // After an automatic reconnection the character is entered without asking. autoRole is emptied
    // when it is used, so the next login shows the page again.
    for (const Value& role : roles.items())
        if (!autoRole.empty() && role["id"] == autoRole) return enterGame(std::exchange(autoRole, {}));
    page_.setVisible(false);
    auto back = [this] {
        net().disconnect();
        // Shows the login page again only if the role page is gone by then.
        stopWaiting();
    };
    roles_ = showRolePage(
        root_, roles,
        {
            .enter = [this](const std::string& role) { enterGame(role); },
            .create = [this](const std::string& name, int job, const std::string& invitation) { createRole(name, job, invitation); },
            .back = back,
        });
}

void LoginScene::createRole(const std::string& name, int job, const std::string& invitation) {
    waitForServer("正在创建角色…");
    net().CreateCharacter(name, job, invitation);
}

void LoginScene::enterGame(const std::string& role) {
    waitForServer("正在进入游戏…");
    game::selectedId = role;
    UserConfig::setConf("LastRole", role);
    // Written before the request goes out, so the choice is kept even if entering fails. The
    // waiting window stays up from here until the scene changes or fail() removes it.
    UserConfig::save();
    net().EnterGame(role);
}

// Waiting --------------------------------------------------------------------------------------------------------

void LoginScene::wait(std::string_view text) {
    // A tip left from an earlier request must not be given as the reason for this one.
    told_.clear();
    waiting_.remove();
    waiting_ = LoginScreen::addWindow(root_, "UI_waiting.csb");
    waiting_.get<Text>("txt_waiting").set(text);
    waiting_.get("img_loading").run(act::forever(act::rotateBy(1.2, 360)));
}

void LoginScene::waitForServer(std::string_view text) {
    wait(text);
    // The timer belongs to the window, so removing the window, by stopWaiting() or the next
    // wait(), also calls off the failure.
    waiting_.after(kPatience, [this] { fail("服务器没有回应，请稍后再试。"); });
}

void LoginScene::stopWaiting() {
    waiting_.remove();
    // While the role page is open, the login page stays hidden beneath it.
    if (!roles_) page_.setVisible(true);
}

void LoginScene::fail(std::string_view text) {
    // The server's reason says more than we know.
    const std::string told = std::exchange(told_, ""), reason = told.empty() ? std::string(text) : told;
    // Otherwise the next server answer would join by itself, and a lasting error would repeat
    // without the player.
    autoGoes_ = false;
    if (!net().playerDataPre.empty()) {            // a character's records have come, and the next one must find nothing of them
        game::ExitToRelogin();
        // Posted, because the exit replaces this scene: the prompt has to go on the root of the
        // one that follows. It captures the text by value and nothing of this scene.
        return Scheduler::post([reason] { Com_prompt::alertOk(scene::root(), reason); });
    }
    net().disconnect();
    // Before stopWaiting(), which looks at roles_ to decide whether the login page may show.
    roles_.remove();
    stopWaiting();
    page_.setVisible(true);
    // One prompt at a time: a second failure while the first is still being read adds none.
    if (!root_.child("Com_prompt")) Com_prompt::alertOk(root_, reason);
}
