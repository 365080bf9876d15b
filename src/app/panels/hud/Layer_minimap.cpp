// The strip in the upper right corner: which map, where on it, how safe, how fast the line is, and the way to the settings.
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/control/MainRole.h"
#include "app/control/MapControl.h"
#include "app/game.h"
#include "app/manager/LayerManager.h"
#include "app/manager/SoundManager.h"
#include "app/manager/config/maps.h"
#include "app/net/NetClient.h"
#include "engine/textures.h"
#include "native/world/ghosts.h"

// Two sources feed the strip: map events redraw the name and the area as they come, while position
// and line speed are read again each second by the timer that onOpen starts.
class Layer_minimap : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_main_minimap.csb");
        widget.get("btn_set").onClick([] {
            SoundManager::playClickSound();
            LayerManager::open("Panel_set");
        });
        widget.get("box_touch").onClick([] { openMiniMap(); });
        // The answer is read off the label itself, so the word compared here must stay equal to
        // the one showArea writes, or the variable turns false everywhere.
        var.set("isInSafe", [area = widget.get<Text>("txt_area")] { return area.text() == "安全区"; });
        // The role may already stand in an area when the strip is built, so the present one is
        // read once here instead of waiting for the next change event.
        if (NetCC::getMap() && MainRole::curAreaId > 0) showArea(NetCC::getMap()->getAreaPk(MainRole::curAreaId));
        on(EVENT_MAP_AREA_CHANGE, [this](const Value& event) { showArea(bool(event["canpk"])); });
        on(EVENT_MAP_ENTER, [this](const Value&) { showMap(); });
        return widget;
    }

    void onOpen(const Value&) override {
        showMap();
        showState();
        widget.every(1, [this](double) { showState(); });
        if (net().gm > 0) widget.get("txt_ms").onClick([] { LayerManager::open("Panel_gm"); });
    }

private:
    static void openMiniMap() {
        // A resId of 12 asks for minimap/12.jpg. A map without such a picture opens no panel and
        // leaves a trace instead.
        std::string picture = "minimap/" + GameConfigManager::getMapInfo(net().mCurMapId)["resId"].str() + ".jpg";
        if (Textures::exists(picture)) LayerManager::open("Panel_minimap");
        else trace("map", "there is no picture", picture);
    }

    void showMap() { widget.get<Text>("txt_mapName").set(MapControl::getMapNameNoPre(GameConfigManager::getMapInfo(net().mCurMapId)["name"].str())); }
    void showArea(bool canPk) { widget.get<Text>("txt_area").set(canPk ? "危险区" : "安全区").setColor(canPk ? Color{255, 0, 0} : Color{0, 255, 0}); }

    void showState() {
        constexpr double kSlow = 100;              // ms
        if (MainRole::hasAvatar()) widget.get<Text>("txt_position").set("(" + MainRole::getAttr(Const::net_x).str() + "," + MainRole::getAttr(Const::net_y).str() + ")");
        // Exactly 100 ms is still green, 101 ms is red.
        widget.get<Text>("txt_ms").set(numberText(game::pingTime) + "ms").setColor(game::pingTime > kSlow ? Color{255, 0, 0} : Color{0, 255, 0});
    }
};
PAGE(Layer_minimap);
