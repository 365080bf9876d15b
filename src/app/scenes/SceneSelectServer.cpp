// The choice of a server on a phone, after the SDK's login.
#include "app/editions.h"
#include "app/exits.h"
#include "app/scenes/login_scene.h"

class SceneSelectServer : public LoginScene {
    void buildAccount() override {
        page_.get("lay_account").setVisible(false);
        page_.get("btn_account").setVisible(!game::isWindow() && game::checkCanChangeAccount()).onClick([] { game::ExitToLogout(); });
    }
};
SCENE(SceneSelectServer);
