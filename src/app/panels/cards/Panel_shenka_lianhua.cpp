// The slots in which devoured monsters turn into cards: {msg = a KapailianhuaResp}, which the page keeps up to date.
#include <cmath>

#include "app/AppUtil.h"
#include "app/manager/config/treasures.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/cards/cards.h"
#include "app/server_days.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/window.h"
#include "engine/actions.h"

using namespace Cards;
using namespace GameConfigManager;

// Holds the server's record in record_ and counts its times down on the spot, once a second.
// onUpdate replaces the whole record; finishing, extracting and buying each change the held record
// in a store step and redraw in a draw step. Positions count from 1 in the page and from 0 in the
// requests. When a slot's time is up, tick or the answer to an early finish turns it over through
// flip. GuideManager is told of each of these changes, so that its hints keep up.
class Panel_shenka_lianhua : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenka_lianhua.csb");
        slots_ = Com_listView(widget.get("list_slot"), List{}, [this](Node cell, const Value&, int position) { showSlot(cell, position); });
        bindHelp(widget.get("btn_help"), LangConst["tips_hunka3"]);
        widget.get("btn_add").onClick([this] { offerExtractions(); });
        widget.get("txt_vip").onClick([] {
            LayerManager::open("Panel_vip_base", {{"tab", 2}, {"pre", Record{{"name", "Panel_shenka"}, {"tab", kSplit}}}});
            LayerManager::close("Panel_shenka");
        });
        showCardSkill(widget);
        on(EVENT_DAY_UPDATE, [] { net().sendPbMsg(C_2155_NULL); });            // the window passes the new day's numbers on
        return widget;
    }

    void onUpdate(const Value& args) override {
        record_ = args["msg"] ? args["msg"] : Record{};
        countedAt_ = game::getTime();
        // The page can be updated many times while it is open; without this, each update would
        // leave one more timer running.
        widget.stopTimer(timer_);
        timer_ = widget.every(1, [this](double) { tick(); });
        slots_.setData(record_["list"]);
        GuideManager::refreshCardData({{"msg", record_}, {"result", 0}});
        showExtractions();
    }

