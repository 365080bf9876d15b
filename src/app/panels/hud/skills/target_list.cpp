/*
 * Fills a list with the attackable players or monsters nearby and lets a click select one of them.
 * fill() gathers a whole tab into near_target_, while add() and remove() keep it current from
 * events; these paths meet in showTargets(), which redraws the list, marks the selected target and
 * places the guide's arrow. The arrow follows arrow_task_model_, which checkArrows() sets and
 * close() clears. init() must run before the other methods, since it creates the list widget.
 */
#include "app/panels/hud/skills/target_list.h"

#include <cmath>

#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/panels/hud/shared/bounty.h"
#include "app/panels/hud/shared/taps.h"
#include "app/panels/hud/skills/guide_arrows.h"
#include "app/ui/window.h"
#include "engine/actions.h"
#include "native/world/avatars.h"

using namespace Const;

namespace {

constexpr char kArrowAtButton[] = "pointboss1", kArrowAtRow[] = "pointboss2";
constexpr int kRememberedTicks = 30;               // of the main role, 0.1 s each

Value monsterRow(const CCNetGhost& ghost) { return GameConfigManager::getMonster(ghost.NetAttr(net_template_id)); }
bool isMonster(const CCNetGhost& ghost) { return ghost.NetAttr(net_type) == GHOST_MONSTER; }
// A monster fits when it is the task's own prey or when its grade is enough for the task. Players,
// and monsters without a row, never fit.
bool isNeeded(const Value& task, const CCNetGhost& ghost) {
    const Value row = isMonster(ghost) ? monsterRow(ghost) : Value();
    if (!row) return false;
    return GameConfigManager::preyOf(task) == row["id"] || TaskControl::checkIsNeedMonstGrade(task, row["dengjie"]);
}
// Steps along both axes are added, which is enough for sorting: 3 across and 4 down make 7, not 5.
int distanceTo(const Value& ghost) { return std::abs(ghost[net_x].i() - MainRole::mX) + std::abs(ghost[net_y].i() - MainRole::mY); }

// Searches from the start after each cut, so a match that arises from a cut goes too. The part
// must not be empty, or the loop would not end.
std::string without(std::string text, std::string_view part) {
    for (size_t at; (at = text.find(part)) != std::string::npos;) text.erase(at, part.size());
    return text;
}

struct RowLook {
    std::string name;
    Color color;
    bool glows = false;
};

// The first rule that fits decides: players are red, monsters that are no enemies green, and
// ordinary ones white. Bosses take the name from their row, as do elites on the phone; their grade
// follows in brackets, and the row may give the colour.
RowLook lookOf(const CCNetGhost& ghost) {
    constexpr int kGlowingColor = 0xff1dc2;
    std::string name = without(ghost.NetAttr(net_name).str(), "\n");      // a plate may have two lines
    if (!isMonster(ghost)) return {name, COLOR_RED};
    if (ghost.NetAttr(net_pk_relation) != PK_ENEMY) return {name, COLOR_GREEN};
    Value row = monsterRow(ghost);
    int quality = ghost.NetAttr(net_monster_quality).i();
    if (!row || !(quality == MonsterQuality::Boss || (quality == MonsterQuality::Elite && !WINDOWS_APP))) return {name, COLOR_WHITE};

    name = WINDOWS_APP ? row["name"].str() : without(row["name"].str(), "灾变·");
    if (Value grade = LangConst["monLevel"][row["dengjie"].i()]) name += "[" + without(grade.str(), "BOSS") + "]";
    Value color = row["nameColor"];
    return {name, color ? Color::hex(static_cast<uint32_t>(color.i64())) : COLOR_BOSS_MONSTER, color == kGlowingColor};
}

// Each turn waits 0.1 s and then sets its colour. One full turn and four pairs of dim and full
// make 0.9 s and end on the full colour. Dimming halves each channel, so 200 becomes 100.
void flash(Text name, Color full) {
    constexpr int kDimPhases = 4;
    constexpr double kPhase = 0.1;
    Color dim{static_cast<uint8_t>(full.r / 2), static_cast<uint8_t>(full.g / 2), static_cast<uint8_t>(full.b / 2)};
    auto turn = [name](Color color) { return act::sequence({act::delay(kPhase), act::call([name, color] { name.setColor(color); })}); };
    name.run(act::sequence({turn(full), act::repeat(act::sequence({turn(dim), turn(full)}), kDimPhases)}));
}

}  // namespace

TargetList::Tab TargetList::tabOf(const CCNetGhost& ghost) { return isMonster(ghost) ? Monsters : Players; }

