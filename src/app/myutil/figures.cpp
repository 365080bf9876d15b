/*
 * Draws animated figures in widgets from up to three parts, clothes, weapon and wing, each in a
 * child node with its own name, so that one part is replaced without touching the others.
 * showBinCloth does the work for a part: it picks a sheet, places and scales the node, starts a
 * frame timer and, if the wanted sheet is not in the cache, fetches it and calls itself again. The
 * functions for whole figures call it part by part with changed options, and leave the effects
 * under the feet to showBinEffect.
 */
#include "app/myutil/figures.h"

#include <algorithm>
#include <cmath>

#include "app/const/Const.h"
#include "app/editions.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/effects.h"
#include "app/net/NetClient.h"
#include "engine/skin.h"
#include "native/art/sheets.h"

namespace MyUtil {

namespace {

struct Kind { const char *folder, *name; int group; };
constexpr Kind kCloth{"cloth/", "__ClothSprite__", Const::BIZ_GROUP_CLOTH};
constexpr Kind kWeapon{"weapon/", "__WeaponSprite__", Const::BIZ_GROUP_WEAPON};
constexpr Kind kWing{"wing/", "__WingSprite__", Const::BIZ_GROUP_WING};

// Any other text, also an empty one, means clothes. It returns one of the three constants by
// reference, which lets showBinCloth compare addresses.
const Kind& kindOf(const FigureOptions& options) {
    if (options.cType == "weapon") return kWeapon;
    return options.cType == "wing" ? kWing : kCloth;
}

double secondsPerFrame(const FigureOptions& options, const FrameData& frames) {
    if (options.delay > 0) return options.delay;
    if (!frames.painted()) return 0.055;
    return options.state == Const::STATE_IDLE ? 0.18 : 0.1;  // painted figures have fewer frames
}

// Goes to addImage with the sheet and into the region that Driver::show cuts, so both must use the
// same factor. A frame of 80 by 120 is cut as 240 by 360 and still shown as 80 by 120.
constexpr int kFine = 3;                           // painted figures are often shown large
constexpr float kPerson = 118;                     // their height

// Attached to the image "frame", where the timer looks it up again at each tick. It keeps the
// sheet's name so that a fetch that ends late can tell whether the part still shows the same
// thing.
struct Driver {                                    // of the frames of one part
    FrameData frames;
    std::string sheet;
    int direction = 0, frame = 0, timer = 0;

