/*
 * Checks that settings are kept per character, survive a change of name and load from old or
 * damaged records. logIn sets both names and reloads, which is how a test switches characters.
 * stored() reads the saved record itself, so a test can tell what is saved from what is merely set
 * in memory.
 */
#include <gtest/gtest.h>

#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/net/NetClient.h"
#include "core/json.h"
#include "engine/codes.h"
#include "engine/store.h"
#include "user_folder.h"

class UserConfigTest : public testing::Test {
protected:
    void SetUp() override { Store::reload(); }
    void TearDown() override {
        net().initFields();
        UserConfig::reloadData();
    }
    void logIn(std::string fullName, std::string name) {
        net().mOriganlName = std::move(fullName);
        net().mName = std::move(name);
        UserConfig::reloadData();
    }
    // A record is JSON in base64; text that does not decode is parsed as an empty string.
    Value stored(std::string_view entry) { return parseJson(base64Decode(Store::text(entry)).value_or("")); }
    UserFolder folder;
};

TEST_F(UserConfigTest, EachCharacterKeepsItsOwnRecord) {
    logIn("1_s2.云", "云");
    UserConfig::setConf("AutoDrugHp", 0);
    UserConfig::setConf("familyShopTag", "05");
    // setConf changes the value in memory, and the record keeps the default 60 until save().
    EXPECT_EQ(stored("1_s2.云")["AutoDrugHp"], 60) << "before save";
    UserConfig::save();
    logIn("1_s2.雨", "雨");
    EXPECT_EQ(UserConfig::getConf("AutoDrugHp"), 60);
    EXPECT_FALSE(UserConfig::getConf("familyShopTag"));
    logIn("1_s2.云", "云");
    EXPECT_EQ(UserConfig::getConf("AutoDrugHp"), 0);
    EXPECT_EQ(UserConfig::getConf("familyShopTag"), "05");
    // Loading a record also fills the global that mirrors the setting.
    EXPECT_EQ(G_AutoDrugHp, 0);
    UserConfig::restoreData({"AutoDrugHp"});
    // The default is back in the record without a call to save() here.
    EXPECT_EQ(stored("1_s2.云")["AutoDrugHp"], 60);
}

TEST_F(UserConfigTest, ARenamedCharacterKeepsItsSettings) {
    logIn("1_s2.云", "云");
    UserConfig::setConf("AutoDrugHp", 35);
    UserConfig::save();
    // The new name is announced while the old one is still set, so the record can move over before
    // the login under the new name reads it.
    net().setName("1_s2.霞");
    logIn("1_s2.霞", "霞");
    EXPECT_EQ(UserConfig::getConf("AutoDrugHp"), 35);
}

TEST_F(UserConfigTest, OldAndBrokenRecordsLoad) {
    // The first record lies under the short name, where logIn finds it as there is none under the
    // full one. It is then stored under the full name, with missing defaults added and unknown
    // entries kept.
    Store::setText("云", base64Encode(R"({"ShieldWing":2,"ShieldMon":2,"unknown":7})"));
    Store::setText("1_s2.雨", "not base64!");
    logIn("1_s2.云", "云");
    EXPECT_EQ(G_ShieldWing, 0) << "automatic shielding ends with a load";
    EXPECT_EQ(G_ShieldMon, 2);
    EXPECT_EQ(stored("1_s2.云")["unknown"], 7);
    EXPECT_EQ(stored("1_s2.云")["FlyItem"], "回城卷");
    logIn("1_s2.雨", "雨");
    // A record that cannot be decoded loads as the defaults.
    EXPECT_EQ(UserConfig::getConf("FusionNotices")[1], "I5300002");
    EXPECT_EQ(G_AVATAR_LIMIT, 12);
}
