// One name for one thing, and no text that promises what its rows don't hold.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "app/AppUtil.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/util.h"
#include "core/json.h"
#include "practice/rules/rulebook.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/growth.h"
#include "tables/project_lines.h"

using namespace GameConfigManager;

namespace {

// Loads names, gear and error texts once for the suite. The tests read them without changing them;
// other tables are reached through allTables or through the practice rules' own rows.
class Words : public testing::Test {
protected:
    static void SetUpTestSuite() {
        load();
        loadItemCfg();
        loadEquipCfg();
        loadErrorMsgCfg();
    }
    // Leaves no loaded table behind for the suites that run after this one in the same program.
    static void TearDownTestSuite() {
        for (Table* table : allTables()) table->drop();
    }
};

// Every text of a value, however deep
template <class F> void eachText(const Value& value, const F& f) {
    // Visits the values of fields but not their keys, so a word that stands in a field's name
    // isn't seen.
    if (value.isText()) f(value.str());
    for (const Value& item : value.items()) eachText(item, f);
    for (const auto& [key, field] : value.fields()) eachText(field, f);
}

// Compares whole characters, counted from 1, not bytes: different Chinese characters often share
// bytes in UTF-8 and would seem alike. With an empty first text the answer is no, so a missing
// title counts as unfit.
bool shareACharacter(const std::string& a, const std::string& b) {
    for (int i = 1; i <= AppUtil::utfstrlen(a); ++i)
        if (b.find(AppUtil::subUTF8String(a, i, 1)) != b.npos) return true;
    return false;
}

// Reads the numbers in a text in their order, without a sign: "1-7,2,100" gives 1, 7, 2 and 100.
std::vector<double> numbersIn(const std::string& text) {
    std::vector<double> numbers;
    for (size_t at = 0; at < text.size(); ++at) {
        if (!std::isdigit(static_cast<unsigned char>(text[at]))) continue;
        size_t length = 0;
        numbers.push_back(std::stod(text.substr(at), &length));
        // Goes behind the number, and the loop then steps over one more character. That one can't
        // begin another number, because stod has read as far as the digits go.
        at += length;
    }
    return numbers;
}

using Amounts = std::vector<std::pair<Value, std::vector<double>>>;        // by attribute, as a row of MagicProps

// A row names attributes in one field, as a list or "a;b", and their amounts in the next.
Amounts amountsOf(const Value& row) {
    // Brings both ways of writing to one form, so that "a;b" and a list of a and b are handled
    // alike below.
    const auto listed = [](const Value& value) { return value.isText() ? util::splitList(value, ";") : value; };
    Amounts amounts;
    Value names;
    // Depends on the order of the fields in the row. With "a;b" in one field and "5;7" in the
    // next, the first becomes names, and the second then gives 5 to a and 7 to b.
    for (const auto& [field, value] : row.fields()) {
        const Value entries = listed(value);
        // A field counts as amounts if it has as many entries as the field before it has names.
        // Values count their entries from 1. An entry may be a list itself, and then all its
        // numbers are kept for that attribute.
        for (int i = 1; !entries.empty() && entries.size() == names.size() && i <= static_cast<int>(names.size()); ++i)
            if (const Value attribute = getMagicCfg(names[i])) amounts.emplace_back(attribute, numbersIn(toJson(entries[i])));
        // The first entry decides whether a field names attributes. If it doesn't, names is
        // emptied, so that a field further on isn't paired with names that don't stand right
        // before it.
        names = getMagicCfg(entries[1]) ? entries : Value();
    }
    return amounts;
}

}  // namespace

