// The two reminders that a followed boss is back. Both lead into the boss hall.

#include "app/manager/config/boss.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/colored.h"
#include "app/myutil/creatures.h"
#include "app/myutil/map_conditions.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

constexpr char kBossHall[] = "Panel_jzboss_base";

const char* markOf(int type) {
    if (type <= 7 && type != 2) return "【福利】";
    switch (type) {
        case 8:
        case 9:
        case 10:
        case 20:
        case 21: return "【材料】";
        case 12: return "【法宝】";
        case 13:
        case 14:
        case 15:
        case 23: return "【元素】";
        case 17: return "【转生】";
        default: return "【跨服】";
    }
}

Value firstMonsterOf(const Value& groupId) {
    Value first;
    for (const Value& boss : getTJBossListByGroupId(groupId).items())
        if (!first || boss["index"].i() < first["index"].i()) first = boss;
    return getMonster(first["monConfig"]);
}

std::string conditionsText(const Value& mapId) {
    Value conditions = MyUtil::getMapJoinConditions(mapId).entries;
    std::string text;
    for (const Value& condition : conditions.items()) util::addPart(text, "·", colored(condition["text"], condition["state"] == true));
    return "进入条件:" + (text.empty() ? "无" : text);
}

Value someBosses() {
    Value alive = List{};
    for (const Value& boss : gameTJBoss.rows().items())
        if (alive.size() < 3) alive.push({{"id", boss["id"]}});
    return {{"aliveList", alive}, {"totalItem", 5}};
}

Value someGroup() { return Record{{"groupId", getAllTJBossInfoBytype(2)[1]["groupId"]}}; }

}  // namespace

// The ordinary bosses that are up: {aliveList, totalItem}.
class Panel_boss_focus : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_guanzhu.csb"); }

    void onUpdate(const Value& args) override {
        Value bosses = List{};
        for (const Value& entry : args["aliveList"].items())
            if (Value boss = getTJBossInfo(entry["id"])) bosses.push(boss);
        widget.get<Text>("txt_count").set(formatText("%d/%d", {bosses.size(), args["totalItem"].i()}));
        Com_listView(widget.get("list"), bosses, [this](Node cell, const Value& boss) { showBoss(cell, boss); });
    }

private:
    void showBoss(Node cell, const Value& boss) const {
        constexpr int kRareBosses = 3;
        Value monster = getMonster(boss["monConfig"]);
        cell.get<Text>("txt_name").set(boss["name"] ? boss["name"] : monster["name"]);
        cell.get<Text>("txt_lv").set("Lv." + (boss["lv"] ? boss["lv"] : monster["lv"]).str());
        showMonsterHead(cell.get("img_head"), monster);
        showWordedArt(cell.get("img_rank"), "montitle/" + boss["backImg"].str() + ".png", "已刷新", "button.danger");
        cell.get("btn_look").onClick([this, boss] {
            close();
            LayerManager::open(kBossHall, {{"tab", kRareBosses}, {"auto_monstr", boss["groupId"]}});
        });
    }
};
PANEL(Panel_boss_focus, .layerLv = 1, .notHideMainUI = true, .sample = someBosses);

// A group of welfare bosses: {groupId}.
class Panel_focus_fuli : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_guanzhu_fuli.csb"); }

    void onUpdate(const Value& args) override {
        model_.remove();
        Value groupId = args["groupId"];
        Value group = getGameBossGroup(groupId);
        if (!group) return close();

        int type = group["tabType"].i();
        widget.get<Text>("txt_name").set(group["bossName"].str() + markOf(type));
        showRewards(group["rewardItem"].str());
        Value monster = firstMonsterOf(groupId);
        widget.get<UIRichText>("txt_condition").setString(conditionsText(monster["mapId"]));
        if (monster) model_ = MyUtil::showCreature(widget.get("node_model"), monster["resId"], monster["name"], {.scale = 1.5f});
        widget.get("btn_look").onClick([this, groupId] {
            LayerManager::open(kBossHall, getBossHallPage(groupId));
            close();
        });
    }

private:
    void showRewards(const std::string& ids) const {
        constexpr size_t kShown = 2;
        Value rewards = List{};
        for (const std::string& id : util::split(ids, ","))
            if (!id.empty() && rewards.size() < kShown) rewards.push(id);
        Com_listView(widget.get("list_reward"), rewards, [](Node cell, const Value& id) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = id});
            cell.get("img_better").setVisible(net().isBatterthanWear(id, true));
        });
    }

    Node model_;
};
PANEL(Panel_focus_fuli, .layerLv = 1, .notHideMainUI = true, .sample = someGroup);
