// Composing, a page of the bag window: recipes in a menu of two levels. It is opened on {menu position, group position},
// or on the text "sortIndex,subSortIndex".
#include <algorithm>
#include <set>

#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/const/item_types.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/panels/compose/recipes.h"
#include "app/ui/answers.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/recipe_groups.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Recipes;

// Shows recipes in three lists: entries_ picks the menu entry, groups_ the group within it, and
// recipes_ what that group holds. Choosing an entry runs through select, which ends by selecting a
// group, and the listener of groups_ then fills recipes_. The positions count from 1 and point
// into menu_, so buildMenu replaces the menu and the lists together. redData_ marks groups with
// something to compose. A change in the bag redraws the recipes, or rebuilds the menu if the item
// affects it.
class Panel_bag_compose : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_hecheng.csb");
        recipes_ = Com_listView(widget.get("ListView_1"), List{}, {.repeatX = 2, .repeatY = 3}, [this](Node cell, const Value& recipe) {
            showRecipe(cell, recipe);
        });
        groups_ = Com_listView(widget.get("lay_liebiao_1ji"), 0, {.scrollbar = WINDOWS_APP}, [this](Node cell, const Value&, int position) {
            showGroupTab(cell, position);
        });
        entries_ = Com_listView(widget.get("lay_tab_0ji"), 0, [this](Node cell, const Value&, int position) { showMenuTab(cell, position); });
        groups_.addSelectListener([this](Node, const Value&, int position) { setListViewData(shownGroup(position).items); });
        entries_.addSelectListener([this](Node, const Value&, int position) { select(position, 1); });

        // Comes before buildMenu, because the tabs look into redData_ when they are drawn.
        resetRedData();
        buildMenu(1, 1);
        widget.fields().set("refreshRedData", whileOpen([this](const Value&) { refreshRedData(); }));
        onWhileShown(EVENT_BAG_CHANGE, [this](const Value& event) { handleItemChange(event["msg"]); });
        onWhileShown(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_money}, [this] { recipes_.refresh(); }));
        return widget;
    }

    void onOpen(const Value& params) override {
        recipes_.refresh();
        // A list holds positions and a text holds sort keys, which must first be looked up. With
        // neither, the present selection stays.
        if (params.isList()) select(params[1].i(), params[2].i());
        else if (params.isText()) selectByKeys(util::splitList(params, ","));
    }

    void onClose(bool) override { removeArrow(); }

