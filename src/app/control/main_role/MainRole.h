// The player's own figure: where it goes, what it fights, what it picks up.
//
// While it stands, a tick every 0.1 s decides what it does next; during an approach the end of each action does. Others are
// known by the ids of their entities, nothing where there is none.
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>

#include "native/world/avatar.h"
#include "native/world/ghosts.h"

namespace MainRole {

// The figure -------------------------------------------------------------------------------------------------------

inline Value mId;                                  // this and the next as updateAttr() found them last
inline int mX = 0, mY = 0, mDir = 0, mJob = 0;
inline int curAreaId = -1;                         // of the map, where it stands
inline bool notControl = false;                    // a buff leads it
inline bool isYinShen = false;                     // a buff hides it
inline bool isSetAutoShield = false;               // others are hidden by automatic shielding
inline std::unordered_map<int, int> ys_st_levels;  // element power -> level

void resetMainRole();                              // there is a new figure: the ticks begin
void dispose();                                    // they end
void initVar();                                    // as new, for the next login

Avatar getMainRole();                              // nothing before the login
inline bool hasAvatar() { return bool(getMainRole()); }
Value getAttr(int key);                            // any AttributeIndex
int getState();                                    // STATE_..., -1 without a figure
bool isDead();
bool isMoving();
int getDir();
Avatar updateAttr();
Tile getLogicPosPos();                             // under the drawn figure, which is ahead of its own tile while it walks
bool canMove();
bool canAttack();
bool canUseMagic();

struct Permission { bool can; std::string why; };  // why not
Permission canFly();
Permission mapCanFlyOut();
bool mapCanAutoFight();

void updateName();
void updateFaBaoPos();
void addTalkText(const Value& id, const std::string& text, std::function<void()> shown = {});  // a speech bubble over anybody

// Whom it deals with -----------------------------------------------------------------------------------------------

inline Value _aimGhostID;                          // selected
inline Value _attackTargetId;                      // struck until it dies
inline Value _followTarget;                        // approached, to within _moveToNearAttack tiles
inline int _moveToNearAttack = 0;
inline Value _selectTarget;                        // the player in the target frame
inline std::string curHeroAttackId, curAttackSelfId;           // whom the pet struck last, and the player who struck last
inline int heroAttackTick = 0, attackSelfTick = 0; // ticks until these are forgotten

// The nearest enemy of a kind, 0 for any. Monsters that do not strike first only count for 0.
CCNetGhost getNearEnemy(int kind = Const::GHOST_MONSTER);
CCNetGhost getNearCpllect(int x, int y);           // what can be collected nearest to a tile
bool checkNearHaveBoss();
inline NetCC::Ids getNearPlayer() { return NetCC::getNearGhost(Const::GHOST_PLAYER); }

struct AimGhost : CCNetGhost {                     // as it is now
    Value mId;
    int mType = 0, pkRelation = 0, mX = 0, mY = 0;
    double mCollectTime = 0, mHp = 0;
};
AimGhost getAimGhost(const Value& id = _aimGhostID);
bool checkTargetCanAttack();                       // the selected one is an enemy
bool isAimGhostCanCollect(const Value& id = _aimGhostID);

void selecteNearMonster();                         // pressed again: the next enemy
void selecteNearPlayer();
void selecteNearTarget(const Value& templateId, const Value& except = {});
void clearAimGhost();

std::optional<Tile> findAttackPos(const Value& id, int range = 1);
Tile findDirAttackPos(int x, int y, int direction, int range, bool stopAtBlock);       // the farthest free tile ahead
std::optional<Tile> getRandomMovePos();

// Fighting ---------------------------------------------------------------------------------------------------------

inline bool _autoFight = false;                    // it fights by itself
inline int lastClickSkill = 0;                     // skills by their prefix, 0 for none: this one comes next
inline int nextAutoUseSkillId = 0, attackCount = 0;            // what follows the last cast by itself, and how many times
struct Chaint { Value skill, targetId; Tile tile; };           // the row, and where it goes
inline std::optional<Chaint> curChaintSkill;       // being chanted
inline double nextAutoUseTime = 0;                 // ms: when either began
inline bool isCollecting = false, isReqCollect = false;
inline int oldState = -1;                          // -1 starts the time of standing idle anew
inline double startStandTime = 0;                  // ms

void startAutoFight();
void stopAutoFight();                              // an automatic walk goes on
void startCancelAutoFight();                       // the fight button
void stopMoveAndFight(bool keepSkill = false);
void quickDoNextAction(bool force = false);        // without waiting for the end of this one; force: even of a walk
void doFollow(const Value& id);
void preCheckUseSkill();                           // decides what to do next

// Travelling -------------------------------------------------------------------------------------------------------

// What to do at the end of a travel or on the next map: a link command, the id of a task, or a word ("autofight", "hangup",
// "leavemap", "randomMove", "autodomaintask").
inline Value _taskTarget;
inline Value _autoMoveMapId;                       // where a travel ends
inline int _autoMoveX = -1, _autoMoveY = -1;       // -1 without one
inline std::optional<Tile> start_point;            // where its present leg began
inline bool needAutoMove = false;                  // it begins after the present action
inline bool isAutoMoving = false;                  // the HUD shows one
inline bool _rockCliecked = false;                 // the joystick is held

struct Travel {
    Value mapId;
    int x = -1, y = -1;                            // -1: anywhere on that map
    std::optional<int> flag = {};                  // move_to_... or walk_to_...; without one that of the last travel
    Value transferId = {};                         // the flight to take where no way leads
    bool noDisplay = false;                        // the HUD does not tell of it
    Value taskTarget = {};
};
void startAutoMoveToMap(const Travel& travel, bool keepSkill = false);
void startAutoMove(const Travel& travel);          // fighting goes on
void stopAutoMove();
void clearMoveState();                             // ends the walk alone: targets stay
void mapChange();                                  // it has entered a map

// Drops ------------------------------------------------------------------------------------------------------------

inline bool _autoPlayerPick = true;                // it picks up while it fights by itself
inline bool _autoPickItem = false;                 // and before it fights on

struct DropPickEntry { int type = 0, x = 0, y = 0; bool isVirtual = false; };          // "virtual" things take no room in the bag
using DropList = std::map<std::string, DropPickEntry>;         // by entity
inline DropList _dropItems;                        // what is to be picked up

struct Pick { bool pick; int type; };              // a PickUpType, 999 for the rest
Pick checkItemCanPick(const Value& row, bool all = false);     // by the player's settings
std::optional<DropPickEntry> getPickEntry(const Value& id, bool all = false);          // of a drop that is wanted and free
void addNeedPickItem(const Value& id, bool all = false);
void remNeedPickItemById(const Value& id);
void remNeedPickButVirtualItem(DropList& list = _dropItems);
void cleanNeedPickItems();
bool haveNeedPickItem(bool lookAround = false, const DropList& list = _dropItems);
Value getNearestId(int type = -1, const CCNetGhost& pet = {}, const DropList& list = _dropItems);  // -1: any type
void setAutoPlayerPick(bool on);

void startAutoPickup();                            // the pick-up button
void pickByHand(const Value& id);                  // goes there and takes it
bool sendPickUpItem(const Value& id, bool byPet = false);      // false: not now
void sendPickUpItems(const NetCC::Ids& ids);

// Life and death ---------------------------------------------------------------------------------------------------

void ghostDie(const Value& id, const Avatar& avatar, const Value& attacker = {});      // anybody
void selfRelive();

inline bool printLog = false;                      // GM: the next decision tells what it rests on

}  // namespace MainRole
