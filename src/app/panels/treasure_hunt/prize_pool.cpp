/*
 * Fills the prize area of the hunt's page in one of two ways, depending on whether the hunt's row
 * has a configId. An ordinary hunt takes its prizes for the day from a text of day ranges and puts
 * them in fixed places. A special hunt lists the stock of the present round, less what has been
 * drawn. show() has to come first, since it sets the type and the flag that showServerCount() and
 * showStock() depend on; these two can then be called again by themselves.
 */
#include "app/panels/treasure_hunt/prize_pool.h"

#include <map>

#include "app/manager/config/globals.h"
#include "app/manager/config/treasurehunt.h"
#include "app/myutil/colored.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "app/util.h"

// Of "1-7:a,b;c,d;e,f★8:...", the three lists of the last segment that covers the day.
static std::vector<std::string> listsOfDay(const std::string& rewards, double day) {
    std::vector<std::string> lists;
    for (const std::string& segment : util::split(rewards, "★")) {
        const std::vector<std::string> parts = util::split(segment, ":");
        if (parts.size() < 2) continue;
        const std::vector<std::string> days = util::split(parts[0], "-");
        // A range without an end stays open: with "1-7:...★8:..." day 9 fails the first segment
        // and takes the second. The loop goes on after a match, so a later segment replaces an
        // earlier one.
        if (!days.empty() && numberOf(days[0]) <= day && (days.size() < 2 || day <= numberOf(days[1]))) lists = util::split(parts[1], ";");
    }
    // With no segment for the day this leaves three empty texts, so the caller can read lists 0 to
    // 2 without a check.
    lists.resize(3);
    return lists;
}

// Short lists and empty ids are both allowed, and their places go to setModeItem().
static void showPrize(Node place, const std::vector<std::string>& ids, size_t index) {
    if (index < ids.size() && !ids[index].empty()) MyUtil::setItemInfo(place, {.id = ids[index]});
    else MyUtil::setModeItem(place);
}

void PrizePool::show(int huntType) {
    const Value hunt = GameConfigManager::getTreasureItem(huntType);
    type_ = huntType;
    isSpecial_ = bool(hunt["configId"]);
    // Without a row for the type both panels are hidden, since configId is then missing too.
    page_.get("Panel_2").setVisible(hunt && !isSpecial_);
    page_.get("Panel_5").setVisible(isSpecial_);
    if (!isSpecial_) return showPrizesOfTheDay(hunt);

    serverTarget_ = hunt["serConfigId"] ? GameConfigManager::getGlobalXunbaoPars() : 0;
    net().fetchDrawn();
    showServerCount();
    showStock();
}

// The middle list fills the four special places; the first and the last fill the two rows of six.
// For i = 2 these are img_item03 and img_item09.
void PrizePool::showPrizesOfTheDay(const Value& hunt) const {
    constexpr size_t kRow = 6, kSpecial = 4;
    const std::vector<std::string> lists = listsOfDay(hunt["rewards"].str(), game::getSvrOpenDay());
    for (size_t i = 0; i < kRow; ++i) {
        showPrize(page_.get(formatText("img_item%02d", {i + 1})), util::split(lists[0], ","), i);
        showPrize(page_.get(formatText("img_item%02d", {kRow + i + 1})), util::split(lists[2], ","), i);
    }
    for (size_t i = 0; i < kSpecial; ++i)
        showPrize(page_.get(formatText("img_teshu%02d", {i + 1})).get("img_item"), util::split(lists[1], ","), i);
}

void PrizePool::showServerCount() const {
    if (!isSpecial_) return;
    page_.get<UIRichText>("txt_svr_count").setString(LangConst("pc_xunbao12", serverTarget_, net().serviceXunBaoCount, serverTarget_));
}

void PrizePool::showStock() const {
    if (!isSpecial_) return;
    std::map<std::string, int> drawn;
    for (const Value& id : net().xunbaoIdsList.items()) {
        const Value entry = GameConfigManager::getOpenSpecialXunBao(id);
        // Draws of other rounds or types are left out. Counting goes by item, as the stock rows
        // are looked up by itemId.
        if (entry["type"] == net().xunBaoRound && entry["xunBaoType"] == type_) ++drawn[entry["itemId"].str()];
    }
    // The counts are captured by copy, so the function that draws the cells doesn't depend on this
    // call's local map.
    auto drawPrize = [drawn](Node cell, const Value& prize) {
        const std::string id = prize["itemId"].str();
        // A prize with a count of 5 that was drawn twice shows "3/5".
        int left = prize["count"].i() - (drawn.contains(id) ? drawn.at(id) : 0);
        MyUtil::setItemInfo(cell.get("img_item"), {.id = id});
        cell.get<Text>("txt_name").set(ItemConst::getItemName(id)).setColor(MyUtil::getItemQualityColor4b(id));
        cell.get<Text>("txt__num").set(formatText("%d/%d", {left, prize["count"]})).setColor(metTint(left > 0));
    };
    Com_listView(page_.get("listview"), GameConfigManager::getServiceXunBao(type_, net().xunBaoRound), drawPrize);
}
