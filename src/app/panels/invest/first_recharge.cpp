// The three first recharges, which follow each other, and the prompt that leads to the first of them.
#include <algorithm>

#include "app/editions.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/opening/FunManager.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/events/new_server_advantage.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

constexpr int kSparkle = 470101;

void tellOfChange(const Value& activity) { net().dispatchEvent(EVENT_JINRITUIJIAN_RECHARGE_CHANGE, {{"id", activity}}); }

void openRechargeGoods() { LayerManager::open("Panel_hd_sclb_base", {{"type", recharge_cz}}); }

// A poster with a column of rewards and one button.
class FirstRechargePage : public Panel {
protected:
    // Has to come first in init: the other methods read activity_, rows_ and widget, which are set
    // here. Rows count from 1, and the first one names the poster for the whole page.
    void load(const char* layout, const Value& activity) {
        activity_ = activity;
        rows_ = GameConfigManager::getOpenSvrSubActive(activity);
        widget = LayerManager::LoadWidget(layout);
        MyUtil::downAndLoadTexture(widget.get("img_ground"), rows_[1]["headerImgId"], true);
        MyUtil::showBinEffect(kSparkle, widget.get("node_sparkle"));
        widget.get("btn_get").onClick([this] { onButton(); });
    }

    virtual void onButton() = 0;
    virtual void afterClaim(const Value& row) = 0;                     // also when the page has closed
    virtual Value qualityOf(const Value& itemId) const = 0;            // nothing: the item's own
    virtual bool isMarked(const Value& /*itemId*/, int /*position*/) const { return false; }

    // A reward is a pair of item id and count. Quality and mark are left to the page's own
    // overrides, which get the id and, for the mark, the place in the list.
    void showRewards(const Value& row) const {
        Com_listView(widget.get("list_reward"), row["rewardPar"], [this](Node cell, const Value& reward, int position) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = reward[1], .count = reward[2], .quality = qualityOf(reward[1])});
            showItemName(cell.get("txt_name"), reward[1]);
            cell.get("img_mark").setVisible(isMarked(reward[1], position));
        });
    }

    // This also brings the button back in place of the picture for a taken reward, so
    // showTaken(true) has to come after it.
    void showButton(const char* title) const {
        showTitle(widget.get<Button>("btn_get"), title);
        showTaken(false);
    }

    void showTaken(bool taken) const {
        widget.get("img_get").setVisible(taken);
        widget.get("btn_get").setVisible(!taken);
    }

    // showButton resets the taken state, hence the order. Any status but Active_CanGet gets the
    // recharge title, which stays unseen when the reward has been taken.
    void showStatus(int status) const {
        showButton(status == Active_CanGet ? "领取奖励" : "前往充值");
        showTaken(status == Active_HasGet);
    }

    // Bookkeeping goes into store and whatever touches the widgets into draw, since afterClaim has
    // to work for a closed page too. The row is captured by value: the player may turn to another
    // day before the answer comes.
    void claim(const Value& row) {
        ask(C_1671_Str2Msg, {{"strValue", activity_}, {"strValue2", row["id"]}},
            {.store = [this, row] { afterClaim(row); }, .draw = [this] { showTaken(true); }});
    }

    // Passes on the list of a successful answer. A failed one is dropped and the page stays as it
    // was drawn.
    template <class F> void query(F answered) const {
        ActiveManager::sendMsg(activity_, whileOpen([answered](const Value& reply, int result) {
            if (result == 0) answered(reply["list"]);
        }));
    }

    // Jobs are shifted by one to fit lists that count from 1: job 0 reads place 1.
    static Value ofOwnJob(const Value& byJob) { return byJob[net().mJob + 1]; }

    // The old effect is removed first, as this runs again for the same place with each change of
    // day. An empty effect just clears the place.
    void showEffect(const char* place, const Value& effect, float scale = 1) const {
        MyUtil::removeBinEffectFrom(widget.get(place));
        if (effect) MyUtil::showBinEffect(effect, widget.get(place), {.scale = scale});
    }

    Value activity_, rows_;
};

}  // namespace

// The preliminary one: any growth of the VIP experience reaches it.
class Panel_firstrecharge_f : public FirstRechargePage {
public:
    // The button gets its status from the answer to onOpen's query. A change of the VIP experience
    // makes the reward claimable at once, without asking the server, unless it has been taken;
    // this also holds while status_ is still empty.
    Node init(const Value&) override {
        load("UI_firstrecharge_f.csb", Activity_First_j);
        showEffect("node_left", ofOwnJob(rows_[1]["effects"][1]));
        showRewards(rows_[1]);
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_Vip_Exp}, [this] {
            if (status_ != Active_HasGet) setStatus(Active_CanGet);
        }));
        return widget;
    }

    void onOpen(const Value&) override {
        query([this](const Value& entries) { setStatus(entries[1]["status"].i()); });
        LayerManager::callPanel("Panel_guide", "removeArrowById", "goto20soon2");
    }

    // Closing asks the server for the VIP rewards and goes on to the next recharge page only if
    // the one of kAdvantageVipLevel has been taken. The callback captures nothing of the page,
    // which is closing by the time the answer comes.
    void onClose(bool) override {
        net().sendPacketCallBack(C_2011_NULL, {}, [](const Value& reply, int result) {
            if (result != 0 || reply["vipStatus"][kAdvantageVipLevel] != Active_HasGet) return;
            startNewServerAdvantage();
            net().sendPbMsg(C_17_NULL);
            LayerManager::open("Panel_firstrecharge");
        });
    }

