/*
 * Opens an offer afresh, reads whether one was claimed, and animates an icon to a button. A flight
 * keeps its start and target in a part attached to the icon, so a new flight can interrupt a
 * running one.
 */
#include "app/ui/sales/offer_item.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/textures.h"
#include "engine/actions.h"

void openCzth(Node page, const std::string& offer) {
    constexpr double kUntilClosed = 0.1;
    if (LayerManager::isPanelOpened("Panel_czth")) LayerManager::close("Panel_czth");
    page.after(kUntilClosed, [offer] { LayerManager::open("Panel_czth", offer); });
}

bool isCzthClaimed(const std::string& offer) {
    return ActiveManager::getSubActiveStatus(Const::Activity_Czth, offer) == Const::Active_HasGet;
}

void flyItemToButton(Node icon, const Value& itemId, Node button) {
    constexpr double kFlight = 0.6;
    struct Flight {
        Vec2 start;
        Node target;
    };
    // The start is recorded on the first flight only, since later calls may find the icon halfway
    // or at the last button.
    Flight& flight = icon.part<Flight>() ? *icon.part<Flight>() : icon.attach<Flight>(Flight{icon.position(), {}});
    flight.target.setGray(false);                  // of one that is cut short
    flight.target = button.setGray(true);
    const Vec2 end = icon.parent().toLocal(button.toWorld({button.width() / 2, button.height() / 2}));
    // This also drops the old flight's closing call, which is why its target was ungreyed above.
    icon.stopAllActions();
    MyUtil::loadTextureToVirutalSize(icon, ItemConst::getItemIconPath(itemId), true).setPosition(flight.start).setVisible(true);
    icon.run(act::sequence({act::sineIn(act::moveTo(kFlight, end)), act::hide(), act::call([button] { button.setGray(false); })}));
}
