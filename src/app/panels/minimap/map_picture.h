// The picture of the current map in the map window: where a tile lies on it, and markers that keep their size.
#pragma once
#include <optional>
#include <string_view>

#include "engine/scroll.h"
#include "native/world/tile.h"

class MapPicture {
public:
    MapPicture() = default;
    MapPicture(ScrollView view, std::string_view picture);     // as high as the view

    Image image() const { return image_; }
    float scale() const { return scale_; }
    Vec2 mapPosToMini(Tile tile) const;
    std::optional<Tile> miniPosToMap(Vec2 point) const;        // nothing without a map

    // Copies of the hidden models that stand in the picture.
    Node addMarker(std::string_view model, Tile tile) const;
    Text addLabel(std::string_view model, Vec2 point, const Value& text) const;

    Node player() const { return player_; }
    void showPlayer() const;                       // on its tile, looking the way it does

private:
    Node addCopy(std::string_view model, Vec2 point) const;

    Image image_;
    Node player_;
    Size imgSz_, tiles_;
    float scale_ = 1;
};
