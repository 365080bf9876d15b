// The element assistant sells what the player still lacks of the element chapter: section by section, or all at a discount.
#include <algorithm>
#include <cmath>

#include "app/const/elements.h"
#include "app/const/system_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/TipsManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/items.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;
using namespace GameConfigManager;

// Sells four sections singly or together, driven by the table kSections. For each section,
// update() draws its own part and returns whether it is done and what it costs; updateUI() does
// the shared drawing and adds up the costs for the joint offer. Each purchase goes through
// offer(), which asks the player, sends the request and then lets the section's finish() record
// the result locally before the window is redrawn. When nothing is left to buy, the window closes
// itself and its system.
class Panel_hd_yszs : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_yszs.csb");
        for (const Section& section : kSections)
            widget.get(section.button).onClick([this, &section] {
                // Runs the section's update() again at the tap, so the question names the price of
                // that moment. The reference to the section stays valid because kSections is
                // static.
                offer(section.request, section.question, (this->*section.update)().cost, [this, &section] { (this->*section.finish)(); });
            });
        widget.get("btn_buy").onClick([this] { offer(C_3114_NULL, "txt_yszs_9", total_, [this] { finishAll(); }); });
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChange(event["msg"]); });
        on(EVENT_YUANSU_HD_CHANGED, [this] { handleYuanSuHdChanged(); });
        return widget;
    }

    void onOpen(const Value&) override {
        constexpr int kElementalBody = 170000;
        MyUtil::downAndLoadTexture(widget.get("bg"), "activity_bg/yshd/yszs.png", true);
        MyUtil::setSkillInfo(widget.get("node_skill"), kElementalBody);
        widget.get<UIRichText>("txt_skill").setString(ActiveLangConst("txt_yszs_1"));
        showTitle();
        updateUI();
    }

