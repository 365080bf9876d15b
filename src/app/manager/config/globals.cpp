/*
 * Reads parameters from the single row of GlobalPars and unpacks those that are stored as text.
 * The getters look at the table on each call, while readGlobals copies three parameters into
 * shared variables. It must therefore run after the table has loaded, and again if the table
 * changes.
 */
#include "app/manager/config/globals.h"

#include <cmath>

#include "app/net/NetClient.h"
#include "app/util.h"

namespace GameConfigManager {

std::unordered_set<int> kuafuLocalSendCode, kuafuLocalReviveCode;
HeroTalk heroTalkCfg;

Value getGlobalPars(Key name) { return GlobalPars[1][name]; }

Value getGlobalInt(Key name) {
    Value value = getGlobalPars(name);
    // Whatever is not text passes through unchanged.
    if (!value.isText()) return value;
    // NAN as the fallback keeps a real "0" apart from text that is no number.
    double number = numberOf(value.view(), NAN);
    return std::isnan(number) ? Value() : Value(number);
}

// "1:50,80;2:30": by kind of hunt, the limit of each round; a round without one has that of the first.
int getGlobalXunbaoPars(Key) {
    std::string all = getGlobalPars("xunbaocount").str();
    for (const std::string& entry : util::split(all, ";")) {
        auto parts = util::split(entry, ":");
        // An entry without a colon, or for another kind of hunt, is skipped.
        if (parts.size() < 2 || numberOf(parts[0], NAN) != net().xunBaoType) continue;
        auto counts = util::split(parts[1], ",");
        // Rounds count from 1, the list from 0. With "1:50,80;2:30", kind 1 gives 80 in round 2
        // and 50 in round 3, and kind 3 gives 0.
        size_t round = static_cast<size_t>(net().xunBaoRound - 1);
        double limit = round < counts.size() ? numberOf(counts[round], NAN) : NAN;
        return static_cast<int>(std::isnan(limit) ? numberOf(counts[0]) : limit);
    }
    return 0;
}

Value gameWingEffect(int level) {
    if (level < 1 || level > 10) return {};
    // Levels 1 to 3 have no effect; level 4 gives 403021 and level 10 gives 403027.
    return level < 4 ? 0 : 403020 + level - 3;
}

static std::unordered_set<int> messageIds(Key name) {
    std::unordered_set<int> ids;
    std::string all = getGlobalPars(name).str();
    // A piece that reads as 0 is left out, and repeated ids merge.
    for (const std::string& piece : util::split(all, ";"))
        if (int id = Value(piece).i()) ids.insert(id);
    return ids;
}

// "20-40;first text-second text;...;60"
static HeroTalk petDialog() {
    HeroTalk talk;
    std::string all = getGlobalPars("petdialog").str();
    auto parts = util::split(all, ";");
    // The empty talk returned here is what getRandomHeroTalk takes as having nothing to say.
    if (parts.size() < 2) return talk;
    talk.time = util::split(parts[0], "-");
    talk.text = util::split(parts[1], "-");
    talk.maxLevel = Value(parts.back()).i();
    return talk;
}

void readGlobals() {
    kuafuLocalSendCode = messageIds("kuafuLocalSendCode");
    kuafuLocalReviveCode = messageIds("kuafuLocalReviveCode");
    heroTalkCfg = petDialog();
}

}  // namespace GameConfigManager
