// The boss that guilds of several servers fight over: its tracker, and the ranking of their damage in per mille.
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/current_map.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

// What differs between the two bosses that share this tracker. onOpen picks one by the map.
struct Variant {
    int request;
    const char* help;
    const char* rewards;                           // of GameKuaFuCityConst: before the honour upgrade opens, "#", and from then on
};
constexpr Variant kHonour{C_2087_NULL, "kf_ry_boss", "familyBossReward"};
constexpr Variant kAscension{C_2088_NULL, "kf_fs_boss", "fsBossReward"};

// Per mille to per cent with one decimal: 125 becomes "12.5%".
std::string percentOf(const Value& perMille) { return formatText("%.1f%%", {perMille.num() / 10}); }
// For shares of damage, where one decimal cannot show less than 1 per mille: 1 gives "0.1%", 0
// gives "<0.1%". The boss's health goes through percentOf instead, so that 0 reads as "0.0%".
std::string shareOf(const Value& perMille) { return perMille.num() > 0 ? percentOf(perMille) : "<0.1%"; }

}  // namespace

class Panel_kf_boss_track : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_kf_boss_track.csb"));
        // The lambda reads msg_ at the click, so the ranking starts from the newest state and
        // needs no request of its own.
        widget.get("btn_family").onClick([this] { LayerManager::open("Panel_kf_boss_rank", {{"msg", msg_}}); });
        widget.get<UIRichText>("txt_weimingzhi").setString(LangConst["kf_ry_gs_desc"]);
        pinAboveHud(widget.get("bg_desc"));
        return widget;
    }

    void onOpen(const Value&) override {
        // One handler serves both answers, since just one of the two requests is sent below. It is
        // registered before the request goes out.
        on({S_2087_KfFamilyBoss, S_2088_KfFamilyBoss}, ifTold([this](const Value& body) { showBoss(body); }));
        // Any map other than m83053 counts as the honour variant.
        const Variant& variant = net().mCurMapId == "m83053" ? kAscension : kHonour;
        net().sendPbMsg(variant.request);
        bindHelp(variant.help);
        bool isUpgraded = game::getSvrOpenDay() >= GameConfigManager::getGameRongYuZaiBianConstByKey("soDay").i();
        Value rewards = util::splitList(GameConfigManager::getGameKuaFuCityConst(variant.rewards), "#");
        // The parts are counted from 1. With a soDay of 8, open day 7 takes the first part and
        // open day 8 the second.
        MyUtil::showItems(widget.get("list_reward"), rewards[isUpgraded ? 2 : 1]);
    }

    // The title and the question asked on leaving both carry the map's name, so they are set here
    // and not in init, which knows no map yet. Without a name the question speaks of "此地图".
    void onUpdate(const Value&) override {
        Value map = currentMap()["name"];
        setTitle(map);
        bindLeave(formatText("确定要退出%s吗？<br/><font color='#FF0000'>退出将清除对BOSS累计伤害<br/>请谨慎操作！！！</font>",
                             {map ? map : "此地图"}));
    }

private:
    void showBoss(const Value& boss) {
        // Kept whole, because the ranking needs the "list" and "selfHp" that this tracker does not
        // show.
        msg_ = boss;
        // An empty time leaves the countdown as it is.
        if (!boss["time"].str().empty()) countDown(CrossMaps::secondsOf(boss["time"]));
        std::string owner = boss["familyName"].str();
        widget.get<Text>("txt_biaochehp").set(percentOf(boss["hp"]));
        widget.get<Text>("txt_yuanbao").set(owner.empty() ? "无" : owner);
    }

    Value msg_;                                    // the last state, for the ranking
};
MAP_TRACKER(Panel_kf_boss_track, .maps = {"m83003", "m83053"});

// {msg = the state of the boss}
class Panel_kf_boss_rank : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kf_boss_rank.csb");
        // Starts empty; showRanking fills it, first from the state passed in the arguments and
        // then from the answers that arrive while the dialog is open.
        ranks_ = Com_listView(widget.get("list_rank"), List{}, {.showItemBg = true, .fadeIn = false}, showGuild);
        return widget;
    }

    void onOpen(const Value& args) override {
        on(S_2087_KfFamilyBoss, ifTold([this](const Value& body) { showRanking(body); }));
        showRanking(args["msg"]);
    }

private:
    static void showGuild(Node row, const Value& guild, int rank) {
        // The player's own guild stands out in green. strValue2 is the guild's id, strValue its
        // name and intValue its damage in per mille.
        bool isOwn = guild["strValue2"] == net().getPlayerValue(Const::net_guild_id);
        Color color = isOwn ? Const::COLOR_GREEN : Color{229, 213, 167};
        row.get<Text>("txt_rank").set(Value(rank)).setColor(color);
        row.get<Text>("txt_name").set(guild["strValue"]).setColor(color);
        row.get<Text>("txt_fenshu").set(shareOf(guild["intValue"])).setColor(color);
    }

    void showRanking(const Value& boss) const {
        ranks_.setData(boss["list"]);
        // The player's own share, also in per mille, so 0 reads "<0.1%" here too.
        widget.get<Text>("txt_damage").set(shareOf(boss["selfHp"]));
    }

    Com_listView ranks_;
};
PANEL(Panel_kf_boss_rank, .noTop = true, .sampleCommand = "gmguildboss");
