// The three titles of a pet's power, rented one by one or as a bundle, whose price falls by what single ones have cost.
#include <algorithm>
#include <cmath>

#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/costs.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using namespace Const;

// Sorts the sub rows into single titles and one bundle when the page is built, then works out
// every status and price afresh on each draw. Both kinds of offer go through the same rent(),
// whose callback also marks the single titles as taken when the bundle was rented, so that the
// next draw shows them all as rented.
class Panel_opensvr_shenli : public ActivityPage {
public:
    Panel_opensvr_shenli() : ActivityPage({.layout = "UI_opensvr_shenli.csb", .asks = Asks::Once}) {}

private:
    void build() override {
        constexpr int kFirstTitleEffect = 440017;
        for (const Value& row : subRows().items()) {
            // A row with an "index" is a single title, and that index also picks its card and its
            // effect. The first row without one becomes the bundle, and further ones of that kind
            // are passed over.
            if (row["index"]) titles_.push(row);
            else if (!bundle_) bundle_ = row;
        }
        for (const Value& title : titles_.items()) {
            Node card = cardOf(title);
            MyUtil::showBinEffect(kFirstTitleEffect + title["index"].i(), card.get("spr"));
            card.get<Text>("txt_name").set(title["desc"]);
            card.get("btn_zulin").onClick([this, title] { rent(title); });
        }
        widget.get<UIRichText>("txt_price_all").setString(LangConst("txt_kfhd_cwsl1", bundle_["completeConditionPar"][2]));
        widget.get("btn_zulin_all").onClick([this] { rent(bundle_); });
        double seconds = std::max(0.0, std::floor(ActiveManager::leftTimeOf(row()) / 1000));
        MyUtil::showCountDown(widget.get("txt_timevalue"), seconds, AppUtil::kDaysInWords);
        draw();
    }

    void draw() override {
        // Starts at the full price of the bundle and loses the price of each title already rented.
        // With a bundle at 100 and titles at 40, two rented ones leave 100 - 40 - 40 = 20.
        double rest = priceOf(bundle_);
        int rented = 0;
        for (const Value& title : titles_.items()) {
            if (!isRented(title)) continue;
            rest -= priceOf(title);
            ++rented;
        }
        bool bundleOpen = !isRented(bundle_) && rest > 0;
        MyUtil::setButtonEnable(widget.get("btn_zulin_all"), bundleOpen);
        widget.get<Text>("txt_price").set(LangConst("txt_kfhd_cwsl2", bundleOpen ? rest : 0));

        for (const Value& title : titles_.items()) {
            // The last title still missing costs what is left of the bundle, not its own price: 20
            // instead of 40 in the example above.
            bool completesBundle = rented >= 2 && !isRented(title);
            double price = completesBundle ? rest : priceOf(title);
            tintWhile(cardOf(title).get<Text>("txt_goldvalue").set(price), [price] { return hasDiamonds(price); });
            Button button = cardOf(title).get<Button>("btn_zulin");
            MyUtil::setButtonEnable(button.setTitle(isRented(title) ? "已租赁" : "租赁"), !isRented(title));
        }
    }

    void rent(const Value& offer) {
        claim(offer["id"], {.store = [this, offer] {
            // The bundle includes the single titles, whose statuses are separate entries. Without
            // this loop their buttons would still offer them.
            if (offer == bundle_)
                for (const Value& title : titles_.items())
                    ActiveManager::updateSubActiveStatus(activityId(), title["id"], Active_HasGet, true);
            net().dispatchEvent(EVENT_JINRITUIJIAN_CWSL_CHANGE);
        }});
    }

    bool isRented(const Value& offer) const { return statusOf(offer["id"]) == Active_HasGet; }
    static double priceOf(const Value& offer) { return offer["completeConditionPar"][1].num(); }
    Node cardOf(const Value& title) const { return widget.get("pettitle" + title["index"].str()); }

    List titles_;
    Value bundle_;
};
PAGE(Panel_opensvr_shenli);
