/*
 * Reads game texts by call, with arguments filled in, and by index, for lists and nested tables,
 * then counts the errors reported for missing keys.
 */
#include <gtest/gtest.h>

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "core/report.h"

TEST(TextTable, ReadsTextsListsAndTables) {
    EXPECT_EQ(LangConst("storege_bag_num", 12, 100), "背包空间：12/100");
    EXPECT_EQ(ActiveLangConst("txt_yszs_1"), "<font face='simhei.ttf' color='#AE00FF'>元素法体：</font>PVP减免50%普通伤害");
    EXPECT_EQ(LangConst["equipTitle"][0], "武器");
    EXPECT_EQ(LangConst["yuansu_title"][4], "雷");
    EXPECT_EQ(LangConst["attr_title"][Const::attr_Hit], "命中");
    EXPECT_EQ(LangConst["txt_sys_desc"]["qianghua"].str().substr(0, 2), "1.");
    EXPECT_EQ(LangConst["class" + std::to_string(2)], "玄女");
}

TEST(TextTable, ReportsOnlyKeysOfTheCodeThatHaveNoText) {
    int reports = 0;
    ErrorHandler before = setErrorHandler([&](const std::string&) { ++reports; });
    EXPECT_EQ(LangConst("no_such_text"), "");
    // A missing key that comes as a std::string gives an empty value without a report, so the
    // count stays at the one from the literal key above.
    EXPECT_FALSE(LangConst[std::string("mail_title_from_the_server")]);
    // The handler writes to a local variable and must not outlive this test.
    setErrorHandler(before);
    EXPECT_EQ(reports, 1);
}
