#include "app/net/NetClient.h"

#include <algorithm>
#include <iterator>

#include "app/MsgParser.h"
#include "app/MyLog.h"
#include "app/const/GlobalDef.h"
#include "app/manager/config/globals.h"
#include "app/net/once.h"
#include "core/json.h"
#include "core/report.h"
#include "native/frames.h"
#include "native/sockets.h"

constexpr int kPing = C_6_IdMsg;
constexpr int kMaxUuid = 30000, kUuidAfterMax = 10;  // the numbers that pair an answer with its request

// Tells whoever watches the messages what one says, unless it holds a login's code or a room's password.
static void showBody(int id, std::string_view name, const Value& body) {
    if (LOGLEVEL != 1 || !body.isRecord()) return;
    constexpr int kWithPassword[]{C_2693_IntStr2Msg, C_2701_IntStr2Msg};
    const bool secret = (body.has("token") && !body["token"].str().empty()) ||
                        std::ranges::find(kWithPassword, id) != std::end(kWithPassword);
    trace("msg", name, secret ? "(held back)" : toJson(body));
}

static void send(const Request& request, const std::string& body) {
    if (MessageState::onRequest && MessageState::onRequest(request)) return;
    CSocketManager& socket = request.cross ? CSocketManager::getInstance2() : CSocketManager::getInstance();
    socket.getSendByteArray().writeStringByLen(body, body.size());
    socket.sendPbPacket(request.id, request.uuid);
}

void MessageState::sendPbMsg(int id, const Value& record, int uuid) {
    std::optional<std::string> body = record ? MsgParser::encode(id, record) : "";
    if (!body) return;
    bool onCross = net()._connected_kuafu;
    if (id == kPing) {                             // to both, but only one reply is waited for
        send({id, record, uuid}, *body);
        if (onCross) send({id, record, 0, true}, *body);
        return;
    }
    log(formatText("send msg msgid:%d, uuid:%d, msgLen:%d", {id, uuid, body->size()}), true);
    showBody(id, MsgProtocol::reqName(id), record);
    send({id, record, uuid, onCross && !GameConfigManager::kuafuLocalSendCode.contains(id)}, *body);
}

void MessageState::sendPacketCallBack(int id, const Value& body, Callback callback) {
    sendAndTake(id, body, [callback = std::move(callback)](const ServerAnswer& answer) { callback(answer.body, answer.result); });
}

void MessageState::sendAndTake(int id, const Value& body, std::function<void(const ServerAnswer&)> take) {
    if (++msgUUid > kMaxUuid) msgUUid = kUuidAfterMax;
    callBackMsg[msgUUid] = std::move(take);
    sendPbMsg(id, body, msgUUid);
}

void MessageState::passOn(const ServerAnswer& answer) {
    if (handleMessage(answer.id, answer.result < 0 ? Value() : answer.body, answer.result)) return;
    net().dispatchEvent(answer.id, {{"msg", answer.body ? answer.body : answer.error}, {"result", answer.result}});
}

// Reads the payload; an error in it is shown to the player.
static ServerAnswer answerOf(MsgFrame& frame) {
    ServerAnswer answer{frame.id, frame.result};
    if (frame.payload.empty()) return answer;
    if (frame.type == PAYLOAD_MESSAGE && frame.result >= 0) {
        answer.body = MsgParser::decode(frame.id, frame.payload);
    } else if (frame.type == PAYLOAD_MESSAGE) {
        answer.error = MsgParser::decode(S_8_ErrorMsg, frame.payload);
        if (answer.error) net().showErrorByCode(answer.error["errorNum"].i(), answer.error["param"]);
    } else if (frame.type == PAYLOAD_RAW) {
        trace("msg", "消息类型", frame.type);
        answer.body = ByteArray(std::move(frame.payload)).toValue();
    } else if (frame.type == PAYLOAD_JSON) {
        trace("msg", "===================json", frame.payload);
    } else {
        trace("msg", "错误消息类型", frame.type);
    }
    return answer;
}

// The login record of the character of whom home has told all: the bag, the tasks ... to the end, which is S_5.
static Value fullyTold;

// While the player is on the cross server, home is heard in few matters. But who left the game there begins there again, and the cross
// server may be reached before home has told all and answered what the login asked.
static bool isHeardFromHome(int id) {
    const bool isLoggingIn = !MAIN_IS_IN_GAME || net().playerData != fullyTold;
    return !net()._connected_kuafu || isLoggingIn || GameConfigManager::kuafuLocalReviveCode.contains(id);
}

void MessageState::ParseMsg(int socketFlag, ByteArray bytes) {
    MsgFrame frame = MsgFrame::read(std::move(bytes));
    if (socketFlag == 0 && !isHeardFromHome(frame.id)) {
        if (frame.id != kPing) trace("msg", "=================== 跨服状态下 本服收到了不处理的消息号:", frame.id);
        return;
    }
    if (frame.id == S_5_NULL) fullyTold = net().playerData;
    if (frame.id != kPing)
        log(formatText("receive msgid:%d, msgLen:%d, msgType:%d, uuid:%d, result:%d",
                       {frame.id, frame.payload.size(), frame.type, frame.uuid, frame.result}),
            frame.id != S_353_updatePlayerAttr);
    if (frame.result > 0) net().showErrorByCode(frame.result);

    const ServerAnswer answer = answerOf(frame);
    if (frame.id != kPing) showBody(frame.id, MsgProtocol::respName(frame.id), answer.body);
    const int number = frame.uuid ? frame.uuid : awaitedNumber(frame.id);
    if (auto waiting = callBackMsg.extract(number)) guarded(MsgProtocol::respName(frame.id), [&] { waiting.mapped()(answer); });
    else passOn(answer);
}

void MessageState::log(const std::string& line, bool inChat) {
    trace("msg", line);
    constexpr int kInChat = 6, kLogChannel = 7;
    if (showMsgLog && inChat) net().addToMsgHistory({{"text", line}, {"pos", kInChat}, {"channel", kLogChannel}});
}
