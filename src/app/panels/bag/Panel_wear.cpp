// A character among the cells of what it wears. The own one has three views and offers to take things off.
#include "app/const/system_ids.h"
#include "app/manager/TipsManager.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/membership.h"
#include "app/server_days.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/players/worn_figure.h"
#include "app/ui/window.h"
#include "engine/textures.h"

namespace {

constexpr int kNone = -1;                          // the cell is hidden in that view

struct Slot {
    const char* cell;
    int places[3];                                 // by view
};
// places is indexed by view_ - Worn, so the columns must follow the order of the View values. The
// same cell stands for a different place in each view: img_item_toukui is HAT, then 19, then 0. As
// 0 is a real place, a hidden cell needs a negative value.
constexpr Slot kSlots[]{
    {"img_item_wuqi", {ItemConst::WEAPON, kNone, kNone}},
    {"img_item_yifu", {ItemConst::CLOTHES, 29, kNone}},
    {"img_item_toukui", {ItemConst::HAT, 19, 0}},
    {"img_item_xianglian", {ItemConst::NECKLACE, 20, 1}},
    {"img_item_shoutao", {ItemConst::YUPEI, 22, 3}},
    {"img_item_jianjia", {ItemConst::SHOULDER, 21, 2}},
    {"img_item_jiezhi", {ItemConst::RING, 26, 7}},
    {"img_item_huwan", {ItemConst::HUWAN, 25, 6}},
    {"img_item_huxi", {ItemConst::HUXI, 24, 5}},
    {"img_item_yaodai", {ItemConst::BELT, 23, 4}},
    {"img_item_hutui", {ItemConst::HUTUI, 27, 8}},
    {"img_item_xuezi", {ItemConst::SHOES, 28, 9}},
    {"img_item_hundun", {ItemConst::HUNDUN, 30, kNone}},
    {"img_item_qiongqi", {ItemConst::QIONGQI, 31, kNone}},
    {"img_item_taoti", {ItemConst::TAOTIE, 32, kNone}},
    {"img_item_taowu", {ItemConst::TAOWU, 33, 10}},
    {"img_item_fushou", {56, kNone, kNone}},
    {"img_item_hunshou", {57, kNone, kNone}},
    {"img_item_shengjian", {58, kNone, kNone}},
    {"img_item_xianjia", {59, kNone, kNone}},
};

// Of the ten off-hand items "F3008001" to "F3008010"; 0 for any other.
int offHandEffect(const Value& itemId) {
    // "F3008003" gives 409105 + 3 = 409108, and "F3008010" gives 409115.
    constexpr int kGrades = 10, kBeforeFirst = 409105;
    for (int grade = 1; grade <= kGrades; ++grade)
        if (itemId == formatText("F30080%02d", {grade})) return kBeforeFirst + grade;
    return 0;
}

Value crossServerNeeds() { return FunManager::getOpenByDataId(SystemId::kHolyDomain)["par"]; }      // the server's day, the level

}  // namespace

// Draws the same cells for the own character and for another player. otherData_ decides where the
// worn items come from, view_ selects the places, and empty_ blanks everything; updataWearEquips
// redraws all cells from these. A change of view goes through showView, which also refreshes the
// red dots and dispatches EVENT_PANEL_STATE. Only the own character gets event handlers, so
// another player's figure stays as it was built until hideAllEquipAndCloth empties it.
class Panel_wear : public WornFigure {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_role_zhuangbei.csb");
        otherData_ = args["player"];
        notClick_ = bool(args["notClick"]);
        figure_ = PlayerFigure(widget.get("node_effect"));
        tumo_ = widget.get<Button>("Button_tumoshengzhuang");
        crossServer_ = widget.get<Button>("btn_kf_equip");
        refine_ = widget.get("btn_tumo_jinglian");
        if (otherData_) showOther();
        else showOwn();
        // Called directly rather than through showView, so building the panel sends no
        // EVENT_PANEL_STATE.
        updataWearEquips();
        return widget;
    }

    View view() const override { return view_; }

    // Nothing sets empty_ back: from now on wornItems returns nothing and showView does nothing.
    // The cells are redrawn directly for that reason.
    void hideAllEquipAndCloth() override {
        empty_ = true;
        figure_.show({.demon = look().demon});
        for (const char* part : {"tex_mingcheng", "panel_lz", "lay_views"}) widget.get(part).setVisible(false);
        updataWearEquips();
    }

