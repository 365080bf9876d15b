// The welfare hall. {tab}, and {pre} for the window that follows it. Its pages ask the server once, when they are built.
#include <algorithm>

#include "app/editions.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/hosts/way_back.h"
#include "app/ui/window.h"

namespace {

// Hosts the seven welfare pages and decides which of their tabs appear. The values here are the
// places of the tabs in the constructor's list, so the two must keep the same order. Visibility
// follows the player's state, the edition and the channel, and on closing the window hands over to
// the one that it was opened from or for.
enum Tab { kSignIn = 1, kOffline, kRetrieval, kGiftCode, kNotice, kInvitation, kFeedback };

// On one platform the listed channels are shut out and the rest need level 300; elsewhere only
// listed channels are let in, at any level.
bool channelTakesFeedback() {
    constexpr int kLeastLevel = 300;
    constexpr std::string_view kNever[]{
        "nelk", "nelk1", "nelk2", "nelk3", "nelk4", "nelk5", "sarn", "sarn1", "sarn2", "sarn3", "sarn4", "sarn5"};
    constexpr std::string_view kAlways[]{"5062", "45062", "25062", "15062"};
    const std::string& channel = PlatformManager::getPlatformId();
    if (PlatformManager::getPlatform() == "morv") return std::ranges::count(kNever, channel) == 0 && net().mLevel >= kLeastLevel;
    return std::ranges::count(kAlways, channel) > 0;
}

}  // namespace

class Panel_fuli_base : public TabHost {
public:
    Panel_fuli_base()
        : TabHost("uilayout/UI_free_base.csb",
                  {{"btn_tab_1", "Panel_fuli_qiandao"},
                   {"btn_tab_2", "Panel_offline_reward"},
                   {"btn_tab_3", "Panel_fuli_zhaohui"},
                   {"btn_tab_4", "Panel_fuli_yaoqing"},
                   {"btn_tab_5", "Panel_fuli_gonggao"},
                   {"btn_tab_6", "Panel_fuli_invitation"},
                   {"btn_tab_7", "Panel_fuli_fankui"}},
                  {.holder = "layer_team"}) {}

    void onOpen(const Value& args) override {
        // Read before the host opens its tab, so that it is ready whenever the window closes.
        wayBack_ = WayBack(args);
        TabHost::onOpen(args);
        RedNodeManager::checkFuLi();
    }

    void onClose(bool byDispose) override {
        TabHost::onClose(byDispose);
        // Follows only after the host has closed its own pages.
        wayBack_.follow(byDispose);
    }

private:
    bool allows(int) override { return true; }

    bool hasCome(int tab) const override {
        switch (tab) {
            // The retrieval page sets this to 0 once no row is left to retrieve, and the tab then
            // no longer qualifies.
            case kRetrieval: return net().mZiyuanPoint == 1;
            // Shares the test of the notice tab below.
            case kGiftCode:
            case kNotice: return !game::isTempForbidden();
            case kInvitation: return !game::isTempForbidden() && !game::isVantor();
            case kFeedback: return channelTakesFeedback();
            default: return true;
        }
    }

    WayBack wayBack_;
};
PANEL(Panel_fuli_base);

RED_DOTS({"signPoint", "Panel_fuli_base", "btn_tab_1"},
         {"guajiPoint", "Panel_fuli_base", "btn_tab_2"},
         {"ziyuanPoint", "Panel_fuli_base", "btn_tab_3"},
         {"gonggaoPoint", "Panel_fuli_base", "btn_tab_5"});