private:
    struct State {
        bool done = false;
        double cost = 0;                           // diamonds; 0 once it is done
    };
    struct Section {
        const char *panel, *button, *price;
        int request;
        std::string_view question;
        State (Panel_hd_yszs::*update)() const;    // draws what only this section has
        void (Panel_hd_yszs::*finish)();           // it was bought
    };
    static const Section kSections[4];

    static double constant(const char* key) { return getYuanSuConstByKey(key).num(); }

    void handleAttrChange(const Value& changed) {
        if (changed.has(attr_yuansu_lv)) updateUI();
    }

    void handleYuanSuHdChanged() { updateUI(); }

    // What it shows ----------------------------------------------------------------------------------------------

    void showTitle() const {
        // The first entry of a comma list is the item. Its first use parameter names the title,
        // whose icon is the effect shown; the item's name stands in when there is no art for it.
        const Value itemId = util::splitList(getYuanSuConstByKey("yjcsch"), ",")[1];
        const Value effect = getGameTitleById(getItemInfo(itemId)["useMPPar"][1][1])["icoUrl"];
        const Node place = widget.get("tips_title").onClick([itemId] { TipsManager::show(itemId); });
        place.get<Text>("txt_words").set(ItemConst::getItemName(itemId)).setVisible(!hasArt(effect));
        if (hasArt(effect)) MyUtil::showBinEffect(effect, place);
    }

    void updateUI() {
        // Nothing is drawn once the window has closed itself.
        if (closeIfFinished()) return;
        double sum = 0;
        for (const Section& section : kSections) {
            // This call also draws the section's own lines; the three nodes below are common to
            // all sections.
            const State state = (this->*section.update)();
            const Node panel = widget.get(section.panel);
            panel.get("img_get").setVisible(state.done);
            panel.get(section.button).setVisible(!state.done);
            panel.get(section.price).setVisible(!state.done);
            sum += state.cost;
        }
        updateBuyCost(sum);
    }

    void updateBuyCost(double sum) {
        constexpr double kRounding = 1e-6;         // 0.7 x 10 lies a hair below 7
        // Rounded down to whole diamonds: a sum of 105 at a factor of 0.7 is 73.5 and costs 73. A
        // total of 0 hides the price and the button and shows the mark instead.
        total_ = std::floor(sum * constant("yjcszk") + kRounding);
        const Node all = widget.get("lay_all");
        all.get<UIRichText>("txt_cost").setString(ActiveLangConst("txt_yszs_4", total_)).setVisible(total_ > 0);
        all.get("btn_buy").setVisible(total_ > 0);
        all.get("img_get").setVisible(total_ <= 0);
    }

    void showLine(const char* panel, int element, const std::string& label, double count, double need) const {
        widget.get(panel).get<UIRichText>("txt_line_" + std::to_string(element)).setString(label + "  " + EventLines::progress(count, need));
    }

    State priced(const char* text, bool done, double cost) const {
        // The words name the full cost even for a done section, as updateUI() hides them then;
        // only the returned cost drops to 0 and so leaves the joint price.
        followWords(widget.get(text), [cost] { return EventLines::diamonds(cost); });
        return {done, done ? 0 : cost};
    }

    static double getTaskItemCount(const char* task, const Value& itemId, double need) {
        // A finished task counts as complete whatever the bag holds, and one not yet taken counts
        // as nothing. For a running task the items are capped at the need: 14 items for a need of
        // 10 give 10, so a surplus cannot lower the price of the other elements.
        if (TaskControl::hasFinishTask(task)) return need;
        return TaskControl::hasTask(task) ? std::min<double>(net().getAllItemCountById({}, itemId), need) : 0;
    }

    State updateTaskUI() const {
        double missing = 0;
        for (int element = 1; element <= Elements::kCount; ++element) {
            // The condition holds the item at 1 and the needed count at 2. Elements count from 1,
            // but kTasks is an array from 0.
            const Value condition = getTask(Elements::kTasks[element - 1])["conditionsPar"];
            const double need = condition[2].num();
            const double count = getTaskItemCount(Elements::kTasks[element - 1], condition[1], need);
            showLine("panel_task", element, ActiveLangConst["txt_yszs_2"][element].str(), count, need);
            missing += need - count;
        }
        // The last task alone decides whether the section is done, while the price adds up what is
        // missing in all of them.
        return priced("txt_task", TaskControl::hasFinishTask(Elements::kTasks[Elements::kCount - 1]), missing * constant("unitprice"));
    }

    State updateLevelUI() const {
        const double target = constant("yszsmaxlv");
        double missing = 0;
        for (int element = 1; element <= Elements::kCount; ++element) {
            const double level = net().getYuanSuLevelByIndex(element);
            showLine("panel_level", element, formatText(ActiveLangConst["txt_yszs_3"][element].str(), {target}), level, target);
            // An element above the target adds nothing rather than a negative number: with a
            // target of 50, levels 60 and 45 leave 5 missing, not -5.
            missing += std::max(0.0, target - level);
        }
        // levelsBought_ makes the section done while the levels themselves still show their old
        // values.
        return priced("txt_level", levelsBought_ || missing == 0, missing * constant("yszslvgold"));
    }

    State updatePetUI() const { return priced("txt_pet", net().mYuanSuPetStatus == 1, constant("yshero_xh")); }

    State updateWingUI() const {
        constexpr int kSoldStage = 3;
        const Value prices = util::splitList(getYuanSuConstByKey("yszscloakgold"), ";");
        const bool bought = net().mYscloakBuy.i() != 0;
        // From this stage on the wing costs nothing and its button is disabled, but without a
        // purchase the section is not marked as done.
        const bool needless = net().getWingInfo()["ysCloaklv"].i() >= kSoldStage;
        widget.get<Text>("txt_yuanjia").set(LangConst("txt_tyhd_txt2", prices[2]) + LangConst("common_diamond")).setVisible(!bought);
        const double price = prices[1].num();
        followWords(widget.get("txt_xianjia"), [price] { return LangConst("txt_qdhd_7_szzg_2") + EventLines::diamonds(price); });
        MyUtil::setButtonEnable(widget.get("btn_wing"), !needless);
        // Only the first price is charged; the second is just shown in txt_yuanjia.
        return {bought, bought || needless ? 0 : price};
    }

    // Buying -----------------------------------------------------------------------------------------------------

    void offer(int request, std::string_view question, double price, std::function<void()> finish) {
        constexpr int kWithCross = 3;
        // While the elements are not open to the player, the tap leads to their own window and
        // nothing is offered.
        if (!net().checkIsOpenYuanSu()) return void(LayerManager::open("Panel_yuansu_base"));
        auto store = [this, finish] {
            finish();
            closeIfFinished();
        };
        // The player may answer the prompt after this window has gone, and buy uses the window,
        // hence whileOpen(). The answer is first stored by finish() and then drawn, since
        // updateUI() reads what was stored.
        auto buy = whileOpen([this, request, store] { ask(request, {}, {.store = store, .draw = [this] { updateUI(); }}); });
        // The price serves only for the words and their colour; the request carries no amount.
        PromptManager::showPrompt(ActiveLangConst(question, hasDiamonds(price) ? "00ff00" : "ff0000", price), buy, {},
                                  {{"buttonNum", kWithCross}, {"okTitle", "确定"}, {"cancelTitle", "取消"}, {"ofToday", true}});
    }

    void finishTask() {
        auto remember = [](const Value& task) {
            // Tasks already recorded are skipped, so the held task is not added a second time by
            // the loop over kTasks.
            if (!TaskControl::hasFinishTask(task)) net().addFinishedTask(task);
        };
        if (const Value held = TaskControl::getTaskByType(TASK_YUANSU)) {
            TaskControl::finishTask(held);
            remember(held);
        }
        for (const char* task : Elements::kTasks) remember(task);
        // The dots are checked after all tasks are recorded.
        RedNodeManager::checkYuanSu();
        RedNodeManager::checkQH();
    }

    void finishLevel() { levelsBought_ = true; }
    void finishPet() { net().updateYuanSuPetStatus(1); }
    void finishWing() { net().setElementWingBought(); }

    void finishAll() {
        // The joint purchase also runs each section's finish(), so that every update() finds its
        // section bought.
        net().setElementsFinished();
        for (const Section& section : kSections) (this->*section.finish)();
    }

    bool closeIfFinished() const {
        // The true result tells updateUI() to stop drawing.
        if (!ActiveManager::checkFinishYuanSuAcitve()) return false;
        FunManager::sysClose(SystemId::kElementAssistant);
        close();
        return true;
    }

    bool levelsBought_ = false;                    // the new levels come later
    // Set by updateBuyCost() at each drawing and read when btn_buy is tapped, so the offer matches
    // the price on show.
    double total_ = 0;
};

// The price node named here has to be the text that the section's update() fills: updateUI() hides
// it when done, and for the wing that is txt_xianjia.
const Panel_hd_yszs::Section Panel_hd_yszs::kSections[4] = {
    {"panel_task", "btn_task", "txt_task", C_3115_NULL, "txt_yszs_5", &Panel_hd_yszs::updateTaskUI, &Panel_hd_yszs::finishTask},
    {"panel_level", "btn_level", "txt_level", C_3117_NULL, "txt_yszs_6", &Panel_hd_yszs::updateLevelUI, &Panel_hd_yszs::finishLevel},
    {"panel_pet", "btn_pet", "txt_pet", C_3118_NULL, "txt_yszs_7", &Panel_hd_yszs::updatePetUI, &Panel_hd_yszs::finishPet},
    {"panel_wing", "btn_wing", "txt_xianjia", C_3116_NULL, "txt_yszs_8", &Panel_hd_yszs::updateWingUI, &Panel_hd_yszs::finishWing}};

PANEL(Panel_hd_yszs);
