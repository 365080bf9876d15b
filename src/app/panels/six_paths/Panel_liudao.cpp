// The six-path pieces, a page of the element window: the worn ones on a ring, their skill, and the suit that they make.
#include <algorithm>
#include <cmath>

#include "app/geometry.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/league.h"
#include "app/manager/config/levels.h"
#include "app/panels/six_paths/dungeon.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// Draws six equipment slots, 50 to 55, as sectors of a ring and derives the suit text from the ids
// worn in them. An item change runs showEquip, which redraws the sectors, the skill and both suit
// texts from the current equipment, so no copy of it is kept. currentSuit picks the suit that is
// complete, and its neighbour above is shown as the next goal. A touch goes the other way, from a
// point to a direction to a slot, and opens the tips of the piece there.
constexpr int kWorn = ItemConst::equipIndex, kFirstSlot = 50, kPieces = 6;
constexpr char kGreen[] = "#00FF00", kPlain[] = "#F0F0F0";

// Gives an empty value both for a slot outside the set and for an item of another type, so callers
// need one test to know that no piece is there.
Value wornAt(int slot) {
    constexpr int kPieceType = 24;
    Value item = net().getItemInfo(kWorn, slot);
    return isLiuDaoEquip(slot) && getItemInfo(item["id"])["type"] == kPieceType ? item : Value();
}

std::vector<std::string> wornIds() {
    std::vector<std::string> ids;
    for (int slot = kFirstSlot; slot < kFirstSlot + kPieces; ++slot)
        if (Value item = wornAt(slot)) ids.push_back(item["id"].str());
    return ids;
}

// "LD3002005" is piece 02 of tier 5.
bool isWornOrBetter(const std::string& id) {
    // Positions count from 0: in "LD3002005" the characters 4 and 5 are "02" and character 8 is
    // '5'. Worn, it satisfies "LD3002003", but neither "LD3002006" nor "LD3003005". The size test
    // keeps shorter ids from being read past their end. The tier is compared as a single
    // character, which holds for one digit.
    constexpr size_t kNumber = 4, kTier = 8;
    return std::ranges::any_of(wornIds(), [&](const std::string& worn) {
        return worn.size() > kTier && id.size() > kTier && worn.substr(kNumber, 2) == id.substr(kNumber, 2) && worn[kTier] >= id[kTier];
    });
}

// The position among the suits of that of the lowest worn tier; 0 while a piece is missing.
size_t currentSuit(const Value& suits) {
    std::vector<std::string> worn = wornIds();
    size_t lowest = 0;
    int counted = 0;
    // Runs from the highest suit down, so the last match leaves the lowest position in lowest.
    // With five pieces of suit 4 and one of suit 2, counted is 5 after suit 4 and 6 after suit 2,
    // and the result is 2. This needs the suits in rising order. The position is unsigned and
    // counts from 1, so the loop ends at 0 without wrapping.
    for (size_t position = suits.size(); position >= 1; --position)
        for (const Value& id : suits[position]["equiplist"].items())
            if (std::ranges::count(worn, id.str()) && getItemInfo(id)["level"].i() >= suits[position]["level"].i()) {
                ++counted;
                lowest = position;
            }
    return counted >= kPieces ? lowest : 0;
}

std::string attributeLine(const Value& entry, const char* color) {
    // The parts count from 1: the attribute's name, then its value.
    Value parts = util::splitList(entry, ",");
    std::string value = parts[2].str();
    // The table writes a minus as '#', so "#5" is shown as "-5".
    std::ranges::replace(value, '#', '-');
    // These attributes are shares, and are shown as percentages instead of plain numbers.
    for (const char* share : {"neijiamianshang_zl", "neijiaRecovery_zl_p", "neijia_zl_p"})
        if (parts[1] == share) value = MyUtil::percentText(parts[2]);
    return formatText("<font color = '%s'>%s: %s</font><br/>", {color, getMagicNameById(parts[1]), value});
}

std::string showTzText(const Value& suit) {
    constexpr int kPerLine = 3;
    // Reached at both ends of the list: position 0 when no suit is complete, and the position
    // after the last suit.
    if (!suit) return "";
    std::string text;
    int count = 0;
    for (int written = 0; const Value& id : suit["equiplist"].items()) {
        // Counts a higher tier of the same piece too, unlike currentSuit, which looks for exact
        // ids. With five pieces of tier 4 and one of tier 2, the suit of tier 3 shows 5/6 and that
        // of tier 2 shows 6/6.
        bool isWorn = isWornOrBetter(id.str());
        count += isWorn;
        // Each third name ends its line, so six names make two lines. The shorter format has no
        // place for the line break and leaves that argument unused.
        text += formatText(++written % kPerLine == 0 ? "<font color = '%s'>%s</font>%s" : "<font color = '%s'>%s </font>",
                           {isWorn ? kGreen : kPlain, getItemInfo(id)["name"][1], "<br/>"});
    }
    // The heading and the attributes turn green together, once all six pieces count.
    const char* color = count >= kPieces ? kGreen : kPlain;
    text += formatText("<br/><font color = '%s'>%s6件套装(%s/6)</font><br/>", {color, suit["name"], count});
    for (const Value& entry : suit["magic6"].items()) text += attributeLine(entry, color);
    return text + suit["skillDesc"].str();
}

}  // namespace

