/*
 * Plays the map world without a window on a clock that moves only when told: walking, being
 * pushed, map changes, choosing targets and drawing. Each frame runs NetCC::update, and the world
 * answers through numbered events that the fixture collects in arrivals, ended and left. The world
 * is shared by the tests, so it is set up anew before each one and emptied after it. The last test
 * searches ways on a large random map without the world.
 */
#include <gtest/gtest.h>

#include "core/clock.h"
#include "core/random.h"
#include "engine/view.h"
#include "native/events.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;

// Holds the player's own figure at tile (40, 30) of the village map and the lists that the event
// handlers fill. Positions in the tests are counted from that tile unless the map was changed.
class WorldTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::setManual(1000, 1800000000);
        View::open({.window = false, .design = {560, 400}, .pixels = {560, 400}});
        // Handlers from elsewhere are removed first, so that a frame updates the world once and
        // does nothing else.
        View::clearFrameHandlers();
        View::onFrame(NetCC::update);
        NetCC::initClient();
        NativeEvents::bind(22, [this](int x, int y, int flag) { arrivals.push_back({x, y, flag}); });
        NativeEvents::bind(28, [this](int state) { ended.push_back(state); });
        // The name is read from the record inside the handler, which shows that the values still
        // exist when a leaving figure is told.
        NativeEvents::bind(30, [this](const std::string& id, int, const Value& record) {
            left.push_back(id + CCNetGhost(record).NetAttr(net_name).str());
        });
        // The player's record is added before the map change, which puts it on the start tile in
        // place of (10, 10).
        NetCC::addMainGhost(record(GHOST_THIS, "me", 10, 10), "me");
        NetCC::changeMap("m1", "", "village", 40, 30, DIR_DOWN);
        me = CCGhostManager::getMainAvatar();
    }
    void TearDown() override {
        // The step handler may refer to locals of a finished test, so it is taken off before the
        // world is cleared.
        NetCC::onOwnStep(nullptr);
        NetCC::initClient();
        View::close();
        Clock::setReal();
    }
    // Moves the clock and the world in frames of 0.02 seconds. The small tolerance keeps a
    // rounding error in the sum from adding a frame: run(0.1) makes five.
    void run(double seconds) {
        for (double past = 0; past < seconds - 1e-9; past += 0.02) {
            Clock::step(0.02);
            View::frame(false);
        }
    }
    static CCNetGhost record(int kind, const std::string& id, int x, int y) {
        CCNetGhost ghost = CCNetGhost::create();
        ghost.setNetValue(net_type, kind);
        ghost.setNetValue(net_id, id);
        ghost.setNetValue(net_name, "名" + id);
        ghost.setNetValue(net_x, x);
        ghost.setNetValue(net_y, y);
        ghost.setNetValue(net_speed, 1);
        return ghost;
    }
    // Adding an id that is already there updates its figure instead of making a second one.
    static void add(int kind, const std::string& id, int x, int y) { NetCC::addNetGhost(record(kind, id, x, y), id); }
    Tile tile() const { return {me.NetAttr(net_x).i(), me.NetAttr(net_y).i()}; }

    NativeEvents::Apart apart;
    struct Arrival { int x, y, flag; bool operator==(const Arrival&) const = default; };
    std::vector<Arrival> arrivals;
    std::vector<int> ended;
    std::vector<std::string> left;
    Avatar me;
};

TEST_F(WorldTest, WalksAroundWhatBlocksAndArrivesOnce) {
    WorldMap& map = *NetCC::getMap();
    std::vector<NetCC::Step> steps;
    NetCC::onOwnStep([&](const NetCC::Step& step) { steps.push_back(step); });
    me.startAutoMoveToPos(12, 20, touch_to_pos);   // beyond the river
    run(0.1);
    EXPECT_EQ(me.PAttr(avatar_state), STATE_RUN);
    // Read right after the start, when no step is used up yet: the number of steps reported below
    // must equal it.
    int length = AstarPath::getLeftStepNum();
    // Allows 0.3075 seconds for a step and a little more for the end; 40 steps would get 12.4
    // seconds.
    run(length * 0.3075 + 0.1);

    EXPECT_EQ(arrivals, (std::vector<Arrival>{{12, 20, touch_to_pos}}));
    EXPECT_EQ(tile(), (Tile{12, 20}));
    EXPECT_EQ(map.pixesPosToLogicPos(me.getSprite().position()), (Tile{12, 20}));
    ASSERT_EQ(steps.size(), static_cast<size_t>(length));
    // For a step from (10, 10) to (11, 11) both (10, 11) and (11, 10) must be free too. For a
    // straight step these checks fall on its own two tiles.
    for (const NetCC::Step& step : steps) {
        EXPECT_FALSE(map.getLogicBlock(step.to.x, step.to.y));
        EXPECT_FALSE(map.getLogicBlock(step.from.x, step.to.y)) << "a corner was cut";
        EXPECT_FALSE(map.getLogicBlock(step.to.x, step.from.y)) << "a corner was cut";
    }
    ended.clear();
    run(2);
    EXPECT_GE(ended.size(), 3u);                   // each idle action tells its end
    EXPECT_EQ(ended.front(), STATE_IDLE);
}

