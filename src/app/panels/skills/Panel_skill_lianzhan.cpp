// The combo tab of the skill window: eight pieces of combo equipment in four pairs, and the skills that they give. Its second
// page is the order of those skills (combo_order.h).
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/skills/combo.h"
#include "app/panels/skills/combo_order.h"
#include "app/panels/skills/skill_parts.h"
#include "app/ui/attributes/overview.h"
#include "app/ui/gear/piece_set_page.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"

namespace {

// Draws the worn pieces and their skills from the state in net(), and draws them anew when that
// state changes. Building the window ends in updateSetAll, which covers the slots, the skills, the
// red mark, the activation cover and the player's figure. A change of items repeats all but the
// last two through handleItemChanged, and the answer to the activation request runs updateSetAll
// again. A tap on an empty slot wears a piece from the bag, and a tap on a worn piece opens its
// tip. No piece is stored here; callbacks keep a place number and look the piece up.
constexpr int kWorn = ItemConst::lianzhanEquipIndex;
constexpr int kFirstPlace = 2, kLastPlace = 9, kPlaces = 8;

Value wornAt(int place) { return net().getItemInfo(kWorn, place); }
// updateEquip reads an empty result as "the bag has nothing better for this place".
Value getMaxEquip(int place) { return bestBagPiece(kWorn, place, alsoGoesInto(kWorn)); }
const char* colorOf(const Value& skillRow) { return skillRow["lv"].i() > 0 ? Overview::kBody : Overview::kInactive; }

// The bag is searched again at the tap, so a change since the slot was drawn is taken into
// account.
void WearCallBack(int place) { wearFromBag(getMaxEquip(place), kWorn); }

void showPieceTip(int place) {
    Value piece = wornAt(place);
    const Value takeOff = takeOffButton({{"posX", kWorn}, {"itemId", piece["id"]}});
    TipsManager::showTips({{"itemInfo", piece}, {"itemId", piece["id"]}, {"notContrast", true}, {"posX", kWorn}, {"posY", place}},
                          List{takeOff});
}

void ShuXingOpenCallBack() {
    constexpr int kSmall = 16, kLastOfFirstLine = 5;
    AttrSums sums;
    int worn = 0;
    for (int place = kFirstPlace; place <= kLastPlace; ++place) {
        if (!wornAt(place)) continue;
        sums.addBasicsOf(GameConfigManager::getItemInfo(wornAt(place)["id"]));
        ++worn;
    }
    Overview text;
    // With nothing worn the window opens without any section, so this return has to come before
    // the first heading.
    if (worn == 0) return text.show("属性总览");
    text.heading("【装备加成属性】").lines(sums.lines()).gap();
    text.heading("【当前技能信息】");
    for (const Value& row : Combo::suitSkills().items()) text.line(row["desc"].str(), colorOf(row), kSmall);
    text.gap().heading(formatText("【套装属性】(%d/%d)", {worn, kPlaces}));
    for (int place = kFirstPlace; place <= kLastPlace; ++place) {
        text.run("   " + LangConst["equipTitle"][place].str(), wornAt(place) ? Overview::kActive : Overview::kInactive, kSmall);
        // Breaks the line after place 5, so places 2 to 5 stand on one line and 6 to 9 on the
        // next.
        if (place == kLastOfFirstLine) text.gap();
    }
    Value combo = Combo::comboSkill();
    text.gap().gap().line(combo["desc"].str(), colorOf(combo)).show("属性总览");
}

}  // namespace

class Panel_skill_lianzhan : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kInvitingGlow = 470017;
        widget = LayerManager::LoadWidget("uilayout/UI_skill_lianzhan.csb");
        comboPage_ = widget.get("Panel_1");
        orderPage_ = widget.get("Panel_2");
        MyUtil::downAndLoadTexture(comboPage_.get("left_bg"), "imgbg/img_lianji_bg.jpg", true);
        MyUtil::downAndLoadTexture(orderPage_.get("img_bg"), "imgbg/img_lianji_set_bg.jpg", true);
        MyUtil::showBinEffect(kInvitingGlow, widget.get("btn_jihuo"));
        widget.get("img_jihuo_bg").fields().set("overlay", true);

        widget.get("btn_jihuo").onClick([this] { JiHuoCallBack(); });
        widget.get("btn_equip_desc").onClick(ShuXingOpenCallBack);
        widget.get("btn_close_set").onClick([this] { tabs_.setSelected(1); });
        // place is captured by value, because the handler runs after the loop variable has gone.
        for (int place = kFirstPlace; place <= kLastPlace; ++place) slotOf(place).onClick([place] { WearCallBack(place); });
        // The callback uses both pages, so they are looked up before the tabs are made. The order
        // page is refreshed on a change to either tab.
        tabs_ = Com_tab({widget.get("btn_1"), widget.get("btn_2")}, [this](int tab) {
            comboPage_.setVisible(tab == 1);
            orderPage_.setVisible(tab == 2);
            ComboOrder::refreshSkillSet(orderPage_);
        });
        ComboOrder::initLayerDrag(orderPage_, whileOpen([this] { refreshSetRed(); }));
        on(EVENT_ITEM_CHANGE, [this] { handleItemChanged(); });
        updateSetAll();
        return widget;
    }

