/*
 * Draws the card of a six-path map from configuration rows and serves the daily counts, the help
 * pages and the leave message of the dungeon's windows. showCard() fills the pictures and titles
 * itself, then passes the map id, the difficulty and the event ids on to showBoss(), showEvents()
 * and showTerms(). Those look up their own rows, so each can also be called alone to refresh its
 * part of a card. No state is kept between calls: the nodes are found by name below the one passed
 * in, so a layout has to contain those names.
 */
#include "app/panels/six_paths/dungeon.h"

#include <algorithm>

#include "app/manager/config/league.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/skills.h"
#include "app/myutil/colored.h"
#include "app/myutil/creatures.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace SixPaths {

Value bossOf(const Value& mapId) { return getMonster(getGameLiuDaoMapById(mapId)["monsterId"]); }

// Ids without a row are dropped, so the result can be shorter than the input, and its positions
// don't match those of the ids.
Value eventsOf(const Value& ids) {
    List buffs;
    for (const Value& id : (ids.isList() ? ids : util::splitList(ids, ",")).items())
        if (Value row = getGameLiuDaoMapShiJianCfg(id)) buffs.push(row["buffId"]);
    return buffs;
}

std::string eventText(const Value& buffId) { return getBuffWords(buffId)["name"].str() + "<br/>" + getBuffWords(buffId)["desc2"].str(); }

// The card ---------------------------------------------------------------------------------------------------------

void showCard(Node card, const Value& mapId, const Value& difficulty, const Value& eventIds) {
    Value map = getGameLiuDaoMapById(mapId);
    showArtOver(card.get("img_bg"), "imgbg/" + map["smallBg"].str());
    showWordedArt(card.get("img_title"), map["imgName"].str(), map["name"].str());
    // Lists count from 1, hence the + 1 in the fallback text: difficulty 1 reads the second entry.
    showWordedArt(card.get("img_level"), getGameLiuDaoMapLevelCfg(difficulty)["name"].str(),
                  LangConst["difficult2text"][difficulty.i() + 1].str(), "button.danger");
    showBoss(card.get("node_monster"), mapId, 20);
    showEvents(card.get("list_shijian"), eventIds);
    showTerms(card, mapId, difficulty);
}

void showTerms(Node card, const Value& mapId, const Value& difficulty) {
    constexpr double kTenThousand = 10000;
    Value level = getGameLiuDaoMapLevelCfg(difficulty);
    // A limit of 8000000 is shown as 800万.
    card.get<Text>("txt_power").set(numberText(level["zhanli"].num() / kTenThousand) + "万");
    showRewards(card.get("list_reward"), level["panelIitems"]);
    Com_listView(card.get("list_skill"), getGameLiuDaoMapById(mapId)["skillId"], [](Node cell, const Value& skill) {
        MyUtil::loadTextureToVirutalSize(cell.get("icon"), "skill/" + skill.str() + ".jpg", true).onClick([skill] { showSkillTip(skill); });
    });
}

void showEvents(Node list, const Value& eventIds) {
    Com_listView(list, eventsOf(eventIds), {.hideTailItem = true}, [](Node cell, const Value& buffId) {
        Image icon = cell.get<Image>("Image_39");
        // If the buff's own picture doesn't load, an emblem with the first character of its name
        // stands in. The "?" added to the name makes sure that there is a first character even
        // when the name is empty.
        if (!icon.load("buff/" + getBuff(buffId)["icon"].str() + ".jpg").loaded())
            icon.load("emblem:purple " + MyUtil::convertToCharTable(getBuffWords(buffId)["name"].str() + "?").front() + " -");
        MyUtil::regisTouchTipsListener(icon, {{"desc", eventText(buffId)}});
    });
}

void showBoss(Node place, const Value& mapId, float offsetY) {
    // Emptied first, so that a second call replaces the creature instead of adding another.
    // Without a "resId" the place stays empty.
    place.removeChildren();
    const Value boss = bossOf(mapId);
    if (boss["resId"]) MyUtil::showCreature(place, boss["resId"], boss["name"], {.offX = -50, .offY = offsetY, .scale = 0.6f});
}

void showRewards(Node list, const Value& itemIds) {
    Com_listView(list, itemIds, [](Node cell, const Value& id) { MyUtil::setItemInfo(cell, {.id = id, .is_bind = 1}); });
}

void showSkillTip(const Value& skill) { LayerManager::open("Panel_skill_tips", {{"isJpg", true}, {"skill_lv", 1}, {"skill_id", skill}}); }

// Around it --------------------------------------------------------------------------------------------------------

// The first participations of a day are those that own the boss's reward.
void showCounts(Node window, int participationsLeft) {
    auto show = [window](const char* node, int left, int all) {
        window.get<Text>(node).set(formatText("%d/%d", {left, all})).setColor(metTint(left > 0));
    };
    int participations = getGameLiuDaoMapConstByKey("enter_count").i();
    int ownerships = getGameLiuDaoMapConstByKey("guishu_count").i();
    // Participations used up are taken off the ownerships. With 5 and 3 a day and 4 participations
    // left, one is used and 3 - 1 = 2 ownerships remain; with 1 left it would be 3 - 4, which is
    // raised to 0.
    show("txt_left", std::max(ownerships - (participations - participationsLeft), 0), ownerships);
    show("txt_left_canyu", participationsLeft, participations);
}

void bindHelp(Node window) {
    Node help = window.get("lay_desc");
    for (int page = 1; const Value& text : LangConst["liudaomap_desc"].items())
        SetText::showIn(help.get("txt_desc_" + std::to_string(page++)), text.str());
    window.get("btn_desc").onClick([help] { help.setVisible(true); });
    help.get("btn_back").onClick([help] { help.setVisible(false); });
}

void leaveLobby() {
    // The answer depends on which panels are open at the moment of the call, so the order in which
    // windows open and close matters.
    if (!LayerManager::isPanelOpened("Panel_liudaomap_team")) net().sendPbMsg(C_2697_NULL);
}

}  // namespace SixPaths
