// The way into the three families of awakening floors: their bosses, drops and the price of the next entry.
#include <algorithm>
#include <optional>

#include "app/const/system_ids.h"
#include "app/manager/config/awakening.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/awakening/awakening.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_bosses.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

constexpr int kPersonal = 1, kPaid = 3;            // the types of floors, which are the tabs
constexpr char kFloorForAll[] = "m90011";          // it drops what the activation costs
constexpr char kNotAwakened[] = "请先激活觉醒系统";

// Stands in the order of the tabs, so tab 1 is found at index 0.
struct Family { const char *title, *help; };
constexpr Family kFamilies[]{
    {"title_jx_jxzc.png", "juexing_map_jxzc"}, {"title_jx_cszd.png", "juexing_map_cszd"}, {"title_jx_szx.png", "juexing_map_szx"}};

// In diamonds. The last price of the list holds for all further entries.
int personalPrice(const Value& mapId) {
    Value prices = util::splitList(getMapPublic(mapId)["checkMagicPars"], ",");
    Value next = prices[playerValue(Const::attr_juexing_gere_times) + 1];
    return (next ? next : prices[prices.size()]).i();
}

Value paidFloorPrice(int entries) {
    constexpr int kLastRow = 5;
    Value row = getJueXingCostCfgs(kPaid, entries);
    // Entry counts without a row of their own are charged by row 5.
    return row ? row : getJueXingCostCfgs(kPaid, kLastRow);
}

}  // namespace

// The chosen tab fills the list of floors, the chosen floor sets cur_item, and updateCostUI()
// turns these and the count of entries into the price line and can_enter, which enter() then goes
// by. The price of paid floors needs a count from the server, so it comes later than the rest.
class Panel_juexing_map : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_juexing_map.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_jx_map_bg.jpg", true);
        MyUtil::downAndLoadTexture(widget.get("img_rootbg"), "imgbg/img_kg_rootbg.png", true);
        return widget;
    }

    void onOpen(const Value& args) override {
        // The handlers are bound before the tabs are made, as choosing a tab may already ask the
        // server.
        on(S_2233_ShengLingMapResp, [this](const Value& event) { handleReceive2233(event); });
        on(EVENT_BAG_CHANGE, [this] { updateCostUI(); });
        // This attribute counts the personal entries and so moves the personal price.
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_juexing_gere_times}, [this] { updateCostUI(); }));
        // A new day can change the number of entries, so it is asked for again where the server
        // keeps it.
        on(EVENT_DAY_UPDATE, [this] { askForEntries(); });
        // A missing "tab" reads as 0 and is raised to 1; values above 3 are lowered to 3.
        Com_tab tabs(widget.get("lay_tab"), [this](int tab) { return refreshShow(tab); },
                     {.defaultIndex = std::clamp(args["tab"].i(), 1, kPaid)});
        // cur_index is still 0 if the wanted tab was refused for lack of awakening. The personal
        // tab is never refused, so the window does not stay empty.
        if (cur_index == 0) tabs.setSelected(kPersonal);
        widget.get("btn_enter").onClick([this] { enter(); });
    }

