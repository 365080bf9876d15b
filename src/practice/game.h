// The practice game apart from its connections: its rules, its characters, and what it has put off until later.
#pragma once
#include <optional>
#include <vector>

#include "practice/rules/call.h"
#include "practice/rules/rulebook.h"

namespace Practice {

class Game {
public:
    static constexpr char kVeteranId[] = "r100";

    explicit Game(const Rulebook& book) : rules(book) {}

    Rulebook rules;
    static constexpr char kHomeServer[] = "yy_s2"; // of everybody, as the files write it
    std::string serverId = kHomeServer;            // the one that the player chose
    std::string account;                           // by which he logged in
    bool hurried = false;                          // for tests and walks: levels come by the dozen, and no attempt fails
    double silentUntil = 0;                        // no request is answered before, ms
    int crossPort = 0;
    bool leavesCross = false;                      // the player was told to, and what the cross server still says would be lost

    Value state();                                 // of the character in play; at first, of the one that will be created
    Value veteran();
    void changeVeteran(const Value& steps);
    Value characters();                            // the states of all who can be chosen
    void create(const std::string& name, int job);
    bool enter(const Value& id);                   // false when there is no such character

    bool isPlayed() const { return isPlayed_; }    // a character is in the game

    int serverDay() const;                         // counted from its opening
    void setServerDay(int day);

    // All that the next start needs, and back. What the files of rules have got since then is added.
    Value memory();
    void recall(const Value& memory);

    void later(double seconds, const Call& call, const Value& steps);
    void runWhatIsDue(const ConnectionRef& player);        // told there: the line on which it was asked may be closed by now

private:
    struct Postponed {
        double due;                                // ms
        Call call;
        Value steps;
    };
    void begin(const Value& pattern);
    Value makeVeteran();
    Value upToDate(const Value& remembered, const Value& pattern);

    Value state_, veteran_;
    Value created_ = Value::list();
    bool isPlayed_ = false;
    bool isOwn_ = false;                           // the game of somebody who plays, not of a test
    std::optional<int64_t> opened_;                // the server, as a day since 1970
    std::vector<std::shared_ptr<Postponed>> postponed_;
};

}  // namespace Practice
