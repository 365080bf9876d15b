// Each goal that the player reads of is reached by the deed that it asks for, and at the very number that it names.
#include <functional>
#include <map>

#include "all_systems.h"
#include "client_test.h"
#include "core/format.h"
#include "practice/rules/tables.h"

using Practice::rows, Practice::rowWith;

namespace {

constexpr int kMainLine = 1, kChain = 31, kHandedInAtOnce = 100;       // types of tasks: the first are played in main_chain_test.cpp

// The tests go through the game's own tables, look up the deed for each row and do it until the
// goal should be reached. Deeds are mostly events raised on the server or single requests, so
// nobody has to walk or fight.
class Goals : public ClientTest {
protected:
    struct Deed {
        size_t number;                             // which of the row's parameters says how often; 0: once
        std::function<void(const Value& task, const Value& par, int times)> once;       // the first time, the second ...
    };

    void SetUp() override {
        NEEDS_ALL_SYSTEMS();
        rich = true;
        enterGame();
        serve();
        // The server stands still from here on, so that its own course adds nothing to what the
        // deeds count. Where a deed needs time to pass, it says so itself, as bringCart() does.
        server.paused = true;
        // The level is high enough for the tasks handed out below. The purse is noted after the
        // gold is set, so that this billion is not taken for something gained.
        server.run(R"([["set", "net_level", 900], ["set", "attr_gold", 1e9], ["do", "note purse"], ["set", "task.chainBegun", 1]])");
    }

    void run(std::string_view steps, std::initializer_list<Value> values = {}) { server.run(steps, values); }
    // The answer is received and dropped, because the tests judge by the server's state. The step
    // is kept very short, as this runs for a great many rows.
    void ask(int request, const Value& body = {}) {
        net().sendPacketCallBack(request, body, [](const Value&, int) {});
        step(0.02);
    }

