/*
 * Answers what the client needs to know of an item id: its class, name, pictures, look, container
 * and what swapping equipment would change. An id is turned into its design row by rowOf(), and
 * the functions read their fields from that row. Fields that may differ by job pass through
 * byJob(), which counts jobs from 0 while Value lists count from 1. The player's job, map, state
 * and worn items come from net(), so answers that use them change with the player and are not kept
 * here.
 */
#include "app/const/ItemConst.h"

#include <algorithm>

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/item_types.h"
#include "app/editions.h"
#include "app/manager/config/items.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/treasures.h"
#include "app/manager/config/wardrobe.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/format.h"

namespace ItemConst {

static Value rowOf(const Value& itemId) { return itemId ? GameConfigManager::getItemInfo(itemId) : Value(); }

// ownJob is resolved at the moment of the call, so a text made with it does not follow a later
// change of job.
static int jobOr(int job) { return job == ownJob ? net().mJob : job; }

// The entry for a job of a list that has one entry for all, or one for each.
static Value byJob(const Value& list, int job) { return list.size() == 1 ? list[1] : list[jobOr(job) + 1]; }

// Classes -------------------------------------------------------------------------------------------------------

int checkItemType(const Value& itemId) {
    // Both ends belong to the range. The ranges do not overlap, so their order does not matter:
    // type2 405 gives qilingType, while 16 lies in none and goes on to the honour test.
    struct Range { int from, to, type; };
    static constexpr Range ranges[]{
        {0, 15, equipType},       {2210, 2213, equipType},  {400, 411, qilingType},       {19, 29, tumoType},
        {600, 610, feishengType}, {501, 516, yuanshenType}, {2100, 2109, zhuanshengType},
    };
    Value row = rowOf(itemId);
    // The first range starts at 0, so a row without a numeric type2 must not be compared at all.
    if (row["type2"].isNumber())
        for (const Range& range : ranges)
            if (row["type2"].i() >= range.from && row["type2"].i() <= range.to) return range.type;
    constexpr int kFineHonour = 6;                 // a quality
    // Honour equipment is told by type, type3 and quality instead of type2, and counts from
    // quality 6 upwards.
    bool isAppraisedHonour = row["type"] == EquipType::kHonour && row["type3"] != EquipType::kUnappraised;
    return isAppraisedHonour && row["quality"].i() >= kFineHonour ? rongyuType : 0;
}

bool isEquipment(const Value& itemId) { return itemId && GameConfigManager::checkIsEquip(GameConfigManager::plainItemId(itemId)); }

bool isBossTreasure(std::string_view itemId) { return itemId == "I4306001" || itemId == "I4306002" || itemId == "I4306003"; }

bool isShenLuEuip(const Value& itemId) {
    // The furnace places are consecutive, 16 to 18, so a new one has to extend this range.
    int place = rowOf(itemId)["place"].i();
    return place >= XUEYU && place <= XUANBING;
}

// Names ---------------------------------------------------------------------------------------------------------

std::string getRealName(const Value& name, int job) { return name.isList() ? byJob(name, job).str() : name.str(); }

std::string getItemName(const Value& itemId, int job) { return getRealName(rowOf(itemId)["name"], job); }

NameAndColor getNameAndColor(const Value& itemId, int job) {
    Value row = rowOf(itemId);
    // A quality outside 0 to 7 yields a default Color, since Rows checks its index.
    return {getRealName(row["name"], job), Const::color_quality_4b[row["quality"].i()]};
}

std::string getItemRichName(const Value& itemId, int job, bool link, std::string_view color) {
    Value row = rowOf(itemId);
    // An unknown id is logged and reported here, and the caller gets an empty text instead of
    // empty markup.
    if (!row) {
        std::string message = "getItemRichName 不存在物品id：" + itemId.str();
        MyLog::print(message);
        reportStackMsg(message);
        return "";
    }
    // A colour from the caller replaces that of the quality.
    std::string shown = color.empty() ? Const::color_quality[row["quality"].i()] : std::string(color);
    if (!link) return formatText("<font face='simhei.ttf' color='%s'>%s</font>", {shown, getRealName(row["name"], job)});
    return formatText("<a color='%s' face='simhei.ttf' href='event:tips_%s'><u>%s</u></a>", {shown, itemId, getRealName(row["name"], job)});
}

// Pictures and looks --------------------------------------------------------------------------------------------

std::string getItemIconPath(const Value& itemId, bool big, int job) {
    Value row = rowOf(itemId);
    Value icon = row["iconId"];
    bool equipment = isEquipment(itemId);
    // A plain iconId is the same for all jobs and takes the "U" prefix, even for equipment; the
    // rules below are for lists.
    if (!icon.isList()) return "U" + icon.str() + ".png";
    std::string name = byJob(icon, job).str();
    // The "^1" picture needs all three: a list with one entry, a big icon wanted, and a hunted
    // soul.
    if (equipment) return "B" + name + (icon.size() == 1 && big && row["type"] == EquipType::kHuntedSoul ? "^1.png" : ".png");
    if (icon.size() == 1 && row["type"] == ItemType::kCard && row["type2"] != 5199)   // a divine card shows its boss
        return "picicon/cardicon/" + GameConfigManager::getCardInfo(name)["bossUrl"].str() + ".png";
    return "U" + name + ".png";
}

struct QualityLook { const char *image, *soulImage; int soulEffect; };

static QualityLook lookOf(const Value& itemId) {
    static constexpr Const::Rows<QualityLook, 8> looks{{
        {"", "", 0},
        {"img_lh_quality_h.png", "bg_lh_quality_l.png", 0},
        {"", "", 0},
        {"img_lh_quality_z.png", "bg_lh_quality_z.png", 470363},
        {"img_lh_quality_c.png", "bg_lh_quality_h.png", 470364},
        {"img_lh_quality_c.png", "bg_lh_quality_c.png", 470365},
        {"img_lh_quality_r.png", "bg_lh_quality_r.png", 470366},
        {"img_lh_quality_f.png", "bg_lh_quality_f.png", 470367},
    }};
    // Rows answers an index outside 0 to 7 with an all-empty look, whose image pointer is null.
    // Row 0 replaces it, because the callers build a std::string from the pointer and that must
    // not be null.
    QualityLook look = looks[rowOf(itemId)["quality"].i()];
    return look.image ? look : looks[0];
}

std::string getItemQuaityImg(const Value& itemId) { return lookOf(itemId).image; }
std::string getLieHunQualityBg(const Value& itemId) { return lookOf(itemId).soulImage; }
Value getLieHunQualityEffectId(const Value& itemId) {
    // 0 in the table stands for no effect and becomes an empty Value, as for qualities 0 to 2.
    int effect = lookOf(itemId).soulEffect;
    return effect ? Value(effect) : Value();
}

int getResId(const Value& itemId, int job) { return itemId.str().empty() ? 0 : getResIdByCfg(rowOf(itemId), job); }

// The job is used as it stands: ownJob is not resolved here, so pass a real job from 0. Lists of
// one or two entries give their first to every job; with three entries, job 2 gets the third.
int getResIdByCfg(const Value& itemRow, int job) {
    if (game::isOBRTTest() && itemRow["type"] == EquipType::kRole && itemRow["type2"] == CLOTHES) return Const::getDefaultCloth(job);
    Value list = game::isTempForbidden() ? itemRow["smallResIdIos"] : itemRow["smallResId"];
    return list.size() <= 2 ? list[1].i() : list[job + 1].i();
}

int getWingResId(int level, int job) { return GameConfigManager::getWingInfo(level)["resId"][job + 1].i(); }
int getYuanSuWingResId(int level) { return GameConfigManager::getYuanSuWingInfo(level)["bigResId"].i(); }
int getYuanSuWingResIdByLvAndJob(int level) { return GameConfigManager::getYuanSuWingInfo(level)["smallResId"].i(); }
int getMonsterResId(const Value& monsterId) { return GameConfigManager::getMonster(monsterId)["resId"].i(); }

// Positions and use ---------------------------------------------------------------------------------------------

Value getItemPosXOfPlayer(const Value& itemId) {
    // clang-format off
    static constexpr struct { int type, container; } rows[]{
        {0, equipIndex}, {5, equipIndex}, {1, guardIndex}, {2, cloakEquipIndex}, {3, reJieIndex}, {4, qiLing}, {6, feisehngIndex_1},
        {7, feisehngIndex_2}, {9, rongyuShenShiIndex}, {10, rongyuIndex}, {11, kuafuIndex}, {13, yuansuFengIndex}, {16, shenghunIndex},
        {17, yuansuHuoIndex}, {18, yuansuBingIndex}, {19, yuansuLeiIndex}, {21, zhuanshengEquipIndex}, {22, shengqiEquipIndex},
        {23, lianzhanEquipIndex}, {25, zhuanshiEquipIndex}, {26, longzhuEquipIndex}, {27, huanxingEquipIndex}};
    // clang-format on
    Value type = rowOf(itemId)["type"];
    // The item's type picks the container; types 0 and 5 share one.
    for (const auto& row : rows)
        if (type == row.type) return row.container;
    // An empty Value, not 0, because 0 is equipIndex and a caller must be able to tell the two
    // apart.
    return {};
}

bool checkItemUseAble(const Value& itemId) {
    // This state forbids every item, whatever its row says; after it, the item's own list of
    // refused maps decides.
    if (net().getPlayerValue(Const::net_pkstate) == 1) return false;
    for (const Value& map : rowOf(itemId)["refuseMaps"].items())
        if (map == net().mCurMapId) return false;
    return true;
}

// Place is padded to two digits and level to three: place 3 and level 70 give "E3003070".
std::string getRecoveryItemIdByPlaceAndLv(int place, int level) { return formatText("E30%02d%03d", {place, level}); }

// The new value less the worn one: numbers, or lists entry by entry.
static Value difference(const Value& fresh, const Value& worn) {
    // The worn value decides the shape of the result. Numbers 50 and 30 give 20; lists {10, 20}
    // and {4, 15} give {6, 5}, with as many entries as the new list.
    if (worn.isNumber()) return fresh.num() - worn.num();
    Value change = Value::list();
    if (worn.isList())
        for (int i = 1; i <= static_cast<int>(fresh.size()); ++i) change.push(fresh[i].num() - worn[i].num());
    return change;
}

// The change when an attribute is lost: 30 becomes -30, and a list is negated entry by entry.
static Value negated(const Value& worn) {
    if (worn.isNumber()) return -worn.num();
    Value change = Value::list();
    for (const Value& part : worn.items()) change.push(-part.num());
    return change;
}

Value getEquipAttrChange(const Value& wornId, const Value& newId) {
    Value worn = rowOf(wornId);
    Value fresh = rowOf(newId);
    Value titles = Value::list();
    Value values = Value::list();
    // Attributes are matched by slot name, and the result keeps this order.
    for (std::string slot : {"basicMP1", "basicMP2", "basicMP3", "addMP1", "addMP2", "addMP3", "addMP4", "addMP5", "addMP6"}) {
        Value wornAttribute = worn[slot + "Id"], attribute = fresh[slot + "Id"];
        Value wornValue = worn[slot + "Par"], value = fresh[slot + "Par"];
        // Slots empty on both sides are left out. The others push one title and one value
        // together, so entry n of both lists belongs to the same attribute.
        if (!attribute && !wornAttribute) continue;
        titles.push(attribute ? attribute : wornAttribute);
        // An attribute gained counts in full, one lost counts negative, and one present on both
        // sides gives the difference.
        if (!wornAttribute) values.push(value);
        else values.push(attribute ? difference(value, wornValue) : negated(wornValue));
    }
    return {{"attr_title", titles}, {"attr_value", values}};
}

}  // namespace ItemConst

namespace MyUtil {

// In "0,1#2&3,60" container 0 must hold type2 1 and type2 2, or else type2 3 alone, with the level
// of every counted item at 60 or more.
bool checkPutOnEquip(std::string_view condition) {
    std::vector<std::string> fields = util::split(condition, ",");
    // Missing trailing fields become empty texts, so the reads below stay within the vector; the
    // level then falls back to 1.
    fields.resize(3);
    double level = numberOf(fields[2], 1);
    Value items = net().itemsInfo[numberOf(fields[0])];
    // Every call searches the whole container, so a type2 named twice in a group is met by one and
    // the same item.
    auto isWorn = [&](const std::string& type2) {
        for (const auto& [slot, item] : items.fields()) {
            Value row = GameConfigManager::getItemInfo(item["id"]);
            if (row["type2"] == numberOf(type2, -1) && row["level"].num() >= level) return true;
        }
        return false;
    };
    // "&" is split first and "#" within each part, so "#" binds tighter: one complete group is
    // enough.
    return std::ranges::any_of(util::split(fields[1], "&"), [&](const std::string& group) {
        return std::ranges::all_of(util::split(group, "#"), isWorn);
    });
}

}  // namespace MyUtil
