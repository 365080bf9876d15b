// The connections to the home server and the cross server, and the ping.
#pragma once
#include <string>

#include "core/value.h"
#include "engine/scheduler.h"

struct ConnectionState {
    bool _connected = false;                       // to the home server
    bool _connected_kuafu = false;                 // to the cross server
    bool _watchWar = false;                        // the cross-server connection watches a league match
    int connectionsEnded = 0;                      // of both kinds: what was asked before the last one may get no answer
    std::string kuaFuToken;
    OwnedTimer pingHandle, socketdelay, socketdelayKuaFu, submitTimer;

    // "keepWorld" is for a reconnection in the game: the world and the main role stay as they are.
    void connect(const std::string& host, int port, bool keepWorld = false);
    void disconnect(bool keepWorld = false);
    void connectKuaFu(const std::string& host, int port, const std::string& token, int kind = 0, bool watch = false);
    void onCloseSocketKuaFu();
    void onSocketConnectClosed(int code, int socketFlag = 0);   // code 0: lost, 1: the server said so

    bool isConnect() const { return _connected; }
    bool isKuaFu() const;                          // on the cross server, or on a map that belongs to it
    bool isWatchWar() const { return _watchWar; }

private:
    void onPing();
};
