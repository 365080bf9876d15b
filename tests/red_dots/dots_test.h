// Tests of the checks: every system is closed until the test opens it, and a dot can be watched wherever its own window is.
#pragma once
#include "app/const/Const.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/opening/state.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "client_test.h"

// Fixture for the checks: tests change the state with its helpers, run a check and compare dots().
class DotsTest : public ClientTest {
protected:
    DotsTest() {
        standIn({"Panel_dots"});
        enterGame();
        // No player here reaches level 9999, so a system stays closed until allow() lowers its
        // rule.
        for (const auto& [id, row] : FunManager::getAllData().fields()) setRule(row, 9999);
        board_ = open("Panel_dots").widget;
        // Bag and money start empty, so only what a test adds can meet a cost.
        net().getBagItemInfo().clear();
        net().mMoney = net().mGold = net().mBindGold = 0;
        RedNodeManager::resetChecks();
    }
    ~DotsTest() override {
        // Creating a RedNodes from the saved row registers the key with its own window again, as
        // the table outlives the test.
        for (const RedNodeManager::RedNodeRow& row : moved_) RedNodeManager::RedNodes{row};
    }

    static void allow(std::initializer_list<const char*> systems) {
        for (const char* system : systems) setRule(FunManager::getOpenByDataId(system), 0);
    }
    // The half day puts the time in the middle of the day, away from midnight: day 7 means opened
    // 6.5 days ago.
    static void setDay(int day) { net().serverOpenTime = net().getServerTime() - (day - 0.5) * 86'400'000; }
    static void setValue(int key, const Value& value) { net().setPlayerValue(key, value); }
    static Value itemRow(const char* id) { return GameConfigManager::getItemInfo(id); }

    // In place of what the container held of it.
    void hold(const char* id, int count = 1, int container = 1) {
        // An id keeps the slot it got first, from 50 upwards, so holding it again replaces its
        // count instead of adding a second stack.
        int slot = slots_.try_emplace(id, 50 + static_cast<int>(slots_.size())).first->second;
        put(id, container, slot, count);
    }
    static void put(const char* id, int container, int slot, int count = 1) {
        if (!net().itemsInfo.has(container)) net().itemsInfo.set(container, Record{});
        // A count of 0 empties the slot rather than leaving an item with no pieces.
        if (count == 0) return net().itemsInfo[container].remove(slot);
        net().itemsInfo[container].set(slot, {{"id", id}, {"count", count}, {"currentIndexX", container}, {"currentIndexY", slot}});
    }

    void watch(std::initializer_list<const char*> keys) {
        for (const char* key : keys) {
            const RedNodeManager::RedNodeRow* row = RedNodeManager::getRedNodeData(key);
            // The row is copied before the key is registered anew below; a key without a row gets
            // an empty one.
            moved_.push_back(row ? *row : RedNodeManager::RedNodeRow{key, "", ""});
            board_.add(Node::create(key));
            RedNodeManager::RedNodes{RedNodeManager::RedNodeRow{key, "Panel_dots", key}};
        }
    }
    // The keys come in the order in which they were watched, so expected texts must follow it.
    std::string dots() const {                     // the watched ones that show
        std::string keys;
        for (const auto& row : moved_)
            if (RedNodeManager::checkIsShowRed(row.key)) keys += (keys.empty() ? "" : " ") + row.key;
        return keys;
    }

private:
    // Dropping activityId leaves the level as the only condition.
    static void setRule(const Value& row, int level) {
        row.set("mode", FunManager::ByLevel);
        row.set("par", List{level});
        row.remove("activityId");
    }

    Node board_;
    std::map<std::string, int> slots_;
    // The original rows, used both to list the watched keys and to put them back.
    std::vector<RedNodeManager::RedNodeRow> moved_;
};
