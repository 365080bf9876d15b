// A table by text that is searched without making a string of what is looked for.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

struct NameHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
template <class T> using ByName = std::unordered_map<std::string, T, NameHash, std::equal_to<>>;
