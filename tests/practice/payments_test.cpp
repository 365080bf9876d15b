// What the practice game is given counts: each piece of a stack, and each field that comes with a payment.
#include <filesystem>
#include <regex>
#include <set>

#include "client_test.h"
#include "core/json.h"
#include "engine/files.h"
#include "practice/rules/rulebook.h"
#include "rule_text.h"

using Practice::Rule;
using Practice::Rulebook;

namespace {

// The fields of such a record, {{"name", value}, ...}, whose value is no constant.
std::set<std::string> changingFields(const std::string& code, size_t at) {
    static const std::regex field(R"~(^\{"(\w+)", (.*)$)~"), constant(R"~(^(-?\d+|"[^"]*"|k[A-Z]\w*)\}?$)~");
    std::set<std::string> names;
    int depth = 0;
    for (size_t start = at; at < code.size(); ++at) {
        if (code[at] == '{' && ++depth == 2) start = at;
        if (code[at] != '}') continue;
        std::smatch part;
        const std::string entry = code.substr(start, at - start);
        if (depth == 2 && std::regex_match(entry, part, field) && !std::regex_match(part[2].str(), constant)) names.insert(part[1]);
        if (--depth == 0) break;
    }
    return names;
}

// "req.intValue", and not only "req.intValue2"
bool reads(const std::string& rule, const std::string& field) { return std::regex_search(rule, std::regex("req\\." + field + "\\b")); }

}  // namespace

TEST(Payments, AreMadeForAllThatIsAskedFor) {
    const std::set<std::string> known{
        "157 strValue2", "181 strValue2",                    // the map where the player is
        "307 intValue",  "307 intValue2",                     // where an item lies that is named, too
        "309 intValue2",                                     // the first slot, which follows the last one
        "361 intValue",  "2121 intValue",                     // whether the skill is learnt
        "914 intValue",  "1318 intValue", "3393 intValue",    // the place or state of a row that is named, too
        "1115 strValue",                                     // any hand wins as often
        "2110 strValue",                                     // the shop of the goods
    };
    static const std::regex request(R"~(C_(\d+)_\w+, \{\{)~");
    int looked = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator("src/app")) {
        if (file.path().extension() != ".cpp") continue;
        const std::string code = *Files::read(file.path().string());
        for (std::sregex_iterator found(code.begin(), code.end(), request), end; found != end; ++found) {
            const std::string id = (*found)[1];
            const std::string rule = stepsOf(id);
            if (rule.find("[\"pay\"") == std::string::npos || rule.find("${req}") != std::string::npos) continue;
            ++looked;
            for (const std::string& field : changingFields(code, static_cast<size_t>(found->position() + found->length()) - 2))
                if (!known.contains(id + " " + field))
                    EXPECT_TRUE(reads(rule, field))
                        << file.path() << " sends " << field << " with " << id << ", and the rule in res/practice doesn't read it";
        }
    }
    EXPECT_GT(looked, 100);
}

TEST_F(ClientTest, OfAStackThatIsUsedAtOnceEachPieceCounts) {
    enterAsVeteran();
    std::string counts = "0";
    for (const Rule& rule : Rulebook::ofTheFiles().named("on use"))
        if (toJson(rule.steps).find("arg.count") != std::string::npos) counts += " || (" + rule.test + ")";
    const Value judge = List{"if", "row.useAll && !(" + counts + ")", List{List{"append", "wasted", "${row.name[1]}"}}};
    const Value item = List{"let", "arg", Record{{"id", "${row.id}"}, {"count", 2}}};
    server.run(toJson(List{List{"set", "wasted", List{}}, List{"for", "row in GameItems", List{item, judge}}}));
    EXPECT_EQ(server.state()["wasted"].size(), 0u)
        << "of these only one piece counts, since their rule \"on use\" doesn't read arg.count: " << toJson(server.state()["wasted"]);
}
