// The names of monsters, NPCs, drops and pets.
#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/colours.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/LangConst.h"
#include "app/const/system_ids.h"
#include "app/control/PickupHeroManager.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/effects.h"
#include "app/myutil/labels.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"
#include "app/world/HeadManager.h"
#include "engine/actions.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;

namespace HeadManager {

constexpr Color kPink{255, 26, 248};
// Serves twice: as the last text of the count-down, and for a day of opening on which nothing is
// left to count.
constexpr char kBossComes[] = "BOSS正在靠近···";
constexpr int kAnimated = 2;                       // "viewType" of a title

// A line of our own in a parent, made once.
static Text note(Node parent, const char* name, Vec2 place, Color color, const std::string& text = {}) {
    // Colour, place and text are used at the making alone; a label that is found comes back
    // unchanged. What varies must be set by the caller, as show_npc_label does with the state.
    Text label(parent.child(name).id());
    if (!label) {
        label = MyUtil::newUILabel(
            {.text = text,
             .fontSize = 16,
             .color = color,
             .anchor = Vec2{0.5f, 0.5f},
             .position = place,
             .mName = name,
             .outline = DEFAULT_OUTLINE_COLOR_C4B});
        parent.add(label, 1);
    }
    return label;
}

// NPCs -------------------------------------------------------------------------------------------------------------

namespace {
// The numbers in weekdays are compared with AppUtil::getWeek, while days is the same said in words
// for the plate. The two have to be changed together.
struct BossCaller { const char *npc, *system, *activity, *reward, *days; int weekdays[3]; };
constexpr BossCaller kBossCallers[] = {
    {"N8300301", SystemId::kHonourMap, "hd030", "必爆高阶荣誉装备", "周一、三、五开放", {1, 3, 5}},
    {"N8305301", SystemId::kAscensionMap, "hd031", "必爆高阶飞升装备", "周二、四、六开放", {2, 4, 6}},
};
}  // namespace

void show_npc_label(const Value& id) {
    auto caller = std::ranges::find_if(kBossCallers, [&](const BossCaller& one) { return id == one.npc; });
    Node plate = CCGhostManager::getPixesGhostByID(id).getNameSprite();
    if (caller == std::end(kBossCallers) || !plate) return;
    // The day of the server from which the map is open. With 0 or less nothing is put on the
    // plate.
    int opens = FunManager::getOpenByDataId(caller->system)["par"][1].i();
    int day = game::getSvrOpenDay();
    if (opens <= 0) return;
    double left = std::ceil(ActiveManager::getActiveLeftTime(caller->activity) / 1000);
    bool today = std::ranges::find(caller->weekdays, AppUtil::getWeek(net().getServerTimeSecond())) != std::end(caller->weekdays);

    note(plate, "desc_re", {0, 60}, kPink, caller->reward);
    Text state = note(plate, "active_time", {0, 35}, COLOR_RED);
    // Three things must come together: the server is old enough, the weekday is right and the
    // activity has time left.
    bool runs = day >= opens && today && left > 0;
    state.setColor(metTint(runs));
    if (runs) {
        MyUtil::showCountDown(state, left, [](double seconds) {
            return seconds > 0 ? formatText("关闭倒计时：%s", {AppUtil::formatTimer(seconds, AppUtil::kClock)}) : kBossComes;
        });
        return;
    }
    // A count-down from an earlier call would otherwise write over the text that is set next.
    MyUtil::stopCountDown(state);
    // The opening of the map is asked first, since weekdays mean nothing before it. On day 3 with
    // opening on day 10 the line says 7 days; after that it names the boss on the right weekdays
    // and lists the weekdays on the others.
    state.set(day < opens ? formatText("开放倒计时：%d天", {opens - day}) : today ? kBossComes : caller->days);
}

// The label is not needed: the lines go to the name sprite that is found by the id.
void set_npc_name(const Value& id, Text) { show_npc_label(id); }

// Monsters ---------------------------------------------------------------------------------------------------------

static Color nameColor(const CCNetGhost& monster) {
    // Below quality 3 the monster's own colour is not even looked up. From 3 on it is used if its
    // row has one, with the common boss colour as the fallback.
    if (monster.NetAttr(net_monster_quality).i() < 3) return COLOR_WHITE;
    Value own = GameConfigManager::getMonster(monster.NetAttr(net_template_id))["nameColor"];
    return own ? game::getColor4(static_cast<uint32_t>(own.i64())) : COLOR_BOSS_MONSTER;
}

// The name gives way to the time that the monster has left.
static void countDown(const CCNetGhost& monster, const Text& label) {
    // The time left arrives as a negative number: -90 means 90 seconds to go, and zero or more
    // means that there is nothing to count.
    double left = -monster.NetAttr(net_disapear_time).num();
    if (left <= 0) return;
    label.setColor(TAB_SELECTED_COLOR);
    // The mark stays on the label, so repeated calls do not start a second count-down. The colour
    // is set before this test, because set_monster_name has just painted the label in the
    // monster's own colour.
    if (label.fields()["countsDown"]) return;
    label.fields().set("countsDown", true);
    std::string text = LangConst[monster.NetAttr(net_name_pro)].str();
    // A monster without a text of its own shows the bare time.
    if (text.empty()) text = "%s";
    MyUtil::showCountDown(label, left, [text](double seconds) {
        return seconds > 0 ? formatText(text, {AppUtil::formatTimer(seconds, AppUtil::kClock)}) : "";
    });
}

static void showStamina(const CCNetGhost& monster, Node plate) {
    Value power = monster.NetAttr(net_power);
    // A badge that is already there is left alone, so repeated calls do not pile them up.
    if (power.num() <= 0 || !plate || plate.child("mTitileTiLi")) return;
    Image badge = Image::create("head_tili.png");
    if (!badge.loaded()) {
        badge.load("hud").setSize({42, 16});
        badge.add(Text::create("体", 13, Color::hex(0xFFDE78))).setPosition(11, 8);
    }
    plate.add(badge, 1, "mTitileTiLi").setAnchor({0, 1}).setPosition(-60, -20);
    // Anchored at its right edge, the number grows to the left and stays inside the badge's end.
    badge.add(MyUtil::newUILabel({.text = power.str(), .fontSize = 16, .anchor = Vec2{1, 0.5f}, .position = Vec2{38, 7}}));
}

void set_monster_name(const Value& id, Text label) {
    CCNetGhost monster = NetCC::getGhostByID(id);
    if (!monster || !label) return;
    Value kind = monster.NetAttr(net_template_id);
    // These notes stand before the test for quality, so these two monsters get them even without
    // one.
    if (kind == "cj9020101") note(label, "buff_desc", {40, 35}, kPink, "内城帮派成员增伤20%");
    if (kind == "cj9020102") note(label, "buff_desc", {40, 35}, kPink, "内城帮派成员免伤20%");
    if (!monster.NetAttr(net_monster_quality)) return;
    float line = label.fontSize() * 1.2f;          // a second one stands above the first
    // With a font of 16 a line counts as 19.2. A label 38.4 high is raised by (38.4 - 19.2) / 2 =
    // 9.6, which leaves its lower line where a single one would be; the maximum keeps a lower
    // label at 0.
    label.setAlign(Align::Centre).setColor(nameColor(monster)).setY(std::max(0.f, (label.height() - line) / 2));
    // This has to follow the colouring above, as the time left has a colour of its own that must
    // win.
    countDown(monster, label);
    if (Value title = monster.NetAttr(net_title); !title.str().empty()) {
        updateChenghao(id, label);
        bool animated = GameConfigManager::getGameTitleById(title)["viewType"] == kAnimated;
        // updateChenghao gives the sprite no position, so it is placed here: centred on the label
        // at its top edge, and 30 higher when it is animated.
        label.child("mTitileSpr").setPosition(label.width() / 2, label.height() + (animated ? 30.f : 0.f));
    }
    showStamina(monster, CCGhostManager::getPixesAvatarByID(id).getNameSprite());
}

// Drops ------------------------------------------------------------------------------------------------------------

static int lightOf(const CCNetGhost& drop) {
    constexpr int ColorEffects[] = {0, 470012, 470013, 470011, 470010, 470261, 470244, 470245, 470332};     // by "dropitemQ"
    // Index 0 and anything outside the table mean no light, so a quality that the table does not
    // know does no harm. On the two maps named below, only items of type 7 keep their light.
    int index = drop.NetAttr(net_ceffect).i();
    bool dimmed = (net().mCurMapId == "m81601" || net().mCurMapId == "m81602") && drop.NetAttr(net_itemtype) != 7;
    return index > 0 && index < static_cast<int>(std::size(ColorEffects)) && !dimmed ? ColorEffects[index] : 0;
}

static void labelWanted(const Avatar& avatar, const CCNetGhost& drop, const Text& label) {
    constexpr int kBehind = -101;
    int count = drop.NetAttr(net_show_count).i();
    std::string name = drop.NetAttr(net_name).str();
    // The number is added from two pieces on: three of a thing read "name(3)", a single one just
    // "name".
    label.set(count > 1 ? formatText("%s(%d)", {name, count}) : name);
    label.setZ(100).setAnchor({0.5f, 0}).setColor(color_quality_4b[drop.NetAttr(net_itemtype).i()]).setPosition(22, 42);
    // The old backing goes first, so that repeated calls leave one and not several. The new one is
    // measured after the text is set, as it takes its width from it.
    label.removeChild("plate");                    // the darker qualities would be lost in the grass
    label.add(Image::create("hud"), kBehind, "plate")
        .setSize({label.width() + 12, label.height()})
        .setPosition(label.width() / 2, label.height() / 2);
    if (int light = lightOf(drop)) avatar.addEffect("colorGuangZhu", light, -10, 20, 10);
}

void set_item_name(const Value& id, Text label) {
    Avatar avatar = CCGhostManager::getPixesGhostByID(id);
    CCNetGhost drop = avatar.getNetGhost();
    Node sprite = avatar.getSprite();
    if (!drop || !sprite) return;
    if (!label) label = Text(sprite.child("mNameLabel").id());
    // A drop at y 200 gets 800 and one at y 50 gets 950, so the one further down is drawn later.
    sprite.setZ(1000 - static_cast<int>(sprite.y()));              // lower ones cover higher ones
    if (drop.NetAttr(net_state).num() > 0) {
        // The state is used up by the hop, so writing the name again does not make the drop jump a
        // second time.
        drop.setNetValue(net_state, 0);
        sprite.run(act::jumpTo(0.4, sprite.position(), 30, 2));
    }

    Value row = GameConfigManager::getItemInfo(drop.NetAttr(net_template_id));
    bool own = drop.NetAttr(net_item_owner) == 1;
    // On a cross-server map the drops of others are treated as labelled too, but they never reach
    // the pick-up lists, which need the real owner.
    bool labelled = own || net().isKuaFu();
    // Whether the item can be picked up is asked for labelled drops alone.
    bool wanted = labelled && MainRole::checkItemCanPick(row).pick;
    if (wanted) labelWanted(avatar, drop, label);
    else avatar.remEffect("colorGuangZhu");
    if (!wanted) label.removeChild("plate");
    // Three cases: a wanted drop has its name, backing and light; a labelled one that is not
    // wanted loses its text; one that is not labelled keeps the text it came with, without backing
    // or light.
    if (labelled && !wanted) label.set("");
    if (Value effect = row["effect"][1], place = row["dropPos"]; effect && place) {
        // The first two numbers used are at positions 1 and 2 of the row; the third may be missing
        // and then counts as 1.
        auto at = [&](int position) { return static_cast<float>(place[position].num()); };
        avatar.addEffect("itemEffect", effect.i(), -10, at(1), at(2), place[3] ? at(3) : 1);
    }
    if (!own) return;
    // This list is fed during automatic fighting with automatic picking, while the next one gets
    // every own drop.
    if (MainRole::_autoFight && MainRole::_autoPlayerPick) MainRole::addNeedPickItem(id);
    PickupHeroManager::addNeedPickItem(id);
}

// Pets -------------------------------------------------------------------------------------------------------------

static Value bestTitle(const Value& titles) {
    // The row with the highest "sortIndex" wins, and among equals the earlier one: with 10, 30 and
    // 30 it is the second. Titles without that number are passed over, so the result is empty when
    // none has it.
    Value best;
    for (const std::string& title : util::split(titles.str(), ";")) {
        Value row = GameConfigManager::getGameTitleById(title);
        if (row["sortIndex"] && (!best || row["sortIndex"].num() > best["sortIndex"].num())) best = row;
    }
    return best;
}

void set_hero_title(const Value& id, Node plate) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    if (!plate) plate = avatar.getNameSprite();
    if (!avatar || !plate) return;
    // The setting hides the names of other players' pets; the player's own stay visible. The title
    // is not hidden with them, it merely moves down from 45 to 0, into the free place.
    bool shown = G_ShieldPetName <= 0 || avatar.NetAttr(net_owner_id) == net().mId;
    plate.child("mNameLabel").setVisible(shown).setColor(COLOR_GREEN);
    plate.child("mOtherLabel").setVisible(shown).setColor(COLOR_LIGHT_BLUE);
    // Removed before anything is looked up, so a pet without a title loses its old sign and one
    // with a title does not get two.
    plate.removeChild("mTitileSpr");
    Value title = bestTitle(avatar.NetAttr(net_title));
    if (!title) return;
    Image sprite = Image::create(title["viewType"] == kAnimated ? "" : title["icoUrl"].str());
    plate.add(sprite, 0, "mTitileSpr").setAnchor({0.5f, 0}).setPosition(0, shown ? 45.f : 0.f);
    // An animated title has no still picture: its sprite is made empty above and serves to carry
    // the effect.
    if (title["viewType"] == kAnimated) MyUtil::showBinEffect(title["icoUrl"], sprite);
}

}  // namespace HeadManager
