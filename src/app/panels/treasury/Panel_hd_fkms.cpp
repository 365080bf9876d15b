// A page of the flash sale, which runs for the server's day.
#include "app/ui/events/event_lines.h"
#include "app/ui/sales/threshold_shop.h"
#include "app/ui/window.h"

class Panel_hd_fkms : public FlashShop {
public:
    Panel_hd_fkms() : FlashShop(Const::Activity_Fkms) {}

    Node init(const Value&) override {
        build("UI_hd_fkms.csb");
        widget.get<UIRichText>("txt_desc").setString(LangConst("pc_hdfkms"));
        EventLines::showRechargeLink(widget.get("txt_go"));
        return widget;
    }

    // The goods of the former tab go at once: they must not be bought under the name of this one.
    void onUpdate(const Value& args) override {
        index_ = args["tab"] ? args["tab"].i() : 1;
        widget.get("list").setVisible(false);
        query();
    }

private:
    void showTime(const Value&) override { EventLines::showToday(widget.get("txt_time")); }
    void showNeed(double diamonds) const override { widget.get<UIRichText>("txt_cost").setString(LangConst("txt_hd_fkms1", diamonds)); }

    void updateUI() override {
        widget.get("list").setVisible(true);
        FlashShop::updateUI();
    }
};
PANEL(Panel_hd_fkms);
