#include "app/panels/forge/strengthen_page.h"

#include <algorithm>
#include <climits>

#include "app/manager/TipsManager.h"

namespace {

constexpr int kSuper = 15;                         // levels above this one show as 1S, 2S ...

// A material makes the step to these levels certain.
std::string materialFor(int level) { return level >= 13 && level <= 15 ? "I26010" + std::to_string(level) : ""; }

}  // namespace

Node StrengthenPage::init(const Value&) {
    widget = LayerManager::LoadWidget(set_.layout);
    MyUtil::downAndLoadTexture(widget.get("imgbg"), set_.picture, true);
    MyUtil::bindHelp(widget.get("btn_wenhao"), set_.help);
    for (int place : set_.places) {
        Node slot = widget.get("img_item_" + std::to_string(place));
        slot.get<Text>("txt_name").set(LangConst[set_.names][place]);
        slot.onClick([this, place] { clickItem(place); });
        showLevel(place);
    }
    widget.get("Bbtn_shengjie").onClick([this] { strengthen(); });
    widget.get("btn_gongming").onClick([this] { showSuitPanel(); });
    widget.get("btn_add").onClick([this] { offerMaterial(); });
    clickItem(checkItemIndex());
    on(set_.answer, [this](const Value& event) { answered(event["msg"]); });
    return widget;
}

// The first one that was never strengthened, else the weakest.
int StrengthenPage::checkItemIndex() const {
    return *std::ranges::min_element(set_.places, {}, [this](int place) { Value level = levelAt(place); return level ? level.i() : INT_MIN; });
}

// What the page shows of a place ---------------------------------------------------------------------------------

void StrengthenPage::showLevel(int place) const {
    Value level = levelAt(place);
    std::string text = !level ? "" : level.num() > kSuper ? numberText(level.num() - kSuper) + "S" : "+" + level.str();
    widget.get("img_item_" + std::to_string(place)).get<Text>("txt_lv").set(text);
}

void StrengthenPage::clickItem(int place) {
    place_ = place;
    for (int other : set_.places) widget.get("img_item_" + std::to_string(other)).get("Image_0").setVisible(other == place);
    widget.get<Text>("txt_selectName").set(LangConst[set_.names][place]);
    int level = levelAt(place).i();
    showStars(level);

    now_ = set_.row(level), next_ = set_.row(level + 1);
    Value attributes = set_.attributes(place);
    std::string values = "Position" + std::to_string(place);
    MyUtil::showAttrs(widget.get("lay_dangqian"), attributes, now_[values]);
    MyUtil::showAttrs(widget.get("lay_next"), attributes, next_[values]);
    widget.get("lay_next").setVisible(bool(next_));
    widget.get("img_yimanji").setVisible(!next_);
    widget.get("lay_step").setVisible(bool(next_));
    widget.get("btn_add").setVisible(!materialFor(level + 1).empty());
    useMaterial("");
    if (next_) showCosts();
}

void StrengthenPage::showStars(int level) const {
    int star = 0;
    for (const Node& node : widget.get("lay_star").children()) {
        Image(node.id()).load(level > star + 30 ? "img_sun.png" : level > star + kSuper ? "yue.png" : "img_star.png");
        node.setGray(star++ >= level);
    }
}

void StrengthenPage::showCosts() {
    Node safe = widget.get("panel_2item"), plain = widget.get("panel_1item");
    Value talisman = now_["strengBaoDiId"];
    if (talisman) {
        if (!safe.visible()) safe.get<CheckBox>("CheckBox_2").setSelected(false);
        std::string name = ItemConst::getItemRichName(talisman, net().mJob, true);
        safe.get<UIRichText>("txt_xiaohaotishi01").setString(LangConst("strengthens_item", name, now_["strengBaoDiCount"]));
    }
    safe.setVisible(bool(talisman));
    plain.setVisible(!talisman);
    CostLine(widget.get("txt_cost")).show({.id = now_["strengId"], .need = now_["strengCount"], .byQuality = true, .bare = true});
}

