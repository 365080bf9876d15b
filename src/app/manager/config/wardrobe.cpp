/*
 * Chooses the picture or model for a fashion, by its type and the wearer's job. Lists in the
 * tables count from 1 and jobs from 0, hence job + 1.
 */
#include "app/manager/config/wardrobe.h"

#include <algorithm>

#include "app/MyLog.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/items.h"

namespace GameConfigManager {

static constexpr int kFootprint = 1;               // a fashion's type

Value getFashionResIdById(const Value& id, int job) {
    Value row = getFashionById(id);
    if (!row) trace("msg", "fashion data is nil", id);
    return (row["type"] == kFootprint ? row["footprintid"] : row["bigResId"])[job + 1];
}

Value getFashionShowId(const Value& id, int sex, int job, int showIndex) {
    Value row = getFashionById(id);
    if (!row) {
        // An id that is no fashion may still be an item; 0 means neither.
        Value item = getItemInfo(id);
        return item ? ItemConst::getResIdByCfg(item, job) : 0;
    }
    // The order decides: footprints first, then "swModel", which ignores job and sex, then the
    // pictures by sex.
    if (row["type"] == kFootprint) return row["footprintid"][job + 1];
    // Anything below 1 shows the first model.
    if (row["swModel"]) return row["swModel"][std::max(showIndex, 1)];
    if (row["resMen"] && row["resWomen"]) return (sex == 1 ? row["resMen"] : row["resWomen"])[job + 1];
    trace("msg", " 时装表配置错误 ");
    return 0;
}

}  // namespace GameConfigManager
