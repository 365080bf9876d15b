// Counts down to the day on which cross-server play opens.
//
// {openDay} takes the place of that day, for pictures: in the practice game it has long come.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "core/clock.h"

class Panel_pre_show : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kf_yugao.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_kf_pre.png", true);
        widget.get("btn_know").onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        // The argument wins over the configuration, where the second piece of the opening
        // condition is used as the day. Either way the day is counted like getSvrOpenDay(), so the
        // two can be subtracted.
        openDay_ = (args["openDay"] ? args["openDay"] : FunManager::getOpenByDataId(SystemId::kCrossServer)["par"][1]).i();
        // The timer first fires after a second, hence the direct call that follows.
        widget.every(1, [this](double) { showTimeLeft(); });
        showTimeLeft();
    }

private:
    void showTimeLeft() {
        int days = openDay_ - game::getSvrOpenDay();
        if (days <= 0) {
            show(0, 0, 0);
            return close();
        }
        Clock::Date now = Clock::localDate(Value(net().getServerTimeSecond()).i64());
        // The count runs to the midnight at which the day begins. Three days ahead at 21:15, it
        // shows 2 days, 2 hours and 44 minutes; the running minute is not counted.
        int hours = 23 - now.hour;
        int minutes = 59 - now.minute;
        // At 23:59 on the eve all three numbers would be 0 although the day has not come, so the
        // minute stays at 1.
        bool isLastMinute = days == 1 && hours == 0 && minutes == 0;
        show(days - 1, hours, isLastMinute ? 1 : minutes);
    }

    void show(int days, int hours, int minutes) const {
        widget.get<Text>("txt_day").set(Value(days));
        widget.get<Text>("txt_hour").set(Value(hours));
        widget.get<Text>("txt_minute").set(Value(minutes));
    }

    int openDay_ = 0;
};

static Value sample() { return {{"openDay", game::getSvrOpenDay() + 3}}; }
PANEL(Panel_pre_show, .layerLv = 3, .shade = 1, .sample = sample);
