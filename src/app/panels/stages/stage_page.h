// The page of one family of gear, whose places rise stage by stage once it is activated. The lowest stage is that of its suit.
#pragma once
#include "app/net/state/calamity_gear.h"
#include "app/ui/raising/place_level_page.h"

class StagePage : public PlaceLevelPage {
public:
    Node init(const Value& args) override;

protected:
    struct Family {                                // in this order
        int type = 0;                              // in the tables and the requests
        std::string word;                          // "化誉": begins what is said of its equipment
        std::string layout, background;
        std::string help;                          // an entry of the text "txt_sys_desc"
        std::string titles = "equipRYLowTitle";    // the text with the places' names
        int firstTitle = 0;                        // where they begin in it
    };
    explicit StagePage(Family family);

    void showChosen(int /*slot*/, Node /*largeIcon*/) override {}

private:
    bool isActive() const override;
    int levelOf(int slot) const override;
    std::optional<Level> levelAt(int slot, int level) const override;
    Value slotName(int slot) const override;
    bool canRise(int slot) const override;
    void activate() override;
    void raise(int slot) override;
    void showSets() override;

    void refreshActiveCost() const;
    void setSuitAttrList(Node list, const Value& suit, bool isNext) const;
    std::string suitLine(const Value& key, const Value& values, bool isNext) const;

    const Family family_;
    const CalamityGear& gear_;
};
