/*
 * Hands over the creature's name before its frames are looked up, then turns painted figures lower
 * than 90 and draws them.
 */
#include "app/myutil/creatures.h"

#include "app/const/Const.h"
#include "native/art/sheets.h"

Node MyUtil::showCreature(Node widget, const Value& model, const Value& name, FigureOptions options) {
    constexpr float kLeastUpright = 90;            // the height of what walks on two legs
    nameCreature(model.i(), name.str());
    // Model 12 in state 3 looks up 1203.
    const bool painted = CCBinManager::getFrameData(Const::BIZ_GROUP_CLOTH, model.i() * 100 + options.state).painted();
    if (painted && paintedCreatureHeight(model.i()) < kLeastUpright) options.dir = Const::DIR_DOWN_RIGHT;
    return showBinCloth(widget, model, options);
}
