// Four tasks around a fashion, which is the reward for all of them, and a free gift. Rows 1 to 4 are the tasks, row 1 also
// carries the fashion and its status, and row 5 is the gift.
#pragma once
#include "app/panels/operator/operator_page.h"

class TaskTilesPage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;

protected:
    void build() override;
    void draw() override;
    virtual void drawTile(Node tile, const Value& task, int number);
    virtual void drawFashion(const Value& itemId);

private:
    void drawMainReward(const Value& reward);
};

// The big model of the fashion that an item gives, as the player would wear it.
void showFashionOfItem(Node place, const Value& itemId, Vec2 offset);
