/*
 * Draws an item's slot from a parameter record and keeps what it needs between calls in a part
 * attached to the node. set() resolves the item, its definition and count into that part, and the
 * drawing functions read only from there, so a setter changes the part and redraws what depends on
 * it. Marks are named children that are made once and then shown or hidden. Taps are bound again
 * whenever a callback or the parameters change, and setPos() ties the slot to the bag's change
 * event until clean() or another setPos().
 */
#include "app/ui/widgets/Com_item.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "engine/actions.h"
#include "engine/skin.h"
#include "engine/textures.h"

namespace {

constexpr double kDoubleTap = 300;                 // ms

// What a slot keeps for itself. Its marks are children, made when they are first on.
struct ItemPart {
    ItemParam param;
    Value itemId, row, quality, count;
    std::string ground, grade;                     // given ones
    bool drawn = false, groundVisible = true, selectable = true, someoneElse = false;
    std::function<void()> pick;
    Callback<void(const Value&)> doubleClick;
    double lastTap = -1e9;
    EventProxy slot;
    bool follows = false;                          // the listeners end with the item

    void cloneTo(Node clone) const;
};

// Makes the state at first use, so a slot that did not come from create() works too. reset()
// attaches a new part, so don't hold the reference across it.
ItemPart& partOf(const Com_item& item) {
    ItemPart* part = item.part<ItemPart>();
    return part ? *part : item.attach<ItemPart>();
}

// Taps -----------------------------------------------------------------------------------------------------------

void tapped(const Com_item& item) {
    ItemPart& part = partOf(item);
    double now = game::getTime();
    // Taps at 1000 and 1250 ms are 250 apart and make a double tap. The time is then set far back,
    // so that a third tap at 1400 begins a new pair instead of completing another.
    bool twice = part.doubleClick && part.itemId && now - part.lastTap < kDoubleTap;
    part.lastTap = twice ? -1e9 : now;
    // The list's callback runs on both taps of a pair; the double-tap callback then takes the
    // place of clickCall and the tip.
    if (part.pick) part.pick();
    if (twice) return part.doubleClick(part.itemId);
    const ItemParam& param = part.param;
    Value info = item.itemInfo();
    Value slot = info ? info["currentIndexY"] : param.posY;
    // The container named by poX wins, then the one the item's record tells, then the posX it was
    // set with.
    Value container = param.poX;
    if (!container) container = info ? info["currentIndexX"] : param.posX;
    if (param.clickCall) return param.clickCall(part.itemId, slot, container);
    if (!param.autoClick || !part.itemId) return;
    TipsManager::show(part.itemId, info ? info : param.poX);
}

// Only what does something takes taps; others leave them to the cell below.
void bindTaps(const Com_item& item) {
    ItemPart& part = partOf(item);
    bool wanted = part.param.autoClick || part.param.clickCall || part.doubleClick || part.pick;
    // Nothing to do while the click state is already right: the handler looks its callbacks up at
    // the tap, so exchanging one for another needs no new binding.
    if (wanted == item.hasClick()) return;
    item.onClick(wanted ? [item] { tapped(item); } : std::function<void()>()).setTouchable(wanted);
}

// A clone takes over what the slot shows, but not what ties the original to its surroundings: the
// pick callback belongs to the list cell it was given for, and the event proxy to the original
// node. With follows off, the clone's first setPos() makes a proxy of its own.
void ItemPart::cloneTo(Node clone) const {
    Com_item item(clone.id());
    ItemPart& copy = item.attach<ItemPart>(*this);
    copy.pick = nullptr;
    copy.slot = {};
    copy.follows = false;
    bindTaps(item);
}

// Children -------------------------------------------------------------------------------------------------------

template <class Make> Node mark(const Com_item& item, std::string_view name, bool on, int z, Make make) {
    // The maker runs only when the mark is first on, so a mark that was never needed costs no
    // child. Size, place and colour stay as first made; a later call with others changes just the
    // visibility.
    Node found = item.child(name);
    if (!found && on) found = item.add(make(), z, name);
    found.setVisible(on);
    return found;
}

// A picture on the slot: its middle and side as shares of the slot's side.
Node sign(const Com_item& item, std::string_view name, bool on, int z, const char* file, Vec2 middle, float share) {
    // On a slot of side 79, share 0.2 and middle {0.14, 0.86} give a picture of 15.8 points around
    // (11.1, 67.9), measured from the bottom left.
    return mark(item, name, on, z, [&] {
        float side = item.width();
        return Image::create(file).setSize({side * share, side * share}).setPosition(middle * side);
    });
}

// The anchor names the slot's corner and is the text's own anchor as well, so longer text grows
// inwards. Size and indent are shares of the slot's side; the indent counts only for texts on the
// left.
struct Corner { Vec2 anchor; float size; Color color; float indent = 0; };
constexpr Corner kCount{{1, 0}, 0.235f, {255, 255, 255}}, kGrade{{0, 0}, 0.2f, {230, 212, 189}}, kType{{1, 1}, 0.235f, {126, 230, 126}},
    kWornMark{{0, 1}, 0.2f, {255, 201, 77}, 0.17f};             // beside the lock

void write(const Com_item& item, std::string_view name, const std::string& text, const Corner& corner) {
    Node found = mark(item, name, !text.empty(), 3, [&] {
        float side = item.width();
        float edge = side * 0.065f;
        constexpr float kLegible = 14;
        Vec2 place{corner.anchor.x > 0 ? side - edge : edge + side * corner.indent, corner.anchor.y > 0 ? side - edge * 0.4f : edge * 0.4f};
        // On a side of 79 a count is 0.235 * 79 = 18.6, rounded to 19. On a side of 50 it would be
        // 12, and the lower limit lifts it to 14.
        return Text::create({}, std::max(kLegible, std::round(side * corner.size)), corner.color)
            .setOutline({8, 10, 16, 235}, 2)
            .setAnchor(corner.anchor)
            .setPosition(place);
    });
    // An empty text only hides the mark.
    if (!text.empty()) Text(found.id()).set(text);
}

// Drawing --------------------------------------------------------------------------------------------------------

int qualityOf(const ItemPart& part) { return std::clamp((part.quality ? part.quality : part.row["quality"]).i(), 0, 7); }

// A picture given by loadImgBg() comes first, then the frame of the quality, such as "item.3",
// then the plain "item" of an empty slot. The size is read before loading and set again after it,
// so the slot keeps its side whatever the picture measures.
void showGround(const Com_item& item) {
    const ItemPart& part = partOf(item);
    std::string ground = part.ground;
    if (ground.empty()) ground = part.row ? "item." + std::to_string(qualityOf(part)) : "item";
    Size size = item.size();
    item.load(part.groundVisible ? ground : "").Node::setSize(size);
}

// The skin draws an item by its name; that of a skill rune does not tell what it is.
std::string standInOf(const ItemPart& part) {
    const char* kind = GameConfigManager::checkIsFuWen(part.itemId) ? "·符文" : "";
    return "item:" + std::to_string(qualityOf(part)) + ItemConst::getRealName(part.row["name"], part.param.job) + kind;
}

void showIcon(const Com_item& item) {
    const ItemPart& part = partOf(item);
    float side = item.width();
    item.removeChild("_icon");
    if (!part.row) return;
    std::string path = item.getIconPath();
    const float picture = side * 0.86f;
    if (Textures::exists(path)) {
        side = picture;
    } else {
        Skin::tellMissing(path, {picture, picture});
        path = standInOf(part);
    }
    item.add(Image::create(path).setSize({side, side}).setPosition(item.width() / 2, item.width() / 2), 0, "_icon");
}

void showCount(const Com_item& item) {
    constexpr double kShortenedFrom = 100'000;
    const ItemPart& part = partOf(item);
    double count = part.row ? part.count.num() : 0;
    std::string text;
    // With the usual minCount of 2 a single item shows no number. The test against 0 matters when
    // minCount is 0 or less. 99999 is written in full, 100000 goes through formatNum.
    if (count >= part.param.minCount && count > 0) text = count < kShortenedFrom ? numberText(count) : MyUtil::formatNum(count);
    write(item, "_count", text, kCount);
}

// Shines from quality 4 up, and not on equipment when hideEquipEffect is set. The old effect is
// removed in any case, because its picture depends on the quality.
void showEffect(const Com_item& item) {
    const ItemPart& part = partOf(item);
    bool equipment = part.param.hideEquipEffect && part.itemId && ItemConst::isEquipment(part.itemId);
    bool on = part.param.showEffect && part.row && qualityOf(part) >= 4 && !equipment;
    item.removeChild("_effect");
    if (!on) return;
    Image shine = Image::create("item." + std::to_string(qualityOf(part)));
    shine.setSize(item.size()).setPosition(item.width() / 2, item.height() / 2).setAdditive(true).setOpacity(0);
    shine.run(act::forever(act::sequence({act::sineInOut(act::fadeTo(0.9, 130)), act::sineInOut(act::fadeTo(0.9, 10))})));
    item.add(shine, 1, "_effect");
}

void showAll(const Com_item& item) {
    const ItemPart& part = partOf(item);
    showGround(item);
    showIcon(item);
    showCount(item);
    showEffect(item);
    // A text from setGrade() goes before the definition's own. An empty slot writes neither, but
    // the given text is kept and returns with the next item.
    const std::string grade = part.grade.empty() ? part.row["leftbottom"].str() : part.grade;
    write(item, "_grade", part.row ? grade : "", kGrade);
}

// The bound state may be a number or a truth value: 0 is off and 1 is on.
bool isOn(const Value& flag) { return flag.isNumber() ? flag.num() != 0 : bool(flag); }

}  // namespace

