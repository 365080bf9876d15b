// The composites that are hinted at, by their materials.
#include "app/manager/red_dots/check_parts.h"

namespace RedNodeManager {

// Indexes composites under the plain id of each material in item1, leaving out rows that are
// hidden or whose open day lies ahead; unless noNotify is set, the fusion and bag checks then run,
// even if nothing was added.
Value getFusionData() {
    static const Value fusionData = Record{};
    return fusionData;
}

void addFusionData(const Value& composite, bool noNotify) {
    Value row = getGameCompositeById(composite), index = getFusionData();
    if (row["isShow"] == 1 && row["openday"].num() <= game::getSvrOpenDay())
        for (const Value& material : util::splitList(row["item1"]).items()) {
            std::string id = plainItemId(util::splitList(material, ",")[1]);
            if (!index.has(id)) index.set(id, List{});
            index[id].push(composite);
        }
    if (noNotify) return;
    checkFusion();
    checkBag();
}

}  // namespace RedNodeManager
