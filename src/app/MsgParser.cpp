/*
 * Translates message bodies between records and bytes with one shared codec. encode() and decode()
 * first turn the id into a type name through MsgProtocol, then ask codec(), which reads the
 * definitions file on first use.
 */
#include "app/MsgParser.h"

#include "app/MsgProtocol.h"
#include "app/MyLog.h"
#include "core/format.h"
#include "core/report.h"
#include "engine/files.h"
#include "native/codec.h"

namespace MsgParser {

static std::optional<MessageCodec> definitions;
static std::string definitionsFault;

// Answers why the file can't be used, "" when it can.
static std::string load(MessageCodec& into, const std::string& file) {
    // Stays as the answer when the read fails, since && then skips addTypes().
    std::string error = "the file is missing";
    auto text = Files::read(file);
    return text && into.addTypes(*text, &error) ? "" : error;
}

std::string faultOf(const std::string& file) {
    MessageCodec tried;
    return load(tried, file);
}

void init() {
    definitions.emplace();
    definitionsFault = load(*definitions, definitionsFile);
    if (!definitionsFault.empty()) reportError(definitionsFile + ": " + definitionsFault);
}

// Goes through codec() first, so that a load has been tried before the answer.
std::string_view fault() {
    codec();
    return definitionsFault;
}

const MessageCodec& codec() {
    // A failed load leaves a codec in place too, so the file is read again by init() alone, not at
    // every call.
    if (!definitions) init();
    return *definitions;
}

std::optional<std::string> encode(int id, const Value& record) {
    std::string_view type = MsgProtocol::msgReq(id);
    if (!type.empty()) return codec().encode(type, record);
    reportError(formatText("MsgProtocol.msgReq[%d] is nil", {id}));
    return {};
}

Value decode(int id, std::string_view bytes) {
    std::string_view type = MsgProtocol::msgResp(id);
    std::string error = "there is no MsgProtocol.msgResp of it";
    Value record = type.empty() ? Value() : codec().decode(type, bytes, &error);
    if (!record) MyLog::print(formatText("pd decode error msgid:[%d] %s", {id, error}));      // a newer server's, no fault of ours
    return record;
}

}  // namespace MsgParser
