// The lists behind the wardrobe's tabs.
#pragma once
#include "app/panels/wardrobe/fitting.h"
#include "app/panels/wardrobe/look_list.h"
#include "app/panels/wardrobe/refine_pane.h"

namespace Wardrobe {

// Clothes, weapons, footprints or wings.
class FashionList : public LookList {
public:
    FashionList(Node window, Fitting& fitting, RefinePane& refinement);
    void show(int slot);
    void setSelectedByFashionId(const std::string& id);

private:
    void drawRow(Node cell, const Value& fashion) override;
    void choose(const Value& fashion) override;

    Fitting& fitting_;
    RefinePane& refinement_;
    int slot_ = 0;
};

// With the box that tells of the selected title, which also shows over the figure.
class TitleList : public LookList {
public:
    TitleList(Node window, RefinePane& refinement);
    void show();

private:
    void drawRow(Node cell, const Value& title) override;
    void choose(const Value& title) override;
    void setTitleInfoData(const Value& title) const;

    Node window_;
    RefinePane& refinement_;
};

// The grades of the Pangu set that are reached, and the next one.
class AuraList : public LookList {
public:
    AuraList(Node window, Fitting& fitting);
    void show();

private:
    void drawRow(Node cell, const Value& grade) override;
    void choose(const Value& grade) override;

    Fitting& fitting_;
};

class ShieldList : public LookList {
public:
    ShieldList(Node window, Fitting& fitting);
    void show();

private:
    void drawRow(Node cell, const Value& shield) override;
    void choose(const Value& shield) override;

    Fitting& fitting_;
};

}  // namespace Wardrobe
