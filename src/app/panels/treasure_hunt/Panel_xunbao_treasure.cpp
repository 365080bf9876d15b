// The hunt itself, for the main hunt and an event's: drawing, what was drawn, the extra box, luck, and the maps that draws open.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/treasurehunt.h"
#include "app/manager/guide/hints.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/myutil/flights.h"
#include "app/panels/treasure_hunt/hunt.h"
#include "app/panels/treasure_hunt/offer_banner.h"
#include "app/panels/treasure_hunt/prize_pool.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/Com_TableView.h"
#include "app/util.h"

namespace {

struct DrawButton {
    int size;
    std::string button, cost;                      // in the result, with "_0"
};
// One table serves the page and the result pop-up, where "btn_10" is "btn_10_0" and "txt_02" is
// "txt_02_0". A new size needs nodes under both names.
const DrawButton kDraws[] = {{1, "btn_1", "txt_01"}, {10, "btn_10", "txt_02"}, {50, "btn_50", "txt_03"}};

struct DropMap {
    const char *threshold, *progress, *button;
    int draws;                                     // a week, unless "treasureNum" says otherwise
};
constexpr DropMap kDropMaps[] = {{"txt", "txt_3bei", "btn_go3", 50}, {"txt_0", "txt_4bei", "btn_go4", 200}};

constexpr char kDropMapsNpc[] = "N1010142";
constexpr int kTalismanPrice = 200, kMoneyWithTalisman = 10000;
constexpr int kFullLuck = 100;
constexpr int kRecordsTab = 1;

// Both item ids pay for draws, so their sum is what draw() and the tints compare with the size.
int talismans() {
    int plain = net().getItemCountById(ItemConst::packgeIndex, "I2204001");
    int limited = net().getItemCountById(ItemConst::packgeIndex, "I2204000001");
    return plain + limited;
}

bool isAlertSilenced() { return PromptManager::checkNoPromptByType(Const::XUNBAO_ATERT); }
// Caps at 100 and gives 0 for a whole of 0, so it never divides by it: 30 of 40 gives 75, 50 of 40
// gives 100.
float percentOf(double part, double whole) { return whole > 0 ? static_cast<float>(100 * std::min(part / whole, 1.0)) : 0; }

// The state is set before the two checks run, so that they can't work from the old one.
void storeBoxState(int state) {
    net().setXBState(state);
    RedNodeManager::checkXBBoxState();
    GuideManager::checkStrongXunBao();
}

}  // namespace

// onOpen picks the hunt's type and asks for its record. That answer, the listened-for lottery
// messages and the answers to draws all go through applyRecord, which updates luck, lists, result,
// box and counters. The flag initialised_ marks the first record after each opening, which
// replaces the lists and shows the prize pool; later ones only add to them.
class Panel_xunbao_treasure : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xunbao_xb.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_xunbao01.jpg", true);
        pool_ = PrizePool(widget);
        autoBuy_ = widget.get<CheckBox>("check_auto").setSelected(isAlertSilenced());
        mine_ = Com_TableView(widget.get("ListView_1"), List{}, {}, Hunt::showRecord);
        all_ = Com_TableView(widget.get("ListView_2"), List{}, {}, Hunt::showRecord);
        sideTabs_ = Com_tab(widget.get("lay_tab"), [this](int tab) {
            widget.get("lay_jilu").setVisible(tab == kRecordsTab);
            widget.get("lay_map").setVisible(tab != kRecordsTab);
        });
        bindButtons();
        listen();
        showCounters();
        showTalismanOffers(widget.get("panel_active"));
        showWhatTheDayGives();
        return widget;
    }

    void onOpen(const Value& args) override {
        const int type = args["event"] ? net().xunBaoType1 : net().xunBaoType;
        // std::exchange stores the new type and returns the old one, so the comparison is between
        // the hunt shown before and the one wanted now.
        if (std::exchange(type_, type) != type) result_.parent().remove();     // its buttons would draw from another hunt
        // Has to be reset before the request, so that the answer starts the lists afresh and shows
        // the pool for the new type.
        initialised_ = false;
        net().sendPacketCallBack(C_1700_NULL, {}, whileShown([this](const Value& record, int result) {
            if (result == 0) applyRecord(record);
        }));
    }

    void onClose(bool) override { result_.parent().remove(); }
    Value subject() const override { return type_; }

