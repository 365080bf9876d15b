// The look of a piece of equipment, {item_id}: it is activated once by giving up a copy, and then shown in place of what is worn.
#include "app/const/ItemConst.h"
#include "app/manager/config/items.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/myutil/own_look.h"
#include "app/panels/wardrobe/fashions.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;

class Panel_huanhua_active : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_huanhua_active.csb");
        widget.get("btn_active").onClick([this] { activate(); });
        widget.get("btn_huanhua").onClick([this] { showOrHide(); });
        // showOrHide() only sends its request; the title of the button changes when this answer
        // arrives.
        on(S_1291_FashionResp, [this] { updateUI(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        id_ = args["item_id"];
        // May be empty for an item without such a row. Then no condition is told and
        // isLevelReached() stays false, so activate() refuses.
        piece_ = getGameHuanHuaActiveCfgById(id_);
        // Whatever is not a weapon is treated as cloth, here and in all that follows.
        isWeapon_ = getItemInfo(id_)["type2"] == ItemConst::WEAPON;
        widget.get<Text>("txt_title").set(ItemConst::getItemName(id_)).setColor(MyUtil::getItemQualityColor4b(id_));
        showFigure();
        updateUI();
    }

private:
    static Value own(int key) { return net().getPlayerValue(key); }
    static bool wearsSuit() { return Wardrobe::isSuit(getFashionById(own(net_fashion_cloth))); }
    // A piece of equipment shown this way occupies the same player value as a fashion would, with
    // the item's id in place of a fashion's.
    bool isShown() const { return own(isWeapon_ ? net_fashion_weapon : net_fashion_cloth) == id_; }
    bool isLevelReached() const { return piece_ && net().getHuanHuaLv() >= piece_["needLv"].i(); }

    void showFigure() const {
        Look look = currentLook();
        // Under a suit the weapon and wing are taken from the character's own values instead of
        // the current look, so that the piece is seen on a complete figure. For a weapon the line
        // below then replaces look.weapon again.
        if (wearsSuit()) {
            look.weapon = own(net_weapon_res).i();
            look.wing = own(net_wing_res).i();
        }
        (isWeapon_ ? look.weapon : look.cloth) = ItemConst::getResId(id_, net().mJob);
        PlayerFigure(widget.get("node_mode")).show(look);
    }

    // Before activation the conditions and the activate button are shown; afterwards only the
    // button that shows or hides the look, titled by what a click would do.
    void updateUI() const {
        const bool active = net().checkIsHuanHuaById(id_);
        widget.get("Text_2").setVisible(!active);
        widget.get("btn_active").setVisible(!active);
        widget.get<Button>("btn_huanhua").setTitle(isShown() ? "取消幻化" : "幻化").setVisible(active);
        widget.get<UIRichText>("txt_con").setString(active ? "<font color='#00FF00'>幻化装备已激活</font>" : conditionText());
        // Comes last, because the texts and visibility set above change what has to be arranged.
        Layout::arrange(widget.get("img_con"));
    }

    // Builds the level condition and, where the row names a cost, the item condition below it,
    // each coloured by whether it is met. Only the first entry of consumeItems is told, and its
    // first field is the item's id.
    std::string conditionText() const {
        constexpr int kUnknownTier = 23;
        if (!piece_) return "";
        // The level needed is told as the tier, jie, of its row; kUnknownTier fills in when there
        // is no such row.
        Value level = getGameHuanHuaCfgByLv(piece_["needLv"]);
        const bool reached = isLevelReached();
        std::string text = formatText("幻化等级达到<font color='%s'>%d阶(%s)</font>",
                                      {metColor(reached), level ? level["jie"].i() : kUnknownTier, reached ? "已达成" : "未达成"});
        Value cost = piece_["consumeItems"][1];
        if (!cost) return text;
        const bool held = holdsCost(cost);
        const std::string name = ItemConst::getItemRichName(cost[1], ItemConst::ownJob, true, metColor(held));
        return formatText("%s<br/><br/>消耗装备%s<font color='%s'>(%s)</font>", {text, name, metColor(held), held ? "已拥有" : "未拥有"});
    }

    void activate() {
        // The copy to be given up must lie in the bag; its place and realId go into the request,
        // so that exactly this copy is named.
        Value item = net().getItemById(ItemConst::packgeIndex, id_);
        if (!item || !isLevelReached()) return net().showErrTxt("条件不满足，无法激活");
        Record request{
            {"intValue", ItemConst::packgeIndex}, {"intValue2", item["currentIndexY"]}, {"strValue", id_}, {"strValue2", item["realId"]}};
        // Takes the id from the request that was sent and captures nothing of the panel, so it
        // holds even if another item is shown by then. The id is entered before the event goes
        // out, so listeners already find the look active.
        auto storeAnswer = [](const Value&, const Value& sent) {
            net().insertHuanHuaList(sent["strValue"]);
            net().dispatchEvent(EVENT_HUANHUA_ACTIVE, {{"itemId", sent["strValue"]}});
        };
        ask(C_1297_Int2Str2Msg, request, {.store = storeAnswer, .draw = [this] { updateUI(); }});
    }

    void showOrHide() const {
        std::string cloth = own(net_fashion_cloth).str();
        std::string weapon = own(net_fashion_weapon).str();
        if (isWeapon_ && wearsSuit()) cloth = "";  // it would hide the weapon
        (isWeapon_ ? weapon : cloth) = isShown() ? "" : id_.str();
        // The request describes the whole appearance, so footprint, wing, sex and element are sent
        // back as they are.
        net().sendPbMsg(C_1291_UpFashionResp,
                        {{"usedFashionId", cloth},
                         {"usedJiaoyinId", own(net_fashion_foot).str()},
                         {"usedEquipId", weapon},
                         {"index", own(net_gender).i()},
                         {"usedCloak", own(net_fashion_wing).str()},
                         {"index2", own(attr_fashion_ys).i()}});
    }

    Value id_, piece_;
    bool isWeapon_ = false;
};
PANEL(Panel_huanhua_active, .layerLv = 3, .shade = 1, .sample = [] { return Value{{"item_id", "E0001010"}}; });
