// Strengthens the six places of six-path equipment, for stones and six-path souls.
#include "app/manager/config/league.h"
#include "app/panels/forge/strengthen_page.h"
#include "app/ui/widgets/follow_purse.h"

// Fits the general strengthening page to six-path equipment and adds a second price, the souls, to
// its costs. The souls are shown in showSouls(), both whenever the page draws its costs and when
// it is opened. Places count from 0 in the player's levels but from kFirstWorn in the attribute
// table and the request.
class Panel_casting_liudao : public StrengthenPage {
public:
    Panel_casting_liudao()
        : StrengthenPage({
              .page = {.layout = "UI_zhuzao_liudao.csb",
                       .picture = "imgbg/liudaobg002.jpg",
                       .names = "qianghualiudaoTitle",
                       .places = {0, 1, 2, 3, 4, 5},
                       .suit = {.heading = "liudao_suit"}},
              .help = "liudaoqianghua",
              .request = C_3371_EquipIntensifyReq,
              .firstIndex = kFirstWorn,
              .answer = EVENT_LDINTENSIFY_REQ,
              .effectOffset = {0, -30},
          }) {}

    // The tab beside this one makes souls.
    void onOpen(const Value&) override {
        showSouls(rowAt(level()));
        // Comes after showSouls(), which may have shown or hidden the soul line.
        Layout::arrange(widget.get("lay_cost"));
    }

private:
    static constexpr int kFirstWorn = 50;          // its places among those of worn equipment

    Value levelAt(int place) const override { return net().tbLiuDaoQHList[place]["lv"]; }
    Value rowAt(int level) const override { return GameConfigManager::getLiuDaoUpgradeTbByLv(level); }
    // Place 2 is looked up as 52 here, whereas levelAt() takes the bare 2.
    Value attributesOf(int place) const override { return GameConfigManager::getLiuDaoQHAttrByPos(kFirstWorn + place)["attributeId"]; }
    Value suits() const override { return GameConfigManager::getStrengthensLiuDaoSuit(); }
    // The second part is true only when intValue3 is exactly 1.
    Outcome outcomeOf(const Value& answer) const override { return {answer["intValue"].i(), answer["intValue3"] == 1}; }

    void showCosts(const Value& row) const override {
        StrengthenPage::showCosts(row);
        showSouls(row);
    }

    void showSouls(const Value& row) const {
        int need = row["needsoul"].i();
        // The line is hidden where a level needs no souls. The need is captured by value because
        // the words are made again after this call has ended, while the souls held are read each
        // time: 30 of 50 gives the "notenough" text, 50 of 50 the "enough" one.
        followWords(widget.get("txt_cost_0").setVisible(need > 0), [need] {
            int held = net().getLiuDaoNum();
            return LangConst(held >= need ? Key("liudao_enough") : Key("liudao_notenough"), held, need);
        });
    }
};
PAGE(Panel_casting_liudao);
