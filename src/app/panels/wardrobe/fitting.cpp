/*
 * Dresses the wardrobe's figure in fashions that are tried on, and sends the choice to the server
 * when it is saved. Each slot holds a fashion id; from it, the sex and the element, the art is
 * worked out and drawn in layers. The footprint decides whether the figure runs or stands, and
 * that in turn decides the size of the aura and whether a shield is seen, so a change of pace
 * redraws all of these. initAvatarData() must run before anything is drawn: it loads what is worn,
 * and that also becomes the state against which changes are measured.
 */
#include "app/panels/wardrobe/fitting.h"

#include "app/const/elements.h"
#include "app/manager/config/refine.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/own_look.h"
#include "app/panels/wardrobe/fashions.h"
#include "app/ui/window.h"

namespace Wardrobe {

using namespace Const;
using GameConfigManager::getFashionById;

namespace {

struct SlotKind {
    int worn, ownArt;                              // player values; a footprint has no art of the character's own
    const char* part;
    int order;
};
// The empty first row lets slots, which start at 1, be used as indexes. The last number stacks the
// layers: wing below cloth, cloth below weapon. The footprint's -1 is not looked up, since artOf()
// returns 0 for it first.
constexpr SlotKind kSlots[] = {
    {},
    {net_fashion_cloth, net_cloth_res, "", 99},
    {net_fashion_weapon, net_weapon_res, "weapon", 100},
    {net_fashion_foot, -1, "", 0},
    {net_fashion_wing, net_wing_res, "wing", 96},
};

Value own(int key) { return net().getPlayerValue(key); }
Node numbered(Node holder, const char* prefix, int number) { return holder.get(prefix + std::to_string(number)); }

Node showAround(Node figure, const Value& effect) {
    // The offset suits the real art; the glow that stands in for missing art stays at the centre.
    // The order of 101 lies above the highest layer, the weapon at 100.
    const Vec2 offset = hasArt(effect) ? Vec2{36, -24} : Vec2{};
    return MyUtil::showBinEffect(effect, figure, {.offset = offset, .zOrder = 101, .forceCreate = true});
}

}  // namespace

Fitting::Fitting(Node window, Hooks hooks)
    : window_(window), figure_(window.get("node_self")), hooks_(std::move(hooks)), element_(wornElement()) {
    for (int sex : {Male, Female}) numbered(window_.get("lay_sex"), "btn_", sex).onClick([this, sex] { chooseSex(sex); });
    for (int element = 1; element <= Elements::kCount; ++element)
        numbered(window_.get("lay_yssz"), "btn_", element).onClick([this, element] { chooseElement(element); });
    // With a suit only the cloth is sent, and the other slots go out empty.
    window_.get("btn_baocun").onClick([this] { send(suit_); });
    window_.get("btn_chongzhi").onClick([this] { initAvatarData(); });
}

// What the player does -------------------------------------------------------------------------------------------

void Fitting::initAvatarData() {
    for (int slot = Cloth; slot <= Wing; ++slot) slots_[slot].id = own(kSlots[slot].worn).str();
    // The figure has the player's own sex when no cloth is worn or no sex was stored with it.
    const bool followsOwn = idAt(Cloth).empty() || own(net_fashion_type) == -1;
    sex_ = own(followsOwn ? net_gender : net_fashion_type) == Male ? Male : Female;
    savedKey_ = key();
    // No real state, so updateAvatarShow() draws nothing until updateFootprint() has set one. It
    // also differs from every state that can follow, so that call counts as a change of pace and
    // redraws everything.
    state_ = -1;
    showChoices();
    updateSuitState();
}

void Fitting::markSaved() {
    savedKey_ = key();
    showSaveButtons();
}

void Fitting::tryOn(int slot, const std::string& fashionId) {
    slots_[slot].id = fashionId;
    // Only the cloth can turn the figure into a suit or back, which concerns all slots; any other
    // slot is redrawn alone.
    if (slot == Cloth) updateSuitState();
    else updateAvatarData(slot);
}

void Fitting::chooseSex(int sex) {
    sex_ = sex;
    showChoices();
    if (getFashionById(idAt(Cloth))) updateAvatarData(Cloth);
}

void Fitting::chooseElement(int element) {
    element_ = element;
    showChoices();
    updateSuitState();
    // Sent at once, since the element is not part of key() and would not bring up the save button.
    send(true);
}

void Fitting::send(bool onlyCloth) const {
    auto rest = [&](int slot) { return onlyCloth ? "" : idAt(slot); };
    net().sendPbMsg(C_1291_UpFashionResp,
                    {{"usedFashionId", idAt(Cloth)},
                     {"usedJiaoyinId", rest(Footprint)},
                     {"usedEquipId", rest(Weapon)},
                     {"index", sex_},
                     {"usedCloak", rest(Wing)},
                     {"index2", element_}});
}

// The slots ------------------------------------------------------------------------------------------------------

void Fitting::updateSuitState() {
    Value cloth = getFashionById(idAt(Cloth));
    // Must be set before the slots are drawn, because artOf() goes by it.
    suit_ = isSuit(cloth);
    window_.get("lay_yssz").setVisible(!cloth["swModel"].empty());
    for (int slot = Weapon; slot <= Wing; ++slot) numbered(window_, "img_", slot).setVisible(!suit_);
    // After a reset, cloth and weapon are passed over while state_ is -1. The footprint, third in
    // turn, sets the state and draws all layers, and the wing then finds its art already drawn,
    // unless the figure runs.
    for (int slot = Cloth; slot <= Wing; ++slot) updateAvatarData(slot);
    showPanGuFashionByLevel(getSelfPanGuSuitLv());
}

void Fitting::updateAvatarData(int slot) {
    Value fashion = getFashionById(idAt(slot));
    Node place = numbered(window_, "img_", slot);
    place.get("txt_slot").setVisible(!fashion);
    Node icon = place.get("img_icon").setVisible(bool(fashion));
    // A click on the icon of a filled slot empties it.
    if (fashion) MyUtil::setItemInfo(icon, {.id = fashion["itemid"], .is_bind = 0, .clickCall = [this, slot] { tryOn(slot, ""); }});
    hooks_.slotDrawn(slot);
    showSaveButtons();
    // The footprint has no layer on the figure, but it sets pace and direction.
    if (slot == Footprint) updateFootprint();
    else updateAvatarShow(slot);
}

void Fitting::showChoices() const {
    for (int sex : {Male, Female}) numbered(window_.get("lay_sex"), "btn_", sex).get("img_xz").setVisible(sex == sex_);
    for (int element = 1; element <= Elements::kCount; ++element) {
        Button button = numbered(window_.get("lay_yssz"), "btn_", element).as<Button>();
        button.load(formatText(element == element_ ? "btn_yssz_se_%d.png" : "btn_yssz_%d.png", {element}));
        button.get("img_xz").setVisible(element == element_);
    }
}

void Fitting::showSaveButtons() const {
    const bool changed = key() != savedKey_;
    window_.get("btn_baocun").setVisible(changed);
    window_.get("btn_chongzhi").setVisible(changed);
    window_.get("txt_try").setVisible(!changed);
}

std::string Fitting::key() const { return formatText("%s;%s;%s;%s;%d", {idAt(Cloth), idAt(Weapon), idAt(Footprint), idAt(Wing), sex_}); }

// The figure -----------------------------------------------------------------------------------------------------

bool Fitting::runs() const { return state_ == STATE_RUN; }

int Fitting::artOf(int slot) const {
    // A suit brings its own footprint, chosen by element, and leaves no weapon or wing: 0 means
    // nothing is drawn.
    if (suit_ && slot != Cloth) return slot == Footprint ? suitFootprint(getFashionById(idAt(Cloth)), element_) : 0;
    // A fashion tried on comes first; an empty slot falls back to the character's own equipment.
    if (!idAt(slot).empty()) return GameConfigManager::getFashionShowId(idAt(slot), sex_, own(net_job).i(), element_).i();
    return slot == Footprint ? 0 : own(kSlots[slot].ownArt).i();
}

// A footprint is seen best behind a figure that runs.
void Fitting::updateFootprint() {
    const int art = artOf(Footprint);
    for (const char* name : {"node_foot_0", "node_foot_1"}) {
        MyUtil::removeBinEffectFrom(window_.get(name));
        if (art) MyUtil::showBinEffect(art, window_.get(name));
    }
    // In flight the figure keeps still even with a footprint.
    const int state = art && !flies_ ? STATE_RUN : STATE_IDLE;
    const int direction = art ? DIR_DOWN_RIGHT : DIR_DOWN;
    // Each exchange stores the new value and tells whether it differs. Both must run, so they
    // stand apart from the condition below, where || could skip the second.
    const bool turns = std::exchange(direction_, direction) != direction;
    const bool changesPace = std::exchange(state_, state) != state;
    if (turns || changesPace) updateAvatarShow();
    if (!changesPace) return;
    // The grade is the same, but running and standing figures use different effects, so the redraw
    // is forced. The shield is shown again in the same way, and dropped if the figure now stands.
    showPanGuFashionByLevel(getSelfPanGuSuitLv(), true);
    showHutidunFashion(shield_);
}

// While it runs all layers start anew together, so that their frames stay in step.
void Fitting::updateAvatarShow(int slot) {
    if (state_ < 0) return;                        // updateFootprint() tells how it stands, and draws it
    // Slot 0 means all layers. A standing figure needs only the changed layer, and that one only
    // if its art differs.
    if (slot && !runs()) return drawLayer(slot, false);
    for (int layer : {Cloth, Weapon, Wing}) drawLayer(layer, true);
}

void Fitting::drawLayer(int slot, bool force) {
    Layer& layer = slots_[slot];
    const int art = artOf(slot);
    // The exchange comes first, so the new art is stored even when the drawing is forced.
    if (std::exchange(layer.art, art) == art && !force) return;
    if (!art) return layer.drawn.remove();
    layer.drawn = MyUtil::showBinCloth(
        figure_, art,
        {.zOrder = kSlots[slot].order,
         .dir = direction_,
         .state = state_,
         .isBig = !runs() && !flies_,
         .cType = kSlots[slot].part,
         .delay = kFrameDelay});
}

// Aura, shield and sword -----------------------------------------------------------------------------------------

void Fitting::showPanGuFashionByLevel(int grade, bool force) {
    if (std::exchange(auraGrade_, grade) == grade && !force) return;
    auraEffect_.remove();
    Value set = GameConfigManager::getPanGuSuitByLv(grade);
    // The large effect goes with the large, standing figure.
    auraEffect_ = showAround(figure_, runs() ? set["effect"] : set["bigeffect"]);
}

void Fitting::tryShield(const Value& shield) {
    // A shield is seen only on a figure that runs or flies, so a standing one is set running
    // first. The next updateFootprint() without a footprint makes it stand again and drops the
    // shield.
    if (!runs()) {
        if (!flies_) state_ = STATE_RUN;
        updateAvatarShow();
        showPanGuFashionByLevel(getSelfPanGuSuitLv(), true);
    }
    showHutidunFashion(shield);
}

void Fitting::showHutidunFashion(const Value& shield) {
    Value shown = runs() || flies_ ? shield : Value();
    // Ends here if nothing changes, so shieldDropped() is told once, when a shield disappears, and
    // not at each redraw without one.
    if (std::exchange(shield_, shown) == shown) return;
    shieldEffect_.remove();
    shieldEffect_ = showAround(figure_, shieldArt(shown));
    if (!shown) hooks_.shieldDropped();
}

void Fitting::showFeijianEffect(bool flies) {
    // Noted before state_ is overwritten; the aura has to be swapped for the large one only if the
    // figure ran until now.
    const bool stops = runs();
    flies_ = flies;
    state_ = STATE_IDLE;
    Node place = window_.get("node_feijian");
    MyUtil::removeBinEffectFrom(place);
    if (flies) MyUtil::showBinEffect(kLeagueSwordArt, place, {.offset = {20, -10}, .zOrder = -100, .dir = DIR_DOWN_RIGHT});
    updateAvatarShow();
    // Uses the grade on display, not the one worn, so an aura being previewed stays.
    if (stops) showPanGuFashionByLevel(auraGrade_, true);
}

}  // namespace Wardrobe
