// The guild league. The stage at its opening chooses the page: signing up, the groups' matches, or the knock-out rounds.
#include <algorithm>
#include <cmath>
#include <optional>

#include "app/AppUtil.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/league/knockout_page.h"
#include "app/panels/league/league.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/actions.h"

using namespace League;

namespace {

// The drop-down offers this many groups, numbered from 1.
constexpr int kGroups = 8;
constexpr char kHeatsMap[] = "m90301", kDuelMap[] = "m90302";

std::string dateOf(const Value& point) {          // it is not known before a season has begun
    if (net().getPlayerValue(Const::attr_kfls_time).num() == 0) return "待定";
    return AppUtil::formatSeconds2Date(std::floor(point["start_time"].num() / 1000), AppUtil::kMonthDayAndTime);
}

std::string timetableLine(const Value& point) { return point["name"].str() + "：<font color='#00ff00'>" + dateOf(point) + "</font>"; }

// From the opening of the point's stage to its close.
std::string spanOf(const Value& point) {
    Value points = GameConfigManager::getAllKfLsPPGame1();
    // Odd points open a stage and the even ones after them close it. Index 3 stays 3 and index 4
    // becomes 3, so both give the span from point 3 to point 4.
    int opening = point["index"].i() - (point["index"].i() + 1) % 2;
    return dateOf(points[opening]) + " - " + dateOf(points[opening + 1]);
}

// Its text is the guild's full name, ";" and that of its leader. Nothing empties the row.
void showSignUpEntry(Node row, const Value& entry) {
    // An absent entry gives an empty string here, which passes through the splitting below and
    // leaves both names empty.
    std::string names = entry["strValue"].str();
    // Either name may hold ";", but the leader's begins as the guild's does.
    size_t mark = names.find(";" + FullName(names).channel + "_");
    // Without the guild's channel after a ";", the last ";" parts the names. If there is none at
    // all, the whole text is the guild's and the leader stays empty.
    if (mark == std::string::npos) mark = names.rfind(';');
    FullName guild(names.substr(0, mark));
    FullName leader(mark == std::string::npos ? "" : names.substr(mark + 1));
    // The check on the entry leaves the cell blank where a plain conversion would put a number for
    // a row without a guild.
    row.get<Text>("txt_rank").set(entry ? Value(entry["intValue"].i()) : Value());
    row.get<Text>("txt_family").set(guild.withServer());
    row.get<Text>("txt_platform").set(leader.channelTitle());
    row.get<Text>("txt_power").set(entry ? Value(entry["intValue2"].num()) : Value());
}

// Fills one row for both kinds of match: three guilds up to the last heat, two after it. The stage
// is read anew for each row instead of being taken from the panel.
void showMatch(Node row, const Value& match) {
    const Value teams[]{match["strValue"], match["strValue2"], match["strValue3"]};
    // One own guild among the three marks every slot of the row as selected, not just its own.
    bool isSelfTeam = std::ranges::any_of(teams, [](const Value& team) { return isOwnGuild(FullName::ofTeam(team.str())); });
    bool isOfThree = stage() <= LastHeat;
    row.get("slot_3").setVisible(isOfThree);
    row.get("vs_2").setVisible(isOfThree);
    for (int seat : {1, 2, 3}) {
        FullName guild = FullName::ofTeam(teams[seat - 1].str());
        // An empty team text is a free pass: the slot shows the word for a bye and hides the
        // server.
        bool isBye = teams[seat - 1].str().empty();
        const Node slot = row.get("slot_" + std::to_string(seat));
        if (isSelfTeam) showArtOr(slot, "img_list_1.png", "cell.selected");
        else showArtOr(slot, "img_list.png", "cell");
        slot.get<Text>("txt_name").set(isBye ? "轮空" : guild.name);
        slot.get<Text>("txt_server").set(guild.home()).setVisible(!isBye);
    }
    // The row is arranged last, when it is settled which slots are visible and how long their
    // texts are.
    Layout::arrange(row);
}

}  // namespace

