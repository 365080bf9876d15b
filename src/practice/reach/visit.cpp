/*
 * Sets up one repeatable game and takes the steps of a way in it. The constructor empties the
 * player's folder, fixes the random seed and the clock, and logs in; take() then hands each step
 * to the server, the command channel or tap(). Circumstances are read once, during the login, so
 * take() passes over them.
 */
#include "practice/reach/visit.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "app/StartApp.h"
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "core/clock.h"
#include "core/json.h"
#include "core/random.h"
#include "engine/files.h"
#include "engine/store.h"
#include "practice/phone.h"
#include "practice/player.h"
#include "practice/reach/taps.h"
#include "practice/showcase.h"

namespace Reach {

constexpr Clock::Date kSaturday{.year = 2026, .month = 6, .day = 6, .hour = 17};        // the daily dungeons are open then

Steps circumstancesOf(const Steps& steps) {
    Steps found;
    std::ranges::copy_if(steps, std::back_inserter(found), isCircumstance);
    return found;
}

Visit::Visit(const std::string& folder, const Steps& steps) : circumstances(circumstancesOf(steps)) {
    // The order matters: the store is reloaded only once the path points to the emptied folder, so
    // nothing of an earlier visit is read.
    std::filesystem::remove_all(folder);
    Files::setUserPath(folder);
    Store::reload();
    server_.hurry();
    seedRandom(1);
    Clock::setManual(std::ceil(Clock::now()), Clock::fromLocalDate(kSaturday));
    logIn();
}

Visit::~Visit() {
    game::cleanGame();
    // The device outlives the visit, so a channel given as a circumstance must not stay for the
    // next one.
    PlatformManager::device().platformId = usualChannel_;
}

void Visit::logIn() {
    localServerAddress = "127.0.0.1:" + std::to_string(server_.port());
    server_.run(R"([["day", %s]])", {circumstance("day", "7")});
    for (const std::string& given : circumstances) {       // "record.field=value" changes the veteran
        const size_t dot = given.find('.');
        const size_t equals = given.find('=');
        // "a.b=3" has its dot before the equals sign and sets field b of record a to 3. "day=3"
        // has no dot and "rate=0.5" has it too late, so both are left to circumstance().
        if (dot >= equals) continue;
        const Value record = server_.veteran()[given.substr(0, dot)];
        record.set(given.substr(dot + 1, equals - dot - 1), parseJson(given.substr(equals + 1)));
    }
    PracticePhone::plugIn();
    StartApp::run();
    Player::until("the login", [] { return Player::find("btn_enter") || Player::find("btn_login"); });
    usualChannel_ = PlatformManager::getPlatformId();
    PlatformManager::device().platformId = circumstance("channel", usualChannel_);
    if (circumstance("character", "veteran") == "new") Player::enterGame();
    else Player::enterAsVeteran();
}

std::string Visit::circumstance(const std::string& key, std::string usual) const {
    // The first match wins, and the equals sign keeps "day" from matching "daytime=1".
    for (const std::string& given : circumstances)
        if (given.starts_with(key + "=")) return given.substr(key.size() + 1);
    return usual;
}

void Visit::take(const std::string& step) {
    if (isCircumstance(step)) return;
    if (step.starts_with('+')) return Player::pass(std::stod(step));
    if (isServerStep(step)) server_.run(R"([%s])", {step});
    else if (isCommand(step)) net().sendGMessage(step);
    else return tap(step);
    Showcase::settle();
}

}  // namespace Reach
