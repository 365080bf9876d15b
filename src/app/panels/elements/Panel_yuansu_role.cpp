// The gear and the two artefacts that are worn for one element, and the player's element attributes: {tab = the element}.
#include <span>

#include "app/manager/TipsManager.h"
#include "app/panels/elements/elements.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/gear/gear_ring.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

// The order is the place number, from 0 for img_item_wuqi to 11 for img_item_xuezi.
// updataWearEquips() uses it for the titles, the descriptions and the gear alike, so a node moved
// here would show another place's item.
constexpr const char* kSlots[] = {
    "img_item_wuqi",   "img_item_yifu",  "img_item_toukui", "img_item_xianglian", "img_item_shoutao", "img_item_jianjia",
    "img_item_jiezhi", "img_item_huwan", "img_item_huxi",   "img_item_yaodai",    "img_item_hutui",   "img_item_xuezi"};

// The divine artefact is worn among the rebirth gear. An empty slot previews an item.
constexpr struct Artefacts {
    // The place within the rebirth gear, which does not follow the order of the elements: element
    // 1 has 11, but element 3 has 10. The holy artefact needs no such field, as its place is the
    // element less one.
    int divineSlot;
    const char* divineIcon;
    const char* divinePreview;
    const char* holyIcon;
    const char* holyPreview;
} kArtefacts[Elements::kCount] = {
    {11, "img_zs_f.png", "SW3003001", "img_yssq_f.png", "SQ3000001"},
    {12, "img_zs_h.png", "SW3002001", "img_yssq_h.png", "SQ3001001"},
    {10, "img_zs_b.png", "SW3001001", "img_yssq_b.png", "SQ3002001"},
    {13, "img_zs_l.png", "SW3004001", "img_yssq_l.png", "SQ3003001"}};

struct Attribute {
    int key;
    // Set for values shown as a percentage with one decimal; the others are shown as plain
    // numbers.
    bool isShare = false;
};
// clang-format off
constexpr Attribute kBasic[] = {
    {attr_attack_feng}, {attr_attack_huo}, {attr_attack_bing}, {attr_attack_lei}, {attr_defanse_ys}, {attr_through_ys}, {attr_gedang_ys},
    {attr_zengshang_feng, true}, {attr_jianshang_feng, true}, {attr_zengshang_huo, true}, {attr_jianshang_huo, true},
    {attr_zengshang_bing, true}, {attr_jianshang_bing, true}, {attr_zengshang_lei, true}, {attr_jianshang_lei, true}};
// Rows of the second tab, in the order in which they are listed. An entry added here needs its
// title and description in LangConst under the same key.
constexpr Attribute kSpecial[] = {
    {attr_jiacheng_feng, true}, {attr_jiacheng_huo, true}, {attr_jiacheng_bing, true}, {attr_jiacheng_lei, true},
    {attr_fumo_feng}, {attr_fumo_huo}, {attr_fumo_bing}, {attr_fumo_lei},
    {attr_baoji_ys, true}, {attr_baoshang_feng}, {attr_baoshang_huo}, {attr_baoshang_bing}, {attr_baoshang_lei},
    {attr_baoji_dikang_ys}, {attr_beigong_ys, true}, {attr_zhuansheng_attack}, {attr_zhuansheng_defense}};
// clang-format on

void setAttrItem(Node row, const Attribute& attribute) {
    // The key leads to the title, the description and the player's value. Since a refresh fills
    // the rows again, the touch tip is registered again with them.
    const Value title = LangConst["attr_title"][attribute.key];
    const double value = net().getPlayerValue(attribute.key).num();
    row.get<Text>("txt_name").set(title);
    row.get<Text>("txt_value").set(attribute.isShare ? MyUtil::percentText(value, MyUtil::Percent::OneDecimal) : numberText(value));
    MyUtil::regisTouchTipsListener(row.get("img_kuang"), {{"title", title}, {"desc", LangConst["attr_desc"][attribute.key]}});
}

}  // namespace

