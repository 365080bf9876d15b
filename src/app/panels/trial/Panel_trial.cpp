// The guard of the demon-palace trial: enter it, or skip the run for trial cards.
#include "app/const/item_ids.h"
#include "app/manager/config/activity.h"
#include "app/myutil/colored.h"
#include "app/panels/trial/trial.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

// Draws nothing from the server's state until the answer 1118 has filled state_. Each opening asks
// for it, and a change of items redraws the counts from the kept answer.
class Panel_trial : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kSkipFromDay = 5;
        widget = LayerManager::LoadWidget("UI_mogongsl1.csb");
        // On day 4 the button and its cost are hidden, from day 5 on they are shown.
        for (const char* part : {"btn_finish", "lay_cost"}) widget.get(part).setVisible(game::getSvrOpenDay() >= kSkipFromDay);
        Layout::arrange(widget);
        widget.get("btn_enter").onClick([this] {
            net().enterMap(GameConfigManager::getGameActivityById("hd014")["mapID"][1]);
            close();
        });
        widget.get("btn_finish").onClick([this] { finishAtOnce(); });
        // The missing cards are counted at the tap, so the offer follows what the player holds by
        // then.
        widget.get<Text>("txt_cost_title").set(Com_item::getItemName(Trial::kCard)).onClick([this] { Trial::offerCards(cardsMissing()); });
        MyUtil::setItemInfo(widget.get("node_item"), {.id = ItemId::kLevelPillPart});
        on(S_1118_MogongNpcPanelResp, ifTold([this](const Value& state) {
            state_ = state;
            updateUI();
        }));
        on(EVENT_ITEM_CHANGE, [this] {
            if (state_) updateUI();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        net().sendPbMsg(C_1118_NULL);
        // A reward that still waits goes first: the panel asks for its claim and closes instead of
        // offering a new run.
        if (net().getIsReceiveTrial() != 1) return;
        Trial::askForClaim();
        close();
    }

private:
    // Needing 3 and holding 1 gives 2. Zero or less means there are enough.
    int cardsMissing() const { return state_["y"].i() - Trial::cardsHeld(); }

    void updateUI() const {
        int left = state_["count"].i();
        net().setTrialEnded(left <= 0);
        widget.get<Text>("txt_level").set(state_["lv"].str() + LangConst("common_level"));
        widget.get<Text>("txt_time").set(state_["counter"].str() + LangConst("time_minute2"));
        showEnough("txt_left", std::to_string(left) + "/2", left > 0);
        showEnough("txt_cost", formatText("%d/%d", {Trial::cardsHeld(), state_["y"].i()}), cardsMissing() <= 0);
    }

    void showEnough(const char* line, const std::string& text, bool enough) const {
        widget.get<Text>(line).set(text).setColor(metTint(enough));
    }

    // The checks run in order: no state yet, then too few cards, which leads to the offer of
    // cards. Only then is the run skipped, and the answer asks for the claim and closes the panel.
    void finishAtOnce() {
        if (!state_) return;
        if (cardsMissing() > 0) return Trial::offerCards(cardsMissing());
        ask(C_1130_NULL, {}, {.store = [] { Trial::askForClaim(); }, .draw = [this] { close(); }});
    }

    Value state_;                                  // the answer 1118
};
PANEL(Panel_trial);
