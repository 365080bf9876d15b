/*
 * Reads the level of each of the ten places through net() and fills the resonance list from them.
 * A tier's row shows which places have reached its level, and whether the tier is active, on offer
 * or neither. No state is kept here: the levels and the tier states are read again whenever a row
 * is filled.
 */
#include "app/panels/three_souls/souls.h"

#include "app/manager/config/refine.h"
#include "app/manager/config/skills.h"
#include "app/myutil/colored.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace ThreeSouls {

int levelOf(int place) { return net().getEquipSHQPLevel(kFirstCode + place); }
Value rowAt(int level) { return getGameKaiGuangCfgByTypeLv(kType, level); }
Value placeName(int place) { return LangConst["sanhunTitile"][place]; }

int countReaching(const Value& tier) {
    int count = 0;
    // The comparison adds 1 or 0, so nine places at level 5 and one at level 4 give 9 for a tier
    // whose lv is 5.
    for (int place = 0; place < kPlaces; ++place) count += levelOf(place) >= tier["lv"].i();
    return count;
}

void showTiers(Node list, std::function<void(int tier)> activate) {
    Com_listView(list, getThreeSoulsTiers(), {.fadeIn = false}, [activate](Node cell, const Value& row, int tier) {
        cell.get<Text>("txt_name").set(row["desc"]);
        cell.get<UIRichText>("txt_cond").setString(LangConst("sanhun_qipo_desc", rowAt(row["lv"].i())["jj"]));
        for (int place = 0; place < kPlaces; ++place) {
            Text label = cell.get<Text>("txt_cond_1_" + std::to_string(place)).set(placeName(place));
            if (levelOf(place) >= row["lv"].i()) label.setColor(Const::COLOR_GREEN);
        }
        cell.get<UIRichText>("txt_buff_desc").setString(getBuffWords(row["magicPar"][1][1])["desc2"].str());

        bool isActive = net().tbSHQPGongMingState[tier] == 1;
        // Button and state text exclude each other: the button shows only for an inactive tier
        // with all ten places at its level, and the text in the other cases.
        bool isOffered = !isActive && countReaching(row) == kPlaces;
        cell.get("btn_jihuo").setVisible(isOffered).onClick([activate, tier] { activate(tier); });
        Text state = cell.get<Text>("txt_weijihuo").set(isActive ? "已激活" : "未激活");
        state.setColor(metTint(isActive)).setVisible(!isOffered);
        showModel(cell.get("eff_buff_node"), row["effect"], isActive ? "emblem:gold ghost -" : "emblem:slate ghost -");
    });
}

}  // namespace ThreeSouls
