// The wardrobe's tabs 1 to 4: the fashions of one slot, owned or not, to be tried on.
#include "app/AppUtil.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/wardrobe.h"
#include "app/panels/wardrobe/lists.h"
#include "app/ui/window.h"

namespace Wardrobe {

namespace {

constexpr size_t kLeastEntries = 8;
// Also the number of txt_attr_ and txt_attr_now_ labels that a cell must have.
constexpr int kAttributeLines = 3;

Value getFashionData(int slot) {
    // Slots run from 1 to 4 and are ordered differently from FashionType: slot 2 is the weapon,
    // which is type 2, but slot 3 is the footprint, type 1. A slot outside that range would read
    // past the array.
    constexpr FashionType kTypeOfSlot[] = {kCloth, kWeapon, kFootprint, kWing};
    List rows;
    for (const Value& row : GameConfigManager::getFashionByType(kTypeOfSlot[slot - 1]).items()) {
        // A row marked hide stays in the list until it is owned, and then drops out.
        const bool hidden = row["hide"] && kFashions.owned(row["id"]);
        if (row["isHuanXingShow"].i() == 0 && !hidden) rows.push(row);
    }
    return rows;
}

void openTip(const Value& id) {
    Value time;
    // Three cases for the tip: the seconds left of a timed fashion, -1 for one owned for good, and
    // no value for one not owned.
    if (kFashions.owned(id)) time = kFashions.isTimed(id) ? kFashions.secondsLeft(id) : -1;
    LayerManager::open("Panel_fashion_tips", {{"itemId", id}, {"validTime", time}});
}

void showTime(Node cell, const Value& id, bool owned) {
    // Without an entry of the player's there is no expiry, so an unowned fashion shows the fixed
    // text, in grey.
    const bool timed = kFashions.isTimed(id);
    cell.get("txt_limit").setVisible(timed);
    Text time = cell.get<Text>("txt_time");
    time.set(timed ? AppUtil::formatTimer(kFashions.secondsLeft(id), AppUtil::kLargestUnit) : LangConst("fashion_time"));
    MyUtil::setGray(time, !owned);
}

void showAttributes(Node cell, const Value& fashion, bool owned) {
    std::vector<Attribute> attributes = attributesOf(fashion, kAttributeLines);
    // Only the first attribute is asked for a buff. If it names one, the list is cleared, which
    // hides all the lines, and the buff's name takes the place of desc1.
    Value buff = attributes.empty() ? Value() : attributes[0].buffWord();
    if (buff) attributes.clear();
    for (size_t line = 1; line <= kAttributeLines; ++line) {
        Text name = cell.get<Text>("txt_attr_" + std::to_string(line));
        Text value = cell.get<Text>("txt_attr_now_" + std::to_string(line));
        for (const Text& text : {name, value}) MyUtil::setGray(text.setVisible(line <= attributes.size()), !owned);
        // Needed before the access below: with two attributes the third line is hidden above and
        // skipped here, as attributes[2] does not exist.
        if (line > attributes.size()) continue;
        const auto& [key, values] = attributes[line - 1];
        name.set(GameConfigManager::getMagicNameById(key).str() + "：");
        value.set(MyUtil::getMagicValueTxt(key, values));
    }
    const std::string note = buff ? formatText("<font color='#FF0000'>%s!</font>", {buff["name"]}) : fashion["desc1"].str();
    cell.get<UIRichText>("txt_desc").setString(note).setVisible(!note.empty());
}

}  // namespace

FashionList::FashionList(Node window, Fitting& fitting, RefinePane& refinement)
    : LookList(window.get("list_"), "lay_sz"), fitting_(fitting), refinement_(refinement) {}

void FashionList::show(int slot) {
    // Set before the list is filled, since choose() goes by it to know which slot to dress.
    slot_ = slot;
    fill(ownedFirst(getFashionData(slot), kFashions), kLeastEntries);
    setSelectedByFashionId(fitting_.idAt(slot));
}

void FashionList::setSelectedByFashionId(const std::string& id) {
    if (id == selectedId()) return;                // a slot was merely drawn again
    // 0 means that the id is not in the list, as with an empty slot; the selection is then cleared
    // and the list stays where it is.
    const int index = indexOf(id);
    list_.markSelected(index);
    if (index) list_.jumpToIndex(index);
    refinement_.followSelection();
}

void FashionList::drawRow(Node cell, const Value& fashion) {
    Value id = fashion["id"];
    const bool owned = bool(kFashions.owned(id));
    // The click keeps its own copy of id, because it runs long after drawRow() has returned.
    const MyUtil::ItemInfo icon{.id = fashion["itemid"], .is_bind = 0, .showEffect = owned, .clickCall = [id] { openTip(id); }};
    MyUtil::setItemInfo(cell.get("img_item"), icon).setGray(!owned);
    cell.get<Text>("txt_name").set(fashion["showName"]).setColor(MyUtil::getItemQualityColor4b(fashion["itemid"]));
    showTime(cell, id, owned);
    showRefinement(cell, kFashions, id);
    showAttributes(cell, fashion, owned);
}

void FashionList::choose(const Value& fashion) {
    // A suit hides weapon, footprint and wing, so these are refused while one is tried on. The row
    // stays selected all the same, and the refinement pane follows it.
    if (slot_ != Fitting::Cloth && fitting_.showsSuit()) net().showError("e_fashioncannotequip");
    else fitting_.tryOn(slot_, fashion["id"].str());
    refinement_.followSelection();
}

}  // namespace Wardrobe
