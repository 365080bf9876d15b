// What the primordial spirit wears: the ring of one side, its sets, and the skill that all sixteen pieces give.
#include <algorithm>
#include <cmath>

#include "app/const/system_ids.h"
#include "app/geometry.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/opening/FunManager.h"
#include "app/panels/primordial/sets.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"
#include "engine/textures.h"

using namespace Primordial;

namespace {

constexpr int kCombinedSkill = 140003;
// Clockwise from the top, so that each picture reaches outward from the middle of the ring.
constexpr Vec2 kAnchors[kSlotsOfASide]{{0.5f, 0}, {0, 0}, {0, 0.5f}, {0, 1}, {0.5f, 1}, {1, 1}, {1, 0.5f}, {1, 0}};

void openRefinement() { LayerManager::open("Panel_yuanshen_zbjinglian"); }

}  // namespace

class Panel_yuanshen_zhuangbei : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuanshen_zhuangbei.csb");
        MyUtil::downAndLoadTexture(widget.get("img_tips5_2"), "imgbg/img_yuanshen_tips5.jpg", true);
        tabs_ = Com_tab(widget.get("btn_zhuangbei"), [] {});      // its own tab shows as chosen
        // The tab is hidden until its function is open.
        widget.get("btn_shenzhu").setVisible(FunManager::isOpenById(SystemId::kPrimalSpiritTrial)).get("btn_tab").onClick(openRefinement);
        widget.get("btn_up").onClick(openRefinement);
        widget.get("btn_change").onClick([this] { turnTo(side_->other()); });
        widget.get("equip_click").onTouch([this](const Touch& touch) {
            if (touch.phase == Touch::Ended) showPieceAt(touch.point);
        });
        // The worn pieces are read afresh from net() in showEquip(), so a change of items needs no
        // more than a redraw.
        on(EVENT_ITEM_CHANGE, [this] { showEquip(); });
        turnTo(kYang);
        return widget;
    }

    void onClose(bool byDispose) override {
        // Closing leads back to the spirit's main panel; a mere disposal must not open anything.
        if (!byDispose) LayerManager::open("Panel_role_yuanshen");
    }

private:
    Node ringNode(int offset) const { return widget.get("node_zb_" + std::to_string(offset + 1)); }

    void turnTo(const Side& side) {
        side_ = &side;
        showToggle(widget.get("btn_change"), side);
        showEquip();
    }

    void showEquip() const {
        // The whole ring is cleared first, so a slot whose piece was taken off is left empty.
        for (int offset = 0; offset < kSlotsOfASide; ++offset) ringNode(offset).removeChildren();
        List worn;
        std::vector<int> grades;                   // of both sides
        for (const auto& [key, item] : net().getBagItemInfo(ItemConst::equipIndex).fields()) {
            int slot = item["currentIndexY"].i();
            if (!GameConfigManager::isYuanShenEquip(slot)) continue;
            // The grade is noted before the side is tested, because the combined skill counts both
            // sides while the ring and the sets take just the one shown. With kYang shown, a piece
            // in slot 45 has offset 11: its grade counts, but it is not drawn.
            grades.push_back(gradeDigit(item["id"]));
            Value row = GameConfigManager::getItemInfo(item["id"]);
            int offset = slot - side_->firstSlot;
            if (row["type"] != ItemConst::yuanshenType || offset < 0 || offset >= kSlotsOfASide) continue;
            showPiece(offset, row);
            worn.push(row);
        }

        // The weakest piece sets the level: grades 3, 5 and 2 give 2, and so skill id 140003002.
        // An empty list must be caught here, since the minimum of nothing is undefined. Level 0
        // uses the id of level 1, and the skill stays grey unless exactly sixteen pieces are worn.
        int level = grades.empty() ? 0 : std::ranges::min(grades);
        Com_skill skill = MyUtil::setSkillModeInfo(widget.get("node_skill"), {.skillId = kCombinedSkill * 1000 + std::max(level, 1)});
        skill.setLevel(level).setGary(grades.size() != 2 * kSlotsOfASide);
        showSets(worn);
    }

    // Its icon stands in for its picture.
    void showPiece(int offset, const Value& row) const {
        Node node = ringNode(offset);
        // Pictures are numbered through both sides, kYang from 1 to 8 and kYin from 9 to 16. For
        // kYin at offset 2 it is 42 + 2 - 34 + 1 = 11, so a piece of level 3 looks for "113.png".
        int number = side_->firstSlot + offset - kYang.firstSlot + 1;
        std::string picture = formatText("picicon/yuanshen_zhuangbei/%d%d.png", {number, row["level"]});
        if (!Textures::exists(picture)) return void(MyUtil::setItemInfo(node, {.id = row["id"]}));
        Node ring = widget.get("equip_click");
        // Each picture is pinned to the middle of the ring, given in the coordinates of its own
        // node, and its anchor decides which way it extends from there.
        Vec2 middle = node.toLocal(ring.toWorld({ring.width() / 2, ring.height() / 2}));
        node.add(Image::create(picture)).setAnchor(kAnchors[offset]).setPosition(middle);
    }

    void showSets(const Value& worn) const {
        // The next set is found from the current one, so the order matters. Having no current set
        // and having no next set each bring up a picture of their own.
        Value current = judgeSatisfy(worn);
        Value next = nextSet(*side_, current);
        SetText::showIn(widget.get("node_lb_now"), showTzText(current, worn, true));
        SetText::showIn(widget.get("node_lb_next"), showTzText(next, worn, false));
        widget.get("img_weijihuoaaaa").setVisible(!current);
        widget.get("img_yimanji").setVisible(!next);
    }

    void showPieceAt(Vec2 touched) const {
        Node ring = widget.get("equip_click");
        Vec2 middle{ring.width() / 2, ring.height() / 2};
        Vec2 point = ring.toLocal(touched);
        // The touch area is a rectangle but the ring is a circle: anything farther from the middle
        // than half the width is ignored. At a width of 400 that is beyond 200.
        if (std::hypot(point.x - middle.x, point.y - middle.y) > middle.x) return;
        // The direction from the middle serves as the offset of the slot, so its numbering has to
        // agree with that of the ring nodes. A touch on an empty slot shows nothing.
        Value item = net().getItemInfo(ItemConst::equipIndex, side_->firstSlot + game::getPixesDirection(middle, point));
        if (!item) return;
        Value row = GameConfigManager::getItemInfo(item["id"]);
        Value where{{"posX", ItemConst::equipIndex}, {"itemId", row["id"]}, {"posY", row["place"]}};
        const Value takeOff = takeOffButton(where);
        TipsManager::showTips({{"itemInfo", item}, {"itemId", row["id"]}, {"posX", ItemConst::equipIndex}, {"posY", row["place"]}},
                              List{takeOff});
    }

    const Side* side_ = &kYang;
    Com_tab tabs_;
};
PANEL(Panel_yuanshen_zhuangbei);
