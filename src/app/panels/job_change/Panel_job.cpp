// Changing the character's job: the three stand twice on a carousel, whose middle card is the choice.
#include <cmath>

#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/job_name.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "core/durations.h"
#include "engine/actions.h"
#include "engine/node.h"

namespace {

struct Job {
    // The word picks the title picture, as "shashen" gives txt_shashen_job.png. A row's place in
    // kJobs is also the job number compared with the player's own and sent to the server, so the
    // rows must keep their order.
    const char *word, *emblem;
    int effect;
    Vec2 offset;
};
constexpr Job kJobs[] = {
    {"huangshen", "emblem:red sword -", 420004, {0, 0}},
    {"shashen", "emblem:blue swords -", 420006, {-45, -10}},
    {"xuannv", "emblem:green lotus -", 420008, {-45, 0}},
};

constexpr int kSlots = 6, kCentre = 3, kOpaque = 255;
constexpr double kTurnSeconds = 0.5;
enum Currency { kIngots, kDiamonds };

// Slots 2, 3 and 4 are opaque, while 1, 5 and 6 are transparent. A card that jumps from one end of
// the row to the other is therefore not seen doing so.
int opacityIn(int slot) { return std::abs(slot - kCentre) < 2 ? kOpaque : 0; }

}  // namespace

// Turning the carousel only sets job_. The price and the waiting time come in the answer to the
// packet sent on opening, and askToChange() sends nothing before they are there and the player has
// confirmed.
class Panel_job : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("uilayout/UI_job.csb"); }

    void onOpen(const Value&) override {
        buildCarousel();
        widget.get("Panel_9").onClick([this] { turn(1); });
        widget.get("Panel_10").onClick([this] { turn(-1); });
        widget.get("Button").onClick([this] { askToChange(); });
        net().sendPacketCallBack(C_2031_NULL, {}, whileOpen([this](const Value& body, int result) {
            if (result == 0) showTerms(body);
        }));
    }

private:
    struct Card {
        Node node;
        int slot, job;
    };
    struct Price {
        int amount, currency;
        // Any currency other than kIngots counts as diamonds. A price of 0 is held even by an
        // empty purse.
        bool isHeld() const { return (currency == kIngots ? net().mMoney : net().getDiamond()) >= amount; }
    };

    // The carousel -----------------------------------------------------------------------------------------------

    Vec2 placeOf(int slot) const { return widget.get("Node_" + std::to_string(slot)).position(); }

    // The scale falls in a straight line from 1 at the centre to 0.5 at the distance of slot 1, so
    // a card halfway there gets 0.75. Node_1 must not share its x with Node_3, or this divides by
    // zero.
    float scaleIn(int slot) const {
        const float centre = placeOf(kCentre).x;
        return 1 - 0.5f * std::abs(centre - placeOf(slot).x) / (centre - placeOf(1).x);
    }

    void buildCarousel() {
        const Node model = widget.get("item");
        for (int slot = 1; slot <= kSlots; ++slot) {
            // Slots 1 to 6 get the jobs 2, 0, 1, 2, 0, 1. The centre, slot 3, thus starts with job
            // 1, which the initial value of job_ has to match.
            const Card card{model.clone(), slot, (slot + 1) % 3};
            const Job& job = kJobs[card.job];
            widget.get("Panel_21").add(card.node);
            card.node.get("txt_dqzy_job").setVisible(MainRole::getAttr(Const::net_job).i() == card.job);
            showWordedArt(card.node.get("img_txt"), formatText("txt_%s_job.png", {job.word}), jobName(card.job));
            showModel(card.node.get("img_effect"), job.effect, job.emblem, {.offset = job.offset});
            put(card);
            cards_.push_back(card);
        }
        // The model goes only after the last clone has been taken from it.
        model.remove();
    }

    void put(const Card& card) const {
        card.node.setPosition(placeOf(card.slot)).setScale(scaleIn(card.slot)).setOpacity(opacityIn(card.slot));
    }

    void turn(int direction) {
        // A second tap during a turn is dropped, since the cards' slots have already moved on
        // while their nodes are still under way.
        if (std::exchange(isTurning_, true)) return;
        for (Card& card : cards_) {
            card.slot += direction;
            // The choice changes as the turn starts, not when the cards come to rest.
            if (card.slot == kCentre) job_ = card.job;
            if (card.slot < 1 || card.slot > kSlots) {
                // A card leaving the row comes back at its other end: 7 becomes 1, and 0 becomes
                // 6. It is put there at once, because an animated move would cross the whole row.
                card.slot -= direction * kSlots;
                put(card);
                continue;
            }
            card.node.run(act::together({act::sineOut(act::moveTo(kTurnSeconds, placeOf(card.slot))),
                                         act::scaleTo(kTurnSeconds, scaleIn(card.slot)), act::fadeTo(kTurnSeconds, opacityIn(card.slot))}));
        }
        // The lock lasts exactly as long as the cards' own movement, as both use kTurnSeconds.
        widget.run(act::sequence({act::delay(kTurnSeconds), act::call([this] { isTurning_ = false; })}));
    }

    // The change -------------------------------------------------------------------------------------------------

    void showTerms(const Value& terms) {
        price_ = Price{terms["intValue2"].i(), terms["intValue"].i()};
        const bool isFree = price_->amount == 0;
        widget.get("txt_need_1_0").setVisible(!isFree);
        widget.get<Image>("img_zuan").load(price_->currency == kIngots ? "money.png" : "zuanshi.png").setVisible(!isFree);
        tintWhile(widget.get<Text>("txt_need_1").set(isFree ? "本次转职免费" : std::to_string(price_->amount)),
                  [this] { return price_->isHeld(); });
        Layout::arrange(widget.get("lay_price"));

        const double hours = GameConfigManager::getVipInfoByLv(net().getPlayerValue(Const::net_vip))["zzCd"].num();
        // The time since the stamp in strValue is taken from the wait of the player's VIP level.
        // With a wait of 24 hours and a stamp 10 hours old, 14 hours are left.
        const double msLeft = hours * kHourMs - (net().getServerTime() - terms["strValue"].num());
        showCooling(msLeft > 0);
        if (msLeft <= 0) return;
        auto words = [](double seconds) { return "转职CD时间" + AppUtil::formatTimer(seconds, AppUtil::kDaysInWords) + "后可转职"; };
        // Rounding up keeps the button from returning early: 1500 ms count down as 2 seconds.
        MyUtil::showCountDown(widget.get("txt1"), std::ceil(msLeft / 1000), words, [this] { showCooling(false); });
    }

    void showCooling(bool cools) const {
        widget.get("Panel_txt").setVisible(cools);
        widget.get("lay_change").setVisible(!cools);
    }

    void askToChange() {
        if (job_ == net().mJob) return net().showError("e_zhuanzhi1");
        if (!price_) return;
        if (!price_->isHeld()) return net().showError(price_->currency == kIngots ? "e_13002" : "e_13001");
        // The job is copied when the question is put, so the answer applies to that job whatever
        // job_ holds by then.
        Com_prompt::alert(scene::root(), LangConst["pc_zhuanzhidiaoxian"].str(),
                          whileOpen([this, job = job_] { ask(C_2032_IntIdMsg, {{"intValue", job}}); }));
    }

    std::vector<Card> cards_;
    int job_ = 1;                                  // of the middle card
    bool isTurning_ = false;
    std::optional<Price> price_;                   // once the server has told it
};
PANEL(Panel_job);