    // Only the event is raised. No such monster needs to be on the map, and none is removed from
    // it.
    void kill(const Value& monster) { run(R"([["emit", "kill", {"templateId": "%s", "currentX": 20, "currentY": 20}]])", {monster}); }
    // The way leads from the group to a row of GameTJBoss and from there to its monster.
    // killOfKind() begins one table earlier: it finds the group by tabType and passes its id on.
    void killOfGroup(const Value& group) { kill(rowWith("GameTJBoss", {{"groupId", group}})["monConfig"]); }
    void killOfKind(int kind) { killOfGroup(rowWith("GameBossgroup", {{"tabType", kind}})["id"]); }
    // Whom the task's own link shows, or any monster of the grade that it names.
    void killOfGrade(const Value& task, const Value& grade) {
        // A link may name a group of bosses or only a grade; grade 3 gives Mb0106, as the number
        // is doubled and written with two digits. Without a link, a monster of quality 2 with the
        // grade from the parameters is looked up.
        const Value link = task["docmd"][3];
        if (link["auto_monstr"]) killOfGroup(link["auto_monstr"]);
        else if (link) kill(formatText("Mb01%02d", {2 * link["grade"].i()}));
        else kill(rowWith("GameMonsters", {{"dengjie", grade}, {"quality", 2}})["id"]);
    }
    // The next pieces of this family and tier, each in its own place.
    void wear(const char* family, int tier, int container, int count = 1) {
        // The pieces already worn decide the next place, so repeated calls fill one place after
        // another. With three worn in container 0, family E30 and tier 1 give place 3 and the id
        // E3003001. The range includes its end, which is why count - 1 is added.
        run(R"j([["for", "place in range(size(itemsIn(%d)), size(itemsIn(%d)) + %d)", [
                  ["let", "id", "%s${place < 10 ? 0 : ''}${place}0%s"], ["give", "${id}"], ["move", "${items[id=id].realId}", %d]]]])j",
            {container, container, count - 1, family, formatText("%02d", {tier}), container});
    }
    void collect(const Value& task, const Value& par) {
        // If the fourth parameter names a thing, collecting it is one event for each piece.
        // Otherwise the item has to be in the bag before the request to hand it in.
        if (par[4]) return run(R"([["emit", "collect", {"templateId": "%s"}]])", {par[4]});
        run(R"([["give", "%s"]])", {par[1]});      // what bosses drop, and the task takes all at once
        ask(C_3113_IdMsg, {{"strValue", task["id"]}});
    }
    void handInGear(const Value& task, const Value& par) {
        // Only the first two characters of the tier are used: with par[3] = 1 and a tier of 21-25,
        // the piece given is E3001021, the lowest that fits.
        run(R"([["give", "E300%d0%s"]])", {par[3].i(), par[1].str().substr(0, 2)});        // the tier may be "21-25"
        ask(C_3009_IdMsg, {{"strValue", task["id"]}});
    }
    void bringCart(const Value& task) {
        run(R"([["set", "escort.task", "%s"], ["go", "m20301"], ["do", "cart has arrived"]])", {task["id"]});
        // The arrival is worked out in the course of time, so the server has to run for these four
        // seconds. It must stand still again afterwards, or the later goals would be counted with
        // time passing.
        server.paused = false;
        step(4);
        server.paused = true;
    }
    void claimActiveness() {
        // The packs already taken are forgotten, so that the first one can be claimed again for
        // the next task.
        run(R"([["set", "week.packs", []], ["set", "attr_huoyuedu", 1000]])");
        ask(C_1620_IntIdMsg, {{"intValue", 1}});
    }
    void finishDaily(const Value& type) { run(R"([["emit", "daily task", %s]])", {type}); }
    void dig() {
        // Count and map are provided before every dig, so that a later one is not refused for what
        // an earlier one used up.
        run(R"([["set", "attr_Wabao_Count", 9], ["give", "I3001001"]])");
        ask(C_1502_IntStrMsg, {{"strValue", "I3001001"}, {"intValue", 3001}});
    }
    void strengthen() {
        // The list is emptied and the material filled up each time, so every call starts from the
        // same point and none fails because of the ones before it.
        run(R"([["set", "pre.intensifyList", []], ["give", "I2600001,99"]])");
        ask(C_1244_EquipIntensifyReq, {{"index", 0}});
    }
    void setGem() {
        run(R"([["give", "I2700001"]])");
        ask(C_1249_Int2StrMsg, {{"intValue", 0}, {"intValue2", 4}, {"strValue", "I2700001"}});
    }
    void recycle() {
        run(R"([["give", "E3000001"]])");
        const Value items = server.state()["items"];
        // What was just given is the last in the list, and lists count from 1, so its index is the
        // size itself.
        ask(C_1234_Recycle, {{"list", List{Record{{"strValue", items[items.size()]["realId"]}}}}});
    }
    // First those whom everybody knows, then the people of his guild.
    void befriend(int people) {
        // Members of the guild who are already among the known people are left out, so that no one
        // is counted twice and the first N ids are N different people.
        run(R"j([["let", "all", [{"for": "one in friend.people", "is": "${one.id}"},
                                 {"for": "one in family.members", "if": "!friend.people[id=one.id]", "is": "${one.id}"}]],
                 ["for", "id in slice(all, 1, %d)", [["do", "befriend", {"id": "${id}", "type": 0}]]]])j",
            {people});
    }
    void grow(const char* what, int level) {
        // The level is set directly, without any event. The request that follows is what makes the
        // server look at the tasks that ask for it.
        run(R"([["set", "%s", %d]])", {what, level});
        ask(C_2034_NULL);                          // the window of the tasks that ask for it
    }

    // The key is the condition named in the task's row. For f_KillMonster the number is 2: par[1]
    // is the monster and par[2] how many must fall. Deeds that raise a level use the count of the
    // deed as the new level, and f_YuanshenDengJie takes ten levels for each grade, so the third
    // deed sets 30.
    const std::map<std::string, Deed> ofTasks{
        {"f_KillMonster", {2, [this](auto&, auto& par, int) { kill(par[1]); }}},
        {"f_KillMonsterFTaskId", {3, [this](auto&, auto& par, int) { kill(par[1]); }}},
        {"f_KillMonsterSpecialType", {1, [this](auto& task, auto& par, int) { killOfGrade(task, par[2]); }}},
        {"f_KillLvAllBoss", {1, [this](auto&, auto& par, int) { kill(rowWith("GameMonsters", {{"lv", par[2]}, {"quality", 3}})["id"]); }}},
        {"f_KillBossAnyMonster", {0, [this](auto&, auto& par, int) { killOfKind(par[1] == 2 ? 8 : 4); }}},
        {"f_MapMonster",
         {2, [this](auto&, auto& par, int) { run(R"([["go", "%s"], ["emit", "kill", {"templateId": "Mo8210101"}]])", {par[1]}); }}},
        {"f_IntoMap", {2, [this](auto&, auto& par, int) { run(R"([["go", "%s"]])", {par[1]}); }}},
        {"f_CollectItem", {2, [this](auto& task, auto& par, int) { collect(task, par); }}},
        {"f_ExchangeItemCount", {2, [this](auto& task, auto& par, int) { handInGear(task, par); }}},
        {"f_Strengthen", {1, [this](auto&, auto&, int) { strengthen(); }}},
        {"f_WaBao", {1, [this](auto&, auto&, int) { dig(); }}},
        {"f_Escort", {0, [this](auto& task, auto&, int) { bringCart(task); }}},
        {"f_HuoYueDu", {1, [this](auto&, auto&, int) { claimActiveness(); }}},
        {"f_FinishTaskId", {1, [this](auto&, auto& par, int) { finishDaily(par[2]); }}},
        {"F_FinishTypeTask", {0, [this](auto& task, auto&, int) { ask(C_737_IntIdMsg, {{"intValue", task["subType"]}}); }}},
        {"f_Equip", {2, [this](auto&, auto&, int) { wear("E30", 1, 0); }}},
        {"f_TaoZhuangEquip", {2, [this](auto&, auto& par, int) { wear("E30", par[1].i(), 0); }}},
        {"f_RingPutOnEquip", {1, [this](auto&, auto&, int) { wear("JE30", 1, 11); }}},
        {"f_EquipJieLingTao", {1, [this](auto&, auto&, int) { wear("JE30", 1, 11, 5); }}},
        {"f_EquipShouHuTao", {1, [this](auto&, auto&, int) { wear("SE30", 1, 10, 12); }}},
        {"f_DownLv", {1, [this](auto&, auto&, int times) { run(R"([["do", "rise to level", %d]])", {times}); }}},
        {"f_CloakLv", {1, [this](auto&, auto&, int times) { grow("player.cloak.lv", times); }}},
        {"f_ShenTongLv", {1, [this](auto&, auto&, int times) { grow("attr_ShenTong", times); }}},
        {"f_YuanshenDengJie", {1, [this](auto&, auto&, int times) { grow("net_yuanshen_lv", 10 * times); }}},
    };
};

}  // namespace

