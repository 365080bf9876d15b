/*
 * Runs what a tapped link in a rich text asks for. At start-up a handler for links is registered
 * with RichText, and it hands each link to clickUrl. That splits the link at "_", looks the first
 * piece up in kVerbs and calls the function beside it with all the pieces; a link without a known
 * verb goes on to doLinkCmd. Pieces count from 1, so the verb is link[1] and the arguments start
 * at link[2]. Several verbs finish only in the server's answer, so their callbacks capture copies
 * of what they need.
 */
#include "app/myutil/links.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/TipsManager.h"
#include "app/manager/VoiceManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/map_conditions.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "engine/rich_text.h"

namespace MyUtil {

namespace {

// An argument in which "&" stands for the "_" that would have ended it.
std::string whole(const Value& argument) {
    // Ids can hold a "_" themselves, which the split would cut: "7&12" in the link comes back here
    // as "7_12".
    std::string text = argument.str();
    std::ranges::replace(text, '&', '_');
    return text;
}

// Items ---------------------------------------------------------------------------------------------------------

void showItem(const Value& id, const Value& item = {}) {
    if (ItemConst::isEquipment(id)) TipsManager::showTips({{"itemId", id}, {"itemInfo", item}, {"playerInfo", Record{}}});
    else TipsManager::show(id, item);
}

void tip(const Value& link, Node) {                // "tips_I2100001"; the unbound form "_I2100001" makes an empty piece
    // "tips__I2100001" splits into "tips", "" and "I2100001", so an empty second piece with a
    // third behind it means that the underscore has to be put back.
    Value id = link[2] == "" && link[3] ? Value("_" + link[3].str()) : link[2];
    if (GameConfigManager::getItemInfo(id)) showItem(id);
}

void tipWithUse(const Value& link, Node) {         // "tipsAct_I5300002_bagUseItem"
    Value id = link[2];
    Value row = GameConfigManager::getItemInfo(id);
    Value item = net().getItemById({}, id);
    Value actions = Value::list();
    if (!row) return;
    // Without the item in the bag there is nothing to use, so the tip shows without buttons.
    if (!item) return TipsManager::show(id);
    // Takes only the id from the row, as the function is kept in the button's parameters and runs
    // after this one has returned.
    auto tellUse = [used = row["id"]] { net().sendPbMsg(C_2168_IntStrMsg, {{"strValue", used}, {"intValue", 1}}); };
    // Looks through all pieces, so a link can name both actions and gets a button for each; the
    // verb and the id match neither name and are passed over.
    for (const Value& action : link.items()) {
        if (action != "bagUseItem" && action != "bagUseItem2") continue;
        const Record params{
            {"posX", ItemConst::packgeIndex}, {"posY", item["currentIndexY"]}, {"itemId", id}, {"iteminfo", item}, {"clickUse", tellUse}};
        actions.push({{"name", LangConst("common_use")}, {"actType", action}, {"params", params}});
    }
    TipsManager::show(id, item, actions);
}

void askForItem(const Value& owner, const Value& realId, int purpose, std::function<void(const Value& item)> show) {
    auto answered = [show = std::move(show)](const Value& body, int result) {
        // A failed request or an empty answer shows nothing at all.
        if (result == 0 && body) show(body["item"]);
    };
    net().sendPacketCallBack(C_279_IntStr2Msg, {{"strValue", owner}, {"strValue2", realId}, {"intValue", purpose}}, std::move(answered));
}

void sharedItem(const Value& link, Node) {         // item, owner, its unique id, 0
    // The fifth piece is also the purpose sent with the request, so a link that ends before it
    // does nothing.
    if (link[5]) askForItem(whole(link[3]), whole(link[4]), link[5].i(), [id = link[2]](const Value& item) { showItem(id, item); });
}

void itemOnSale(const Value& link, Node) {         // seller, unique id, count, status, price
    constexpr int kListing = 1;
    std::string seller = whole(link[2]);
    // The price is the last piece, so its absence marks an incomplete link. A player's own goods
    // are not offered to him.
    if (!link[6] || seller == net().mId) return;
    // The whole link is copied into the callback, because the panel needs its pieces when the
    // answer arrives.
    askForItem(seller, link[3], kListing, [link](const Value& item) {
        LayerManager::open("Panel_buy", {{"id", link[3]}, {"count", link[4]}, {"status", link[5]}, {"price", link[6]}, {"item", item}});
    });
}

void buy(const Value& link, Node) {
    net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", link[2]}, {"count", numberOf(link[3].str(), 1)}, {"showPanel", true}});
}

// Players, guilds and places ------------------------------------------------------------------------------------

void playerMenu(const Value& link, Node) {         // name#id#server#class#level
    // The second piece is a list of its own: "N#7&12#3#2#80" gives name "N", id "7_12", server
    // "3", class 2 and level 80.
    Value player = util::splitList(link[2], "#");
    const Record info{{"name", whole(player[1])},
                      {"id", whole(player[2])},
                      {"serverId", whole(player[3])},
                      {"vocation", player[4].num()},
                      {"lv", player[5].num()}};
    LayerManager::open("Panel_playertips", {{"player_info", info}, {"btn_tab", List{1, 2, 4, 5, 6}}});
}

void joinGuild(const Value& link, Node) {
    constexpr int kApply = 0;
    if (!link[2]) return;
    // Somebody who is in a guild already gets a message, and the list is not even requested.
    if (!MainRole::getAttr(Const::net_guild_name).str().empty()) return net().showErrTxt("您已拥有公会，无法继续申请！");
    // The link has the guild's name, and the application needs its id.
    net().sendPacketCallBack(C_871_NULL, {}, [name = link[2].str()](const Value& guilds, int result) {
        if (result != 0) return;
        for (const Value& guild : guilds["list"].items()) {
            // Names must match exactly, and the first guild that does gets the application; the
            // return below keeps the "not found" message from following it.
            if (guild["familyName"] != name) continue;
            net().sendPbMsg(C_852_IntStrMsg, {{"strValue", guild["id"]}, {"intValue", kApply}});
            // The name goes into a marked-up text, so its own markup characters have to be
            // escaped. The message follows the sending at once and does not wait for an answer.
            return net().showErrTxt("已申请加入<font color='#39a3eb'>【" + escapeMarkup(name) + "】</font>公会，正在审核中！");
        }
        net().showErrTxt("未找到该帮会");
    });
}

void goThere(const Value& link, Node) {            // map, x, y
    if (!link[4]) return;
    Value npc = GameConfigManager::getMapInfo(link[2])["npcId"];
    // A map with an NPC is entered by way of him, and the coordinates are then not used. They
    // count when the player is already on that map or when it has no NPC.
    if (npc && link[2] != net().mCurMapId) clickTaskAction(List{"npc", npc});
    else MainRole::startAutoMoveToMap({.mapId = link[2], .x = link[3].i(), .y = link[4].i(), .flag = Const::move_to_pos});
}

void joinTeamRoom(const std::string& room) {
    const JoinConditions conditions = getMapJoinConditions("m11002");
    // Tells the first unmet condition that has a text. One without a text leaves the obstacle
    // empty, so met is tested as well below.
    if (const std::string obstacle = conditions.obstacle(); !obstacle.empty()) return showTxtTips(obstacle);
    // The order matters: the flight starts only when the conditions are met, and if it fails the
    // lobby panels stay open and no room is asked for.
    if (!conditions.met || !net().fly2Npc("N1100207", true)) return;
    // They close before the room is asked for: each tells the server that the player has left, which would end his stay in it.
    for (const char* lobby : {"Panel_liudaomap_team", "Panel_liudaomap_boss", "Panel_liudaomap_base", "Panel_liudaomap_enter"})
        LayerManager::close(lobby);
    net().sendPacketCallBack(C_2701_IntStr2Msg, {{"strValue", room}, {"strValue2", ""}, {"intValue", 1}}, [](const Value& body, int) {
        if (body) LayerManager::open("Panel_liudaomap_team", {{"msg", body}});
    });
}

void askToJoinTeamRoom(const Value& link, Node) {  // the room's id holds a "_"
    // The split has cut the id in two: "joinLiudao_12_3" is joined again to "12_3". Nothing is
    // sent before the player agrees.
    PromptManager::showPrompt("加入房间将离开当前地图，确定加入吗？", [room = link[2].str() + "_" + link[3].str()] { joinTeamRoom(room); });
}

// Others --------------------------------------------------------------------------------------------------------

void bossHall(const Value& link, Node) {           // the link command of the same name
    // The pieces already have the form of a link command, with the verb as its name, so they are
    // passed on unchanged.
    clickTaskAction(link);
    if (link[1] != "kaufuboss") LayerManager::close("Panel_shenbingzhuzao");
}

void callFunction(const Value& link, Node target) { target.fields()[link[2]](); }
void playVoice(const Value& link, Node) {
    if (link[2]) VoiceManager::playAudioRecord(link[2].str());
}
// A 1 selects the first agreement; any other number selects the second.
void showAgreement(const Value& link, Node) { net().dispatchEvent(EVENT_XIEYI_SHOW, {{"index", numberOf(link[2].str()) == 1 ? 1 : 2}}); }

// clang-format off
constexpr struct { std::string_view verb; void (*run)(const Value& link, Node target); } kVerbs[]{
    {"tips", tip}, {"tipsAct", tipWithUse}, {"func", callFunction}, {"voice", playVoice}, {"guild", joinGuild}, {"chat", playerMenu},
    {"localgoto", goThere}, {"localitem", sharedItem}, {"chatmarket", itemOnSale}, {"fuliboss", bossHall}, {"cailiaoboss", bossHall},
    {"kaufuboss", bossHall}, {"xieyi", showAgreement}, {"shop", buy}, {"joinLiudao", askToJoinTeamRoom}};
// clang-format on

}  // namespace

void clickUrl(std::string_view link, Node target) {
    constexpr size_t kPrefix = 6;                  // "event:"
    if (link.find("event:") != std::string_view::npos) link.remove_prefix(kPrefix);
    if (link.empty()) return;
    // After the prefix is gone, "shop_I1_5" becomes "shop", "I1", "5" and finds buy. "npc,N1" has
    // no "_", stays one piece that equals no verb, and falls through to the command below.
    Value pieces = util::splitList(link, "_");
    for (const auto& [verb, run] : kVerbs)
        if (pieces[1] == verb) return run(pieces, target);
    // Splits the link anew, since the pieces above were cut at the wrong sign for a command.
    doLinkCmd(util::splitList(link, ","));
}

static const bool bound = [] {
    // Passes the text itself as the target, which of the verbs only "func" uses.
    RichText::onAnyLink([](std::string_view link, RichText text) { clickUrl(link, text); });
    return true;
}();

}  // namespace MyUtil
