// The frame of whom the player has selected, {avatarId}: one box for players and robots, one for monsters.
#include "app/UserConfig.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/panels/hud/shared/cooldown.h"
#include "app/panels/hud/shared/taps.h"
#include "app/panels/hud/target/offer_bubble.h"
#include "app/panels/hud/target/pipes.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/window.h"
#include "engine/actions.h"

using namespace Const;

namespace {

// How many more bosses of the kind of this tab the player may kill for their rewards today.
int welfareKillsLeft(int tabType) {
    constexpr int kUsually = 3;
    // An entry that is absent counts as the given default, while a stored 0 stays 0.
    auto left = [](int entry, int missing = kUsually) {
        return net().mFuLiBossLeftNum[entry] ? net().mFuLiBossLeftNum[entry].i() : missing;
    };
    // Tabs map to entries by a fixed offset or singly: tab 4 reads entry 1, tab 8 entry 6. Tabs 7
    // and 14 have two entries, and the second counts once the first is used up.
    switch (tabType) {
        case 4:
        case 5:
        case 6: return left(tabType - 3);
        case 7: return left(4) > 0 ? left(4) : left(5);
        case 8:
        case 9:
        case 10: return left(tabType - 2);
        case 12: return left(11);
        case 13: return left(13, 10);
        case 14: return left(14) > 0 ? left(14) : left(15, 5);
        case 15: return left(16);
        case 20: return left(18, 1);
        case 21: return left(19, 1);
        default: return kUsually;
    }
}

// With a grade the title reads like "Name[80级][grade]"; without one the second bracket is left
// out.
std::string titleOf(const Value& monster) {
    Value grade = LangConst["monLevel"][monster["dengjie"].i()];
    return formatText(grade ? "%s[%d级][%s]" : "%s[%d级]", {monster["name"], monster["lv"], grade});
}

// The glow belongs to the quick bar, so the request goes through the panel "miniskill", and the
// answer tells whether the slot glows.
bool showCardSkillEffect(bool wanted) { return bool(LayerManager::callPanel("miniskill", "showCardSkillEffect", wanted)); }

}  // namespace

// aimAt() takes up a target and fills the box for its kind; events then change only that target's
// display. Life is held twice: realHp_ is the latest value, and shownHp_ runs after it while the
// number counts. The panel closes itself when the shown number reaches zero or the target dies.
class Panel_ghosthead : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("uilayout/UI_ghosthead.csb");
        playerBox_ = widget.get("box_player_head");
        monsterBox_ = widget.get("box_monster_head");
        life_ = FillBar(playerBox_.get("hp"));
        armour_ = FillBar(playerBox_.get("nj"));
        pipes_ = Pipes(monsterBox_);
        // The place from the layout is kept, because initBossMonsterBox() moves the buffs when
        // there is a warning.
        buffsY_ = monsterBox_.get("list_buff").y();
        bubble_.init(monsterBox_.get("bubble"));
        playerBox_.get("img_avatar").onClick([this] { showPlayerMenu(); });
        playerBox_.get("btn_close").onClick([] {
            if (!refusedForNoControl()) MainRole::clearAimGhost();
        });
        monsterBox_.get("btn_close_0").onClick(MainRole::clearAimGhost);

        net().dispatchEvent(EVENT_SHOW_TOPBTN, {{"show", false}});
        var.set("keepBelow", [this](const Value& corners) { keepBelow(corners); });
        listen();
        aimAt(args["avatarId"]);
        return widget;
    }

    void onUpdate(const Value& args) override { aimAt(args["avatarId"]); }

    void onClose(bool byDispose) override {
        // Cleared first, so that from here on no event matches the target and getBloodText() does
        // not ask to close again.
        id_ = {};
        MainRole::_selectTarget = {};
        // When the panel is being disposed of, other panels are not called any more.
        if (byDispose) return;
        showCardSkillEffect(false);
        LayerManager::callPanel("time_down", "keepBelow");
    }

