// Shows a window or a page to the veteran, reads it and taps all over it. tour/panels_test.cpp tells what is judged.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "practice/showcase.h"
#include "tour/record.h"

enum class On { phone, pc };
enum class Account { veteran, atTheLimits };

class Tour {
public:
    explicit Tour(On device, Account account = Account::veteran);
    ~Tour();

    static const std::vector<Sight>& sightsOn(On device);      // all that it has
    void judge(const Sight& sight);

    std::vector<std::string> faults;               // each once, with where it was met first
    std::set<std::string> unknownPanels;           // what was asked to open, and no panel has that name

private:
    class Game;
    enum class Answer { given, refused, late };
    enum class State { fresh, tapped, asked };     // of the window since it opened; after a request it is opened anew
    // A button, to be found again in another opening: the how-manieth of those that look like this.
    struct Address {
        std::string look;
        int rank = 0;
        auto operator<=>(const Address&) const = default;
    };
    struct Target {
        Address address;
        Node node;
        bool isChoice;                             // of a drop-down
    };
    using Way = std::vector<Address>;              // the taps that lead to a button, then itself

    bool isDeviceOwn() const;
    void judgeOpening();
    void judgeLeftovers();
    void judgeUpheavals();
    void judgeButton(const Way& way);
    void act(Answer answer, const std::function<void()>& action);
    bool leaveBeforeTheAnswer();                   // true when he comes back
    void judgeWhatItStillSays();
    bool tap(const Way& way, Answer answer);       // true when it asked the server
    Node reach(const Way& way);
    void reopen();
    void startAnew();

    std::vector<Target> targets() const;
    Node find(const Address& address) const;
    void discover(const Way& way);
    struct Seen { std::multiset<std::string> window, beyond; };    // beyond it: red dots and hints
    Seen see() const;
    void recordTouch(const Node& button, const Node& window);
    void recordBoxes(const Node& window);
    void recordChange(const Seen& before, const std::string& title);

    void read();
    void judgePrice(double held, const std::set<double>& numbers);
    void note(const std::vector<std::string>& found);

    On device_;
    Account account_;
    std::unique_ptr<Game> game_;
    std::optional<TourRecord> record_;             // nothing unless one is wanted
    std::vector<Node> boxes_;                      // what of the last tap it tells already
    Sight sight_;
    std::string doing_;
    std::set<std::string> noted_;
    std::set<Address> known_;
    std::vector<Way> ways_;
    State state_ = State::asked;
    int returns_ = 0, returnsJudged_ = 0;          // to the window, before a late answer
};