TEST_F(WorldTest, TargetsThatCannotBeReached) {
    ASSERT_TRUE(NetCC::getMap()->getLogicBlock(33, 42));           // a house
    me.startAutoMoveToPos(33, 42);
    run(5);
    EXPECT_EQ(arrivals, (std::vector<Arrival>{{33, 42, 0}}));      // as asked for, from as near as a way leads
    EXPECT_EQ(tile(), (Tile{33, 43}));
    // The figure already stands on this tile, so the arrival is told within a single frame.
    me.startAutoMoveToPos(33, 43);
    run(0.02);
    EXPECT_EQ(arrivals.size(), 2u);                // already there

    NetCC::changeMap("m1", "", "village", 40, 30, DIR_DOWN);
    NetCC::getMap()->setAreaBlock(1, 1);           // the whole square closes, with the figure in it
    // No way can even begin, yet the order still ends in one arrival, so whoever waits for it is
    // not left hanging.
    me.startAutoMoveToPos(40, 50);
    run(1);
    EXPECT_EQ(arrivals.size(), 3u);
    NetCC::getMap()->setAreaBlock(1, 0);
    EXPECT_FALSE(NetCC::getMap()->getLogicBlock(40, 30));
}

TEST_F(WorldTest, StopsGoOnOnlyWhenTheWayWasKept) {
    me.startAutoMoveToPos(50, 32);
    run(0.5);
    // This attribute is changed by adding, so the +1 has to be matched by the -1 below before the
    // figure can walk again.
    me.addPAttr(avatar_disable_move, 1);           // stunned on the way
    me.handleNotifyStop(DIR_RIGHT, 0, 0);
    run(2);
    Tile held = tile();
    EXPECT_EQ(me.PAttr(avatar_state), STATE_IDLE);
    me.addPAttr(avatar_disable_move, -1);
    run(1.5);
    EXPECT_GT(tile().x, held.x);
    // This drops the kept way for good: no arrival is told, though there is time to get there.
    me.clearAutoMove();
    run(5);
    EXPECT_TRUE(arrivals.empty());

    Tile before = tile();
    // The target is five tiles away, but only one action of two tiles is run, and it ends without
    // an arrival.
    me.autoMoveOneStep(before.x - 5, before.y);
    run(3);
    EXPECT_EQ(tile(), (Tile{before.x - 2, before.y}));             // one running action
    EXPECT_TRUE(arrivals.empty());

    ended.clear();
    // The figure looks left after the last move. The skill turns it towards its target at once,
    // before any frame has run.
    me.handleNotifyUseSkill(STATE_ATTACK, before.x + 9, before.y, 400);
    EXPECT_EQ(me.NetAttr(net_dir).i(), DIR_RIGHT);
    run(0.5);
    EXPECT_EQ(ended.front(), STATE_ATTACK);
}

