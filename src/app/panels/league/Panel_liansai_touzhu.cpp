// Before a bet on a guild: how many have bet on whom, and whether the player still may.
//
// {zhanqu_id = the war zone, sele_info = the guild's team text, team_list = those of its round, in the order of their matches}
#include "app/manager/config/GameConfigManager.h"
#include "app/panels/league/league.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/padded_list.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

constexpr size_t kRankRows = 6;

// {the ticket's id, "least-most"}; nothing in a stage without bets.
Value betCostOf(int stage) {
    for (const Value& entry : util::splitList(GameConfigManager::getKflsParamsByKey("world_touzhu_re")).items())
        if (Value parts = util::splitList(entry, "#"); parts[1].i() == stage) return util::splitList(parts[2], ",");
    return {};
}

void showRank(Node row, const Value& rank, const FullName& guild, const Value& bettors) {
    row.get<Text>("txt_rank").set(rank);
    row.get<Text>("txt_family").set(guild.withChannel());
    row.get<Text>("txt_count").set(bettors);
}

}  // namespace

// Two answers fill the panel: the ranking of the guilds by bettors, and the player's own bets,
// which decide whether the buttons or a notice are shown. The bet itself is made in
// Panel_touzhu_sele, opened from here.
class Panel_liansai_touzhu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_liansai_touzhu.csb");
        ranking_ = PaddedList(widget.get("list_family"), kRankRows, [](Node row, const Value& entry, int rank) {
            if (entry) showRank(row, rank, FullName::ofIdFirst(entry["strValue"].str()), entry["intValue"].i());
            else showRank(row, {}, {}, {});
        });
        widget.get("btn_ok").onClick([this] { bet(); });
        widget.get("btn_cancel").onClick([this] { close(); });
        MyUtil::bindHelp(widget.get("txt_desc"), "kfsl_touzhu");
        return widget;
    }

    void onOpen(const Value& args) override {
        // The four fields are set before the requests, as query() sends zone_ and the answers are
        // compared with chosen_ and round_.
        zone_ = args["zhanqu_id"].i();
        stage_ = League::stage();
        chosen_ = FullName::ofTeam(args["sele_info"].str());
        round_ = args["team_list"];
        on(S_2260_ItemSell, ifGranted([this](const Value& body) { showRanking(body["list"]); }));
        on(S_2259_WorldFamilyInfo, ifGranted([this](const Value& body) { takeBets(body["list"]); }));
        on(S_2257_NULL, ifGranted([this] {
            query(C_2259_Int2IdMsg, League::stage());          // for the marks of the bracket
            close();
        }));
        query(C_2260_Int2IdMsg, stage_);
        query(C_2259_Int2IdMsg, stage_);
    }

private:
    enum class Check { Allowed, Unknown, OnThisGuild, OnItsRival };

    void query(int request, int stage) const { net().sendPbMsg(request, {{"intValue", zone_}, {"intValue2", stage}}); }

    void showRanking(const Value& entries) const {
        List sorted;
        // The entries are copied into a list of their own, which is then sorted by bettors, most
        // first.
        for (const Value& entry : entries.items()) sorted.push(entry);
        sorted.sort([](const Value& a, const Value& b) { return a["intValue"].i() > b["intValue"].i(); });
        ranking_.show(sorted);

        // Ranks count from 1. If the chosen guild is not in a list of 6, the search ends at 7: its
        // row then shows rank 0, and its count is read from the empty position behind the list.
        size_t rank = 1;
        while (rank <= sorted.size() && FullName::ofIdFirst(sorted[rank]["strValue"].str()).id != chosen_.id) ++rank;
        showRank(widget.get("item_self"), rank <= sorted.size() ? rank : 0, chosen_, sorted[rank]["intValue"].i());
    }

    void takeBets(const Value& bets) {
        // The record is set even when the player has no bets. An empty record means that the
        // server has answered, which checkIsCanTouZhu() tells apart from nothing.
        touzhu_data = Record{};
        for (const Value& bet : bets.items()) touzhu_data.set(bet["strValue"].str(), bet["intValue"].i());
        refreshState();
    }

    Check checkIsCanTouZhu() const {
        if (!touzhu_data) return Check::Unknown;
        // A bet on the chosen guild is looked for first, so it is reported as such before the
        // rival is considered.
        if (touzhu_data.has(chosen_.id)) return Check::OnThisGuild;
        auto idAt = [this](size_t position) { return FullName::ofTeam(round_[position].str()).id; };
        // Neighbours in the round play each other: 1 with 2, 3 with 4. A guild at 3 looks for bets
        // on 4, and one at 4 for bets on 3.
        for (size_t position = 1; position <= round_.size(); ++position)
            if (idAt(position) == chosen_.id && touzhu_data.has(idAt(position % 2 == 1 ? position + 1 : position - 1)))
                return Check::OnItsRival;
        return Check::Allowed;
    }

    void refreshState() const {
        Check check = checkIsCanTouZhu();
        for (const char* button : {"btn_ok", "btn_cancel"}) widget.get(button).setVisible(check == Check::Allowed);
        Text notice = widget.get<Text>("txt_notice");
        // Only takeBets() calls this, after it has filled the record, so Unknown does not arise
        // here and the second text stands for a bet on the rival.
        notice.set(check == Check::OnThisGuild ? formatText("已下注(%d张)", {touzhu_data[chosen_.id]}) : "同一场比赛仅能投注一个选手");
        notice.setVisible(check != Check::Allowed);
    }

    void bet() const {
        // The check runs again on each press. While the bets are unknown the press does nothing,
        // and a stage without a cost entry does not open the next panel either.
        Check check = checkIsCanTouZhu();
        if (check == Check::OnThisGuild) net().showError("e_shenjiezhengba11");
        if (check == Check::OnItsRival) net().showError("e_shenjiezhengba10");
        Value cost = betCostOf(stage_);
        if (check != Check::Allowed || !cost) return;
        LayerManager::open("Panel_touzhu_sele", {{"cost_info", cost}, {"zhanqu_id", zone_}, {"jieduan", stage_}, {"family_id", chosen_.id}});
    }

    int zone_ = 0, stage_ = 0;
    FullName chosen_;
    Value round_;
    Value touzhu_data;                             // guild id -> the player's tickets; nothing until the server has told
    PaddedList ranking_;
};

static Value sample() {
    return {{"zhanqu_id", 1}, {"sele_info", "yy_s2.青云门;g1"}, {"team_list", List{"yy_s2.青云门;g1", "morv_s3.醉仙盟;lg3"}}};
}
PANEL(Panel_liansai_touzhu, .layerLv = 3, .zorder = 90, .shade = 0, .sample = sample);
