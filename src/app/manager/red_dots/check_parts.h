// What the files of the red-dot checks share.
#pragma once
#include <map>
#include <optional>
#include <set>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/elements.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/watch.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "engine/scheduler.h"

namespace RedNodeManager {

using namespace Const;
using namespace GameConfigManager;
using FunManager::isOpenById;

inline constexpr int kEquipPlaces = 12;
inline constexpr int kPetTopLevel = 70;            // from here on the pet subdues demons

// What the checks keep between runs, until the next login. What is optional or nothing is worked out when it is first needed.
struct CheckState {
    struct EquipCounts {                           // of the bag, by level and place
        std::map<std::pair<int, int>, int> item_count_place;
        std::set<std::pair<int, int>> item_place_level;    // those that a divine artefact can wear
    };
    struct ArtefactNeed {
        int lowest = 0, highest = 0;               // levels of the equipment that it takes
        int worn[kEquipPlaces] = {};
    };

    std::optional<EquipCounts> equipCounts;
    std::map<int, ArtefactNeed> shenqiLevelNeed;   // by container
    Value ring_exp = List{0, 0, 0};
    double rhJingLianExp = 0;
    Value fusionData, fusionState, have_list;
    bool is_have_lh = false, is_have_sh = false;   // a hunted soul, a beast soul can be had in exchange
    Value redBagData = Record{}, redHadData = Record{};
    OwnedTimer recyclingEnds;                      // its dots go out with its period
    std::optional<bool> showBagRed;                // of the guild's storehouse; false once the player has looked
    Value task_equip;                              // the week's tasks that ask for equipment
    bool isHuoYueRed = false, isCheckWenJuan = false;
    bool skipVipScan = false;
};
CheckState& kept();
const CheckState::EquipCounts& equipCounts();

// Draws the keys "prefix1" ... of all the numbers, and answers whether one is red.
bool drawEach(std::string_view prefix, int first, int last, const std::function<bool(int)>& isRed);
bool drawAll(std::initializer_list<std::string_view> keys, bool red);
void drawOnTopBar(std::string_view key, bool red); // its button may be folded away, and then the fold button shows the dot
int dayIn(Key parameter, int position = 1);        // of a global parameter that lists days of the server
bool isDemonSlayer(const Value& row);              // a piece of that set

// wiring.cpp
std::vector<Check> systemsBehindSwitch();          // in their turn

inline constexpr int kDumpRings = 1, kDumpSplits = 2;  // the modes of dumpBag
inline bool checkRings() { return dumpBag(kDumpRings); }
inline bool checkSplitting() { return dumpBag(kDumpSplits); }

// forced.cpp
void resetForcedDots();                            // those of "once a login" show again
void forceOnceEver(const Value& id);               // one more forced dot, until the login ends

}  // namespace RedNodeManager
