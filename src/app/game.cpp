/*
 * Keeps the state of one login and answers common questions about editions, design tables, server
 * days, colours and directions. For a table, loadExcelCfg() asks checkIsNewExcel() for the
 * variant, picks a file name and lets reload() parse it. Server days come from the time that
 * NetClient keeps, while getTime() and getSkipTime() use the local clock, so their values should
 * not be mixed. Screen directions go from getAngle() through sectorOf() to a number.
 */
#include "app/game.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>

#include "app/AppUtil.h"
#include "app/build_settings.h"
#include "app/const/Const.h"
#include "app/manager/HttpManager.h"
#include "app/manager/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/clock.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"
#include "engine/node.h"
#include "engine/view.h"
#include "native/world/tile.h"

namespace game {

static bool isNewExcel = false;                    // a true answer holds until the next login

// The chosen server and initTime stay as they are. selectedId is lost, so a caller that still
// needs the character copies it first, as ExitToAutoSelectRole() does.
void initVar() {
    selectedId.clear();
    mFirstLogin = false;
    isInGame = true;
    timer_enter_bg = timer_enter_fg = time_run_bg = enter_fg_timestamp = 0;
    pingTime = 10;
    isNewExcel = false;
}

void submitPoint(int step) { HttpManager::submitPoint(step); }

// Editions ------------------------------------------------------------------------------------------------------

static bool channelIs(std::initializer_list<std::string_view> ids) {
    return std::ranges::find(ids, PlatformManager::getPlatformId()) != ids.end();
}

bool isWindow() { return PlatformManager::systemName() == "windows"; }
bool isEqualPid(std::string_view channelId) { return PlatformManager::getPlatformId() == channelId; }
bool isKZGame() { return isEqualPid("kzgame"); }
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
    std::string picture = Const::pId2LoadingPath(channelId, type);
    return picture.empty() ? "" : "imgscene/" + picture;
}

// Tables in variants --------------------------------------------------------------------------------------------

bool checkIsNewExcel() {
    struct Rule { std::string_view group, channelId; int first, last; };
    static constexpr Rule rules[]{{"5062", "kzgame", 1, 90000}};   // inclusive server indexes
    std::string_view group = PlatformManager::getPlatform() == "morv" ? "morv" : "5062";
    // The loop can set isNewExcel but not clear it, so a later change of mServerIndex does not
    // take the variant away. The platform "morv" has no rule here.
    for (const Rule& rule : rules)
        if (rule.group == group && isEqualPid(rule.channelId) && mServerIndex >= rule.first && mServerIndex <= rule.last) isNewExcel = true;
    return isNewExcel;
}

std::string getNewExcelName(std::string_view table) { return std::string(table) + (isKZGame() ? "KZGame1" : "New"); }

static std::string tableFile(std::string_view table) { return "src/app/data/" + std::string(table) + ".json"; }

bool checkLuaFileIsExit(std::string_view table) { return Files::exists(tableFile(table)); }

Value reload(std::string_view table) {
    std::string error = "the file is missing";
    std::optional<std::string> text = Files::read(tableFile(table));
    // The preset error text stands when there was no file to parse. Either failure is reported and
    // returns an empty value, which callers have to expect.
    Value rows = text ? parseJson(*text, &error) : Value();
    if (!rows) reportError("table " + std::string(table) + ": " + error);
    return rows;
}

Value loadExcelCfg(std::string_view table) {
    // On "kzgame" with server index 5, "shop" becomes "shopKZGame1" if that file exists; otherwise
    // the plain table is read.
    return reload(checkIsNewExcel() && checkLuaFileIsExit(getNewExcelName(table)) ? getNewExcelName(table) : std::string(table));
}

// Clock and days ------------------------------------------------------------------------------------------------

static constexpr double dayMs = 86400000;

// Counted from 1. The server may name any time, so the number is kept within its range.
static int dayAfter(double ms) { return Value(std::ceil(ms / dayMs)).i(); }

double getTime() { return std::ceil(Clock::wallMillis()); }
double getSvrOpenTime() { return net().serverOpenTime; }
double getSvrSkipTime() { return net().getServerTime() - getSvrOpenTime(); }
// 25 hours after the opening gives ceil(1.04) = 2; with secondsAgo = 7200 it is 23 hours and day
// 1. Exactly 24 hours still count as day 1.
int getSvrOpenDay(double secondsAgo) { return dayAfter(getSvrSkipTime() - secondsAgo * 1000); }
double getSvrMergerSkipTime() { return net().getServerTime() - net().serverMergerTime; }
int getSvrMergerDay() {
    // Without the second test an unset merge time of 0 would turn the whole server time into days.
    // A merge still to come also gives 0.
    if (getSvrMergerSkipTime() <= 0 || net().serverMergerTime <= 0) return 0;
    return dayAfter(getSvrMergerSkipTime());
}
int getSvrOpenWK() { return AppUtil::getWeek(getSvrOpenTime() / 1000); }
double getSkipTime() { return initTime > 0 ? getTime() - initTime : 0; }

