// What the practice game does about requests that no road of a system meets, and what it keeps for the next login.
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/activity.h"
#include "app/util.h"
#include "core/clock.h"
#include "native/world/ghosts.h"
#include "practice/ways.h"
#include "with_items.h"

namespace {

// A test usually enters with play(), brings the server into a chosen state with arrange(), sends
// one message with request() and then compares what told(), net() or server.state() gives. The
// tests at the end log in twice, and so they start the client themselves instead of calling
// play().
class PracticeAnswers : public WithItems {
protected:
    // The three seconds come before anything is measured, so that loot picked up on arrival does
    // not change the counts that a test compares later. Each test here that reads told() starts
    // with this method.
    void play(const Value& character = {}) {
        enterAsVeteran(character);
        step(3);  // he picks up what lies about
        hearFloatingTexts();
    }
    // The steps are rules in JSON that run on the server itself, not requests of the client; the
    // values fill their %s and %d in order. The second that follows gives the client time to hear
    // of the change before a test reads net().
    void arrange(std::string_view steps, std::initializer_list<Value> values = {}) {
        server.run(steps, values);
        step(1);
    }
    // The message goes out directly, without a window or a button, so what is tested is the
    // server's answer and not what the client's windows would allow. Whatever a test reads next
    // must have arrived within the half second.
    static void request(int message, const Value& body = {}) {
        net().sendPbMsg(message, body);
        step(0.5);
    }
    // The offer opens only some time after the tap, so this waits for the panel by its name. The
    // half second after that lets it settle before a test presses its buttons.
    static void collect(const char* thing, const char* offer) {
        Player::tapSomeone(thing);
        Player::until(offer, [offer] { return isOpen(offer); });
        step(0.5);
    }
};

}  // namespace

// Both requests are refused, but only the first aloud. Reading told() also uses up the text:
// without that, the second check would find the first refusal again instead of an empty string.
TEST_F(PracticeAnswers, ARefusalIsToldUnlessTheClientAskedByItself) {
    play();
    request(C_860_Str2Msg, {{"strValue", "nobody"}});
    EXPECT_EQ(told(), "条件不足，暂时无法进行此操作");
    request(C_708_IdMsg, {{"strValue", "T10026001"}});
    EXPECT_EQ(told(), "");
}

// The maps are taken from the table of activities, so a new row is tested without a change here.
// One entry of mapID may name several maps, divided by semicolons, and each is tried by itself.
TEST_F(PracticeAnswers, AnEventsMapLetsNobodyInBelowItsLevel) {
    enterGame();
    serve();
    const std::string home = net().mCurMapId, guildsOwn = "m80201";
    for (const Value& event : GameConfigManager::gameActivity.rows().items())
        for (const Value& maps : event["mapID"].items())
            for (const std::string& map : util::split(maps.str(), ";")) {
                // With enterlv 1 there is no lower level left to try. The guild's map is left out
                // because it asks for membership, which WhatAGuildOffersIsForItsMembers checks.
                if (event["enterlv"].i() <= 1 || map == guildsOwn) continue;
                // One level short is the strictest case: for an enterlv of 80 he comes with 79.
                arrange(R"([["set", "net_level", %d]])", {event["enterlv"].i() - 1});
                request(C_160_IdMsg, {{"strValue", map}});
                EXPECT_EQ(net().mCurMapId, home) << event["name"].str() << " lets in who is below its level";
                // EXPECT lets the test go on after a failure, so he must leave again. Otherwise
                // the next maps would be compared with home while he still stands on this one.
                if (net().mCurMapId != home) request(C_161_IdMsg);
            }
}

TEST_F(PracticeAnswers, WhenAMapsTimeIsUpOneIsLedHomeButNotWhoHasJustComeBack) {
    constexpr double kLongerThanAll = 7200;
    play();
    for (const std::string map :
         {"m80101", "m80711", "m81102", "m81104", "m82501", "m81201", "m81301", "m82201", "m82309", "m83003", "m85901"}) {
        // The run in which he leaves early comes first. The run in which he stays then enters the
        // same map again, and the check three seconds after entering would fail if the time of the
        // first visit still counted.
        for (const bool stays : {false, true}) {
            arrange(R"([["go", "%s"]])", {map});
            step(3);
            EXPECT_EQ(net().mCurMapId, map);
            if (!stays) arrange(R"([["go", "m10101"]])");
            // Two hours pass at one stroke, more than any of these maps allows. The step after it
            // is needed for the server to notice the end and for the client to be moved.
            Clock::step(kLongerThanAll);
            step(3);
            EXPECT_EQ(net().mCurMapId, "m10101") << "the time is up on " << map;
        }
    }
}

