// The window of the three souls and seven spirits: activated once, raised place by place, and joined in four tiers of resonance.
#include "app/manager/config/refine.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/three_souls/souls.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/raising/place_levels.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"

using namespace ThreeSouls;
using RedNodeManager::getIsSHQPShowRed;

namespace {

constexpr Vec2 kDotOffset{-2, -2};

std::string titleOf(int place, int level) { return formatText("%s·%s·%d级", {rowAt(level)["jj"], placeName(place), level}); }

}  // namespace

// The left side shows the places and the progress of resonance, the right side the chosen place
// with its attributes and costs. Both are drawn from net() and the config rows; the window itself
// remembers just the tab, the chosen place and the open resonance list. Each request updates net()
// and sends out an event, then redraws what depends on it.
class Panel_sanhun_qipo : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kAura = 409095, kResonanceGlow = 409089;
        widget = LayerManager::LoadWidget("uilayout/Panel_sanhun_qipo.csb");
        MyUtil::downAndLoadTexture(widget.get("left_bg"), "imgbg/sanhun_qipo_bj.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_jihuo_bg"), "imgbg/xiulian_bg.png", true);
        MyUtil::showBinEffect(kAura, widget.get("eff_node"));
        MyUtil::showBinEffect(kResonanceGlow, widget.get("btn_gongming"));
        showAffordable(widget.get("btn_jihuo"), true);

        widget.get("btn_jihuo").onClick([this] { JiHuoCallBack(); });
        widget.get("btn_up").onClick([this] { raise(); });
        widget.get("btn_gongming").onClick([this] { updateShowGongMing(); });
        // Places count from 0, in the node names too: place 0 is img_item_0.
        for (int place = 0; place < kPlaces; ++place) placeNode(place).onClick([this, place] { handleSeleIndex(place); });
        // A change in the bag affects what can be paid, so the cost list alone is drawn again
        // here.
        on(EVENT_ITEM_CHANGE, [this] { refreshCostItem(); });
        tabs_ = Com_tab({widget.get("btn_1"), widget.get("btn_2")}, [this](int tab) { updateSelect(tab); });
        return widget;
    }

