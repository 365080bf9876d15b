#include "app/scenes/role_figure.h"

#include "app/const/Const.h"
#include "app/myutil/figures.h"
#include "native/art/glow.h"
#include "native/art/sheets.h"

using namespace Const;

static void showInState(const Node& place, int job, int state) {
    constexpr int kLady = 2;
    constexpr int kPaintedWeapons[] = {100202, 101101, 102101};    // by job: gold, ice blue, jade
    const int cloth = getDefaultCloth(job);
    const bool painted = CCBinManager::getFrameData(BIZ_GROUP_CLOTH, cloth * 100 + state).painted();
    describeWearer(cloth, {.job = job, .male = job != kLady});
    MyUtil::showPlayerModal(place, cloth, painted ? kPaintedWeapons[job] : 0, 0,
                            {.dir = state == STATE_IDLE ? DIR_DOWN : DIR_DOWN_RIGHT, .state = state});
}

void showRoleFigure(Node place, int job, bool chosen) {
    constexpr double kBlow = 0.55;                 // s
    job = std::clamp(job, 0, 2);
    place.removeChildren();
    const Node stage = place.add(Node::create()).setSize(place.size());
    stage.setAnchor({0, 0});
    if (!chosen) return showInState(stage, job, STATE_IDLE);
    playGlow(place.add(Node::create(), -1).setPosition(place.width() / 2, place.height() * 0.55f), 0, {});
    showInState(stage, job, STATE_ATTACK);
    stage.after(kBlow, [stage, job] { showInState(stage, job, STATE_IDLE); });
}
