// Pictures by name: frames of loaded sheets first, then files through the search paths.
#pragma once
#include <string>
#include <string_view>

#include "engine/types.h"

namespace Textures {

bool exists(std::string_view picture);
Size sizeOf(std::string_view picture);             // 0 x 0 when there is none
void addSheet(std::string_view frameList, std::string_view texture);   // "ui/ui_pet.plist" and its picture; missing files are fine
void removeSheet(std::string_view frameList);
void purgeUnused();                                // files that no node shows
void add(std::string_view name, int width, int height, const void* rgba);   // a picture made by the program

}  // namespace Textures
