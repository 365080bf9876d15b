// How far a skill reaches, and whom it strikes.
//
// The "rangePars" of an area: [kinds of creature, [shape], [its numbers], [order], [most targets, 1: farthest first], 1: keep the order].
#include <algorithm>

#include "app/const/Const.h"
#include "app/control/skill/parts.h"
#include "app/manager/config/items.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/random.h"

using namespace Const;

namespace SkillControl {

// Turns a skill's row and its place of release into the ids it strikes. getRangeTarget picks by
// range type; for an area it gathers ghosts with inShape, sifts them through checkTargetCanAttack
// and hands back a list that may be longer than its limit. The caller does the cutting, so the
// order here decides who is struck. The numbers come from getJueXingSkillValue, where a rune may
// have replaced those of the row.
enum RangePar { Shape = 2, Numbers, Order, Count, KeepOrder };
enum OrderKind { ByDistance = 1, Shuffled };
constexpr int kAnyRelation = -1, kAnyKind = 0;

// What the last of the skill's runes with this magic says.
static Value runeMagic(const Value& row, std::string_view magic) {
    Value found;
    for (const Value& slot : net().getJueXingFuWenEquipBySkill(row["id"]).items()) {
        Value rune = GameConfigManager::getGameSkillFuWenById(slot);
        for (size_t i = 1; i <= rune["magicId"].size(); ++i)
            if (rune["magicId"][i] == magic) found = rune["magicPar"][i];
    }
    return found;
}

// Gives a bare number for "tf_R_Distance" and a whole area for any other kind, so the caller must
// know which it asked for.
Value getJueXingSkillValue(const Value& row, std::string_view kind) {
    Value changed = runeMagic(row, kind);
    if (kind == "tf_R_Distance") return changed ? changed : row["distance"];
    // Values share their contents, so without the copy a rune's numbers would stay in the skill's
    // own row.
    Value area = row["rangePars"].copy();
    // A rune text "3,5" puts {3, 5} in the third place; an area of fewer than three entries has no
    // numbers to replace.
    if (changed && area.size() >= Numbers) {
        Value numbers = util::splitList(changed.str(), ",");
        area.set(Numbers, List{numbers[1].num(), numbers[2].num()});
    }
    return area;
}

static bool fits(const CCNetGhost& ghost, int pkType) {
    Value kind = ghost.NetAttr(net_type);
    return (kind == GHOST_PLAYER || kind == GHOST_MONSTER) && (pkType == kAnyRelation || ghost.NetAttr(net_pk_relation) == pkType);
}

// A passive monster is struck when it is the chosen target itself, not by the way.
bool checkTargetCanAttack(const CCNetGhost& ghost, bool isTarget, int pkType) {
    bool passive = ghost.NetAttr(net_type) == GHOST_MONSTER && ghost.NetAttr(net_bemonster);
    return fits(ghost, pkType) && (!passive || isTarget);
}

// "jx" and "sx" lie along the direction the main role faces, so he must have turned before this
// runs. "yx" uses just the first number, and an unknown shape strikes nobody.
static NetCC::Ids inShape(const Value& area, Tile at) {
    Value shape = area[Shape][1];
    int first = area[Numbers][1].i();
    int second = area[Numbers][2].i();
    if (shape == "jx") return NetCC::getGhostsRectange(at.x, at.y, kAnyKind, first, second, MainRole::mDir);
    if (shape == "sx") return NetCC::getGhostsSectorRange(at.x, at.y, kAnyKind, first, second, MainRole::mDir);
    if (shape == "yx") return NetCC::getGhostsAroundPos(at.x, at.y, kAnyKind, first);
    return {};
}

static void putInOrder(NetCC::Ids& ids, const Value& area, Tile release) {
    if (area[Order][1] == ByDistance) {
        // With the sign, distances 2 and 5 become -2 and -5, so the same rising sort puts the
        // farthest first.
        int sign = area[Count][2] == 1 ? -1 : 1;
        std::ranges::stable_sort(ids, {}, [&](const std::string& id) {
            Tile tile = tileOf(NetCC::getGhostByID(id));
            return sign * (std::abs(tile.x - release.x) + std::abs(tile.y - release.y));
        });
    } else if (area[Order][1] == Shuffled) {
        for (int last = static_cast<int>(ids.size()) - 1; last > 0; --last)
            std::iter_swap(ids.begin() + last, ids.begin() + randomInt(0, last));
    }
}

static RangeTargets enemiesInArea(const MainRole::AimGhost& target, const Value& area, Tile release, bool forced) {
    RangeTargets found;
    // A negative count would turn into a huge size_t, hence the floor of 0.
    if (Value most = area[Count][1]) found.limit = static_cast<size_t>(std::max(0, most.i()));
    bool targetInside = false;
    for (const std::string& id : inShape(area, release)) {
        bool isTarget = target.mId == id;
        targetInside = targetInside || isTarget;
        if (checkTargetCanAttack(NetCC::getGhostByID(id), isTarget, PK_ENEMY)) found.ids.push_back(id);
    }
    // A forced target outside the shape is added once. The passive rule needs no check here, as
    // this is the target itself.
    if (forced && !targetInside && fits(target, PK_ENEMY)) found.ids.push_back(target.mId.str());
    // Order matters when some will be cut: with a limit of 3, five found are sorted, three are
    // left as they came.
    if (found.ids.size() > found.limit) putInOrder(found.ids, area, release);
    // The target moves to the front so that the limit does not cut it off; the others keep their
    // order.
    if (area[KeepOrder] != 1) std::ranges::stable_partition(found.ids, [&](const std::string& id) { return target.mId == id; });
    return found;
}

RangeTargets getRangeTarget(const MainRole::AimGhost& target, const Value& rangeType, const Value& rangePars, Tile release,
                            bool forceAttackTarget) {
    if (rangeType == "T12") return enemiesInArea(target, rangePars, release, forceAttackTarget);
    RangeTargets found;
    if (rangeType == "T13" && target) found.ids.push_back(target.mId.str());
    if (rangeType == "T10") found.ids.push_back(net().mId);
    return found;
}

}  // namespace SkillControl