// Colours and markup --------------------------------------------------------------------------------------------

Color getColor(uint32_t rgb) { return Color::hex(rgb); }
Color getColor4(uint32_t rgb) { return Color::hex(rgb); }
Color getColorAndAlpha(uint32_t argb) {
    Color color = Color::hex(argb);
    // 0x80FF0000 gets alpha 128. A top byte of 0 cannot be told from a plain 0xRRGGBB, so it
    // leaves the alpha of Color::hex().
    if (argb > 0xFFFFFF) color.a = static_cast<uint8_t>(argb >> 24);
    return color;
}

std::string getColor16(const Value& red, const Value& green, const Value& blue) {
    // Numbers keep their low byte, so 256 becomes 0 and cannot spill into the neighbouring part.
    auto part = [](const Value& value) { return value.isNumber() ? static_cast<uint32_t>(value.i64() & 0xFF) : 255u; };
    return util::getColorHex(part(red) << 16 | part(green) << 8 | part(blue));
}

PlainText clearHtmlText(std::string_view text) {
    PlainText plain{{}, 0};
    for (size_t at = 0; at < text.size(); ++at) {
        // A "<" with no ">" after it opens no tag: the sign is dropped and the text behind it
        // stays. "<b>Hi</b> 1<2" gives "Hi 12" and 2 tags.
        size_t end = text[at] == '<' ? text.find('>', at) : std::string_view::npos;
        if (end != std::string_view::npos) {
            at = end;
            ++plain.tags;
        } else if (text[at] != '<' && text[at] != '>') {
            plain.text += text[at];
        }
    }
    return plain;
}

// Angles and directions -----------------------------------------------------------------------------------------

double getAngle(Vec2 from, Vec2 to) {
    // atan2 would give 0 here, the same as for a point to the right. NAN equals nothing, itself
    // included, so callers must test with std::isnan.
    if (from == to) return NAN;
    double angle = std::atan2(double{to.y - from.y}, double{to.x - from.x}) * 180 / std::numbers::pi;
    return angle < 0 ? angle + 360 : angle;
}

// Which of "count" equal sectors holds the angle. The first one has the direction to the right in its middle.
static int sectorOf(double angle, int count) {
    double width = 360.0 / count;
    // The remainder brings the last half sector back to the first: for 350 degrees and 8 sectors,
    // 372.5 / 45 gives 8, which becomes 0.
    return static_cast<int>((angle + width / 2) / width) % count;
}

int getPixesDirection(Vec2 from, Vec2 to) {
    double angle = getAngle(from, to);
    // Sectors run counter-clockwise and directions clockwise, hence the subtraction; adding 8
    // keeps it from going negative. Straight up is 90 degrees, sector 2, so two before DIR_RIGHT.
    return std::isnan(angle) ? Const::DIR_DOWN : (Const::DIR_RIGHT - sectorOf(angle, 8) + 8) % 8;
}

int getLogicDirection(Vec2 from, Vec2 to) { return directionTo(from, to, Const::DIR_UP); }

int getPixesDirection6(Vec2 from, Vec2 to) {
    double angle = getAngle(from, to);
    // 120 degrees is sector 2 and place 0; 300 degrees is sector 5 and place (2 - 5 + 6) % 6 = 3.
    return std::isnan(angle) ? 1 : (2 - sectorOf(angle, 6) + 6) % 6;
}

void setNodeRepositionm(const Node& node, Vec2 anchor) {
    Size screen = View::visible(), design = View::design();
    float wider = screen.w / screen.h / (design.w / design.h);     // than the design, by this factor
    Vec2 place{screen.w * anchor.x, screen.h * anchor.y};
    // The size has the screen's width and the design's shape. On a screen narrower than the design
    // it is too low, so the scale makes up for it: at wider = 0.5 the node is doubled and overlaps
    // at the sides.
    node.setSize({screen.w, screen.h * wider}).setAnchor(anchor).setScale(std::max(1.f, 1 / wider)).setPosition(View::origin() + place);
}

double getDistanceSquared(double x1, double y1, double x2, double y2) { return (x1 - x2) * (x1 - x2) + (y1 - y2) * (y1 - y2); }

Vec2 getDirectionPoint(int direction, int steps, float x, float y) {
    // Keeps the index within kSteps; any other direction leaves the point where it is.
    if (direction < 0 || direction > Const::DIR_UP_LEFT) return {x, y};
    return Vec2{x, y} + Vec2(kSteps[direction]) * static_cast<float>(steps);
}

}  // namespace game
