// The stone mine: its miners, and the bag into which they dig. Raw stones are gambled there, and all else is collected.
#include <algorithm>
#include <deque>

#include "app/manager/TipsManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/items.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/net/state/item_place.h"
#include "app/panels/element_gems/mine_secretary.h"
#include "app/ui/answers.h"
#include "app/ui/gear/mine_cells.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// The layout's node_1 to node_6, the table kDirections and the "/6" in the miners' title go with
// the number of miners.
constexpr int kMineBag = ItemConst::yuansuGemIndex, kMostMiners = 6;
constexpr char kGambling[] = "正在赌石中", kNothing[] = "空空如也";

// Decides between the two requests of the mine: what passes here is gambled, the rest is
// collected.
bool isRawStone(const Value& item) {
    constexpr int kType = 58, kKind = 5860;
    const Value row = getItemInfo(item["id"]);
    return row["type"] == kType && row["type2"] == kKind;
}

// The cells that are neither open nor still to come with miners.
int buyableCells() {
    const int withMiners = MineCells::ofMiners(kMostMiners) - MineCells::ofMiners(net().mGemMineNums);
    // With a maximum of 100, 40 cells open and 20 still to come with miners, 40 can be bought. The
    // max keeps the result from falling below 0.
    return std::max(0, getGameYuanSuMineConstByKey("cellCount_Max").i() - MineCells::open() - withMiners);
}

std::string recruitQuestion(const Value& miner) {
    auto price = [](bool held, const Value& amount, const char* currency) {
        return formatText("<font color='%s'>%d%s</font>", {metColor(held), amount, currency});
    };
    const Value money = miner["coseMoney"];
    const Value diamonds = miner["coseGold"];
    std::string text = "是否花费";
    // A currency without an amount is left out, and the joining word appears only when both are
    // asked for. Each price is coloured by whether the player holds that much.
    if (money) text += price(hasMoney(money), money, "元宝");
    if (money && diamonds) text += "和";
    if (diamonds) text += price(hasDiamonds(diamonds), diamonds, "钻石");
    return text + formatText("招募矿工<br/>赠送<font color='#00FF00'>%d个</font>背包格子", {miner["cellNum"]});
}

}  // namespace

// The mine and the secretary are two layers of one layout, of which one shows at a time. Drawing
// reads the client's state in net(), so the events in onOpen and the answers to requests need only
// call the drawing methods. Gambling all stones runs over time from the queue toGamble_, and
// actions that would disturb it are refused until it is empty.
class Panel_yuansu_mine : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuansu_caikuang.csb");
        mine_ = widget.get("lay_mine");
        secretary_ = widget.get("lay_sms");
        MyUtil::downAndLoadTexture(mine_.get("left_bg"), "imgbg/bg_ys_bswk.jpg", true);
        MyUtil::bindHelp(mine_.get("btn_desc"), "ys_mine");
        mine_.get("btn_mishu").onClick([this] { showSecretary(true); });
        mine_.get("btn_zhaomu").onClick([this] { recruit(); });
        mine_.get("btn_get").onClick([this] { collectAll(); });
        mine_.get("btn_dushi").onClick([this] { gambleAll(); });
        mine_.get("btn_add").onClick([] {
            // Worked out at the click and not when the button is set up, as miners and purchases
            // change the number.
            if (buyableCells() > 0) LayerManager::open("Panel_gem_kuozhan", {{"max_num", buyableCells()}});
            else MyUtil::showTxtTips("已扩展到上限");
        });
        secretary_.get("btn_back").onClick([this] { showSecretary(false); });
        secretary_.get("btn_active").onClick([this] { activateSecretary(); });

        const ListOptions cells{.itemModel = Com_item::create().setSide(72), .spaceX = 9, .spaceY = 9, .delayRender = true, .fadeIn = false};
        grid_ = Com_listView(mine_.get("list_item"), List{}, cells, [this](Com_item cell, const Value&, int index) {
            showCell(cell, index);
        });
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_BAG_CHANGE, [this] { showGrid(); });
        on(EVENT_YUANSU_GEM_MINE_COUNT, [this] { showMine(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_yuansu_gem_bag}, [this] { showGrid(); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_yuansu_gem_mishu}, [this] { showSecretaryState(); }));
        MineSecretary::describe(secretary_);
        showSecretaryState();
        // Only the text of the remaining time changes from second to second, so the rest is left
        // alone.
        widget.every(1, [this](double) { showRemainingTime(); });
        // Sent only while the state is still 0, so opening the window again later does not repeat
        // it.
        if (net().mGemActiveState == 0) net().sendPbMsg(C_3228_NULL, {});
        showMine();
    }

