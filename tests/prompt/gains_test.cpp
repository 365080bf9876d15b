// What the player gained, lost and could do better.
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/widgets/Com_top_money.h"
#include "client_test.h"
#include "core/format.h"

using namespace Const;

// Sends the client the events a server message would cause and observes what the player is told.
// Changes of attributes go in through change(), and the resulting texts are collected as events
// and taken out by told(), while flying() judges coins by the number of nodes in the scene. The
// later tests cover hints about weak spots, attackers, an item that uses itself and the notice of
// a lost set, where most of the checks depend on how much time has passed.
class Gains : public ClientTest {
protected:
    Gains() {
        standIn({"Panel_role_level"});
        enterGame();
        listen(EVENT_TEXT_TIPS);
    }
    // Builds one message with the old and new value under the attribute's key. Several triples go
    // into the same event, which is how the order of the texts can be tested.
    void change(std::initializer_list<std::tuple<int, int, int>> values) {
        Value changes = Record{};
        for (auto [attribute, before, now] : values) changes.set(attribute, {{"oldValue", before}, {"newValue", now}});
        net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", changes}});
    }
    std::string told() {
        std::string texts;
        // The exchange empties the list, so a call returns just the texts since the last one,
        // joined by a Chinese comma. An empty result means that nothing was said.
        for (const Value& event : std::exchange(events, {})) texts += (texts.empty() ? "" : "，") + event["params"]["text"].str();
        return texts;
    }
    // Coins or diamonds that fly now
    static bool flying() {
        // Flying coins are nodes that vanish within 2.5 seconds, so the count falls once they
        // land. The margin of 15 keeps a few vanishing text nodes from passing for coins. It must
        // be called right after the change, and it leaves the scene quiet for the next case.
        size_t before = scene::nodeCount();
        step(2.5);
        return scene::nodeCount() + 15 < before;
    }
};

TEST_F(Gains, AreToldInOrderAndLargeOnesFly) {
    Com_top_money::createTo(open("Panel_role_level").getWidget());
    // Coins fly from a gain of 1000, so 999 stays on the ground, and losses do not fly even at
    // 600. Coins are told before diamonds whatever the order in the message. Both kinds of
    // diamonds have the same name but are told apart: 220, and 300 - 232 = 68. The loss of
    // attr_huamo_exp has no text.
    struct { std::initializer_list<std::tuple<int, int, int>> values; const char* text; bool flies; } cases[]{
        {{{attr_money, 100, 1099}}, "获得999元宝", false},
        {{{attr_money, 100, 1100}}, "获得1000元宝", true},
        {{{attr_bind_gold, 700, 100}, {attr_money, 5, 4}}, "消耗1元宝，消耗600钻石", false},
        {{{attr_gold, 0, 500}}, "获得500钻石", true},
        {{{attr_gold, 220, 0}, {attr_bind_gold, 300, 232}}, "消耗220钻石，消耗68钻石", false},
        {{{attr_shengwang_num, 0, 70}}, "", false},            // known since the login
        {{{attr_shengwang_num, 70, 80}, {attr_huamo_exp, 9, 3}}, "获得10声望", false},
        {{{attr_family_gongxian, 9, 3}}, "消耗6帮会贡献", false},
    };
    for (const auto& c : cases) {
        change(c.values);
        EXPECT_EQ(told(), c.text);
        EXPECT_EQ(flying(), c.flies) << c.text;
    }
    net().dispatchEvent(EVENT_FORBIDDEN_GOLD, {{"forbidden", true}});
    // 5000 coins would fly otherwise; the forbidden event has switched that off.
    change({{attr_money, 0, 5000}});
    EXPECT_FALSE(flying());
}

TEST_F(Gains, OfADrawAreToldWhenItHasEnded) {
    // From here a change of diamonds is kept in choujiang_change and not told, so that the text
    // does not run ahead of the draw. The second argument is the price of the draw.
    net().setChouJiangWaitintTips({}, 100);
    change({{attr_gold, 300, 1200}});
    EXPECT_EQ(told(), "");
    // The price is taken off the old value first: 1200 - (300 - 100) = 1000, not the bare
    // difference of 900.
    PromptManager::showGoldChange(net().choujiang_change, 100);
    EXPECT_EQ(told(), "获得1000钻石");
    // 80 cannot cover the price of 100, so the old value counts as 0, not -20, and the gain is
    // 500.
    PromptManager::showGoldChange(Record{{"oldValue", 80}, {"newValue", 500}}, 100);
    EXPECT_EQ(told(), "获得500钻石");
}

TEST_F(Gains, OfPowerAndAttributesOpenTheirPanel) {
    auto opens = [&](std::initializer_list<std::tuple<int, int, int>> values) {
        change(values);
        bool open = isOpen("Panel_attr");
        // Closed again after each try, so that a window left from one case cannot pass for the
        // result of the next.
        LayerManager::close("Panel_attr");
        step(0);
        return open;
    };
    EXPECT_TRUE(opens({{attr_Fight, 100, 101}}));
    EXPECT_TRUE(opens({{attr_MaxAtk, 5, 6}}));
    // Losses open nothing, and neither does net_x, which rises but is no attribute of strength.
    EXPECT_FALSE(opens({{attr_Fight, 101, 90}, {attr_MaxAtk, 6, 5}, {net_x, 1, 2}}));
}

