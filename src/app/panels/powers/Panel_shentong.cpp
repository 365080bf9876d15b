// Supernatural powers: one level for gold ingots and immortal power.
#include "app/manager/config/levels.h"
#include "app/manager/config/strengthen.h"
#include "app/panels/powers/power_wheel_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

// Supplies the level, its configuration row and the request, while the base class draws the wheel,
// the two columns and the costs. What is drawn here besides are the title, the picture of the
// middle disc and two shares taken out of the row.
class Panel_shentong : public PowerWheelPage {
public:
    Panel_shentong() : PowerWheelPage("uilayout/UI_shentong.csb") {}

    void onOpen(const Value&) override {
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/st_bg.jpg", true);
        // The nine outer stars look alike at all levels, so they are loaded once. The tenth
        // changes with "jieji" and is drawn in showOwnParts().
        for (int star = 1; star < kCentre; ++star) widget.get<Image>("img_" + std::to_string(star)).load("emblem:gold star -");
        // Any such event redraws the page, but the effect of a rise plays for result 0 only.
        on(EVENT_STLEVEL_CHANGE, [this](const Value& event) { handleLevelChange(event["result"] == 0); });
        handleLevelChange();
    }

private:
    int level() const override { return net().getPlayerValue(Const::attr_ShenTong).i(); }
    Value rowAt(int level) const override { return GameConfigManager::getShenTongCfg(level); }
    // Has no callback: the page is redrawn when EVENT_STLEVEL_CHANGE arrives.
    void upgrade() override { ask(C_2007_NULL, {}); }

    AttributeLine lineOf(const Value& attribute, const Value& value) const override {
        return {GameConfigManager::getMagicNameById(attribute).str() + ":", MyUtil::getMagicValueTxt(attribute, value, MyUtil::Percent::Raw)};
    }

    void showOwnParts(const Value& row) override {
        showWordedArt(widget.get("img_shentongtitle"), row["nameIcon"].str() + ".png", "神通·" + row["name"].str());
        showWordedArt(widget.get("img_10"), formatText("st_b_%d.png", {row["jieji"].i()}), "", "emblem:gold lotus -");
        widget.get<Text>("fnt_atk").set(bonusOf(row, "attack_zl"));
        widget.get<Text>("fnt_def").set(bonusOf(row, "ignoreDefense_zl"));
    }

    // The position found in "magicId2" is also the one that shareOf() looks up in "magicPar2",
    // counted from 1. If "attack_zl" is second, the second share is shown; a row without the
    // attribute gives "0%".
    static std::string bonusOf(const Value& row, const char* attribute) {
        for (size_t at = 1; at <= row["magicId2"].size(); ++at)
            if (row["magicId2"][at] == attribute) return shareOf(row, at);
        return "0%";
    }

    // Other kinds of cost are ignored, and their lines stay hidden as showCosts() left them.
    void showCost(int kind, const Value& amount, bool isMet) override {
        if (kind == Const::consumMoney) showCostLine("txt_cost_gold", amount.str(), isMet);
        if (kind == Const::consumXianli) showCostLine("txt_cost_xl", amount.str(), isMet);
    }
};
PANEL(Panel_shentong);
