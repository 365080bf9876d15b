// The runes that the skills wear: a ring of a job's six skills, and the three slots of the one in its centre.
#include <array>

#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/skills.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/panels/awakening/awakening.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"
#include "engine/actions.h"

using namespace GameConfigManager;

namespace {

// The job number is compared with a skill's "pro" and with net().mJob. The picture lacks its
// ending: showJob() adds ".png" for the chosen job and "_0.png" for the others.
struct Job {
    const char* button;
    int job;
    const char* picture;
    int skills[2];                                 // those that take runes
};
constexpr Job kJobs[]{{"btn_job_0", 2, "jxbtn_huang_t", {120005, 120025}},
                      {"btn_job_1", 0, "jxbtn_lan_t", {100005, 100025}},
                      {"btn_job_2", 1, "jxbtn_zi_t", {110005, 110025}}};

constexpr int kRingSlots = 6, kRuneSlots = 3;
// Six slots stand at places -2 to 3 and the centre is 0. Places -2 to 2 are in sight, so five
// skills show and one waits.
constexpr int kWaiting = 3;                        // places from the centre: that of the slot out of sight
constexpr float kSpacing = 184, kCentreScale = 1.3f;

constexpr int kFirstAwakeningSkill = 3, kSecondAwakeningSkill = 7;     // a skill's "pos"

bool takesRunes(const Value& skill) { return skill["pos"] == kFirstAwakeningSkill || skill["pos"] == kSecondAwakeningSkill; }
// The guide counts skills from 0 and positions count from 1, hence the minus one. The rune slot
// stays counted from 1.
bool isOpen(const Value& skill, int slot) { return GuideManager::checkFuWenIsOpen(skill["pos"].i() - 1, slot); }
bool hasCandidate(const Value& skill, int slot) { return isOpen(skill, slot) && GuideManager::hasBetterFuWen(skill["id"], slot); }

bool hasCandidate(const Value& skill) {
    return anyOf(1, kRuneSlots, [&](int slot) { return hasCandidate(skill, slot); });
}

// Each at the level that the character has learnt, by position.
Value ringSkillsOf(int job) {
    constexpr int kFirstPosition = 2, kLastPosition = 7;
    List skills;
    for (const Value& row : gameSkills.rows().items()) {
        int position = row["pos"].i();
        // Takes the job's rows at positions 2 to 7 and leaves out those with a "previd".
        if (position < kFirstPosition || position > kLastPosition || row["pro"] != job || row["previd"]) continue;
        if (row["lv"].i() == net().getSkill(row["id"])["lv"].i()) skills.push(row);
    }
    skills.sort([](const Value& a, const Value& b) { return a["pos"].i() < b["pos"].i(); });
    return skills;
}

}  // namespace

// skills_ holds the ring's rows and centre_ says which slot is in the middle; all that the rune
// part shows is worked out from these two. showJob() fills the ring, rotateTo() moves centre_, and
// both then call showRunes(). Wearing or taking off a rune comes back as EVENT_FUWEN_EQUIP, which
// redraws the same way.
class Panel_juexing_fuwen : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_juexing_fuwen.csb");
        Awakening::bindMapButton(widget.get("btn_get"));
        MyUtil::bindHelp(widget.get("btn_shuoming"), "juexing_fuwen");
        widget.get("btn_tujian").onClick([] { LayerManager::open("Panel_juexing_fuwen_tujian"); });
        MyUtil::downAndLoadTexture(widget.get("img_top"), "imgbg/jxbg_top_fuwen.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_center"), "imgbg/jxbg_center.png", true);

        // The reference to the job may be kept by the handler, since kJobs lasts as long as the
        // program.
        for (const Job& job : kJobs) widget.get(job.button).onClick([this, &job] { showJob(job.job); });
        for (int slot = 1; slot <= kRuneSlots; ++slot) runeSlot(slot).onClick([this, slot] { tapRuneSlot(slot); });
        for (int slot = 1; slot <= kRingSlots; ++slot) ringSlot(slot).onClick([this, slot] { rotateTo(slot); });
        showJob(net().mJob);
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_FUWEN_EQUIP, [this] { showRunes(); });
    }

