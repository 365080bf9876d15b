// A page with boss groups on the left, and the selected one's model, name and drops on the right.
#pragma once
#include <vector>

#include "app/ui/panel.h"
#include "app/ui/widgets/Com_listView.h"

struct RareBossMap {                               // one boss of a group, on one map
    Value map_id, jz_id;
    int refresh_state = 0;                         // above 0: it is up
    double end_time = -1;                          // when it will be, in server milliseconds
};

struct RareBossEntry {
    Value group;                                   // its row of GameBossgroup
    Value monster_id;
    int refresh_state = 0;                         // 1: one of them is up. Of a personal or black-card boss: the kills left
    bool focus_state = false;                      // one of them is followed singly
    std::vector<RareBossMap> map_id;               // never empty
    bool is_geren = false, is_heika = false;

    int groupId() const { return group["id"].i(); }
    bool isShared() const { return !is_geren && !is_heika; }
};

namespace BossHall {

// Fills <BossModel/> and <BossDrops/>; without a group it empties them.
void showBoss(Node page, const Value& group, const Value& model, bool dropsGlow = true);

}  // namespace BossHall

class BossListPage : public Panel {
protected:
    static constexpr int kMapPlaces = 4;

    virtual bool lists(const Value& /*group*/) const { return true; }
    virtual void setMonsterListItem(Node row, const RareBossEntry& entry) = 0;
    virtual void setRightMessageInfo(RareBossEntry* entry, int position) = 0;      // null: the list is empty

    void setUp(const std::string& layout, const std::string& background);
    void takeList(const Value& bosses);                                    // the server's
    std::vector<RareBossEntry> entriesOfList() const;                      // by group id
    int positionOf(const Value& groupId) const;                            // 1 when it is not listed
    void showList(int position);                                           // of boss_list, with this one selected
    RareBossEntry* selectedEntry();                                        // null: none
    void showSelected();
    void showEntry(const RareBossEntry* entry, bool withTitle, bool dropsGlow) const;

    Value bossInfo;                                // the last list
    std::vector<RareBossEntry> boss_list;
    Com_listView list_;

private:
    double toldAt_ = 0;                            // when bossInfo came, in server milliseconds: its waits count from then
};
