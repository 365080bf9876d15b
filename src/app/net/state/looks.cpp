/*
 * Keeps the character's fashions and titles in step with the server and shows what is worn. The
 * login records fill the two lists first and the refinement levels are laid over them last, since
 * a level is stored only on an entry that is already there. After that each message changes a list
 * or a ghost's values, then refreshes the avatar or its name where that is needed. In most
 * handlers an event comes last, so that whoever hears it finds the new state in place.
 */
#include "app/net/NetClient.h"

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/util.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

// A title without an end comes as an empty text and is kept as -1; "5000" becomes 5000.
static Value expiry(const Value& text) { return text.str().empty() ? -1 : text.num(); }

// Fashions -------------------------------------------------------------------------------------------------------

void LooksState::_initFashionList(const Value& fashions) const {
    for (const Value& entry : fashions.items())
        fashionList.set(entry["strValue"], {{"id", entry["strValue"]}, {"validTime", entry["strValue2"].num()}});
}

// Has to run after _initFashionList and _initTitle: a level whose id is in neither list is dropped
// without a trace.
void LooksState::_initFashionJLLv(const Value& levels) const {
    for (const Value& entry : levels.items()) setFashionJLLv(entry["strValue"], entry["intValue"]);
}

void LooksState::setFashionJLLv(const Value& id, const Value& level) const {
    // Changes the record in place, so the id and expiry beside the level stay as they are.
    // Fashions are searched first; a title is reached only when no fashion has the id.
    if (Value fashion = fashionList[id]) fashion.set("jlLv", level);
    else if (Value title = titleList[id]) title.set("jlLv", level);
}

// A handler takes the place of the event of its id. The windows still hear of these, of a refusal too.
static void tellWindows(int id, const Value& msg, int result) { net().dispatchEvent(id, {{"msg", msg}, {"result", result}}); }

SERVER_MESSAGE(S_1293_Str2Msg) {                   // gained, extended or lost
    const Value& id = msg["strValue"];
    double end = msg["strValue2"].num();
    // An end of 0 means that the fashion is gone; any other value is stored as its expiry.
    if (end == 0) net().fashionList.remove(id);
    else net().fashionList.set(id, {{"id", id}, {"validTime", end}, {"jlLv", 0}});
    tellWindows(S_1293_Str2Msg, msg, result);
}

SERVER_ANSWER(S_1291_FashionResp) {                // the set that is worn from now on
    // A refusal leaves the ghost as it was, but tellWindows below still runs with the result.
    if (result == 0 && msg) {
        const CCNetGhost& own = net().mainGhost;
        own.setNetValue(Const::net_fashion_foot, msg["usedJiaoyinId"].str());
        own.setNetValue(Const::net_fashion_type, msg["index"].i());
        own.setNetValue(Const::net_fashion_cloth, msg["usedFashionId"].str());
        own.setNetValue(Const::net_fashion_weapon, msg["usedEquipId"].str());
        own.setNetValue(Const::net_fashion_wing, msg["usedCloak"].str());
        // Comes after all five values are set, so one refresh shows the whole set.
        net().updateAvatarShow(own, true);
    }
    tellWindows(S_1291_FashionResp, msg, result);
}

SERVER_ANSWER(S_1292_IntIdMsg) {                   // fashions show (0) or are hidden
    if (result == 0 && msg) {
        // The sense is turned round here: intValue 0 stores true, 1 stores false.
        net().mainGhost.setNetValue(Const::net_fashion_show, msg["intValue"].i() == 0);
        net().updateAvatarShow(net().mainGhost, true);
    }
    tellWindows(S_1292_IntIdMsg, msg, result);
}

// Serves both kinds because setFashionJLLv finds out itself which list the id belongs to. The
// event calls the id fashionId even when it is a title's.
static void refined(const Value& msg, int result) {
    if (result != 0) return;
    net().setFashionJLLv(msg["strValue"], msg["intValue"]);
    net().dispatchEvent(EVENT_FASHION_JL_LV, {{"fashionId", msg["strValue"]}});
}

SERVER_MESSAGE(S_1295_IntStrMsg) { refined(msg, result); }     // a fashion
SERVER_MESSAGE(S_1227_IntStrMsg) { refined(msg, result); }     // a title

