// Pictures by name: frames of loaded sheets first, then files through the search paths.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/types.h"

class Painter;

namespace Textures {

bool exists(std::string_view picture);
Size sizeOf(std::string_view picture);             // 0 x 0 when there is none
void addSheet(std::string_view frameList, std::string_view texture);   // "ui/ui_pet.plist" and its picture; missing files are fine
void removeSheet(std::string_view frameList);
void purgeUnused();                                // files that no node shows
void add(std::string_view name, int width, int height, const void* rgba);   // a picture made by the program
// The same, made when it is first drawn. With a density the painter's units are that many pixels.
void paint(std::string_view name, int width, int height, std::function<void(Painter&)> paint, float density = 1);
void remove(std::string_view name);                // one of these

}  // namespace Textures
