// The second page of a soul hunt: the eight slots with their souls' levels, and the soul bag.
#include <algorithm>

#include "app/manager/EffectManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/net/state/item_place.h"
#include "app/panels/soul_hunt/soul_view.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

namespace {

// Page p covers the bag positions 20 * (p - 1) to 20 * p - 1, so the six pages together reach
// position 119.
constexpr int kSlots = SoulEdition::kSlots, kBagPages = 6, kCellsOfPage = 20;

Value kindOf(const Value& itemId) { return GameConfigManager::getItemInfo(itemId)["place"]; }     // nothing: it only carries experience
// A soul with no "strengthenLv", or with 0, counts as level 1.
int levelOf(const Value& soul) { return std::max(1, soul["strengthenLv"].i()); }
std::string gradeText(int level) { return std::to_string(level) + "级"; }

}  // namespace

// What both editions' second pages share. Player data stays in net(): a request stores its answer
// there, and updateUI then draws the slots, the selection and the bag afresh from it. The page
// itself remembers just the shown bag page, the page being bought and the selected slot. Slots
// count from 1 here but from 0 in requests.
class SoulLevelPage : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(layout_);
        MyUtil::downAndLoadTexture(widget.get("img_bag_bg"), "imgbg/img_lh_sjbbg.jpg", true);
        MyUtil::downAndLoadTexture(widget.get("img_wear_bg"), edition_.pictures.levelGround, true);
        MyUtil::bindHelp(widget.get("btn_wenhao"), edition_.texts.levelHelp);
        SoulView::bindFragments(widget.get("panel_money"), edition_);
        for (int slot = 1; slot <= kSlots; ++slot)
            showArtOr(slotNode(slot), "itemcommon.png", "item").onClick([this, slot] { tapSlot(slot); });
        for (int page = 1; page <= kBagPages; ++page) pageButton(page).onClick([this, page] { tapPage(page); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(std::string_view(edition_.slotsEvent), [this] { updateUI(); });
        on(EVENT_ITEM_CHANGE, [this] { updateUI(); });
        // openPage draws nothing itself; a bought page shows when the attribute with the page
        // count changes.
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({edition_.attrBagPages}, [this] {
            endAsking();                           // the new count is all the answer that is owed
            showPageButtons();
        }));
        widget.get("btn_duihuan").onClick([this] { LayerManager::open("Panel_liehun_dh", {{"b_type", edition_.b_type}}); });
        widget.get("btn_level_up").onClick([this] { levelUp(); });
        widget.get("btn_tunshi").onClick([this] {
            PromptManager::showPrompt(edition_.texts.devourAllPrompt, whileOpen([this] { devour(""); }));
        });
        widget.get("btn_zhengli").onClick([this] { arrange(); });
        // Must come before updateUI, which draws the details of the selected slot. The page
        // buttons need a call of their own because updateUI leaves them alone.
        selected_ = slotToSuggest();
        showPageButtons();
        updateUI();
    }

protected:
    SoulLevelPage(const SoulEdition& edition, std::string layout) : edition_(edition), layout_(std::move(layout)) {}

    // Called with a soul that is really worn, since showSlot skips it for a locked or vacant slot.
    virtual void showWorn(Node place, const Value& itemId, int level) const = 0;

