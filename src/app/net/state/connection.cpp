/*
 * Opens and closes the sockets to the home and the cross server and turns what they report into
 * state and events. While an attempt runs, its delay timer is held, which turns a second attempt
 * away; the socket's answer clears it. Success on the home socket starts the ping, and disconnect
 * stops it together with the other home timers. Both ends of a home connection drop the answers
 * still waited for.
 */
#include "app/net/NetClient.h"

#include <algorithm>
#include <utility>

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/exits.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/current_map.h"
#include "app/server_days.h"
#include "app/session.h"
#include "core/clock.h"
#include "native/sockets.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

constexpr double kConnectSeconds = 5, kPingSeconds = 3;
constexpr int kSixPathsDungeon = 30;               // the kind of cross-server entry with a login message of its own
constexpr double kBackFromBackground = 200;        // ms; a loss that is told so soon happened while the client was away

// Those to what was asked on the last line, or while there was none.
static void giveUpAnswers() {
    ++net().connectionsEnded;
    // The member is already empty when the old contents are destroyed at the end of the statement.
    std::exchange(net().callBackMsg, {});
}

// A connection that comes later than the time-out still counts.
void ConnectionState::connect(const std::string& host, int port, bool keepWorld) {
    // A running attempt wins: a second call is ignored, even for another host, while a connection
    // that is up is closed and replaced.
    if (socketdelay) return;
    if (_connected) disconnect(keepWorld);
    socketdelay = Scheduler::once(kConnectSeconds, [] {
        trace("msg", "============================>>> NetClient:SocketConnect time out");
        net().dispatchEvent(EVENT_CONNECT_FAILED);
    });
    CSocketManager::getInstance().startSocketAsync(host, port, !keepWorld, [this](bool ok) {
        _connected = ok;
        // Cleared before the event goes out, so a listener that calls connect at once is not
        // turned away by the timer.
        socketdelay = {};
        if (ok) {
            giveUpAnswers();
            game::initTime = CSocketManager::getSystemTime();
            pingHandle = Scheduler::every(kPingSeconds, [this](double) { onPing(); }, true);
        }
        net().dispatchEvent(std::string_view(ok ? EVENT_CONNECT_ON : EVENT_CONNECT_FAILED));
    });
}

void ConnectionState::disconnect(bool keepWorld) {
    trace("msg", "NetClient:disconnect()", keepWorld);
    CSocketManager::getInstance().stopSocket();
    if (!keepWorld) {
        MainRole::dispose();
        NetCC::initClient();
    }
    // The cross-server timer is left out on purpose of this list: with keepWorld and only an
    // attempt under way, that attempt goes on. In the other cases onCloseSocketKuaFu clears it
    // below.
    for (OwnedTimer* timer : {&pingHandle, &socketdelay, &submitTimer}) *timer = {};
    _connected = false;
    giveUpAnswers();
    if (keepWorld) net().checkChouJiangTips();     // so no wheel will turn for a prize that is held back
    if (_connected_kuafu || !keepWorld) onCloseSocketKuaFu();   // after a logout nothing may come of an attempt either
}

static int crossLoginOf(int kind, bool watch) {
    if (kind == kSixPathsDungeon) return C_2706_KuafuLogin;
    return watch ? C_2090_KuafuLogin : C_452_KuafuLogin;
}

void ConnectionState::connectKuaFu(const std::string& host, int port, const std::string& token, int kind, bool watch) {
    if (socketdelayKuaFu || _connected_kuafu) return;
    kuaFuToken = token;
    _watchWar = watch;
    // After five seconds isWatchWar reads false, but the callback below sets it again from its own
    // copy of watch if the server still answers.
    socketdelayKuaFu = Scheduler::once(kConnectSeconds, [this] { _watchWar = false; });        // who comes later still logs in
    CSocketManager::getInstance2().startSocketAsync(host, port, false, [=, this](bool ok) {
        _connected_kuafu = ok;
        _watchWar = ok && watch;
        socketdelayKuaFu = {};
        if (!ok) return;
        net().sendPbMsg(crossLoginOf(kind, watch), {{"chrId", net().mId}, {"serverId", net().mServerID}, {"token", token}});
    });
}

void ConnectionState::onCloseSocketKuaFu() {
    if (_connected_kuafu) ++connectionsEnded;
    _connected_kuafu = false;
    socketdelayKuaFu = {};
    CSocketManager::getInstance2().stopSocket();
    // Reading and clearing the flag in one step makes leaving the watch mode happen once, however
    // often this is called.
    if (!std::exchange(_watchWar, false)) return;
    LayerManager::leaveWatchWarModel();
    CCGhostManager::getMainAvatar().handleStatusChange(Const::STATUS_TYPE_YINSHEN, false);
}

void ConnectionState::onSocketConnectClosed(int code, int) {
    trace("msg", "============================>>> NetClient:SocketConnectClosed  type = ", code);
    if (LayerManager::isPanelOpened("Panel_hangup_lock")) {
        // A loss 150 ms after the return to the foreground logs in again and sends no
        // EVENT_SOCKET_ERROR; one after 250 ms disconnects with the world kept and sends it.
        trace("msg", "当前处于离线托管状态");
    } else if (MAIN_IS_IN_GAME && code == 0 && game::getTime() - game::enter_fg_timestamp < kBackFromBackground) {
        game::enter_fg_timestamp = 0;
        double away = static_cast<double>(Clock::wallSeconds()) - game::timer_enter_bg;
        trace("msg", "在后台掉线了", away);
        return game::dircetRelogin(away);
    } else {
        disconnect(true);
    }
    net().dispatchEvent(EVENT_SOCKET_ERROR, {{"code", code}});
}

bool ConnectionState::isKuaFu() const { return _connected_kuafu || currentMap()["iscross"] == 1; }

void ConnectionState::onPing() {
    if (!game::isInGame && !WINDOWS_APP) return;
    double sent = game::getTime();
    net().sendPacketCallBack(C_6_IdMsg, {{"strValue", net().getServerTime()}}, [sent](const Value& body, int result) {
        if (result != 0 || !body) return;
        double elapsed = game::getTime() - sent;
        double told = body["intValue"].num();
        // With 40 told and 55 elapsed the ping is 40, with 90 told it is 55, and with 0 told the
        // elapsed time counts. A failed or empty answer keeps the previous value.
        game::pingTime = told > 0 ? std::min(told, elapsed) : elapsed;
    });
}
