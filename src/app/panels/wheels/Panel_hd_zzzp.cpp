// The supreme wheel: twelve prizes and two special ones, each drawn once. The special ones can be rolled anew for diamonds.
#include <numeric>
#include <set>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/recharge.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/wheels/hopping_light.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;

// The 1747 state brings the draws left, the rolls made, the drawn prizes and the two special
// prizes, and fillSlots() joins these to the ordinary ones. Two lights share the slots: spin_ runs
// over the open ones to a drawn prize, shuffle_ flashes other special prizes before new ones are
// asked for. isBusy() keeps a draw and a roll from overlapping. The paged list of special prizes
// comes from configuration and works without the server.
class Panel_hd_zzzp : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_zzzp.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/zzzp_bg_1.png", true);
        EventLines::showRechargeLink(widget.get("txt_go"));
        MyUtil::bindHelp(widget.get("btn_wenhao"), "zzzp");
        widget.get("btn_go").onClick([this] { draw(); });
        widget.get("btn_refresh").onClick([this] { runRefreshAction(); });
        widget.get("btn_left").onClick([this] { changeTab(-1); });
        widget.get("btn_right").onClick([this] { changeTab(1); });
        pool_ = Com_listView(widget.get("list"), Value::list(), [](Node cell, const Value& prize) {
            showPrize(cell, prize);
            cell.get<Text>("txt_name").set(ItemConst::getItemName(prize["itemId"])).setColor(MyUtil::getItemQualityColor4b(prize["itemId"]));
        });
        on(S_1747_NewZZZhuanPanResp, ifGranted([this](const Value& state) { dealMsg1747(state); }));
        on(EVENT_ATTRIBUTE_CHANGE, EventLines::ifRecharged([] { query(); }));      // a recharge earns draws
        return widget;
    }

    void onOpen(const Value&) override {
        query();
        // A step of 0 fills the first page without turning it.
        changeTab(0);
    }

    void onClose(bool) override {
        spin_.stop();
        shuffle_.stop();
    }

