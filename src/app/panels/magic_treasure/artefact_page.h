// What magic treasures and divine swords share. Each of a few types is activated with its item, fed or broken through level by
// level, and has one skill. The server tells their states as a list, and the details of one when it is chosen.
//
// The layout is an <ArtefactPage/>.
#pragma once
#include <map>

#include "app/manager/config/table.h"
#include "app/manager/guide/hints.h"
#include "app/ui/raising/auto_upgrade.h"
#include "app/ui/raising/skill_up_box.h"
#include "app/ui/widgets/Com_listView.h"

struct ArtefactKind {                              // in this order
    std::string layout;
    std::string standIn;                           // the picture of a type, while its effect has no art
    GameConfigManager::Lists rows, skillRows;      // of a type: its levels from 0, and those of its skill from 1
    int askList, askDetail, activate, upgrade, raiseSkill;     // requests; an answer has the id of its request
    GuideManager::HintCheck hint;
};

class ArtefactPage : public Panel {
public:
    explicit ArtefactPage(ArtefactKind kind) : kind_(std::move(kind)) {}

    Node init(const Value& args) override;
    void onOpen(const Value& args) override;
    Value subject() const override { return type_; }

protected:
    enum Status { inactive, canActivate, active };
    struct Artefact {
        int status = inactive;
        int lv = -1;                               // until its details have come
        double exp = 0;
        int skillLv = 0;
        int index = 0;                             // spirit pills taken
    };

    virtual std::string namePicture() const = 0;
    virtual void storeUpgrade(int type, const Value& answer) = 0;      // in the player's state, also after the page has closed
    virtual void drawOwnParts() = 0;               // with each drawing of the details
    virtual RaisedSkill skill() const;

    void drawDetails();
    int type() const { return type_; }
    Artefact& recordOf(int type) { return records_[type]; }
    const Artefact& chosen() const { return records_.at(type_); }
    Value row() const { return kind_.rows(type_)[chosen().lv + 1]; }

private:
    Value nextRow() const { return kind_.rows(type_)[chosen().lv + 2]; }
    void drawEntry(Node cell, int type) const;
    void drawAttributes() const;
    void drawUpgradeArea() const;

    void askList(bool keepsChoice);
    void askDetail(int type);
    void choose(int type);
    void activateOrBreakThrough();
    UpgradeStep nextStep();
    bool goesOn(int levelBefore);
    void raiseSkill();
    void checkHints(bool silently) const;

    const ArtefactKind kind_;
    std::map<int, Artefact> records_;
    Com_listView list_;
    AutoUpgrade auto_;
    SkillUpBox skill_;
    Value model_;                                  // the effect on the stage
    int type_ = 1;
};

// The stage's name and grade, which the formations show in the same way.
void showArtefactTitle(Node page, const Value& row, const std::string& namePicture);
