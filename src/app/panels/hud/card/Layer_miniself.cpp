// The player's card in the upper left corner: head, level, strength, money, VIP level, buffs and attack mode.
#include <cmath>

#include "app/const/privileges.h"
#include "app/const/system_ids.h"
#include "app/editions.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/panels/hud/card/pk_menu.h"
#include "app/panels/hud/card/ring_buttons.h"
#include "app/panels/hud/shared/taps.h"
#include "app/server_days.h"
#include "app/ui/window.h"

using namespace Const;
using Privilege::kLastPlainLevel;

// Events and onOpen lead to a few show methods that reread the player's values. Whatever may shift
// the row under the card ends in placeDropRate, which passes the new end of the row on to the
// minitop panel. vipExp_ keeps the last seen experience, both to notice a change and to work out
// what the next level still needs.
class Layer_miniself : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_main_miniself.csb");
        fight_ = widget.get<Text>("atlas_fight");
        level_ = widget.get<Text>("txt_lv");
        money_ = widget.get<Text>("txt_money");
        diamonds_ = widget.get<Text>("txt_gold");
        progress_ = widget.get<RichText>("txt_yugaoyi_huo");
        PkMenu::init(widget);
        // ringRowEnd_ is kept in the widget's own coordinates and converted when asked, so the
        // answer fits the widget's position at that moment.
        var.set("getRingRowEnd", [this] { return Value(widget.toWorld({ringRowEnd_, 0}).x); });       // on the screen
        rings_.init(widget.get("box_ring_btn"), [this] { placeDropRate(); });

        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttributeChange(event["msg"]); });
        on(EVENT_REFRESH_LUCKYLOOT, [this] { refreshLuckyModel(); });
        on(EVENT_UPDATE_BUFF, [this] { showBuffCount(); });
        on(EVENT_SERVER_INIT_OVER, [this] { showBuffCount(); });
        on(EVENT_DAY_UPDATE, [this] {
            showVip({});                           // today's recharge begins anew
            handleVIPVisibleState();
        });
        on(EVENT_SYSTEM_OPEN, [this](const Value& event) {
            if (event["data"]["id"] == SystemId::kRings) handleVIPVisibleState();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        bindButtons();
        // An empty value stands for opening: the strength is set at once instead of running up to
        // its number.
        handleAttributeChange({});
        handleVIPVisibleState();
        refreshLuckyModel();
        showBuffCount();
    }

private:
    static constexpr int kFirstDayOfRings = 3;     // until then the way to the next VIP level stands in their place

    void bindButtons() {
        opensWithSound(widget.get("btn_head"), "Panel_role");
        for (const char* name : {"btn_vip", "vip_touch", "box_touch"}) opensWithSound(widget.get(name), "Panel_vip_base");
        if (!game::isTempForbidden()) opensWithSound(widget.get("gonglue_touch"), "Panel_gonglue_base");
        opensWithSound(widget.get("btn_tisheng").setVisible(!game::isTempForbidden()), "Panel_gonglue_base");
        opensWithSound(widget.get("btn_chongzhi").setVisible(!game::isForbiddenRecharge()), "Panel_hd_sclb_base", {{"type", recharge_cz}});
        opensWithSound(widget.get("box_vipbaolv"), "Panel_vip_baolvtips");
        onClickWithSound(widget.get("btn_buff"), [this] { toggleBuffList(); });
        MyUtil::regisTouchTipsListener(money_, {{"title", LangConst("money_text")}, {"bType", 1}});
        MyUtil::regisTouchTipsListener(diamonds_, {{"title", LangConst("common_diamond")}, {"bType", 2}});
        widget.get<Button>("btn_head").load(Player_Head[net().getPlayerValue(net_job).i()]);
    }

    // Without changes: when it opens.
    void handleAttributeChange(const Value& changes) {
        PkMenu::showMode(widget);
        double fight = playerValue(attr_Fight);
        // The number runs only when the strength itself has changed, since this handler is called
        // for changes of other attributes as well.
        if (!changes) fight_.set(numberText(fight));
        else if (fight != lastFight_) MyUtil::runNumber(fight_, fight_.text(), fight);
        lastFight_ = fight;
        level_.set(net().getPlayerValue(net_level));
        money_.set(amountText(net().mMoney));
        diamonds_.set(amountText(net().getDiamond()));
        double vipExp = playerValue(attr_Vip_Exp);
        // The new experience must be stored before showVip is called, because showVip subtracts
        // vipExp_ from the next level's needGold.
        const bool isNewExp = std::exchange(vipExp_, vipExp) != vipExp;
        if (isNewExp || changes[net_vip]) showVip(changes[attr_todayRmbItem]);
    }

    static std::string amountText(double amount) {
        constexpr int kWan = 10000, kThousand = 1000;
        // 34567 becomes 3.4万: 34567 / 10000 = 3 and 4567 / 1000 = 4, cut and not rounded. Amounts
        // up to 10000, from 100000 on, or with less than 1000 over a whole 万, such as 30500, go to
        // formatNum.
        if (amount <= kWan || amount >= 10 * kWan || std::fmod(amount, kWan) < kThousand) return MyUtil::formatNum(amount);
        int whole = static_cast<int>(amount);
        return formatText("%d.%d万", {whole / kWan, whole % kWan / kThousand});
    }

    // VIP ----------------------------------------------------------------------------------------------------------

    static int shownLevel(int level) { return level > kLastPlainLevel ? level - kLastPlainLevel : level; }
    // An empty row means that no level follows the present one. The callers use it as the test for
    // the top level, to clear the progress text and to place the drop rate.
    static Value nextVipRow() { return GameConfigManager::getVipInfoByLv(net().getPlayerValue(net_vip).i() + 1); }

    void showVip(const Value& todaysChange) {
        int level = net().getPlayerValue(net_vip).i();
        widget.get<Image>("img_vip").load(level > kLastPlainLevel ? "SVIP.png" : "VIP.png");
        widget.get<Text>("vip_lv").set(shownLevel(level));
        Value next = nextVipRow();
        // The letter belongs to the coming level, so at kLastPlainLevel the picture still shows
        // VIP while the letter is already S and the number beside it 1.
        const char* nextLetter = level + 1 > kLastPlainLevel ? "S" : "V";
        widget.get<Text>("txt_fnt_z").set(next ? nextLetter : "");
        widget.get<Text>("txt_fnt_vip").set(next ? Value(shownLevel(level + 1)) : Value(""));
        // A count still running holds the old need and the old total in its closure and would go
        // on writing them over the new text.
        widget.stopTimer(counting_);
        if (next) showVipProgress(next["needGold"].num() - vipExp_, todaysChange);
        else progress_.set("");
        showVipBox();
    }

    // Shows today's recharge beside what is still needed. Given a change, it counts up from the
    // old amount with the rising text, then settles on the resting one; without a change it shows
    // the final amount at once.
    void showVipProgress(double need, const Value& todaysChange) {
        constexpr double kSecondsAStep = 0.01;
        bool overseas = game::isVantor();
        // Outside the overseas edition both amounts are divided by 100 for display, so 600 is
        // shown as 6. The counting itself works on the undivided values.
        double divisor = overseas ? 1 : 100;
        double today = playerValue(attr_todayRmbItem);
        std::string resting = overseas ? LangConst("vip_desc3") : LangConst("vip_desc1");
        std::string rising = overseas ? LangConst("vip_desc4") : LangConst("vip_desc2");
        auto show = [=, this](double paid) { progress_.set(formatText(paid < today ? rising : resting, {paid / divisor, need / divisor})); };
        // The smaller of the two is taken so that an amount that has fallen is shown at once;
        // counting goes upwards only.
        double from = todaysChange ? std::min(todaysChange["oldValue"].num(), today) : today;
        show(from);
        if (from == today) return;
        counting_ = widget.every(kSecondsAStep, [=, this, passed = 0.0](double elapsed) mutable {
            passed += elapsed;
            // The amount follows the time passed and not the number of calls, so slow frames skip
            // values but do not lengthen the count: from 600 to 1000 takes about 4 seconds. The
            // min lands exactly on today, which the equality test below relies on to stop the
            // timer.
            double paid = std::min(today, from + std::floor(passed / kSecondsAStep));
            show(paid);
            if (paid == today) widget.stopTimer(counting_);
        });
    }

    void showVipBox() {
        widget.get("box_touch").setVisible(nextVipRow() && game::getSvrOpenDay() < kFirstDayOfRings);
        placeDropRate();
    }

    void handleVIPVisibleState() {
        // The rings must get their visibility before showVipBox runs, because placeDropRate picks
        // the position by whether they are visible.
        rings_.setVisible(game::getSvrOpenDay() >= kFirstDayOfRings && FunManager::isOpenById(SystemId::kRings));
        showVipBox();
    }

    // The drop rate ------------------------------------------------------------------------------------------------

    void refreshLuckyModel() {
        constexpr int kGlow = 470045;
        bool raised = false;
        for (const Value& entry : net().luckyLootInfo.items()) raised = raised || entry["intValue"].num() > 0;
        Node box = widget.get("box_vipbaolv");
        Node glow = box.get("img_daoeffect");
        box.setVisible(raised && !game::isTempForbidden());
        // The glow is taken off while the box is hidden. The hasBinEffect test keeps repeated
        // refreshes from adding a second one.
        if (!box.visible()) MyUtil::removeBinEffectFrom(glow);
        else if (!MyUtil::hasBinEffect(glow)) MyUtil::showBinEffect(kGlow, glow);
        placeDropRate();
    }

    // It is the last of a row that may grow into the top grid.
    void placeDropRate() {
        constexpr float kBesideRings = 265, kBesideVip = 250, kAlone = 30;
        Node box = widget.get("box_vipbaolv");
        // Next to the rings the box moves right by whatever the row has unfolded. Without them it
        // leaves room for the way to the next VIP level, or stands at the left when there is no
        // next level.
        if (rings_.visible()) box.setX(kBesideRings + rings_.extraWidth());
        else box.setX(nextVipRow() ? kBesideVip : kAlone);
        // A hidden box adds no width, so the row then ends where the box would begin.
        float end = box.box().x + (box.visible() ? box.width() : 0);
        // This method is called on many occasions; minitop is asked to lay itself out again only
        // if the end has really moved.
        if (std::exchange(ringRowEnd_, end) != end) LayerManager::callPanel("minitop", "makeRoomForCard");
    }

    // Buffs --------------------------------------------------------------------------------------------------------

    void showBuffCount() {
        buffCount_ = 0;
        // The comparison adds 1 or 0, so buffs not marked needShow stay out of the number and, if
        // none is marked, toggleBuffList shows a message instead of a list.
        for (const auto& [instance, buff] : BuffManager::getBuffs(net().mId).fields()) buffCount_ += buff["data"]["needShow"] == 1;
        Button button = widget.get<Button>("btn_buff");
        button.setTitle("状态X" + std::to_string(buffCount_));
        button.fields().set("count", buffCount_);
    }

    void toggleBuffList() const {
        if (buffCount_ == 0) net().showErrTxt(LangConst("tips_no_buff"));
        else if (LayerManager::isPanelOpened("Panel_buff")) LayerManager::close("Panel_buff");
        else LayerManager::open("Panel_buff", LayerManager::isPanelOpened("Panel_guide") ? Record{{"first", "SB_buff"}} : Record{});
    }

    RingButtons rings_;
    Text fight_, level_, money_, diamonds_;
    RichText progress_;
    // The experience starts at -1 so that a first reading of 0 also counts as new and draws the
    // VIP part.
    double lastFight_ = 0, vipExp_ = -1;
    float ringRowEnd_ = 0;
    int counting_ = 0;                             // the timer of today's recharge
    int buffCount_ = 0;
};
PAGE(Layer_miniself);