private:
    enum Kind { Nobody, Player, Robot, Monster };
    static constexpr int kDevourGlow = 470264;

    Node box() const { return kind_ == Monster ? monsterBox_ : playerBox_; }
    // Negative values count as 0, so bars and numbers never fall below empty.
    double valueOf(int key) const { return std::max(0.0, ghost_.NetAttr(key).num()); }

    void listen() {
        // With no target nothing matches, not even an empty id. The handlers outlive listen(), so
        // they hold a copy of this check.
        auto ofTarget = [this](const Value& id) { return id_ && id == id_; };
        on(EVENT_NOTIFY_INJURY, [=, this](const Value& event) {
            if (ofTarget(event["id"])) injured(event);
        });
        on(EVENT_NOTIFY_NEIJIA_CHANGE, [=, this](const Value& event) {
            if (ofTarget(event["id"]) && kind_ != Monster && ghost_.NetAttr(net_neijia) && ghost_.NetAttr(net_maxneijia)) showArmour();
        });
        on(EVENT_GHOST_DIE, [=, this](const Value& event) {
            if (ofTarget(event["par"][net_id])) close();
        });
        on(EVENT_OWNER_CHANGED, [=, this](const Value& event) {
            if (kind_ == Monster && event["result"].i() == 0 && ofTarget(event["msg"]["id"])) showOwner(event["msg"]);
        });
        on(EVENT_UPDATE_BUFF, [this] { refreshBuffList(); });
    }

    // The player, or a finished task, may unfold the top grid again. It tells the lower left corners of its buttons.
    void keepBelow(const Value& corners) const {
        // The drop is measured from the widget's top to the lowest corner within its width: at
        // height 100, a corner at 30 makes 70. Corners further right do not matter. Without
        // corners it stays 0, which brings the boxes back up.
        constexpr double kSeconds = 0.2;
        float drop = 0;
        for (const Value& corner : corners.items()) {
            Vec2 point = widget.toLocal({static_cast<float>(corner["x"].num()), static_cast<float>(corner["y"].num())});
            if (point.x < widget.width()) drop = std::max(drop, widget.height() - point.y);
        }
        // Both boxes move, since the next target may use the one that is hidden now. A move still
        // under way is stopped first, so that two do not compete.
        for (Node each : {playerBox_, monsterBox_}) {
            each.stopAllActions();
            each.run(act::sineOut(act::moveTo(kSeconds, {0, -drop})));
        }
        // The panel "time_down" gets the height on the screen where the buffs lie after the drop.
        LayerManager::callPanel("time_down", "keepBelow", widget.get("box_player_monster").toWorld({0, buffsY_ - drop}).y);
    }

    void aimAt(const Value& id) {
        CCNetGhost ghost = NetCC::getGhostByID(id);
        bool isPlayer = ghost.NetAttr(net_type) == GHOST_PLAYER;
        Value monster = ghost.NetAttr(net_type) == GHOST_MONSTER ? GameConfigManager::getMonster(ghost.NetAttr(net_template_id)) : Value();
        // The same target again changes nothing, and neither does an id that is no player and no
        // monster with a row.
        if (id == id_ || (!isPlayer && !monster)) return;

        // Must come before kind_ changes, as box() still finds the old target's text here. Its
        // running count would otherwise go on writing shownHp_ for the new target.
        box().get("txt_progress").stopAllActions();
        id_ = id;
        ghost_ = ghost;
        monster_ = monster;
        if (isPlayer) kind_ = Player;
        else kind_ = monster["profession"] ? Robot : Monster;
        devourGlows_ = false;
        maxHp_ = valueOf(net_maxhp);
        // Both start at the present life, so a new target is shown at once without counting.
        shownHp_ = realHp_ = valueOf(net_hp);
        playerBox_.setVisible(kind_ != Monster);
        monsterBox_.setVisible(kind_ == Monster);
        box().get<Text>("txt_progress").set(lifeText());
        refreshBuffList();
        if (kind_ == Monster) initBossMonsterBox();
        else initPlayerBox();

        if (isPlayer) MainRole::_selectTarget = id;
        // Either the subtype or the row's own mark makes it one of the elements. For other
        // targets, players included, the small shield panel is told to close.
        bool ofElement = MONSTER_YUANSU_SUBTYPE.has(monster["subType"].i()) || monster["isYuansu"] == 1;
        if (ofElement) net().dispatchEvent(EVENT_SHOW_MINI_DUN, {{"avatarId", id}});
        else net().dispatchEvent(EVENT_CLOSE_MINI_DUN);
    }

    // Players and robots -------------------------------------------------------------------------------------------

    void initPlayerBox() {
        Value job = kind_ == Robot ? monster_["profession"] : ghost_.NetAttr(net_job);
        // Robots use the same box, but only a real player's picture opens the menu.
        playerBox_.get<Image>("img_avatar").load(Player_Head[job.i()]).setTouchable(kind_ == Player);
        playerBox_.get<Text>("txt_name").set(ghost_.NetAttr(net_name));
        playerBox_.get<Text>("txt_level").set(ghost_.NetAttr(net_level));
        showLife();
        showArmour();
    }

    // A target without a maximum shows a full bar, which also avoids dividing by zero; 30 of 120
    // fills a quarter.
    void showArmour() const { armour_.show(valueOf(net_maxneijia) > 0 ? valueOf(net_neijia) / valueOf(net_maxneijia) : 1); }

    void showPlayerMenu() const {
        enum Entry { View = 1, Whisper, Trade, Befriend, Team, Blacklist, CopyName = 11 };
        // While the map hides names or a war is being watched, a message takes the menu's place.
        if (net().mapShieldName()) return net().showErrTxt("活动期间无法查看目标");
        if (net().isWatchWar()) return net().showErrTxt("观战期间无法查看目标");
        Record player{{"familyId", ghost_.NetAttr(net_guild_id)},
                      {"name", ghost_.NetAttr(net_name)},
                      {"id", id_},
                      {"serverId", ghost_.NetAttr(net_serverid)},
                      {"teamId", ghost_.NetAttr(net_teamid).str()}};
        List entries{Whisper, View, Befriend, Blacklist, Team, Trade, CopyName};
        LayerManager::open("Panel_playertips", {{"avatar", ghost_}, {"player_info", player}, {"btn_tab", entries}});
    }

    // Monsters -----------------------------------------------------------------------------------------------------

    void initBossMonsterBox() {
        constexpr int kGreen = 1, kRed = 6;        // qualities
        constexpr float kBuffsUnderWarning = 15, kBubbleUnderBuffs = 12;
        monsterBox_.get<Text>("txt_name").set(titleOf(monster_));
        showMonsterPicture(monsterBox_.get("img_avatar"), monsterHeadPath + monster_["head"].str() + ".png", monster_,
                           monster_["quality"].i() > 1 ? kRed : kGreen);
        Value group = GameConfigManager::getBossGroupByMonsterId(monster_["id"]);
        bool warns = !group["headText"].str().empty();
        monsterBox_.get("img_spciel").setVisible(warns).get<Text>("text").set(group["headText"]);
        // With a warning the buffs go to 15 and the bubble to 3. Without one the buffs return to
        // their place from the layout, and the bubble again lies 12 lower.
        float buffsY = warns ? kBuffsUnderWarning : buffsY_;
        monsterBox_.get("list_buff").setY(buffsY);
        monsterBox_.get("bubble").setY(buffsY - kBubbleUnderBuffs);
        if (group && welfareKillsLeft(group["tabType"].i()) <= 0) net().showError("e_bossnocost");

        // Wipes the former target's owner. The faction stands alone until EVENT_OWNER_CHANGED
        // brings a name.
        showOwner({});
        net().sendPbMsg(C_401_IdMsg, {{"strValue", id_}});
        // The pipes must know the new maximum and their count before showLife() draws into them.
        pipes_.reset(maxHp_, monster_["hppipecount"].num());
        bubble_.newTarget();
        showLife();
        checkCardUseAble();
    }

    void showOwner(const Value& owner) const {
        std::string line = LangConst("pc_guishu" + std::to_string(monster_["faction"].i()));
        // An owner's name follows the faction after a colon, and type 1 adds the word for a team.
        // An empty name leaves the faction alone.
        if (!owner["name"].str().empty())
            line += ":" + net().getRealName(owner["name"]) + (owner["type"] == 1 ? LangConst("pc_gsteam") : "");
        monsterBox_.get<Text>("txt_guishu").set(line);
    }

    // Runs for a new monster and after each injury it survives, until the card glows for this
    // target. The monster needs a tunshiloot entry and life no higher than getCardHP().
    void checkCardUseAble() {
        if (devourGlows_) return;
        bool devourable = monster_["tunshiloot"] && realHp_ <= SkillControl::getCardHP();
        bool automatic = devourable && net().getCardActivateState() && UserConfig::getConf("IsAutoUseCard") == 1;
        // Automatic use also needs the monster's level to reach the player's setting: with 60 set,
        // level 59 is left alone.
        if (automatic && monster_["lv"].num() >= UserConfig::getConf("AutoUseCard").num()) SkillControl::useSkill(SKILL_CARD, true);

        Node head = monsterBox_.get("img_avatar");
        // Keeps whether the slot really glows, not whether it was asked to. If it does not, the
        // next injury tries again.
        devourGlows_ = showCardSkillEffect(devourable);
        if (!devourGlows_) return MyUtil::removeBinEffectFrom(head);
        MyUtil::showBinEffect(kDevourGlow, head, {.zOrder = 100, .createnew = true});
        if (!automatic) bubble_.showCardBubble();
    }

    void handleNotifyShake(int type) {
        constexpr int kCritical = 1, kShortCycles = 2, kLongCycles = 6;
        constexpr double kQuarter = 0.03;
        constexpr Vec2 kSwing{4, 2};
        Node both = widget.get("box_player_monster");
        // A shake that began during another would take a point in mid-swing for the place of rest,
        // and the boxes would end up displaced.
        if (both.running(shake_) || PlatformManager::getPlatformId() == "porlan") return;
        Vec2 rest = both.position();
        // One cycle goes out, across and back in 0.12 s and ends at rest. Two cycles last 0.24 s,
        // six last 0.72 s.
        Action cycle = act::sequence(
            {act::moveTo(kQuarter, rest + kSwing), act::moveTo(2 * kQuarter, rest - kSwing), act::moveTo(kQuarter, rest)});
        shake_ = both.run(act::repeat(cycle, type == kCritical ? kShortCycles : kLongCycles));
    }

    // Life and buffs -----------------------------------------------------------------------------------------------

    void injured(const Value& event) {
        constexpr double kMonsterSeconds = 1, kPlayerSeconds = 0.8;
        // Players and robots take their life from the ghost, and their maximum is read again as
        // well. Monsters take the new life from the event and are skipped when it has none.
        if (kind_ != Monster) {
            maxHp_ = valueOf(net_maxhp);
            return runLifeTo(valueOf(net_hp), kPlayerSeconds);
        }
        if (!event["hp"]) return;
        runLifeTo(std::max(0.0, event["hp"].num()), kMonsterSeconds);
        // A dying monster needs no shake, card or bubble; the count down to zero closes the panel.
        if (realHp_ <= 0) return;
        if (event["shake"].i() > 0) handleNotifyShake(event["shake"].i());
        checkCardUseAble();
        if (maxHp_ > 0) bubble_.showCzthBubble(valueOf(net_hp) / maxHp_, ghost_.NetAttr(net_level).i());
    }

    // realHp_ jumps to the new value at once, while the text counts there from shownHp_. A hit
    // during the count therefore goes on from the number on show.
    void runLifeTo(double hp, double seconds) {
        constexpr int kSteps = 48;
        realHp_ = hp;
        auto format = [this](double value) { return getBloodText(value); };
        MyUtil::runNumber(box().get<Text>("txt_progress"), shownHp_, hp, {.seconds = seconds, .steps = kSteps, .format = format});
    }

    // Called for each step of the count, and does more than format: it stores the step in shownHp_
    // and redraws the bar. At zero it closes the panel, unless id_ is already cleared.
    std::string getBloodText(double value) {
        if (value <= 0) {
            if (id_) close();
            return "";
        }
        shownHp_ = value;
        showLife();
        return lifeText();
    }

    std::string lifeText() const { return numberText(shownHp_) + "/" + numberText(maxHp_); }

    void showLife() {
        // Monsters' pipes get both values, the running one and the real one. The players' bar
        // follows only the running one and is empty without a maximum.
        if (kind_ == Monster) pipes_.freshMonsterBlood(shownHp_, realHp_);
        else life_.show(maxHp_ > 0 ? shownHp_ / maxHp_ : 0);
    }

    void refreshBuffList() const {
        List shown;
        // Only buffs marked for others' eyes are listed; with none the list is hidden.
        for (const auto& [instance, buff] : BuffManager::getBuffs(id_).fields())
            if (buff["data"]["showToOther"] == 1) shown.push(buff);
        auto render = [](Node cell, const Value& buff) { showBuffRing(cell.get("img_icon"), buff, true); };
        Com_listView list(box().get("list_buff"), shown, {.spaceX = 3, .hideTailItem = true, .fadeIn = false}, render);
        // Holds the id of this target by value. A click on a buff or on the list itself opens the
        // same panel.
        auto openList = [id = id_] { LayerManager::open("Panel_buff", {{"id", id}}); };
        list.addSelectListener(openList).onClick(openList).setVisible(!shown.empty());
    }

    Node playerBox_, monsterBox_;
    FillBar life_, armour_;
    Pipes pipes_;
    OfferBubble bubble_;
    float buffsY_ = 0;

    Value id_;
    CCNetGhost ghost_;
    Value monster_;                                // its row
    Kind kind_ = Nobody;
    double maxHp_ = 0, shownHp_ = 0, realHp_ = 0;
    bool devourGlows_ = false;
    int shake_ = 0;                                // its action
};

// Takes the nearest monster as the target for a sample of the panel.
static Value sample() { return {{"avatarId", NetCC::getNearestGhost(GHOST_MONSTER).NetAttr(net_id)}}; }
PANEL(Panel_ghosthead, .layerLv = 0, .zorder = 5, .align = PanelAlign{{0.5f, 1}, {0.5f, 1}, {-36, -4}}, .openNoSound = 1,
      .closeNoDelay = true, .sample = sample, .sampleCommand = "gmtarget");
