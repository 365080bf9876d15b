// The name plates of players.
#include "app/world/HeadManager.h"

#include <algorithm>

#include "app/colours.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/LangConst.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/effects.h"
#include "app/myutil/membership.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "engine/textures.h"
#include "native/art/sheets.h"
#include "native/world/avatars.h"

using namespace Const;

namespace HeadManager {

constexpr float kGap = 15;                         // between two lines
// lineUpSigns recognises the orb by comparing the sign's picture with this very string, so loading
// and comparing must both go through this constant.
constexpr char kAscensionOrb[] = "emblem:gold 升 -";  // the sign of ascension where it has no art
constexpr Size kDrawnSign{22, 22};                 // any sign without art

static Avatar find(const Value& id) { return CCGhostManager::getPixesAvatarByID(id); }
static bool isMainPlayer(const Value& id) { return id == net().mId; }
static Text lineOf(Node plate, std::string_view name) { return Text(plate.child(name).id()); }

// The anchor counts at the making alone. An image found by its name comes back as it is, with
// whatever picture, size and place an earlier dressing gave it.
static Image imageOf(Node plate, std::string_view name, Vec2 anchor) {         // made when it is missing
    Image image(plate.child(name).id());
    if (image) return image;
    return plate.add(Image::create(), 0, name).setAnchor(anchor).as<Image>();
}

// Signs beside the name --------------------------------------------------------------------------------------------

static void show(const Image& sign, const std::string& picture) {
    // A sign without a picture is hidden and stays in the plate; lineUpSigns then passes over it,
    // so it takes no room. The size is chosen anew at each call, because the same sign may change
    // between a picture with art and a drawn one.
    sign.setVisible(!picture.empty());
    if (picture.empty()) return;
    sign.load(picture);
    if (Textures::exists(picture)) sign.useNaturalSize();
    else sign.setSize(kDrawnSign);
}

// Without a membership level above 0 the icons come from an empty MemberIcons and not from the
// status. The three signs are filled here but get no place: lineUpSigns gives them one later, when
// the width of the name is settled.
static void show_player_lzvip(const Avatar& avatar, Node plate) {
    constexpr Vec2 kTopRight{1, 1};
    Value status = avatar.NetAttr(attr_kzlz_zuan_info);
    MyUtil::MemberIcons member = MyUtil::getKZLZState(status).level > 0 ? MyUtil::getKZLZIconPath(status) : MyUtil::MemberIcons();
    bool blackCard = BuffManager::checkBuffByTemplateId(avatar.NetAttr(net_id), Buff_nolve);
    show(imageOf(plate, "mTxtKZLZLv", kTopRight), member.level);
    show(imageOf(plate, "mTxtNolve", kTopRight), blackCard ? "nolve_icon.png" : "");
    show(imageOf(plate, "mTxtKZLZYear", kTopRight), member.year);
}

static void updateFeishengTitle(const Avatar& avatar, Node plate) {
    Text name = lineOf(plate, "mNameLabel");
    int level = avatar.NetAttr(attr_feisheng).i();
    if (!name || level == 0) return;
    Image sign = imageOf(plate, "sp_fs", {0, 1});
    sign.load("feishengtitle/fs" + std::to_string(level) + ".png");
    // The sign's left edge lies its own width plus 20 beyond the end of the name: with the name at
    // x 0 and 80 wide, a sign 40 wide starts at 0 + 40 + 40 + 20 = 100.
    sign.setPosition(name.x() + name.width() / 2 + sign.width() + 20, name.y() + 1);
    // The orb comes in after the place was worked out from the first picture. That does no harm in
    // show_player_title, since lineUpSigns puts the orb in its own place at the end.
    if (!Textures::exists(sign.picture())) sign.load(kAscensionOrb).setSize(kDrawnSign);
}

// Lines ------------------------------------------------------------------------------------------------------------

static Value titleOf(const Value& id, const CCNetGhost& ghost) {
    // On a map that shields titles, the map's title stands in for everybody's own, the player's
    // included, and G_ShieldTitle is not asked.
    if (net().mapShieldTitle()) return ghost.NetAttr(net_map_title);
    // The setting hides the titles of other players; a monster keeps its title, as its net_type is
    // not GHOST_PLAYER.
    bool hidden = !isMainPlayer(id) && ghost.NetAttr(net_type) == GHOST_PLAYER && G_ShieldTitle > 0;
    return hidden ? Value() : ghost.NetAttr(net_title);
}

// The parent is the avatar's name sprite unless the caller gives one, as set_monster_name does
// with its label. An empty title and a title without a row both end in the removal of the old
// sprite, so a title that was lost does not linger. No position is set here; the callers do that
// afterwards.
void updateChenghao(const Value& id, Node parent) {
    Avatar avatar = find(id);
    if (!parent) parent = avatar.getNameSprite();
    if (!avatar || !parent) return;
    Value title = titleOf(id, avatar.getNetGhost());
    Value row = title.str().empty() ? Value() : GameConfigManager::getGameTitleById(title);
    if (!row) return parent.removeChild("mTitileSpr");
    constexpr int kAnimated = 2;                   // "viewType"
    Image sprite(parent.child("mTitileSpr").id());
    if (!sprite) sprite = parent.add(Image::create(), 0, "mTitileSpr").as<Image>();
    if (row["viewType"] == kAnimated) {
        const int effect = row["icoUrl"].i();
        const bool hasArt = CCCacheManager::has("effect/" + std::to_string(effect) + ".png");
        // The tag remembers which effect the sprite runs, and its sign tells whether the art was
        // there. Effect 5012 without art gets the tag -5012; once the art is there the wanted tag
        // is 5012, the two differ, and the sprite is built again.
        const int tag = hasArt ? effect : -effect; // without it the title's name stands in the light
        // Plates are dressed over and over, and without this return the animation would start from
        // its beginning each time.
        if (sprite.tag() == tag) return;           // it goes on
        MyUtil::removeBinEffectFrom(sprite);
        sprite.setTag(tag).setAnchor({0.5f, hasArt ? 0.5f : 0});
        sprite.load(hasArt ? "" : row["icoUrl"].str());
        MyUtil::showBinEffect(effect, sprite);
        // The callback keeps just the id and no node. The avatar is looked up again when it runs,
        // and show_player_title returns if there is none by then.
        if (!hasArt) CCCacheManager::fetch("effect/" + std::to_string(effect) + ".png", [id] { show_player_title(id); });
    } else {
        MyUtil::removeBinEffectFrom(sprite);
        // Tag 0 wipes the memory of an earlier effect, so that a change back to the same animated
        // title is not taken for one that still runs.
        sprite.setTag(0).setAnchor({0.5f, 0}).stopAllActions();
        sprite.load(row["icoUrl"].str());
    }
}

// The rank serves as index into "familyTitle" and as the sign of membership: with 0 or less the
// line keeps the text it has.
static void updateGuildName(const Avatar& avatar, Node plate) {
    int rank = avatar.NetAttr(net_guild_title).i();
    Text line = lineOf(plate, "mOtherLabel");
    if (line && rank > 0) line.set(avatar.NetAttr(net_guild_name).str() + " " + LangConst["familyTitle"][rank].str());
}

// Colours ----------------------------------------------------------------------------------------------------------

static bool haveGroup(const std::string& group) { return !group.empty() && group != "P" && group != "0" && group != "wudi_g"; }

static Color colorByCrimes(const CCNetGhost& ghost) {
    // This mark comes before the crimes: whoever has it is orange, however high the pk value.
    if (ghost.NetAttr(net_chengming) == 1) return COLOR_ORANGE;
    struct Band { int from; Color color; };
    static constexpr Band kBands[]{{500, COLOR_RED6}, {300, COLOR_RED5}, {200, COLOR_RED4},
                                   {100, COLOR_RED3}, {50, COLOR_RED2},  {1, COLOR_RED1}};
    // The bands run from the highest to the lowest and the first that fits wins, so their order
    // matters. A value of 250 fails at 500 and 300 and stops at 200, which gives COLOR_RED4; a
    // value below 1 falls through to white.
    for (const auto& [from, color] : kBands)
        if (ghost.NetAttr(net_pkvalue).num() >= from) return color;
    return COLOR_WHITE;
}

static bool atWarWithOwnGuild(const Value& guild) {
    // A player without a guild is at war with nobody. Without this test an empty id could match an
    // empty entry in the list.
    if (guild.str().empty()) return false;
    for (const Value& enemy : net().getPkFamilys().items())
        if (enemy == guild) return true;
    return false;
}

struct NameColors { Color name, guild; };

// The first rule that applies decides: the camp, then a guild war, then the crimes. Inside a camp
// neither war nor crimes are looked at, and both lines share one colour.
static NameColors colorsOf(const CCNetGhost& ghost) {
    std::string group = ghost.NetAttr(net_group).str();
    if (haveGroup(group)) {
        Color camp = group == net().getPlayerValue(net_group).str() ? COLOR_LIGHT_BLUE : COLOR_RED;
        return {camp, camp};
    }
    if (atWarWithOwnGuild(ghost.NetAttr(net_guild_id))) return {COLOR_RED, COLOR_RED};
    return {colorByCrimes(ghost), COLOR_LIGHT_BLUE};
}

// The immortal rank, or the score of a cross-server event.
static void updateThirdLine(const Value& id, const CCNetGhost& ghost, Node plate) {
    // Below zero means that there is no score; the tests further down all ask for >= 0, so a score
    // of 0 would still be shown.
    double score = ghost.NetAttr(net_kuafu_score) ? ghost.NetAttr(net_kuafu_score).num() : -1;
    Text line = lineOf(plate, "mOther1Label");
    // The line is made here for a score alone. A rank uses the line if it is already there, and
    // otherwise nothing is shown.
    if (!line && score >= 0) {
        line = Text::create("", 15);
        line.setOutline({12, 10, 16, 210});
        plate.add(line, 1, "mOther1Label").setAnchor({0.5f, 0.5f});
    }
    if (!line) return;
    // A score is visible whatever the settings say. A rank disappears on maps that shield names,
    // and for other players also when titles are shielded; the player's own rank survives that
    // second setting.
    line.setVisible(score >= 0 || (!net().mapShieldName() && (G_ShieldTitle <= 0 || isMainPlayer(id))));
    // The score replaces the text, while the rank merely colours the text that is already in the
    // line.
    if (score >= 0) line.set("积分:" + numberText(score)).setColor(COLOR_GREEN);
    else if (Value rank = GameConfigManager::getFairyCfg(ghost.NetAttr(attr_Fairy)))
        line.setColor(game::getColor4(static_cast<uint32_t>(rank["color"].i64())));
}

// Usable alone or as a step of show_player_title. The colours are settled by layers, each of which
// may overrule the one before: colorsOf, then G_AttackCamp, then the rules of a cross-server map.
// The guild's colour comes from colorsOf alone.
void updateNameColor(const Value& id, Node plate) {
    Avatar avatar = find(id);
    if (!plate) plate = avatar.getNameSprite();
    Text name = lineOf(plate, "mNameLabel");
    Text guild = lineOf(plate, "mOtherLabel");
    if (!avatar || !name) return;
    CCNetGhost ghost = avatar.getNetGhost();
    NameColors colors = colorsOf(ghost);
    if (G_AttackCamp == 1) colors.name = name.color();             // it stays as it is
    // The order of the two tests matters: in alliance mode the alliance has the last word, so an
    // ally from another server turns from red to light blue. Both also overrule a colour that
    // G_AttackCamp wanted to keep.
    if (net().isKuaFu()) {
        if (ghost.NetAttr(net_serverid) != net().mServerID) colors.name = COLOR_RED;
        if (net().mAttackMode == ATTACK_MODE_LIANMENG)
            colors.name = ghost.NetAttr(attr_kf_lm_id) == net().getPlayerValue(attr_kf_lm_id) ? COLOR_LIGHT_BLUE : COLOR_RED;
    }
    name.setColor(colors.name);
    guild.setColor(colors.guild);
    updateThirdLine(id, ghost, plate);
}

// Places -----------------------------------------------------------------------------------------------------------

// Lit marks for kills made, dark ones for those still needed. They lift the name.
static void markKills(Node plate, const Text& name, const std::string& progress) {
    constexpr int kMost = 5;
    // The first number is what was made, the last what is needed: "2,5" gives two lit marks and
    // three dark ones. An empty progress needs none, so the loop removes what an earlier call had
    // put there.
    std::vector<std::string> numbers = util::split(progress, ",");
    int made = Value(numbers.front()).i();
    int needed = progress.empty() ? 0 : Value(numbers.back()).i();
    for (int i = 1; i <= kMost; ++i) {
        std::string child = "mKillSpr_" + std::to_string(i);
        if (i > needed) {
            plate.removeChild(child);
            continue;
        }
        Image mark = imageOf(plate, child, {0.5f, 0});
        mark.load(i <= made ? "head_jiuchongtain1.png" : "head_jiuchongtain2.png");
        if (!mark.loaded()) mark.setSize({28, 28});
        // The row is centred on the name with 30 between the marks. With the name at 0 and 5
        // needed, the first stands at (1 - 2.5) * 30 - 15 = -60, the third at 0 and the fifth at
        // 60.
        mark.setPosition(name.x() + (static_cast<float>(i) - static_cast<float>(needed) / 2) * 30 - 15, 0);
    }
    name.setY(progress.empty() ? 0 : 40);
}

// Builds upwards from the name, so the name's y must be final. With the name at 0 and 20 high, the
// first line goes to 0 + 10 + 15 = 25; if that one is 16 high, y grows to 48 and the title lands
// at 63. Hidden or empty lines are skipped and leave no hole.
static void stackLines(Node plate, const Text& name) {
    float y = name.y() + name.height() / 2 + kGap;
    for (const char* child : {"mOtherLabel", "mOther1Label"}) {
        Text line = lineOf(plate, child);
        if (!line || !line.visible() || line.text().empty()) continue;
        line.setPosition(name.x(), y);
        y += line.height() / 2 + kGap;
    }
    if (Node title = plate.child("mTitileSpr"); title && title.visible()) title.setPosition(0, y + kGap);
}

static void lineUpSigns(Node plate, const Text& name) {
    float x = name.x() - name.width() / 2;
    // The order of this list is the order from the name outwards to the left. The gap is what
    // follows the sign, so the first keeps 10 from its neighbour and the others touch.
    for (auto [child, gap] : {std::pair{"mTxtNolve", 10.f}, {"mTxtKZLZYear", 0.f}, {"mTxtKZLZLv", 0.f}}) {
        Image sign(plate.child(child).id());
        if (!sign || !sign.visible()) continue;
        const bool hasArt = Textures::exists(sign.picture());
        // The anchor is the top right corner, so a drawn sign is raised by half its height to be
        // level with the middle of the name. With x at -50 and a 22 wide drawn sign, it goes to
        // -52 and the next one starts from -50 - 22 - 10 = -82.
        sign.setPosition(hasArt ? Vec2{x - sign.width(), name.y()} : Vec2{x - 2, name.y() + sign.height() / 2});
        x -= sign.width() + gap;
    }
    // The orb stands so close that it has to follow the name, which has grown by the rank of rebirth.
    if (Image orb(plate.child("sp_fs").id()); orb && orb.picture() == kAscensionOrb)
        orb.setPosition(name.x() + name.width() / 2 + 2, name.y() + orb.height() / 2);
}

static void rePosPlayerNames(const Value& id, const Avatar& avatar, Node plate) {
    Text name = lineOf(plate, "mNameLabel");
    if (!name) return;
    CCNetGhost ghost = avatar.getNetGhost();
    bool masked = net().mapShieldName();
    // This overrules what updateNameColor chose just before, so on such a map the names of others
    // are red whatever their camp or crimes.
    if (masked && !isMainPlayer(id)) name.setColor(COLOR_RED);
    std::string rebirth = GameConfigManager::getGameZhuanShiByIndex(ghost.NetAttr(attr_zhuanshi_lv))["nameExt"].str();
    // The text is built anew from net_name, not from what the line shows; otherwise the rank of
    // rebirth would be put in front again at every dressing.
    name.set((rebirth.empty() ? "" : rebirth + " ") + ghost.NetAttr(net_name).str());
    lineOf(plate, "mOtherLabel").setVisible(!masked);

    float height = avatar.getCurHeight();
    Node bar = avatar.getSprite().child("mBloodBg");
    // With a blood bar over the head the plate moves up by 20 to leave room for it.
    plate.setY(bar ? height + 20 : height);
    bar.setY(height);
    // The three calls depend on this order: markKills sets the height of the name, and the other
    // two measure from the name. Its text must be written before, because its width places the
    // marks and signs.
    markKills(plate, name, ghost.NetAttr(attr_jct_kill).str());
    stackLines(plate, name);
    lineUpSigns(plate, name);
}

// Safe to repeat, as the steps find their nodes by name. The text of the guild line and the
// visibility of the signs and of the third line are settled first, since the placing at the end
// skips what is hidden or empty.
void show_player_title(const Value& id, Node plate) {
    Avatar avatar = find(id);
    if (!plate) plate = avatar.getNameSprite();
    if (!avatar || !plate) return;
    show_player_lzvip(avatar, plate);
    updateFeishengTitle(avatar, plate);
    updateChenghao(id, plate);
    updateGuildName(avatar, plate);
    updateNameColor(id, plate);
    rePosPlayerNames(id, avatar, plate);           // last, since it reads what the others show
}

}  // namespace HeadManager
