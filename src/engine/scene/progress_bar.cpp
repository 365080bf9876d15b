// Progress bars, straight and round.
#include <algorithm>

#include "engine/scene/canvas.h"
#include "engine/scene/data.h"
#include "engine/scene/pictures.h"
#include "engine/scene/surfaces.h"
#include "engine/skin.h"
#include "engine/widgets.h"

namespace {

// A bar shows its picture, else a surface or skin part of that name. Once resized() has set fixed,
// loading another picture leaves the size alone.
struct ProgressBarData : NodeData {
    WIDGET_DATA(ProgressBarData, ProgressBar, NodeData)
    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    void resized() override { fixed = true; }
    void show(std::string_view wanted) {
        picture = wanted;
        found = Pictures::find(picture);
        if (found && !fixed) size = found.size;
    }

    std::string picture;
    Picture found;
    float percent = 0;
    bool radial = false, reverse = false, fixed = false;
};

void ProgressBarData::draw(Canvas& canvas, const Transform& at, Color tint) {
    float share = std::clamp(percent / 100, 0.f, 1.f);
    if (radial) {
        // A picture that was found wins; only without one is the name looked up as a surface,
        // drawn at the bar's size and density.
        if (const Surface* surface = found ? nullptr : Surfaces::find(picture))
            return canvas.pie(Surfaces::picture(*surface, size, canvas.density()), at, size, share, reverse, tint);
        if (!found) tint = {0, 0, 0, static_cast<uint8_t>(tint.a * 0.6f)};     // a shade over the icon that cools down
        return canvas.pie(found, at, size, share, reverse, tint);
    }
    if (!found) Skin::draw(canvas, "bar", at, size, tint);
    if (share <= 0) return;
    float length = size.w * share;
    // At 25 percent of a width of 200 the filled part is 50 long and starts at 0, or at 150 in
    // reverse.
    float left = reverse ? size.w - length : 0;
    if (found) {
        float width = found.size.w * share;
        // The picture is cut by the same share and from the same side as the bar, so it is
        // uncovered bit by bit and not squeezed.
        canvas.picture(found.cut({reverse ? found.size.w - width : 0, 0, width, found.size.h}), at, {left, 0, length, size.h}, tint);
    } else {
        const std::string_view fill = Skin::has(picture) ? std::string_view(picture) : "bar.fill";
        Skin::draw(canvas, fill, Transform{1, 0, 0, 1, left, 0}.then(at), {length, size.h}, tint);
    }
}

}  // namespace

#define BAR(statement)                                        \
    if (auto* data = scene::dataAs<ProgressBarData>(*this)) { \
        statement;                                            \
    }                                                         \
    return *this

ProgressBar ProgressBar::create(std::string_view picture, bool radial) {
    auto data = std::make_unique<ProgressBarData>();
    data->anchor = {0.5f, 0.5f};
    data->radial = radial;
    data->size = radial ? Size{64, 64} : Size{200, 20};
    // This comes after the default size, because a picture that is found replaces it with its own.
    data->show(picture);
    return ProgressBar(scene::adopt(std::move(data)).id());
}

// Only the lower end is limited here: 120 is kept and returned by percent(), while draw() shows it
// as full.
const ProgressBar& ProgressBar::setPercent(float percent) const { BAR(data->percent = std::max(0.f, percent)); }

float ProgressBar::percent() const {
    auto* data = scene::dataAs<ProgressBarData>(*this);
    return data ? data->percent : 0;
}

const ProgressBar& ProgressBar::load(std::string_view picture) const { BAR(data->show(picture)); }
const ProgressBar& ProgressBar::setReverse(bool on) const { BAR(data->reverse = on); }
