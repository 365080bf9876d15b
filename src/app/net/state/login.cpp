/*
 * Sends the login requests and unpacks the answers into the one client that net() returns. After
 * the account check come the roles, then the chosen character in three records. S_4 and S_4007
 * mostly fill fields and lists; S_2 also reads playerDataPre, which S_4 stores, so S_4 has to be
 * handled first. S_2 then starts the managers, enters the map and asks for further data, and S_5
 * does the checks that need the complete state. The handlers at the end serve a running game: a
 * close told by the server, the change of day and the gains of offline hosting.
 */
#include "app/const/system_ids.h"
#include "app/net/NetClient.h"

#include "app/AppUtil.h"
#include "app/MyLog.h"
#include "app/UserConfig.h"
#include "app/config.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/VoiceManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/net/state/calamity_gear.h"
#include "app/session.h"
#include "app/util.h"
#include "core/durations.h"
#include "core/json.h"
#include "engine/scheduler.h"
#include "native/crash_reporter.h"

// Requests -------------------------------------------------------------------------------------------------------

static Record whoLogsIn(std::string_view via) {
    using namespace PlatformManager;
    // Shared by the first login and the relogin, which differ in via. For the platform id 25062ios
    // the os is given as android, whatever systemName() would return.
    return {{"accountId", getAccount()},
            {"token", getLoginCode()},
            {"serverId", game::mServerID},
            {"pid", getPlatformId()},
            {"via", via},
            {"os", getPlatformId() == "25062ios" ? "android" : systemName()},
            {"svrIndex", game::mServerIndex}};
}

// The token is removed from a copy, so it stays out of the log but is still in the request that is
// sent.
static void logIn(int message, const Record& request) {
    Value shown = request.copy();
    shown.remove("token");
    trace("msg", "login", toJson(shown));
    net().sendPbMsg(message, request);
}

// The first login names the channel as via and adds the client's version, with 1.0.0 standing in
// when G_Version is empty. The relogin sends game::selectedId as via and no version.
void LoginState::loginCheckReq() const {
    Record request = whoLogsIn(PlatformManager::getChannel());
    request.set("ver", G_Version.empty() ? "1.0.0" : G_Version);
    logIn(C_1_LoginCheckReq, request);
}

void LoginState::reloginCheckReq() const { logIn(C_47_LoginCheckReq, whoLogsIn(game::selectedId)); }

// True means that the request was handed over, not that the character exists; the server's answer
// is not awaited here.
bool LoginState::CreateCharacter(std::string_view name, int job, std::string_view invitation) const {
    net().sendPbMsg(C_44_IntStr2Msg, {{"strValue", name}, {"intValue", job}, {"strValue2", invitation}});
    return true;
}

void LoginState::EnterGame(std::string_view roleId) const { net().sendPbMsg(C_2_IdMsg, {{"strValue", roleId}}); }

// submitTimer is also the mark that the job runs, so a second call neither adds a timer nor
// submits again. The direct call at the end covers the start, as the timer first fires after five
// minutes.
void LoginState::startSubmitTimeLimitTimer() const {
    constexpr double kEvery = 5 * kMinuteSeconds;
    if (net().submitTimer) return;
    net().submitTimer = Scheduler::every(kEvery, [](double) { PlatformManager::startSubmitTimeLimit(); });
    PlatformManager::startSubmitTimeLimit();
}

// The roles of the account ---------------------------------------------------------------------------------------

SERVER_ANSWER(S_1_LoginCheckRes) {
    // A refusal and a success raise the same event: the first carries result, the second params
    // with the list of roles. A success without a record raises nothing.
    if (result != 0) return net().dispatchEvent(EVENT_LOGIN_CHECK_RESP, {{"result", result}});
    if (!msg) return;
    net().setServerTime(msg["serverCurTime"]);
    net().serverOpenTime = msg["openServerTime"].num();
    net().dispatchEvent(EVENT_LOGIN_CHECK_RESP, {{"params", msg["list"]}});
}

// The character, in three records --------------------------------------------------------------------------------

