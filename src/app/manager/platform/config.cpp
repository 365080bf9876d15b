// The addresses of the operator's services, by channel.
#include "app/manager/config/table_files.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/util.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"

namespace {

// Empty until config() is first called; an empty value means "load it again".
struct State { Value config; };
State state;

Value packageConfig() { return parseJson(Files::read(Files::packagePath() + "src/app/data/PlatformConfig.json").value_or("")); }

// A table that came with an update and can't be read is left out.
const Value& config() {
    // The loaded table comes first and the one in the package is the fallback. The result is kept
    // until resetPlatformInfo(); if both come out empty, both are tried again at the next call.
    if (!state.config) state.config = game::loadExcelCfg("PlatformConfig");
    if (!state.config) state.config = packageConfig();
    return state.config;
}

using util::replaceAll;

// Takes the channel's pattern, puts in the service addresses, then the device's values, and checks
// the result last. An empty result means that there is no usable address, so callers have to
// expect it.
std::string address(Key field) {
    std::string url = PlatformManager::getPlatformInfo()[field].str();
    for (std::string service : {"open", "data"}) {
        std::string mark = "{" + service + "}";
        std::string base = PlatformManager::serviceAddress(service);
        // Without this a pattern such as "{open}/login" would shrink to "/login" when the service
        // has no address.
        if (url.starts_with(mark) && base.empty()) return "";
        replaceAll(url, mark, base);
    }
    // The services are put in before parseUrl(), so marks inside a service's own address are
    // filled as well.
    return PlatformManager::secured(PlatformManager::parseUrl(std::move(url)));
}

}  // namespace

namespace PlatformManager {

Value getPlatformInfo() {
    // A channel without a row of its own shares the row "other".
    Value row = config()["channels"][getPlatformId()];
    return row ? row : config()["channels"]["other"];
}

void resetPlatformInfo() { state = {}; }

void usePackageInfo() {
    // The package's table has to be in place first, since getUpdateUrl() reads through config().
    // If it yields no update address it is dropped again, and the next call loads in the usual
    // order.
    state.config = packageConfig();
    if (getUpdateUrl().empty()) resetPlatformInfo();
}

std::string serviceAddress(Key service) { return secured(config()["services"][service].str()); }

std::string secured(std::string url) {
    // The prefix is matched exactly, in lower case. The flag "http" among the services lifts the
    // rule for all addresses.
    if (url.empty() || url.starts_with("https:") || config()["services"]["http"] == true) return url;
    // The report is cut at the "?", because the query can hold the token, the account and the
    // login code.
    reportError("not used, since it is not https: " + url.substr(0, url.find('?')));
    return "";
}

// Escapes just the two characters that would end a value early: "a&b#c" becomes "a%26b%23c". A "%"
// stays as it is, so the device type, which is encoded already, is not encoded twice.
std::string inQuery(std::string_view value) {
    std::string text(value);
    replaceAll(text, "&", "%26");
    replaceAll(text, "#", "%23");
    return text;
}

// Marks that are not in this table stay in the text. An empty value removes its mark but leaves
// the parameter's name.
std::string parseUrl(std::string pattern) {
    const DeviceInfo& d = device();
    // clang-format off
    const std::pair<const char*, std::string> values[]{
        {"{pid}", d.platformId}, {"{time}", d.timeStamp}, {"{code}", d.loginCode}, {"{token}", d.token}, {"{account}", d.account}, {"{via}", d.channel},
        {"{devicetype}", util::urlEncode(d.deviceType)}, {"{deviceid}", d.deviceId}, {"{os}", systemName()}, {"{flag}", d.flag}, {"{sessid}", d.sessionId}};
    // clang-format on
    for (const auto& [mark, value] : values) replaceAll(pattern, mark, inQuery(value));
    return pattern;
}

std::string getLoginUrl() { return address("loginUrl"); }
std::string getQuerySvrStatusUrl() { return address("svrStatusUrl"); }
std::string getSvrListUrl() { return address("svrUrl"); }
std::string getSaveSvrUrl() { return address("saveSvrUrl"); }
std::string getPayCallBackUrl() { return address("payUrl"); }
std::string getNoticeUrl() { return address("noticeUrl"); }
std::string getUpdateUrl() { return address("updateUrl"); }

}  // namespace PlatformManager
