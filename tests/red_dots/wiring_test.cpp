// What makes the checks run: the login, windows, events and changes of the bag.
#include <filesystem>
#include <set>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/places.h"
#include "app/util.h"
#include "client_test.h"

using namespace RedNodeManager;

namespace {

// One fixture for the tests that look at how checks are reached rather than at what they answer.
class DotWiring : public ClientTest {
protected:
    // The composite table is shared by the whole process, and one test below replaces its rows.
    // Dropping it after each test keeps those rows out of the next one.
    ~DotWiring() override { GameConfigManager::GameComposite.drop(); }
};

TEST_F(DotWiring, TheDotsOfForgeAndBagHaveTheirNodes) {
    enterAsVeteran();
    const std::pair<const char*, std::vector<const char*>> windows[] = {
        {"Panel_casting_base", {"zhuzaoZZ", "zhuzaoYS", "zhuzaoQH", "zhuzaoLiuDaoRL"}},
        {"Panel_bag", {"bagBag", "bagFusion", "bagSplit", "bagZhiHuan", "bagHuiShou"}}};
    for (const auto& [window, keys] : windows) {
        open(window);
        // The dot is switched on by hand and read back, so the outcome depends on the node that
        // the open window has registered and not on what the veteran happens to hold.
        for (const char* key : keys) EXPECT_TRUE(checkAddOrRemove(key, true) && checkIsShowRed(key)) << key;
    }
}

// The fall in the count after dispose shows that the manager's own listeners are among those
// counted. Without it, the equality after the second init would prove nothing.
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
    // Each row tries one rule. In "_A,2;B,1" the underscore and the amounts are dropped, which
    // leaves A and B; consumeType 3 files its row under lingshi; openday 999 keeps a row out, and
    // so does a missing isNotice.
    GameConfigManager::GameComposite.setRows(util::decode(R"({
        "hinted": {"id": "hinted", "item1": "_A,2;B,1", "isShow": 1, "isNotice": 1},
        "stones": {"id": "stones", "consumeType": 3, "isShow": 1, "isNotice": 1},
        "later": {"id": "later", "item1": "A,1", "isShow": 1, "isNotice": 1, "openday": 999},
        "asked": {"id": "asked", "item1": "A,9", "isShow": 1}})"));
    // The rows were swapped after the login, so the index has to be built again before it is read.
    RedNodeManager::init();
    const std::string atFirst = R"({"A":["hinted"],"B":["hinted"],"lingshi":["stones"]})";
    EXPECT_EQ(toJson(getFusionData()), atFirst);
    // Asking does not lift the openday limit, so "later" stays out. "asked" enters twice and is
    // listed twice, and a single removal takes both entries away.
    for (const char* composite : {"later", "asked", "asked"}) addFusionData(composite);
    EXPECT_EQ(toJson(getFusionData()["A"]), R"(["hinted","asked","asked"])");
    removeFusionData("asked");
    EXPECT_EQ(toJson(getFusionData()), atFirst);
}

TEST_F(DotWiring, EveryItemCanComeAndGo) {
    enterAsVeteran();
    // One event carries a change for each row of both tables, so items that no test player holds
    // are looked up too.
    Record changes;
    for (GameConfigManager::Table* table : {&GameConfigManager::itemConfigs, &GameConfigManager::equipConfigs})
        for (const Value& row : table->rows().items()) changes.set(row["id"], {{"itemId", row["id"]}, {"bType", 1}, {"posX", 1}});
    net().dispatchEvent(EVENT_BAG_CHANGE, {{"msg", changes}});     // a route that reads a row wrongly reports it
}

// All dots are put where they show, whatever window is open.
class EveryDot : public ClientTest {
protected:
    EveryDot() {
        standIn({"Panel_dots"});
        enterAsVeteran();
        board_ = open("Panel_dots").widget;
        // The original rows are copied before new places are registered, because the destructor
        // needs them to put the dots back.
        for (const auto& [key, row] : RedNodeData()) places_.push_back(row);
        for (const RedNodeRow& row : places_) {
            board_.add(Node::create(row.key));
            // Node and key share a name, so the board can hold a dot for each key without knowing
            // the real windows.
            RedNodes{RedNodeRow{row.key, "Panel_dots", row.key}};
        }
    }
    ~EveryDot() override {
        for (const RedNodeRow& row : places_) RedNodes{row};
    }

