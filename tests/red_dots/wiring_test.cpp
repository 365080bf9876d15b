// What makes the checks run: the login, windows, events and changes of the bag.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/util.h"
#include "client_test.h"

using namespace RedNodeManager;

namespace {

class DotWiring : public ClientTest {
protected:
    ~DotWiring() override { GameConfigManager::GameComposite.drop(); }
};

TEST_F(DotWiring, TheDotsOfForgeAndBagHaveTheirNodes) {
    enterAsVeteran();
    const std::pair<const char*, std::vector<const char*>> windows[] = {
        {"Panel_casting_base", {"zhuzaoZZ", "zhuzaoYS", "zhuzaoQH", "zhuzaoLiuDaoRL"}},
        {"Panel_bag", {"bagBag", "bagFusion", "bagSplit", "bagZhiHuan", "bagHuiShou"}}};
    for (const auto& [window, keys] : windows) {
        open(window);
        for (const char* key : keys) EXPECT_TRUE(checkAddOrRemove(key, true) && checkIsShowRed(key)) << key;
    }
}

TEST_F(DotWiring, ASecondLoginListensOnce) {
    enterGame();
    size_t listeners = net().listenerCount();
    RedNodeManager::init();
    EXPECT_EQ(net().listenerCount(), listeners);
    RedNodeManager::dispose();
    EXPECT_LT(net().listenerCount(), listeners);
}

TEST_F(DotWiring, MaterialsKnowTheCompositesThatAreHintedAt) {
    enterGame();
    GameConfigManager::GameComposite.setRows(util::decode(R"({
        "hinted": {"id": "hinted", "item1": "_A,2;B,1", "isShow": 1, "isNotice": 1},
        "stones": {"id": "stones", "consumeType": 3, "isShow": 1, "isNotice": 1},
        "later": {"id": "later", "item1": "A,1", "isShow": 1, "isNotice": 1, "openday": 999},
        "asked": {"id": "asked", "item1": "A,9", "isShow": 1}})"));
    RedNodeManager::init();
    const std::string atFirst = R"({"A":["hinted"],"B":["hinted"],"lingshi":["stones"]})";
    EXPECT_EQ(toJson(getFusionData()), atFirst);
    for (const char* composite : {"later", "asked", "asked"}) addFusionData(composite);
    EXPECT_EQ(toJson(getFusionData()["A"]), R"(["hinted","asked","asked"])");
    removeFusionData("asked");
    EXPECT_EQ(toJson(getFusionData()), atFirst);
}

TEST_F(DotWiring, EveryItemCanComeAndGo) {
    enterAsVeteran();
    Record changes;
    for (GameConfigManager::Table* table : {&GameConfigManager::itemConfigs, &GameConfigManager::equipConfigs})
        for (const Value& row : table->rows().items()) changes.set(row["id"], {{"itemId", row["id"]}, {"bType", 1}, {"posX", 1}});
    net().dispatchEvent(EVENT_BAG_CHANGE, {{"msg", changes}});     // a route that reads a row wrongly reports it
}

}  // namespace
