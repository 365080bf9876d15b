// Four tasks around a fashion, which is the reward for all of them, and a free gift. Rows 1 to 4 are the tasks, row 1 also
// carries the fashion and its status, and row 5 is the gift.
#pragma once
#include "app/panels/operator/operator_page.h"

class TaskTilesPage : public OperatorPage {
public:
    TaskTilesPage(OperatorOptions options, std::string giftNode) : OperatorPage(std::move(options)), giftNode_(std::move(giftNode)) {}

protected:
    struct Task {
        double progress, target;                   // the progress stays within the target
        std::string words;                         // markup
        Value tab;                                 // where it is done, if anywhere
        std::string buttonPicture;
    };
    static constexpr Vec2 kModelOffset{-30, -100};

    virtual void drawTile(Node tile, const Task& task, int number) = 0;
    virtual void drawFashion(const Value& itemId); // its big model, as the player would wear it

    void build() override;

private:
    void draw() override;
    void drawMainReward(const EventPageRow& reward);
    static Task taskOf(const EventPageRow& row);

    const std::string giftNode_;                   // a tap on it claims the free gift
};
