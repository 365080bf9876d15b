/*
 * Builds a table of the listed messages at the first look-up and answers from it afterwards. Side
 * letter and id together form the key, so a request and a server message may share a number.
 */
#include "app/MsgProtocol.h"

#include <map>
#include <string>

namespace {

struct Message {
    std::string_view name;
    std::string type;
};

const Message& find(char side, int id) {
    static const auto messages = [] {
        std::map<std::pair<char, int>, Message> all;
        // In "C_309_ItemExpand" the second underscore is at 5, so the type takes the text from 6.
        for (std::string_view name : {
#define MSG(name) std::string_view(#name),
#include "app/MsgProtocol.inc"
#undef MSG
             })
            all[{name[0], messageId(name)}] = {name, "msg." + std::string(name.substr(name.find('_', 2) + 1))};
        return all;
    }();
    static const Message none;
    auto found = messages.find({side, id});
    return found == messages.end() ? none : found->second;
}

}  // namespace

namespace MsgProtocol {

std::string_view msgReq(int id) { return find('C', id).type; }
std::string_view msgResp(int id) { return find('S', id).type; }
std::string_view reqName(int id) { return find('C', id).name; }
std::string_view respName(int id) { return find('S', id).name; }

}  // namespace MsgProtocol
