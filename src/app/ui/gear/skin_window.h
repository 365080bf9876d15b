// A list of skins and, for the chosen one, its figure and attributes with the way to activate, raise and wear it. All is drawn from
// the player's state: after a change the window calls updateUI().
//
// The layout holds a <SkinList/> and a <SkinDetail/>. panels/pets/Panel_pet_huanchong.cpp is an example.
#pragma once
#include "app/ui/gear/show_box.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/cost_line.h"

struct SkinEntry {                                 // in this order
    Value id, row;                                 // the row of its level; its "name" shows
    std::string icon;
    int level = 0;                                 // 0: not activated
    CostLine::Item cost = {};                      // of the next step; without an id there is none
    Value attributes = {}, values = {};
    bool red = false;
};

struct SkinWindowOptions {                         // in this order
    std::string layout, backdrop;
    bool promisesMore = false;                     // the list ends with an entry that can't be chosen
    bool locksWhenWorn = false;                    // a skin is taken off only by wearing another
};

class SkinWindow : public Panel {
public:
    explicit SkinWindow(SkinWindowOptions options) : options_(std::move(options)) {}

    Node init(const Value& args) override;
    void onOpen(const Value&) override { updateUI(); }
    Value subject() const override { return index_; }

protected:
    virtual std::vector<SkinEntry> listSkins() const = 0;
    virtual Value wornId() const = 0;
    virtual void askToRaise(const SkinEntry& skin) = 0;        // activates it at level 0
    virtual void askToWear(const Value& id) = 0;               // 0: none
    virtual void showFigure(Node place, const SkinEntry& skin) = 0;    // when another one comes to be shown

    virtual void drawCell(Node cell, const SkinEntry& skin);
    virtual void drawDetail(const SkinEntry& skin);

    void updateUI();                               // the chosen position stays
    void updateCheckBoxUI() const { box_.update(); }
    void showAsWorn() const { box_.show(true); }   // for a skin that is put on as it is activated

    Com_listView list_;

private:
    void selectTab(int position);
    void updateItemSelect() const;
    const SkinEntry* skinAt(int position) const;   // null for the entry that promises more

    const SkinWindowOptions options_;
    std::vector<SkinEntry> skins_;
    ShowBox box_;
    int index_ = 1;
    Value figureOf_;
};

// The figure for the skin of a mount: the player on its "bigResId".
void showRider(Node place, const SkinEntry& skin);

// The attributes of a companion or skin, one a line: the first two plain, the others blue.
std::string companionAttributes(const Value& attributes, const Value& values);
