/*
 * Draws health, and inner armour where the player has it, as liquid in a round glass of side 92.
 * Without armour, health fills the whole glass; with it, health takes the left half and armour the
 * right. pour() builds a liquid, and setLevel() then sets its height and fits the wave to the
 * width of the circle there. Events feed both levels, and the first armour to appear makes
 * initHpEffect build the glass anew.
 */
#include "app/panels/hud/centre/globe.h"

#include <cmath>

#include "app/myutil/costs.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

namespace {

constexpr float kSide = 92, kRadius = kSide / 2;
constexpr int kWholeWave = 470053, kWholeHealth = 470050;
constexpr int kHealthWave = 470221, kHealthHalf = 470222, kArmourWave = 470223, kArmourHalf = 470224;
constexpr Color kRed = Color::hex(0xFF3A2E), kBlue = Color::hex(0x4CA8FF), kFoam{255, 255, 255, 130};
constexpr double kLeastShownHeal = 10000;

double percentOf(int key, int mostKey) {
    double most = playerValue(mostKey);
    // A maximum of zero, as before the values arrive, gives 0 instead of a division by zero.
    return most > 0 ? playerValue(key) / most * 100 : 0;
}

}  // namespace

Globe::Globe(Node layer, Vec2 armourOffset) : layer_(layer), divider_(layer.get("blood_ge_1")), armourOffset_(armourOffset) {
    top_hp_.fill = divider_.parent().get("hp");
    top_nj_.fill = divider_.parent().get("neijia");
    for (Node part : {top_nj_.fill, divider_.parent()}) part.onClick([] { LayerManager::open("Panel_role"); });
    // Both fills must be set by now, since this pours into them.
    initHpEffect();

    EventProxy events(layer);
    events.addEventListener(EVENT_SELFHP_CHANGE, [this](const Value&) { handleHpMpChange(); });
    events.addEventListener(EVENT_NOTIFY_SELF_INJURY, [this](const Value&) { handleHpMpChange(); });
    events.addEventListener(EVENT_SELFNJ_CHANGE, [this](const Value&) { handleNJChange(); });
    events.addEventListener(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { showHpChangeAni(gainOf(event["msg"][Const::net_hp])); });
}

void Globe::initHpEffect() {
    // The flag is set before anything is poured because createHpEffect reads it. It also keeps
    // handleNJChange, called at the end, from coming back here.
    isNeijiaOpen_ = playerValue(Const::net_maxneijia) > 0;
    divider_.setVisible(isNeijiaOpen_);
    if (isNeijiaOpen_) {
        createHpEffect(kHealthWave);
        showArt(kHealthHalf, top_hp_.fill, {.offset = {1, 4}});
        createNeiJiaEffect();
        showArt(kArmourHalf, top_nj_.fill, {.offset = armourOffset_});
    } else {
        createHpEffect(kWholeWave);
        showArt(kWholeHealth, top_hp_.fill, {.offset = {3, -1}});
    }
    handleHpMpChange();
    handleNJChange();
}

void Globe::createHpEffect(int wave) { pour(top_hp_, isNeijiaOpen_ ? Side::Left : Side::Whole, kRed, "clip_tops_hp", wave); }
void Globe::createNeiJiaEffect() { pour(top_nj_, Side::Right, kBlue, "clip_tops", kArmourWave); }

// A plain liquid with a pale surface lies under the art.
void Globe::pour(Liquid& liquid, Side side, Color color, std::string_view clipName, int wave) {
    // This clears the art of an earlier pour as well, so initHpEffect calls showArt after it and
    // can run a second time.
    liquid.fill.removeChildren();
    liquid.fill.setSize({kSide, kSide});
    float left = side == Side::Right ? kRadius : 0;
    Node part = liquid.fill.add(Node::create(), -1);
    part.setAnchor({0, 0}).setSize({side == Side::Whole ? kSide : kRadius, kSide}).setPosition(left, 0).setClip(true);
    // The picture is shifted back by as much as its part is shifted right. The right half lies at
    // 46 with the picture at -46, so the two halves join into one orb.
    part.add(Image::create("orb")).setSize({kSide, kSide}).setAnchor({0, 0}).setPosition(-left, 0).setColor(color);

    liquid.clip.remove();
    liquid.clip = divider_.parent().add(Node::create(clipName));
    liquid.clip.setAnchor({0.5f, 0.5f}).setPosition(divider_.position()).setClip(true);
    liquid.wave = liquid.clip.add(Node::create("wave"));
    showArt(wave, liquid.wave, {.offset = {0, -2}});
    if (hasArt(wave)) return;
    Node foam = liquid.wave.add(ColorLayer::create(kFoam, {side == Side::Whole ? kSide : kRadius, 2}));
    // Positions count from the middle of the glass: a left half runs from -46 to 0, a right half
    // from 0 to 46.
    foam.setAnchor({0, 1}).setPosition(left - kRadius, 0);
}

void Globe::setLevel(const Liquid& liquid, double percent) const {
    auto height = static_cast<float>(std::clamp(percent, 0.0, 100.0) / 100 * kSide);
    liquid.fill.setSize({kSide, height});
    float overMiddle = height - kRadius;
    // Half the circle's width at the surface, less 2 for the rim. At 75 percent the height is 69,
    // 23 over the middle, which gives about 39.8 - 2 = 37.8. Near empty or full this would fall
    // below zero, hence the max.
    float halfChord = std::max(0.f, std::sqrt(kRadius * kRadius - overMiddle * overMiddle) - 2);
    liquid.clip.setSize({2 * halfChord, kSide});
    // An empty or full glass has no surface to show. The wave sits at halfChord, the middle of a
    // clip that is twice as wide.
    liquid.wave.setVisible(height > 0 && height < kSide).setPosition(halfChord, height);
}

void Globe::handleHpMpChange() const { setHpPercent(percentOf(Const::net_hp, Const::net_maxhp)); }

void Globe::handleNJChange() {
    if (playerValue(Const::net_maxneijia) <= 0) return;
    if (isNeijiaOpen_) setNjPercent(percentOf(Const::net_neijia, Const::net_maxneijia));
    else initHpEffect();
}

void Globe::showHpChangeAni(double gain) {
    // Losses and gains under 10000 show no number, so small, steady healing does not fill the
    // screen.
    if (gain >= kLeastShownHeal) hp_change_.show(layer_, divider_, "uifont/huifu.fnt", "+" + numberText(gain));
}
