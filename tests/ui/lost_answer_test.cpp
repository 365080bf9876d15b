// Windows that stand alone and would be paid by their old price once the line is back, which has taken the answer.
#include "all_systems.h"
#include "app/util.h"
#include "client_test.h"
#include "practice/showcase.h"

namespace {

// One purchase: the window, the space-separated targets to press in it, and the request that the
// last press has to send.
struct Sale {
    const char *window, *taps;                     // the last of them pays
    int request;
};

const Sale kSales[]{
    {"Panel_anqi_skillup", "btn_cancle", C_3203_IntIdMsg},
    {"Panel_bet", "btn_caiquan", C_1115_IdMsg},
    {"Panel_compose_count", "btn_hecheng", C_325_EqupCompose},
    {"Panel_family_play_boss", "btn_enter btn_ok", C_892_IntIdMsg},
    {"Panel_family_play_qifu_siliao", "btn_caiji", C_889_IntIdMsg},
    {"Panel_gemmap", "btn_add btn_ok", C_1117_NULL},
    {"Panel_giftbox", "img_reward", C_1507_Int2IdMsg},
    {"Panel_hd_gouwuche", "加入 结算", C_2108_BuyShopBuilder},
    {"Panel_hd_sqzl", "btn_tab:2 btn_start", C_3041_IntIdMsg},
    {"Panel_hd_yszs", "btn_pet btn_ok", C_3118_NULL},
    {"Panel_hd_zfdh", "btn_buy", C_2182_Int2StrMsg},
    {"Panel_hd_zzzp", "btn_refresh", C_1748_NULL},
    {"Panel_kuangchang", "btn_level_up", C_1411_IntIdMsg},
    {"Panel_shenqi_zhuanpan", "btn_start", C_3033_NULl},
    {"Panel_taskjnboss", "btn_refresh btn_ok", C_1997_IntIdMsg},
    {"Panel_trial", "btn_finish", C_1130_NULL},
    {"Panel_xingyun", "btn_Use", C_2026_IntIdMsg},
    {"Panel_yabiao", "btn_shuaxinqiuche", C_719_Int2StrMsg},
    {"Panel_yuanshen_roll", "btn_start", C_2106_NULL},
};

using LostAnswer = ClientTest;

// Each window loses the line twice. The first time nothing has been asked, so it must stay open;
// the second time its request was sent and never answered, so it must be gone, because a repeated
// press could pay again at a price that no longer holds.
TEST_F(LostAnswer, WhatMayBePaidIsNotOfferedByItsOldPrice) {
    NEEDS_ALL_SYSTEMS();
    enterAsVeteran();
    auto loseLine = [this] {
        net().disconnect(true);
        push(S_48_NULL);
        step(kSettles);
    };
    Showcase showcase;
    server.run(R"([["set", "attr_todayrecharge_gold", 3000]])");
    for (const auto& [window, taps, request] : kSales) {
        SCOPED_TRACE(window);
        serve();
        showcase.clear();
        showcase.show({window, window});
        loseLine();
        EXPECT_TRUE(isOpen(window)) << "nothing was asked";
        const std::vector<std::string> words = util::split(taps, " ");
        for (const std::string& word : words) {
            // word refers into words, so comparing addresses finds the last entry even if the same
            // text also stood earlier in the list.
            if (&word == &words.back()) takeOver();
            const Player::Target target = Player::readTarget(word);
            press(target.name, target.position);
        }
        // The line may be cut only after the request has gone out; cut earlier, the window would
        // have nothing due and would rightly stay.
        Player::until("it is asked for", [&] { return bool(takeSent(request)); });
        loseLine();
        EXPECT_FALSE(isOpen(window)) << "it has no btn_close";
    }
}

}  // namespace
