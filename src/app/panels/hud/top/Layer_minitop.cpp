// The upper right of the screen: a button for each open system and activity of the top grid, the boss button, and the
// drop-down of the activities that share one button.
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/boss.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/myutil/current_map.h"
#include "app/panels/hud/shared/taps.h"
#include "app/panels/hud/top/badges.h"
#include "app/panels/hud/top/top_grid.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

constexpr int kTopGrid = 0;
constexpr size_t kSecondRowHolds = 10, kSecondRowHoldsInHall = 15;

Value withParent(const Value& row) { return row["parentId"] ? FunManager::getOpenByDataId(row["parentId"]) : row; }
bool belongsInGrid(const Value& row) { return row["aid"] == kTopGrid && row["id"] != SystemId::kBosses && FunManager::hasPanel(row); }

// For Activity_yyhd the members come from a table of their own, and having a panel is enough; for
// other groups unitType must match as well.
Value membersOf(const Value& group) {
    bool ofOperator = group == Activity_yyhd;
    List members;
    for (const auto& [id, row] : (ofOperator ? ActiveManager::getYunYingDatas() : FunManager::getOpenUnitData()).fields())
        if ((ofOperator || row["unitType"] == group) && FunManager::hasPanel(row)) members.push(row);
    return members;
}

}  // namespace

// Events drive this panel: systems that open or close add or remove buttons, and status events
// find the button to repaint through btnDic_. That record holds grid buttons and drop-down entries
// alike; a button whose parent is widget belongs to the grid, and the difference decides how it is
// removed and whether its own time is shown.
class Layer_minitop : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kTowerTop = 200;
        widget = LayerManager::LoadWidget("UI_main_minitop.csb");
        // Grid buttons and drop-down cells are both cloned from this model. Detached, it no longer
        // goes with the widget, hence the removal by hand.
        model_ = widget.get("btn_model").detach();
        widget.onRemoved([model = model_] { model.remove(); });
        boss_ = widget.get("btn_boss");
        dropDown_ = widget.get("img_hdbg");
        grid_ = TopGrid(widget);
        var.set("getFunPos", [this](const Value& row) { return getFunPos(row); });
        var.set("getGuideTarget", [this](const Value& path) { return Value(bringIntoView(path[1])); });
        var.set("refreshBtnOpenImgRed", [this] { grid_.refreshDots(); });
        var.set("makeRoomForCard", [this] { grid_.arrange(false); });
        listenToSystems();
        listenToDots();
        listenToBadges();

        // The events only report changes, so the first state is read here.
        updateRed();
        boss_.setVisible(FunManager::isOpenById(SystemId::kBosses) && FunManager::hasPanel(FunManager::getOpenByDataId(SystemId::kBosses)));
        bool towerIsDone = playerValue(attr_tower_floor) >= kTowerTop;
        // Systems open at this moment get their buttons here, later ones through openSystem.
        for (const Value& row : FunManager::getSysOpenedData().items())
            if (belongsInGrid(row) && !(row["id"] == SystemId::kTower && towerIsDone)) createBtn(row, kSecondRowHolds);
        return widget;
    }

    void onOpen(const Value&) override {
        opensWithSound(boss_, "Panel_jzboss_base");
        onClickWithSound(widget.get("btn_show"), [this] { grid_.showOrHide(!grid_.isShow(), true); });
        onClickWithSound(widget.get("btn_more"), [this] {
            // Closes the drop-down first; showGroup in turn folds the extra buttons when it opens
            // a group.
            showGroup({});
            grid_.showMore(!grid_.showsMore());
        });
        grid_.arrange(false);
        enterMap();
    }