static bool arrived(const Value& msg, int result) {
    // The common gate of the three character records. A non-zero result is reported through
    // EVENT_LOGIN_INIT_RESP, and the caller must stop on false. A zero result without a record
    // also gives false, but raises no event.
    if (msg && result == 0) return true;
    if (result != 0) net().dispatchEvent(EVENT_LOGIN_INIT_RESP, {{"result", result}});
    return false;
}

SERVER_MESSAGE(S_4_LoginCheckPreRes) {
    if (!arrived(msg, result)) return;
    NetClient& me = net();
    // Kept whole, because the handler of S_2 still takes the quick bar, the tasks, newfashion,
    // zuanInfo and lotterypackage from it.
    me.playerDataPre = msg;
    me.initWeekRewardList(msg["everyweekTask"]);
    me.setItemUseInfo(msg);
    me._initGemList(msg["gemMap"]);
    me._initZhulingList(msg["zhulinglist"]);
    me.setSysRewardList(msg["xitongopen"]);
    me._initIntensifyList(msg["intensifyList"]);
    me._initYuanuSIntensifyList(msg["yuanSuIntensify"]);
    me._initPanGuEquip(msg);
    me._initKaiTianEquip(msg);
    me._initFsIntensifyList(msg["feishengintensifyList"]);
    me.setCardActivate(msg["kapaiJiHuoStatus"]);
    me.setCardList(msg);
    me.setCardStarList(msg);
    me.initRyJingLianData(msg);
    me.initEquipKaiGuang(msg);
    me.initYuanSuLevel(msg);
    me.initYuanSuFuMoLevel(msg["ysFuMoLvList"]);
    me.mYuanSuPetStatus = msg["ysheroStauts"].i();
    me.mYscloakBuy = msg["yscloakBuy"];
    me.mYsOneKeyFinish = msg["ysOneKeyFinish"];
    me.initYuanSuPetDanYaoLevel(msg["ysHeroDanList"]);
    me.initSanHunQiPoGongMingList(msg["hunPoSkillActives"]);
    me.setHuanHuaLv(msg["huanHuaLv"]);
    for (const Value& id : msg["huanHuaActiveList"].items()) me.insertHuanHuaList(id);
    // The levels live in a static table of MainRole, not in the client: intValue is the key and
    // intValue2 the level.
    for (const Value& power : msg["ysShenTongLvList"].items()) MainRole::ys_st_levels[power["intValue"].i()] = power["intValue2"].i();
    me.setLianZhanIsActive(msg["lianJiActive"]);
    me.setLianZhanSkill(msg["lianJiSkillOrder"]);
    me.initRuMoList(msg["ruMoList"]);
    me.initLiuDaoQHList(msg["liuDaoIntensify"]);
    me.initXingHeList(msg["liuDaoCloudGraph"]);
    me.shenJianReceiveStat = msg["shenJianReceiveStat"].i();
}

// Of the gear against the calamities, the first kind, honour gear, has a field of its own in the record.
static void activateCalamityGear(int type) {
    // The entry found for the type holds a pointer to a member of NetClient, so the table decides
    // which field becomes 1. A type without an entry is ignored, and type 1 is left out because
    // S_4007 fills its field from cataclysmActive.
    if (const CalamityGear* gear = calamityGear(type); gear && type > 1) net().*gear->active = 1;
}

// Two lists of the same shape: the first tells what is active, the second the levels. In both,
// intValue picks awakening or casting, and the other two numbers are passed on. An entry 0, 3, 1
// in the first list becomes setActiveStateYSSQ(3, 1); an entry 1, 3, 5 in the second becomes
// setLevelYSSQSZ(3, 5). Other kinds are skipped.
static void readHolyArtefacts(NetClient& me, const Value& msg) {
    constexpr int kAwakening = 0, kCasting = 1;
    for (const Value& artefact : msg["yuansushengqijuexingjihuo"].items()) {
        if (artefact["intValue"] == kAwakening) me.setActiveStateYSSQ(artefact["intValue2"], artefact["intValue3"]);
        if (artefact["intValue"] == kCasting) me.setActiveStateYSSQSZ(artefact["intValue2"], artefact["intValue3"]);
    }
    for (const Value& artefact : msg["yuansushengqijuexingList"].items()) {
        if (artefact["intValue"] == kAwakening) me.setLevelYSSQ(artefact["intValue2"], artefact["intValue3"]);
        if (artefact["intValue"] == kCasting) me.setLevelYSSQSZ(artefact["intValue2"], artefact["intValue3"]);
    }
}

