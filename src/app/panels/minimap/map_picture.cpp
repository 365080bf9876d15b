/*
 * Fits a map's picture to the height of its scroll view and converts between tiles and points on
 * it. Tile rows count down from the upper edge and picture heights up from the lower, so both
 * conversions flip y. Markers are copies of models inside the picture and take the inverse of its
 * scale, which keeps their size on every map.
 */
#include "app/panels/minimap/map_picture.h"

#include <algorithm>
#include <cmath>

#include "app/control/main_role/MainRole.h"

MapPicture::MapPicture(ScrollView view, std::string_view picture) : image_(view.get<Image>("img_map")), player_(view.get("img_player")) {
    if (WorldMap* map = NetCC::getMap()) tiles_ = {static_cast<float>(map->LogicWidth()), static_cast<float>(map->LogicHeight())};
    Size visibleSize = view.size();
    image_.load(picture);
    imgSz_ = image_.loaded() ? image_.naturalSize() : visibleSize;         // without a picture the markers stand on a plain ground
    scale_ = visibleSize.h / imgSz_.h;

    float width = imgSz_.w * scale_;
    view.setInnerSize({std::max(width, visibleSize.w), visibleSize.h});
    // A picture narrower than the view is centred: 400 wide in a view of 600, it starts at 100.
    image_.setSize(imgSz_).setScale(scale_).setAnchor({0, 0}).setPosition(std::max(0.0f, (visibleSize.w - width) / 2), 0);
    player_.setScale(1 / scale_);
    showPlayer();
    // Needs the position that showPlayer has just set. The inner width is at least the view's, so
    // the upper bound cannot fall below 0.
    view.setOffset(std::clamp(player_.x() * scale_ - visibleSize.w / 2, 0.0f, view.innerSize().w - visibleSize.w));
}

Vec2 MapPicture::mapPosToMini(Tile tile) const {
    if (tiles_.w <= 0 || tiles_.h <= 0) return {};
    Vec2 place = tile;
    // With 100 by 50 tiles on a picture of 1000 by 500, tile (30,10) lies at (300,400).
    return {place.x * imgSz_.w / tiles_.w, imgSz_.h - place.y * imgSz_.h / tiles_.h};
}

std::optional<Tile> MapPicture::miniPosToMap(Vec2 point) const {
    if (!NetCC::getMap() || imgSz_.w <= 0 || imgSz_.h <= 0) return {};
    float x = point.x * tiles_.w / imgSz_.w;
    float y = tiles_.h - point.y * tiles_.h / imgSz_.h;
    // The point (305,395) on that picture gives 30.5 and 10.5, so tile (30,10). floor also sends
    // -0.5 to -1, where a bare cast would give 0.
    return Tile{static_cast<int>(std::floor(x)), static_cast<int>(std::floor(y))};
}

Node MapPicture::addCopy(std::string_view model, Vec2 point) const {
    Node original = image_.child(model);
    // The copy loses the model's name, so that a later search by that name still means the model.
    return image_.add(original.clone(), original.z()).setName("").setVisible(true).setScale(1 / scale_).setPosition(point);
}

Node MapPicture::addMarker(std::string_view model, Tile tile) const { return addCopy(model, mapPosToMini(tile)); }
Text MapPicture::addLabel(std::string_view model, Vec2 point, const Value& text) const {
    return addCopy(model, point).as<Text>().set(text);
}

void MapPicture::showPlayer() const {
    constexpr float kDegreesPerDirection = 45, kUp = -90;      // the marker's picture points to the right
    MainRole::updateAttr();
    player_.setPosition(mapPosToMini({MainRole::mX, MainRole::mY}));
    // Direction 0 gives -90, which is up; direction 2 gives 0, the picture as drawn.
    player_.setRotation(static_cast<float>(MainRole::mDir) * kDegreesPerDirection + kUp);
}