Com_item Com_item::create(const ItemParam& param) {
    Image ground = Image::create();
    // The size has to stand before set(), since icon, marks and font sizes are worked out from the
    // width.
    ground.setSize({kSide, kSide}).setKind(kKind);
    Com_item item(ground.id());
    return item.set(param);
}

const Com_item& Com_item::set(const ItemParam& param) const {
    if (!*this) return *this;
    ItemPart& part = partOf(*this);
    // The record replaces the former one as a whole; a field left out goes back to its default.
    part.param = param;
    // With only a slot given, say posY = 5, the item is looked up in the default container. The
    // result is stored in the part's record, where taps and itemInfo() find it. An itemInfo that
    // was passed in is never replaced.
    if (!param.itemInfo && param.posY && param.posY.i() >= 0) {
        Value container = param.posX ? param.posX : Value(ItemConst::packgeIndex);
        part.param.itemInfo = net().itemsInfo[container][param.posY];
    }
    const Value& info = part.param.itemInfo;
    Value itemId = param.itemId ? param.itemId : info["id"];
    if (itemId == "") itemId = {};
    // Compared before the new id and quality are written below. drawn is exchanged first, so it is
    // set whatever the comparison gives, and the first call always draws everything.
    bool same = std::exchange(part.drawn, true) && itemId.same(part.itemId) && param.quality.same(part.quality);
    part.itemId = itemId;
    part.row = itemId ? GameConfigManager::getItemInfo(itemId) : Value();
    part.quality = param.quality;
    part.count = param.count ? param.count : info["count"];
    // Rewriting the count alone would neither add a shine that is wanted now nor take away one
    // that still stands, so both cases draw everything.
    if (same && !param.showEffect && !child("_effect")) showCount(*this);     // a list that fills its cells again
    else showAll(*this);
    // Goes by the definition as well: an empty slot has no lock, even with isBind set.
    setBinded(part.row && isOn(param.isBind ? param.isBind : info["isBinded"]));
    bindTaps(*this);
    return *this;
}

