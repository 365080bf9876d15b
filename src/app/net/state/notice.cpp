/*
 * Turns error codes, broadcasts and gained items into texts for the player, most of which leave
 * through the one event EVENT_TEXT_TIPS. An error goes from code to id to config row, and the row
 * says where and how long it shows. A broadcast is put together from its row and the values sent
 * with it, and may be held back by a timer. Gains can be kept silent in waittingList until the
 * caller that announced the wait releases them.
 */
#include "app/net/NetClient.h"

#include <algorithm>

#include "app/MyLog.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/texts.h"

constexpr int kInChat = 6, kUsualPlace = 7;        // where a text shows
constexpr int kSixPathsRoom = 664;                 // a broadcast

// A row or caller that names no place gets the usual one.
static Value orDefault(const Value& places) { return places ? places : List{kUsualPlace}; }
static void show(const Value& params) { net().dispatchEvent(EVENT_TEXT_TIPS, {{"params", params}}); }

// Texts ----------------------------------------------------------------------------------------------------------

void NoticeState::showErrTxt(std::string_view text, const Value& places, const Value& time, const Value& shine) const {
    show({{"text", text}, {"pos", orDefault(places)}, {"time", time}, {"shine", shine}});
}

void NoticeState::showGetTxt(std::string_view text) const { show({{"text", text}, {"pos", orDefault({})}, {"force", true}}); }

void NoticeState::showTimeDown(const Value& countDown) const { net().dispatchEvent(EVENT_TIME_DOWN, {{"params", countDown}}); }

// Errors ---------------------------------------------------------------------------------------------------------

static void petTrialIsOver(const Value& row) {
    // The time is set to -1 at once, not when the prompt is answered. Its single button opens the
    // pets' window.
    net().setHeroInfoByKey("experienceAOETime", -1);
    auto openPets = [] { LayerManager::open("Panel_pet_base", {{"tab", 1}, {"is_max", true}}); };
    PromptManager::showPrompt(row["value"].str(), openPets, {}, {{"buttonNum", 1}});
}

void NoticeState::showError(const Value& errorId, const Value& values) {
    if (!errorId) return trace("msg", "error errorId is nil");
    Value row = GameConfigManager::getErrorById(errorId);
    if (!row) return trace("msg", "error msg id ", errorId);
    // This id gets a prompt with a button in place of the usual text.
    if (errorId == "e_so_chongwujinhua") return petTrialIsOver(row);
    showErrTxt(MyUtil::format(row["value"].str(), values), row["pos"], row["time"], row["shine"]);
    // The same values fill both texts of the row, the error and the hint on what is lacking.
    PromptManager::showHelp(MyUtil::format(row["deficiency"].str(), values));
}

void NoticeState::showErrorByCode(const Value& code, const Value& values) {
    if (Value id = GameConfigManager::getErrorIdByCode(code)) showError(id, values);
    else trace("msg", "show error code error id is nil", code);
}

void NoticeState::showScriptError(const Value& notice) {
    Value row = GameConfigManager::getErrorById(notice["id"]);
    // Tested before the row, as this id asks for a prompt and needs no config. An id without a row
    // does nothing here, while showError would trace it.
    if (notice["id"] == "-1") PromptManager::checkshowPromptStrong();
    else if (row["id"] == "e_equipboss") LayerManager::open("Panel_bottom_progress", {{"errorInfo", row}, {"pars", notice["pars"]}});
    else if (row) showError(notice["id"], notice["pars"]);
}

// Broadcasts -----------------------------------------------------------------------------------------------------

// Some values are written by other players, so what could break out of the link is taken from them.
static std::string inLink(const Value& value) {
    std::string text = value.str();
    // The comma matters as much as the quotes: it parts the values of a netsend link, so one
    // inside a value would shift all that follow. "a<b,c" becomes "abc".
    std::erase_if(text, [](char c) { return std::string_view(",<>'\"").find(c) != std::string_view::npos; });
    return text;
}

static std::string linkOf(const Value& row, const Value& values) {
    std::string link = row["exlinkPar"].str();
    if (link.starts_with("netsend,")) {
        // All values are appended in order: "netsend,5" with 7 and 8 becomes "netsend,5,7,8".
        for (const Value& value : values.items()) link += "," + inLink(value);
    } else if (link == "maplink") {
        // The third value is the map and the fourth the point. With 1001 and "12~30" the link is
        // "localgoto_1001_12_30", as its parts are joined by underscores.
        std::string point = inLink(values[4]);
        std::ranges::replace(point, '~', '_');
        link = "localgoto_" + inLink(values[3]) + "_" + point;
    } else if (!link.empty() && row["id"] == kSixPathsRoom) {
        // Places in the list count from 1, so the size is the place of the last value.
        link = "joinLiudao_" + inLink(values[static_cast<int>(values.size())]);
    }
    return link;
}

