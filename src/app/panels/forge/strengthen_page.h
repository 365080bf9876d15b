// Pages of the forging window that strengthen a set of equipment, place by place. They share all but their tables, their
// places and their messages, so a page is the list of these.
#pragma once
#include <functional>
#include <vector>

#include "app/ui/window.h"

struct StrengthenSet {
    const char* layout;
    const char* picture;                           // behind the page, perhaps yet to be fetched
    std::vector<int> places;                       // in the order in which the page looks for the next one to strengthen
    Key names;                                     // the text that names the places
    const char* help;

    Value (*levels)();                             // place -> {lv}; none: never strengthened
    Value (*row)(int level);                       // costs and chance of the step from this level, and what each place has at it
    Value (*attributes)(int place);                // their ids
    Value (*suits)();                              // what the whole set gives

    int request, type;
    Key answer;                                    // the event that tells the result
};

class StrengthenPage : public Panel {
public:
    explicit StrengthenPage(StrengthenSet set) : set_(std::move(set)) {}
    Node init(const Value& args) override;

private:
    Value levelAt(int place) const { return set_.levels()[place]["lv"]; }          // nothing: never strengthened
    int checkItemIndex() const;

    void showLevel(int place) const;
    void clickItem(int place);
    void showStars(int level) const;
    void showCosts();
    void showRate() const;

    void offerMaterial();
    void useMaterial(const std::string& id);
    void showSuitPanel() const;

    void strengthen();
    void answered(const Value& result);

    StrengthenSet set_;
    int place_ = 0;
    Value now_, next_;                             // rows of the place's level and of the next one
    std::string material_;                         // makes the next attempt certain
};
