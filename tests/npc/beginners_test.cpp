// Whoever stands about in the towns has something for a new character, or says why not.
#include "app/control/task/TaskControl.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "client_test.h"
#include "engine/inspect.h"
#include "practice/showcase.h"

using PeopleInTowns = ClientTest;

TEST_F(PeopleInTowns, EachNpcServesABeginnerOrSaysWhyNot) {
    enterGame();
    serve();
    hearFloatingTexts();
    constexpr int kOpenToAll = 1;
    const Showcase showcase;
    for (const Value& npc : GameConfigManager::gameNpcs.rows().items()) {
        if (!npc["npcFun"] || GameConfigManager::getMapInfo(npc["mapId"])["worldType"] != kOpenToAll) continue;
        // What the previous NPC left behind, windows as well as texts, would otherwise count as an
        // answer of this one.
        showcase.clear();
        told();
        const size_t before = showcase.surfaces().size();
        TaskControl::showNpcFun(npc);
        step(1);
        EXPECT_TRUE(showcase.surfaces().size() > before || !told().empty()) << npc["name"].str() << " is silent";
        // Whatever is on show is also read for traces of a value that was not there: a time of
        // zero turns into a date in 1970, an empty value into nil.
        for (const Node& surface : showcase.surfaces())
            for (const Inspect::Writing& writing : Inspect::writings(surface))
                for (const char* wrong : {"1970", "01月", "nil"})
                    EXPECT_EQ(writing.words.find(wrong), std::string::npos) << npc["name"].str() << ": " << writing.words;
    }
}
