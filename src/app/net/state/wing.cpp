/*
 * Keeps the player's wing record in step with the server's answers. Handlers write single fields
 * through setWingInfoByKey, which turns durations into end times and lets a new level of the
 * ordinary wing change the figure. The element wing has no such automatism, so its handlers set
 * the look themselves. Red dots and guides are checked after the values are stored, and events go
 * out last.
 */
#include "app/net/NetClient.h"

#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"

void WingState::setWingInfo(const Value& wing) {
    wingInfo = wing ? wing : Record{};
    // The login record holds durations; sending both through the setter turns them into end times.
    for (Key end : {Key("cloakLuckTime"), Key("yscloakLuckTime")}) setWingInfoByKey(end, wingInfo[end]);
}

void WingState::setWingInfoByKey(Key field, const Value& value) {
    auto is = [&](Key name) { return field.hash() == name.hash(); };
    Value before = wingInfo[field];
    // Pass a remaining time, never a stored end: at server time 1,000,000 a value of 60,000 is
    // kept as 1,060,000, and storing that again would add the server time twice.
    if (is("cloakLuckTime") || is("yscloakLuckTime")) return wingInfo.set(field, net().getServerTime() + value.num());
    wingInfo.set(field, value);
    // The old value was read before the write, so a repeated level stops here and leaves a chosen
    // look alone.
    if (!is("lv") || value.same(before)) return;
    wingInfo.set("resId", value);
    // These checks run only when the wing leaves level 1.
    if (before == 1) {
        GuideManager::checkStrongWingSkill();
        RedNodeManager::checkWingSkill();
        RedNodeManager::checkMainWing();
    }
    net().updateSelfWingByLv(value);
}

static void take(const Value& msg, std::initializer_list<Key> fields) {
    for (const Key& field : fields) net().setWingInfoByKey(field, msg[field]);
}

// The ordinary wing ----------------------------------------------------------------------------------------------

SERVER_ANSWER(S_1193_CloakLevelUpResp) {
    if (result == 0 && msg) {
        take(msg, {"lv", "lucky", "cloakLuckTime", "zhandouli"});
        RedNodeManager::checkWing();
        RedNodeManager::checkQH();
    }
    net().dispatchEvent(EVENT_WING_UP, {{"result", result}});
}

SERVER_ANSWER(S_1194_CloakBuilder) {               // of both wings, whatever changed; -1 stands for the rest
    // Besides -1, values that are not numbers are skipped, so the stored fields survive a partial
    // message.
    if (result == 0)
        for (const auto& [field, value] : msg.fields())
            if (value.isNumber() && value != -1) net().setWingInfoByKey(field, value);
    net().dispatchEvent(EVENT_WING_UP, {{"result", result}});
}

static void takeGrade(Key field, const Value& msg, int result) {
    if (result != 0) return;
    net().setWingInfoByKey(field, msg["intValue"].i());
    // Needed for "resId", since the setter refreshes the figure only when "lv" changes.
    net().updateSelfWingByLv(msg["intValue"].i());
    net().dispatchEvent(EVENT_WING_CHANGE);
}

SERVER_MESSAGE(S_1191_IntStrMsg) { takeGrade("lv", msg, result); }      // gained
SERVER_MESSAGE(S_1197_Int2IdMsg) { takeGrade("resId", msg, result); }   // shown on the figure

// The wing of the elements ---------------------------------------------------------------------------------------

static void showElementWing(const Value& level) {
    net().setWingInfoByKey("yscloakResId", level);
    net().updateSelfYuanSuWingByLv(level);
}

SERVER_ANSWER(S_3103_CloakLevelUpResp) {
    if (result == 0 && msg) {
        net().setWingInfoByKey("ysCloaklv", msg["lv"]);
        net().setWingInfoByKey("ysCloakexp", msg["lucky"]);
        net().setWingInfoByKey("yscloakLuckTime", msg["cloakLuckTime"]);
        showElementWing(msg["lv"]);                // the newest, even if the player had chosen an older look
        RedNodeManager::checkMainWing();
        RedNodeManager::checkYuanSuWing();
        GuideManager::checkStrongYuanSuWing();
        RedNodeManager::checkQH();
    }
    // Sent after a failure too, with the result for whoever listens.
    net().dispatchEvent(EVENT_WING_UP, {{"result", result}});
}

SERVER_MESSAGE(S_3107_Int2IdMsg) {
    showElementWing(msg["intValue"]);
    net().dispatchEvent(EVENT_WING_CHANGE);
}

SERVER_MESSAGE(S_3108_NULL) {                      // gained
    if (result != 0) return;
    // The message is not read for a level; a gained wing starts at 1.
    net().setWingInfoByKey("ysCloaklv", 1);
    showElementWing(1);
    net().dispatchEvent(EVENT_WING_UP);
}

// Of other players -----------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_1195_Int2StrMsg) { net().updateOtherWing(msg); }
SERVER_MESSAGE(S_3122_Int2StrMsg) { net().updateOtherYuanSuWing(msg); }
