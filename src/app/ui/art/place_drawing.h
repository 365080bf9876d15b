// The drawing of what is worn in a place, on that place's slot: <PlaceDrawing w="44" h="44"/> in the layout.
#pragma once
#include "core/value.h"
#include "engine/widgets.h"

// By the place's name, as "头盔". A slot without room for a drawing stays as it is.
inline Image showPlaceDrawing(Node slot, const Value& placeName) {
    const Image drawing = slot.child("img_place").as<Image>();
    drawing.load("drawing:" + placeName.str());
    return drawing;
}
