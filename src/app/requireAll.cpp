/*
 * Brings the program to a usable start in one synchronous pass: message definitions first, then
 * language texts, configuration tables and the managers. Starting and ending the managers are
 * separate steps, so a logout can undo character state without loading tables again. The two lists
 * do not mirror each other, because some managers are only started and some only disposed of here.
 */
#include "app/requireAll.h"

#include "app/MsgParser.h"
#include "app/UserConfig.h"
#include "app/const/LangConst.h"
#include "app/control/AIManager.h"
#include "app/control/PickupHeroManager.h"
#include "app/control/skill/SkillControl.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/EffectManager.h"
#include "app/manager/RuneManager.h"
#include "app/manager/SoundManager.h"
#include "app/manager/TipsLayerManager.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"

void requireAll() {
    using namespace GameConfigManager;
    MsgParser::init();
    LangConst.load();
    ActiveLangConst.load();
    GameConfigManager::load();
    // Runs the loaders in the order listed. The braces deduce a single function pointer type, so a
    // new loader must have the same signature as the others.
    for (auto loader : {loadItemCfg, loadEquipCfg, loadErrorMsgCfg, loadSkillCfg, loadCompositeCfg, loadMapCfgs, loadTaskCfg,
                        loadPlayerLevelCfg, loadMonstersCfg})
        loader();
    // Comes after every loader above has run and before the first manager starts.
    secondLoadData();
    startManagers();
}

// What others read while they start comes first. A manager with a state adds its init() here.
void startManagers() {
    SoundManager::init();
    PromptManager::init();
    UserConfig::reloadData();
    EffectManager::init();
    TaskControl::init();
    AIManager::init();
    PickupHeroManager::init();
    TipsLayerManager::init();
    SkillControl::initVar();
    BuffManager::init();
    RuneManager::init();
    ActiveManager::init();
    VipManager::init();
    TuijianManager::init();
    GuideManager::init();
}

// At a logout, in the order in which they must let go.
void endManagers() {
    // This one is not started above: the game scene calls LayerManager::init() when it is built
    // and adds the node it returns.
    LayerManager::dispose();
    RedNodeManager::dispose();
    FunManager::dispose();
    ActiveManager::dispose();
    VipManager::dispose();
    TuijianManager::dispose();
    GuideManager::dispose();
}
