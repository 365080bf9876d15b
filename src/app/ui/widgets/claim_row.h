// A goal with its rewards, which is unreached, claimable or claimed.
//
//     <List name="list" picture="list" pad="8" gap="6"><ClaimRow/></List>
//
//     Com_listView list(widget.get("list"), goals, [this](Node cell, const Value& goal) {
//         ClaimRow(cell).show({.status = goal["status"], .title = goal["desc"].str(), .rewards = goal["rewardPar"],
//                              .claim = [this, goal] { claim(goal); }});
//     });
//
// <ClaimRow/> is the cell of an upright list, <ClaimCard/> that of a lying one, and <ClaimBox/> a single reward that is
// claimed by a tap on it. A cell of your own holds <Claim/> (btn_get, btn_go, img_get) and perhaps <Rewards/> (list_reward),
// txt_title and txt_progress; what a cell lacks is left out.
#pragma once
#include <functional>
#include <string>

#include "engine/node.h"

class ClaimRow : public Node {
public:
    struct Goal {                                  // in this order
        Value status;                              // Const::Active_CanGet or Active_HasGet; anything else is unreached
        std::string title = {};                    // markup
        Value amount = {}, need = {};              // "3/5"
        Value rewards = {};                        // in any form of MyUtil::itemsOf
        std::function<void()> claim = {};
        std::function<void()> go = {};  // while unreached, a button that leads there in place of the grey one; of a box, its tap
        std::string claimTitle = {}, goTitle = {}; // else those of the layout: "领取", "前往"
        std::string unreachedTitle = {};           // of the grey button, such as "未达成"
        bool redDot = true;                        // on the button while it can be claimed
        int glow = 0;                              // and this effect, such as kGlow
    };

    static constexpr int kGlow = 470290;

    explicit ClaimRow(Node cell) : Node(cell) {}
    const ClaimRow& show(const Goal& goal) const;

    static int statusOf(bool reached, bool claimed);

private:
    void showButtons(const Goal& goal) const;
    void showBox(const Goal& goal) const;
};
