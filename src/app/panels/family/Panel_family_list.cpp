// All guilds of the server: a player without one applies here, a member declares war.
#include <set>

#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"

// Lists the server's guilds with one button per row, whose deed depends on the player: without a
// guild it applies or withdraws, with one it declares war. onOpen clears what the last visit left
// and asks for the list; the answer goes to guilds_, and showList hands the filtered guilds to the
// list view, which has showGuild draw each row. Wars declared after the list came are remembered
// by id in hostile_ and withoutButton_.
class Panel_family_list : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_liebiao.csb");
        list_ = Com_listView(widget.get("ListView_1"), List{}, [this](Node cell, const Value& guild) { showGuild(cell, guild); });
        filter_ = widget.get<CheckBox>("cbx").onChange([this](bool) { showList(); });
        MyUtil::bindText2CheckBox(filter_);
        widget.get("bnt_anniu_0").onClick([] { LayerManager::open("Panel_family_create"); });
        onWhileShown(S_871_RowseFamilyResp, ifGranted([this](const Value& guilds) {
            guilds_ = guilds["list"];
            showList();
        }));
        // The handler reads no id from the message, so it takes the guild from target_; with no
        // war button tapped since opening there is nothing to mark.
        onWhileShown(S_909_IdMsg, ifGranted([this] {
            if (!target_) return;
            hostile_.insert(target_.str());
            withoutButton_.insert(target_.str());
            list_.refresh();
        }));
        return widget;
    }

    void onOpen(const Value&) override {
        // Emptied before showList, so that the rows of the last visit are gone while the new list
        // is on its way.
        guilds_ = target_ = {};
        hostile_.clear();
        withoutButton_.clear();
        filter_.setSelected(false).setVisible(!isInGuild());
        widget.get("bnt_anniu_0").setVisible(!isInGuild());
        widget.get("txt_war").setVisible(isInGuild());
        showList();
        net().sendPbMsg(C_871_NULL);
    }

private:
    enum Admission { AtOnce = 1, OnApproval };

    // lastTime is as old as the list, which is asked for only on opening; hostile_ adds the wars
    // declared since.
    bool isHostile(const Value& guild) const { return !guild["lastTime"].str().empty() || hostile_.contains(guild["id"].str()); }

    void showList() const {
        List shown;
        for (const Value& guild : guilds_.items())
            if (!filter_.selected() || guild["type"] == AtOnce) shown.push(guild);
        list_.setData(shown);
    }

    void showGuild(Node cell, const Value& guild) {
        // Strictly less: with a limit of 50, a guild of 49 has room and one of 50 is full.
        bool hasRoom = guild["count"].num() < Guild::memberLimit(guild["lv"]).num();
        bool hostile = isHostile(guild);
        cell.get<Text>("txt_paimin_1").set(guild["index"]);
        cell.get<Text>("txt_minchen_1").set(guild["familyName"]);
        cell.get<Text>("txt_dengji_1").set(guild["lv"]);
        cell.get<Text>("txt_bangzhu_1").set(net().getRealName(guild["name"]));
        cell.get<Text>("txt_renshu_1").set(hasRoom ? "未满" : "已满").setColor(metTint(hasRoom));
        cell.get<Text>("txt_zhuangtai3").set(hostile ? "敌对" : "和平").setColor(metTint(!hostile));

        // The button's word is settled in rising order of weight: the application first, then the
        // player's own membership, then hostility. A member thus reads 宣战 whatever the status, and
        // 已宣战 once the guild is hostile.
        const bool applied = guild["status"].i() != 0;
        const char* deed = applied ? "取消" : "加入";
        if (isInGuild()) deed = "宣战";
        cell.get<Text>("txt_jiaru").set(hostile ? "已宣战" : deed);
        Node button = cell.get("btn_anniu");
        button.setVisible(guild["id"] != Guild::ownId() && !withoutButton_.contains(guild["id"].str()));
        // Grey only where a new application would meet a full guild. Withdrawing one and declaring
        // war need no room.
        MyUtil::setGray(button, !hasRoom && !applied && !isInGuild());
        button.onClick([this, guild] { isInGuild() ? declareWar(guild) : apply(guild); });
    }

    void declareWar(const Value& guild) {
        target_ = guild["id"];
        if (isHostile(guild)) return;
        // The id is captured here because target_ may change before the player confirms.
        PromptManager::showPrompt(LangConst("family_war"), whileOpen([this, id = guild["id"]] {
            ask(C_909_IdMsg, {{"strValue", id}}, {.store = [this, id] { hostile_.insert(id.str()); }, .draw = [this] { list_.refresh(); }});
        }));
    }

    // Or withdraws the application.
    void apply(const Value& guild) {
        // Folds any status but 0 into 1, so that 1 - applied below flips it: applying turns 0 into
        // 1, withdrawing turns 1 into 0.
        int applied = guild["status"].i() == 0 ? 0 : 1;
        ask(C_852_IntStrMsg, {{"strValue", guild["id"]}, {"intValue", applied}}, [this, guild, applied] {
            if (guild["type"] != OnApproval) return;
            guild.set("status", 1 - applied);
            if (!applied) net().showErrTxt("已发送申请");
            list_.refresh();
        });
    }

    Com_listView list_;
    CheckBox filter_;
    Value guilds_, target_;                        // target: the id of the guild whose war button was tapped last
    std::set<std::string> hostile_, withoutButton_;            // by id, since the list came
};
PAGE(Panel_family_list);
