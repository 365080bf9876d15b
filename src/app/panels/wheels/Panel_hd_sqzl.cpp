// The artefacts' spirits: a shop of tickets behind the first tab, and a wheel of sixteen rewards behind each of the others.
#include <set>

#include "app/manager/config/events.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/panels/wheels/hopping_light.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/sales/threshold_shop.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;

// The tab's number decides everything: 1 shows the shop inherited from FlashShop, a higher one
// shows the wheel whose rewards, costs and recharge thresholds are configured under that number. A
// wheel is first drawn from configuration as if untouched, then the 3040 state tells which rewards
// are gone and what the next draw costs. A draw goes through 3041, the hopping light and land(),
// which asks for the state again. Until that state has come, isPriceTold_ keeps the start button
// from paying.
class Panel_hd_sqzl : public FlashShop {
public:
    Panel_hd_sqzl() : FlashShop(Activity_Sqzl) {}

    Node init(const Value&) override {
        build("UI_hd_sqzl.csb");
        shop_ = widget.get("lay_1");
        wheel_ = widget.get("lay_2");
        MyUtil::downAndLoadTexture(shop_.get("Image_22"), "imgbg/sqzl_img_1.jpg", true);
        MyUtil::downAndLoadTexture(wheel_.get("img_bg"), "imgbg/sqzl_img_2_bg.jpg", true);
        EventLines::showRechargeLink(shop_.get("txt_go"));
        MyUtil::createCheckBox(wheel_.get<CheckBox>("check_ani"), "SQZLZhuanPanPlay");
        wheel_.get("btn_start").onClick([this] { draw(); });
        return widget;
    }

    void onOpen(const Value&) override {
        std::vector<Node> buttons;
        for (int tab = 1; tab <= kTabs; ++tab) {
            // A wheel without configured rewards gets no tab, though its button still joins the
            // list so that positions and tab numbers agree.
            tabNode(tab).setVisible(tab == kShop || !getGameSQZLRewardsByType(tab).empty());
            tabNode(tab).get<Text>("txt_tab").set(titleOf(tab));
            buttons.push_back(tabNode(tab).get("btn_tab"));
        }
        tabs_ = Com_tab(buttons, [this](int tab) { return selectTab(tab); });
        query();
    }

    void onClose(bool) override { light_.stop(); }

private:
    static constexpr int kShop = 1, kTabs = 5, kCells = 16;

    static std::string titleOf(int tab) { return LangConst["txt_hd_sqzl_title"][tab].str(); }
    Node tabNode(int tab) const { return widget.get("img_tab_" + std::to_string(tab)); }

    // The result tells the tab bar whether the change is accepted; a wheel whose level check fails
    // answers false and leaves the page as it was.
    bool selectTab(int tab) {
        if (tab != kShop && !RedNodeManager::checkShenQiLevel(tab)) {
            net().showErrTxt("请先激活神器" + titleOf(tab));
            return false;
        }
        // Choosing the same tab during a run must not redraw the wheel, because that would wipe
        // the light's progress and the price.
        if (tab == index_ && light_.isRunning()) return true;
        // The old run is dropped before the index moves on, as the drawing below already reads the
        // new index.
        if (tab != index_) dropRun();
        index_ = tab;
        shop_.setVisible(tab == kShop);
        wheel_.setVisible(tab != kShop);
        updateUI();
        if (tab == kShop) return true;
        setZPRewardList();
        // The wheel is on screen before this answer comes. A failed answer leaves the price
        // untold, and the start button then asks again.
        net().sendPacketCallBack(C_3040_IntIdMsg, {{"intValue", tab}}, whileShown([this](const Value& state, int result) {
            if (result == 0) dealMsg3040(state);
        }));
        return true;
    }

    // A draw that is not answered yet stays under way, so that no second one is paid.
    void dropRun() {
        // A running light means that the draw is answered and its hold waits for land(). As the
        // run is cut short here, the hold has to be ended here as well.
        if (light_.isRunning()) endAsking();
        light_.stop();
        wheel_.get("img_light").setVisible(false);
    }

    // The shop ---------------------------------------------------------------------------------------------------

    void showTime(const Value& milliseconds) override {
        EventLines::showTimeLeft(shop_.get("txt_time"), milliseconds.num(), [this] { close(); });
        // Both pages count the same time down, but only the shop's line closes the window, so that
        // it happens once.
        EventLines::showTimeLeft(wheel_.get("txt_time"), milliseconds.num(), {});
    }

    void showNeed(double diamonds) const override { shop_.get<UIRichText>("txt_desc").setString(LangConst("txt_hd_sqzl1", diamonds)); }

    void updateUI() override {
        FlashShop::updateUI();
        if (index_ != kShop) showWheelNeed();
        updateRedPoint();
    }

    // The dot is for goods not yet seen, so it goes out while the shop itself is the open page.
    void updateRedPoint() const { RedNodeManager::showRed(tabNode(kShop), index_ != kShop && hasUnseenGoods(Activity_Sqzl, kShop)); }

    // The wheels -------------------------------------------------------------------------------------------------

    Node cell(int number) const { return wheel_.get("img_" + std::to_string(number)); }
    Value rewardIn(int number) const { return getGameSQZLRewardsByType(index_)[number]; }

