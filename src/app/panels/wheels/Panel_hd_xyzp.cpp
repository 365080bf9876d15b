// The lucky wheel: fourteen prizes, each drawn once, for the points that today's recharge earns.
#include <map>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/recharge.h"
#include "app/ui/answers.h"
#include "app/ui/draws/running_light.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;

// The server's state fills reward_data_, and updateUI() paints slots, points and tiers from it and
// from the player's attributes. It is asked for on opening and again when a notice says that it
// has changed. A draw marks its prize in the data as soon as the answer comes, but the slots are
// not repainted until the light has stopped. The window closes when its time is over, or after a
// run if the activity reports that it has ended.
class Panel_hd_xyzp : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_xingyunzhuanpan.csb");
        light_.build(widget.get("panel_item"), kSlots);
        // Even slots show the second background, which makes the ring alternate.
        for (int number = 1; number <= kSlots; ++number) light_.slot(number).get("bg_2").setVisible(number % 2 == 0);
        MyUtil::bindHelp(widget.get("btn_wenhao"), "xyzp");
        widget.get("btn_cj").onClick([this] { draw(); });
        widget.get("txt_cz").onClick([] { LayerManager::open("Panel_hd_sclb_base", {{"type", kDiamondsPage}}); });
        on(EVENT_ACTIVE_XYZP, ifGranted([this](const Value& state) { dealMsg1740(state); }));
        on(S_1742_IntIdMsg, ifGranted([](const Value& notice) { dealMsg1742(notice); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_shengshou, attr_todayrecharge_gold}, [this] { refresh(); }));
        return widget;
    }

    void onOpen(const Value&) override {
        net().sendPbMsg(C_1740_NULL);
        updateUI();
    }

    void onClose(bool byDispose) override {
        light_.stop();
        // Left out when the panel is being disposed of; an ordinary close lets the activity check
        // whether it has ended.
        if (!byDispose) ActiveManager::isCloseXyzp();
    }

private:
    static constexpr int kSlots = 14, kTiers = 4, kDiamondsPage = 6;
    static constexpr int kPointsToday = 5, kPointsHeld = 6;    // in attr_shengshou, after the month's counts of the tiers

    void dealMsg1740(const Value& state) {
        reward_data_.clear();
        // The server counts prizes from 0 and the slots count from 1, so its prize 0 goes to slot
        // 1 and its 13 to slot 14.
        for (const Value& prize : state["list"].items()) reward_data_[prize["intValue"].i() + 1] = prize;
        // The time arrives in milliseconds, the countdown takes seconds.
        const double seconds = state["time"].num() / 1000;
        MyUtil::showCountDown(widget.get("txt_time").setVisible(seconds > 0), seconds, AppUtil::kDaysInWords, [this] { close(); });
        refresh();
    }

    void refresh() const {
        if (!light_.isRunning()) updateUI();       // else it would give the prize away
    }

    static void dealMsg1742(const Value& notice) {
        constexpr int kStateChanged = 1;
        if (notice["intValue"] == kStateChanged) net().sendPbMsg(C_1740_NULL);
    }

    void updateUI() const {
        // Stops at the first slot without a prize, so before the state has come no slot is
        // touched, while the texts below are still written.
        for (int number = 1; number <= kSlots && reward_data_.contains(number); ++number) {
            const Value& prize = reward_data_.at(number);
            MyUtil::setItemInfo(light_.slot(number).get("icon_bg"), {.id = prize["strValue"], .count = prize["intValue2"], .is_bind = true})
                .setGray(prize["intValue3"] == 1);
        }
        const Value points = net().getPlayerValue(attr_shengshou);
        const double cost = getGlobalPars("ssCost").num();
        const double held = points[kPointsHeld].num();
        const double recharged = net().getTodayRechargeGold().num();
        const Value next = getGameXyzpNextLevel(recharged, points);
        write("txt_cost", LangConst("txt_hd_xyzp1", cost));
        write("txt_score", LangConst("txt_hd_xyzp2", held < cost ? "FF0000" : "00FF00", held));
        write("txt_score_right", LangConst("txt_hd_xyzp3", points[kPointsToday].num()));
        // The line names what is missing up to the next tier: with 320 recharged and a tier at 500
        // it says 180. Past the last tier it is emptied.
        write("txt_desc_right", next ? LangConst("txt_hd_xyzp4", next["money"].num() - recharged, next["integral"]) : "");
        showTiers(points);
    }

    // Today's points fill the tiers in their order.
    void showTiers(const Value& points) const {
        // With 50 points and tiers of 10, 20, 30 and 40, the rest goes 50, 40, 20, -10: the first
        // two are reached, the third is not. The amount is taken off even for a tier that is
        // missed, so a later one cannot count as reached by the same points.
        double rest = points[kPointsToday].num();
        for (int number = 1; number <= kTiers; ++number) {
            const Value tier = getGameXyzpById(number);
            const Node month = widget.get("img_lb_" + std::to_string(number));
            Com_progressBar(month.get("lb")).setAmount(points[number].num(), tier["countMonthly"]);
            month.get<Text>("txt_lb").set(numberText(points[number].num()) + "/" + tier["countMonthly"].str());
            const bool reached = rest >= tier["integral"].num();
            write("txt_desc_" + std::to_string(number),
                  reached ? LangConst("txt_hd_xyzp6") : LangConst("txt_hd_xyzp5", tier["money"], tier["integral"]));
            rest -= tier["integral"].num();
        }
    }

    void write(const std::string& text, const std::string& markup) const { widget.get<UIRichText>(text).setString(markup); }

    void draw() {
        // This half keeps the data right and does not depend on the animation; the other half,
        // startRoll(), is just for show.
        auto store = [this](const Value& answer) {
            const auto prize = reward_data_.find(answer["index"].i() + 1);
            // A prize outside the known slots is passed over here; startRoll() then asks for the
            // state anew.
            if (prize != reward_data_.end()) prize->second.set("intValue3", 1);
            ActiveManager::updateXyzpActiveStatus();
            // When this panel is no longer the open one, no light will stop to make the check for
            // the end of the activity, so it is made here.
            if (LayerManager::getPanelByName(name) != this) ActiveManager::isCloseXyzp();
        };
        ask(C_1741_NULL, {}, {.store = store, .draw = [this](const Value& answer) { startRoll(answer["index"].i() + 1); }, .holds = true});
    }

    void startRoll(int target) {
        auto stopped = [this] {
            // Ending the hold comes first, whether the window then closes or is repainted.
            endAsking();
            if (ActiveManager::isCloseXyzp()) close();
            else updateUI();
        };
        // An unknown slot, or a light that does not start, would never call back. The hold is
        // therefore ended at once and the server asked for its state.
        if (reward_data_.contains(target) && light_.startRoll(target, stopped)) return;
        endAsking();
        net().sendPbMsg(C_1740_NULL);
    }

    std::map<int, Value> reward_data_;             // by slot; the very entries that the activity's record holds
    RunningLight light_;
};
PANEL(Panel_hd_xyzp);