private:
    Node placeNode(int place) const { return widget.get("img_item_" + std::to_string(place)); }

    void updateSelect(int tab) {
        // tab_ starts at 0, which is neither tab, so the first selection gets past this test and
        // draws the window. Selecting the same tab again keeps the chosen place.
        if (tab == tab_) return;
        tab_ = tab;
        // Each tab starts at its own first place; a choice from the other tab would have its node
        // on a hidden panel.
        chosen_ = tab == 1 ? 0 : kFirstSpirit;
        widget.get("Panel_1").setVisible(tab == 1);
        widget.get("Panel_2").setVisible(tab == 2);
        showArtOver(widget.get("img_title"), tab == 1 ? "title_skill.png" : "zhuanjing_12.png");
        // Must follow showArtOver(): the written title shows just when the picture doesn't.
        widget.get("txt_title").setVisible(!widget.get("img_title").visible());
        updateSetAll();
    }

    void updateSetAll() const {
        refreshLeft();
        refreshRight();
    }

    // Another choice changes no level, so the places keep their titles and red dots, and just the
    // mark, the stars and the right side are redrawn.
    void handleSeleIndex(int place) {
        chosen_ = place;
        showChoice();
        refreshRight();
    }

    // The places -------------------------------------------------------------------------------------------------

    void refreshLeft() const {
        bool isActive = net().mIsActiveSHQP;
        widget.get("lay_places").setVisible(isActive);
        widget.get("lay_cover").setVisible(!isActive);
        widget.get("img_noactive_1").setVisible(!isActive);
        // Before activation the cover stands over the places, and neither they nor the dots are
        // drawn. The activation calls updateSetAll(), which then comes past this line.
        if (!isActive) return;
        for (int place = 0; place < kPlaces; ++place) refreshPointByIndex(place);
        showChoice();
        // The two ranges meet at kFirstSpirit and leave out no place, so each red dot on a place
        // also shows on the tab that holds it.
        RedNodeManager::showRed(widget.get("btn_1"), anyOf(0, kFirstSpirit - 1, getIsSHQPShowRed), kDotOffset);
        RedNodeManager::showRed(widget.get("btn_2"), anyOf(kFirstSpirit, kPlaces - 1, getIsSHQPShowRed), kDotOffset);
        refreshGongMingRed();
    }

    void refreshPointByIndex(int place) const {
        Node node = placeNode(place);
        node.get<Text>("text").set(titleOf(place, levelOf(place)));
        // Level 0 is a place not raised yet, and its icon is grey.
        node.get("img_icon").setGray(levelOf(place) <= 0);
        node.get("img_red").setVisible(getIsSHQPShowRed(place));
    }

    void showChoice() const {
        for (int place = 0; place < kPlaces; ++place) placeNode(place).get("img_sel").setVisible(place == chosen_);
        updateStarPro();
    }

    void updateStarPro() const {
        lightStars(widget.get("lay_star"), starsOfStage(levelOf(chosen_)));

        // The bar measures the first tier alone: how many places reach what it asks for. At
        // kPlaces the numbers give way to the picture for a full bar.
        int reached = countReaching(GameConfigManager::getThreeSoulsTiers()[1]);
        Com_progressBar(widget.get("gongming_bar")).setAmount(reached, kPlaces);
        widget.get<Text>("txt_val").set(formatText("%d/%d", {reached, kPlaces})).setVisible(reached < kPlaces);
        widget.get("img_max_desc").setVisible(reached == kPlaces);
    }

    // The chosen one ---------------------------------------------------------------------------------------------

    void refreshRight() const {
        refreshAttrList();
        refreshCostItem();
        // Before activation the button can be seen but not used. Whether it is seen at all is
        // decided in refreshCostItem().
        MyUtil::setButtonEnable(widget.get("btn_up"), net().mIsActiveSHQP);
    }

    void refreshAttrList() const {
        int level = levelOf(chosen_);
        Value next = rowAt(level + 1);
        // The config has a pair of columns for each place: place 4 reads magic4 and magicPar4. The
        // same function words both levels, so they differ in nothing but row and colour.
        auto lines = [column = std::to_string(chosen_)](const Value& row, const char* color) {
            return levelAttributes(row["magic" + column], row["magicPar" + column], color);
        };
        widget.get<Text>("cur_title").set(titleOf(chosen_, level));
        // The attributes of the present level are hidden until activation, as they don't count
        // before it.
        widget.get<UIRichText>("list_now").setString(lines(rowAt(level), MyUtil::kValueColor)).setVisible(net().mIsActiveSHQP);
        // No row for the next level means that the last one is reached: the title says so and the
        // second list is hidden.
        widget.get<Text>("cur_title_0").set(next ? titleOf(chosen_, level + 1) : "已满阶");
        widget.get<UIRichText>("list_next").setString(lines(next, kMetColor)).setVisible(bool(next));
    }

    void refreshCostItem() const {
        // The price of a step is in the row of the present level, not of the next: going from 3 to
        // 4 reads row 3. Without costs there is no further step, so the picture for full replaces
        // the button.
        Value costs = costsAt(rowAt(levelOf(chosen_)), chosen_);
        Com_listView(widget.get("list_item"), costs, {.fadeIn = false}, showCostCell);
        widget.get("img_full").setVisible(!costs);
        widget.get("btn_up").setVisible(bool(costs));
    }

    void JiHuoCallBack() {
        // Captures nothing of the window, so the activation is recorded and announced without
        // touching it; the redraw is kept apart in draw.
        auto store = [] {
            net().activateSHQP();
            net().dispatchEvent(EVENT_SHQP_ACTIVE_SYS);
        };
        ask(C_2230_IntIdMsg, {{"intValue", kType}}, {.store = store, .draw = [this] { updateSetAll(); }});
    }

    void raise() {
        // Each place has its own code, counted from kFirstCode: place 4 sends kFirstCode + 4.
        askToRaisePlace(*this, {kType, &RefineState::setEquipSHQPLevel}, kFirstCode + chosen_, [this] {
            net().dispatchEvent(EVENT_SHQP_UPGRADE_SYS);
            // The event goes out in either case, but the redraw needs the widget, which may be
            // gone by the time the answer comes.
            if (widget) updateSetAll();
        });
    }

    // Resonance --------------------------------------------------------------------------------------------------

    void updateShowGongMing() {
        resonance_ = popUp(widget, "UI_sanhun_gongming.csb", false).get("list_gong_ming");
        showResonance();
    }

    void showResonance() {
        // Does nothing without a resonance list, so it can be called after an answer whether or
        // not the box is still there.
        if (resonance_) showTiers(resonance_, [this](int tier) { resonate(tier); });
    }

    void resonate(int tier) {
        auto store = [tier] {
            net().updateSanHunQiPoGongMingList(tier, 1);
            net().dispatchEvent(EVENT_SHQP_ACTIVE_GM_SYS);
        };
        auto draw = [this] {
            showResonance();
            refreshGongMingRed();
        };
        // Tiers count from 1 here and from 0 in the message: the first tier is sent as 0. The
        // local list is updated with the tier as counted here.
        ask(C_2238_IntIdMsg, {{"intValue", tier - 1}}, {.store = store, .draw = draw});
    }

    void refreshGongMingRed() const { RedNodeManager::showRed(widget.get("btn_gongming"), RedNodeManager::canResonate(), kDotOffset); }

    Com_tab tabs_;
    // chosen_ counts over both tabs, so it serves directly as the place for levels, columns and
    // codes.
    int tab_ = 0, chosen_ = 0;
    Node resonance_;                               // the list, while its box shows
};
PANEL(Panel_sanhun_qipo);
