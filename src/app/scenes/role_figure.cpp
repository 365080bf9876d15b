/*
 * Shows a role as a large figure in a place of the layout. The role is turned into a look, and the
 * look into a figure in one state. A chosen role gets a glow and an attack first, then a timer
 * swaps in the idle figure.
 */
#include "app/scenes/role_figure.h"

#include "app/const/Const.h"
#include "app/myutil/figures.h"
#include "app/myutil/look.h"
#include "native/art/glow.h"
#include "native/art/sheets.h"
#include "native/jobs.h"

using namespace Const;

// A vocation outside 0 to 2 is pulled to the nearest end, 7 to 2 for instance, so the job can
// index the weapons below.
static int jobOf(const Value& role) { return std::clamp(role["vocation"].i(), 0, 2); }

static Look lookOf(const Value& role) {
    if (!role.has("worn")) return {.cloth = getDefaultCloth(jobOf(role))};
    // The level is set on a copy, so the role in the caller's list keeps its own.
    const Value worn = role["worn"].copy();
    worn.set("lv", Look::kWingLevel);              // the wing shows at every level, as on the map
    return Look::ofPlayer(worn);
}

static void showInState(const Node& place, const Value& role, int state) {
    constexpr int kPaintedWeapons[] = {100202, 101101, 102101};    // by job: gold, ice blue, jade
    const int job = jobOf(role);
    const Look look = lookOf(role);
    const bool painted = CCBinManager::getFrameData(BIZ_GROUP_CLOTH, look.cloth * 100 + state).painted();
    describeWearer(look.cloth, {.job = job, .male = !isWomansJob(job)});
    const int bareHand = painted && !look.suit ? kPaintedWeapons[job] : 0;
    MyUtil::showPlayerModal(
        place, look.cloth, look.weapon ? look.weapon : bareHand, look.wing,
        {.offX = -30, .offY = -80, .dir = state == STATE_IDLE ? DIR_DOWN : DIR_DOWN_RIGHT, .state = state, .isBig = true});
}

void showRoleFigure(Node place, const Value& role, bool chosen) {
    constexpr double kBlow = 0.55;                 // s
    place.removeChildren();
    const Node stage = place.add(Node::create()).setSize(place.size());
    stage.setAnchor({0, 0});
    if (!chosen) return showInState(stage, role, STATE_IDLE);
    playGlow(place.add(Node::create(), -1).setPosition(place.width() / 2, place.height() * 0.55f), 0, {});
    showInState(stage, role, STATE_ATTACK);
    // The figure has a stage of its own so that clearing it after the blow leaves the glow, which
    // hangs on the place itself.
    stage.after(kBlow, [stage, role] {
        Node(stage).removeChildren();              // also a weapon that is drawn for the blow alone
        showInState(stage, role, STATE_IDLE);
    });
}
