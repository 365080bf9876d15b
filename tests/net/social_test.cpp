/*
 * Covers teams, friends, trades and the guild in net(), as messages change them and as the
 * player's own settings answer them. A message may change a list, put up a tip or a ball or open a
 * panel, and it is answered at once when a rule such as refuseGroup or G_RefuseTrade decides. The
 * fixture gathers tips and balls in one text, which told() returns and empties, so a check sees
 * only what came since the last one. The player's own id is me throughout.
 */
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/manager/layers/LayerManager.h"
#include "native/world/ghosts.h"
#include "net/net_test.h"

namespace {

class Social : public NetTest {
protected:
    Social() {
        UserConfig::Data = Record{};
        net().mId = "me";
        net().mainGhost = CCNetGhost::create();
        // Tips end in a bar and balls stand in brackets, so one text shows both kinds in the order
        // they came; () is a ball without an image, one being taken away.
        net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& e) { tips += e["params"]["text"].str() + "|"; });
        net().addEventListener(EVENT_CEIL_NOTIFY, [this](const Value& e) { tips += "(" + e["param"]["img"].str() + ")"; });
    }
    ~Social() override {
        UserConfig::Data = {};
        // Globals: a refusal left on would answer the next test's requests.
        G_RefuseFriend = G_RefuseTrade = G_RefuseGuild = 0;
    }
    std::string told() { return std::exchange(tips, ""); }

    std::string members() {                        // "a* b", the leader with a star
        std::string all;
        for (const auto& [id, member] : net().mTeamList.fields()) all += member["id"].str() + (member["isLead"] ? "* " : " ");
        return all;
    }
    std::string relations() {                      // "friends / enemies / blacklist", who is online in capitals
        std::string all;
        for (const auto& [kind, players] : net().friendList.fields()) {
            // Only the first letter of an id is shown, so the ids in these tests are single
            // letters.
            for (const Value& player : players.items())
                all += player["isOnLine"] == 1 ? static_cast<char>(std::toupper(player["id"].str()[0])) : player["id"].str()[0];
            all += "/";
        }
        return all;
    }
    std::string tips;
};

}  // namespace

// Teams ----------------------------------------------------------------------------------------------------------

TEST_F(Social, TheTeamFollowsTheServersLists) {
    listen(EVENT_TEAM_CHANGED);
    push(S_552_IdMsg, {{"strValue", "t1"}});
    EXPECT_EQ(net().getPlayerValue(Const::net_teamid), "t1");
    push(S_556_UpdateTeamMemberResp, {{"teamlist", List{{{"id", "me"}, {"lv", 5}}, {{"id", "b"}}, {{"id", "c"}}}}});
    // Removals and updates come in one message. x was no member and changes nothing, and b is
    // updated in place.
    push(S_556_UpdateTeamMemberResp, {{"removeList", List{"c", "x"}}, {"teamlist", List{{{"id", "b"}, {"lv", 7}}}}});
    EXPECT_EQ(members(), "me* b* ") << "the first of each list leads";
    EXPECT_EQ(net().mTeamPlayerNum, 2);
    push(S_554_Str2Msg, {{"strValue", "me"}});
    EXPECT_EQ(members(), "me* b ");
    EXPECT_TRUE(net().teamLead);
    push(S_554_Str2Msg, {{"strValue", "b"}});
    EXPECT_EQ(members(), "me b* ");
    EXPECT_FALSE(net().teamLead) << "who hands over the lead leads no more";
    push(S_564_IntStr2Msg, {{"strValue", "b"}, {"intValue", 1}});
    push(S_567_IntStr2Msg, {{"strValue", "x"}, {"intValue", 1}});
    EXPECT_EQ(net().mTeamList["b"]["death"], 1);

    // Another member's leaving keeps the team; the player's own clears the id, the list, the count
    // and the player value.
    push(S_559_Str2Msg, {{"strValue", "b"}});
    EXPECT_EQ(net().mTeamId, "t1");
    push(S_558_Str2Msg, {{"strValue", "me"}});
    EXPECT_EQ(net().mTeamId + members() + net().getPlayerValue(Const::net_teamid).str(), "");
    EXPECT_EQ(net().mTeamPlayerNum, 0);
    EXPECT_EQ(events.size(), 9u);
    // Type 0 is a refusal and joins nothing; type 1 joins the team named in the answer.
    push(S_561_TeamReplayInviteResp, {{"type", 0}, {"teamId", "t2"}});
    EXPECT_EQ(net().mTeamId, "");
    push(S_560_ResApplyForTeamResp, {{"type", 1}, {"id", "t3"}});
    EXPECT_EQ(net().mTeamId, "t3");
    push(S_553_IdMsg);
    EXPECT_EQ(net().mTeamId, "");
}