TEST_F(WorldTest, OthersDoNotGoOnWithAWayThatTheServerHasReplaced) {
    // Avatar is a handle: the copies passed to these functions act on the same figure. They
    // capture nothing, which lets Case hold them as plain function pointers.
    auto queued = [](Avatar wolf) { wolf.addWalkPath(DIR_RIGHT, 4); };
    auto sent = [](Avatar wolf) { wolf.startAutoMoveToPos(42, 44, walk_to_pos); };
    auto thrown = [](Avatar wolf) { wolf.handleNotifyHitBack(38, 46, STATE_IDLE, 320); };
    auto leaps = [](Avatar wolf) { wolf.handleNotifyUseSkill(STATE_RUN, 38, 46, 200); };
    auto placed = [](Avatar wolf) { wolf.getNetGhost().setNetValue(net_y, 46); };
    auto called = [](Avatar wolf) { wolf.startAutoMoveToPos(38, 46); };
    struct Case { const char* what; void (*first)(Avatar); void (*then)(Avatar); };
    const Case cases[]{
        {"thrown off its path", queued, thrown}, {"put elsewhere", queued, placed}, {"called off its path", queued, called},
        {"thrown on the way", sent, thrown},     {"leaps on the way", sent, leaps},
    };
    // Each first order would lead from (38, 44) to (42, 44), and each second one leads to (38,
    // 46). Steps left over from the first would show in a wrong x. The wolf is removed after each
    // round so the next starts without a way.
    for (const Case& one : cases) {
        add(GHOST_MONSTER, "wolf", 38, 44);
        const Avatar wolf = CCGhostManager::getPixesAvatarByID("wolf");
        one.first(wolf);
        run(0.1);
        one.then(wolf);
        run(2);
        EXPECT_EQ((Tile{wolf.PAttr(avatar_x), wolf.PAttr(avatar_y)}), (Tile{38, 46})) << one.what;
        NetCC::remNetGhostByID("wolf");
    }

    me.startAutoMoveToPos(44, 30);
    run(0.1);
    // The push only interrupts the player's way; it goes on from (39, 30) to the tile first asked
    // for.
    me.handleNotifyHitBack(39, 30, STATE_IDLE, 320);
    run(4);
    EXPECT_EQ(arrivals, (std::vector<Arrival>{{44, 30, 0}})) << "the player's own way is kept";
}

TEST_F(WorldTest, AnotherArtefactIsSeenAtOnce) {
    auto wear = [&](int artefact) {
        // Setting the value is not enough for the picture to change; handleFabaoChange reads it
        // and rebuilds the sprite.
        me.getNetGhost().setNetValue(net_fabao, artefact);
        me.handleFabaoChange();
        std::vector<std::string> pictures;
        for (const Node& shown : me.getFaBaoSprite().children()) pictures.push_back(shown.as<Image>().picture());
        return pictures;
    };
    const auto first = wear(1);
    const auto second = wear(2);
    // One picture means that the old one was taken away and not just covered.
    EXPECT_EQ(second.size(), 1u);
    EXPECT_NE(second, first);
    EXPECT_TRUE(wear(0).empty());
    EXPECT_EQ(wear(1), first);
}

TEST_F(WorldTest, MapChangesKeepTheOwnFigureAndTheFurniture) {
    add(GHOST_NPC, "npc", 41, 30);
    add(GHOST_MONSTER, "wolf", 42, 30);
    // Both handles are taken before the map change, to check what is left of a figure that is
    // gone: its values stay readable, its sprite does not.
    Avatar wolf = CCGhostManager::getPixesAvatarByID("wolf");
    CCNetGhost late = NetCC::getGhostByID("wolf");
    me.addEffect("buff", 470013, 100);

    NetCC::changeMap("m1", "", "village", 20, 29, DIR_LEFT);
    // The same map id keeps the npc but not the monster. With m2 the npc goes as well.
    EXPECT_EQ(NetCC::getNearGhost(0), (NetCC::Ids{"npc"}));
    EXPECT_EQ(left, (std::vector<std::string>{"wolf名wolf"}));     // told while its values could still be read
    EXPECT_EQ(late.NetAttr(net_x), 42);
    EXPECT_EQ(wolf.NetAttr(net_name), "名wolf");
    EXPECT_FALSE(wolf.getSprite());
    wolf.startAutoMoveToPos(1, 1);                 // orders to who has left do nothing

    NetCC::changeMap("m2", "", "valley", 5, 30, DIR_RIGHT);
    EXPECT_TRUE(NetCC::getNearGhost(0).empty());
    EXPECT_EQ(CCGhostManager::getMainAvatar(), me);
    EXPECT_TRUE(me.getSprite().has("buff"));
    EXPECT_EQ(tile(), (Tile{5, 30}));

    NetCC::changeMap("m3", "", "../no such map", 300, 12, DIR_UP); // open ground that holds the tile
    EXPECT_FALSE(NetCC::getMap()->getLogicBlock(300, 12));
}

