// Pictures by name: frames of loaded sheets first, then files through the search paths.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/types.h"

class Painter;

namespace Textures {

bool exists(std::string_view picture);
Size sizeOf(std::string_view picture);             // 0 x 0 when there is none
void addSheet(std::string_view frameList, std::string_view texture);   // "ui/ui_pet.plist" and its picture; missing files are fine
void removeSheet(std::string_view frameList);
void purgeUnused();                                // files that no node shows
void add(std::string_view name, int width, int height, std::vector<uint8_t> rgba);     // a picture made by the program
bool addEncoded(std::string_view name, std::string bytes);     // from the bytes of a picture file; false when they are none
// A picture made when it is first drawn. With a density the painter's units are that many pixels.
void paint(std::string_view name, int width, int height, std::function<void(Painter&)> paint, float density = 1);
// Frames of that size side by side, counted from 0. Each is made when a region in it is first drawn.
void paintFrames(std::string_view name, int frames, int width, int height, const std::function<void(Painter&, int frame)>& paint,
                 float density = 1);
void remove(std::string_view name);                // one of these

}  // namespace Textures