    void show(const Image& image) {
        showFrame(image, frames, direction, frame);
        if (!frames.painted()) return;
        // The first index stays 0: the direction plays no part in the region of a painted frame.
        auto value = [&](int field) { return static_cast<float>(frames.GetValue(0, frame, field)); };
        Size size{value(FrameData::Width), value(FrameData::Height)};
        image.setRegion({value(FrameData::X) * kFine, 0, size.w * kFine, size.h * kFine}).setSize(size);
    }
};

// Directions above 7 wrap round, so 9 is shown as 1.
void start(const Node& place, const std::string& sheet, FrameData frames, int direction, double seconds, std::function<void()> ended) {
    Image image(place.child("frame").id());
    auto& driver = image.attach<Driver>(Driver{frames, sheet, direction % 8, 0, 0});
    image.load(CCCacheManager::addImage(sheet, driver.direction, kFine));
    driver.show(image);
    driver.timer = image.every(seconds, [image, ended = std::move(ended)](double) {
        Driver& now = *image.part<Driver>();
        // Of 4 frames, 3 is the last. With "ended" the figure stops there; without it the next
        // frame is 0 again.
        bool last = now.frame + 1 >= now.frames.FrameCount();
        if (last && ended) {
            // The timer stops before the call, so "ended" runs once. Nothing here touches the
            // driver afterwards, as the callback may have put another figure in its place.
            image.stopTimer(now.timer);
            return ended();
        }
        now.frame = last ? 0 : now.frame + 1;
        now.show(image);
    });
}

// A small figure fills its widget; a low creature is enlarged, and stands nearer to the middle. Large bodies stand on a dais.
void fit(const Node& place, Size room, float cellHeight, float creatureHeight, bool isBody) {
    constexpr float kLeastWithDais = 200, kCreatureWidth = 96, kLargestCreature = 1.5f;
    constexpr Vec2 kFeet{Const::TILE_CENTER_WIDTH, -Const::TILE_CENTER_HEIGHT};
    // The scale for an ordinary figure: a cell 106 high in a room 100 high gives 1, with the
    // ground at 6.
    float scale = room.h * 1.06f / cellHeight;
    float ground = room.h * 0.06f;
    if (creatureHeight > 0) {
        // The creature may fill 80% of the height or the room's width, whichever is less, but
        // never gets smaller than the ordinary scale or larger than 1.5 times that. With room 144
        // by 100, scale 1 and a creature 64 high: min(1.25, 1.5) is 1.25, and the ground rises
        // from 6 to (100 - 80) * 0.45 = 9.
        scale = std::clamp(std::min(room.h * 0.8f / creatureHeight, room.w / kCreatureWidth), scale, scale * kLargestCreature);
        ground = std::max(ground, (room.h - creatureHeight * scale) * 0.45f);
    }
    // Puts the feet, not the node's origin, on the ground in the middle of the room.
    place.setPosition(Vec2{room.w / 2, ground} - kFeet * scale).setScale(scale);
    if (!isBody || room.h < kLeastWithDais) return;
    const float width = std::round(scale * (creatureHeight > 0 ? 92 : 72));
    // The dais is a child of the scaled place, so 1 / scale brings it back to the width worked out
    // above. Z -1 keeps it behind the frame, which has 0.
    place.add(Image::create("dais"), -1, "dais").setSize({width, std::round(width * 0.27f)}).setScale(1 / scale).setPosition(kFeet + Vec2{0, 1});
}

}  // namespace

Node showBinCloth(Node widget, const Value& partId, const FigureOptions& options, std::function<void()> ended) {
    if (!widget) return {};
    const Kind& kind = kindOf(options);
    // The node of a kind survives from call to call, and only its children are made anew. Position
    // and scale are therefore set again on each of the paths below.
    Node place = widget.child(kind.name);
    if (!place) place = widget.add(Node::create(), 0, kind.name);
    place.removeChildren();
    place.add(Image::create(), 0, "frame");

    // The last two digits are the state: clothes 1203 in state 0 are "cloth/120300.png".
    auto sheetOf = [&](int model) { return kind.folder + std::to_string(model * 100 + options.state) + ".png"; };
    const int id = partId.i();
    const bool wantsLarge = options.isBig && !game::isTempForbidden();
    // The large model of 1203 is 12039. If its sheet is not there, the figure falls back to 1203
    // for now, while the fetch below still asks for 12039.
    const int wanted = wantsLarge ? id * 10 + 9 : id;  // some have a model that is made for windows
    const bool isThere = CCCacheManager::has(sheetOf(wanted));
    const int model = isThere ? wanted : id;       // which is painted where it has no sheet either
    const std::string sheet = sheetOf(model);
    const FrameData frames = CCBinManager::getFrameData(kind.group, model * 100 + options.state);
    const Size room = widget.size();
    if (wantsLarge && !isThere) Skin::tellMissing(sheetOf(wanted), room);

    // A widget without height takes this way too, since fit would scale the figure down to 0.
    if (room.h <= 0 || options.pos || isThere) {   // only a painted one is fitted
        place.setPosition(options.pos.value_or(Vec2{room.w / 2, room.h / 2}) + Vec2{options.offX, options.offY}).setScale(options.scale);
    } else if (&kind == &kCloth) {
        // The operator's own figure of a person is fitted as its weapon is, to which it belongs.
        const float creature = paintedCreatureHeight(id);
        // Such a figure is scaled by the constant height that weapons and wings use, so the parts
        // keep together; others go by the height of their own first frame.
        const bool isPerson = !frames.painted() && creature == 0;
        fit(place, room, isPerson ? kPerson : static_cast<float>(frames.GetValue(0, 0, FrameData::Height)), creature, true);
    } else {
        fit(place, room, kPerson, 0, false);
    }
    // Without a zOrder in the options, a node that was already there keeps the one it has.
    if (options.zOrder) place.setZ(*options.zOrder);

    start(place, sheet, frames, options.dir, secondsPerFrame(options, frames), ended);
    if (!isThere)
        CCCacheManager::fetch(sheetOf(wanted), [=] {
            // No driver, or one with another sheet, means that the part was removed or changed
            // while the file was on its way. Otherwise the part is built again from frame 0.
            auto* driver = place.child("frame").part<Driver>();
            if (driver && driver->sheet == sheet) showBinCloth(widget, partId, options, ended);    // nobody asked for another since
        });
    return place;
}

FigureParts showPlayerModal(Node widget, const Value& clothId, const Value& weaponId, const Value& wingId, FigureOptions options,
                            std::function<void()> ended) {
    // All parts share one set of options, and only the kind changes between the calls. An id of 0
    // or less gives an empty node in the result.
    auto part = [&](const Value& id, std::string_view kind, std::function<void()> call) {
        options.cType = kind;
        return id.num() > 0 ? showBinCloth(widget, id, options, std::move(call)) : Node();
    };
    Node wing = part(wingId, "wing", {}), cloth = part(clothId, "", {});
    // "ended" goes with the weapon alone, so one callback stands for the whole figure; clothes and
    // wing go on in a loop.
    return {cloth, part(weaponId, "weapon", std::move(ended)), wing};
}

// The player's own figure ----------------------------------------------------------------------------------------

namespace {

// Here a wing's fashion shows in the player's own sex and element.
int previewWing(const Look& look) {
    using namespace Const;
    auto own = [](int key) { return net().getPlayerValue(key); };
    // In a suit, transformed or below the wing level, the look's own wing id is taken as it is,
    // and so it is when no wing fashion is set.
    bool winged = !look.suit && look.cloth != Look::kTransformed && net().mLevel >= Look::kWingLevel;
    if (!winged || own(net_fashion_wing).str().empty()) return look.wing;
    return GameConfigManager::getFashionShowId(own(net_fashion_wing), own(net_gender).i(), own(net_job).i(), own(attr_fashion_ys).i()).i();
}

void showUnder(Node node, const Value& effect, const SelfOptions& options, std::optional<float> x, std::optional<float> y) {
    if (effect.num() == 0) return;
    // The effect's own offset wins over the figure's. Where y is not given, a big figure takes
    // -120 even if offY is set.
    Vec2 offset{x.value_or(options.offX.value_or(-30)), y.value_or(options.isBig ? -120 : options.offY.value_or(0))};
    // Z -10 lies between the wing at -100 and the body at 0.
    showBinEffect(effect, node, {.offset = offset, .zOrder = -10, .dir = options.isBig ? 0 : options.dir});
}

}  // namespace

void showSelfPlayerModal(Node node, const SelfOptions& options) {
    node.removeChildren();
    FigureOptions figure{.offX = options.offX.value_or(-30),
                         .offY = options.offY.value_or(options.isBig ? -80 : 0),
                         .dir = options.dir,
                         .isBig = options.isBig};
    Look own = Look::own();
    Value cloth = options.clothId ? options.clothId : Value(own.cloth);
    Value weapon = options.weaponId ? options.weaponId : Value(own.weapon);
    Value wing = options.wingId ? options.wingId : Value(previewWing(own));
    showBinCloth(node, cloth, figure);
    figure.cType = "weapon";
    if (weapon.num() != 0) showBinCloth(node, weapon, figure);
    figure.cType = "wing";
    // Set only now because the same options served clothes and weapon before; the wing alone goes
    // behind the body.
    figure.zOrder = -100;
    if (wing.num() != 0) showBinCloth(node, wing, figure);
    showUnder(node, options.feiJianId, options, options.feijian_offX, options.feijian_offY);
    showRuMo(node, options);
}

// Adds to the node without clearing it, so it can also be called on its own. A form of 0 shows
// nothing.
void showRuMo(Node node, const SelfOptions& options) {
    Value form = options.ruMoId ? options.ruMoId : Value(net().getRuMoShowResId(true));
    showUnder(node, form, options, options.rumo_offX, options.rumo_offY);
}

}  // namespace MyUtil
