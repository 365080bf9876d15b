// The ids of all messages and the types of their bodies. MsgProtocol.inc is the list.
#pragma once
#include <string_view>

// The 309 of "C_309_ItemExpand".
constexpr int messageId(std::string_view name) {
    int id = 0;
    for (size_t i = 2; name[i] != '_'; ++i) id = id * 10 + (name[i] - '0');
    return id;
}

enum MsgId : int {
#define MSG(name) name = messageId(#name),
#include "app/MsgProtocol.inc"
#undef MSG
};

// Every look-up answers "" for an id without such a message.
namespace MsgProtocol {

std::string_view msgReq(int id);     // type of the request's body: 309 gives "msg.ItemExpand"
std::string_view msgResp(int id);    // type of the server message's body
std::string_view reqName(int id);    // for the log: "C_309_ItemExpand"
std::string_view respName(int id);

}
