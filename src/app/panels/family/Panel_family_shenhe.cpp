// Those who want to join the guild; officers answer them, or let everybody in.
#include "app/myutil/job_name.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"
#include "app/ui/players/player_row.h"

// Lists the applicants and sends the officers' answers. The list is asked for on opening and at
// each EVENT_FAMILY_APPLY, and S_867 replaces it. An answered applicant is taken out locally,
// without waiting for a new list. The box for automatic entry starts from the guild info and
// changes only through askAutomatic().
class Panel_family_shenhe : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_shenhe.csb");
        list_ = Com_listView(widget.get("ListView_1"), List{}, [this](Node cell, const Value& player) { showApplicant(cell, player); });
        automatic_ = widget.get<CheckBox>("cbx").onChange([this](bool wanted) { askAutomatic(wanted); });
        MyUtil::bindText2CheckBox(automatic_);
        on(EVENT_FAMILY_APPLY, [] { net().sendPbMsg(C_867_NULL); });
        on(S_867_RowseappResp, ifGranted([this](const Value& applicants) {
            // An answer without a list leaves the present rows standing.
            if (applicants["list"]) list_.setData(applicants["list"]);
        }));
        return widget;
    }

    void onOpen(const Value&) override {
        automatic_.setSelected(net().getFamilyInfoByKey("auto") == On);
        net().sendPbMsg(C_867_NULL);
    }

private:
    // On is 0 and Off is 1, against the usual sense of a flag: a ticked box goes out as 0, and a
    // stored "auto" of 0 ticks it. Changing the order would turn the setting round.
    enum Automatic { On, Off };
    enum Answer { Accept, Refuse };

    void showApplicant(Node cell, const Value& player) {
        cell.get<Text>("txt_wanjia_0").set(net().getRealName(player["name"]));
        cell.get<Text>("txt_zhiye_0").set(jobName(player["vocation"].i()));
        cell.get<Text>("txt_dengji_0").set(player["lv"]);
        cell.get<Text>("txt_zhandouli_0").set(player["zhanDouLi"]);
        cell.get("btn_agree").onClick([this, id = player["id"]] { answer(id, Accept); });
        cell.get("btn_disagre").onClick([this, id = player["id"]] { answer(id, Refuse); });
        cell.onClick([player] {
            using namespace PlayerMenu;
            // The menu gets a copy of its own, so extending it leaves the row in the list as it
            // was.
            Value copy = player.copy();
            copy.extend();
            open(copy, {Inspect, Chat, Trade, Friend, Team, Blacklist}, besideGuildList());
        });
    }

    // The row goes whatever the server says; its next list brings back who still waits.
    void answer(const Value& id, Answer answer) {
        net().sendPacketCallBack(C_868_FamilyAnswerReq, {{"type", answer}, {"list", List{id}}}, whileOpen([this, id](const Value&, int) {
            List others;
            // Starts from the rows present when the reply comes, not those at the click. If two
            // applicants are answered quickly, each reply removes its own and does not bring the
            // other back.
            for (const Value& player : list_.getData().items())
                if (player["id"] != id) others.push(player);
            list_.setData(others);
            LayerManager::cameUnderTheFinger();    // the next applicant
        }));
    }

    // The box shows only what the server has confirmed.
    void askAutomatic(bool wanted) {
        // The tap has already switched the box, so it is put back at once and set again only on
        // success. A refusal then needs no handling of its own.
        automatic_.setSelected(!wanted);
        ask(C_866_IntIdMsg, {{"intValue", wanted ? On : Off}},
            {
                .store = [](const Value&, const Value& sent) { net().reSetFamilyInfoByKey("auto", sent["intValue"]); },
                .draw = [this, wanted] { automatic_.setSelected(wanted); },
            });
    }

    Com_listView list_;
    CheckBox automatic_;
};
PANEL(Panel_family_shenhe, .shade = 0, .noTop = true);