// The wrong word is looked for anywhere in a line, also inside longer words, so a twin must be
// long enough not to hit good wording. The right word just goes into the message.
TEST_F(Words, OneThingHasOneName) {
    struct Twin { std::string_view wrong, right; };
    constexpr Twin kTwins[]{
        {"帮派", "帮会"},         {"护身·", "护体"},        {"护身神戒", "护体神戒"},     {"兽魂", "魂兽, 魔魂"},
        {"至尊特权", "王者特权"}, {"白银卡", "钻石特权"},   {"黄金卡", "星耀特权"},       {"贵族特权", "VIP特权"},
        {"贵宾", "VIP"},          {"至尊VIP", "SVIP"},      {"挂机特权", "自动扫荡特权"}, {"神器轮盘", "神器转盘"},
        {"脉轮", "轮盘"},         {"仙阶", "仙班"},         {"器灵积分", "魂石"},         {"福利首领", "福利BOSS"},
        {"材料首领", "材料BOSS"}, {"战士符文", "荒神符文"}, {"中州争霸", "仙域争霸"},     {"镖车刷新令", "囚车刷新令"},
        {"元神经验", "元神修为"}, {"圣魂经验", "圣魂值"},   {"高级奖励", "至尊奖励"},     {"化戒经验", "化戒值"},
        {"化生经验", "化生值"},   {"洪荒来袭", "洪荒神兽"}, {"洪荒巨兽", "洪荒神兽"},     {"红包值", "大爆值"},
    };
    // The wording of achievements, daily goals and the war's tracker is the operator's, as are his commands.
    constexpr std::string_view kOperators[]{"\"加入帮派\"", "\"参与帮派篝火\"", "\"内城帮派成员", "\"gm"};
    // A line with one of the operator's phrases is passed over as a whole, including other words
    // in it.
    auto check = [&](const ProjectLine& line) {
        for (std::string_view given : kOperators)
            if (line.text.find(given) != std::string::npos) return;
        for (const auto& [wrong, right] : kTwins)
            if (line.text.find(wrong) != std::string::npos) ADD_FAILURE() << line.row() << " says " << wrong << " for " << right;
    };
    // The folders are given relative to the working directory, so the test has to run from the
    // project's root.
    eachLine("src/app/data", ".json", check);
    eachLine("res/practice", ".json", check);
    eachLine("uilayout", ".xml", check);
}

// A place bears the name of what is worn there: one character at least stands in both.
TEST_F(Words, PlacesAreNamedAfterTheirGear) {
    // firstPlace is the number of the place at which a family begins, and firstTitle the index of
    // its title. Both are 0 where places and titles are numbered alike.
    struct Family { Key titles; std::string_view gear; int firstPlace = 0, firstTitle = 0; };
    const Family families[]{
        {"equipTitle", "E30"},
        {"equipTitle", "TM"},
        {"equipTitle", "XE"},
        {"equipKFTitle", "CE"},
        {"qianghuaFsTitle", "FS3"},
        {"equipRYTitle", "RY30"},
        {"equipRYLowTitle", "RY30"},
        {"equipRYSSTitle", "SS"},
        {"equipRingTitle", "JE"},
        {"equip_tumo_title", "TM", 19, 1},
        {"equip_guade_title", "SE", 0, 1},
        {"zhuanshengTitile", "ZS"},
        {"zhuanshengTitile", "SW"},
        {"equipLongZhuTitle", "LZ"},
        {"equipHuanXingTitle", "HX"},
        {"qianghualiudaoTitle", "LD", 50},
        {"wing_quip_title", "E32", 0, 1},
    };
    // Titles so general that the name of a piece needn't share a character with them.
    const std::set<std::string> kAnyKind{"武器", "衣服"};        // a sword, a staff, an armour
    std::set<std::string> wrong;
    for (const Value& piece : equipConfigs.rows().items())
        for (const auto& [titles, gear, firstPlace, firstTitle] : families) {
            // A piece is checked against each family whose prefix it bears: TM stands under
            // equipTitle and also under equip_tumo_title.
            if (!piece["id"].str().starts_with(gear)) continue;
            // For equip_tumo_title place 19 becomes 19 - 19 + 1 = 1, the first title, and place 20
            // the second.
            const Value place = piece["place"].i() - firstPlace + firstTitle;
            const Value names = LangConst[titles];
            const std::string title = names[place].str(), name = piece["name"][1].str();
            // A place beyond the end of a list isn't this family's to name, and another entry may
            // cover it. With titles in a record there is no end to compare with, so a missing
            // title is reported.
            const bool isOfMorePlaces = names.isList() && place.i() > static_cast<int>(names.size());
            if (!isOfMorePlaces && !kAnyKind.contains(title) && !shareACharacter(title, name))
                wrong.insert(std::string(titles.text()) + " " + place.str() + " is \"" + title + "\", worn there is " + name);
        }
    for (const std::string& line : wrong) ADD_FAILURE() << line;
}

