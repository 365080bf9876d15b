// Offline hosting by level: its activation, the levels that each add an hour, and the start.
#include "app/const/GlobalDef.h"
#include "app/control/AIManager.h"
#include "app/manager/config/hangup.h"
#include "app/panels/hangup/hang_up_page.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

// Shows one of two views, activation or hosting, chosen by the answer to the 3027 query that
// onOpen sends. The hosting view is drawn at once, before that answer arrives. Drawing it also
// puts the level row in force into cur_cfg, from which the start button takes the hours, so it
// must have been drawn before a start.
constexpr int kActivateGlow = 470017;

class Panel_hangup : public HangUpPage {
public:
    Node init(const Value&) override {
        load("UI_hangup.csb");
        const char* picture = WINDOWS_APP ? "imgbg/bg_hangup_pc_1.jpg" : "imgbg/bg_hangup_1.jpg";
        for (const char* view : {"panel_hangup", "panel_active"})
            MyUtil::downAndLoadTexture(widget.get(view).child("img_bg"), picture, true);
        widget.get("btn_jihuo").onClick([this] { ask(C_3038_NULL, {}, [this] { updateHangUpUI(); }); });
        widget.get("btn_start").onClick([this] {
            // The hours are set first, because clickStartHangup may reach AIManager::startHangUp
            // before it returns.
            AIManager::setHangTime(cur_cfg["time"].num());
            clickStartHangup(net().mCurMapId);
        });
        on(S_3027_TempMap, ifGranted([this](const Value& state) {
            if (state["status"] == 1) updateHangUpUI();
            else updateActiveUI();
        }));
        return widget;
    }

    void onOpen(const Value&) override {
        updateHangUpUI();
        net().sendPbMsg(C_3027_NULL);
    }

private:
    Node showView(std::string_view view) const {
        // Compares the text and not the pointers, since view is a string_view.
        for (const char* each : {"panel_hangup", "panel_active"}) widget.get(each).setVisible(each == view);
        return widget.get(view);
    }

    void updateActiveUI() const {
        Node view = showView("panel_active");
        // Rows count from 1, and the level of the first is the one that activation needs; the text
        // is green from that level on.
        int needed = GameConfigManager::getGameHangupLv()[1]["level"].i();
        view.get<UIRichText>("txt_active_desc").setString(LangConst("txt_hangup2"));
        view.get<UIRichText>("txt_lv").setString(LangConst("txt_hangup1", net().mLevel >= needed ? "00ff00" : "ff0000", needed));
        MyUtil::showBinEffect(kActivateGlow, view.get("btn_jihuo"));
    }

    void updateHangUpUI() {
        Node view = showView("panel_hangup");
        const Value rows = GameConfigManager::getGameHangupLv();
        const int level = net().mLevel;
        const int first = rows[1]["level"].i();
        const int last = rows[rows.size()]["level"].i();
        view.get("lay_level").get<Text>("txt_lv").set(Value(level));
        // With a first level of 50 and a last of 100, level 70 fills 20 of 50. Below the first
        // level, max keeps the amount at 0.
        Com_progressBar(view.get("lay_jindutiao")).setAmount(std::max(0, level - first), last - first);

        cur_cfg = rows[1];
        // Milestone n belongs to row n + 1, as the first row has no mark. The last reached row
        // wins, so the rows must ascend by level; below them all, cur_cfg stays at the first row.
        for (size_t milestone = 1; milestone < rows.size(); ++milestone) {
            const Value row = rows[milestone + 1];
            bool reached = level >= row["level"].i();
            if (reached) cur_cfg = row;
            Node mark = view.get("img_lb").find("img_" + std::to_string(milestone));
            mark.get<Image>("img_bg").load(reached ? "hangup_2.png" : "hangup_3.png");
            mark.get<Text>("txt_lv").set(row["level"]);
            mark.get<UIRichText>("txt_hour").setString(LangConst("txt_hangup3", reached ? "00ff00" : "E6D4BD", 1));
        }
        view.get<UIRichText>("txt_desc").setString(LangConst("txt_hangup4", cur_cfg["time"]));
    }

    Value cur_cfg;                                 // the row of GameHangupLv that is in force
};
PANEL(Panel_hangup, .daily = true);
