// Sliders: a bar whose knob follows the finger.
#include <algorithm>

#include "engine/scene/canvas.h"
#include "engine/scene/data.h"
#include "engine/skin.h"
#include "engine/widgets.h"

namespace {

struct SliderData : NodeData {
    WIDGET_DATA(SliderData, Slider, NodeData)
    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    bool takeOver(const Touch&) override { return true; }      // a list around it stands still
    void touched(const Touch& touch) override;

    float percent = 0;
    Handler<float> onChange;
};

// The knob's left edge travels over the width less the knob, so it never sticks out. At 240 x 30
// and 50 percent it stands at 105, and the fill ends under its middle, at 120.
void SliderData::draw(Canvas& canvas, const Transform& at, Color tint) {
    float knob = std::min(size.h, 30.f);
    float bar = knob * 0.4f;
    float x = (size.w - knob) * percent / 100;
    auto place = [&](float left, float height) { return Transform{1, 0, 0, 1, left, (size.h - height) / 2}.then(at); };
    Skin::draw(canvas, "bar", place(0, bar), {size.w, bar}, tint);
    if (percent > 0) Skin::draw(canvas, "bar.fill", place(0, bar), {x + knob / 2, bar}, tint);
    Skin::draw(canvas, "slider.knob", place(x, knob), {knob, knob}, tint);
}

void SliderData::touched(const Touch& touch) {
    if (touch.phase != Touch::Began && touch.phase != Touch::Moved) return;
    float knob = std::min(size.h, 30.f);
    // At least 1, so a slider no wider than its knob does not divide by zero.
    float room = std::max(1.f, size.w - knob);
    // Reverses draw(), with the knob's middle under the finger: x 120 gives (120 - 15) / 210 =
    // 0.5, so 50 percent.
    float wanted = std::clamp((handle().toLocal(touch.point).x - knob / 2) / room, 0.f, 1.f) * 100;
    if (wanted == percent) return;
    // Stored before the call, so a handler that asks percent() gets the new value.
    percent = wanted;
    onChange(percent);
}

}  // namespace

Slider Slider::create() {
    auto data = std::make_unique<SliderData>();
    data->anchor = {0.5f, 0.5f};
    data->touchable = true;
    data->size = {240, 30};
    return Slider(scene::adopt(std::move(data)).id());
}

float Slider::percent() const {
    auto* data = scene::dataAs<SliderData>(*this);
    return data ? data->percent : 0;
}

// Does not call onChange, so a handler may set the value without calling itself again.
const Slider& Slider::setPercent(float percent) const {
    if (auto* data = scene::dataAs<SliderData>(*this)) data->percent = std::clamp(percent, 0.f, 100.f);
    return *this;
}
const Slider& Slider::onChange(std::function<void(float)> handler) const {
    if (auto* data = scene::dataAs<SliderData>(*this)) data->onChange = std::move(handler);
    return *this;
}
