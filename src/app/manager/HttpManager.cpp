/*
 * Reports the steps of a new player as comma-separated lines sent by HTTP GET. submitPoint() picks
 * the sender for a step, and submit() builds the line and sends it without looking at the reply.
 * The public address is asked for once and shared through netIp.
 */
#include "app/manager/HttpManager.h"

#include "app/const/Const.h"
#include "app/editions.h"
#include "app/manager/platform/PlatformManager.h"
#include "core/clock.h"
#include "core/format.h"
#include "engine/http.h"

namespace {

std::string gameCode() {
    for (const char* channel : {"porlan1", "nelk5", "fennix1"})
        if (game::isEqualPid(channel)) return "qelnvux";
    return "qeln";
}

// The fields go out in a fixed order: time, game, version, word, channel, then the account if
// wanted, the device id, and last the device type with the address.
void submit(const char* word, bool account = false, bool device = true) {
    std::string base = PlatformManager::serviceAddress("stats");
    if (base.empty()) return;
    if (netIp.empty()) HttpManager::init();
    std::string line = HttpManager::formatSeconds2Date() + "," + gameCode() + "," + PlatformManager::getVersion() + "," + word + "," +
                       PlatformManager::getChannel();
    if (account) line += "," + PlatformManager::getAccount();
    line += "," + PlatformManager::getDeviceId();
    if (device) line += "," + PlatformManager::getDeviceType() + "," + netIp;
    Http::get(base + "/BelvirGameStatsHttpLog/write.jsp?log=" + PlatformManager::inQuery(line), [](const Http::Reply&) {});
}

}  // namespace

namespace HttpManager {

void init() { getNetIp(); }

void getNetIp() {
    std::string base = PlatformManager::serviceAddress("open");
    if (!netIp.empty()) return;
    // The blank marks the question as asked, so an empty netIp means nobody has asked yet. It
    // stays when the request fails, and no second one follows.
    netIp = " ";
    if (base.empty()) return;
    Http::get(base + "/opengame/common/queryAddress.htm", [](const Http::Reply& reply) {
        if (reply.ok() && !reply.text.empty()) netIp = reply.text;
    });
}

std::string formatSeconds2Date() {
    Clock::Date d = Clock::localDate(Clock::wallSeconds());
    return formatText("%04d-%02d-%02d %02d:%02d:%02d", {d.year, d.month, d.day, d.hour, d.minute, d.second});
}

void submitGameActive() { submit("activate", false, false); }
void submitLoadsource() { submit("loadsource"); }
void submitCallSDK() { submit("regispage"); }
void submitChooseSvr() { submit("choosez"); }
void submitCreateSvr() { submit("rolepage", true); }

void submitPoint(int step) {
    // The step is the index, so the order here must follow the SUBMIT_ constants.
    static constexpr void (*senders[])(){submitGameActive, submitLoadsource, submitCallSDK, submitChooseSvr, submitCreateSvr};
    if (PlatformManager::getPlatform() == "morv" && step >= Const::SUBMIT_ACTIVE && step <= Const::SUBMIT_CREATE_ROLE) senders[step]();
}

}  // namespace HttpManager
