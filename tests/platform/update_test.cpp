#include "app/manager/UpdateManager.h"

#include <gtest/gtest.h>

#include "engine/codes.h"
#include "engine/http.h"
#include "engine/scheduler.h"
#include "user_folder.h"

TEST(UpdateManager, TellsProgressAndOneOutcome) {
    UserFolder user;
    Http::Fake http;
    std::string local = Files::writablePath() + "local.manifest", log;
    UpdateParams params{"update", "https://host", local, "", "project.manifest"};
    params.onProgress = [&](double, const std::string& text) { log += text + "\n"; };
    params.onSuccess = [&](bool restart) { log += restart ? "restart\n" : "success\n"; };
    params.onAlreadyUpdate = [&] { log += "already\n"; };
    params.onError = [&](const std::string& text, std::optional<int> code) { log += text + (code ? " with code\n" : "\n"); };
    auto run = [&] {
        log.clear();
        UpdateManager::update(params);
        for (int i = 0; i < 8; ++i) {
            Http::poll();
            Scheduler::update();
        }
        return log;
    };
    EXPECT_EQ(run(), "获取本地版本文件失败\n");
    EXPECT_TRUE(http.asked.empty());

    Files::write("local.manifest", R"({"version":"1"})");
    http.answer("project.manifest", 200, R"({"version":"1"})");
    EXPECT_EQ(run(), "already\n");

    std::string big(1 << 20, 'x'), digest = md5Hex(big);
    http.answer("project.manifest", 200,
                R"({"version":"2","assets":{"a":{"digest":")" + digest + R"(","size":1048576},"b":{"digest":")" + digest +
                    R"(","size":1048576}}})");
    http.answer("host/a", 200, big);
    http.answer("host/b", 500);
    std::string text = run();
    EXPECT_NE(text.find("[ 正在更新，文件大小:2.00M 文件个数:1/2 ]\n"), std::string::npos) << text;
    EXPECT_EQ(text.find("文件个数:2/2"), std::string::npos) << text;
    EXPECT_NE(text.find("更新文件出现异常 失败文件个数:1/2，请点击重新下载。"), std::string::npos) << text;

    http.answer("host/b", 200, big);
    text = run();
    EXPECT_TRUE(text.ends_with("文件个数:2/2 ]\nsuccess\n")) << text;
    EXPECT_EQ(Files::read("b"), big) << "in force at once";
    UpdateManager::clear();
}
