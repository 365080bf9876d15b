/*
 * Keeps the worn divine cards and their stars by rank and slot, and converts between that pair and
 * the server's single running place. The login records fill both lists through keepAll. Later
 * changes are sent with cardPlace and written to the lists only once the server has answered with
 * result 0, and an event then tells the listeners.
 */
#include "app/net/once.h"

#include "app/const/ItemConst.h"
#include "app/manager/config/treasures.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/net/state/card_places.h"

bool beatsWornCard(const Value& card) {
    const int rank = card["rank"].i();
    // A row's place runs through all ranks from 0: place 14 of rank 3 gives 14 - 12 + 1, slot 3.
    const int slot = card["place"].i() - cardPlace(rank, 1) + 1;
    return card["lv"].num() > GameConfigManager::getCardInfo(net().mCardList[rank][slot])["lv"].num();
}

static void keep(const Value& ranks, int rank, int slot, const Value& value) {
    if (!ranks.has(rank)) ranks.set(rank, Record{});
    ranks[rank].set(slot, value);
}

// The login record lists the slots of all ranks one after the other.
static void keepAll(const Value& ranks, const Value& entries, Key field) {
    int place = 0;
    for (const Value& entry : entries.items()) {
        // Six entries fill a rank, so the entry at place 7 goes to rank 2, slot 2.
        keep(ranks, place / kCardSlots + 1, place % kCardSlots + 1, entry[field]);
        ++place;
    }
}

void CardState::setCardList(const Value& record) { keepAll(mCardList, record["kapaiList"], "strValue"); }
void CardState::setCardStarList(const Value& record) { keepAll(mCardStarList, record["kapaishengxingList"], "intValue"); }

void CardState::setCardTiQuState(bool ready) {
    mCardTiQu = ready;
    RedNodeManager::checkMainCardBtn();
    RedNodeManager::checkQH();
    LayerManager::callPanel("Panel_shenka", "refreshLianHuaRedState");
}

void CardState::startDay() const {
    constexpr int kExtractionsOfADay = 10;
    if (_isActivateCard) GuideManager::refreshCardLeftNums(kExtractionsOfADay);
}

void CardState::checkInitCardBag() {
    if (bagAsked_) return;
    sendOnce(C_314_IntIdMsg, {{"intValue", ItemConst::cardIndex}}, [this](const ServerAnswer& answer) {
        bagAsked_ = answer.result == 0;            // an answer that went with the line is asked for again
        net().passOn(answer);
    });
}

void CardState::sendWearCard(std::string_view cardId, int bType, int index) const {
    // The view may no longer be valid when the answer comes, so the callback holds its own copy.
    std::string card(cardId);
    net().sendPacketCallBack(C_2151_IntStrMsg, {{"intValue", cardPlace(bType, index)}, {"strValue", card}}, [=](const Value&, int result) {
        if (result != 0) return;
        keep(net().mCardList, bType, index, card.empty() ? "null" : card);
        net().dispatchEvent(EVENT_CARD_WEAR, {{"index", index}, {"bType", bType}});
    });
}

void CardState::sendCardStarUp(int bType, int index) const {
    sendOnce(C_2152_IntIdMsg, {{"intValue", cardPlace(bType, index)}}, [=](const ServerAnswer& answer) {
        if (answer.result != 0) return;
        // The new count is the one held here plus one, not a value from the answer, so a success
        // must be applied just once.
        keep(net().mCardStarList, bType, index, net().mCardStarList[bType][index].i() + 1);
        net().dispatchEvent(EVENT_CARD_UP, {{"index", index}, {"bType", bType}});
    });
}

// The cards were activated. That is paid for, so it counts also when the window has closed meanwhile.
SERVER_ANSWER(S_2154_NULL) {
    if (result == 0) {
        net().setCardActivate(1);
        net().activeCardSkill();
    }
    // Goes out on failure too, and after the state has changed, so listeners already find the
    // cards active.
    net().dispatchEvent(S_2154_NULL, {{"result", result}});
}
