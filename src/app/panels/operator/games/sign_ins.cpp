// The sign-in pages of the celebrations.
#include "app/panels/operator/sign_in.h"
#include "app/ui/art/worded_art.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// Nothing but layout and title is set here; the behaviour is that of SignInGridPage.
class Panel_qdhd_qfqd : public SignInGridPage {
public:
    Panel_qdhd_qfqd() : SignInGridPage({.layout = "UI_qdhd_qfqd.csb", .title = "庆典签到"}) {}
};
PAGE(Panel_qdhd_qfqd, .sample = sampleTab(10));

// The days as tabs. The last three rows are no days: they exchange what signing gives, "item,count" in their "para".
class Panel_qjcj_dlzf : public SignInPage {
public:
    Panel_qjcj_dlzf() : SignInPage({.layout = "UI_qjcj_dlzf.csb", .title = "登录祝福"}) {}

private:
    static constexpr int kExchanges = 3;

    // New content puts the choice back on the first day, so day_ cannot point past the end of a
    // list that became shorter.
    void onContent() override {
        SignInPage::onContent();
        day_ = 1;
    }

    void draw() override {
        const int all = static_cast<int>(rows().size());
        // The split counts from the end: of ten rows, 1 to 7 are days and 8 to 10 are exchanges.
        const Value days = rows(1, all - kExchanges);
        showInnerTabs("list_type", days, day_, [](Node cell, const EventPageRow& day, int number) {
            showWordedArt(cell.get("img_wk"), formatText("qjcj_week_%d.png", {number}), formatText("第%d天", {number}));
            cell.get("img_bq").setVisible(day["status"] == kMissed);
            cell.get("img_red").setVisible(day["status"] == Active_CanGet);
        });
        updateTab(days[day_]);
        // The lower bound matters with fewer than three rows: two would give 2 - 3 + 1 = 0, but
        // positions start at 1.
        showRows("list", rows(std::max(1, all - kExchanges + 1), all),
                 [this](Node cell, const EventPageRow& row, int number) { drawExchange(cell, row, number); });
    }

    void updateTab(const EventPageRow& day) {
        // Without a chosen day the whole area is hidden.
        Node place = widget.get("lay_day").setVisible(bool(day));
        MyUtil::showItems(place.get("list_qd_reward"), day["rewards"]);
        showDay(place, day, TabDot::Stays);
    }

    void drawExchange(Node cell, const EventPageRow& row, int number) {
        const CostLine::Item cost = CostLine::of(row["para"]);
        const bool held = inBag(cost.id) >= cost.need.num();
        MyUtil::loadTextureToVirutalSize(cell.get("img_rank"), formatText("qjcj_reward_%d.png", {number}), true);
        // The status depends on the exchange limit alone. If the cost is 5 and the bag holds 4,
        // the row is still drawn as claimable, and just the colour in the title shows the
        // shortage. "conditoDesc" is a format text that takes this colour as its argument. After
        // an exchange the first day is chosen again.
        ClaimRow(cell).show(
            {.status = isUsedUp(row) ? Active_HasGet : Active_CanGet,
             .title = formatText(row["conditoDesc"].str(), {metColor(held)}),
             .rewards = row["rewards"],
             .claim = [this, row] { claim(row, {.then = Then::CountsUp, .store = [this] { day_ = 1; }}); },
             .claimTitle = "兑换",
             .redDot = false});
    }

    int day_ = 1;
};
PAGE(Panel_qjcj_dlzf, .sample = sampleTab(63));

}  // namespace
