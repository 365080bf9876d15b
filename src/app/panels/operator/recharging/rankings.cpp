// Who has spent, and who has recharged, the most during the event. Nothing is claimed here.
#include <cctype>

#include "app/myutil/full_name.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/sales/spend_ranking.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

namespace {

class Panel_qdhd_xfph : public OperatorPage {
public:
    Panel_qdhd_xfph() : OperatorPage({.layout = "UI_qdhd_xfph.csb", .title = "消费排行"}) {}

private:
    // A place's least amount stands only in its words.
    static double digitsOf(std::string text) {
        // Every digit is kept and joined, so "满5000" gives 5000, but "1-500" would give 1500: the
        // words may hold one number only. The parameter is unsigned because the bytes of Chinese
        // text may be negative as char, which isdigit() does not allow.
        std::erase_if(text, [](unsigned char letter) { return !std::isdigit(letter); });
        return numberOf(text);
    }

    void draw() override {
        std::vector<SpendPlace> places;
        for (const EventPageRow& row : rows().items()) {
            const std::string condition = row["conditoDesc"].str();
            // The braces fill SpendPlace by position, so the order here must follow its fields.
            places.push_back({digitsOf(condition), condition, row["spare2"].str(), row["spare3"], row["rewards"]});
        }
        // The player's own amount is read from the first row, whatever place they hold.
        const double own = row(1)["counter"].num();
        widget.get<Text>("txt_cost").set(own);
        // Comes after the amount is set, as its text changes the width to be arranged.
        Layout::arrange(widget.get("lay_sums"));
        showSpendRanking(widget.get("list"), std::move(places), own);
    }
};
PAGE(Panel_qdhd_xfph, .sample = sampleTab(15));

// A place may have several holders: "spare2" has their names and "spare3" their amounts.
class Panel_qjcj_czph : public OperatorPage {
public:
    Panel_qjcj_czph() : OperatorPage({.layout = "UI_qjcj_czph.csb", .title = "充值排行"}) {}

private:
    void draw() override {
        showRows("list", rows(), [this](Node cell, const EventPageRow& row, int place) {
            // The second part of the last row's "para" is the least amount that enters the
            // ranking. The condition of a place stays hidden until the row's counter reaches it.
            const double entryAmount = paraOf(lastRow())[2].num();
            MyUtil::loadTextureToVirutalSize(cell.get("img_rank"), formatText("qjcj_rank_%d.png", {place}), true);
            Node condition = cell.get("txt_desc").setVisible(row["counter"].num() >= entryAmount);
            showWords(condition, row["conditoDesc"].str());
            MyUtil::showItems(cell.get("list_reward"), row["rewards"]);
            // Names and amounts are split by different rules, then paired by position: the second
            // name goes with the second amount. Both lists must therefore keep their order.
            showHolders(cell, splitAroundNames(row["spare2"]), util::splitList(row["spare3"], ","));
        });
    }

    static void showHolders(Node cell, const Value& names, const Value& amounts) {
        // A place without holders shows this text where the list would be.
        cell.get("txt_low").setVisible(names.empty());
        // The amounts are copied into the function, so it does not depend on this call's arguments
        // if a line is drawn later.
        Com_listView(cell.get("log_list").setVisible(!names.empty()), names, [amounts](Node line, const Value& name, int position) {
            const std::string amount = numberText(amounts[position].num()) + LangConst("common_diamond");
            showWords(line.get("txt_holder"), MyUtil::shownName(name) + ":" + amount);
        });
    }
};
PAGE(Panel_qjcj_czph, .sample = sampleTab(68));

}  // namespace
