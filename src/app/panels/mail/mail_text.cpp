/*
 * Turns the fields of a mail into the words on the panel. Titles and bodies are looked up in
 * LangConst, unless the mail is of the literal type; what is no known key is shown as it came, a
 * body with its markup escaped. A template's blanks are filled from the numbered parts after its
 * key.
 */
#include "app/panels/mail/mail_text.h"

#include <cmath>

#include "app/AppUtil.h"
#include "app/const/LangConst.h"
#include "app/myutil/full_name.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/durations.h"
#include "engine/rich_text.h"

namespace MailText {

namespace {

bool isLiteral(const Value& mail) { return mail["type"] == 1; }

// An entry that is not text counts as missing, so the callers fall back on what the mail itself
// says.
Value textNamed(const std::string& key) {
    Value text = LangConst[key];
    return text.isText() ? text : Value();
}

// Nothing where there are none. A template has the blanks 0 to 9.
Value parametersOf(const Value& parts) {
    constexpr int kBlanks = 10;
    List values;
    for (int i = 0; i < kBlanks; ++i) values.push({});
    bool any = false;
    for (size_t i = 2; i <= parts.size(); ++i) {
        std::vector<std::string> pair = util::split(parts[i].str(), "#");
        // The first part without "#" ends the reading; a part whose number is unreadable,
        // fractional or outside 0 to 9 is only skipped.
        if (pair.size() < 2) break;
        double number = numberOf(pair[0], -1);
        if (!(number >= 0 && number < kBlanks) || number != std::floor(number)) continue;
        // Lists count from 1, so "0#Ann" lands in place 1.
        values.set(number + 1, pair[1]);
        any = true;
    }
    return any ? Value(values) : Value();
}

}  // namespace

std::string title(const Value& keyOrTitle) {
    Value text = textNamed(keyOrTitle.str());
    return (text ? text : keyOrTitle).str();
}

std::string titleOfOpened(const Value& mail) { return isLiteral(mail) ? mail["title"].str() : title(mail["title"]); }

std::string body(const Value& mail) {
    std::string message = mail["msg"].str();
    if (isLiteral(mail) || message.empty()) return message;
    const Value parts = splitAroundNames(message);
    Value text = textNamed(parts[1].str());
    return text ? MyUtil::format(text.str(), parametersOf(parts)) : escapeMarkup(message);     // its values may be players' words
}

std::string underlined(const std::string& body) {
    constexpr std::string_view kOpen = "<u>";
    size_t start = body.find(kOpen);
    if (start == std::string::npos) return "";
    start += kOpen.size();
    // Without a closing tag the length becomes huge, and substr then takes all the rest.
    return plainText(body.substr(start, body.find("</u>", start) - start));
}

std::string expiry(const Value& mail) {
    constexpr double kKeptSeconds = 15 * kDaySeconds;
    // A mail of 10 days ago has 5 days left; from 15 days on the other text is shown.
    double left = std::floor(mail["time"].num() / 1000) + kKeptSeconds - net().getServerTimeSecond();
    return left > 0 ? AppUtil::formatTimer(left, AppUtil::kDaysElseUnits) + "后过期" : LangConst("pc_14");
}

}  // namespace MailText