static void readRecycling(NetClient& me, const Value& msg) {
    // The list names an equipment once for each piece, and the loop turns it into counts: a, b, a
    // gives a 2 and b 1. Starting from an empty record keeps the counts of an earlier login from
    // being added in.
    me.recycleSelfInfo = Record{};
    for (const Value& equip : msg["recycleList"].items())
        me.recycleSelfInfo.set(equip["strValue"], me.recycleSelfInfo[equip["strValue"]].i() + 1);
    for (const Value& equip : msg["recycle"].items()) me.onRefreshRecycleInfo(equip);
}

// Flying swords and strange beasts, their skins, and the gifts of their events.
static void readMounts(NetClient& me, const Value& msg) {
    me.initFeiJianList(msg["feiJianList"]);
    me.initYiShouList(msg["yishouList"]);
    me.initFeiJianHHList(msg["feiJianFashionList"]);
    me.initYiShouHHList(msg["yishouFashionList"]);
    me.initFeiJianHdgmList(msg["feijianhdgmList"]);
    me.initFeiJianHdlqList(msg["feijianhdlqList"]);
    me.initYiShouHdgmList(msg["yishouhdgmList"]);
    me.initYiShouHdlqList(msg["yishouhdlqList"]);
}

SERVER_MESSAGE(S_4007_LoginCheckPreRes2) {
    if (!arrived(msg, result)) return;
    NetClient& me = net();
    // The second record is kept whole as well, next to the fields and lists that are filled from
    // it below.
    me.playerDataPre2 = msg;
    readRecycling(me, msg);
    me.setAnQiActiveState(msg["anqiJiHuoStauts"]);
    for (const Value& weapon : msg["anqiLvResp"].items()) me.setAnQiLevelByType(weapon["intValue"], weapon["intValue2"]);

    me.mContinuityNewTime = msg["continuityNewTime"].i();
    me.mGemMishuStatus = msg["fennixStauts"].i();
    me.mGemActiveState = msg["gemjihuo"].i();
    me.mGemPower = msg["gemMinezhanLi"].num();
    me.mActiveRYZB = msg["cataclysmActive"].i();
    me.mFeiJianBuyCount = msg["feiJianBuyCount"].i();
    me.mYishouBuyCount = msg["yishouBuyCount"].i();
    me.mXuMiStartTime = msg["xuMiStartTime"].num();
    me.mIsReceiveInitReward = msg["initGift"].i();
    me.mIsActiveJX = msg["runePanelOpen"].i();
    // One entry for each further kind of gear; activateCalamityGear finds the field that belongs
    // to its number.
    for (const Value& gear : msg["cataclysmOtherActive"].items()) activateCalamityGear(gear["intValue"].i());
    readHolyArtefacts(me, msg);

    me.initZBList(msg);
    me.refreshXuMiActiveState();
    me.setYuanSuGemMineNums(msg["gemMineLv"]);
    me.initYuanSuGemList(msg["gemMineMap"]);
    me.initTmJingLianData(msg);
    me.initYuanShenJingLian(msg);
    readMounts(me, msg);
    me._initZhuanShengIntensifyList(msg["zhuanshengRealIntensify"]);
    me.initJueXingList(msg);
    me.initJueXingFuWenBag(msg);
    me.initJueXingFuWenEquip(msg);
    me.initZhuanJingList(msg["zhuanjinglist"]);
    me.setActiveZhuangJingSys(msg["zyzjstauts"]);
    me.setZuZhouHuanWuLv(msg["cursedLevel"]);
    me.initShenShouList(msg["shenShouList"]);
    me.initZhenBaoList(msg["rareTreasuresList"]);
    me.initLunPanList(msg["lunPanList"]);
    me.mZhuanShiLv = msg["zhuanShiLv"].i();
    me.initShenJiList(msg["shenJiLv"]);
    me.mXingXiuLv = msg["xingXiuLv"].i();
}

