// The time that a map's tracker counts down is one: at its end something happens, and it is told.
#include <regex>

#include "all_systems.h"
#include "app/manager/config/maps.h"
#include "client_test.h"
#include "core/clock.h"
#include "engine/inspect.h"

namespace {

class MapCountdowns : public ClientTest {
protected:
    // What the windows on the map say, without the HUD.
    static std::string words() {
        std::string all;
        for (const Inspect::Writing& writing : Inspect::writings(scene::root()))
            for (Node up = writing.node; up; up = up.parent())
                if (up.name().starts_with("Panel_")) {
                    all += writing.words + " ";
                    break;
                }
        return all;
    }

    // What has floated by since the last question, but for gains and the attack mode, which each change of map tells.
    void hearNews() {
        net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& event) {
            static const std::regex ofEachMap("获得|^攻击模式");
            const std::string text = event["params"]["text"].str();
            if (!std::regex_search(text, ofEachMap)) news_ += text + " ";
        });
    }
    std::string news() { return std::exchange(news_, ""); }

private:
    std::string news_;
};

}  // namespace

TEST_F(MapCountdowns, EndInSomething) {
    NEEDS_ALL_SYSTEMS();
    constexpr double kLongerThanAll = 7200;
    static const std::regex runOut(R"((^|[^0-9:])(00:)?00:00([^0-9:]|$))");
    enterAsVeteran();
    hearNews();
    step(3);
    for (const Value& row : GameConfigManager::gameMaps.rows().items()) {
        const std::string map = row["id"].str();
        server.run(R"([["go", "%s"]])", {map});
        step(4);
        news();
        Clock::step(kLongerThanAll);
        step(5);
        if (words().empty()) step(3);                    // he may just have come to the next floor
        const std::string name = map + " " + row["name"].str();
        if (net().mCurMapId == map) EXPECT_FALSE(std::regex_search(words(), runOut)) << name << ": " << words();
        else if (net().mCurMapId == "m10101")
            EXPECT_FALSE(news().empty() && words().empty()) << name << " ends silently";   // else a floor is won
        if (!promptText().empty()) confirm();
        server.run(R"([["go", "m10101"]])");
        step(2);
    }
}
