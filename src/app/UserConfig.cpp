/*
 * Keeps one settings record as JSON in base64 in the device store and completes it from a built-in
 * table of defaults. reloadData() reads the record, fills its gaps, applies each key of the table
 * and writes the result back. setConf() changes one key in the shared Data and applies it, and the
 * change is lost unless save() follows. Both go through apply(), so a setting acts the same way
 * whether loaded or changed.
 */
#include "app/UserConfig.h"

#include "app/MyLog.h"
#include "app/const/GlobalDef.h"
#include "app/manager/SoundManager.h"
#include "app/net/NetClient.h"
#include "core/json.h"
#include "engine/codes.h"
#include "engine/store.h"

namespace UserConfig {

// Built on the first call and shared from then on. Code that puts a default into Data copies it
// first, so that lists such as recycleGrade belong to the record alone.
static const Value& GameConf() {
    // clang-format off
    static const Value defaults{
        // Friends and teams
        {"autoAgreeFriend", 1}, {"autoAgreeGroup", 0}, {"unautoAgreeGroup", 1}, {"refuseGroup", 0}, {"gangGroup", 0}, {"friendsOnline", 1},
        {"RefuseFriend", 0}, {"RefuseTrade", 0}, {"RefuseGuild", 0},
        // Automatic fighting
        {"SkillsStore", List{}}, {"IsDIYSkill", 0}, {"IsAutoYinShenSkill", 1}, {"AllMapFight", 0}, {"AutoCallPet", 1}, {"IsAutoXiuLian", 0},
        {"IsAutoDrugHp", 1}, {"AutoDrugHp", 60}, {"AutoBuyDrug", 1}, {"IsAutoFlyHp", 0}, {"AutoFlyHp", 30}, {"FlyItem", "回城卷"},
        {"IsAutoUseCard", 0}, {"AutoUseCard", 700}, {"IsAutoUseYsCard", 0}, {"AutoUseYsCard", 3000}, {"FirstTunShi", 0},
        // Picking up
        {"AutoPickEquip", 1}, {"AutoPickLevelDan", 1}, {"AutoPickGlod", 50}, {"AutoPickXianLi", 1}, {"IsAutoPickCaiLiao", 1},
        {"IsAutoPickXiongShou", 1},
        // Sound and picture
        {"IsOpenMusic", 1}, {"IsOpenSound", 1}, {"musicValue", 100}, {"soundValue", 100}, {"huamian", 0}, {"xingneng", 1},
        {"ShowDanger", 1}, {"ShowHeadHp", 0}, {"ChatPop", 1}, {"ShowShake", 1}, {"AVATAR_PLAYER_SCALE", 11000},
        // What is hidden
        {"AVATAR_LIMIT", 12}, {"autoShield", 1}, {"ShieldMon", 0}, {"ShieldBoss", 0}, {"ShieldPet", 0}, {"ShieldPetName", 0},
        {"ShieldWing", 0}, {"ShieldTitle", 0}, {"ShieldSkill", 0}, {"ShieldFaBao", 0}, {"ShieldZhenFa", 0}, {"ShieldShenShou", 0},
        {"ShieldLianSaiEffect", 1}, {"ShieldGuild", 0}, {"ShieldTeam", 0},
        // Chat
        {"word_show", 1}, {"team_show", 1}, {"guild_show", 1}, {"private_show", 1}, {"near_show", 1},
        {"voice_word", 0}, {"voice_team", 0}, {"voice_guild", 0}, {"voice_private", 0}, {"voice_near", 0},
        {"AutoYYWorld", 1}, {"AutoYYGuild", 1}, {"AutoYYPrivate", 1}, {"AutoYYNear", 1}, {"AutoYYGroup", 1}, {"AutoYYHorn", 1},
        // Bag and recycling
        {"IsRecycle", 0}, {"IsRecycleMonster", 0}, {"recycleGrade", List{1}}, {"recycleFSGrade", List{1}}, {"XunBaoRecycle", 1},
        {"BagStoreState", 0}, {"XuMiType", 1}, {"AutoComposeDan", 0}, {"FusionNotices", List{"I5300002"}},
        {"LHTunShiQuality", 1}, {"SHTunShiQuality", 1}, {"LHIsShowMax", 1}, {"SHIsShowMax", 1}, {"SaoDangCost", 1},
        // Hints shown and animations skipped
        {"IsTipsHandUp", 0}, {"IsTipsOpenFS", 0}, {"IsSelectYinsi", 0}, {"SQZhuanPanPlay", 0}, {"SQZLZhuanPanPlay", 0},
        {"YSZhuanPanPlay", 0}, {"qhdhLcdbzPlay", 0}, {"flsxcFuPlay", 0}, {"sjfl_jrxb_play", 1}, {"LlbtHdPlay", 0},
        // Kept for older records
        {"playerLevel", 40}, {"remaining1", 0}, {"remaining2", 0}, {"remaining3", 0}, {"lastCharName", ""}};
    // clang-format on
    return defaults;
}

const Value& getAutoShieldKey() {
    static const Value keys = List{
        "ShieldSkill", "ShieldTitle",  "ShieldWing",          "ShieldPet",      "ShieldPetName",
        "ShieldFaBao", "ShieldZhenFa", "ShieldLianSaiEffect", "ShieldShenShou",
    };
    return keys;
}

static bool isAutoShieldKey(Key key) {
    for (const Value& name : getAutoShieldKey().items())
        if (name == key.text()) return true;
    return false;
}

// While no character name is known the settings go under "usrconf", apart from those of the
// characters.
static std::string entryKey() { return net().mOriganlName.empty() ? "usrconf" : net().mOriganlName; }

// An entry that can't be decoded, or whose JSON is not a record, comes back as an empty Value, on
// which reloadData() starts from the defaults.
static Value stored(std::string_view entry) {
    std::optional<std::string> json = base64Decode(Store::text(entry));
    Value record = json ? parseJson(*json) : Value();
    return record.isRecord() ? record : Value();
}

// Reads the value from Data, so it must be stored there before the call. The mirror goes first:
// code run by the later two calls then finds the switches of GlobalDef up to date.
static void apply(std::string_view key, bool loading) {
    GlobalDef::mirror(key, Data[key]);
    SoundManager::applySetting(key, Data[key], loading);
    checkSpecialConf(key, loading);
}

void reloadData() {
    std::string entry = entryKey();
    // The short name counts only while the usual entry is empty. As save() writes under
    // entryKey(), such a record has moved by the next load.
    bool underShortName = Store::text(entry).empty() && !net().mName.empty();   // as older versions stored it
    Data = stored(underShortName ? net().mName : entry);
    if (!Data) Data = GameConf().copy();
    // The loop follows the defaults, not the record: a key new to the table reaches old records
    // too, while markers found only in the record are kept but not applied.
    for (const auto& [key, fallback] : GameConf().fields()) {
        if (Data[key].isNothing()) Data.set(key, fallback.copy());
        // Undoes automatic shielding from the last session: a ShieldWing stored as 2 returns as 0,
        // while the player's own 1 stays.
        if (Data[key] == 2 && isAutoShieldKey(key)) Data.set(key, 0);
        apply(key.text(), true);
    }
    save();
}

Value getConf(std::string_view key) {
    Value value = Data[key];
    return value.isNothing() ? GameConf()[key] : value;
}

void setConf(std::string_view key, const Value& value) {
    if (!Data || key.empty()) return;
    Data.set(key, value);
    apply(key, false);
}

// The entry is chosen at the moment of saving, so after a change of character reloadData() has to
// come before the next save. Without a record nothing is written, and the stored entry survives.
void save() {
    if (!Data) return;
    Store::setText(entryKey(), base64Encode(toJson(Data)));
    Store::flush();
}

void restoreData(std::initializer_list<std::string_view> keys) {
    for (std::string_view key : keys) {
        // Keys outside the table, such as markers, are logged and left as they are. The rest take
        // effect one by one but are stored together by the single save() at the end.
        if (GameConf().has(key)) setConf(key, GameConf()[key].copy());
        else MyLog::print("没有这个参数：" + std::string(key));
    }
    save();
}

void autoShieldMonster() {
    constexpr int kFromLevel = 150;
    // Only a 0 is raised, so a 1 or 2 stays. A player of level 150 who shows monsters again has
    // them hidden at the next call.
    if (net().mLevel >= kFromLevel && getConf("ShieldMon") == 0) setConf("ShieldMon", 1);
}

}  // namespace UserConfig
