#include "app/panels/hud/centre/art.h"

#include "app/ui/art/number_font.h"
#include "engine/actions.h"

Image showArt(int effect, Node place, const MyUtil::EffectOptions& options) {
    Image light = MyUtil::showBinEffect(effect, place, options);
    light.removeChild("glow");
    return light;
}

void RisingNumber::show(Node layer, Node over, std::string_view font, const std::string& text) {
    remove();
    label_ = layer.add(NumberFont::create(font, text), 100, "rising_number");
    // The centre goes through world coordinates because the two nodes may have different parents.
    // The label removes itself after 1.3 seconds.
    label_.setScale(0.7f).setPosition(layer.toLocal(over.worldBox().centre()) + Vec2{0, 20});
    label_.run(act::sequence({act::moveBy(0.3, {0, 10}), act::delay(0.5), act::fadeOut(0.5), act::removeSelf()}));
}
