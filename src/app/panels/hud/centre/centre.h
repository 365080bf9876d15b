// What the centre of the HUD is on a phone and on a PC alike. Others call its functions through "var".
#pragma once
#include <memory>

#include "app/panels/hud/centre/auto_play_box.h"
#include "app/panels/hud/centre/chat_strip.h"
#include "app/panels/hud/centre/spirit_button.h"
#include "app/panels/hud/centre/tip_balls.h"
#include "app/ui/panel.h"
#include "app/ui/widgets/Com_listView.h"

class Centre : public Panel {
protected:
    // Once the widget is there. "ballsNeighbour": see TipBalls.
    void addSharedParts(std::unique_ptr<ChatStrip> strip, Node ballsNeighbour = {});
    void showBuffs(const Value& buffs) const;

    virtual void handleBuffChanged() = 0;
    virtual void handleYuanShenBtnState() = 0;
    virtual void handleYuanShenExpBar(double gain) { spirit_->handleYuanShenExpBar(gain); }

    std::unique_ptr<ChatStrip> strip_;
    std::optional<TipBalls> balls_;
    std::optional<SpiritButton> spirit_;

private:
    void offerFunctions();
    void handleAttrChange(const Value& changes);

    std::optional<AutoPlayBox> autoPlay_;
    Com_listView buffs_;
};
