// The two game-server connections, requests and their replies, the server clock.
#pragma once
#include "core/value.h"

struct ConnectionState {
    bool _connected = false;                       // to the home server
    bool _connected_kuafu = false;                 // to the cross server
    bool _watchWar = false;                        // the cross-server connection watches a league match
    int msgUUid = 10;                              // the last reply uuid handed out
    Value callBackMsg = Record{};                  // uuid -> {fun, par}
    int pingHandle = 0;
    bool showMsgLog = false;                       // GM: every message is also a line of the chat
    std::string kuaFuToken;
    int socketdelay = 0, socketdelayKuaFu = 0, submitTimer = 0;

    double serverCurTime = 0, serverCurTimestamp = 0;          // last server time and the local time when it came, ms
    double serverOpenTime = 0, serverMergerTime = 0;           // ms

    bool isKuaFu() const { return _connected_kuafu; }
};
