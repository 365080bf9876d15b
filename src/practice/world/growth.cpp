/*
 * Turns design rows into amounts by attribute and keeps a character's attributes in step with what
 * his rows give. Rows pass through gainsOf, which walks nested lists and pairs the fields of names
 * with those of amounts. A kept Growth does this for each entry of the rules' "gives" and sums
 * them up. settleGrowth compares that sum with the one stored in the state and hands the
 * difference to raise, which adds the power and the life by share. The stored sum must tell what
 * was already added, or gains would count twice.
 */
#include "practice/world/growth.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "app/const/ItemConst.h"
#include "app/const/elements.h"
#include "app/util.h"
#include "practice/game.h"
#include "practice/rules/expression.h"
#include "practice/rules/reads.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/bag.h"

namespace Practice {

namespace {

// The tables' keys, without the "_a" that some have, and the player's attributes that they raise.
struct Growing {
    std::string_view key, attribute, upper = {};
};
constexpr Growing kGrowing[]{
    {"mixAttack_zl", "attr_MinAtk", "attr_MaxAtk"},
    {"mixDefense_zl", "attr_MinDef", "attr_MaxDef"},
    {"hp_zl", "net_maxhp"},
    {"neijia_zl", "net_maxneijia"},
    {"attack_zl", "attr_AtkAdd"},
    {"defense_zl", "attr_DefAdd"},
    {"hp_zl_p", "attr_HpAdd"},
    {"hpRecovery_zl", "attr_Recover"},
    {"neijiaRecovery_zl", "attr_NeiJiaRe"},
    {"mingzhong_zl", "attr_Hit"},
    {"shanbi_zl", "attr_Dodge"},
    {"baoji_zl", "attr_BJ"},
    {"kangbaoji_zl", "attr_DefBJ"},
    {"baojishanghai_zl", "attr_BS"},
    {"baojimianshang_zl", "attr_ResBJ"},
    {"lucky_zl", "attr_Lucky"},
    {"appendHarmLv_zl", "attr_DamageAdd"},
    {"appendRedHarmLv_zl", "attr_DamageSub"},
    {"shensheng_zl", "attr_HolyDamage"},
    {"qiegeDamage_zl", "attr_qiege_damage"},
    {"ignoreDefense_zl", "attr_IgnoreDef"},
    {"zhiming_zl", "attr_FatalBlow"},
    {"beigong_zl", "attr_beigong"},
    {"feiShengAttack_zl", "attr_feisheng_attack"},
    {"feishengDefense_zl", "attr_feisheng_defense"},
    {"fengattack_zl", "attr_attack_feng"},
    {"huoattack_zl", "attr_attack_huo"},
    {"bingattack_zl", "attr_attack_bing"},
    {"leiattack_zl", "attr_attack_lei"},
    {"ysdefense_zl", "attr_defanse_ys"},
    {"ysthrough_zl", "attr_through_ys"},
    {"ysgedang_zl", "attr_gedang_ys"},
    {"ysbaoji_zl", "attr_baoji_ys"},
    {"yskangbaoji_zl", "attr_baoji_dikang_ys"},
    {"ysbeigong_zl", "attr_beigong_ys"},
    {"fysbaojishanghai_zl", "attr_baoshang_feng"},
    {"hysbaojishanghai_zl", "attr_baoshang_huo"},
    {"bysbaojishanghai_zl", "attr_baoshang_bing"},
    {"lysbaojishanghai_zl", "attr_baoshang_lei"},
    {"fengzs_zl", "attr_zengshang_feng"},
    {"huozs_zl", "attr_zengshang_huo"},
    {"bingzs_zl", "attr_zengshang_bing"},
    {"leizs_zl", "attr_zengshang_lei"},
    {"fengjs_zl", "attr_jianshang_feng"},
    {"huojs_zl", "attr_jianshang_huo"},
    {"bingjs_zl", "attr_jianshang_bing"},
    {"leijs_zl", "attr_jianshang_lei"},
    {"fengattack_p_zl", "attr_jiacheng_feng"},
    {"huoattack_p_zl", "attr_jiacheng_huo"},
    {"bingattack_p_zl", "attr_jiacheng_bing"},
    {"leiattack_p_zl", "attr_jiacheng_lei"},
    {"attackAppendForBossHarm_zl", "attr_attack_append_boss"},
    {"ysFumofeng_zl", "attr_fumo_feng"},
    {"ysFumohuo_zl", "attr_fumo_huo"},
    {"ysFumobing_zl", "attr_fumo_bing"},
    {"ysFumolei_zl", "attr_fumo_lei"},
    {"neijiamianshang_zl", "attr_NeiJiaSub"},
    {"bestLoot", "attr_BestLoot"},
    {"appendZengShangLv_zl", "attr_pk_zengshang"},
    {"appendRedJianShang_zl", "attr_pk_jianshang"},
    {"tenacity_zl", "attr_renxing"},
};

// Keys that raise the same of all four elements.
const std::pair<std::string, std::string> kOfAllElements[]{
    {"mixYsAttack_zl_a", "attr_attack_"},     {"mixYsAttack_zl_p", "attr_jiacheng_"}, {"mixYsAttack_zl", "attr_jiacheng_"},
    {"mixYsBaoShang_zl_a", "attr_baoshang_"}, {"mixYsZS_zl", "attr_zengshang_"},      {"mixYsJS_zl", "attr_jianshang_"}};

// Shares by which an attribute is raised that has no attribute for its share.
constexpr std::pair<std::string_view, std::string_view> kShares[]{
    {"shensheng_zl_p", "attr_HolyDamage"},           {"baojishanghai_zl_p", "attr_BS"},
    {"fysbaojishanghai_zl_p", "attr_baoshang_feng"}, {"hysbaojishanghai_zl_p", "attr_baoshang_huo"},
    {"bysbaojishanghai_zl_p", "attr_baoshang_bing"}, {"lysbaojishanghai_zl_p", "attr_baoshang_lei"}};

std::string bare(std::string_view key) { return std::string(key.ends_with("_a") ? key.substr(0, key.size() - 2) : key); }

double wholeOrShare(double amount) { return amount < 1 ? amount : std::floor(amount); }

void add(const Value& gains, std::string_view name, double amount) { gains.set(name, gains[name].num() + amount); }

void addOne(const Value& gains, const std::string& key, const Value& amounts) {
    // Lists count from 1. The text "10,20" becomes two amounts and a single number a list of one,
    // for which high equals low.
    Value range = amounts.isText() ? util::splitList(amounts, ",") : amounts.isList() ? amounts : Value(List{amounts});
    const double low = range[1].num(), high = range[2] ? range[2].num() : low;
    // The whole key is compared here, before bare drops its ending, because "mixYsAttack_zl_a"
    // raises attr_attack_ and "mixYsAttack_zl" attr_jiacheng_. Each element gets the lower amount.
    for (const auto& [ofAll, stem] : kOfAllElements) {
        if (ofAll != key) continue;
        for (const char* element : Elements::kWords) add(gains, stem + element, low);
        return;
    }
    // With "10,20", the key "mixAttack_zl_a" adds 10 to attr_MinAtk and 20 to attr_MaxAtk. A key
    // that is not listed stays under its full name, ending included, where kShares and the
    // function "given" look for it.
    const auto* known = std::ranges::find(kGrowing, bare(key), &Growing::key);
    if (known == std::end(kGrowing)) return add(gains, key, low);
    add(gains, known->attribute, low);
    if (!known->upper.empty()) add(gains, known->upper, high);
}

// The fields in which design rows name what they give, and those with the amounts. "#" is a number, or nothing.
constexpr std::pair<std::string_view, std::string_view> kFields[]{
    {"magicId#", "magicPar#"},
    {"magicIds", "magicPars"},
    {"magicID", "magicPar"},
    {"magicName", "magicPar"},
    {"magicNameTop", "magicParTop"},
    {"magicNameBottom", "magicParBottom"},
    {"magic#", "magicPar#"},
    {"magic", "value"},
    {"magic", "magic_p"},
    {"magic", "magicAttr"},
    {"magic", "magicValue"},
    {"magrgics", "magrgicPars"},
    {"basicMagicId", "basicMagicPar"},
    {"basicMagicPropertyId", "add"},
    {"mainMagicId", "mainMagicPar"},
    {"mID#", "mP#"},
    {"attname#", "attvalue#"},
    {"attName#", "attValue#"},
    {"prop#", "value#"},
    {"basicMP#Id", "basicMP#Par"},
    {"addMP#Id", "addMP#Par"}};

struct Fields {
    std::string names, amounts;
};

std::string numbered(std::string_view field, const std::string& number) {
    std::string name(field);
    if (size_t at = name.find('#'); at != std::string::npos) name.replace(at, 1, number);
    return name;
}

std::vector<Fields> allFields() {
    constexpr int kMostNumbers = 12;
    std::vector<Fields> all;
    for (const auto& [names, amounts] : kFields) {
        all.push_back({numbered(names, ""), numbered(amounts, "")});
        for (int number = 0; number < kMostNumbers && names.find('#') != std::string_view::npos; ++number)
            all.push_back({numbered(names, std::to_string(number)), numbered(amounts, std::to_string(number))});
    }
    return all;
}

// Those that the rows of its table have. All rows are gone through after each request.
const std::vector<Fields>& fieldsOf(const Value& row) {
    // Kept for each table as long as the program runs. Records that are no design rows share the
    // entry under null, whose list is not narrowed. A std::map does not move its entries, so
    // references handed out stay valid when tables are added.
    static std::map<const RecordType*, std::vector<Fields>> known;
    const RecordType* table = isDesignRow(row) ? row.recordType() : nullptr;
    auto [entry, isNew] = known.try_emplace(table);
    if (!isNew) return entry->second;
    entry->second = allFields();
    if (table)
        std::erase_if(entry->second, [&](const Fields& one) { return !table->hasField(one.names) || !table->hasField(one.amounts); });
    return entry->second;
}

void addRow(const Value& gains, const Value& row) {
    for (const auto& [names, amounts] : fieldsOf(row)) {
        if (!row.has(names) || !row.has(amounts)) continue;
        const Value given = row[names], worth = row[amounts];
        // Names and amounts are matched by position: "hp_zl;attack_zl" with "500;0.05" gives 500
        // to the first and 0.05 to the second.
        const Value keys = given.isText() ? util::splitList(given, ";") : given;
        const Value parts = worth.isText() ? util::splitList(worth, ";") : worth;
        // One key takes a list of two amounts whole, as its lower and upper one. A list with a
        // single part is opened instead, so that a text such as "10,20" reaches addOne and is
        // split there. A bare number goes to each of the keys.
        const bool isOnePair = keys.size() == 1 && (parts.size() != 1 || !parts.isList());
        const bool isForAll = isOnePair || parts.isNumber();
        for (size_t at = 1; at <= keys.size(); ++at) addOne(gains, keys[at].str(), isForAll ? parts : parts[at]);
    }
}

}  // namespace

// A name that the weights hold themselves counts at once; otherwise an attribute is led back to
// its key. attr_MinAtk and attr_MaxAtk both lead to "mixAttack_zl" and, if that has no weight, to
// "mixAttack_zl_a".
double powerOf(std::string_view name) {
    const auto* known = std::ranges::find_if(kGrowing, [&](const Growing& one) { return one.attribute == name || one.upper == name; });
    const Value weights = table("AttributePowers");
    if (weights[name]) return weights[name]["value"].num();     // of one attribute, "_a" may be an amount and the bare key a share
    const std::string key = known == std::end(kGrowing) ? bare(name) : std::string(known->key);
    return (weights[key] ? weights[key] : weights[key + "_a"])["value"].num();
}

// Among the gains, before the id of a skill that works by itself, or before the words of one that is no row of GameSkills. The
// amount is its level.
constexpr std::string_view kPassive = "passive ";

static Value wordsOfPassives(const Value& gains) {
    Value words = Value::list();
    for (const auto& [name, level] : gains.fields()) {
        if (!name.text().starts_with(kPassive)) continue;
        const std::string told(name.text().substr(kPassive.size()));
        // atoi gives 0 for words that do not begin with a number, and these are told as they
        // stand.
        const int id = std::atoi(told.c_str());
        words.push(id > 0 ? rowWith("GameSkills", {{"id", id}, {"lv", level}})["desc"] : Value(told));
    }
    return words;
}

// Of one skill the highest level counts.
static void addPassive(const Value& gains, std::string_view name, int64_t level) { gains.set(name, std::max(gains[name].i64(), level)); }

// A row, the sum of some rows, so many times a row, a skill that works by itself, or a list of these.
static void collect(const Value& gains, const Value& given) {
    for (const Value& part : given.items()) collect(gains, part);
    // An empty record must end here, because the first of its fields is looked at further down.
    if (!given.isRecord() || given.empty()) return;
    if (given.has("passive")) {
        const Value told = given["passive"];
        // The last three digits are the level: 12003 is skill 12 at level 3. Mere words count as
        // level 1.
        const int64_t id = told.i64(), level = id > 0 ? id % 1000 : 1;
        addPassive(gains, std::string(kPassive) + (id > 0 ? std::to_string(id / 1000) : told.str()), level);
    } else if (given.has("of")) {
        // Summed up first and rounded after the multiplication: 10.5 taken three times is 31, not
        // 30. Results below 1 keep their fraction.
        const Value once = gainsOf(given["of"]);
        for (const auto& [name, amount] : once.fields()) add(gains, name.text(), wholeOrShare(amount.num() * given["times"].num()));
    } else if (isDesignRow(given) || !isAttribute((*given.fields().begin()).key.text())) {
        // A record that is no design row is read like one if its first key is no attribute. That
        // key decides for the whole record, so attributes and fields of rows must not be mixed in
        // it.
        addRow(gains, given);
    } else {
        for (const auto& [name, amount] : given.fields()) add(gains, name.text(), amount.num());
    }
}

Value gainsOf(const Value& rows) {
    Value gains = Record{};
    collect(gains, rows);
    return gains;
}

// How much the full life changes with these gains because of 生命加成, a share of all other life.
static double moreLifeByShare(const Value& state, const Value& gains) {
    // Both are read as they stand before the gains, so this has to run before addAttributes.
    const double share = attribute(state, "attr_HpAdd").num(), life = attribute(state, "net_maxhp").num();
    // If no part is remembered, it is worked back from the full life: 1200 with a share of 0.2
    // holds 200. Afterwards the stored part is used, so that rounding does not pile up.
    const double before = state.has("lifeByShare") ? state["lifeByShare"].num() : life - life / (1 + share);
    const double others = life - before + gains["net_maxhp"].num();
    // With those 1200, 100 more life and 0.1 more share, the other life is 1100 and its part 330.
    // As 200 are there already, 130 are added, and the full life becomes 1430.
    const double more = std::round(others * (share + gains["attr_HpAdd"].num()) - before);
    state.set("lifeByShare", before + more);
    return more;
}

// Has its use even without gains: moreLifeByShare then brings the life by share up to date if the
// full life was changed elsewhere.
void raise(Call& call, const Value& gains) {
    double power = 0;
    Value risen = Record{};
    for (const auto& [name, amount] : gains.fields()) {
        if (amount.num() == 0) continue;
        power += powerOf(name.text()) * amount.num();
        if (isAttribute(name.text())) risen.set(name, amount);
    }
    // Cut towards zero, so that losing the same gains takes just the power they brought: 10.7 adds
    // 10 and -10.7 takes 10.
    risen.set("attr_Fight", risen["attr_Fight"].num() + std::trunc(power));
    // Added after the power was summed up, so the life by share brings no power of its own.
    add(risen, "net_maxhp", moreLifeByShare(call.state(), risen));
    addAttributes(call, risen);
}

STEP("raise", "value") { raise(call, args[1]); }

namespace {

// What the entries of "gives" amount to. Each is worked out anew only when a place that it reads has changed.
class Growth {
public:
    explicit Growth(const Value& gives) {
        // Entries for which readExpression returns the same address share one Place, which is
        // evaluated once in a pass. The sources can point at it, since a std::map does not move
        // its entries when more are added.
        for (const Value& entry : gives.items()) {
            sources_.push_back({List{entry}});
            for (const std::string& place : placesReadBy(entry)) sources_.back().places.push_back(&places_[&readExpression(place)]);
        }
    }

