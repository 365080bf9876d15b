// Strengthens the ten places of ascension equipment.
#include "app/manager/config/strengthen.h"
#include "app/myutil/costs.h"
#include "app/panels/forge/strengthen_page.h"

// Fits the general strengthening page to ascension equipment. The constructor sets the look, the
// request and the event that brings the answer; the overrides supply levels from the player's
// state and rows from the ascension tables. The page begins at a place that can be strengthened at
// once, if there is one.
class Panel_casting_feisheng : public StrengthenPage {
public:
    Panel_casting_feisheng()
        : StrengthenPage({
              .page = {.layout = "UI_zhuzao_feisheng.csb",
                       .picture = "imgbg/feisheng_qianghuabg.jpg",
                       .names = "qianghuaFsTitle",
                       .places = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9},
                       .suit = {.heading = "fsstrengthens_suit"},
                       .selectsAtTouch = true},
              .help = "fsqianghua",
              .request = C_2133_EquipIntensifyReq,
              .type = ItemConst::feisehngIndex_1,
              .answer = EVENT_FSINTENSIFY_REQ,
              .stars = {"zhuzao_zuanshi.png", "zhuzao_fuwen.png"},
              .takesMaterial = false,
              .keepsTalisman = true,
          }) {}

private:
    Value levelAt(int place) const override { return net().feishengintensifyList[place]["lv"]; }
    Value rowAt(int level) const override { return GameConfigManager::getFsStrengthensByLv(level); }
    Value attributesOf(int place) const override { return GameConfigManager::getFsStrengthenAttributeById(place)["attributeId"]; }
    Value suits() const override { return GameConfigManager::getFsStrengthensSuit(); }

    // The first place whose stones are in the bag.
    int checkItemIndex() const override {
        for (int place : places()) {
            Value row = rowAt(levelAt(place).i());
            // The row of the present level names the stones for the next step. One without a count
            // asks for none and is passed over.
            if (row["strengCount"] && holds(row["strengId"], row["strengCount"])) return place;
        }
        // Place 0 is also the answer when no place has its stones, so a caller cannot tell the two
        // apart.
        return 0;
    }
};
PAGE(Panel_casting_feisheng);
