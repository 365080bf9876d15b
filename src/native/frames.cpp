/*
 * Carries length-prefixed frames over TCP on one io_context that runs only inside
 * pollConnections(), so handlers and events run in the thread that polls. An outgoing connection
 * resolves, connects and starts; an accepted one starts at once. From then on read() fills
 * received_, takeFrames() cuts whole frames out of it and asks for more. Sending goes through two
 * buffers, one being written and one collecting. The deadline pollEnd is shared by the poll loop
 * and by takeFrames(), so either can break off and leave the rest for the next poll.
 */
#include "native/frames.h"

#define ASIO_STANDALONE
#define ASIO_NO_DEPRECATED
#include <netinet/tcp.h>
#include <asio.hpp>
#include <chrono>

#include "core/report.h"

using asio::ip::tcp;
using Error = const std::error_code&;

namespace {

constexpr size_t kLengthBytes = 4;                 // with which a frame begins
// Length (4), type (2) and id (2) make 8.
constexpr size_t kUpToId = 8;                      // bytes
// Type, id and uuid (2 each) and result (4) make 10: the length of a frame with an empty payload.
constexpr int kHeadAfterLength = 10;               // bytes

using PollClock = std::chrono::steady_clock;
// The zero time counts as long past, so endPoll() stops both loops that look at it.
PollClock::time_point pollEnd;
bool isPollOver() { return PollClock::now() > pollEnd; }

asio::io_context& io() {
    static auto& context = *new asio::io_context(1);   // never deleted: that would wait for a name still being looked up
    return context;
}

// Every pending operation holds a shared_ptr to its connection, so the buffers it works on outlive
// it. This needs an object made by make_shared, and connect() or start() can't be called from the
// constructor.
class TcpConnection : public Connection, public std::enable_shared_from_this<TcpConnection> {
public:
    TcpConnection() : socket_(io()) {}
    explicit TcpConnection(tcp::socket socket) : socket_(std::move(socket)) {}
    ~TcpConnection() override { close(); }

    void connect(const std::string& host, int port) {
        std::error_code notNumeric;
        // A numeric address goes straight to connecting, without a lookup.
        if (auto address = asio::ip::make_address(host, notNumeric); !notNumeric)
            return connect(std::array{tcp::endpoint(address, static_cast<uint16_t>(port))});
        auto resolved = [self = shared_from_this()](Error error, const tcp::resolver::results_type& found) {
            // A cancelled lookup still calls its handler, with an error; without this check a
            // closed connection would report a failed connect.
            if (self->closed_) return;
            if (error) self->finishConnect(false);
            else self->connect(found);
        };
        resolver_.async_resolve(host, std::to_string(port), resolved);
    }

    void start() {
        std::error_code ignored;
        socket_.set_option(tcp::no_delay(true), ignored);
        open_ = true;
        read();
    }

    void send(std::string bytes) override {
        if (!open_ || closed_) return;
        // Only one write runs at a time, as async_write() reads from sending_ until it is done.
        // What is sent meanwhile gathers in waiting_ and goes out in one piece afterwards.
        waiting_ += bytes;
        if (sending_.empty()) write();
    }

    void close() override {
        // Set first: handlers that are still to run see it and raise nothing. While a write is
        // under way the socket stays open, and the handler of the last write shuts it.
        closed_ = true;
        resolver_.cancel();
        if (sending_.empty()) shut();
    }

private:
    void connect(const auto& endpoints) {
        asio::async_connect(socket_, endpoints, [self = shared_from_this()](Error error, const tcp::endpoint&) {
            if (!self->closed_) self->finishConnect(!error);
        });
    }

    void finishConnect(bool ok) {
        if (ok) {
            limitSilence();
            // Comes before the event, so that a listener can send from inside "connected". No
            // frame can overtake that event, since the read completes in a later handler.
            start();
        } else {
            close();
        }
        guarded("connected", [&] {
            if (events.connected) events.connected(ok);
        });
    }

    // A network may drop a line without a word, as while a phone sleeps. The system alone would take a quarter of an hour to notice.
    void limitSilence() { ::setsockopt(socket_.native_handle(), IPPROTO_TCP, TCP_USER_TIMEOUT, &longestSilence, sizeof longestSilence); }

    void read() {
        socket_.async_read_some(asio::buffer(chunk_), [self = shared_from_this()](Error error, size_t count) {
            if (self->closed_) return;
            if (error) return self->lose();
            self->received_.append(self->chunk_.data(), count);
            self->takeFrames();
        });
    }

    // All that have come, then waits for more; when they take too long, goes on at the next poll.
    void takeFrames() {
        // Frames are taken by moving "at" along, and the buffer is cut once at the end. With 20
        // bytes received and a first length of 10, the frame takes 14 bytes; the 6 left over stay
        // for the next read.
        size_t at = 0, size = 0;
        // The size is asked for before the time, so after the loop a size above 0 means that a
        // whole frame still waits and 0 that more bytes are needed.
        while ((size = frameSize(at)) > 0 && !isPollOver()) {
            ByteArray frame(received_.substr(at, size));
            at += size;
            guarded("frame", [&] {
                if (events.frame) events.frame(std::move(frame));
            });
        }
        received_.erase(0, at);
        // A listener may have closed the connection, or frameSize() may have lost it; then no new
        // read may begin.
        if (closed_) return;
        // The rest is posted instead of read for, because those frames are here already and the
        // peer may send nothing more.
        if (size == 0) read();
        else asio::post(io(), [self = shared_from_this()] { self->takeFrames(); });
    }

