/*
 * Reads the files of the practice game, joins their sections into one rulebook and has the whole
 * checked. The constructor takes in all sections and rules before the first Checker runs, then
 * lays what a beginner starts with under what a veteran has. A fault doesn't stop the work: note()
 * catches it and adds it to problems with its place, and the reading goes on with the next section
 * or rule.
 */
#include "practice/rules/rulebook.h"

#include <filesystem>
#include <set>
#include <stdexcept>
#include <utility>

#include "app/util.h"
#include "core/json.h"
#include "engine/files.h"
#include "practice/rules/checker.h"

namespace Practice {

namespace {

constexpr char kFolder[] = "res/practice/";

// "1671 if req.intValue == 2" is a rule of the name "1671" with a test, "1671, 1672 if ..." one of both names.
std::pair<std::string, std::string> nameAndTest(const std::string& key) {
    constexpr std::string_view kIf = " if ";
    size_t at = key.find(kIf);
    if (at == std::string::npos) return {key, ""};
    return {key.substr(0, at), key.substr(at + kIf.size())};
}

// "1244 strengthen a place" is the rule 1244: the words only say what the request asks.
std::string withoutWords(const std::string& name) {
    // Only a name that begins with a digit loses its words; "on healed" needs what follows its
    // space.
    const bool isRequest = !name.empty() && name[0] >= '0' && name[0] <= '9';
    return isRequest ? name.substr(0, name.find(' ')) : name;
}

// Of two rules with one title only the last would be read.
std::string titledTwice(const std::string& file) {
    std::set<std::string> titles;
    // Looks at the raw text, because the parsed record no longer shows a repeated key. Only lines
    // with a quote in the first column count, so indented keys are not compared and the files must
    // keep that layout.
    for (const std::string& line : util::split(file, "\n"))
        if (std::string title = line.substr(0, line.find("\": ")); line.starts_with('"') && !titles.insert(title).second)
            return title + '"';
    return {};
}

Rulebook readFiles() {
    // The set sorts the names, so files are merged and faults told in the same order whatever
    // order the folder gives.
    std::set<std::string> systems;
    // With this the iterator doesn't throw for a folder that can't be opened; the message is added
    // at the end.
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(Files::packagePath() + kFolder, missing))
        if (entry.path().extension() == ".json") systems.insert(entry.path().stem().string());
    Value files = Record{};
    std::vector<std::string> unread;
    for (const std::string& system : systems) {
        const std::string text = Files::read(kFolder + system + ".json").value_or("");
        std::string error;
        if (Value file = parseJson(text, &error)) files.set(system, file);
        else unread.push_back(system + ".json: " + error);
        if (std::string title = titledTwice(text); !title.empty()) unread.push_back(system + ".json has twice " + title);
    }
    Rulebook book(files);
    if (!unread.empty()) book.problems = unread;   // the others may only follow from these
    if (missing) book.problems.push_back(kFolder + (": " + missing.message()));
    return book;
}

// Records join field by field and lists end to end. Where both have a plain value, "from" stands, or it throws.
enum class OnClash { replace, fail };
void merge(const Value& into, const Value& from, OnClash onClash) {
    for (const auto& [key, value] : from.fields()) {
        Value old = into[key];
        if (old.isRecord() && value.isRecord()) {
            // old shares its record with into, so what is merged into it arrives there. From {"a":
            // {"x": 1}} and {"a": {"y": 2}} comes {"a": {"x": 1, "y": 2}}.
            merge(old, value, onClash);
        } else if (old.isList() && value.isList()) {
            for (const Value& item : value.items()) old.push(item.copy());
        } else if (old.isNothing() || old.same(value) || onClash == OnClash::replace) {
            // A copy, so that later merges into this place leave the source as it was.
            into.set(key, value.copy());
        } else {
            // Two files that give the same plain value have passed above; only different ones
            // clash.
            throw std::runtime_error("another file gives \"" + std::string(key.text()) + "\" as " + toJson(old));
        }
    }
}

}  // namespace

const Rulebook& Rulebook::ofTheFiles() {
    // Read at the first call and kept until the program ends, so later changes to the files go
    // unseen.
    static const Rulebook book = readFiles();
    return book;
}

