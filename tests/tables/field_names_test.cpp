// A misspelt field reads as nothing, and nobody is told. So each field that the code asks for must stand somewhere else, too: in a
// table, a message, a practice rule, or where code writes it.
#include <gtest/gtest.h>

#include <cctype>
#include <set>

#include "tables/project_lines.h"

namespace {

using Names = std::set<std::string, std::less<>>;

// Some are asked for all the same. Who misspells a name has no business here.
// clang-format off
const Names kExceptions{
    // Columns of design tables that no row has today, but that an operator's may
    "alwaysShow", "backImg", "bgsound", "blockFlag", "canRideHorse", "collectionStop", "dropPos", "faction", "flag", "goodOrder", "hide",
    "hideLv", "kz", "leftTimeStr", "nameColor", "nameIcoUrl", "needMouse", "notifyCmd", "offsetX", "onAddAfterEffect", "profession",
    "referId", "refuseMaps", "resId2", "resIdIos", "resIdUQ", "rmap", "showPoint", "smallMap", "smallMapShow", "smallResIdIos", "subPanel",
    "suitEffect", "taskQuickWay1", "timedesc", "topEffect", "transferId2",
    // What may be asked of a window, a prompt, a notice or a link, and is not today
    "bgOpacity", "callOk", "down_pos", "end_time", "inputListener", "mapname", "minInput", "noInput", "noSound", "offset", "stepAdd", "titleText",
    // Answers of the operator's services, and his list of files
    "assets", "compressed", "digest", "message", "nver", "pictures", "restart", "serverNames",
};
// clang-format on

size_t endOfWord(const std::string& line, size_t at) {
    while (line[at] == '_' || (line[at] > 0 && std::isalnum(line[at]))) ++at;
    return at;
}

// Calls visit(word, before, behind) for each word in quotes, with what stands next to them.
template <class Visit> void eachQuotedWord(const std::string& line, const Visit& visit) {
    if (line.find_first_not_of(' ') == line.find("//")) return;
    for (size_t quote = line.find('"'); quote != line.npos; quote = line.find('"', quote + 1)) {
        const size_t end = endOfWord(line, quote + 1);
        if (end > quote + 1 && line[end] == '"')
            visit(line.substr(quote + 1, end - quote - 1), quote ? line[quote - 1] : ' ', line[end + 1]);
    }
}

TEST(Tables, TheFieldsThatTheCodeAsksForExist) {
    Names asked, known;
    for (const char* ending : {".cpp", ".h"})
        eachLine("src", ending, [&](const ProjectLine& line) {
            eachQuotedWord(line.text, [&](const std::string& word, char before, char behind) {
                (before == '[' && behind == ']' ? asked : known).insert(word);
            });
        });
    for (const char* folder : {"src/app/data", "res/practice"})
        eachLine(folder, ".json", [&](const ProjectLine& line) {
            eachQuotedWord(line.text, [&](const std::string& word, char, char) { known.insert(word); });
        });
    eachLine("proto", ".proto", [&](const ProjectLine& line) {
        for (size_t end = line.text.find(" = "); end != line.text.npos; end = line.text.find(" = ", end + 1)) {
            const size_t start = line.text.rfind(' ', end - 1) + 1;
            known.insert(line.text.substr(start, end - start));
        }
    });
    EXPECT_GT(asked.size(), 1000u);

    for (const std::string& name : asked)
        EXPECT_TRUE(known.contains(name) || kExceptions.contains(name)) << "nothing has a field \"" << name << "\"";
    for (const std::string& name : kExceptions) EXPECT_TRUE(asked.contains(name)) << "nothing asks for \"" << name << "\" any more";
}

}  // namespace