private:
    Value qualityOf(const Value&) const override { return 5; }

    void setStatus(int status) {
        status_ = status;
        showStatus(status);
    }

    void onButton() override {
        if (status_ == Active_NotGet) openRechargeGoods();
        else claim(rows_[1]);
    }

    // status_ is set before anything else, so that a later change of the VIP experience does not
    // offer the reward again. Then this activity gives way to the three that follow it.
    void afterClaim(const Value&) override {
        status_ = Active_HasGet;
        ActiveManager::showActive(Activity_First_j, false);
        for (const Value next : {Activity_First, Activity_Mrcz, Activity_Cz}) ActiveManager::showActive(next, true);
        tellOfChange(Activity_First_j);
    }

    // Empty until the first answer or the first change of the VIP experience.
    std::optional<int> status_;
};
PANEL(Panel_firstrecharge_f);

// The real one. When that is done with, it shows the first day of the relay.
class Panel_firstrecharge : public FirstRechargePage {
public:
    // The choice of the activity is made once, here: the first recharge as long as it is open,
    // after that the relay with two texts replaced. Both use the same layout, and the rest of the
    // page goes by activity_.
    Node init(const Value&) override {
        load("UI_firstrecharge.csb", ActiveManager::activeIsOpen(Activity_First) ? Value(Activity_First) : Value(Activity_First2));
        if (activity_ == Activity_First2) {
            widget.get<Text>("txt_slogan").set("再充一笔 连领三天");
            widget.get<Text>("txt_words").set("充值后每天可领取一份奖励，共三天");
        }
        const Value row = rows_[1];
        // In this table the second effect is a list by job and the first a single effect, unlike
        // the page before, whose first one is the list.
        const Value figure = ofOwnJob(row["effects"][2]);
        if (figure && game::isGameBT()) MyUtil::showBinCloth(widget.get("node_left"), figure, {.offX = -60, .offY = 50, .scale = 1.5f});
        else showEffect("node_left", figure);
        showEffect("node_right", row["effects"][1]);
        showEffect("node_sparkle2", kSparkle);
        if (row["titleImgId"]) showArtOver(widget.get("img_desc"), row["titleImgId"].str());
        showRewards(row);
        showStatus(status());
        // Events of an activity that is no longer open are passed over, so the button keeps the
        // look it had, such as the taken picture after a claim.
        on(EVENT_ACTIVE_STATUS_CHANGE, [this](const Value& event) {
            if (event["id"] == activity_ && ActiveManager::activeIsOpen(activity_)) showStatus(status());
        });
        return widget;
    }

private:
    int status() const { return ActiveManager::getActiveStatus(activity_); }
    Value qualityOf(const Value&) const override { return 6; }
    bool isMarked(const Value&, int position) const override { return position == 1; }

    // The status is read anew from ActiveManager at each tap. Short of a claim, the first recharge
    // leads to its own goods and the relay to the general recharge panel.
    void onButton() override {
        if (status() == Active_CanGet) claim(rows_[1]);
        else if (activity_ == Activity_First) openRechargeGoods();
        else MyUtil::showRechargePanel();
    }

    // After the relay's reward it is enough to tell of the change. After the first recharge the
    // relay has to be triggered, and the recommendations are indexed anew before their state is
    // updated.
    void afterClaim(const Value&) override {
        ActiveManager::showActive(activity_, false);
        if (activity_ != Activity_First) return tellOfChange(activity_);
        FunManager::triggerByActivity(Activity_First2);
        TuijianManager::initIndex();
        TuijianManager::updateTuijianState();
    }
};
PANEL(Panel_firstrecharge);

// The welfare relay: three rewards, one a day.
class Panel_firstrecharge_fljl : public FirstRechargePage {
public:
    Node init(const Value& args) override {
        load("UI_firstrecharge_fljl.csb", Activity_First2);
        // A tab outside 1 to 3 falls back to the first day: 0 or 5 opens day 1.
        const int wanted = args["tab"].i();
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int day) { showDay(day); },
                        {.defaultIndex = wanted >= 1 && wanted <= kDays ? wanted : 1});
        on(EVENT_FIRST_RECHARGE_REFRESH, [this] { showDay(day_); });
        return widget;
    }

    void onOpen(const Value&) override {
        query([this](const Value& entries) { takeStatuses(entries); });
    }

    Value subject() const override { return day_; }