private:
    Node ringSlot(int slot) const { return widget.get("skill_" + std::to_string(slot)); }
    Node runeSlot(int slot) const { return widget.get("fuwen_" + std::to_string(slot)); }
    // Slots count from 1, as the node names do, while the array counts from 0.
    Value skillAt(int slot) const { return skills_[static_cast<size_t>(slot) - 1]; }
    Value centreSkill() const { return skillAt(centre_); }
    Value wornIn(int slot) const { return getGameSkillFuWenById(net().getJueXingFuWenEquipBySkill(centreSkill()["id"])[slot]); }

    // The ring -----------------------------------------------------------------------------------------------------

    // The second skill, the first that takes runes, stands in slot 3.
    void showJob(int job) {
        for (const Job& each : kJobs) {
            Node button = widget.get(each.button);
            button.as<Button>().load(each.job == job ? "tab.selected" : "tab");
            showArtOver(button.get("img_job"), std::string(each.picture) + (each.job == job ? ".png" : "_0.png"));
        }
        Value skills = ringSkillsOf(job);
        for (int slot = 1; slot <= kRingSlots; ++slot) {
            // Slot 1 takes the last skill and the others follow on from slot 2. With all six
            // positions present, slot 1 holds position 7, slot 2 position 2 and slot 3 position 3,
            // so both skills that take runes are in sight when slot 3 is in the centre.
            Value skill = slot == 1 ? skills[skills.size()] : skills[slot - 1];
            if (!skill) break;
            skills_[static_cast<size_t>(slot) - 1] = skill;
            Node icon = ringSlot(slot).get("img_icon").setGray(!takesRunes(skill));
            MyUtil::loadTextureToVirutalSize(icon, formatText("skill/%d.png", {skill["id"]}), true);
            ringSlot(slot).get<Text>("txt_name").set(skill["name"]);
        }
        settleRing();
        showRunes();
    }

    // Adding six and two keeps the left side of the remainder from going negative. With centre_ at
    // 3, slot 5 gives 10 % 6 - 2 = 2, slot 1 gives 6 % 6 - 2 = -2, and slot 6 gives 11 % 6 - 2 =
    // 3, the waiting place.
    int placeOf(int slot) const { return (slot - centre_ + kRingSlots + 2) % kRingSlots - 2; }     // -2 to kWaiting
    // Also takes places beyond the range of placeOf(), such as -3, for a slot that enters or
    // leaves on the left.
    Vec2 pointOf(int place) const {
        Size ring = widget.get("lay_ring").size();
        return {ring.w / 2 + kSpacing * static_cast<float>(place), ring.h / 2};
    }

    // Puts each slot straight where centre_ says it belongs, whatever movement was under way. It
    // depends on nothing but centre_, so it may be called at any time.
    void settleRing() const {
        for (int slot = 1; slot <= kRingSlots; ++slot) {
            Node node = ringSlot(slot);
            node.stopAllActions();
            node.setPosition(pointOf(placeOf(slot))).setScale(slot == centre_ ? kCentreScale : 1).setVisible(placeOf(slot) != kWaiting);
        }
    }

    // One place at a time, until the slot is in the centre.
    void rotateTo(int target) {
        constexpr double kSeconds = 0.2;
        const int distance = placeOf(target);
        if (distance == 0) return;
        const int move = distance > 0 && distance != kWaiting ? 1 : -1;
        // A tap may come in the middle of a step. The pending step is dropped and the ring jumps
        // to where that step was going, which is right because centre_ was moved on when the step
        // began.
        widget.stopTimer(turning_);
        settleRing();
        for (int slot = 1; slot <= kRingSlots; ++slot) {
            // The waiting slot has to come in from the side the ring is moving away from: with
            // move 1 it goes from place 3 to 2, with move -1 from -3 to -2. Taking its place as 3
            // in both cases would send it the wrong way.
            int from = placeOf(slot) == kWaiting ? kWaiting * move : placeOf(slot);
            // The slot at place "move" is the one about to arrive in the centre, so it grows while
            // the others go to normal size.
            float scale = from == move ? kCentreScale : 1;
            ringSlot(slot).setVisible(true).setPosition(pointOf(from));
            ringSlot(slot).run(act::together({act::moveTo(kSeconds, pointOf(from - move)), act::scaleTo(kSeconds, scale)}));
        }
        // Wraps around within 1 to 6: from 6 with move 1 it is 12 % 6 + 1 = 1, from 1 with move -1
        // it is 5 % 6 + 1 = 6. This must come after the loop above, which needs the places before
        // the step.
        centre_ = (centre_ - 1 + move + kRingSlots) % kRingSlots + 1;
        showRunes();
        turning_ = widget.after(kSeconds, [this, target] {
            // Hides the slot that has just slid out to the waiting place, which was kept visible
            // during the step.
            settleRing();
            rotateTo(target);
        });
    }

    // The runes ----------------------------------------------------------------------------------------------------

    void showRunes() const {
        widget.get("img_close").setVisible(!takesRunes(centreSkill()));
        widget.get("lay_runes").setVisible(takesRunes(centreSkill()));
        for (int slot = 1; slot <= kRuneSlots; ++slot) showRuneSlot(slot);
        for (int slot = 1; slot <= kRingSlots; ++slot)
            RedNodeManager::showRed(ringSlot(slot).get("img_frame"), hasCandidate(skillAt(slot)));
        // skills_ knows only the job on show, so the dots of the job buttons go by the two skills
        // listed in kJobs.
        for (const Job& job : kJobs)
            RedNodeManager::showRed(widget.get(job.button),
                                    hasCandidate(getSkill(job.skills[0], 1)) || hasCandidate(getSkill(job.skills[1], 1)));
    }

    void showRuneSlot(int slot) const {
        constexpr Color kLocked{255, 0, 0}, kEmpty{124, 107, 84};
        const Node node = runeSlot(slot);
        const bool open = isOpen(centreSkill(), slot);
        // A locked slot is treated as empty. The slot thus has three looks: a rune with its name,
        // an add sign when open, or a lock.
        const Value rune = open ? wornIn(slot) : Value();

        // The icon takes no taps itself, as they belong to the slot node, where tapRuneSlot() is
        // bound.
        MyUtil::setItemInfo(node.get("node_item"), {.id = rune["id"], .is_bind = 0}).setTouchable(false).setVisible(bool(rune));
        showArtOr(node.get("img_add"), open ? "img_lvshizi.png" : "jximg_suo.png", open ? "icon.add" : "icon.lock").setVisible(!rune);
        Text name = node.get<Text>("txt_name");
        if (rune) showItemName(name, rune["id"]);
        else name.set(open ? "空" : "未解锁").setColor(open ? kEmpty : kLocked);
        RedNodeManager::showRed(node.get("img_frame"), hasCandidate(centreSkill(), slot));
    }

    // A locked slot does nothing, an empty one goes straight to the choice of runes, and a filled
    // one shows the rune's tip with buttons to replace it or take it off.
    void tapRuneSlot(int slot) {
        if (!isOpen(centreSkill(), slot)) return;
        // The skill and the rune are fixed at the time of the tap, so the tip's buttons still mean
        // this skill if the ring has turned since.
        const Value skill = centreSkill()["id"];
        const Value rune = wornIn(slot)["id"];
        auto pick = [skill, slot] { LayerManager::open("Panel_fuwen_wear", {{"skill_id", skill}, {"w_index", slot}}); };
        if (!rune) return pick();
        // takeOff() needs this panel, hence the wrapper. The other button holds only the two
        // values and can do without.
        auto takeOffThis = whileOpen([this, skill, slot, rune] { takeOff(skill, slot, rune); });
        TipsManager::show(rune, {}, List{TipsManager::tipButton("替换", pick), TipsManager::tipButton(LangConst("common_off"), takeOffThis)});
    }

    void takeOff(const Value& skill, int slot, const Value& rune) {
        // The request counts slots from 0, the stored runes from 1: slot 1 is sent as 0 but stored
        // as 1. The rune is marked as taken off by storing the text "null".
        ask(C_3338_IntStrMsg, {{"intValue", slot - 1}, {"strValue", rune}},
            {.store = [skill, slot](const Value& answer) { Awakening::storeWornRune(answer, skill, slot, "null"); }});
    }

    std::array<Value, kRingSlots> skills_;         // the row of each slot of the ring
    // A slot from 1 to 6. It already names the new centre while a step is still moving.
    int centre_ = 3;
    int turning_ = 0;                              // the timer that ends a step of the ring
};
PANEL(Panel_juexing_fuwen, .sampleCommand = Awakening::kSampleCommand);
