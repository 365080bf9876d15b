// The strip in the upper right corner: which map, where on it, how safe, how the line and the battery are, and the way out.
#include "app/MyLog.h"
#include "app/const/GlobalDef.h"
#include "app/control/MapControl.h"
#include "app/editions.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/current_map.h"
#include "app/panels/hud/map/offer_corner.h"
#include "app/panels/hud/shared/taps.h"
#include "app/session.h"
#include "app/ui/window.h"
#include "engine/textures.h"

using namespace Const;

namespace {

// Compares ids as text, which matches the order of their numbers only at equal length. Without the
// length test "m852010" would count as lying between "m85201" and "m85215".
bool isOnMaps(std::string_view first, std::string_view last) {
    const std::string& map = net().mCurMapId;
    return map.size() == first.size() && map >= first && map <= last;
}
bool onHolyArtefactMap() { return isOnMaps("m85201", "m85215"); }
bool onRebirthBossMap() { return isOnMaps("m91101", "m91105"); }
bool onMapLeftByTransfer() { return isOnMaps("m86001", "m86002"); }

// Looks for the first link that leads to the current map and asks the server for the transfer of
// the NPC at its entrance. Where no link leads here, nothing is sent.
void leaveByEntranceNpc() {
    for (const Value& link : GameConfigManager::getGameJieLingMap().items()) {
        if (link["toMapId"] != net().mCurMapId) continue;
        MainRole::stopMoveAndFight();
        Value transfer = GameConfigManager::getNpc(link["enterNpcId"])["transferId"];
        return net().sendPbMsg(C_157_Str2Msg, {{"strValue", transfer}, {"strValue2", net().mCurMapId}});
    }
}

// Watching is tested first, since a watcher leaves by a message of its own whatever the map is.
// The special maps come next, and the plain leaveMap is for the rest.
void leave() {
    if (net().isWatchWar()) net().sendPbMsg(C_453_NULL);
    else if (onHolyArtefactMap()) leaveByEntranceNpc();
    else if (onMapLeftByTransfer()) net().flyByTransfer(currentMap()["npcId"]);
    else net().leaveMap(net().mCurMapId);
}

void openMiniMap() {
    std::string picture = formatText("minimap/%s.jpg", {currentMap()["resId"]});
    if (Textures::exists(picture)) LayerManager::open("Panel_minimap");
    else trace("map", "there is no picture", picture);
}

}  // namespace