const ItemParam& Com_item::param() const { return partOf(*this).param; }
Value Com_item::getItemID() const { return partOf(*this).itemId; }
Value Com_item::itemInfo() const { return partOf(*this).param.itemInfo; }
std::string Com_item::getIconPath() const {
    const ItemPart& part = partOf(*this);
    return part.row ? ItemConst::getItemIconPath(part.itemId, false, part.param.job) : "";
}

// minCount still applies, so setCount(1) normally writes nothing. The next set() replaces this
// count.
const Com_item& Com_item::setCount(const Value& count) const {
    partOf(*this).count = count;
    showCount(*this);
    return *this;
}

const Com_item& Com_item::setBinded(bool on) const {
    sign(*this, "_bind", on, 3, "icon.lock", {0.14f, 0.86f}, 0.2f);
    return *this;
}
const Com_item& Com_item::setIsBetter(bool on) const {
    sign(*this, "_better", on, 3, "icon.up", {0.83f, 0.5f}, 0.34f).setColor(Skin::textGood);
    return *this;
}
const Com_item& Com_item::setEquiped(bool on) const {
    write(*this, "_equiped", on ? "已穿" : "", kWornMark);
    return *this;
}
const Com_item& Com_item::setSelected(bool on) const {
    // The picture is 8% larger than the slot and so stands out around its edge.
    sign(*this, "_selected", on && partOf(*this).selectable, 2, "item.selected", {0.5f, 0.5f}, 1.08f);
    return *this;
}
const Com_item& Com_item::setShowRedPoint(bool on) const {
    sign(*this, "_red", on, 4, "icon.reddot", {0.93f, 0.93f}, 0.26f);
    return *this;
}
const Com_item& Com_item::setClock(bool on) const {
    sign(*this, "_clock", on, 2, "icon.lock", {0.5f, 0.5f}, 0.42f);
    return *this;
}
bool Com_item::isClock() const { return child("_clock").visible(); }