// The tip of an empty place tells what the gear that is worn there gives.
TEST_F(Words, PlacesTellWhatTheirGearGives) {
    // The types have a space on both sides, and are searched with both, so that type 1 isn't found
    // in 13.
    constexpr std::string_view kOrdinaryAndElements = " 0 13 17 18 19 ";
    std::set<std::string> wrong;
    for (const Value& piece : equipConfigs.rows().items()) {
        if (kOrdinaryAndElements.find(" " + piece["type"].str() + " ") == kOrdinaryAndElements.npos) continue;
        // Collects the names of the piece's three basic attributes. The check goes one way: what
        // the tip tells must be among them, but the piece may give more than the tip tells.
        std::string gives;
        for (Key field : {Key("basicMP1Id"), Key("basicMP2Id"), Key("basicMP3Id")}) gives += magicProps[piece[field]]["name"].str() + " ";
        const std::string tip = LangConst["equipDesc"][piece["place"]].str();
        for (const char* attribute : {"攻击", "防御", "生命", "命中", "幸运", "闪避", "内甲"})
            if (tip.find(attribute) != tip.npos && gives.find(attribute) == gives.npos)
                wrong.insert("place " + piece["place"].str() + " tells \"" + tip + "\", " + piece["name"][1].str() + " gives " + gives);
    }
    for (const std::string& line : wrong) ADD_FAILURE() << line;
}

// A set whose next step has no title reads as the last one.
TEST_F(Words, EachStepHasItsTitle) {
    // Links a list of titles to the table whose rows are the steps and to the field that holds the
    // number of the step.
    struct Ladder { Key titles; const char* table; Key step; };
    const Ladder ladders[]{
        {"shenJieTitle_1", "ShenJie", "level"},
        {"shenJieTitle_2", "ShenJie", "level"},
        {"shenJieTitle_3", "ShenJie", "level"},
        {"guard_title", "GameGuard", "jieJi"},
        {"guard_level_title", "GameGuard", "jieJi"},
        {"card_rank_text", "GameCard", "rank"},
        {"cand_rank_suit", "GameCard", "rank"},
        {"card_quality_text", "GameCard", "lv"},
        {"equip_level_txt", "GameTuMoJingLianCon", "needLv"},
        {"xinghe_name", "GameXingHe", "type"},
    };
    // Each step found in the rows needs a title under its number. Titles without a step do no harm
    // and aren't reported.
    for (const auto& [titles, table, step] : ladders)
        for (const Value& row : Practice::rows(table).items())
            EXPECT_TRUE(LangConst[titles][row[step]]) << titles.text() << " " << row[step].str();
}

TEST_F(Words, AttributesHaveOneName) {
    // Nothing worn or raised bears these, so that only the character's page names them.
    const std::set<std::string> kOnlyThere{"伏魔秒杀", "PK增伤", "PK减伤", "BOSS增伤", "转生攻击", "转生防御"};
    // Names from the table and the exceptions together. The titles of the character's page are
    // checked against this set by name, because their keys aren't used for a lookup.
    std::set<std::string> names = kOnlyThere;
    for (const auto& [id, row] : magicProps.all().fields()) names.insert(row["name"].str());
    // Ids without a row of their own are passed over; the others must bear the very name of the
    // row.
    for (const auto& [id, name] : LangConst["text_attr"].fields())
        if (Value row = magicProps[id.text()]) EXPECT_EQ(name, row["name"]) << "text_attr " << id.text();
    for (const auto& [id, name] : LangConst["attr_title"].fields()) EXPECT_TRUE(names.contains(name.str())) << "attr_title " << name.str();
}

// Mails and notices are named by keys.
TEST_F(Words, NamedTextsExist) {
    for (Table* table : allTables())
        eachText(table->all(), [&](const std::string& text) {
            // A text may hold several keys with ";" between them. Parts that begin otherwise are
            // plain words or amounts and are left alone.
            for (const std::string& key : util::split(text, ";"))
                if (key.starts_with("mail_") || key.starts_with("pc_"))
                    EXPECT_TRUE(LangConst[Value(key)]) << table->file() << " names " << key;
        });
}

// Help names buttons and boxes in “ ”, as they are written on them.
TEST_F(Words, HelpNamesButtonsThatExist) {
    constexpr std::string_view kOpen = "“", kClose = "”";
    // All layouts in one text, read once, as each help is searched in all of them. The lines are
    // joined without a break, and the quotes around a name keep it to one whole value.
    std::string written;
    eachLine("uilayout", ".xml", [&](const ProjectLine& line) { written += line.text; });
    // Cutting at each closing mark leaves at most the end of a part as a name: 点“强化”后 gives 点“强化
    // and 后. The first is searched as "强化" in straight quotes, and the second has no opening mark
    // and is skipped.
    for (const auto& [entry, help] : LangConst["txt_sys_desc"].fields())
        for (const std::string& part : util::split(help.str(), kClose))
            if (const size_t at = part.find(kOpen); at != part.npos)
                EXPECT_NE(written.find("\"" + part.substr(at + kOpen.size()) + "\""), written.npos) << entry.text() << ": " << part;
}

