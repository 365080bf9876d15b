/*
 * Turns a buff into the strings that the list and its tip show, and names the icons of the VIP
 * buff. buffTexts begins with the configured words, lets applySpecialCase overwrite them by id,
 * and only then builds the title, so that a changed name reaches it. The VIP tip is put together
 * from the cards in kCards, the VIP level and that level's attributes. Much of the text depends on
 * the player's present values and is read anew on each call, with nothing kept between calls.
 */
#include "app/panels/hud/popups/buff_texts.h"

#include "app/AppUtil.h"
#include "app/const/privileges.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/vip.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;
using namespace Privilege;

namespace {

// endTime is the key of a player value and not a time itself; the value under it is in
// milliseconds. The order of kCards is the order of both the tip's paragraphs and the icons.
struct Card {
    int level;
    std::string_view title;
    int endTime;
};
constexpr Card kCards[]{{1, "tips_VIP6", attr_Vip1_EndTime}, {2, "tips_VIP8", attr_Vip2_EndTime}, {3, "tips_VIP9", attr_Vip3_EndTime}};

// The search goes on behind the inserted value, so a value that itself contains the blank is not
// replaced again. The blank must not be empty, since an empty one is found at every position.
std::string replaced(std::string text, std::string_view blank, const std::string& value) {
    for (size_t at = 0; (at = text.find(blank, at)) != std::string::npos; at += value.size()) text.replace(at, blank.size(), value);
    return text;
}

// Adds a break only where the text lacks one, so wording that already ends in a break gets no
// blank line.
std::string endLine(const std::string& text) { return text.ends_with("<br/>") ? text : text + "<br/>"; }

// An attribute without a row yields an empty string, which callers can append unseen. A range such
// as "10,20" is shown as "10-20".
std::string attributeLine(const Value& attribute, const std::string& value) {
    Value row = GameConfigManager::getMagicCfg(attribute);
    if (!row) return "";
    return formatText("<font color='#00FF00'>%s</font><br/>", {row["name"].str() + "：" + replaced(value, ",", "-")});
}

// A card that does not run gives its title and one line. A running one gives its end date and up
// to two attribute lines for each row whose id matches, "vip2" for level 2.
std::string cardLines(const Card& card) {
    std::string title = LangConst(card.title);
    if (!net().checkVipLevel(kByCard, card.level)) return endLine(title + LangConst("tips_VIP10"));
    std::string end = AppUtil::formatSeconds2Date(net().getPlayerValue(card.endTime).i64() / 1000, AppUtil::kDate);
    std::string lines = endLine(title + LangConst("tips_VIP7", end));
    for (const Value& row : GameConfigManager::getVipTeQuanModel().items())
        if (row["id"] == "vip" + std::to_string(card.level))
            lines += attributeLine(row["attName1"], row["attValue1"].str()) + attributeLine(row["attName2"], row["attValue2"].str());
    return lines;
}

std::string getVIPBuffDesc() {
    std::string text = endLine(LangConst("tips_VIP4"));
    for (const Card& card : kCards) text += cardLines(card);
    int level = net().getPlayerValue(net_vip).i();
    // Levels above kLastPlainLevel are counted afresh: if that were 12, level 14 would be passed
    // on as 2.
    text += endLine(level <= kLastPlainLevel ? LangConst("tips_VIP11", level) : LangConst("tips_VIP12", level - kLastPlainLevel));

    Value row = GameConfigManager::getVipInfoByLv(level);
    Value attributes = util::splitList(row["magic"]);
    Value values = util::splitList(row["magicValue"]);
    // Lists made by splitList are counted from 1, and attributes and values belong together by
    // place.
    for (size_t place = 1; place <= attributes.size(); ++place) {
        std::string value = values[place].str();
        // A single number below 1 is a share: "0.05" becomes "5%". "12" stays as it is, and
        // "10,20" is left for attributeLine to join.
        bool isShare = value.find(',') == std::string::npos && numberOf(value) < 1;
        text += attributeLine(attributes[place], isShare ? numberText(numberOf(value) * 100) + "%" : value);
    }
    return text;
}

std::string ascensionLines() {
    std::string text;
    // Lists every level reached, from 1 up to and including the present one; a level without a row
    // is passed over.
    for (int level = 1; level <= net().getPlayerValue(attr_feisheng).i(); ++level)
        if (Value row = GameConfigManager::getXiuweiLv()[level])
            text += formatText("<font color = '%s'>%s</font><br/>", {"#00FF00", row["desc"]});
    return text;
}

// The first branch that fits wins, and ids that fit none keep their configured words. Text and tip
// are separate: a branch that sets only one leaves the other as configured, so newplayer1 has an
// empty list text but still a tip.
void applySpecialCase(BuffTexts& texts, const Value& row) {
    std::string id = row["id"].str();
    auto contains = [&](std::string_view part) { return id.find(part) != std::string::npos; };
    if (id == "VIP") {
        texts.name = LangConst("tips_title_vip");
        texts.tip = getVIPBuffDesc();
    } else if (id == "newplayer1") {
        texts.text.clear();
    } else if (contains("family_")) {
        texts.text = LangConst("tips_desc_family");
    } else if (contains("SZ_")) {
        texts.tip = texts.text = replaced(texts.text, "p{0}", std::to_string(net().mShaizi));
    } else if (id == "SB_buff2") {
        texts.tip = texts.text = replaced(texts.text, "{0}", numberText(playerValue(net_level) * 10000));
    } else if (id == "feisheng") {
        texts.name = "飞升总效果展示";
        texts.text = "提高装备属性加成";
        texts.tip = ascensionLines();
    } else if (id == Buff_szmj) {
        texts.name = LangConst("txt_buff_name_szmj");
        texts.text = LangConst("txt_buff_desc_szmj");
    } else if (id == Buff_heika) {
        texts.name = LangConst("txt_buff_name_heika");
        texts.text = LangConst("txt_buff_desc_heika");
    } else if (id == "SK_YQDQbuff") {
        texts.name = LangConst("txt_buff_name_zs");
        // The parameter is turned into a positive percentage: -0.3 becomes 30.
        texts.tip = texts.text = LangConst("txt_buff_desc_zs", row["MP1Par"][1].num() * -100);
    }
}

// A Buff_cjjf with a positive number left shows that number; at zero it falls through to the
// wording it shares with Buff_zzjf. For other buffs the row's count decides whether layers are
// shown, while the number comes from the buff: a row count of 5 and a buff count of 3 give "*3".
std::string behindName(const Value& buff) {
    Value row = buff["data"];
    const int left = net().getPlayerValue(attr_buff_cjjf_num).i();         // nothing where it is for good
    if (row["id"] == Buff_cjjf && left > 0) return ActiveLangConst("txt_zzjf_3", left);
    if (row["id"] == Buff_cjjf || row["id"] == Buff_zzjf) return ActiveLangConst("txt_zzjf_4");
    return row["count"].num() > 1 ? "<font color='#ff0000'>*" + buff["count"].str() + "</font>" : "";
}

}  // namespace

BuffTexts buffTexts(const Value& buff) {
    Value row = buff["data"];
    Value words = GameConfigManager::getBuffWords(row["id"]);
    // Without configured words the row's id serves as the name. Text and tip start out equal, from
    // desc2.
    BuffTexts texts{.name = (words ? words["name"] : row["id"]).str(), .text = words["desc2"].str(), .tip = words["desc2"].str()};
    applySpecialCase(texts, row);
    texts.title = texts.name + behindName(buff);
    return texts;
}

// Empty when no card runs and the VIP level is 0. Otherwise the result follows kCards, with the
// level's icon last, and showVipIcons fills its slots in that order.
std::vector<std::string> vipIcons() {
    std::vector<std::string> icons;
    for (const Card& card : kCards)
        if (net().checkVipLevel(kByCard, card.level)) icons.push_back(formatText("buff/svip%d.jpg", {card.level}));
    if (playerValue(net_vip) > 0) icons.emplace_back("buff/vip.jpg");
    return icons;
}
