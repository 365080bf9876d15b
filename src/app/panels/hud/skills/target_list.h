// The list of enemies in view, players and monsters on two tabs, and the guide's arrows that lead to the right monster.
#pragma once
#include <optional>

#include "app/ui/widgets/Com_listView.h"
#include "native/world/ghost.h"

class TargetList {
public:
    void init(Node root);                          // listens for as long as the root lives
    void hide() const { panel_.setVisible(false); }
    void openForNextMonster();                     // unless it shows already

private:
    enum Tab { Players = 1, Monsters = 2 };
    static Tab tabOf(const CCNetGhost& ghost);
    bool shows(Tab tab) const { return panel_.visible() && target_index_ == tab; }

    void listen(Node root);
    void open();
    void close();
    bool fill(Tab tab, bool nearestFirst = false); // false: nobody is there
    void showTargets();
    void showAttacker(Node row, const CCNetGhost& ghost) const;
    void clickAttacker(const CCNetGhost& ghost) const;
    void add(const CCNetGhost& ghost);
    void remove(const CCNetGhost& ghost);

    void checkArrows();
    void showRowArrow() const;
    void removeArrows();

    Node panel_;
    std::optional<Com_listView> list_;
    Tab target_index_ = Players;
    List near_target_;
    Value arrow_task_model_;                       // the row of the task that an arrow is shown for
    bool addEnemyAndShow_ = false;
    bool attackListIsShow_ = false;
};
