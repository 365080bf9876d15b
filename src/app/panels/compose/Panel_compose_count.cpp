// How many to compose, and whether of bound materials too. Its argument is the recipe, whose "exit_call" runs after the reply.
#include <algorithm>
#include <climits>
#include <cmath>

#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/panels/compose/recipes.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"
#include "engine/layout.h"

// countMaterials() stores two limits, with and without bound materials, and most() picks one by
// the tick and narrows it by the currency. Whatever changes the tick, the bag or the purse has to
// set the limits of count_ again.
class Panel_compose_count : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_hecheng_hecheng.csb");
        bound_ = widget.get<CheckBox>("btn_bangding");
        bound_.onChange([this](bool) {
            // A changed tick also moves the count to the new maximum, whereas the two listeners
            // below change just the limits.
            showTarget();
            count_.setLimits(1, most()).set(most());
        });
        widget.get("btn_hecheng").onClick([this] { compose(); });
        on(EVENT_ATTRIBUTE_CHANGE, [this] { count_.setLimits(1, most()); });
        // The materials must be counted first, as most() reads the stored numbers.
        on(EVENT_BAG_CHANGE, [this] {
            countMaterials();
            count_.setLimits(1, most());
        });
        return widget;
    }

    void onUpdate(const Value& recipe) override {
        recipe_ = recipe;
        if (!recipe_["id"]) return close();
        // The tick and the counts must be in place before most() is asked for the limit and the
        // start. Equipment starts at 1, everything else at the maximum.
        bound_.setSelected(true);
        showTarget();
        countMaterials();
        const int start = ItemConst::isEquipment(recipe["id"]) ? 1 : most();
        count_ = CountPicker(widget.get("lay_count"), {.most = most(), .start = start, .changed = [this](int count) { showTotal(count); }});
    }

private:
    void showTarget() {
        MyUtil::setItemInfo(widget.get("Node_1"), {.id = recipe_["id"], .is_bind = bound_.selected() ? 1 : 0});
        showItemName(widget.get("txt_itemname"), recipe_["id"]);
    }

    void showTotal(int count) const {
        Recipes::showPrice(widget, recipe_, count);
        Layout::arrange(widget.get("lay_cost"));
    }

    void countMaterials() {
        max_num1_ = getMaxNum(true);
        max_num2_ = getMaxNum(false);
    }

    // Bound pieces are part of held, so they are taken off when not allowed: with 10 held, 4 of
    // them bound, and 3 needed, the result is 3 with them and 2 without. The scarcest material
    // decides.
    int getMaxNum(bool withBound) const {
        if (recipe_["id"] == Recipes::kCursedWeapon) return 1;
        int most = INT_MAX;
        for (const Recipes::Material& material : Recipes::materialsOf(recipe_))
            most = std::min(most, (material.held - (withBound ? 0 : material.heldBound)) / std::max(1, material.need));
        if (!Recipes::makesLevelPill(recipe_)) return most;
        int lastLevel = GameConfigManager::getItemInfo(recipe_["id"])["useMPPar"][2][1].i();       // at which the pill is of use
        // Allows one pill for each level up to the last useful one: with a last level of 50 and a
        // player at 48 that is 3. Past the last level this cap is dropped.
        return lastLevel >= net().mLevel ? std::min(most, lastLevel - static_cast<int>(net().mLevel) + 1) : most;
    }

    // The materials may allow none; the currency always allows one.
    int most() const {
        int byMaterials = bound_.selected() ? max_num1_ : max_num2_;
        double price = recipe_["needMoney"].num();
        if (price <= 0) return byMaterials;
        // At a price of 100, a purse of 350 and materials for 5 the result is 3; a purse of 50
        // still gives 1. The minimum is taken in double, so a huge quotient never reaches the cast
        // to int.
        return static_cast<int>(std::min<double>(byMaterials, std::max(1.0, std::floor(Recipes::purseOf(recipe_).held / price))));
    }

    void compose() {
        // Runs after a refusal as well as after success. exit_call is copied beforehand, so it
        // does not depend on recipe_ once the window has closed.
        auto leave = [this, exit_call = recipe_["exit_call"]] {
            close();
            exit_call();
        };
        ask(C_325_EqupCompose, Recipes::request(recipe_, count_.count(), bound_.selected()),
            {.store = [] {}, .draw = leave, .refused = leave});
    }

    Value recipe_;
    int max_num1_ = 0, max_num2_ = 0;              // by the materials: with the bound ones, and without
    CheckBox bound_;
    CountPicker count_;
};

static Value sample() { return GameConfigManager::getGameCompositeById("I2701002"); }
PANEL(Panel_compose_count, .layerLv = 3, .shade = 0, .sample = sample);