TEST_F(Goals, OfTasksAreReachedByTheirDeeds) {
    constexpr int kMany = 20;                      // of more deeds, only the last two are done
    for (const Value& row : rows("GameTasks").items()) {
        if (row["type"] == kMainLine || row["type"] == kHandedInAtOnce || row["conditions"] == "f_TalkNpc") continue;
        const std::string name = row["id"].str() + " " + row["name"].str();
        const auto deed = ofTasks.find(row["conditions"].str());
        if (deed == ofTasks.end()) {
            // A condition without a deed is reported as a failure, but the remaining tasks are
            // still tried.
            ADD_FAILURE() << name << ": how is " << row["conditions"].str() << " done?";
            continue;
        }
        const Value par = row["conditionsPar"];
        const int number = deed->second.number ? par[deed->second.number].i() : 1;
        // A task that asks for 50 starts with 48 already counted, so the 49th and the 50th are
        // done here. One that asks for 20 or fewer starts from 0 and is done in full.
        int deeds = number > kMany ? number - 2 : 0;
        // Each task begins with an empty bag and is dropped and handed out anew, so nothing is
        // left over from an earlier row. Progress can be written only after that, as it belongs to
        // the new entry. For f_DownLv he starts at level 1, because its deed is to rise.
        run(R"j([["for", "item in slice(items, 1, size(items))", [["take", "${item.realId}"]]],
                 ["set", "net_level", %d], ["do", "drop task", "%s"], ["do", "hand out task", "%s"],
                 ["set", "pre.accepttasklist[id='%s'].list[1].intValue2", %d]])j",
            {row["conditions"] == "f_DownLv" ? 1 : 900, row["id"], row["id"], row["id"], deeds});
        // The task is looked up each time by its id. One that has gone from the list counts as no
        // longer open, just like one whose status has moved on from 1.
        auto isOpen = [&] {
            for (const Value& task : server.state()["pre"]["accepttasklist"].items())
                if (task["id"] == row["id"]) return task["status"] == 1;
            return false;
        };
        // The loop also stops when the task closes early, and then the first check below finds too
        // few deeds. The second check finds a task that is still open after the full number, so
        // the two together prove the exact count.
        for (; deeds < number && isOpen(); ++deeds) deed->second.once(row, par, deeds + 1);
        EXPECT_EQ(deeds, number) << name;
        EXPECT_FALSE(isOpen()) << name;
        if (row["type"] == kChain) ask(C_738_IdMsg, {{"strValue", row["id"]}});
    }
}