static void readCharacter(NetClient& me, const Value& msg) {
    me.gm = msg["gm"].i();
    me.mId = msg["id"].str();
    me.mServerID = msg["serverId"].str();
    me.keepName(msg["name"].str());
    me.mRoleCreateTime = msg["createTime"].str();
    me.mJob = msg["vocation"].i();
    me.mLevel = msg["lv"].i();
    me.setComposeDanNeedNum();
    me.mGold = msg["gold"].num();
    me.mBindGold = msg["giveGold"].num();
    me.mMoney = msg["bindMoney"].num();
    me.mAttackMode = msg["attackMode"].i();
    me.mAttackSpeed = msg["attackSpeed"].num();
    me.mShaizi = msg["shaiZiCount"].i();
    me.vipExp = msg["vipExp"].i();
    me.achievePoint = msg["achievementPoint"].i();
    me.achieveLevel = msg["achievementData"].i();
    me.achievementCount = msg["achievementList"].i();
    me.mTeamId = msg["teamId"].str();
    me.hero = msg["beauty"];
    me.mBagExpand = msg["packExpand"].i();
    me.mCurMapId = msg["mapId"].str();
    // A new login has no map before the current one, so what an earlier session left here must go.
    me.mLastMapId.clear();
}

static void readServer(NetClient& me, const Value& msg) {
    me.setServerTime(me.getServerTime());          // the record is of this day, the time may have been told before midnight
    me.svrVersion = msg["serverVer"].i();
    me.serverOpenTime = msg["openSvrTime"].num();
    me.serverMergerTime = msg["hefuTime"].num();
    // Taken from the server's clock, in seconds, and therefore read after the clock has been set
    // above.
    me.mLoginTime = Value(me.getServerTimeSecond()).i64();
    me.mPreStay = msg["connectTime"].i64();
    me.submitData = msg["submitData"].str();
    me.hefuVersion = msg["hefuVersion"];
}

static void readPlays(NetClient& me, const Value& msg) {
    me.mGuajiPoint = msg["client"].i();
    me.xunBaoType = msg["lotteryType"].i();
    // The field may be missing from the first record. -1 then tells "not sent" apart from a real
    // 0.
    me.xunBaoType1 = me.playerDataPre.has("lotterypackage") ? me.playerDataPre["lotterypackage"].i() : -1;
    me.xunBaoRound = msg["lotteryRound"].i();
    me.serviceXunBaoCount = msg["xuanbaoCount"].i();
    me.lotteryTotal = msg["lotteryTotal"];
    me.setXBState(msg["lotteryStatus"].i());
    me.zuanInfo = me.playerDataPre["zuanInfo"];
    me.touziStatus = msg["touziStatus"];
    me.superTouziStatus = msg["superTouziStatus"];
    me.tzjlStatus = msg["tzjlStatus"];
    // Rebuilt from nothing and keyed by type, so that a formation can be looked up directly. If a
    // type came twice, the later entry would stay.
    me.zhenfaRespList = Record{};
    for (const Value& formation : msg["zhenfaRespList"].items()) me.zhenfaRespList.set(formation["type"], formation);
    me.sundayWelfare = msg["sundayWelfare"];
    me.sundayWelfareAward = msg["sundayWelfareAward"];
    me.hydZhouKaStauts = msg["hydZhouKaStauts"];
    me.hydZhouKaAllValue = msg["hydZhouKaAllValue"];
    me.kgflStatus = msg["kgflStatus"];
    me.vipBuyStatus = msg["vipBuyStatus"];
    me.gongGaoStauts = msg["gongGaoStauts"];
    me.mFamilyJuanXianNum = msg["familyJuanXianNum"];
    me.sszhuanPan = msg["sszhuanPan"];
    me.isQuestionEnd = msg["questionnaire"] == 1;
    me.mShenQiState = util::splitList(msg["shenqiJH"], ",");
    me.mShenQiLevel = util::splitList(msg["shenqiLV"], ",");
    // Lists count from 1, so this keeps the first part: "17,23" gives "17".
    me.mHongBaoBoss = util::splitList(msg["redboss"], ",")[1].str();
    me.setcontinuityMaps(msg);
    me.luckyLootInfo = msg["luckyLoot"];
}