    Value of(Call& call) {
        for (auto& [expression, place] : places_) {
            place.now = call.evaluate(*expression);
            place.isChanged = !place.now.same(place.before);
        }
        for (Source& source : sources_) {
            // An entry with no kept gains is worked out whatever its places say, which covers the
            // first pass.
            if (source.gains && std::ranges::none_of(source.places, &Place::isChanged)) continue;
            const Value gains = gainsOf(call.fill(source.pattern));
            if (!gains.same(source.gains)) sum_ = {};
            source.gains = gains;
        }
        // Only now, after the entries have used the flags. A copy is kept, since the value may be
        // a record that changes later and would then be compared with itself.
        for (auto& [expression, place] : places_)
            if (place.isChanged) place.before = place.now.copy();
        if (!sum_) sum_ = sum();
        return sum_;
    }

private:
    struct Place {
        Value now, before;
        bool isChanged = true;
    };
    // One entry of "gives" with what it reads and what it last came to. The pointers lead into
    // places_ of the same Growth, so a Growth must not be copied.
    struct Source {
        Value pattern;
        std::vector<const Place*> places = {};
        Value gains = {};
    };

    // Builds a new record instead of changing the old one, which settleGrowth may have put into a
    // character's state.
    Value sum() const {
        const Value all = Record{};
        for (const Source& source : sources_)
            for (const auto& [name, amount] : source.gains.fields()) {
                if (name.text().starts_with(kPassive)) addPassive(all, name.text(), amount.i64());
                else add(all, name.text(), amount.num());
            }
        // Has to follow the loop, so that a share covers the amounts of all entries: 1000 of
        // attr_HolyDamage with 0.15 under "shensheng_zl_p" become 1150. What the character has
        // from elsewhere is not raised.
        for (const auto& [share, attribute] : kShares)
            if (all.has(share)) all.set(attribute, std::floor(all[attribute].num() * (1 + all[share].num())));
        return all;
    }

