/*
 * Tells which side is opposite, whether an item belongs to a side, and dresses the toggle button
 * for one, all from the constants kYin and kYang.
 */
#include "app/panels/primordial/sides.h"

#include "app/const/ItemConst.h"
#include "app/myutil/effects.h"

namespace Primordial {

const Side& Side::other() const { return type == kYin.type ? kYang : kYin; }

bool Side::hasPiece(const Value& itemRow) const {
    bool isYin = itemRow["place"].i() >= kYin.firstSlot;
    return itemRow["type"] == ItemConst::yuanshenType && isYin == (type == kYin.type);
}

void showToggle(Node button, const Side& side) {
    button.as<Button>().load(side.picture, side.picture);
    // The effect of the former side is removed first, or both would show.
    MyUtil::removeBinEffectFrom(button);
    MyUtil::showBinEffect(side.effect, button, {.offset = {11, 0}});
}

}  // namespace Primordial
