// Gathers fodder for the guild's beast: one of four grades, to be taken or tried for again.
#include "app/manager/buff/BuffManager.h"
#include "app/panels/family/guild.h"

// Asks the server for a grade, runs a bar for five seconds and then marks the result, which the
// player takes or, below the top grade, tries to improve. grade_ is what the panel shows, waits_
// whether fodder may still lie with the server. They differ while the bar runs: grade_ is 0, but
// waits_ is already true.
class Panel_family_play_qifu_siliao : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kGuaranteePrice = 20;
        widget = LayerManager::LoadWidget("UI_banghui_shenshou_caiji.csb");
        guarantee_ = widget.get<CheckBox>("cbx");
        on(EVENT_UPDATE_BUFF, [this] { showPrivilege(); });
        showPrivilege();
        Text offer = widget.get<Text>("txt_03").set(formatText("勾选后必定采集到顶级饲料，消耗%d钻石", {kGuaranteePrice}));
        MyUtil::bindNode2CheckBox(offer, guarantee_);

        // Grades are counted from 1 in the order of byIndex(), so that order must agree with the
        // grade numbers in the server's answers.
        for (int grade = 1; const Value& fodder : Guild::byIndex(GameConfigManager::getGameFamilygod()).items())
            MyUtil::setItemInfo(placeOf(grade++), {.id = fodder["itemId"], .count = 1, .is_bind = true});

        widget.get("btn_caiji").onClick([this] { gather(); });
        widget.get("btn_recj").onClick([this] {
            if (grade_ == kTopGrade) net().showErrTxt("已经是顶级饲料，无法重新获取，请您确认采集");
            else gather();
        });
        widget.get("btn_sure").onClick([this] {
            // Cleared once the request is on its way, because both callbacks close the panel and
            // onClose() would otherwise send C_890 again.
            if (ask(C_890_NULL, {}, {.draw = [this] { close(); }, .refused = [this] { close(); }})) waits_ = false;
        });
        showGrade(0);
        return widget;
    }

    // What was gathered, and maybe paid for, would be lost.
    void onClose(bool byDispose) override {
        if (waits_ && !byDispose) net().sendPbMsg(C_890_NULL);
    }

private:
    static constexpr int kTopGrade = 4;

    // It guarantees the top grade for nothing, and ends at midnight.
    static bool isPrivileged() { return BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_szmj); }

    void showPrivilege() const {
        // The box may go for the privileged, as gather() asks for the guarantee on their behalf.
        guarantee_.setVisible(!isPrivileged());
        widget.get("txt_szmj").setVisible(isPrivileged());
    }

    Node placeOf(int grade) const { return widget.get("Image_item_" + std::to_string(grade)); }

    void gather() {
        constexpr double kSeconds = 5;
        auto runBar = [this](const Value& answer) {
            int grade = answer["intValue"].i();
            // Other numbers have no picture for placeOf() to find, so neither bar nor result is
            // shown for them.
            if (grade < 1 || grade > kTopGrade) return;
            // Hides the buttons of the previous result. With "btn_caiji" disabled as well, no
            // second attempt can start while the bar runs.
            showGrade(0);
            MyUtil::setButtonEnable(widget.get("btn_caiji"), false);
            Node bar = widget.get("sprite").setVisible(true);
            Com_progressBar(bar).runPercentFromTo(kSeconds, 0, 100, [this, grade] { showGrade(grade); });
        };
        // Remembers the state before this attempt. If grade 2 is waiting and another try is
        // refused, waits_ returns to true and closing still takes the grade 2. After a refused
        // first try it returns to false.
        const bool waited = waits_;
        if (ask(C_889_IntIdMsg, {{"intValue", guarantee_.selected() || isPrivileged() ? 1 : 0}},
                {.draw = runBar, .refused = [this, waited] { waits_ = waited; }}))
            waits_ = true;
    }

    void showGrade(int grade) {                    // 0: none yet
        grade_ = grade;
        // Grade 0 shows only "btn_caiji", grades 1 to 3 show "btn_sure" and "btn_recj", and grade
        // 4 only "btn_sure".
        bool canImprove = grade > 0 && grade < kTopGrade;
        widget.get<Text>("txt_tip").set(canImprove ? "差一点就能获得最优质的饲料了，再试试吧！" : "采集获得后记得去喂养哦");
        widget.get("btn_caiji").setVisible(grade == 0);
        widget.get("btn_sure").setVisible(grade > 0);
        widget.get("btn_recj").setVisible(canImprove);
        Layout::arrange(widget.get("lay_buttons"));
        Node frame = widget.get("img_select").setVisible(grade > 0);
        // The frame and the picture need not share a parent, so the centre is taken in world
        // coordinates and converted to those of the frame's parent.
        if (grade > 0) frame.setAnchor({0.5f, 0.5f}).setPosition(frame.parent().toLocal(placeOf(grade).worldBox().centre()));
    }

    CheckBox guarantee_;
    int grade_ = 0;
    bool waits_ = false;                           // the server holds fodder that was not taken yet
};
PANEL(Panel_family_play_qifu_siliao);
