// The boss maps on which the materials of consecration and its sister systems drop: their bosses, and the way in for tickets.
// "tab" counts the tabs that show.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/refine.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/maps/map_bosses.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/clock.h"

using namespace GameConfigManager;

namespace {

// The rows of kKinds are constants that last as long as the program, so kind_ and btn_tab_index_
// may hold plain pointers to them.
struct Kind {
    int type;                                      // in the tables, and the number of its tab
    const char *system, *activity;
    int request;
    const char *title, *titlePicture;
    // True for enchanting as well as for consecration, so both get the same help text and the free
    // first entry.
    bool isOfConsecration;                         // its help is theirs, and the black card pays the first entry
    bool showsFloors = true;
};
constexpr Kind kKinds[] = {
    {1, SystemId::kConsecration, "hd028", MapBosses::kConsecration, "开光秘境", "img_kg_map_title.png", true},
    {2, SystemId::kEnchanting, "hd029", MapBosses::kEnchant, "附魔秘境", "img_fm_map_title.png", true},
    {3, SystemId::kThreeSouls, "hd034", MapBosses::kDizang, "地藏秘境", "img_dz_map_title.png", false, false},
    {4, SystemId::kDemonForm, "hd035", MapBosses::kDemonForm, "入魔秘境", "img_rm_map_title.png", false},
};

}  // namespace

// Choosing a tab sets kind_, fills the two boss lists and asks the server about that kind. The
// reply arrives as S_2233, marks which bosses are up and brings the number of entries made, from
// which the price in cost_info_ follows. Until then cost_info_ is empty, and both entering and
// buying tickets do nothing with it. The bag event only redraws the count, while the day event
// asks the server again.
class Panel_kaiguang_map : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_kaiguang_map.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_kg_map_bg.jpg", true);
        showArtOver(widget.get("bg"), "imgbg/img_kg_rootbg.png");
        widget.get("panel_cost").get("txt_name").onClick([this] { try2showTips(); });
        widget.get("btn_enter").onClick([this] { enter(); });
        widget.get("btn_desc").onClick([this] {
            LayerManager::open("Panel_sys_desc",
                               {{"desc", kind_->isOfConsecration ? LangConst["kaiguangsys"] : LangConst["txt_sys_desc"]["sanhun"]}});
        });
        refreshOpenTime();
        return widget;
    }

    void onOpen(const Value& args) override {
        on(S_2233_ShengLingMapResp, [this](const Value& event) { handleReceive2233(event); });
        on(EVENT_BAG_CHANGE, [this] { refreshCostInfo(); });
        on(EVENT_DAY_UPDATE, [this] { MapBosses::ask(kind_->request); });      // its first entries are cheaper, or free
        std::vector<Node> buttons;
        for (const Kind& kind : kKinds) {
            Node button = widget.get("tab_" + std::to_string(kind.type));
            // setVisible gives back the node, so the tab is shown or hidden and tested in one
            // step. A hidden tab enters neither vector, which keeps equal positions in buttons and
            // btn_tab_index_ on the same kind.
            if (!button.setVisible(FunManager::isOpenById(kind.system)).visible()) continue;
            buttons.push_back(button);
            btn_tab_index_.push_back(&kind);
        }
        Layout::arrange(widget.get("lay_tab"));
        // With no system open there is no tab bar to build, and the panel shows the first kind.
        if (buttons.empty()) return refreshShow(kKinds[0]);
        int first = args["tab"].i();
        // The wanted tab is a place among the visible ones: with only kinds 2 and 3 open, tab 2
        // means kind 3. A number out of range falls back to the first tab, and so does any number
        // while enchanting is closed.
        if (first < 1 || first > std::ssize(buttons) || !FunManager::isOpenById(SystemId::kEnchanting)) first = 1;
        // Com_tab counts from 1 and the vector from 0, hence the minus one.
        tabs_ = Com_tab(buttons, [this](int tab) { refreshShow(*btn_tab_index_[static_cast<size_t>(tab) - 1]); }, {.defaultIndex = first});
    }

