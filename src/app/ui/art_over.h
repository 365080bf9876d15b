// Art with words on it, which lies over the plain text that says the same, and shows only where its file is there.
#pragma once
#include <string>

#include "engine/widgets.h"

inline void showArtOver(Node place, const std::string& picture) {
    const Image image = place.as<Image>();
    image.setVisible(image.load(picture).loaded());
}