void StrengthenPage::showRate() const {
    widget.get<Text>("txt_qhlv").set(material_.empty() ? MyUtil::percentText(now_["strengRate"]) : "100%");
}

// The material ---------------------------------------------------------------------------------------------------

void StrengthenPage::offerMaterial() {
    std::string id = materialFor(levelAt(place_).i() + 1);
    Node picker = popUp(widget, "UI_zhuzao_material.csb");
    bool held = net().getItemCountById({}, id) > 0;
    MyUtil::setItemInfo(picker.get("node_item"), {.id = id, .is_bind = true, .clickCall = [this, id, held, picker] {
        List buttons;
        if (held) buttons.push(TipsManager::tipButton("使用", [this, id, picker] {
            picker.parent().remove();
            useMaterial(id);
        }));
        TipsManager::show(id, {}, buttons);
    }}).setGray(!held);
}

void StrengthenPage::useMaterial(const std::string& id) {
    material_ = id;
    Node place = widget.get("btn_add").get("node_item");
    place.setVisible(!id.empty());
    if (!id.empty()) MyUtil::setItemInfo(place, {.id = id, .is_bind = true, .clickCall = [this, id] {
        TipsManager::show(id, {}, List{TipsManager::tipButton("取消", [this] { useMaterial(""); })});
    }});
    showRate();
}

// The whole set --------------------------------------------------------------------------------------------------

void StrengthenPage::showSuitPanel() const {
    SetText slots{.perLine = 6, .gap = "   ", .missing = "#F0D4BD"};
    std::vector<int> places = set_.places;
    std::sort(places.begin(), places.end());
    for (int place : places) slots.add(LangConst[set_.names][place], levelAt(place));

    Node box = popUp(widget, "UI_zhuzao_suit.csb");
    auto showSuit = [&](Node block, const Value& suit) {
        block.setVisible(bool(suit));
        if (!suit) return;
        int level = suit["lv"].i();
        block.get<Text>("txt_suit").set(LangConst("strengthens_suit", suit["tips"], slots.count(level)));
        block.get<RichText>("txt_names").set(slots.names(level));
        block.get<RichText>("txt_attrs").set(slots.attributes(level, suit["magicId1"], suit["magicPar1"]));
    };
    auto [reached, next] = slots.tiers(set_.suits());
    showSuit(box.get("lay_reached"), reached ? reached : next);
    showSuit(box.get("lay_coming"), reached ? next : Value());
    Layout::arrange(box);
}

// The attempt ----------------------------------------------------------------------------------------------------

void StrengthenPage::strengthen() {
    enum { Nothing, Material, Talisman } with = Nothing;
    Value talisman = now_["strengBaoDiId"];
    Node boxes = widget.get(talisman ? "panel_2item" : "panel_1item");
    if (!material_.empty()) with = Material;
    else if (talisman && boxes.get<CheckBox>("CheckBox_2").selected()) with = Talisman;
    int missing = now_["strengBaoDiCount"].i() - net().getItemCountById({}, talisman);
    if (with == Talisman && missing > 0) return net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", talisman}, {"count", missing}, {"showPanel", true}});
    net().sendPbMsg(set_.request, {{"index", place_}, {"type", set_.type}, {"x", with}, {"y", boxes.get<CheckBox>("CheckBox_1").selected() ? 1 : 0}, {"id", material_}});
}

void StrengthenPage::answered(const Value& result) {
    constexpr int kSucceeded = 470037, kFailed = 470038;
    MyUtil::showBinEffect(result["intValue3"] == 0 ? kSucceeded : kFailed, widget.get("img_xuanzhong"), {.offset = {30, -30}, .loop = 1});
    if (result["intValue3"]) showLevel(result["intValue2"].i());
    clickItem(place_);
}
