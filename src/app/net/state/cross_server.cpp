// To a cross server and back. While its connection is up, the home server is heard in a few matters only.
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/manager/layers/LayerManager.h"
#include "native/world/avatars.h"

static void connectTo(const Value& server, bool watch) {
    net().connectKuaFu(server["address"].str(), server["port"].i(), server["token"].str(), watch ? 0 : server["type"].i(), watch);
}
SERVER_MESSAGE(S_451_InterServiceLoginPrepareResp) { connectTo(msg, false); }
SERVER_MESSAGE(S_2089_InterServiceLoginPrepareResp) { connectTo(msg, true); }

// False when the cross server does not let the player in: then he stays where he is, with the home server.
static bool enter(const Value& place, int result) {
    const bool isLetIn = result == 0 && place;
    if (isLetIn) net().doEnterMap(place["mapId"], place["x"].i(), place["y"].i(), place["dir"].i());
    else net().onCloseSocketKuaFu();
    return isLetIn;
}
SERVER_ANSWER(S_452_SwitchMapResp) { enter(msg, result); }
SERVER_ANSWER(S_2706_SwitchMapResp) { enter(msg, result); }

SERVER_ANSWER(S_2090_SwitchMapResp) {              // to watch a match
    if (!enter(msg, result)) return;
    LayerManager::enterWatchWarModel();
    CCGhostManager::getMainAvatar().handleStatusChange(Const::STATUS_TYPE_YINSHEN, true);
}

SERVER_MESSAGE(S_453_NULL) {                       // home
    if (result == 0) net().onCloseSocketKuaFu();
}
