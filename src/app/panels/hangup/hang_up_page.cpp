/*
 * Sets up the buttons that both hosting pages share and takes a start through its checks. The map
 * must allow hosting; then the recycling switches, the star card and an earlier visit to the
 * settings decide whether hosting starts at once or a prompt comes first. A page calls load in its
 * init, before it touches its own widgets.
 */
#include "app/panels/hangup/hang_up_page.h"

#include "app/UserConfig.h"
#include "app/const/privileges.h"
#include "app/control/AIManager.h"
#include "app/manager/config/maps.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/window.h"

constexpr int kFirstSettings = 1, kPickUpSettings = 2;

static bool mayRecycle() { return net().checkVipLevel(Privilege::kByCard, Privilege::kStarCard); }

bool HangUpPage::allowsHosting(const Value& mapId) { return GameConfigManager::getMapInfo(mapId)["canAutoHangup"] == 1; }

void HangUpPage::load(std::string_view layout) {
    widget = LayerManager::LoadWidget(layout);
    MyUtil::downAndLoadTexture(widget.get("img_bg_0"), "imgbg/bg_hangup_top.jpg", true);
    widget.get("btn_desc").onClick([] { LayerManager::open("Panel_sys_desc", {{"desc", LangConst("txt_hangup")}}); });
    widget.get("btn_set").onClick([this] { openSettings(kFirstSettings); });
    // The grey is set once at loading, while the click checks the card again, so a card bought
    // meanwhile works without reopening.
    MyUtil::setGray(widget.get("btn_autorecyle"), !mayRecycle());
    widget.get("btn_autorecyle").onClick([] {
        if (mayRecycle()) LayerManager::open("Panel_bag_recycle");
        else net().showErrTxt(LangConst("vip_err_txt"));
    });
}

void HangUpPage::clickStartHangup(const Value& mapId) {
    if (!allowsHosting(mapId)) return net().showErrTxt("当前地图不允许托管挂机");
    // The map is captured by value, since a prompt may call this long after clickStartHangup has
    // returned.
    auto start = whileOpen([this, mapId] {
        close();
        AIManager::startHangUp(mapId);
    });
    bool recycles = UserConfig::getConf("IsRecycleMonster").i() > 0 || UserConfig::getConf("IsRecycle").i() > 0;
    // A visit to the settings spares only a player without the star card the question; one with
    // the card is asked until a recycling switch is on.
    if (recycles || (hasSet && !mayRecycle())) return start();

    const Record buttons{{"okTitle", "开始托管"}, {"cancelTitle", "前往设置"}, {"buttonNum", 3}};
    if (mayRecycle())
        PromptManager::showPrompt("当前未设置自动回收，是否前往设置？", start, [] { LayerManager::open("Panel_bag_recycle"); }, buttons);
    else
        PromptManager::showPrompt("您尚未开启自动回收功能，是否需要设置拾取筛选？", start,
                                  whileOpen([this] { openSettings(kPickUpSettings); }), buttons);
}

void HangUpPage::openSettings(int tab) {
    hasSet = true;
    LayerManager::open("Panel_set", {{"tab", tab}});
}
