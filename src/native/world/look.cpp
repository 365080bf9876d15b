// How figures look: bodies with what they wear, drops, traps and the effects on them.
#include <cmath>
#include <utility>

#include "core/clock.h"
#include "engine/actions.h"
#include "engine/skin.h"
#include "engine/textures.h"
#include "native/art/creature.h"
#include "native/art/effect.h"
#include "native/art/person.h"
#include "native/art/sheets.h"
#include "native/world/figure.h"
#include "native/world/monster_quality.h"
#include "native/world/world.h"

using namespace Const;

namespace {

// Indexed by the part number, which show() also passes on as the picture group, so the order must
// match the BIZ_GROUP values.
constexpr const char* kParts[] = {"cloth/", "weapon/", "wing/"};
// The middle of a tile, seen from the position that a motion gives. Points count upwards, hence
// the minus.
constexpr Vec2 kFeet{TILE_CENTER_WIDTH, -TILE_CENTER_HEIGHT};
constexpr float kLargestScale = 5;
constexpr double kFlinch = 220;                    // ms

// An existing picture of that name is taken as it is. Whatever changes the look, such as colour or
// quality, must therefore be part of the name. The brush has its origin in the middle.
Image painted(const std::string& name, Size size, std::function<void(art::Brush)> paint) {
    if (!Textures::exists(name))
        Textures::paint(name, static_cast<int>(size.w), static_cast<int>(size.h),
                        [size, paint = std::move(paint)](Painter& painter) { paint(art::Brush(painter, {size.w / 2, size.h / 2})); });
    return Image::create(name);
}

Color relationColor(const Figure& figure) {
    // Decided before the relation is read, so the record's value has no say for these two.
    if (figure.own || figure.kind == GHOST_NPC) return Color::hex(0x5fe070);
    switch (figure.number(net_pk_relation)) {
        case PK_ENEMY: return Color::hex(0xff4a38);
        case PK_NEUTRAL: return Color::hex(0xffd04a);
        case PK_COLLECT: return Color::hex(0x5fc8ff);
        default: return Color::hex(0x5fe070);
    }
}

bool isPerson(int kind) { return kind == GHOST_THIS || kind == GHOST_PLAYER || kind == GHOST_NPC; }

art::Creature creatureOf(const Figure& figure) {
    return art::creatureNamed(figure.ghost.NetAttr(net_name).str(), figure.number(net_cloth));
}

bool hasAny(std::string_view name, std::initializer_list<std::string_view> words) {
    return std::ranges::any_of(words, [name](std::string_view word) { return name.find(word) != std::string_view::npos; });
}

// Townsfolk differ by their names.
Wearer townsman(const std::string& name) {
    // The name's hash decides what the words leave open, so the same person looks the same at each
    // meeting.
    const auto bits = static_cast<unsigned>(hashText(name) >> 32);
    const bool soldier = hasAny(name, {"将", "卫", "兵", "守护"});
    const bool hunter = hasAny(name, {"猎人", "向导", "引路", "矿"});
    const bool official = hasAny(name, {"管", "执事", "官", "商"});
    Wearer wearer{.job = soldier || hunter || hasAny(name, {"铁匠"}) ? 0 : static_cast<int>(1 + bits % 2)};
    wearer.old = hasAny(name, {"老", "翁", "掌门", "真人", "师父", "道人", "传人"});
    // The words in the second list outweigh everything before them, a soldier's or an official's
    // title included.
    wearer.male = (bits % 3 != 0 || soldier || official || wearer.old) && !hasAny(name, {"婆", "娘", "姑", "仙子", "医仙", "小妹"});
    // The last match wins: a name that has words of both an official and a soldier ends with the
    // helmet.
    if (official) wearer.hat = static_cast<int>(art::Hat::Official);
    if (hunter) wearer.hat = static_cast<int>(art::Hat::Straw);
    if (soldier) wearer.hat = static_cast<int>(art::Hat::Helmet);
    return wearer;
}

// What a figure without pictures is painted as.
Wearer wearerOf(const Figure& figure) {
    const std::string name = figure.ghost.NetAttr(net_name).str();
    const int job = std::clamp(figure.number(net_job), 0, 2);
    // Has to come before the next test, as isPerson() is true of townsfolk too.
    if (figure.kind == GHOST_NPC) return townsman(name);
    if (isPerson(figure.kind)) return {.job = job, .male = figure.number(net_gender) == 1};
    return wearerNamed(figure.number(net_cloth), name);
}

bool hasPictures(const Figure& figure) { return !CCBinManager::getFrameData(BIZ_GROUP_CLOTH, figure.number(net_cloth) * 100).painted(); }

// The record counts in ten-thousandths: 15000 is 1.5, and 0 or less means normal size. A painted
// monster grows further with its rank, so 15000 becomes 1.8 for an elite and 2.175 for a boss. The
// limit applies before that factor.
float scaleOf(const Figure& figure) {
    int scale = figure.number(net_scale);
    int quality = figure.number(net_monster_quality);
    float own = scale > 0 ? std::min(static_cast<float>(scale) / 10000, kLargestScale) : 1;
    if (figure.kind != GHOST_MONSTER || hasPictures(figure)) return own;
    if (quality >= MonsterQuality::Boss) return own * 1.45f;
    return quality == MonsterQuality::Elite ? own * 1.2f : own;
}

// A picture named by the record goes first, if it exists. Otherwise money is told by its template
// id, and the rest by a quality held between 0 and 7.
Image dropIcon(const Figure& drop) {
    const std::string picture = drop.ghost.NetAttr(net_img_name).str();
    if (!picture.empty() && Textures::exists(picture)) return Image::create(picture);
    const bool money = drop.ghost.NetAttr(net_template_id).str().starts_with("money");
    const int quality = std::clamp(drop.number(net_itemtype), 0, 7);
    const std::string name = money ? "art.money" : "art.loot." + std::to_string(quality);
    return painted(name, {56, 52}, [=](art::Brush brush) { art::paintLoot(brush, quality, money); });
}

// An artefact floats up and down in its holder. One of another colour takes its place.
void showOrb(Node holder, Color color) {
    const std::string picture = "art.orb." + color.text();
    // The picture's name contains the colour, so equal names mean that the orb can stay and its
    // floating goes on undisturbed.
    if (holder.child("orb").as<Image>().picture() == picture) return;
    holder.removeChild("orb");
    Node orb = holder.add(painted(picture, {56, 60}, [color](art::Brush brush) { art::paintOrb(brush, color); }), 0, "orb");
    orb.setPosition(0, 46);
    orb.run(act::forever(act::sequence({act::sineInOut(act::moveBy(0.9, {0, 7})), act::sineInOut(act::moveBy(0.9, {0, -7}))})));
}

// Who walks upright falls over, what stands on four legs sinks down. A monster then fades, unless it comes back to life.
void showDying(const Figure& figure) {
    constexpr double kFalls = 350, kGone = 2600, kFades = 900;  // ms
    const double lies = figure.motion.elapsed();
    // Squared below, so that the fall gathers speed: after 175 of 350 ms an upright figure has
    // turned 20.5 of its 82 degrees.
    const auto fall = static_cast<float>(std::min(1.0, lies / kFalls));
    const float side = figure.motion.direction() > DIR_DOWN ? 1 : -1;
    const bool upright = isPerson(figure.kind) || art::heightOf(creatureOf(figure)) > 90;
    figure.body.setRotation(fall * fall * side * (upright ? 82.f : 12.f));
    if (!upright) figure.body.setScale(Vec2{1 + fall * 0.12f, 1 - fall * 0.55f} * scaleOf(figure));
    const bool stays = figure.kind != GHOST_MONSTER || figure.flag(net_can_relive);
    // Overrides what stand() set earlier in the same frame. A fading body is opaque until 1700 ms,
    // half gone at 2150 and invisible from 2600.
    figure.body.setOpacity(stays ? 255 : static_cast<int>(255 * std::clamp((kGone - lies) / kFades, 0.0, 1.0)));
}

// Walking and standing go round by the figure's own clock; any other action plays once while it lasts.
int frameOf(const Motion& motion, double clock, int frames) {
    // frames must be at least 1, which pose() sees to. At 500 ms, walking is at step 4, which is
    // frame 0 of a sheet with four.
    auto every = [&](double ms) { return static_cast<int>(clock / ms) % frames; };
    switch (motion.state()) {
        case STATE_RUN: return every(85);
        case STATE_WALK: return every(110);
        case STATE_IDLE:
        case STATE_YINCHANG: return every(180);
        case STATE_DIE: return 0;
        // Holds the last frame once the time is up. With 8 frames, 600 of 800 ms gives frame 6.
        default: return std::min(frames - 1, static_cast<int>(motion.elapsed() / motion.duration() * frames));
    }
}

}  // namespace

