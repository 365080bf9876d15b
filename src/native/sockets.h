// The connections to the game servers, polled once a frame.
#pragma once
#include <functional>
#include <string>

#include "core/clock.h"
#include "native/frames.h"

class CSocketManager {
public:
    static CSocketManager& getInstance();          // to the home server
    static CSocketManager& getInstance2();         // to the cross server
    static double getSystemTime() { return Clock::wallMillis(); }  // ms, may have a fraction

    // Takes the place of the connection before. "done" is called once, later, unless the connection was stopped
    // or replaced until then. A lost connection raises event 3 (code, socket flag), a frame event 4 (socket flag, bytes).
    void startSocketAsync(const std::string& host, int port, bool reinit, std::function<void(bool ok)> done);
    void stopSocket();                             // raises nothing

    // What is written here is the body of the next message.
    ByteArray& getSendByteArray() { return sendBuffer_; }
    void sendPbPacket(int messageId, int uuid = 0);

    // Messages that the native part handles itself; they raise no event.
    using NativeHandler = std::function<void(int socketFlag, ByteArray frame)>;
    static void handleNatively(int messageId, NativeHandler handler);

private:
    explicit CSocketManager(int flag) : flag_(flag) {}
    void receive(ByteArray frame);

    int flag_;                                     // 0 home, 1 cross server
    ConnectionRef connection_;
    ByteArray sendBuffer_;
};