    // Of the one that begins there; 0 until it has come whole.
    size_t frameSize(size_t at) {
        if (closed_ || received_.size() - at < kLengthBytes) return 0;
        const int length = ByteArray(received_.substr(at, kLengthBytes)).readInt();
        // Must come before the cast below, where a negative length would turn into a huge size.
        // The upper limit bounds what received_ gathers for one frame.
        if (length < 0 || length > kMaxFrameLength) {
            reportError("connection closed: a frame of length " + std::to_string(length) + " is not allowed");
            lose();
            return 0;
        }
        const size_t size = kLengthBytes + static_cast<size_t>(length);
        return received_.size() - at < size ? 0 : size;
    }

    void write() {
        sending_ = std::exchange(waiting_, {});
        asio::async_write(socket_, asio::buffer(sending_), [self = shared_from_this()](Error error, size_t) {
            // Empty means that no write is under way; send() and close() go by that, so it is
            // cleared before anything else here.
            self->sending_.clear();
            if (!error && !self->waiting_.empty()) return self->write();
            // After close(), what was waiting has gone out by now, or the write has failed; either
            // way only the socket is left to shut, without an event.
            if (self->closed_) self->shut();
            else if (error) self->lose();
        });
    }

    void lose() {
        // Closing first makes "lost" the last event and lets it come only once.
        close();
        guarded("connection lost", [&] {
            if (events.lost) events.lost();
        });
    }

    void shut() {
        std::error_code ignored;
        open_ = false;
        socket_.shutdown(tcp::socket::shutdown_both, ignored);
        socket_.close(ignored);
    }

    tcp::socket socket_;
    tcp::resolver resolver_{io()};
    std::array<char, 65536> chunk_;
    std::string received_, sending_, waiting_;
    bool open_ = false, closed_ = false;
};

// The acceptor and the callback are shared with the pending accept, whose handler may run after
// this object has gone. It then finds the acceptor closed and doesn't accept again.
class TcpPort : public ConnectionPort {
public:
    TcpPort(int port, std::function<void(ConnectionRef)> accepted)
        : acceptor_(std::make_shared<tcp::acceptor>(io(), tcp::endpoint(asio::ip::address_v4::loopback(), static_cast<uint16_t>(port)))) {
        accept(acceptor_, std::make_shared<std::function<void(ConnectionRef)>>(std::move(accepted)));
    }
    ~TcpPort() override { acceptor_->close(); }
    int port() const override { return acceptor_->local_endpoint().port(); }

private:
    static void accept(std::shared_ptr<tcp::acceptor> acceptor, std::shared_ptr<std::function<void(ConnectionRef)>> accepted) {
        acceptor->async_accept([=](Error error, tcp::socket socket) {
            if (!acceptor->is_open()) return;
            if (!error) {
                auto connection = std::make_shared<TcpConnection>(std::move(socket));
                // No read completes before "accepted" has run and set the events, as handlers run
                // one after another.
                connection->start();
                guarded("connection accepted", [&] { (*accepted)(connection); });
            }
            accept(acceptor, accepted);
        });
    }
    std::shared_ptr<tcp::acceptor> acceptor_;
};

}  // namespace

MsgFrame MsgFrame::read(ByteArray bytes) {
    MsgFrame frame;
    bytes.readInt();
    frame.type = bytes.readShort();
    frame.id = bytes.readShort();
    frame.uuid = bytes.readShort();
    frame.result = bytes.readInt();
    frame.payload = bytes.readStringByLen(bytes.left());
    return frame;
}

int MsgFrame::idOf(const ByteArray& bytes) {
    ByteArray header(bytes.bytes().substr(0, kUpToId));
    header.readInt();
    header.readShort();
    return header.readShort();
}

// A payload of 5 bytes gives a length of 15 and 19 bytes on the wire.
std::string MsgFrame::bytes() const {
    ByteArray frame;
    frame.writeInt(kHeadAfterLength + static_cast<int>(payload.size()));
    frame.writeShort(type);
    frame.writeShort(id);
    frame.writeShort(uuid);
    frame.writeInt(result);
    frame.writeStringByLen(payload, payload.size());
    return frame.take();
}

ConnectionRef connectTo(const std::string& host, int port, Connection::Events events) {
    auto connection = std::make_shared<TcpConnection>();
    connection->events = std::move(events);
    connection->connect(host, port);
    return connection;
}

std::unique_ptr<ConnectionPort> listenOn(int port, std::function<void(ConnectionRef)> accepted) {
    // The acceptor's constructor throws when it can't bind or listen; the caller gets null and the
    // reason is reported.
    try {
        return std::make_unique<TcpPort>(port, std::move(accepted));
    } catch (const std::system_error& error) {
        reportError("port " + std::to_string(port) + ": " + error.what());
        return nullptr;
    }
}

void partConnections() { io().notify_fork(asio::io_context::fork_child); }

void endPoll() { pollEnd = {}; }

void pollConnections() {
    pollEnd = PollClock::now() + std::chrono::milliseconds(longestPoll);
    // An io_context that ran out of work stays stopped and would run no handler until restarted.
    io().restart();
    // One handler at a time, so that the deadline is looked at between any two.
    while (!isPollOver() && io().poll_one()) {
    }
}