float Figure::height() const {
    if (int told = number(net_height); told > 0 && hasPictures(*this)) return static_cast<float>(told);
    if (!walks()) return 42;
    float tall = isPerson(kind) ? 98 : art::heightOf(creatureOf(*this));
    // Counted from the figure's position, while the feet are half a tile lower, so that half is
    // taken off.
    return tall * scaleOf(*this) - TILE_CENTER_HEIGHT + 6 + (number(net_mount) > 0 ? 12.f : 0.f);
}

// May be called again whenever the record has changed: the nodes are built once, and the steps
// below add, replace or remove what differs.
void Figure::dress() {
    if (!onMap) return;
    if (!sprite) build();
    if (!walks()) {
        // Drops and traps lie where the figures' layers have their feet.
        sprite.setPosition(kind == GHOST_TRAP ? motion.position() - kFeet : motion.position());
        return;
    }
    // Makes the next pose() load the sheets anew, since the clothes may be others although state
    // and direction are the same.
    shownPose_.reset();
    dressMount();
    dressWing();
    dressArtefact();
}

void Figure::dressMount() {
    const bool flies = number(net_mount) > 0;
    if (!flies) return body.removeChild("mount");
    // The cloud looks the same for all mounts, so one that is there can stay.
    if (body.child("mount")) return;
    const Image cloud = painted("art.cloud", {90, 44}, [](art::Brush brush) { art::paintCloud(brush); });
    body.add(cloud, -5, "mount").setPosition(kFeet + Vec2{0, 2});
}

