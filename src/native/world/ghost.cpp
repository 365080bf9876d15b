/*
 * Writes attributes into the value record and notes in the same record, under a key of its own,
 * whether looks or name plate must be drawn anew.
 */
#include "native/world/ghost.h"

namespace {

constexpr int kChanges = -1;                       // a key that is no attribute

int changeOf(int key) {
    switch (key) {
        case Const::net_cloth:
        case Const::net_weapon:
        case Const::net_wing:
        case Const::net_mount:
        case Const::net_fabao:
        case Const::net_wing_effect:
        case Const::net_scale: return CCNetGhost::Look;
        case Const::net_name:
        case Const::net_guild_name:
        case Const::net_xianliname:
        case Const::net_height: return CCNetGhost::Plate;
        default: return 0;
    }
}

}  // namespace

void CCNetGhost::setNetValue(int key, Value value) const {
    if (!isRecord()) return;                       // the entity was never there
    // Has to come before the write, as it compares with the old value; an equal one marks nothing.
    // Marks add up until taken: Look and Plate make 3.
    if (int change = changeOf(key); change && !(NetAttr(key) == value)) set(kChanges, NetAttr(kChanges).i() | change);
    set(key, std::move(value));
}

int CCNetGhost::takeChanges() const {
    int changes = NetAttr(kChanges).i();
    if (changes) set(kChanges, 0);
    return changes;
}
