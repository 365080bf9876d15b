// Strengthens the twelve places of worn equipment.
#include "app/manager/config/strengthen.h"
#include "app/panels/forge/strengthen_page.h"

// Fits the general strengthening page to worn equipment: the constructor gives layout, request,
// answer event and star pictures, and the four overrides supply the levels from the player's state
// and the rows, attributes and suits from the tables. All behaviour beyond that is the base
// page's.
class Panel_casting_strong : public StrengthenPage {
public:
    Panel_casting_strong()
        : StrengthenPage({
              .page = {.layout = "UI_zhuzao_qh.csb", .picture = "imgbg/bg_qiangh.jpg"},
              .help = "qianghua",
              .request = C_1244_EquipIntensifyReq,
              .answer = EVENT_INTENSIFY_REQ,
              .stars = {"img_star.png", "yue.png", "img_sun.png"},
          }) {}

private:
    Value levelAt(int place) const override { return net().intensifyList[place]["lv"]; }
    Value rowAt(int level) const override { return GameConfigManager::getStrengthensByLv(level); }
    Value attributesOf(int place) const override { return GameConfigManager::getStrengthenAttributeById(place)["attributeId"]; }
    Value suits() const override { return GameConfigManager::getStrengthensSuit(); }
};
PAGE(Panel_casting_strong);
