// Composing holy-soul gear from the drops of its maps and spirit stones.
#include <set>

#include "app/const/ItemConst.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/items/recipe_groups.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// Offers the recipes of one gear type by group, with their costs and a button that asks the server
// to compose. The chosen group hands its subList to the grid, showRecipe fills the cells, and
// costLines turns a recipe into coloured text. A change of items or stones runs refresh, which
// redraws the same group and the red dots. compose sends the request at once or after a prompt.
constexpr int kHolySoulGear = 400;                 // the type of its recipes

std::string materialName(const Value& id, const char* color) {
    // A material without a goods entry gets the plain rich name, which depends on the player's
    // job. The others become a link whose event carries the id to the shop.
    if (!getGoodsCfgByItemId(id)) return ItemConst::getItemRichName(id, net().mJob, true, color);
    const Value row = getItemInfo(id);
    // An unknown item gives an empty name, so its line shows the amounts alone.
    if (!row) return "";
    return formatText("<a color='%s' face='simhei.ttf' href='event:shop_%s'><u>%s</u></a>", {color, id, ItemConst::getRealName(row["name"])});
}

Value costLines(const Value& recipe) {
    List lines{Record{{"text", "合成材料:"}}};
    // Each entry of item1 holds the item id in its second field and the amount needed in its
    // third. With 3 held and 5 needed the line ends in (3/5), in the colour for a cost not met.
    for (const Value& entry : util::splitList(recipe["item1"]).items()) {
        const Value material = util::splitList(entry, ",");
        const int held = net().getItemCountAll(material[1]);
        const int need = material[2].i();
        const char* color = metColor(held >= need);
        const std::string text = materialName(material[1], color) + formatText("<font color='%s'>(%d/%d)</font>", {color, held, need});
        lines.push(Record{{"text", text}, {"isMaterial", true}});
    }
    // The stones come last and carry no isMaterial, so their line is drawn without the background.
    const Value price = recipe["needMoney"];
    lines.push(Record{{"text", formatText("<font color='%s'>%d灵石</font>", {metColor(reaches(Const::attr_lingshi_count, price)), price})}});
    return lines;
}

}  // namespace

class Panel_shenghun_hecheng : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("uilayout/UI_shenghun_hecheng.csb"); }

    void onOpen(const Value&) override {
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_lingshi_count}, [this] { refresh(); }));
        on(EVENT_ITEM_CHANGE, [this] { refresh(); });
        // The grid starts empty and must exist before a group is selected, because the select
        // listener writes into it.
        grid_ = Com_listView(widget.get("list_hecheng"), {}, {.repeatX = 2, .repeatY = 2, .fadeIn = false},
                             [this](Node cell, const Value& recipe) { showRecipe(cell, recipe); });
        types_ = Com_listView(widget.get("list_type"), recipeGroups(kHolySoulGear), [](Node cell, const Value& group) {
            cell.get<Text>("title").set(group["name"]);
        });
        showScrollHint(types_, widget.get("img_arrow"));
        // The listener is added before the first group is selected, so that this selection already
        // fills the grid.
        types_.addSelectListener([this](Node, const Value& group) { grid_.setData(group["subList"]).jumpToTop(); }).setSelected(1);
        showStonesAndDots();
    }

private:
    void refresh() const {
        // The grid keeps its data here, so the player stays in the chosen group.
        grid_.refresh();
        showStonesAndDots();
    }

    void showStonesAndDots() const {
        widget.get<Text>("txt_score").set(net().getPlayerValue(Const::attr_lingshi_count));
        std::set<int> marked;
        // The fusion state is keyed by recipe id. Each id is turned into the number of its group,
        // so one recipe is enough to mark a group and several of the same group count once.
        for (const auto& [id, possible] : RedNodeManager::getFusionState().fields()) marked.insert(getGameComposite()[id]["sortIndex"].i());
        int index = 0;
        // List items are counted from one, hence the increment before the lookup.
        for (const Value& group : types_.getData().items())
            RedNodeManager::showRed(types_.getItemAtIndex(++index), marked.contains(group["sortIndex"].i()), {-8, -8});
    }

    void showRecipe(Node cell, const Value& recipe) {
        const Value product = getItemInfo(recipe["id"]);
        MyUtil::setItemInfo(cell.get("item_icon"), {.id = recipe["id"]});
        cell.get<Text>("txt_name").set(recipe["typeName2"]);
        auto drawCost = [](Node line, const Value& cost) {
            line.get("bg").setVisible(bool(cost["isMaterial"]));
            line.get<UIRichText>("txt_line").setString(cost["text"]);
        };
        Com_listView(cell.get("list"), costLines(recipe), {.fadeIn = false}, drawCost).setNoMove(true);
        cell.get("button").onClick([this, product] { compose(product); });
        // A recipe whose product has no item entry counts as of no use: its button is disabled and
        // the note appears.
        const bool isOfUse = product && RedNodeManager::isCanComposeShengHun(product);
        MyUtil::setButtonEnable(cell.get("button"), isOfUse);
        cell.get("txt_no_better").setVisible(!isOfUse);
    }

    void compose(const Value& product) {
        // The prompt may be answered well after the tap, so the request is wrapped in whileOpen
        // and both paths share it.
        auto send = whileOpen([this, product] { ask(C_325_EqupCompose, {{"realId", product["id"]}, {"count", 1}, {"isBinded", 1}}); });
        const Value tier = getGameShengHunCfgByLv(net().getPlayerValue(Const::attr_yuansu_shenghun_lv).i());
        // The prompt warns but does not forbid. With an equipLv of 5, a product of level 5 is
        // requested at once and one of level 6 asks first.
        if (product["level"].i() <= tier["equipLv"].i()) return send();
        PromptManager::showPrompt(
            "<br/><br/><br/><br/><br/>当前圣魂等级未达到要求，兑换后<font color='#FF0000'>无法穿戴</font>，是否仍然要兑换？", send);
    }

    Com_listView types_, grid_;
};
PANEL(Panel_shenghun_hecheng);