TEST_F(Words, EveryHelpIsShown) {
    std::string written;
    eachLine("src/app", ".cpp", [&](const ProjectLine& line) { written += line.text; });
    // The key must stand in the sources as a complete literal. One that is merely part of a longer
    // literal isn't found.
    auto isNamed = [&](std::string_view key) { return written.find(formatText("\"%s\"", {key})) != written.npos; };
    for (const auto& [entry, help] : LangConst["txt_sys_desc"].fields()) {
        const std::string key(entry.text());
        // The second try takes the digits off the end, for keys that the code puts together from a
        // name and a number.
        EXPECT_TRUE(isNamed(key) || isNamed(key.substr(0, key.find_last_not_of("0123456789") + 1))) << key;    // "jiuchongtian" + number
    }
}

TEST_F(Words, HelpCountsAsTheTablesDo) {
    // Counts up from level 0 to the first row for which the condition holds. It stops at a missing
    // row too, so that a condition which no row meets ends the search with the level after the
    // last one instead of looping for ever.
    auto first = [](auto rowAt, auto holds) {
        int level = 0;
        while (rowAt(level) && !holds(rowAt(level))) ++level;
        return level;
    };
    // A failure costs levels where overNot, the level afterwards, is lower than the row's own.
    auto falls = [](const Value& row) { return row["overNot"].i() < row["strengLv"].i(); };
    auto takesTalisman = [](const Value& row) { return bool(row["strengBaoDiId"]); };
    auto hasFivefold = [](const Value& row) { return row["mowangGet"] == 1; };
    // Fixes the element, because first() calls its lookup with a level and nothing else.
    auto elementUpgrade = [](int level) { return getYuanSuStrengthensByTypeAndLevel(ItemConst::yuansuFengIndex, level); };
    const int honourUpgrade = getGameRongYuZaiBianConstByKey("soDay").i();

    // The wording is fixed here and the numbers come from the tables, so a change of balance fails
    // until the help is rewritten. The time of xumi_desc is in hours: 72 would have to read 持续3天.
    // A help with two promises stands here twice.
    const struct { Key help; std::string words; } kTold[]{
        {"qianghua", formatText("强化%d级起，失败会降级", {first(getStrengthensByLv, takesTalisman)})},
        {"fsqianghua", formatText("强化%d级起，失败会降级；强化%d级起，可使用",
                                  {first(getFsStrengthensByLv, falls), first(getFsStrengthensByLv, takesTalisman)})},
        {"liudaoqianghua", formatText("强化%d级起，失败会降级；强化%d级起，可使用",
                                      {first(getLiuDaoUpgradeTbByLv, falls), first(getLiuDaoUpgradeTbByLv, takesTalisman)})},
        {"yuansu_qianghua", formatText("强化%d级起，失败会降级", {first(elementUpgrade, takesTalisman)})},
        {"yuansu_fumo", formatText("达到%d级后", {getYuanSuFuMoCfgs(1, 0)["ysLv"]})},
        {"xumi_desc", formatText("持续%d天", {getGameXuMiConstByKey("time").i() / 24})},
        {"xyzp", formatText("消耗%d积分", {getGlobalPars("ssCost")})},
        {"mowang", formatText("VIP%d起可领取五倍", {first(getVipInfoByLv, hasFivefold)})},
        {"kf_fs_boss", formatText("开服%d天起", {honourUpgrade})},
        {"kf_ry_boss", formatText("开服%d天起", {honourUpgrade})},
        {"kfsl_touzhu", formatText("开始前%d分钟", {getKflsParamsByKey("world_touzhu_min")})},
        {"kfsl_touzhu", formatText("投注数量%s倍", {getKflsParamsByKey("33")})},
    };
    for (const auto& [help, words] : kTold) {
        const std::string text = LangConst["txt_sys_desc"][help].str();
        EXPECT_NE(text.find(words), text.npos) << help.text() << " should say \"" << words << "\": " << text;
    }
}