const Com_item& Com_item::setGrade(std::string_view text) const {
    // Kept in the part so that a full redraw writes it again. An empty text hides the mark now and
    // lets the definition's own return at the next full redraw.
    partOf(*this).grade = text;
    write(*this, "_grade", std::string(text), kGrade);
    return *this;
}
const Com_item& Com_item::setTextTypeText(std::string_view text) const {
    write(*this, "_type", std::string(text), kType);
    return *this;
}
const Com_item& Com_item::setQuality(const Value& quality) const {
    // Holds until the next set(), which takes the quality from its own record.
    partOf(*this).quality = quality;
    showAll(*this);
    return *this;
}

// The ring starts at from * 100 percent, runs down to 0 in the given seconds and then removes
// itself. An earlier ring goes first, so zero seconds simply clear it.
const Com_item& Com_item::runProgress(double seconds, double from) const {
    removeChild("_cd");
    if (seconds <= 0) return *this;
    ProgressBar ring = ProgressBar::create({}, true);
    ring.setSize({width() * 0.94f, width() * 0.94f}).setPosition(width() / 2, width() / 2);
    ring.run(act::sequence({act::progress(seconds, static_cast<float>(from * 100), 0), act::removeSelf()}));
    add(ring, 2, "_cd");
    return *this;
}

const Com_item& Com_item::showCoolDown() const {
    const Value& row = partOf(*this).row;
    const Value group = row["cdGroup"] ? row["cdGroup"] : row["id"];
    const double whole = row["cdTime"].num();
    // The group's entry is the time at which its cool-down ends, in ms. With cdTime 10000 and 2500
    // left, the ring runs 2.5 seconds from a share of 0.25. An item without a group of its own is
    // looked up by its id.
    const double left = whole > 0 ? net().itemCdGroups[group].num() - game::getTime() : 0;
    return left > 0 ? runProgress(left / 1000, left / whole) : runProgress(0);
}