void Figure::dressWing() {                         // with the light of its set
    const int glow = number(net_wing_effect);
    if (glow <= 0) return wingEffect.remove();
    if (!wingEffect) wingEffect = body.add(Image::create(), 4, "wing_effect").setVisible(false);
    CCAnimManager::getBinAnimateAsync(wingEffect, BIZ_GROUP_EFFECT, glow);
}

void Figure::dressArtefact() {
    const int orb = number(net_fabao);
    if (orb <= 0) return artefact.remove();
    // The holder stands on the stage beside the sprite and not in it. It does not follow by
    // itself, so stand() has to pass on visibility and depth.
    if (!artefact) artefact = Stage::figures().add(Node::create("fabao")).setPosition(motion.position());
    showOrb(artefact, art::lightColor(orb));
}

void Figure::build() {
    sprite = Node::create("avatar");
    if (kind == GHOST_ITEM) buildDrop();
    else if (kind == GHOST_TRAP) Stage::floor().add(sprite);
    else buildFigure();
    // Unlike the position of a figure on the map, so the next stand() places the new sprite.
    shownAt_ = {-1, -1};
}

void Figure::buildFigure() {
    Stage::figures().add(sprite, Stage::depth(motion.position().y));
    sprite.add(painted("art.shadow", {96, 44}, [](art::Brush brush) { art::paintShadow(brush, 40); }), -1000, "shadow").setPosition(kFeet);
    body = sprite.add(Node::create("sprite2"));
    // The anchor makes the body's own coordinates agree with the sprite's. On a tile of 60 by 40
    // the feet are at 30, -20 and the size is 60 by 40, so the lower left corner comes to 30 - 30
    // and -20 + 20, which is 0, 0. Children can thus use kFeet in either node.
    body.setSize({2 * kFeet.x, -2 * kFeet.y}).setAnchor({0.5f, -0.5f}).setPosition(kFeet);   // it grows and falls from its feet
    for (size_t part = 0; part < dresses.size(); ++part) dresses[part] = body.add(Image::create()).as<Image>();
}

