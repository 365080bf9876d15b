// The two catastrophe maps, one free and one for diamonds: their bosses, their drops and what was gained there today.
#include <algorithm>

#include "app/manager/TipsManager.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/costs.h"
#include "app/panels/holy_soul/server_level.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_bosses.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// Fills a panel with the bosses, drops and daily gain of two maps and offers a way into either.
// init sets the texts and buttons; onOpen registers its listeners before it asks for the bosses,
// so that the answer finds showReport in place. The caps in the texts and behind the bar come from
// dailyCap. The values of MapKind are one-based positions in the configured list of caps, so they
// must keep its order.
enum MapKind { kFree = 1, kDiamond = 2 };          // as the caps are listed

bool hasPrivilege() {
    constexpr int kActive = 2;
    return playerValue(Const::attr_zaibian_tequan) == kActive;
}

// The second number of the pair is the cap, doubled while the privilege is active: a pair ending
// in 300 gives 300 or 600.
int dailyCap(MapKind kind) {
    const Value pair = util::splitList(getGameRongYuZaiBianConstByKey("upLimit"))[int{kind}];
    return util::splitList(pair, ",")[2].i() * (hasPrivilege() ? 2 : 1);
}

}  // namespace

class Panel_rongyuzaibian_map : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_rongyuzaibian_map.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_zaibian_map.jpg", true);
        showServerLevel(widget.get<Text>("txt_svr_lv"), widget.get("txt_desc"), "ryzb");
        widget.get<UIRichText>("txt_free").setString(LangConst("txt_zaibian_free", dailyCap(kFree)));
        widget.get<UIRichText>("txt_diamond").setString(LangConst("txt_zaibian_diamond", dailyCap(kDiamond)));
        MyUtil::setGray(widget.get("btn_state"), !hasPrivilege());
        widget.get("btn_state").onClick([] { TipsManager::show("I5600049"); });
        widget.get("btn_free").onClick([this] {
            net().flyByFeiXie("m87001");
            close();
        });
        widget.get("btn_diamond").onClick([this] {
            net().enterMap("m87002");
            close();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_zaibian_get}, [this] { showGain(); }));
        // An event that yields no report leaves the list as it stands.
        on(S_2233_ShengLingMapResp, [this](const Value& event) {
            if (auto report = MapBosses::reportOf(event)) showReport(*report);
        });
        MapBosses::showDrops(widget.get("list_reward"), getGameRongYuZaiBianMapCfgs()[1]["rewardItem"]);
        MyUtil::setItemInfo(widget.get("item_bg"), {.id = getGameRongYuZaiBianConstByKey("loot")});
        showGain();
        MapBosses::ask(MapBosses::kCatastrophe);
    }

private:
    void showGain() const {
        const double gain = playerValue(Const::attr_zaibian_get);
        // The bar is measured against the diamond cap; the free cap appears in its own text alone.
        const double cap = dailyCap(kDiamond);
        // A cap of zero must not be divided by and gives an empty bar. A gain of 150 under a cap
        // of 200 gives 75, and a gain above the cap stops at 100 while the text still shows the
        // real figure.
        widget.get<ProgressBar>("bar_loading").setPercent(cap > 0 ? static_cast<float>(100 * std::clamp(gain / cap, 0.0, 1.0)) : 0);
        widget.get<Text>("txt_loading").set(formatText("%d/%d", {gain, cap}));
    }

    // An answer without a body says that all are up.
    void showReport(MapBosses::Report report) const {
        // Without a body the count keeps its former text, and each configured boss is added to
        // this function's own copy of the report.
        if (report.hasBody) widget.get<Text>("txt_boss_value").set(std::to_string(report.count) + "个");
        else
            for (const Value& row : getGameRongYuZaiBianMapCfgs().items()) report.bosses.push_back({row["id"].str(), true});
        List known;
        // Ids that have no monster entry are dropped, so no cell is made for them.
        for (const auto& [id, isUp] : report.bosses)
            if (getMonster(id)) known.push(Record{{"id", id}, {"isUp", isUp}});
        Com_listView(widget.get("list_mon"), known, {.hideTailItem = true}, [](Node cell, const Value& boss) {
            MapBosses::showHead(cell.get("icon"), boss["id"]);
            cell.get<Text>("txt_name").set(MapBosses::shortName(boss["id"]));
            MapBosses::showState(cell, bool(boss["isUp"]), "(%s)");
        });
    }
};
PANEL(Panel_rongyuzaibian_map);
