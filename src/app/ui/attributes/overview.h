// What a whole system gives, as a text of several sections in a box over the window:
//
//     AttrSums sums;
//     for (const Value& row : rows) sums.addAll(row["magicIds"], row["magicPars"]);
//     Overview().heading("【总属性】").lines(sums.lines()).gap().show("属性总览");
//
// An overview to which nothing was added says "无属性".
#pragma once
#include <string>
#include <vector>

#include "core/value.h"

// Totals by attribute, in the order in which they first came. A value is a number, a list of one, or a range {low, high}.
class AttrSums {
public:
    void add(const Value& attribute, const Value& value);
    void addAll(const Value& attributes, const Value& values, size_t most = SIZE_MAX);     // two lists side by side
    void addBasicsOf(const Value& equipRow);       // its three basic attributes
    // "生命:6000", "攻击:80 - 160". A total below 2 counts as a share: "暴击:35%".
    std::vector<std::string> lines() const;
    // For other wordings: the attributes, and their totals as design rows write them, {low, high} or a list of one.
    Value attributes() const;
    Value values() const;

private:
    struct Sum {
        std::string attribute;
        double low = 0, high = 0;
        bool isRange = false;
    };
    std::vector<Sum> sums_;
};

class Overview {
public:
    static constexpr char kHeading[] = "#FFDE78", kBody[] = "#e6d4bd", kActive[] = "#00ff00", kInactive[] = "#aaaaaa";
    static constexpr int kSize = 20;

    Overview& heading(const std::string& text) { return line(text, kHeading); }
    Overview& run(const std::string& text, const char* color = kBody, int size = kSize);   // the line goes on behind it
    Overview& line(const std::string& text, const char* color = kBody, int size = kSize) { return run(text, color, size).gap(); }
    Overview& lines(const std::vector<std::string>& texts, const std::string& indent = "");
    Overview& gap();                               // ends the line; after one that has ended, a blank line
    void show(const std::string& title) const;

private:
    std::string markup_;
};
