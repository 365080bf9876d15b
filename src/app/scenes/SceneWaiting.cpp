// Before the SDK's login on a phone. The SDK answers by entering the next scene.
#include "app/manager/platform/PlatformManager.h"
#include "app/scenes/login_screen.h"
#include "app/scenes/scene.h"

class SceneWaiting : public Scene {
    void init(Node root) override {
        LoginScreen::addBackground(root);
        page_ = LoginScreen::addPage(root, "UI_waiting_login.csb");
        page_.get("btn_login").onClick([this] { login(); });
        show(false);
        if (autoLogin) login();
    }

    void show(bool busy) {
        page_.get("btn_login").setVisible(!busy);
        page_.get("txt_busy").setVisible(busy);
    }

    void login() {
        constexpr double kPatience = 8;            // s; the player may have closed the SDK's window
        show(true);
        page_.after(kPatience, [this] { show(false); });
        PlatformManager::doSdkLogin();
    }

    Node page_;
};
SCENE(SceneWaiting);
