// The boss bounty: groups of four bosses, each with a reward for killing them all. {grade} or {tab} is the group to show.
#include <algorithm>

#include "app/const/Const.h"
#include "app/const/item_ids.h"
#include "app/manager/config/digging.h"
#include "app/manager/config/monsters.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/window.h"

namespace {

struct Group {
    int id = 0, status = 0, killed = 0;
    bool isFirstClear = false;                     // else its reward is the daily one
    Value bosses = List{};                         // {row of GameJNBoss, killed}
};

std::vector<Group> readGroups(const Value& state) {
    std::vector<Value> bosses;
    for (const Value& boss : state["bossList"].items())
        if (Value row = GameConfigManager::getJNBossById(boss["intValue"])) bosses.push_back({{"row", row}, {"killed", boss["intValue2"]}});
    std::ranges::sort(bosses, {}, [](const Value& boss) { return boss["row"]["index"].i(); });

    std::vector<Group> groups;
    for (const Value& entry : state["groupList"].items()) {
        Group group{.id = entry["intValue"].i(), .status = entry["intValue3"].i(), .isFirstClear = entry["intValue2"] == 1};
        for (const Value& boss : bosses) {
            if (boss["row"]["tabType"] != group.id) continue;
            group.bosses.push(boss);
            group.killed += boss["killed"] == 1;
        }
        if (!group.bosses.empty()) groups.push_back(group);
    }
    std::ranges::sort(groups, {}, &Group::id);
    return groups;
}

}  // namespace

class Panel_boss_xuanshang : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_bossxuanshang_index.csb");
        Image slogan = widget.get<Image>("img_slogan");
        MyUtil::downAndLoadTexture(slogan, "imgbg/bg_xuanshang.jpg", true);
        slogan.setVisible(slogan.loaded());        // a stand-in would cover the words
        MyUtil::showBinEffect(ClaimRow::kGlow, widget.get("btn_get"));
        widget.get("btn_get").onClick([this] { claim(); });

        tabs_ = Com_listView(widget.get("list_type"), 0, [this](Node cell, const Value&, int position) {
            showTab(cell, groups_[position - 1]);
        });
        tabs_.addSelectListener([this](Node, const Value&, int position) { showGroup(position); });
        bosses_ = Com_listView(widget.get("list_boss"), 0, [this](Node cell, const Value& boss, int position) {
            showBoss(cell, boss, position);
        });
        wish_ = args["grade"];
        draw();
        return widget;
    }

    void onOpen(const Value& args) override {
        on(EVENT_BOSS_XUANSHNAG, [this] { draw(); });
        wish_ = args["grade"] ? args["grade"] : args["tab"];
        net().sendPbMsg(C_1126_NULL);
    }

private:
    void draw() {
        const Value& state = net().getXuanShangInfo();
        if (!state["bossList"]) return;
        groups_ = readGroups(state);
        net().setBossXSRed(positionOf(&Group::status, Const::Active_CanGet) > 0);
        if (wish_) followWish(*wish_);
        wish_.reset();

        int count = static_cast<int>(groups_.size());
        tabs_.setData(count);
        if (count > 0) tabs_.setSelected(selected_ <= count ? selected_ : 1);
    }

    void followWish(const Value& group) {
        int position = group ? positionOf(&Group::id, group.i()) : positionOf(&Group::status, Const::Active_CanGet);
        if (!position && !group) position = positionOf(&Group::status, Const::Active_NotGet);
        if (position) selected_ = position;
    }

    static void showTab(Node cell, const Group& group) {
        std::string name = LangConst["monName"][group.id].str();
        cell.get<Text>("title").set(formatText("%s(%d/%d)", {name, group.killed, group.bosses.size()}));
        cell.get("img_red").setVisible(group.status == Const::Active_CanGet);
    }

    void showGroup(int position) {
        selected_ = position;
        const Group& group = groups_[position - 1];
        highlighted_ = 0;
        for (int place = static_cast<int>(group.bosses.size()); place > 0; --place)
            if (group.bosses[place]["killed"] != 1) highlighted_ = place;
        bosses_.setData(group.bosses);
        showReward(group);
    }

    void showBoss(Node cell, const Value& boss, int position) {
        constexpr int kGoEffect = 470045;
        Value id = boss["row"]["resId"];
        Value monster = GameConfigManager::getMonster(id);
        bool alive = boss["killed"] != 1;
        showMonsterPicture(cell.get("img_head"), "picicon/jbosshead/" + id.str() + ".png", monster);
        cell.get("img_head").setGray(!alive);
        cell.get<Text>("txt_name").set(monster["name"]);
        cell.get<Text>("txt_lv").set("Lv." + monster["lv"].str());
        cell.get("img_kill").setVisible(!alive);
        cell.get("img_frame").setVisible(position == highlighted_);
        for (const char* way : {"btn_go", "node_go"})
            cell.get(way).onClick([this, boss] { goTo(boss); }).setVisible(position == highlighted_);
        MyUtil::removeBinEffectFrom(cell.get("node_go"));
        if (alive) MyUtil::showBinEffect(kGoEffect, cell.get("node_go"));
        cell.onClick([this, alive, position] {
            if (!alive) return;
            highlighted_ = position;
            bosses_.refresh();
        });
    }

    void showReward(const Group& group) const {
        bool claimed = group.status == Const::Active_HasGet;
        widget.get<Text>("txt_kind").set(group.isFirstClear ? "首通奖励" : "每日奖励");
        widget.get("btn_get").setVisible(group.status == Const::Active_CanGet);
        widget.get("img_get").setVisible(claimed);
        widget.get("txt_goal").setVisible(group.status == Const::Active_NotGet);

        Value row = group.bosses[1]["row"];
        std::vector<MyUtil::ItemInfo> rewards = MyUtil::itemsOf(group.isFirstClear ? row["first"] : row["day"]);
        Node list = widget.get("list_reward").setVisible(!claimed);
        Com_listView(list, rewards.size(), [rewards](Node cell, const Value&, int position) {
            MyUtil::ItemInfo reward = rewards[position - 1];
            reward.showEffect = reward.id == ItemId::kLevelPillPart;
            MyUtil::setItemInfo(cell, reward);
        });
    }

    void goTo(const Value& boss) const {
        constexpr int kHighestGrade = 14;          // of the boss hall
        if (boss["killed"] == 1) return MyUtil::showTxtTips("boss已死亡");
        int grade = std::min(GameConfigManager::getMonster(boss["row"]["resId"])["dengjie"].i(), kHighestGrade);
        if (Value transfer = boss["row"]["mapId"]) net().flyByTransfer(transfer);
        else LayerManager::open("Panel_jzboss_base", {{"grade", grade}});
        close();
    }

    void claim() {
        if (groups_.empty() || groups_[selected_ - 1].status != Const::Active_CanGet) return;
        auto askAgain = [] { net().sendPbMsg(C_1126_NULL); };
        ask(C_1127_IntIdMsg, {{"intValue", groups_[selected_ - 1].id}}, {.store = askAgain, .refused = askAgain});
    }

    int positionOf(int Group::* field, int value) const {       // 0: none
        auto found = std::ranges::find(groups_, value, field);
        return found == groups_.end() ? 0 : static_cast<int>(found - groups_.begin()) + 1;
    }

    std::vector<Group> groups_;
    Com_listView tabs_, bosses_;
    int selected_ = 1, highlighted_ = 0;
    std::optional<Value> wish_;                    // while a group is still to be chosen: the opener's, or nothing for the most useful
};
PANEL(Panel_boss_xuanshang);
