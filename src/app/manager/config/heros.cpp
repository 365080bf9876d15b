/*
 * Looks up pets and skins by computed keys, and draws a random line for the pet from what
 * readGlobals stored.
 */
#include "app/manager/config/heros.h"

#include "app/manager/config/globals.h"
#include "core/random.h"

namespace GameConfigManager {

Value getHero(const Value& grade, int star) {
    if (!grade) return {};
    // Above 1000 the grade is a skin's id and the star is ignored. Otherwise ten stars make a
    // grade: grade 3 with star 2 is key 22.
    return grade.num() > 1000 ? getHuanchong(grade) : gameHeros[(grade.i() - 1) * 10 + star];
}

Value getHuanchong(const Value& id, int level) {
    static constexpr Find find{gameHuanchong, {"id", "level"}};
    static constexpr Rows first{gameHuanchong, "level"};
    return id ? find(id, level) : first(1);
}

HeroLine getRandomHeroTalk() {
    const HeroTalk& talk = heroTalkCfg;
    if (talk.text.empty() || talk.time.empty()) return {};
    auto any = [](const auto& list) -> const std::string& {
        // The list must not be empty, which the check above ensures. Text and delay are drawn
        // separately, so they do not pair up.
        return list[static_cast<size_t>(randomInt(1, static_cast<int>(list.size())) - 1)];
    };
    return {any(talk.text), numberOf(any(talk.time))};
}

}  // namespace GameConfigManager
