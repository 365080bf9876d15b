// The package for a store's review, which hides every way to pay and some of the game.
#include "app/build_settings.h"
#include "client_test.h"

namespace {

// The parameter tells whether the package is the one for review, so every expectation runs for
// both kinds.
class StoreReview : public ClientTest, public testing::WithParamInterface<bool> {
protected:
    StoreReview() { BuildSettings::storeReview = GetParam(); }
    // The setting is static and would otherwise carry over into the tests that follow.
    ~StoreReview() override { BuildSettings::storeReview = false; }
};

TEST_P(StoreReview, HidesTheseAndNoOtherPackageDoes) {
    enterAsVeteran();
    step(1);
    // Without the review the same nodes must show, which proves that the names below still exist.
    const bool shows = !GetParam();
    for (const char* button : {"btn_chongzhi", "攻略", "btn_tuijian"}) EXPECT_EQ(bool(shown(button)), shows) << button;

    // Each row names a window, the arguments it opens with and the nodes to look for.
    const struct { const char* window; Value args; std::vector<const char*> hidden; } cases[] = {
        {"Panel_shop", {}, {"btn_recharge"}},
        {"Panel_fuli_base", {}, {"btn_tab_4", "btn_tab_5", "btn_tab_6"}},
        {"Panel_xunbao_base", Record{{"tab", 2}}, {"btn_cz"}},
        {"Panel_jzboss_base", {}, {"btn_2", "btn_4"}},
    };
    for (const auto& [window, args, hidden] : cases) {
        const Node root = open(window, args).widget;
        step(1);
        for (const char* node : hidden) EXPECT_EQ(root.get(node).shown(), shows) << window << " " << node;
        shut(window);
    }
    // This window is refused as a whole instead of losing single buttons.
    LayerManager::open("Panel_hd_sclb_base");
    EXPECT_EQ(isOpen("Panel_hd_sclb_base"), shows);
}

INSTANTIATE_TEST_SUITE_P(Packages, StoreReview, testing::Bool());

}  // namespace