TEST_F(WorldTest, EntitiesKeepTheirOrderAndTheirFigures) {
    std::vector<std::string> named;
    NativeEvents::bind("set_monster_name", [&](const std::string& id, Text label) { named.push_back(id + label.text()); });
    for (const char* id : {"c", "a", "b"}) add(GHOST_MONSTER, id, 43, 30);
    add(GHOST_PLAYER, "p", 40, 33);
    Avatar first = CCGhostManager::getPixesAvatarByID("c");
    // The second c lands at (45, 31), out of the reach of the area checks below, and its name is
    // told again.
    add(GHOST_MONSTER, "c", 45, 31);               // again: it moves, and stays the first
    EXPECT_EQ(named, (std::vector<std::string>{"c名c", "a名a", "b名b", "c名c"}));
    EXPECT_EQ(NetCC::getNearGhost(GHOST_MONSTER), (NetCC::Ids{"c", "a", "b"}));
    EXPECT_EQ(CCGhostManager::getPixesAvatarByID("c"), first);
    EXPECT_EQ(NetCC::getGhostsAroundPos(43, 30, GHOST_MONSTER, 1), (NetCC::Ids{"a", "b"}));
    // From (40, 30) to the right, a and b stand 3 tiles away and c stands 5, beyond the length of
    // 4.
    EXPECT_EQ(NetCC::getGhostsRectange(40, 30, 0, 4, 1, DIR_RIGHT), (NetCC::Ids{"a", "b"}));
    EXPECT_EQ(NetCC::getGhostsSectorRange(40, 30, 0, 5, 90, DIR_DOWN), (NetCC::Ids{"p"}));
    // The tile distance to a, b and p is 3 each; p wins because rows lie closer together on the
    // screen than columns.
    EXPECT_EQ(NetCC::getNearestGhost(0).NetAttr(net_id), "p");     // as the eye sees it: three short rows

    std::string chosen;
    NativeEvents::bind(15, [&](const std::string& id) { chosen = id; });
    CCGhostManager::selectSomeOne("a");
    EXPECT_EQ(chosen, "a");                        // before the call returns
    CCGhostManager::getPixesAvatarByID("a").handleNotifyDie(0);
    EXPECT_EQ(NetCC::getNearGhost(GHOST_MONSTER), (NetCC::Ids{"c", "b"}));
    // Both handlers refer to locals of this test, and TearDown clears the world after those are
    // gone, so empty handlers take their places.
    NativeEvents::bind(15, [] {});
    NativeEvents::bind("set_monster_name", [] {});
}

// Everything that the map can show, drawn without a single picture file.
TEST_F(WorldTest, DrawsWithoutArt) {
    scene::root().add(NetCC::view());
    // The index serves as the id: "1" is the player at (39, 31) and "5" the trap at (43, 31).
    int kinds[] = {GHOST_NPC, GHOST_PLAYER, GHOST_MONSTER, GHOST_ITEM, GHOST_HERO, GHOST_TRAP};
    for (int i = 0; i < 6; ++i) add(kinds[i], std::to_string(i), 38 + i, 31);
    CCGhostManager::getPixesTrapById("5").initEffectIds(1, 2, 3, 4);
    me.getNetGhost().setNetValue(net_wing, 2);
    NetCC::getMap()->addMapConn("m1", "竹谷", "", 42, 33, 1);
    CCGhostManager::castSkill("me", DIR_LEFT, 36, 30, 4, 402047, 0, 600);
    run(0.1);
    View::frame();
    EXPECT_TRUE(View::savePicture(testing::TempDir() + "world.png"));
    // A point inside the figure's own sprite, turned into world coordinates, must lead back to its
    // id.
    EXPECT_EQ(CCGhostManager::ghostAt(CCGhostManager::getPixesAvatarByID("1").getSprite().toWorld({35, 20})), "1");
    CCGhostManager::remAllSkill();
    scene::replaceRoot("next scene");              // the world outlives the scene that showed it
    EXPECT_TRUE(me.getSprite());
}

TEST(PathFinder, ReachesWhateverCanBeReachedOnALargeMap) {
    // The fixed seed gives the same map and the same pairs on each run, so a failure can be
    // repeated.
    seedRandom(7);
    constexpr int kSide = 400;
    std::vector<uint8_t> blocked(kSide * kSide);
    // About 34 of 100 tiles are blocked, so some targets cannot be reached and reachable has to
    // name another tile.
    for (uint8_t& tile : blocked) tile = randomInt(1, 100) <= 34;
    PathFinder paths;
    paths.setBlocks(kSide, kSide, blocked);
    for (int i = 0; i < 30; ++i) {
        Tile from{randomInt(0, kSide - 1), randomInt(0, kSide - 1)}, wanted{randomInt(0, kSide - 1), randomInt(0, kSide - 1)};
        if (paths.blocked(from)) continue;
        Tile goal = paths.reachable(from, wanted), at = from;
        std::vector<uint8_t> steps = paths.find(from, goal);
        // The steps are stored last first, so they are walked from the back. If the goal is the
        // start, the list is empty and the check still holds.
        for (auto step = steps.rbegin(); step != steps.rend(); ++step) {
            ASSERT_TRUE(paths.canStep(at, *step));
            at = at + kSteps[*step];
        }
        EXPECT_EQ(at, goal);
    }
}