class Panel_yuansu_role : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kAura = 470078;
        widget = LayerManager::LoadWidget("uilayout/UI_yuansu_role.csb");
        Elements::bindButtons(widget, [this](int element) { handleTypeBtnClicked(element); });
        // artefacts() is evaluated at the touch, so one handler serves whichever element is chosen
        // by then.
        divineSlot().onClick([this] { TipsManager::show(artefacts().divinePreview); });
        holySlot().onClick([this] { TipsManager::show(artefacts().holyPreview); });
        // Grey tint and glow belong to the icon node and are set once; choosing an element later
        // changes just the picture in it.
        for (const Node& slot : {divineSlot(), holySlot()})
            MyUtil::showBinEffect(kAura, slot.get("img_icon").setGray(true), {.offset = {2, -4}, .blend = true, .createnew = true});
        return widget;
    }

    void onOpen(const Value& args) override {
        // Attributes and items are followed separately: the first touch only the list, the second
        // the worn gear and the figure.
        on(EVENT_ATTRIBUTE_CHANGE, [this] { refreshAttrList(); });
        on(EVENT_ITEM_CHANGE, [this] { handleItemChanged(); });
        Com_tab({widget.get("btn_jichu"), widget.get("btn_teshu")}, [this](int tab) { selectTab(tab); }, {.isButtonTitle = true});
        // Draws the background, artefacts and gear for the wanted element; the level labels are
        // filled by the next call.
        handleTypeBtnClicked(Elements::wantedBy(args));
        refreshYuanSuLevel();
        figure_ = PlayerFigure(widget.get("node_effect"), {.demonOffset = {0, -138}}).showOwn();
    }

private:
    // cur_index counts from 1 and must stay within 1 to Elements::kCount, or this reads outside
    // the table.
    const Artefacts& artefacts() const { return kArtefacts[cur_index - 1]; }
    Node divineSlot() const { return widget.get("img_item_shenqi"); }
    Node holySlot() const { return widget.get("img_item_shenqi_1"); }
    Text levelLabel(int element) const { return widget.get<Text>(formatText("txt_lv_%d", {element})); }

    void handleTypeBtnClicked(int element) {
        cur_index = element;
        handleSelectChanged();
    }

    // Expects cur_index to be set already. The gear is redrawn at the end, over the artefact icons
    // loaded here.
    void handleSelectChanged() const {
        MyUtil::downAndLoadTexture(widget.get("img_left_bg"), formatText("imgbg/bg_ys_role_%d.jpg", {cur_index}), true);
        showWordedArt(widget.get("bg_level_type"), formatText("img_ys_role_%d.jpg", {cur_index}), Elements::nameOf(cur_index) + "元素等级");
        divineSlot().get<Image>("img_icon").load(artefacts().divineIcon);
        holySlot().get<Image>("img_icon").load(artefacts().holyIcon);
        Elements::showChosen(widget, cur_index);
        // Each element has a label of its own, and all but the chosen one are hidden, so a change
        // of element needs no new text.
        for (int element = 1; element <= Elements::kCount; ++element) levelLabel(element).setVisible(element == cur_index);
        updataWearEquips();
    }

    void refreshYuanSuLevel() const {
        for (int element = 1; element <= Elements::kCount; ++element)
            levelLabel(element).set(numberText(net().getYuanSuLevelByIndex(element)));
    }

    // The figure is shown anew too, since a changed item may be one that the player wears.
    void handleItemChanged() const {
        updataWearEquips();
        figure_.showOwn();
    }

    void updataWearEquips() const {
        // Each element has its own set of gear, and the sets are numbered in succession from
        // yuansuFengIndex: element 3 uses that index plus 2. The numbers must therefore keep the
        // order of the elements.
        const GearRing gear{ItemConst::yuansuFengIndex + cur_index - 1};
        for (int place = 0; const char* node : kSlots) {
            const Node slot = widget.get(node);
            const Value title = LangConst["equipTitle"][place];
            const std::string desc = Elements::nameOf(cur_index) + "·" + LangConst["equipDesc"][place].str();
            slot.get<Text>("text").set(title);
            showPlaceDrawing(slot, title);
            MyUtil::regisTouchTipsListener(slot, {{"title", title}, {"desc", desc}});
            // Comes last, after the drawing and tip of the bare place. The increment belongs here
            // too, because the lines above need the same place.
            gear.show(slot, place++);
        }
        // The artefacts lie in two other sets: the divine one at its place from the table, the
        // holy one at 0 for element 1 up to 3 for element 4.
        GearRing{ItemConst::zhuanshengEquipIndex}.show(divineSlot(), artefacts().divineSlot);
        GearRing{ItemConst::shengqiEquipIndex}.show(holySlot(), cur_index - 1);
    }

    void selectTab(int tab) {
        // The span must be set before the list is made, because the rows read it. It points into
        // constant tables that last as long as the program, so it can be kept.
        attributes_ = tab == 1 ? std::span<const Attribute>(kBasic) : kSpecial;
        list_ = Com_listView(widget.get("list_attr"), attributes_.size(), {.fadeIn = false}, [this](Node row, const Value&, int index) {
            // Rows count from 1 and the span from 0: row 1 shows attributes_[0].
            setAttrItem(row, attributes_[index - 1]);
        });
    }

    // Refills the rows of the existing list, so the chosen tab stays as it is.
    void refreshAttrList() const { list_.refresh(); }

    int cur_index = 1;
    std::span<const Attribute> attributes_;
    Com_listView list_;
    PlayerFigure figure_;
};
PANEL(Panel_yuansu_role);
