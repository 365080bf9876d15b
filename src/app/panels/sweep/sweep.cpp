// The sweep, a page of the hang-up window: the rewards of welfare and material bosses without the fight.
#include <algorithm>
#include <cmath>

#include "app/const/system_ids.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/hangup.h"
#include "app/manager/config/monsters.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/creatures.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// A position in the list of tabs, counted from 1, and not a group of bosses.
constexpr int kMaterialTab = 2;
constexpr int kRingBosses = 6, kSwordBosses = 20, kBeastBosses = 21;
constexpr char kCostSetting[] = "SaoDangCost";

bool isSweptSingly(int group) { return group == kRingBosses || group == kSwordBosses || group == kBeastBosses; }

// Only the sword and beast groups wait for a system to open; any other group is there from the
// start.
bool hasCome(int group) {
    if (group == kSwordBosses) return FunManager::isOpenById(SystemId::kFlyingSword);
    return group != kBeastBosses || FunManager::isOpenById(SystemId::kBeasts);
}

// The inner tabs of a row of GameSaoDangCfg: {group, title}.
Value familiesOf(const Value& tab) {
    // Closed groups are left out, so a position here can differ from the one in groupIds: of
    // groups 6, 20 and 21 with 20 closed, 21 comes second. The title is taken by the old position,
    // which keeps the pairs right.
    List families;
    for (size_t at = 1; at <= tab["groupIds"].size(); ++at)
        if (hasCome(tab["groupIds"][at].i())) families.push({{"group", tab["groupIds"][at]}, {"title", tab["subTitle"][at]}});
    return families;
}

bool isRed(const Value& family) { return RedNodeManager::checkSaoDangFuLiBossRed(family["group"].i()); }

// Looks only at the families that show, so a closed group can't light the dot of its tab.
bool hasRedFamily(const Value& tab) {
    for (const Value& family : familiesOf(tab).items())
        if (isRed(family)) return true;
    return false;
}

// The boss of the group's level 1 stands in when the server names none to sweep. Without such a
// row the result is empty, and showFigure then leaves the stage bare.
Value previewBossOf(int group) {
    for (const Value& row : gameSaoDangBoss.rows().items())
        if (row["type"] == group && row["level"] == 1) return row["TJBossID"];
    return {};
}

// Clears the stage before looking up the boss, so an empty or unknown id removes the old figure.
// selectFamily relies on this while it waits for the answer.
void showFigure(Node stage, const Value& bossId) {
    stage.removeChildren();
    const Value boss = getTJBossInfo(bossId);
    if (!boss) return;
    const Value monster = GameConfigManager::getMonster(boss["monConfig"]);
    MyUtil::showCreature(stage, monster["resId"], monster["name"], {.offY = -50, .scale = 1.5f});
}

std::string countLine(const std::string& label, int left, int most) {
    return formatText("%s<font color='%s'>%d/%d</font>", {label, metColor(left >= 1), left, most});
}

}  // namespace

// Choosing a tab fills the inner list and selects a family there, which asks the server for its
// counts. The answer goes through showFamily and showConditions to offerSweep, which sets the
// button and the number of sweeps. A successful sweep lowers the counts here and runs the last two
// again, without a new query.
class Panel_saodang : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_saodang.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/saodang_bg.png", true);
        MyUtil::bindHelp(widget.get("btn_wenhao"), "alphaGo_sys");
        MyUtil::createCheckBox(widget.get<CheckBox>("check_cost"), kCostSetting);
        widget.get<UIRichText>("txt_tips").setString(LangConst("txt_saodang_2"));
        widget.get("btn_get").onClick([this] { sweep(); });
        auto picked = [this](const Value& times) { chooseTimes(times.i()); };
        auto allowed = [this] { return mayChooseTimes(); };
        // The choices are fixed at 1 to 3 whatever is left; chooseTimes turns down a number that
        // is too high.
        chooser_ = dropDown(widget.get("img_touch"),
                            {.choices = DropDown::numbered(List{"1", "2", "3"}), .picked = picked, .allowed = allowed, .list = "list_auto"});

        tabs_ = Com_listView(widget.get("list_title"), getGameSaoDangCfg(), [](Node cell, const Value& tab) {
            cell.get<Text>("title").set(tab["title"]);
            cell.get("img_red").setVisible(hasRedFamily(tab));
        });
        families_ = Com_listView(widget.get("list_type"), List{}, {.fadeIn = false}, [](Node cell, const Value& family) {
            cell.get<Text>("txt").set(family["title"]);
            cell.get("img_red").setVisible(isRed(family));
        });
        // Both listeners are in place before onOpen selects a tab, since that selection is what
        // starts the chain down to the query.
        tabs_.addSelectListener([this](Node, const Value& tab, int position) { selectTab(tab, position); });
        families_.addSelectListener([this](Node, const Value& family, int position) { selectFamily(family["group"].i(), position); });
        // The red dots are worked out while the cells are drawn, so both lists have to be redrawn
        // when a count changes.
        on(EVENT_BOSS_FULI_COUNT, [this] {
            tabs_.refresh();
            families_.refresh();
        });
        return widget;
    }

    void onOpen(const Value&) override { tabs_.refresh().setSelected(tab_); }
    Value subject() const override { return group_; }

