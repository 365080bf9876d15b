/*
 * Shows the prizes of row 1 in two groups and opens the hunt, with a "type" if the description
 * names one.
 */
#include "app/panels/operator/hunt_showcase.h"

#include "app/ui/draws/prizes.h"

void HuntShowcasePage::build() {
    widget.get<Button>("btn_get").onClick([this] {
        constexpr int kKind = 4;
        const Value args = Record{};
        if (descPart(kKind)) args.set("type", descPart(kKind).i());
        leaveFor("Panel_xunbao_base", args);
    });
}

// Of exactly eight prizes the first two are the great ones.
void HuntShowcasePage::draw() {
    constexpr size_t kWithGreatPrizes = 8;
    constexpr int kGreatPrizes = 2;
    constexpr int kInALine = 7;
    const Value prizes = row(1)["rewards"];
    if (prizes.empty()) net().showErrTxt("活动入口已关闭");

    const Value great = List{};
    const Value others = List{};
    // The server's order decides: eight prizes split into two and six, while seven or nine all go
    // to the lower list.
    for (const Value& prize : prizes.items())
        (prizes.size() == kWithGreatPrizes && great.size() < kGreatPrizes ? great : others).push(prize);
    showPrizeLines(widget.get("Panel_itemlist_top"), great, kGreatPrizes);
    showPrizeLines(widget.get("Panel_itemlist"), others, kInALine);
}
