// Forging the divine weapon, in stages of four tasks. Each of the first four stages draws a skill; the fifth gives the weapon.
#include <algorithm>

#include "app/const/system_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/treasures.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/panels/divine_weapon/task_line.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/view.h"

using namespace GameConfigManager;

namespace {

// The number of tasks in a stage. It also sizes kDoneEffects and is the count that done has to
// reach before the button shows, and the layout's txt_task_1 to txt_task_4 go with it.
constexpr size_t kLines = 4;
constexpr int kWeaponStage = 5, kFirstDoneEffect = 470085;
// One effect for each task, in the order in which the tasks are shown. The last two are not in
// sequence: the third task has 470088 and the fourth 470087.
constexpr int kDoneEffects[kLines] = {kFirstDoneEffect, kFirstDoneEffect + 1, 470088, 470087};
constexpr double kDrawStep = 0.2;                  // seconds
constexpr char kWeapon[] = "ws002", kWeaponStandIn[] = "emblem:gold sword -";

// Ownership is read from the player's buffs at each call and is not kept here, so a skill counts
// as owned as soon as its buff is there.
bool isOwned(const Value& skill) { return bool(BuffManager::getBuffByTemplateId(net().mId, skill["buffId"])); }
std::string pictureOf(const Value& skill, bool isLit) { return formatText(isLit ? "btn_sb_l_%s.png" : "btn_sb_g_%s.png", {skill["icon"]}); }
// Skill ids count from 1 and the table from 0, so skill 2 takes entry 1, which is 470305. An id
// outside 1 to 4 takes 470304.
int effectOfSkill(int skillId) {
    constexpr int kBySkill[]{470306, 470305, 470304, 470307}, kOtherwise = 470304;
    return skillId >= 1 && skillId <= std::ssize(kBySkill) ? kBySkill[skillId - 1] : kOtherwise;
}

}  // namespace

// The answer to onOpen fills lines_, setPanelShowInfo draws them and offers the button once four
// are done, and activate asks for the reward. A skill goes through the draw and showSkillGet to
// beginNextStage, which closes the window or asks for tasks again; the weapon ends in
// showWeaponGet. In between, isGranted_ holds back the button and the stage picture.
class Panel_shenbingzhuzao : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kButtonShine = 470308;
        widget = LayerManager::LoadWidget("UI_godweapon.csb");
        MyUtil::downAndLoadTexture(widget.get("img_panelbg"), "imgbg/godWeapon_bg.png", true);
        result_ = widget.get("lay_show");
        result_.get("shade").setSize(View::visible());
        activate_ = widget.get("btn_active").onClick([this] { activate(); });
        MyUtil::showBinEffect(kButtonShine, activate_);
        widget.get("btn_yulan").onClick([] { LayerManager::open("Panel_fashion_tips", {{"itemId", kWeapon}}); });
        on(EVENT_TASK_CHANGE, [this] { setPanelShowInfo(); });

        for (const auto& [buff, skill] : getAllShenBingSkill().fields()) skills_.push_back(skill);
        // The draw goes round in this order too, since unowned_ is a filtered copy of skills_.
        std::ranges::sort(skills_, {}, [](const Value& skill) { return skill["order"].i(); });
        initSkillData();
        // There is no answer yet, so this hides the four task plates and shows the picture of
        // stage 1.
        setPanelShowInfo();
        return widget;
    }

    void onOpen(const Value&) override {
        net().sendPacketCallBack(S_2034_ShenbingResp, {}, whileOpen([this](const Value& body, int result) {
            if (result != 0) return;
            takeLines(body["list"]);
            setPanelShowInfo();
            refreshNoGetSkill();
        }));
    }

    void onClose(bool byDispose) override {
        // isGranted_ is still set here only when the window closes between an activation and the
        // next stage, so an ordinary close brings up no arrow.
        if (!byDispose && isGranted_ && getFinishCount() == 1) GuideManager::showArrowById("buffArrow");
    }