void Figure::buildDrop() {
    // Its icon stands in the middle of a sprite of 44 points, and that on the middle of the tile.
    constexpr float kSide = 44;
    sprite.setSize({kSide, kSide}).setAnchor({(kSide / 2 - kFeet.x) / kSide, (kSide / 2 - kFeet.y) / kSide});
    Stage::drops().add(sprite, Stage::depth(motion.position().y));
    const Image icon = dropIcon(*this);
    // Large pictures are brought to the size of an icon. The painted ones are 52 high and stay as
    // they are.
    if (icon.height() > 56) icon.setSize({40, 40});
    sprite.add(icon, 0, "icon").setPosition(kSide / 2, kSide / 2 - 4);
    const bool justFell = number(net_state) == 1;
    if (!justFell || !world().map) return;
    const Tile origin{number(net_hp), number(net_maxhp)};  // a drop keeps there the tile that it fell from
    // Read before the icon is moved away, as it is where the jump must end.
    const Vec2 home = icon.position();
    const Vec2 from = world().map->logicPosToPixesPos(origin);
    // Both positions are on the map, and their difference carries the icon to the old tile within
    // the sprite's own coordinates.
    icon.setPosition(home + from - motion.position());
    icon.run(act::jumpTo(0.4, home, 60));
}

// Where it is, if it is to be seen.
void Figure::stand() {
    const bool isHidden = statuses_[STATUS_TYPE_YINCANG] > 0 || statuses_[STATUS_TYPE_YINSHEN] > 0;
    // Others vanish when hidden, whereas the own figure stays to be seen, half transparent.
    sprite.setVisible(drawn() && (!isHidden || own));
    artefact.setVisible(sprite.visible());
    body.setOpacity(isHidden ? 120 : 255);
    if (motion.position() == shownAt_) return;     // a leap or a blow may have the sprite
    shownAt_ = motion.position();
    sprite.setPosition(shownAt_).setZ(Stage::depth(shownAt_.y));
    artefact.setZ(sprite.z() + 1);
}

// The order counts: stand() settles visibility and a plain opacity first, then showDying() may
// override the opacity, and the sheets come last.
void Figure::pose() {
    if (!sprite) return;
    stand();
    updateBlood();
    if (!sprite.visible()) return;

    const bool isDead = motion.state() == STATE_DIE;
    // The living are set upright at their normal scale in each frame, which also undoes the fall
    // of one who comes back to life.
    if (isDead) showDying(*this);
    else body.setRotation(0).setScale(scaleOf(*this));
    sprite.child("shadow").setVisible(!isDead);

    const int state = isDead ? STATE_IDLE : motion.state();        // who has died lies as it stood
    // The number of a sheet is the cloth times 100 plus the state: cloth 12 in state 3 is 1203.
    const FrameData frames = CCBinManager::getFrameData(BIZ_GROUP_CLOTH, number(net_cloth) * 100 + state);
    sway(frames.painted());
    // A sheet that came in since the last look may be one that this figure lacks, so it loads
    // again. Many arrivals between two frames cost a single reload.
    if (int arrivals = CCCacheManager::arrivals; std::exchange(sheetsSeen_, arrivals) != arrivals) shownPose_.reset();
    // A sheet without frames counts as one, or frameOf() would divide by zero.
    const Pose now{state, motion.direction(), frameOf(motion, clock_, std::max(1, frames.FrameCount()))};
    if (now != shownPose_) show(now);
}

