// An item's name as a link that offers what is missing of it, one at least.
#pragma once
#include <algorithm>
#include <string>

#include "app/const/ItemConst.h"
#include "app/myutil/texts.h"
#include "core/format.h"

inline std::string buyLink(const Value& item, int held, int need) {
    return formatText("<a color='%s' face='simhei.ttf' href='event:shop_%s_%d'><u>%s</u></a>",
                      {MyUtil::getItemQualityColor(item), item, std::max(1, need - held), ItemConst::getItemName(item)});
}
