/*
 * Takes the full names of players and guilds from other servers apart, puts them together again
 * for screens, and splits comma lists that contain them. The constructor does the cutting; the two
 * team forms cut off the id first and hand it the rest. No text is refused: a part that is not
 * there stays empty, and the joining functions then leave out its mark.
 */
#include "app/myutil/full_name.h"

#include "app/const/LangConst.h"
#include "app/util.h"

namespace {

constexpr size_t kNowhere = std::string_view::npos;

std::string joined(const std::string& left, const char* mark, const std::string& right) {
    return left.empty() || right.empty() ? left + right : left + mark + right;
}

bool isFullName(const std::string& text) { return !FullName(text).server.empty(); }

// "12", "-1.5", "1#x" and an empty piece pass; "12a" does not, and is taken as part of the name
// before it.
bool isValueOfItsOwn(const std::string& piece) {
    const size_t afterNumber = piece.find_first_not_of("0123456789.-");
    return afterNumber == kNowhere || piece[afterNumber] == '#' || isFullName(piece);
}

}  // namespace

FullName::FullName(std::string_view text) {
    // The first dot ends the origin and the last underscore before it begins the server, so the
    // name may hold more dots: "a_b_s2.x.y" gives "a_b", "s2" and "x.y".
    size_t dot = text.find('.');
    name = dot == kNowhere ? text : text.substr(dot + 1);
    if (dot == kNowhere) return;
    std::string_view origin = text.substr(0, dot);
    size_t line = origin.rfind('_');
    channel = origin.substr(0, line);
    if (line != kNowhere) server = origin.substr(line + 1);
}

FullName FullName::ofTeam(std::string_view text) {
    // The last mark, since the name in front may hold ";" itself. ofIdFirst takes the first one
    // for the same reason.
    size_t mark = text.rfind(';');
    FullName team(text.substr(0, mark));
    if (mark != kNowhere) team.id = text.substr(mark + 1);
    return team;
}

FullName FullName::ofIdFirst(std::string_view text) {
    size_t mark = text.find(';');
    // Without a mark the whole text is the id, and the name stays empty.
    FullName team(mark == kNowhere ? std::string_view() : text.substr(mark + 1));
    team.id = text.substr(0, mark);
    return team;
}

std::string FullName::channelTitle() const {
    Value title = LangConst["pId2CN"][channel];
    return title ? title.str() : channel;
}

std::string FullName::home() const { return joined(channelTitle(), "_", server); }
std::string FullName::withServer() const { return joined(home(), ".", name); }
std::string FullName::withChannel() const { return joined(channelTitle(), ".", name); }

Value splitAroundNames(const Value& text) {
    Value values = List{};
    for (const Value& piece : util::splitList(text, ",").items()) {
        // Lists count from 1, so this is the last value. A joined value is still a full name and
        // can take more pieces: "morv_s2.a,b,c" ends as one value.
        const std::string last = values[values.size()].str();
        if (isFullName(last) && !isValueOfItsOwn(piece.str())) values.set(values.size(), last + "," + piece.str());
        else values.push(piece);
    }
    return values;
}

std::string nameAfterTag(const Value& text, char mark) {
    const std::string whole = text.str();
    const size_t at = whole.find(mark);
    return at == kNowhere ? "" : whole.substr(at + 1);
}
