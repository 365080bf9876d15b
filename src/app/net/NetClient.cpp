/*
 * Holds the one client object and the table from message ids to handlers, which the handler rows
 * fill and handleMessage() reads for each message it is given.
 */
#include "app/net/NetClient.h"

#include "app/control/main_role/MainRole.h"
#include "app/world/GameEvent.h"
#include "core/report.h"
#include "native/world/ghosts.h"

namespace {

struct Handler { MessageHandler call; bool needsBody; };
// The rows are static objects in several source files, so the table is made on first use; at
// namespace scope it might not exist yet when they register.
std::unordered_map<int, Handler>& handlers() {
    static std::unordered_map<int, Handler> table;
    return table;
}

}  // namespace

NetClient& net() {
    static auto& client = *new NetClient;          // never deleted: timers and listeners may outlast it
    return client;
}

NetClient::NetClient() {
    GameEvent::init();
    NetCC::setNetMsgListen(S_155_Int2Str2Msg, true);
}

void NetClient::initFields() {
    removeAllEventListeners();
    // Only the character's part is replaced. The count of listener handles goes on, so an old
    // handle never matches a new listener.
    static_cast<CharacterState&>(*this) = CharacterState();
}

void NetClient::DispatchEvent(Key name, Value event, bool onlyInWorld) {
    if (!onlyInWorld || MainRole::hasAvatar()) dispatchEvent(name, std::move(event));
}

MessageHandlerRow::MessageHandlerRow(int id, MessageHandler handler, bool needsBody) { handlers()[id] = {handler, needsBody}; }

bool handleMessage(int id, const Value& msg, int result) {
    auto found = handlers().find(id);
    if (found == handlers().end()) return false;
    const auto& [call, needsBody] = found->second;
    if (msg || !needsBody) guarded(MsgProtocol::respName(id), [&] { call(msg, result); });
    return true;
}