void Figure::show(const Pose& pose) {
    // Must be worked out before shownPose_ is overwritten. A new frame or direction within the
    // same state keeps the loaded sheets.
    const bool needsSheets = !shownPose_ || pose.state != shownPose_->state;
    shownPose_ = pose;
    const int ids[] = {number(net_cloth), number(net_weapon), number(net_wing)};
    const bool facesAway = pose.direction < DIR_RIGHT || pose.direction == DIR_UP_LEFT;
    for (int part = 0; part < 3; ++part) {
        Image& dress = dresses[static_cast<size_t>(part)];
        // The body is shown even with the number 0, while a weapon or wing of 0 means that none is
        // worn.
        const bool isWorn = part == BIZ_GROUP_CLOTH || ids[part] > 0;
        dress.setVisible(isWorn);
        if (!isWorn) continue;
        const int sheet = ids[part] * 100 + pose.state;
        if (needsSheets)
            dress.load(CCCacheManager::addImage(kParts[part] + std::to_string(sheet) + ".png", wearerOf(*this), pose.direction));
        showFrame(dress, CCBinManager::getFrameData(part, sheet), pose.direction, pose.frame);
        // Seen from behind, the wings cover the body and the body covers the weapon; seen from the
        // front it is the reverse.
        const bool isInFront = part == BIZ_GROUP_WING ? facesAway : !facesAway;
        if (part != BIZ_GROUP_CLOTH) dress.setZ(isInFront ? 1 : -1);
    }
}

void Figure::setTint(Color color) {
    // Kept apart from the colour on show, so that it returns when a flush or the paralysis ends.
    tint_ = color;
    colorDresses();
}

// The two names exclude each other, and any other name, an empty one too, ends both effects.
void Figure::setShader(std::string_view name) {
    paralysed_ = name == "Shader_mabi";
    body.setGray(name == "Shader_shihua");
    colorDresses();
}

void Figure::flinch() {
    constexpr double kBlowsWay = 120;              // ms
    // The start lies ahead, when the blow lands. Struck at 1000, the figure flinches from 1120 to
    // 1340, and further blows until then do not start it again.
    if (clock_ > struckAt_ + kFlinch) struckAt_ = clock_ + kBlowsWay;
}

// A painted body leans into its own blows, and under those of others it flushes red and gives way.
void Figure::sway(bool painted) {
    constexpr float kLunge = 16, kRecoil = 8;
    // Half a wave: 0 at both ends and outside them, 1 in the middle. A flinch that has yet to
    // begin has a negative share and so counts as none.
    auto bump = [](double share) { return share <= 0 || share >= 1 ? 0.f : static_cast<float>(std::sin(share * art::kTurn / 2)); };
    const bool strikes = painted && motion.state() >= STATE_ATTACK && motion.state() <= STATE_ATTACK4;
    const float struck = bump((clock_ - struckAt_) / kFlinch);
    // The lunge begins after a sixth of the blow, is furthest at half and over at five sixths. The
    // recoil is subtracted whether the body is painted or not.
    const float ahead = (strikes ? bump(motion.elapsed() / motion.duration() * 1.5 - 0.25) * kLunge : 0) - struck * kRecoil;
    if (const bool flushes = struck > 0; std::exchange(flushed_, flushes) != flushes) colorDresses();
    if (std::exchange(ahead_, ahead) == ahead) return;
    const Tile faces = kSteps[motion.direction() & 7];
    // Tiles count downwards and points upwards, hence the minus. A full lunge towards the tile
    // below moves the body 11.2 points down.
    body.setPosition(kFeet + Vec2{static_cast<float>(faces.x), static_cast<float>(-faces.y) * 0.7f} * ahead);
}