private:
    Value slotAt(int position) const { return record_["list"][position]; }
    static Value cardIn(const Value& slot) { return getCardInfo(slot["strValue"].str()); }
    // The record holds milliseconds as text. Rounding up turns 1500 into 2 seconds, so 0 is
    // reached only when no time is left. An empty slot counts as 0 as well, which is why callers
    // that look for finished cards also test cardIn.
    static double secondsLeft(const Value& slot) { return cardIn(slot) ? std::ceil(slot["strValue2"].num() / 1000) : 0; }

    // Showing --------------------------------------------------------------------------------------------------------

    void showExtractions() const {
        widget.get<Text>("txt_count").set(record_["count"].i());
        widget.get("btn_add").setVisible(bool(nextPurchase()));
        bool hasFinished = false;
        for (const Value& slot : record_["list"].items()) hasFinished |= cardIn(slot) && secondsLeft(slot) <= 0;
        // A finished card raises the flag only while an extraction is left to take it out with.
        net().setCardTiQuState(hasFinished && record_["count"].i() > 0);
    }

    void showSlot(Node cell, int position) {
        const Value card = cardIn(slotAt(position));
        const double left = secondsLeft(slotAt(position));
        const bool isRefining = left > 0;
        cell.get("txt_empty").setVisible(!card);
        cell.get("lay_card").setVisible(bool(card));
        // Kept on the cell so that tick can tell a slot that has just run out from one that was
        // finished before. It is set ahead of the return, so an empty slot clears it too.
        cell.fields().set("isRefining", isRefining);
        if (!card) return;
        const Node picture = cell.get("img_card");
        showCardPicture(picture, card);
        if (isRefining && !picture.as<Image>().loaded()) picture.as<Image>().load("item");      // its frame would tell the grade
        cell.get<Text>("txt_name").set(card["bossName"]).setColor(gradeColor(card["lv"])).setVisible(!isRefining);
        cell.get("lay_time").setVisible(isRefining).get<Text>("txt_time").set(AppUtil::formatTimer(left, AppUtil::kClock));
        cell.get<Text>("txt_quality")
            .set(isRefining ? Value("??") : LangConst["card_quality_text"][card["lv"]])
            .setColor(isRefining ? Color{255, 255, 255} : gradeColor(card["lv"]));
        // The handler keeps the time left at this drawing. As tick redraws a running slot each
        // second, the price offered lags by little.
        cell.get<Button>("btn_slot").setTitle(isRefining ? "快速炼化" : "提取").onClick([=, this] {
            if (isRefining) offerToFinish(position, left);
            else extract(position);
        });
    }

    // By the clock, so that nothing is lost while frames stand still.
    void countDown() {
        // Counts whole seconds and carries the rest in countedAt_. After 2600 ms, 3000 are taken
        // off and countedAt_ runs 400 ms ahead; 1000 ms later the difference is 600, which rounds
        // to 1000, so the error does not add up.
        const double passed = std::round((game::getTime() - countedAt_) / 1000) * 1000;
        countedAt_ += passed;
        for (const Value& slot : record_["list"].items())
            if (secondsLeft(slot) > 0) slot.set("strValue2", numberText(slot["strValue2"].num() - passed));
    }

    void tick() {
        countDown();
        for (int position = 1; position <= slots_.getItemNums(); ++position) {
            const Node cell = slots_.getItemAtIndex(position);
            if (secondsLeft(slotAt(position)) > 0) showSlot(cell, position);
            else if (cell.fields()["isRefining"]) flip(position);
        }
    }

    void flip(int position) {
        constexpr double kHalfTurn = 0.2;
        const Node cell = slots_.getItemAtIndex(position);
        const Node button = cell.get("btn_slot");
        // Cleared at once and not when showSlot runs half a turn later, so that a tick in between
        // does not start a second turn.
        cell.fields().set("isRefining", false);
        // Until the cell is redrawn at the half turn, the button still has the handler of a
        // running slot.
        button.setTouchable(false);
        cell.get("img_slot")
            .run(act::sequence({act::scaleTo(kHalfTurn, Vec2{0, 1}), act::call([=, this] { showSlot(cell, position); }),
                                act::scaleTo(kHalfTurn, 1), act::call([button] { button.setTouchable(true); })}));
    }

    // Asking. An answer that comes after the page has gone still reaches the countdown of the hints. ------------------

    void offerToFinish(int position, double seconds) {
        // Begun minutes count in full: 61 seconds cost two times the price of a minute.
        const double price = std::ceil(seconds / 60) * getCardContent("kslhgold").num();
        PromptManager::showPrompt(LangConst("card_lianhua", price), whileOpen([this, position] {
            if (secondsLeft(slotAt(position)) <= 0) return;        // done while he thought about it
            auto storeAnswer = [this, position] {
                // The timer may have stopped with the page by the time the answer comes, so the
                // other slots are brought up to now before the record is handed on.
                countDown();
                // Only the time is changed. The card's id stays, and that makes the slot a
                // finished one and not an empty one.
                slotAt(position).set("strValue2", "0");
                GuideManager::refreshCardData({{"msg", record_}, {"result", 0}});
                GuideManager::checkIsHaveOverCard();
            };
            ask(C_2156_IntIdMsg, {{"intValue", position - 1}}, {.store = storeAnswer, .draw = [this, position] { flip(position); }});
        }));
    }

    void extract(int position) {
        auto storeAnswer = [this, position](const Value& answer) {
            countDown();
            // The text "null" marks an empty slot: no card is found under it, so cardIn yields
            // nothing and showSlot draws the slot as empty.
            slotAt(position).set("strValue", "null");
            slotAt(position).set("strValue2", "null");
            record_.set("count", answer["intValue"].i());
            GuideManager::removeAndRestart(position, record_);
        };
        auto drawAnswer = [this, position] {
            showSlot(slots_.getItemAtIndex(position), position);
            showExtractions();
        };
        ask(C_2157_IntIdMsg, {{"intValue", position - 1}}, {.store = storeAnswer, .draw = drawAnswer});
    }

    // The rows are numbered by purchase: with two bought, row 3 gives the next price and amount.
    // When no row follows, the button is hidden and offerExtractions does nothing.
    Value nextPurchase() const { return getCardBuyCount(record_["buycount"].i() + 1); }

    void offerExtractions() {
        if (isAsking()) return;                    // each purchase makes the next one dearer
        const Value purchase = nextPurchase();
        if (!purchase) return;
        auto buy = whileOpen([this] {
            auto storeAnswer = [this](const Value& answer) {
                record_.set("count", answer["intValue"].i());
                // Both numbers come from the server's answer. The purchase count has to be stored
                // before showExtractions runs, as it decides whether another purchase is on offer.
                record_.set("buycount", answer["intValue2"].i());
                GuideManager::refreshCardLeftNums(answer["intValue"].i());
            };
            ask(C_2158_NULL, {}, {.store = storeAnswer, .draw = [this] { showExtractions(); }});
        });
        PromptManager::showPrompt(formatText("是否花费%d钻石购买%d次提取次数？", {purchase["gold"], purchase["count"]}), buy, {},
                                  {{"ofToday", true}});
    }

    Value record_ = Record{};
    double countedAt_ = 0;                         // ms; the moment for which the record's times hold
    int timer_ = 0;
    Com_listView slots_;
};
PANEL(Panel_shenka_lianhua);
