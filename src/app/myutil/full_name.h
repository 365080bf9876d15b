// The names by which players and guilds of other home servers are known, and the forms in which screens show them.
//
//     FullName("morv_s2.青云门").withServer()         "墨_s2.青云门"
//     FullName::ofTeam("morv_s2.青云门;g7").id        "g7"
//
// Players choose the names, so these may hold "." and ";" themselves, and go through escapeMarkup() into a rich text.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

struct FullName {
    std::string channel, server, name;             // "morv", "s2", "青云门". A text without "." is a name alone
    std::string id;                                // of the guild, where the text carries it

    FullName() = default;
    explicit FullName(std::string_view text);
    static FullName ofTeam(std::string_view text);             // the full name, ";" and the id
    static FullName ofIdFirst(std::string_view text);          // the id, ";" and the full name

    std::string channelTitle() const;              // "墨"; the id of a channel that has no title
    std::string home() const;                      // "墨_s2"
    std::string withServer() const;                // "墨_s2.青云门"
    std::string withChannel() const;               // "墨.青云门"
};

// The list of values that the server joined by commas, with full names among them: "09:12,morv_s2.a,b,4" has three. What follows a
// name belongs to it unless it can be a value of its own: another full name, a number, or "1#x" as mails number theirs.
Value splitAroundNames(const Value& text);

// The name behind a tag and its mark, "青云门" of "g1:青云门"; empty without the mark.
std::string nameAfterTag(const Value& text, char mark);