void TargetList::init(Node root) {
    panel_ = root.get("Panel_mubiao").setVisible(false);
    onClickWithSound(root.get("btn_near"), [this] { panel_.visible() ? close() : open(); });
    onClickWithSound(panel_.get("btn_close"), [this] { close(); });
    panel_.get<CheckBox>("btn_choice1").onChange([this](bool) { fill(Players); });
    panel_.get<CheckBox>("btn_choice2").onChange([this](bool) { fill(Monsters); });

    auto render = [this](Node row, const Value& ghost) { showAttacker(row, CCNetGhost(ghost)); };
    list_.emplace(panel_.get("list_near"), near_target_, ListOptions{.spaceX = 0, .hideTailItem = true, .fadeIn = false}, render);
    list_->addSelectListener([this](Node, const Value& ghost) { clickAttacker(CCNetGhost(ghost)); });
    list_->onScroll([] { removeGuideArrow(kArrowAtRow); });
    listen(root);
}

void TargetList::listen(Node root) {
    EventProxy events(root);
    events.addEventListener(EVENT_ADD_ATTACKER, [this](const Value& event) { add(CCNetGhost(event["par"])); });
    events.addEventListener(EVENT_REMOVE_ATTACKER, [this](const Value& event) { remove(CCNetGhost(event["par"])); });
    events.addEventListener(EVENT_GHOST_DIE, [this](const Value& event) { remove(CCNetGhost(event["par"])); });
    // A changed relation can bring players into the list or take them out, so the tab is gathered
    // anew. The monsters' tab is left alone.
    events.addEventListener(EVENT_PK_RELATION_CHANGE, [this](const Value&) {
        if (shows(Players)) fill(Players);
    });
    events.addEventListener(EVENT_PLAYER_ATTACK_SELF, [](const Value& event) {
        MainRole::curAttackSelfId = event["par"][net_id].str();
        MainRole::attackSelfTick = kRememberedTicks;
    });
    events.addEventListener(EVENT_NOTIFY_HERO_ATTACK, [this](const Value& event) {
        MainRole::curHeroAttackId = event["id"].str();
        MainRole::heroAttackTick = kRememberedTicks;
        // Redraws the rows, so that the one under attack flashes in showAttacker().
        if (shows(Monsters)) list_->refresh();
    });
    // close() hides the panel, so whether it was open has to be noted before.
    events.addEventListener(EVENT_MAP_ENTER, [this](const Value&) {
        attackListIsShow_ = panel_.visible();
        close();
    });
    events.addEventListener(EVENT_ITEM_CD, [this](const Value& event) {
        // The id is tested first, so other items' cooldowns leave the note in place. The right
        // item uses it up, and the list comes back once at most.
        if (event["id"] == ItemConst::RandomItemId && std::exchange(attackListIsShow_, false) && !panel_.visible()) open();
    });

    events.addEventListener(EVENT_IDLE_TIME, [this](const Value&) { checkArrows(); });
    events.addEventListener(EVENT_PANEL_OPENED, [this](const Value& event) {
        if (event["pName"] == "Panel_ghosthead") checkArrows();
    });
    events.addEventListener(EVENT_TASK_REMOVE, [this](const Value& event) {
        if (event["data"]["model"]["type"] == TASK_MAINLINE) removeArrows();
    });
}

// Only sets a flag; add() opens the list when the next living monster is reported.
void TargetList::openForNextMonster() {
    if (!panel_.visible()) addEnemyAndShow_ = true;
}

void TargetList::open() {
    constexpr double kArrowDelay = 0.2;
    panel_.setVisible(true);
    MainRole::updateAttr();
    // Players come first, then monsters by distance. When both are missing, the players' tab is
    // filled again so that its "nobody" text shows.
    if (!fill(Players) && !fill(Monsters, true)) fill(Players);
    if (arrow_task_model_) panel_.after(kArrowDelay, [this] { showRowArrow(); });
}

// The list is emptied as well, so no old targets stay in it while it is hidden.
void TargetList::close() {
    panel_.setVisible(false);
    arrow_task_model_ = {};
    near_target_ = List{};
    list_->setData(near_target_);
    removeGuideArrow(kArrowAtRow);
}

// Switches to the tab and gathers its targets from scratch. The order stays as delivered unless
// nearestFirst is set.
bool TargetList::fill(Tab tab, bool nearestFirst) {
    target_index_ = tab;
    panel_.get<CheckBox>("btn_choice1").setSelected(tab == Players);
    panel_.get<CheckBox>("btn_choice2").setSelected(tab == Monsters);
    near_target_ = List{};
    for (const std::string& id : tab == Players ? MainRole::getNearPlayer() : NetCC::getNearGhost(GHOST_MONSTER, true)) {
        CCNetGhost ghost = NetCC::getGhostByID(id);
        Value relation = ghost.NetAttr(net_pk_relation);
        // Players must be enemies to be listed, whereas a monster only must not be a friend.
        if (tab == Players ? relation == PK_ENEMY : relation != PK_FRIEND) near_target_.push(ghost);
    }
    if (nearestFirst) near_target_.sort([](const Value& a, const Value& b) { return distanceTo(a) < distanceTo(b); });
    showTargets();
    return !near_target_.empty();
}

