// The artefact tab: activating and raising the five artefacts, the twelve pieces that each wears, and the tiers of its set.
#include "app/manager/EffectManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/texts.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/role/artefact.h"
#include "app/panels/role/role_parts.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"

namespace {

// At the top level row(1) is empty, so the list of the next level is hidden and the text set for
// it does not show.
void showAttributes(RichText list, const Value& row) {
    list.set(Role::attributeLines(row["magicId"], row["magicPar"], {.percent = MyUtil::Percent::Whole}) + "<br/>" + row["desc"].str());
    list.setVisible(bool(row));
}

// The row of the present level holds the cost of the step to the next, so without a next row the
// text is empty. cost[1] is the item and cost[2] the number needed: 30 held of 50 ends in (30/50).
std::string costText(const Artefact& artefact) {
    if (!artefact.row(1)) return "";
    Value cost = artefact.row()["needConsum"];
    int held = net().getItemCountById({}, cost[1]);
    return formatText("升级消耗：%s <font color='%s'>(%d/%d)</font>",
                      {ItemConst::getItemRichName(cost[1], ItemConst::ownJob, true), metColor(holdsCost(cost)), held, cost[2]});
}

// Without a tier the card shows its mark: "not open" above, "maximum" below.
void showTier(Node card, const Value& tier, const SetText& set, const char* completeColor) {
    card.get("lay_tier").setVisible(bool(tier));
    card.get("img_mark").setVisible(!tier);
    if (!tier) return;
    int level = tier["lv"].i();
    // One set serves both cards, because its pieces are judged against the level of the tier at
    // hand: nine that count give (9/12), and the attributes stay grey until the set is complete.
    bool complete = set.complete(level);
    card.get<Text>("txt_tier").set(tier["name"]);
    card.get<Text>("txt_count").set(formatText("(%d/12)", {set.count(level)})).setColor(metTint(complete));
    card.get<UIRichText>("txt_slots").setString(set.names(level));
    MyUtil::AttrStyle style{.color = complete ? MyUtil::kNameColor : Role::kGrey,
                            .value_color = complete ? completeColor : Role::kGrey,
                            .percent = MyUtil::Percent::Whole};
    card.get<UIRichText>("txt_attrs").setString(Role::attributeLines(tier["magicId"], tier["magicPar"], style));
}

void pickPiece(const Artefact& artefact, int slot) {
    if (!artefact.isActive()) return;
    LayerManager::open("Panel_shenqi_wear", {{"weidu", artefact.container()}, {"index", slot}, {"wear_level", artefact.wearableLevels()}});
}

// The buttons hold copies of the artefact and slot, so they still act on the tapped piece if
// another tab is chosen meanwhile.
void showTip(const Artefact& artefact, int slot, const Value& item) {
    Value replace = TipsManager::tipButton("替换", [artefact, slot] { pickPiece(artefact, slot); });
    Value takeOff = takeOffButton({{"posX", artefact.container()}, {"itemId", item["id"]}});
    TipsManager::showTips({{"itemInfo", item}, {"itemId", item["id"]}, {"posX", artefact.container()}, {"posY", slot}, {"notContrast", true}},
                          List{replace, takeOff});
}

// The artefact comes from the answer, not from the chosen tab, so changing tabs during the request
// cannot give the level to the wrong one. The level is stored before the red dots are checked, as
// they depend on it.
void storeLevel(const Value& answer) {
    Artefact artefact = Artefact::inContainer(answer["intValue"]);
    net().setShenQiLevelByIndex(artefact.number, answer["intValue2"].i());
    RedNodeManager::handleShenQiLevelUp(artefact.container());
    RedNodeManager::checkShenQi();
    RedNodeManager::checkHead();
    EffectManager::showEffect("xianbanUp");
}

}  // namespace

// chosen_ is just a number: levels, pieces and prices are read from net() and the tables at each
// draw. updateUI() redraws everything for the chosen artefact, while the item and bag events
// redraw single parts.
class Panel_role_shenqi : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_shenqi.csb");
        MyUtil::downAndLoadTexture(widget.get("img_beijing"), "imgbg/img_bg_sq_left.jpg");
        MyUtil::showBinEffect(Role::kInvitingGlow, widget.get("btn_active"));
        MyUtil::bindHelp(widget.get("btn_wenhao"), "shenqis");
        widget.get("btn_active").onClick([this] { ask(C_349_IntIdMsg, {{"intValue", chosen_.container()}}); });
        widget.get("btn_up").onClick([this] { levelUp(); });
        widget.get("btn_wear_all").onClick([this] { wearAllBetter(); });
        widget.get("txt_get").onClick([this] { PromptManager::showHelp(GameConfigManager::getErrorById(shortage())["deficiency"]); });
        showLocks();

        on(EVENT_SHENQI_ACTIVE, [this](const Value& event) {
            // Activating the first artefact lifts the last condition in lockText() for the other
            // four, so all the locks are drawn again.
            showLocks();
            tabs_.setSelected(Artefact::inContainer(event["index"]).number);
        });
        on(EVENT_ITEM_CHANGE, [this] {
            showPieces();
            showDots();
        });
        on(EVENT_BAG_CHANGE, [this] {
            showCost();
            showDots();
        });
        return widget;
    }

    void onOpen(const Value& args) override {
        int wanted = args["tab2"].i();
        Artefact first{wanted >= 1 && wanted <= Artefact::kCount ? wanted : 1};
        // A locked artefact is refused with its reason and the first one opens instead. The lock
        // text has two lines to fit the tab, so the break is taken out for the message.
        if (std::string lock = first.lockText(); !lock.empty()) {
            std::erase(lock, '\n');
            net().showErrTxt(lock);
            first = {};
        }
        // No artefact has the number 0, so the start is set by hand below and not through
        // choose(), which would refuse the first artefact while it is locked.
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int number) { return choose({number}); }, {.defaultIndex = 0});
        tabs_.setBright(first.number);
        chosen_ = first;                           // the first artefact shows even before its time
        updateUI();
    }

