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

static void enter(const Value& place) { net().doEnterMap(place["mapId"], place["x"].i(), place["y"].i(), place["dir"].i()); }
SERVER_MESSAGE(S_452_SwitchMapResp) { enter(msg); }
SERVER_MESSAGE(S_2706_SwitchMapResp) { enter(msg); }

SERVER_MESSAGE(S_2090_SwitchMapResp) {             // to watch a match
    enter(msg);
    LayerManager::enterWatchWarModel();
    CCGhostManager::getMainAvatar().handleStatusChange(Const::STATUS_TYPE_YINSHEN, true);
}

SERVER_MESSAGE(S_453_NULL) {                       // home
    if (result == 0) net().onCloseSocketKuaFu();
}
