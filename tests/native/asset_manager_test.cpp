/*
 * Runs whole updates against a fake HTTP server and a folder of the test's own. A package manifest
 * lies in that folder, a remote one is answered by the fake, and run() drives a new manager from
 * the check to its final event. What is carried from one run to the next is therefore on disk, in
 * the "update" folder, and the tests judge an update by the files readable there. They cover
 * failed, withdrawn, damaged and simultaneous updates as well as bad input.
 */
#include "native/asset_manager.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <functional>

#include "engine/codes.h"
#include "engine/scheduler.h"
#include "user_folder.h"

namespace {

// manifest() compares content with this very string to decide whether a file is listed as
// compressed.
const std::string kGzip = *base64Decode("H4sIAAAAAAACA6tWKs0rSEzOTk1RsjKsBQCXqaSMDgAAAA==");   // {"unpacked":1}

// Members are destroyed in reverse, so the manager goes while the fake server and the folder still
// exist.
class AssetManagerTest : public testing::Test {
protected:
    // The folder member is built before this body runs, so the write lands in the test's folder.
    // The package is version 1.0.9 and brings old.json along.
    AssetManagerTest() { Files::write("package.manifest", manifest("1.0.9", {{"old.json", "old"}})); }

    // Digest and size are those of the content as sent, so for a packed file they describe the
    // packed bytes and not the text that ends up on disk.
    static std::string manifest(const std::string& version, const std::vector<std::pair<std::string, std::string>>& files,
                                bool restart = false) {
        std::string assets;
        for (const auto& [path, content] : files)
            assets += (assets.empty() ? "" : ",") +
                      ("\"" + path + "\":{\"digest\":\"" + md5Hex(content) + "\",\"size\":" + std::to_string(content.size()) +
                       ",\"compressed\":" + (content == kGzip ? "true" : "false") + "}");
        return "{\"version\":\"" + version + "\",\"restart\":" + (restart ? "true" : "false") + ",\"assets\":{" + assets + "}}";
    }

    // The final event of a whole update, and how many errors came before.
    AssetEvent run(const std::string& remoteVersion = "") {
        manager = AssetManager::create("https://host/pack", Files::writablePath() + "package.manifest", "update", remoteVersion,
                                       "project.manifest");
        std::optional<AssetEvent> last;
        errors = 0;
        manager->setListener([&](AssetEvent event) {
            // Finding a version does not start the download; the listener has to ask for it.
            // Errors of single files are counted and do not end the run, whereas progress and
            // finished files are passed over.
            if (event == AssetEvent::newVersionFound) manager->update();
            else if (event == AssetEvent::errorUpdating) ++errors;
            else if (event != AssetEvent::progress && event != AssetEvent::assetUpdated) last = event;
        });
        manager->checkUpdate();
        // Twenty rounds of answers and scheduled work are the limit. An update that has not ended
        // by then returns progress, which no test expects, so it fails instead of hanging.
        for (int i = 0; i < 20 && !last; ++i) {
            Http::poll();
            Scheduler::update();
        }
        return last.value_or(AssetEvent::progress);
    }
    // Looks in the update folder alone. A file that is served from the package counts as absent
    // here.
    std::optional<std::string> updated(const std::string& path) { return Files::read(Files::writablePath() + "update/" + path); }

    UserFolder user;
    Http::Fake http;
    std::shared_ptr<AssetManager> manager;
    int errors = 0;
};

}  // namespace