private:
    // What shows ---------------------------------------------------------------------------------------------------

    void showSecretary(bool shows) const {
        secretary_.setVisible(shows);
        mine_.setVisible(!shows);
    }

    void showSecretaryState() const {
        MineSecretary::showState(secretary_);
        showRemainingTime();
    }

    void showRemainingTime() const { mine_.get<UIRichText>("txt_time").setString(MineSecretary::remainingTime()); }

    void showMine() {
        showMiners();
        showGrid();
    }

    void showMiners() {
        constexpr int kCloth = 140005, kDirections[kMostMiners] = {1, 0, 8, 0, 0, 0};
        // Miners that are already drawn are left as they are: with 2 drawn and 3 hired, only
        // node_3 is filled. The min keeps the index within kDirections and the six nodes.
        for (; minersDrawn_ < std::min(net().mGemMineNums, kMostMiners); ++minersDrawn_) {
            const Node place = mine_.get(formatText("node_%d", {minersDrawn_ + 1}));
            place.removeChildren();
            MyUtil::showBinCloth(place, kCloth, {.offX = -30, .dir = kDirections[minersDrawn_], .state = Const::STATE_ATTACK});
        }
        // Without a hired miner the speed and the title are those of one miner, so row 1 is read
        // and not row 0.
        const int miners = std::max(1, net().mGemMineNums);
        mine_.get<UIRichText>("txt_speed")
            .setString(formatText(
                "采矿速度:<font color='#00FF00'>%d秒</font>开采一个原石原矿，<font color='#ff42f8'>招募矿工加速开采</font>，额外赠送格子",
                {getGameYuanSuMineZhaoMuByCount(miners)["cdTime"]}));
        mine_.get<Text>("title_mine_value").set(formatText("%d/6人", {miners}));
        mine_.get("btn_zhaomu").setVisible(miners < kMostMiners);
    }

    void showGrid() const {
        // Cells that can be bought follow the open ones: with 40 open and 20 to buy there are 60,
        // of which 41 to 60 show a lock. Cells that come with miners are left out.
        grid_.setData(MineCells::open() + buyableCells());
        mine_.get<Text>("txt_count").set(formatText("(%d/%d)", {net().getBagItemNumByType(kMineBag), MineCells::open()}));
        mine_.get("btn_add").setVisible(buyableCells() > 0);
    }

    void showCell(Com_item cell, int number) {
        const bool isLocked = number > MineCells::open();
        // Cells count from 1 and the slots of the bag from 0, so cell 1 shows slot 0.
        cell.set({.itemInfo = net().getItemInfo(kMineBag, number - 1), .clickCall = [this, number] { tapCell(number); }}).setClock(isLocked);
        // A locked cell gets an empty handler, so that one set by an earlier drawing does not stay
        // on it.
        if (isLocked) cell.setDoubleClickFunc({});
        else cell.setDoubleClickFunc([this, number] { use(net().getItemInfo(kMineBag, number - 1)); });
    }

    // The bag --------------------------------------------------------------------------------------------------------

    void tapCell(int number) {
        // A locked cell stands for all cells up to it, so a tap offers to buy the whole stretch.
        if (number > MineCells::open()) return buyCellsUpTo(number);
        const Value item = net().getItemInfo(kMineBag, number - 1);
        if (!item) return;
        TipsManager::show(item["id"], item,
                          List{TipsManager::tipButton(isRawStone(item) ? "赌石" : "收取", whileOpen([this, item] { use(item); }))});
    }

    // Raw stones are gambled and other items are collected, one at a time. While the queue runs, a
    // single gamble is refused, but collecting is still possible, because the queue finds its
    // stones by their own ids and not by their slots.
    void use(const Value& item) {
        if (!item) return;
        Record request = itemPlace(item);
        if (!isRawStone(item)) {
            // With 0 this one item is collected; collectAll sends 1 to take the whole bag.
            request.set("intValue3", 0);
            changeBag(C_3222_Int3StrMsg, request);
        } else if (isGambling()) {
            MyUtil::showTxtTips(kGambling);
        } else {
            changeBag(C_3221_Int2StrMsg, request);
        }
    }

    void changeBag(int request, const Value& body) {
        net().sendPacketCallBack(request, body, whileOpen([this](const Value&, int result) {
            if (result == 0) showGrid();
        }));
    }

    // The queue is its own flag, so a stone must stay in it until its turn is over.
    bool isGambling() const { return !toGamble_.empty(); }

    void gambleAll() {
        if (isGambling()) return MyUtil::showTxtTips(kGambling);
        for (const auto& [slot, item] : net().getBagItemInfo(kMineBag).fields())
            if (isRawStone(item)) toGamble_.push_back(item["realId"].str());
        if (isGambling()) gambleNext();
        else MyUtil::showTxtTips(kNothing);
    }

    void gambleNext() {
        constexpr double kPause = 0.2;
        // Needs a queue that is not empty, which both callers check. The pause comes before the
        // first stone too, so five stones take about one second.
        widget.after(kPause, [this] {
            // The bag may have been sorted since, as after each collecting.
            if (const Value stone = net().getItemByRealId(kMineBag, toGamble_.front()))
                net().sendPbMsg(C_3221_Int2StrMsg, itemPlace(stone));
            // Done even when the stone was no longer in the bag; otherwise the queue would stay at
            // that entry for ever and block the other actions.
            toGamble_.pop_front();
            if (isGambling()) gambleNext();
        });
    }

    void collectAll() {
        // Both checks come before anything is sent: an empty bag has nothing to collect, and
        // collecting everything would take away stones that are still queued.
        if (net().getBagItemNumByType(kMineBag) == 0) return MyUtil::showTxtTips(kNothing);
        if (isGambling()) return MyUtil::showTxtTips(kGambling);
        changeBag(C_3222_Int3StrMsg, {{"intValue", kMineBag}, {"intValue2", 0}, {"intValue3", 1}});
        // Follows at once, without waiting for the answer to the collecting.
        net().sendPbMsg(C_318_Int2IdMsg, {{"intValue", kMineBag}});
    }

    // What costs. Each purchase makes the next one dearer, so no price is named while an answer is awaited -------------

    void recruit() {
        if (isAsking()) return;
        const int miners = net().mGemMineNums;
        // The table has one row for each number of miners, so a missing row for one more means
        // that the limit is reached.
        const Value next = getGameYuanSuMineZhaoMuByCount(miners + 1);
        if (!next) return MyUtil::showTxtTips("可招募数量已达上限");
        PromptManager::showPrompt(recruitQuestion(next), whileOpen([this, miners] {
            // The price in the question was that for the number of miners at the time. If the
            // number has changed before the player agrees, nothing is sent, as the next miner
            // costs something else.
            if (miners != net().mGemMineNums) return;
            ask(C_3220_NULL, {},
                {.store = [](const Value& answer) { net().setYuanSuGemMineNums(answer["intValue"]); }, .draw = [this] { showMine(); }});
        }));
    }

    void buyCellsUpTo(int last) {
        if (isAsking()) return;
        const int open = MineCells::open();
        // Tapping cell 45 with 40 cells open asks for 5.
        const int count = last - open;
        PromptManager::showPrompt(MineCells::priceText(count) + formatText("将背包扩展到%d格", {last}), whileOpen([this, open, count] {
            // The question named a price for this many open cells, so it lapses if the number has
            // changed. Nothing is stored from the answer, as the grid reads the open cells from
            // MineCells.
            if (open == MineCells::open())
                ask(C_309_ItemExpand, MineCells::request(count), {.store = [] {}, .draw = [this] { showGrid(); }});
        }));
    }

    void activateSecretary() {
        auto store = [] {
            // The hiring is recorded before the red dots are checked, so that they are worked out
            // from the new state.
            net().hireGemAssistant();
            RedNodeManager::checkYuanSuGemAllState();
        };
        ask(C_3223_IdMsg, {{"strValue", "1"}}, {.store = store, .draw = [this] { showSecretaryState(); }});
    }

    Node mine_, secretary_;
    Com_listView grid_;
    // How many nodes hold a miner already. It only grows, and showMiners goes on from here.
    int minersDrawn_ = 0;
    std::deque<std::string> toGamble_;             // the stones that gambling all has still to send
};
PANEL(Panel_yuansu_mine);
RED_DOTS({"ysgemMishu", "Panel_yuansu_mine", "btn_mishu"});
