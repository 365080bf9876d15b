/*
 * Checks in which order the search paths are asked for a file, and which paths may be written or
 * deleted. Each test works in its own temporary user folder. The second one adds up the reported
 * errors, so a new refused call there changes the total.
 */
#include "engine/files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "user_folder.h"

namespace fs = std::filesystem;

TEST(Files, UpdatesComeBeforeThePackageAndDownloadsAfterIt) {
    UserFolder user;
    ASSERT_TRUE(Files::exists("proto/message.pb"));
    EXPECT_FALSE(Files::exists("proto/extra.pb"));
    // The doubled slash is harmless: the file written to update/ below is still found through this
    // path.
    Files::addSearchPath(Files::writablePath() + "/update", Files::At::front);
    Files::addSearchPath(Files::writablePath() + "DownLoad", Files::At::back);

    Files::write("DownLoad/proto/message.pb", "downloaded");
    Files::write("DownLoad/proto/extra.pb", "extra");
    EXPECT_NE(Files::read("proto/message.pb"), "downloaded");
    EXPECT_EQ(Files::read("proto/extra.pb"), "extra");
    Files::write("update/proto/message.pb", "updated");
    EXPECT_EQ(Files::read("proto/message.pb"), "updated");
    // Once the folder is gone the packaged file must show again, so a place found earlier may not
    // be kept.
    EXPECT_TRUE(Files::removeFolder("update"));
    EXPECT_NE(Files::read("proto/message.pb"), "updated");
}

TEST(Files, NothingOutsideTheWritableFolderIsWrittenOrDeleted) {
    UserFolder user;
    for (const char* path : {"../x", "a/../../x", "/tmp/x", "a\\..\\x", "C:x", "a\nb", "a/.."}) {
        EXPECT_FALSE(Files::safeRelative(path)) << path;
        EXPECT_FALSE(Files::write(path, "x")) << path;
        EXPECT_FALSE(Files::removeFolder(path)) << path;
    }
    // Two dots are refused only as a whole part of the path, not at the start of a longer name.
    EXPECT_TRUE(Files::safeRelative("effect/..1/10.png"));

    ASSERT_TRUE(Files::write("a/b.txt", "x"));
    std::ofstream(Files::userPath() + "precious.txt") << "keep";
    fs::create_directory_symlink(Files::userPath(), Files::writablePath() + "link");
    EXPECT_FALSE(Files::removeFolder("link"));
    // This removes the writable folder itself with the link in it, but not what the link points
    // to.
    EXPECT_TRUE(Files::removeFolder(""));
    EXPECT_FALSE(fs::exists(Files::writablePath()));
    EXPECT_TRUE(fs::exists(Files::userPath() + "precious.txt"));

    fs::create_directories(Files::writablePath() + "theirs");
    EXPECT_FALSE(Files::removeFolder("")) << "a folder that somebody else made";
    // Seven paths refused by both write and removeFolder make 14, the link and the foreign folder
    // make 16; safeRelative reports nothing.
    EXPECT_EQ(user.errors(), 16);
}