TEST_F(AssetManagerTest, AllFilesChangeTogetherOrNone) {
    // 1.0.10 is newer than 1.0.9 when the parts are compared as numbers, though not as text.
    // old.json has the digest it has in the package, so two files remain to be fetched.
    http.answer("project.manifest", 200, manifest("1.0.10", {{"old.json", "old"}, {"a b.json", "new"}, {"packed.json", kGzip}}, true));
    // The body does not match the digest in the manifest. This one error fails the update, and
    // packed.json, which arrived whole, stays invisible too.
    http.answer("/pack/a%20b.json", 200, "forged");
    http.answer("/packed.json", 200, kGzip);
    EXPECT_EQ(run(), AssetEvent::updateFailed);
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(manager->totalFiles(), 2);
    EXPECT_FALSE(updated("packed.json"));

    http.answer("/pack/a%20b.json", 200, "new");
    http.asked.clear();
    EXPECT_EQ(run(), AssetEvent::updateFinished);
    // The two requests are the manifest and "a b.json".
    EXPECT_EQ(http.asked.size(), 2u) << "what came the first time is not fetched again";
    EXPECT_TRUE(manager->needsRestart());
    EXPECT_EQ(manager->percent(), 100);
    EXPECT_EQ(updated("a b.json"), "new");
    EXPECT_EQ(updated("packed.json"), "{\"unpacked\":1}");
    EXPECT_EQ(run(), AssetEvent::alreadyUpToDate);

    // The package overtakes the stored 1.0.10, as after a new installation. The update's "a
    // b.json" has to go, or it would be read in place of the package's.
    Files::write("package.manifest", manifest("1.1.0", {{"a b.json", "newest"}}));
    EXPECT_EQ(run("1.1.0"), AssetEvent::alreadyUpToDate);
    EXPECT_FALSE(updated("a b.json")) << "an older update must not hide a newer package";
}

TEST_F(AssetManagerTest, AFileThatTheOperatorTakesBackGoes) {
    http.answer("project.manifest", 200, manifest("1.0.10", {{"a.json", "good"}, {"b.json", "bad"}}));
    http.answer("/pack/a.json", 200, "good");
    http.answer("/pack/b.json", 200, "bad");
    EXPECT_EQ(run(), AssetEvent::updateFinished);
    EXPECT_EQ(updated("b.json"), "bad");
    // The newer manifest no longer lists b.json, so finishing the update also deletes the copy
    // that the last one stored.
    http.answer("project.manifest", 200, manifest("1.0.11", {{"a.json", "good"}}));
    EXPECT_EQ(run(), AssetEvent::updateFinished);
    EXPECT_EQ(updated("a.json"), "good");
    EXPECT_FALSE(updated("b.json"));
}

TEST_F(AssetManagerTest, AnUpdateThatTheOperatorTakesBackGoes) {
    const std::string good = manifest("1.0.10", {{"a.json", "good"}});
    http.answer("project.manifest", 200, good);
    http.answer("/pack/a.json", 200, "good");
    EXPECT_EQ(run("1.0.10"), AssetEvent::updateFinished);
    http.answer("project.manifest", 200, manifest("1.0.11", {{"a.json", "bad"}, {"b.json", "bad"}}));
    http.answer("/pack/a.json", 200, "bad");
    http.answer("/pack/b.json", 200, "bad");
    EXPECT_EQ(run("1.0.11"), AssetEvent::updateFinished);

    http.answer("project.manifest", 200, good);
    http.answer("/pack/a.json", 200, "good");
    // The stored version is 1.0.11, so a lower remote version also starts an update. a.json has to
    // be fetched again because its digest changed back.
    EXPECT_EQ(run("1.0.10"), AssetEvent::updateFinished);
    EXPECT_EQ(updated("a.json"), "good");
    EXPECT_FALSE(updated("b.json"));

    // With the manifest unreachable, the run can succeed only if going back to the package's own
    // version asks for nothing.
    http.answer("project.manifest", 404);
    EXPECT_EQ(run("1.0.9"), AssetEvent::alreadyUpToDate) << "this is the package's, which needs no files";
    EXPECT_FALSE(updated("a.json"));
}

