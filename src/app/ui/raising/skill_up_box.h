// The one skill of a beast or an artefact: a block in its page, and the dialog in which it is raised.
//
//     <SkillBlock w="420"/>                        node_skill with its icon and words, and btn_shengjie, which opens the dialog
//
//     skill_.bind(widget, [this] { ask(C_3383_IntIdMsg, ..., {.store = ..., .draw = [this] { skill_.celebrate(); }}); });
//     skill_.show({.rows = rowsOfType, .level = record["skillLv"].i()});            // whenever something changed
//
// It is a member of its page.
#pragma once
#include <functional>
#include <optional>

#include "engine/node.h"

struct RaisedSkill {                               // in this order
    Value rows;                                    // one for each level from 1: {skillId, itemId = "I7601001,2", the cost of the next}
    int level = 0;                                 // 0: not learnt
    bool promisesTop = false;                      // while it is not learnt the block shows the top level, not the first
    bool hidesCost = false;
    bool buttonStays = false;                      // at the top level
    std::optional<bool> red = {};                  // the opener's dot; else: it is learnt and the cost is held
};

class SkillUpBox {
public:
    static constexpr char kLayout[] = "uilayout/UI_specail_fabaoskillup.csb";

    void bind(Node page, std::function<void()> raise, std::string backdrop = {});
    void show(const RaisedSkill& skill);
    void celebrate() const;                        // a level was gained

    // Also for a panel that is this dialog alone. Its button is "btn_cancle".
    static void updateSkillUpPanel(Node dialog, const RaisedSkill& skill);

private:
    void updateSkill() const;
    void openDialog();

    Node page_, dialog_;
    std::function<void()> raise_;
    std::string backdrop_;
    RaisedSkill skill_;
};
