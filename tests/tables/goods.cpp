/*
 * Works out which items the design tables and practice rules give and which they take. all() goes
 * through the tables first, sorting each field with givesItems() and counting it only where the
 * text of the rules names its table, and then sends the rules' steps and the operator's pages
 * through readRules(). Both ways end in one Flow. Item ids are found by cutting JSON text into
 * words, so it doesn't matter how deep an id lies. The first place that gives an item is the one
 * that given keeps, so a table goes before a rule.
 */
#include "tables/goods.h"

#include "app/manager/config/GameConfigManager.h"
#include "core/json.h"
#include "practice/game.h"
#include "practice/rules/tables.h"

using Practice::rows;

namespace Goods {

namespace {

// Tables, or fields of tables
constexpr std::string_view kGive =
    " Game7RiTouZi Game7RiTouZiNew GameActivity GameBossgroup GameBuyShop GameChaojiVip GameComposite.id GameEquips"
    " GameEveryDayRecharge GameFamilyplay GameFamilyshop GameFeiJianTyhd GameFeiJianTyhdGetCfg GameFkms GameGemMap GameGift GameHfthGift"
    " GameHuiGuiCfg GameItems GameJNBoss GameJieLingMap GameJueXingMap GameKFLSParams GameKZDTHDLevel GameKZDTHDPlayer GameKZLZHDDaily"
    " GameKZLZHDLevel GameKZLZHDPlayer GameKaiFuZhuanPan GameKaiGuangMap GameKuaFuCityConst GameLNeweijichongzhi GameLeijichongzhi"
    " GameLiuDaoMapLevel GameLjczConst GameLlbtCfg.itemId GameMapEnter GameMgGezi GameMines GameMoWang.reward GameMonsters"
    " GameNewLeijichongzhi GameNewZhiZunZPActive GameOffline GameOpenSvrSubActive GameQuestionReward GameRongYuActive GameRongYuZaiBianMap"
    " GameSQZLReward"
    " GameShengHunMapCfg GameShop GameSmlbActive GameSmshop GameSpecialGift GameSundayWelfareTask GameSuperTouZi GameSxConst GameTargetReward"
    " GameTaskCMRewards GameTaskJGrewards GameTaskRecovery GameTasks.relayResultsPar GameTouZiJieLi GameTower GameWd718Cfg GameWeekHuoYueDu"
    " GameWeekTaskReward GameWxhlgGift GameXsqgGift GameYiShouTyhd GameYiShouTyhdGetCfg GameZhaoHuiFuLi GameZhenfaHd.item"
    " GameZhenfaHdConst GameZztxzReward OpenSpecialXunBao ServiceXunBao SigninReward SysOpens TreasureConst TreasureFen TreasureItem"
    " Treasurewabao VipConfig sxmzreward ";
// These only show, store or explain.
constexpr std::string_view kTell =
    " FakeItems GameFashion GameGuide GameHelpCfg GameLiuDaoMapConst GamePrompt GameRechargeCard GameXuMiBag GameZhuanShiBox ";

// Joins the steps of all rules into one text, in which all() looks for the names of tables and
// fields by plain search.
std::string textOfRules() {
    std::string text;
    const Practice::Rulebook& book = Practice::Rulebook::ofTheFiles();
    for (const std::string& name : book.names())
        for (const Practice::Rule& rule : book.named(name)) text += toJson(rule.steps);
    return text;
}

}  // namespace

std::string plainId(const Value& id) { return GameConfigManager::plainItemId(id); }
std::string told(const char* table, const Value& row) { return std::string(table) + " " + toJson(row).substr(0, 150); }
// The spaces around the name keep a part of a longer name from matching: "GameTask" isn't found in
// " GameTasks ". The list therefore needs a space at both ends, and between literals that are
// joined.
bool isAmong(std::string_view names, const std::string& name) { return names.find(" " + name + " ") != names.npos; }
const Value& veteran() { return Practice::Rulebook::ofTheFiles().veteran; }

// The length is checked first, so word[0] is not read from an empty word, and the table is asked
// only for words that look like an id.
bool isItem(const std::string& word) { return word.size() >= 8 && word[0] == 'I' && Practice::table("GameItems").has(word); }

// Either the whole table gives, or one field of it: of GameComposite only the id does, so the
// ingredients of a recipe count as taken.
bool givesItems(const std::string& table, const Key& field) {
    return isAmong(kGive, table) || isAmong(kGive, table + "." + std::string(field.text()));
}

// In rules, what stands in "pay" and "take" or is a price is taken.
void readRules(const Value& value, const std::string& where, Flow& goods) {
    // Both branches are cast to void because insert and emplace return different types. emplace
    // leaves an earlier place as it is.
    auto note = [&](const Value& named, bool takes) {
        eachItem(toJson(named), [&](const std::string& id) { takes ? void(goods.taken.insert(id)) : void(goods.given.emplace(id, where)); });
    };
    // Lists count from 1, so value[1] is the verb of a step and value[2] what it handles. A step
    // with one of these verbs is done with here; everything else is searched deeper.
    const Value verb = value.isList() ? value[1] : Value();
    if (verb == "pay" || verb == "take") return note(value[2], true);
    if (verb == "give" || verb == "drop") return note(value[2], false);
    for (const Value& item : value.items()) readRules(item, where, goods);
    for (const auto& [key, field] : value.fields())
        if (isAmong(" price firstPrice ", std::string(key.text()))) note(field, true);
        else if (isAmong(" items shows steps ", std::string(key.text()))) note(field, false);
        else readRules(field, where, goods);
}

// A table takes what a field names that some rule reads. Rules number the fields themselves: consume2.
Flow all() {
    Flow goods;
    const std::string rules = textOfRules();
    const auto isRead = [&](const std::string& field) {
        // Cuts the digits off the end before searching: consume2 is looked up as consume. A name
        // of digits alone becomes empty, which any text contains.
        return rules.find(field.substr(0, field.find_last_not_of("0123456789") + 1)) != rules.npos;
    };
    for (const GameConfigManager::Table* holder : GameConfigManager::allTables()) {
        const std::string table = holder->file();
        if (isAmong(kTell, table)) continue;
        for (const Value& row : rows(table).items())
            for (const auto& [field, value] : row.fields()) {
                const bool gives = givesItems(table, field);
                // A row's own id is no gift, though the table gives. A recipe's product therefore
                // counts neither as given nor as taken here.
                const bool isGiven = rules.find(table) != rules.npos && field.text() != "id";
                eachItem(toJson(value), [&](const std::string& id) {
                    if (!gives) {
                        // Two things must hold: some rule names the table, and some rule names the
                        // field.
                        if (rules.find(table) != rules.npos && isRead(std::string(field.text()))) goods.taken.insert(id);
                    } else if (isGiven) goods.given.emplace(id, told(table.c_str(), row));
                });
            }
    }
    const Practice::Rulebook& book = Practice::Rulebook::ofTheFiles();
    for (const std::string& name : book.names())
        for (const Practice::Rule& rule : book.named(name)) readRules(rule.steps, rule.where, goods);
    // The operator's pages stand in the veteran's state rather than in a rule, so they are read
    // separately.
    readRules(veteran()["operator"], "the operator's pages", goods);
    return goods;
}

}  // namespace Goods
