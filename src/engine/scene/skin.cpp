#include "engine/skin.h"

#include "engine/scene/canvas.h"

namespace Skin {

const Color text = Color::hex(0xe8e4da), textDim = Color::hex(0x9a948a), textTitle = Color::hex(0xfae9c4), textGood = Color::hex(0x6fd66f),
            textBad = Color::hex(0xff6a5a), textGold = Color::hex(0xffc94d);

void draw(Canvas& canvas, std::string_view, const Transform& at, Size size, Color tint) { canvas.fill(at, {0, 0, size.w, size.h}, tint); }
void drawMissing(Canvas& canvas, std::string_view, const Transform& at, Size size, Color tint) { draw(canvas, "", at, size, tint); }

}  // namespace Skin
