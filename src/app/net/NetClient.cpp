#include "app/net/NetClient.h"

namespace {

std::unordered_map<int, MessageHandler>& handlers() {
    static std::unordered_map<int, MessageHandler> table;
    return table;
}

}  // namespace

NetClient& net() {
    static NetClient client;
    return client;
}

void NetClient::initFields() {
    removeAllEventListeners();
    static_cast<CharacterState&>(*this) = CharacterState();
}

MessageHandlerRow::MessageHandlerRow(int id, MessageHandler handler) { handlers().emplace(id, handler); }

MessageHandler messageHandler(int id) {
    auto found = handlers().find(id);
    return found == handlers().end() ? nullptr : found->second;
}
