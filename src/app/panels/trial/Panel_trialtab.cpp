// In the demon-palace trial: waves, kills and fragments so far, and the button that summons.
#include <cmath>

#include "app/myutil/colored.h"
#include "app/panels/trial/trial.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

// Keeps the figures of the run in its fields and redraws them after each message: 1119 brings the
// whole state, 1120 the result of a summon, 1121 the fragments. The messages may leave values out,
// so takeAbove() decides which ones replace what is kept.
class Panel_trialtab : public MapTracker {
public:
    Node init(const Value&) override {
        constexpr int kGlow = 470082;
        setUp(LayerManager::LoadWidget("UI_mogongsl2_track.csb"));
        bindHelp("shilian");
        pinAboveHud(widget.get("panel_fun"));
        widget.get("btn_tuichu").onClick([this] { askToLeave(LangConst("tips_title_tride"), [this] { leaveWithReward(); }); });
        widget.get("btn_zhaohuan").onClick([this] { ask(C_1120_NULL, {}); });
        widget.get("btn_add").onClick([] { Trial::offerCards(1); });
        MyUtil::showBinEffect(kGlow, widget.get("node_glow"), {.offset = {3, -3}, .blend = true});
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_1119_MogongPanelResp, ifTold([this](const Value& state) { takeState(state); }));
        on(S_1120_Int3IdMsg, ifTold([this](const Value& summoned) { takeSummon(summoned); }));
        // The value replaces the kept one and isn't added to it, so it is taken as the total so
        // far.
        on(S_1121_IntIdMsg, ifTold([this](const Value& earned) {
            takeAbove(0, earned["intValue"], fragments_);
            updateUI();
        }));
        on(EVENT_ITEM_CHANGE, [this] { showSummonHint(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_Vip_Exp}, [] { net().sendPbMsg(C_1119_NULL); }));
        updateUI();
        net().sendPbMsg(C_3_InitEye);
    }

    // Also after a lost line, with which the news of the last free summon may have gone.
    void onUpdate(const Value&) override {
        freeSummons_ = 0;                          // the answer tells only of more
        connectionsEnded_ = net().connectionsEnded;
        net().sendPbMsg(C_1119_NULL);
    }

    // A run that ended while the line was down took the offer of its reward with it.
    void onClose(bool byDispose) override {
        MapTracker::onClose(byDispose);
        // With 2 noted in onUpdate() and 3 now, the line fell and no update followed, so the
        // reward is asked for here. Equal numbers, no fragments or a disposal send nothing.
        if (!byDispose && fragments_ > 0 && connectionsEnded_ != net().connectionsEnded) net().sendPbMsg(C_1122_NULL);
    }

private:
    // Takes a value only if it was sent and lies above the limit. With 0 as the limit a sent 0
    // keeps the old figure; with -1 the 0 is taken.
    static void takeAbove(int unchanged, const Value& told, int& kept) {
        if (told && told.i() > unchanged) kept = told.i();
    }

    // A 0 in this answer can't lower a figure, which is why onUpdate() clears the free summons
    // before asking.
    void takeState(const Value& state) {
        takeAbove(0, state["times"], times_);
        takeAbove(0, state["count"], wave_);
        takeAbove(0, state["counter"], waves_);
        takeAbove(0, state["x"], kills_);
        takeAbove(0, state["y"], killsNeeded_);
        takeAbove(0, state["startX"], fragments_);
        takeAbove(0, state["index"], summons_);
        takeAbove(0, state["type"], mostSummons_);
        takeAbove(0, state["startY"], freeSummons_);
        updateUI();
        // Milliseconds are rounded up to whole seconds, so 1500 gives 2. Without a time the
        // countdown is left as it is.
        if (state["time"].num() > 0) countDown(std::ceil(state["time"].num() / 1000));
    }

    // Here a 0 counts, since it tells that the last free summon is used up. Whether this one was
    // free has to be read before the new figures are taken: going from 1 to 0 is the change that
    // matters below.
    void takeSummon(const Value& summoned) {
        const bool wasFree = freeSummons_ > 0;
        takeAbove(-1, summoned["intValue"], summons_);
        takeAbove(-1, summoned["intValue2"], mostSummons_);
        takeAbove(-1, summoned["intValue3"], freeSummons_);
        if (wasFree && freeSummons_ <= 0) LayerManager::cameUnderTheFinger();      // the next one costs a card
        updateUI();
    }

    void updateUI() const {
        widget.get<Text>("txt_times").set(formatText("%d/%d", {wave_, waves_}));
        widget.get<Text>("txt_monster").set(formatText("%d/%d", {kills_, killsNeeded_}));
        widget.get<Text>("txt_award").set("等级丹碎片*" + std::to_string(fragments_));
        widget.get<Text>("txt_count").set(formatText("%d/%d", {summons_, mostSummons_}));
        showSummonHint();
    }

    // Free summons are shown first, and the cards held take their place once these are gone. This
    // also runs when items change, as that can alter the number of cards.
    void showSummonHint() const {
        bool isFree = freeSummons_ > 0;
        int left = isFree ? freeSummons_ : Trial::cardsHeld();
        widget.get<Text>("txt_left_title").set(isFree ? LangConst("left_trial_title_1") : LangConst("left_trial_title_2"));
        widget.get<Text>("txt_free_left").set(Value(left)).setColor(metTint(left > 0));
        // A free summon glows in any run. Cards make it glow only while times_ is 0 and the
        // summons are not at their limit: 2 cards and 1 of 3 summons glow, 3 of 3 don't.
        widget.get("node_glow").setVisible(isFree || (left > 0 && times_ <= 0 && summons_ != mostSummons_));
    }

    // Without fragments there is nothing to claim, so the map is just left.
    void leaveWithReward() const {
        leaveMap();
        if (fragments_ > 0) Trial::askForClaim();
    }

    int times_ = 0;                                // 0 on the player's first run
    int wave_ = 0, waves_ = 0;
    int kills_ = 0, killsNeeded_ = 0;
    int fragments_ = 0;
    int summons_ = 0, mostSummons_ = 0, freeSummons_ = 0;
    int connectionsEnded_ = 0;                     // when the map was entered
};
MAP_TRACKER(Panel_trialtab, .maps = {"m81301"});
