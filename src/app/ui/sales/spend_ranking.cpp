/*
 * Fills the ranking from a copy of the places that the cell callback keeps. One flag for the whole
 * list picks which holder text shows; the choice between spent sum and condition is made per
 * place.
 */
#include "app/ui/sales/spend_ranking.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/Com_listView.h"
#include "core/format.h"

namespace {

constexpr size_t kPlacesToEnter = 3;
constexpr Color kHolderColor{255, 222, 120};

void showHolder(Text text, const std::string& holder) {
    text.set(holder.empty() ? "(虚位以待)" : net().getRealName(holder));
    text.setColor(holder.empty() ? Const::COLOR_RED : kHolderColor);
}

void showMedal(Node cell, int number) {
    static constexpr const char* kMedals[] = {"gold", "blue", "orange", "slate"};
    // Place 2 gives "emblem:blue 2 -". From place 4 on it is slate, and only the last digit is
    // passed, so 10 gives 0.
    cell.get<Image>("img_rank").load(formatText("emblem:%s %d -", {kMedals[std::min(number, 4) - 1], number % 10}));
}

}  // namespace

void showSpendRanking(Node list, std::vector<SpendPlace> places, double ownSpending) {
    // A list of two is measured by its second place. The check for an empty list comes first, as 0
    // - 1 would wrap around.
    bool ranked = !places.empty() && ownSpending >= places[std::min(places.size(), kPlacesToEnter) - 1].need;
    Com_listView(list, places.size(), [places, ranked, ownSpending](Node cell, const Value&, int number) {
        const SpendPlace& place = places[static_cast<size_t>(number - 1)];
        showMedal(cell, number);
        for (const char* name : {"txt_low", "txt_name"}) showHolder(cell.get<Text>(name), place.holder);
        cell.get("txt_low").setVisible(!ranked);
        cell.get("txt_name").setVisible(ranked);
        // With needs of 1000, 500 and 200 and 600 spent, place 1 shows its condition and place 2
        // the holder's sum.
        bool tellsSpending = !place.holder.empty() && (number > static_cast<int>(kPlacesToEnter) || ownSpending >= place.need);
        cell.get<Text>("txt_cost").set(tellsSpending ? formatText("已消费%s钻石", {place.spent}) : place.condition).setVisible(ranked);
        MyUtil::showItems(cell.get("list_reward"), place.rewards);
    });
}
