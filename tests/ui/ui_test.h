// Shared widgets on an empty scene. Every reported error fails the test.
#pragma once
#include "app/manager/config/GameConfigManager.h"
#include "engine/input.h"
#include "engine/layout.h"
#include "engine/scene_fixture.h"
#include "engine/scroll.h"
#include "user_folder.h"

// Each test gets its own fixture object, so folder and told start empty every time, while the
// config tables are loaded once for the whole suite.
class UiTest : public SceneTest {
protected:
    static void SetUpTestSuite() {
        GameConfigManager::load();
        GameConfigManager::loadItemCfg();
        GameConfigManager::loadEquipCfg();
        GameConfigManager::loadSkillCfg();
    }
    void TearDown() override {
        // The messages are read before the scene comes down, so an error reported during
        // SceneTest::TearDown is collected but no longer fails the test.
        for (const std::string& error : folder.messages) ADD_FAILURE() << error;
        SceneTest::TearDown();
    }
    Node show(std::string_view xml) { return root.add(Layout::parse(xml)).setPosition(100, 50); }
    static void tap(Node node) { Input::tap(node.worldBox().centre()); }

    UserFolder folder;
    std::string told;                              // what callbacks wrote
};
