// The supernatural powers of the four elements, each activated for diamonds at a level of its element.
#include "app/const/elements.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/powers/power_wheel_page.h"
#include "app/ui/art/element_emblem.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

namespace {

// The element must be 1 to 4, giving f, h, b and l. The letter is part of node names and picture
// names, and the red dots at the end of the file follow the same order.
std::string letterOf(int element) { return std::string(1, "fhbl"[element - 1]); }

// The lowest element that passes the check wins; if none does, the page opens on the first.
int getCanLevelUpIndex() {
    for (int element = 1; element <= Elements::kCount; ++element)
        if (GuideManager::checkYuanSuShenTong(element)) return element;
    return 1;
}

}  // namespace

// Shows one element at a time. currentType_ decides which level and rows the base class gets, so
// it must be set before any drawing. enough_type_ goes the other way: the drawing of the costs
// writes it and upgrade() reads it.
class Panel_shentong_yuansu : public PowerWheelPage {
public:
    Panel_shentong_yuansu() : PowerWheelPage("uilayout/UI_shentong_yuansu.csb") {}

    void onOpen(const Value&) override {
        // The button gets true without a look at the costs; activate() checks them on the press
        // and tells what is lacking.
        showAffordable(widget.get("btn_jihuo").onClick([this] { activate(); }), true);
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChange(event["msg"]); });
        std::vector<Node> buttons;
        // The buttons must stand in the order of the elements, since the tab's index is taken as
        // the element in changeType().
        for (int element = 1; element <= Elements::kCount; ++element)
            buttons.push_back(widget.get("img_tab" + letterOf(element)).get("btn_tab"));
        // Nothing else in onOpen() draws the wheel; that is left to changeType().
        tabs_ = Com_tab(buttons, [this](int element) { changeType(element); }, {.defaultIndex = getCanLevelUpIndex()});
    }