TEST_F(Goals, OfTheDayGiveTheirActivenessWithTheLastDeed) {
    struct Part { double amount; std::function<void()> deed; };
    // The key is the text of the goal, and the amount is what one deed adds to it: with 100
    // diamonds each, a goal of 300 takes three deeds. For the two hours online, 7199 seconds are
    // set and one more makes 7200.
    const std::map<std::string, Part> deeds{
        {"消费钻石", {100, [this] { run(R"([["pay", {"I3100003": 100}], ["emit", "second"]])"); }}},
        {"每日首充", {100, [this] { run(R"([["emit", "recharge", {"goods": {"rmb": 1}}]])"); }}},
        {"签到", {1, [this] { ask(C_1422_IntIdMsg); }}},
        {"累计在线2小时", {1, [this] { run(R"([["set", "week.online", 7199], ["emit", "second"]])"); }}},
        {"击杀Boss", {1, [this] { killOfKind(4); }}},
        {"完成除魔任务", {1, [this] { finishDaily(6); }}},
        {"完成回收任务", {1, [this] { finishDaily(100); }}},
        {"完成押运囚徒", {1, [this] { finishDaily(4); }}},
        {"完成血战矿洞", {1, [this] { finishDaily(101); }}},
        {"击杀装备BOSS", {1, [this] { killOfKind(4); }}},
        {"击杀凶兽BOSS", {1, [this] { killOfKind(5); }}},
        {"击杀特戒BOSS", {1, [this] { killOfKind(6); }}},
        {"击杀洪荒BOSS", {1, [this] { killOfKind(7); }}},
        {"击杀灵宝BOSS", {1, [this] { killOfKind(8); }}},
        {"击杀玄兵BOSS", {1, [this] { killOfKind(9); }}},
        {"击杀神羽BOSS", {1, [this] { killOfKind(10); }}},
        {"藏宝图挖宝", {1, [this] { dig(); }}},
        {"参与魔王殿", {1, [this] { run(R"([["go", "m81201"]])"); }}},
        {"参与帮派篝火", {1, [this] { run(R"([["go", "m80201"]])"); }}},
        {"参与群雄战魔神", {1, [this] { run(R"([["go", "m80801"]])"); }}},
        {"参与洞天福地", {1, [this] { run(R"([["go", "m80301"]])"); }}},
    };
    for (const Value& row : rows("GameEveryDayTarget").items()) {
        const std::string name = row["desc"].str();
        // A goal that isn't listed above ends the test here with its name, before at() could
        // throw.
        ASSERT_TRUE(deeds.contains(name)) << name;
        const Part& part = deeds.at(name);
        run(R"([["set", "week.goals", {}], ["set", "attr_huoyuedu", 0]])");
        for (double done = part.amount; done <= row["maxCount"].num(); done += part.amount) {
            part.deed();
            const bool isReached = server.state()["week"]["goals"][row["id"]] == row["maxCount"];
            // The comparison is made after every deed, so it fails both when the goal is reached
            // too soon and when the last deed does not reach it.
            EXPECT_EQ(isReached, done == row["maxCount"].num()) << name << " " << done;
        }
        step();
        // More than the row's reward is allowed, because one deed can serve several goals: a boss
        // of kind 4 counts for two of those listed above.
        EXPECT_GE(net().getPlayerValue(Const::attr_huoyuedu).num(), row["reward"].num()) << name;
    }
}

