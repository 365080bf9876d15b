// The page of a few mounts or forms, numbered from 1. Each is activated with an item, fed until its level rises, and broken through
// at the end of a stage of eleven levels; one of them shows on the player.
//
// A record is {level, exp}. The row of a level tells how to leave it: "tupoId" and "tupoCount" with the words "desc", or "itemId",
// "itemCount" and "needExp". It also has "name", "title", "showLv", "magicIds" and "magicPars", and for a special effect
// "hideMagicList", "skillIcon" and "magicDesc".
//
// The layout is a <MountPage once="喂养" again="自动喂养"/>. panels/pets/Panel_pet_yishou.cpp is an example.
#pragma once
#include "app/ui/gear/show_box.h"
#include "app/ui/raising/auto_upgrade.h"

struct MountPageOptions {                          // in this order
    std::string layout, backdrop;
    std::string help;                              // an entry of "txt_sys_desc"
    int request = 0;                               // one step: {intValue = type}, answered by {intValue = level, intValue2 = exp}
    std::string lackError;                         // when a run is started without a portion in the bag
    std::string marker = "%kun";                   // where the item stands in "desc"
    bool stopStaysAfterRefusal = false;
    bool feedingHasDot = true;
};

class MountPage : public Panel {
public:
    explicit MountPage(MountPageOptions options) : options_(std::move(options)) {}

    Node init(const Value& args) override;         // a page that listens for more, or uses "btn_huanhua", does so after this
    void onOpen(const Value& args) override;
    Value subject() const override { return type_; }

protected:
    virtual Value recordOf(int type) const = 0;    // nothing beyond the last type
    virtual Value rowOf(int type, int level) const = 0;
    virtual void store(int type, const Value& answer) = 0;     // also after the page has closed
    virtual bool canRise(int type) const = 0;      // its red dot
    virtual std::string slotPicture(int type) const = 0;
    virtual Value shownType() const = 0;           // on the player; call updateCheckBox() when it changes
    virtual void askToShow(int type) = 0;          // 0: none
    virtual void showEffect() = 0;                 // the figure in "node_effect", at each choice of a type

    virtual int firstType() const { return 1; }
    virtual bool maySend() { return true; }        // before each step; false ends a run, so tell the player why
    virtual void updateInfo();
    virtual void updateCostUI();
    virtual void updateRed();

    void updateUI();                               // all but the figure
    void updateCheckBox() const { box_.update(); }
    void flyIn(Node figure);                       // sweeps over the stage twice, and comes to rest where the layout has it
    int type() const { return type_; }
    int levelOf(int type) const { return recordOf(type)["level"].i(); }
    Value row() const { return rowOf(type_, levelOf(type_)); }
    Value nextRow() const { return rowOf(type_, levelOf(type_) + 1); }

    AutoUpgrade auto_;

private:
    void choose(int type);
    void updateList() const;
    void updateAttrDesc() const;
    bool holdsPortion() const;
    UpgradeStep sendUp();

    const MountPageOptions options_;
    std::vector<Node> slots_;
    ShowBox box_;
    std::optional<Vec2> figureHome_;
    int type_ = 1;
};
