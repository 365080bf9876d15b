// Where the character is, and the requests that take it elsewhere. "then" is the link command that the main role runs
// when it has arrived.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"

struct TravelState {
    std::string mCurMapId, mLastMapId;
    bool need_play_turnmap = false;                // the coming map change is a teleport and sounds like one
    bool isFuBen = false;
    Value mapShieldRule = List{};

    // A walk over several maps: where it ends (-1: anywhere there), and the maps still to cross, the last one first
    std::string m_targetMap;
    int mTargetMapX = -1, mTargetMapY = -1;
    std::vector<std::string> mCrossMapPath;

    // Teleports are refused on some maps: false, and nothing is sent.
    bool flyByTransfer(const Value& transferId, const Value& then = {}, bool showRefusal = false);
    bool fly2Npc(const Value& npcId, bool showRefusal = false, const Value& then = {});
    bool flyByFeiXie(const Value& mapId, const Value& then = {}, bool showRefusal = false);
    void flyDirect(const Value& then = {});        // to the task's goal

    void enterMap(const Value& mapId, const Value& then = {}) const;
    void onterFamilyMap(const Value& mapId, const Value& then = {}) const { enterMap(mapId, then); }
    void enterMapCostItem(const Value& mapId, const Value& then = {}) const;
    void enterSpecialMap(const Value& mapId, const Value& then = {}) const;
    void leaveMap(const Value& mapId, const Value& then = {}) const;
    bool sendMapTran(const Value& connectionId) const;         // an automatic walk goes on
    void changeArea(int area) const;
};
