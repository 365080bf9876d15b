// The login on a PC, where no SDK tells who plays.
#include "app/UserConfig.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/scenes/login_scene.h"

class SceneLogin : public LoginScene {
    void buildAccount() override {
        account_ = page_.get<EditBox>("edit_account");
        account_.set(UserConfig::getConf("LastAccount").str());
        page_.get("btn_account").setVisible(false);
    }

    bool readAccount() override {
        if (account_.text().empty()) account_.set("player");
        const std::string account = account_.text();
        PlatformManager::setAccount(account);
        UserConfig::setConf("LastAccount", account);
        return true;
    }

    EditBox account_;
};
SCENE(SceneLogin);
