// The tip beside a finger: a title, a description, and a look at an effect on the player's own figure.
//
// {title, desc} or {title, bType}, which describes a currency of the player's: 1 money, 2 diamonds, 3 fairy power. "effect" is
// the effect's id, "effect_name" its caption, "offsetY" moves both up; "closeFun" is called when the player closes the tip.
#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/effects.h"
#include "app/myutil/figures.h"
#include "app/myutil/place.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/UIRichText.h"

// The layout is worked out as a sum before anything is placed, with y counted from the bottom: the
// preview strip, a margin of 12, the description, then the title at the top. With a title 40 high,
// a text 50 high and an effect without offset, that is 40 + 50 + 12 + 170 = 272. A new part must
// be added both to the sum and to the positions, or the parts overlap.
class Panel_touch_tips : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_touch_tips.csb");
        // Kept before anything else, because checkIsSpecilTips() and showPreview() read tip_, and
        // onClose() needs it later.
        tip_ = args;
        Node bg = widget.get("bg");
        Node list = bg.get("list");
        Node title = list.get("item_title");
        title.setVisible(bool(tip_["title"])).get<Text>("text").set(tip_["title"]);

        constexpr float kEmpty = 10, kMargin = 12, kPreview = 170;
        const float width = list.width();
        // Without a title, 10 units stay free above the description instead.
        float height = tip_["title"] ? title.height() : kEmpty;
        std::string desc = checkIsSpecilTips();
        UIRichText text;
        if (!desc.empty()) {
            text = UIRichText::create({.width = width - 2 * kMargin, .fontSize = 20, .spaceX = 5}, list).setString(desc);
            height += text.height() + kMargin;
        }
        // An offset of 20 makes the strip 190 high, so the raised figure still fits. At -170
        // nothing is left of it and no preview is drawn.
        float preview = tip_["effect"] ? kPreview + static_cast<float>(tip_["offsetY"].num()) : 0;
        Size size{width, height + preview};
        widget.setSize(size);
        bg.setSize(size).setPosition(size.w / 2, size.h / 2);
        list.setSize(size).setPosition(0, 0);
        title.setAnchor({0, 1}).setPosition(0, size.h);
        text.setAnchor({0, 0}).setPosition(kMargin, preview + kMargin);
        if (preview > 0) showPreview(bg, {width, preview});
        MyUtil::clickOtherPlace(bg, [this] { close(); }, 20);
        return widget;
    }

    void onClose(bool byDispose) override {
        // When the panel is merely disposed of, the callback is left out.
        if (!byDispose) tip_["closeFun"]();
    }

private:
    // A "bType" of 1 to 3 wins over "desc". The amounts are read once, at opening. For diamonds
    // the bound ones decide the wording: with mGold 100 and mBindGold 30 the long line gets the
    // total and both parts, with mBindGold 0 the short one gets just the 100.
    std::string checkIsSpecilTips() const {
        switch (tip_["bType"].i()) {
            case 1: return LangConst("tips_money", net().mMoney);
            case 2:
                return net().mBindGold > 0 ? LangConst("tips_gold1", net().getDiamond(), net().mGold, net().mBindGold)
                                           : LangConst("tips_gold", net().mGold);
            case 3: return LangConst("tips_xlz", net().getPlayerValue(Const::attr_FairyNum));
            default: return tip_["desc"].str();
        }
    }

    // The offset cancels out in the height of the figure's place, which is 140 for any offset:
    // with 20 the strip is 190, and 190 - 20 - 30 = 140, standing at y 20. The 30 units above it
    // are left for the caption, centred 16 below the top edge.
    void showPreview(Node bg, Size size) const {
        auto rise = static_cast<float>(tip_["offsetY"].num());
        Node place = bg.add(Node::create("preview")).setSize({size.w, size.h - rise - 30}).setPosition(0, rise);
        MyUtil::showSelfPlayerModal(place, {.dir = 4});
        MyUtil::showBinEffect(tip_["effect"], place, {.forceCreate = true});
        if (!tip_["effect_name"]) return;
        bg.add(Text::create(tip_["effect_name"].str(), 22, {255, 167, 53})).setAnchor({0.5f, 0.5f}).setPosition(size.w / 2, size.h - 16);
    }

    Value tip_;
};

static Value sample() {
    return {{"title", "套装效果"},
            {"desc", "集齐六件可激活下一阶效果<br/><font color='#00FF00'>攻击力：+1200</font>"},
            {"effect", 470039},
            {"effect_name", "神威光环"}};
}
PANEL(Panel_touch_tips, .layerLv = 4, .openNoSound = 1, .esc = true, .sample = sample);
