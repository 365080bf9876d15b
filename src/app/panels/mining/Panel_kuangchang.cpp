// Mining: raise the miner, send it digging, and claim what it brings.
#include "app/AppUtil.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/myutil/colored.h"
#include "app/panels/mining/miners.h"
#include "app/ui/answers.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/items/centred_items.h"
#include "app/ui/window.h"
#include "native/art/sheets.h"

using namespace Const;

namespace {

// Also the number of cards in the window, item_1 to item_4.
constexpr int kTopLevel = 4;
constexpr char kUpgradeItem[] = "I2207001";

int upgradeItemsHeld() { return net().getItemCountById(ItemConst::packgeIndex, kUpgradeItem); }
void offerUpgradeItem() { offerToBuy(kUpgradeItem); }

void fillCard(Node card, int level) {
    // The level is added to the base: level 3 has figure 140003, and its frame is looked up as
    // 14000300.
    constexpr int kFigures = 140000, kGlow = 470030;
    bool isOwn = level == Mining::minerLevel();
    card.get<Text>("txt_name").set(GameConfigManager::getGameMines(level)["name"]);
    showCentredItems(card.get("list_reward"), Mining::outputOf(level), 6);
    Node figure = card.get("node_effect");
    // Cards are filled again with each state and each rise, so the old figure must go first or
    // they would pile up.
    figure.removeChildren();
    // In the art's direction a painted miner would turn its back.
    const bool painted = CCBinManager::getFrameData(BIZ_GROUP_CLOTH, (kFigures + level) * 100).painted();
    MyUtil::showBinCloth(figure, kFigures + level, {.offX = -30, .dir = painted ? DIR_DOWN_RIGHT : 0, .state = isOwn ? STATE_ATTACK : 0});
    card.get("img_light").setVisible(isOwn);
    if (isOwn) MyUtil::showBinEffect(kGlow, card.get("node_effect_0"), {.offset = {0, -30}});
    else MyUtil::removeBinEffectFrom(card.get("node_effect_0"));
}

}  // namespace

// The window shows either the digging panel or the claim panel, and the server's state decides
// which. Opening, starting a dig and claiming all ask for that state with C_1419_NULL, and its
// answer reaches showState. A rise in level has its own answer, which renews the cards and the
// cost without a new state.
class Panel_kuangchang : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kuangchang8.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/bg_kd_1.jpg", true);
        autoBuy_ = widget.get<CheckBox>("check_buy");
        MyUtil::bindText2CheckBox(autoBuy_);
        autoBuy_.get<Text>("txt").set(Com_item::getItemName(kUpgradeItem) + autoBuyWords(kUpgradeItem));
        widget.get("btn_level_up").onClick([this] { tryLevelUp(); });
        widget.get("btn_start").onClick([this] { startDig(); });
        widget.get("btn_ok").onClick([this] { claim(); });
        widget.get<Text>("txt_2").set(Com_item::getItemName(kUpgradeItem)).onClick(offerUpgradeItem);
        // The miner's level is at hand before the first state arrives, so the cards are filled at
        // once.
        fillCards();
        on(S_1419_Int3StrMsg, ifGranted([this](const Value& state) { showState(state); }));
        on(EVENT_BAG_CHANGE, [this](const Value& event) {
            // Other changes in the bag do not touch the cost, which depends on this one item.
            if (event["msg"].has(kUpgradeItem)) showCost();
        });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_mine_quality}, [this] { fillCards(); }));
        return widget;
    }

    void onOpen(const Value&) override {
        widget.get("txt_szmj").setVisible(BuffManager::checkBuffByTemplateId(net().mId, Buff_szmj));
        net().sendPbMsg(C_1419_NULL);
    }

