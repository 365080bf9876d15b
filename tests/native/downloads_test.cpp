/*
 * Follows picture downloads through a faked HTTP layer, from the request to the file on disk. A
 * request does not call back by itself: Http::poll delivers the answers, and Scheduler::update the
 * callback for a picture that is already there. The steps build on each other, since arrived,
 * http.asked and the error count run on to the end.
 */
#include "native/downloads.h"

#include <gtest/gtest.h>

#include "engine/http.h"
#include "engine/scheduler.h"
#include "user_folder.h"

TEST(Downloads, PicturesArriveOnceAndStayOnTheDevice) {
    UserFolder user;
    Http::Fake http;
    // Lets Files::read and Files::exists below find a download under the same relative name that
    // was requested.
    Files::addSearchPath(Files::writablePath() + "DownLoad", Files::At::back);
    std::vector<std::string> arrived;
    auto note = [&](const std::string& path) { arrived.push_back(path); };
    http.answer("/effect/", 200, "\x89PNG 1");

    CCDownManager::requestAddWithCallBack("effect/1 2.png", false, note);
    EXPECT_TRUE(http.asked.empty()) << "no address yet";
    CCDownManager::setAddress("https://host/res");
    CCDownManager::requestAddWithCallBack("effect/1 2.png", false, note);
    CCDownManager::requestAddWithCallBack("other.png", false, note);
    EXPECT_EQ(http.asked, (std::vector<std::string>{"https://host/res/effect/1%202.png", "https://host/res/other.png"}));
    EXPECT_EQ(CCDownManager::getDownLoadState("effect/1 2.png"), CCDownManager::kLoading);
    Http::poll();
    // One download serves both requests for this picture, including the one made before there was
    // an address.
    EXPECT_EQ(arrived, std::vector<std::string>(2, "effect/1 2.png"));
    EXPECT_GE(CCDownManager::getDownLoadState("effect/1 2.png"), 4);
    EXPECT_EQ(Files::read("effect/1 2.png"), "\x89PNG 1");
    EXPECT_LT(CCDownManager::getDownLoadState("other.png"), 4);

    CCDownManager::requestAddWithCallBack("effect/1 2.png", true, note);
    EXPECT_EQ(arrived.size(), 2u) << "never inside the call";
    Scheduler::update();
    EXPECT_EQ(arrived.size(), 3u);

    for (const char* noPicture : {"<html>Welcome to our hotel</html>", R"({"error": "not found"})"}) {
        http.answer("other.png", 200, noPicture);
        CCDownManager::requestAdd("other.png");
        Http::poll();
        EXPECT_FALSE(Files::exists("other.png")) << noPicture;
    }
    EXPECT_EQ(user.errors(), 2);

    http.answer("other.png", 200, "\x89PNG 2");
    CCDownManager::requestAdd("other.png");
    Http::poll();
    EXPECT_EQ(arrived.size(), 3u) << "the failed request is over";
    EXPECT_TRUE(Files::exists("other.png"));

    CCDownManager::requestAddWithCallBack("../settings.json", false, note);
    // Two addresses at first, two for the rejected answers and one for the good one make five; a
    // path that climbs out of the folder adds only an error.
    EXPECT_EQ(http.asked.size(), 5u);
    EXPECT_EQ(user.errors(), 3);
}
