// Casts skills and shows what others cast.
#pragma once
#include "core/value.h"

namespace SkillControl {

void init();                                       // from the learnt skills
void initAutoQueue();                              // what it casts by itself: the player's own list or that of the class
void handle_use_skill(const Value& cast);
void handle_break_skill(const Value& skillId);
void handle_enter_chaint(const Value& chant);
void play_fs_text(const Value& message);           // a skill's floating text
void doOtherCollect(const Value& playerId, double ms, int x, int y);   // somebody collects at a tile
void breakSkill();                                 // the chant, or what would follow
void directDoCollect(const Value& monsterId);      // without a progress bar
void playSkillEffect(const Value& effects, const Value& ownerId, int direction, int x, int y);
void handle_use_shenshou_skill(const Value& owner, const Value& target, double skill);         // of a divine beast
void updatePublicSkillCd();                        // by the attack speed
void breakCollect();                               // stops gathering

// Casting at the selected entity. Skills go by their prefix, 0 is the basic attack.
bool useSkill(int prefix = 0);                     // false: refused. Out of range, the figure walks there first
void useDefaultSkill();                            // the one pressed last, else the basic attack
void startAutoCastSkill();                         // fighting by itself: finds a target and casts
void try2BreakSkill();                             // what should have followed the last cast and never came
void chaintEnd();                                  // the chant is over: the cast
bool checkPosCanAttack(int x1, int y1, int x2, int y2, int range);
bool checkDoCollect(const Value& id);              // true: collecting, or about to

}  // namespace SkillControl
