// The hub's two treasure bowls. The advanced one is offered from the day after the first was emptied.
#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/events/treasure_bowl_page.h"
#include "app/ui/window.h"

using namespace Const;

// Both bowls run on one page class and differ only in the goods, field names and status attribute
// they hand to it. A claim ends in afterClaim(): the first bowl stores the start time of the
// advanced one there, and then the shared step marks the bowl as empty if need be and announces
// the change.
class HubBowlPage : public TreasureBowlPage {
public:
    HubBowlPage(int type, BowlOptions options) : TreasureBowlPage(std::move(options)), type_(type) {}

    Node init(const Value& args) override {
        TreasureBowlPage::init(args).get<Text>("txt_offer").set(LangConst["sylb_title"][type_]);
        return widget;
    }

protected:
    void afterClaim() override {
        // Marked before the event goes out, so that whoever redraws on it already finds the bowl
        // empty.
        if (countDays(Active_CanGet) == 0) net().setRechargeBowlEmpty();
        net().dispatchEvent(EVENT_RECHARGE_OPEN);
        RedNodeManager::checkVipRed();
    }

private:
    const int type_;
};

class Panel_hd_sclb_jbp : public HubBowlPage {
public:
    Panel_hd_sclb_jbp() : HubBowlPage(recharge_jbp, {"UI_hd_sclb_jbp.csb", "goodId", "hdId", "res", attr_sclb_jbp_status}) {}

private:
    void afterClaim() override {
        if (isAllClaimed()) {
            const double now = net().getServerTimeSecond();
            // The seconds left until midnight are added to now: with 3600 left, the start is one
            // hour ahead, at the turn of the day.
            UserConfig::setConf("gjjbpStartTime", now + AppUtil::getZeroDownTime(now));
            UserConfig::save();
        }
        HubBowlPage::afterClaim();
    }
};
PAGE(Panel_hd_sclb_jbp);

class Panel_hd_sclb_gjjbp : public HubBowlPage {
public:
    Panel_hd_sclb_gjjbp() : HubBowlPage(recharge_gjjbp, {"UI_hd_sclb_jbp.csb", "gjGoodId", "gjHdId", "gjRes", attr_sclb_gjjbp_status}) {}
};
PAGE(Panel_hd_sclb_gjjbp);
