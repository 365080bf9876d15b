// The first page of the guild window: the guild's record, its notice and its log.
#include <map>

#include "app/manager/config/levels.h"
#include "app/myutil/full_name.h"
#include "app/panels/family/guild.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/empty_list.h"
#include "app/util.h"
#include "engine/actions.h"
#include "engine/input.h"

namespace {

// Asks for four things on opening and draws each part as its answer comes: the record, the
// contribution, the log and the player's own row among the members. level_ and funds_ keep what
// the upgrade page needs. The notice is a small state machine around editing_: focus starts it,
// and saving, cancelling or leaving the box ends it, always through setEditing. The player's post
// and the server's age decide together who sees the buttons.
constexpr char kEdit[] = "编辑公告", kSave[] = "保存公告";

// In the server's first days the notice is fixed, and only the leader manages the guild.
bool isEarly() {
    // Day 3 still counts as early, and day 4 is the first on which the notice can be changed.
    constexpr int kLastEarlyDay = 3;
    return game::getSvrOpenDay() <= kLastEarlyDay;
}

// The items are the time and then the arguments of the action.
std::string logLine(const Value& action, const Value& items) {
    // Items count from 1, so item 1 is the time and names start at item 2.
    auto name = [&](int item) { return MyUtil::shownName(items[item]); };
    auto plain = [&](int item) { return escapeMarkup(items[item].str()); };
    std::string text;
    // The order of the names follows the text and not the items: some actions put item 3 before
    // item 2. An action that is not listed gives an empty string, without even the time.
    if (action == "family_126" || action == "family_e172" || action == "family_e173") text = LangConst(action, name(2));
    else if (action == "pc_family99") text = LangConst("family99", name(3), name(2), Guild::postName(items[4]));
    else if (action == "family_e170") text = LangConst(action, name(2), plain(4), Guild::currencyName(items[3]), plain(5));
    else if (action == "family_e171") text = LangConst(action, name(3), name(2));
    else return "";
    return plain(1) + "  " + text;
}

}  // namespace

class Panel_family_info : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_xinxi.csb");
        MyUtil::downAndLoadTexture(widget.get("img_diban"), "imgbg/bh_diban.jpg", true);
        log_ = widget.get<ListView>("ListView_1");
        initNotice();
        widget.get("bnt_shengji").onClick([this] { openUpgrade(); });
        widget.get("btn_enter").onClick([this] {
            net().fly2Npc("N1010126", true);
            close();
        });
        onWhileShown(EVENT_FAMILY_INFO, [this] { showRecord(); });
        onWhileShown(EVENT_FAMILY_JOB_CHANGE, [this] { showPost(); });
        onWhileShown(S_911_FamilyJXPaiMingResp, [this] { show("txt_banggong_0", Guild::contribution()); });
        onWhileShown(EVENT_ATTRIBUTE_CHANGE,
                     ifChanged({Const::attr_family_gongxian}, [this] { show("txt_banggong_0", Guild::contribution()); }));
        onWhileShown(S_855_IntStrMsg, ifGranted([this](const Value& outcome) { showUpgrade(outcome); }));
        onWhileShown(S_857_RowsMemberResp, ifGranted([this](const Value& members) { showOwnRow(members); }));
        onWhileShown(S_917_LotteryExchangeResp, ifGranted([this](const Value& log) { showLog(log); }));
        return widget;
    }

    void onOpen(const Value&) override {
        // 0 means that no record has come yet, which keeps openUpgrade from working with the level
        // of an earlier visit.
        level_ = 0;
        log_.clear();
        setEditing(false);
        showPost();
        net().sendMsgAndGetFamilyInfo();
        net().sendPbMsg(C_911_NULL);
        net().sendPbMsg(C_917_NULL);
        net().sendPbMsg(C_857_IdMsg, {{"strValue", Guild::ownId()}});
    }

