// Before the SDK's login on a phone. The SDK answers by entering the next scene.
#include "app/manager/PlatformManager.h"
#include "app/scenes/login_screen.h"
#include "app/scenes/scene.h"
#include "engine/widgets.h"

class SceneWaiting : public Scene {
    void init(Node root) override {
        LoginScreen::addBackground(root);
        Node page = LoginScreen::addPage(root, "UI_waiting_login.csb");
        page.get("btn_login").onClick(PlatformManager::doSdkLogin);
        if (autoLogin) PlatformManager::doSdkLogin();
    }
};
SCENE(SceneWaiting);