    // Those that all checks together draw otherwise than they show now.
    std::string wrong() const {
        // The present answers must be noted before the redraw, which replaces them. An empty
        // result means that nothing differed. The redrawn state stays, so each call is also the
        // starting point for the next.
        std::vector<bool> shown;
        for (const RedNodeRow& row : places_) shown.push_back(checkIsShowRed(row.key));
        drawOnNewHud();
        std::string keys;
        for (size_t i = 0; i < places_.size(); ++i)
            if (checkIsShowRed(places_[i].key) != shown[i]) keys += places_[i].key + " ";
        return keys;
    }

    // In place of what the bag holds; the checks hear of it as of any change.
    static void setBag(const Value& items, const std::string& changed) {
        // The bag is replaced before the event goes out, since the checks read it while they
        // handle the event. Only the one changed id is named, so a check that does not list it as
        // a cause is not asked.
        net().itemsInfo.set(ItemConst::packgeIndex, items);
        Record changes;
        changes.set(changed, {{"itemId", changed}, {"bType", Const::item_change_count}, {"posX", ItemConst::packgeIndex}});
        net().dispatchEvent(EVENT_BAG_CHANGE, {{"msg", changes}});
    }

private:
    Node board_;
    std::vector<RedNodeRow> places_;
};

// A check whose causes leave out an item shows an old answer until something else asks it.
TEST_F(EveryDot, IsRightAfterAnyMaterialWasSpent) {
    // The set outlives the loop over the files: an item that occurs in several practice games is
    // tried only in the first.
    std::set<std::string> tried;
    for (const auto& file : std::filesystem::directory_iterator("res/practice")) {
        if (file.path().extension() != ".json") continue;
        server.supply(file.path().stem().string());
        step();
        const Value full = net().getBagItemInfo();
        // Called for its redraw alone, so that the comparisons below start from right answers.
        wrong();
        for (const auto& [slot, item] : full.fields()) {
            const std::string id = item["id"].str();
            if (!tried.insert(id).second) continue;
            Record rest;
            for (const auto& [place, other] : full.fields())
                if (other["id"] != id) rest.set(place, other);
            setBag(rest, id);
            EXPECT_EQ(wrong(), "") << "without " << id;
            // A dot that misses the item's return is reported in the next round, under the id that
            // is tried then.
            setBag(full, id);
        }
    }
    // With no practice files the loops would pass without having tried anything.
    EXPECT_GT(tried.size(), 300u);
}

TEST_F(EveryDot, IsRightAfterAnyValueOfThePlayerHasFallen) {
    wrong();
    for (int key = 0; key < Const::attribute_count; ++key) {
        const std::string name(Const::attributeName(key));
        // A value that is already zero or less cannot fall.
        const double value = net().getPlayerValue(key).num();
        // The rank of an immortal is told to nobody: it comes with a change of what it costs.
        if (value <= 0 || !name.starts_with("attr_") || key == Const::attr_Fairy) continue;
        server.run(toJson(List{List{"set", name, 0}}));
        step();
        EXPECT_EQ(wrong(), "") << "without " << name;
        server.run(toJson(List{List{"set", name, value}}));
        step();
        // The way back is compared too: a dot may go out in time and still fail to return.
        EXPECT_EQ(wrong(), "") << "with " << name;
    }
}

TEST_F(ClientTest, TheRebirthExchangeThatSellsNothingIsAdvertisedOnce) {
    enterAsVeteran();
    server.run(R"([["set", "attr_zhuansheng_lv", 1], ["set", "attr_zhuansheng_num", 3]])");
    step();
    GuideManager::checkStrongZSBuyExp();
    EXPECT_TRUE(isForceNodeShowRed("yszhuansheng_ds") && GuideManager::hasHint("zhuansheng_exp"));
    open("Panel_zhuansheng_buy");
    // The advert must be gone after the window was opened and a day update has passed; the test
    // does not tell which of the two removed it.
    net().dispatchEvent(EVENT_DAY_UPDATE);
    step();
    EXPECT_FALSE(isForceNodeShowRed("yszhuansheng_ds") || GuideManager::hasHint("zhuansheng_exp"));
}

}  // namespace
