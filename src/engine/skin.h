// The look of everything that has no picture of its own: one dark, readable, consistent style.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/types.h"

class Canvas;

namespace Skin {

// Surfaces by name:
//   grounds   window (shadow, golden edge), title (upper end of a window), panel, list, cell, cell.selected, row,
//             row.alternate, header (of a table), tip, toast, hud, backdrop (a calm painting), divider, ornament, stamp, dais,
//             highlight (a golden frame), vignette (white at the edges of the screen, to be coloured)
//   festive   banner (wine red), banner.violet, banner.jade, poster, halo (rays behind what is shown off)
//   widgets   button, button.primary, button.danger, tab, tab.selected, close, check, check.on, radio, radio.on, input,
//             input.focus, bar, bar.fill, bar.red, bar.blue, bar.green, bar.purple, bar.orange, bar.pale, slider.knob,
//             scrollbar. A radial bar shows a pie of any surface
//   items     item (an empty slot), item.0 to item.7 (quality), item.selected
//   icons     icon.ingot, icon.ingot.bound, icon.coin, icon.gem, icon.star, icon.star.empty, icon.reddot, icon.lock,
//             icon.add, icon.left, icon.right, icon.up, icon.down, icon.loading, icon.ring, icon.disc, icon.question,
//             icon.dice.1 to icon.dice.6
//   round     orb (a grey ball, to be coloured), orb.rim, orb.well, orb.shade, orb.gloss, orb.halo, and glyph.<name> for the
//             drawings of res/glyphs.txt
//   on maps   mark.dot, mark.gate, mark.arrow (white, to be coloured), mark.flag
// Each also with ".pressed" and ".disabled". An unknown name is reported once and drawn as a panel.
void draw(Canvas& canvas, std::string_view surface, const Transform& at, Size size, Color tint);
bool has(std::string_view surface);

// The stand-in for a missing picture, by its name: an icon, a head, a bar, a word, a calm background ... The name of
// a surface draws that surface, so that "button.primary" can stand wherever a picture can. The pictures of res/emblems.txt
// are drawn as coloured orbs, and so is a name that is such a line itself: "emblem:red sword 攻击". Items are drawn as
// res/items.txt says, without their cell by "item:", the quality and the name ("item:4强化石"); "drawing:头盔" is the drawing alone,
// and "words:法宝盛典" words alone.
void drawMissing(Canvas& canvas, std::string_view picture, const Transform& at, Size size, Color tint);
// The same for the title of a window: its words look like those of a title that is a text.
void drawMissingTitle(Canvas& canvas, std::string_view picture, const Transform& at, Size size, Color tint);
// Is told each missing file once, with its size on the screen. Nobody listens unless somebody asked.
void onMissing(std::function<void(std::string_view file, Size size)> tell);
void tellMissing(std::string_view file, Size size);        // by whoever draws something else in its place
Size missingSize(std::string_view picture);        // what a missing picture takes when nobody said

// What a picture stands for, as the game knows it from its tables: the stand-in of an icon shows a drawing or the first character
// in the colour of the quality, that of an emblem the whole text on a disc. An empty text: the game does not know either.
struct Meaning { std::string text; int quality = -1; bool emblem = false; };
void explainPictures(std::function<Meaning(std::string_view picture)> explain);

extern const Color text, textDim, textTitle, textGood, textBad, textGold;
std::optional<Color> namedColor(std::string_view name);  // as layouts write them: "label", "value", "title", "gold", "dim", "good", "bad"
Color quality(int quality);  // 0-7: white, green, blue, purple, gold, orange, red, pink

}  // namespace Skin
