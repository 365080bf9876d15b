// Shows the strengthening of the ten places of rebirth equipment. The protocol has its result, but no request for it.
#include "app/manager/config/strengthen.h"
#include "app/panels/forge/strengthen_page.h"

class panel_strong_zs : public StrengthenPage {
public:
    panel_strong_zs()
        : StrengthenPage({
              .page = {.layout = "UI_zhuzao_zs.csb",
                       .picture = "imgbg/bg_qiangh.jpg",
                       .places = {0, 2, 5, 4, 9, 1, 3, 7, 6, 8},
                       .suit = {.heading = "fsstrengthens_suit"}},
              .help = "zsqianghua",
              .answer = EVENT_ZSINTENSIFY_REQ,
              .takesMaterial = false,
          }) {}

private:
    Value levelAt(int place) const override { return net().zhuanshengIntensifyList[place]["lv"]; }
    Value rowAt(int level) const override { return GameConfigManager::getZhuanShengStrengthensByLevel(level); }
    Value attributesOf(int place) const override { return GameConfigManager::getZhuanShengStrengthenMagicByPlace(place)["attributeId"]; }
    Value suits() const override { return GameConfigManager::getZhuanShengStrengthenSuit(); }

    // Each place has a list of materials of its own.
    void showCosts(const Value& row) const override {
        Value ids = row["strengId"][selected() + 1];
        Value counts = row["strengCount"][selected() + 1];
        std::vector<CostLine::Item> items;
        for (size_t i = 1; i <= ids.size(); ++i) items.push_back({.id = ids[i], .need = counts[i], .byQuality = true, .bare = true});
        CostLine(widget.get("txt_cost")).showAll(items);
    }
};
PAGE(panel_strong_zs);
