#include "app/myutil/texts.h"

#include "app/const/Const.h"
#include "app/manager/config/items.h"
#include "app/net/NetClient.h"
#include "engine/rich_text.h"

namespace MyUtil {

std::string format(std::string_view text, const Value& values) {
    std::string filled;
    for (size_t at = 0; at < text.size(); ++at) {
        bool blank = values && text.substr(at, 2) == "p{" && at + 3 < text.size() && text[at + 2] >= '0' && text[at + 2] <= '9' && text[at + 3] == '}';
        if (!blank) { filled += text[at]; continue; }
        filled += escapeMarkup(values[text[at + 2] - '0' + 1].str());
        at += 3;
    }
    return filled;
}

std::string htmlLink(std::string_view text, std::string_view color, std::string_view link, int size) {
    std::string shown = "<u>" + std::string(text) + "</u>";
    if (!link.empty()) shown = "<a href='event:" + std::string(link) + "'>" + shown + "</a>";
    return "<font color='" + std::string(color) + "' face='simhei.ttf'" + (size ? " size='" + std::to_string(size) + "'" : "") + ">" + shown + "</font>";
}

std::string shownName(const Value& fullName) { return escapeMarkup(net().getRealName(fullName)); }

std::string formatMarket(const Value& line) { return line["msg"].str(); }

std::string getItemQualityColor(const Value& itemId) { return Const::color_quality[GameConfigManager::getItemInfo(itemId)["quality"].i()]; }

}  // namespace MyUtil