TEST_F(PracticeAnswers, WhoSpendsAnEntryFindsTheBossThere) {
    play();
    // VIP level, money and goods are plentiful, so that no door stays shut for want of them and a
    // failure below is about the bosses.
    arrange(R"([["set", "net_vip", 15], ["give", {"attr_gold": 900000, "attr_FairyNum": 900000, "I3610009": 1}]])");
    struct Door { int message; const char* map; };
    for (const Door& door :
         {Door{C_160_IdMsg, "m81104"},
          {C_160_IdMsg, "m50501"},
          {C_160_IdMsg, "m84301"},
          {C_160_IdMsg, "m83101"},
          {C_160_IdMsg, "m90011"},
          {C_181_Str2Msg, "m82511"},
          {C_181_Str2Msg, "m81401"}}) {
        const std::string map = door.map;
        // All monsters of quality 3 or more on this map are noted as fallen, with a time 300000 ms
        // ahead, which is five minutes. They would not be back by themselves during the test, so
        // only the paid entry can have raised them.
        arrange(R"([["for", "one in GameMonsters", [
                      ["if", "one.mapId == '%s' && one.quality >= 3", [["set", "fallen[one.id]", "${now + 300000}"]]]]]])",
                {map});
        request(door.message, {{"strValue", map}});
        step(1);
        EXPECT_EQ(net().mCurMapId, map);
        const Value monsters = server.state()["sight"]["monsters"];
        // This check must stand before the loop: with no monster in sight the loop would have
        // nothing to compare and the test would pass.
        EXPECT_FALSE(monsters.empty()) << map;
        for (const Value& monster : monsters.items()) EXPECT_EQ(monster["death"].i(), 0) << monster["id"].str();
    }
}

TEST_F(PracticeAnswers, WhatCanChangeNothingIsNotPaidFor) {
    play();
    // Each case has the steps that bring about a state where the request is useless, the request,
    // and the text that refuses it. Nothing is reset between cases, so a state lasts into the
    // later ones. The case that cuts the diamonds down to 1000 therefore stands last, where it
    // can't make another request fail for lack of money.
    const struct { const char* spent; int message; Record body; const char* told; } cases[]{
        {R"([["set", "escort.offer", 5], ["set", "escort.freeRefreshes", 0]])", C_719_Int2StrMsg, {}, "已是最高品质，无需再刷新"},
        {R"([["set", "attr_mine_quality", 4]])", C_1411_IntIdMsg, {}, "已是最高品质，无需再刷新"},
        {R"([["set", "attr_Lucky", 9]])", C_2026_IntIdMsg, {{"intValue", 1}}, "已达最高等级"},
        {R"([["set", "attr_JNBoss_Left_count", 0]])", C_1997_IntIdMsg, {{"intValue", 1}}, "今日次数已用完"},
        {R"([["set", "boss.left", {}]])", C_160_IdMsg, {{"strValue", "m84301"}}, "今日击杀次数已用完"},
        {R"([["set", "player.beauty.mabi", 1]])",
         C_1671_Str2Msg,
         {{"strValue", "kf_czth01"}, {"strValue2", "czth01_1"}},
         "已经生效，无需重复使用"},
        {R"~([["set", "pre.newfashion[strValue='fs002'].intValue", 10]])~",
         C_1671_Str2Msg,
         {{"strValue", "kf_hdsztm"}, {"strValue2", "hdsztm_1"}},
         "已经永久拥有"},
        {R"([["set", "player.beauty.fashion", [{"intValue": 1006}]]])",
         C_327_IntStrMsg,
         {{"strValue", "M42903005"}, {"intValue", 1}},
         "已经永久拥有"},
        {R"([["give", {"I5240004": 1}]])", C_3361_IntIdMsg, {{"intValue", 5}}, "需先激活前四种魔形态"},
        {R"([["set", "attr_XuanBingExp", 0]])", C_1258_IntIdMsg, {}, "玄兵经验不足"},
        {R"([["give", {"I5224001": 1}]])", C_3301_IntIdMsg, {{"intValue", 5}}, "需先激活前四把飞剑"},
        {R"([["give", "I5860001", 0, 36]])", C_3222_Int3StrMsg, {{"intValue", 36}, {"intValue3", 1}}, "没有可收取的宝石，请先赌石"},
        {"[]", C_2161_Int3IdMsg, {{"intValue", 0}, {"intValue2", 0}, {"intValue3", 1}}, "死亡不会掉落装备，无需投保"},
        {R"([["set", "net_level", 600]])", C_3100_IntIdMsg, {{"intValue", 2}}, "兑换会降低等级，600级及以下无法兑换"},
        {R"([["set", "attr_gold", 1000], ["set", "attr_bind_gold", 0]])", C_1709_IntIdMsg, {{"intValue", 2}}, "钻石不足"},
    };
    // Diamonds and pieces of I2201001 are added up, so a payment in either one shows.
    const auto purse = [] { return net().getDiamond() + net().getItemCountById({}, "I2201001"); };
    for (const auto& [spent, message, body, text] : cases) {
        arrange(spent);
        // The purse is read after arrange(), because the steps may change it themselves. In the
        // last case it starts from the 1000 diamonds just set, and only what the request takes
        // would make a difference.
        const double before = purse();
        request(message, body);
        EXPECT_EQ(told(), text);
        EXPECT_EQ(purse(), before) << message;
    }
}