private:
    void bindButtons() {
        for (const DrawButton& each : kDraws) widget.get(each.button).onClick([this, size = each.size] { draw(size); });
        MyUtil::bindHelp(widget.get("btn_wenhao"), "xunbao_gailv");
        MyUtil::bindHelp(widget.get("panel_xingyundu"), "xunbaoxingyundu");
        widget.get("btn_ewai").onClick([this] { claimBox(); });
        widget.get("img_tips").onClick([this] { showBoxTiers(); });
        for (const DropMap& map : kDropMaps)
            widget.get(map.button).onClick([this] {
                // Both map buttons lead to the same NPC, and the page closes to clear the view for
                // the journey.
                net().fly2Npc(kDropMapsNpc);
                close();
            });
    }

    void listen() {
        on(S_1700_LotteryPanelResp, ifGranted([this](const Value& record) { applyRecord(record); }));
        on(S_1701_LotteryPanelResp, ifGranted([this](const Value& record) { applyRecord(record); }));
        on(S_1703_Int3IdMsg, ifGranted([this](const Value& box) { takeBox(box); }));
        // The luck comes as two numbers, a value and a count of draws, which updateXinYunDuUI
        // joins into one.
        on(S_3036_Int2IdMsg, ifGranted([this](const Value& luck) { updateXinYunDuUI(luck["intValue"].i(), luck["intValue2"].i()); }));
        on(EVENT_DAY_UPDATE, [this] { showWhatTheDayGives(); });
        on(EVENT_XUNBAO_COUNT_CHANGE, [this] { pool_.showServerCount(); });
        on(EVENT_XUNBAO_ITEMCOUNT_CHANGE, [this] { pool_.showStock(); });
        on(EVENT_ATTRIBUTE_CHANGE, [this] { showCounters(); });
        on(EVENT_ITEM_CHANGE, [this] { showCounters(); });
    }

    void showWhatTheDayGives() {
        widget.get("txt_saved").setVisible(ActiveManager::isInsideHours(GameConfigManager::getOpenSvrActive("kf_xbbzxb")));
        Layout::arrange(widget.get("lay_buy"));
        // init calls this before onOpen has set type_, so the pool waits for the first record, and
        // from then on follows each new day.
        if (initialised_) pool_.show(type_);
    }

    // What the server tells ----------------------------------------------------------------------------------------------

    void applyRecord(const Value& record) {
        updateXinYunDuUI(record["xingyunCount"].i(), record["lotteryCount"].i());
        net().dispatchEvent(EVENT_JINRITUIJIAN_XUNBAO_CHANGE);
        // Has to come before initialised_ is set below: addRecords reads the flag to choose
        // between replacing the lists and adding to them.
        addRecords(record["chrList"]);
        if (!record["list"].empty()) showResult(record["list"]);
        // Sets the flag and tests its old value in one step, so the pool and the countdown start
        // once for each opening.
        if (!std::exchange(initialised_, true)) {
            pool_.show(type_);
            // The time arrives in milliseconds: 90500 becomes 90.5, and the countdown starts at 90
            // seconds.
            showTimeLeft(record["time"].num() / 1000);
        }
        showBox(record["xunbaoStatus"].i(), record["count"].i(), record["counter"].i());
        widget.get<Text>("txt_ewaixishu").set(formatText("%d次", {record["index"].i()}));
        showCounters();
    }

    void addRecords(const Value& records) const {
        const Value all = initialised_ ? all_.getData() : List{};
        const Value mine = initialised_ ? mine_.getData() : List{};
        // Own draws are recognised by name, not by an id. Both sides go through getRealName, so
        // that they are compared in the same form.
        const std::string ownName = net().getRealName(MainRole::getAttr(Const::net_name));
        for (const Value& record : records.items()) {
            // Each record goes in at the top, so the last one in the message ends up first in the
            // list.
            all.insert(1, record);
            if (net().getRealName(record["strValue"]) == ownName) mine.insert(1, record);
        }
        all_.setData(all);
        mine_.setData(mine);
    }

    void showTimeLeft(double seconds) const {
        Node label = widget.get("txt_2").setVisible(seconds > 0);
        Layout::arrange(widget.get("lay_luck"));
        // At zero or below there is nothing to count, but the label had to be hidden and the row
        // arranged first.
        if (seconds <= 0) return;
        auto write = [](double left) { return LangConst("recyledesc0") + AppUtil::formatTimer(left, AppUtil::kHoursInWords); };
        MyUtil::showCountDown(label, std::floor(seconds), write);
    }

    void updateXinYunDuUI(int value, int draws) const {  // always that of the main hunt
        const int type = net().xunBaoType;
        // The configuration adds an amount for the draws made. The text shows the whole sum, while
        // the bar stops at full: 120 reads 120 and fills 100 percent.
        const int luck = value + GameConfigManager::getXunBaoXyd(type, draws);
        widget.get("panel_xingyundu").setVisible(GameConfigManager::isShowXunBaoXyd(type));
        widget.get<Text>("txt_lb").set(LangConst("pc_xunbao13", luck));
        widget.get<ProgressBar>("lay_jindutiao").setPercent(percentOf(luck, kFullLuck));
        Layout::arrange(widget.get("lay_luck"));
    }

    void showCounters() const {
        Hunt::showPurse(widget);
        widget.get<Text>("txt_talismans").set(Value(talismans()));
        for (const DrawButton& each : kDraws) {
            widget.get(each.cost).setColor(metTint(talismans() >= each.size));
            // Found with find, as the result pop-up may not be open when the counters change.
            result_.find(each.cost + "_0").setColor(metTint(talismans() >= each.size));
        }
        std::vector<std::string> thresholds = util::split(GameConfigManager::getGlobalPars("treasureNum").str(), ";");
        // Gives each map a string, however few the setting holds, so the index below can't run
        // past the end. With "60" alone the first map needs 60 draws and the second keeps its own
        // 200.
        thresholds.resize(std::size(kDropMaps));
        const double thisWeek = playerValue(Const::attr_LotteryWeekCount);
        for (size_t i = 0; const DropMap& map : kDropMaps) {
            double needed = numberOf(thresholds[i++], map.draws);
            widget.get<Text>(map.threshold).set(LangConst("pc_xunbao9", needed));
            widget.get<Text>(map.progress).set(formatText("(%d/%d)", {thisWeek, needed})).setColor(metTint(thisWeek >= needed));
        }
    }

    // Drawing ------------------------------------------------------------------------------------------------------------

    void draw(int size) {
        // Enough talismans need no question; neither does a ticked box or an alert that was
        // silenced. Otherwise the purchase is put to the player first.
        if (talismans() >= size || autoBuy_.selected() || isAlertSilenced()) return sendDraw(size, autoBuy_.selected());
        auto buyAndDraw = [this, size] {
            sendDraw(size, true);
            // The prompt has its own check box for silencing it; the one on the page is brought
            // into line with what the player chose there.
            autoBuy_.setSelected(isAlertSilenced());
        };
        // The sums grow with the size: 10 draws quote 10 * 200 = 2000 and 10 * 10000 = 100000.
        PromptManager::showPrompt(LangConst("xunbao_desc1", size * kTalismanPrice, size * kMoneyWithTalisman), whileShown(buyAndDraw), {},
                                  {{"check", Const::XUNBAO_ATERT}});
    }

    void sendDraw(int size, bool mayBuy) {
        // Captures the size but not the page, so the count of draws and the box's state can be
        // stored without touching any widget.
        auto storeAnswer = [size](const Value& record) {
            net().addDraws(size);
            storeBoxState(record["xunbaoStatus"].i());
        };
        // "intValue2" is inverted: 0 allows buying what is missing, 1 forbids it.
        ask(C_1701_Int3IdMsg, {{"intValue", size}, {"intValue2", mayBuy ? 0 : 1}, {"intValue3", type_}},
            {.store = storeAnswer, .draw = [this](const Value& record) { applyRecord(record); }});
    }

    void showResult(const Value& prizes) {
        // The pop-up is built once and refilled by further draws from its own buttons. It is
        // removed through its parent, the layer named just below, so that the layer doesn't stay
        // behind.
        if (!result_) {
            result_ = popUp(widget, "UI_xunbao_result.csb").setName("panel_result");
            result_.parent().setName("panel_touch");
            for (const DrawButton& each : kDraws) result_.find(each.button + "_0").onClick([this, size = each.size] { draw(size); });
        }
        Com_listView list(result_.get("ListView_3"), prizes, [](Node cell, const Value& id) {
            MyUtil::setItemInfo(cell, {.id = id}).setIsBetter(net().isBatterthanWear(id, true));
        });
        list.addScrollEndListener([arrow = result_.get("Image_xiala")](bool atEnd) { arrow.setVisible(!atEnd); }).jumpToTop();
        // Brings the records forward, where this draw has just been added.
        sideTabs_.setSelected(kRecordsTab);
        // A position among the tabs on show, as the window's getTabBtn expects: the warehouse is
        // second without an event's hunt and third with one.
        const int warehouse = net().xunBaoType1 == -1 ? 2 : 3;
        MyUtil::runGoldAction({.flyTarget = Node(LayerManager::callPanel(Hunt::kWindow, "getTabBtn", warehouse))});
    }

    // The extra box ------------------------------------------------------------------------------------------------------

    void showBox(int state, int count, int target) {
        // Kept for showBoxTiers, which needs the count when the tip is tapped later.
        boxCount_ = count;
        widget.get<Text>("txt_num").set(formatText("%d/%d", {count, target}));
        widget.get<ProgressBar>("lay_jindu").setPercent(percentOf(count, target));
        // The tip shows while the target is still ahead: at 3/5 it shows, at 5/5 it doesn't. A
        // target of 0 keeps it too.
        widget.get("img_tips").setVisible(count < target || target == 0);
        RedNodeManager::showRed(widget.get("btn_ewai"), state != 0);
        storeBoxState(state);
    }

    // Box messages carry state, count and target in that order, both when pushed by the server and
    // in answer to claimBox.
    void takeBox(const Value& box) { showBox(box["intValue"].i(), box["intValue2"].i(), box["intValue3"].i()); }

    void claimBox() {
        ask(C_1703_NULL, {},
            {
                .store = [](const Value& box) { storeBoxState(box["intValue"].i()); },
                .draw = [this](const Value& box) { takeBox(box); },
            });
    }

    void showBoxTiers() const {
        std::string lines;
        for (const Value& tier : GameConfigManager::treasureConst.rows().items()) {
            // The count is part of the text's key: for a tier of 50, a count of 60 picks
            // "xunbaodesc50" and a count of 40 "xunbao_desc_50". A new tier in the configuration
            // therefore needs both texts.
            const std::string words = (boxCount_ >= tier["count"].i() ? "xunbaodesc" : "xunbao_desc_") + tier["count"].str();
            for (const MyUtil::ItemInfo& reward : MyUtil::itemsOf(tier["items"])) {
                const std::string item = ItemConst::getItemName(reward.id) + "x" + reward.count.str();
                // One line for each reward, so a tier with two rewards repeats its words, with the
                // break placed between lines.
                util::addPart(lines, "<br/>", LangConst(words, tier["count"], MyUtil::getItemQualityColor(reward.id), item));
            }
        }
        LayerManager::open("Panel_touch_tips", {{"title", "额外奖励"}, {"desc", lines}});
    }

    int type_ = 0;                                 // of the hunt that is shown
    bool initialised_ = false;                     // the first record since the tab was chosen has come
    int boxCount_ = 0;
    PrizePool pool_;
    CheckBox autoBuy_;
    Com_TableView mine_, all_;                     // who drew what, newest first
    Com_tab sideTabs_;
    // The result pop-up's content, empty until the first prizes are shown; its parent is the node
    // to remove.
    Node result_;
};
PAGE(Panel_xunbao_treasure);
