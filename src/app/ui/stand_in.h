// A picture whose name tells the skin nothing: while its art is missing, a surface of the skin stands in for it.
#pragma once
#include "engine/widgets.h"

inline Image showArtOr(Node place, std::string_view picture, std::string_view surface) {
    Image image = place.as<Image>();
    if (!image.load(picture).loaded()) image.load(surface);
    return image;
}
