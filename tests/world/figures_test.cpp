// What hangs on figures, and the map that they stand on.
#include "in_world.h"

#include "app/const/GlobalDef.h"
#include "app/world/GameEvent.h"
#include "engine/view.h"
#include "native/art/creature.h"

using namespace Const;

namespace {
// Looks at what is drawn around figures: companions, flashes, blows, names, and the people of a
// map. Most tests bring figures into sight through the server's messages, let time pass with step,
// and then measure nodes on the screen, since places and names settle over several frames. Two
// names count as readable if their boxes overlap by no more than 3 in the smaller direction, or if
// one of them has faded out.
class Figures : public InWorld {};
}

TEST_F(Figures, CompanionsFollowTheFacing) {
    Avatar me = CCGhostManager::getMainAvatar();
    net().setPlayerValue(attr_shenshou_res, 1);
    // The value alone does not bring the beast; this call builds its node, and further down
    // removes it.
    net().updateShenShouEffectShou(net().mainGhost);
    Node beast = me.getSprite2().child("sh_effect");
    struct Case { int facing; Vec2 place; float side; int order; };
    // The beast changes sides with the facing: scale -1 mirrors it, order -1 puts it behind its
    // master and 5 in front.
    const Case cases[]{
        {4, {-93, 180}, 1, -1},
        {5, {200, 157}, -1, -1},
        {0, {-100, 130}, 1, 5},
    };
    for (const auto& one : cases) {
        me.handleNotifyTurn(one.facing);
        // The turn is followed by an action, as in the game, before the place is read.
        GameEvent::do_action(net().mId, STATE_IDLE, GHOST_THIS);
        step(0.3);
        EXPECT_EQ(beast.position(), one.place) << one.facing;
        EXPECT_EQ(beast.scale().x, one.side);
        EXPECT_EQ(beast.z(), one.order);
    }
    float farthest = 0;
    for (int i = 0; i < 60; ++i) {
        step(0.1);
        // Measured from x = -100, the place for facing 0, which the last case above left it at.
        // Sixty steps of 0.1 give it six seconds to hop.
        farthest = std::max(farthest, std::fabs(beast.x() + 100));
    }
    EXPECT_GT(farthest, 60) << "it hops to and fro while its master rests";
    // The third entry of the map's rule hides these beasts, and the next update has to take the
    // node away.
    net().mapShieldRule = List{0, 0, 1};
    net().updateShenShouEffectShou(net().mainGhost);
    EXPECT_FALSE(me.getSprite2().child("sh_effect"));
}

TEST_F(Figures, ElementWingsFlashAtRest) {
    Node sprite = CCGhostManager::getMainAvatar().getSprite();
    auto flashes = [&] {
        int count = 0;
        // Counted by hand because several children may bear the same name, and a second flash
        // would otherwise go unseen.
        for (Node child : sprite.children()) count += child.name() == "skill";
        return count;
    };
    auto act = [](std::initializer_list<int> states) {
        for (int state : states) GameEvent::do_action(net().mId, state, GHOST_THIS);
    };
    net().setPlayerValue(ys_wing_canplay, false);
    net().setPlayerValue(ys_wing_effect, 409001);
    act({STATE_IDLE, STATE_IDLE});
    EXPECT_EQ(flashes(), 0) << "without a wing there is nothing to see";
    net().setPlayerValue(net_wing, 1);
    // A run between two rests: they do not add up to a flash.
    act({STATE_IDLE, STATE_RUN, STATE_IDLE});
    EXPECT_EQ(flashes(), 0);
    act({STATE_IDLE, STATE_IDLE, STATE_IDLE});
    // Three more rests without a break give exactly one flash, not one for each rest.
    EXPECT_EQ(flashes(), 1);
}