TEST_F(PracticeAnswers, WhoIsLedHomeAtLoginHasNotEnteredTheMap) {
    play();
    // He is put on the map first, and then the event of entering is raised once more with isLogin
    // set, as if he had logged in while standing there. That must send him away and leave no clock
    // behind for m82's like: the entry in clocks has to be empty for this map.
    arrange(R"([["go", "m81102"], ["emit", "enter", {"map": "m81102", "isLogin": 1}]])");
    EXPECT_NE(net().mCurMapId, "m81102");
    EXPECT_FALSE(server.state()["clocks"]["m81102"]) << "or the next plunder ends with it";
}

TEST_F(PracticeAnswers, WhatIsOfferedAfterCollectingIsPaidAndGiven) {
    play();
    arrange(R"([["go", "m30302"]])");
    const double diamonds = net().getDiamond();
    const int stones = held("I5290001");
    collect("cj8010104_1", "Panel_prompt_caiji");
    press("btn_ok");
    // The number of stones is not fixed, so it is measured and the price follows from it: 2 stones
    // must cost 100 diamonds. It must be above zero, or a purchase of nothing for nothing would
    // pass.
    const int bought = held("I5290001") - stones;
    EXPECT_GT(bought, 0);
    EXPECT_EQ(net().getDiamond(), diamonds - 50 * bought);
    press("确定");

    collect("cj8010105_1", "Panel_prompt_list");
    // The count is taken when the panel is already open, so that anything gained before the button
    // is pressed does not count towards the 50.
    const int before = held("I2600001");
    press("钻石领取");
    EXPECT_EQ(held("I2600001"), before + 50);
    EXPECT_FALSE(isOpen("Panel_prompt_list"));
}

TEST_F(PracticeAnswers, InvitationsLeadIntoGuilds) {
    play();
    // The same invitation is sent twice. The first brings r14 into a guild, and that changed state
    // is what the second must run into.
    request(C_873_IdMsg, {{"strValue", "r14"}});
    EXPECT_EQ(told(), "问天接受邀请，加入了帮会");
    request(C_873_IdMsg, {{"strValue", "r14"}});
    EXPECT_EQ(told(), "对方已经加入了帮会");

    // He has to be without a guild before he can accept an invitation himself; this request takes
    // him out of his own. The rule then sends him one, and confirm() accepts it.
    request(C_865_NULL);
    arrange(R"([["do", "gmfamilyinvite"]])");
    confirm();
    step(0.5);
    EXPECT_EQ(net().getPlayerValue(Const::net_guild_name), "听雨阁");
}

