// The treasure bowl of a new server. It is sold until midnight, and stays for those who have bought it.
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/events/treasure_bowl_page.h"
#include "app/ui/window.h"

using namespace Const;

// Adds the sale and its end to the shared bowl page, by status. Below 0 the activity and the page
// are closed; at 0 the parts of the sale show, with a countdown that closes the page at midnight;
// above 0 they are hidden, and a timer asks the server again when the next target is due.
class Panel_hd_kfjbp : public TreasureBowlPage {
public:
    Panel_hd_kfjbp() : TreasureBowlPage({"UI_hd_kfjbp.csb", "zcjbGoodId", "zcjbHdId", "zcjbRes", attr_kfjbp_status}) {}

private:
    void updateTouziStatus() override {
        TreasureBowlPage::updateTouziStatus();
        if (status() < 0) {
            FunManager::closeByActivity(Activity_kf_jbp);
            return close();
        }
        const bool forSale = status() == 0;
        for (const char* part : {"btn_touzi", "txt_tips", "Image_11_0", "txt_cost", "txt_time_tips"}) widget.get(part).setVisible(forSale);
        const Node sale = widget.get("txt_time_tips");
        if (forSale) return EventLines::countToMidnight(sale, EventLines::labelled(ActiveLangConst("txt_lyhd_3")), [this] { close(); });
        MyUtil::stopCountDown(sale);

        // The old timer is stopped first, so repeated updates leave one at most. With 30 seconds
        // left it asks after 31, when the target has surely passed.
        widget.stopTimer(targetTimer_);
        if (const double left = secondsToTarget(); left > 0) targetTimer_ = widget.after(left + 1, [this] { query(); });
    }

    void afterClaim() override {
        // Told when no day is left to claim, and before the dot is checked.
        if (countDays(Active_CanGet) == 0) net().setOpeningBowlEmpty();
        RedNodeManager::checkKfjbpRed();
    }

    int targetTimer_ = 0;
};
PANEL(Panel_hd_kfjbp);
