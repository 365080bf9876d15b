// Casts the main role's skills, and shows what everybody in view casts. The code stands in control/skill/.
//
// A skill goes by its prefix; 0 is none, and where one is cast it is the basic attack. A cast is sent and played at once;
// what it did comes from the server later, as for everybody else's.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "app/control/main_role/MainRole.h"

namespace SkillControl {

void initVar();                                    // as new, for the next login
void init();                                       // when the learnt skills are known

// Casting ----------------------------------------------------------------------------------------------------------

// True when the cast went out, or the figure has set off to get in range.
bool manaulUseSkill(int prefix = 0);               // a skill button
bool useSkill(int prefix = 0, bool showError = false, bool selectedTarget = false);    // the last: it may choose a target
void doUseSkill(const Value& row, const MainRole::AimGhost& target, bool forceAttackTarget = false, bool chaintOver = false);
void setPublicSkill(int prefix = 0);               // the basic attack; 0: that of the job
void try2UseYinShenSkill();                        // hides from a boss nearby, if the player's settings say so

// The public cooldown: a pause after a cast, for the skills that wait for it.
void updatePublicSkillCd();                        // by the attack speed
bool isPublicCding();
double getPublicCdTime();                          // ms left, 0 when it does not run

bool checkPosCanAttack(int x1, int y1, int x2, int y2, int distance);      // within a square
bool checkIsSameDir(Tile tile);                    // the main role faces it
bool checkIsJingHua(int prefix);                   // the refined god form, which no buff can forbid
bool checkCanUse(const Value& row, const MainRole::AimGhost& target, bool notShowError = false);   // no chant; fit to be devoured
double getCardHP();                                // the most life that a monster may have to be devoured

// Areas ------------------------------------------------------------------------------------------------------------

// With the runes on the skill: "tf_R_Distance" its distance, "tf_R_Radio" its "rangePars".
Value getJueXingSkillValue(const Value& row, std::string_view kind);
struct RangeTargets {
    std::vector<std::string> ids;
    size_t limit = 100;                            // so many of them are struck
};
RangeTargets getRangeTarget(const MainRole::AimGhost& target, const Value& rangeType, const Value& rangePars, Tile release,
                            bool forceAttackTarget = false);
bool checkTargetCanAttack(const CCNetGhost& ghost, bool isTarget, int pkType);     // a PK_ relation, -1 for any

// Casting by itself ------------------------------------------------------------------------------------------------

void startAutoCastSkill();                         // one step of automatic fighting: finds a target and casts
void useDefaultSkill();                            // the skill pressed last, else the basic attack
MainRole::AimGhost selectNearestTarget(bool isManaul);         // by hand it also selects, but only while nothing is aimed at
bool isPrey(const MainRole::AimGhost& aimed);      // whom blows may follow by themselves: others were only selected to be looked at
void try2Counterattack(const CCNetGhost& attacker);

void initAutoQueue();                              // the skills that take turns: lent ones, the player's own list or the job's
void initSkillStore();                             // drops what is not learnt from the player's own list
void addSkill2AutoQueue(int prefix, bool back);    // second stages, which go before all others
void removeSkill2AutoQueue(int prefix);
int getAutoUseSkillId();                           // whose turn it is, 0 when none is ready
bool notHaveDuShuBuff();                           // poison would take on the target

// Combos and chants ------------------------------------------------------------------------------------------------

void useLianJi();                                  // chains the skills of the four combo slots and casts the first
void clearLianJiState();
void enterChaint(const MainRole::AimGhost& target, const Value& row, Tile release);
void chaintEnd();                                  // the chant is over: the cast
void breakSkill();                                 // the chant, or what would follow the last cast
void try2BreakSkill();                             // the same, once it has stalled
void handle_enter_chaint(const Value& chant);      // of somebody else
void handle_break_skill(const Value& casterId);

// Collecting -------------------------------------------------------------------------------------------------------

bool checkDoCollect(const Value& id);              // true: collecting, or about to
void directDoCollect(const Value& id);             // without a progress bar
void collectResp(const Value& reply, int result, const Value& id);     // opens "Panel_caijiprogress" {time, info, target}
void collectFinish(const Value& target, const Value& id = {});         // its row, and its id unless it is still aimed at
void breakCollect();
void doOtherCollect(const Value& playerId, double ms, int x, int y);

// What casts did ---------------------------------------------------------------------------------------------------

void handle_use_skill(const Value& result);
void play_fs_text(const Value& message);           // reflected damage
void handle_use_shenshou_skill(const Value& attacker, const Value& targets, double beastType);

struct Sides {                                     // what the player has to do with a blow
    bool ownAttacker = false, ownPetAttacker = false, ownTarget = false, ownPetTarget = false;
};
void play_hp_text(const Value& hit, double change, const Avatar& avatar, Sides sides, double delay);
// Numbers that float from a figure after so many ms: the ordinary one jumps away, the special one strikes out sideways.
Node handle_notify_injury(const Avatar& avatar, std::string_view font, const std::string& text, double delay = 0);
Node handle_notify_injury_special(const Avatar& avatar, std::string_view font, const std::string& text, double delay = 0);

// Playing ----------------------------------------------------------------------------------------------------------

void playSkillAction(const Avatar& avatar, const Value& action, int x, int y);     // [state, ms, -1, -1, repeats]
void playCollectAction(const Avatar& avatar, double ms, int x, int y);
void playSkillHitBack(const Avatar& avatar, int state, int x, int y);
double playDieFly(const Avatar& attacker, const Avatar& target);                   // ms of the flight
// Each effect is [type, effect, delay, total, fifth, sixth]: see CCGhostManager::castSkill. Own: the main role's cast.
void playSkillEffect(const Value& effects, const Value& ownerId, int direction, int x, int y, bool own = false);
Value getSuitSkillEffect(const CCNetGhost& caster, const Value& row);
std::vector<Vec2> getRandomPos(double radius, int count);                          // a ring, in points

}  // namespace SkillControl