private:
    struct Line {
        Value row;
        int state = 0;                             // as the server told it
    };

    // The tasks ------------------------------------------------------------------------------------------------------

    // Those of the highest stage.
    void takeLines(const Value& entries) {
        lines_.clear();
        int highest = 0;
        for (const Value& entry : entries.items())
            if (Value row = getTask(entry["strValue"])) {
                lines_.push_back({row, entry["intValue"].i()});
                highest = std::max(highest, row["quality"].i());
            }
        // Tasks of lower stages go: of the qualities 0, 0, 1 and 1, the two with 1 stay.
        std::erase_if(lines_, [highest](const Line& line) { return line.row["quality"].i() != highest; });
        // The min lets this shorten the list but not lengthen it. It keeps the indexes within
        // kDoneEffects and the four plates.
        lines_.resize(std::min(lines_.size(), kLines));
        std::ranges::stable_sort(lines_, {}, [](const Line& line) { return line.row["order"].i(); });
    }

    static bool isDone(const Line& line) {
        const Value task = TaskControl::getTaskById(line.row["id"]);
        // The state in the line dates from the last answer, while TaskControl is asked afresh. A
        // task completed with the window open therefore counts at the next EVENT_TASK_CHANGE,
        // without a new request. A task that is no longer held counts as done.
        return line.state == Const::TASK_STATE_PASSED || !task || task["status"] == Const::TASK_STATE_COMPLETE;
    }

    void setPanelShowInfo() {
        const Node effects = widget.get("effect__1");
        // Each run adds the effects of the done tasks again, so those of the run before have to go
        // first or they would pile up.
        MyUtil::removeBinEffectFrom(effects);
        size_t done = 0;
        for (size_t at = 0; at < kLines; ++at) {
            const UIRichText text = widget.get<UIRichText>("txt_task_" + std::to_string(at + 1));
            const Node plate = text.parent().setVisible(at < lines_.size());
            // Beyond the end of lines_ the plate is hidden, and leaving here keeps lines_[at] in
            // range.
            if (!plate.visible()) continue;
            // The click handler keeps its own copy of the row, because lines_ may be cleared or
            // filled anew before the click.
            const Value row = lines_[at].row;
            text.setString(forgingTaskText(row));
            text.onClick([this, row] { followLink(row["desc"]); }).setTouchable(bool(row["desc"]));
            plate.get("img_done").setVisible(isDone(lines_[at]));
            Layout::arrange(plate);
            if (!isDone(lines_[at])) continue;
            MyUtil::showBinEffect(kDoneEffects[at], effects);
            ++done;
        }

        // Qualities count from 0 and stages from 1: quality 0 is stage 1, and quality 4 is stage
        // 5, which gives the weapon.
        const int stage = lines_.empty() ? 1 : lines_.front().row["quality"].i() + 1;
        const bool givesWeapon = stage >= kWeaponStage;
        // With fewer than four lines, done cannot reach kLines, so a short or empty list offers no
        // activation.
        activate_.setVisible(done == kLines && !isGranted_);
        showWordedArt(activate_.get("icon"), givesWeapon ? "sb_active_weapon.png" : "sb_active_skill.png",
                      givesWeapon ? "激活神兵" : "激活神技");
        showWordedArt(widget.get("img_skill_desc").setVisible(done < kLines), givesWeapon ? "sb_desc_weapon.png" : "sb_desc_skill.png",
                      givesWeapon ? "完成四项任务，铸成绝世神兵" : "完成四项任务，激活一项神技");
        if (isGranted_) return;                    // the draw has the stage's picture
        showStagePicture(stage, givesWeapon ? "最终阶段 · 绝世神兵" : formatText("第%d阶段 · 锻造神兵，四大神技相伴一生", {stage}));
    }

    // The number is a stage or, during the draw, the order of the lit skill; both pick from the
    // same desc_sbzz pictures.
    void showStagePicture(int number, const std::string& words) const {
        showWordedArt(widget.get("img_desc_task"), formatText("desc_sbzz_%d.png", {number}), words, "header");
    }

    void followLink(const Value& link) const {
        MyUtil::clickTaskAction(util::splitList(link, ","));
        close();
    }

    // The skills -----------------------------------------------------------------------------------------------------

    Node buttonOf(const Value& skill) const { return widget.get("btn_skill_" + skill["order"].str()); }
    void light(const Value& skill, bool isLit) const { MyUtil::loadTextureToVirutalSize(buttonOf(skill), pictureOf(skill, isLit), true); }
    int getFinishCount() const { return static_cast<int>(std::ranges::count_if(skills_, isOwned)); }

    void initSkillData() const {
        for (const Value& skill : skills_) {
            light(skill, isOwned(skill));
            buttonOf(skill).onClick([row = getSkill(skill["tipSkill"], 1)] {
                LayerManager::open("Panel_skill_tips",
                                   {{"isJpg", true}, {"skill_lv", row["lv"]}, {"skill_id", row["id"]}, {"smallicon", row["smallicon"]}});
            });
        }
    }

    void refreshNoGetSkill() {
        // Taken when the tasks arrive, before the activation. The buff of a newly granted skill
        // may be there before the draw starts, and a list made that late would lack the very skill
        // on which the light has to stop.
        unowned_ = skills_;
        std::erase_if(unowned_, isOwned);
    }

    // Activation -----------------------------------------------------------------------------------------------------

    void activate() {
        ask(S_2035_IntIdMsg, {}, [this](const Value& answer) {
            isGranted_ = true;
            activate_.setVisible(false);
            // A positive number is the id of the granted skill; anything else means that the
            // weapon was given.
            if (answer["intValue"].i() > 0) runGetSkillAction(answer["intValue"].i());
            else showWeaponGet();
        });
    }

    // The light goes round the skills that were not owned, three times and on to the granted one.
    void runGetSkillAction(int skillId) {
        constexpr size_t kRounds = 3;
        const auto granted = std::ranges::find(unowned_, skillId, [](const Value& skill) { return skill["skillId"].i(); });
        // This also covers an empty unowned_, so drawStep does not divide by a size of 0.
        if (granted == unowned_.end()) return showSkillGet(skillId);
        // With three skills unowned and the granted one at index 1, the last step is 3 * 3 + 1 =
        // 10, and 10 % 3 = 1 lights the granted one. The result follows at step 11, after twelve
        // waits or 2.4 seconds.
        drawStep(0, kRounds * unowned_.size() + static_cast<size_t>(granted - unowned_.begin()), skillId);
    }

    void drawStep(size_t step, size_t last, int skillId) {
        widget.after(kDrawStep, [=, this] {
            // The comparison is "greater than", so the granted skill stays lit for one full step
            // before the result covers it.
            if (step > last) return showSkillGet(skillId);
            const Value lit = unowned_[step % unowned_.size()];
            for (const Value& skill : unowned_) light(skill, skill == lit);
            showStagePicture(lit["order"].i(), lit["desc2"].str());
            drawStep(step + 1, last, skillId);
        });
    }

    void showResult() const {
        constexpr int kRays = 470080;
        result_.setVisible(true);
        // The result layer is used again at every stage, so the rays of the last one are taken off
        // before new ones are added.
        MyUtil::removeBinEffectFrom(result_);
        MyUtil::showBinEffect(kRays, result_);
    }

    void showSkillGet(int skillId) {
        const auto found = std::ranges::find(skills_, skillId, [](const Value& skill) { return skill["skillId"].i(); });
        // A skill that is not in the configuration becomes an empty value, so that the end of the
        // list is not read.
        const Value skill = found == skills_.end() ? Value() : *found;
        showResult();
        showModel(result_.get("node_prize"), effectOfSkill(skillId), pictureOf(skill, true), {.scale = 0.7f});
        showWordedArt(result_.get("img_name"), formatText("img_skill_title_%d.png", {skillId}), skill["name"].str());
        showWordedArt(result_.get("img_desc"), formatText("img_skill_desc_%d.png", {skillId}), getSkill(skill["tipSkill"], 1)["desc"].str());
        result_.get("btn_know").onClick([this] { beginNextStage(); });
    }

    void showWeaponGet() {
        showResult();
        const Node prize = result_.get("node_prize");
        showModel(prize, kFirstDoneEffect, kWeaponStandIn);
        // Adds 470086 to 470088 to the model's 470085, so the four effects that marked the done
        // tasks now stand together.
        for (int part = 1; part < static_cast<int>(kLines); ++part) MyUtil::showBinEffect(kFirstDoneEffect + part, prize);
        showWordedArt(result_.get("img_name"), "img_result_get.png", "绝世神兵");
        result_.get("img_desc").setVisible(false);
        result_.get("btn_know").onClick([this] {
            close();
            FunManager::sysClose(SystemId::kDivineWeapon);
        });
    }

    // After the first skill the window makes way for the arrow that points at its buff.
    void beginNextStage() {
        // This has to come before isGranted_ is reset, since onClose shows the arrow only while it
        // is set.
        if (getFinishCount() == 1) return close();
        isGranted_ = false;
        result_.setVisible(false);
        lines_.clear();                            // a change of tasks must not offer the finished stage again
        // Sets the buttons by ownership again, after the draw has changed their lights.
        initSkillData();
        onOpen({});
    }

    // Empty until the first successful answer, and again from beginNextStage until the next one.
    std::vector<Line> lines_;
    std::vector<Value> skills_, unowned_;          // rows of GameShenBingTask, by their order
    bool isGranted_ = false;                       // from the activation until the next stage begins
    Node activate_, result_;
};
PANEL(Panel_shenbingzhuzao);