TEST_F(Social, ApplicationsAndInvitationsFollowThePlayersRules) {
    listen(EVENT_TEAM_APPLY);
    struct Case { const char* team; const char* rules; const char* guild; int answer; };    // answer -1: the player decides
    // A refusal beats the agreement when both are set. gangGroup agrees only with the same guild,
    // 虎; from 龙, or with no rule set, the question waits for the player. With a team the message
    // is an application (569), without one an invitation (557).
    const Case cases[]{
        {"t1", "refuseGroup autoAgreeGroup", "", 0},
        {"t1", "autoAgreeGroup", "", 1},
        {"", "autoAgreeGroup", "", 1},
        {"", "gangGroup", "虎", 1},
        {"t1", "gangGroup", "龙", -1},
        {"t1", "", "虎", -1},
    };
    for (const Case& c : cases) {
        net().mTeamId = c.team;
        net().setPlayerValue(Const::net_guild_name, "虎");
        UserConfig::Data = Record{};
        for (std::string_view rule : {"refuseGroup", "autoAgreeGroup", "gangGroup"})
            UserConfig::Data.set(rule, int(std::string_view(c.rules).find(rule) != std::string_view::npos));
        // The list is not emptied between the cases, so its growth is what counts.
        size_t waiting = net().mTeamApplyList.size();
        push(*c.team ? S_569_ApplyForTeamResp : S_557_TeamInviteResp, {{"chrId", "a"}, {"name", "Ann"}, {"lv", 3}, {"familyId", c.guild}});
        if (c.answer >= 0) {
            // The two answers name the other player by different keys, and only the one to an
            // invitation has lv, here -1.
            Record wanted{{"name", "Ann"}, {"type", c.answer}, {*c.team ? Key("id") : Key("chrId"), "a"}};
            if (!*c.team) wanted.set("lv", -1);
            EXPECT_TRUE(sameBody(takeSent(*c.team ? C_560_ResApplyReq : C_561_TeamReplayInvite), wanted));
        }
        EXPECT_TRUE(sent.empty());
        EXPECT_EQ(net().mTeamApplyList.size(), waiting + (c.answer < 0)) << c.rules;
        EXPECT_EQ(told(), c.answer < 0 ? "(pq-zudui.png)" : "") << c.rules;
        EXPECT_EQ(eventNames(), "EVENT_TEAM_APPLY");
    }
}

// Friends --------------------------------------------------------------------------------------------------------