// What a closed system answers tells the day and the level at which it opens.
TEST_F(Words, ClosedSystemsTellWhenTheyOpen) {
    for (const Value& system : gameSysOpens.rows().items()) {
        // The numbers of the answer are taken in the order in which they are told, and must be
        // those of par in the same order. An answer without numbers has nothing to compare and
        // passes.
        const std::vector<double> told = numbersIn(getErrorById(system["desc"])["value"].str());
        for (size_t i = 0; i < told.size(); ++i)
            EXPECT_EQ(told[i], system["par"][i + 1].num()) << system["id"].str() << ": " << getErrorById(system["desc"])["value"].str();
    }
}

// An error that several systems answer with names nothing that only one of them has.
TEST_F(Words, SharedErrorsFitEverySystem) {
    // Errors worded so generally that they fit several systems. Whoever adds one here should read
    // its text with each system in mind that answers with it.
    const std::set<std::string> kNeutral{
        "e_boss_won",     "e_come_back_later", "e_02030",          "e_11012",        "e_16001",        "e_25001",      "e_13001",
        "e_19038",        "e_60001",           "e_cooling",        "e_gained",       "e_gate_level",   "e_dose_limit", "e_item_short",
        "e_best_already", "e_solo_count",      "e_leaders_only",   "e_lookowned",    "e_no_exchanges", "e_nolingshi",  "e_not_now",
        "e_points_short", "e_reward_claimed",  "e_rolelevelshort", "e_rolemaxlevel", "e_shop_limit",   "e_tier_count", "e_time_is_up",
        "e_tier_exp",     "e_tier_too_low",    "e_xianban2",       "family_25",      "family_times",   "zhuanpan_1",   "e_item_expired"};
    // For each error the files that name it. They are kept by file name without folder, and a set
    // counts a file once, however often it uses the error.
    std::map<std::string, std::set<std::string>> users;
    eachLine("res/practice", ".json", [&](const ProjectLine& line) {
        // Cutting at the quotes yields keys, values and the signs between them; the lookup then
        // keeps what is the id of an error.
        for (const std::string& word : util::split(line.text, "\""))
            if (getErrorById(word)) users[word].insert(line.file);
    });
    for (const auto& [error, files] : users)
        EXPECT_TRUE(files.size() < 2 || kNeutral.contains(error))
            << getErrorById(error)["value"].str() << " (" << error << ") is also told by " << *files.rbegin();
}

// Who is asked to pay diamonds reads how many.
TEST_F(Words, QuestionsTellThePrice) {
    eachLine("src/app/data", ".json", [](const ProjectLine& line) {
        for (const std::string& text : util::split(line.text, "\"")) {
            // npos is the largest value, so min picks whichever verb is found, or the earlier of
            // the two. The diamonds are searched from there on, and with neither verb there is no
            // hit.
            const size_t pays = std::min(text.find("花费"), text.find("消耗")), what = text.find("钻石", pays);
            if (pays == text.npos || what == text.npos || text.find("？") == text.npos) continue;
            const std::string between = text.substr(pays, what - pays);
            // Between verb and diamonds there must be a number, as in 花费100钻石, or a % for one that
            // is filled in later.
            EXPECT_TRUE(between.find('%') != between.npos || !numbersIn(between).empty()) << line.row() << ": " << text;
        }
    });
}

// "元素暴击提高5%" stands in a row that gives so much, or is the skill of such a row.
TEST_F(Words, TellHowMuchTheirRowGives) {
    // Counts the comparisons made. The check at the end needs more than 100, or else a change in
    // how rows are read could leave this test passing without comparing anything.
    size_t told = 0;
    const auto expectTold = [&](const std::string& text, const Amounts& amounts, const std::string& where) {
        for (const auto& [attribute, given] : amounts)
            for (const char* more : {"提高", "+"}) {
                const std::string promise = attribute["name"].str() + more;
                const size_t at = text.find(promise);
                if (at == text.npos) continue;
                const std::string rest = text.substr(at + promise.size());
                // Looks at the character behind the digits. If the text ends there, min gives its
                // size, where a string may still be read and holds a zero character, which isn't a
                // percent sign.
                const bool isShare = rest[std::min(rest.size(), rest.find_first_not_of("0123456789."))] == '%';
                if (isShare != (attribute["isPercent"] == 1)) continue;          // of another attribute with such a name
                // Shares are kept as fractions, so a told 5% is compared as 5 / 100 = 0.05.
                const double said = numbersIn(rest).at(0) / (isShare ? 100 : 1);
                // A hundredth of the told number is allowed as a difference, for texts that are
                // rounded: 5% fits amounts from 0.0495 to 0.0505.
                const auto isSaid = [&](double amount) { return std::abs(amount - said) <= 0.01 * said; };
                EXPECT_TRUE(std::ranges::any_of(given, isSaid)) << where << ": " << text;
                ++told;
            }
    };
    for (const Table* table : allTables())
        for (const Value& row : Practice::rows(table->file()).items()) {
            // Rows that give no attributes are left out before their texts are read.
            const Amounts amounts = amountsOf(row);
            if (amounts.empty()) continue;
            const std::string where = std::string(table->file()) + " " + toJson(row).substr(0, 80);
            eachText(row, [&](const std::string& text) { expectTold(text, amounts, where); });
            // Id and level in one number: 250001003 is skill 250001 at level 3. The skill's text
            // is held against the amounts of the row that grants it, not against the skill's own.
            const int64_t skill = row.has("skillId") ? row["skillId"].i64() : 0;
            if (skill > 0)
                expectTold(Practice::rowWith("GameSkills", {{"id", skill / 1000}, {"lv", skill % 1000}})["desc"].str(), amounts, where);
        }
    EXPECT_GT(told, 100u);
}

