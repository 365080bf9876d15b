// The phone's lower right corner. One button switches between its two faces: the fight view and the function grid.
#include "app/control/skill/SkillControl.h"
#include "app/editions.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/hud/shared/bounty.h"
#include "app/panels/hud/shared/taps.h"
#include "app/panels/hud/skills/guide_arrows.h"
#include "app/panels/hud/skills/skill_area.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"
#include "engine/actions.h"

using namespace Const;

// Each change of face passes through handleChangeShowInfo(), which shows one layer, hides the
// other and starts or stops the one-second timer. The function view is only on loan:
// countToReturn() brings the fight view back once left_time_ has run out, while taps on the grid's
// buttons and open windows fill it up again.
class Layer_miniskill : public SkillArea {
public:
    Node init(const Value&) override {
        constexpr char kReviewLayout[] = "uilayout/UI_main_miniskill_ios.csb";     // the operator may bring one
        // Needs both the flag and the file; if either is absent, the ordinary layout loads.
        bool inReview = game::isTempForbidden() && Layout::exists(kReviewLayout);
        widget = LayerManager::LoadWidget(inReview ? kReviewLayout : "uilayout/UI_main_miniskill.csb");
        build(slots());
        bar_.setWheel(widget.get("mini_skill_1"), widget.get("mini_skill_2"));
        // Read before the first slide, since slideInFightView() moves the layer away and needs
        // this place to bring it back to.
        fightPlace_ = fight_.position();
        Bounty::bind(widget.get("btn_boss"));

        on(EVENT_MAP_ENTER, [this](const Value& event) { onMapChange(event["lastMapId"]); });
        on(EVENT_SKILL_UPDATE_CDSHOW, [this](const Value& event) { bar_.followBuffs(event["id"]); });
        on(EVENT_BOSS_XUANSHNAG, [this] { checkBounty(); });
        on(EVENT_BOSS_XUANSHNAG_DEATH, [this] { Bounty::handleXSBossDeath(widget.get("btn_boss")); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({net_fashion_cloth, attr_fashion_ys}, [this] { showFashion(); }));
        return widget;
    }

    void onOpen(const Value&) override {
        bindFightButtons();
        widget.get("btn_qiehuan").onClick([this] { switchView(); });
        onClickWithSound(widget.get("btn_huicheng_zhankai"), [this] { unfoldItems(true); });
        onClickWithSound(widget.get("btn_huicheng_shouhui"), [this] { unfoldItems(false); });
        widget.find("btn_fashion_ys").onClick([] { LayerManager::open("Panel_yuansu_fashion_tips"); });
        // Puts the layers, the switch's picture and the fold into a known state without animation,
        // and stops a countdown that still runs.
        handleChangeShowInfo(FightView, false);
        bar_.showAll();
        grid_.init(widget.get("lay_fun"), [this] { restartReturn(); });
        checkBounty();
    }

private:
    enum View { FightView, FunctionView };

    // Maps the bar's indices to nodes of the layout: 0 to QUICK_SKILL take image1 onwards, the
    // items follow from QUICK_ITEM_INDEX + 1. The last item lies directly in lay_fight, the others
    // in the fold lay_zhankai, so closing the fold leaves the last one in place.
    std::map<int, Node> slots() const {
        std::map<int, Node> nodes;
        for (int index = 0; index <= QUICK_SKILL; ++index) nodes[index] = widget.get("image" + std::to_string(index + 1));
        for (int i = 1; i < QUICK_ITEM; ++i)
            nodes[QUICK_ITEM_INDEX + i] = widget.get("lay_zhankai").get("btn_xiaoyuan_" + std::to_string(i));
        nodes[QUICK_ITEM_INDEX + QUICK_ITEM] = widget.get("lay_fight").child("btn_xiaoyuan_1");
        return nodes;
    }

    void bindFightButtons() {
        // Wraps an action so that control is checked at the tap, not when the button is bound.
        auto unlessLed = [](void (*action)()) {
            return [action] {
                if (!refusedForNoControl()) action();
            };
        };
        widget.get("btn_ptgj").onClick([this] { attack(); });
        widget.get("btn_zidong").onClick(unlessLed(MainRole::startCancelAutoFight));
        onClickWithSound(widget.get("btn_shiqu"), unlessLed(MainRole::startAutoPickup));
        onClickWithSound(widget.get("btn_guaiwu"), unlessLed(MainRole::selecteNearMonster));
        onClickWithSound(widget.get("btn_wanjia"), unlessLed(MainRole::selecteNearPlayer));
    }

    // The glow answers each tap of a player who has control, even when no skill goes off. The task
    // target and the movement are dropped only after a skill was really used.
    void attack() const {
        constexpr int kPressGlow = 470046;
        MainRole::lastClickSkill = 0;
        if (refusedForNoControl()) return;
        if (SkillControl::manaulUseSkill()) {
            MainRole::_taskTarget = {};
            MainRole::clearMoveState();
        }
        MyUtil::showBinEffect(kPressGlow, widget.get("Node_1"), {.loop = 1});
    }

    void onMapChange(const Value& lastMap) {
        if (lastMap != net().mCurMapId) checkBounty();
        // switchView() refuses while isKuaFu() holds, so a function view brought along from the
        // last map has to be turned back here.
        if (net().isKuaFu() && view_ == FunctionView) handleChangeShowInfo(FightView, true);
    }

    void checkBounty() {
        if (Bounty::checkShowXSOrAttack(widget.get("btn_boss"))) targets_.openForNextMonster();
    }

    // The two views ------------------------------------------------------------------------------------------------

    void switchView() {
        if (net().isKuaFu()) net().showError("e_34004");
        else {
            SoundManager::playClickSound();
            handleChangeShowInfo(view_ == FightView ? FunctionView : FightView, true);
            RedNodeManager::checkQH();
        }
        // Reached after a refusal too, so the arrows and the tip go away with the first tap
        // whatever its result.
        for (const std::string& arrow : guideArrowsOn(widget)) removeGuideArrow(arrow);
        if (LayerManager::isPanelOpened("Panel_up_tips")) LayerManager::close("Panel_up_tips");
    }

    // Changes the face; without animation the layers just swap. The fold closes and the targets
    // hide in both directions.
    void handleChangeShowInfo(View view, bool animated) {
        view_ = view;
        var.set("showState", view);
        bool fighting = view == FightView;
        fight_.setVisible(fighting);
        widget.get("lay_fun").setVisible(!fighting);
        if (animated && fighting) slideInFightView();
        else if (animated) grid_.slideIn();

        widget.get<Button>("btn_qiehuan").load(fighting ? "qiehuan1.png" : "qiehuan.png");
        targets_.hide();
        unfoldItems(false);
        LayerManager::setPanelVisible("minicenter", fighting && widget.visible());     // a spectator's HUD stays hidden
        // Comes before the early return: the fight view then has no timer, and a second call for
        // the function view can't leave two running.
        widget.stopTimer(schedul_handle_);
        if (fighting) return;
        restartReturn();
        schedul_handle_ = widget.every(1, [this](double) { countToReturn(); });
    }

    void slideInFightView() const {
        constexpr double kSeconds = FunctionGrid::moveTime;
        fight_.stopAllActions();
        // Starts beyond the right edge at its usual height: a widget 1000 wide with a layer 400
        // wide gives x = 1400. The earlier actions are stopped first, or two moves would pull at
        // the same layer.
        fight_.setPosition(widget.width() + fight_.width(), fightPlace_.y);
        fight_.run(act::together({act::backOut(act::moveTo(kSeconds, fightPlace_)), act::sineOut(act::fadeTo(kSeconds, 255))}));
    }

    void restartReturn() { left_time_ = GameConfigManager::getGlobalInt("funcToFightCD").i(); }

    // Runs once a second. With funcToFightCD at 5, five ticks bring left_time_ to 0 and the sixth
    // makes it negative and switches back. Open windows refill the count, but only while it is
    // above 0.
    void countToReturn() {
        constexpr int kWindows = 2;
        if (left_time_ > 0 && LayerManager::hasOpenedAndVisiblePanels(kWindows)) return restartReturn();
        if (--left_time_ >= 0) return;
        handleChangeShowInfo(FightView, true);
        RedNodeManager::checkQH();
    }

    // The fold of item slots, and the button that it covers --------------------------------------------------------

    void unfoldItems(bool unfolded) const {
        widget.get("lay_zhankai").setVisible(unfolded);
        widget.get("btn_huicheng_zhankai").setVisible(!unfolded);
        // Has to come last, because showFashion() reads whether lay_zhankai is visible.
        showFashion();
    }

    void showFashion() const {
        Button button = widget.find("btn_fashion_ys").as<Button>();
        Value worn = GameConfigManager::getFashionById(net().getPlayerValue(net_fashion_cloth));
        // The lower bound of 1 means that an attribute of 0 still names picture 1.
        button.load(formatText("btn_main_ys_se_%d.png", {std::max(1, net().getPlayerValue(attr_fashion_ys).i())}));
        button.setVisible(worn["swModel"] && !widget.get("lay_zhankai").visible());
    }

    View view_ = FightView;
    Vec2 fightPlace_;
    int schedul_handle_ = 0, left_time_ = 0;
};
PAGE(Layer_miniskill);