TEST_F(Figures, WhoIsStruckGivesWayAndComesBack) {
    seeMonster("wolf", "Mo3020301");
    step(0.1);
    const Avatar wolf = CCGhostManager::getPixesAvatarByID("wolf");
    wolf.setShowHide(true);
    const Vec2 place = wolf.getSprite2().position();
    // At rest means both the exact place and the plain colour, as a blow changes the look for a
    // moment.
    auto stands = [&] { return wolf.getSprite2().position() == place && wolf.getDressSprite(0).color() == Color(); };
    // A positive amount is healing and must not move the figure.
    wolf.showBloodBar(5);
    step(0.2);
    EXPECT_TRUE(stands()) << "it was healed";
    wolf.showBloodBar(-5);
    step(0.2);
    EXPECT_FALSE(stands());
    // The second blow falls while the first still shows. The figure must return to its first
    // place, and not to the one where the second blow met it.
    wolf.showBloodBar(-5);
    step(0.5);
    EXPECT_TRUE(stands());
}

TEST(Creatures, LookAsTheirOwnNamesSayWhateverTheirOwnerOrRank) {
    EXPECT_EQ(art::creatureNamed("白虎(小花)", 0), art::Creature::Cat);
    // The owner's name in brackets contains a wolf, the pet's own a panda; only the part before
    // the brackets counts.
    EXPECT_EQ(art::creatureNamed("熊猫(狼王)", 0), art::Creature::Panda);
    EXPECT_EQ(art::creatureNamed("[魔将]\n蓬莱丹仙[310级]", 0), art::Creature::Person);
    EXPECT_EQ(art::coatNamed("二哈(白雪)"), art::coatNamed("荒原野狼"));
    EXPECT_NE(art::coatNamed("白虎"), art::coatNamed("灭天虎"));
    EXPECT_EQ(art::tintNamed("凤凰(小花)"), art::tintNamed("凤凰")) << "it has one body on the map, another in the window";
    // The rank above, the bracketed addition and the level are all left out of the comparison.
    EXPECT_EQ(art::tintNamed("[首领]\n上古魂主（个人）[650级]"), art::tintNamed("上古魂主"));
}

TEST_F(Figures, MapsAreFurnishedOnce) {
    std::vector<std::string> from;
    // Keeps the map that each entry came from, in order, for the comparison at the end.
    net().addEventListener(EVENT_MAP_ENTER, [&](const Value& event) { from.push_back(event["lastMapId"].str()); });
    auto enter = [&](const char* map) {
        push(S_158_SwitchMapResp, {{"mapId", map}, {"x", 40}, {"y", 46}});
        // Counts the people after each entry; a number that grows would mean that a map was
        // furnished twice.
        return NetCC::getNearGhost(GHOST_NPC).size();
    };
    size_t people = enter("m10101");
    EXPECT_GT(people, 10u);
    net().mapShieldRule = List{1};                 // as long as the player stays
    // Entering the same map again keeps its rule and does not double its people; the change to
    // another map below drops the rule.
    EXPECT_EQ(enter("m10101"), people);
    EXPECT_TRUE(net().mapShieldTitle());
    enter("m30204");
    EXPECT_FALSE(net().mapShieldTitle());
    EXPECT_EQ(enter("m10101"), people);
    // The second entry names the map itself as the last one, since the player came from there.
    EXPECT_EQ(from, (std::vector<std::string>{"m30204", "m10101", "m10101", "m30204"}));

    net().need_play_turnmap = true;
    // A refusal has no map in it: the player stays, and the waiting for the turn of the map must
    // end too.
    push(S_158_SwitchMapResp);                     // refused
    EXPECT_EQ(net().mCurMapId, "m10101");
    EXPECT_FALSE(net().need_play_turnmap);
}

TEST_F(Figures, NamesOfThoseWhoStandTogetherCanBeRead) {
    // On the player's own tile, with b on the next one, so that all three names would cover each
    // other if nothing moved them.
    seePlayer("a", {{"currentX", 20}});
    seePlayer("b", {{"currentX", 21}, {"currentY", 20}});
    step(1);
    const std::string names[]{net().mId, "a", "b"};
    for (const std::string& one : names)
        for (const std::string& other : names) {
            if (one == other) continue;
            const Rect both = lineOf(one, "mNameLabel").worldBox().cut(lineOf(other, "mNameLabel").worldBox());
            EXPECT_LE(std::min(both.w, both.h), 3) << one << " and " << other;
        }
}

