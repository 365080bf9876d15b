#include "practice/game.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "app/StartApp.h"
#include "core/clock.h"
#include "core/durations.h"
#include "core/json.h"
#include "engine/codes.h"
#include "native/jobs.h"
#include "practice/rules/expression.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/bag.h"

namespace Practice {

static double lastMidnight() {
    Clock::Date date = Clock::localDate(Clock::wallSeconds());
    date.hour = date.minute = date.second = 0;
    return static_cast<double>(Clock::fromLocalDate(date)) * 1000;
}

// Characters -----------------------------------------------------------------------------------------------------

void Game::begin(const Value& pattern) {
    state_ = Record{};
    Call call(*this);
    call.start([&] {
        state_ = detached(call.fill(pattern));
        settleAttributes(state_);
        settleItems(state_);
    });
}

Value Game::state() {
    if (!state_) begin(rules.start);
    return state_;
}

Value Game::makeVeteran() {
    Value playing = state_;
    begin(rules.veteran);
    Value made = state_;
    Call call(*this);
    call.start([&] {
        call.player().set("id", kVeteranId);
        stockMaterials(call);
        call.emit("create");
    });
    state_ = playing;
    return made;
}

// Making him takes long, and most tests begin at the same moment by the same rules: each gets a copy of what the first has made.
Value Game::veteran() {
    if (veteran_) return veteran_;
    struct Made {
        Rulebook rules;
        std::array<double, 4> moment;
        Value veteran;
    };
    static std::optional<Made> last;
    const std::array<double, 4> moment{Clock::wallMillis(), lastMidnight(), double(serverDay()), double(hurried)};
    if (!last || !last->rules.isSameAs(rules) || last->moment != moment) last = Made{rules, moment, makeVeteran()};
    return veteran_ = detached(last->veteran);
}

void Game::changeVeteran(const Value& steps) {
    Value playing = std::exchange(state_, veteran());
    Call call(*this);
    call.start([&] { call.run(steps); });
    state_ = playing;
}

// Those of the account on the chosen server, and the veteran, who stands on all. A player's own come first; until he has one,
// the veteran keeps out of his way.
Value Game::characters() {
    Value all = Value::list();
    bool isNewAccount = true;
    for (const Value& character : created_.items()) {
        if (character["account"] && character["account"] != account) continue;
        isNewAccount = false;
        if (character["player"]["serverId"] == serverId) all.push(character);
    }
    if (!isOwn_) all.insert(1, veteran());
    else if (!isNewAccount) all.push(veteran());
    return all;
}

void Game::create(const std::string& name, int job) {
    constexpr int kWoman = 0, kMan = 1;
    constexpr size_t kFreeIds = 100;               // those below are the other players'
    if (state()["player"]["id"]) begin(rules.start);
    Value player = state_["player"];
    player.set("id", created_.empty() ? "r1" : "r" + std::to_string(kFreeIds + created_.size()));
    player.set("name", serverId + "." + name);
    player.set("serverId", serverId);
    player.set("vocation", job);
    player.set("sex", isWomansJob(job) ? kWoman : kMan);
    state_.set("account", account);
    created_.push(state_);
    Call call(*this);
    call.start([&] { call.emit("create"); });
}

bool Game::enter(const Value& id) {
    Value found = id == kVeteranId ? veteran() : Value();
    for (const Value& character : created_.items())
        if (character["player"]["id"] == id) found = character;
    if (!found) return false;
    state_ = found;
    state_["player"].set("serverId", serverId);
    isPlayed_ = true;
    leavesCross = false;
    postponed_.clear();
    Call unheard(*this);                           // the client gets all of it with the login
    unheard.start([&] { unheard.perform("begin day"); });
    return true;
}

// Between two starts ---------------------------------------------------------------------------------------------

Value Game::memory() { return {{"opened", opened_ ? Value(*opened_) : Value()}, {"veteran", veteran_}, {"created", created_}}; }

void Game::recall(const Value& memory) {
    isOwn_ = true;
    setServerDay(serverDay());
    if (memory["opened"]) opened_ = memory["opened"].i64();
    if (memory["veteran"]) veteran_ = upToDate(memory["veteran"], rules.veteran);
    for (const Value& character : memory["created"].items()) created_.push(upToDate(character, rules.start));
    state_ = {};
}

// Rules read no deeper than "part.field" without looking whether it is there.
Value Game::upToDate(const Value& remembered, const Value& pattern) {
    begin(pattern);
    for (const auto& [part, value] : state_.fields()) {
        if (!remembered.has(part)) remembered.set(part, value);
        for (const auto& [field, start] : value.fields())
            if (!remembered[part].has(field)) remembered[part].set(field, start);
    }
    splitHeaps(remembered);
    return remembered;
}

STEP("server", "value value") {
    call.game.serverId = args[1].str();
    call.game.account = args[2].str();
}
STEP("create", "value value") { call.game.create(args[1].str(), args[2].i()); }
FUNCTION("characters", 0, 0) { return call.game.characters(); }

STEP("play", "value") {
    if (!call.game.enter(args[1])) call.refuse();
}

// Time -----------------------------------------------------------------------------------------------------------

void Game::later(double seconds, const Call& call, const Value& steps) {
    auto entry = std::make_shared<Postponed>(Postponed{Clock::now() + seconds * 1000, call, steps});
    auto after = std::ranges::find_if(postponed_, [&](const auto& other) { return other->due > entry->due; });
    postponed_.insert(after, entry);
}

void Game::runWhatIsDue(const ConnectionRef& player) {
    for (size_t left = postponed_.size(); left > 0 && !postponed_.empty() && postponed_[0]->due <= Clock::now(); --left) {
        std::shared_ptr<Postponed> next = postponed_[0];
        postponed_.erase(postponed_.begin());
        next->call.connection = player;
        next->call.start([&] { next->call.run(next->steps); });
    }
}

FUNCTION("now", 0, 0) { return std::floor(Clock::wallMillis()); }
FUNCTION("today", 0, 0) { return lastMidnight(); }
FUNCTION("closing", 0, 0) {
    constexpr double kZoneMs = 1000.0 * StartApp::kZone, kTenAtNightMs = 22 * kHourMs;
    return std::floor((Clock::wallMillis() + kZoneMs) / kDayMs) * kDayMs + kTenAtNightMs - kZoneMs;
}
static int64_t calendarDay() {
    const int64_t now = Clock::wallSeconds();
    return (now + Clock::zoneOffset(now)) / kDaySeconds;
}

int Game::serverDay() const {
    constexpr int kFirst = 7;                      // when a new game begins
    return opened_ ? static_cast<int>(calendarDay() - *opened_) + 1 : kFirst;
}

void Game::setServerDay(int day) { opened_ = calendarDay() - day + 1; }

// A clock that was told runs on. It begins when it is first asked for, and anew only after its end was noticed (world.json).
FUNCTION("left", 2, 2) {
    const Value clocks = call.state()["clocks"];
    const double now = std::floor(Clock::wallMillis());
    if (!clocks.has(args[1].str())) clocks.set(args[1], now + args[2].num() * 1000);
    return std::max(0.0, clocks[args[1]].num() - now);
}

FUNCTION("day", 0, 0) { return call.game.serverDay(); }
STEP("day", "value") { call.game.setServerDay(args[1].i()); }

// What the character's state began with.
static const Value& patternOf(const Call& call) { return call.state()["isVeteran"] ? call.game.rules.veteran : call.game.rules.start; }

static Value partOf(Call& call, const Value& pattern, const std::string& place) {
    const size_t dot = place.find('.');
    return detached(call.fill(pattern[place.substr(0, dot)][place.substr(dot + 1)]));
}

FUNCTION("first", 1, 1) { return partOf(call, patternOf(call), args[1].str()); }
FUNCTION("edition", 1, 1) { return md5Hex(toJson(patternOf(call)[args[1]])); }

static void renew(Call& call, const Value& pattern, const Value& places) {
    for (const Value& place : places.items()) {
        const std::string name = place.str();
        const size_t dot = name.find('.');
        if (dot == std::string::npos) {
            const Value listed = pattern["attributes"];
            setAttribute(call, name, call.fill(listed.has(name) ? listed[name] : attribute(pattern, name)));
            continue;
        }
        const Value part = call.state()[name.substr(0, dot)];
        if (const Value value = partOf(call, pattern, name)) part.set(name.substr(dot + 1), value);
        else part.remove(name.substr(dot + 1));
    }
}

// These places become again what they were on the character's first day; or what they are for a new character.
STEP("afresh", "value") { renew(call, patternOf(call), args[1]); }
STEP("empty", "value") { renew(call, call.game.rules.start, args[1]); }

// When the server opened: at a midnight, so that the client, which counts the days begun since then, arrives at serverDay.
// The clamp keeps that true in the first second of a day, and on a day of 25 hours.
FUNCTION("opened", 0, 0) {
    double now = std::floor(Clock::wallMillis());
    return now - std::clamp(now - lastMidnight(), 1000.0, kDayMs - 1000) - (call.game.serverDay() - 1) * kDayMs;
}

// Whether a row of GameOpenSvrActive runs now. Its days count from the server's opening, or from its merger.
FUNCTION("runs", 1, 1) {
    constexpr int kAfterMerger = 2;
    const Value row = table("GameOpenSvrActive")[args[1].str()];
    const Value base = row["type"] == kAfterMerger ? call.player()["hefuTime"] : call.player()["openSvrTime"];
    const double running = std::floor(Clock::wallMillis()) - base.num() - (row["showTime"].num() - 1) * kDayMs;
    return row && base.num() > 0 && running >= 0 && running < row["closeTime"].num() * kHourMs;
}

}  // namespace Practice