TEST_F(Goals, OfAchievementsAreReachedByTheirDeeds) {
    // By the icon. Of what is counted, the last deed alone; what the character is, he becomes.
    const std::map<int, std::function<void(int number)>> deeds{
        {1, [this](int) { run(R"([["do", "join guild", "${family.guilds[1]}"]])"); }},
        {2, [this](int number) { befriend(number); }},
        {3, [this](int) { ask(C_552_IdMsg), ask(C_553_IdMsg); }},
        {4, [this](int) { ask(C_959_IntStrMsg, {{"intValue", 1}}), ask(C_963_IntStrMsg, {{"intValue", 1}}); }},
        {5, [this](int) { run(R"([["emit", "midnight"]])"); }},
        {6, [this](int number) { run(R"([["set", "net_level", %d]])", {number}); }},
        {7, [this](int number) { run(R"([["set", "player.cloak", {"lv": %d}]])", {number - 1}); }},      // the first grade is 0
        {8, [this](int) { strengthen(); }},
        {9, [this](int) { setGem(); }},
        {10, [this](int) { recycle(); }},
        {11, [this](int) { kill("Mo3020301"); }},
        {12, [this](int) { kill("Mb3020301"); }},
        {13, [this](int) { run(R"([["emit", "defeat", {"id": "r3"}]])"); }},
        {14, [this](int) { finishDaily(6); }},
        {15, [this](int) { finishDaily(4); }},
        {16, [this](int) { dig(); }},
        {17, [this](int) { finishDaily(22); }},
        {18, [this](int) { run(R"([["give", {"money": 10000}]])"); }},
        {19, [this](int) { run(R"([["pay", {"I3100003": 1}]])"); }},
        {20, [this](int) { ask(C_1701_Int3IdMsg, {{"intValue", 1}}); }},
    };
    // The server stands still, so no second passes by itself; the event is raised here before the
    // list of reached achievements is read.
    const auto waits = [this](const Value& id) {
        run(R"([["emit", "second"]])");
        for (const Value& reached : server.state()["achievement"]["waiting"].items())
            if (reached["id"] == id) return true;
        return false;
    };
    for (const Value& row : rows("Achievement").items()) {
        if (row["isHide"]) continue;
        const int number = row["maxCount"].i(), icon = row["icon"].i();
        // The count starts two short of the goal: for 10 it is set to 8, the ninth deed must not
        // be enough and the tenth must. For a goal of 1 it starts at 0 and there is one deed.
        // Friends, level and the waiting list are cleared too, since an earlier row may have
        // raised them.
        run(R"([["set", "friend.friends", []], ["set", "net_level", 1], ["do", "note purse"], ["set", "achievement.waiting", []],
                ["set", "achievement.counts[achievement.kinds[%d]]", %d]])",
            {icon, std::max(0, number - 2)});
        for (int done = std::max(1, number - 1); done <= number; ++done) {
            // What he is to become depends on the number passed here; deeds that are merely
            // counted ignore it. An icon without a deed makes at() throw, so a new kind of
            // achievement can't go untested.
            deeds.at(icon)(done);
            EXPECT_EQ(waits(row["id"]), done == number) << row["desc"].str() << ": " << done;
        }
    }
}
