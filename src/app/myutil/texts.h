// Texts whose blanks the server or the design tables fill, and the rich text that several screens write.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"
#include "engine/types.h"

namespace MyUtil {

// Fills a template from a list of values: "p{0}" takes the first one as it is, "itemLink{p{0}}" shows it as a link to
// the item's tip. The kinds stand in texts.cpp. Without a list the template comes back unchanged.
std::string format(std::string_view text, const Value& values);

// Underlined text; with a link, tapping it runs "event:" and the link.
std::string htmlLink(std::string_view text, std::string_view color, std::string_view link = "", int size = 0);

std::string shownName(const Value& fullName);      // of a player, as getRealName() gives it, but safe inside markup
std::string formatMarket(const Value& line);       // the chat's line of an item put on sale

std::string getItemQualityColor(const Value& itemId);   // "#FFCC00"
Color getItemQualityColor4b(const Value& itemId);

// Floating lines: any text, and what came or went, also when the same line shows already.
void showTxtTips(const Value& text);
void addMessageLog(const Value& format, std::initializer_list<Value> values = {});

void copyText(std::string_view text);              // to the clipboard, and says so

}  // namespace MyUtil
