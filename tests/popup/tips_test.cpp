// Pop-ups that nobody asked for: a mate in the guild's storehouse, and completed sets.
#include "app/UserConfig.h"
#include "app/manager/config/items.h"
#include "app/server_days.h"
#include "client_test.h"

// Checks the tip that appears when the guild's storehouse receives a piece of equipment that
// completes a pair with what the player has. The fixture replaces the equipment table by made-up
// rows, one for each of eight places at two levels, and the destructor loads the real one again
// for the tests that follow. tipFor() fills the worn items and the bag, sends the server's notice
// and returns the type of the tip.
class UnaskedTips : public ClientTest {
protected:
    UnaskedTips() {
        standIn({"Panel_family_tips"});
        enterGame();
        Record rows;
        for (int place = 0; place < 8; ++place)
            for (int level : {60, 80}) {
                // The id spells out the place and the level: "E280" is place 2 at level 80.
                std::string id = "E" + std::to_string(place) + std::to_string(level);
                Record row{{"id", id}, {"place", place}, {"needLv", level}, {"name", "?"}, {"quality", 1}, {"type", 1}, {"type2", place}};
                rows.set(id, row);
            }
        GameConfigManager::equipConfigs.setRows(rows);
    }
    ~UnaskedTips() override {
        GameConfigManager::equipConfigs.drop();
        GameConfigManager::loadEquipCfg();
    }

    static List items(int container, std::initializer_list<const char*> ids) {
        List list;
        for (int slot = 0; const char* id : ids)
            list.push({{"id", id}, {"realId", id}, {"count", 1}, {"currentIndexX", container}, {"currentIndexY", slot++}});
        return list;
    }
    // The tip's type, 0 without one
    int tipFor(const char* id, std::initializer_list<const char*> worn, std::initializer_list<const char*> bag = {}) {
        // Container 0 is what is worn and container 1 the bag. Both are set on each call, so
        // nothing remains from the case before.
        net().setBagInfo(items(0, worn), 0);
        net().setBagInfo(items(1, bag), 1);
        push(S_926_Str2Msg, {{"strValue", id}, {"strValue2", "r9"}});
        Panel* tip = LayerManager::getPanelByName("Panel_family_tips");
        // Read before the panel closes, since the arguments belong to it.
        int type = tip ? tip->var["args"]["type"].i() : 0;
        LayerManager::close("Panel_family_tips");
        step(0);
        return type;
    }
};

TEST_F(UnaskedTips, TellOfAMateInTheGuildsStorehouse) {
    // Places 2 and 3 are mates, whichever of them arrives. A worn mate gives type 1, and one that
    // lies in the bag type 2.
    EXPECT_EQ(tipFor("E280", {"E380"}), 1);
    EXPECT_EQ(tipFor("E380", {"E280"}), 1);
    EXPECT_EQ(tipFor("E280", {"E260"}, {"E380"}), 2);
    EXPECT_EQ(tipFor("E280", {"E360"}), 0) << "of another level";
    EXPECT_EQ(tipFor("E280", {"E380", "E280"}), 0) << "no better than what is worn";
    EXPECT_EQ(tipFor("E080", {"E180"}), 0) << "weapons have no mate";
    // The day of the dismissal is stored, not a mere yes: today's number silences the tip, and
    // yesterday's lets it come again.
    UserConfig::setConf("FamilyBagTips", game::getSvrOpenDay());
    EXPECT_EQ(tipFor("E280", {"E380"}), 0) << "dismissed for today";
    UserConfig::setConf("FamilyBagTips", game::getSvrOpenDay() - 1);
    EXPECT_EQ(tipFor("E280", {"E380"}), 1);
}
