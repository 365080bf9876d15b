#include "app/requireAll.h"

#include "app/MsgParser.h"
#include "app/UserConfig.h"
#include "app/const/LangConst.h"
#include "app/manager/GameConfigManager.h"

// In this order: what others read while they start comes first. A manager adds its init() here.
void requireAll() {
    MsgParser::init();                             // a hot update may have brought newer messages, texts and tables
    LangConst.load();
    ActiveLangConst.load();
    GameConfigManager::load();
    UserConfig::reloadData();
}