private:
    Node slotNode(int slot) const { return widget.get("panel_wear").get("item_" + std::to_string(slot)); }
    Node pageButton(int page) const { return widget.get("list_page").get("btn_" + std::to_string(page)); }

    // The brackets around the member pointer expression are required, as a call binds tighter than
    // the .* operator.
    double exp() const { return (net().*edition_.getExp)(); }
    Value recordOf(int slot) const { return (net().*edition_.getSlot)(slot); }
    bool isUnlocked(int slot) const { return recordOf(slot)["status"] == 1; }
    // Slot 1 has no predecessor, and testing it first keeps slot 0 from being looked up. This is
    // also true of slots already open, so canUnlock checks that separately.
    bool isNextInOrder(int slot) const { return slot == 1 || isUnlocked(slot - 1); }
    // Gives the item id, or an empty value for a locked or vacant slot, so callers use it as a
    // condition too.
    Value soulIn(int slot) const {
        return isUnlocked(slot) && !recordOf(slot)["itemId"].str().empty() ? recordOf(slot)["itemId"] : Value();
    }
    int levelIn(int slot) const { return recordOf(slot)["level"].i(); }
    // The slot's red dot, the one on the level button and the suggested slot all rest on this test
    // and so agree.
    bool canRaise(int slot) const { return soulIn(slot) && RedNodeManager::soulCanRise(recordOf(slot), exp(), edition_.levelRow); }
    // The clamp keeps the count within the buttons that exist. With all 6 open, the next page
    // would be 7, which no button stands for, so nothing more is offered for sale.
    int openPages() const { return std::clamp(net().getPlayerValue(edition_.attrBagPages).i(), 0, kBagPages); }

    // Decides both the red dot and whether a tap offers the purchase, so a dotted locked slot can
    // be bought at once.
    bool canUnlock(int slot) const {
        Value row = edition_.slotRow(slot);
        return !isUnlocked(slot) && isNextInOrder(slot) && edition_.slotLevel() >= row["lv"].i() && edition_.currency() >= row["cost"].num();
    }

    // A soul of the bag whose kind is not worn yet.
    Value wearCandidate() const {
        // The first match in the bag's order is taken, and an empty value means there is none.
        // Items without a kind are passed over, as they can't be worn.
        for (const auto& [cell, soul] : net().getBagItemInfo(edition_.bagIndex).fields()) {
            const Value kind = kindOf(soul["id"]);
            if (kind && !anyOf(1, kSlots, [&](int slot) { return kindOf(soulIn(slot)) == kind; })) return soul;
        }
        return {};
    }

    // The first that can be raised, else the lowest.
    int slotToSuggest() const {
        // 0 stands for no worn soul found yet. If slots 1 to 3 hold levels 5, 3 and 3 and none can
        // be raised, the result is 2, because an equal level doesn't replace the earlier slot. If
        // nothing is worn, it is 1.
        int lowest = 0;
        for (int slot = 1; slot <= kSlots; ++slot) {
            if (canRaise(slot)) return slot;
            if (soulIn(slot) && (lowest == 0 || levelIn(slot) < levelIn(lowest))) lowest = slot;
        }
        return std::max(1, lowest);
    }

    void updateUI() {
        // Searched once for all slots, since the search walks the bag and compares each soul's
        // kind with the worn ones.
        const bool hasCandidate = bool(wearCandidate());
        for (int slot = 1; slot <= kSlots; ++slot) showSlot(slot, hasCandidate);
        showSelected();
        showBag();
        SoulView::showFragments(widget.get("panel_money"), edition_);
    }

    // The slots ----------------------------------------------------------------------------------------------------

    void showSlot(int slot, bool hasCandidate) const {
        const Node node = slotNode(slot);
        const Value soul = soulIn(slot);
        // The mark is a padlock on a locked slot and a plus on a vacant one. The plus shows only
        // if the bag has a soul that could go in; an occupied slot hides the mark.
        Node mark = node.get("img_mark").setVisible(!isUnlocked(slot) || (!soul && hasCandidate));
        if (isUnlocked(slot)) showArtOr(mark, "img_lh_add.png", "icon.add");
        else showArtOr(mark, "img_lh_suo.png", "icon.lock");
        Node place = node.get("node_item").setVisible(bool(soul));
        if (soul) showWorn(place, soul, levelIn(slot));
        RedNodeManager::showRed(node, canUnlock(slot) || canRaise(slot));
    }

    void showSelected() const {
        for (int slot = 1; slot <= kSlots; ++slot) slotNode(slot).get("img_se").setVisible(slot == selected_);
        const Value soul = soulIn(selected_);
        // Empty either when no soul is worn or when the table has no row for the next level;
        // expLine tells the two apart.
        const Value next = soul ? edition_.levelRow(soul, levelIn(selected_) + 1) : Value();
        Text name = widget.get<Text>("txt_selected").set(soul ? ItemConst::getItemName(soul) : formatText("第%d孔位", {selected_}));
        name.setColor(soul ? MyUtil::getItemQualityColor4b(soul) : Color::hex(0x9A948A));
        widget.get<UIRichText>("txt_exp").setString(expLine(soul, next));
        widget.get<UIRichText>("txt_cost").setString(materialLine(next["item"])).setVisible(bool(next["item"]));
        RedNodeManager::showRed(widget.get("btn_level_up"), canRaise(selected_));
    }

    // The order of the tests matters: a locked slot also has no soul, and a slot without a soul
    // also has no next row, so the later messages would be wrong for the earlier cases.
    std::string expLine(const Value& soul, const Value& next) const {
        if (!isUnlocked(selected_)) return "<font color='#FF0000'>未解锁</font>";
        if (!soul) return "<font color='#FF0000'>未装备物品</font>";
        if (!next) return "<font color='#FF0000'>已满级</font>";
        // The rows hold running totals, so the price of one level is the difference between two.
        // With 100 in the current row and 250 in the next, 150 is needed.
        double need = next["exp"].num() - edition_.levelRow(soul, levelIn(selected_))["exp"].num();
        return formatText(edition_.texts.expLine, {metColor(exp() >= need), exp(), need});
    }

    static std::string materialLine(const Value& cost) {
        if (!cost) return "";
        CostLine::Item material = CostLine::of(cost);
        std::string text = ActiveLangConst("txt_yyhd_xszc_1", ItemConst::getItemName(material.id), material.need);
        return LangConst("txt_rich_4", metColor(holdsCost(cost)), text);
    }

    // The selection is drawn first, whatever follows. A locked slot then offers its opening, an
    // occupied one its tip, and a vacant one takes the candidate straight away; without a
    // candidate the tap just selects.
    void tapSlot(int slot) {
        selected_ = slot;
        showSelected();
        if (!isUnlocked(slot)) return offerUnlock(slot);
        if (Value soul = soulIn(slot)) {
            Value button = TipsManager::tipButton("脱下", whileOpen([this, soul] { takeOff(soul); }));
            SoulView::openTip(edition_, soul, levelIn(slot), List{button});
        } else if (Value candidate = wearCandidate()) {
            wear(candidate, slot - 1);
        }
    }

    void offerUnlock(int slot) {
        const Value row = edition_.slotRow(slot);
        const std::string price = MyUtil::formatNum(row["cost"]);
        if (canUnlock(slot))
            return PromptManager::showPrompt(formatText(edition_.texts.unlockPrompt, {price}), whileOpen([this, slot] { unlock(slot); }));
        // Reached when something is still lacking. Each condition is coloured by whether it is
        // met; the price is left out if it is 0, and the preceding slot is left out for slot 1.
        std::string tip = formatText(edition_.texts.levelCondition, {metColor(edition_.slotLevel() >= row["lv"].i()), row["lv"]});
        if (row["cost"].num() > 0)
            tip += formatText(edition_.texts.currencyCondition, {metColor(edition_.currency() >= row["cost"].num()), price});
        if (slot > 1) tip += formatText("<br/><font color='%s'>开启第%d孔位</font>", {metColor(isNextInOrder(slot)), slot - 1});
        LayerManager::open("Panel_touch_tips", {{"desc", tip}});
    }

    // The request counts from 0 and the stored state from 1: opening slot 3 sends 2 but sets the
    // status of 3.
    void unlock(int slot) {
        askAndDraw(edition_.requests.unlock, {{"intValue", slot - 1}}, [this, slot] {
            (net().*edition_.setSlotStatus)(slot, 1);
            checkDots();
        });
    }

    void levelUp() {
        if (!isUnlocked(selected_)) return net().showErrTxt("当前位置未解锁");
        if (!soulIn(selected_)) return net().showErrTxt("当前位置未装备物品");
        // The slot is captured when the request is made, because the player may select another
        // before the answer comes. The answer supplies the experience; the level is counted up
        // here.
        auto store = [this, slot = selected_](const Value& answer) {
            (net().*edition_.setSlotLevel)(slot, levelIn(slot) + 1);
            storeExp(answer);
        };
        auto draw = [this] {
            EffectManager::showEffect("xianbanUp");
            updateUI();
        };
        ask(edition_.requests.levelUp, {{"intValue", selected_ - 1}}, {.store = store, .draw = draw});
    }

    // The slot counts from 0; with -1 the server chooses.
    void wear(const Value& soul, int slot) {
        Value request = itemPlace(soul);
        request.set("intValue3", slot);
        askAndDraw(edition_.requests.wear, request);
    }

    // The worn soul is looked up again when the button is pressed, and nothing is sent if it is
    // gone.
    void takeOff(const Value& itemId) {
        if (Value soul = net().getItemById(edition_.equipIndex, itemId)) askAndDraw(edition_.requests.takeOff, itemPlace(soul));
    }

    // The soul bag -------------------------------------------------------------------------------------------------

    void showPageButtons() const {
        for (int page = 1; page <= kBagPages; ++page) {
            Node button = pageButton(page).setGray(page > openPages());
            if (page == page_) showArtOr(button, "img_lh_tab_2.png", "tab.selected");
            else showArtOr(button, "img_lh_tab_1.png", "tab");
            button.get("img_locked").setVisible(page > openPages());
        }
    }

    void tapPage(int page) {
        // Pages open strictly in order. With 2 open, tapping 3 offers to buy it, tapping 4 asks
        // for page 3 first, and tapping 1 or 2 shows that page.
        const int next = openPages() + 1;
        if (page > next) return net().showErrTxt(formatText("请先开启第%d页", {next}));
        if (page == next) {
            std::string question = formatText("是否花费%d钻石激活第%d页？", {edition_.constant("cost")[page], page});
            return PromptManager::showPrompt(question, whileOpen([this, page] { openPage(page); }));
        }
        page_ = page;
        showPageButtons();
        showBag();
    }

    // The request names no page: a second one, before the first has shown, would open and charge the next.
    void openPage(int page) {
        constexpr double kNewsHaveCome = 10;       // s
        // The count is compared again because it may have changed while the prompt stood open. The
        // page is remembered only if the request went out, and the timer forgets it so that one
        // without news can be tried again.
        if (page != openPages() + 1 || page == askedPage_ || !ask(edition_.requests.openPage, {})) return;
        askedPage_ = page;
        widget.after(kNewsHaveCome, [this] { askedPage_ = 0; });
    }

    void showBag() {
        Com_listView(widget.get("list_bag"), kCellsOfPage, {.repeatX = 5, .fadeIn = false}, [this](Node cell, const Value&, int index) {
            // Index counts from 1 and bag positions from 0: the first cell of page 2 reads
            // position 20.
            const Value soul = net().getItemInfo(edition_.bagIndex, kCellsOfPage * (page_ - 1) + index - 1);
            auto tap = [this, soul] {
                if (soul) tapSoul(soul);
            };
            Com_item icon = MyUtil::setItemInfo(cell.get("node_item"), {.id = soul["id"], .is_bind = soul["isBinded"].i(), .clickCall = tap});
            icon.setGrade(soul ? gradeText(levelOf(soul)) : "").setIsBetter(soul && edition_.beatsWorn(soul["id"], levelOf(soul)));
        });
    }

    void tapSoul(const Value& tapped) {
        // The bag may change while the tip shows.
        auto withSoul = [&](std::function<void(const Value& soul)> act) {
            // Keeps the soul's realId instead of its cell, so a soul moved by sorting is still
            // found and one that has left the bag is not acted on.
            return whileOpen([this, realId = tapped["realId"].str(), act = std::move(act)] {
                if (Value soul = net().getItemByRealId(edition_.bagIndex, realId)) act(soul);
            });
        };
        const bool isBound = tapped["isBinded"] == 1;
        // The flag is fixed when the tip opens, so the button does what its caption says even if
        // the binding has changed since.
        auto toggleBinding = withSoul([this, isBound](const Value& soul) { bind(soul, isBound ? 0 : 1); });
        auto devourIt = withSoul([this](const Value& soul) {
            // Tested again at the press, as the soul may have been bound after the tip opened.
            if (soul["isBinded"] != 1) devour(std::to_string(soul["currentIndexY"].i()));
        });
        auto wearIt = withSoul([this](const Value& soul) { wear(soul, -1); });

        List actions{TipsManager::tipButton(isBound ? "解除绑定" : edition_.texts.bindCaption, toggleBinding)};
        if (!isBound) actions.push(TipsManager::tipButton("吞噬", devourIt));
        if (kindOf(tapped["id"])) actions.push(SoulView::greenButton(LangConst("common_wear"), wearIt));
        SoulView::openTip(edition_, tapped["id"], levelOf(tapped), actions);
    }

    void bind(const Value& soul, int flag) {
        Value request = itemPlace(soul);
        request.set("intValue3", flag);
        askAndDraw(edition_.requests.bind, request, [this, realId = soul["realId"].str(), flag] {
            // The cell is looked up only once the answer is here, because the soul may have moved
            // in the meantime.
            Value now = net().getItemByRealId(edition_.bagIndex, realId);
            if (now) net().setBagItemBindValue(edition_.bagIndex, now["currentIndexY"].i(), flag);
        });
    }

    // No drawing step is given; the sorted bag appears through the listener for item changes.
    void arrange() { ask(C_318_Int2IdMsg, {{"intValue", edition_.bagIndex}}); }

    // One cell; "" is every unbound soul.
    void devour(const std::string& cell) {
        constexpr int kFromBag = 0;
        askAndDraw(edition_.requests.devour, {{"intValue", kFromBag}, {"strValue", cell}}, [this](const Value& answer) { storeExp(answer); });
    }

    // Requests -----------------------------------------------------------------------------------------------------

    void askAndDraw(int request, const Value& body, AskStep store = {}) {
        ask(request, body, {.store = std::move(store), .draw = [this] { updateUI(); }});
    }

    void storeExp(const Value& answer) const {
        // The value goes to setExp as it stands, so it is the new total and not a gain. An answer
        // without it leaves the experience alone, but the red dots are checked either way.
        if (answer["strValue"]) (net().*edition_.setExp)(answer["strValue"].num());
        checkDots();
    }

    void checkDots() const {
        edition_.checkDots();
        RedNodeManager::checkQH();
    }

    const SoulEdition& edition_;
    std::string layout_;
    int page_ = 1;
    int askedPage_ = 0;                            // bought, but not told yet
    int selected_ = 1;
};