class Layer_minimap : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(WINDOWS_APP ? "uilayout/UI_main_minimap_win.csb" : "uilayout/UI_main_minimap.csb");
        exit_ = widget.find("btn_out");
        exit_.onClick([this] { askToLeave(); });
        widget.get("box_touch").onClick(openMiniMap);
        opensWithSound(widget.find("btn_set"), "Panel_set");
        opensWithSound(widget.find("btn_mail"), "Panel_mail");
        opensWithSound(widget.find("btn_rank"), "Panel_rank");
        offers_.init(widget);
        // The label's text is the only record of the area's state, so whoever asks for isInSafe
        // depends on updateAreaState. Until that has run, the answer rests on the text in the
        // layout.
        var.set("isInSafe", [area = widget.get<Text>("txt_area")] { return area.text() == kSafe; });
        // The event reports changes only, so an area that is known before this layer exists has to
        // be read once here.
        if (NetCC::getMap() && MainRole::curAreaId > 0) updateAreaState(NetCC::getMap()->getAreaPk(MainRole::curAreaId));

        on(EVENT_MAP_AREA_CHANGE, [this](const Value& event) { updateAreaState(bool(event["canpk"])); });
        on(EVENT_MAP_ENTER, [this](const Value& event) {
            handleMapEnter();
            // Entering the same map again keeps the open question. On another map it would name
            // the wrong place, so it is withdrawn, and the exchange clears the field so that this
            // happens once.
            if (event["lastMapId"] != net().mCurMapId) PromptManager::withdrawPrompt(std::exchange(leaveQuestion_, {}));
        });
        on(EVENT_SHOW_MAP_EXIT, [this] { exit_.setVisible(true); });
        on(EVENT_PHONE_STATUS_CHANGE, [this](const Value& event) {
            if (event["key"] == "onBattery") showBattery();
            else if (event["key"] == "onNetwork") showNetwork();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        handleMapEnter();
        widget.every(1, [this](double) { showPlaceAndPing(); });
        showNetwork();
        showBattery();
        if (net().gm > 0) bindGmShortcuts();
        TuijianManager::updateTuijianState();
    }

private:
    static constexpr char kSafe[] = "安全区", kDangerous[] = "危险区";

    // Runs on opening and on each map entry. Where isKuaFu holds, outside the rebirth boss maps,
    // the exit button is left alone, so what EVENT_SHOW_MAP_EXIT made visible stays so.
    void handleMapEnter() const {
        widget.get<Text>("txt_mapName").set(MapControl::getMapNameNoPre(currentMap()["name"].str()));
        showPlaceAndPing();
        if (onRebirthBossMap()) exit_.setVisible(true);
        else if (!net().isKuaFu()) exit_.setVisible(currentMap()["noCityhide"] == 1);
    }

    void askToLeave() {
        const Value name = currentMap()["name"] ? currentMap()["name"] : "此地图";
        // The text is kept because it is also what the prompt is withdrawn by. The callback is
        // leave itself, which picks the way out by the state at the time it runs, not by the state
        // when the question was asked.
        leaveQuestion_ = net().isWatchWar() ? "确定要退出观战？" : formatText("确定要退出%s吗？", {name});
        PromptManager::showPrompt(leaveQuestion_, leave);
    }

    void updateAreaState(bool canPk) const {
        widget.get<Text>("txt_area").set(canPk ? kDangerous : kSafe).setColor(canPk ? COLOR_RED : COLOR_GREEN);
    }

    void showPlaceAndPing() const {
        constexpr double kSlow = 100;              // ms
        // Without an avatar there are no coordinates to read, and the last position stays on show.
        if (MainRole::hasAvatar())
            widget.get<Text>("txt_position").set(formatText("(%s,%s)", {MainRole::getAttr(net_x), MainRole::getAttr(net_y)}));
        widget.get<Text>("txt_ms").set(numberText(game::pingTime) + "ms").setColor(game::pingTime > kSlow ? COLOR_RED : COLOR_GREEN);
    }

    void showNetwork() const {
        // In a window client the platform is not asked and the wifi sign is shown. Any network
        // type other than wifi gets the 4G sign.
        bool wifi = game::isWindow() || PlatformManager::getNetworkType() == NETWORK_WIFI;
        widget.get("img_wifi").setVisible(wifi);
        widget.get("img_4G").setVisible(!wifi);
    }

    void showBattery() const {
        constexpr int kFull = 100, kCharging = 2;
        // Where the platform gives no reading, the battery is drawn full and not charging.
        PlatformManager::Battery battery = PlatformManager::getBatteryQuantity().value_or(PlatformManager::Battery{kFull, 0});
        // The level becomes the bar's horizontal scale: 45 gives 0.45, and the clamp keeps a
        // reading of 120 at 1 and a negative one at 0.
        widget.get("dianchi_battery").setScale({static_cast<float>(std::clamp(battery.level, 0, kFull)) / kFull, 1});
        widget.get("img_chogndian").setVisible(battery.state == kCharging);
    }

    void bindGmShortcuts() {
        widget.get("txt_ms").onClick([] { LayerManager::open("Panel_gm"); });
        widget.get("img_wifi").onClick([] { LayerManager::open("Panel_skill_edit"); });
        widget.get("dianchi_battery").onClick([this] { showFrameStatistics(); });
    }

    void showFrameStatistics() const {
        Text line = widget.get<Text>("txt_frames");
        // The line stays visible once it is on, so this test keeps a second tap from adding
        // another draw callback and timer.
        if (line.visible()) return;
        // Shared by the draw callback, which counts up, and the timer, which reads and resets it;
        // both hold it, so it outlives this call.
        auto frames = std::make_shared<int>(0);
        MyUtil::addNodeAfterDrawCallBack(line, [frames] { ++*frames; });
        line.setVisible(true).every(1, [line, frames](double elapsed) {
            // Divides by the time that really passed: 90 frames in 1.5 s show as 60. The exchange
            // starts the next count at 0.
            line.set(formatText("%.0f帧/秒  %d节点", {std::exchange(*frames, 0) / elapsed, scene::nodeCount()}));
        });
    }

    Node exit_;
    Value leaveQuestion_;
    OfferCorner offers_;
};
PAGE(Layer_minimap);
