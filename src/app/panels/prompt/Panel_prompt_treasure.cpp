// A chest that a leader left behind: a small reward for nothing, or all of it for who has recharged enough.
#include <cmath>
#include <optional>

#include "app/AppUtil.h"
#include "app/const/LangConst.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/gray.h"
#include "app/myutil/items.h"
#include "app/myutil/numbers.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "app/net/state/item_place.h"
#include "app/ui/answers.h"
#include "app/util.h"
#include "core/durations.h"

// Lets the player take a chest's free reward, or the full one once enough has been recharged.
// onUpdate() keeps the chest and asks the server how much already counts; the answer, handled in
// onOpen(), sets countedBefore_ and calls show(). Later changes of today's recharge call show()
// again, so the amount still missing and the button keep up without another request. Either choice
// ends in take(), which sends it and closes the panel.
class Panel_prompt_treasure : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_prompt_treasure.csb");
        MyUtil::downAndLoadTexture(widget.get("bg_1"), "imgbg/bg_baoxiang_2.jpg");
        MyUtil::downAndLoadTexture(widget.get("bg_2"), "imgbg/bg_baoxiang_1.jpg");
        // The free reward gives up the full one, so it is confirmed first; btn_get takes the full
        // one at once.
        widget.get("btn_free").onClick([this] {
            PromptManager::showPrompt(LangConst("txt_boss_treasure_3"), whileOpen([this] { take(Free); }));
        });
        widget.get("btn_get").onClick([this] { take(Full); });
        widget.get<UIRichText>("txt_vip").setString("<u>" + LangConst("txt_qdhd_hyzp3") + "</u>").onClick([] {
            LayerManager::open("Panel_hd_sclb_base", {{"type", 6}});
        });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_3025_IntIdMsg, ifGranted([this](const Value& body) {
            // If the server counts 500 and 200 of it was recharged today, 300 is kept. When
            // today's sum grows to 350, show() arrives at 650.
            countedBefore_ = body["intValue"].num() - recharged();
            show();
        }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_todayrecharge_gold}, [this] {
            // Before the server's answer there is no value, and show() reads it without checking.
            if (countedBefore_) show();            // he has recharged by the chest's own link
        }));
    }

    void onUpdate(const Value& args) override {
        chest_ = args["itemInfo"];
        if (!chest_) return close();
        net().sendPbMsg(C_3025_NULL);
    }

private:
    // The order matters: take() passes Full on as 0 and Free as 1.
    enum Choice { Full, Free };

    static double recharged() { return net().getTodayRechargeGold().num(); }

    void show() {
        // lastTime is in milliseconds and the server time in seconds; rounding up keeps a started
        // second from being cut off.
        double left = std::ceil(chest_["lastTime"].num() / 1000) - net().getServerTimeSecond();
        auto timeText = [](double seconds) { return LangConst("txt_boss_treasure_2", AppUtil::formatTimer(seconds, AppUtil::kShortWords)); };
        MyUtil::showCountDown(widget.get("txt_time"), left, timeText, [this] { close(); });

        Value use = GameConfigManager::getItemInfo(chest_["id"])["useMPPar"];      // the amount, all rewards, the free one
        showReward("item_icon_1", use[3][1].str());
        auto full = util::split(use[2][1].str(), "#");
        // A single reward leaves the second string empty, and showReward() then hides its place;
        // anything after the second is dropped.
        full.resize(2);
        showReward("item_icon_2", full[0]);
        showReward("item_icon_3", full[1]);

        // If 1000 is needed, 300 counted before and 200 came today, 500 is missing. Recharging
        // more than needed gives 0, not a negative amount, so the comparison with 0 below is
        // enough to enable the button.
        double missing = std::max(use[1][1].num() - *countedBefore_ - recharged(), 0.0);
        widget.get<Text>("txt_cost").set(LangConst("txt_boss_treasure_1", missing));
        MyUtil::setButtonEnable(widget.get("btn_get"), missing == 0);
    }

    void showReward(const char* place, const std::string& reward) {      // "I2100001*5"
        auto parts = util::split(reward, "*");
        // Text that doesn't split into an id and a count, such as an empty one, hides the icon.
        Node icon = widget.get(place).setVisible(parts.size() == 2);
        if (parts.size() == 2) MyUtil::setItemInfo(icon, {.id = parts[0], .count = parts[1]});
    }

    void take(Choice choice) {
        // The panel closes without waiting for an answer.
        net().sendPbMsg(C_303_Int2Str2Msg, itemPlace(chest_, "strValue2", choice));
        close();
    }

    Value chest_;
    std::optional<double> countedBefore_;          // of the amount that counts, what today's recharge doesn't tell
};

static Value sample() { return {{"itemInfo", Record{{"id", "I4306001"}, {"lastTime", net().getServerTime() + kDayMs}}}}; }
PANEL(Panel_prompt_treasure, .layerLv = 3, .shade = 0, .sample = sample);
