// Divine swords: their skills cost nothing and rise as far as the sword has come, and all of them together earn a reward.
#include "app/manager/TipsManager.h"
#include "app/manager/config/treasures.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/magic_treasure/artefact_page.h"
#include "app/ui/window.h"

// Supplies the common page with the tables and messages of the swords and changes three points of
// it: the name picture comes from the row, an upgrade is stored together with the state of the
// reward, and the skill is judged by the sword's level and not by a cost. Everything else, from
// the list to the run of upgrades, is left to ArtefactPage.
class Panel_shenjian : public ArtefactPage {
public:
    Panel_shenjian()
        : ArtefactPage({.layout = "uilayout/UI_specail_shenjian.csb",
                        .standIn = "shenjian_model_%d.png",
                        .rows = GameConfigManager::getShenJianByType,
                        .skillRows = {GameConfigManager::gameShenJianSkills, "type"},
                        .askList = C_3447_NULL,
                        .askDetail = C_3448_IntIdMsg,
                        .activate = C_3441_IntStrMsg,
                        .upgrade = C_3442_Int2IdMsg,
                        .raiseSkill = C_3443_IntIdMsg,
                        .hint = GuideManager::checkStrongShenJian}) {}

    void onOpen(const Value& args) override {
        widget.get("btn_fabaopro").onClick([this] { offerReward(); });
        ArtefactPage::onOpen(args);
    }

private:
    std::string namePicture() const override { return row()["imageName"].str(); }
    void drawOwnParts() override { widget.get("btn_fabaopro").setVisible(false); }

    void storeUpgrade(int type, const Value& answer) override {
        // An upgrade may bring a new state of the reward along. An empty text means it brought
        // none, and the stored state must not be overwritten with it.
        if (!answer["strValue"].str().empty()) net().setShenJianReward(answer["strValue"]);
        net().setShenJianLvByIndex(type, answer["intValue"]);
    }

    // Starts from the base's answer, so the rows, the level and promisesTop stay as they are
    // there, and only the cost and the red dot differ.
    RaisedSkill skill() const override {
        RaisedSkill skill = ArtefactPage::skill();
        skill.hidesCost = true;
        // The sword's showLv is the ceiling of the skill: at showLv 5 a skill of level 3 gets the
        // dot, one of level 5 does not.
        skill.red = skill.level < row()["showLv"].i();
        return skill;
    }

    void offerReward() {
        constexpr int kEarned = 1;
        const Value reward = CostLine::of(GameConfigManager::getShenJianConstValue("getitemId")["value"]).id;
        if (net().shenJianReceiveStat != kEarned) return TipsManager::show(reward);
        PromptManager::showPrompt(LangConst("tips_shenjian", ItemConst::getItemRichName(reward, ItemConst::ownJob, true)),
                                  whileOpen([this] { claimReward(); }));
    }

    void claimReward() {
        auto store = [](const Value& answer) {
            // An answer without the field leaves the stored state alone.
            if (answer.has("intValue")) net().setShenJianReward(answer["intValue"]);
        };
        ask(C_3445_NULL, {}, {.store = store, .draw = [this] { drawDetails(); }});
    }
};
PANEL(Panel_shenjian);