// The attributes that a window shows for its level are the character's.
TEST_F(Words, OfGrowthAreKept) {
    // Buffs pass, gear is counted where it is worn, and no request reaches the others.
    const std::set<std::string_view> kApart{"GameBuffs", "GameEquips", "GameZhuanShi", "ZhuanShengStrengthenSuit"};
    // What fights ask for, and what only other players could do to the character.
    const std::set<std::string_view> kNoAttributes{"cursedRate",  "mabiRate",        "neijiadikang_zl",  "neijiafzdRecovery_zl_a",
                                                   "tenacity_zl", "equipDiaoLuo_zl", "equipFDiaoLuo_zl", "kangmabi_zl"};
    // The rules for what gives attributes, as one text, in which the name of a table is simply
    // searched.
    const std::string given = toJson(Practice::Rulebook::ofTheFiles().gives);
    for (const Table* table : allTables()) {
        // seen holds the combinations of attributes met so far, raised the names that they come to
        // on the character.
        std::set<std::string> seen, raised;
        for (const Value& row : Practice::rows(table->file()).items()) {
            std::string attributes;
            for (const auto& [attribute, amounts] : amountsOf(row)) attributes += attribute["name"].str();
            // Many rows of a table differ in their amounts alone. One row for each combination is
            // enough here, which spares working out the gains of the rest.
            if (attributes.empty() || !seen.insert(attributes).second) continue;
            for (const auto& [name, amount] : Practice::gainsOf(List{row}).fields()) raised.emplace(name.text());
        }
        if (raised.empty() || kApart.contains(table->file())) continue;
        // Two conditions for a table that raises something: the rules must name it, and each
        // attribute it raises must be one that the character keeps, a name ending in "_p" or a
        // listed exception.
        EXPECT_NE(given.find(table->file()), std::string::npos) << table->file();
        for (const std::string& name : raised)
            EXPECT_TRUE(Practice::isAttribute(name) || name.ends_with("_p") || kNoAttributes.contains(name)) << table->file() << " " << name;
    }
}

// Who lacks something is offered that thing.
TEST_F(Words, HelpIsFoundAndNamed) {
    std::set<std::string> named;
    // "help," has five characters, so that "help,12" leaves the entry "12".
    for (const Value& error : errorMsgs.rows().items())
        if (error["deficiency"].str().starts_with("help,")) named.insert(error["deficiency"].str().substr(5));
    // "p{0}" is a mark to be filled in when the error is told, so there is no entry to look up for
    // it.
    for (const std::string& entry : named) EXPECT_TRUE(getGameHelpCfg(entry) || entry == "p{0}") << entry;
    for (const Value& help : gameHelpCfg.rows().items()) {
        // Three ways lead to a help: the items it is shown for, an item with its own id, or an
        // error that names it.
        EXPECT_TRUE(!help["showid"].empty() || getItemInfo(help["id"]) || named.contains(help["id"].str()))
            << "nobody ever sees the help " << help["id"].str();
        constexpr int kOfAscension = 14;           // long before anybody can lack its stones
        for (const Value& item : help["showid"].items()) {
            // The mark before an id is taken off before the mall is searched. Items that the mall
            // doesn't sell set no level for the help.
            const Value goods = getGoodsCfgByItemId(plainItemId(item));
            if (!goods || help["id"] == kOfAscension) continue;
            EXPECT_EQ(help["minLv"].num(), goods["buylv"].num())
                << "help " << help["id"].str() << " comes when the mall sells " << item.str();
        }
    }
}
