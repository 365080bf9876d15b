/*
 * Asks the operator's services for server details, the server list and the notice, keeps the
 * answers and connects to the chosen server. Outside local mode selectServer reads the address
 * from what loadServerInfo stored, so that must have succeeded for the same index first. The
 * connection's outcome comes back as network events, which lead to the stored success or error
 * function. Local mode is settled once at construction and takes its servers from
 * GAME_TEST_SERVERS.
 */
#include "app/manager/LoginManager.h"

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/editions.h"
#include "app/manager/config/table_files.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/session.h"
#include "app/util.h"
#include "core/json.h"
#include "engine/http.h"

namespace {

constexpr int kNoAnswer = 9999;
constexpr const char* kNoServerInfo = "获取服务器信息失败，请稍后再试";

bool usesLocalList() {
    if (game::isOBRT() && PlatformManager::getIsOBRTTest() == 1) return true;
    return !game::isKZGame() && (game::isWindow() || IS_DEBUG_PLATFORM > 0);
}

// Some services escape their reply twice.
Value decode(const std::string& text) {
    // The text is tried as it came, so a sound reply keeps its escapes. Only if that gives no
    // record are all backslashes dropped and the rest parsed again. What is still no record
    // becomes an empty Value, which callers treat as no answer.
    Value value = parseJson(text);
    if (value.isRecord()) return value;
    std::string plain = text;
    std::erase(plain, '\\');
    value = parseJson(plain);
    return value.isRecord() ? value : Value();
}

}  // namespace

Value GAME_TEST_SERVERS() {
    Value config = game::loadExcelCfg("GameTestServers");
    Value rows = config["servers"];
    // Here the review row replaces the whole list; with the platform id "morv" its id becomes
    // "morv_s10001".
    if (game::isOBRT() && !game::isEqualPid("obrt2")) {
        Value row = config["review"];
        row.set("id", PlatformManager::getPlatformId() + "_s10001");
        rows = List{row};
    }
    for (const Value& row : rows.items())
        if (!row["ip"]) row.set("ip", localServerAddress);
    return rows;
}

LoginManager::LoginManager() : local_(usesLocalList()) {
    auto failed = [this](const Value&) { showErrorMsg(-1, "与服务器链接失败"); };
    events_.addEventListener(EVENT_CONNECT_ON, [this](const Value&) { onConnected(); })
        .addEventListener(EVENT_CONNECT_FAILED, failed)
        .addEventListener(EVENT_SOCKET_ERROR, failed);
}

// The listeners hold a bare pointer to this object, so they must not outlive it.
LoginManager::~LoginManager() { events_.removeAllEventListeners(); }

void LoginManager::request(const std::string& url, std::function<void(int, const std::string&)> done) {
    // alive_ ends with the manager, so a reply that comes later finds the weak pointer expired and
    // is dropped. The functions passed as done may therefore capture this.
    Http::get(url, [alive = std::weak_ptr(alive_), done = std::move(done)](const Http::Reply& reply) {
        if (!alive.expired()) done(reply.status, reply.text);
    });
}

void LoginManager::loadServerInfo(int index, std::function<void(int, int, const std::string&, const Value&)> done) {
    if (local_) {
        servers_.clear();
        return done(index, 0, "", {});
    }
    std::string url = index == -1 ? PlatformManager::getLoginUrl() : PlatformManager::getQuerySvrStatusUrl() + std::to_string(index);
    // Each request remembers its own count. If a second one starts before the first is answered,
    // the counter stands at 2, and the answer numbered 1 is dropped without a call to done.
    request(url, [this, index, asked = ++serverAsked_, done = std::move(done)](int status, const std::string& text) {
        if (asked == serverAsked_) serverInfoArrived(index, status == 200 ? decode(text) : Value(), done);
    });
}

void LoginManager::serverInfoArrived(int asked, const Value& reply,
                                     const std::function<void(int, int, const std::string&, const Value&)>& done) {
    Value server = reply["result"];
    int code = reply["code"].i();
    // This comes before the checks for errors, so an account id is taken over even from a reply
    // with a failure code.
    if ((game::isEqualPid("uq") || game::isEqualPid("718")) && !server["accountId"].str().empty())
        PlatformManager::setAccount(server["accountId"].str());
    if (!reply || (code == 0 && !server.isRecord())) return done(asked, kNoAnswer, kNoServerInfo, {});
    if (code != 0) return done(asked, code, reply["message"].str(), {});

    // The index comes from the reply, because a request with -1 learns only here which server it
    // got. Failures above report the index that was asked for.
    int index = server["index"].i();
    servers_.set(index, server);
    if (server["name"]) names_.set(std::to_string(index), server["name"]);
    if (std::string login = server["code"].str(); !login.empty()) PlatformManager::setLoginCode(login);
    done(index, 0, reply["message"].str(), server["nver"]);
}

