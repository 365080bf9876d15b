// Which message of the world does what.
#include "app/net/NetClient.h"

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

// Values and skills ----------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_353_updatePlayerAttr) { net()._setPlayerAtr(msg); }
SERVER_MESSAGE(S_399_updatePlayerAttr) { net()._setPlayerAtr(msg, true); }
SERVER_MESSAGE(S_3003_updatePlayerAttr) { net().dealStatusChange(msg); }
SERVER_MESSAGE(S_351_SkillUseResp) { SkillControl::handle_use_skill(msg); }
SERVER_MESSAGE(S_352_Str3Msg) { SkillControl::handle_break_skill(msg["strValue"]); }
SERVER_MESSAGE(S_368_YinchangResp) { SkillControl::handle_enter_chaint(msg); }
SERVER_MESSAGE(S_403_Str3Msg) { SkillControl::play_fs_text(msg); }
SERVER_MESSAGE(S_354_IdMsg) { net()._avatarDie(msg); }
SERVER_MESSAGE(S_357_ReliveResp) { net()._avatarReliveResp(msg); }
SERVER_MESSAGE(S_20_Str2Msg) { net().onAvatrTranser(msg["strValue"], msg["strValue2"]); }
SERVER_MESSAGE(S_21_Str2Msg) { net().onAvatrTranser(msg["strValue"], 0); }

SERVER_MESSAGE(S_154_MoveResp) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(msg["id"]);
    bool runs = avatar.NetAttr(Const::net_type) == Const::GHOST_PLAYER;
    // Players run and everything else walks. The player's own id is skipped, so this message does
    // not steer the own figure.
    if (msg["id"] != net().mId) avatar.startAutoMoveToPos(msg["x"].i(), msg["y"].i(), runs ? Const::move_to_pos : Const::walk_to_pos);
}

// The server corrected a move. Only the raw frame tells whose.
SERVER_MESSAGE(S_155_Int2Str2Msg) {
    // A decoded record has a type and is left alone; the raw frame offers readString, which yields
    // the id.
    if (msg.recordType()) return;
    Value id = msg["readString"]();
    trace("msg", "move corrected", id);
    // Corrections of other figures end with the trace.
    if (id == net().mId) MainRole::quickDoNextAction();
}

// Sight ----------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_4001_InitEyePlayer) {
    for (const Value& player : msg["chrList"].items()) net()._addUsers(player);
}
SERVER_MESSAGE(S_4002_InitEyeMonster) {
    for (const Value& monster : msg["chrList"].items()) net()._addMonster(monster);
}
SERVER_MESSAGE(S_4004_InitEyeTrap) {
    for (const Value& trap : msg["chrList"].items()) net()._addTrap(trap);
}

SERVER_MESSAGE(S_4005_InitEyeHero) {
    for (const Value& pet : msg["chrList"].items()) net()._addHero(pet);
    // Sent once after the whole list, not for each pet.
    net().dispatchEvent(EVENT_JINRITUIJIAN_CWQM_CHANGE);
}

SERVER_MESSAGE(S_4006_InitEyePet) {
    for (const Value& pet : msg["chrList"].items()) {
        net().addEyeHero(pet);
        // Every pet in sight is stored, but only the one whose chrId is the player's sets the own
        // pet status.
        if (pet["chrId"] == net().mId) net().setEyePetStatus(pet["status"]);
    }
}

SERVER_MESSAGE(S_159_IdMsg) { net().ghostRemoveEyePet(msg["strValue"]); }
SERVER_MESSAGE(S_173_NoticeMultipleToLeaveResp) {
    for (const Value& id : msg["list"].items()) net()._ghostRemove(id);
}

// Drops. Those of another map come just after a change of maps.

SERVER_MESSAGE(S_4003_InitDropItemsResp) {
    // doEnterMap sets mCurMapId, so drops that belong to another map are discarded instead of
    // being placed on this one.
    if (msg["mapId"] != net().mCurMapId) return;
    // A result of 1 marks a drop the player may pick up. These came with the view of the map, so
    // they appear without the animation of falling.
    for (const Value& drop : msg["chrList"].items()) net()._addDropItem(drop, drop["result"] == 1, false);
}

SERVER_MESSAGE(S_301_DropItemResp) {
    // The same test as for drops already lying there; the event is held back as well when the map
    // differs.
    if (msg["mapId"] != net().mCurMapId) return;
    net()._addDropItems(msg);
    net().dispatchEvent(EVENT_ADD_DROPITEMS);
}

SERVER_MESSAGE(S_306_IntStrMsg) { net()._ghostRemove(msg["strValue"]); }

SERVER_MESSAGE(S_343_IdMsg) {                      // now the player may pick it up
    Avatar drop = CCGhostManager::getPixesGhostByID(msg["strValue"]);
    // The drop may have gone before this message arrives; then there is nothing to update.
    if (!drop.getNetGhost()) return;
    // The owner is set before the name is drawn again, so that the name can follow the new state.
    drop.getNetGhost().setNetValue(Const::net_item_owner, 1);
    drop.setItemName();
}

SERVER_MESSAGE(S_401_PickPlayerChangeResp) {       // whose loot a monster will be
    if (result != 0) return;
    // The monster may be out of sight. The name is then not stored, but the event still goes out
    // with the whole message.
    if (CCNetGhost monster = NetCC::getGhostByID(msg["id"])) monster.setNetValue(Const::attr_guishu_name, msg["name"]);
    net().dispatchEvent(EVENT_OWNER_CHANGED, {{"msg", msg}, {"result", result}});
}