private:
    enum class Verdict { MayEnter, ItemsShort, DiamondsShort, Unknown };

    // Returns whether the tab may be shown. A refusal comes before anything is changed, so the
    // earlier tab's floors and price remain in force.
    bool refreshShow(int tab) {
        if (tab != kPersonal && !Awakening::isActive()) {
            net().showErrTxt(kNotAwakened);
            return false;
        }
        cur_index = tab;
        // The old count must go before the list is filled, since filling it already works out a
        // price. Until the report arrives, a paid floor's price is unknown.
        count.reset();
        initMonsterList();
        askForEntries();
        MyUtil::loadTextureToVirutalSize(widget.get("img_title"), kFamilies[tab - 1].title);
        MyUtil::bindHelp(widget.get("btn_help"), kFamilies[tab - 1].help);
        return true;
    }

    // For paid floors the answer arrives as S_2233_ShengLingMapResp and goes on to
    // handleReceive2233(). The other tabs have all they need at hand.
    void askForEntries() {
        if (cur_index == kPaid) MapBosses::ask(MapBosses::kAwakening);
        else updateCostUI();
    }

    // The floors ---------------------------------------------------------------------------------------------------

    void initMonsterList() {
        // The sort works in place, so it is done on a copy to leave the configured order alone.
        Value rows = getJueXingMapCfgs(cur_index).copy();
        rows.sort([](const Value& a, const Value& b) { return a["index"].i() < b["index"].i(); });
        // Filled before the list is made, because selecting the first row runs setRewardList(),
        // which goes through it.
        id2index = Record{};
        for (int index = 1; rows[index]; ++index) id2index.set(rows[index]["id"], index);
        floors_ = Com_listView(widget.get("list_mon"), rows, {.hideTailItem = true}, [this](Node cell, const Value& row) {
            setItemInfo(cell, row);
        });
        // The listener is added only after floors_ has been assigned: the first selection reaches
        // back into floors_ to move the mark.
        floors_.addSelectListener([this](Node, const Value& row) { setRewardList(row); }).setSelected(1).jumpToTop();
    }

    void setItemInfo(Node cell, const Value& row) const {
        MapBosses::showCell(cell, row["id"], true);
        MapBosses::showFloor(cell, row["icon"].str(), row["name"]);
        cell.get("txt_state").setVisible(cur_index == kPaid);
    }

    void setRewardList(const Value& row) {
        cur_item = row;
        // Goes over all rows, so the mark leaves the old floor as it appears on the new one.
        for (const auto& [boss, index] : id2index.fields())
            floors_.getItemAtIndex(index.i()).get("img_se").setVisible(row["id"] == boss.text());
        MapBosses::showDrops(widget.get("list_reward"), row["rewardItem"]);
        widget.get<Text>("txt_map").set(getMapInfo(row["mapId"])["name"]);
        widget.get<Text>("txt_boss").set(formatText("%s  %d级", {MapBosses::shortName(row["id"]), getMonster(row["id"])["lv"].i()}));
        MapBosses::showHead(widget.get("img_boss"), row["id"]);
        updateCostUI();
    }

    void handleReceive2233(const Value& event) {
        auto report = MapBosses::reportOf(event);
        if (!report) return;
        auto isHere = [this](const MapBosses::Report::Boss& boss) { return id2index.has(boss.id); };
        // A report that names bosses must have at least one from this list, or its count would be
        // taken for the wrong floors. A report without bosses passes, and its count is used.
        if (!report->bosses.empty() && std::ranges::none_of(report->bosses, isHere)) return;   // it is for another window or tab
        if (!count) LayerManager::cameUnderTheFinger();        // the price, for who has tapped before it showed
        count = report->count;
        // A report may also name bosses that are not in this list; these are passed over one by
        // one.
        for (const auto& boss : report->bosses) refreshMonsterStateById(boss.id, boss.isUp);
        updateCostUI();
    }

    void refreshMonsterStateById(const std::string& boss, bool isUp) const {
        if (Value index = id2index[boss]) MapBosses::showState(floors_.getItemAtIndex(index.i()), isUp);
    }

    // The entry ----------------------------------------------------------------------------------------------------

    void updateCostUI() {
        can_enter = cur_index == kPaid && !count ? Verdict::Unknown : Verdict::MayEnter;
        std::string line;
        int diamonds = cur_index == kPersonal ? personalPrice(cur_item["mapId"]) : 0;
        if (cur_index == kPaid && count) {
            Value price = paidFloorPrice(*count);
            diamonds = price["cost"].i();
            // The pair holds the item and the amount needed. An amount of 0 leaves only the
            // diamonds.
            if (Value items = price["itemId"]; items[2].i() > 0) {
                line = itemPart(items[1], items[2]);
                if (!holds(items[1], items[2])) can_enter = Verdict::ItemsShort;
            }
        }
        if (diamonds != 0) {
            line += CostLine::priceText({.amount = diamonds});
            if (!hasDiamonds(diamonds)) can_enter = Verdict::DiamondsShort;
        }
        widget.get<UIRichText>("txt_cost").setString("进入消耗：" + line).setVisible(!line.empty());
        // Free is said of personal floors alone; for a paid floor, 0 diamonds may just mean that
        // the count is not known yet.
        widget.get("txt_free").setVisible(cur_index == kPersonal && diamonds == 0);
    }

    static std::string itemPart(const Value& item, const Value& need) {
        std::string link = ItemConst::getItemRichName(item, ItemConst::ownJob, true, "#AE00FF");
        const char* color = metColor(holds(item, need));
        // Reads as held/needed, for example 3/5, in the colour for whether that is enough.
        return formatText("%s <font color='%s'>%d/%d</font> ", {link, color, net().getAllItemCountById({}, item), need});
    }

    // The checks go from the general to the particular: the system is open, the character is
    // awakened, the price can be paid. The first that fails gives its message and the window stays
    // open.
    void enter() {
        const Value map = cur_item["mapId"];
        if (!FunManager::isOpenById(SystemId::kAwakening)) {
            const Value opens = FunManager::getOpenByDataId(SystemId::kAwakening)["par"];         // day, level
            return net().showErrTxt(formatText("觉醒系统未开启（服务器%s天，角色等级%s级后开启）", {opens[1], opens[2]}));
        }
        // One floor is let through before the awakening, as its drops are needed for the
        // activation.
        if (map != kFloorForAll && !Awakening::isActive()) return net().showErrTxt(kNotAwakened);
        updateCostUI();                            // diamonds may have come meanwhile
        // Only asks for the count again; the player has to tap once more when the price has come.
        if (can_enter == Verdict::Unknown) return askForEntries();
        if (can_enter == Verdict::ItemsShort) return net().showErrTxt("消耗道具不足");
        if (can_enter == Verdict::DiamondsShort) return PromptManager::showHelp("recharge");
        if (cur_index == kPersonal) net().enterMap(map);
        else net().flyByTransfer(map);
        close();
    }

    int cur_index = 0;                             // the tab
    Value cur_item;                                // the selected row
    Value id2index;                                // boss -> its place in the list
    std::optional<int> count;                      // entries made into the paid floors, once the server has told
    // Written by updateCostUI() alone and read by enter(), which refreshes it first.
    Verdict can_enter = Verdict::Unknown;
    Com_listView floors_;
};
PANEL(Panel_juexing_map, .sampleCommand = Awakening::kSampleCommand);