void LoginManager::loadNoticeTxt(std::function<void(const std::string&)> done) {
    std::string url = PlatformManager::getNoticeUrl();
    // Only a text fetched with status 200 is kept. After a failure notice_ stays empty, and the
    // next call asks again.
    if (!notice_.empty() || url.empty()) return done(notice_);
    request(url, [this, done = std::move(done)](int status, const std::string& text) {
        if (status == 200) notice_ = text;
        done(status == 200 ? text : "获取公告内容失败");
    });
}

void LoginManager::loadAllServers(Report done, bool force) {
    if (local_ || (list_ && !force)) return done(0, "");
    // Emptied before the request, so after a failed reload the next call asks again even without
    // force.
    list_ = {};
    request(PlatformManager::getSvrListUrl(), [this, done = std::move(done)](int status, const std::string& text) {
        Value reply = status == 200 ? decode(text) : Value();
        if (!reply) return done(kNoAnswer, "获取服务器列表失败,请稍后再试");
        if (reply["code"] == 0) {
            list_ = reply["result"];
            // Replaces all names, also those that single server replies had added.
            names_ = list_["serverNames"].isRecord() ? list_["serverNames"] : Record{};
        }
        done(reply["code"].i(), reply["message"].str());
    });
}

void LoginManager::saveSvrHistory(int index) {
    if (!local_) request(PlatformManager::getSaveSvrUrl() + std::to_string(index), [](int, const std::string&) {});
}

void LoginManager::selectServer(int index, Report error, Report progress, std::function<void()> success) {
    if (error) error_ = std::move(error);
    if (progress) progress_ = std::move(progress);
    if (success) success_ = std::move(success);
    // Makes answers to loadServerInfo still under way outdated, so none of them changes the
    // servers or the account after the choice.
    ++serverAsked_;
    Value server = local_ ? getLocalServerByIndex(index) : getServerInfo(index);
    if (!server) return showErrorMsg(-3, "未找到该服信息,请重新选服");

    auto address = util::split(server["ip"].str(), ":");
    address.resize(2);
    game::mServerIP = address[0];
    game::mServerPort = address[1];
    UserConfig::setConf("LastServer", game::mServerID);
    UserConfig::setConf("LastServerName", game::mServerName);
    UserConfig::save();
    saveSvrHistory(index);
    doConnect();
}

void LoginManager::doConnect() {
    showProgressMsg(1, "连接服务器...");
    if (game::mServerIP.empty() || game::mServerPort.empty()) return showErrorMsg(-1, "无法连接到服务器。");
    net().connect(game::mServerIP, Value(game::mServerPort).i());
}

void LoginManager::onConnected() {
    game::submitPoint(Const::SUBMIT_SOCKET_SUC);
    // Calls a copy, so the function may replace success_ or end this manager while it runs; the
    // same holds for the two reports below.
    if (auto call = success_) call();
}

void LoginManager::showProgressMsg(int code, const std::string& message) {
    if (auto call = progress_) call(code, message);
}
void LoginManager::showErrorMsg(int code, const std::string& message) {
    if (auto call = error_) call(code, message);
}

Value LoginManager::getSvrStatus(int index) const { return (local_ ? getLocalServerByIndex(index) : getServerInfo(index))["status"]; }

std::string LoginManager::getSverNameByIndex(int index, bool noPre) const {
    std::string number = std::to_string(index);
    std::string name = names_[number].str();
    // On these channels servers up to 24 go by title and number even when a name is known, unless
    // noPre is set. Elsewhere the known name wins, and without one 30 gives "30服" and 100001 gives
    // "测试100001服".
    if (isFeiPob() && index <= getFPobMaxSvr() && !noPre) return LangConst("server_title") + number + "服";
    if (!name.empty()) return name;
    return (index > 100000 ? "测试" : "") + number + "服";
}

Value LoginManager::getLoacalDefault() {
    if (game::isWindow()) return getLocalServerById("yy_s2");
    Value rows = GAME_TEST_SERVERS();
    // Lists count from 1 here, so this is the last row.
    return rows[rows.size()];
}

Value LoginManager::getLocalServerByIndex(int index) {
    Value rows = GAME_TEST_SERVERS();
    for (const Value& row : rows.items())
        if (row["index"] == index) return row;
    // With no row of that index, the number serves as a position, and failing that the last row is
    // taken: 7 in a list of three gives the third.
    return rows[index] ? rows[index] : rows[rows.size()];
}

Value LoginManager::getLocalServerById(std::string_view id) {
    Value rows = GAME_TEST_SERVERS();
    for (const Value& row : rows.items())
        if (row["id"] == id) return row;
    // An unknown id falls back to the first row.
    return rows[1];
}

bool LoginManager::isFeiPob() {
    for (const char* channel : {"dusker", "uq", "fennix", "harluk", "718"})
        if (game::isEqualPid(channel)) return true;
    return false;
}