void Figure::colorDresses() {
    const Color color = flushed_ ? Color::hex(0xff9080) : tint_;
    // Paralysis outranks the flush, and the flush outranks the tint.
    for (const Image& dress : dresses) dress.setColor(paralysed_ ? Color::hex(0xa888ff) : color);
}

void Figure::addEffect(const std::string& key, int effect, int order, Vec2 offset, float scale) {
    // One effect for a key: the new one takes the place of the old.
    remEffect(key);
    if (!sprite) return;
    Image light;
    FrameData data = CCBinManager::getFrameData(BIZ_GROUP_EFFECT, effect);
    if (key == "selected" && data.painted()) {
        Color color = relationColor(*this);
        light = painted("art.selected." + color.text(), {104, 60}, [color](art::Brush brush) { art::paintSelection(brush, color); });
        light.setPosition(kFeet).setScale(std::max(1.f, scaleOf(*this) * 0.9f));
        light.run(act::forever(act::sequence({act::fadeTo(0.6, 170), act::fadeTo(0.6, 255)})));
    } else {
        light = Image::create();
        // Where there is nothing to play, the node goes again and no entry is left under the key.
        if (!CCAnimManager::getBinAnimateAsync(light, BIZ_GROUP_EFFECT, effect)) return light.remove();
        if (data.painted() && order >= 0 && walks()) offset = offset + Vec2{0, 34};    // around the body
        light.setPosition(data.painted() && kind == GHOST_ITEM ? Vec2{23, 6} : kFeet + offset);
        // A scale of 0 or less leaves the effect at its own size.
        if (scale > 0) light.setScale(scale);
    }
    effects_[key] = sprite.add(light, order, key);
}

void Figure::remEffect(const std::string& key) {
    auto effect = effects_.find(key);
    if (effect == effects_.end()) return;
    effect->second.remove();
    effects_.erase(effect);
    // Taking away the mark also ends the selection, if it is still this figure. As addEffect()
    // comes through here, renewing the mark of the selected figure clears the selection, and it
    // has to be set afterwards.
    if (key == "selected" && world().selected == id) world().selected = {};
}

// The top and bottom lights start at once, together with the appearing one, and lie above and
// below it by their order. An effect of 0 or less is skipped, and a light removes itself when its
// last round is over.
void Figure::layTrap(const std::array<int, 6>& effects) {
    auto [appearing, then, top, bottom, topLoop, bottomLoop] = effects;
    auto play = [this](int effect, int loops, int z) {
        if (effect <= 0 || !sprite) return;
        Image light = sprite.add(Image::create(), z).as<Image>();
        CCAnimManager::getBinAnimateAsync(light, BIZ_GROUP_EFFECT, effect, 0, loops, false, false, [light] { light.remove(); });
        light.setPosition(kFeet);
    };
    play(appearing, 1, 2);
    // Waits for as long as the first effect lasts, so that the two follow each other.
    if (then > 0) sprite.after(CCAnimManager::seconds(appearing), [play, effect = then] { play(effect, 1, 2); });
    play(top, topLoop ? 0 : 1, 1);                 // for ever, or once
    play(bottom, bottomLoop ? 0 : 1, -1);
}

void Figure::drawRange(int width, int height) {
    Image range = painted("art.range", {104, 60}, [](art::Brush brush) { art::paintSelection(brush, Color::hex(0xff5a40)); });
    // A new range replaces the old one, so calls do not pile up.
    sprite.removeChild("range");
    sprite.add(range, -2, "range").setPosition(kFeet);
    // Fits 80 by 36 points of the picture to the tiles. The whole picture is 104 by 60 and so
    // reaches beyond them, to 1.3 times the width.
    range.setScale({static_cast<float>(width * kTileWidth) / 80, static_cast<float>(height * kTileHeight) / 36});
}
