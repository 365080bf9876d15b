/*
 * Turns templates with numbered blanks into rich text. format() runs the text through a table of
 * kinds; for each kind fill() finds its blanks, takes the value with the blank's number and lets
 * the kind's function write it as a name, a link or plain text. What one pass writes is the input
 * of the next, so the order of the table counts. The functions after format() build links, the
 * market's chat line, item colours and short notices, and keep no state here.
 */
#include "app/myutil/texts.h"

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/full_name.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/format.h"
#include "engine/rich_text.h"

namespace MyUtil {

using namespace GameConfigManager;

// The kinds of blanks --------------------------------------------------------------------------------------------

std::string shownName(const Value& fullName) { return escapeMarkup(net().getRealName(fullName)); }

// Players write some of the values, and a name that holds a blank reaches the later kinds too: no kind may let markup through.
static std::string asItIs(const Value& value) { return escapeMarkup(value.str()); }

// The first part is told by its address and not by its text, so equal parts are still separated.
// An empty list gives an empty text.
static std::string joined(const std::vector<std::string>& parts, std::string_view separator) {
    std::string text;
    for (const std::string& part : parts) text.append(&part == &parts.front() ? "" : separator).append(part);
    return text;
}

// "I1~5;I2", "[I1~5,I2]" or "null"
static std::string itemNames(const Value& value) {
    std::string list = value.str();
    if (list == "null") return "无";
    // The bracketed form separates by commas, the other by semicolons, so the form must be known
    // before the split. "[I1~5,I2]" loses its first and last character and gives the entries
    // "I1~5" and "I2".
    bool bracketed = list.find('[') != std::string::npos;
    if (bracketed) list = list.substr(1, list.size() - 2);
    std::vector<std::string> names;
    for (const std::string& entry : util::split(list, bracketed ? "," : ";")) {
        std::vector<std::string> parts = util::split(entry, "~");
        // An entry without an id, such as one after a closing ";", is left out, so that no lone
        // "、" appears.
        if (parts[0].empty()) continue;
        Value id = parts[0] == "fire_qilingJifen" ? getFakeItemId(Const::type_qiling_scort) : Value(parts[0]);
        // "I1~5" becomes the name of I1 followed by " * 5". The count is raw text and is escaped
        // here; the name comes as rich text already.
        names.push_back(ItemConst::getItemRichName(id) + (parts.size() > 1 ? " * " + escapeMarkup(parts[1]) : ""));
    }
    return joined(names, "、");
}

static std::string itemLink(const Value& id) { return id.str().empty() ? "" : ItemConst::getItemRichName(id, ItemConst::ownJob, true); }

static std::string itemLinks(const Value& value) {
    std::vector<std::string> links;
    for (const std::string& id : util::split(value.str(), ";")) links.push_back(itemLink(id));
    return joined(links, "、");
}

static std::string point(const Value& value) {
    std::vector<std::string> parts = util::split(asItIs(value), "~");
    // Exactly two parts are read below: a missing one becomes empty, further ones are dropped.
    // "12~34~5" gives "[12,34]".
    parts.resize(2);
    return "[" + parts[0] + "," + parts[1] + "]";
}

// "map~x~y"
static std::string pointLink(const Value& value) {
    std::vector<std::string> parts = util::split(asItIs(value), "~");
    // Joined before the resize, so the link carries all parts of the value and no added empty
    // ones. "m1~10~20" gives the link "localgoto_m1_10_20" and the label "(10,20)" after the map's
    // name.
    std::string link = "localgoto_" + joined(parts, "_");
    parts.resize(3);
    return htmlLink(getMapInfo(parts[0])["name"].str() + "(" + parts[1] + "," + parts[2] + ")", "#00ff00", link);
}

static std::string recycledName(const Value& id) {
    Value row = getRecycleModelById(id);
    if (!row) return "";
    return row["suitName"] ? row["suitName"].str() : ItemConst::getItemRichName(row["equipId"]);
}

static std::string recycledValue(const Value& id) {
    Value row = getRecycleModelById(id);
    if (!row) return "";
    RecycleReward reward = getRealRecycleType(row["recycletype"].i(), row["gold"].num());
    return numberText(reward.amount) + LangConst["recyle_desc"][reward.type].str();
}

static std::string elementName(const Value& value) {
    // Numbers above 30 read the same entries again: 33 reads entry 3, while 30 itself is not
    // shifted. A missing value counts as 1, which works only because the kind is marked
    // missingToo; otherwise fill() would not call this.
    int element = value.isNothing() ? 1 : value.i();
    return LangConst["yuansu_title"][element > 30 ? element - 30 : element].str();
}

// The entry of a list or table of texts under a number, which may come as a text.
static std::string entry(Key table, const Value& number) { return LangConst[table][number.num()].str(); }

struct Kind {
    const char* name;
    bool all;                                      // else only the first blank of the kind, wherever it stands again
    std::string (*show)(const Value& value);
    bool missingToo = false;                       // else a missing value shows as nothing
};

static std::string titleName(const Value& id) {
    Value row = getGameTitleById(id);
    return row ? row["name"].str() : asItIs(id);
}

// In this order: what one kind writes may hold blanks for the later ones.
static const Kind kinds[]{
    {"chrName", true, shownName},
    {"familyName", true, asItIs},
    {"bangPaiTitle", true, [](const Value& v) { return LangConst["familyTitle"][v.i()].str(); }, true},
    {"monsterName", false, [](const Value& v) { return getMonster(v)["name"].str(); }},
    {"itemName", true, itemNames},
    {"mapName", false, [](const Value& v) { return getMapInfo(v)["name"].str(); }},
    {"point", false, point},
    {"itemQuality", true, [](const Value& v) { return entry("qiling_quality_text", v); }},
    {"pointLink", false, pointLink},
    {"itemLink", true, itemLink},
    {"fashion", false, [](const Value& v) { return getFashionById(v)["showName"].str(); }},
    {"itemList", true, itemLinks},
    {"itemType", true, [](const Value& v) { return entry("bag_weidu_name", v); }},
    {"xianBanName", false, [](const Value& v) { return getFairyCfg(v)["name"].str(); }},
    {"shenghun", false, [](const Value& v) { return getGameShengHunCfgByLv(v)["name"].str(); }},
    {"zsReal", false, [](const Value& v) { return getGameZhuanShengCfgByLv(v)["name"].str(); }},
    {"titleName", false, titleName},
    {"touxianName", false, [](const Value& v) { return getWeiMingCfgByTypeAndLv(2, v)["name"].str(); }},
    {"achieve", false, [](const Value& v) { return getChengJiuXunZhangCfg(v)["name"].str(); }},
    {"time", false, [](const Value& v) { return AppUtil::formatSeconds2Date(v.num() / 1000); }},
    {"recycleid", false, recycledName},
    {"recyclev", false, recycledValue},
    {"buffName", false, [](const Value& v) { return getBuffWords(v)["name"].str(); }},
    {"kfFamily", false, [](const Value& v) { return escapeMarkup(FullName(v.str()).withServer()); }},
    {"difficulty", false, [](const Value& v) { return entry("difficult2text", v.num() + 1); }},
    {"needPower", false, asItIs},
    {"ysName", true, elementName, true},
    {"", true, asItIs},                            // plain ones
};

// Filling --------------------------------------------------------------------------------------------------------

// Replaces the blanks of a kind: "name{p{0}}", or "p{0}" of the plain kind.
static std::string fill(const std::string& text, const Kind& kind, const Value& values) {
    const bool plain = !*kind.name;
    const std::string open = plain ? "p{" : std::string(kind.name) + "{p{";
    const std::string_view close = plain ? "}" : "}}";
    std::string result;
    char only = 0;                                 // the digit of the first blank, where no other is filled
    size_t at = 0;
    for (size_t found = text.find(open); found != std::string::npos; found = text.find(open, at)) {
        result.append(text, at, found - at);
        at = found + open.size();
        // At the end of the text this reads the terminating zero, which is no digit, so the
        // compare below never starts past the end. A blank has one digit: "p{10}" stays as it
        // stands.
        const char digit = text[at];
        const bool isBlank = digit >= '0' && digit <= '9' && text.compare(at + 1, close.size(), close) == 0;
        // Only the opening is copied, and the search goes on right after it; the rest follows with
        // the next append. With the digits 0, 1, 0 and a kind without "all", this pass fills the
        // first and third blanks and leaves the second.
        if (!isBlank || (only && digit != only)) {
            result += open;
            continue;
        }
        if (!kind.all) only = digit;
        // The list counts from 1, so "p{0}" reads values[1]. What is shown goes to the result and
        // is not searched again by this kind. A blank whose value is missing is still used up.
        if (Value value = values[digit - '0' + 1]; value || kind.missingToo) result += kind.show(value);
        at += 1 + close.size();
    }
    return result.append(text, at);
}

// The plain kind must come last: its "p{0}" also stands inside "itemName{p{0}}". Run first, it
// would make "itemName{1001}" of that, which no later pass recognises.
std::string format(std::string_view text, const Value& values) {
    std::string result(text);
    if (values)
        for (const Kind& kind : kinds) result = fill(result, kind, values);
    return result;
}

// Companions -----------------------------------------------------------------------------------------------------

std::string htmlLink(std::string_view text, std::string_view color, std::string_view link, int size) {
    // The text is taken as markup, so what a player wrote must be escaped before it is handed in,
    // as pointLink() does. The tags nest from the inside: underline, link, font.
    std::string underlined = formatText("<u>%s</u>", {text});
    if (!link.empty()) underlined = formatText("<a href='event:%s'>%s</a>", {link, underlined});
    std::string sized = size > 0 ? formatText(" size='%d'", {size}) : "";
    return formatText("<font color='%s' face='simhei.ttf'%s>%s</font>", {color, sized, underlined});
}

std::string formatMarket(const Value& line) {
    Value list = line["list"];
    std::string seller = list[10].str();
    for (char& c : seller)
        if (c == '_') c = '&';  // so that the link's own "_" keep their places
    std::string text = LangConst("pc_1130", getItemQualityColor(list[3]), list[3], ItemConst::getItemName(list[3]), list[6],
                                 "【" + list[2].str() + "】", seller, list[4], list[6], line["status"], list[2]);
    // The player's own line carries neither name nor badge, so it returns before the head of the
    // others is built.
    if (line["name"] == net().mOriganlName) return "[我]:" + text;
    return formatText("[%s<font color='#ffcc00'>%s</font>]:%s",
                      {line["vip"].num() > 0 ? "<img src='talkV.png'/>" : "", shownName(line["name"]), text});
}

// The item's quality is the index into the colour table. The next function uses the same index in
// a second table, so a new quality needs an entry in both.
std::string getItemQualityColor(const Value& itemId) { return Const::color_quality[getItemInfo(itemId)["quality"].i()]; }
Color getItemQualityColor4b(const Value& itemId) { return Const::color_quality_4b[getItemInfo(itemId)["quality"].i()]; }

void showTxtTips(const Value& text) { net().showErrTxt(text.str()); }
void addMessageLog(const Value& format, std::initializer_list<Value> values) { net().showGetTxt(formatText(format.str(), values)); }

void copyText(std::string_view text) {
    PlatformManager::doSdkCopyClipboard(text);
    showTxtTips("已复制到剪切板");
}

}  // namespace MyUtil
