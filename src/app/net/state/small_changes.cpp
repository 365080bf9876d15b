// Messages that tell of one number, one activation or one event of a system.
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"

SERVER_MESSAGE(S_3286_IntIdMsg) {                  // one more boss of the day was bought
    constexpr int kSwordBoss = 2, kBeastBoss = 3;
    if (result != 0) return;
    if (msg["intValue"] == kSwordBoss) ++net().mFeiJianBuyCount;
    if (msg["intValue"] == kBeastBoss) ++net().mYishouBuyCount;
}

SERVER_MESSAGE(S_2038_Int2IdMsg) {                 // a skill of the divine weapon gave something
    constexpr int kIngots = 2, kXianli = 5;
    const Value& amount = msg["intValue2"];
    if (msg["intValue"] == kIngots) net().showErrTxt(LangConst("pc_goldFly", amount));
    if (msg["intValue"] == kXianli) net().showErrTxt(LangConst("pc_xianliFly", amount));
}

SERVER_MESSAGE(S_312_ItemsInfoResp) {
    net().setItemUseInfo(msg);
    net().dispatchEvent(EVENT_ITEM_USE_CHANGE);
}

SERVER_MESSAGE(S_3273_NULL) {                      // soul-hunting equipment
    if (result != 0) return;
    net().setPlayerValue(Const::attr_shouhun_active, 1);
    net().dispatchEvent(EVENT_SHOUHUN_ACTIVE_STATUS);
}

SERVER_MESSAGE(S_3340_NULL) {                      // awakening
    if (result != 0) return;
    net().mIsActiveJX = 1;
    net().dispatchEvent(EVENT_JUEXING_ACTIVE);
}

// Divine beasts: the panel shows the gain first.
static void showBeastGain(const Value& itemId, const char* how) {
    net().addWaitItemId(itemId, 1);
    LayerManager::open("Panel_shenshou_bar", {{"showType", how}, {"itemId", itemId}});
}

SERVER_MESSAGE(S_3386_IdMsg) {
    if (result == 0) showBeastGain(msg["strValue"], "qiDao");
}
SERVER_MESSAGE(S_3387_IdMsg) {
    if (result == 0) showBeastGain(msg["strValue"], "zhiHuan");
}

SERVER_MESSAGE(S_752_IntStr2Msg) {}
