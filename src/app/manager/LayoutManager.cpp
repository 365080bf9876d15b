/*
 * Looks the device's model up in a table of phones with a notch and writes the matching distances
 * into the shared G_Adapt values. Where game::isWindow() holds, and for an unlisted model not
 * flagged as special, those values stay as they were. The side depends on how the phone is held,
 * so the lookup has to run again after a turn.
 */
#include "app/manager/LayoutManager.h"

#include <algorithm>
#include <string>
#include <string_view>

#include "app/editions.h"
#include "app/manager/platform/PlatformManager.h"

namespace LayoutManager {

namespace {

struct Offsets { double left, right, top; };
struct Notched { std::string_view model; Offsets side[2]; };   // with the notch on the left, and on the right

constexpr Offsets kLeft{60, 10, 34}, kRight{10, 60, 34}, kBoth{60, 60, 34};
constexpr Notched needReAdaptTypes[] = {
    {"iPhone 10,3", {kLeft, kRight}}, {"iPhone 10,6", {kLeft, kRight}}, {"iPhone 11,2", {kLeft, kRight}}, {"iPhone 11,4", {kLeft, kRight}},
    {"iPhone 11,6", {kLeft, kRight}}, {"iPhone 11,8", {kLeft, kRight}}, {"iPhone 12,1", {kLeft, kRight}}, {"iPhone 12,3", {kLeft, kRight}},
    {"iPhone 12,5", {kLeft, kRight}}, {"iPhone 13,1", {kLeft, kRight}}, {"iPhone 13,2", {kLeft, kRight}}, {"iPhone 13,3", {kLeft, kRight}},
    {"iPhone 13,4", {kLeft, kRight}}, {"iPhone 14,2", {kLeft, kRight}}, {"iPhone 14,3", {kLeft, kRight}}, {"iPhone 14,5", {kLeft, kRight}},
    {"PACM00", {kBoth, kRight}}};

// Devices write the same model with a blank, a comma, both or neither.
std::string plain(std::string_view model) {
    // Table and device text both pass through here before they are compared: "iPhone 10,3" and
    // "iPhone10,3" both become "iPhone103".
    std::string letters;
    for (char c : model)
        if (c != ' ' && c != ',') letters += c;
    return letters;
}

}  // namespace

void setLayoutParam() {
    if (game::isWindow()) return;
    const auto& device = PlatformManager::device();
    // Orientation 1 takes a row's second set; other values, the default 0 included, take the
    // first.
    int side = device.statusBarOrientation == 1 ? 1 : 0;
    auto row = std::find_if(std::begin(needReAdaptTypes), std::end(needReAdaptTypes), [model = plain(device.deviceType)](const Notched& n) {
        return plain(n.model) == model;
    });
    if (row == std::end(needReAdaptTypes) && device.isSpecial != "true") return;
    // A special device without a row gets kBoth, 60 on either side, whichever way it is held.
    const Offsets& offsets = row == std::end(needReAdaptTypes) ? kBoth : row->side[side];
    G_Adapt_Left = offsets.left;
    G_Adapt_Right = offsets.right;
    G_Adapt_Top = offsets.top;
    G_Adapt_Bottom = 0;
}

}  // namespace LayoutManager
