/*
 * Turns chat records into rich text for the history through markup() and for the small strip
 * through preview(), and writes the links players send. A player's text is escaped first and then
 * passes through links, item names and emoticons in that order, so the tags these steps add
 * survive the escaping. placeLink() and itemLink() write the same syntax that showLinks() reads
 * back, so the three share their constants and must change together. Nothing is kept between
 * calls.
 */
#include "app/ui/players/chat_text.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/items.h"
#include "app/myutil/membership.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/format.h"
#include "engine/rich_text.h"

namespace CHANNEL = Const::CHANNEL_TAG;

namespace ChatText {

namespace {

constexpr std::string_view kLink = "*lualocal_", kLabel = "_lua", kEnd = "abiaoqian";

// The parts of a link are split at "_", so an id must not bring its own: "r1_2" becomes "r1&2".
std::string idInLink(const Value& id) {
    std::string text = id.str();
    std::ranges::replace(text, '_', '&');
    return text;
}

// Each complete link; what only looks like one stays text.
std::string showLinks(const std::string& text) {
    // Everything before at has already been copied or rewritten, and the tail is added on return.
    // A break therefore leaves an incomplete link as it was typed.
    std::string result;
    size_t at = 0;
    for (size_t start; (start = text.find(kLink, at)) != std::string::npos;) {
        size_t target = start + kLink.size();
        size_t label = text.find(kLabel, target);
        // Searched from the label on, so the end mark counts only after it. Without a label, end
        // takes npos as well and the one test below covers both.
        size_t end = label == std::string::npos ? label : text.find(kEnd, label);
        if (end == std::string::npos) break;
        std::string link = text.substr(target, label - target);
        bool item = link.starts_with("item_");
        result.append(text, at, start - at);
        // For an unknown kind only the opening mark is copied and the search goes on right behind
        // it, so a proper link further on is still found.
        if (!item && !link.starts_with("goto_")) {
            result += kLink;
            at = target;
        } else {
            // The second part of the target is the item's id: "item_I2100001_r1_item-1_0" gives
            // "I2100001", whose quality picks the colour. Places have one fixed blue.
            std::string color = item ? MyUtil::getItemQualityColor(util::split(link, "_")[1]) : "#379aff";
            std::string words = text.substr(label + kLabel.size(), end - label - kLabel.size());
            result += formatText("<font face='simhei.ttf' color='%s'><a href='event:local%s'>%s</a></font>", {color, link, words});
            at = end + kEnd.size();
        }
    }
    return result + text.substr(at);
}

// Runs after showLinks(), so the "{I2100001}" inside an item link's words becomes its bracketed
// name within the coloured tag. An unclosed "{" ends the search and the rest stays as typed.
std::string showItemNames(const std::string& text) {
    std::string result;
    size_t at = 0;
    for (size_t open; (open = text.find('{', at)) != std::string::npos;) {
        size_t close = text.find('}', open);
        if (close == std::string::npos) break;
        std::string id = text.substr(open + 1, close - open - 1);
        result.append(text, at, open - at);
        // Empty braces stay as they are, while an id without item info is dropped together with
        // its braces.
        if (id.empty()) result += "{}";
        else if (GameConfigManager::getItemInfo(id)) result += "[" + ItemConst::getItemName(id) + "]";
        at = close + 1;
    }
    return result + text.substr(at);
}

// Takes the codes in table order, not in the order of the text. The picture number is the row's
// position counted from 1, so moving a row in Const::expressions_item changes its picture.
std::string showEmoticons(std::string text) {
    constexpr int kMost = 4;
    if (text.find('/') == std::string::npos) return text;
    int shown = 0;
    for (int number = 1; const char* code : Const::expressions_item) {
        std::string image = "<img w='20' h='20' src='img_biaoqing" + std::to_string(number++) + ".png'/>";
        size_t at = 0;
        // Each code is replaced at most four times, and no further code is tried once four or more
        // pictures are in. Stepping on by the image's length keeps the search out of the tag just
        // inserted. The 3 is the length of a code such as "/wx".
        for (int times = 0; times < kMost && (at = text.find(code, at)) != std::string::npos; ++times, ++shown, at += image.size())
            text.replace(at, 3, image);
        if (shown >= kMost) break;
    }
    return text;
}

// Each half as wide as a character, in any font
std::string blanks(int count) {
    std::string text;
    for (; count > 0; --count) text += "\u2002";
    return text;
}

// How long it is and, as far as they were recognised, the words. The voice bubble lies over the blanks.
std::string spoken(const Value& line) {
    // Between 6 and 20 each unit of time adds one blank: 10 gives a growth of 4 and so 5 blanks
    // after the time, 3 gives 1, and 60 gives 15. The time itself is printed unclamped.
    int growth = std::clamp(line["voiceTime"].i(), 6, 20) - 6;
    return blanks(4) + line["voiceTime"].str() + "″" + blanks(growth + 1) + ":" + escapeMarkup(line["voiceStr"].str());
}

// Tries the cross-server title first while net().isKuaFu() holds, then the ordinary one, and falls
// back to row 8 when both are empty. The channel indexes the tables directly, so it must lie
// within them.
std::string titlePicture(int channel) {
    std::string image = net().isKuaFu() ? Const::CHANNEL_CHAT_KUAFU_TITLE[channel] : "";
    if (image.empty()) image = Const::CHANNEL_CHAT_TITLE[channel];
    constexpr int kRumours = 8;
    return image.empty() ? Const::CHANNEL_CHAT_TITLE[kRumours] : image;
}

std::string label(int channel) { return formatText("<img src='%s'/>", {titlePicture(channel)}); }

std::string inColorOf(int channel, const std::string& text) {
    return formatText("<font color='#%s'>%s</font>", {Const::CHANNEL_CHAT_COLOR[channel], text});
}

// The market's lines are made by the client, with links; all others by players.
std::string written(const Value& line) {
    std::string text = line["msg"].str();
    // Read from the inside out. Escaping last would turn the tags of the other three into visible
    // text.
    if (line["type"] != CHANNEL::MARKET) text = showEmoticons(showItemNames(showLinks(escapeMarkup(text))));
    return inColorOf(line["type"].i(), text);
}

// Tapping a name opens the player's menu. "#" stands between the parts, so a name must not bring one.
std::string nameLink(const Value& line, std::string name, const Value& id, const std::string& shown) {
    std::erase(name, '#');
    // The order is name, id, server, vocation, level. Name "a#b_c", id "r1_2", server 5, vocation
    // 1 and level 30 give "ab&c#r1&2#5#1#30". It is escaped below because it lands inside a quoted
    // attribute; the visible name comes separately in shown.
    std::string who = idInLink(name) + "#" + idInLink(id) + "#" + idInLink(line["serverId"]) + "#" + line["vocation"].str() + "#" +
                      line["lv"].str();
    return formatText("<font color='#ffcc00'><a href='event:chat_%s'>%s%s</a></font>",
                      {escapeMarkup(who), MyUtil::getKZLZIconHtmlTxt(line["zuanInfo"]), shown});
}

}  // namespace

std::string markup(const Value& line) {
    // A line without a type carries its finished text in "text", which goes in unescaped, and its
    // channel in "channel".
    if (!line["type"]) return label(line["channel"].i()) + line["text"].str();
    int channel = line["type"].i();
    if (channel == CHANNEL::MARKET) return label(channel) + written(line);
    // A spoken line shows its time and recognised words here instead of "msg".
    std::string text = isSpoken(line) ? inColorOf(channel, spoken(line)) : written(line);

    Value name = line["name"];
    bool own = name == net().mOriganlName;
    std::string vip = line["vip"].num() > 0 ? "<img src='talkV.png'/>" : "";
    if (channel == CHANNEL::PRIVATE) {
        // For an own private line the menu must open for the receiver, so the link takes
        // targetName and id. For a received one it takes the sender's name and chrId.
        if (own)
            return label(channel) + "我对[" + nameLink(line, line["targetName"].str(), line["id"], MyUtil::shownName(line["targetName"])) +
                   "]说:" + text;
        return label(channel) + "[" + vip + nameLink(line, net().getRealName(name), line["chrId"], MyUtil::shownName(name)) +
               "]对我说:" + text;
    }
    // Comes after the private case. Without a sender's name the text stands alone, even without
    // the channel's label.
    if (name.str().empty()) return text;
    if (own) return label(channel) + "[我]:" + text;
    return label(channel) + "[" + vip + nameLink(line, name.str(), line["chrId"], MyUtil::shownName(name)) + "]:" + text;
}

std::string preview(const Value& line) {
    int channel = line["type"] ? line["type"].i() : line["channel"].i();
    std::string title = formatText("<img w='35' h='20' src='%s'/>", {titlePicture(channel)});
    if (!line["type"]) return title + line["text"].str();
    std::string text = written(line);
    if (channel == CHANNEL::MARKET) return title + text;
    // Unlike in markup(), the message stays and the voice part is added behind it, outside the
    // channel's colour.
    if (isSpoken(line))
        text += "<img w='35.689655' h='23' src='voice_0.png'/>" + line["voiceTime"].str() + "″ :" + escapeMarkup(line["voiceStr"].str());

    auto nameOf = [](const Value& name) { return "<font color='#ffcc00'>" + MyUtil::shownName(name) + "</font>"; };
    if (line["name"] == net().mOriganlName)
        return title + (channel == CHANNEL::PRIVATE ? "我对[" + nameOf(line["targetName"]) + "]说:" : "[我]:") + text;
    std::string sender = MyUtil::getKZLZIconHtmlTxt(line["zuanInfo"]) + nameOf(line["name"]);
    return title + "[" + sender + (channel == CHANNEL::PRIVATE ? "]对我说:" : "]:") + text;
}

// Both are needed: an address without a positive duration counts as written text.
bool isSpoken(const Value& line) { return !line["voiceUrl"].str().empty() && line["voiceTime"].num() > 0; }

std::string placeLink(const Value& mapId, int x, int y, const std::string& words) {
    return formatText("%sgoto_%s_%d_%d%s%s%s", {kLink, mapId, x, y, kLabel, words, kEnd});
}

// The label holds the id in braces rather than the name, so showItemNames() looks the name up when
// the line is shown.
std::string itemLink(const Value& item) {
    return formatText("%sitem_%s_%s_%s_0%s{%s}%s",
                      {kLink, item["id"], idInLink(net().mId), idInLink(item["realId"]), kLabel, item["id"], kEnd});
}

}  // namespace ChatText