TEST_F(Social, RelationsChangeWithTheServer) {
    // a stands in two lists, friends and blacklist, to show which messages touch one of them and
    // which both.
    push(S_610_FriendListResp, {{"friendlist", List{{{"id", "a"}, {"name", "yy_s2.Ann"}, {"count", 2}}, {{"id", "b"}, {"isOnLine", 1}}}},
                                {"list", List{{{"id", "e"}, {"name", "Eve"}}}},
                                {"blacklist", List{{{"id", "a"}}}}});
    EXPECT_EQ(relations(), "aB/e/a/");
    net().checkNeedLastMsg();
    // a has a count of 2 and so gets a private chat; adding it again is refused.
    EXPECT_EQ(net().mPrivateChatModel.size(), 1u);
    EXPECT_FALSE(net().addPrivateChatList({{"id", "a"}}));
    net().checkFriendChangeName("a", "yy_s2.Amy");
    EXPECT_EQ(net().getFriendById("a")["name"], "yy_s2.Amy");

    auto presence = [this](int list, const char* id, int online) {
        push(S_616_Int2StrMsg, {{"intValue", list}, {"strValue", id}, {"intValue2", online}});
        return told();
    };
    // List 0 is friends, 1 enemies, 2 the blacklist. The presence is set in every list that has
    // the player, but the tip is worded by the list in the message, and the blacklist gets none.
    EXPECT_EQ(presence(0, "a", 1), "您的好友s2.Amy上线了！|");
    EXPECT_EQ(relations(), "AB/e/A/") << "wherever the player is listed";
    EXPECT_EQ(presence(1, "e", 1), "您的仇人Eve上线了！|");
    EXPECT_EQ(presence(2, "a", 0), "");
    // Silences friends only; the enemy's tip below still comes.
    UserConfig::Data.set("friendsOnline", 0);
    EXPECT_EQ(presence(0, "b", 0), "");
    EXPECT_EQ(presence(1, "e", 0), "您的仇人Eve下线了！|");

    push(S_604_IntStrMsg, {{"strValue", "a"}});    // of friends, whose 0 need not be sent
    push(S_603_IntStrMsg, {{"intValue", 1}, {"strValue", "x"}});
    push(S_601_AddFriendResp, {{"type", 0}});                     // a request to befriend somebody is on its way
    // The name reaches the tip escaped, so its brackets are not read as markup there.
    push(S_601_AddFriendResp, {{"type", 2}, {"info", Record{{"id", "k"}, {"name", "<b>"}}}});
    push(S_609_FriendDealResp, {{"type", 1}, {"id", "f"}});
    // f and k came without isOnLine and count as online.
    EXPECT_EQ(relations(), "b/eF/aK/");
    EXPECT_EQ(told(), "已发送|您已把&lt;b&gt;拉入黑名单！|");
    // A full answer replaces all three lists: what it leaves out becomes empty.
    push(S_610_FriendListResp, {{"friendlist", List{{{"id", "a"}}}}});
    EXPECT_EQ(relations(), "a///");
}

TEST_F(Social, FriendRequestsWaitOnceEach) {
    listen(EVENT_FRIEND_APPLY);
    push(S_602_NoticeFriendResp, {{"id", "a"}, {"lv", 1}});
    push(S_602_NoticeFriendResp, {{"id", "b"}, {"lv", 1}});
    // The second request of a replaces the first and goes to the end, behind b.
    push(S_602_NoticeFriendResp, {{"id", "a"}, {"lv", 2}});
    ASSERT_EQ(net().friendApplyList.size(), 2u);
    EXPECT_EQ(net().friendApplyList[1]["lv"], 2);
    EXPECT_EQ(told(), "(haoyouqiu.png)(haoyouqiu.png)(haoyouqiu.png)");
    push(S_608_FriendDealResp, {{"id", "b"}, {"type", 2}});
    push(S_608_FriendDealResp, {{"id", "a"}, {"type", 1}, {"name", "Ann"}});
    EXPECT_EQ(relations(), "A///");
    EXPECT_TRUE(net().friendApplyList.empty());
    EXPECT_EQ(told(), "()您已跟Ann成为好友！|") << "the ball goes with the last request";

    // From here a request is answered with type 2, a refusal, and not kept.
    G_RefuseFriend = 1;
    push(S_602_NoticeFriendResp, {{"id", "c"}});
    EXPECT_SENT(C_608_FriendDealReq, ({{"list", List{"c"}}, {"type", 2}}));
    EXPECT_TRUE(net().friendApplyList.empty());
    EXPECT_EQ(events.size(), 4u);
}

TEST_F(Social, TradesAreRefusedOrOpened) {
    TestScreen screen{"Panel_trade"};
    G_RefuseTrade = 1;
    push(S_952_Str2Msg, {{"strValue", "a"}, {"strValue2", "Ann"}});
    EXPECT_SENT(C_953_IntStrMsg, ({{"intValue", 0}, {"strValue", "a"}}));
    // This refusal has an empty name and shows no tip; the one below does.
    push(S_953_IntStr2Msg, {{"intValue", 0}, {"strValue", "a"}, {"strValue2", ""}});
    push(S_954_IntStr2Msg, {{"intValue", 0}, {"strValue", "a"}, {"strValue2", "Ann"}});
    EXPECT_EQ(told(), "Ann拒绝了您的交易请求|");
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_trade"));
    // G_RefuseTrade is still 1: it turns away requests, not a trade the other side has agreed to.
    push(S_954_IntStr2Msg, {{"intValue", 1}, {"strValue", "a"}, {"strValue2", "Ann"}});
    EXPECT_TRUE(LayerManager::isPanelOpened("Panel_trade"));
}