Rulebook::Rulebook(const Value& files) {
    std::string descriptors = Files::read("proto/message.pb").value_or("");
    std::string error;
    types_ = readMessageTypes(descriptors, error);
    if (!codec_->addTypes(descriptors, &error)) problems.push_back("proto/message.pb: " + error);

    // All files first: a check asks for rules, events and state that may stand in a file further
    // on.
    for (const auto& [system, file] : files.fields()) read(std::string(system.text()), file);
    for (const auto& [system, file] : files.fields()) {
        std::string name = std::string(system.text()) + ".json, ";
        Value content = file;
        note(name + "start", [&] { Checker(*this).state(content["start"]); });
        note(name + "veteran", [&] { Checker(*this).state(content["veteran"]); });
        note(name + "materials", [&] { Checker(*this).materials(content["materials"]); });
        note(name + "gives", [&] { Checker(*this).gives(content["gives"]); });
    }
    for (const auto& named : *rules_)
        for (const Rule& rule : named.second) note(rule.where, [&] { Checker(*this).rule(named.first, rule); });

    // The veteran's own values step aside for a copy of start and are then merged over it: with lv
    // 1 in start and 80 in veteran, 80 stands. Lists are joined, so "items" must go first, or the
    // veteran would get the beginner's as well. It comes after the checks, which look at both
    // sections as the files give them.
    const Value beyond = std::exchange(veteran, start.copy());
    veteran.remove("items");                       // a beginner's things
    merge(veteran, beyond, OnClash::replace);
}

void Rulebook::read(const std::string& system, const Value& file) {
    std::string name = system + ".json";
    if (!file["about"].isText() && !file["about"].isList()) problems.push_back(name + ": \"about\" must say what the file is for");
    for (const Field& section : file.fields()) {
        std::string title(section.key.text());
        if (title == "about") continue;
        // Each section has its own note(), so a fault in one leaves the others to be read.
        note(name + ", " + title, [&] {
            if (title == "gives" && section.value.isList()) {
                for (const Value& row : section.value.items()) gives.push(row);
                return;
            }
            if (!section.value.isRecord()) throw std::runtime_error("a section is a record");
            if (title == "start") merge(start, section.value, OnClash::fail);
            else if (title == "veteran") merge(veteran, section.value, OnClash::fail);
            else if (title == "materials") materials.set(system, section.value);
            else if (title == "events") merge(events_, section.value, OnClash::fail);
            else if (title != "rules") throw std::runtime_error("there is no such section");
        });
    }
    for (const auto& [key, steps] : file["rules"].fields()) add(name, std::string(key.text()), steps);
}

void Rulebook::add(const std::string& file, const std::string& key, const Value& steps) {
    auto [names, test] = nameAndTest(key);
    // "1671, 1672 if ..." becomes two rules that share test, steps and place.
    for (const std::string& name : util::split(names, ", ")) add(withoutWords(name), {file + ", rule " + key, test, steps});
}

void Rulebook::add(const std::string& name, const Rule& rule) {
    std::vector<Rule>& rules = (*rules_)[name];
    // An event may be heard by many rules, so these are kept in the order of reading and never
    // count as doubles.
    if (name.starts_with("on ")) return rules.push_back(rule);
    for (const Rule& other : rules)
        if (other.test == rule.test) return problems.push_back(rule.where + ": there is also " + other.where);
    // Keeps the rule without a test at the end, where it can't hide those with one. Adding B to
    // [A, none] gives [A, B, none]: the bool counts as 1 and moves the place of insertion one
    // forward.
    bool lastAlwaysHolds = !rules.empty() && rules.back().test.empty();
    rules.insert(rules.end() - lastAlwaysHolds, rule);
}

void Rulebook::replace(const std::string& key, const Value& steps) {
    // Works on a copy of the table, so whoever shares the old one keeps the old rules. The new
    // steps don't go through a Checker.
    rules_ = std::make_shared<Rules>(*rules_);
    rules_->erase(nameAndTest(key).first);
    add("a test", key, steps);
}

void Rulebook::note(const std::string& where, const std::function<void()>& work) {
    try {
        work();
    } catch (const std::runtime_error& error) {
        problems.push_back(where + ": " + error.what());
    }
}

const std::vector<Rule>& Rulebook::named(const std::string& name) const {
    // Gives a reference something to point at, so an unknown name is simply one without rules.
    static const std::vector<Rule> none;
    auto found = rules_->find(name);
    return found == rules_->end() ? none : found->second;
}

std::vector<std::string> Rulebook::names() const {
    std::vector<std::string> all;
    for (const auto& [name, rules] : *rules_) all.push_back(name);
    return all;
}

const MessageType* Rulebook::type(std::string_view name) const {
    // Null for want of descriptors looks the same as an unknown name; the Checker then leaves the
    // fields uncompared.
    if (!types_) return nullptr;
    auto found = types_->find(std::string(name));
    return found == types_->end() ? nullptr : found->second;
}

}  // namespace Practice
