// Pages that strengthen a set of equipment, place by place, by attempts that may fail. They share all but their tables, their
// places and their messages, so a page is the list of these: Panel_casting_strong.cpp is the plainest.
#pragma once
#include <string>
#include <vector>

#include "app/panels/forge/place_page.h"

struct StrengthenSet {                             // in this order
    PlaceSet page;
    const char* help;
    int request = 0;                               // with an EquipIntensifyReq; 0: the page only shows
    int type = 0;                                  // the kind of equipment, for the request
    int firstIndex = 0;                            // what the messages call place 0
    Key answer;                                    // the event that tells the result
    std::vector<const char*> stars = {"img_star.png", "yue.png"};      // one picture for each round of fifteen levels
    bool takesMaterial = true;                     // one that makes an attempt certain
    bool keepsTalisman = false;                    // its tick outlasts the levels that know no talisman
    Vec2 effectOffset = {30, -30};
};

class StrengthenPage : public PlacePage {
public:
    explicit StrengthenPage(StrengthenSet set) : PlacePage(set.page), set_(std::move(set)) {}
    Node init(const Value& args) override;

protected:
    // ---- What a page tells, besides levelAt() and suits()

    virtual Value rowAt(int level) const = 0;      // costs and chance of the step from this level, and what each place has at it
    virtual Value attributesOf(int place) const = 0;           // their ids

    // ---- Where a page may differ

    int checkItemIndex() const override;           // the first that was never strengthened, else the weakest
    virtual void showCosts(const Value& row) const;
    virtual void send(const Value& request) { ask(set_.request, request); }
    virtual bool mayStrengthen() const { return true; }        // false: tell the player why

    struct Outcome {
        int index;
        bool succeeded;
    };
    virtual Outcome outcomeOf(const Value& answer) const { return {answer["intValue2"].i(), answer["intValue3"] == 0}; }
    virtual void refreshPanel(const Value& event);

    int level() const { return levelAt(selected()).i(); }      // of the selected place

private:
    std::string labelOf(int place) const override;
    void setData() override;
    void showStars() const;
    void showTalisman(const Value& row) const;

    std::string material() const;                  // the one that fits the next attempt, if there is any
    void setAddMaterial();
    void useAddMaterial(const std::string& id);

    void strengthen();

    const StrengthenSet set_;
    std::string materialId_;                       // the one that is placed
    Node picker_;
};
