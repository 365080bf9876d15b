// The calendar of an event's parts. A row's "conditoDesc" is "12-25,12-31^title^target"; the target is a tab or a link.
#include <cmath>

#include "app/myutil/commands.h"
#include "app/panels/operator/operator_page.h"
#include "app/util.h"

namespace {

class Panel_qjcj_ssml : public OperatorPage {
public:
    Panel_qjcj_ssml() : OperatorPage({.layout = "UI_qjcj_ssml.csb", .title = "活动日历", .header = Header::Own}) {}

private:
    enum class Phase { ToCome, Running, Ended };

    void draw() override {
        constexpr int kOnTop = 4;
        auto render = [this](Node cell, const EventPageRow& row, int place) { drawEntry(cell, row, place); };
        showRows("list_top", rows(1, kOnTop), render);
        showRows("list_bottom", rows(kOnTop + 1, static_cast<int>(rows().size())), render);
    }

    void drawEntry(Node cell, const EventPageRow& row, int place) {
        // For "12-25,12-31^title^target" part 1 is the dates, part 2 the title and part 3 the
        // target.
        const Value parts = util::splitList(row["conditoDesc"], "^");
        const Value dates = util::splitList(parts[1], ",");
        // An entry with a single date begins and ends on that day, so "12-25" runs from its first
        // second to its last.
        const Phase phase = phaseOf(dates[1].str(), (dates[2] ? dates[2] : dates[1]).str());
        MyUtil::loadTextureToVirutalSize(cell.get("img_face"), formatText("qjcj_ssml_%d.png", {place}), true);
        cell.get<Text>("txt_title").set(parts[2].str());
        cell.get<Text>("txt_dates").set(dateText(dates[1]) + (dates[2] ? "-" + dateText(dates[2]) : ""));
        cell.get("img_light").setVisible(phase == Phase::Running);
        MyUtil::setAllGray(cell, phase == Phase::Ended);
        // The phase is the one found at drawing and stays until the next draw. An entry to come
        // answers with a message, a running one follows its target, and an ended one does nothing.
        cell.setTouchable(true).onClick([this, phase, target = parts[3]] {
            if (phase == Phase::ToCome) net().showError("e_60001");
            else if (phase == Phase::Running) follow(target);
        });
    }

    static std::string dateText(const Value& date) {
        const Value numbers = util::splitList(date, "-");
        return ActiveLangConst("txt_qjcj_2", numbers[1].i(), numbers[2].i());
    }

    // Dates have no year. A window whose last day lies before its first spans New Year; outside it, the nearer end decides.
    static Phase phaseOf(const std::string& firstDay, const std::string& lastDay) {
        enum { kFirstSecond = 1, kLastSecond };
        const double start = MyUtil::getTimeByFormat(kFirstSecond, firstDay).num();
        const double end = MyUtil::getTimeByFormat(kLastSecond, lastDay).num();
        // Fractions are cut off so that the last second of the last day still counts as running.
        const double now = std::floor(net().getServerTimeSecond());
        if (end >= start) {
            if (now > end) return Phase::Ended;
            return now >= start ? Phase::Running : Phase::ToCome;
        }
        // For 12-25 to 01-05 the end lies before the start. On 28 December now is past the start,
        // on 2 January it is before the end, and both are running. On 10 January the end is
        // nearer, so it has ended; on 1 December the start is nearer, so it is to come.
        if (now >= start || now <= end) return Phase::Running;
        return now - end < start - now ? Phase::Ended : Phase::ToCome;
    }

    void follow(const Value& target) const {
        const Value link = util::splitList(target, ",");
        // A target without a comma is a tab; otherwise its first two parts are passed on as a
        // link.
        if (link.size() == 1) return goToTab(target);
        MyUtil::clickTaskAction(List{link[1], link[2]});
    }
};
PAGE(Panel_qjcj_ssml, .sample = sampleTab(64));

}  // namespace
