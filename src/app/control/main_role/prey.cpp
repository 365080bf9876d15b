/*
 * Keeps in one static record, prey, what the role hunts on a map, a kind of monster or a single
 * boss, and turns it into the next enemy or the next tile to walk to. setPrey() and rememberBoss()
 * replace the whole record. The searches read it through hunts(), which checks map and task and
 * may itself empty the record. A hunt for a boss doesn't depend on a task: it lasts until he
 * falls, his place is found deserted or another prey is set.
 */
#include "app/control/main_role/prey.h"

#include "app/const/Const.h"
#include "app/control/ghost_tile.h"
#include "app/control/main_role/parts.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/monsters.h"
#include "app/net/NetClient.h"
#include "native/world/monster_quality.h"

using namespace Const;

namespace MainRole {

namespace {

struct Prey {
    Value templateId;
    std::string mapId;
    Value taskId;                                  // that asks for it
    Value bossId;
    std::optional<Tile> bossPlace;                 // where he stood last
    size_t visited = 0;                            // of the places where others live
};
Prey prey;

// By its name or by its grade.
bool asksFor(const Value& task, const Value& monster) {
    if (GameConfigManager::preyOf(task) == monster) return true;
    const Value grade = GameConfigManager::getMonster(monster)["dengjie"];
    if (task["conditions"] == "f_KillMonsterSpecialType") return task["conditionsPar"][2] == grade;
    return TaskControl::checkIsNeedMonstGrade(task, grade);
}

Value taskFor(const Value& monster) {
    for (const auto& [id, task] : net().mTasks.fields())
        if (task["status"] == TASK_STATE_ACCEPTED && asksFor(task["model"], monster)) return task["id"];
    return {};
}

// A task that is done ends the hunt, unless another one asks for the same.
bool hunts() {
    // On another map the record only rests, and it counts again on the way back.
    if (!prey.templateId || prey.mapId != net().mCurMapId) return false;
    if (prey.bossPlace || net().mTasks[prey.taskId]["status"] == TASK_STATE_ACCEPTED) return true;
    prey.taskId = taskFor(prey.templateId);
    if (!prey.taskId) forgetPrey();
    return bool(prey.taskId);
}

}  // namespace

void setPrey(const Value& templateId) {
    // A boss is left to rememberBoss(), which takes his tile from the ghost itself.
    if (!GameConfigManager::isBoss(templateId)) prey = {.templateId = templateId, .mapId = net().mCurMapId};
}

void rememberBoss(const AimGhost& target) {
    if (target.NetAttr(net_monster_quality) != MonsterQuality::Boss) return;
    prey = {.templateId = target.NetAttr(net_template_id), .mapId = net().mCurMapId, .bossId = target.mId, .bossPlace = tileOf(target)};
}

void forgetPrey() { prey = {}; }
void forgetFallen(const Value& id) {
    if (id == prey.bossId) forgetPrey();
}

bool passesBy(const CCNetGhost& ghost) { return hunts() && ghost.NetAttr(net_template_id) != prey.templateId; }

CCNetGhost nextEnemy() {
    constexpr int kInItsWay = 2;                   // tiles
    const CCNetGhost nearest = getNearEnemy(GHOST_MONSTER);
    // A monster of another kind is chosen only within 2 tiles; otherwise the nearest of the prey
    // is looked for, and there may be none.
    if (!nearest || !passesBy(nearest) || distance(tileOf(nearest), {mX, mY}) <= kInItsWay) return nearest;
    return nearestOf(prey.templateId);
}

std::optional<Tile> nextPlaceOfPrey() {
    constexpr int kInSight = 3;                    // tiles
    if (!hunts()) return {};
    updateAttr();
    if (prey.bossPlace) {
        if (distance(*prey.bossPlace, {mX, mY}) > kInSight) return prey.bossPlace;
        forgetPrey();                              // somebody else has felled him
        return {};
    }
    const Value monster = GameConfigManager::getMonster(prey.templateId), places = monster["referPoints"];
    if (monster["mapId"] != net().mCurMapId || places.empty()) return {};
    // Counted up before use: with 3 places the walks go to 2, 3, 1 and round again, since the list
    // counts from 1.
    const Value place = places[++prey.visited % places.size() + 1];
    return Tile{place["x"].i(), place["y"].i()};
}

}  // namespace MainRole
