// What the files behind GuideManager.h keep for one login, and call of each other.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/net/dispatcher.h"
#include "engine/scheduler.h"

namespace GuideManager {

struct State {
    EventProxy eventProxy;
    Value strongList = Record{};
    bool isTipsCard = false;                       // the hint at activating the divine cards was given

    // The guide: rows of GameGuide
    std::map<int, std::vector<Value>> guideData;   // by trigger type
    std::vector<Value> schedulerCfg;               // those that are tested every second
    OwnedTimer triggerScheduler, boss_tick;
    bool vipChange = false;                        // until a check has read it

    // The refining of cards
    std::map<int, double> cardData;                // slot -> when its card is finished, ms by the local clock
    int cardLiftNum = -1;                          // extractions left; -1 until the server has told
    OwnedTimer card_timer;
    std::optional<bool> hasPillMaterial;
};

extern State var;

// wiring.cpp
bool panelExists(const std::string& panel);

// steps.cpp
void initData();
void updateBossTreasueTick();
void stampContinuedSteps();                        // the player is not idle

// conditions.cpp
Value parseChecks(const Value& expression);        // alternatives, each a list of [type, pairs] that must all hold
bool passesChecks(const Value& step);

// hint_table.cpp
bool rewardWaits(const char* activity);

// changes.cpp
void handleBagChanged(const Value& event);
void handleAttrChanged(const Value& event);

// hints.cpp. Runs the checks of these hints, and announces the list once.
using HintKeys = std::vector<std::string_view>;
void checkHints(const HintKeys& keys);

}  // namespace GuideManager
