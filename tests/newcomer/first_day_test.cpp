// A new character from the login screen to the end of the main tasks, played by somebody who knows nothing of the game and
// taps what it shows: a question, the guide's pointer, an offer, the task. With NEWCOMER_PICTURES=folder each tap leaves a picture.
#include <cstdlib>
#include <map>
#include <set>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/LoginManager.h"
#include "app/manager/config/guide.h"
#include "app/manager/config/monsters.h"
#include "app/manager/opening/FunManager.h"
#include "client_test.h"
#include "core/format.h"
#include "core/json.h"
#include "engine/input.h"
#include "engine/view.h"
#include "practice/phone.h"

namespace {

constexpr double kLookSeconds = 0.7;               // between two looks at the screen
constexpr double kPatienceSeconds = 120;           // with one task
constexpr double kMinutesOfLessons = 20;           // the guide speaks of most things then
constexpr double kMinutesOfOneTask = 3, kMinutesOfABoss = 5;
constexpr int kLooksAtRest = 3;                    // until the player turns to the task again

// The shared part must be more than one unit wide and high, so boxes that only touch, or share a
// strip 1 wide and 200 high, do not overlap.
bool overlap(const Rect& a, const Rect& b) {
    Rect shared = a.cut(b);
    return shared.w > 1 && shared.h > 1;
}

// The whole box must be in view but for less than one unit each way: of a box 100 wide, 99.5 on
// the screen is enough and 99 is not.
bool isOnScreen(const Rect& box) {
    Rect seen = box.cut(View::screen());
    return seen.w > box.w - 1 && seen.h > box.h - 1;
}

Node widgetOf(const std::string& panel) {
    Panel* opened = LayerManager::getPanelByName(panel);
    return opened && opened->widget.shown() ? opened->widget : Node();
}

// Plays by repeated looks at the screen. begin() brings the character into the game, then
// playFor() and playMainTasks() repeat a short step and look(), which makes one tap at most. The
// systems announced and the pointers followed are gathered on the way, for expectGrownUp() to
// judge at the end.
class Newcomer : public ClientTest {
protected:
    void begin(std::string_view platform, Size screen, const char* job) {
        takeRequests = false;
        localServerAddress = "127.0.0.1:" + std::to_string(server.port());
        PracticePhone::plugIn();
        startClient(platform);
        View::resize(screen);
        for (const char* button : {"btn_enter", "btn_role2", job, "btn_create"}) {
            Player::until(button, [button] { return bool(shown(button)); });
            tap(button);
        }
        Player::until("the game", [] { return MAIN_IS_IN_GAME; });
        // Listens from here on; a system opened before the character is in the game does not get
        // into announced_.
        net().addEventListener(EVENT_SYSTEM_OPEN, [this](const Value& event) { announced_.insert(event["data"]["id"].str()); });
    }

    // As somebody who is in no hurry. Answers the minutes at which the levels came.
    std::vector<double> playFor(double minutes) {
        server.hurry(false);
        std::vector<double> risen;
        const double start = Clock::now();
        auto minute = [start] { return (Clock::now() - start) / 60000; };
        int level = net().mLevel;
        double newsAt = 0;
        // The task starts out empty, so the first main task seen counts as a change too and has to
        // show up within the limit. A task still open when the minutes are over is not measured.
        for (Value task; minute() < minutes;) {
            step(kLookSeconds);
            look();
            if (const Value now = TaskControl::getMainTaskId(); now != task) {
                // Asked of the old task, because the time since newsAt was spent on that one and
                // not on the one just seen.
                const bool wasBoss = GameConfigManager::isBoss(GameConfigManager::getTask(task)["conditionsPar"][1]);
                EXPECT_LT(minute() - newsAt, wasBoss ? kMinutesOfABoss : kMinutesOfOneTask) << task.str() << " at level " << level;
                newsAt = minute();
                task = now;
            }
            EXPECT_LE(net().mLevel, level + 1) << "one at a time";
            // One entry for each look that found a higher level. As levels have to come singly,
            // entry 0 is the first rise, entry 1 the second.
            if (net().mLevel > level) risen.push_back(minute());
            level = net().mLevel;
        }
        return risen;
    }

