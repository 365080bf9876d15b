// The slots of skills and items, on the phone and on the PC: what they show (quick_bar.cpp) and what touches and keys do
// with them (quick_bar_use.cpp). Slots go by their number in net().quickBarList.
#pragma once
#include <map>
#include <optional>

#include "app/panels/hud/shared/cooldown.h"

class QuickBar {
public:
    static constexpr int kKnockBackSlot = 10, kComboSlot = 11;

    // Listens for as long as the root lives.
    void init(Node root, const std::map<int, Node>& slots);
    void setWheel(Node firstPage, Node secondPage);                // the phone's: a drag on any slot turns it
    void showAll();
    void followBuffs(const Value& prefix);         // a buff has changed the running cooldown of this skill
    bool showCardSkillEffect(bool wanted);         // answers whether it glows
    Node node(int index) const;
    void use(int index);                           // as its key does

private:
    enum EntryType { ItemEntry = 1, SkillEntry = 2 };
    struct Slot {
        int index = 0;
        Node node, glow;
        Image icon, typeMark;
        Text count;
        Cooldown cooldown;
        Value data;                                // the entry that it shows, which need not be that of the quick bar
        std::optional<Vec2> dragStart;             // of the finger that lies on it
        bool isDragged = false;

        bool holds(EntryType type) const { return data["type"] == int(type); }
        Value skill() const;                       // its record, when it holds a learnt one
    };

    void addSlot(int index, Node node);
    void listen();
    void refreshQuickBarIndex(int index, const Value& entry, bool force = false);
    void showSkill(Slot& slot, const Value& skill);
    void showItem(Slot& slot);
    void showEmpty(Slot& slot);

    void handleSkillLock(const Value& lent);
    void handleKnockBack(const Value& change);
    void handleSkillCD(const Value& prefix, double publicMs);
    void handleItemCD(const Value& event);
    void runCooldown(const Slot& slot, double leftMs, double wholeMs, double publicMs);
    std::function<void()> endCheck(const Slot& slot);
    void removeKnockBackBubble();

    void touched(Slot& slot, const Touch& touch);
    void released(Slot& slot);
    void openTipsSoon(const Value& entry, bool atLeastLevelOne);
    void touchUseSkill(int prefix);
    void drag(Slot& slot, Vec2 point);
    void showPage(int page);

    Node root_;
    std::map<int, Slot> img_skills_;
    bool skillLock_ = false;                       // lent skills stand in place of the player's own
    std::string jitui_qipao_;
    int longPress_ = 0;                            // its timer

    Node pages_[2];
    int cur_show_skill_ = 0;
};