private:
    void showOther() {
        widget.get("lay_views").setVisible(false);
        widget.get<Text>("tex_mingcheng").set(net().getRealName(otherData_["name"]) + "\nLv." + otherData_["lv"].str());
        MyUtil::setKZLZIcon(widget.get("panel_lz"), otherData_["zuanInfo"]);
        figure_.show(look());
    }

    void showOwn() {
        Value needs = crossServerNeeds();
        // Only the server's day decides whether the button is seen; the player's level is checked
        // when it is tapped, and a refusal then names both conditions.
        crossServer_.setVisible(needs && game::getSvrOpenDay() >= needs[1].num());
        Layout::arrange(crossServer_.parent());
        showOwnName();
        MyUtil::setKZLZIcon(widget.get("panel_lz"), net().zuanInfo);
        figure_.showOwn();
        refreshRedPoint();

        tumo_.onClick([this] { toggle(Tumo); });
        crossServer_.onClick([this] { toggleCrossServer(); });
        refine_.onClick([] { LayerManager::open("Panel_jinglian_tumo"); });
        // Redraws the view that is open; this also sends EVENT_PANEL_STATE again.
        on(EVENT_ITEM_CHANGE, [this] { showView(view_); });
        on(EVENT_NAME_CHANGED, [this] { showOwnName(); });
        on(EVENT_JINGLIAN_TUMO, [this] { refreshRedPoint(); });
    }

    void showOwnName() const { widget.get<Text>("tex_mingcheng").set(net().getRealName(net().getPlayerData()["name"])); }

    Look look() const { return otherData_ ? Look::ofPlayer(otherData_) : Look::own(); }

    // Views ------------------------------------------------------------------------------------------------------

    void toggle(View view) { showView(view_ == view ? Worn : view); }

    void toggleCrossServer() {
        Value needs = crossServerNeeds();
        if (game::getSvrOpenDay() >= needs[1].num() && net().mLevel >= needs[2].num()) toggle(CrossServer);
        else net().showErrTxt(formatText("开服第%d天、人物%d级开启", {needs[1], needs[2]}));
    }

    // view_ is set first, because the redraw, the red dots and the event all read it.
    void showView(View view) {
        if (empty_) return;
        view_ = view;
        updataWearEquips();
        refreshRedPoint();
        net().dispatchEvent(EVENT_PANEL_STATE, {{"pName", "Panel_role_player"}, {"bType", view_}});
    }

    // The button of the view that is shown leads back to the first one. Its picture has its words.
    void nameButton(const Button& button, View leadsTo, const char* picture, const char* title) const {
        // If the picture is not there, the words are set as the title instead. With the picture
        // the title is emptied, or the words would appear twice.
        const char* shown = view_ == leadsTo ? "zhiyezhanzhuang.png" : picture;
        if (Textures::exists(shown)) button.load(shown).setTitle("");
        else button.setTitle(view_ == leadsTo ? "职业战装" : title);
    }

    void refreshRedPoint() const {
        bool canRefine = GuideManager::checkJingLianTuMo();
        // While Tumo is open the dot leaves its button, as refine_, visible only in that view,
        // carries it.
        RedNodeManager::showRed(tumo_, canRefine && view_ != Tumo);
        RedNodeManager::showRed(refine_, canRefine);
    }

    // Cells ------------------------------------------------------------------------------------------------------

    Value wornItems() const {                      // by place
        if (empty_) return {};
        if (!otherData_) return net().getBagItemInfo(view_ == CrossServer ? ItemConst::kuafuIndex : ItemConst::equipIndex);
        // Another player's items come as a plain list, so they are filed by currentIndexY to be
        // read by place like the own container. The own items come from the cross-server container
        // in that view and from the ordinary one in the other two.
        Record worn;
        for (const Value& item : otherData_["addList"].items()) worn.set(item["currentIndexY"].i(), item);
        return worn;
    }

    void updataWearEquips() {
        Value worn = wornItems();
        for (const Slot& slot : kSlots) {
            int place = slot.places[view_ - Worn];
            Node cell = widget.get(slot.cell).setVisible(place != kNone);
            if (place != kNone) showCell(cell, place, worn[place]);
        }
        nameButton(tumo_, Tumo, "tumoshengzhuang.png", "屠魔圣装");
        nameButton(crossServer_, CrossServer, "btn_ygsz_role.png", "远古神装");
        refine_.setVisible(view_ == Tumo);
        // The effect belongs to the first view; elsewhere its node is hidden and its content left
        // as it is.
        widget.get("node_effect_fushou").setVisible(view_ == Worn);
        if (view_ == Worn) setFuShouEff(worn);
    }

    void showCell(const Node& cell, int place, const Value& item) {
        bool cross = view_ == CrossServer;
        Value title = LangConst[cross ? Key("equipKFTitle") : Key("equipTitle")][place];
        Value desc = LangConst[cross ? Key("equipKFDesc") : Key("equipDesc")][place];
        cell.get<Text>("text").set(title).setVisible(!item);
        showPlaceDrawing(cell, title);
        MyUtil::regisTouchTipsListener(cell, {{"title", title}, {"desc", desc}});
        // An icon is made only when a cell first gets an item. An empty cell that already has one
        // goes on, so that the old icon is cleared and hidden.
        if (!item && !cell.child("icon")) return;

        Com_item icon(cell.child("icon").id());
        if (!icon) {
            icon = Com_item::create().setSide(cell.width());
            cell.add(icon.setPosition(cell.width() / 2, cell.height() / 2), 1, "icon");
        }
        // The item is read from the icon at the moment of the tap, so the handler needs no copy of
        // it.
        auto tapped = [this, icon] { handleEquipClicked(icon.itemInfo()); };
        icon.set({.itemInfo = item, .minCount = 999, .clickCall = tapped, .job = otherData_ ? otherData_["vocation"].i() : net().mJob});
        icon.setVisible(bool(item));
    }

    void setFuShouEff(const Value& worn) const {
        Node place = widget.get("node_effect_fushou");
        // The old effect is removed first, or effects would pile up with each redraw and remain
        // after the item is gone.
        MyUtil::removeBinEffectFrom(place);
        // Looks through the first-view places of all slots and stops at the first item that has an
        // effect. A look with a suit shows none.
        for (const Slot& slot : kSlots) {
            int effect = offHandEffect(worn[slot.places[0]]["id"]);
            if (!effect) continue;
            if (!look().suit) MyUtil::showBinEffect(effect, place, {.offset = {0, -100}, .zOrder = -10});
            return;
        }
    }

    void handleEquipClicked(const Value& item) const {
        if (notClick_) return;
        Value container = item["currentIndexX"];
        List actions;
        // Another player's items open the same tip, but with no actions.
        if (!otherData_) {
            actions.push(takeOffButton({{"posX", container}, {"itemId", item["id"]}}));
        }
        TipsManager::showTips(
            {{"playerInfo", otherData_}, {"itemInfo", item}, {"itemId", item["id"]}, {"posX", container}, {"posY", item["currentIndexY"]}},
            actions);
    }

    Value otherData_;                              // an EyePlayer; nothing for the own character
    bool notClick_ = false, empty_ = false;
    View view_ = Worn;
    PlayerFigure figure_;
    Button tumo_, crossServer_;
    Node refine_;
};
PAGE(Panel_wear);
