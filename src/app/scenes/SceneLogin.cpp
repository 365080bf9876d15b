// The login on a PC, where no SDK tells who plays.
#include "app/UserConfig.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/scenes/login_scene.h"

class SceneLogin : public LoginScene {
    void buildAccount() override {
        account_ = page_.get<EditBox>("edit_account");
        const std::string last = UserConfig::getConf("LastAccount").str();
        account_.set(last.empty() && login_->isLocal() ? "player" : last);     // on a developer's server any account will do
        page_.get("btn_account").setVisible(false);
    }

    bool readAccount() override {
        const std::string account = account_.text();
        if (account.empty()) {
            net().showErrTxt("请输入账号");
            return false;
        }
        PlatformManager::setAccount(account);
        UserConfig::setConf("LastAccount", account);
        return true;
    }

    EditBox account_;
};
SCENE(SceneLogin);
