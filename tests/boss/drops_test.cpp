// What bosses drop in the practice game: what the window or the person who leads to them tells.
#include "client_test.h"

using BossDrops = ClientTest;

TEST_F(BossDrops, AreThoseThatAreTold) {
    enterGame();
    serve();
    struct Case { const char *boss, *told; };
    const Case cases[]{
        {"Mb8090101", "I4300012 I4300019 I2700005 I2400002 I2600003 I3800009"},  // an event's
        {"Mbf8201302", "I2609001 I2609002 E3002037 E3003037 E3004037 E3005037 E3006037 E3007037 E3008037"},
        {"Mb8170103", "I2604001 I4400001 I4400002 I4400003"},            // a ring spirit
        {"Mb8520101", "I5290008 I5290010 I5290011"},
        {"Mb90101001", "FS3000002 FS3001002 FS3002002 FS3003002 FS3006002 I2600004"},
        {"Mb0101", "E3000020 E3001020 E3002020 E3003020 E3004020 E3005020 E3006020 E3007020 E3008020 E3009020 I2600001"},  // gear of his level
        {"Mb3010401", "E3000022 E3001022 E3000021 I2600001 I2300001 I2401001"},
    };
    constexpr char kOfEvery[] = "money1 I2212004 I2212011 "  // coins, and what two events let fall
                                "E3000036 E3001036 E3002036 E3003036 E3004036 E3005036 E3006036 ";
    for (const Case& each : cases) {
        const size_t before = server.state()["drops"]["m10101"].size();
        server.run(R"([["emit", "kill", {"templateId": ")" + std::string(each.boss) + R"(", "currentX": 40, "currentY": 41}]])");
        const Value lying = server.state()["drops"]["m10101"];
        EXPECT_GT(lying.size(), before) << each.boss;
        for (size_t at = before + 1; at <= lying.size(); ++at)
            EXPECT_TRUE((kOfEvery + std::string(each.told)).find(lying[at]["chrId"].str()) != std::string::npos)
                << each.boss << " drops " << lying[at]["chrId"].str();
    }
}

TEST_F(BossDrops, HoldTheMarksThatAnElementTaskAsksFor) {
    enterGame();
    serve();
    server.run(R"([["do", "hand out task", "Ys1001"], ["emit", "kill", {"templateId": "Mb3210101", "currentX": 40, "currentY": 41}]])");
    size_t marks = 0;
    for (const Value& lying : server.state()["drops"]["m10101"].items()) marks += lying["chrId"] == "I5720001";
    EXPECT_GT(marks, 0u);
}