// ActiveManager alone is handed the record. The others are called without it, so what they need
// from the character must already be in the client; that is why this runs after the fields and
// lists are filled. FunManager goes first because the step after it depends on which systems are
// open.
static void tellManagers(const Value& msg) {
    FunManager::initData();
    TaskControl::refreshXiuLianTask();             // it goes by its system, and no system was open when the tasks came
    GuideManager::initGuide();
    ActiveManager::initActive(msg);
    VipManager::initVipData(true);
    TuijianManager::initData();
    RedNodeManager::init();
    PromptManager::resetNoPromptList();
    SkillControl::updatePublicSkillCd();
    CrashReporter::login(net().mOriganlName);
}

// On the cross server branch no map is entered and no hero added here, as the connection to the
// other server takes over. Otherwise the map is entered before the heroes are added to it.
static void enterWorld(const Value& msg) {
    if (msg["kuafuStatus"] == 1)                   // logged out on a cross server, which then names the map
        return net().connectKuaFu(msg["address"].str(), msg["port"].i(), msg["token"].str(), msg["kuafuFunctionNum"].i());
    net().doEnterMap(msg["mapId"], msg["currentX"].i(), msg["currentY"].i(), Const::DIR_DOWN);
    net().addMyHero();
    net().addEyeHero();
}

// Each step may rely on those before it: the quick bar on the skills, tasks on the map, the managers on all of it.
SERVER_ANSWER(S_2_LoginInitResp) {
    if (!arrived(msg, result)) return;
    NetClient& me = net();
    // A reference into the client, not a copy, and good only if S_4 has been handled. readPlays
    // reads the same record.
    const Value& pre = me.playerDataPre;
    me.playerData = msg;
    // The clock comes first, as the login time is taken from it; readCharacter and readPlays then
    // fill the plain fields that later steps can use.
    readServer(me, msg);
    readCharacter(me, msg);
    readPlays(me, msg);
    me._addMainGhost();
    UserConfig::reloadData();
    UserConfig::autoShieldMonster();

    me.setEyePet(msg["pet"]);
    me.setDiduiFamilys(msg["diDui"]);
    me._initSkillInfo(msg["list"]);
    me._initQuickBar(pre["quickBarList"]);
    me._initFashionList(msg["fashion"]);
    me._initTitle(msg["title"]);
    me._initFashionJLLv(pre["newfashion"]);
    me.setWingInfo(msg["cloak"]);
    me.initRingJingLian(msg);
    me.initGiftList(msg);
    me.__setIsReceiveTrial(msg["mogongshilianstauts"]);
    me.sendMsgAndGetFamilyInfo();
    me._initTask(pre);
    me.checkVipFun();
    tellManagers(msg);
    // Without a result this event means success; a failed record raises the same event with one,
    // from arrived.
    me.dispatchEvent(EVENT_LOGIN_INIT_RESP);

    // Whichever way this goes, local map or cross server, it returns here and the requests below
    // are still sent.
    enterWorld(msg);
    VoiceManager::init();
    me.sendPbMsg(C_326_NULL);                      // the shop's limits
    me.sendPbMsg(C_1126_NULL);                     // bosses
    me.sendPbMsg(C_2112_NULL);                     // rings
    me.sendPbMsg(C_2256_NULL);                     // the league's time
    // After a second login in the same session the timer may still exist, and the call then does
    // nothing.
    me.startSubmitTimeLimitTimer();
}

// The server has told everything.
SERVER_MESSAGE(S_5_NULL) {
    GuideManager::checkCanStronger();
    // The id of a player without a guild can be empty or the text "null", so both are tested
    // before guild data is requested.
    std::string guild = net().getPlayerValue(Const::net_guild_id).str();
    if (!guild.empty() && guild != "null") net().sendPbMsg(C_920_NULL);
    net().setGemOpenState();
    net().setFeiShengEquipsState();
    net().checkNeedLastMsg();
    net().checkRecycleEquip();
    // Raised last, so that listeners find the gem and equipment states set just above.
    net().dispatchEvent(EVENT_SERVER_INIT_OVER);
}

