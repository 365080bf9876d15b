// What the two pages that start offline hosting share: the help, the ways to the settings, and the start itself.
#pragma once
#include "app/ui/panel.h"

class HangUpPage : public Panel {
public:
    static bool allowsHosting(const Value& mapId);

protected:
    // The layout has "img_bg_0", "btn_desc", "btn_autorecyle" and "btn_set".
    void load(std::string_view layout);
    void clickStartHangup(const Value& mapId);     // closes the window, unless something stands in the way

private:
    void openSettings(int tab);

    bool hasSet = false;                           // the player has been to the settings, and is not asked again
};