class Panel_liehun_level : public SoulLevelPage {
public:
    Panel_liehun_level() : SoulLevelPage(lieHun(), "uilayout/UI_liehun_level.csb") {}

private:
    void showWorn(Node place, const Value& itemId, int level) const override {
        // Touch is switched off so that the tap reaches the slot beneath, whose handler selects
        // it.
        MyUtil::setItemInfo(place, {.id = itemId, .count = 1, .is_bind = 0}).setGrade(gradeText(level)).setTouchable(false);
    }
};
PANEL(Panel_liehun_level);

class Panel_shouhun_level : public SoulLevelPage {
public:
    Panel_shouhun_level() : SoulLevelPage(shouHun(), "uilayout/UI_shouhun_level.csb") {}

    void onOpen(const Value& args) override {
        constexpr int kDecoration = 470546;
        SoulLevelPage::onOpen(args);
        // The negative order puts the effect behind the slots of the panel.
        MyUtil::showBinEffect(kDecoration, widget.get("panel_wear"), {.zOrder = -1});
    }

private:
    void showWorn(Node place, const Value& itemId, int level) const override {
        // This layout has its own image and level text, so the icon and the grade are set
        // separately instead of through an item cell.
        SoulView::showIcon(place.get("img_icon").setVisible(true), itemId, {.scale = 0.89f});
        place.get<Text>("txt_level").set(gradeText(level));
    }
};
PANEL(Panel_shouhun_level, .sampleCommand = kActivateShouHun);

RED_DOTS({"lh_dh", "Panel_liehun_level", "btn_duihuan"},
         {"sh_dh", "Panel_shouhun_level", "btn_duihuan"});
