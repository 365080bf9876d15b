// The items that raise magic treasures and formations, by their ids without "_". Red dots and hints know by them whether a change
// of the bag matters. Each call reads the whole table.
#pragma once
#include <string>
#include <unordered_set>

namespace GameConfigManager {

using MaterialIds = std::unordered_set<std::string>;
MaterialIds collectFaBaoMaterials();
MaterialIds collectZhenFaMaterials();

}  // namespace GameConfigManager
