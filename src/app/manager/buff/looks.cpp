// How buffs show on a figure: its tint, and an effect for each, whose key is the buff's instance.
#include <algorithm>

#include "app/colours.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/manager/RuneManager.h"
#include "app/manager/ShaderManager.h"
#include "app/manager/buff/parts.h"
#include "app/manager/config/wardrobe.h"
#include "native/world/avatars.h"

using namespace Const;

namespace BuffManager {

// Draws buffs on a figure in two ways: one tint, chosen among all colour buffs, and separate
// effects keyed by buff instance. Effects come and go with apply() and takeBack(), but element
// shields are left to a method of their own, as their places depend on how many there are.
// Channels and the league's effect can be hidden and shown again while the buffs stay in the
// table. The order numbers put most effects over the figure and soul guards under it.
constexpr int kOverFigure = 100, kUnderFigure = -10;
constexpr char kLeague[] = "caidan03";

static int effectOf(const Value& buff) { return parOf(buff["data"], BUFF_TAG_EFFECT); }
static bool isElementShield(const Value& buff) { return buff["data"]["buffType"] == 1; }

// Tint -------------------------------------------------------------------------------------------------------------

void useShaderByType(const Avatar& avatar, int type) {
    constexpr int kDresses = 3;
    for (int part = 0; part < kDresses; ++part) {
        Node dress = avatar.getDressSprite(part);
        if (!dress) continue;
        // The old shader always comes off first, so every type other than ice, such as -1, leaves
        // the dress without one.
        ShaderManager::unUseShader(dress);
        if (type != kShaderManager_Type_Ice) continue;
        ShaderManager::useShader(kShaderManager_Type_Ice, true, dress, {"IceTexture"}, [](const auto& uniforms) {
            ShaderManager::setUniformTextureParam(uniforms[0].node, uniforms[0].location, "shaderMaterial/yellow1.png");
        });
    }
}

static int strongestColor(const Value& buffs) {
    int code = 0;
    double highest = -1;
    for (const auto& [instance, buff] : buffs.fields()) {
        Value row = buff["data"];
        // The comparison is strict: among showlv 2, 5 and 5 the first 5 met wins. Starting from -1
        // lets a showlv of 0 take part.
        if (parOf(row, BUFF_TAG_COLOR) <= 0 || row["showlv"].num() <= highest) continue;
        code = parOf(row, BUFF_TAG_COLOR);
        highest = row["showlv"].num();
    }
    return code;
}

void updateAvatarColor(const Value& id, Avatar avatar) {
    enum Code { Paralysed = 1, Petrified, Frozen };            // all above are 0xRRGGBB
    if (!avatar) avatar = CCGhostManager::getPixesAvatarByID(id);
    Value buffs = getBuffs(id);
    // For an entity that is not in the table the figure keeps the look it has.
    if (!avatar || !buffs) return;
    int code = strongestColor(buffs);
    if (code == Frozen) {
        useShaderByType(avatar, kShaderManager_Type_Ice);
    } else if (code == Paralysed || code == Petrified) {
        avatar.setShaderName(code == Paralysed ? "Shader_mabi" : "Shader_shihua");
    } else {
        // Without a special code both kinds of shader are cleared: the named one on the figure and
        // the ice on its dresses.
        avatar.setShaderName("");
        useShaderByType(avatar, -1);
    }
    // Codes 0 to 3 give the default colour. A larger one is the tint itself: 0xFF0000 is
    // 16,711,680 and colours the figure red.
    avatar.setColor(code > Frozen ? game::getColor(static_cast<uint32_t>(code)) : Color());
}

// Effects ----------------------------------------------------------------------------------------------------------

void checkAddBuffEffect(const Avatar& avatar, const Value& key, int effect, int order) { avatar.addEffect(key, effect, order); }

bool checkHunShouBuff(const Value& templateId) {
    constexpr int kSoulGuards = 19;
    // The 0 belongs to the prefix and is no padding: number 12 makes "HSBUFF012".
    for (int number = 1; number <= kSoulGuards; ++number)
        if (templateId == "HSBUFF0" + std::to_string(number)) return true;
    return false;
}

// That of the figure's shield fashion, where it wears one.
static int bodyShieldEffect(const Avatar& avatar, const Value& buff) {
    Value fashion = GameConfigManager::getFashionById(avatar.NetAttr(attr_hutidun_fashion));
    // The fashion has one effect per job, read from index 1: job 0 takes entry 1. Without a
    // fashion the buff's own effect is used.
    return fashion ? fashion["smallResId"][avatar.NetAttr(net_job).i() + 1].i() : effectOf(buff);
}

void addEffectOf(const Value& id, const Value& buff, const Avatar& avatar) {
    Value templateId = buff["data"]["id"];
    int effect = effectOf(buff);
    if (templateId.str().find("TJ_fanghuBuff") != std::string::npos) {
        // Remembered so that refreshHutidunBuffEffect() can find this buff when the fashion
        // changes.
        buffDatas[id.str()].hutidun_buff_id = buff["id"];
        effect = bodyShieldEffect(avatar, buff);
    }
    // Element shields are left out because setYuanSuBuffEffect() places them once all entries of a
    // message are handled. The league's effect is skipped while its switch is on.
    if (isElementShield(buff) || (templateId == kLeague && G_ShieldLianSaiEffect != 0)) return;
    if (checkHunShouBuff(templateId)) checkAddBuffEffect(avatar, buff["id"], effect, kUnderFigure);
    else checkAddBuffEffect(avatar, buff["id"], RuneManager::checkChangeFJDZEffectId(id, effect), kOverFigure);
}

void removeEffectOf(const Value& id, const Value& instance, const Avatar& avatar) {
    Bearer* bearer = findBearer(id);
    // Cleared only if this very buff is the body shield, so that the end of another leaves the
    // reference alone.
    if (bearer && bearer->hutidun_buff_id == instance) bearer->hutidun_buff_id = {};
    avatar.remEffect(instance);
}

void refreshHutidunBuffEffect(const Avatar& avatar) {
    Bearer* bearer = avatar ? findBearer(avatar.NetAttr(net_id)) : nullptr;
    if (!bearer || !bearer->hutidun_buff_id) return;
    Value instance = bearer->hutidun_buff_id;
    // The new effect gets the same key, so the old one is removed first. If the new one is 0, the
    // figure stays without.
    avatar.remEffect(instance);
    if (int effect = bodyShieldEffect(avatar, bearer->buffs[instance]); effect > 0)
        checkAddBuffEffect(avatar, instance, effect, kOverFigure);
}

void setYuanSuBuffEffect(const Value& id) {
    constexpr float kApart = 150;
    std::vector<Value> shields;
    for (const auto& [instance, buff] : getBuffs(id).fields())
        if (isElementShield(buff) && effectOf(buff) > 0) shields.push_back(buff);
    // The order comes from MP1Par[1], and shields with equal values keep the table's order.
    std::ranges::stable_sort(shields, {}, [](const Value& buff) { return buff["data"]["MP1Par"][1].num(); });
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    // Centres the row on the figure: 1 shield stands at 0, 2 at -75 and 75, 3 at -150, 0 and 150.
    float x = (1 - static_cast<float>(shields.size())) / 2 * kApart;
    for (const Value& shield : shields) {
        avatar.addEffect(shield["id"], effectOf(shield), kOverFigure, x, 0);
        x += kApart;
    }
}

static void showEffect(const Value& id, const Value& buff, bool shown) {
    // Also ends the call for a bearer without the league buff, where getBuffByTemplateId() gives
    // nothing.
    if (effectOf(buff) <= 0) return;
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    if (shown) checkAddBuffEffect(avatar, buff["id"], effectOf(buff), kOverFigure);
    else avatar.remEffect(buff["id"]);
}

static void showChannel(const Value& id, std::string_view channel, bool shown) {
    // Changes only what is drawn: the buffs stay in the table, and what they forbid stays in
    // force.
    for (const auto& [instance, buff] : getBuffs(id).fields())
        if (buff["data"]["channel"] == channel) showEffect(id, buff, shown);
}

void showBuffEffectByChannel(const Value& id, std::string_view channel) { showChannel(id, channel, true); }
void shieldBuffEffectByChannel(const Value& id, std::string_view channel) { showChannel(id, channel, false); }
// Despite the name, true draws the effect and false removes it. The switch that addEffectOf()
// looks at is not consulted here.
void shieldLianSaiEffect(const Value& id, bool shown) { showEffect(id, getBuffByTemplateId(id, kLeague), shown); }

}  // namespace BuffManager