private:
    enum class Lacking { Nothing, Xianli, Item };

    int level() const override { return MainRole::ys_st_levels[currentType_]; }
    Value rowAt(int level) const override { return GameConfigManager::getYuanSuShenTongByTypeAndLevel(currentType_, level); }
    std::string elementName() const { return LangConst["yuansu_title"][currentType_].str(); }

    // Of all attribute changes just these two redraw the page, without the effect of a rise.
    void handleAttrChange(const Value& changes) {
        if (changes.has(Const::attr_FairyNum) || changes.has(Const::attr_Fairy)) handleLevelChange();
    }

    // What it shows --------------------------------------------------------------------------------------------------

    void changeType(int element) {
        // First of all, because level(), rowAt() and showStar() read it in the steps below.
        currentType_ = element;
        const std::string ground = "imgbg/ys_" + letterOf(element) + "_bg.jpg";
        MyUtil::downAndLoadTexture(widget.get("img_bg"), ground, true);
        showArtOver(widget.get("Image_64"), ground);
        widget.get<Image>("img_element").load(elementEmblem(element));
        widget.get<UIRichText>("txt_link").setString(LangConst("pc_yuansu_goto_uplv", element));
        // The outer stars depend on the element alone and are drawn here. The middle one also
        // depends on "jieji" and so belongs to showOwnParts().
        for (int star = 1; star < kCentre; ++star) showStar(star, formatText("st_bg%s_%d.png", {letterOf(element), star}));
        handleLevelChange();
    }

    void showStar(int star, const std::string& picture) const {
        showWordedArt(widget.get("img_" + std::to_string(star)), picture, "", elementEmblem(currentType_));
    }

    AttributeLine lineOf(const Value& attribute, const Value& value) const override {
        // Values strictly between 0 and 1 are shown as percentages, others as they are: 0.05 is a
        // share, while 1 and 120 are plain numbers.
        const bool isShare = value.num() > 0 && value.num() < 1;
        const std::optional<Color> color = ownColorOf(attribute);
        return {GameConfigManager::getMagicNameById(attribute).str() + ":", isShare ? MyUtil::percentText(value) : value.str(), color,
                color.value_or(Const::COLOR_GREEN)};
    }

    void showOwnParts(const Value& row) override {
        showWordedArt(widget.get("img_shentongtitle"), "st_t_" + row["jieji"].str() + ".png", elementName() + "元素神通");
        showStar(kCentre, formatText("st_ys%s_%d.png", {letterOf(currentType_), row["jieji"].i()}));
        // At level 0 the activation panel takes the place of the wheel, provided there is a level
        // 1 to reach.
        const bool waits = level() == 0 && rowAt(1);
        widget.get("panel_active").setVisible(waits);
        widget.get("lay_wheel").setVisible(!waits);
        // handleLevelChange() has just made this node visible because a next row exists, so it has
        // to be hidden after that and not before.
        if (waits) widget.get("lay_step").setVisible(false);
        // The next stage takes diamonds: other words on the button end a quick row of taps.
        widget.get<Button>("Bbtn_shengjie").setTitle(row["star"] == kCentre ? "升阶" : "升级");
        // Undoes what showItemCost() did to this line. Otherwise an amount of diamonds shown there
        // next would still be underlined and open the item's tip.
        widget.get("txt_cost_xl").get<Text>("text").setUnderline(false).setTouchable(false);
        // Cleared before the costs are drawn, since showCost() only ever sets a lack and never
        // takes one back.
        enough_type_ = Lacking::Nothing;
    }

    // Two lines serve four kinds: diamonds or an item on "txt_cost_xl", an element level or
    // immortal power on "txt_cost_gold". If a row had two kinds for the same line, the later one
    // would replace the earlier.
    void showCost(int kind, const Value& amount, bool isMet) override {
        if (level() == 0) return showActivationCost(kind, amount, isMet);
        if (kind == Const::consumGold) showLabelled("txt_cost_xl", "pc_consumegold_st", amount.str(), isMet);
        if (kind == Const::consumYsLv) showLabelled("txt_cost_gold", "pc_consumeyuansulv_st", amount[2].str(), isMet);
        if (kind == Const::consumXianli) {
            showLabelled("txt_cost_gold", "pc_consumexianli_st", amount.str(), isMet);
            // Written without a test, whereas an item is noted only if nothing else is. A lack of
            // immortal power is therefore the one reported, whichever of the two costs comes first
            // in the row.
            if (!isMet) enough_type_ = Lacking::Xianli;
        }
        if (kind == Const::consumItem) {
            showItemCost(amount[1], amount[2], isMet);
            if (!isMet && enough_type_ == Lacking::Nothing) enough_type_ = Lacking::Item;
        }
    }

    // Fills the two lines of the activation panel and leaves enough_type_ alone, as activate()
    // does its own checks.
    void showActivationCost(int kind, const Value& amount, bool isMet) const {
        const Node panel = widget.get("panel_active");
        if (kind == Const::consumGold) panel.get<Text>("txt_cost_0").set(amount).setColor(metTint(isMet));
        if (kind != Const::consumYsLv) return;
        panel.get<Text>("txt_title_cost").set(elementName() + "元素等级:");
        panel.get<Text>("txt_cost").set(amount[2]).setColor(metTint(isMet));
    }

    void showItemCost(const Value& item, const Value& count, bool isMet) const {
        const Value row = GameConfigManager::getItemInfo(item);
        // An item that the configuration does not know is shown by its id.
        const std::string name = row ? ItemConst::getRealName(row["name"]) : item.str();
        const Text text = showLabelled("txt_cost_xl", "pc_consumeitem_st", name + "x" + count.str(), isMet);
        // The item is captured by value, because the tap comes long after the reference passed in
        // has ended.
        text.setUnderline(true).onClick([item] { TipsManager::show(item); }).setTouchable(true);
    }

    Text showLabelled(const char* line, Key label, const std::string& amount, bool isMet) const {
        widget.get(line).get<Text>("txt_label").set(LangConst[label]);
        return showCostLine(line, amount, isMet);
    }

    // What it does ---------------------------------------------------------------------------------------------------

    void upgrade() override {
        // The redraw clears enough_type_ in showOwnParts() and lets showCost() set it again, so
        // the tests below go by the present stock.
        handleLevelChange();                       // the item may have come meanwhile
        if (enough_type_ == Lacking::Xianli) net().showError("e_xianban2");
        else if (enough_type_ == Lacking::Item) net().showError("e_ysjinghua");
        else request();
    }

    // Reads the costs by fixed places in the row for level 0: first the element level, whose
    // number is the second entry of a pair, then the diamonds. showCosts() goes by "cumId"
    // instead, so a new order in the configuration would break this method but not the display.
    // The element level is tested first, and if both are lacking it is the one reported.
    void activate() {
        const Value costs = rowAt(0)["needmoney"];
        const Value elementLevel = costs[1][2];
        const Value diamonds = costs[2];
        if (net().getYuanSuLevelByIndex(currentType_) < elementLevel.i())
            net().showErrTxt(formatText(LangConst["yuansu_fomu"][currentType_].str(), {elementLevel}));
        else if (!hasDiamonds(diamonds)) net().showErrTxt(LangConst("yuansushentongcost", diamonds));
        else request();
    }

    void request() {
        // The player may have changed tabs before the answer comes. The page is redrawn either
        // way, but the effect plays only if the element sent is still the one shown: sent for 1
        // and now on 3, there is none.
        ask(C_3102_IntIdMsg, {{"intValue", currentType_}},
            [this](const Value&, const Value& sent) { handleLevelChange(sent["intValue"] == currentType_); });
    }

    Com_tab tabs_;
    int currentType_ = 1;
    Lacking enough_type_ = Lacking::Nothing;       // by the last drawing
};
PANEL(Panel_shentong_yuansu);

// The numbers 1 to 4 are the elements, and the last letter of each tab's name must agree with
// letterOf().
RED_DOTS({"ysshentong_1", "Panel_shentong_yuansu", "img_tabf"},
         {"ysshentong_2", "Panel_shentong_yuansu", "img_tabh"},
         {"ysshentong_3", "Panel_shentong_yuansu", "img_tabb"},
         {"ysshentong_4", "Panel_shentong_yuansu", "img_tabl"});
