// The player's own order of skills for automatic fighting, filled by dragging, and the switch that puts it to use.
#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/config/skills.h"
#include "app/panels/skills/learnt_list.h"
#include "app/panels/skills/skill_parts.h"
#include "app/ui/items/slot_drag.h"
#include "app/ui/window.h"

using namespace Skills;

// order_ holds the arrangement while the page is open: dragging reads and writes it through the
// hooks, showSlots() draws it, and onClose() stores it. It has exactly kPositions entries, with
// kEmpty in those without a skill.
class Panel_key_ai : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_skill_jianwei_sfsx.csb");
        CheckBox custom = widget.get<CheckBox>("check_box");
        MyUtil::bindText2CheckBox(custom);
        custom.setSelected(G_IsDIYSkill == 1).onChange([](bool on) {
            UserConfig::setConf("IsDIYSkill", on ? 1 : 0);
            SkillControl::initAutoQueue();
        });
        widget.get("btn_clear").onClick([this] { fillWith({}); });

        // kPoison is let in by its id, whatever the other two conditions say of it.
        Value listed = learntWhere([](const Value& row) { return row["id"] == kPoison || (isCastByHand(row) && row["pro"] != kEveryJob); });
        Com_listView list = showLearnt(widget.get("list_skill"), listed, "Text");
        // Dragging knows an empty position as an empty Value, so the read and write hooks
        // translate between that and kEmpty.
        SlotDrag::Hooks hooks{
            .sources = [list, listed] { return SlotDrag::cellsOf(list.getItems(), listed); },
            .list = list,
            .slots = [this] { return slots(); },
            .first = 1,
            .last = kPositions,
            .read = [this](int position) { return skillAt(position); },
            .write = [this](int position, const Value& prefix) { order_.set(position, prefix ? prefix : kEmpty); },
            .floating = [](const Value& prefix) { return floatingIcon(GameConfigManager::getSkill(prefix, 1)); },
            .dropped = [this] { showSlots(); },
        };
        SlotDrag::install(widget, hooks);
        fillWith(UserConfig::getConf("SkillsStore"));
        return widget;
    }

    void onClose(bool) override {
        // Trimmed on a copy, since removing from order_ itself would shorten it. Only the empty
        // end is cut and gaps inside stay: 12, -1, 15, -1, -1 is stored as 12, -1, 15. The queue
        // is rebuilt last, after the new order has been set.
        Value stored = order_.copy();
        while (stored[stored.size()] == kEmpty) stored.remove(stored.size());
        UserConfig::setConf("SkillsStore", stored);
        UserConfig::save();
        SkillControl::initAutoQueue();
    }

private:
    static constexpr int kPositions = 9, kEmpty = -1;

    std::vector<SlotDrag::Slot> slots() const { return SlotDrag::numbered(widget, "img_yuankuang_", kPositions); }
    Value skillAt(int position) const { return order_[position] == kEmpty ? Value() : order_[position]; }

    void fillWith(const Value& prefixes) {
        order_ = List{};
        // A stored list may be shorter than kPositions; what is missing or not above 0 becomes
        // kEmpty. An empty list therefore clears all positions.
        for (int position = 1; position <= kPositions; ++position)
            order_.push(prefixes[position].i() > 0 ? prefixes[position].i() : kEmpty);
        showSlots();
    }

    void showSlots() const {
        for (const SlotDrag::Slot& slot : slots()) {
            Value row = GameConfigManager::getSkill(order_[slot.number], 1);
            showIcon(slot.image.get("Image_icon"), row).setLevel({});
            slot.image.get("Image").setVisible(!row);
        }
    }

    Value order_;
};
PAGE(Panel_key_ai);
