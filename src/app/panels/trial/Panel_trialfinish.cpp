// The fragments of a trial, claimed as they are or several times over for diamonds. {msg} is the answer 1122.
#include "app/const/item_ids.h"
#include "app/manager/config/guide.h"
#include "app/manager/guide/GuideManager.h"
#include "app/server_days.h"
#include "app/ui/window.h"

namespace {

constexpr char kArrow[] = "mogongdouble1";

// The row of the latest day up to this one.
Value pricesOf(int day) {
    Value prices;
    for (const Value& row : GameConfigManager::gameTrial.rows().items())
        if (row["day"].i() <= day && row["day"].i() > prices["day"].i()) prices = row;
    return prices;
}

}  // namespace

class Panel_trialfinish : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_finishtrial.csb"); }

    void onOpen(const Value& args) override {
        constexpr int kFirstFragments = 150;
        int fragments = args["msg"]["intValue"].i();
        net().__setIsReceiveTrial(fragments > 0 ? 1 : 0);      // the NPC leads here until the claim is made
        if (fragments <= 0) return close();
        isFirst_ = args["msg"]["intValue2"].i() == 0;
        MyUtil::setItemInfo(widget.get("Image_9"), {.id = ItemId::kLevelPillPart});
        widget.get<Text>("txt_num").set(Value(isFirst_ ? kFirstFragments : fragments));
        showClaims(pricesOf(isFirst_ ? 1 : game::getSvrOpenDay()));
        if (!isFirst_) return on(EVENT_DAY_UPDATE, [this] { showClaims(pricesOf(game::getSvrOpenDay())); });
        button(kGuidedButton).get<Text>("cost").set(LangConst("mogong_txt"));
        GuideManager::showArrowById(kArrow);
    }

private:
    static constexpr int kButtons = 4, kGuidedButton = 2, kMostTimes = 8;

    Button button(int place) const { return widget.get<Button>("btn_" + std::to_string(place)); }

    void showClaims(const Value& prices) {
        int shown = 1;
        bindClaim(shown, 1);
        for (int times = 2; times <= kMostTimes && shown < kButtons; ++times) {
            Value price = prices["gold" + std::to_string(times)];
            if (!price) continue;
            bindClaim(++shown, times);
            button(shown).setTitle(LangConst["num_chiness"][times].str() + "倍领取");
            button(shown).get<Text>("cost").set(price.str() + LangConst("common_diamond"));
        }
        for (int place = 1; place <= kButtons; ++place) {
            Node claim = button(place).setVisible(place <= shown);
            float middle = (static_cast<float>(place) - 0.5f) * claim.parent().width() / static_cast<float>(shown);
            claim.setX(middle + (claim.anchor().x - 0.5f) * claim.width());
        }
    }

    // The handler of the answer closes the window.
    void bindClaim(int place, int times) {
        button(place).onClick([this, place, times] {
            if (isFirst_ && place == kGuidedButton) LayerManager::callPanel("Panel_guide", "removeArrowById", kArrow);
            ask(C_1123_IntIdMsg, {{"intValue", times}});
        });
    }

    bool isFirst_ = false;                         // the player's first claim, which the guide doubles for free
};
PANEL(Panel_trialfinish, .sample = [] { return Value(Record{{"msg", Record{{"intValue", 120}, {"intValue2", 1}}}}); });