private:
    void enterMap() {
        widget.setVisible(!net().isKuaFu() && !net().isWatchWar() && currentMap()["noCityhide"] != 1);
        if (!grid_.isShow()) grid_.showOrHide(true, false);
    }

    // Where the icon of a new system flies to.
    Value getFunPos(const Value& row) const {
        if (row["id"] != SystemId::kBosses && row["aid"] != kTopGrid) return {};
        // rowId counts from 1: row 1 adds nothing to the point at btn_show, row 3 adds two
        // pitches.
        Vec2 byRow = grid_.pitch() * static_cast<float>(row["rowId"].i() - 1);
        Vec2 point = row["id"] == SystemId::kBosses ? boss_.toWorld({0.5f, 0.5f}) : widget.get("btn_show").toWorld({1, 0.5f}) + byRow;
        return {{"x", point.x}, {"y", point.y}};
    }

    // Buttons ----------------------------------------------------------------------------------------------------

    TopButton buttonOf(const Value& id) const { return TopButton(Node(btnDic_[id])); }

    // For the guide: a system's button, also one behind "btn_more"; else the node of that name.
    Node bringIntoView(const Value& id) {
        TopButton button = buttonOf(id);
        if (!button) return widget.find(id.str());
        if (!button.visible()) grid_.showMore(true);
        return button;
    }

    // Registered under both ids, because events name a button by its system or by its activity.
    // forget must drop the same two, or lookups would still find a button that is gone.
    void enlist(const TopButton& button, const Value& row) {
        button.show(row);
        btnDic_.set(row["id"], button);
        if (row["activityId"]) btnDic_.set(row["activityId"], button);
    }

    void forget(const Value& row) {
        btnDic_.remove(row["id"]);
        if (row["activityId"]) btnDic_.remove(row["activityId"]);
    }

    void createBtn(const Value& row, size_t secondRowHolds) {
        constexpr float kTitleSize = 16;
        TopButton button(model_.clone());
        enlist(button, row);
        if (!row["btnId"]) button.setTitle(row["name"].str()).titleText().setFontSize(kTitleSize);
        grid_.add(button, secondRowHolds);
        Badges::setUp(button);
        // The extra buttons fold before the tap takes effect; the dots are refreshed after it,
        // since a tap may change them.
        button.onClick([this, button] {
            grid_.showMore(false);
            button.tap();
            grid_.refreshDots();
        });
    }

    void listenToSystems() {
        // Opening passes the announced entry itself, since openSystem needs that entry's own
        // command; closing needs only the row that owns the button.
        on(EVENT_SYSTEM_OPEN, [this](const Value& event) { openSystem(event["data"], bool(event["open"])); });
        on(EVENT_SYSTEM_CLOSE, [this](const Value& event) { closeSystem(withParent(event["data"])); });
        on(EVENT_SHOW_TOPBTN, [this](const Value& event) { grid_.showOrHide(bool(event["show"]), false); });
        on(EVENT_MAP_ENTER, [this] { enterMap(); });
        on(EVENT_WINDOW_RESIZED, [this] { grid_.arrange(false); });
        on(EVENT_PANEL_OPENED, [this](const Value& event) {            // only now they have made way for a notch
            if (event["pName"] == name || event["pName"] == "miniself") grid_.arrange(false);
            if (event["pName"] == "Panel_ghosthead") grid_.tellTargetFrame();
        });
        on(EVENT_YUNYING_UPDATE, [this](const Value& event) { updateOpenActivityBtn(event); });
    }

    void openSystem(const Value& announced, bool runsCommand) {
        // The button belongs to row, the command to announced: a child that opens under a parent
        // already shown adds no button but can still run its own command.
        Value row = withParent(announced);
        if (row["id"] == SystemId::kBosses) {
            boss_.setVisible(FunManager::hasPanel(row));
        } else if (belongsInGrid(row) && !buttonOf(row["id"])) {
            createBtn(row, game::isEqualPid("kzgame") ? kSecondRowHoldsInHall : kSecondRowHolds);
        }
        grid_.arrange(true);
        // The command runs when the event asks for it or the entry itself does; notifyCmd goes
        // before cmd.
        if (runsCommand || announced["needOpen"] == 1)
            MyUtil::doLinkCmd(announced["notifyCmd"] ? announced["notifyCmd"] : announced["cmd"]);
        // These systems bear on the badge of the contest button, so its time is read anew even
        // when the row that opened is another one.
        if (FunManager::isSysXyzb(row) || FunManager::isSysKfzc(row)) Badges::refreshXyzbTimer(buttonOf(SystemId::kCrossServerContest));
        if (row["id"] == SystemId::kFirstRecharge) Badges::refreshZzflTimer(buttonOf(SystemId::kFirstRecharge));
    }

    void closeSystem(const Value& row) {
        TopButton button = buttonOf(row["id"]);
        if (button) forget(row);
        // The button is already forgotten, so events no longer find it. Such an activity outside
        // the grid stops here: its cell stays in the list until showGroup fills it again, and the
        // grid needs no new layout.
        if (ActiveManager::isOpenUnitOpensvrActive(row) && button.parent() != widget) return;
        if (button.parent() == widget) grid_.remove(button);
        grid_.arrange(false);
        if (FunManager::isSysXyzb(row)) Badges::refreshXyzbTimer(buttonOf(SystemId::kCrossServerContest));
    }

    // The drop-down of a group -----------------------------------------------------------------------------------

    void updateOpenActivityBtn(const Value& event) {
        // Without not_change the event toggles: a shown group closes, whatever id came, and only a
        // closed drop-down opens the id. With not_change a shown group is refilled and a closed
        // one stays closed.
        if (!event["not_change"]) showGroup(group_ ? Value() : event["id"]);
        else if (group_) showGroup(group_);
    }

    // Nothing hides it. Its entries stay until it is filled anew, so that their times go on.
    void showGroup(Value group) {
        constexpr size_t kColumns = 6;
        constexpr float kPad = 8;
        Value members = group ? membersOf(group) : Value();
        // A group without members counts as none, so the drop-down closes and the next toggle
        // opens rather than closes.
        group_ = members.empty() ? Value() : group;
        dropDown_.setVisible(bool(group_));
        if (!group_) return;
        grid_.showMore(false);
        // Old entries leave btnDic_ before their cells are reset. The comparison with the cell
        // spares an id that meanwhile points to another button, such as one in the grid.
        for (const Node& cell : entries_.getItems())
            if (Value row = TopButton(cell).row(); row && buttonOf(row["id"]) == cell) forget(row);
        entries_.reset();

        constexpr Vec2 kGap{5, 18};
        Node list = dropDown_.get("list_activity");
        // Eight members give 6 columns and (8 + 5) / 6 = 2 lines; three members give 3 columns and
        // 1 line.
        float columns = static_cast<float>(std::min(members.size(), kColumns));
        float lines = static_cast<float>((members.size() + kColumns - 1) / kColumns);
        // Uses the same gaps as the list options below; if they differ, the cells no longer fit
        // the frame.
        list.setSize({columns * (model_.width() + kGap.x) + 2 * kPad, lines * (model_.height() + kGap.y) + 2 * kPad}).setScale(grid_.scale());
        dropDown_.setSize({list.box().w, list.box().h});
        dropDown_.setPosition(grid_.slot(1, 3) + Vec2{grid_.pitch().x / 2 + kPad, -grid_.pitch().y * 0.65f});
        ListOptions options{.itemModel = model_.clone(), .spaceX = kGap.x, .spaceY = kGap.y, .fadeIn = false, .scrollbar = false};
        // Each cell joins btnDic_, so events reach it like a grid button. setUp is told that it is
        // in the drop-down, where a time of its own runs on unseen.
        entries_ = Com_listView(list, members, options, [this](Node cell, const Value& row) {
            enlist(TopButton(cell), row);
            Badges::setUp(TopButton(cell), true);
        });
    }

    // Red dots ---------------------------------------------------------------------------------------------------

    void listenToDots() {
        constexpr int kWelfareBossLevel = 200;
        on(EVENT_ACTIVE_STATUS_CHANGE, [this](const Value& event) {
            if (TopButton button = buttonOf(event["id"])) button.setStatus(event["status"].i());
            grid_.refreshDots();
        });
        on(EVENT_ACTIVE_LOCAL_STATUS_REFRESH, [this](const Value& event) {
            // The boss button is a fixed node outside btnDic_, so its dot has a path of its own.
            if (event["id"] == SystemId::kBosses) updateRed();
            else if (TopButton button = buttonOf(event["id"])) button.setForced(RedNodeManager::isForceShowRed(event["id"]));
            grid_.refreshDots();
        });
        on(EVENT_YUNYING_UPDATE_RED, [this](const Value& event) {
            // Only drop-down entries are searched here; the dot shows while the reward can be
            // fetched and goes out otherwise.
            for (const Node& cell : entries_.getItems())
                if (TopButton entry(cell); event["hdId"] && entry.row()["id"] == event["hdId"])
                    entry.showDot(ActiveManager::getActiveStatus(event["hdId"]) == Active_CanGet);
        });

        on({EVENT_BOSS_FULI_COUNT, EVENT_WING_UP}, [this] { updateRed(); });
        on(EVENT_LEVEL_CHANGE, [this] {
            if (net().mLevel == kWelfareBossLevel) updateRed();
        });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_XuanBingLv, attr_LingBaoLv}, [this] { updateRed(); }));
        on(EVENT_ACTIVE_OPEN_CHANGE, [this](const Value& event) {
            if (event["id"] == "hd027") updateRed();
        });
    }

    void updateRed() const {
        constexpr int kWelfareTabs = 17;
        // The level bound applies to the first source only. The tabs are asked in order and the
        // first red one ends the loop, as one is enough to light the dot.
        bool red = net().mLevel >= GameConfigManager::getGenRenLevel() && RedNodeManager::isForceShowRed(SystemId::kBosses);
        for (int tab = 1; tab <= kWelfareTabs && !red; ++tab) red = RedNodeManager::checkFuLiBossRed(tab);
        RedNodeManager::showRed(boss_, red);
    }

    // Badges -----------------------------------------------------------------------------------------------------

    void listenToBadges() {
        // An event may come while its system has no button; buttonOf then gives an empty one, and
        // the refresh is called all the same.
        on(EVENT_DAY_UPDATE, [this] { Badges::refreshXyzbTimer(buttonOf(SystemId::kCrossServerContest)); });
        on(EVENT_ZZFL_UPDATE, [this] { Badges::refreshZzflTimer(buttonOf(SystemId::kFirstRecharge)); });
        on(EVENT_KUAFULIANSAI_TIME, [this] { Badges::refreshKfLsTimer(buttonOf(SystemId::kLeague)); });
        on(EVENT_ACTIVE_KFJBP_REFRESH, [this] { Badges::refreshKfjbpTimer(buttonOf(SystemId::kTreasureBowl)); });
        // The event names an activity, while the buttons are looked up by system here, so
        // systemOfOffer translates.
        on(EVENT_ACTIVE_SSAY_REFRESH,
           [this](const Value& event) { Badges::refreshSsayTimer(buttonOf(Badges::systemOfOffer(event["msg"])), event["msg"]); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_smlb_time}, [this] { Badges::refreshSmlbTimer(buttonOf(SystemId::kMysteryPack)); }));
        on(EVENT_ACTIVE_OPEN_CHANGE, [this](const Value& event) {
            if (event["id"] == "hd032") Badges::refreshSHZCTimer(buttonOf(SystemId::kHolySoulField));
            // What begins anew at midnight has a new end: the count to the former one would close it.
            if (TopButton button = buttonOf(event["id"])) Badges::setUp(button, button.parent() != widget);
        });
    }

    TopGrid grid_;
    Node model_, boss_, dropDown_;
    Com_listView entries_;
    Value group_;                                  // whose drop-down is shown
    Value btnDic_ = Record{};                      // id of a system or of its activity -> its button
};
PAGE(Layer_minitop);
