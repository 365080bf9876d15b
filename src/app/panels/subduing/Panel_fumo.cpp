// Demon subduing: one level for gold ingots, and two bonuses that come as items of the super-value offers.
#include "app/manager/TipsManager.h"
#include "app/manager/config/heros.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/panels/subduing/subduing_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/sales/offer_item.h"
#include "app/ui/window.h"

namespace {

// Each row ties a button of the layout to the player value that is above zero while the bonus
// holds, to its item, its red dot and the offer opened for whoever lacks the item.
struct Bonus {
    const char* button;
    int value;
    const char *item, *dot, *offer;

    bool isActive() const { return playerValue(value) > 0; }
};
// Click handlers keep references to these rows and running_ points at one, so the table has to
// outlive the panels; its static storage sees to that.
const Bonus kBonuses[]{{"btn_gailvfanbei", Const::attr_pro, "I3300001", "fumoFmzx", Const::Activity_Czth_fmzx},
                       {"btn_duomiao", Const::attr_FMAdd, "I3300002", "fumoCjfm", Const::Activity_Czth_cjfm}};

}  // namespace

class Panel_fumo : public SubduingPage {
public:
    Panel_fumo() : SubduingPage("uilayout/UI_fumo.csb", "fumo") {}

    void onOpen(const Value&) override {
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_fumo.jpg", true);
        widget.get("img_xueliang").get<Text>("txt_words").set("直接扣除");
        widget.get("img_desc").get<Text>("txt_words").set("最大生命");
        for (const Bonus& bonus : kBonuses) widget.get(bonus.button).onClick([this, &bonus] { handleBonusClicked(bonus); });
        // The request for a higher level is sent without a handler of its own, so this event
        // redraws the page. It does so for a change of any attribute, since the bonuses are read
        // from player values too.
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) {
            if (event["msg"].has(Const::attr_FMLevel)) endAsking();    // the new level is all the answer that is owed
            handleLevelChange(true);
        });
    }

    void onUpdate(const Value& args) override {
        handleLevelChange();
        for (const Bonus& bonus : kBonuses) {
            // Without a "use_id" neither row matches, and the page is just redrawn.
            if (args["use_id"] != bonus.item) continue;
            running_ = &bonus;
            flyItemToButton(widget.get("action_node"), bonus.item, widget.get(bonus.button));
        }
    }

private:
    int level() const override { return net().getPlayerValue(Const::attr_FMLevel).i(); }
    Value rowAt(int level) const override { return GameConfigManager::getFumoByLv(level); }
    std::string standIn() const override { return "emblem:purple demon -"; }
    void handleLevelUPClicked() override { ask(C_2006_IntIdMsg, Record{}); }

    AttributeLine lineOf(const Value& attribute, const Value& value) const override {
        return {LangConst[attribute.str() + "_f"].str() + "：", MyUtil::getMagicValueTxt(attribute, value)};
    }

    void showOwnParts(const Value& row) override {
        constexpr Vec2 kDotOffset{-10, -10};
        showWordedArt(widget.get("img_fumotitle"), formatText("title_0%d.png", {row["jieji"].i()}), row["name"].str());
        // The row's skillId is a fraction and the player's value is already in per cent: 0.05 in
        // the row and a value of 10 give "15%".
        widget.get<Text>("txt_xueliang").set(numberText(playerValue(Const::attr_FMAdd) + row["skillId"].num() * 100) + "%");
        RedNodeManager::updateFuMoForce();
        for (const Bonus& bonus : kBonuses) {
            // A redraw during the flight keeps the button grey even if the bonus is already
            // active; the other button isn't held back.
            const bool awaitsItem = running_ == &bonus && widget.get("action_node").visible();
            const Node button = widget.get(bonus.button).setGray(awaitsItem || !bonus.isActive());
            // The dot is the parent's: on the button it would be grey.
            RedNodeManager::showRed(button.parent(), RedNodeManager::isForceNodeShowRed(bonus.dot), kDotOffset);
        }
    }

    // The dot's new status is set before the two checks run. Then the first case that fits wins:
    // an active bonus shows its tip, a held item opens the bag, a claimed offer leaves only the
    // tip, and otherwise the offer opens.
    void handleBonusClicked(const Bonus& bonus) const {
        if (RedNodeManager::isForceNodeShowRed(bonus.dot)) {
            RedNodeManager::showRed(widget.get(bonus.button).parent(), false);
            RedNodeManager::updateForceNodeRedStatus(bonus.dot);
            RedNodeManager::checkMainFuMo();
            RedNodeManager::checkQH();
        }
        if (bonus.isActive()) TipsManager::show(bonus.item);
        else if (holds(bonus.item, 1)) LayerManager::open("Panel_bag", List{1});
        else if (isCzthClaimed(bonus.offer)) TipsManager::show(bonus.item);
        else openCzth(widget, bonus.offer);
    }

    const Bonus* running_ = nullptr;               // whose item flew last
};
PANEL(Panel_fumo);
