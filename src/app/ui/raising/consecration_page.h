// A page of the forging window for one kind of the consecration table, with a small and a large set.
// panels/refine/Panel_equip_fumo.cpp is an example.
#pragma once
#include <array>

#include "app/net/state/refine.h"
#include "app/ui/raising/place_level_page.h"

class ConsecrationPage : public PlaceLevelPage {
public:
    Node init(const Value& args) override;

protected:
    struct Set {                                   // in this order
        int pieces = 0;                            // that must reach its level
        std::string name;
        int skill = 0;                             // whose tip tells of it
        std::string effect;                        // "%s" is its number
        bool isShare = false;                      // the number is written as a percentage
    };
    struct Kind {                                  // in this order
        int type = 0;                              // in the tables and the requests
        std::string word;                          // "附魔", in titles
        std::string help;                          // a text of LangConst
        Value mapArgs;                             // for the window of the maps on which its materials drop
        bool RefineState::* active;
        int (RefineState::*level)(int place) const;
        void (RefineState::*setLevel)(int place, int level) const;
        std::array<Set, 2> sets;                   // in "lay_set_1" and "lay_set_2"
    };
    ConsecrationPage(Shape shape, Kind kind) : PlaceLevelPage(std::move(shape)), kind_(std::move(kind)) {}

private:
    bool isActive() const override;
    int levelOf(int slot) const override;
    std::optional<Level> levelAt(int slot, int level) const override;
    bool canRise(int slot) const override;
    void activate() override;
    void raise(int slot) override;
    void showSets() override;
    void showChosen(int slot, Node largeIcon) override;

    void showChange();
    int setLevel(const Set& set) const;
    Value setRow(const Set& set, int level) const;
    void setSuitShowInfo(Node box, const Set& set) const;
    std::string describe(const Set& set) const;

    Kind kind_;
};
