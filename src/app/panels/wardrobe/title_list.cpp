// The wardrobe's tab 5: titles, of which one is worn.
#include "app/AppUtil.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/wardrobe.h"
#include "app/panels/wardrobe/lists.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace Wardrobe {

namespace {

Value getTitleData() {
    List rows;
    for (const Value& row : GameConfigManager::gameTitle.rows().items())
        if (row["type"] == 1 || row["type"] == 5) rows.push(row);      // the others are not the player's to choose
    return rows;
}

// An owned title that runs out shows the time it has left; any other shows the duration from its
// configuration, or nothing if it has none.
std::string timeText(const Value& title) {
    if (title["timeType"] == 1 && kTitles.isTimed(title["id"]))
        return "剩余：" + AppUtil::formatTimer(kTitles.secondsLeft(title["id"]), AppUtil::kWholeDays);
    return title["titleTime"] ? "时效：" + title["titleTime"].str() : "";
}

}  // namespace

TitleList::TitleList(Node window, RefinePane& refinement)
    : LookList(window.get("list__0"), "lay_ch"), window_(window), refinement_(refinement) {}

void TitleList::show() {
    // The rows are built only once, so coming back to the tab keeps the list as it was.
    if (isFilled()) return;
    fill(ownedFirst(getTitleData(), kTitles));
    // The worn title is selected, which leads to choose() and fills the box. With no listed title
    // worn, nothing is selected, and the box has to be put into its empty state directly.
    const int worn = indexOf(net().getPlayerValue(Const::net_title));
    if (worn) list_.setSelected(worn).jumpToIndex(worn);
    else setTitleInfoData({});
}

void TitleList::drawRow(Node cell, const Value& title) {
    constexpr int kWear = 1, kTakeOff = 2;
    Value id = title["id"];
    const bool owned = bool(kTitles.owned(id));
    const bool worn = net().getPlayerValue(Const::net_title) == id;
    cell.get<Text>("txt_name").set(title["name"]);
    cell.get("txt_state").setVisible(!owned);
    showRefinement(cell, kTitles, id);
    // The tap asks for the opposite of what was worn when the cell was drawn: 2 for the worn
    // title, 1 for another. The cell must therefore be drawn again after a change, or the next tap
    // would repeat the old request.
    showTick(cell, title, owned, worn,
             [id, worn] { net().sendPbMsg(C_1222_IntStrMsg, {{"strValue", id}, {"intValue", worn ? kTakeOff : kWear}}); });
    showTitle(cell.get("img_chenghao"), title);
    // Only titles with viewType 2 are greyed while not owned; the others rely on txt_state alone.
    dim(cell.get("img_chenghao"), !owned && title["viewType"] == 2);
}

void TitleList::choose(const Value& title) {
    showTitle(window_.get("Node_title"), title);
    setTitleInfoData(title);
    // The title is not passed on: the pane asks its own subject callback what is selected.
    refinement_.followSelection();
}

void TitleList::setTitleInfoData(const Value& title) const {
    constexpr int kAttributeLines = 3;
    Node info = window_.get("item_0");
    info.get("txt_choose").setVisible(!title);
    info.get("lay_sz").setVisible(bool(title));
    // Leaving early keeps the old texts in place, which does no harm as lay_sz has just been
    // hidden.
    if (!title) return;
    info.get<Text>("txt_name").set(title["name"]);
    info.get<UIRichText>("txt_intro").setString(title["desc"]);
    const std::string time = timeText(title);
    info.get<Text>("txt_time_0").set(time).setVisible(!time.empty());
    for (int line = 1; line <= kAttributeLines; ++line) {
        // magicName and magicPar run in parallel from 1: entry 2 of the one names the value in
        // entry 2 of the other. A line without a name is hidden, not closed up.
        Value key = title["magicName"][line];
        Text name = info.get<Text>("txt_attr_" + std::to_string(line));
        Text value = info.get<Text>("txt_attr_now_" + std::to_string(line));
        name.setVisible(bool(key));
        value.setVisible(bool(key));
        if (!key) continue;
        name.set(GameConfigManager::getMagicNameById(key).str() + "：");
        value.set(guessedValueText(util::splitList(title["magicPar"][line].str(), ",")));
    }
}

}  // namespace Wardrobe
