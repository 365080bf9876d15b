// The curse weapon: what it gives at the player's level of it. It only shows.
#include "app/manager/config/awakening.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/window.h"

class Panel_zuzhou_huanwu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_zuzhou_huanwu.csb");
        const int level = net().getZuZhouHuanWuLv();
        const Value row = GameConfigManager::getGameZuZhouHuanWuCfg(level);
        widget.get<Text>("txt_name").set(row["name"]);
        widget.get<Text>("txt_level").set(level > 0 ? formatText("Lv.%d", {level}) : "未激活");
        widget.get("img_weapon").setGray(level <= 0);
        widget.get<UIRichText>("txt_attr").setString(MyUtil::getMagicAttrLines(row["magicIds"], row["magicPars"]));
        return widget;
    }

    void onOpen(const Value&) override {
        RedNodeManager::updateForceNodeRedStatus("zuzhou_huanwu");
        net().dispatchEvent(EVENT_ZZHW_UPGRADE);   // its dot and its hint are worked out anew
        RedNodeManager::checkPetMainPoint();
    }
};
PANEL(Panel_zuzhou_huanwu);
