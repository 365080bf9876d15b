// A page for a tier that is activated for a price and then rises by experience: its gear around its emblem, the attributes of this
// level and the next, and the bar. Honour, holy soul and rebirth are such tiers.
//
//     <GearTier><GearStage><GearTierSlots/>...</GearStage><GearTierLevels/></GearTier>
//
// It tests no price: a tap asks the server.
#pragma once
#include <string>
#include <vector>

#include "app/manager/config/table.h"
#include "app/ui/gear/gear_ring.h"
#include "app/ui/panel.h"

class TierPage : public Panel {
public:
    Node init(const Value& args) override;
    void onOpen(const Value& args) override;

protected:
    static std::vector<std::string> namedSlots();  // those of <GearTierSlots/>

    struct Shape {                                 // in this order
        std::string layout, background;
        int levelKey = 0, expKey = 0;              // the player's values
        const GameConfigManager::Row& rowAt;       // by level
        int request = 0;                           // activates, and raises
        bool costsMoney = false;                   // the activation; else diamonds
        std::string exchange;                      // the window that sells experience

        GearRing gear;
        std::vector<std::string> slots = namedSlots();
        std::string slotTitles;                    // the text of LangConst that names them
        std::string gradeColumn, gradeLine;        // the highest grade of gear that a level allows, and the line that tells it
        bool padsLines = true;                     // the grade line stands fourth at the earliest, and also for grade 0

        std::vector<std::string> whileActive;      // nodes that show only above level 0, besides those of the templates
        bool hidesBarAtTop = false;
        bool (*canRise)() = nullptr;               // for the dot of "btn_up"; without it there is none
    };
    explicit TierPage(Shape shape) : shape_(std::move(shape)) {}

    virtual void showRank(const Value& row) = 0;   // title, stars and emblem of the level
    virtual bool hasExchangesLeft() const = 0;
    virtual Value activationCost() const { return shape_.rowAt(0)["needExp"]; }
    virtual Value needOf(const Value& row) const { return row["needExp"]; }
    virtual void setNodeOpenState() const;         // who overrides this calls it

    int level() const;
    void showLevelEffect(const Value& effect, const std::string& standIn, Vec2 offset, float scale = 1);
    void updateWearEquips() const;                 // the page calls it when its gear may have changed

private:
    void handleAttrChanged(const Value& changes);
    void showLevel();
    void setLevelShowInfo();
    void showActivationCost() const;
    void setLevelUpBar() const;
    void setLevelAttr() const;
    void setAttrList(Node list, const Value& row) const;

    Shape shape_;
    Value effect_id_;
};
