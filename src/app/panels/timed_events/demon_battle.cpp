// The demon infection: those whom the demons kill change sides. Its tracker, and its ranking.
#include <cmath>
#include <optional>

#include "app/control/skill/SkillControl.h"
#include "app/panels/timed_events/event_tracker.h"

namespace {

// Apart from kUnknown, which side_ holds until the player's own side is told, these are the
// numbers that come in "intValue" of S_1952.
enum Side { kUnknown = -1, kBeforeOutbreak, kMinion, kImmortal, kDemonGod, kLastImmortal };

// Chooses the text by the new side and, for a minion or an immortal, also by the side before: from
// kImmortal to kMinion the player was killed, from kDemonGod to kMinion only the strength is lost.
// An empty text means that nothing is announced, as for kBeforeOutbreak to kMinion.
std::string_view ownAnnouncement(int before, int now) {
    switch (now) {
        case kDemonGod: return "你被感染成为魔神，获得了强大的力量，去感染更多的人吧！";
        case kLastImmortal: return "你已化身为最后的上仙，能力值暴涨，扫除所有魔神成员吧！";
        case kMinion:
            if (before == kImmortal || before == kLastImmortal) return "你被魔神成员杀害，变成了魔神成员快去感染别人吧。";
            return before == kDemonGod ? "你失去了狂暴的力量，变为一个普通的爪牙。" : "";
        case kImmortal:
            if (before == kBeforeOutbreak) return "瘟疫爆发，部分玩家已经被感染成为魔神成员，小心！";
            if (before == kMinion || before == kDemonGod) return "你获得了净化，重新成为了仙班的一员。";
            return before == kLastImmortal ? "仙班的危机已经过去，你卸下责任，再次成为一个普通人。" : "";
        default: return "";
    }
}

std::string_view othersAnnouncement(int now) { return now == kLastImmortal ? "最后的仙班已经变为顽强的幸存者，能力大幅提升！" : ""; }

// Rounds up, so 1200 ms give 2 s and a time that is not quite over does not show as 0.
double secondsOf(const Value& milliseconds) { return std::ceil(milliseconds.num() / 1000); }

}  // namespace

// Asks for the times once in init and is then driven by four messages: sides, ranking, end and own
// points. It keeps the last side and points to compare with the next, and the ranking to hand to
// the ranking panel.
class Panel_demon : public EventTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_qunying_track.csb"));
        bindHelp("qunyingbattle");
        bindLeave();
        widget.get("btn_jifen").onClick([this] { LayerManager::open("Panel_demon_rank", {{"list", ranking_}}); });
        net().sendPacketCallBack(C_1951_NULL, {}, whileOpen([this](const Value& times, int result) {
            if (result == 0) showTimes(secondsOf(times["strValue"]), secondsOf(times["strValue2"]));
        }));
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_1952_IntStr2Msg, ifTold([this](const Value& change) { changeSide(change["strValue"], change["intValue"].i()); }));
        on(S_1953_ZombieJifenResp, ifGranted([this](const Value& ranks) { showPlace(ranks["list"]); }));
        on(S_1955_IdMsg, ifTold([this](const Value& end) { countDown(secondsOf(end["strValue"])); }));
        on(S_1956_IntIdMsg, ifTold([this](const Value& own) { showPoints(own["intValue"].i()); }));
    }

private:
    // Both times are seconds from now. One until the end wins and starts the clock; otherwise the
    // time until the start opens the waiting panel. If neither is above 0, nothing happens.
    void showTimes(double toStart, double toEnd) {
        if (toEnd > 0) countDown(toEnd);
        else if (toStart > 0) LayerManager::open("Panel_time_altas", {{"panel", name}, {"time", toStart}, {"open_type", 1}});
    }

    void changeSide(const Value& playerId, int side) {
        constexpr int kBottomLine = 4;
        bool isOwn = playerId == net().mId;
        // The title over the head changes for whichever player is named; what follows the
        // announcement concerns the player's own side alone.
        net().showAvatarMapTitle(playerId, MyUtil::getMapTitleRes(side));
        std::string_view announcement = isOwn ? ownAnnouncement(side_, side) : othersAnnouncement(side);
        // Until the own side is known nothing is announced, not even about others, so the first
        // report of it passes in silence.
        if (side_ != kUnknown && !announcement.empty()) net().showErrTxt(announcement, List{kBottomLine});
        if (!isOwn) return;
        // Must come after the announcement, which compares the old side with the new one.
        side_ = side;
        // Runs at each report of the own side, even an unchanged one, and after side_ has been
        // set.
        net().dispatchEvent(EVENT_SKILL_LOCKBYVALUE, {{"datas", net().getLimitSkills()}});
        SkillControl::initAutoQueue();
    }

    void showPlace(const Value& ranking) {
        ranking_ = ranking;
        // Stands if the player is not in the list: with 20 entries it says that the place is
        // beyond the 20th.
        std::string place = formatText("%d名以外", {ranking.size()});
        // Counts down to 1, so the best place wins if the name occurs twice, and an empty list
        // skips the loop. The unsigned index stops at 0 and does not wrap.
        for (size_t at = ranking.size(); at >= 1; --at)
            if (ranking[at]["strValue"] == net().mOriganlName) place = std::to_string(at);
        widget.get<Text>("txt_rank_index").set(place);
    }

    void showPoints(int points) {
        constexpr int kLowerMiddle = 7;
        widget.get<Text>("txt_score").set(Value(points));
        // The first total only sets the mark, so points from before the panel opened are not told
        // as a gain. After 10, a total of 15 tells 5, while 10 or less tells nothing.
        if (points_ && points > *points_) tellPoints(points - *points_, List{kLowerMiddle});
        points_ = points;
    }

    int side_ = kUnknown;
    Value ranking_;
    std::optional<int> points_;
};
MAP_TRACKER(Panel_demon, .maps = {"m80801", "m80802"});

// {list}: the ranking so far.
class Panel_demon_rank : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_qunying_rank.csb");
        // The message has its entries under "list" just like the panel's own arguments, so both go
        // through onUpdate, and an open ranking stays current.
        on(S_1953_ZombieJifenResp, ifGranted([this](const Value& ranks) { onUpdate(ranks); }));
        return widget;
    }

    void onUpdate(const Value& args) override { showRanking(widget.get("list_rank"), args["list"], "intValue"); }
};
PANEL(Panel_demon_rank, .sampleMap = "m80801");
