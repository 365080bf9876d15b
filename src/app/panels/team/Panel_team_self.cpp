// The own team, and what happens to invitations and applications.
#include "app/UserConfig.h"
#include "app/manager/SoundManager.h"
#include "app/panels/team/team_row.h"

// Draws the own team from net() at the start and on each change of the team. The buttons send
// messages and change nothing here; the new state shows once the event arrives. The settings are
// kept apart from this, in UserConfig.
class Panel_team_self : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_team_wddw.csb");
        list_ = Com_listView(widget.get("ListView"), {}, [](Node cell, const Value& member, int place) {
            showTeamRow(cell, member, member["familyname"]);
            // Place 1 is the leader because showTeam() sorts the list that way.
            cell.get("img_duizhang").setVisible(place == 1);
        });
        widget.get("btn_jsdw").onClick([] { net().sendPbMsg(C_553_IdMsg, {{"strValue", net().mTeamId}}); });
        // One button for both cases: it founds a team without one and leaves it otherwise.
        // foundOrLeave() looks at the team when pressed, so it needs no new handler when the title
        // changes.
        widget.get("btn_tcdw").onClick(foundOrLeave);
        bindSettings();
        on(EVENT_TEAM_CHANGED, [this] { showTeam(); });
        showTeam();
        return widget;
    }

private:
    static constexpr const char* kSettings[]{"refuseGroup", "autoAgreeGroup", "unautoAgreeGroup", "gangGroup"};    // one of them is 1

    static void foundOrLeave() {
        if (net().mTeamId.empty()) net().sendPbMsg(C_552_IdMsg, {{"strValue", ""}});
        else net().sendPbMsg(C_559_TeamLeave, {{"id", net().mId}, {"name", net().mOriganlName}});
    }

    void showTeam() {
        bool inTeam = !net().mTeamId.empty();
        List members;
        // The leader goes to the front, everyone else to the end. With B leading, A, B, C grows as
        // A, then B A, then B A C.
        for (const auto& [id, member] : net().mTeamList.fields()) members.insert(member["isLead"] ? 1 : int(members.size()) + 1, member);
        list_.setData(members).setVisible(inTeam);
        widget.get("txt_empty").setVisible(!inTeam);
        // Shown to the leader alone, judged by the own entry in the team's list.
        widget.get("btn_jsdw").setVisible(inTeam && net().mTeamList[net().mId]["isLead"]);
        widget.get<Button>("btn_tcdw").setTitle(inTeam ? LangConst("btn_tuichuteam") : LangConst("btn_chuangjianteam"));
    }

    // Settings count from 0, their nodes from 1: setting 0 is in Panel_1.
    CheckBox boxOf(size_t setting) const { return widget.get("Panel_" + std::to_string(setting + 1)).get<CheckBox>("CheckBox"); }

    void bindSettings() {
        // The stored choice is put into the box before the handler is attached.
        for (size_t i = 0; i < std::size(kSettings); ++i)
            boxOf(i).setSelected(UserConfig::getConf(kSettings[i]).i() == 1).onChange([this, i](bool) { chooseSetting(i); });
    }

    // Ignores the box's new state and writes all four settings, so exactly one is 1 afterwards.
    // Tapping the chosen box again thus leaves it chosen. The file is saved once, after the loop.
    void chooseSetting(size_t chosen) {
        for (size_t i = 0; i < std::size(kSettings); ++i) {
            UserConfig::setConf(kSettings[i], i == chosen ? 1 : 0);
            boxOf(i).setSelected(i == chosen);
        }
        UserConfig::save();
        SoundManager::playClickSound();
    }

    Com_listView list_;
};
PAGE(Panel_team_self);