static void broadcast(const Value& params) {
    show(params);
    // Leaves after the first match, so a text is added to the chat history once at most.
    for (const Value& place : params["pos"].items())
        if (place == kInChat) return net().addToMsgHistory(params);
}

void NoticeState::showTvByCode(const Value& message) {
    Value row = GameConfigManager::getTvMsg(message["type"]);
    Value values = message["list"];
    // A row's lv is the lowest level that sees it: 30 is dropped at level 29 and shown at 30.
    if (!row || row["lv"].i() > net().mLevel || !showtv) return;
    std::string text = MyUtil::format(row["msg"].str(), values);
    if (row["exlink"]) text += " " + MyUtil::htmlLink(row["exlink"].str(), "#00ff00", linkOf(row, values), 20);
    Record params{{"text", text}, {"pos", row["pos"]}, {"channel", row["channel"]}, {"id", message["type"]}};
    if (double delay = row["delay"].num(); delay > 0) {
        // Timers that have run out are cleared away before a new one is added, which keeps the
        // list from growing with every delayed broadcast.
        std::erase_if(wait2ShowTvMsgHandle, [](const OwnedTimer& timer) { return !timer; });
        // The delay is in ms, so 1500 waits 1.5 s. The timer takes its own copy of the params,
        // since the local ones are gone when it fires.
        wait2ShowTvMsgHandle.push_back(Scheduler::once(delay / 1000, [params] { broadcast(params); }));
    } else {
        broadcast(params);
    }
}

// Gains ----------------------------------------------------------------------------------------------------------

void NoticeState::showGetItemText(const Value& itemId, int count) {
    // Silent when somebody waits for just this item and count; the gain is then only marked as
    // received.
    if (isWaitItemMsg(itemId, count)) return;
    showGetTxt(formatText("<img w='20' h='20' src='%s'/>您获得了<font color='%s'>%s</font>*%d",
                          {ItemConst::getItemIconPath(itemId), MyUtil::getItemQualityColor(itemId), ItemConst::getItemName(itemId), count}));
}

bool NoticeState::isWaitItemMsg(const Value& itemId, std::optional<int> count) {
    auto waiting = waittingList.find(itemId.str());
    // Without a count, any wait for the item matches. With one it must equal the whole count
    // awaited, else the gain is shown at once.
    if (waiting == waittingList.end() || (count && *count != waiting->second.count)) return false;
    waiting->second.isReceive = true;
    return true;
}

// Waits for the same item add up: 3 more on a wait for 2 makes 5.
void NoticeState::addWaitItemId(const Value& itemId, int count) { waittingList[itemId.str()].count += count; }

void NoticeState::showWaittingItem(const Value& itemId, int count) {
    auto waiting = waittingList.find(itemId.str());
    bool received = false;
    if (waiting != waittingList.end()) {
        // Copied out first because the entry may be erased below. A wait for 5 of which 2 are
        // shown goes on with 3; at 0 or less it ends.
        received = waiting->second.isReceive;
        waiting->second.count -= count;
        if (waiting->second.count <= 0) waittingList.erase(waiting);
    }
    if (ItemConst::isEquipment(itemId)) net().checkIsNextHightEquip();
    // Shown only if the server's message came during the wait; if it comes later, it shows itself.
    if (received) showGetItemText(itemId, count);
}

void NoticeState::showAllWaittingItem() {
    while (!waittingList.empty()) {
        // The entry is taken out before its text is shown, or isWaitItemMsg would find it and hold
        // the text back again. Every wait is shown here, whether marked as received or not.
        auto waiting = waittingList.extract(waittingList.begin());
        if (ItemConst::isEquipment(waiting.key())) net().checkIsNextHightEquip();
        showGetItemText(waiting.key(), waiting.mapped().count);
    }
}

// Messages -------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_8_ErrorMsg) { net().showErrorByCode(msg["errorNum"], msg["param"]); }
// This one carries the id of the error's row itself, while S_8 brings a number that must first be
// turned into an id.
SERVER_MESSAGE(S_15_NoticeClientScript) { net().showScriptError(msg); }
SERVER_MESSAGE(S_204_ShowTvResp) { net().showTvByCode(msg); }