private:
    static constexpr int kDays = 3;

    static bool isAmong(const Value& itemId, std::initializer_list<const char*> ids) {
        return std::ranges::any_of(ids, [&](const char* id) { return itemId == id; });
    }

    // An empty Value leaves the item its own quality.
    Value qualityOf(const Value& itemId) const override {
        return isAmong(itemId, {"E0001029", "E0001020", "I4302028"}) ? Value(6) : Value();
    }

    // As not for sale.
    bool isMarked(const Value& itemId, int) const override {
        return isAmong(itemId, {"I4000003", "E0001026", "I4204002", "E3012005", "E3013005", "E3014005", "E3015005"});
    }

    Value statusOf(int day) const { return ActiveManager::getSubActiveStatus(activity_, rows_[day]["id"], true); }

    // Stores the statuses before it selects a tab, because showDay reads them back through
    // statusOf. The first claimable day is opened: with taken, claimable, not reached that is day
    // 2. If there is none, the present day stays.
    void takeStatuses(const Value& entries) {
        int firstClaimable = 0;
        for (int day = 1; day <= kDays && entries[day]; ++day) {
            const int status = entries[day]["status"].i();
            if (status == Active_CanGet && !firstClaimable) firstClaimable = day;
            ActiveManager::updateSubActiveStatus(activity_, entries[day]["id"], status, true);
        }
        tabs_.setSelected(firstClaimable ? firstClaimable : day_);
    }

    // Goes back from day 3 past the days that are not reached; with taken, claimable, not reached
    // it gives 2. It stops at 1 even if that day is not reached either.
    int lastReachedDay() const {
        int day = kDays;
        while (day > 1 && statusOf(day).i() == Active_NotGet) --day;
        return day;
    }

    void showDay(int day) {
        day_ = day;
        showRewards(rows_[day]);
        showArtOver(widget.get("img_day_ground"), formatText("img_bg_%d.png", {day}));
        showArtOver(widget.get("img_day"), formatText("img_tian_%d.png", {day}));
        showEffect("node_left", rows_[day]["effects"][1], day == 1 ? 1.5f : 1);

        // The order of the tests matters. Without the recharge the button offers it, whatever the
        // day's status; a missing status counts as taken. What is left has to wait: if day 1 is
        // the last one reached, day 2 is 1 away and says tomorrow, day 3 is 2 away and says the
        // day after.
        const Value status = statusOf(day);
        if (!ActiveManager::checkRechageFljl()) showFace("前往充值", "imgscene/qdhd_qwcz_btn.png", true);
        else if (!status || status == Active_HasGet) showTaken(true);
        else if (status == Active_CanGet) showFace("领取奖励", "imgscene/bg_hf_lqjl.png", true);
        else if (day - lastReachedDay() > 1) showFace("后天可领", "img_bg_9.png", false);
        else showFace("明日可领", "img_bg_5.png", false);
    }

    // Title and picture are changed together with the enabled state, so a day that was waiting
    // does not leave its disabled button to the next one.
    void showFace(const char* title, const char* picture, bool enabled) const {
        showButton(title);
        showArtOver(widget.get("img_face"), picture);
        MyUtil::setButtonEnable(widget.get("btn_get"), enabled);
    }

    // Does not look at the day's status: it relies on showDay having disabled the button for a day
    // that waits and hidden it for one that is taken.
    void onButton() override {
        if (ActiveManager::checkRechageFljl()) claim(rows_[day_]);
        else MyUtil::showRechargePanel();
    }

    // The claimed row is recorded first, so that the loop counts it. The activity goes off when
    // all three days are taken; a single one that is not leaves it on.
    void afterClaim(const Value& row) override {
        ActiveManager::updateSubActiveStatus(activity_, row["id"], Active_HasGet, true);
        for (int day = 1; day <= kDays; ++day)
            if (statusOf(day) != Active_HasGet) return;
        ActiveManager::showActive(activity_, false);
        tellOfChange(activity_);
    }

    Com_tab tabs_;
    int day_ = 1;
};
PANEL(Panel_firstrecharge_fljl);

// Its argument: {text, panel that closes with it}.
class Panel_go_active : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_go_active.csb"); }

    // Without an argument there is nothing to say, and the prompt closes at once. The handler
    // copies args, as the tap comes long after this call has returned; the panel to close is
    // optional.
    void onUpdate(const Value& args) override {
        if (!args) return close();
        showWords(widget.get("txt_content"), args["text"].str());
        widget.get("btn_go").onClick([this, args] {
            LayerManager::open("Panel_firstrecharge_f");
            if (args["panel"]) LayerManager::close(args["panel"].str());
            close();
        });
    }
};

static Value samplePrompt() { return Record{{"text", "<font color='#FF0000'>等级丹不足</font>，马上前往获得"}}; }
PANEL(Panel_go_active, .layerLv = 3, .shade = 1, .sample = samplePrompt);