// The three pages live in one layout and selectTab() shows one of them. The server's S_2250 answer
// carries the player's war zone and group, and showPlacement() spreads them from there: to the
// group's labels, the request for its matches, the bracket and the conditions for signing up.
class Panel_liansai_base : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_liansai_base.csb");
        MyUtil::downAndLoadTexture(widget.get("img_mark"), "imgbg/img_kfls_bg.png", true);
        signUp_ = widget.get("lay_bm");
        groups_ = widget.get("lay_pp");
        finals_ = widget.get("lay_taotai");
        for (const Node& page : {signUp_, groups_, finals_})
            page.get("btn_reward").onClick([] { LayerManager::open("Panel_liansai_reward"); });
        return widget;
    }

    void onOpen(const Value&) override {
        // The stage is stored before the pages are set up, because initGroups() reads it for its
        // texts and its drop-down.
        stage_ = stage();
        initSignUp();
        initGroups();
        initAllTaoTaiGame();
        // This handler uses group_ and knockout_, which the calls above create, so it is bound
        // after them and before the request goes out.
        on(S_2250_Int3IdMsg, ifGranted([this](const Value& body) { showPlacement(body["intValue"].i(), body["intValue2"].i()); }));
        on(EVENT_SHOW_MAP_EXIT, [this] { close(); });
        if (stage_ == SignUp) selectTab(signUp_);
        else selectTab(stage_ >= Preparation && stage_ <= Top64 ? groups_ : finals_);
        net().sendPbMsg(C_2250_NULL);
    }