    // Sets the cells back to undrawn, with their effects, and forgets the price and the drawn
    // rewards of the wheel before. It relies on dealMsg3040() to grey the cells afterwards.
    void setZPRewardList() {
        constexpr float kEffectScale = 1.25f;
        get_list_.clear();
        isPriceTold_ = false;
        wheel_.get<UIRichText>("txt_cost").setString("");
        showWordedArt(wheel_.get("img_type"), "img_sqzl_tab_" + std::to_string(index_) + ".png", titleOf(index_));
        for (int number = 1; number <= kCells; ++number) {
            const Value reward = rewardIn(number);
            const Node place = cell(number).setGray(false);
            MyUtil::setItemInfo(place.get("img_icon"), {.id = reward["itemId"][1], .showEffect = false});
            const Image frame = showArtOr(place.get("img_quality"), reward["imgQuality"].str(), "item.3");
            // An empty cell and the quality image numbered 0 both go without a frame.
            frame.setVisible(reward && reward["imgQuality"] != "sqzl_quality_0.png");
            place.get<Text>("txt_num").set(reward["itemId"][2]).setVisible(reward["itemId"][2].i() > 0);
            MyUtil::removeBinEffectFrom(place);
            if (reward["effectID"]) MyUtil::showBinEffect(reward["effectID"], place, {.scale = kEffectScale});
        }
    }

    // The set is filled before the cells are painted, since each cell looks its reward up in it.
    // Rewards are matched by their index field, not by their cell number.
    void dealMsg3040(const Value& state) {
        get_list_.clear();
        for (const Value& entry : state["list"].items()) get_list_.insert(entry["intValue"].i());
        isPriceTold_ = true;
        setZPCost(state["count"].i());
        for (int number = 1; number <= kCells; ++number) showDrawn(number, get_list_.contains(rewardIn(number)["index"].i()));
    }

    void showWheelNeed() const {
        const double need = EventLines::stillToRecharge(getGameSQZLChargeByType(index_));
        wheel_.get<UIRichText>("txt_need_recharge")
            .setString(formatText("再充值<font color='#00ff00'>%s</font>钻石后可抽取", {need}))
            .setVisible(need > 0);
    }

    // Un-greying does not bring an effect back; setZPRewardList() does that.
    void showDrawn(int number, bool drawn) const {
        cell(number).setGray(drawn);
        if (drawn) MyUtil::removeBinEffectFrom(cell(number));
    }

    // The cost row is looked up by the number of draws already made. No row means that nothing is
    // left to draw, and an amount of 0 means a free draw. Otherwise the line shows held against
    // needed, so 3 tickets for a cost of 5 read "(3/5)".
    void setZPCost(int drawsMade) const {
        const Value cost = getGameSQZLCostByType(index_)[drawsMade]["itemId"];
        const int need = cost[2].i();
        const int held = cost ? net().getAllItemCountById({}, cost[1]) : 0;
        std::string line;
        if (!cost) line = "<font color='#00FF00'>已获取全部奖励</font>";
        else if (need == 0) line = "<font color='#00FF00'>首次免费</font>";
        else
            line = formatText("<a color='#00FF00' href='event:tips_%s'>%s</a><font color='%s'>(%d/%d)</font>",
                              {cost[1], ItemConst::getItemName(cost[1]), metColor(held >= need), held, need});
        wheel_.get<UIRichText>("txt_cost").setString(line);
    }

    void draw() {
        if (light_.isRunning()) return net().showErrTxt("请转盘结束后再次抽取");
        if (!isPriceTold_) return askForWheel();
        // The hold keeps the draw under way after its answer, through the whole run of the light,
        // until land() or dropRun() ends it.
        ask(C_3041_IntIdMsg, {{"intValue", index_}},
            {.draw = [this](const Value& answer) { runToIndex(answer["intValue"].i()); }, .holds = true});
    }

    // A reward that is not on this wheel leaves the target at 0. That case, like a ticked box for
    // skipping the animation, goes straight to land().
    void runToIndex(int drawn) {
        constexpr double kPace = 0.2, kLongest = 3;
        std::vector<int> open;
        int target = 0;
        for (int number = 1; number <= kCells; ++number) {
            const int reward = rewardIn(number)["index"].i();
            // The reward just won is not in the set yet, so its cell is among those that the light
            // may visit.
            if (!get_list_.contains(reward)) open.push_back(number);
            if (reward == drawn) target = number;
        }
        const bool is_play = !wheel_.get<CheckBox>("check_ani").selected();
        if (!is_play || target == 0) return land(target);
        const auto candidates = static_cast<double>(open.size());
        light_.start(widget, target,
                     {.cells = open,
                      .pace = kPace,
                      .seconds = std::min(kLongest, candidates * kPace + candidates / 2 - 1),
                      .light = [this](int number) { light(number); },
                      .land = [this](int number) { land(number); }});
    }

    void light(int number) const { wheel_.get("img_light").setPosition(cell(number).position()).setVisible(true); }

    void land(int number) {
        if (number > 0) {
            light(number);
            showDrawn(number, true);
        }
        // Done for target 0 too, or the hold would stay for good. It comes before askForWheel(),
        // which starts an ask of its own.
        endAsking();
        askForWheel();
    }

    // The next draw waits for the new state, which tells its price.
    void askForWheel() {
        // If this request fails the price stays untold, and the next press of the start button
        // repeats the request instead of drawing.
        isPriceTold_ = false;
        ask(C_3040_IntIdMsg, {{"intValue", index_}}, [this](const Value& state) {
            net().checkChouJiangTips();            // without its animation a draw may end before the prize is there
            dealMsg3040(state);
            LayerManager::cameUnderTheFinger();    // the next draw's price, after the free one
        });
    }

    Node shop_, wheel_;
    Com_tab tabs_;
    HoppingLight light_;
    std::set<int> get_list_;                       // the rewards of this wheel that are drawn, by their numbers
    bool isPriceTold_ = false;                     // that of its next draw
};
PANEL(Panel_hd_sqzl);