    void playMainTasks() {
        playFor(kMinutesOfLessons);
        server.hurry();
        // Runs once, over the tasks accepted at this moment: for each whose condition is f_DownLv
        // the server raises the player by what the task's parameter says.
        server.run(R"([["for", "task in pre.accepttasklist", [["if", "GameTasks[task.id].conditions == 'f_DownLv'",
                        [["do", "rise in a hurry", "${GameTasks[task.id].conditionsPar[1]}"]]]]]])");
        // Ends when no main task is left. The id is kept for the whole wait, so isDone asks about
        // this task even after the next one has been given.
        while (Value task = TaskControl::getMainTaskId()) {
            auto isDone = [&] {
                step(kLookSeconds);
                look();
                return TaskControl::hasFinishTask(task);
            };
            Player::until("the end of " + task.str(), isDone, kPatienceSeconds);
            // Gives the next main task time to arrive; an empty id at the top of the loop would
            // end the play early.
            step(kLookSeconds);
        }
    }

    // Who reaches for one as a fight begins, which folds the others away, finds it where it was.
    static void expectIconsStay() {
        const auto placesWhen = [](bool unfolded) {
            net().dispatchEvent(EVENT_SHOW_TOPBTN, {{"show", unfolded}});
            std::map<std::string, Vec2> places;
            for (const Node& icon : LayerManager::getPanelByName("minitop")->widget.children())
                if (icon.visible() && icon.fields()["data"]) places[std::string(icon.name())] = icon.position();
            return places;
        };
        const std::map<std::string, Vec2> unfolded = placesWhen(true), folded = placesWhen(false);
        EXPECT_GE(folded.size(), 4u);
        // An icon that is there only when folded makes at() throw, so the folded icons have to be
        // a part of the unfolded ones.
        for (const auto& [name, place] : folded) EXPECT_TRUE(unfolded.at(name) == place) << name;
    }

    void expectGrownUp() const {
        EXPECT_TRUE(TaskControl::hasFinishTask("T10101709"));
        for (const char* system : {"so_1016", "so_201", "so_1027", "so_403", "so_1014", "so_1017", "so_1018", "so_1022", "so_202",
                                   "so_2002", "so_1041", "so_1021", "so_1033", "so_1015", "so_1049", "so_1019"})
            EXPECT_TRUE(announced_.contains(system)) << system << " was not announced";
        // followed_ holds only pointers that were tapped, so a lesson whose arrow was shown but
        // passed over fails here.
        for (const char* lesson : {"talkArrow1", "strengthenArrow1", "petInnerArrow2", "downlv1"})
            EXPECT_TRUE(followed_.contains(lesson)) << "the guide did not lead to " << lesson;
        EXPECT_TRUE(FunManager::getOpenByDataId("so_211")["isOpen"]);
        EXPECT_FALSE(FunManager::getOpenByDataId("so_208")["isOpen"]) << "one first recharge at a time";
        EXPECT_GT(net().mMoney, 1500000) << "what the tasks have promised";
        EXPECT_TRUE(net().getQuickIndexById("I2100001"));
        int skills = 0;
        for (const auto& [slot, entry] : net().quickBarList.fields()) skills += net().getSkill(entry["id"])["model"]["maxLv"].i() > 1;
        EXPECT_EQ(skills, 5);
        EXPECT_GT(net().hero["lv"].i(), 1);
    }

