/*
 * Keeps an image's picture, size and drawing in step: show() looks the picture up and settles the
 * size, and draw() paints what was found, or a substitute when nothing was. The methods of the
 * Image handle reach this data through dataAs() and change nothing when it yields none. A layer of
 * plain colour stands beside it as a second, simpler kind of node.
 */
#include "engine/scene/image.h"

#include "engine/scene/pictures.h"
#include "engine/skin.h"

// A new picture drops the old region. Without a given size the node takes that of the picture; if
// the picture is missing it keeps the size it has, and only a zero size gives way to the skin's.
void ImageData::show(std::string_view wanted) {
    picture = wanted;
    found = Pictures::find(picture);
    region = {};
    if (!fixed && (found || size == Size())) size = found ? found.size : Skin::missingSize(picture);
}

void ImageData::draw(Canvas& canvas, const Transform& at, Color tint) {
    if (!found) {
        const std::string& name = standIn.empty() ? picture : standIn;
        if (isTitle) Skin::drawMissingTitle(canvas, name, at, size, tint);
        else if (!name.empty()) Skin::drawMissing(canvas, name, at, size, tint);
        return;
    }
    if (region.w > 0) {
        Picture part = found.cut(region);
        // Two turns cancel out: a part that is already turned, with a turned region, is drawn
        // unturned.
        part.turned = part.turned != turned;
        canvas.picture(part, at, {0, 0, size.w, size.h}, tint);
    } else canvas.slices(found, at, size, insets[0], insets[1], insets[2], insets[3], tint);
}

#define IMAGE(statement)                                \
    if (auto* data = scene::dataAs<ImageData>(*this)) { \
        statement;                                      \
    }                                                   \
    return *this

Image Image::create(std::string_view picture) {
    auto data = std::make_unique<ImageData>();
    data->anchor = {0.5f, 0.5f};
    data->show(picture);
    return Image(scene::adopt(std::move(data)).id());
}

const Image& Image::load(std::string_view picture) const { IMAGE(data->show(picture)); }

std::string Image::picture() const {
    auto* data = scene::dataAs<ImageData>(*this);
    return data ? data->picture : "";
}

bool Image::loaded() const {
    auto* data = scene::dataAs<ImageData>(*this);
    return data && data->found;
}

Size Image::naturalSize() const {
    auto* data = scene::dataAs<ImageData>(*this);
    return data ? data->found.size : Size();
}

const Image& Image::useNaturalSize() const {
    if (auto* data = scene::dataAs<ImageData>(*this)) {
        data->fixed = false;
        // Showing the same picture again brings back its size, but also clears the region.
        data->show(data->picture);
    }
    return *this;
}

const Image& Image::setInsets(float left, float top, float right, float bottom) const {
    if (auto* data = scene::dataAs<ImageData>(*this)) {
        data->insets[0] = left;
        data->insets[1] = top;
        data->insets[2] = right;
        data->insets[3] = bottom;
    }
    return *this;
}

const Image& Image::setRegion(Rect pixels, bool turned) const {
    if (auto* data = scene::dataAs<ImageData>(*this)) {
        data->region = pixels;
        data->turned = turned;
        // A turned region of 30 by 10 pixels makes the node 10 wide and 30 high.
        data->size = turned ? Size{pixels.h, pixels.w} : Size{pixels.w, pixels.h};
    }
    return *this;
}

namespace {

struct ColorLayerData : NodeData {
    WIDGET_DATA(ColorLayerData, ColorLayer, NodeData)
    void draw(Canvas& canvas, const Transform& at, Color tint) override { canvas.fill(at, {0, 0, size.w, size.h}, tint); }
};

}  // namespace

ColorLayer ColorLayer::create(Color color, Size size) {
    auto data = std::make_unique<ColorLayerData>();
    data->color = color;
    data->opacity = color.a;
    data->size = size;
    return ColorLayer(scene::adopt(std::move(data)).id());
}
