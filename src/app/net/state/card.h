// Divine cards: six slots a rank. A slot holds a card's id or "null", and counts stars of its own.
#pragma once
#include <string_view>

#include "core/value.h"

struct CardState {
    bool _isActivateCard = false, mCardTiQu = false;
    Value mCardList = Record{}, mCardStarList = Record{};      // rank -> the six slots, from 1

    void setCardActivate(const Value& state) { _isActivateCard = state.i() == 1; }
    bool getCardActivateState() const { return _isActivateCard; }
    void setCardList(const Value& record);         // from the login record
    void setCardStarList(const Value& record);

    void setCardTiQuState(bool ready);             // cards can be extracted
    void startDay() const;                         // with all its extractions

    void checkInitCardBag();                       // asks for the unworn cards, once a login
    void sendWearCard(std::string_view cardId, int bType, int index) const;    // no card id empties the slot
    void sendCardStarUp(int bType, int index) const;

private:
    bool bagAsked_ = false;
};
