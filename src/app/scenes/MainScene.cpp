// The game: the world, and the interface over it.
#include "app/control/MapControl.h"
#include "app/exits.h"
#include "app/manager/TipsManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/net/NetClient.h"
#include "app/scenes/UISceneGame.h"
#include "app/scenes/scene.h"
#include "app/ui/widgets/Com_prompt.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

class MainScene : public Scene {
    void init(Node root) override {
        root.add(NetCC::view(), 0);
        UISceneGame::init(root);
        net().initBuffs();

        root.add(LayerManager::init(), 1);
        MapControl::initEvent();
        TipsManager::init();
        RedNodeManager::drawOnNewHud();
        events_ = EventProxy(root);
        events_.addEventListener(EVENT_SOCKET_ERROR, [this, root](const Value& event) { connectionLost(root, event["code"].i()); });
        events_.addEventListener(EVENT_SCENE_SHAKE, [](const Value& event) { CCGhostManager::shakeScene(event["delay"].num()); });
    }

    // Also over another question, which the player may answer and then play on without a server.
    void connectionLost(Node root, int code) {
        constexpr int kByServer = 1;               // it takes the account elsewhere, or goes down
        if (lossTold_ || LayerManager::isPanelOpened("Panel_hangup_lock")) return;     // that panel has its own way back
        lossTold_ = code == kByServer ? askToLogIn(root) : askToReconnect(root);
    }

    static Node askToLogIn(Node root) {
        return Com_prompt::alertOk(root, "您已与服务器断开连接，请重新登录。", [] { game::ExitToLogout(); }, "重新登录");
    }

    static Node askToReconnect(Node root) {
        return Com_prompt::alert(root, "网络连接已断开，是否重新连接？", game::ExitToAutoSelectRole, game::ExitToRelogin, "重新连接",
                                 "返回登录");
    }

    Node lossTold_;
    EventProxy events_;
};
SCENE(MainScene);
