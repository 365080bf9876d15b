// What players read stands in tables, layouts and practice rules, one row a line. The checks of words, goods and places go through them.
#pragma once
#include <filesystem>
#include <string>

#include "engine/files.h"

struct ProjectLine {
    std::string file;                              // "GameItems.json"
    std::string text;

    std::string row() const {                      // its key, or how it begins
        const size_t open = text.find('"');
        return file + " " + (open == text.npos ? text : text.substr(open, text.find('"', open + 1) - open + 1));
    }
};

// Calls visit(line) for each line of the folder's files with that ending.
template <class Visit> void eachLine(const char* folder, std::string_view ending, const Visit& visit) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ending) continue;
        const std::string text = *Files::read(entry.path().string());
        for (size_t at = 0; at < text.size();) {
            const size_t end = std::min(text.find('\n', at), text.size());
            visit(ProjectLine{entry.path().filename().string(), text.substr(at, end - at)});
            at = end + 1;
        }
    }
}
