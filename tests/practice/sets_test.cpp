// What growth gives: no attribute that a window shows as reached is without effect.
#include <filesystem>
#include <set>

#include "app/const/Const.h"
#include "app/manager/config/guide.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/items.h"
#include "client_test.h"
#include "core/format.h"
#include "core/json.h"
#include "engine/files.h"

using namespace Const;

// Measures what a change of the server's state is worth as the client sees it, by comparing an
// attribute before and after.
class PracticeSets : public ClientTest {
protected:
    // Growth is settled after each request.
    double attackAfter(const std::string& steps) {
        // The steps change the state behind the client's back. The request after them makes the
        // server settle growth, and half a second of running brings the new values in.
        server.run(steps);
        net().sendPacketCallBack(C_41_NULL, {}, [](const Value&, int) {});
        step(0.5);
        return net().getPlayerValue(attr_MinAtk).num();
    }
};

TEST_F(PracticeSets, APairOfGearGivesWhatItsRowSays) {
    enterGame({{"lv", 600}});
    serve();
    const Value pair = GameConfigManager::getGameEquipSuitById("E3002021");
    const std::string first = pair["items"][1].str(), second = pair["items"][2].str();
    // The thing is given first, as only then does it have a realId by which it can be moved to
    // where it is worn.
    const auto wear = [](const std::string& id) {
        return R"([["give", {")" + id + R"(": 1}], ["move", "${items[id=')" + id + R"('].realId}", 0]])";
    };
    const double bare = attackAfter("[]");
    const double ofFirst = attackAfter(wear(first)) - bare;
    // The second piece may raise the attack by itself, and that must not be taken for the gift of
    // the pair. If its basic attribute is another one, it adds nothing here.
    const double ofSecond = GameConfigManager::getItemInfo(second)["basicMP1Id"] == "mixAttack_zl_a"
                                ? GameConfigManager::getItemInfo(second)["basicMP1Par"][1].num()
                                : 0;
    // With 100 bare, 110 with the first piece and 135 with both, 15 would remain for the second
    // piece and the pair together.
    EXPECT_EQ(attackAfter(wear(second)) - bare - ofFirst, ofSecond + pair["magicPar"][1][1].num());
}

// The page of the stages counts every place of the family: 10 of most, 15 rings, 12 guards.
TEST_F(PracticeSets, ASuitOfStagesWaitsForItsLastPlace) {
    enterGame({{"lv", 600}});
    serve();
    const auto lifeWith = [this](int family, int places) {
        // The whole list is replaced, so each call stands for itself. The places are numbered from
        // 0: 3 of them are 0, 1 and 2, all at stage 1.
        attackAfter(formatText(R"~([["set", "pre2.cataclysmList", [
            {"for": "place in range(1, %d)", "intValue": "${place - 1}", "intValue2": 1, "intValue3": %d}]]])~",
                               {places, family}));
        return net().getPlayerValue(net_maxhp).num();
    };
    for (const int family : {1, 2, 3, 4, 5}) {
        const Value stage = GameConfigManager::getGameRongYuZaiBianCfgByLevel(1, family);
        // The row names its attributes magic0, magic1 and so on without a gap, one for each place,
        // so the first missing one gives their number.
        int places = 0;
        while (stage["magic" + std::to_string(places)]) ++places;
        const double ofSuit = GameConfigManager::getGameRongYuZaiBianSuitCfgByLevel(1, family)["magicPar"][2][1].num();
        const double beforeTheLast = lifeWith(family, places - 1);
        // With 10 places, going from 8 to 9 must add less than the suit gives, and going from 9 to
        // 10 at least that much. A suit that came a place too early would fail the first check.
        EXPECT_LT(beforeTheLast - lifeWith(family, places - 2), ofSuit) << "family " << family;
        EXPECT_GE(lifeWith(family, places) - beforeTheLast, ofSuit) << "family " << family;
    }
}

TEST_F(PracticeSets, TheAvatarsGearGivesItsSetsButNoAscension) {
    enterGame({{"lv", 600}});
    serve();
    const auto givenBy = [this](int container) {
        // The same ten pieces, places 0 to 9, replace all that the player had. Only the container
        // differs between the two calls.
        attackAfter(formatText(R"~([["set", "items", [{"for": "place in range(0, 9)", "id": "FS300${place}002", "realId": "fs${place}",
                                                        "currentIndexX": %d, "currentIndexY": "${place}"}]]])~",
                               {container}));
        // A copy, because the next call changes what the state gives.
        return server.state()["gives"].copy();
    };
    const Value worn = givenBy(12), byAvatar = givenBy(25);
    // Worn or on the avatar, the amounts are equal, except that those of attr_feisheng must be 0
    // on the avatar.
    for (const auto& [name, amount] : worn.fields())
        EXPECT_EQ(byAvatar[name].num(), name.text().starts_with("attr_feisheng") ? 0 : amount.num()) << name.text();
    // These two make sure that the loop has met both kinds, since it would also pass with nothing
    // in it.
    EXPECT_GT(worn["attr_feisheng_attack"].num(), 0);
    EXPECT_GT(worn["attr_beigong"].num(), 0);
}

TEST_F(PracticeSets, NoTableOfAttributesIsForgotten) {
    const std::set<std::string> others{"AttributePowers", "MagicProps", "LangConst", "GameBuffs", "GameEquips", "GameKFLSParams"};
    // These hold attributes too but aren't expected under "gives". A new table with attributes has
    // to be named there or be entered in one of these two lists.
    const std::set<std::string> neverRaised{
        "GameZhenfa", "GameZhuanJing", "GameZhuanShi", "GameZuZhouHuanWu", "ZhuanShengStrengthenMagic", "ZhuanShengStrengthenSuit"};
    // The "gives" of all practice files as one text, in which the tables are then looked for by
    // name.
    std::string given;
    for (const auto& file : std::filesystem::directory_iterator("res/practice"))
        if (file.path().extension() == ".json") given += toJson(parseJson(*Files::read(file.path().string()))["gives"]);
    for (const auto& file : std::filesystem::directory_iterator("src/app/data")) {
        const std::string table = file.path().stem().string();
        if (others.contains(table) || neverRaised.contains(table)) continue;
        // "_zl" occurs in the names of attributes, as in mixAttack_zl_a. A table without it has
        // none to give.
        if (Files::read(file.path().string())->find("_zl") == std::string::npos) continue;
        EXPECT_TRUE(given.find(table) != std::string::npos)
            << "nobody gains the attributes of " << table << ": see \"gives\" in res/practice";
    }
}
