// Strengthens the twelve places of worn equipment.
#include "app/manager/config/strengthen.h"
#include "app/panels/forge/strengthen_page.h"

class Panel_casting_strong : public StrengthenPage {
public:
    Panel_casting_strong() : StrengthenPage({
        .layout = "UI_zhuzao_qh.csb", .picture = "imgbg/bg_qiangh.jpg", .places = {0, 2, 5, 4, 9, 8, 1, 3, 7, 6, 10, 11},
        .names = "qianghuaTitle", .help = "qianghua",
        .levels = [] { return net().intensifyList; },
        .row = [](int level) { return GameConfigManager::getStrengthensByLv(level); },
        .attributes = [](int place) { return GameConfigManager::getStrengthenAttributeById(place)["attributeId"]; },
        .suits = [] { return GameConfigManager::getStrengthensSuit(); },
        .request = C_1244_EquipIntensifyReq, .type = 0, .answer = EVENT_INTENSIFY_REQ}) {}
};
PAGE(Panel_casting_strong);