private:
    // Places count from 2 and the nodes from 0: place 2 is img_item_0 and place 9 is img_item_7.
    Node slotOf(int place) const { return comboPage_.get("img_item_" + std::to_string(place - kFirstPlace)); }

    void updateSetAll() const {
        handleItemChanged();
        bool isActive = net().getLianZhanIsActive();
        widget.get("img_jihuo_bg").setVisible(!isActive);
        if (!isActive) MyUtil::downAndLoadTexture(widget.get("img_jihuo"), "imgbg/xiulian_bg.png", true);
        PlayerFigure(comboPage_.get("node_effect"), {.aura = false, .demonOffset = {0, -138}}).showOwn();
    }

    void handleItemChanged() const {
        for (int place = kFirstPlace; place <= kLastPlace; ++place) updateEquip(place);
        refreshSkill();
        refreshSkillAttr();
        refreshSetRed();
    }

    void updateEquip(int place) const {
        constexpr int kNoCount = 999;
        Node slot = slotOf(place);
        Node holder = slot.get("img_icon");
        Value piece = wornAt(place);
        bool hasBetter = bool(getMaxEquip(place));
        // An empty slot takes taps itself and wears a piece; a filled one leaves them to the item
        // inside, whose clickCall opens the tip.
        slot.setTouchable(!piece);
        slot.get("img_add").setVisible(!piece && hasBetter);
        slot.get<Text>("text").set(LangConst["equipTitle"][place]);
        holder.setVisible(bool(piece));
        if (!piece) return;
        MyUtil::setModeItem(holder)
            .updateItem({.itemInfo = piece, .minCount = kNoCount, .clickCall = [place] { showPieceTip(place); }, .job = net().mJob})
            .setIsBetter(hasBetter);
    }

    void refreshSkill() const {
        Value row = Combo::comboSkill();
        // At level 0 the row still supplies the icon and the name, and both are shown as inactive.
        Skills::showIcon(comboPage_.get("img_skill"), row).setLevel(row["lv"]).setBoxHide().setGary(row["lv"] == 0);
        std::string title = row["name"].str() + " Lv: " + row["lv"].str();
        comboPage_.get<UIRichText>("img_skill_desc").setString(row["lv"] == 0 ? colored(title, Overview::kInactive) : title);
    }

    void refreshSkillAttr() const {
        Com_listView list(comboPage_.get("list_now"), Combo::suitSkills(), {.fadeIn = false}, [](Node cell, const Value& row) {
            Skills::showIcon(cell.get("node_skill"), row).setGary(row["lv"] == 0);
            cell.get<UIRichText>("txt_desc").setString(colored(row["desc"].str(), colorOf(row)));
            Layout::arrange(cell);
        });
        // The list is filled before activation too, but stays hidden. updateSetAll reaches this
        // line again after the answer and shows it.
        list.setVisible(net().getLianZhanIsActive());
    }

    void refreshSetRed() const { RedNodeManager::showRed(widget.get("btn_2"), net().chkLianJiSkillSet()); }

    void JiHuoCallBack() {
        // Stores into net() without touching the panel. updateSetAll reads the flag that is set
        // here, so the storing has to come before the drawing.
        auto storeAnswer = [] {
            net().setLianZhanIsActive(1);
            net().dispatchEvent(EVENT_LZ_ACTIVE_SYS);
        };
        ask(C_3351_NULL, {}, {.store = storeAnswer, .draw = [this] { updateSetAll(); }});
    }

    Node comboPage_, orderPage_;
    Com_tab tabs_;
};
PANEL(Panel_skill_lianzhan);
