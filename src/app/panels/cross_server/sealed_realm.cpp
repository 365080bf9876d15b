// The sealed realm: its tracker, and the dialog that turns score and secret treasures into spirit stones.
#include <optional>

#include "app/const/Const.h"
#include "app/ui/answers.h"
#include "app/ui/maps/boss_state_list.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

// One request on opening brings the time, the score and the bosses; later messages update the
// scores. The score and the living bosses are kept in fields, because other panels ask for them
// through the two functions set in init.
class Panel_kuafu_boss : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_kuafu_boss.csb"));
        bindHelp("mijing");
        bindLeave(LangConst["popu_mijing"]);
        bosses_ = BossStateList(widget.get("list_boss"), {.filter = isListed, .order = comesFirst, .state = showState});
        // Gives the label a text before the first answer.
        showScore(0);
        // Panel_kuafu_exchange calls this by its name as a string, so a renaming has to be made
        // there as well. The function reads the field when called and so returns the current
        // score.
        var.set("getScore", [this] { return score_; });
        var.set("getAliveList", [this] { return alive_; });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_2041_ServerBossResp, ifGranted([this](const Value& body) { showRealm(body); }));
        // Handled without ifGranted, because a result above 0 can still carry a valid score. A
        // result below 0 or a missing message changes nothing.
        on(S_2044_IntIdMsg, [this](const Value& event) {       // a warning may come with it
            if (event["result"].i() >= 0 && event["msg"]) showScore(event["msg"]["intValue"].i());
        });
        on(S_2046_IntStrMsg, ifGranted([](const Value& body) {
            // The player's own score comes through the two messages above, so it is passed over
            // here.
            if (body["strValue"] != net().mId) net().updatePlayerScore(body["strValue"], body["intValue"].i());
        }));
        net().sendPbMsg(C_2041_NULL);
    }

private:
    using Boss = BossStateList::Boss;
    // The values are those the server sends in "intValue" of an entry, so the order is fixed.
    enum State { NotUp, Up, Killed };
    // The first level that is left out: 4499 is listed, 4500 is not.
    static constexpr int kUnlistedLevel = 4500;

    static int stateOf(const Boss& boss) { return boss.entry["intValue"].i(); }
    static bool isListed(const Boss& boss) { return boss.row["lv"].i() < kUnlistedLevel; }

    static bool comesFirst(const Boss& a, const Boss& b) {
        // Sorting by the bare state would put Killed (2) on top. With -1 for it, the order is Up,
        // NotUp, Killed.
        auto weight = [](const Boss& boss) { return stateOf(boss) == Killed ? -1 : stateOf(boss); };
        return weight(a) > weight(b);
    }

    static void showState(Text state, const Boss& boss) {
        BossStateList::showUp(state, stateOf(boss) == Up);
        // showUp knows just up or not up, so the text for a killed boss has to be set after it.
        if (stateOf(boss) == Killed) state.set("(已击杀)");
    }

    void showRealm(const Value& realm) {
        // The score is taken together with the time. A state without a time leaves both as they
        // are, so a missing count cannot reset the score to 0.
        if (CrossMaps::tellsNumber(realm, "time")) {
            countDown(CrossMaps::secondsOf(realm["time"]));
            showScore(realm["count"].i());
        }
        // Built anew from each state, so bosses that have died since drop out.
        alive_ = Record{};
        for (const Boss& boss : bosses_.show(realm["list"]))
            if (stateOf(boss) == Up) alive_.set(boss.entry["strValue"], true);
    }

    void showScore(int score) {
        score_ = score;
        widget.get<Text>("txt_score").set(LangConst["common_score"].str() + ":" + std::to_string(score));
    }

    BossStateList bosses_;
    Value alive_ = Record{};                       // monster id -> true, for the minimap
    int score_ = 0;
};
MAP_TRACKER(Panel_kuafu_boss, .maps = {"m82201"});

// {par1 = 1} exchanges the score, any other number hands in the treasures.
class Panel_kuafu_exchange : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_exchange.csb"); }

    void onOpen(const Value& args) override {
        // Without par1 the dialog offers the exchange.
        if (!args["par1"] || args["par1"] == 1) offerExchange();
        else offerHandIn();
    }

private:
    void offerExchange() {
        showOffer("灵石兑换", "兑换灵石", C_2042_NULL);
        // The exchange (2042) and the plain question (2043) both answer with the total exchanged
        // so far, so showTotal serves both.
        on({S_2042_IntIdMsg, S_2043_IntIdMsg}, ifGranted([this](const Value& body) { showTotal(body["intValue"].i()); }));
        on(EVENT_DAY_UPDATE, [this] {
            // The total is forgotten before the new question. Otherwise showTotal would take the
            // difference between the two days for a gain.
            total_.reset();
            net().sendPbMsg(C_2043_NULL);
        });
        net().sendPbMsg(C_2043_NULL);
    }

    void offerHandIn() {
        showOffer("密宝兑换", "上交密宝", C_2045_NULL);
        widget.get<UIRichText>("txt_desc").setString(LangConst["kuafu_boss_mibao"]);
        on(S_2045_IntIdMsg, ifGranted([this](const Value& body) {
            // A granted answer may come without a body; the dialog then closes without showing a
            // gain.
            if (body) showGain(body["intValue"].i());
            close();
        }));
    }

    void showOffer(const char* title, const char* action, int request) {
        widget.get<Text>("txt_title").set(title);
        widget.get<Button>("btn_ok").setTitle(action).onClick([this, request] { ask(request, {}); });
    }

    void showTotal(int total) {
        // The score belongs to the tracker, which is asked anew for each answer.
        int score = LayerManager::callPanel("Panel_kuafu_boss", "getScore").i();
        widget.get<UIRichText>("txt_desc").setString(formatText(LangConst["kuafu_boss_exchange_desc"].str(), {total, score}));
        // Tests whether a total is known, not whether it is above 0. The first answer just sets
        // it; going from 120 to 150 then shows a gain of 30. The comparison must come before the
        // new total is stored.
        if (total_) showGain(total - *total_);
        total_ = total;
    }

    static void showGain(int stones) {
        LayerManager::open("Panel_prompt_item", {{"list", List{Record{{"strValue", "I3100011"}, {"intValue", stones}}}}});
    }

    std::optional<int> total_;                     // of the stones that the player has exchanged
};
PANEL(Panel_kuafu_exchange, .noTop = true, .sampleMap = "m82201");
