// Fragments for souls, of the edition that "b_type" or "tab" names.
#include "app/UserConfig.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/levels.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/soul_hunt/soul_view.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/recipe_groups.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// Keeps the offered recipes of the edition's type and sorts them by the pair of "sortIndex" and
// "subSortIndex": (1, 9) stands before (2, 1), and the second number matters only when the first
// ones are equal.
Value recipesOf(const SoulEdition& edition) {
    List recipes;
    for (const auto& [product, recipe] : getGameComposite().fields())
        if (recipe["type"] == edition.recipeType && isRecipeOffered(recipe)) recipes.push(recipe);
    auto rank = [](const Value& recipe) { return std::pair(recipe["sortIndex"].i(), recipe["subSortIndex"].i()); };
    recipes.sort([&](const Value& a, const Value& b) { return rank(a) < rank(b); });
    return recipes;
}

}  // namespace

class Panel_liehun_dh : public Panel {
public:
    Node init(const Value& args) override {
        // "tab" wins over "b_type" when both are given. The edition must be set first, because
        // showsTopLevel() and recipesOf() below read from it.
        edition_ = &editionOf(args["tab"] ? args["tab"] : args["b_type"]);
        widget = LayerManager::LoadWidget("uilayout/UI_liehun_dh.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_lh__dhbg.jpg", true);
        CheckBox box = widget.get<CheckBox>("show_max").setSelected(showsTopLevel());
        MyUtil::bindText2CheckBox(box);
        // The choice is saved at once, and the list is drawn again because levels and attributes
        // in the cells depend on it.
        box.onChange([this](bool selected) {
            UserConfig::setConf(edition_->settings.showsTopLevel, selected ? 1 : 0);
            UserConfig::save();
            showRecipes();
        });
        SoulView::bindFragments(widget.get("panel_money"), *edition_);
        // Chosen and sorted once for each init(); later changes of the bag or of the check box
        // only redraw the cells from this list.
        recipes_ = recipesOf(*edition_);
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_BAG_CHANGE, [this](const Value& event) {
            // Other changes of the bag affect neither the fragments shown nor the costs, so they
            // cause no redraw.
            if (!event["msg"].has("I4510001") && !event["msg"].has("I4510002")) return;
            endAsking();                           // the bag's change is all the answer that is owed
            SoulView::showFragments(widget.get("panel_money"), *edition_);
            showRecipes();
        });
        showRecipes();
    }

private:
    // Kept for each edition under its own setting. Any value but 1, also one never set, counts as
    // off.
    bool showsTopLevel() const { return UserConfig::getConf(edition_->settings.showsTopLevel) == 1; }

    // Level 1 with the box off. With it on, 12 where the edition has a row for the soul at 12,
    // otherwise 10, so that a soul with a lower top still shows attributes.
    int shownLevel(const Value& soul) const {
        constexpr int kTopLevel = 12, kLowerTopLevel = 10;
        if (!showsTopLevel()) return 1;
        return edition_->levelRow(soul, kTopLevel) ? kTopLevel : kLowerTopLevel;
    }

    void showRecipes() {
        Com_listView(widget.get("list"), recipes_, {.repeatX = 2, .repeatY = 4, .hideTailItem = true, .fadeIn = false},
                     [this](Node cell, const Value& recipe) { showRecipe(cell, recipe); });
    }

    void showRecipe(Node cell, const Value& recipe) {
        // A copy, since the click handler below captures it and runs long after this call has
        // returned.
        const Value soul = recipe["id"];
        showItemName(cell.get("txt_name"), soul);
        cell.get<Text>("txt_level").set(std::to_string(shownLevel(soul)));
        SoulView::showPortrait(cell, soul);
        // An entry's first element is the attribute's id, from which the name and the format of
        // the value are found.
        auto drawAttribute = [](Node line, const Value& entry) {
            line.get<Text>("txt_title").set(getMagicCfg(entry[1])["name"].str() + ":");
            line.get<Text>("txt_value").set(MyUtil::getMagicValueTxt(entry[1], SoulView::valueOf(entry)));
        };
        Com_listView(cell.get("list_atr"), edition_->levelRow(soul, shownLevel(soul))["magic"], {.fadeIn = false}, drawAttribute);

        const CostLine::Item cost = CostLine::of(recipe["item1"]);
        // One test decides both the tint of the cost and the state of the button, so the two
        // cannot disagree.
        const bool isHeld = holds(cost.id, cost.need);
        cell.get<Image>("img_type").load(ItemConst::getItemIconPath(cost.id));
        cell.get<Text>("txt_cost").set(cost.need).setColor(metTint(isHeld));
        // Composes one soul per click. No answer is handled here: the bag change that follows ends
        // the asking and redraws the list.
        Node button = cell.get("btn").onClick([this, soul] { ask(C_325_EqupCompose, {{"realId", soul}, {"count", 1}, {"isBinded", 1}}); });
        MyUtil::setButtonEnable(button, isHeld);
    }

    const SoulEdition* edition_ = nullptr;
    Value recipes_;
};
PANEL(Panel_liehun_dh);