void TargetList::showTargets() {
    panel_.get<Text>("txt_tishi").set(target_index_ == Players ? "无可攻击玩家" : "无可攻击怪物").setVisible(near_target_.empty());
    list_->setVisible(!near_target_.empty());
    list_->setData(near_target_);

    // Stays -1 when the selected target is not in this list. Positions count from 1.
    int aimedAt = -1;
    for (int at = 1; at <= static_cast<int>(near_target_.size()); ++at)
        if (near_target_[at][net_id] == MainRole::_aimGhostID) aimedAt = at;
    list_->markSelected(aimedAt);
    if (arrow_task_model_) showRowArrow();
}

void TargetList::showAttacker(Node row, const CCNetGhost& ghost) const {
    constexpr int kBossGlow = 470301;
    RowLook look = lookOf(ghost);
    Text name = row.get<Text>("txt_name");
    // A flash still running from an earlier drawing would otherwise paint over the colour set
    // next.
    name.stopAllActions();
    name.set(look.name).setColor(look.color);
    if (!look.glows) MyUtil::removeBinEffectFrom(row);
    else if (!MyUtil::hasBinEffect(row)) MyUtil::showBinEffect(kBossGlow, row, {.scaleX = 0.7f});
    if (isMonster(ghost) && ghost.NetAttr(net_id) == MainRole::curHeroAttackId) flash(name, look.color);
}

void TargetList::clickAttacker(const CCNetGhost& ghost) const {
    if (!WINDOWS_APP && refusedForNoControl()) return;
    removeGuideArrow(kArrowAtRow);
    CCGhostManager::selectSomeOne(ghost.NetAttr(net_id));
}

void TargetList::add(const CCNetGhost& ghost) {
    Value dead = ghost.NetAttr(net_dead);
    if (!ghost || (dead && dead != 0)) return;
    if (!shows(tabOf(ghost))) {
        // The panel is closed or on the other tab here. A request from openForNextMonster() is
        // used up by this monster, and open() then gathers the list itself.
        if (isMonster(ghost) && std::exchange(addEnemyAndShow_, false) && !panel_.visible()) open();
        return;
    }
    // An empty list is gathered as a whole, which also takes away the "nobody" text.
    if (near_target_.empty()) return void(fill(target_index_));
    // The same ghost may be reported twice; it must not get a second row.
    for (const Value& listed : near_target_.items())
        if (listed[net_id] == ghost.NetAttr(net_id)) return;
    near_target_.push(ghost);
    showTargets();
}

void TargetList::remove(const CCNetGhost& ghost) {
    if (!shows(tabOf(ghost))) return;
    for (int at = 1; at <= static_cast<int>(near_target_.size()); ++at) {
        if (near_target_[at][net_id] != ghost.NetAttr(net_id)) continue;
        near_target_.remove(at);
        // Leaves at once, because the removal shifts the later positions.
        return showTargets();
    }
}

// The guide's arrows -----------------------------------------------------------------------------------------------

void TargetList::checkArrows() {
    Value task = Bounty::taskThatWantsArrows();
    if (!task) return;
    // With a fitting monster already selected, the arrows have done their work.
    if (isNeeded(task, MainRole::getAimGhost())) return removeArrows();
    arrow_task_model_ = task;
    if (panel_.visible()) showRowArrow();
    else GuideManager::showArrowById(kArrowAtButton);
}

// Takes the old arrow away first, then looks for the first fitting monster among six rows and
// scrolls to it.
void TargetList::showRowArrow() const {
    constexpr int kRowsLookedAt = 6;
    removeGuideArrow(kArrowAtRow);
    if (!arrow_task_model_) return;
    for (int at = 1; at <= kRowsLookedAt; ++at) {
        if (!isNeeded(arrow_task_model_, CCNetGhost(near_target_[at]))) continue;
        list_->jumpToIndex(at);
        Value arrow = GameConfigManager::getGameGuideArrow(kArrowAtRow);
        // The arrow's row must name the list row before it is shown by its id. For the third row
        // the path ends in "list_near,3".
        if (arrow) arrow.set("node", "lay_fight,Panel_mubiao,list_near," + std::to_string(at));
        return GuideManager::showArrowById(kArrowAtRow);
    }
}

// Does nothing while the guide's panel is closed; the task is then kept too.
void TargetList::removeArrows() {
    if (!LayerManager::isPanelOpened("Panel_guide")) return;
    removeGuideArrow(kArrowAtRow);
    removeGuideArrow(kArrowAtButton);
    arrow_task_model_ = {};
}
