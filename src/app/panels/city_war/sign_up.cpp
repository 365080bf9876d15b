// The herald of the city war, and the list of the guilds that have signed up with him.
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/city_war/city_war.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/padded_list.h"
#include "app/ui/window.h"

using namespace CityWar;

// Two windows: the herald's, whose buttons lead to other windows or into the outer city, and the
// sign-up's, which lists the guilds. The herald asks ActiveManager at the moment of the tap, so a
// window left open still follows the opening times. The sign-up window requests its list with
// C_2085_NULL on opening and again after a granted sign-up, so its rows are the server's and never
// put together here.
class Panel_kf_wc_npc : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kf_wc_npc.csb");
        widget.get<UIRichText>("txt_desc").setString(joinLines(LangConst["txt_syzb_desc_npc"]));
        widget.get("btn_1").onClick([] { LayerManager::open("Panel_kf_wc_lm"); });
        widget.get("btn_2").onClick([] {
            if (ActiveManager::activeIsOpen(kSignUp)) LayerManager::open("Panel_kf_wc_bm");
            else net().showErrTxt("当前不在可报名时间内");
        });
        widget.get("btn_enter").onClick([] {
            if (ActiveManager::activeIsOpen(kBattle)) net().enterMap(kOuterCity);
            else net().showError("e_16001");
        });
        var.set("refreshRed", [this] { refreshRed(); });
        return widget;
    }

    void onOpen(const Value&) override { refreshRed(); }

private:
    void refreshRed() const { RedNodeManager::showRed(widget.get("btn_1"), net().mLianMengRes); }
};
PANEL(Panel_kf_wc_npc, .noTop = true);

class Panel_kf_wc_bm : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kf_wc_bm.csb");
        guilds_ = PaddedList(widget.get("list"), kTableRows, [](Node row, const Value& guild) {
            row.get<Text>("txt_svr").set(serverOf(guild["strValue"]));
            row.get<Text>("txt_guide").set(guild["strValue2"]);
            row.get<Text>("txt_mengyou").set(guild["strValue3"]);
        });
        widget.get("btn_1").onClick([this] {
            // The button is only dulled after a sign-up, so a tap still arrives here and gets an
            // explanation instead of sending a second request.
            if (is_bm) net().showErrTxt("您已报名，无法重新报名");
            else ask(C_2069_NULL, {});
        });
        return widget;
    }

    void onOpen(const Value&) override {
        // Both handlers are registered before the request at the end of onOpen goes out, so its
        // answer finds them in place.
        on(S_2085_LeagueSignUpResp, ifGranted([this](const Value& body) {
            setSignedUp(body["count"] == 1);
            guilds_.show(body["list"]);
        }));
        on(S_2069_NULL, ifGranted([this] {
            // Marks the button at once; the list requested next brings the new row and sets the
            // flag again from count.
            setSignedUp(true);
            net().sendPbMsg(C_2085_NULL);
        }));
        net().sendPbMsg(C_2085_NULL);
    }

private:
    void setSignedUp(bool signedUp) {
        is_bm = signedUp;
        widget.get<Button>("btn_1").setBright(!is_bm);
    }

    PaddedList guilds_;
    bool is_bm = false;
};
PANEL(Panel_kf_wc_bm, .layerLv = 3, .shade = 0);