TEST_F(AssetManagerTest, TwoClientsUpdateOneAfterTheOther) {
    http.answer("project.manifest", 200, manifest("1.0.10", {{"a.json", "new"}}));
    http.answer("/pack/a.json", 200, "new");
    auto other = AssetManager::create("https://host/pack", Files::writablePath() + "package.manifest", "update", "", "project.manifest");
    AssetEvent otherEnded = AssetEvent::progress;
    other->setListener([&](AssetEvent event) {
        if (event == AssetEvent::newVersionFound) return other->update();
        if (event != AssetEvent::updateFinished) return;
        otherEnded = event;
        // The first client lets itself go from inside its own listener, so the manager has to
        // survive that call. The second waits for it and then finds the work done, hence the
        // single request for a.json.
        other.reset();
    });
    other->checkUpdate();
    EXPECT_EQ(run(), AssetEvent::alreadyUpToDate);
    EXPECT_EQ(otherEnded, AssetEvent::updateFinished);
    EXPECT_EQ(updated("a.json"), "new");
    EXPECT_EQ(std::ranges::count(http.asked, "https://host/pack/a.json"), 1);
}

TEST_F(AssetManagerTest, WhatAnotherClientHasFetchedMeanwhileIsFound) {
    const std::string folder = Files::writablePath() + "update/";
    EXPECT_FALSE(updated("a.json"));               // this client has looked for it while it waited
    EXPECT_TRUE(Files::replaceFile(folder + "a.json", "new"));
    EXPECT_TRUE(Files::replaceFile(folder + "project.manifest", manifest("1.0.10", {{"a.json", "new"}})));
    // The fake server has no answers here, so the result can come only from the files on disk, and
    // the earlier failed lookup must not be remembered.
    EXPECT_EQ(run("1.0.10"), AssetEvent::alreadyUpToDate);
    EXPECT_EQ(updated("a.json"), "new");
}

TEST_F(AssetManagerTest, AnUpdateThatIsNotWholeIsFetchedAnew) {
    http.answer("project.manifest", 200, manifest("1.0.10", {{"old.json", "old"}, {"a.json", "new"}}));
    http.answer("/pack/a.json", 200, "new");
    const std::string folder = Files::writablePath() + "update/";
    // The harms are a file cut from 3 bytes to 2, a missing file and an empty manifest. After each
    // the stored version must not be believed, or the run would end as up to date.
    const std::function<void()> harms[] = {[&] { std::filesystem::resize_file(folder + "a.json", 2); }, [&] {
        std::filesystem::remove(folder + "a.json");
    }, [&] { Files::write("update/project.manifest", ""); }};
    for (const auto& harm : harms) {
        EXPECT_EQ(run(), AssetEvent::updateFinished);
        EXPECT_EQ(run(), AssetEvent::alreadyUpToDate);
        harm();
        Files::write("update/withdrawn.json", "of a move that broke off");
        EXPECT_EQ(run(), AssetEvent::updateFinished);
        EXPECT_EQ(updated("a.json"), "new");
        EXPECT_FALSE(updated("withdrawn.json"));
        // Brings the next harm back to a start with nothing stored, so that its first run is a
        // full update.
        Files::removeFolder("update");
    }
}

TEST_F(AssetManagerTest, BadInputEndsInItsOwnEvent) {
    EXPECT_EQ(run(), AssetEvent::manifestDownloadFailed);
    // Besides text that is no manifest, one entry has a path that leads out of the update folder
    // and one lacks its digest.
    for (const char* bad : {"", "{}", "<html>", R"({"version":"2","assets":{"../settings.json":{"digest":"00"}}})",
                            R"({"version":"2","assets":{"a":{"size":1}}})"}) {
        http.answer("project.manifest", 200, bad);
        EXPECT_EQ(run(), AssetEvent::manifestParseFailed) << bad;
    }
    // The digest is made from the cut bytes, so the file passes that check and fails while
    // unpacking. manifest() calls it uncompressed, because it differs from kGzip; searching for
    // "false}}" finds that flag and not the one for restart, which is followed by a comma.
    std::string cut = kGzip.substr(0, 20);
    std::string text = manifest("2", {{"a", cut}});
    http.answer("project.manifest", 200, text.replace(text.find("false}}"), 5, "true"));
    http.answer("/pack/a", 200, cut);
    EXPECT_EQ(run(), AssetEvent::decompressFailed);

    // Removes the package manifest as well, without which there is nothing to compare a remote
    // version with.
    Files::removeFolder("");
    EXPECT_EQ(run(), AssetEvent::noLocalManifest);
}
