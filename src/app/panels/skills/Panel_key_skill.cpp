// The skill slots of the quick bar, filled by dragging. The PC shows all ten; a phone shows two pages of six, as its HUD does.
#include "app/const/GlobalDef.h"
#include "app/panels/skills/learnt_list.h"
#include "app/panels/skills/quick_slots.h"
#include "app/panels/skills/skill_parts.h"
#include "app/ui/items/slot_drag.h"
#include "app/ui/window.h"

using namespace Skills;

namespace {

constexpr int kSlots = 10, kPhoneImages = 6;
constexpr Const::Set kListedLast{Const::SKILL_YINSHEN, Const::SKILL_CARD, Const::SKILL_TIANSHEN};

Value skillAt(int slot) { return QuickSlots::read(slot, QuickSlots::Skill); }
void putSkill(int slot, const Value& prefix) { QuickSlots::write(slot, QuickSlots::Skill, prefix); }

// Phones have a button of their own for the basic attack.
Value listedSkills() {
    constexpr int kPosOfBasicAttack = 2;
    Value prefixes = learntWhere([](const Value& row) {
        int prefix = row["id"].i();
        // Decided before the other tests, so that the PC lists the job's basic attack although the
        // position test below could turn it away.
        if (WINDOWS_APP && prefix == Const::DEFAULT_SKILL[net().mJob]) return true;
        bool isOffered = row["pro"] != kEveryJob || prefix == kPoison || kListedLast.has(prefix);
        return isOffered && isCastByHand(row) && row["pos"] != kPosOfBasicAttack;
    });
    // false sorts before true, so the skills of kListedLast move behind the rest. They are then
    // also the last to get a slot when the bar is filled from this list.
    prefixes.sort([](const Value& a, const Value& b) { return kListedLast.has(a.i()) < kListedLast.has(b.i()); });
    return prefixes;
}

}  // namespace

// QuickSlots holds the arrangement, and the page adds only what is listed and which page is shown.
// Drawing and dragging both get their slot numbers from slots(), so the page shift is worked out
// in that one place.
class Panel_key_skill : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_skill_jianwei_jnjw.csb");
        widget.get("layer").setVisible(!WINDOWS_APP);
        widget.get("layer_win").setVisible(WINDOWS_APP);
        for (const char* button : {"btn_left", "btn_right"}) widget.get(button).onClick([this] { turnPage(); });
        // Reads listed_ at the click, so it may be bound before the list is made below.
        widget.get("btn_duihuan").onClick([this] { fillWith(listed_); });
        widget.get("btn_duihuan_0").onClick([this] { fillWith({}); });

        listed_ = listedSkills();
        Com_listView list = showLearnt(widget.get("ListView"), listed_, "txt_name");
        widget.get("txt_none").setVisible(listed_.empty());
        // The range covers all ten slots, also those that a phone's current page doesn't show. A
        // slot whose skill has no learnt row can't be lifted.
        SlotDrag::Hooks hooks{
            .sources = [this, list] { return SlotDrag::cellsOf(list.getItems(), listed_, "Image_icon"); },
            .list = list,
            .slots = [this] { return slots(); },
            .first = 0,
            .last = kSlots - 1,
            .read = skillAt,
            .write = putSkill,
            .canLift = [](int slot) { return bool(learntRow(skillAt(slot))); },
            .listedSwaps = true,
            .floating = [](const Value& prefix) { return floatingIcon(learntRow(prefix)); },
            .dropped = [this] { showSlots(); },
        };
        SlotDrag::install(widget, hooks);
        showSlots();
        return widget;
    }

private:
    // The first and the last image of a phone are its two large buttons, which stay when the page turns.
    std::vector<SlotDrag::Slot> slots() const {
        if (WINDOWS_APP) return SlotDrag::numbered(widget.get("layer_win"), "img_yuankuang_", kSlots, 0);
        std::vector<SlotDrag::Slot> shown = SlotDrag::numbered(widget.get("layer"), "img_yuankuang_", kPhoneImages, 0);
        // Images 1 to 4 move on by 6 - 1 = 5 and stand for slots 6 to 9 on the second page, while
        // images 0 and 5 keep slots 0 and 5. Together the two pages reach all ten slots.
        if (onSecondPage_)
            for (size_t image = 1; image + 1 < shown.size(); ++image) shown[image].number += kPhoneImages - 1;
        return shown;
    }

    void showSlots() const {
        for (const SlotDrag::Slot& slot : slots()) {
            Value row = learntRow(skillAt(slot.number));
            showIcon(slot.image.get("Image_icon"), row);
            slot.image.get("Image").setVisible(!row);
        }
        widget.get("lay_page").child("title").as<Text>().set(onSecondPage_ ? "第二页" : "第一页");
    }

    void turnPage() {
        onSecondPage_ = !onSecondPage_;
        showSlots();
    }

    // From the first slot on; those that are left are emptied, but for the combo skill's.
    void fillWith(const Value& prefixes) const {
        for (int slot = 0; slot <= Const::QUICK_SKILL; ++slot) {
            // Slots count from 0 and the list from 1, so slot 0 takes entry 1. Past the end of the
            // list prefix is empty, and the slot is cleared unless it holds SKILL_MAIN_LIANJI; a
            // listed skill does replace that one. Skills beyond the last slot are left out.
            Value prefix = prefixes[slot + 1];
            if (prefix || skillAt(slot) != Const::SKILL_MAIN_LIANJI) putSkill(slot, prefix);
        }
        showSlots();
    }

    Value listed_;
    bool onSecondPage_ = false;
};
PAGE(Panel_key_skill);
