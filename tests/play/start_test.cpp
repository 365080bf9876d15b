#include "app/MyApp.h"
#include "client_test.h"

TEST_F(ClientTest, StartsAndEnters) {
    enterGame();
    EXPECT_EQ(GAMEAPP::runningScene(), "MainScene");
}
