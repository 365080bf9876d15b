// The alliances of the city war: the own one, all of them, and the guilds that ask to join. Who may do what is the server's matter.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/city_war/city_war.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/padded_list.h"
#include "app/ui/window.h"

using namespace CityWar;

// Each tab asks the server for its list when it is chosen, and the answers fill the rows. A change
// to the own alliance is not worked into the rows by hand: once it is granted, the own alliance is
// asked for again and showOwnAlliance() redraws everything from the answer. is_create and leads_
// come from there and decide which buttons can be used.
class Panel_kf_wc_lm : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kf_wc_lm.csb");
        members_ = PaddedList(widget.get("lay_1").get("list"), kMemberRows, [this](Node row, const Value& guild) { showMember(row, guild); });
        alliances_ = PaddedList(widget.get("lay_2").get("list"), kTableRows, [this](Node row, const Value& one) { showAlliance(row, one); });
        widget.get("btn_1").onClick([] { net().sendPbMsg(C_2075_NULL); });
        widget.get("btn_2").onClick([this] { ask(C_2074_NULL, {}); });
        widget.get("btn_creat").onClick([this] { ask(C_2070_NULL, {}); });
        widget.get("btn_desc").onClick([] { LayerManager::open("Panel_sys_desc", {{"desc", joinLines(LangConst["txt_syzb_desc_lm"])}}); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_2086_MyLeagueResp, ifGranted([this](const Value& body) { showOwnAlliance(body); }));
        on(S_2084_LeagueListResp, ifGranted([this](const Value& body) { alliances_.show(body["list"]); }));
        on(S_2075_LeagueAppListResp, ifGranted([this](const Value& body) { showApplications(body); }));
        // Set at once, so that rows drawn before the new answer arrives offer no application any
        // more.
        on(S_2070_NULL, ifGranted([this] { is_create = true; }));
        // S_2072 also comes from within the client: the window of the applications dispatches it
        // after each answer.
        on({S_2070_NULL, S_2072_NULL, S_2073_NULL, S_2074_NULL}, ifGranted([] { net().sendPbMsg(C_2086_NULL); }));
        refreshRed();
        // Made after the listeners, so that the answer to what selectTab() asks finds them in
        // place.
        tabs_ = Com_tab({widget.get("btn_3"), widget.get("btn_4")}, [this](int tab) { selectTab(tab); });
    }

private:
    static constexpr size_t kMemberRows = 9;
    static constexpr int kOwnTab = 1;

    // An empty row is nobody's guild, hence the first test.
    static bool isOwnGuild(const Value& guild) { return guild && guild["strValue"] == net().getPlayerValue(Const::net_guild_id); }

    void selectTab(int tab) const {
        widget.get("lay_1").setVisible(tab == kOwnTab);
        widget.get("lay_2").setVisible(tab != kOwnTab);
        net().sendPbMsg(tab == kOwnTab ? C_2086_NULL : C_2084_NULL);
    }

    // The first guild leads it.
    void showOwnAlliance(const Value& alliance) {
        Value guilds = alliance["list"];
        // An empty answer means that the player's guild is in no alliance.
        is_create = bool(alliance);
        // Lists count from 1. With no guilds this entry is empty and leads_ becomes false.
        leads_ = isOwnGuild(guilds[1]);
        for (const char* offer : {"btn_creat", "img_create"}) widget.get(offer).setVisible(!is_create);
        widget.get("lay_members").setVisible(is_create);
        MyUtil::setButtonEnable(widget.get("btn_1"), leads_);
        MyUtil::setButtonEnable(widget.get("btn_2"), !guilds.empty());
        // The title and the rows below need guilds; without any they keep what they had.
        if (guilds.empty()) return;
        // The button sends the same packet in both cases; only the title tells the leader that it
        // ends the alliance for everyone.
        widget.get<Button>("btn_2").setTitle(leads_ ? "解散联盟" : "退出联盟");
        members_.show(guilds);
        LayerManager::cameUnderTheFinger();        // after one was expelled: the next guild
    }

    void showMember(Node row, const Value& guild) {
        row.get<Text>("txt_svr").set(serverOf(guild["strValue2"]));
        row.get<Text>("txt_mengyou").set(guild["strValue3"]);
        // Blank rows and the player's own guild have no such button. Members who do not lead see
        // it on the other rows, but disabled.
        Node expel = row.get("button").setVisible(guild && !isOwnGuild(guild));
        expel.onClick([this, guild] { ask(C_2073_IdMsg, {{"strValue", guild["strValue"]}}); });
        MyUtil::setButtonEnable(expel, leads_);
    }

    void showAlliance(Node row, const Value& alliance) {
        bool hasApplied = alliance["type"] == 1;
        row.get<Text>("txt_mengzhu").set(alliance["name"]);
        row.get<Text>("txt_svr").set(serverOf(alliance["serverid"]));
        row.get<Text>("txt_mengyou").set(alliance["name2"]);
        Button button = row.get<Button>("button").setTitle(hasApplied ? "已申请" : "申请");
        button.setVisible(bool(alliance)).onClick([this, alliance] { apply(alliance); });
        // A guild that is in an alliance cannot apply at all, and one that has applied cannot
        // apply there twice.
        MyUtil::setButtonEnable(button, !is_create && !hasApplied);
    }

    // The row tells of it at once, and takes it back when the server refuses.
    void apply(const Value& alliance) {
        // The refresh runs showAlliance() again, which reads the type: 1 gives the disabled "已申请",
        // 0 the usual button.
        auto mark = [this, alliance](int type) {
            alliance.set("type", type);
            alliances_.refresh();
        };
        mark(1);
        // Result 0 is success and leaves the mark. The callback is bound to the open window, since
        // it redraws rows.
        net().sendPacketCallBack(C_2071_IdMsg, {{"strValue", alliance["id"]}}, whileOpen([mark](const Value&, int result) {
            if (result != 0) mark(0);
        }));
    }

    void showApplications(const Value& applications) const {
        LayerManager::open("Panel_kf_wc_sqlb", {{"msg", applications}});
        // The list is now being looked at, so the flag goes down before the dots here and at the
        // NPC's panel are drawn anew.
        net().setAllianceWaits(false);
        refreshRed();
        LayerManager::callPanel("Panel_kf_wc_npc", "refreshRed");
    }

    void refreshRed() const { RedNodeManager::showRed(widget.get("btn_1"), net().mLianMengRes); }

    Com_tab tabs_;
    PaddedList members_, alliances_;
    bool is_create = false;                        // the player's guild is in an alliance
    bool leads_ = false;
};
PANEL(Panel_kf_wc_lm, .layerLv = 3, .shade = 0, .sampleCommand = "gmalliance");