    std::vector<Source> sources_;
    std::map<const Expression*, Place> places_;
    Value sum_;
};

// One for all characters: what another one has differs in the places that are read.
Value growthOf(Call& call) {
    static Value gives;
    static std::unique_ptr<Growth> kept;
    // When the rules hold another "gives", all that was kept is dropped, since its entries and
    // places belong to the old one.
    if (!kept || gives != call.game.rules.gives) kept = std::make_unique<Growth>(gives = call.game.rules.gives);
    return kept->of(call);
}

}  // namespace

void settleGrowth(Call& call) {
    const Value state = call.state(), before = state["gives"], now = growthOf(call);
    Value gains = Record{};
    if (now != before) {
        state.set("gives", now);
        state.set("passives", wordsOfPassives(now));
        // A copy, because the next line changes it, while "now" is the very sum that the Growth
        // keeps for later calls.
        if (before) gains = now.copy();            // else he has just come into the game
        // 100 before and 130 now leave 30 to add; 50 that nothing gives any more leave -50.
        for (const auto& [name, amount] : before.fields()) add(gains, name.text(), -amount.num());
    }
    const double life = attribute(state, "net_hp").num(), fullLife = attribute(state, "net_maxhp").num();
    raise(call, gains);
    const double fullNow = attribute(state, "net_maxhp").num();
    // 500 of 1000 become 600 of 1200. Rounding up keeps the living alive when the full life
    // shrinks: 1 of 1000 becomes 1 of 500, not 0.
    if (fullNow != fullLife && fullLife > 0) setAttribute(call, "net_hp", std::ceil(life / fullLife * fullNow));     // as hurt as before
}

// For tests: what was kept must be what it amounts to now.
STEP("check growth", "") {
    // The second Growth has nothing kept, so it works out each entry from the present state.
    const Value kept = growthOf(call), anew = Growth(call.game.rules.gives).of(call);
    for (const auto& [name, amount] : anew.fields())
        if (kept[name] != amount)
            throw std::runtime_error("growth kept " + kept[name].str() + " of " + std::string(name.text()) + ", not " + amount.str());
    // The loop sees only the names of the new sum; one left over in the kept sum shows in the
    // size.
    if (kept.size() != anew.size()) throw std::runtime_error("growth kept what nothing gives any more");
}

// What is worn or built in: all that lies in no store.
static Value gearOf(const Value& state) {
    Value gear = Value::list();
    for (const Value& item : state["items"].items())
        if (!isStore(item["currentIndexX"].i())) gear.push(item);
    return gear;
}

// What "gives" amounts to of something that is no attribute.
FUNCTION("given", 1, 1) { return Value(call.state()["gives"][args[1]].num()); }

FUNCTION("gear", 0, 0) { return gearOf(call.state()); }

FUNCTION("wornRows", 0, 0) {
    Value rows = Value::list();
    for (const Value& item : gearOf(call.state()).items()) rows.push(itemRow(item["id"]));
    return rows;
}

}  // namespace Practice
