// The open-server pages that claim nothing: each tells of an event elsewhere in the game, and most lead there.
#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/treasurehunt.h"
#include "app/myutil/colored.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/events/poster_page.h"
#include "app/ui/window.h"
#include "core/durations.h"

// The rewards of a battle for the realm, which is fought on the last evening of its row.
class RealmBattlePage : public PosterPage {
public:
    explicit RealmBattlePage(const char* layout) : PosterPage({.layout = layout, .rewards = "Panel_rewardlist"}) {}

private:
    std::string timeText() const override {
        double base = net().getSvrMergeTime() > 0 ? net().getSvrMergeTime() : net().getSvrOpenTime();
        double end = base + (row()["showTime"].num() - 1) * kDayMs + row()["endTime"].num() * kHourMs - kMinuteMs;
        return "开战时间：" + AppUtil::formatSeconds2Date(end / 1000, AppUtil::kDate) + "  20:15";
    }
};

class Panel_opensvr_xianyuking : public RealmBattlePage {
public:
    Panel_opensvr_xianyuking() : RealmBattlePage("UI_opensvr_xianyuking.csb") {}
};
PAGE(Panel_opensvr_xianyuking);

class Panel_opensvr_fightxianyu : public RealmBattlePage {
public:
    Panel_opensvr_fightxianyu() : RealmBattlePage("UI_opensvr_fightxianyu.csb") {}
};
PAGE(Panel_opensvr_fightxianyu);

class Panel_opensvr_hhlaixi : public PosterPage {
public:
    Panel_opensvr_hhlaixi() : PosterPage({.layout = "UI_opensvr_hhlaixi.csb", .rewards = "panel_drop", .button = "btn_goto"}) {}

private:
    void go() override { enterWildBeasts(); }
};
PAGE(Panel_opensvr_hhlaixi);

class Panel_opensvr_petlevelup : public PosterPage {
public:
    Panel_opensvr_petlevelup() : PosterPage({.layout = "UI_opensvr_petlevelup.csb", .button = "btn_gotopet"}) {}

private:
    void go() override { LayerManager::open("Panel_pet_base", {{"tab", 1}}); }
};
PAGE(Panel_opensvr_petlevelup);

class Panel_opensvr_qunma : public PosterPage {
public:
    Panel_opensvr_qunma() : PosterPage({.layout = "UI_opensvr_qunma.csb", .button = "btn_level"}) {}

private:
    void go() override { LayerManager::open("Panel_pet_base", {{"tab", 1}, {"is_max", true}}); }
};
PAGE(Panel_opensvr_qunma);

// The way to the hoard of gods and demons, for those who hold an entry.
class Panel_opensvr_shenmo : public PosterPage {
public:
    Panel_opensvr_shenmo() : PosterPage({.layout = "UI_opensvr_shenmo.csb", .button = "btn_goto"}) {}

private:
    static constexpr char kHoard[] = "hd019";

    void onSelected() override {
        entries_ = net().getPlayerValue(Const::attr_smbzCount).i();
        widget.get<Text>("txt_slogan").set(entries_).setColor(metTint(entries_ > 0));
    }

    void go() override {
        if (!ActiveManager::activeIsOpen(kHoard)) net().showError("e_16001");
        else if (entries_ < 1) net().showError("zhuanpan_1");
        else enterMapOf(kHoard);
    }

    int entries_ = 0;
};
PAGE(Panel_opensvr_shenmo, .daily = true);

// The prizes that this round of the treasure hunt holds for the whole server.
class Panel_opensvr_xfxunbao : public PosterPage {
public:
    Panel_opensvr_xfxunbao() : PosterPage({.layout = "UI_opensvr_xfxunbao.csb", .button = "btn_xunbao"}) {}

private:
    void build() override {
        PosterPage::build();
        if (prizesOfRound().empty()) net().showErrTxt("活动入口已关闭");
        showPool();
        on(EVENT_XUNBAO_TYPE, [this] { showPool(); });
    }

    static Value prizesOfRound() {
        const bool isSpecial = bool(GameConfigManager::getTreasureItem(net().xunBaoType)["configId"]);
        return isSpecial ? GameConfigManager::getServiceXunBao(net().xunBaoType, net().xunBaoRound) : List{};
    }

    // Where the prizes fill no even block, the first two stand above the others.
    void showPool() {
        const Value pool = prizesOfRound();
        constexpr int kOnTop = 2, kLongestLine = 5;
        int count = static_cast<int>(pool.size());
        int evenLine = 0;                          // the length of the lines, where all can be alike: 3 x 3, or two lines
        if (count == 9) evenLine = 3;
        if (count == 6 || count == 8 || count == 10) evenLine = count / 2;
        List top, others;
        for (int position = 1; position <= count; ++position) (!evenLine && position <= kOnTop ? top : others).push(pool[position]);
        showPrizeLines(widget.get("Panel_itemlist_top"), top, kOnTop);
        showPrizeLines(widget.get("Panel_itemlist"), others, evenLine ? evenLine : kLongestLine);
    }

    void go() override { LayerManager::open("Panel_xunbao_base"); }
};
PAGE(Panel_opensvr_xfxunbao);