// Titles ---------------------------------------------------------------------------------------------------------

static void showOwnTitle(const Value& title) {
    net().setPlayerValue(Const::net_title, title);
    MainRole::updateName();
}

// Replaces the whole record, without jlLv, which is why the levels are read after the titles at
// login. A status of 1 also puts the title over the player's head; if several entries had it, the
// last one would show.
static void keepTitle(const Value& id, const Value& status, const Value& end) {
    net().titleList.set(id, {{"id", id}, {"status", status}, {"invaildTime", expiry(end)}});
    if (status == 1) showOwnTitle(id);
}

void LooksState::_initTitle(const Value& titles) const {
    for (const Value& entry : titles.items()) keepTitle(entry["strValue"], entry["intValue"], entry["strValue2"]);
}

// The title lives on the entity's ghost, and the name over its head is rebuilt from there. An
// entity without an avatar here is only traced, and nothing is stored for it.
void LooksState::updateTitle(const Value& entityId, std::string_view title) const {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(entityId);
    if (!avatar) return trace("title", "entity is not here", entityId);
    avatar.getNetGhost().setNetValue(Const::net_title, title);
    avatar.updateName();
}

// Joins the titles into the one text that a pet's net_title holds, "a" and "b" as "a;b". S_1223
// splits at the same sign, so the two must agree.
std::string LooksState::getHeroTitle(const Value& titles) const {
    std::string joined;
    for (const Value& title : titles.items()) util::addPart(joined, ";", title.str());
    return joined;
}

SERVER_MESSAGE(S_1221_GetNewTitle) {
    const Value& title = msg["title"];
    const Value& pet = net().hero;
    // Three cases: the player's own title goes into titleList, one of the pet goes into the pet's
    // list, and for any other id only the event is sent.
    if (msg["id"] == net().mId) keepTitle(title, msg["status"], msg["time"]);
    else if (pet && msg["id"] == pet["id"]) {
        pet["titleList"].push(title);
        // The pet's list grows in any state, but the text over its head is renewed only while its
        // status is HERO_ATTACK.
        if (pet["status"] == Const::HERO_ATTACK) net().updateTitle(pet["id"], net().getHeroTitle(pet["titleList"]));
    }
    net().dispatchEvent(EVENT_JINRITUIJIAN_CWSL_CHANGE);
}

SERVER_MESSAGE(S_1222_IntStr2Msg) {                // put on (1) or taken off
    const Value& id = msg["strValue"];
    const Value& status = msg["intValue"];
    // At most one title may have status 1. All are cleared before the new one is set; the other
    // way round would clear that one too.
    if (status == 1)
        for (const auto& [other, title] : net().titleList.fields()) title.set("status", 0);
    if (Value title = net().titleList[id]) title.set("status", status);
    showOwnTitle(status == 1 ? id : Value(""));
    net().dispatchEvent(EVENT_TITLE_CHANGE, {{"id", id}});
}

SERVER_MESSAGE(S_1223_IntStr2Msg) {                // the same of anybody else
    const Value& id = msg["strValue"];
    const Value& title = msg["strValue2"];
    bool wears = msg["intValue"] == 1;
    CCNetGhost entity = NetCC::getGhostByID(id);
    std::string worn = entity.NetAttr(Const::net_title).str();
    // Only a pet that already shows something needs its titles merged. For everybody else the new
    // title simply replaces the old, and taking off leaves an empty text.
    if (entity.NetAttr(Const::net_type) != Const::GHOST_HERO || worn.empty()) return net().updateTitle(id, wears ? title.str() : "");
    List titles;
    // With "a;b" worn, putting on "c" gives "a;b;c", and taking off "a" gives "b".
    for (const std::string& one : util::split(worn, ";"))
        if (wears || title != one) titles.push(one);
    if (wears) titles.push(title);
    net().updateTitle(id, net().getHeroTitle(titles));
}

SERVER_MESSAGE(S_1224_Str2Msg) {                   // lost
    const Value& id = msg["strValue"];
    // A title that isn't in the list changes nothing, not even what is shown.
    if (!net().titleList.has(id)) return;
    if (net().getPlayerValue(Const::net_title) == id) showOwnTitle("");       // a newer one may have taken its place
    net().titleList.remove(id);
}
