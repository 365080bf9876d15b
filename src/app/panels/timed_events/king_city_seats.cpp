// The battle for the king's city, as a page: when it opens, its rules, and the five seats that the ruling guild's leader fills.
#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/wardrobe.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"
#include "core/clock.h"
#include "core/durations.h"

namespace {

// Shows when the battle opens, its rules, and who holds each of the five seats. The reply to 1040
// draws the seats, and for the leader of the ruling guild each seat gets a button that dismisses
// its holder or appoints one. To appoint, the page remembers the seat, asks for the guild's
// members with 857, and lists them in a box; choosing one sends 1042. After a change of seats 1040
// is asked again, so that the page ends up showing what the server holds.
constexpr int kSeats = 5;
// The values are sent as "intValue2" of 1042, so their order must stay.
enum Decision { kAppoint, kDismiss };

std::string numberedText(int number) { return LangConst["pc_hczb_" + std::to_string(number)].str(); }

// Seat 1 has the text pc_hczb_29 and seat 5 has pc_hczb_33. 0 stands for a member without a seat,
// as in the list of members.
std::string seatName(int seat) {
    constexpr int kBeforeSeatNames = 28;
    return seat == 0 ? "无" : numberedText(kBeforeSeatNames + seat);
}

// The seat is appended as a digit, ch0011 to ch0015, which holds for seats of one digit only.
Value titleEffect(int seat) { return GameConfigManager::getGameTitleById("ch001" + std::to_string(seat))["icoUrl"]; }

}  // namespace