TEST_F(Gains, HintsShowWhatTheCharacterLacks) {
    auto ways = [&] {
        PromptManager::checkshowPromptStrong();
        step(0.6);
        std::string texts;
        // The buttons are numbered from 1 and the loop ends at the first number missing. No hint
        // at all gives an empty string.
        for (int i = 1; Node button = shown("btn_way", i); ++i) texts += button.as<Button>().picture() + " ";
        LayerManager::close("Panel_low_power");
        step(0);
        return texts;
    };
    ActiveManager::showActive(Activity_Czth, false);           // its offers would be ways too
    // Two days after the opening a character with one title is also offered btn_lp_5, and with
    // three he is not. Nine days after it that way is gone even with one title. At level 70
    // btn_lp_3 takes the place of btn_lp_1.
    net().serverOpenTime = net().getServerTime() - 2 * 86400000.0;
    net().hero = Record{{"lv", 69}, {"titleList", List{"ch3001", "ch3002", "ch3003"}}};
    EXPECT_EQ(ways(), "btn_lp_1.png ");
    net().hero = Record{{"lv", 69}, {"titleList", List{"ch3001"}}};
    EXPECT_EQ(ways(), "btn_lp_1.png btn_lp_5.png ");
    net().serverOpenTime = net().getServerTime() - 9 * 86400000.0;
    EXPECT_EQ(ways(), "btn_lp_1.png ");
    net().hero.set("lv", 70);
    EXPECT_EQ(ways(), "btn_lp_3.png ");
    net().setPlayerValue(attr_FMLevel, 100000);    // as high as it goes: what remains is the gear
    for (int level : {30, 29}) {                   // a whole set, and one that is not good enough
        // Fills the slots from HAT to SHOES with E3000030 or E3000029. The whole set of 30 leaves
        // nothing to hint at, and 29 brings btn_lp_2.
        for (int slot = ItemConst::HAT; slot <= ItemConst::SHOES; ++slot)
            net().setBagItemInfo(slot, Record{{"id", formatText("E30000%d", {level})}}, ItemConst::equipIndex);
        EXPECT_EQ(ways(), level == 30 ? "" : "btn_lp_2.png ");
    }

    PromptManager::checkshowPromptStrong();
    step(0.6);
    // The tick silences later hints but does not close this one. That is why the first call to
    // ways() below still finds it, and the second, after closing it, finds nothing.
    tap("check_box");
    press("btn_way");
    shut("Panel_role");
    step(60);                                      // the player may have read that window for long
    EXPECT_EQ(ways(), "btn_lp_2.png ") << "the hint is open still, with its other ways";
    EXPECT_EQ(ways(), "");
}

TEST_F(Gains, AttackersAreAnsweredOrListed) {
    Value attacker = Record{{net_id, "p2"}, {net_pk_relation, PK_ENEMY}};
    auto attack = [&] { net().dispatchEvent(EVENT_PLAYER_ATTACK_SELF, {{"par", attacker}}); };
    net().mAttackMode = ATTACK_MODE_PEACE;
    attack();
    std::string question = promptText();
    EXPECT_NE(question, "");
    step(1.5);
    // If this second attack had queued a question, it would appear once the first is confirmed,
    // and the empty promptText() below would fail.
    attack();                                      // too soon for another one
    confirm();
    EXPECT_EQ(promptText(), "");
    EXPECT_SENT(C_371_IntIdMsg, {{"intValue", ATTACK_MODE_GOODBAD}});
    reply(0);
    EXPECT_EQ(net().mAttackMode, ATTACK_MODE_GOODBAD);
    EXPECT_EQ(told(), "攻击模式已切换为善恶");
    // The mode now allows hitting back, so the same attacker is put into a list and no question is
    // asked.
    attack();
    EXPECT_TRUE(isOpen("Panel_attack_self"));
}

TEST_F(Gains, TheFreeLevelUsesItselfAfterAMinute) {
    auto arrives = [&] {
        // The bag is emptied first, so that each call counts as a fresh arrival of the three
        // pieces.
        net().setBagInfo({}, 1);
        push(S_308_ItemChangeResp,
             {{"addList", List{Record{{"id", "I7000001"}, {"realId", "r1"}, {"count", 3}, {"currentIndexX", 1}, {"currentIndexY", 4}}}}});
    };
    net().mLevel = 60;
    arrives();
    step(1);
    const Value& lines = net().mChatHistroy;
    // Lists count from 1, so the index size() is the last line of the chat.
    EXPECT_NE(lines[lines.size()]["text"].str().find("免费升级丹将在一分钟后自动使用"), std::string::npos) << "the player may keep it";
    // 59 seconds have passed since the arrival, still short of the minute. The two that follow
    // take it to 61, and the whole stack of 3 is used.
    step(58);
    EXPECT_NOT_SENT(C_307_Int3Str2Msg);
    step(2);
    EXPECT_SENT(C_307_Int3Str2Msg, {{"intValue", 1}, {"intValue2", 4}, {"intValue3", 3}, {"strValue", "r1"}});
    arrives();
    open("Panel_role_level");                      // the player takes care of it
    step(61);
    // At level 60 the item used itself. At 61 it must stay in the bag although nothing opens the
    // window this time.
    net().mLevel = 61;
    arrives();
    step(61);
    EXPECT_NOT_SENT(C_307_Int3Str2Msg);
}

TEST_F(Gains, ALostSetFloatsOnce) {
    Node layer = LayerManager::getLayerByName("tips_layer").layer;
    for (int i = 0; i < 2; ++i) net().dispatchEvent(EVENT_SUIT_LOSE);
    step(1);
    EXPECT_TRUE(layer.child("LoseSuit").shown());
    // Taking the name from the one found makes a second one visible to the search. None turns up,
    // so the two events made a single notice.
    layer.child("LoseSuit").setName("");
    EXPECT_FALSE(layer.child("LoseSuit"));
    // 3.5 seconds after it appeared the notice is over, and a new loss may float again.
    step(2.5);
    net().dispatchEvent(EVENT_SUIT_LOSE);
    EXPECT_TRUE(layer.child("LoseSuit"));
}
