/*
 * Runs a page of seven worn pieces, numbered from 0. Handlers are set once in init(); after that,
 * opening the page or any change of items redraws slots, skill and attributes together through
 * updateSetAll(). The worn container is read afresh each time, so the page keeps no copy that
 * could grow stale. Subclasses supply the row of a whole set and the answers to taps on an empty
 * slot and on the lock.
 */
#include "app/ui/gear/piece_set_page.h"

#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/skills.h"
#include "app/myutil/costs.h"
#include "app/ui/attributes/attribute_sum.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"

constexpr int kPlaces = 7;

void wearFromBag(const Value& item, int container) {
    // The bag is searched again at the tap on the plus sign, and by then may hold nothing that
    // fits.
    if (!item) return;
    net().sendPbMsg(
        C_304_Int3StrMsg,
        {{"intValue", ItemConst::packgeIndex}, {"intValue2", item["currentIndexY"]}, {"intValue3", container}, {"strValue", item["realId"]}});
}

Node PieceSetPage::init(const Value&) {
    widget = LayerManager::LoadWidget(shape_.layout);
    MyUtil::downAndLoadTexture(widget.get("left_bg"), shape_.background, true);
    MyUtil::bindHelp(widget.get("btn_help"), shape_.help);
    widget.get("img_weijihuo").onClick([this] { explainLock(); });
    for (int place = 0; place < kPlaces; ++place) {
        // Three targets share one slot: the empty slot itself, the plus sign for wearing the best
        // piece, and the icon of a worn one. updateEquip() decides which of them can be tapped.
        slotAt(place).onClick([this] { TipsCallBack(); });
        slotAt(place).get("img_add").onClick([this, place] { WearCallBack(place); });
        slotAt(place).get("img_icon").onClick([this, place] { handleEquipClicked(place); });
    }
    on(EVENT_ITEM_CHANGE, [this] { updateSetAll(); });
    return widget;
}

Value PieceSetPage::wornAt(int place) const { return net().getItemInfo(shape_.container, place); }

Value PieceSetPage::getEquipMinLvTb() const {
    // The weakest piece decides: six pieces of level 5 and one of level 3 give the row of level 3.
    int lowest = levelWornAt(shape_.container, 0);
    for (int place = 1; place < kPlaces; ++place) lowest = std::min(lowest, levelWornAt(shape_.container, place));
    return rowOf(lowest);
}

Value PieceSetPage::getMaxEquip(int place) const {
    // A piece must belong to this very place and also be allowed into this container.
    return bestInBag([place, fits = alsoGoesInto(shape_.container)](const Value& item, const Value& row) {
        return row["place"] == place && fits(item, row);
    });
}

void PieceSetPage::updateSetAll() const {
    for (int place = 0; place < kPlaces; ++place) updateEquip(place);
    updateSkill();
    updateAttr();
}

void PieceSetPage::updateEquip(int place) const {
    Image slot = slotAt(place).as<Image>();
    Value id = wornAt(place)["id"];
    // If the slot's picture cannot be loaded, the general "item" picture takes its place.
    if (!slot.load(id ? shape_.wornPicture : shape_.emptyPicture).loaded()) slot.load("item");
    // A filled slot gives up its own taps, so TipsCallBack() answers for empty ones only.
    slot.setTouchable(!id);
    // The plus sign promises something to wear, so it needs both an empty slot and a fitting piece
    // in the bag.
    slot.get("img_add").setVisible(!id && getMaxEquip(place));
    Image icon = slot.get<Image>("img_icon");
    icon.setVisible(bool(id));
    if (id) icon.load(ItemConst::getItemIconPath(id));
    slot.get<Text>("text").set(id ? Com_item::getItemName(id) : LangConst[shape_.titles][place].str());
}

void PieceSetPage::updateSkill() const {
    constexpr int kLevelDigits = 1000;
    // The last three digits of a skill id are cut off for the icon: 12003 becomes 12. The level is
    // taken from the skill's row instead.
    Value set = getEquipMinLvTb();
    Value skill = GameConfigManager::getSkillById(set["skillId"]);
    // The lock follows the set and the icon follows the skill, so a set whose skill has no row
    // shows neither.
    widget.get("img_weijihuo").setVisible(!set);
    widget.get("node_skill").setVisible(bool(skill));
    if (!skill) return;
    Node place = widget.get("node_icon");
    // Each update adds a new icon, so the old one has to go first or they would pile up.
    place.removeChildren();
    Com_skill icon = Com_skill::create({.skillId = set["skillId"].i() / kLevelDigits, .level = skill["lv"]}).regisTouchTips();
    place.add(icon.setAnchor({0.5f, 0.5f})).setPosition(place.width() / 2, place.height() / 2);
    const std::string caption = skill["name"].str() + " LV." + skill["lv"].str();
    widget.get<UIRichText>("txt_skill").setString(formatText("<font color = '#BE8F55'>%s</font>", {caption}));
}

// Basic attributes stand before additional ones. One that is both stands where it was read last.
void PieceSetPage::updateAttr() const {
    struct Columns {
        const char* prefix;
        int count;
        bool areBasic;
    };
    struct Attribute {
        Value key, values;
        bool isBasic = false;
    };
    // A vector rather than a map, because the order in which attributes are first met is also
    // their order on the page.
    std::vector<Attribute> sums;
    for (int place = 0; place < kPlaces; ++place) {
        Value row = GameConfigManager::getItemInfo(wornAt(place)["id"]);
        for (const auto& [prefix, count, areBasic] : {Columns{"basicMP", 3, true}, Columns{"addMP", 6, false}})
            for (int number = 1; number <= count; ++number) {
                // Builds names such as "basicMP1Id" and "basicMP1Par". A column without an id is
                // skipped, and so is an empty slot, whose row has none.
                const std::string column = prefix + std::to_string(number);
                if (Value key = row[column + "Id"]) addUp(sums, {key, row[column + "Par"]}).isBasic = areBasic;
            }
    }
    // Stable, so that within each of the two groups the order of reading is kept.
    std::ranges::stable_partition(sums, &Attribute::isBasic);

    List lines;
    for (const Attribute& sum : sums) lines.push(MyUtil::getMagicAttrTxt(sum.key, sum.values));
    // An empty sum, as when nothing is worn, shows the note in place of lines.
    widget.get("txt_none").setVisible(lines.empty());
    Com_listView(widget.get("list_add_attr"), lines, {.fadeIn = false},
                 [](Node cell, const Value& line) { cell.get<UIRichText>("txt").setString(line); });
}

void PieceSetPage::handleEquipClicked(int place) const {
    // The tip is built from what is worn at the moment of the tap, and its one button takes the
    // piece off.
    Value item = wornAt(place);
    Record piece{{"posX", shape_.container}, {"itemId", item["id"]}};
    const Value takeOff = takeOffButton(piece);
    TipsManager::showTips({{"itemInfo", item}, {"itemId", item["id"]}, {"posX", shape_.container}, {"posY", place}}, List{takeOff});
}