class Panel_activity_xyzb_base : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xyzb_main.csb");
        showOpening();
        // The text may say "today", which is out of date once the day has changed.
        onWhileShown(EVENT_DAY_UPDATE, [this] { showOpening(); });
        // The order matters: the seats take over the state of the rules first, and the rules then
        // become the opposite of the seats. Whatever was visible before, exactly one of the two is
        // visible after a click.
        widget.get("btn_guize").onClick([rules = widget.get("lay_guize"), seats = widget.get("lay_1")] {
            seats.setVisible(rules.visible());
            rules.setVisible(!seats.visible());
        });
        widget.get("btn_qianwang").onClick([this] {
            net().enterMap("m80601");
            // Before the battle the page stays open, though the map is entered all the same.
            if (isOpen_) close();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        showRules();
        for (int seat = 1; seat <= kSeats; ++seat) {
            seatPart<Text>("txt_seat_", seat).set(seatName(seat));
            MyUtil::showBinEffect(titleEffect(seat), seatPart("title_", seat), {.scale = 1.2f});
        }
        on(S_1040_KingCityMsgPanelResp, ifTold([this](const Value& seats) { showSeats(seats); }));
        on(S_857_RowsMemberResp, ifTold([this](const Value& guild) {
            // The flag is used up by the first reply, so that a later one, asked for by another
            // window, does not open the box again.
            if (std::exchange(appoints_, false)) showMembers(guild["list"]);       // the guild's window asks for them, too
        }));
        net().sendPbMsg(C_1040_NULL);
    }

    // The box of members is taken down along with the page.
    void onClose(bool) override { hideMembers(); }

private:
    template <class T = Node> T seatPart(const char* part, int seat) const { return widget.get<T>(part + std::to_string(seat)); }

    void showOpening() {
        ActiveManager::NextOpening next = ActiveManager::getXyzbOpenLeftTime();
        Text time = widget.get<Text>("txt_time");
        // An opening time of 0 means that none is known, and then a small "left" must not pass for
        // a battle that has begun.
        if (next.runs || (next.at != 0 && next.left < 1)) {
            showRunning();
        } else if (next.at == 0) {
            time.set("暂未开启");
        } else if (next.left < kHourSeconds) {
            auto write = [](double left) { return AppUtil::formatTimer(left, AppUtil::kMinutesInWords) + "后开启"; };
            MyUtil::showCountDown(time, next.left, write, [this] { showRunning(); });
        } else if (next.left < AppUtil::getZeroDownTime(net().getServerTimeSecond())) {
            Clock::Date start = Clock::localDate(Value(next.at).i64());
            time.set(formatText("今日%02d:%02d开启", {start.hour, start.minute}));
        } else {
            time.set(AppUtil::formatSeconds2Date(next.at) + "开启");
        }
    }

    void showRunning() {
        isOpen_ = true;
        widget.get<Text>("txt_time").set("正在进行中...").setColor(Const::COLOR_GREEN);
    }

    void showRules() const {
        constexpr int kLines = 12, kRewardEffect = 470100;
        std::string rules;
        for (int line = 1; line <= kLines; ++line) rules += numberedText(line);
        widget.get<UIRichText>("txt").setString(rules);
        MyUtil::showBinEffect(titleEffect(1), widget.get("node_ch"), {.scale = 1.5f});
        MyUtil::showBinEffect(kRewardEffect, widget.get("node_cash"));
    }

    // The seats ----------------------------------------------------------------------------------------------------

    void showSeats(const Value& seats) {
        constexpr int kLeader = 1;
        std::string guild = seats["familyName"].str();
        widget.get<Text>("lb_family").set("仙域帮会:" + guild);
        // Both conditions are needed: the leader of another guild, or a plain member of the ruling
        // one, gets no buttons.
        bool rules = net().getPlayerValue(Const::net_guild_title).i() == kLeader && net().getPlayerValue(Const::net_guild_name) == guild;
        for (int seat = 1; seat <= kSeats; ++seat) {
            Value holder = seats["list"][seat];
            // An entry without an id is an empty seat. It is passed on as an empty Value, because
            // showHolder tells the two cases apart by that alone.
            showHolder(seat, holder["id"].str().empty() ? Value() : holder);
            seatPart("btn_", seat).setVisible(rules);
        }
    }

    void showHolder(int seat, const Value& holder) {
        seatPart<Text>("name_", seat).set(holder ? net().getRealName(holder["name"]) : "");
        seatPart("img_", seat).setVisible(!holder);
        PlayerFigure(seatPart("node_modle_", seat)).show(holder ? Look::ofHolder(holder) : Look{});
        // The title and the action come from the same holder, captured when the seat is drawn, so
        // the button does what it says.
        seatPart<Button>("btn_", seat).setTitle(holder ? "罢免" : "任命").onClick([this, seat, holder] {
            if (holder) return dismiss(seat, holder["id"]);
            // The member list knows nothing of the seat, so it is kept here until appoint sends
            // it.
            seatToFill_ = seat;
            appoints_ = true;
            net().sendPbMsg(C_857_IdMsg, {{"strValue", net().getPlayerValue(Const::net_guild_id)}});
        });
    }

    void dismiss(int seat, const Value& holderId) {
        ask(C_1042_Int2StrMsg, {{"strValue", holderId}, {"intValue", seat}, {"intValue2", kDismiss}}, [this, seat] {
            // The seat is emptied at once; the reply to 1040 then redraws all five.
            showHolder(seat, {});
            net().sendPbMsg(C_1040_NULL);
        });
    }

    // Whom to appoint ----------------------------------------------------------------------------------------------

    void showMembers(const Value& members) {
        // A box that is still open goes first, or members_ would lose hold of it and it could no
        // longer be removed.
        hideMembers();
        members_ = popUp(widget, "UI_xyzb_members.csb");
        Com_listView(members_.get("listv_people"), members, [this](Node cell, const Value& member) {
            cell.get<Text>("txt_name").set(net().getRealName(member["name"]));
            cell.get<Text>("txt_job").set(LangConst["familyTitle"][member["rank"].i()]);
            cell.get<Text>("txt_zhiwei").set(seatName(member["kingCityPosition"].i()));
            cell.get<Text>("txt_zhandouli").set(member["zhanDouLi"]);
            // The player's own row has no button.
            cell.get("btn_renming").setVisible(member["id"] != net().mId).onClick([this, id = member["id"]] { appoint(id); });
        });
    }

    // Removes the shade, and the box with it. It is also called when no box has been opened, so it
    // relies on an empty members_ being harmless here.
    void hideMembers() const { members_.parent().remove(); }

    void appoint(const Value& memberId) {
        auto drawAnswer = [this] {
            hideMembers();
            net().showErrTxt("任命成功！");
            net().sendPbMsg(C_1040_NULL);
        };
        // A refusal closes the box too, but leaves the seats as they are drawn.
        ask(C_1042_Int2StrMsg, {{"strValue", memberId}, {"intValue", seatToFill_}, {"intValue2", kAppoint}},
            {.draw = drawAnswer, .refused = [this] { hideMembers(); }});
    }

    bool isOpen_ = false;                          // the battle
    int seatToFill_ = 1;
    bool appoints_ = false;                        // the guild's members were asked for that
    Node members_;                                 // the box, on its shade
};
PANEL(Panel_activity_xyzb_base);
