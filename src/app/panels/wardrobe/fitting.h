// The left side of the wardrobe: a figure that tries things on, with its four slots, the choice of sex and element, and the
// buttons that save or undo what was tried.
#pragma once
#include <array>
#include <functional>
#include <string>

#include "engine/widgets.h"

namespace Wardrobe {

class Fitting {
public:
    enum Slot { Cloth = 1, Weapon, Footprint, Wing };          // also the tabs that list them

    struct Hooks {
        std::function<void(int slot)> slotDrawn;
        std::function<void()> shieldDropped;       // it shows only on a figure that runs or flies
    };
    Fitting(Node window, Hooks hooks);
    Fitting(const Fitting&) = delete;

    void initAvatarData();                         // back to what is worn
    void markSaved();
    void tryOn(int slot, const std::string& fashionId);        // "" empties the slot
    const std::string& idAt(int slot) const { return slots_[slot].id; }
    bool showsSuit() const { return suit_; }

    void showPanGuFashionByLevel(int grade, bool force = false);
    void tryShield(const Value& shield);
    void showFeijianEffect(bool flies);

private:
    enum Sex { Male = 1, Female };
    struct Layer {
        std::string id;
        int art = 0;                               // as drawn
        Node drawn;
    };

    void chooseSex(int sex);
    void chooseElement(int element);
    void send(bool onlyCloth) const;

    void updateSuitState();
    void updateAvatarData(int slot);
    void updateFootprint();
    void updateAvatarShow(int slot = 0);           // 0: all layers anew
    void drawLayer(int slot, bool force);
    void showHutidunFashion(const Value& shield);
    void showChoices() const;
    void showSaveButtons() const;

    int artOf(int slot) const;
    std::string key() const;                       // differs where a save would change something
    bool runs() const;

    Node window_, figure_;
    Hooks hooks_;
    std::array<Layer, Wing + 1> slots_;
    std::string savedKey_;
    int sex_ = Female;
    int element_ = 1;
    int state_ = -1, direction_ = 0;
    bool suit_ = false, flies_ = false;
    int auraGrade_ = 0;
    Value shield_;
    Node auraEffect_, shieldEffect_;
};

}  // namespace Wardrobe