TEST_F(PracticeAnswers, WhatAGuildOffersIsForItsMembers) {
    play();
    request(C_865_NULL);
    // The text about leaving is read and dropped here, or the first request of the loop would be
    // compared with it.
    told();
    const std::string home = net().mCurMapId;
    // These are copies made before the requests, to be compared afterwards as JSON text. A refusal
    // must leave all three exactly as they were, down to a single count.
    const Value purse = server.state()["attributes"].copy(), bag = server.state()["items"].copy(), guild = server.state()["family"].copy();
    // Where a request names a packet, a piece of gear or something in the store, the id is taken
    // from what really exists. So the refusal can only come from the missing membership and not
    // from an unknown id.
    const std::vector<std::pair<int, Value>> requests = {
        {C_160_IdMsg, {{"strValue", "m80201"}}},
        {C_160_IdMsg, {{"strValue", "m80601"}}},
        {C_160_IdMsg, {{"strValue", "m90302"}}},
        {C_164_Int2Str2Msg, {{"strValue", "N8020107"}}},
        {C_3026_IdMsg, {{"strValue", "N8020105"}}},
        {C_855_NULL, {}},
        {C_856_IntIdMsg, {{"intValue", 1}}},
        {C_856_IntIdMsg, {{"intValue", 4}}},
        {C_888_NULL, {}},
        {C_889_IntIdMsg, {{"intValue", 1}}},
        {C_891_IntIdMsg, {{"intValue", 1}}},
        {C_892_IntIdMsg, {{"intValue", 1}}},
        {C_895_Int2IdMsg, {{"intValue", 1}, {"intValue2", 100}}},
        {C_903_IdMsg, {{"strValue", guild["packets"][1]["id"]}}},
        {C_914_IntStrMsg, {{"strValue", "I2600001"}}},
        {C_916_IdMsg, {{"strValue", "10000"}}},
        {C_922_Int2StrMsg, {{"strValue", bag[1]["realId"]}}},
        {C_923_IdMsg, {{"strValue", guild["store"][1]["realId"]}}},
    };
    for (const auto& [message, body] : requests) {
        request(message, body);
        EXPECT_EQ(told(), "您还没有加入帮会") << message;
    }
    EXPECT_EQ(net().mCurMapId, home);
    EXPECT_EQ(toJson(server.state()["attributes"]), toJson(purse));
    EXPECT_EQ(toJson(server.state()["items"]), toJson(bag));
    EXPECT_EQ(toJson(server.state()["family"]), toJson(guild));
}

TEST_F(PracticeAnswers, WhatIsSaidComesBack) {
    play();
    std::vector<std::string> heard;
    // The listener must be there before the request is sent, or the answer would be missed. As the
    // whole list is compared, a line that came back twice would fail as well.
    net().addEventListener(S_2091_IntStr2Msg, [&](const Value& event) { heard.push_back(event["msg"]["strValue2"].str()); });
    request(C_2091_IdMsg, {{"strValue", "好"}});
    EXPECT_EQ(heard, std::vector<std::string>{"好"});

    request(C_893_NULL);
    // A member answers only after a while, so this waits longer than request() does. The greeting
    // sent above is not among the guild's lines, which is why exactly two are expected.
    step(3);
    EXPECT_EQ(server.state()["chat"]["ofGuild"].size(), 2u) << "the call, and a member's answer";
}

TEST_F(PracticeAnswers, ACaptureTaskIsHandedInAtItsNpc) {
    play();
    request(C_1998_IdMsg, {{"strValue", "T10026001"}});
    request(C_1999_IdMsg, {{"strValue", "T10026001"}});
    // The number left is read after the first two requests, so that only the handing in can
    // account for the difference: from 3 it must go to 2.
    const int left = net().getPlayerValue(Const::attr_JNBoss_Left_count).i();
    request(C_741_IdMsg, {{"strValue", "T10026001"}});
    EXPECT_EQ(net().getPlayerValue(Const::attr_JNBoss_Left_count), left - 1);
}

TEST_F(PracticeAnswers, ARivalFallsAndRisesAndCountsTowardsAnAchievement) {
    play();
    // Nine rivals are already counted, so that a single victory makes ten and adds one
    // achievement. The number of achievements is read only after this, in case the change itself
    // adds some.
    arrange(R"([["set", "achievement.counts.rivals", 9], ["go", "m80801"]])");
    const int waiting = net().achievementCount;
    // This looks at the client's own figure of the rival, not at the server's state, so his fall
    // and his rising must both have been sent to the client.
    auto isDown = [] { return NetCC::getGhostByID("r13").NetAttr(Const::net_hp).num() <= 0; };
    ASSERT_FALSE(isDown());
    // With one point of life left, a single stroke fells him, however strong the veteran's skill
    // is.
    arrange(R"([["set", "players.m80801[id='r13'].curHp", 1], ["cast", {"skillId": "${player.list[1].id}", "list": ["r13"]}]])");
    step(1);
    EXPECT_TRUE(isDown());
    EXPECT_EQ(net().achievementCount, waiting + 1);
    step(12);
    EXPECT_FALSE(isDown());
}