private:
    // Choosing a family ------------------------------------------------------------------------------------------

    void selectTab(const Value& tab, int position) {
        // Set before a family is selected, because the caps and the cost box go by it.
        tab_ = position;
        widget.get("check_cost").setVisible(tab_ == kMaterialTab);
        Value families = familiesOf(tab);
        // Keeps the inner position from the tab before if it exists here: position 3 in a tab with
        // two families falls back to 1.
        families_.setData(families).setSelected(subTab_ <= static_cast<int>(families.size()) ? subTab_ : 1);
    }

    void selectFamily(int group, int position) {
        group_ = group;
        subTab_ = position;
        guishuCount = 0;                           // nothing is swept by the counts of the family before
        showFigure(widget.get("icon_monster"), {});
        // With the count at 0 this disables the button until the answer comes; if the answer is an
        // error, it stays disabled.
        offerSweep();
        net().sendPacketCallBack(C_3067_IntIdMsg, {{"intValue", group}}, whileShown([this](const Value& answer, int result) {
            if (result == 0) showFamily(answer);
        }));
    }

    // A filled list means that the group can be swept, and its first entry names the boss. bossId_
    // must be set before showConditions and the reward list, since bossGroup() starts from it.
    void showFamily(const Value& answer) {
        guishuCount = answer["guishuCount"].i();
        canyuCount = answer["canyuCount"].i();
        canSweep_ = !answer["list"].empty();
        bossId_ = canSweep_ ? answer["list"][1]["strValue"] : previewBossOf(group_);
        Node stamp = widget.get("img_get");
        showWordedArt(stamp, canSweep_ ? "sd_img_1.png" : "sd_img_11.png", canSweep_ ? "可扫荡" : "不可扫荡", "stamp");
        MyUtil::setGray(stamp.setVisible(true), !canSweep_);
        showFigure(widget.get("icon_monster"), bossId_);
        showConditions();
        Com_listView(widget.get("list_reward"), util::splitList(bossGroup()["rewardItem"], ","),
                     [](Node cell, const Value& id) { MyUtil::setItemInfo(cell, {.id = id}); });
    }

    Value bossGroup() const { return getGameBossGroup(getTJBossInfo(bossId_)["groupId"]); }
    // The setting is a comma list with one cap for each inner position: "3,5,2" with subTab_ at 2
    // gives 5.
    int cap(Key parameter) const { return util::splitList(getGlobalPars(parameter).str(), ",")[subTab_].i(); }

    // A cap of 0 leaves its line out, and material bosses have no line for taking part. The line
    // for kills has another label when both lines show.
    void showConditions() {
        int mostKills = tab_ == kMaterialTab ? cap("whogetcailiao") : cap("whoget");
        int mostJoins = tab_ == kMaterialTab ? 0 : cap("whojoin");
        List lines{LangConst("txt_saodang_3")};
        if (Value group = bossGroup()) lines.push("<font color='#FFC94D'>" + nameWithLevel(group) + "</font>");
        if (mostKills > 0)
            lines.push(countLine(mostJoins > 0 ? LangConst("txt_saodang_5") : LangConst("txt_saodang_4"), guishuCount, mostKills));
        if (mostJoins > 0) lines.push(countLine(LangConst("txt_saodang_6"), canyuCount, mostJoins));
        Com_listView(widget.get("list_condition"), lines, {.fadeIn = false},
                     [](Node cell, const Value& line) { cell.get<UIRichText>("txt_line").setString(line); });
        // The counts may have changed on either way here, from the server's answer or after a
        // sweep, so the button and the number follow them.
        offerSweep();
    }

    // Sweeping ---------------------------------------------------------------------------------------------------

    void offerSweep() {
        MyUtil::setButtonEnable(widget.get("btn_get"), guishuCount > 0);
        MyUtil::setGray(widget.get("img_touch"), isSweptSingly(group_));
        // Proposes the most that can be swept: with 3 left that is 3, but 1 for a group swept
        // singly. With nothing left it is 0 for both.
        times_ = isSweptSingly(group_) ? std::min(guishuCount, 1) : guishuCount;
        chooser_.showText(std::to_string(times_));
    }

    // Groups swept singly never open the list. The message comes only if there is something to
    // sweep; with a count of 0 the tap is ignored.
    bool mayChooseTimes() const {
        if (isSweptSingly(group_) && guishuCount > 0) net().showError("e_alpha_err1");
        return !isSweptSingly(group_);
    }

    // A number above what is left keeps the former one, and the text is written again in either
    // case, so that the field shows times_ and not the refused choice.
    void chooseTimes(int times) {
        if (times > guishuCount) net().showErrTxt(LangConst("txt_hd_gbfl_7"));
        else times_ = times;
        chooser_.showText(std::to_string(times_));
    }

    void sweep() {
        if (!RedNodeManager::hasSweepBuff()) return net().showError("e_so_alphano");
        if (!canSweep_) return net().showError("e_alpha_err");
        // The box keeps its tick while hidden on the other tabs, so the tab has to be tested as
        // well.
        bool pays = tab_ == kMaterialTab && widget.get<CheckBox>("check_cost").selected();
        // The boss is copied when the request is made, because another family may be selected
        // before the answer; the reward window then still shows the boss that was swept.
        auto showRewards = [this, boss = bossId_](const Value& answer) {
            if (widget) LayerManager::open("Panel_saodang_reward", {{"reward", answer["strValue"]}, {"id", boss}});
        };
        // Copies the number sent, as showConditions ends by setting times_ anew. Each count stops
        // at 0: a count of 1 for taking part, less 3 sweeps, gives 0 and not -2.
        auto lowerCounts = [this, times = times_] {
            guishuCount = std::max(0, guishuCount - times);
            canyuCount = std::max(0, canyuCount - times);
            showConditions();
        };
        ask(C_3068_Int3StrMsg, {{"intValue", group_}, {"intValue2", times_}, {"intValue3", pays ? 1 : 0}},
            {.store = showRewards, .draw = lowerCounts});
    }

    Com_listView tabs_, families_;
    DropDown chooser_;
    int tab_ = 1, subTab_ = 1;                     // the second counts the inner tabs that show, and so do the caps
    int group_ = 0, times_ = 0;
    int guishuCount = 0, canyuCount = 0;           // kills with ownership, and rewards for taking part
    Value bossId_;                                 // of GameTJBoss
    bool canSweep_ = false;
};
PANEL(Panel_saodang, .noTop = true, .daily = true);