private:
    void look() {
        expectPopUpsApart();
        // The first attempt that taps ends the chain, so the order is one of importance: a
        // question before a pointer, a pointer before an offer, and a window is closed only when
        // nothing else was left to tap.
        bool acted = answer() || followPointer() || takeOffer() || leaveWindow();
        bool busy = acted || MainRole::_autoFight || MainRole::isCollecting || MainRole::getState() != Const::STATE_IDLE;
        rested_ = busy ? 0 : rested_ + 1;
        // Three looks at rest, about 2.1 seconds, send the player back to the task. A new or
        // stalled task does not wait for that and may interrupt a fight, but not on a look that
        // has tapped already.
        if (rested_ >= kLooksAtRest || (!acted && (isNewTask() || hasStrayed()))) turnToTask();
    }

    // The fight by itself also takes others than those whom the task asks for.
    bool hasStrayed() {
        constexpr double kPatience = 15000;        // ms
        const std::string progress = TaskControl::getMainTaskId().str() + toJson(TaskControl::getMainTask()["count"]);
        // exchange() stores the new text and hands back the old one; a difference restarts the 15
        // seconds. The id is part of the text, so a new task counts as progress too.
        if (std::exchange(progress_, progress) != progress) progressAt_ = Clock::now();
        return Clock::now() - progressAt_ > kPatience;
    }

    // begun_ changes only when turnToTask() has found a card, so a task stays new until its card
    // has been tapped.
    bool isNewTask() const { return TaskControl::getMainTaskId() != begun_; }

    void press(Node node, const std::string& what) {
        // The picture comes first, as the tap may change the screen. If the third picture is taken
        // at level 12 for the offer "way", it is named 003-lv12-way.png.
        if (const char* folder = std::getenv("NEWCOMER_PICTURES"))
            picture(formatText("%s/%03d-lv%d-%s.png", {folder, ++pictures_, net().mLevel, what}));
        Input::tap(node.worldBox().centre());
    }

    bool pressIn(const std::string& panel, const char* button) {
        Node node = widgetOf(panel).find(button);
        if (!node.shown()) return false;
        press(node, panel);
        return true;
    }

    bool answer() {
        return pressIn("Panel_relive", "btn_huicheng") || pressIn("Panel_prompt", "btn_ok") || pressIn("Panel_welcome", "btn_go") ||
               pressIn("Panel_skill_open", "Panel_1") || pressIn("Panel_hero_get", "btn_ok");
    }

    bool takeOffer() {
        // With a window open, its own button is the only offer taken; the others wait until it is
        // closed.
        if (isWindowOpen()) return pressIn("Panel_maintask", "btn_go");
        if (pressIn("Panel_hight_equip", "btn_wear") || pressIn("Panel_new_item", "btn_use")) return true;
        const Node way = shown("btn_way", 1);      // to the next level
        if (way) press(way, "way");
        return bool(way);
    }

    bool followPointer() {
        for (const Value& row : GameConfigManager::gameGuideArrow.rows().items()) {
            Node pointer(LayerManager::callPanel("Panel_guide", "getArrowById", row["id"]));
            if (!pointer.shown()) continue;
            std::string id = row["id"].str();
            Node target(pointer.fields()["target"]);
            EXPECT_TRUE(target.shown() && isOnScreen(target.worldBox())) << id << " points at what cannot be seen";
            // While a window is open, a pointer that belongs to a panel of level 0 is passed over;
            // its turn comes once the window is gone.
            if (!target.shown() || (isWindowOpen() && LayerManager::getPanelLv(row["panel"].str()) == 0)) continue;
            press(target, id);
            // A pointer still there right after the tap counts as a miss. One miss is let pass,
            // the second in a row fails, even when the two belong to different pointers.
            missed_ = pointer ? missed_ + 1 : 0;
            EXPECT_LT(missed_, 2) << "the tap did not reach what " << id << " points at";
            followed_.insert(id);
            return true;
        }
        return false;
    }

    static bool isWindowOpen() { return LayerManager::hasOpenedAndVisiblePanels(2) || LayerManager::hasOpenedAndVisiblePanels(3); }

    bool leaveWindow() {
        if (!isWindowOpen() || !shown("btn_close")) return false;
        press(shown("btn_close"), "close");
        return true;
    }

    void turnToTask() {
        Node card = shown("panel_task");
        if (!card) card = Node(LayerManager::callPanel("minitask", "getGuideTarget", List{Const::TASK_MAINLINE}));
        // Without a card nothing is noted down, so the next look can try again at once.
        if (!card.shown()) return;
        begun_ = TaskControl::getMainTaskId();
        rested_ = 0;
        progressAt_ = Clock::now();
        press(card, begun_.str());
    }

    // What comes up unasked must not cover its like.
    void expectPopUpsApart() {
        constexpr const char* kPopUps[]{"Panel_hight_equip", "Panel_new_item", "Panel_goto_level",
                                        "Panel_task_quick",  "sys_open",       "Panel_up_tips"};
        for (const char* one : kPopUps)
            for (const char* other : kPopUps) {
                // Comparing the names lets each pair through once and no name with itself: six
                // names make fifteen pairs.
                if (std::string_view(one) >= other || !widgetOf(one) || !widgetOf(other)) continue;
                EXPECT_FALSE(overlap(widgetOf(one).worldBox(), widgetOf(other).worldBox()))
                    << one << " and " << other << " at level " << net().mLevel;
            }
    }

    std::set<std::string> announced_, followed_;
    Value begun_;
    std::string progress_;                         // of the main task, and when it was made
    double progressAt_ = 0;                        // ms
    int rested_ = 0, pictures_ = 0;
    int missed_ = 0;                               // taps in a row: one may come just as a window opens
};

}  // namespace

