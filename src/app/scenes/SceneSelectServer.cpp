// The choice of a server on a phone, after the SDK's login. A PC comes here from the game, with the account that played.
#include "app/editions.h"
#include "app/exits.h"
#include "app/scenes/login_scene.h"

class SceneSelectServer : public LoginScene {
    void buildAccount() override {
        page_.get("lay_account").setVisible(false);
        page_.get("btn_account").setVisible(game::checkCanChangeAccount()).onClick([] { game::ExitToLogout(); });
    }
};
SCENE(SceneSelectServer);
