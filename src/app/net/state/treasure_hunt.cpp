/*
 * Holds the state of the treasure hunt: prizes drawn, round, types, counts and the exchange list.
 * The prizes are asked for on demand or when a new round begins, and S_1684 fills them in.
 * Handlers store first and dispatch afterwards.
 */
#include "app/net/NetClient.h"

constexpr int kAskDraws = S_1684_XunbaoListResp;   // the request has the id of its answer, and no body

void TreasureHuntState::fetchDrawn() {
    if (xunbaoIdsList) return;
    xunbaoIdsList = List{};
    net().sendPbMsg(kAskDraws);
}

SERVER_MESSAGE(S_1684_XunbaoListResp) {
    // Built anew, so that a repeated answer doesn't double the prizes.
    net().xunbaoIdsList = List{};
    for (const Value& prize : msg["list"].items()) net().xunbaoIdsList.push(prize["strValue"]);
    net().xunBaoRound = msg["lunCount"].i();
    net().dispatchEvent(EVENT_XUNBAO_ITEMCOUNT_CHANGE);
}

SERVER_MESSAGE(S_1689_IntIdMsg) {
    net().serviceXunBaoCount = msg["intValue"].i();
    net().dispatchEvent(EVENT_XUNBAO_COUNT_CHANGE);
}

SERVER_MESSAGE(S_1710_LotteryExchangeResp) {
    // An empty list keeps the former one; the event goes out regardless.
    if (!msg["list"].empty()) net().xunbaoExchangeList = msg["list"];
    net().dispatchEvent(EVENT_XUNBAO_EXCHANGE, {{"msg", msg}});
}

SERVER_MESSAGE(S_1737_Int2IdMsg) {                 // a new round
    net().xunBaoType = msg["intValue"].i();
    net().xunBaoRound = msg["intValue2"].i();
    // The prizes of the old round go at once, so listeners of the event below find an empty list
    // until the answer comes. The request is sent directly because fetchDrawn asks only while
    // there is no list.
    net().xunbaoIdsList = List{};
    net().sendPbMsg(kAskDraws);
    net().dispatchEvent(EVENT_XUNBAO_TYPE, {{"msg", msg}});
}

SERVER_MESSAGE(S_1738_IntIdMsg) {
    // Shares its event with S_1737 but leaves round and prizes alone.
    net().xunBaoType1 = msg["intValue"].i();
    net().dispatchEvent(EVENT_XUNBAO_TYPE, {{"msg", msg}});
}
