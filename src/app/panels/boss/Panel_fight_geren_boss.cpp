// On the map of a personal boss: whom to kill, and the time left for it.
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

// Shows which boss to kill and how long is left. Each update sends a request, and the answer comes
// back through the listener that init sets up, so the text and the countdown change only when a
// message arrives.
class Panel_fight_geren_boss : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_bossjz_geren_map.csb"));
        bindLeave("确认退出此副本？");
        on(S_3011_Int2Str2Msg, ifTold([this](const Value& body) { onRecvMsg_3011(body); }));
        return widget;
    }

    void onUpdate(const Value&) override { net().sendPbMsg(C_3011_NULL); }

private:
    void onRecvMsg_3011(const Value& state) {
        if (state["strValue"]) bossName_ = state["strValue"].str();
        // A strValue2 with text wins over strValue; if neither comes, the earlier name stays.
        if (!state["strValue2"].str().empty()) bossName_ = state["strValue2"].str();
        // Without intValue2 the boss counts as alive. The text shows 1 - alive of 1 kills: alive 1
        // gives 0, alive 0 gives 1.
        int alive = state.has("intValue2") ? state["intValue2"].i() : 1;
        band.get<UIRichText>("txt_desc").setString(LangConst("jz_boss_txt2", escapeMarkup(bossName_), 1 - alive, 1));
        fitBand();
        countDown(state["intValue"].num() / 1000, AppUtil::kShortClock, AtZero::Leave);
    }

    std::string bossName_;
};
MAP_TRACKER(Panel_fight_geren_boss, .sampleMap = "m32701");
