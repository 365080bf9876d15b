/*
 * Keeps the list on the left and the selected boss on the right in step. takeList() stores the
 * server's bosses, entriesOfList() gathers them into groups, the derived page puts those into
 * boss_list, and showList() draws and selects them. Each selection then goes through
 * showSelected() to the page's setRightMessageInfo(). Rows count from 1 and index boss_list
 * directly, so after changing it showList() has to run before the rows are used again.
 */
#include "app/panels/boss/boss_list_page.h"

#include <algorithm>
#include <map>

#include "app/const/ItemConst.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/maps.h"
#include "app/myutil/creatures.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

void BossHall::showBoss(Node page, const Value& group, const Value& model, bool dropsGlow) {
    Node stage = page.get("Image_4");
    // Otherwise the model of the boss selected before would stay on the stage.
    stage.removeChildren();
    if (model) MyUtil::showCreature(stage, model, group["bossName"], {.offX = -35, .offY = -50});
    page.get<Text>("monster_name").set(group ? nameWithLevel(group) : "");
    page.get("lay_award").setVisible(bool(group));
    Com_listView(page.get("list_award"), util::splitList(group["rewardItem"], ","), [dropsGlow](Node cell, const Value& id) {
        // Puts an underscore before the id unless it has one: "101" becomes "_101", and "_101"
        // stays.
        std::string unbound = id.str().starts_with('_') ? id.str() : "_" + id.str();
        MyUtil::setItemInfo(cell, {.id = unbound, .showEffect = dropsGlow});
    });
}

void BossListPage::setUp(const std::string& layout, const std::string& background) {
    widget = LayerManager::LoadWidget(layout);
    MyUtil::downAndLoadTexture(widget.get("img_bg"), background, true);
    list_ = Com_listView(widget.get("list_monster"), List{}, [this](Node row, const Value&, int position) {
        setMonsterListItem(row, boss_list[position - 1]);
    });
    list_.addSelectListener([this] { showSelected(); });
    // Nothing is listed yet, so this passes null and empties the right side.
    showSelected();
}

void BossListPage::takeList(const Value& bosses) {
    bossInfo = bosses;
    toldAt_ = net().getServerTime();
}

std::vector<RareBossEntry> BossListPage::entriesOfList() const {
    std::map<int, RareBossEntry> byGroup;
    for (const Value& boss : bossInfo.items()) {
        Value id = boss["strValue"];
        Value placement = getTJBossInfo(id);
        Value group = getGameBossGroup(placement["groupId"]);
        if (!isListedInHall(placement) || !lists(group)) continue;

        // The first boss of a group creates its entry and gives it the monster; later ones just
        // add their maps.
        RareBossEntry& entry = byGroup.try_emplace(group["id"].i(), RareBossEntry{group, placement["monConfig"]}).first->second;
        const int state = boss["intValue"] == 1;           // else it rests
        // Once one boss is up the group stays up, whatever the later ones say.
        if (entry.refresh_state != 1) entry.refresh_state = state;
        if (net().getFocusInfoById(id)) entry.focus_state = true;
        // The wait is in milliseconds from the list's arrival: told at 1000000 with 60000 to go,
        // the boss is up at 1060000.
        entry.map_id.push_back({placement["mapId"], id, state, toldAt_ + boss["strValue2"].num()});
    }
    std::vector<RareBossEntry> entries;
    for (auto& [id, entry] : byGroup) {
        // Callers take the first map as the group's own, for entry conditions for instance, so
        // this order decides more than the cells' places.
        std::ranges::stable_sort(entry.map_id, {}, [](const RareBossMap& map) { return getMapInfo(map.map_id)["index"].num(); });
        entries.push_back(std::move(entry));
    }
    return entries;
}

int BossListPage::positionOf(const Value& groupId) const {
    auto found = std::ranges::find(boss_list, groupId.i(), &RareBossEntry::groupId);
    return found == boss_list.end() ? 1 : static_cast<int>(found - boss_list.begin()) + 1;
}

void BossListPage::showList(int position) {
    List groups;
    for (const RareBossEntry& entry : boss_list) groups.push(entry.group);
    list_.setData(groups);
    // A position past the end falls on the last row, 9 of 5 becoming 5; an empty list selects 0,
    // for which selectedEntry() gives null.
    list_.markSelected(boss_list.empty() ? 0 : std::clamp(position, 1, static_cast<int>(boss_list.size())));
    showSelected();
}

// Points into boss_list, so the pointer mustn't be kept beyond the next change of the list.
RareBossEntry* BossListPage::selectedEntry() {
    int position = list_.getSelected();
    bool isListed = position >= 1 && position <= static_cast<int>(boss_list.size());
    return isListed ? &boss_list[position - 1] : nullptr;
}

void BossListPage::showSelected() { setRightMessageInfo(selectedEntry(), list_.getSelected()); }

void BossListPage::showEntry(const RareBossEntry* entry, bool withTitle, bool dropsGlow) const {
    Value group = entry ? entry->group : Value();
    BossHall::showBoss(widget, group, entry ? Value(ItemConst::getMonsterResId(entry->monster_id)) : Value(), dropsGlow);
    bool titled = withTitle && group["bosstypeImg"];
    widget.get("lay_title").setVisible(titled);
    if (titled) MyUtil::downAndLoadTexture(widget.get("Img1_02"), "montitle/" + group["bosstypeImg"].str() + ".png");
}
