/*
 * Fills an image with a monster's picture or, if that does not load, with its figure clipped to a
 * quality cell. The head and card functions only work out the path and the record and hand them
 * on.
 */
#include "app/ui/players/monster_picture.h"

#include "app/myutil/creatures.h"
#include "native/art/creature.h"

void showMonsterPicture(Node image, const std::string& picture, const Value& monster, int quality) {
    constexpr char kStandIn[] = "lay_figure";
    constexpr float kRim = 4;
    constexpr float kUpright = 90, kBustZoom = 1.6f, kBustDrop = 0.9f;     // one who is taller than that shows from the waist up
    // Images are reused, so the former figure goes before anything loads; otherwise it would cover
    // a picture that does load.
    image.child(kStandIn).remove();
    if (image.as<Image>().load(picture).loaded()) return;
    image.as<Image>().load("item." + std::to_string(quality));
    if (!monster["resId"]) return;

    const Size room{image.width() - 2 * kRim, image.height() - 2 * kRim};
    const Node frame = image.add(Node::create(), 0, kStandIn).setSize(room).setPosition(kRim, kRim).setClip(true);
    const float zoom = art::heightOf(art::creatureNamed(monster["name"].str(), monster["resId"].i())) > kUpright ? kBustZoom : 1;
    const Node place = frame.add(Node::create()).setSize({room.w * zoom, room.h * zoom});
    // For a room of 80 x 80 and a zoom of 1.6 the place is 128 x 128 and stands at -24, -43.2. The
    // frame clips the overhang. At zoom 1 both offsets are 0.
    place.setPosition(room.w * (1 - zoom) / 2, room.h * (1 - zoom) * kBustDrop);
    MyUtil::showCreature(place, monster["resId"], monster["name"]);
}

void showMonsterHead(Node image, const Value& monster) { showMonsterPicture(image, "monhead/" + monster["head"].str() + ".png", monster); }

void showCardPicture(Node image, const Value& card) {
    const Value monster = Record{{"resId", card["bossUrl"].i()}, {"name", card["bossName"]}};
    showMonsterPicture(image, "picicon/cardicon/" + monster["resId"].str() + ".png", monster, card["lv"].i());
}