private:
    // Pairs compare by hour and then by minute, and the end is exclusive: 23:29 still counts as
    // running, 23:30 does not. On Mondays the start moves from 00:30 to 16:30, so 16:29 is too
    // early. This runs once, in init, and only colours the text; enter() asks ActiveManager
    // instead.
    void refreshOpenTime() const {
        constexpr int kHalfPast = 30, kLastHour = 23, kFirstHourOfMonday = 16;
        auto now = static_cast<int64_t>(net().getServerTimeSecond());
        Clock::Date date = Clock::localDate(now);
        int firstHour = AppUtil::getWeek(static_cast<double>(now)) == 1 ? kFirstHourOfMonday : 0;
        std::pair time{date.hour, date.minute};
        bool runs = time >= std::pair{firstHour, kHalfPast} && time < std::pair{kLastHour, kHalfPast};
        widget.get<Text>("txt_desc")
            .set(formatText("今日:%02d:%02d-%02d:%02d", {firstHour, kHalfPast, kLastHour, kHalfPast}))
            .setColor(metTint(runs));
    }

    // The price is unknown until the server has answered for this kind.
    void refreshShow(const Kind& kind) {
        // Comes first because initMonsterList reads kind_. The question to the server comes last,
        // since its reply is matched against the cells made here.
        kind_ = &kind;
        // Forgets the price of the former tab, so that nobody enters or buys tickets by it before
        // the new reply.
        cost_info_ = {};
        widget.get("panel_cost").setVisible(false);
        widget.get("txt_title_hk").setVisible(false);
        showArtOver(widget.get("img_title"), kind.titlePicture);
        // The written title stands in only when showArtOver has left the picture hidden.
        widget.child("txt_title").as<Text>().set(kind.title).setVisible(!widget.get("img_title").visible());
        initMonsterList();
        MapBosses::ask(kind.request);
    }

    void initMonsterList() {
        // Drops the cells of the former tab. Both floors then fill the same record, so a boss is
        // found by its id alone.
        id2index_ = Record{};
        Value first;
        for (int floor : {1, 2}) {
            const Value rows = MapBosses::onFloor(getGameKaiGuangMapByType(kind_->type), floor);
            // The first boss of the lowest floor that has any; its drops are shown until another
            // is clicked.
            if (!first) first = rows[1];
            Com_listView(widget.get("list_mon_" + std::to_string(floor)), rows, {.hideTailItem = true, .fadeIn = false},
                         [this](Node cell, const Value& row) { showBoss(cell, row); });
        }
        setRewardList(first);
    }

    void showBoss(Node cell, const Value& row) {
        MapBosses::showCell(cell, row["id"]);
        if (kind_->showsFloors) MapBosses::showFloor(cell, row["num"]);
        cell.onClick([this, row] { setRewardList(row); });
        id2index_.set(row["id"], cell);
    }

    void setRewardList(const Value& row) const {
        // Goes through the cells of both floors, so a choice on one floor also clears the mark on
        // the other.
        for (const auto& [id, cell] : id2index_.fields()) Node(cell).get("img_se").setVisible(cell == id2index_[row["id"]]);
        MapBosses::showDrops(widget.get("list"), row["rewardItem"]);
    }

    void handleReceive2233(const Value& event) {
        std::optional<MapBosses::Report> report = MapBosses::reportOf(event);
        if (!report) return;
        auto isHere = [this](const MapBosses::Report::Boss& boss) { return id2index_.has(boss.id); };
        // The ids tell which tab a reply belongs to. One without bosses can't be told apart and is
        // let through for its count.
        if (!report->bosses.empty() && std::ranges::none_of(report->bosses, isHere)) return;   // it is for the tab before
        for (const auto& [id, isUp] : report->bosses)
            if (Node cell{id2index_[id]}) MapBosses::showState(cell, isUp);
        // Free only when all four hold: no entry made yet, a kind of consecration, the free state
        // still 0, and the black card's buff present.
        bool isFree = report->count == 0 && kind_->isOfConsecration && playerValue(Const::attr_dabao_free_state) == 0 &&
                      BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_heika);
        cost_info_ = getGameKaiGuangMapEnterByTypeCount(kind_->type, report->count)["itemId"];
        widget.get("txt_title_hk").setVisible(isFree);
        // A free entry hides the price but keeps cost_info_, because enter() takes an empty one to
        // mean that no price is known.
        widget.get("panel_cost").setVisible(!isFree && cost_info_);
        refreshCostInfo();
    }

    int ticketsHeld() const { return net().getItemCountById({}, cost_info_[1]); }

    void refreshCostInfo() const {
        if (!cost_info_) return;
        Node cost = widget.get("panel_cost");
        cost.get<Text>("txt_name").set(ItemConst::getItemName(cost_info_[1]));
        cost.get<Text>("txt_count").set(formatText("%d/%d", {ticketsHeld(), cost_info_[2]})).setColor(metTint(holdsCost(cost_info_)));
    }

    void try2showTips() const {
        if (!cost_info_) return;
        // Needing 3 and holding 1 offers 2. With enough in the bag the difference is zero or less,
        // and the offer stays at 1.
        int missing = std::max(1, cost_info_[2].i() - ticketsHeld());
        offerToBuy(cost_info_[1], missing, {{"bType", 1}});
    }

    void enter() const {
        if (!ActiveManager::activeIsOpen(kind_->activity)) return net().showError("e_16001");
        if (!cost_info_) return;
        // The visible free title is the only record of a free entry, so changing when it shows
        // also changes who gets past this check.
        if (!holdsCost(cost_info_) && !widget.get("txt_title_hk").visible()) return net().showError("e_kaiguangcannotinto");
        net().enterMap(util::splitList(getGameActivityById(kind_->activity)["mapID"][1])[1]);
        close();
    }

    // Starts on the first row, so it is never null, even before a tab is chosen.
    const Kind* kind_ = kKinds;
    std::vector<const Kind*> btn_tab_index_;       // of the tabs that show
    Value id2index_ = Record{};                    // boss -> its cell
    Value cost_info_;                              // {item, count} of the next entry
    Com_tab tabs_;
};
PANEL(Panel_kaiguang_map);