TEST_F(PracticeAnswers, LootThatFadesWhileTheClientIsOffIsNotLost) {
    // The client is pointed at the port of this test's server and started anew, so that it can
    // leave and log in again over a connection of its own.
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    takeRequests = false;
    startClient();
    Player::enterAsVeteran();
    const int before = net().getAllItemCountById({}, "I2603001");
    arrange(R"([["drop", "I2603001,5", 2, 2]])");
    game::ExitToRelogin();
    step(1);
    // The hour passes while nobody is logged in, so whatever still lay on the ground is gone by
    // the next login. All five pieces must be in the bag then, and not twice.
    Clock::step(3600);
    Player::enterAsVeteran();
    EXPECT_EQ(net().getAllItemCountById({}, "I2603001"), before + 5);
}

TEST_F(PracticeAnswers, AClaimedOfferStaysAwayAndSettingsAndStatesStay) {
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    takeRequests = false;
    startClient();
    Player::enterAsVeteran();
    // Both offers must be open at first; otherwise finding them closed after the second login
    // would prove nothing. ASSERT ends the test here in that case.
    for (const char* offer : {"kf_zbtq", "kf_jrbg"}) ASSERT_TRUE(ActiveManager::activeIsOpen(offer)) << offer;
    for (std::string offer : {"kf_zbtq", "kf_jrbg"}) {
        arrange(R"([["do", "gmreach", ["%s", "package"]]])", {offer});
        request(C_1671_Str2Msg, {{"strValue", offer}, {"strValue2", "package"}});
    }
    net().sendSaveSetInfo(Const::net_set_auto_zzfl, "1");
    // The perk is set to last 86400000 ms, one day, beyond the start of today, so it is still
    // running at the second login, where Buff_szmj is looked for.
    arrange(R"([["set", "perks.savesUntil", "${today + 86400000}"], ["do", "save diamonds"]])");
    const char* const trophies[]{"caidan03", "caidan04"};      // the league champion's halo and sword
    for (const char* trophy : trophies) arrange(R"([["do", "buff", {"id": "${player.id}", "buff": "%s"}]])", {trophy});
    step(31);

    game::ExitToRelogin();
    step(1);
    Player::enterAsVeteran();
    for (const char* offer : {"kf_zbtq", "kf_jrbg"}) EXPECT_FALSE(ActiveManager::activeIsOpen(offer)) << offer;
    EXPECT_EQ(net().getSettingInfo(Const::net_set_auto_zzfl), "1");
    EXPECT_TRUE(BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_szmj));
    for (const char* trophy : trophies) EXPECT_TRUE(BuffManager::checkBuffByTemplateId(net().mId, trophy)) << trophy;
}

TEST_F(PracticeAnswers, EachValueReadsAfterALostLineAsBefore) {
    constexpr int kKeys = 1000;
    // These two values count down by themselves, so they differ after a few seconds even if
    // nothing was lost.
    const std::set<int> countDown{Const::attr_recycleEndTime, Const::attr_recycleTZEndTime};
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    takeRequests = false;
    startClient();
    Player::enterAsVeteran();
    arrange(R"([["do", "tell lucky points"]])");
    auto values = [&] {
        std::map<int, std::string> read;
        // All keys from 0 to 999 are read, whether they are in use or not, so a value added later
        // is covered without a change here. Lists are compared as JSON text, other values as plain
        // strings.
        for (int key = 0; key < kKeys; ++key) {
            const Value value = net().getPlayerValue(key);
            if (!countDown.contains(key)) read[key] = value.isList() ? toJson(value) : value.str();
        }
        return read;
    };
    const auto before = values();
    game::dircetRelogin(60);
    step(3);
    // Both readings skip the same keys, so at() finds each of them. A value that the server fails
    // to send again after the relogin shows here under its attribute's name.
    for (const auto& [key, value] : values()) EXPECT_EQ(value, before.at(key)) << Const::attributeName(key);
}
