/*
 * Tells which edition and channel the program runs as, by comparing the platform's ids with fixed
 * names or reading the build settings. Nothing is stored here, so an answer follows the id at the
 * time of the call. Some answers build on others: isVantor() takes in all channels of isTW(), and
 * isForbiddenRecharge() repeats isTempForbidden().
 */
#include "app/editions.h"

#include <algorithm>

#include "app/build_settings.h"
#include "app/const/Const.h"
#include "app/manager/platform/PlatformManager.h"

namespace game {

static bool channelIs(std::initializer_list<std::string_view> ids) {
    return std::ranges::find(ids, PlatformManager::getPlatformId()) != ids.end();
}

bool isWindow() { return PlatformManager::systemName() == "windows"; }
bool isEqualPid(std::string_view channelId) { return PlatformManager::getPlatformId() == channelId; }
bool isKZGame() { return isEqualPid("kzgame"); }
// Whole ids are compared, so "zek19" matches and "zek20" would not until it is listed.
bool isZekGame() {
    return channelIs({"zek",   "zek1",  "zek2",  "zek3",  "zek4",  "zek5",  "zek6",  "zek7",  "zek8",  "zek9",
                      "zek10", "zek11", "zek12", "zek13", "zek14", "zek15", "zek16", "zek17", "zek18", "zek19"});
}
bool isGameBT() { return false; }
bool isTW() { return channelIs({"tw", "zhtw1", "qfow"}); }
bool isOBRT() { return channelIs({"obrta", "obrtb", "obrtc", "obrtd", "obrte", "obrtf", "obrtg", "obrt2"}); }
bool isOBRTTest() { return PlatformManager::getIsOBRTTest() == 1; }
bool checkCanChangeAccount() { return !isKZGame(); }
bool isVantor() { return channelIs({"pqd", "kr"}) || isTW(); }
bool isTempForbidden() { return BuildSettings::storeReview; }
bool isForbiddenRecharge() { return isTempForbidden(); }

std::string getLoadingPath(int type) {
    std::string channelId = PlatformManager::getPlatformId();
    if (PlatformManager::getPlatform() == "zekgame")
        std::erase_if(channelId, [](char c) { return c >= '0' && c <= '9'; });   // numbered channels share their pictures
    // On the platform "zekgame", "zek12" is looked up as "zek"; the stripped id is a local copy.
    std::string picture = Const::pId2LoadingPath(channelId, type);
    return picture.empty() ? "" : "imgscene/" + picture;
}

}  // namespace game
