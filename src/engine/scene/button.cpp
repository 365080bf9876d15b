// Buttons: a picture or surface for each state, and a title that sinks when it is pressed.
#include <utility>

#include "engine/scene/canvas.h"
#include "engine/scene/pictures.h"
#include "engine/scene/titled.h"
#include "engine/skin.h"

namespace {

constexpr float kSink = 1.5f;                      // how far a pressed title goes down

// Three sources can draw it: found pictures, surfaces that Skin knows by name, or the plain
// button. press() keeps down, which moves the title and picks what draw() shows.
struct ButtonData : TitledData {
    WIDGET_DATA(ButtonData, Button, NodeData)
    Rect titleArea() const override { return {10, down ? -kSink : 0, std::max(1.f, size.w - 20), size.h}; }
    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    void touched(const Touch& touch) override {
        // Sliding off the button releases it and sliding back presses it again; the other phases
        // release it too.
        press(touch.phase == Touch::Began || (touch.phase == Touch::Moved && handle().hit(touch.point)));
    }
    void resized() override {
        // From now on load() leaves the size alone, so a new picture can't undo a size that was
        // set.
        fixed = true;
        placeTitle();
    }
    void press(bool on) {
        if (std::exchange(down, on) != on) placeTitle();
    }
    void load(std::string_view wanted, std::string_view wantedDown) {
        normal = wanted;
        pressed = wantedDown;
        normalFound = Pictures::find(normal);
        pressedFound = Pictures::find(pressed);
        // Without a name the size stays too, which lets create() keep its 136 by 48.
        if (fixed || normal.empty()) return;
        size = normalFound ? normalFound.size : Skin::missingSize(normal);
        placeTitle();
    }

    std::string normal, pressed;
    Picture normalFound, pressedFound;
    bool down = false, fixed = false;
};

void ButtonData::draw(Canvas& canvas, const Transform& at, Color tint) {
    // Order matters: a pressed picture is drawn as it is, before the darkening below, which is
    // only for buttons without one.
    if (down && pressedFound) return canvas.picture(pressedFound, at, {0, 0, size.w, size.h}, tint);
    // The title says what the art would say.
    bool plain = !normalFound && (normal.empty() || (!Skin::has(normal) && !titleText().empty()));
    if (plain) return Skin::draw(canvas, down ? "button.pressed" : "button", at, size, tint);
    if (canvas.state().gray && normal.starts_with("icon.")) tint.a /= 3;           // a white sign is no other in grey
    if (!normalFound && Skin::has(normal)) return Skin::draw(canvas, down ? normal + ".pressed" : normal, at, size, tint);
    // Nothing of its own for the pressed state, so the colours drop to three quarters, 200 to 150;
    // alpha stays.
    if (down)
        tint = {static_cast<uint8_t>(tint.r * 3 / 4), static_cast<uint8_t>(tint.g * 3 / 4), static_cast<uint8_t>(tint.b * 3 / 4), tint.a};
    if (normalFound) canvas.picture(normalFound, at, {0, 0, size.w, size.h}, tint);
    else Skin::drawMissing(canvas, normal, at, size, tint);
}

}  // namespace

// Does nothing when the handle does not lead to a ButtonData, but still answers *this, so calls
// can be chained.
#define BUTTON(statement)                                \
    if (auto* data = scene::dataAs<ButtonData>(*this)) { \
        statement;                                       \
    }                                                    \
    return *this

Button Button::create(std::string_view title, std::string_view picture) {
    auto data = std::make_unique<ButtonData>();
    data->anchor = {0.5f, 0.5f};
    data->touchable = true;
    data->size = {136, 48};
    // The default size must come first, as load() replaces it when a picture is named; adopt()
    // then takes the data, so the title is set through the handle.
    data->load(picture, {});
    Button button(scene::adopt(std::move(data)).id());
    return button.setTitle(title);
}

const Button& Button::load(std::string_view normal, std::string_view pressed) const { BUTTON(data->load(normal, pressed)); }

std::string Button::picture() const {
    auto* data = scene::dataAs<ButtonData>(*this);
    return data ? data->normal : "";
}

const Button& Button::setTitle(std::string_view title) const { BUTTON(data->setTitle(title)); }

std::string Button::title() const {
    auto* data = scene::dataAs<ButtonData>(*this);
    return data ? data->titleText() : "";
}

Text Button::titleText() const {
    auto* data = scene::dataAs<ButtonData>(*this);
    return data ? data->makeTitle() : Text();
}

const Button& Button::setBright(bool on) const { BUTTON(data->gray = !on); }
