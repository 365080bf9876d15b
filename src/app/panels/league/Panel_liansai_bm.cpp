// What the HUD's league button shows: whether the guild has signed up, what comes next and when, and the way to the league's NPC.
#include "app/manager/config/GameConfigManager.h"
#include "app/panels/league/league.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

using namespace League;

// The next point comes from the local tables and is shown in init() without waiting. Whether the
// guild has signed up is known only to the server, so onOpen() binds the answer first and then
// asks.
class Panel_liansai_bm : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_liansai_enter.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_kfls_1.jpg", true);
        MyUtil::downAndLoadTexture(widget.get("img_mark"), "imgbg/img_kfls_bg.png", true);
        widget.get<Text>("Text_1").set("联赛期间帮会成员退出帮会后无法重新加入帮会，请谨慎操作！");
        widget.get("btn_enter").onClick([this] {
            net().fly2Npc(GameConfigManager::getKflsParamsByKey("world_npcid"));
            close();
        });
        showNextPoint();
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_2251_SignUpResp, ifTold([this](const Value& body) {
            bool signedUp = isSignedUp(body["self"]);
            showSignedUp(widget.get<Text>("txt_state"), signedUp);
            showArtOver(widget.get("Image_12"), signedUp ? "img_kfls_10.png" : "img_kfls_12.png");
        }));
        net().sendPbMsg(C_2251_NULL);
    }

private:
    void showNextPoint() const {
        auto [left, point] = GameConfigManager::getCurKfLsLeftTime();
        // With no named point ahead, the title and the countdown stay as the layout has them.
        if (!point["name"]) return;
        std::string title = point["name"].str();
        // Once the league is over, the point's name stands alone, without a colon or a countdown.
        if (int of = point["key"].i(); of < Over) {
            bool isBattle = of >= FirstHeat && of != Top64Preparation;
            // Points of battle stages come in pairs, an odd index for the start and an even one
            // for the end, so index 5 adds the word for "begins" and index 6 that for "ends".
            if (isBattle) title += point["index"].i() % 2 == 1 ? "开始" : "结束";
            title += ":";
            Text time = widget.get<Text>("txt_value_time");
            MyUtil::showCountDown(time, left / 1000, AppUtil::kClock, [time] { time.set("已开始"); });
        }
        widget.get<UIRichText>("txt_title_time").setString(title);
    }
};
PANEL(Panel_liansai_bm);
