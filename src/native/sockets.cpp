/*
 * Holds one connection for each of two servers and passes what arrives to a native handler or,
 * without one, to the game as an event. The flag, 0 or 1, goes along so that the receiver can tell
 * the servers apart.
 */
#include "native/sockets.h"

#include <unordered_map>

#include "native/event_ids.h"
#include "native/events.h"

namespace {

constexpr int kLost = 0;                           // the only code: after a stay in the background it means "connect again"

// By message id, and shared by both managers.
std::unordered_map<int, CSocketManager::NativeHandler> nativeHandlers;

}  // namespace

CSocketManager& CSocketManager::getInstance() {
    static CSocketManager home(0);
    return home;
}

CSocketManager& CSocketManager::getInstance2() {
    static CSocketManager cross(1);
    return cross;
}

void CSocketManager::startSocketAsync(const std::string& host, int port, bool, std::function<void(bool)> done) {
    // Closes the old connection first, so that none of its events can come in among those of the
    // new one.
    stopSocket();
    auto onFrame = [this](ByteArray frame) { receive(std::move(frame)); };
    auto onLost = [this] { NativeEvents::raise(EVENT::HOSTEVENT_SOCKET_ERROR, kLost, flag_); };
    connection_ = connectTo(host, port, {.connected = std::move(done), .frame = onFrame, .lost = onLost});
}

void CSocketManager::stopSocket() {
    if (connection_) std::exchange(connection_, nullptr)->close();
}

void CSocketManager::sendPbPacket(int messageId, int uuid) {
    // The body is taken even without a connection, so that it doesn't run into the next message.
    MsgFrame frame{.id = messageId, .uuid = uuid, .payload = sendBuffer_.take()};
    if (connection_) connection_->send(frame.bytes());
}

void CSocketManager::handleNatively(int messageId, NativeHandler handler) { nativeHandlers[messageId] = std::move(handler); }

void CSocketManager::receive(ByteArray frame) {
    // The id is read before the frame is moved away below.
    auto native = nativeHandlers.find(MsgFrame::idOf(frame));
    if (native != nativeHandlers.end()) native->second(flag_, std::move(frame));
    else NativeEvents::raise(EVENT::HOSTEVENT_ON_MESSAGE, flag_, std::move(frame));
}
