// Shows a window or a page to the veteran, reads it and taps all over it. tour/panels_test.cpp tells what is judged.
#pragma once
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "practice/showcase.h"

enum class On { phone, pc };

class Tour {
public:
    explicit Tour(On device);
    ~Tour();

    std::vector<Sight> survey();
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
    struct Target { Address address; Node node; };
    using Way = std::vector<Address>;              // the taps that lead to a button, then itself

    void judgeOpening();
    void judgeLeftovers();
    void judgeUpheavals();
    void judgeButton(const Way& way);
    void act(Answer answer, const std::function<void()>& action);
    bool tap(const Way& way, Answer answer);       // true when it asked the server
    Node reach(const Way& way);
    void reopen();
    void startAnew();

    std::vector<Target> targets() const;
    Node find(const Address& address) const;
    void discover(const Way& way);
    void read();
    void note(const std::vector<std::string>& found);

    On device_;
    std::unique_ptr<Game> game_;
    Sight sight_;
    std::string doing_;
    std::set<std::string> noted_;
    std::set<Address> known_;
    std::vector<Way> ways_;
    State state_ = State::asked;
};
