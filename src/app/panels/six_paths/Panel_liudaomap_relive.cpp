// The own death in the six-path dungeon: back to life at the relive point, or out. {count = relives left, cost = of the next}
// The map's tracker opens it, and closes it when the player is elsewhere.
#include "app/myutil/costs.h"
#include "app/ui/maps/relive.h"
#include "app/ui/window.h"

class Panel_liudaomap_relive : public Panel {
public:
    Node init(const Value& args) override {
        constexpr int kSecondsToDecide = 120;
        widget = LayerManager::LoadWidget("uilayout/UI_liudaomap_relive.csb");
        MyUtil::downAndLoadTexture(widget.get("bg_relive"), "imgbg/relive_bg.jpg", true);
        int count = args["count"].i();
        int cost = args["cost"].i();
        widget.get<Text>("txt_tips").set(cost > 0 ? formatText("消耗%d钻石复活", {cost}) : "本次复活免费");
        widget.get<Text>("txt_count").set(formatText("剩余复活次数：%d", {count}));
        widget.get<Text>("txt_then").set(count > 0 ? "秒后自动复活" : "秒后离开副本");
        MyUtil::showCountDown(widget.get("txt_time"), kSecondsToDecide, {}, whileOpen([this, count] {
            if (count > 0) sendRelive();
            else leaveMap();
        }));
        widget.get("btn_fuhuodian").onClick([this] { sendRelive(); });
        widget.get("btn_out").onClick([this] {
            leaveMap();
            close();
        });
        on(EVENT_SELF_RELIVE, [this] { close(); });
        return widget;
    }

private:
    static void leaveMap() { net().leaveMap(net().mCurMapId); }

    void sendRelive() {
        constexpr int kAtRelivePoint = 1;
        auto closeIfAlive = [this] {
            if (playerValue(Const::net_hp) > 0) close();
        };
        ask(C_395_Int2IdMsg, {{"intValue", kAtRelivePoint}, {"intValue2", 0}},
            {.store = reliveCallBack, .draw = [this] { close(); }, .refused = closeIfAlive});
    }
};
PANEL(Panel_liudaomap_relive, .layerLv = 3, .shade = 0, .closeNoDelay = true, .notAutoClose = true, .notEsc = true,
      .sample = [] { return Value{{"count", 2}, {"cost", 30}}; });
