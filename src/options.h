// What the command line asks of the program.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/value.h"
#include "engine/types.h"
#include "practice/phone.h"

struct Options {
    void (*print)() = nullptr;                     // this in place of playing

    std::string platform, server, descriptor, user;
    PracticePhone::Account account{.name = ""};
    std::vector<std::string> messages;             // of a channel's SDK
    bool log = false;
    std::optional<Size> size;

    // What is done unseen
    std::string shot, picture;                     // a window's name, and the file for its picture
    Value arguments;                               // of that window
    std::vector<std::string> taps;
    std::string shots, pattern;                    // a folder, and which windows
    bool play = false, reach = false;

    bool unseen() const { return !shot.empty() || !shots.empty() || play || reach; }
    bool asksServices() const { return !account.name.empty(); }
    bool isPractice() const { return play || (server.empty() && !asksServices()); }
};

Options readOptions(int argc, char** argv);        // throws what is wrong with them
