/*
 * Keeps the list of found gift boxes and the ball that opens it, and handles what digging brings.
 * A found box is listed and its opening requested right away, but it leaves the list only when the
 * server confirms a removal with S_1508. Ids are places in the list, so each removal renumbers the
 * rest.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/manager/layers/LayerManager.h"
#include "native/world/avatars.h"
#include "native/world/effect_kind.h"

constexpr int kTrap = 3;                           // a result of digging; only the higher ones are boxes
constexpr int kTrapEffect = 412000, kTrapMs = 500;
constexpr char kButton[] = "giftBox";

void GiftBoxState::showGiftButton() const {
    auto openList = [](const Value& ball) { LayerManager::open("Panel_giftlist", {{"node", ball}}); };
    const Record button{
        {"name", kButton}, {"bType", Const::CEIL_ADD}, {"img", "fortunegift.png"}, {"noClickRemove", true}, {"clickCall", openList},
    };
    net().dispatchEvent(EVENT_CEIL_NOTIFY, {{"param", button}});
}

void GiftBoxState::initGiftList(const Value& login) const {
    giftList.clear();
    // The size is read before the box is added, so the first gets id 0, the second 1 and so on.
    for (const Value& box : login["cangbaoGift"].items()) giftList.push({{"boxType", box["intValue"]}, {"boxId", giftList.size()}});
}

void GiftBoxState::addGiftBox(const Value& found) const {
    giftList.push({{"boxType", found["intValue"]}, {"boxId", found["intValue2"]}});
    showGiftButton();
}

void GiftBoxState::addGiftBoxAndOpen(const Value& found) const {
    int kind = found["intValue"].i();
    net().dispatchEvent(EVENT_WABAO_RESULT, {{"type", kind}});
    if (kind > kTrap) {
        // Opening does not take the box off the list, so it is added as well and stays within
        // reach of the ball.
        sendOpenGiftBox(found["intValue2"], kind);
        return addGiftBox(found);
    }
    // The text is picked by the result: 3 shows e_baozang003. Only that one, the trap, also plays
    // an effect on the player.
    net().showError("e_baozang00" + std::to_string(kind));
    if (kind == kTrap) CCGhostManager::castSkill(net().mId, 0, 0, 0, EffectKind::OnMap, kTrapEffect, 0, kTrapMs, 1, 1);
}

void GiftBoxState::sendOpenGiftBox(const Value& boxId, const Value& boxType) const {
    net().sendPacketCallBack(C_1503_IntIdMsg, {{"intValue", boxId}}, [=](const Value& body, int result) {
        if (result != 0 || !body) return;
        body.extend();
        // The panel needs to know which box this was, so the id and kind of the request are added
        // to the answer.
        body.set("boxId", boxId);
        body.set("bType", boxType);
        LayerManager::open("Panel_giftbox", {{"msg", body}});
    });
}

void GiftBoxState::sendDelGiftBox(const Value& boxId) const { net().sendPbMsg(C_1508_IntIdMsg, {{"intValue", boxId}}); }

// The server moves up the ids of later boxes too.
void GiftBoxState::removeGiftBox(const Value& gone) const {
    for (size_t place = 1; place <= giftList.size(); ++place) {
        if (giftList[place]["boxId"].i() != gone["intValue"].i()) continue;
        giftList.remove(place);
        break;
    }
    // Ids 0, 1, 2, 3 without box 1 leave 0, 2, 3, which become 0, 1, 2 again.
    int place = 0;
    for (const Value& box : giftList.items()) box.set("boxId", place++);
    if (giftList.empty()) LayerManager::removeBtnTipsByName(kButton);
}

SERVER_MESSAGE(S_1502_Int2IdMsg) { net().addGiftBoxAndOpen(msg); }

SERVER_MESSAGE(S_1508_IntIdMsg) {
    if (result != 0) return;
    net().removeGiftBox(msg);
    net().dispatchEvent(EVENT_WABAO_REMOVE);
}
