// Greets a new skill, {model = the row of its first level}, and gives it a slot of the quick bar; a tap sends its icon there.
// Skills that come meanwhile wait their turn.
#include <deque>
#include <optional>

#include "app/const/GlobalDef.h"
#include "app/manager/config/skills.h"
#include "app/panels/skills/quick_slots.h"
#include "app/panels/skills/skill_parts.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/actions.h"

namespace {

void redrawSlot(int slot) { net().dispatchEvent(EVENT_QUICK_CHANGE, {{"index", slot}}); }

std::optional<int> firstFreeSlot() {
    for (int slot = WINDOWS_APP ? 0 : 1; slot <= Const::QUICK_SKILL; ++slot)
        if (QuickSlots::isEmpty(slot)) return slot;
    return {};
}

// Answers the slot that it took. On phones three skills belong where the thumb finds them at once.
std::optional<int> place(const Value& row) {
    constexpr int kLargeButton = 0, kFirstOfGroup = 1, kLastOfFirstPage = 5;
    int prefix = row["id"].i();
    int slot = kLargeButton;
    std::optional<int> movedTo;                    // of the skill that makes way
    if (WINDOWS_APP || prefix != Skills::kPoison) {
        std::optional<int> free = firstFreeSlot();
        if (row["type"] == Skills::kPassive || row["pos"].num() <= 0 || !free) return {};
        if (!WINDOWS_APP && prefix == Const::SKILL_CARD && *free > kLastOfFirstPage) slot = kFirstOfGroup;
        else if (WINDOWS_APP || prefix != Const::SKILL_TIANSHEN) slot = *free;
        if (slot != *free) movedTo = free;
    }
    if (movedTo) QuickSlots::write(*movedTo, QuickSlots::Skill, QuickSlots::read(slot, QuickSlots::Skill));
    QuickSlots::write(slot, QuickSlots::Skill, prefix);
    net().sendSaveQuickBarData();
    if (movedTo) redrawSlot(*movedTo);
    return slot;
}

// What happens, and how much harm it does.
std::string inTwoLines(std::string description) {
    constexpr std::string_view kComma = "，";
    util::replaceAll(description, "<br/>", "");
    if (size_t last = description.rfind(kComma); last != std::string::npos) description.insert(last + kComma.size(), "\n");
    return description;
}

}  // namespace

class Panel_skill_open : public Panel {
public:
    Node init(const Value&) override {
        constexpr double kUnfolding = 0.35;
        widget = LayerManager::LoadWidget("uilayout/UI_skillopen.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/guangquan.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_frame"), "imgbg/skillopen.png", true);
        widget.get("img_skillopen").setScale(0.4f).run(act::backOut(act::scaleTo(kUnfolding, 1)));
        widget.get("Panel_1").onClick([this] { goOn(); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        if (skillModel_) waitShow_.push_back(args["model"]);
        else show(args["model"]);
    }

    // Escape takes all away at once; their slots they get all the same.
    void onClose(bool byDispose) override {
        if (byDispose || tapped_) return;
        for (const Value& row : waitShow_) place(row);
        net().dispatchEvent(EVENT_QUICK_CHANGE);
    }

private:
    void show(const Value& row) {
        skillModel_ = row;
        widget.get<Image>("img_skill").load("skill/" + row["id"].str() + ".png");
        widget.get<Text>("txt_name").set(row["name"]);
        widget.get<Text>("txt_desc").set(inTwoLines(row["desc"].str()));
        quick_index_ = place(row);
    }

    void goOn() {
        if (quick_index_) fly(*quick_index_);
        tapped_ = waitShow_.empty();
        if (tapped_) return close();
        show(waitShow_.front());
        waitShow_.pop_front();
    }

    void fly(int slot) const {
        constexpr double kFlight = 0.3;
        constexpr int kOverAll = 1000;
        Value goal = LayerManager::callPanel("miniskill", "getQuickSkillPos", slot);
        if (!goal) return redrawSlot(slot);
        Image icon = widget.get<Image>("img_skill");
        Image copy = Image::create(icon.picture());
        Node layer = LayerManager::getLayerByName("tips_layer").layer;
        layer.add(copy, kOverAll, "flying_skill").setSize(icon.size());
        copy.setPosition(layer.toLocal(icon.toWorld({icon.width() / 2, icon.height() / 2})));
        Vec2 end = layer.toLocal({static_cast<float>(goal["x"].num()), static_cast<float>(goal["y"].num())});
        copy.run(act::sequence({act::backIn(act::moveTo(kFlight, end)), act::call([slot] { redrawSlot(slot); }), act::removeSelf()}));
    }

    std::deque<Value> waitShow_;
    Value skillModel_;
    std::optional<int> quick_index_;
    bool tapped_ = false;                          // the last one is on its way to its slot
};

static Value sample() { return {{"skillId", 130000001}, {"model", GameConfigManager::getSkill(Skills::kPoison, 1)}}; }
PANEL(Panel_skill_open, .layerLv = 3, .esc = true, .sample = sample);
