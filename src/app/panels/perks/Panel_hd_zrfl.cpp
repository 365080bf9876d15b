// The Sunday welfare: activated on Monday, it has a task and a reward for each day. A day that was missed can be bought.
#include "app/AppUtil.h"
#include "app/manager/config/activity.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;
using namespace GameConfigManager;

class Panel_hd_zrfl : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_zhourifuli.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/zhourifuli_bj.png", true);
        MyUtil::bindHelp(widget.get("btn_wenhao"), "zrfl");
        widget.get("btn_go").onClick([this] { send(C_2103_NULL, {}); });
        widget.get<UIRichText>("txt_desc").setString(LangConst("txt_hd_zrfl1", constant("gold")));
        widget.get("lay_activate").get<Text>("txt_cost").set(LangConst("txt_hd_zrfl2", constant("cum")));
        list_ = Com_listView(widget.get("list_hd"), Value::list(), {.hideTailItem = true}, [this](Node cell, const Value& day, int number) {
            showDay(cell, day, number);
        });
        on(EVENT_ACTIVE_ZHOURIFULI, [this](const Value& event) { dealMsg2101(event["msg"]); });
        return widget;
    }

    void onOpen(const Value&) override {
        updateUI();
        net().sendPbMsg(C_2101_NULL);
    }

private:
    static constexpr int kDays = 7;

    static Value constant(const char* key) { return getGameSWTConstByKey(key)["value"]; }
    static bool isActivated() { return net().sundayWelfare.i() > 0; }

    // From Monday on, in the form of the server's entries. The table counts its days from Sunday.
    static Value daysOfTable() {
        const List days;
        for (int number = 1; number <= kDays; ++number) {
            const Value row = getGSWTByDay(number % kDays + 1);
            const Value reward = util::splitList(row["rewardPars"], ",");
            days.push({{"strValue", row["taskid"]}, {"intValue", Active_NotGet}, {"strValue2", reward[1]}, {"intValue2", reward[2].num()}});
        }
        return days;
    }

    void dealMsg2101(const Value& state) {
        days_ = daysOfTable();
        for (const Value& day : state["list"].items())
            if (const Value row = getGSWTById(day["strValue"])) days_.set(row["index"].i() + 1, day);
        updateUI();
    }

    void updateUI() const {
        widget.get("lay_activate").setVisible(!isActivated());
        widget.get("img_activated").setVisible(isActivated());
        updateList();
    }

    void updateList() const { list_.setData(days_); }

    void showDay(Node cell, const Value& day, int number) {
        static constexpr const char* kNames[kDays] = {"周一", "周二", "周三", "周四", "周五", "周六", "周日"};
        constexpr float kTaskSize = 18, kSecretSize = 28;
        constexpr Color kTaskColor{230, 212, 189}, kDoneColor{170, 170, 170};
        const bool isToday = number == today_;
        const int status = day["intValue"].i();
        const bool claimed = status == Active_HasGet;
        const bool missed = isActivated() && status == Active_NotGet && number < today_;

        if (isToday) showArtOr(cell.get("img_bg"), "zhourifuli_jh.png", "cell.selected");
        else showArtOr(cell.get("img_bg"), "zhourifuli_wjh.png", "cell");
        showWordedArt(cell.get("img_day"), "zhourifuli_" + std::to_string(number) + ".png", kNames[number - 1]);
        MyUtil::setItemInfo(cell.get("img_icon"), {.id = day["strValue2"], .count = day["intValue2"], .is_bind = true});
        const Text condition = cell.get<Text>("txt_con");
        condition.set(isToday ? getGSWTById(day["strValue"])["desc"].str() : "?\n?\n?").setFontSize(isToday ? kTaskSize : kSecretSize);
        condition.setColor(claimed ? kDoneColor : kTaskColor);
        for (const char* part : {"img_bg", "img_day", "img_icon", "img_received"}) cell.get(part).setGray(claimed);
        cell.get("img_received").setVisible(claimed);
        cell.get<Text>("txt_cost").set(util::splitList(constant("cost"), ",")[number].str() + LangConst("common_diamond")).setVisible(missed);

        const Button button = cell.get<Button>("btn_get").setTitle(LangConst(missed ? Key("txt_hd_zrfl3") : Key("txt_hd_zrfl4")));
        button.onClick([this, task = day["strValue"]] { send(C_2102_IdMsg, {{"strValue", task}}); }).setVisible(!claimed);
        MyUtil::setButtonEnable(button, missed || (isActivated() && status == Active_CanGet));
    }

    // The new rows also set the entry's dot, so they are asked for whether or not the window is still open.
    void send(int request, const Value& body) {
        ask(request, body, {.store = [this] {
            net().setSundayWelfareTaken();
            ask(C_2101_NULL, {});
        }});
    }

    const int today_ = AppUtil::getWeek(net().getServerTimeSecond());
    Value days_ = daysOfTable();
    Com_listView list_;
};
PANEL(Panel_hd_zrfl);
