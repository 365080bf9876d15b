#include "app/myutil/creatures.h"

#include "app/const/Const.h"
#include "native/art/sheets.h"

Node MyUtil::showCreature(Node widget, const Value& model, const Value& name, FigureOptions options) {
    nameCreature(model.i(), name.str());
    const bool painted = CCBinManager::getFrameData(Const::BIZ_GROUP_CLOTH, model.i() * 100 + options.state).painted();
    if (painted) options.dir = Const::DIR_DOWN_RIGHT;
    return showBinCloth(widget, model, options);
}
