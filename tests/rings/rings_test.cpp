// The divine rings and their sets.
#include "app/const/Const.h"
#include "app/myutil/costs.h"
#include "core/format.h"
#include "with_items.h"

namespace {

class Rings : public WithItems {
protected:
    // A digit for each place of the first group: the level of its ring.
    void show(std::string_view levels) {
        // The group is emptied first, so rings from an earlier call or from the login do not
        // count.
        net().getBagItemInfo(11).clear();
        // A 0 leaves its place empty but still moves on to the next. "12034" gives JE3000001,
        // JE3001002, nothing, JE3003003 and JE3004004.
        for (int place = 0; char level : levels) {
            if (level != '0') put(place, formatText("JE300%d00%s", {place, std::string(1, level)}), 1, true, 11);
            ++place;
        }
        open("Panel_shenjie");
        step(0.3);
    }
    // Puts a box into one line: its attack, then an x for each green ring and a dot for each other
    // one. A hidden box gives "-".
    static std::string counted(const char* box) {
        if (!shown(box)) return "-";
        std::string marks = textIn(shown(box), "txt_att01") + " ";
        for (int slot = 1; slot <= 5; ++slot)
            marks += shown(box).get("txt_ring" + std::to_string(slot)).color() == Const::COLOR_GREEN ? 'x' : '.';
        return marks;
    }
};

TEST_F(Rings, TheSetHasTheLevelOfItsLowestRing) {
    enter();
    struct Case { const char *levels, *now, *next; };
    // With 35566 the lowest ring is a 3, so the set of level 3 is complete. For level 4 only the
    // first ring falls short, hence the leading dot.
    const Case cases[]{
        {"12034", "-", "200-400 xx.xx"},
        {"35566", "600-1200 xxxxx", "800-1600 .xxxx"},
        {"66666", "1200-2400 xxxxx", "-"},
    };
    for (const auto& c : cases) {
        show(c.levels);
        EXPECT_EQ(counted("lay_now"), c.now);
        EXPECT_EQ(counted("lay_next"), c.next);
        EXPECT_NE(bool(shown("img_weijihuo")), bool(shown("lay_now")));
        EXPECT_NE(bool(shown("img_manji")), bool(shown("lay_next")));
        shut("Panel_shenjie");
    }
}

TEST_F(Rings, AnEmptyPlaceOffersTheHighestRingOfTheBag) {
    enter();
    put(3, "JE3002002");
    put(7, "JE3002004");
    // This ring is as high as the one in slot 7 but belongs to place 0, so it must not be offered
    // for the empty place 2.
    put(8, "JE3000004");
    show("11011");
    tap("img");
    EXPECT_SENT(C_341_EquipPutOn, {{"fromx", 1}, {"fromy", 7}, {"tox", 11}, {"toy", 2}, {"realid", "r7"}});
}

TEST_F(Rings, TheTipAddsTheSetToTheRings) {
    enter();
    show("");
    tap("btn_tips");
    EXPECT_TRUE(shown("txt_att_0"));
    tap("lay_tips");
    EXPECT_FALSE(shown("lay_tips"));
    shut("Panel_shenjie");
    show("11111");
    tap("btn_tips");
    const std::string text = shown("txt_sums").as<RichText>().markup();
    // Three rings add 120 - 240 and the set of level 1 adds 200 - 400, together 320 - 640.
    EXPECT_NE(text.find("攻击:</font>320 - 640"), std::string::npos) << "three rings of 40-80 and the set: " << text;
    EXPECT_NE(text.find("麻痹Lv1"), std::string::npos) << text;
}

TEST_F(Rings, InThePracticeGameBetterRingsRaiseSetAndPowerAndRefiningOpens) {
    enterAsVeteran();
    step(1);
    press("btn_mabi");
    for (int slot = 1; slot <= 5; ++slot) {
        tap("img_" + std::to_string(slot));
        step(0.3);
        // Each ring is taken off before the empty place is tapped, since that tap then wears the
        // best one in the bag. Five rounds lift the set to 800-1600.
        press("脱下");
        EXPECT_TRUE(shown("img_weijihuo"));
        press("img");
    }
    EXPECT_EQ(counted("lay_now"), "800-1600 xxxxx");
    EXPECT_EQ(playerValue(Const::attr_shenjie_power), 60000);
    press("btn_jl");
    const int rings = held("JE3000003");
    tap("btn_lv_2");
    press("btn_up");
    EXPECT_LT(held("JE3000003"), rings) << "the ring that was taken off feeds its place";
}

}  // namespace
