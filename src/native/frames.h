// Frames, the units of the game protocol, and the connections that carry them. The client's sockets and the
// practice server stand on these.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "native/bytes.h"

enum PayloadType { PAYLOAD_JSON = 2, PAYLOAD_MESSAGE = 3, PAYLOAD_RAW = 5 };

// On the wire: length of all that follows it (int), type, id, uuid (short each), result (int), payload.
struct MsgFrame {
    int type = PAYLOAD_MESSAGE;
    int id = 0;
    int uuid = 0;                                  // what the sender put on a request stands on its reply; 0 without one
    int result = 0;
    std::string payload;

    static MsgFrame read(ByteArray bytes);
    static int idOf(const ByteArray& bytes);       // without a copy of the payload
    std::string bytes() const;
};

constexpr int kMaxFrameLength = 4 << 20;

// One connection. Its events come from pollConnections(), one at a time and never from inside a call, and none
// comes after close() or after "lost".
class Connection {
public:
    struct Events {
        std::function<void(bool ok)> connected;    // once, of connectTo()
        std::function<void(ByteArray frame)> frame;   // a whole one, read from its first byte
        std::function<void()> lost;                // the peer closed, the network failed or no frame came out of the bytes
    };
    virtual ~Connection() = default;
    virtual void send(std::string bytes) = 0;      // dropped unless connected
    virtual void close() = 0;                      // after sending what waits
    Events events;
};
using ConnectionRef = std::shared_ptr<Connection>;

ConnectionRef connectTo(const std::string& host, int port, Connection::Events events);
inline int longestSilence = 30'000;  // ms in which the peer of connectTo() confirms nothing of what it was sent: then it is lost

// Waits for connections from this machine; ends with the object.
class ConnectionPort {
public:
    virtual ~ConnectionPort() = default;
    virtual int port() const = 0;
};
// Port 0 takes a free one. "accepted" sets the events of the new connection. Nothing when the port is taken.
std::unique_ptr<ConnectionPort> listenOn(int port, std::function<void(ConnectionRef)> accepted);

// Does what is due on all connections, without waiting.
void pollConnections();
inline int longestPoll = 50;                       // ms: a peer that never stops sending can't hold up the picture
void endPoll();                                    // what has come behind the frame that is being taken waits for the next one
void partConnections();                            // first of all in a forked process, which would hear of its parent's otherwise
