/*
 * Shows what refining the chosen look gives and costs, and sends the request for it. The subject
 * is asked for anew through subject_() at every step, so nothing about the selection is stored
 * here. Showing and sending both pass through isOwnedForEver(), which tells the player the reason
 * when it refuses. The pane is made visible only after try2ShowJingLian() has filled it.
 */
#include "app/panels/wardrobe/refine_pane.h"

#include "app/const/ItemConst.h"
#include "app/manager/config/levels.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

namespace Wardrobe {

namespace {

// The constant false lets a check end in "return refuse(...)", which tells the player and answers
// no in one step.
bool refuse(Key text) {
    net().showErrTxt(LangConst(text));
    return false;
}

// The order matters: kind is tested before anything is read through it, and only the first check
// that fails gives a message.
bool isOwnedForEver(const RefinePane::Subject& subject) {
    const auto& [kind, id] = subject;
    if (!kind) return refuse("txt_error_fashion_1");
    if (id.empty()) return refuse(kind->noneChosen);
    if (!kind->owned(id)) return refuse(kind->notOwned);
    return !kind->isTimed(id) || refuse(kind->timed);
}

// A second value makes a range, so {10, 20} reads "10-20". A single 0.05 reads "5.00%" if the
// attribute is a percentage, else it is printed as it stands.
std::string valueText(const Attribute& attribute) {
    const Value& values = attribute.values;
    if (values[2]) return formatText("%d-%d", {values[1], values[2]});
    const bool isShare = GameConfigManager::getMagicCfg(attribute.key)["isPercent"] == 1;
    return isShare ? formatText("%0.2f%%", {values[1].num() * 100}) : values[1].str();
}

std::string costText(const Value& cost) {
    if (!cost) return "";
    const std::string name = ItemConst::getItemRichName(cost[1], ItemConst::ownJob, true, "#00FF00");
    const int held = net().getAllItemCountById({}, cost[1]);
    return formatText("消耗:%s <font color='%s'>(%d/%d)</font>", {name, metColor(holdsCost(cost)), held, cost[2]});
}

}  // namespace

RefinePane::RefinePane(Panel& window, std::function<Subject()> subject)
    : window_(window), pane_(window.widget.get("lay_jl")), subject_(std::move(subject)) {
    MyUtil::downAndLoadTexture(pane_.get("img_jl_bg"), "imgbg/img_sz_jl_bg.jpg", true);
    pane_.get("btn_jl_close").onClick([this] { hide(); });
    pane_.get("btn_jl_up").onClick([this] { sendJL(); });
    // An open pane closes without any check, since the && stops there; a closed one opens only if
    // the subject passes.
    window.widget.get("btn_jinglian").onClick([this] { pane_.setVisible(!pane_.visible() && try2ShowJingLian()); });
}

void RefinePane::refresh() const {
    if (pane_.visible()) pane_.setVisible(try2ShowJingLian());
}

void RefinePane::followSelection() const {
    const auto [kind, id] = subject_();
    // A closed pane tries only what can be refined now, so browsing through other looks brings up
    // no refusals.
    if (!kind || id.empty()) hide();
    else if (pane_.visible() || kind->isRefinable(id)) pane_.setVisible(try2ShowJingLian());
}

bool RefinePane::try2ShowJingLian() const {
    const Subject subject = subject_();
    if (!isOwnedForEver(subject)) return false;
    const auto& [kind, id] = subject;
    const int level = kind->levelOf(id);
    Value now = kind->levelRow(id, level);
    Value next = kind->levelRow(id, level + 1);
    // Without a row for the present level the look has no refinement at all; without one for the
    // next level it is merely at its top, and still shown.
    if (!now) return refuse(kind->noRefinement);

    Value row = kind->rowOf(id);
    pane_.get<Text>("txt_jl_name").set(formatText("%s+%d", {row[kind->nameField], level}));
    MyUtil::setItemInfo(pane_.get("node_jl_item"), {.id = row["itemid"], .is_bind = 0});
    refreshJLStar(now["star"].i());
    setAttrList("list_sz_now", "txt_desc_1", now);
    setAttrList("list_sz_next", "txt_desc_2", next);
    pane_.get("txt_unrefined").setVisible(!now["magic"]);
    pane_.get("list_sz_next").setVisible(bool(next));
    pane_.get("img_jl_full").setVisible(!next);
    followWords(pane_.get("txt_cost"), [cost = now["needItem"]] { return costText(cost); });
    return true;
}

void RefinePane::sendJL() const {
    const Subject subject = subject_();
    if (!isOwnedForEver(subject)) return;
    const auto& [kind, id] = subject;
    const int level = kind->levelOf(id);
    if (!kind->levelRow(id, level)) refuse("txt_error_fashion_1");
    else if (!kind->levelRow(id, level + 1)) refuse("txt_error_fashion_5");
    else window_.ask(kind->refineRequest, {{"strValue", id}});
}

// Beyond five stars, moons are counted.
void RefinePane::refreshJLStar(int stars) const {
    constexpr int kShown = 5;
    // Seven stars become five moons of which two are lit; exactly five remain five lit stars.
    const bool moons = stars > kShown;
    const int lit = moons ? stars - kShown : stars;
    for (int number = 1; number <= kShown; ++number)
        pane_.get<Image>("star_" + std::to_string(number)).load(moons ? "sz_lv_yue.png" : "img_star.png").setGray(number > lit);
}

void RefinePane::setAttrList(const char* list, const char* description, const Value& level) const {
    const std::vector<Attribute> attributes = attributesOfLevel(level);
    // If the first attribute has buff words, they stand in for the whole list, which then gets no
    // rows.
    Value buff = attributes.empty() ? Value() : attributes[0].buffWord();
    pane_.get<UIRichText>(description).setString(buff["desc2"]).setVisible(bool(buff));
    Com_listView(pane_.get(list), buff ? 0 : attributes.size(), {.fadeIn = false}, [attributes](Node cell, const Value&, int index) {
        const Attribute& attribute = attributes[static_cast<size_t>(index - 1)];
        cell.get<Text>("txt_name").set(GameConfigManager::getMagicNameById(attribute.key).str() + ":");
        cell.get<Text>("txt_value").set(valueText(attribute));
    });
}

}  // namespace Wardrobe
