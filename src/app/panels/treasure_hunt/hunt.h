// What the pages of the treasure hunt share.
#pragma once
#include "app/myutil/costs.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

namespace Hunt {

inline constexpr char kWindow[] = "Panel_xunbao_base";

// Who got what, of a record {strValue = the player, strValue2 = the item}.
inline void showRecord(Node row, const Value& record) {
    std::string item = ItemConst::getItemRichName(record["strValue2"], ItemConst::ownJob, true);
    row.get<UIRichText>("txt_record").setString(LangConst("xunbao_desc2", MyUtil::shownName(record["strValue"]), item));
}

inline Value points() { return playerValue(Const::attr_Xunbao_Score); }

inline void showPurse(Node page) {                 // <HuntPurse/>
    const Text diamonds = page.get<Text>("txt_zuanshi");
    followPurse(diamonds, [diamonds] { diamonds.set(Value(net().getDiamond())); });
    page.get<Text>("txt_xbjifen").set(points());
}

}  // namespace Hunt