private:
    void show(std::string_view text, const Value& value) const { widget.get<Text>(text).set(value); }

    // The record -------------------------------------------------------------------------------------------------

    void showRecord() {
        const Value& guild = net().getFamilyInfo();
        // Goes first because it sets level_, from which the member limit and the bonuses are
        // looked up.
        showLevel(guild["lv"].i(), guild["money"]);
        show("txt_minchen_0", guild["familyname"]);
        show("txt_bangzhu_0", net().getRealName(guild["name"]));
        show("txt_renshu_0", guild["count"].str() + "/" + Guild::memberLimit(level_).str());
        showNotice(guild["info"].str());
        showPost();
        showBonuses();
    }

    void showLevel(int level, const Value& funds) {
        level_ = level;
        funds_ = funds;
        show("txt_dengji_0", level);
        show("txt_zijin_0", funds);
    }

    void showBonuses() const {
        Value row = GameConfigManager::getGameFamilyUpLvByLv(level_);
        // at runs beside the labels from 1 to 3 and moves on in the last use of the loop body. It
        // advances for a missing attribute too, whose line is merely hidden.
        for (int at = 1; const std::string label : {"txt_gongji", "txt_fangyu", "txt_shengming"}) {
            Value attribute = row["magicIds"][at];
            widget.get(label).parent().setVisible(bool(attribute));
            show(label, GameConfigManager::getMagicNameById(attribute));
            show(label + "_0", MyUtil::getMagicValueTxt(attribute, row["magicPars"][at++]));
        }
    }

    void showPost() const {
        int post = Guild::ownPost();
        // Leader is the lowest number that manages; a smaller one is shut out by the first test.
        // The upper end is Leader in the early days and Deputy afterwards.
        bool manages = post >= Guild::Leader && post <= (isEarly() ? Guild::Leader : Guild::Deputy);
        show("txt_zhiwu_0", Guild::postName(post));
        notice_.setTouchable(manages);
        edit_.setVisible(manages);
        widget.get("bnt_shengji").setVisible(manages);
        Layout::arrange(widget.get("lay_buttons"));
    }

    void showOwnRow(const Value& members) {
        // Corrects the text of the post from the member list; the buttons still follow
        // Guild::ownPost().
        for (const Value& member : members["list"].items())
            if (member["id"] == net().mId) show("txt_zhiwu_0", Guild::postName(member["rank"]));
    }

    void showUpgrade(const Value& outcome) {
        // An outcome of 1 is a success. The level is then raised here and the new funds are taken
        // from the answer, without asking for the record again.
        if (outcome["intValue"] == 1) showLevel(level_ + 1, outcome["strValue"]);
    }

    void openUpgrade() const {
        if (level_ == 0) return;                   // the record has not come yet
        // No row for the next level means that the highest one has been reached.
        if (!GameConfigManager::getGameFamilyByLv(level_ + 1)) return net().showError("family_99");
        LayerManager::open("Panel_family_upgrade", {{"familyLv", level_}, {"familyMoney", funds_}});
    }

    // The log ----------------------------------------------------------------------------------------------------

    void showLog(const Value& log) {
        constexpr size_t kDayLength = 10;          // "2024-05-17", then a separator
        // Dates written year first sort as text in order of time, so the reversed order puts the
        // newest day on top.
        std::map<std::string, std::string, std::greater<>> days;
        for (const Value& entry : log["list"].items()) {
            std::string text = entry["strValue2"].str();
            // Skips actions without a diary text, and entries with nothing after the date. The
            // length test also protects the cut below: with 10 characters, substr(11) would throw.
            if (!LangConst["family_diarys"][entry["strValue"]] || text.size() <= kDayLength) continue;
            std::string& lines = days[text.substr(0, kDayLength)];
            // From "2024-05-17 12:30" the key is "2024-05-17" and the rest, from character 11 on,
            // is "12:30". Entries of one day are joined by line breaks.
            util::addPart(lines, "<br/>", logLine(entry["strValue"], splitAroundNames(text.substr(kDayLength + 1))));
        }
        log_.clear();
        for (const auto& [day, lines] : days) {
            Node item = log_.pushModel();
            item.get<Text>("txt_day").set(day);
            item.get<UIRichText>("txt_lines").setString(lines);
            Layout::arrange(item);
        }
        log_.doLayout().jumpToPercent(0);
        sayIfEmpty(log_, days.empty());
    }

    // The notice -------------------------------------------------------------------------------------------------

    void initNotice() {
        notice_ = widget.get<EditBox>("tf_input").onEvent([this](std::string_view event) { onNoticeEvent(event); });
        edit_ = widget.get<Button>("bnt_bianji");
        edit_.onClick([this] { tapEdit(); });
        widget.get("bnt_bianji_0").onClick([this] { stopEditing(); });

        // A touch ends the input before it reaches the button, which must still be the one that saves when the finger lifts.
        auto lift = [this](const Touch&) {
            pressingEdit_ = false;
            stopEditingUnlessTyping();
        };
        // Notes the press and returns it in one go, so that only a touch on a visible button is
        // followed to its end.
        auto press = [this](const Touch& touch) { return pressingEdit_ = edit_.shown() && edit_.hit(touch.point); };
        Input::listen(edit_.add(Node::create()), {.began = press, .ended = lift, .cancelled = lift});
    }

    void showNotice(std::string text) const {
        // An answer that arrives during editing must not overwrite what is being typed.
        if (editing_) return;
        if (text.empty()) text = "暂无公告";
        // The server's text marks line breaks as <br/> and the box uses real ones; saveNotice
        // turns them back.
        util::replaceAll(text, "<br/>", "\n");
        notice_.set(isEarly() ? Guild::kFirstNotice : text);
    }

    static bool mayEdit() {
        if (isEarly()) net().showErrTxt("开服三天后可修改公告");
        return !isEarly();
    }

    void onNoticeEvent(std::string_view event) {
        if (event == "ended") stopEditingUnlessTyping();
        if (event != "began") return;
        // Focus alone does not start editing. In the early days the box is left again at once,
        // after mayEdit has shown its message.
        if (mayEdit()) setEditing(true);
        else notice_.blur();
    }

    // The first tap just focuses the box, whose "began" event then turns editing on. A tap during
    // editing saves.
    void tapEdit() {
        if (!mayEdit()) return;
        if (editing_) saveNotice();
        else notice_.focus();
    }

    void saveNotice() {
        std::string text = notice_.text();
        // An empty notice is refused and editing goes on.
        if (text.empty()) return net().showError("family_102");
        util::replaceAll(text, "\n", "<br/>");
        // Editing ends whether the server accepts the text or not.
        auto done = [this] { stopEditing(); };
        ask(C_854_Str2Msg, {{"strValue", text}, {"strValue2", Guild::ownId()}}, {.draw = done, .refused = done});
    }

    void stopEditingUnlessTyping() {
        // Put off until after the current event, when the focus has settled. Editing goes on if
        // the finger is on the button, a request is under way or the box has the focus again.
        widget.after(0, [this] {
            if (!pressingEdit_ && !isAsking() && EditBox::focused() != notice_) setEditing(false);
        });
    }

    void stopEditing() {
        // The blur may bring an "ended" event and with it a delayed check, which then finds
        // editing already off and changes nothing.
        notice_.blur();
        setEditing(false);
    }

    void setEditing(bool editing) {
        constexpr double kBreath = 1;              // s
        // Repeated calls change nothing, so the callers need not check, and the breathing
        // highlight does not start over.
        if (editing == editing_) return;
        editing_ = editing;
        edit_.setTitle(editing ? kSave : kEdit);
        widget.get("bnt_bianji_0").setVisible(editing);
        Node highlight = widget.get("img_breath");
        // The endless fade has to be stopped first, or it would go on beside the new action.
        // Editing fades in and out in turns of 1 s; its end fades out once.
        highlight.stopAllActions();
        highlight.run(editing ? act::forever(act::sequence({act::fadeIn(kBreath), act::fadeOut(kBreath)})) : act::fadeOut(kBreath));
    }

    ListView log_;
    EditBox notice_;
    Button edit_;
    int level_ = 0;
    Value funds_;
    // pressingEdit_ is true from the touch on the edit button until the finger lifts or the touch
    // is cancelled.
    bool editing_ = false, pressingEdit_ = false;
};
PAGE(Panel_family_info);
