// Magic treasures: they also take spirit pills, and one of them floats beside the player.
#include "app/editions.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/treasures.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/costs.h"
#include "app/panels/magic_treasure/artefact_page.h"
#include "app/ui/gear/show_box.h"
#include "app/ui/window.h"

// Adds two things to the common page: pills fed to a treasure, and the choice of the one shown on
// the figure. huanhua_ holds that choice and is written from two sides, by the server's answer in
// askToShow and by the player's attribute in followFigure, while the check box only reads it.
class Panel_fabao : public ArtefactPage {
public:
    Panel_fabao()
        : ArtefactPage({.layout = "uilayout/UI_specail_fabao.csb",
                        .standIn = "fabao_model_%d.png",
                        .rows = GameConfigManager::getFabaoByType,
                        .skillRows = {GameConfigManager::gameFabaoSkills, "type"},
                        .askList = C_2166_NULL,
                        .askDetail = C_2167_IntIdMsg,
                        .activate = C_2168_IntStrMsg,
                        .upgrade = C_2169_Int2IdMsg,
                        .raiseSkill = C_2170_IntIdMsg,
                        .hint = GuideManager::checkStrongFaBao}) {}

    void onOpen(const Value& args) override {
        // The tick belongs to the chosen treasure, so drawOwnParts has to update the box whenever
        // another one is drawn.
        auto isShown = [this] { return huanhua_ == type(); };
        auto askForLook = [this](bool on) { askToShow(on); };
        box_ = ShowBox(widget.get<CheckBox>("check_se"), {.isOn = isShown, .ask = askForLook, .label = widget.get("img_huanhua")});
        widget.get("btn_fabaopro").onClick([this] { offerPill(); });
        on(EVENT_ATTRIBUTE_CHANGE, [this] { followFigure(); });
        // Called once by hand, since the event tells only of later changes.
        followFigure();
        ArtefactPage::onOpen(args);
    }

private:
    static constexpr char kPill[] = "I5291001";

    std::string namePicture() const override { return formatText("fabao_item%d.png", {type()}); }
    void storeUpgrade(int type, const Value& answer) override { net().setFaBaoLvByIndex(type, answer["intValue"]); }

    void drawOwnParts() override {
        const bool owned = chosen().lv > 0;
        widget.get("btn_fabaopro").setVisible(owned);
        // The record's index is the number of pills already taken, and the row sets the limit.
        widget.get<Text>("txt_pills").set(formatText("%d/%d", {chosen().index, row()["danYaoCount"].i()}));
        widget.get("check_se").setVisible(owned);
        box_.update();
    }

    // The server's yes and the figure's new value come in either order; the later one holds.
    void followFigure() {
        const int worn = net().getPlayerValue(Const::net_fabao_res).i();
        // Only a real change of the attribute counts. If the figure wears 2 and the server has
        // just agreed to 5, an event about some other attribute still reads 2; without the
        // comparison it would throw the choice back from 5 to 2.
        if (std::exchange(onFigure_, worn) != worn) huanhua_ = worn;
        box_.update();
    }

    // A treasure leaves the figure only for another.
    void askToShow(bool on) {
        if (!on) return;
        // The type is taken from the request, as the player may have chosen another row before the
        // answer.
        auto store = [this](const Value&, const Value& sent) {
            huanhua_ = sent["intValue"].i();
            box_.update();
        };
        ask(C_2171_IntIdMsg, {{"intValue", type()}}, {.store = store});
    }

    void offerPill() {
        // At the limit, say 10 of 10, or with no pill in the bag, the tap shows the pill's tip and
        // sends nothing.
        if (chosen().index >= row()["danYaoCount"].i() || !holds(kPill, 1)) return TipsManager::show(kPill);
        const std::string name = game::isEqualPid("kr") ? "" : ItemConst::getItemRichName(kPill, ItemConst::ownJob, true);
        PromptManager::showPrompt(LangConst("tips_fabao2", name), whileShown([this] { feedPill(); }));
    }

    void feedPill() {
        // The answer carries the new number of pills, which replaces the old one and is not added
        // to it.
        auto store = [this](const Value& answer, const Value& sent) { recordOf(sent["intValue"].i()).index = answer["intValue"].i(); };
        ask(C_2172_IntIdMsg, {{"intValue", type()}}, {.store = store, .draw = [this] { drawDetails(); }});
    }

    ShowBox box_;
    int huanhua_ = 0;                              // the type whose box is ticked
    int onFigure_ = 0;
};
PANEL(Panel_fabao);