// {msg = the applications}
class Panel_kf_wc_sqlb : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kf_wc_sqlb.csb");
        list_ = PaddedList(widget.get("list"), kTableRows, [this](Node row, const Value& guild) { showApplication(row, guild); });
        return widget;
    }

    void onOpen(const Value& args) override { list_.show(args["msg"]["list"]); }

private:
    // The values go to the server as intValue, so the order must stay: Agree is 0, Refuse is 1.
    enum Answer { Agree, Refuse };

    void showApplication(Node row, const Value& guild) {
        // The rows are drawn anew on each refresh, so the state is looked up by guild id. Without
        // an entry the row offers its two buttons, with one it shows the text in their place.
        Value given = answers_[guild["strValue"]];
        row.get<Text>("txt_svr").set(guild["strValue2"]);
        row.get<Text>("txt_mengyou").set(guild["strValue3"]);
        // An unanswered row gets the text for a refusal too, but it stays hidden.
        row.get<Text>("txt_state").set(given == int(Agree) ? "已同意" : "已拒绝").setVisible(guild && given);
        row.get("button_1").setVisible(guild && !given).onClick([this, guild] { answer(guild["strValue"], Agree); });
        row.get("button_2").setVisible(guild && !given).onClick([this, guild] { answer(guild["strValue"], Refuse); });
    }

    // The row tells of it at once, and takes it back when the server refuses. The alliance's window hears of it in any case.
    void answer(const Value& guildId, Answer given) {
        answers_.set(guildId, given);
        list_.refresh();
        // Only the taking back is bound to the open window. The callback itself is not, so the
        // event below goes out even if the player has closed the window before the server answers.
        auto takeBack = whileOpen([this, guildId] {
            answers_.remove(guildId);
            list_.refresh();
        });
        net().sendPacketCallBack(C_2072_IntStrMsg, {{"intValue", given}, {"strValue", guildId}}, [takeBack](const Value&, int result) mutable {
            if (result != 0) takeBack();
            // Carries the server's result, so that ifGranted in Panel_kf_wc_lm can tell a refusal
            // from a success.
            net().dispatchEvent(S_2072_NULL, {{"result", result}});
        });
    }

    PaddedList list_;
    Value answers_ = Record{};                     // by guild id
};

// Two guilds in the same shape that showApplications() passes on.
static Value sample() {
    auto guild = [](const char* id, const char* server, const char* name) {
        return Record{{"strValue", id}, {"strValue2", server}, {"strValue3", name}};
    };
    return {{"msg", Record{{"list", List{guild("g14", "s4", "烟雨楼"), guild("g15", "s6", "铁血盟")}}}}};
}
PANEL(Panel_kf_wc_sqlb, .layerLv = 3, .zorder = 101, .shade = 0, .sample = sample);
