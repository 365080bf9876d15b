// Requests to the game servers and what comes back: each frame goes to one receiver.
#pragma once
#include <functional>
#include <unordered_map>

#include "core/value.h"

class ByteArray;

// A request as it leaves.
struct Request {
    int id = 0;
    Value body;
    int uuid = 0;                                  // the reply carries it; 0 when nobody waits for one
    bool cross = false;                            // to the cross server
};

// What a server sent.
struct ServerAnswer {
    int id = 0;
    int result = 0;
    Value body;                                    // nothing when the result is below 0
    Value error;                                   // then its record, if there is one
};

struct MessageState {
    using Callback = std::function<void(const Value& body, int result)>;   // the body is nothing when the result is below 0

    int msgUUid = 10;                              // the last uuid handed out
    std::unordered_map<int, std::function<void(const ServerAnswer&)>> callBackMsg;   // by uuid; each is called once at most
    bool showMsgLog = false;                       // GM: every message is also a line of the chat

    void setShowMsgLog(bool on) { showMsgLog = on; }
    void sendPbMsg(int id, const Value& body = {}, int uuid = 0);
    void sendPacketCallBack(int id, const Value& body, Callback callback);
    void sendAndTake(int id, const Value& body, std::function<void(const ServerAnswer&)> take);
    void passOn(const ServerAnswer& answer);       // as if nobody had waited for it: to its handler, else as the event of its id
    void ParseMsg(int socketFlag, ByteArray frame);    // 0 from the home server, 1 from the cross server

    // Sees every request after its body was encoded; true takes it in place of the socket.
    static inline std::function<bool(const Request&)> onRequest;

private:
    void log(const std::string& line, bool inChat);
};