private:
    void fillCards() const {
        for (int level = 1; level <= kTopLevel; ++level) fillCard(widget.get("item_" + std::to_string(level)), level);
    }

    void showState(const Value& state) {
        // Stored first, since showCost, reached through showDigView, reads it.
        freeTries_ = state["intValue3"].i();
        fillCards();
        // No value means that no dig is under way, zero or less that one is finished and waits to
        // be claimed, more that it still runs.
        std::optional<double> left = Mining::secondsLeft(state);
        if (left && *left <= 0) showClaimView(true);
        else showDigView(left);
    }

    void showClaimView(bool shown) const {
        widget.get("panel_reward").setVisible(shown);
        widget.get("panel_wakuang").setVisible(!shown);
    }

    void showDigView(std::optional<double> left) const {
        showClaimView(false);
        widget.get("lay_idle").setVisible(!left);
        widget.get("lay_digging").setVisible(left.has_value());
        widget.get<Text>("txt_wk_times").set(LangConst("txt_wakuang_1", Mining::digsLeft()));
        showCost();
        Node time = widget.get("txt_time");
        // A countdown from an earlier state may still be running; left alone, it would open the
        // claim panel while the miner is idle.
        if (!left) return MyUtil::stopCountDown(time);
        auto write = [](double seconds) {
            return LangConst("txt_hd_sclb11", "#ff0000", AppUtil::formatTimer(seconds, AppUtil::kMinutesInWords));
        };
        // When the time runs out the claim panel opens from here, without asking the server again.
        MyUtil::showCountDown(time, *left, write, [this] { showClaimView(true); });
    }

    void showCost() const {
        int held = upgradeItemsHeld();
        widget.get<Text>("txt_free_times").set(LangConst("free_up_mine", freeTries_)).setVisible(freeTries_ > 0);
        // Free tries and the cost exclude each other: the item is asked for only once no free try
        // is left.
        widget.get("panel_cost").setVisible(freeTries_ <= 0);
        widget.get<Text>("txt_3").set(std::to_string(held) + "/1").setColor(metTint(held >= 1));
    }

    void tryLevelUp() {
        int before = Mining::minerLevel();
        if (before >= kTopLevel) return net().showErrTxt("已提升到顶级矿工");
        if (Mining::digsLeft() <= 0) return net().showErrTxt("剩余挖矿次数不足");
        // The offer to buy comes only when there is no free try, no item in the bag and no tick in
        // the box. With the tick the request goes out even with an empty bag, and its value 1
        // tells the server so.
        if (freeTries_ <= 0 && upgradeItemsHeld() < 1 && !autoBuy_.selected()) return offerUpgradeItem();
        // The level is kept from before the request, because the answer is judged by whether
        // minerLevel has changed since.
        ask(C_1411_IntIdMsg, {{"intValue", autoBuy_.selected() ? 1 : 0}}, [this, before](const Value& tried) {
            // Takes the new number of free tries and remembers whether this try was free. From 1
            // to 0 the next press costs, which is when the call below is made; from 2 to 1 it is
            // not.
            const bool wasFree = std::exchange(freeTries_, tried["intValue"].i()) > 0;
            if (wasFree && freeTries_ <= 0) LayerManager::cameUnderTheFinger();    // the next one costs
            // An accepted request may still fail to raise the miner. The same level as before
            // means that, and the error is shown.
            if (Mining::minerLevel() == before) net().showError("e_kuangerror1");
            else fillCards();
            showCost();
        });
    }

    void startDig() {
        // Uses nothing of the window, so it does not depend on the window still being there.
        ask(C_1410_NULL, {}, {.store = [](const Value& dig) {
            net().sendPbMsg(C_1419_NULL);
            TaskControl::addTaskByType(TASK_WAKUANG, TASK_STATE_ACCEPTED, dig["strValue"].num());
        }});
    }

    void claim() { ask(C_1416_NULL, {}, {.store = renewDailyEntry}); }

    // With the state that follows a claim, be the window still open or not.
    static void renewDailyEntry() {
        net().sendAndTake(C_1419_NULL, {}, [](const ServerAnswer& state) {
            if (state.result == 0) {
                // Only a good answer touches the daily task: the digging entry is removed, then
                // the task is refreshed.
                TaskControl::removeTaskByType(TASK_WAKUANG);
                TaskControl::refreshEveryDayTaskById(TASK_WAKUANG);
            }
            // Passed on whatever the result, so that showState still gets the state and an open
            // window leaves the claim panel.
            net().passOn(state);
        });
    }

    CheckBox autoBuy_;
    // Set only from the server's answers and not counted down here. Until the first one it is 0.
    int freeTries_ = 0;
};
PANEL(Panel_kuangchang, .daily = true);           // else it sells picks while the new day's tries are free
