// What stands for an element, 1 wind to 4 thunder, while its art is missing.
#pragma once
#include <algorithm>

inline const char* elementEmblem(int element) {
    constexpr const char* kEmblems[] = {"emblem:green wind -", "emblem:red flame -", "emblem:blue snow -", "emblem:purple bolt -"};
    return kEmblems[std::clamp(element, 1, 4) - 1];
}
