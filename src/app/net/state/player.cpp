#include "app/net/once.h"

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/util.h"

// One step at a time: a second request would be the step after, perhaps a break-through, which takes pills and fairy power.
void PlayerState::checkAutoXiuLian() const {
    if (UserConfig::getConf("IsAutoXiuLian") != 1) return;
    const Value level = getPlayerValue(Const::attr_xiulian_lv);
    double needed = GameConfigManager::getXiuLianCfgByLv(level)["lingqi"].num();
    if (needed <= 0 || getPlayerValue(Const::attr_ling_count).num() < needed) return;
    sendOnce(C_2010_NULL, {}, [level](const ServerAnswer& answer) {
        net().passOn(answer);
        if (net().getPlayerValue(Const::attr_xiulian_lv) != level) net().checkAutoXiuLian();
    });
}

// Names: "yy_s2.Bob" is Bob of the second server ----------------------------------------------------------------

static std::string_view afterFirst(std::string_view text, char separator) {    // all of it when there is none
    return text.substr(text.find(separator) + 1);
}

static std::string serverTag(std::string_view fullName) {      // "s2"
    size_t dot = fullName.find('.');
    auto parts = util::split(fullName.substr(0, dot == std::string_view::npos ? 0 : dot), "_");
    return parts.size() > 1 ? parts[1] : "";
}

static int serverNumber(std::string tag) {
    std::erase(tag, 's');
    return Value(tag).i();
}

// On one channel, two ranges of servers have letters of their own and count from 1 again.
static std::string letteredServer(int server) {
    constexpr int kRangeB = 20000, kRangeR = 30000, kRangeSize = 10000;
    if (server > kRangeB && server <= kRangeB + kRangeSize) return "b" + std::to_string(server - kRangeB);
    if (server > kRangeR && server <= kRangeR + kRangeSize) return "r" + std::to_string(server - kRangeR);
    return "s" + std::to_string(server);
}

void PlayerState::keepName(std::string_view fullName) {
    mOriganlName = fullName;
    mNamePre = serverTag(fullName);
    mName = afterFirst(fullName, '.');
}

void PlayerState::setName(std::string_view fullName) {
    keepName(fullName);
    UserConfig::save();                            // they are kept by the name
    net().playerData.set("name", fullName);
    setPlayerValue(Const::net_name, mName);
    MainRole::updateName();
    PlatformManager::doSDKSubmitExtendDataExtend(Const::SDK_SUBMIT_CHANGE_NAME);
    net().dispatchEvent(EVENT_NAME_CHANGED);
}

std::string PlayerState::getRealName(const Value& name) const {
    std::string fullName = name.str();
    std::string tag = serverTag(fullName);
    if (tag.empty()) return fullName;              // as it is shown already, and a "_" in it is the player's own
    std::string_view bare = afterFirst(fullName, '.');
    if (tag == mNamePre) return std::string(bare);
    if (PlatformManager::getPlatformId() != "25062") return std::string(afterFirst(fullName, '_'));
    return letteredServer(serverNumber(tag)) + "." + std::string(bare);
}

int PlayerState::getRealServerIndex() const {
    auto parts = util::split(mServerID, "_");
    return parts.size() > 1 ? serverNumber(parts[1]) : 0;
}
