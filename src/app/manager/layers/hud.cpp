// The HUD as a whole: its parts, tip balls, spectator mode, and what greets the player after login.
#include "app/const/Const.h"
#include "app/control/MapControl.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/editions.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/layers/state.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"

namespace LayerManager {

namespace {

// showBottomUI opens these in this order, and showForSpectator goes through the same list, so a
// name added here is opened at login and also hidden from spectators unless it is excepted there.
constexpr const char* kHud[] = {
    "bottom_notice", "option_notice", "option_center_notice", "top_notice",   "minitask", "minitop", "minimap", "miniskill",
    "minicenter",    "miniself",      "minirocker",           "tips_message", "time_down"};

void showForSpectator(bool visible) {              // who watches keeps the map and the joystick
    // As a std::string the name is compared by its text; on the bare pointers != would compare
    // addresses.
    for (std::string part : kHud)
        if (part != "minimap" && part != "minirocker") setPanelVisible(part, visible);
}

void showWelcomUI() {
    if (game::isTempForbidden()) return;
    const std::string& channel = PlatformManager::getPlatformId();
    // The condition of ?: is the whole "or": on either of the two channels the reward flag
    // decides, on all others whether the task exists.
    bool due = channel == "vbr" || channel == "vbrios" ? net().mIsReceiveInitReward == 0 : bool(TaskControl::getTaskById("T20101001"));
    if (due) open("Panel_welcome");
}

void checkIsAddTipsButton() {
    if (!net().giftList.empty()) net().showGiftButton();
}

}  // namespace

namespace parts {

// init() calls this once the rows and layers exist, since open() needs both.
void showBottomUI() {
    for (const char* part : kHud) open(part);
    showWelcomUI();
    checkIsAddTipsButton();
}

}  // namespace parts

void addTipsButton(std::string_view name, std::string_view image, std::function<void(Node)> onClick, const std::string& guardPanel) {
    if (!guardPanel.empty() && isPanelOpened(guardPanel)) return;
    // Holds its own copy of onClick, because the click comes after this function has returned; an
    // empty one is skipped, as calling it would throw.
    auto call = [onClick](const Value& ball) {
        if (onClick) onClick(Node(ball));
    };
    net().dispatchEvent(EVENT_CEIL_NOTIFY,
                        {{"param", Record{{"name", name}, {"bType", Const::CEIL_ADD}, {"img", image}, {"clickCall", call}}}});
}

void removeBtnTipsByName(std::string_view name) {
    net().dispatchEvent(EVENT_CEIL_NOTIFY, {{"param", Record{{"name", name}, {"bType", Const::CEIL_DEL}}}});
}

// The parts are hidden, not closed, so leaveWatchWarModel only has to show them again.
void enterWatchWarModel() {
    showForSpectator(false);
    open("Layer_danmu");
    MapControl::offerExit();
}

void leaveWatchWarModel() {
    showForSpectator(true);
    close("Layer_danmu");
}

// With points left, level 250 opens Panel_fuli_base on tab 2 with the gifts as "pre", level 150
// without them. With no points, level 250 gets Panel_hd_sclb_base directly, level 150 nothing.
void showGuajiOrVipPanel() {
    constexpr int kOfferLevel = 200;
    if (MainRole::isDead() || net().isKuaFu() || isPanelOpened("Panel_fuli_base") || isPanelOpened("Panel_hd_sclb_base")) return;
    bool offer = net().getPlayerValue(Const::net_level).num() >= kOfferLevel;
    if (net().mGuajiPoint > 0) {
        Value args{{"tab", 2}};
        Value gifts{{"name", "Panel_hd_sclb_base"}};
        if (!game::isTempForbidden()) gifts.set("tab", 1);
        if (offer) args.set("pre", gifts);
        open("Panel_fuli_base", args);
    } else if (offer && !isPanelOpened("Panel_hangup_reward")) open("Panel_hd_sclb_base");
}

}  // namespace LayerManager