private:
    void selectTab(Node chosen) const {
        // The pages are switched before the request below, since showPlacement() asks for the
        // bracket only if the knock-out page is visible.
        for (const Node& page : {signUp_, groups_, finals_}) page.setVisible(page == chosen);
        if (chosen == signUp_) net().sendPbMsg(C_2251_NULL);
        net().sendPbMsg(C_2250_NULL);
    }

    void showPlacement(int zone, int group) {
        showGroup(zone, group);
        askForMatches(group);
        if (finals_.visible()) knockout_->askForBracket(zone);
        showConditions(zone);
    }

    void enter(const char* map) const {
        close();
        net().enterMap(map);
    }

    // Signing up ---------------------------------------------------------------------------------------------------

    void initSignUp() {
        Text time = signUp_.get<Text>("txt_time");
        // The time left comes in milliseconds and the countdown takes whole seconds, so 61,900
        // becomes 61.
        double seconds = std::floor(GameConfigManager::getCurKfLsLeftTime().left / 1000);
        MyUtil::showCountDown(time, seconds, AppUtil::kClock, [time] { time.set("已结束").setColor(Const::COLOR_RED); });
        MyUtil::bindHelp(signUp_.get("btn_role"), "kfsl_ruler");
        signUp_.get("btn_bm").onClick([this] {
            PromptManager::showPrompt("报名后活动期间帮会无法进行踢人、加人操作！确认报名吗？", whileOpen([this] { ask(C_2252_NULL, {}); }));
        });
        entrants_ = Com_listView(signUp_.get("list_family"), List{}, {.showItemBg = true}, showSignUpEntry);
        on(S_2251_SignUpResp, ifGranted([this](const Value& body) { showEntrants(body); }));
        // A sign-up that went through changes nothing on the page by itself. It asks for the list
        // again, and showEntrants() then updates the rows, the state and the button together.
        on(S_2252_NULL, ifGranted([] { net().sendPbMsg(C_2251_NULL); }));
    }

    void showEntrants(const Value& reply) const {
        bool signedUp = isSignedUp(reply["self"]);
        entrants_.setData(reply["list"]);
        // A guild that has not signed up gets an emptied row of its own.
        showSignUpEntry(signUp_.get("item_self"), signedUp ? reply["self"] : Value());
        showSignedUp(signUp_.get<Text>("txt_state"), signedUp);
        MyUtil::setButtonEnable(signUp_.get("btn_bm"), !signedUp);
    }

    // Both conditions are lists with an entry for each war zone, picked by the zone's number. A
    // zone without an entry falls back to 35 days and a power of 5000000.
    void showConditions(int zone) const {
        auto ofZone = [zone](const char* key, const Value& otherwise) {
            Value entry = util::splitList(GameConfigManager::getKflsParamsByKey(key))[zone];
            return entry ? entry : otherwise;
        };
        signUp_.get<UIRichText>("txt_add_rule")
            .setString(formatText("1.开服时间<font color='#00FF00'>%d</font>天及以上<br/>2.帮主战力达到<font color='#00FF00'>%s</font>",
                                  {ofZone("world_day", 35).i(), ofZone("world_zl", "5000000")}));
    }

    // The groups ---------------------------------------------------------------------------------------------------

    void initGroups() {
        // Without a named next point the title and the time keep what the layout holds.
        if (Value next = GameConfigManager::getCurKfLsLeftTime().point; next["name"]) {
            groups_.get<UIRichText>("txt_count_title").setString(next["name"]);
            groups_.get<Text>("txt_time").set(spanOf(next));
        }
        // The heats' round is the stage's number less one, which ties this text to the values of
        // League's stages. Before the first heat neither branch applies and the layout's text
        // stays.
        if (stage_ > LastHeat) groups_.get<Text>("Text_12_0").set("64晋32");
        else if (stage_ >= FirstHeat) groups_.get<Text>("Text_12_0").set(formatText("海选赛第%d轮", {stage_ - 1}));
        groups_.get("img_loading").get("img").run(act::forever(act::rotateBy(1, 180)));
        MyUtil::bindHelp(groups_.get("btn_rule"), "kfsl_ruler");
        groups_.get("btn_enter").onClick([this] {
            // The heats and the later duels are fought on different maps, and LastHeat is the last
            // stage that leads to the first of them.
            if (getCanEnterState()) enter(stage_ <= LastHeat ? kHeatsMap : kDuelMap);
            else net().showErrTxt("活动时间未到");
        });
        initPPTeamList();
        initAllGameTime();
        matches_ = Com_listView(groups_.get("list_pp").setVisible(false), List{}, showMatch);
        on(S_2253_WorldGroupResp, ifTold([this](const Value& body) { showMatches(body["list"]); }));
    }

    void initPPTeamList() {
        List names;
        for (int group = 1; group <= kGroups; ++group) names.push(formatText("%d小组", {group}));
        auto pickGroup = [](const Value& group) { askForMatches(group.i()); };
        // While the guilds are still being paired the drop-down refuses a choice, as there are no
        // matches to look up.
        auto isIdle = [this] { return !isMatching_; };
        group_ = dropDown(groups_.get("img_liebiaoxialabg"),
                          {.choices = DropDown::numbered(names), .picked = pickGroup, .allowed = isIdle, .list = "list_grade"});
        // After the heats there are no groups left to choose from, so the drop-down is hidden but
        // still exists for showGroup().
        group_.setVisible(stage_ <= LastHeat);
    }

    void initAllGameTime() const {
        Com_listView(groups_.get("list_time"), GameConfigManager::getAllKfLsPPGameTime(),
                     [](Node cell, const Value& point) { cell.get<UIRichText>("txt_point").setString(timetableLine(point)); });
    }

    void showGroup(int zone, int group) const {
        Text team = groups_.get<Text>("txt_team");
        Text zoneName = groups_.get<Text>("Text_12_1");
        // Before the first heat no group has been drawn, so the numbers in the reply are not shown
        // and the labels say that matching is under way.
        if (stage() < FirstHeat) {
            team.set("匹配中").setColor(Const::COLOR_RED);
            zoneName.set("***");
            group_.showText("***");
            return;
        }
        team.set(formatText(stage() <= LastHeat ? "%d战区%d小组" : "%d战区", {zone, group}));
        zoneName.set(formatText("%d战区", {zone}));
        group_.choose(group);
    }

    static void askForMatches(int group) { net().sendPbMsg(C_2253_Int2IdMsg, {{"intValue", 0}, {"intValue2", group}}); }

    // An empty list is taken to mean that the pairing is not done: the spinner replaces the list
    // and the drop-down is locked until a reply brings matches.
    void showMatches(const Value& matches) {
        isMatching_ = matches.empty();
        groups_.get("img_loading").setVisible(isMatching_);
        matches_.setData(matches).setVisible(!isMatching_);
    }

    // The knock-out rounds -----------------------------------------------------------------------------------------

    void initAllTaoTaiGame() {
        knockout_.emplace(finals_);
        // The points fill team_item_1, team_item_2 and so on in the table's order, so the layout
        // needs a text for each point of the table.
        int round = 0;
        for (const Value& point : GameConfigManager::getAllKfLsTTGameTime().items())
            finals_.get<UIRichText>("team_item_" + std::to_string(++round)).setString(timetableLine(point));
        finals_.get("btn_enter").onClick([this] {
            // The order of the checks decides which reason the player reads: the league being over
            // comes before the wrong time, and that before the guild not playing in this round.
            if (stage_ >= Over) net().showErrTxt("活动已结束");
            else if (!getCanEnterState()) net().showErrTxt("活动时间未到");
            else if (!knockout_->checkIsGameTeam()) net().showErrTxt("您的帮会没有参与本轮比赛资格");
            else enter(kDuelMap);
        });
    }

    int stage_ = 0;                                // at the opening
    Node signUp_, groups_, finals_;
    Com_listView entrants_, matches_;
    DropDown group_;
    bool isMatching_ = false;                      // the server has not paired the guilds yet
    // It is optional because it is built on finals_, which init() has to find first.
    std::optional<KnockoutPage> knockout_;
};
PANEL(Panel_liansai_base);