private:
    Node tab(int number) const { return widget.get("btn_" + std::to_string(number)); }
    // One key has two uses: for artefact 3, e_shenqisys3 is the error shown when material is short
    // and the entry whose help txt_get opens.
    std::string shortage() const { return "e_shenqisys" + std::to_string(chosen_.number); }

    void showLocks() {
        for (int number = 1; number <= Artefact::kCount; ++number) {
            std::string lock = Artefact{number}.lockText();
            tab(number).setGray(!lock.empty()).get<Text>("txt_lock").set(lock).setVisible(!lock.empty());
            Layout::arrange(tab(number));
        }
    }

    // The result tells the tabs whether the switch was accepted. chosen_ changes only after the
    // lock test, so after a refusal the buttons still act on the artefact that is drawn.
    bool choose(const Artefact& artefact) {
        if (!artefact.lockText().empty()) {
            net().showErrTxt(artefact.hasCome() ? "请先激活东皇装备" : std::to_string(artefact.openingLevel()) + "级开启");
            return false;
        }
        chosen_ = artefact;
        updateUI();
        return true;
    }

    void updateUI() {
        Value price = chosen_.price();
        widget.get("lay_inactive").setVisible(!chosen_.isActive());
        widget.get("lay_level").setVisible(chosen_.isActive());
        widget.get<Text>("txt_price").set(price == 0 ? "免费" : formatText("%d钻石", {price})).setColor(metTint(hasDiamonds(price)));
        if (Value row = chosen_.row()) {
            widget.get<Text>("txt_artefact").set(row["ssname"]);
            showAttributes(widget.get<RichText>("list_now"), row);
            showAttributes(widget.get<RichText>("list_next"), chosen_.row(1));
            widget.get("img_full").setVisible(!chosen_.row(1));
            showModel(row["effectId"]);
            showCost();
        }
        showPieces();
        showDots();
    }

    void showModel(const Value& effect) {
        // The emblems stand in tab order, one for each artefact, so raising kCount needs a new
        // entry here too.
        constexpr const char* kEmblems[] = {
            "emblem:gold tower -", "emblem:green gourd -", "emblem:blue scroll -", "emblem:pink gem -", "emblem:red axe -"};
        widget.get<Image>("img_emblem").load(kEmblems[chosen_.number - 1]).setGray(!chosen_.isActive());
        Node place = widget.get("node_effect");
        MyUtil::removeBinEffectFrom(place);
        MyUtil::showBinEffect(effect, place);
    }

    void showCost() { widget.get<UIRichText>("txt_cost").setString(costText(chosen_)); }

    void showPieces() {
        // All twelve slots must be added before a tier is judged, since complete() and count()
        // work on what was added.
        SetText set{.perLine = 6};
        for (int slot = 0; slot < Artefact::kSlots; ++slot) {
            set.add(LangConst["equipTitle"][slot], levelWornAt(chosen_.container(), slot));
            showSlot(slot);
        }
        Value tiers = chosen_.tiers();
        // Tiers count from 1, so 0 picks none and the upper card shows its mark. An active
        // artefact starts at tier 1 even if that is incomplete, then moves up while the next is
        // complete: with 2 and 3 complete and 4 not, the cards show 3 and 4.
        size_t current = chosen_.isActive() ? 1 : 0;
        while (current > 0 && tiers[current + 1] && set.complete(tiers[current + 1]["lv"].i())) ++current;
        showTier(widget.get("lay_tier_now"), tiers[current], set, MyUtil::kValueColor);
        showTier(widget.get("lay_tier_next"), tiers[current + 1], set, kMetColor);
    }

    void showSlot(int slot) {
        Node frame = widget.get("slot_" + std::to_string(slot));
        Value item = net().getItemInfo(chosen_.container(), slot);
        bool better = bool(chosen_.betterPiece(slot));
        frame.get<Text>("txt_slot").set(LangConst["equipTitle"][slot]).setVisible(!item);
        showPlaceDrawing(frame, LangConst["equipTitle"][slot]);
        // An empty slot has no icon to carry the mark, so the frame shows it. Taps are split the
        // same way: the frame takes them when empty, the icon when a piece is worn.
        frame.get("img_better").setVisible(better && !item);
        frame.onClick([this, slot] { pickPiece(chosen_, slot); }).setTouchable(!item);
        if (Com_item icon = Role::showWorn(frame, item, [this, slot, item] { showTip(chosen_, slot, item); })) icon.setIsBetter(better);
    }

    void showDots() {
        for (int number = 1; number <= Artefact::kCount; ++number) RedNodeManager::showRed(tab(number), Artefact{number}.invites());
    }

    void levelUp() {
        if (!chosen_.row(1)) net().showErrTxt("已满级");
        else if (!holdsCost(chosen_.row()["needConsum"])) net().showError(shortage());
        else ask(C_350_IntIdMsg, {{"intValue", chosen_.container()}}, {.store = storeLevel, .draw = [this] { updateUI(); }});
    }

    // Sends one message for each slot with a better piece, without waiting for answers in between.
    // An inactive artefact sends none, as betterPiece() is then empty.
    void wearAllBetter() const {
        for (int slot = 0; slot < Artefact::kSlots; ++slot)
            if (Value piece = chosen_.betterPiece(slot)) chosen_.wear(piece);
    }

    Com_tab tabs_;
    Artefact chosen_;
};
PANEL(Panel_role_shenqi);
