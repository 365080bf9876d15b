/*
 * Drives an arrow from the list's scroll-end events.
 */
#include "app/ui/widgets/scroll_hint.h"

#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/net/NetClient.h"

void showDailyScrollHint(const Com_listView& list, Node arrow, const std::string& key, bool horizontal) {
    // On first reaching the end the day is saved, and atEnd hides the arrow. Scrolling back finds
    // the day already stored, so it stays hidden until the server's day changes.
    auto update = [arrow, key](bool atEnd) {
        std::string today = AppUtil::getDay(net().getServerTimeSecond());
        bool seen = UserConfig::getConf(key) == today;
        if (atEnd && !seen) {
            UserConfig::setConf(key, today);
            UserConfig::save();
        }
        arrow.setVisible(!seen && !atEnd);
    };
    update(false);
    list.addScrollEndListener(update, horizontal);
}

void showScrollHint(const Com_listView& list, Node arrow) {
    list.addScrollEndListener([arrow](bool atEnd) { arrow.setVisible(!atEnd); });
}
