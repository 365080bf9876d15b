// The page of the eight wing skills: each is learnt and raised with its own book.
#pragma once
#include "app/ui/panel.h"
#include "app/ui/widgets/Com_listView.h"

class WingSkills {
public:
    void bind(Panel& window, int first);           // a position outside the list is 1
    void handleChange(const Value& skillId);       // of any skill; with its level

private:
    void setCurSeleSkill(int position) const;
    void raise(Panel& window) const;

    Node page_;
    Com_listView list_;
};
