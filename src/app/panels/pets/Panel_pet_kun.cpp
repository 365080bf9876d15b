// The kun: activated for diamonds, it gains stars by devouring items and ranks by a payment. One request does all three.

#include "app/manager/config/companions.h"
#include "app/manager/config/items.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"
#include "app/util.h"

using GameConfigManager::getGameKunCfg;

namespace {

// Level 0 has a row of its own, which holds the price of activation, so the state before it needs
// a number below 0.
constexpr int kInactive = -1, kStars = 10;

// The level as the player's values hold it now. kun_level_ may lag behind it until updateUI runs,
// and valuesChanged relies on that gap.
int storedLevel() {
    const Value level = net().getPlayerValue(Const::attr_pet_kun_lv);
    return level ? level.i() : kInactive;
}

Value tunshiExp(const Value& item) { return GameConfigManager::getItemInfo(item["id"])["tunshiExp"]; }
// What can be devoured is told by the item's config alone: a bag item belongs here when its row
// carries a tunshiExp.
Value getShowItem() {
    return bagItems([](const Value& item) { return bool(tunshiExp(item)); });
}

// Positions count from 1. A key that is also on hideMagicList gets the worded description at the
// index of that list, not at its own position: if the key at position 4 equals hideMagicList[1],
// the line reads desc[1]. Other keys show their name and value from magicPar.
std::string attributeLine(const Value& row, int position) {
    const Value key = row["magic"][position];
    for (int hidden = 1; row["hideMagicList"][hidden]; ++hidden)
        if (row["hideMagicList"][hidden] == key) return formatText("<font color='#ff42f8'>%s</font>", {row["desc"][hidden]});
    return MyUtil::getMagicAttrTxt(key, row["magicPar"][position]);
}

}  // namespace

// Drawing works from kun_level_, the level last drawn, and from select_item_, the items picked to
// be devoured. updateUI refreshes the level and redraws the whole page; a pick redraws only the
// exp text and the stars. The server's answer and a change of the level or exp attribute both lead
// back to updateUI.
class Panel_pet_kun : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_pet_kun.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/bg_pet_kun.jpg", true);
        MyUtil::bindHelp(widget.get("btn_wenhao"), "kun_sys");
        // Both buttons send the same request. sendMsg tells activation, breakthrough and devouring
        // apart by the drawn level and the choice.
        for (const char* button : {"btn_active", "btn_up"}) widget.get(button).onClick([this] { sendMsg(); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_pet_kun_lv, Const::attr_pet_kun_exp}, [this] { valuesChanged(); }));
        updateUI();
    }

