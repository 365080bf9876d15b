#include "app/myutil/full_name.h"

#include "app/const/LangConst.h"

namespace {

constexpr size_t kNowhere = std::string_view::npos;

std::string joined(const std::string& left, const char* mark, const std::string& right) {
    return left.empty() || right.empty() ? left + right : left + mark + right;
}

}  // namespace

FullName::FullName(std::string_view text) {
    size_t dot = text.find('.');
    name = dot == kNowhere ? text : text.substr(dot + 1);
    if (dot == kNowhere) return;
    std::string_view origin = text.substr(0, dot);
    size_t line = origin.rfind('_');
    channel = origin.substr(0, line);
    if (line != kNowhere) server = origin.substr(line + 1);
}

FullName FullName::ofTeam(std::string_view text) {
    size_t mark = text.rfind(';');
    FullName team(text.substr(0, mark));
    if (mark != kNowhere) team.id = text.substr(mark + 1);
    return team;
}

FullName FullName::ofIdFirst(std::string_view text) {
    size_t mark = text.find(';');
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
