// The gifts for players who come through the game hall, and the card of its super VIPs.
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/events.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/commands.h"
#include "app/panels/game_hall/hall_gift_page.h"
#include "app/panels/game_hall/hall_window.h"
#include "app/ui/window.h"

// The empty wish means that the window's argument picks no tab, whatever it holds.
class Panel_kzdthd_base : public ListTabHost {
    std::vector<ListTab> listTabs() override { return hallTabs(ActiveManager::getKZDTHDActiveData(), "title/kzyxdtzstq.png"); }
    Wish wishOf(const Value&) const override { return {}; }
};
PANEL(Panel_kzdthd_base);

// The newcomer's gift, and that for being active.
class Panel_kzdthd_xslb : public HallGiftPage {
public:
    Panel_kzdthd_xslb() : HallGiftPage("UI_kzdthd_xslb.csb", kPrivileges) {}

private:
    // One layout serves two tabs, so the text on how to earn the gift is set at each draw from the
    // current type: type 1 is the newcomer's gift, and another type gets the text on being active.
    void draw() override {
        constexpr int kNewcomer = 1;
        widget.get<Text>("txt_how").set(type() == kNewcomer ? "从游戏大厅登录，即可领取新手礼包" : "在游戏大厅保持活跃，即可领取活跃礼包");
        showOnlyGift(GameConfigManager::getKZDTHDByType(type()));
    }
};
PAGE(Panel_kzdthd_xslb, .sample = [] { return ActiveManager::getKZDTHDActiveData(1); });

// A gift for each of six levels.
class Panel_kzdthd_czlb : public HallGiftPage {
public:
    Panel_kzdthd_czlb() : HallGiftPage("UI_kzdthd_czlb.csb", kPrivileges) {}

private:
    // The rows' order gives the positions by which statuses are looked up, while "lv" supplies the
    // words and, in claim(), names the gift to the server.
    void draw() override {
        Com_listView(widget.get("list"), GameConfigManager::getKZDTHDByType(type()), [this](Node cell, const Value& row, int position) {
            cell.get<Text>("txt_level").set(ActiveLangConst("kzdthd_txt_1", row["lv"]));
            showGift(cell, row, position);
        });
    }
};
PAGE(Panel_kzdthd_czlb, .sample = [] { return ActiveManager::getKZDTHDActiveData(3); });

// The argument is "web address^background".
class Panel_kzhd_cjvip : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_kzhd_cjvip.csb");
        std::string parts = args.str();
        size_t mark = parts.find('^');
        // Without a '^' the layout's own background stays. The check is needed because npos + 1
        // wraps to 0, which would take the whole argument for a picture.
        if (mark != std::string::npos) MyUtil::downAndLoadTexture(widget.get("bg"), parts.substr(mark + 1), true);
        // With "a^b" the address is "a"; without a mark, substr(0, npos) keeps the whole argument
        // as the address. An empty one leaves the button without effect.
        widget.get("btn_go").onClick([address = parts.substr(0, mark)] {
            if (!address.empty()) MyUtil::openUrlWeb(address);
        });
        widget.get<Text>("txt_headline").set(ActiveLangConst["kzcjvip_txt_1"]);
        widget.get<UIRichText>("txt_desc").setString(ActiveLangConst["kzcjvip_txt_2"]);
        // The account is read again at the tap, so what is copied is the account of that moment.
        widget.get<Text>("txt_account").set(PlatformManager::getAccount()).onClick([] { MyUtil::copyText(PlatformManager::getAccount()); });
        return widget;
    }
};
PANEL(Panel_kzhd_cjvip);
