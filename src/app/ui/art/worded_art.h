// A picture that has words painted on it. While the art is missing, the words show as a text:
//
//     <Image name="bg_title" w="200" h="36"><Text name="txt_words"/></Image>
//     showWordedArt(widget.get("bg_title"), "czth_bg_8.png", "超值特惠");
#pragma once
#include "core/format.h"
#include "engine/widgets.h"

// "ground" is a surface of the skin that lies under the words.
inline void showWordedArt(Node place, const std::string& picture, const std::string& words, std::string_view ground = {}) {
    Image image = place.as<Image>();
    bool painted = image.load(picture).loaded();
    if (!painted) image.load(ground);
    image.child("txt_words").as<Text>().set(words).setVisible(!painted);
}

// "3阶"
inline void showTierArt(Node place, int tier) { showWordedArt(place, formatText("%djie.png", {tier}), formatText("%d阶", {tier})); }

// The same where the words are there already, as a text or a title under the picture: it shows only when it is painted.
inline void showArtOver(Node place, const std::string& picture) {
    const Image image = place.as<Image>();
    image.setVisible(image.load(picture).loaded());
}

// A picture without words whose name tells the skin nothing: a surface of the skin stands in for it.
inline Image showArtOr(Node place, std::string_view picture, std::string_view surface) {
    Image image = place.as<Image>();
    if (!image.load(picture).loaded()) image.load(surface);
    return image;
}
