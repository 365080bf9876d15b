// All files of res/practice, merged and checked. Their format is told in res/practice/README.md.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "native/codec.h"
#include "native/message_type.h"

namespace Practice {

struct Rule {
    std::string where;                             // "forge.json, rule 1244"
    std::string test;                              // empty: it always holds
    Value steps;                                   // or the body of the reply
};

class Rulebook {
public:
    static const Rulebook& ofTheFiles();           // read once
    explicit Rulebook(const Value& files);         // system -> what its file holds

    std::vector<std::string> problems;             // what is wrong in the files

    Value start = Record{};                        // patterns of the state of a new character,
    Value veteran = Record{};                      // and of the veteran's
    Value materials = Record{};                    // system -> item id -> count
    Value gives = Value::list();                   // patterns of the design rows whose attributes a character has

    const std::vector<Rule>& named(const std::string& name) const;     // those with a test first
    std::vector<std::string> names() const;
    bool hasEvent(const std::string& name) const { return events_.has(name); }
    void replace(const std::string& key, const Value& steps);          // all rules of that name; it is not checked

    bool isSameAs(const Rulebook& other) const { return rules_ == other.rules_; }

    const MessageCodec& codec() const { return *codec_; }
    const MessageType* type(std::string_view name) const;

private:
    void read(const std::string& system, const Value& file);
    void add(const std::string& file, const std::string& key, const Value& steps);
    void add(const std::string& name, const Rule& rule);
    void note(const std::string& where, const std::function<void()>& work);

    using Rules = std::map<std::string, std::vector<Rule>>;
    std::shared_ptr<Rules> rules_ = std::make_shared<Rules>();         // copies share them until one replaces a rule
    std::shared_ptr<MessageCodec> codec_ = std::make_shared<MessageCodec>();
    Value events_ = Record{};
    const MessageTypes* types_ = nullptr;
};

}  // namespace Practice