private:
    enum Kind { kOrdinary = 1, kSpecial = 2 };
    static constexpr int kOrdinarySlots = 12, kSlots = 14;
    static constexpr double kPace = 0.15;

    static void query() { net().sendPbMsg(C_1747_NULL); }

    // The drawn ids and the slots are both replaced before anything is painted, because isDrawn()
    // needs the two together.
    void dealMsg1747(const Value& state) {
        count_ = state["count"].i();
        refresh_times_ = state["index"].i();
        item_status_.clear();
        for (const Value& entry : state["list"].items()) item_status_.insert(entry["strValue"].i());
        fillSlots({state["charlist"][1]["strValue"], state["charlist"][2]["strValue"]});
        if (!spin_.isRunning()) updateUI();        // else it would give the prize away
    }

    // The list is rebuilt from the ordinary rows each time, so old special prizes do not pile up.
    // The new ones follow in the order given, which puts them in slots 13 and 14 when there are
    // twelve ordinary rows. An id without a row is skipped.
    void fillSlots(std::initializer_list<Value> specialIds) {
        slots_ = getGameZzzpByType(kOrdinary);
        for (const Value& id : specialIds)
            if (const Value prize = getGameNewZzzpByTypeId(kSpecial, id.i())) slots_.push(prize);
    }

    Node slot(int number) const { return widget.get("panel_items").get("item_" + std::to_string(number)); }
    bool isDrawn(int number) const { return item_status_.contains(slots_[number]["id"].i()); }
    // Priced by the number of rolls made, so the counter must be right before the price is shown
    // or compared.
    double refreshPrice() const { return getGameNewZhiZunZPConst(refresh_times_)["gold"].num(); }
    // Also true before the first state has come, when there are no slots to draw from. A draw
    // counts as asking until its hold is ended, which covers its whole spin.
    bool isBusy() const { return !slots_ || isAsking() || shuffle_.isRunning(); }

    std::vector<int> openSlots() const {
        std::vector<int> open;
        for (int number = 1; number <= std::ssize(slots_); ++number)
            if (!isDrawn(number)) open.push_back(number);
        return open;
    }

    // What it shows ----------------------------------------------------------------------------------------------

    void updateUI() const {
        widget.get<UIRichText>("txt_cost").setString(LangConst("txt_hd_zzzp4", refreshPrice()));
        showDrawsLeft();
        // Runs over all places and not over the prizes, so a place without a prize gets hidden.
        for (int number = 1; number <= kSlots; ++number) updateItemUI(number, slots_[number]);
    }

    // Takes the first threshold above today's recharge, in table order. With 30 recharged and
    // thresholds of 10, 50 and 100, it names the missing 20. Beyond the last threshold the line is
    // empty.
    static std::string rechargeLine() {
        const double recharged = playerValue(attr_todayrecharge_real_rmb);
        for (const Value& threshold : getGameZhiZunZPConst().items())
            if (threshold["value"].num() > recharged) return LangConst("txt_hd_zzzp1", threshold["value"].num() - recharged);
        return "";
    }

    // Kept apart from updateUI() so that checkEnd() can refresh the counts and buttons without
    // repainting the slots. A draw needs both a draw left and a prize left; a roll needs just the
    // prize.
    void showDrawsLeft() const {
        const bool prizesLeft = !openSlots().empty();
        widget.get<UIRichText>("txt_desc").setString(prizesLeft ? rechargeLine() : "");
        widget.get<UIRichText>("txt_times").setString(LangConst("txt_hd_zzzp5") + colored(numberText(count_), count_ > 0));
        MyUtil::setButtonEnable(widget.get("btn_go"), count_ > 0 && prizesLeft);
        MyUtil::setButtonEnable(widget.get("btn_refresh"), prizesLeft);
    }

    // The prize may differ from the one that the slot really holds. With only_show set the drawn
    // mark is left off, since isDrawn() answers for the slot's own prize and not for the one
    // passed in.
    void updateItemUI(int number, const Value& prize, bool only_show = false) const {
        const Node cell = slot(number).setVisible(bool(prize));
        if (!prize) return;
        showPrize(cell, prize);
        cell.get("img_select").setVisible(false);
        // Looked up with a search because a cell may lack this node.
        if (const Node mark = cell.find("img")) {
            showWordedArt(mark, prize["mainIcon"].str(), "大奖", "button.danger");
            mark.setVisible(bool(prize["mainIcon"]));
        }
        showDrawn(number, !only_show && isDrawn(number));
    }

    static void showPrize(Node cell, const Value& prize) {
        const Image ground = cell.get<Image>("bg");
        // A prize whose quality image does not load falls back to the plain cell, and then the
        // icon shows its own background instead.
        const bool painted = ground.load(prize["imgQuality"].str()).loaded();
        if (!painted) ground.load("cell");
        // Removed first, so that a cell which gets another prize does not keep the old effect.
        MyUtil::removeBinEffectFrom(ground);
        if (prize["effectID"]) MyUtil::showBinEffect(prize["effectID"], ground);
        const MyUtil::ItemInfo item{.id = prize["itemId"], .count = prize["itemCount"], .is_bind = 0, .showEffect = false, .min_count = 1};
        MyUtil::setItemInfo(cell.get("icon"), item).setImgBgVisible(!painted);
    }

    void showDrawn(int number, bool drawn) const {
        const Node ground = slot(number).get("bg").setGray(drawn);
        slot(number).get("icon").setGray(drawn);
        if (drawn) MyUtil::removeBinEffectFrom(ground);
    }

    // Lights one slot and puts out the rest; 0 matches none and clears them all.
    void light(int lit) const {
        for (int number = 1; number <= kSlots; ++number) slot(number).get("img_select").setVisible(number == lit);
    }

    void changeTab(int direction) {
        constexpr int kPages = 2, kPerPage = 5;
        // Adding the page count keeps the sum from going negative: from page 0 a step of -1 gives
        // (0 - 1 + 2) % 2 = 1.
        cur_index_ = (cur_index_ + direction + kPages) % kPages;
        const List page;
        // Page 0 takes rows 1 to 5 and page 1 takes rows 6 to 10. Missing rows are left out, so a
        // page can be shorter.
        for (int place = 1; place <= kPerPage; ++place)
            if (const Value prize = special_cfg_[kPerPage * cur_index_ + place]) page.push(prize);
        pool_.setData(page);
        widget.get<Text>("txt_page").set(formatText("%s/%s", {cur_index_ + 1, kPages}));
    }

    // A draw -----------------------------------------------------------------------------------------------------

    void draw() {
        constexpr int kWheelType = 1;
        // Pressing during a spin gets a message. The other busy states are passed over in silence.
        if (spin_.isRunning()) return net().showErrTxt(LangConst("txt_kfhd_kfzp2"));
        if (isBusy()) return;
        ask(C_1749_IntIdMsg, {{"intValue", kWheelType}},
            {.store = [this] { dealMsg1749(); }, .draw = [this](const Value& answer) { runAction(answer["strValue"].i()); }, .holds = true});
    }

    void dealMsg1749() {
        // The draw is used up when the answer comes, but the new count is not shown until
        // checkEnd(). After the last draw the activity's status is updated as well.
        if (--count_ <= 0) ActiveManager::updateActiveStatus(Activity_Zzzp, Active_NotGet, true);
    }

    void runAction(int prizeId) {
        constexpr double kSpinSeconds = 3;
        int choujiang_data = 0;                    // its slot; none for a prize that the wheel does not have
        for (int number = 1; number <= std::ssize(slots_); ++number)
            if (slots_[number]["id"] == prizeId) choujiang_data = number;
        // Gathered before checkEnd() adds the new prize, so the winning slot is still one of the
        // open ones.
        const std::vector<int> open = openSlots();
        light(0);
        auto lightCell = [this](int number) { light(number); };
        auto landOn = [this](int number) { checkEnd(number); };
        spin_.start(widget, choujiang_data,
                    {.cells = open, .pace = kPace, .seconds = open.size() > 1 ? kSpinSeconds : 0, .light = lightCell, .land = landOn});
    }

    // A landing on 0 means that the prize has no slot, so the hold ends at once. Otherwise the
    // prize joins the drawn ones first, as showDrawsLeft() decides by them whether any are left.
    void checkEnd(int number) {
        constexpr double kShowSeconds = 0.8;
        light(number);
        if (number > 0) item_status_.insert(slots_[number]["id"].i());
        showDrawsLeft();
        if (number == 0) return endAsking();
        net().checkChouJiangTips();
        // The prize stays lit in colour for 0.8 seconds before it turns grey. The hold lasts as
        // long, so neither a draw nor a roll can start in between.
        widget.after(kShowSeconds, [this, number] {
            showDrawn(number, true);
            endAsking();
        });
    }

    // Other special prizes ---------------------------------------------------------------------------------------

    void runRefreshAction() {
        constexpr double kShuffleSeconds = 2;
        if (isBusy()) return;
        // Without enough diamonds the request goes out with no shuffle before it, and the answer
        // to it decides what happens.
        if (refreshPrice() > net().getDiamond()) return askForOthers();
        if (openSlots().empty()) return;
        // The shuffle runs over rows of the special table, numbered from 1, and not over slots of
        // the wheel.
        std::vector<int> places(special_cfg_.size());
        std::iota(places.begin(), places.end(), 1);
        auto lightPlace = [this](int place) { showShuffled(place); };
        auto shuffled = [this](int) { askForOthers(); };
        // The target is 0 because no row is meant to win: the new prizes are unknown until the
        // server is asked after the shuffle.
        shuffle_.start(widget, 0, {.cells = places, .pace = kPace, .seconds = kShuffleSeconds, .light = lightPlace, .land = shuffled});
    }

    void showShuffled(int first) const {
        const int pool = static_cast<int>(special_cfg_.size());
        // Picks a row other than the first by stepping on and wrapping round. With ten rows, first
        // 8 and a step of 5, it is (7 + 5) % 10 + 1 = 3. Steps stay below the number of rows, so
        // they cannot lead back to the start; a table of one row shows the same prize twice.
        const int second = (first - 1 + randomInt(1, std::max(1, pool - 1))) % pool + 1;
        for (const auto& [number, place] : {std::pair{kOrdinarySlots + 1, first}, std::pair{kSlots, second}})
            if (slots_[number] && !isDrawn(number)) updateItemUI(number, special_cfg_[place], true);
    }

    void askForOthers() {
        auto redraw = [this] { updateUI(); };      // after a refusal too: the shuffle has left other prizes in the slots
        ask(C_1748_NULL, {}, {.store = [this](const Value& answer) { dealMsg1748(answer); }, .draw = redraw, .refused = redraw});
    }

    // Changes the data alone; the redraw that askForOthers() passes along paints it. The roll is
    // counted here, which moves refreshPrice() on to the next row.
    void dealMsg1748(const Value& answer) {
        ++refresh_times_;
        fillSlots({answer["strValue"], answer["strValue2"]});
    }

    const Value special_cfg_ = getGameZzzpByType(kSpecial);
    Value slots_;                                  // their prize rows; nothing until the server has told its state
    std::set<int> item_status_;                    // the prizes that are drawn
    int count_ = 0, refresh_times_ = 0;            // draws left, and rolls made
    // Counted from 0, while the label shows it from 1.
    int cur_index_ = 0;                            // the page of the pool
    Com_listView pool_;
    HoppingLight spin_, shuffle_;
};
PANEL(Panel_hd_zzzp);
