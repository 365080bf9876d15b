// Between the SDK login and the game login: asks the operator's services for servers and notices, remembers the
// choice and connects. On a PC and in debug builds there is a local list of servers instead.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "app/net/dispatcher.h"
#include "core/value.h"

// The address of local servers whose row names none: the practice server, or the one a start option names.
inline std::string localServerAddress = "127.0.0.1:7100";

// A login scene owns one; what arrives after its end calls nobody.
class LoginManager {
public:
    using Report = std::function<void(int code, const std::string& message)>;   // code 0: all went well

    LoginManager();
    ~LoginManager();
    LoginManager(const LoginManager&) = delete;

    // Index -1 asks the channel's login service. "nver" is a version value of the server.
    void loadServerInfo(int index, std::function<void(int index, int code, const std::string& message, const Value& nver)> done);
    void loadNoticeTxt(std::function<void(const std::string& text)> done);
    void loadAllServers(Report done, bool force = false);
    void saveSvrHistory(int index);

    // A missing function leaves the one of the call before. The caller sets the server's fields of "game" first.
    void selectServer(int index, Report error = {}, Report progress = {}, std::function<void()> success = {});
    void doConnect();
    void showProgressMsg(int code, const std::string& message);
    void showErrorMsg(int code, const std::string& message);

    bool isLocal() const { return local_; }
    Value getSvrStatus(int index) const;           // 0 maintenance, 1 new, 2 busy, 3 not yet open; nothing when unknown
    Value getServerInfo(int index) const { return servers_[index]; }
    Value getAllServers() const { return list_; }
    std::string getSverNameByIndex(int index, bool noPre = false) const;

    static Value getLoacalDefault();
    static Value getLocalServerByIndex(int index);
    static Value getLocalServerById(std::string_view id);
    static bool isFeiPob();                        // channels that run servers of their own
    static int getFPobMaxSvr() { return 24; }      // the last of them

private:
    void request(const std::string& url, std::function<void(int status, const std::string& text)> done);
    void serverInfoArrived(int asked, const Value& reply, const std::function<void(int, int, const std::string&, const Value&)>& done);
    void onConnected();

    Report error_, progress_;
    std::function<void()> success_;
    Value servers_ = Record{}, names_ = Record{}, list_;   // names by decimal index
    std::string notice_;
    bool local_;
    int serverAsked_ = 0;                          // how often; only the newest answer counts, and none once a server was entered
    EventProxy events_;
    std::shared_ptr<bool> alive_ = std::make_shared<bool>(true);
};

Value GAME_TEST_SERVERS();                         // the local list