// {reward = "id,count;...", id = the boss}
class Panel_saodang_reward : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_saodang_reward.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/saodang_reward_bg.png", true);
        widget.get("btn_ok").onClick([this] { close(); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        constexpr int kColumns = 5;
        constexpr float kCell = 79, kColumnGap = 15, kRowGap = 10, kMostRows = 2.2f;
        std::vector<MyUtil::ItemInfo> rewards = MyUtil::itemsOf(args["reward"]);
        // Counts an empty list as one cell; otherwise the width below would come out as -15.
        int count = std::max(1, static_cast<int>(rewards.size()));
        float columns = static_cast<float>(std::min(count, kColumns));
        // Rounds up to whole rows and then caps them: 7 rewards make 2 rows, while 12 make 3 and
        // are cut to 2.2, so that a strip of the third row shows there is more.
        float rows = std::min(static_cast<float>((count + kColumns - 1) / kColumns), kMostRows);
        Node list = widget.get("list");
        // Gaps lie only between cells. Five columns are 5 * 94 - 15 = 455 wide; 2.2 rows are 173.8
        // plus two gaps, 193.8 high, as the row that is cut still has its gap.
        list.setSize({columns * (kCell + kColumnGap) - kColumnGap, rows * kCell + (std::ceil(rows) - 1) * kRowGap});
        // Comes after the new size of the list, which the arrangement has to take into account.
        Layout::arrange(widget.get("lay_rewards"));
        Com_listView(list, rewards.size(), {.spaceX = kColumnGap, .spaceY = kRowGap},
                     [rewards](Node cell, const Value&, int at) { MyUtil::setItemInfo(cell, rewards[at - 1]); });
        showFigure(widget.get("icon_monster"), args["id"]);
    }
};

// Seven rewards, enough for a full row of five and a second one begun.
static Value someRewards() {
    return {{"reward", "I2300001,12;I2600001,30;I2400002,6;I2402002,6;I3500000,9;I6100001,3;E3000031,1"}, {"id", "b9901"}};
}
PANEL(Panel_saodang_reward, .layerLv = 3, .shade = 1, .sample = someRewards);