const Com_item& Com_item::setSide(float points) const {
    // Relative to the present width, so repeated calls with the same side change nothing more.
    // Going from 79 to 39.5 halves places and sizes; texts are scaled by their font size instead.
    float share = points / width();
    if (share == 1) return *this;
    for (const Node& part : children()) {
        part.setPosition(part.position() * share);
        if (scene::isKind(part, "Text")) Text(part.id()).setFontSize(std::round(Text(part.id()).fontSize() * share));
        else part.setSize({part.width() * share, part.height() * share});
    }
    Node::setSize({points, points});
    return *this;
}
const Com_item& Com_item::loadImgBg(std::string_view picture) const {
    partOf(*this).ground = picture;
    showGround(*this);
    return *this;
}
const Com_item& Com_item::setImgBgVisible(bool on) const {
    partOf(*this).groundVisible = on;
    showGround(*this);
    return *this;
}
const Com_item& Com_item::setSelectBgEnable(bool on) const {
    partOf(*this).selectable = on;
    // Hides a selection at once; switching it on again does not bring that selection back.
    if (!on) setSelected(false);
    return *this;
}
const Com_item& Com_item::removeIconEffect() const {
    removeChild("_effect");
    return *this;
}

const Com_item& Com_item::setDoubleClickFunc(Callback<void(const Value&)> call) const {
    partOf(*this).doubleClick = std::move(call);
    bindTaps(*this);
    return *this;
}
const Com_item& Com_item::onPick(std::function<void()> call) const {
    partOf(*this).pick = std::move(call);
    bindTaps(*this);
    return *this;
}

const Com_item& Com_item::setPos(const Value& container, const Value& slot, bool noListen) const {
    ItemPart& part = partOf(*this);
    // The former id and record would win over the position in set(), so they are cleared. The
    // listener keeps this cleared copy and therefore looks into the bag afresh at each change.
    ItemParam param = part.param;
    param.itemId = {};
    param.itemInfo = {};
    param.posX = container;
    param.posY = slot;
    set(param);
    part.slot.removeAllEventListeners();
    // setOtherPlayer() has to come before setPos() to have this effect.
    if (noListen || part.someoneElse) return *this;
    // The proxy is made once for this item and reused. Its listeners were removed above, so a cell
    // given another position follows only the new one. A plain set() does not end the following;
    // clean() does.
    if (!std::exchange(part.follows, true)) part.slot = EventProxy(*this);
    part.slot.addEventListener(EVENT_BAG_CHANGE, [item = *this, param](const Value&) { item.set(param); });
    return *this;
}
const Com_item& Com_item::setOtherPlayer(bool on) const {
    partOf(*this).someoneElse = on;
    return *this;
}

const Com_item& Com_item::clean() const {
    partOf(*this).slot.removeAllEventListeners();
    return removeIconEffect();
}

// The listeners go while the part with their proxy is still there. A fresh part then forgets
// callbacks and given looks, and because it counts as not drawn, set({}) draws the whole slot and
// drops the click handler.
const Com_item& Com_item::reset() const {
    clean();
    attach<ItemPart>();
    removeChildren();
    setGray(false);
    return set({});
}

Com_itemById Com_itemById::create(const Value& itemId) {
    Com_itemById icon(Com_item::create({.itemId = itemId}).id());
    return icon;
}

const Com_itemById& Com_itemById::setID(const Value& idOrName, Callback<void(Com_itemById, const Value&)> known) const {
    Value id = idOrName;
    // An id with a definition is used as it is; only otherwise are all items searched for one
    // whose first name equals the value. If none does, the value stays the id, the slot looks
    // empty and the callback still runs, with an empty definition.
    if (id && !GameConfigManager::getItemInfo(id))
        for (const Value& row : GameConfigManager::itemConfigs.rows().items())
            if (row["name"][1] == idOrName) {
                id = row["id"];
                break;
            }
    set({.itemId = id});
    if (known) known(*this, GameConfigManager::getItemInfo(id));
    return *this;
}