TEST_F(Newcomer, OnAPhone) {
    begin("android", {1334, 750}, "btn_job1");
    playMainTasks();
    expectGrownUp();
}

TEST_F(Newcomer, InPcClientMode) {
    begin("windows1", {1700, 955}, "btn_job2");
    playMainTasks();
    expectGrownUp();
}

TEST_F(Newcomer, GrowsByALevelAMinute) {
    begin("windows1", {1280, 720}, "btn_job0");
    const char* wanted = std::getenv("NEWCOMER_MINUTES");
    const double minutes = wanted ? std::atof(wanted) : 15;
    // The pill has to be there before it can be taken away; kept, it could add a level that
    // playing did not earn.
    Player::until("the free level", [] { return net().getItemCountById({}, "I7000001") > 0; });
    server.run(R"([["take", "${items[id='I7000001'].realId}"]])");       // which he may have whenever he likes
    const std::vector<double> risen = playFor(minutes);
    if (wanted)
        for (size_t at = 0; at < risen.size(); ++at) std::printf("level %zu after %.1f minutes\n", at + 2, risen[at]);
    // With 15 minutes, 10 to 20 rises pass.
    EXPECT_NEAR(static_cast<double>(risen.size()), minutes, minutes / 3);
    constexpr size_t kWithSystems[]{2, 3, 4, 6, 8, 10, 11, 12};             // levels that open one
    expectIconsStay();
    // Level n was reached at risen[n - 2], so levels 4 and 6 compare entries 2 and 4. The loop
    // ends at the first level not reached, which keeps the index in range.
    for (size_t at = 1; at < std::size(kWithSystems) && kWithSystems[at] - 2 < risen.size(); ++at)
        EXPECT_GT(risen[kWithSystems[at] - 2] - risen[kWithSystems[at - 1] - 2], 0.8) << "level " << kWithSystems[at];
}

TEST_F(Newcomer, EachPillIsALevel) {
    begin("android", {1334, 750}, "btn_job1");
    server.hurry(false);
    const int level = net().mLevel;
    server.run(R"([["give", "I7000001,9"]])");
    server.run(R"([["set", "growth.openedAt", "${now}"]])");               // a system has just opened
    for (int count : {1, 1, 1, 1, 1, 5}) {
        server.run(R"([["do", "use", {"realId": "${items[id='I7000001'].realId}", "count": %s}]])", {count});
        // The server has to show a rise after each use, while the client has the 90 seconds below
        // to show all ten levels.
        EXPECT_GT(server.state()["player"]["lv"].i(), level) << "he sees what he has used it for";
    }
    Player::pass(90);
    EXPECT_GE(net().mLevel, level + 10);
}
