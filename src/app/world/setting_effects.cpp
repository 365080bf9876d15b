// What a change of the settings does at once to who is on the screen; and automatic shielding, which hides more while it
// lasts without being the player's choice.
#include "app/UserConfig.h"

#include <vector>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/AIManager.h"
#include "app/control/PickupHeroManager.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/buff/BuffManager.h"
#include "app/net/NetClient.h"
#include "app/world/HeadManager.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;

namespace UserConfig {

// autoShield and autoShieldStepOne bring AVATAR_LIMIT down to this, and a lower limit stays as it
// is.
constexpr int kShieldedPlayers = 10;               // the limit while many are hidden by themselves

// Calls back for the near ghosts of one kind. An id whose avatar can't be found is passed over, so
// the callback may use its avatar without testing it.
static void eachAvatar(int kind, const std::function<void(const Avatar&)>& call) {
    for (const std::string& id : NetCC::getNearGhost(kind, true))
        if (Avatar avatar = CCGhostManager::getPixesGhostByID(id)) call(avatar);
}

// Takes a plain function pointer, so the lambdas given here can't capture; they ask net() again
// when they run.
static void eachPlayer(void (*redraw)(const CCNetGhost&)) {
    eachAvatar(GHOST_PLAYER, [&](const Avatar& avatar) { redraw(avatar.getNetGhost()); });
}

// Touches monsters whose quality equals the number exactly: ShieldMon passes 1 and ShieldBoss 3,
// and a monster of another quality keeps its state.
static void showMonsters(int quality, bool shown) {
    eachAvatar(GHOST_MONSTER, [&](const Avatar& monster) {
        if (monster.NetAttr(net_monster_quality) == quality) monster.setShowHide(shown);
    });
}

// The own id is passed separately after the players in sight, so that the setting reaches the
// player's own effect too.
static void showLeagueEffects() {
    bool shown = G_ShieldLianSaiEffect == 0;
    eachAvatar(GHOST_PLAYER, [&](const Avatar& player) { BuffManager::shieldLianSaiEffect(player.NetAttr(net_id), shown); });
    BuffManager::shieldLianSaiEffect(net().mId, shown);
}

// Applies one setting to what is already on the screen. The value is read from Data, so it has to
// be stored there before this is called. A key that isn't named below has no effect here. With
// isInit set, ShowDanger and IsAutoDrugHp do nothing.
void checkSpecialConf(std::string_view key, bool isInit) {
    int value = Data[key].i();
    if (key == "ShieldTitle")
        eachAvatar(GHOST_PLAYER,
                   [](const Avatar& player) { HeadManager::show_player_title(player.NetAttr(net_id), player.getNameSprite()); });
    else if (key == "ShieldWing")
        eachPlayer([](const CCNetGhost& player) {
            net().updateAvatarShow(player, true);
            net().updateWingEffectShow(player, true);
        });
    else if (key == "ShieldFaBao") eachPlayer([](const CCNetGhost& player) { net().updateFabaoShow(player, true); });
    else if (key == "ShieldZhenFa") eachPlayer([](const CCNetGhost& player) { net().updateZhenfaShow(player); });
    else if (key == "ShieldShenShou") eachPlayer([](const CCNetGhost& player) { net().updateShenShouEffectShou(player); });
    else if (key == "ShieldTeam" || key == "ShieldGuild" || key == "AVATAR_LIMIT") updatePlayerShow();
    else if (key == "ShieldPet")
        eachAvatar(GHOST_HERO, [&](const Avatar& pet) {
            // The player's own pet is left alone. For the others 0 means shown, and any other
            // value hides, so 1 and the 2 of automatic shielding act alike.
            if (pet.NetAttr(net_owner_id) != net().mId) pet.setShowHide(value == 0);
        });
    else if (key == "ShieldPetName") eachAvatar(GHOST_HERO, [](const Avatar& pet) { HeadManager::set_hero_title(pet.NetAttr(net_id)); });
    else if (key == "ShieldMon") showMonsters(1, value == 0);
    else if (key == "ShieldBoss") showMonsters(3, value == 0);
    else if (key == "ShowHeadHp") net().setPlayerValue(net_show_hp, value);
    else if (key == "autoShield") MainRole::isSetAutoShield = false;
    else if (key == "ShieldLianSaiEffect") showLeagueEffects();
    else if (key == "ShowDanger" && !isInit) AIManager::showDangerHp();
    else if (key == "IsAutoDrugHp" && !isInit) AIManager::checkAutoUseDrug();
}

// Automatic shielding ----------------------------------------------------------------------------------------------

static void lowerLimit() {
    // Lowers and never raises: a limit of 30 becomes 10, one of 6 stays 6.
    if (G_AVATAR_LIMIT > kShieldedPlayers) setConf("AVATAR_LIMIT", kShieldedPlayers);
}

// The full step: it works while the autoShield setting is 1, marks itself in isSetAutoShield, then
// hides all kinds that getAutoShieldKey lists. The autoShield branch of checkSpecialConf takes the
// mark away again.
void autoShield() {
    if (getConf("autoShield") != 1) return;
    MainRole::isSetAutoShield = true;
    // Written as 2 rather than 1, which keeps it distinct in the stored settings while tests such
    // as "== 0" and "> 0" still read it as hidden.
    for (const Value& key : getAutoShieldKey().items()) setConf(key.str(), 2);
    lowerLimit();
}

// The milder step: pet names and the player limit alone. It leaves isSetAutoShield untouched, so
// that flag tells of the full step and not of this one.
void autoShieldStepOne() {
    if (getConf("autoShield") != 1) return;
    setConf("ShieldPetName", 2);
    lowerLimit();
}

// Players and drops in sight ---------------------------------------------------------------------------------------

void updatePlayerShow() {
    std::vector<std::string> players = NetCC::getNearGhost(GHOST_PLAYER, true);
    // How many must still go: 14 in sight with a limit of 10 gives 4. Zero or less means that
    // there is room for all.
    int tooMany = static_cast<int>(players.size()) - G_AVATAR_LIMIT;
    std::vector<Avatar> others;                    // they are hidden last
    // Whoever is hidden counts against the surplus, also when a guild or team setting was the
    // reason, so fewer others have to go.
    auto hide = [&](const Avatar& player) {
        player.setShowHide(false);
        --tooMany;
    };
    for (const std::string& id : players) {
        Avatar player = CCGhostManager::getPixesGhostByID(id);
        if (!player) continue;
        // An empty name or team id matches nobody; without this test two players who both lack a
        // guild would pass as members of the same one.
        auto sharesOwn = [&](int key) {
            std::string theirs = player.NetAttr(key).str();
            return !theirs.empty() && theirs == net().getPlayerValue(key).str();
        };
        bool guild = sharesOwn(net_guild_name), team = sharesOwn(net_teamid);
        // The player being aimed at stays visible whatever the settings say, and isn't put among
        // the others, so the second pass can't hide it either.
        if (MainRole::_aimGhostID == id) player.setShowHide(true);
        else if ((guild && G_ShieldGuild > 0) || (team && G_ShieldTeam > 0)) hide(player);
        else if ((guild || team) && tooMany > 0) hide(player);
        else {
            // Shown for now. How many of these must go is known after the whole list has been
            // walked, since guild and team members further on may still lower the surplus.
            player.setShowHide(true);
            others.push_back(player);
        }
    }
    // With 14 in sight, a limit of 10 and 3 guild members, the first pass hides those 3 and leaves
    // a surplus of 1, so one of the others is hidden here and 10 remain.
    for (const Avatar& player : others)
        if (tooMany > 0) hide(player);
}

void refreshDropItems() {
    MainRole::cleanNeedPickItems();
    PickupHeroManager::cleanNeedPickItems();
    eachAvatar(GHOST_ITEM, [](const Avatar& drop) { HeadManager::set_item_name(drop.NetAttr(net_id)); });
}

}  // namespace UserConfig