class Panel_liudao : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_liudao.csb");
        showArtOver(widget.get("bg"), "imgbg/kaigongfuli.png");
        MyUtil::downAndLoadTexture(widget.get("img_tips5_2"), "imgbg/liudao_bg_001.jpg", true);
        Node place = widget.get("img_tips3_1");
        skill_ = Com_skill::create({.skillId = SixPaths::kSkill}).regisTouchTips();
        place.add(skill_).setAnchor({0.5f, 0.5f}).setPosition(place.width() / 2, place.height() / 2).setScale(1.2f);
        widget.get("equip_click").onTouch([this](const Touch& touch) {
            // The point is converted to the ring's own coordinates, which touchRing expects.
            if (touch.phase == Touch::Ended) touchRing(widget.get("equip_click").toLocal(touch.point));
        });
        on(EVENT_ITEM_CHANGE, [this] { showEquip(); });
        showEquip();
        return widget;
    }

private:
    void showEquip() const {
        for (int slot = kFirstSlot; slot < kFirstSlot + kPieces; ++slot) showPiece(slot);
        bool isLearnt = bool(net().getSkill(SixPaths::kSkill));
        skill_.setLevel(isLearnt ? 1 : 0).setGary(!isLearnt);
        showShuxing();
    }

    // The art is a sector of the ring, which reaches outwards from its corner at the middle.
    void showPiece(int slot) const {
        // One anchor for each slot, in slot order. It serves as the icon's anchor and as a
        // fraction of the place's size: {1, 0} in a place of 100 by 80 puts that corner of the
        // icon at (100, 0). Art larger than its place thus grows away from the middle, which stays
        // fixed.
        constexpr Vec2 kAnchors[kPieces] = {{1, 0}, {0, 0}, {0, 0.5f}, {0, 1}, {1, 1}, {1, 0.5f}};
        Node place = widget.get(formatText("node_zb_%d", {slot - kFirstSlot + 1}));
        // Clears before the test for a piece, so that one taken off disappears.
        place.removeChildren();
        Value id = wornAt(slot)["id"];
        if (!id) return;
        Image icon = Image::create("picicon/liudao/" + getItemInfo(id)["iconId"][1].str() + ".png");
        // A piece without ring art gets its ordinary item icon, fitted to the place.
        if (!icon.loaded()) icon.load(ItemConst::getItemIconPath(id)).setSize(place.size());
        Vec2 anchor = kAnchors[slot - kFirstSlot];
        place.add(icon).setAnchor(anchor).setPosition(anchor.x * place.width(), anchor.y * place.height());
    }

    void showShuxing() const {
        Value suits = getLiuDaoByType(1);
        // With no complete suit this is 0: the first text is empty and the second describes suit
        // 1. At the last suit the position after it is empty, which clears the second text and
        // shows img_yimanji.
        size_t current = currentSuit(suits);
        widget.get("img_weijihuoaaaa").setVisible(current == 0);
        widget.get("img_yimanji").setVisible(!suits[current + 1]);
        SetText::showIn(widget.get("node_lb_now"), showTzText(suits[current]));
        SetText::showIn(widget.get("node_lb_next"), showTzText(suits[current + 1]));
    }

    static void touchRing(Vec2 point) {
        constexpr float kRadius = 185;
        // The ring's middle lies at (185, 185) of the touched node. Its corners lie outside the
        // circle and must not select the nearest piece.
        if (std::hypot(point.x - kRadius, point.y - kRadius) > kRadius) return;
        // The direction is added to slot 50, so its numbering from 0 must follow the order of the
        // slots and of kAnchors.
        int slot = kFirstSlot + game::getPixesDirection6({kRadius, kRadius}, point);
        Value item = wornAt(slot);
        if (!item) return;
        Record piece{{"posX", kWorn}, {"itemId", item["id"]}, {"place", slot}};
        const Value takeOff = takeOffButton(piece);
        TipsManager::showTips({{"itemInfo", item}, {"itemId", item["id"]}, {"posX", kWorn}, {"posY", slot}}, List{takeOff});
    }

    Com_skill skill_;
};
PANEL(Panel_liudao);
