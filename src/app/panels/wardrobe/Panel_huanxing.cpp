// Star transformation, a page of the skill window: seven pieces make a set, whose lowest level gives a skill and a look.
#include "app/manager/config/awakening.h"
#include "app/ui/art/number_font.h"
#include "app/ui/gear/piece_set_page.h"
#include "app/ui/window.h"

class Panel_huanxing : public PieceSetPage {
public:
    Panel_huanxing()
        : PieceSetPage({.layout = "uilayout/UI_huanxing.csb",
                        .background = "imgbg/huanxingBg.jpg",
                        .help = "huanxing_main",
                        .container = ItemConst::huanxingEquipIndex,
                        .titles = "equipHuanXingTitle"}) {}

    Node init(const Value& args) override {
        // The base class loads the widget, so it must run before the check box can be looked up.
        PieceSetPage::init(args);
        look_ = widget.get<CheckBox>("btn_huanhua");
        look_.onChange([this](bool ticked) { switchLook(ticked); });
        // The tick is set again from the player's values when the answer arrives, so it ends up
        // showing what is really worn.
        on(S_1291_FashionResp, [this] { updateCBX(); });
        return widget;
    }

private:
    Value rowOf(int level) const override { return GameConfigManager::getGameHuanXingByLv(level); }
    void TipsCallBack() const override { net().showErrTxt("请先穿戴幻形装备"); }
    void explainLock() const override { net().showErrTxt("请先装备一整套幻形装备"); }

    void updateSetAll() const override {
        PieceSetPage::updateSetAll();
        updateCBX();
        Node tier = widget.get("Lv");
        // The number of the last update has to go first, or the new one would be drawn over it.
        // Without a full set the place stays empty.
        tier.removeChildren();
        if (Value set = getEquipMinLvTb())
            tier.add(NumberFont::create("uifont/huanxing.fnt", "H" + set["showLv"].str() + "A"))
                .setPosition(tier.width() / 2, tier.height() / 2);
    }

    void updateCBX() const {
        Value set = getEquipMinLvTb();
        // Ticked only while the worn cloth is the look of the present set; a look from another
        // level leaves it unticked.
        look_.setSelected(set && net().getPlayerValue(Const::net_fashion_cloth) == set["fashionId"]);
    }

    void switchLook(bool ticked) const {
        Value set = getEquipMinLvTb();
        // Only the cloth is sent, and "-1" takes the look off.
        if (set) return net().sendPbMsg(C_1291_UpFashionResp, {{"usedFashionId", ticked ? set["fashionId"] : Value("-1")}});
        net().showErrTxt("请先激活技能");
        // No request went out, so no answer will correct the tick; it is taken back here.
        look_.setSelected(false);
    }

    CheckBox look_;
};
PANEL(Panel_huanxing);