// The guild ------------------------------------------------------------------------------------------------------

TEST_F(Social, TheGuildsRecordKeepsWhatAChangeLeavesOut) {
    for (Key event : {Key(EVENT_FAMILY_INFO), Key(EVENT_FAMILY_APPLY), Key(EVENT_FAMILY_JOB_CHANGE)}) listen(event);
    push(S_853_ShowfamilyinfoResp, {{"lv", 9}}, 4);
    EXPECT_FALSE(net().getFamilyInfoByKey("lv"));
    push(S_853_ShowfamilyinfoResp, {{"familyname", "虎"}, {"lv", 2}, {"rank", 2}});
    // -1 stands for unchanged, so rank stays 2 while lv goes from 2 to 3.
    push(S_905_FamilyInfoChangeResp, {{"lv", 3}, {"rank", -1}});
    EXPECT_EQ(net().getFamilyInfoByKey("lv"), 3);
    EXPECT_EQ(net().getFamilyInfoByKey("rank"), 2);
    push(S_859_IntIdMsg, {{"intValue", 1}});
    EXPECT_EQ(net().getPlayerValue(Const::net_guild_title), 1);

    auto hostile = [] {
        std::string all;
        for (const Value& guild : net().getPkFamilys().items()) all += guild.str();
        return all;
    };
    push(S_919_FamliyPkResp, {{"list", List{{{"strValue", "g1"}}, {{"strValue", "g2"}}}}});
    // A failed answer keeps the list, a successful one without a body empties it.
    push(S_919_FamliyPkResp, {}, 3);
    EXPECT_EQ(hostile(), "g1g2");
    push(S_919_FamliyPkResp);
    EXPECT_EQ(hostile(), "");

    told();                                        // the refusals, where the error texts are loaded
    push(S_870_IntIdMsg, {{"intValue", 1}});
    EXPECT_EQ(told(), "(yuyin-banghui.png)");
    push(S_870_IntIdMsg, {{"intValue", 0}});
    EXPECT_EQ(net()._familyApply, 0);
    EXPECT_EQ(eventNames(), "EVENT_FAMILY_INFO EVENT_FAMILY_JOB_CHANGE EVENT_FAMILY_APPLY EVENT_FAMILY_APPLY");
    G_RefuseGuild = 1;
    push(S_874_NoticeBeInviteResp, {{"id", "i1"}, {"name", "Ann"}});
    // A guild invitation is refused with 2, where a trade is refused with 0.
    EXPECT_SENT(C_875_IntStrMsg, ({{"intValue", 2}, {"strValue", "i1"}}));
}

TEST_F(Social, TheGuildBossHasABarInPlaceOfTheTasks) {
    constexpr char kBar[] = "Panel_family_play_boss_cebianlan";
    TestScreen screen{kBar, "minitask"};
    std::string calls;
    // Kept instead of run at once, so the test decides when the task group has finished hiding.
    Value callback;
    LayerManager::open("minitask");
    Value tracker = LayerManager::getPanelByName("minitask")->var;
    tracker.set("hideTaskGroup", [&](const Value& shown) {
        calls += "hide ";
        callback = shown;
    });
    tracker.set("showTaskGroup", [&] { calls += "show "; });
    push(S_882_Int2Str2Msg, {{"intValue", 1}});
    // While the hiding is still under way a second message must not ask for it again.
    push(S_882_Int2Str2Msg, {{"intValue", 2}});
    EXPECT_EQ(calls, "hide ");
    // The bar is open by now; showBand has to be there before callback runs, and calls records its
    // use.
    LayerManager::getPanelByName(kBar)->var.set("showBand", [&] { calls += "band "; });
    callback(true);
    // 3 leaves the bar open and 1 closes it.
    push(S_883_IntIdMsg, {{"intValue", 3}});
    EXPECT_TRUE(LayerManager::isPanelOpened(kBar));
    push(S_883_IntIdMsg, {{"intValue", 1}});
    EXPECT_FALSE(LayerManager::isPanelOpened(kBar));
    EXPECT_EQ(calls, "hide band ");
}