private:
    Value cfg() const { return getGameKunCfg(kun_level_); }
    // The check matters because kInactive + 1 is 0: without it a kun not yet activated would get
    // the activation row as its next level.
    Value nextRow() const { return kun_level_ == kInactive ? Value() : getGameKunCfg(kun_level_ + 1); }
    // True where the next level is paid with exp. Without a next row the exp reads as 0, so this
    // is false at the last level and before activation.
    bool isCanOperation() const { return nextRow()["exp"].num() != 0; }
    // A breakthrough is a next level that asks no exp but has an itemCount. At the last level
    // neither this nor isCanOperation holds.
    bool isTupo() const { return !isCanOperation() && nextRow()["itemCount"]; }

    // Drawing ----------------------------------------------------------------------------------------------------

    void updateUI() {
        // This comes first because cfg, nextRow and the checks built on them all read kun_level_.
        kun_level_ = storedLevel();
        const bool active = kun_level_ != kInactive;
        widget.get("panel_init").setVisible(!active);
        widget.get("panel_active").setVisible(active);
        MyUtil::setButtonEnable(widget.get("btn_up"), active);
        if (active) showKun();
        else showActivation();
        updateCostTxt();
        updateExpTxt();
        updateBag();
    }

    void showActivation() const {
        const Value price = getGameKunCfg(0)["itemCount"][1][1];
        const char* color = metColor(hasDiamonds(price));
        showAffordable(widget.get("btn_active"), true, 1);
        widget.get<UIRichText>("txt_active_cost")
            .setString(ActiveLangConst("txt_kun_1") + LangConst("txt_rich_4", color, price.str() + LangConst("common_diamond")));
    }

    void showKun() {
        const Value row = cfg();
        const Value skill = GameConfigManager::getSkillById(row["skillid"]);
        updateStar();
        MyUtil::setSkillModeInfo(widget.get("icon"), {.skillId = row["skillid"], .isJpg = true, .hideBox = true});
        widget.get<Text>("txt_name").set(skill["name"]);
        widget.get<UIRichText>("txt_desc").setString(skill["desc"]);
        // The model is built anew only when it differs from the one shown, so gaining exp or a
        // level with the same model leaves the figure alone.
        if (!row["model"].same(model_)) showModel(widget.get("node_effect"), row["model"], "emblem:blue 鲲 -");
        model_ = row["model"];
        std::string lines;
        // magicPar sets the number of lines: the first position without a value ends the list.
        for (int position = 1; row["magicPar"][position]; ++position) util::addPart(lines, "<br/>", attributeLine(row, position));
        widget.get<UIRichText>("list_attr").setString(lines);
        // Without a next row the kun is at its last level, and the max picture takes the place of
        // the button.
        widget.get("img_max").setVisible(!nextRow());
        widget.get("btn_up").setVisible(bool(nextRow()));
        widget.get<Text>("txt_lv").set(uprightGrade(row["rank"].i()));
        showWordedArt(widget.get("img_title"), "kun_name_" + row["rank"].str() + ".png", "北冥之鲲");
    }

    void updateCostTxt() const {
        // Outside a breakthrough there is no item to pay with. An empty cost is shown then, and
        // the line is hidden.
        CostLine::Item cost = isTupo() ? CostLine::of(nextRow()["itemCount"][1]) : CostLine::Item{};
        cost.byQuality = cost.capped = true;
        CostLine(widget.get("txt_cost")).show(cost).setVisible(isTupo());
        widget.get<Text>("txt_up").set(ActiveLangConst(isTupo() ? Key("txt_kun_3") : Key("txt_kun_2")));
        RedNodeManager::showRed(widget.get("btn_up"), RedNodeManager::kunCanBreakThrough(kun_level_));
    }

    void updateBag() {
        constexpr int kColumns = 4, kRows = 4;
        constexpr float kSide = 72;
        const Value show_items = getShowItem();
        // Once the next level takes no exp, a choice would have no use. Clearing it before the
        // list is filled lets the cells draw without their marks.
        if (!isCanOperation()) select_item_.clear();
        // The list is built on the first call; later calls only give it the new bag items and keep
        // its grid and cell drawing.
        if (bag_) return void(bag_.setData(show_items));
        auto blank = [](Com_item cell) { showPicked(cell.set({}), false); };
        const ListOptions grid{.itemModel = Com_item::create().setSide(kSide), .repeatX = kColumns, .repeatY = kRows, .hideFunc = blank};
        bag_ = Com_listView(widget.get("list_bag"), show_items, grid, [this](Com_item cell, const Value& item) {
            cell.set({.itemInfo = item, .minCount = 1, .clickCall = [this, cell, item] { pick(cell, item); }}).setGray(!isCanOperation());
            showPicked(cell, select_item_.has(item));
        });
    }

    void pick(const Com_item& cell, const Value& item) {
        // Grey cells keep their click handler, so the refusal has to be made here.
        if (!isCanOperation()) return;
        // A second click on the same item takes it out again, and the mark follows the new state.
        showPicked(cell, select_item_.toggle(item));
        updateExpTxt();
        updateStar();
    }

    // A picked item counts with its whole stack: a tunshiExp of 50 and a count of 3 add 150.
    double chosenExp() const {
        double sum = 0;
        for (const Value& item : select_item_.items().items()) sum += tunshiExp(item).num() * item["count"].num();
        return sum;
    }

    void updateExpTxt() const {
        const double exp = playerValue(Const::attr_pet_kun_exp);
        const double need = nextRow()["exp"].num();
        const double chosen = chosenExp();
        Com_progressBar(widget.get("panel_bar")).setAmount(exp, need);
        // The second bar shows the exp as it would be after devouring, so the choice appears as
        // the part beyond the first bar.
        Com_progressBar(widget.get("panel_add_bar")).setAmount(exp + chosen, need).setVisible(need > 0);
        // With 30 exp, 50 chosen and 100 needed the label reads 30+50/100; without a choice it is
        // 30/100.
        std::string label = numberText(exp) + (chosen > 0 ? "+" + numberText(chosen) : "") + "/" + numberText(need);
        // A need of 0 has two meanings. With a next row it is a breakthrough and gets its own
        // text; without one the label ends in /MAX. That would also fit an inactive kun, but the
        // bar is hidden for it below.
        if (need == 0) label = nextRow() ? ActiveLangConst("txt_kun_5") : numberText(exp) + "/MAX";
        widget.get<Text>("txt_lb").set(label);
        widget.get("panel_exp_bar").setVisible(kun_level_ != kInactive);
    }

    // The stars of the last level that the choice pays in full; never beyond a breakthrough.
    int getAddStar() const {
        int stars = cfg()["star"].i();
        // Stored and chosen exp form one pool that pays level after level. With 250 in the pool
        // and next levels costing 100, 120 and 80, two are paid, 30 remain, and the star of the
        // second is returned.
        double pool = playerValue(Const::attr_pet_kun_exp) + chosenExp();
        for (int level = kun_level_ + 1;; ++level) {
            const Value row = getGameKunCfg(level);
            // This is the only way out of the loop. An exp of 0 stands for a breakthrough as well
            // as for a row that does not exist, so the loop cannot run past the last level.
            if (row["exp"].num() == 0 || row["exp"].num() > pool) return stars;
            stars = row["star"].i();
            pool -= row["exp"].num();
        }
    }

    void updateStar() const {
        constexpr int kPreview = 409051;
        // With 3 stars lit and a preview of 5, stars 4 and 5 are drawn half transparent with the
        // preview effect, and 6 to 10 stay unlit.
        const int lit = cfg()["star"].i();
        const int preview = getAddStar();
        for (int star = 1; star <= kStars; ++star) {
            const Node slot = widget.get("star_" + std::to_string(star));
            const bool comes = star > lit && star <= preview;
            const Image image = showArtOr(slot, star <= lit ? "img_kun_2.png" : "img_kun_1.png", "img_star.png");
            // Grey marks an unlit star only while its picture is not loaded; otherwise
            // img_kun_1.png tells it from a lit one.
            image.setGray(!image.loaded() && star > lit && !comes).setOpacity(comes ? 150 : 255);
            // Each pick redraws the same slots, so the old effect goes first. Otherwise effects
            // would pile up or stay on stars that no longer come.
            MyUtil::removeBinEffectFrom(slot);
            if (comes) MyUtil::showBinEffect(kPreview, slot, {.offset = {2, -7}});
        }
    }

    // Growing ----------------------------------------------------------------------------------------------------

    void sendMsg() {
        // An empty choice is refused only where exp is to be gained. Activation and breakthrough
        // send an empty list.
        if (select_item_.empty() && !isTupo() && kun_level_ != kInactive) return net().showErrTxt(ActiveLangConst("txt_kun_4"));
        auto drawAnswer = [this] {
            // The choice is cleared before the redraw, or the devoured items would still count in
            // the exp text and the star preview.
            select_item_.clear();
            updateUI();
        };
        ask(C_3069_ItemSell, {{"list", select_item_.entries()}}, {.store = [] { RedNodeManager::checkPetMainPoint(); }, .draw = drawAnswer});
    }

    void valuesChanged() {
        constexpr int kBreakthrough = 409053, kGrowth = 409054, kDevouring = 409052;
        // This has to be worked out before updateUI: isTupo judges by the level still drawn, while
        // storedLevel already gives the new one.
        const bool brokeThrough = isTupo() && storedLevel() != kun_level_;
        // No effect plays while the stored level is 0, so activation itself shows none.
        if (storedLevel() != 0) {
            MyUtil::showBinEffect(brokeThrough ? kBreakthrough : kGrowth, widget.get("node_up_effect"), {.loop = 1});
            if (!brokeThrough) MyUtil::showBinEffect(kDevouring, widget.get("node_tunshi_effect"), {.loop = 1});
        }
        updateUI();
    }

    int kun_level_ = kInactive;                    // as last drawn
    ItemPicks select_item_;
    Com_listView bag_;
    Value model_;
};
PANEL(Panel_pet_kun, .sampleCommand = "gmkun");
