// Making weapon spirits of one grade, {bType = 0 to 2}: three plain kinds, and the best kind in five qualities.
#include "app/manager/TipsManager.h"
#include "app/manager/config/immortal.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"

using RedNodeManager::SpiritCost;

namespace {

constexpr int kRecipesOfAGrade = 9, kCostSlots = 4;

// Offsets need not be consecutive: 4 has no tab. A tab's position in kTabs therefore differs from
// its offset from the fourth tab on.
struct RecipeTab {
    int offset;                                    // of its recipe among those of the grade
    const char* node;
    std::string_view kind, quality = {};           // texts of LangConst
};
constexpr RecipeTab kTabs[]{
    {1, "Image_gongji", "qi_title_atk"},
    {2, "Image_fangyu", "qi_title_def"},
    {3, "Image_shengming", "qi_title_hp"},
    {5, "Image_tab_putong", "qi_title_best", "pc_qilinglv1"},
    {6, "Image_tab_youxiu", "qi_title_best", "pc_qilinglv2"},
    {7, "Image_tab_wuxia", "qi_title_best", "pc_qilinglv3"},
    {8, "Image_tab_zhuoyue", "qi_title_best", "pc_qilinglv4"},
    {9, "Image_tab_wanmei", "qi_title_best", "pc_qilinglv5"}};
// A position counted from 1, as Com_tab does, so it means kTabs[3], whose offset is 5.
constexpr int kFirstBestTab = 4;

void showItem(Node icon, Node name, const Value& item) {
    icon.setVisible(bool(item));
    name.setVisible(bool(item));
    if (!item) return;
    MyUtil::setItemInfo(icon, {.id = item, .is_bind = 0});
    showItemName(name, item);
}

}  // namespace

// Choosing a tab sets startTag, and handleItemChange() then draws everything from that recipe. The
// same method runs when items or attributes change, so costs and button follow the purse while the
// panel is open. Starting only sends the request; the answer arrives as message 333.
class Panel_made_qiling : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("uilayout/UI_role_qiling_zhizao.csb");
        grade_ = args["bType"].i();
        MyUtil::downAndLoadTexture(widget.get("bg_qiling_shangdian"), "imgbg/bg_qiling_zhizuo.jpg", true);
        MyUtil::bindHelp(widget.get("btn_shuoming"), "qiling_made");
        guarantee_ = widget.get<CheckBox>("btn_checkbox");
        MyUtil::bindText2CheckBox(guarantee_);
        widget.get("btn_hecheng").onClick([this] { handleStartHeCheng(); });
        on(S_333_NULL, [this] { dealMsg333(); });
        on({EVENT_ITEM_CHANGE, EVENT_ATTRIBUTE_CHANGE}, [this] { handleItemChange(); });
        // Comes last because the titles need grade_ and the buttons need the loaded widget.
        buildTabs();
        return widget;
    }

