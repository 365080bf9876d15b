/*
 * Lets the window treat both lines of wings alike: the flag given to the constructor picks the
 * request ids, the fields in the player's wing info and the table of levels. Nothing is stored
 * besides that flag. The player's values are read from net() at each call, so one object stays
 * current while answers come in.
 */
#include "app/panels/wing/wing_line.h"

#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/rich_texts.h"
#include "app/net/NetClient.h"
#include "app/util.h"

int WingLine::upgradeRequest() const { return ofElements_ ? C_3103_Int2IdMsg : C_1193_Int2IdMsg; }
int WingLine::showRequest() const { return ofElements_ ? C_3107_Int2IdMsg : C_1197_Int2IdMsg; }

int WingLine::level() const { return net().getWingInfo()[ofElements_ ? Key("ysCloaklv") : Key("lv")].i(); }
int WingLine::shownLevel() const { return net().getWingInfo()[ofElements_ ? Key("yscloakResId") : Key("resId")].i(); }
double WingLine::blessing() const { return net().getWingInfo()[ofElements_ ? Key("ysCloakexp") : Key("lucky")].num(); }
double WingLine::blessingEnd() const { return net().getWingInfo()[ofElements_ ? Key("yscloakLuckTime") : Key("cloakLuckTime")].num(); }

Value WingLine::row(int level) const {
    return ofElements_ ? GameConfigManager::getYuanSuWingInfo(level) : GameConfigManager::getWingInfo(level);
}

std::string WingLine::name(int level) const { return ofElements_ ? "元素之翼" : row(level)["name"].str(); }

std::string WingLine::namePicture(int level) const {
    if (ofElements_) return formatText("wing_ys_name%d.png", {level});
    // Levels 1 to 3 have pictures with a prefix of their own: 2 gives "cb_name_2.png", while 0 and
    // 4 give "name_0.png" and "name_4.png".
    return formatText(level >= 1 && level <= 3 ? "cb_name_%d.png" : "name_%d.png", {level});
}

std::string WingLine::attributeLines(int level, const std::string& valueColor) const {
    constexpr int kLines = 6;
    const Value given = row(level);
    std::string lines;
    for (int line = 1; line <= kLines; ++line) {
        // The elemental row keeps lists, magicId and magicPar, the ordinary one numbered fields,
        // mID1 with mP1 and so on. An empty place is skipped and leaves no blank line.
        const Value attribute = ofElements_ ? given["magicId"][line] : given[Value("mID" + std::to_string(line))];
        const Value value = ofElements_ ? given["magicPar"][line] : given[Value("mP" + std::to_string(line))];
        if (!attribute) continue;
        const bool coloured = bool(GameConfigManager::getMagicCfg(attribute)["sysColor"]);
        util::addPart(lines, "<br/>", MyUtil::getMagicAttrTxt(attribute, value, {.value_color = coloured ? "" : valueColor, .colon = ":"}));
    }
    return lines;
}
