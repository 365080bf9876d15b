// The pills of the avatar tier: a full one is used for nothing, or severalfold for diamonds.
#include "app/manager/config/globals.h"
#include "app/manager/config/items.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/transformation/tiers.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

constexpr int kPillType = 5500, kUsableEffect = 470301;
// The values go out as intValue in the request, so they must not be renumbered.
enum Use { Free = 0, Paid = 1 };

// Pieces with the same id each carry their own currentExp, so the bag is searched piece by piece.
// A piece counts as full from needExp upwards. No match gives an empty list.
Value fullPills(const Value& pill) {
    const double needExp = GameConfigManager::getItemInfo(pill)["needExp"].num();
    return bagItems([&](const Value& item) { return item["id"] == pill && item["currentExp"].num() >= needExp; });
}

// The parameter is a list of "pill,price" pairs parted by semicolons, and split fields count from
// 1. From "I5500001,20;I5500002,30" the second pill gets 30. A pill that is not listed costs 0.
double priceOf(const Value& pill) {
    for (const Value& pair : util::splitList(GameConfigManager::getGlobalPars("threeBaby"), ";").items())
        if (const Value fields = util::splitList(pair, ","); fields[1] == pill) return fields[2].num();
    return 0;
}

}  // namespace

class Panel_huashen_dh : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_huashen_dh.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_hs_dh_bg.jpg", true);
        widget.get<UIRichText>("txt_header")
            .setString("每日优先使用<font color='#FF0000'>超级境界丹</font>获得更多<font color='#00FF00'>境界值</font>，属性提升快人一步！");
        list_ = Com_listView(widget.get("list_pills"), List{"I5500001", "I5500002", "I5500003"}, {.fadeIn = false},
                             [this](Node cell, const Value& pill) { showPill(cell, pill); });
        showUsesLeft();

        bindSource("btn_source_1", "Panel_shop", {{"tab", 4}});
        bindSource("btn_source_2", "Panel_xunbao_base", "3;5");
        bindSource("btn_source_3", "Panel_shop", {{"tab", 3}});
        on(EVENT_ITEM_USE_CHANGE, [this] { showUsesLeft(); });
        // The usable counts depend on the pieces in the bag, so the list is drawn again on item
        // changes and on the answer to a use.
        on(EVENT_ITEM_CHANGE, [this] { list_.refresh(); });
        on(S_2142_NULL, [this] { list_.refresh(); });
        return widget;
    }

private:
    // Those windows would open below this one.
    void bindSource(const char* button, const char* panel, const Value& args) {
        widget.get(button).onClick([this, panel, args] {
            // If the other window does not open, this one stays.
            if (LayerManager::open(panel, args)) close();
        });
    }

    void showUsesLeft() const {
        // The daily limit is read from the first pill's row and the uses are counted by item type,
        // so one number stands for all three pills.
        const int daily = GameConfigManager::getItemInfo("I5500001")["useCountType"].i();
        widget.get<Text>("txt_left").set(std::to_string(daily - net().itemTypeUseCount[kPillType].i()));
    }

    void showPill(Node cell, const Value& pill) {
        const int usable = static_cast<int>(fullPills(pill).size());
        const double price = priceOf(pill);
        MyUtil::setItemInfo(cell.get("node_item"), {.id = pill});
        showItemName(cell.get("txt_name"), pill);
        cell.get<UIRichText>("txt_gain")
            .setString(formatText("免费使用获得：<font color='#00FF00'>%d</font>", {GameConfigManager::getItemInfo(pill)["needExp"].i()}));
        const UIRichText count = cell.get<UIRichText>("txt_usable");
        count.setString(formatText("可使用：<font color='%s'>%d</font>", {metColor(usable > 0), usable}));
        // Cells are drawn again on each refresh, so the effect has to be taken off once the last
        // full pill is gone.
        if (usable > 0) MyUtil::showBinEffect(kUsableEffect, count);
        else MyUtil::removeBinEffectFrom(count);

        tintWhile(cell.get<Text>("txt_price").set(numberText(price) + LangConst("common_diamond")), [price] { return hasDiamonds(price); });
        cell.get("btn_free").onClick([this, pill] { use(pill, Free); });
        cell.get("btn_paid").onClick([this, pill] { use(pill, Paid); });
    }

    // The checks go from the broadest obstacle to the narrowest: no level left, no such pill, no
    // full one. The player is told of the first that applies.
    void use(const Value& pill, Use kind) {
        if (!kHuaShen.nextRow()) return net().showErrTxt("化身等级已满");
        if (!holds(pill, 1)) return net().showError("e_huashenexp2");
        // One use takes one piece, the first full one. On an empty list this is empty, which the
        // next line catches.
        const Value full = fullPills(pill)[1];
        if (!full) return net().showErrTxt("化身丹经验未满，请前往获取经验");

        // The realId names the single piece, since the pill's id would not tell a full one from
        // one still filling.
        auto send = [this, kind, full] { ask(C_2142_IntStrMsg, {{"intValue", static_cast<int>(kind)}, {"strValue", full["realId"]}}); };
        if (kind == Paid) return send();
        // The prompt is answered later, when the panel may have closed. As send works through this
        // panel, it is wrapped in whileOpen.
        PromptManager::showPrompt("每天仅能使用<font color='#FF0000'>10</font>次，是否确定<font color='#FF0000'>免费单倍</font>领取",
                                  whileOpen(send), {}, {{"check", Const::HUASHEN_USE_FREE}});
    }

    Com_listView list_;
};
PANEL(Panel_huashen_dh, .layerLv = 3, .shade = 1);