// In play --------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_7_NULL) { net().onSocketConnectClosed(1); }

// The ms that have passed since midnight. A client that was in the background hears of it late.
static double sinceMidnight(double midnight) {
    // Allowance for the message's own way, added to the seconds spent in the background.
    constexpr double kOnTheWay = 5;                // s
    const double passed = net().getServerTime() - midnight;
    // The time passed is believed only if the background stay explains it. After 600 s in the
    // background the limit is 605000 ms: 300000 ms is accepted and returned, while 900000 ms
    // points to a clock that is off and gives 1. Without a background stay the result is 1 too.
    const bool wasAway = game::time_run_bg > 0 && passed < (game::time_run_bg + kOnTheWay) * 1000;
    return wasAway && passed > 1 ? passed : 1;     // to the millisecond, midnight still counts as the day before
}

SERVER_MESSAGE(S_29_IdMsg) {                       // midnight
    NetClient& me = net();
    const double midnight = msg["strValue"].num();
    // Has to come before the rest, since the check for the first of the month below reads this
    // clock. The message brings midnight itself, and the helper adds at least 1 ms to land in the
    // new day.
    me.setServerTime(midnight + sinceMidnight(midnight));
    me.startDay();
    me.itemTypeUseCount = Record{};                // of dice and pills that are used a few times a day
    FunManager::triggerByOpenDay();
    // getServerTime counts in ms and getDay takes seconds. The pass begins on the first day of a
    // month, and then only if its system is open for the player.
    const bool passBegins = AppUtil::getDay(me.getServerTime() / 1000) == "01" && FunManager::isOpenById(SystemId::kSupremePass);
    if (passBegins) FunManager::forceOpen(SystemId::kSupremePass);         // it may have closed with its last season
    VipManager::initVipData();
    ActiveManager::updateDayChange();
    // The task accepted yesterday is removed before the new day's one is set up, so that the two
    // do not stand side by side.
    TaskControl::removeTaskAcceptedByType(Const::TASK_TAOFABOSS);
    TaskControl::refreshEveryDayTaskById(Const::TASK_TAOFABOSS);
    // The same request as at login, because the limits it asks for belong to a day.
    me.sendPbMsg(C_326_NULL);
    ActiveManager::updateActiveStatus("kf_jpbslb", Const::Active_NotGet, true);
    me.updateMJNpcTitle();
    // Comes after the updates above, so that windows which redraw on it read the values of the new
    // day. The three groups of events are then announced one by one, each with its own id.
    me.dispatchEvent(EVENT_DAY_UPDATE);
    for (const char* events : {SystemId::kOpeningEvents, SystemId::kDailyRecharge, SystemId::kFineHunt})
        me.dispatchEvent(EVENT_ACTIVE_LOCAL_STATUS_REFRESH, {{"id", events}});
}

// Points once to offline hosting, to those who could have used it.
static void hintAtHosting() {
    // The first row holds the lowest level for hosting. If it says 70, a player of 69 gets no
    // arrow, and as the mark is not set either, the hint can still come at a later login.
    int needed = GameConfigManager::getGameHangupLv()[1]["level"].i();
    if (!FunManager::isOpenById(SystemId::kHosting) || UserConfig::getConf("IsTipsHandUp").i() != 0 || net().mLevel < needed) return;
    GuideManager::showArrowById("tuoguanArrow1");
    // Saved at once, so that the hint does not return after a restart.
    UserConfig::setConf("IsTipsHandUp", 1);
    UserConfig::save();
}

SERVER_ANSWER(S_50_GuajiShouyi) {                  // what offline hosting gained
    // -1 means that there is nothing to show, which makes it the moment for the hint. With other
    // results it is the record that counts: without one nothing happens, with one the lock window
    // gives way to the reward window.
    if (result == -1) return hintAtHosting();
    if (!msg) return;
    LayerManager::close("Panel_hangup_lock");
    LayerManager::open("Panel_hangup_reward", {{"msg", msg}});
    net().checkAutoXiuLian();
}
