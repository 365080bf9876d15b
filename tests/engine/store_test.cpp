/*
 * Checks that settings outlast damaged and foreign files, and that the text codes match known
 * results. The store keeps its values in memory: flush writes them out and reload reads them anew,
 * so only what was flushed may come back. A UserFolder stands at the start of each store test and
 * counts the errors reported.
 */
#include "engine/store.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/codes.h"
#include "user_folder.h"

TEST(Store, SettingsSurviveACutOffFile) {
    UserFolder user;
    EXPECT_EQ(Store::text("usrconf", "none"), "none");
    EXPECT_TRUE(Store::flag("isLogin", true));
    Store::setText("1服.名字", "05");
    ASSERT_TRUE(Store::flush());
    Store::setFlag("isLogin", true);
    ASSERT_TRUE(Store::flush());
    Store::setText("unsaved", "x");
    Store::reload();
    EXPECT_EQ(Store::text("1服.名字"), "05");
    EXPECT_TRUE(Store::flag("isLogin"));
    EXPECT_EQ(Store::text("unsaved"), "");
    EXPECT_EQ(user.errors(), 0);

    std::string file = Files::userPath() + "settings.json";
    for (int i = 0; i < 2; ++i) {                  // cut off again right after the next start
        // Nine bytes are no complete JSON, so the name has to be recovered from elsewhere. Each
        // cut reports one error, and the flush after it must leave a state that survives the next
        // cut.
        std::filesystem::resize_file(file, 9);
        Store::reload();
        EXPECT_EQ(Store::text("1服.名字"), "05");
        EXPECT_EQ(user.errors(), i + 1);
        ASSERT_TRUE(Store::flush());
    }
    Store::reload();
    EXPECT_EQ(Store::text("1服.名字"), "05");
}

TEST(Store, AnotherClientsSettingsStay) {
    UserFolder user;
    Store::setText("sound", "off");
    Store::setText("name", "墨白");
    ASSERT_TRUE(Store::flush());
    Files::replaceFile(Files::userPath() + "settings.json", R"({"sound": "on", "name": "清风", "camera": "far"})");
    // Only the name is changed here after the other client wrote. The flush must therefore keep
    // its "sound" and "camera" and not put back the old "off".
    Store::setText("name", "云游");
    ASSERT_TRUE(Store::flush());
    Store::reload();
    EXPECT_EQ(Store::text("sound") + Store::text("name") + Store::text("camera"), "on云游far");
}

TEST(Codes, AgreeWithWhatOthersWrite) {
    for (auto [plain, code] : {std::pair{"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {"游戏?", "5ri45oiPPw=="}}) {
        EXPECT_EQ(base64Encode(plain), code);
        EXPECT_EQ(base64Decode(code), plain);
    }
    // Line breaks are skipped and missing padding is accepted. A foreign character fails, as does
    // a single letter left over, which holds only 6 bits.
    EXPECT_EQ(base64Decode("YW\nI"), "ab");
    EXPECT_FALSE(base64Decode("YW*j"));
    EXPECT_FALSE(base64Decode("YWJjY"));
    EXPECT_EQ(md5Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(percentEncode("Mi 9/游&a=1~"), "Mi%209%2F%E6%B8%B8%26a%3D1~");
}
