// The small pop-ups of the HUD: attributes, attackers, buffs, gathering, danger and effects.
#include "app/AppUtil.h"
#include "app/manager/EffectManager.h"
#include "app/panels/hud/popups/buff_texts.h"
#include "combat/in_fight.h"
#include "engine/input.h"

using namespace Const;
using LayerManager::isPanelOpened;

namespace {

class HudPopups : public InFight {
protected:
    // Each gain is sent as a change from 0, so the new value is also the difference that the panel
    // has to show. A fight of 0 stands for no change of the total.
    void rise(std::initializer_list<std::pair<int, double>> gains, int fight = 0) {
        Record changes;
        for (auto [attribute, gain] : gains) changes.set(attribute, {{"oldValue", 0}, {"newValue", gain}});
        LayerManager::open("Panel_attr", {{"attrInfo", changes}, {"fight", fight}});
    }
    static std::string attributeLines() {
        std::string lines;
        // A child without a text in its txt_value is passed over. The panel must be open, because
        // its widget is read without a check.
        for (const Node& line : LayerManager::getPanelByName("Panel_attr")->widget.children())
            if (Value value = line.child("txt_value").fields()["text"]) lines += line.name() + value.str() + " ";
        return lines;
    }

    void hitBy(const char* id) { LayerManager::open("Panel_attack_self", {{"attack_player", NetCC::getGhostByID(id)}}); }
    // Names come in the order in which onTheMap returns the cells, each with a space behind it.
    // Hidden cells are left out, and rich text is stripped to its plain words first.
    static std::string listed(const std::string& panel, std::string_view label) {
        std::string names;
        for (const Node& cell : onTheMap(label, LayerManager::getPanelByName(panel)->widget))
            if (cell.shown()) names += (cell.kind() == "Text" ? cell.as<Text>().text() : cell.as<RichText>().plain()) + " ";
        return names;
    }
    static void setLife(int percent) {
        // With a maximum of 100 the life points are the percentage itself.
        net().mainGhost.setNetValue(net_maxhp, 100);
        net().mainGhost.setNetValue(net_hp, percent);
    }
};

TEST_F(HudPopups, EachKindOfGainHasItsForm) {
    struct Case { int attribute; double gain; const char* line; };
    // A lone maximum gets 0 as its minimum, and the pet's damage fills both ends. Rates become
    // percentages with at most two decimals: 0.12345 gives 12.34. In doubles 0.29 * 100 is
    // 28.999999999999996, which must still read 29 and not 28.99. The level 2 is not shown itself
    // but as the 2000 it is worth.
    const Case cases[]{
        {attr_MaxAtk, 70, "攻击+0-70 "}, {attr_BJ, 0.12345, "暴击+12.34% "},           {attr_BJ, 0.29, "暴击+29% "},
        {attr_Hit, 1.5, "命中+1.5 "},    {attr_hero_damage, 100, "宠物伤害+100-100 "}, {attr_FMLevel, 2, "切割伤害+2000 "},
        {attr_attack_feng, 3, "R+3 "},
    };
    for (auto [attribute, gain, line] : cases) {
        rise({{attribute, gain}});
        EXPECT_EQ(attributeLines(), line);
        // The panel has to be gone before the next case, or the gains of both would stand
        // together.
        step(0.9);
        EXPECT_FALSE(isPanelOpened("Panel_attr"));
    }
    rise({{attr_FMLevel, 99999}});
    EXPECT_FALSE(isPanelOpened("Panel_attr")) << "a level without a row";
}

TEST_F(HudPopups, GainsThatComeTogetherShowTogether) {
    rise({{attr_MinAtk, 35}, {attr_MaxAtk, 70}, {attr_Hit, 1}, {attr_Dodge, 2}, {attr_hero_damage, 3}});
    step(0.05);
    rise({{attr_Lucky, 4}, {net_maxhp, 5}}, 1234);
    // The two calls bring six lines, as minimum and maximum attack share one, but five are shown
    // and the hit of 1 is missing. Their order is not that of arrival.
    EXPECT_EQ(attributeLines(), "闪避+2 攻击+35-70 幸运+4 生命+5 宠物伤害+3-3 ");
    step(1);
    EXPECT_EQ(shown("box_fight").get<Text>("txt_value").text(), "1234");
    // After the total has been shown, a new gain starts a list of its own and does not join the
    // old one.
    rise({{attr_Hit, 6}});
    EXPECT_EQ(attributeLines(), "命中+6 ");
}

TEST_F(ClientTest, ABetterPieceShowsWhatItAdds) {
    enterAsVeteran();
    // The real id is looked up by the script, since the piece has one only after it was given.
    server.run(R"([["give", "E3006036"], ["move", "${items[id='E3006036', currentIndexX=1].realId}", 0]])");
    Player::until("the pop-up", [] { return bool(shown("box_fight")); }, 1);
    EXPECT_TRUE(LayerManager::getPanelByName("Panel_attr")->widget.child("攻击"));
}

TEST_F(HudPopups, TheNewestThreeAttackersAreListedWhileTheyStrike) {
    for (const char* id : {"a", "b", "c", "d", "friend"}) {
        seePlayer(id);
        // The second character of a one-letter id is the terminating zero, so a to d become
        // enemies and "friend" a friend.
        NetCC::getGhostByID(id).setNetValue(net_pk_relation, id[1] ? PK_FRIEND : PK_ENEMY);
    }
    hitBy("friend");
    EXPECT_FALSE(isPanelOpened("Panel_attack_self"));
    step(0.5);
    for (const char* id : {"a", "b", "c", "a", "d"}) hitBy(id);
    // a struck twice but is not listed: a repeated hit does not move an attacker to the front. By
    // first hit the order is a, b, c, d, and the newest three are d, c, b.
    EXPECT_EQ(listed("Panel_attack_self", "txt_name"), "d c b ");
    // The centre of a list of three is its middle row, c. The figure is stopped afterwards so that
    // it does not go on to fight.
    Input::tap(LayerManager::getTargetNode("Panel_attack_self", "list").worldBox().centre());
    EXPECT_EQ(MainRole::_aimGhostID, "c");
    MainRole::stopMoveAndFight();

    net().dispatchEvent(EVENT_GHOST_REMOVE, {{"par", NetCC::getGhostByID("d")}});
    EXPECT_EQ(listed("Panel_attack_self", "txt_name"), "c b ");
    step(3);
    // The new hit renews b alone. After 3.2 more seconds the last hit of c is 6.2 seconds old and
    // c is gone, while b stays until its own has aged 6.4.
    hitBy("b");
    step(3.2);
    EXPECT_EQ(listed("Panel_attack_self", "txt_name"), "b ");
    step(3.2);
    EXPECT_FALSE(isPanelOpened("Panel_attack_self"));
}

TEST_F(HudPopups, TheBuffListSortsByIdBehindThoseAskedFor) {
    for (const char* id : {"VIP", "SB_buff2", "CombaBuff1", "Exp_2"}) buff(net().mId, id, id);
    open("Panel_buff", {{"first", "SB_buff"}});
    // "SB_buff" matches SB_buff2 by its beginning and puts it first; the others follow by id. Four
    // buffs are given but three are listed. The description is that of the first row, without a
    // tap.
    EXPECT_EQ(listed("Panel_buff", "txt_buffname"), "福泽 聚财 VIP特权 ");
    EXPECT_EQ(textOf("txt_miaoshu"), "击杀每只BOSS都能获得1500000元宝");
    endBuff(net().mId, "SB_buff2");
    EXPECT_EQ(listed("Panel_buff", "txt_buffname"), "聚财 VIP特权 ");
}

TEST_F(HudPopups, TheVipBuffTellsCardsAndLevel) {
    const double end = net().getServerTime() + 86400000;
    // Only the second card gets an end, one day ahead, so the other must read as not activated.
    // The VIP level 15 is told as SVIP 3.
    changeValues(net().mId, {{net_vip, 15}, {attr_Vip2_EndTime, end}});
    std::string tip = plainText(buffTexts({{"data", Record{{"id", "VIP"}}}}).tip);
    const std::string date = AppUtil::formatSeconds2Date(end / 1000, 4);
    for (const std::string& words :
         {std::string("钻石特权：未激活"), "星耀特权：有效期至" + date, std::string("：1000-2000"), std::string("SVIP等级：3级")})
        EXPECT_NE(tip.find(words), std::string::npos) << words << tip;
    EXPECT_EQ(vipIcons(), (std::vector<std::string>{"buff/svip2.jpg", "buff/vip.jpg"}));
}

TEST_F(HudPopups, GatheringEndsForTheObjectItBeganWithUnlessAHitBreaksIt) {
    for (int stops : {0, 1}) {
        MainRole::_aimGhostID = "herb";
        open("Panel_caijiprogress", {{"time", 2}, {"target", Record{{"collectionStop", stops}}}});
        EXPECT_EQ(textOf("txt_tip"), "正在采集...");
        // The aim is cleared while the bar runs, so the "herb" that is sent must have been kept
        // from the opening. A hit stops the gathering only with collectionStop 1, and then nothing
        // is sent.
        MainRole::_aimGhostID = Value();
        net().dispatchEvent(EVENT_NOTIFY_SELF_INJURY);
        step(2.2);
        EXPECT_EQ(takeSent(C_652_IdMsg)["strValue"].str(), stops ? "" : "herb");
        EXPECT_FALSE(MainRole::isCollecting);
    }
}

TEST_F(HudPopups, TheDangerEndsWithThePulseInWhichItPassed) {
    setLife(20);
    LayerManager::open("Panel_danger");
    step(2.3);
    // 20 percent is still danger and 21 is not, yet the panel stays at 2.6 seconds and is gone by
    // 3.3: the change takes effect at the end of a pulse.
    setLife(21);
    step(0.3);
    EXPECT_TRUE(isPanelOpened("Panel_danger"));
    step(0.7);
    EXPECT_FALSE(isPanelOpened("Panel_danger"));
}

TEST_F(HudPopups, OnlyTheEffectsOfTasksOutliveTheWindows) {
    for (auto [effect, stays] : {std::pair{"xianbanUp", false}, {"taskFinish", true}}) {
        open("Panel_sys_desc", {{"desc", "说明"}});
        EffectManager::showEffect(effect);
        EXPECT_TRUE(EffectManager::isPlayingEffect());
        shut("Panel_sys_desc");
        // Shutting the window ends xianbanUp at once, while taskFinish plays on and ends by itself
        // within the next second.
        EXPECT_EQ(EffectManager::isPlayingEffect(), stays) << effect;
        step(1);
        EXPECT_FALSE(EffectManager::isPlayingEffect());
    }
}

}  // namespace
