/*
 * Fills a list row from a player record, collects the players nearby as such records, and opens
 * the menu for one of them. The three share nothing but the record's field names, so a record from
 * inSight() fits both show() and PlayerMenu::open().
 */
#include "app/ui/players/player_row.h"

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/job_name.h"
#include "app/myutil/membership.h"
#include "app/net/NetClient.h"

using namespace Const;

// Not everybody's record does. A message leaves the field out for who is away.
static bool tellsWhoIsThere(const Value& player) {
    // The record's type is asked as well, since a field left out of a message still belongs to its
    // type and then means away.
    const RecordType* type = player.recordType();
    return player.has("isOnLine") || (type && type->hasField("isOnLine"));
}

void PlayerRow::show(Node row, const Value& player) {
    int job = player["vocation"].i();
    row.get<Image>("img_head").load(Player_Head[job]);
    row.get<Text>("txt_mingcheng").set(net().getRealName(player["name"]));
    row.get<Text>("txt_dengji").set(player["lv"].str() + "级");
    row.get<Text>("txt_zhiye").set(jobName(job));
    MyUtil::setKZLZIcon(row.get("panel_lz"), player.has("zuanInfo") ? player["zuanInfo"] : Value());

    constexpr int kOfflineOpacity = 130;
    // A missing isOnLine reads as 0, so without the first test every record that knows nothing of
    // presence would turn grey.
    const bool offline = tellsWhoIsThere(player) && player["isOnLine"].i() == 0;
    // Set in both cases, because a reused row may still be grey from the player before. Buttons
    // keep their normal look even while the player is offline.
    for (Node part : row.children())
        if (part.kind() != Button::kKind) part.setGray(offline).setOpacity(offline ? kOfflineOpacity : 255);
}

Value PlayerRow::inSight() {
    List players;
    // These records carry no isOnLine and no zuanInfo. The team and guild ids are stored as
    // strings.
    for (const std::string& id : MainRole::getNearPlayer()) {
        CCNetGhost player = NetCC::getGhostByID(id);
        players.push({{"id", id},
                      {"name", player.NetAttr(net_name)},
                      {"serverId", player.NetAttr(net_serverid)},
                      {"lv", player.NetAttr(net_level)},
                      {"vocation", player.NetAttr(net_job)},
                      {"teamId", player.NetAttr(net_teamid).str()},
                      {"familyId", player.NetAttr(net_guild_id).str()},
                      {"familyname", player.NetAttr(net_guild_name).str()}});
    }
    return players;
}

void PlayerMenu::open(const Value& player, std::initializer_list<Entry> entries, const Value& at) {
    if (player["id"] == net().mId) return;
    List buttons;
    // Entries go over in the caller's order.
    for (Entry entry : entries) buttons.push(entry);
    LayerManager::open("Panel_playertips", {{"player_info", player}, {"btn_tab", buttons}, {"pos", at}});
}