private:
    static constexpr char kArrow[] = "autohecheng1";           // points at the box that composes level pills by itself

    static void removeArrow() { LayerManager::callPanel("Panel_guide", "removeArrowById", kArrow); }

    // The menu -----------------------------------------------------------------------------------------------------

    const ComposeMenuEntry& entryAt(int position) const { return menu_[static_cast<size_t>(position - 1)]; }
    // The position counts within the entry now selected in entries_, so that selection has to be
    // set before groups_ draws or reports a choice.
    const ComposeGroupEntry& shownGroup(int position) const {
        return entryAt(entries_.getSelected()).subList[static_cast<size_t>(position - 1)];
    }

    void buildMenu(int entry, int group) {
        // Emptied before menu_ is replaced, since its cells look up groups by position and an old
        // position might not exist in the new menu.
        groups_.setData(0);
        menu_ = initConfigData();
        entries_.setData(menu_.size());
        // With an empty menu no group gets selected, so nothing else would clear the recipes of
        // the old one.
        if (menu_.empty()) setListViewData(List{});
        else select(std::clamp(entry, 1, static_cast<int>(menu_.size())), group);
    }

    void select(int entry, int group) {
        if (entry < 1 || entry > static_cast<int>(menu_.size())) return;
        int groupCount = static_cast<int>(entryAt(entry).subList.size());
        // An unknown group falls back to the first, whereas an unknown entry above leaves
        // everything as it is. selectByKeys relies on this.
        if (group < 1 || group > groupCount) group = 1;
        // Only marks the entry. select is itself called by the listener of entries_, so a call
        // that set off that listener would come back here without end. It also has to precede the
        // groups, which are looked up through the selected entry.
        entries_.markSelected(entry).jumpToIndex(entry);
        // setSelected, unlike the marking above, sets off the listener that fills recipes_.
        groups_.setData(groupCount).jumpToTop().setSelected(group).jumpToIndex(group);
    }

    void selectByKeys(const Value& keys) {
        auto entry = std::ranges::find(menu_, keys[1].i(), &ComposeMenuEntry::sortIndex);
        if (entry == menu_.end()) return;
        auto group = std::ranges::find(entry->subList, keys[2].i(), &ComposeGroupEntry::subSortIndex);
        // A group that isn't found gives the position after the last, which select turns into 1:
        // with 4 groups, 5 becomes 1.
        select(static_cast<int>(entry - menu_.begin()) + 1, static_cast<int>(group - entry->subList.begin()) + 1);
    }

    void showMenuTab(Node cell, int position) const {
        const ComposeMenuEntry& entry = entryAt(position);
        // One marked group is enough to mark its whole entry.
        showTab(cell, entry.name, std::ranges::any_of(redData_, [&](const auto& marked) { return marked.first == entry.sortIndex; }));
    }

    void showGroupTab(Node cell, int position) const {
        const ComposeGroupEntry& group = shownGroup(position);
        showTab(cell, group.name, redData_.contains({entryAt(entries_.getSelected()).sortIndex, group.subSortIndex}));
    }

    static void showTab(Node cell, const std::string& name, bool red) {
        constexpr Vec2 kInsideTheList{-8, -8};
        cell.get<Text>("title").set(name);
        RedNodeManager::showRed(cell, red, kInsideTheList);
    }

    void resetRedData() {
        Value possible = RedNodeManager::getFusionState();
        redData_.clear();
        for (const auto& [id, yes] : possible.fields())
            if (Value recipe = GameConfigManager::getGameCompositeById(id.text()); recipe["sortIndex"])
                redData_.emplace(recipe["sortIndex"].i(), recipe["subSortIndex"].i());
    }

    void refreshRedData() {
        resetRedData();
        entries_.refresh();
        groups_.refresh();
    }

    void handleItemChange(const Value& changes) {
        for (const auto& [id, change] : changes.fields())
            if (changesMenu(change["itemId"])) return buildMenu(entries_.getSelected(), groups_.getSelected());
        recipes_.refresh();
    }

    // The recipes --------------------------------------------------------------------------------------------------

    void setListViewData(const Value& recipes) {
        // The arrow points at a box among the recipes now being replaced, so it must not outlast
        // them.
        removeArrow();
        recipes_.setData(recipes).jumpToTop();
    }

    void showRecipe(Node cell, const Value& recipe) {
        MyUtil::setItemInfo(cell.get("img_item"), {.id = recipe["id"]});
        showItemName(cell.get("txt_name"), recipe["id"]);
        showMaterials(cell, recipe);
        showSwitch(cell.get<CheckBox>("check_auto"), recipe);
        showPrice(cell, recipe);

        Node button = cell.get("btn_hecheng");
        // The handler is set each time the cell is drawn and keeps the recipe of that drawing, so
        // it matches what the cell shows.
        button.onClick([this, recipe] { compose(recipe); });
        MyUtil::setButtonEnable(button, !isUseless(recipe));
    }

    static void showMaterials(Node cell, const Value& recipe) {
        constexpr size_t kLabels = 3;
        std::vector<Material> materials = materialsOf(recipe);
        for (size_t i = 0; i < kLabels; ++i) {
            Text label = cell.get<Text>("txt_cailiao" + std::to_string(i + 1));
            // Set both ways, because a later drawing may put a recipe with more materials into the
            // same cell. With two materials the third label is hidden.
            label.setVisible(i < materials.size());
            if (i >= materials.size()) continue;
            const Material& material = materials[i];
            label.set(LangConst("compose_item", Com_item::getItemName(material.id), material.held, material.need));
            label.setColor(metTint(material.held >= material.need));
            label.onClick([id = material.id] {
                // A material that is on sale opens the offer to buy it; for others only the tip
                // appears.
                if (GameConfigManager::getGoodsCfgByItemId(id)) offerToBuy(id);
                else TipsManager::show(id);
            });
        }
    }

    void compose(const Value& recipe) {
        // A pill of the levels that the player has left since the menu was built gives back but half of its parts.
        if (!isRecipeOffered(recipe)) return buildMenu(entries_.getSelected(), groups_.getSelected());
        // Tested after the check for an outdated recipe, so the player isn't told of materials
        // lacking for something no longer offered.
        if (Lack lack = lackOf(recipe); lack != Lack::None) return tellLack(recipe, lack);
        // Books are requested straight away; other recipes go through the window that asks for the
        // number.
        if (makesSkillBook(recipe)) {
            ask(C_325_EqupCompose, request(recipe), {.store = [] {}});         // the bag's change tells all
            return;
        }
        // exit_call is added to a copy, so the recipe in the list doesn't carry it.
        Value order = recipe.copy();
        if (makesLevelPill(recipe)) order.set("exit_call", [] { hintAtAutomaticPills(); });
        LayerManager::open("Panel_compose_count", order);
    }

    static void hintAtAutomaticPills() {
        constexpr int kKnowsByThen = 300;          // a level
        // The hint is only for those who have the automatic composing switched off and are below
        // level 300.
        if (UserConfig::getConf("AutoComposeDan") == 0 && net().mLevel < kKnowsByThen) GuideManager::showArrowById(kArrow);
    }

    // The two switches ---------------------------------------------------------------------------------------------

    void showSwitch(CheckBox box, const Value& recipe) const {
        // One box serves two settings. For level pills it is a single switch shared by all of
        // them, for artefacts a notice kept for each id, and for other items it is hidden.
        Value id = recipe["id"];
        bool isPill = makesLevelPill(recipe);
        box.setVisible(isPill || GameConfigManager::getItemInfo(id)["type"] == ItemType::kArtefact);
        box.get<Text>("txt").set(isPill ? "自动合成" : "红点提示");
        box.setSelected(isPill ? UserConfig::getConf("AutoComposeDan") == 1 : isNoticed(id));
        box.onChange([this, isPill, id](bool on) {
            if (isPill) setAutomaticPills(on);
            else setNoticed(id, on);
            // Both branches above change the configuration only in memory as far as this class is
            // concerned, so one save here serves both.
            UserConfig::save();
            recipes_.refresh();                    // other pills show the same setting
        });
    }

    static void setAutomaticPills(bool on) {
        UserConfig::setConf("AutoComposeDan", on ? 1 : 0);
        if (on) GuideManager::checkAuToComPoseDan();
    }

    static bool isNoticed(const Value& id) {
        for (const Value& noticed : UserConfig::getConf("FusionNotices").items())
            if (noticed == id) return true;
        return false;
    }

    static void setNoticed(const Value& id, bool on) {
        // The list is built anew without the id, which is appended only when switched on.
        // Switching on an id already there therefore leaves it in the list once: a, b with b
        // switched on stays a, b.
        List ids;
        for (const Value& noticed : UserConfig::getConf("FusionNotices").items())
            if (noticed != id) ids.push(noticed);
        if (on) ids.push(id);
        UserConfig::setConf("FusionNotices", ids);
        // The red dots keep their own data, which has to follow the stored list in both
        // directions.
        if (on) RedNodeManager::addFusionData(id);
        else RedNodeManager::removeFusionData(id);
    }

    // Replaced as a whole by buildMenu, so references from entryAt or shownGroup must not be kept
    // across a rebuild.
    std::vector<ComposeMenuEntry> menu_;
    std::set<std::pair<int, int>> redData_;        // sortIndex and subSortIndex of the groups that hold something to compose
    Com_listView entries_, groups_, recipes_;
};
PAGE(Panel_bag_compose);