// The message for pets that share an owner, a tile and a name, which makes their plates collide as
// badly as possible.
static Value petsOf(const Value& owner, std::initializer_list<const char*> ids) {
    List pets;
    for (const char* id : ids)
        pets.push(
            {{"id", id}, {"resId", 1}, {"lv", 1}, {"chrId", owner}, {"name", "yy_s7.甲"}, {"currentX", 20}, {"currentY", 20}, {"mabiRate", 1}});
    return {{"chrList", pets}};
}

TEST_F(Figures, PetsNamesCrossNothingWhileTheyRunAndRestInAFight) {
    push(S_4005_InitEyeHero, petsOf(net().mId, {"p1", "p2"}));
    seeMonster("wolf", "Mo3020301", {{"currentX", 14}, {"currentY", 20}});
    int seen = 0;
    // Looks every 0.05 seconds, about 60 times in 3 seconds, and returns how often at least one of
    // the two names was seen.
    const auto look = [&](double seconds) {
        seen = 0;
        for (double passed = 0; passed < seconds; passed += 0.05) {
            step(0.05);
            const auto isSeen = [](const char* id) { return plateOf(id).parent().opacity() > 0; };
            seen += isSeen("p1") || isSeen("p2");
            const Rect both = lineOf("p1", "mNameLabel").worldBox().cut(lineOf("p2", "mNameLabel").worldBox());
            EXPECT_TRUE(!isSeen("p1") || !isSeen("p2") || std::min(both.w, both.h) <= 3);
        }
        return seen;
    };
    MainRole::startAutoMoveToMap({.mapId = "m30204", .x = 26, .y = 24, .flag = move_to_pos});
    // The result is dropped on purpose: while they run, the names may fade as long as they do not
    // cross.
    look(3);
    // Fading is no way out for good: in more than 40 of some 60 looks a name must be there.
    EXPECT_GT(look(3), 40);
}

TEST_F(Figures, ATouchMeansWhoStandsBehindTheOwnPet) {
    push(S_4005_InitEyeHero, petsOf(net().mId, {"own"}));
    seeMonster("wolf", "Mo3020301", {{"currentX", 20}, {"currentY", 20}});
    const Vec2 body{35, 10};
    // The point lies on the pet's own body, turned into a place on the screen. The wolf stands on
    // the same tile, and the touch has to pass through the pet to it.
    EXPECT_EQ(CCGhostManager::ghostAt(CCGhostManager::getPixesAvatarByID("own").getSprite().toWorld(body)), "wolf");
}

TEST_F(Figures, TheNameOfWhomOneFightsIsNeverCovered) {
    push(S_4005_InitEyeHero, petsOf(net().mId, {"p1", "p2", "p3", "p4"}));
    seePlayer("a", {{"currentX", 20}});
    seeMonster("boss", "Mb3020401", {{"currentX", 20}, {"currentY", 20}});
    step(1);
    const Rect name = lineOf("boss", "mNameLabel").worldBox();
    // The boss's plate has not been shifted at all, so it is the others that must give way.
    EXPECT_EQ(plateOf("boss").parent().position(), Vec2{}) << "it stays over him";
    const std::string others[]{net().mId, "a", "p1", "p2", "p3", "p4"};
    for (const std::string& id : others) {
        // Each plate has to exist first, or there would be no name to compare.
        ASSERT_TRUE(plateOf(id)) << id;
        const Rect both = lineOf(id, "mNameLabel").worldBox().cut(name);
        EXPECT_TRUE(std::min(both.w, both.h) <= 3 || plateOf(id).parent().opacity() == 0) << id;
    }
}

TEST_F(Figures, ABossCloseByComesOutFromUnderTheControls) {
    auto placeOf = [](const std::string& id) { return CCGhostManager::getPixesAvatarByID(id).getSprite().toWorld({}).x; };
    // Six tiles to the right of the player, who stands at 20.
    seeMonster("boss", "Mb3020401", {{"currentX", 26}, {"currentY", 20}});
    step();
    const float before = placeOf("boss");
    step(2);
    // Boss and player keep their tiles, so the view itself has to slide; the next line limits that
    // to a fifth of the screen's width.
    EXPECT_LT(placeOf("boss"), before - 50);
    EXPECT_GT(placeOf(net().mId), View::centre().x - View::visible().w * 0.2f) << "the player stays in the middle";
}