private:
    // Recipes are numbered through all grades from 1: grade 0 with offset 1 gives 1, and grade 2
    // with offset 9 gives 9 * 2 + 9 = 27.
    int recipeOf(const RecipeTab& tab) const { return kRecipesOfAGrade * grade_ + tab.offset; }

    void buildTabs() {
        std::string grade = LangConst["qi_title_lelel"][grade_].str();
        std::vector<Node> buttons;
        for (const RecipeTab& tab : kTabs) {
            std::string quality = tab.quality.empty() ? "" : LangConst[tab.quality].str();
            buttons.push_back(widget.get<Button>(tab.node).setTitle(grade + LangConst[tab.kind].str() + quality));
        }
        // Com_tab counts from 1 and kTabs from 0, hence the subtraction.
        tabs_ = Com_tab(buttons, [this](int index) { handleMadeTypeClicked(kTabs[index - 1]); }, {.isButtonTitle = true});
        Button best = widget.get<Button>("Image_jipin").setTitle(grade + LangConst["qi_title_best"].str());
        best.titleText().setColor(Const::TAB_DEFAULT_COLOR);
        // This button is no tab itself; it leads to the lowest quality of the best kind.
        best.onClick([this] { tabs_.setSelected(kFirstBestTab); });
    }

    void handleMadeTypeClicked(const RecipeTab& tab) {
        startTag = recipeOf(tab);
        handleItemChange();
    }

    // A recipe without materials shows nothing, and can't be started.
    void handleItemChange() const {
        Value recipe = GameConfigManager::getQiLingMadeInfoById(startTag);
        if (!recipe["needItem"]) recipe = {};
        // Called on its own line, not inside the condition below, so that the slots are cleared
        // for an emptied recipe too.
        bool isPaid = showCosts(RedNodeManager::spiritCosts(recipe));
        MyUtil::setButtonEnable(widget.get("btn_hecheng"), recipe && isPaid);

        Node preview = widget.get("img_item_hecheng");
        showItem(preview.get("img_item"), preview.get("text"), recipe["heChengEquip"]);
        showGuarantee(recipe["baoDiItem"]);
        Node money = widget.get("Text_xiaohao").setVisible(bool(recipe));
        money.get<Text>("text").set(recipe["needmoney"]).setColor(metTint(hasMoney(recipe["needmoney"])));
        checkTabRed();
    }

    // Answers whether all are held.
    bool showCosts(const std::vector<SpiritCost>& costs) const {
        bool allHeld = true;
        for (size_t i = 0; i < kCostSlots; ++i) {
            Node slot = widget.get("img_yuankuang" + std::to_string(i + 1));
            // Slots beyond the recipe's materials get a default cost, which hides the item and
            // shows img_suo. That default must count as held, or a recipe with fewer than four
            // materials could never be started.
            SpiritCost cost = i < costs.size() ? costs[i] : SpiritCost{};
            showItem(slot.get("img_item"), slot.get("Text_name"), cost.item);
            Text count = slot.get<Text>("text_num").set(formatText("%d/%d", {cost.held, cost.need}));
            count.setColor(metTint(cost.isHeld())).setVisible(bool(cost.item));
            slot.get("img_suo").setVisible(!cost.item);
            // The &= keeps one missing material decisive while the loop still draws the remaining
            // slots.
            allHeld &= cost.isHeld();
        }
        return allHeld;
    }

    void showGuarantee(const Value& material) const {
        std::vector<MyUtil::ItemInfo> items = MyUtil::itemsOf(material);
        Node line = widget.get("lay_guarantee").setVisible(!items.empty());
        if (items.empty()) return;
        // Only the first item of the material is shown and counted; a recipe without any hides the
        // whole line.
        const Value item = items[0].id, need = items[0].count;
        const int held = net().getItemCountById({}, item);
        Text text = line.get<Text>("text_cost").set(formatText("%s(%d/%d)", {ItemConst::getItemName(item), held, need}));
        text.setColor(metTint(held >= need.num())).onClick([item] { TipsManager::show(item); });
        // Arranged after the text is set, since its width changes with the name and the numbers.
        Layout::arrange(line);
    }

    void checkTabRed() const {
        // Every tab is checked against its own recipe, not just the chosen one, as a change in the
        // bag can affect several.
        for (const RecipeTab& tab : kTabs) RedNodeManager::showRed(widget.get(tab.node), RedNodeManager::checkQiLingById(recipeOf(tab)));
    }

    void handleStartHeCheng() {
        // A tick counts only while the box is shown; a hidden box that is still ticked sends 0.
        bool guaranteed = guarantee_.shown() && guarantee_.selected();
        ask(C_333_Int2IdMsg, {{"intValue", startTag}, {"intValue2", guaranteed ? 1 : 0}});
    }

    // Renews the red dots and tells other listeners. The slots are not drawn here; that is left to
    // the item and attribute events.
    void dealMsg333() const {
        checkTabRed();
        net().dispatchEvent(EVENT_QILING_CHANGE);
    }

    int grade_ = 0;
    int startTag = 0;                              // the chosen recipe
    Com_tab tabs_;
    CheckBox guarantee_;
};
PANEL(Panel_made_qiling, .layerLv = 3, .shade = 0);
