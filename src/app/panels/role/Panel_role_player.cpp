// The player tab: the worn figure, the combat power, all attributes, and the bonuses of the set that the figure shows.
#include <cmath>

#include "app/manager/config/heros.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/costs.h"
#include "app/myutil/job_name.h"
#include "app/panels/role/set_readouts.h"
#include "app/ui/attributes/combat_power.h"
#include "app/ui/players/worn_figure.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

// How a player value is written ----------------------------------------------------------------------------------

using Form = std::string (*)(double value);

std::string plain(double value) { return numberText(value); }
// The fraction is cut off toward zero: 3.9 gives 3 and -3.9 gives -3.
std::string whole(double value) { return numberText(std::trunc(value)); }
// Values that fall up to 0.05 points short of a whole percent are lifted to it, all others are
// cut: 0.1497 gives 15%, 0.149 gives 14%.
std::string wholePercent(double value) { return numberText(std::floor((value + 0.0005) * 100)) + "%"; }
std::string jobText(double job) { return jobName(Value(job).i()); }

std::string percent(double value) {
    // Two decimals are kept and the rest is cut: 0.12345 becomes 1234.5, then 1234, then 12.34%.
    // Going through text matters because a product a hair below 2900 would otherwise floor to 2899
    // and read 28.99% instead of 29%. Negative values show as 0%.
    double hundredths = std::floor(numberOf(numberText(value * 10000)));       // the text drops the binary error
    return numberText(std::max(0.0, hundredths) / 100) + "%";
}

// The argument is ignored; it is there so that the function fits Form and can stand in the table.
// The share joins two player values with a level's row. The first part is already in percent and
// the second is a fraction: 5 and 0.1 make 15%.
std::string subduingShare(double) {
    double level = playerValue(attr_FMLevel);
    if (level < 1) return "0%";
    return numberText(playerValue(attr_FMAdd) + 100 * GameConfigManager::getFumoByLv(level)["skillId"].num()) + "%";
}

// The rows -------------------------------------------------------------------------------------------------------

struct BasicRow {
    // With limit 0 the row is a single value written by `form`. With a limit it is a pair, and
    // showBasic() then uses `separator` and leaves `form` aside. The key of the tip may differ
    // from that of the value, as in "row_neijia".
    const char* node;
    std::optional<int> tip;                        // its key in the text "attr_desc"
    int key;
    Form form = plain;
    int limit = 0;                                 // the second key of a pair
    const char* separator = "/";
};
constexpr BasicRow kBasicRows[] = {
    {"row_level", {}, net_level},
    {"row_job", {}, net_job, jobText},
    {"row_pk", net_pkvalue, net_pkvalue},
    {"row_hp", net_hp, net_hp, plain, net_maxhp},
    {"row_neijia", net_mp, net_neijia, plain, net_maxneijia},
    {"row_attack", attr_MaxAtk, attr_MinAtk, plain, attr_MaxAtk, "-"},
    {"row_defence", attr_MaxDef, attr_MinDef, plain, attr_MaxDef, "-"},
    {"row_crit_damage", attr_BS, attr_BS, whole},
    {"row_crit_rate", attr_BJ, attr_BJ, percent},
    {"row_luck", attr_Lucky, attr_Lucky, whole},
    {"row_recovery", attr_Recover, attr_Recover, whole},
};

// The order of the table below is the order in the list. The label comes from the text
// "attr_title" under the same key, so a new entry needs a text there and one in "attr_desc" for
// its tip.
struct SpecialRow {
    int key;
    Form form;
};
// clang-format off
constexpr SpecialRow kSpecialRows[] = {
    {attr_AtkSpeed, percent}, {net_speed, wholePercent}, {attr_Hit, plain}, {attr_Dodge, whole},
    {attr_DamageAdd, percent}, {attr_DamageSub, percent}, {attr_IgnoreDef, percent}, {attr_HolyDamage, plain},
    {attr_FatalBlow, percent}, {attr_FatalDef, whole}, {attr_HpAdd, percent}, {attr_AtkAdd, percent},
    {attr_DefAdd, percent}, {attr_ResBJ, percent}, {attr_Potion, plain}, {attr_NeiJiaSub, percent},
    {attr_NeiJiaRe, plain}, {attr_DefBJ, percent}, {attr_qiege_damage, plain}, {attr_pro, subduingShare},
    {attr_pk_zengshang, wholePercent}, {attr_pk_jianshang, wholePercent}, {attr_attack_append_boss, percent},
    {attr_feisheng_attack, plain}, {attr_feisheng_defense, plain}, {attr_beigong, percent}, {attr_renxing, plain},
    {attr_zhuanshi_gongji, plain}, {attr_zhuanshi_fangyu, plain}};
// clang-format on

void bindTip(Node row, int key) {
    // One platform has its own text for the pk value; where that is missing, the common one is
    // used.
    Value forChannel = PlatformManager::getPlatformId() == "uq" && key == net_pkvalue ? LangConst["attr_desc_1"][key] : Value();
    Value desc = forChannel ? forChannel : LangConst["attr_desc"][key];
    // The title is copied from the label at this moment, so the label has to be set before this
    // call. showSpecial() and init() keep that order.
    MyUtil::regisTouchTipsListener(row, {{"title", row.get<Text>("txt_label").text()}, {"desc", desc}});
}

void showBasic(Node node, const BasicRow& row) {
    Text text = node.get<Text>("txt_value");
    if (!row.limit) {
        text.set(row.form(playerValue(row.key)));
        return;
    }
    double limit = playerValue(row.limit);
    // The first value is capped by the second: 120 of 100 reads "100/100" with a full bar.
    double value = std::min(playerValue(row.key), limit);
    // A pair of two zeros shrinks to a single "0". The bar below tests the limit too, which avoids
    // a division by zero.
    text.set(value == 0 && limit == 0 ? "0" : numberText(value) + row.separator + numberText(limit));
    node.find("bar").as<ProgressBar>().setPercent(limit > 0 ? static_cast<float>(100 * value / limit) : 0);
}

void showSpecial(Node cell, const Value&, int index) {
    // The list hands out positions from 1, the array starts at 0. The list is created with the
    // size of the array, which keeps the index in range.
    const SpecialRow& row = kSpecialRows[index - 1];
    cell.get<Text>("txt_label").set(LangConst["attr_title"][row.key]);
    cell.get<Text>("txt_value").set(row.form(playerValue(row.key)));
    bindTip(cell, row.key);
}

}  // namespace

// Two tables describe the rows, and the tab callback selectXinxiTab() draws those of the tab in
// view. An attribute change runs that same callback for the selected tab, so values under the
// hidden tab are read when it is opened. The embedded figure reports its view through
// EVENT_PANEL_STATE, and showSet() then swaps the attributes for the bonuses of a set.
class Panel_role_player : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_role.csb");
        info_ = widget.get("layer_xinxi").add(LayerManager::LoadWidget("UI_role_xinxi.csb"), 1);
        info_.setAnchor({0, 0}).setPosition(0, 0);
        const WornFigure* figure = WornFigure::embed(widget.get("layer_role"), {{"notClick", false}});

        // This label must be written before the loop below, because bindTip() takes the tip's
        // title from it.
        info_.get("row_pk").get<Text>("txt_label").set(LangConst["pk_label"]);
        for (const BasicRow& row : kBasicRows)
            if (row.tip) bindTip(info_.get(row.node), *row.tip);
        // The special list is made before the tab control, whose callback refreshes it.
        special_ = Com_listView(info_.get("list_special"), std::size(kSpecialRows), {.showItemBg = true}, showSpecial);
        showScrollHint(special_, info_.get("img_more"));
        tabs_ = Com_tab(info_.get("lay_tab"), [this](int index) { return selectXinxiTab(index); }, {.isNoBright = true});
        CombatPower::show(widget, playerValue(attr_Fight));

        on(EVENT_ATTRIBUTE_CHANGE, [this] {
            CombatPower::show(widget, playerValue(attr_Fight));
            selectXinxiTab(tabs_.getSelected());
        });
        on(EVENT_PANEL_STATE, [this, figure](const Value& event) {         // the bag's figure tells the same, of a view of its own
            if (figure && event["pName"] == "Panel_role_player") showSet(figure->view());
        });
        return widget;
    }

    // These popups are panels of their own and would stay open after this one, so they are closed
    // along with it.
    void preClose() override {
        for (const char* popup : {"Panel_huanzhuang", "Panel_avatar_attr", "Panel_fashion_yigui"})
            if (LayerManager::isPanelOpened(popup)) LayerManager::close(popup);
    }

private:
    bool selectXinxiTab(int index) {
        bool basic = index == 1;
        info_.get("lay_basic").setVisible(basic);
        info_.get("lay_special").setVisible(!basic);
        if (!basic) special_.refresh();
        else
            for (const BasicRow& row : kBasicRows) showBasic(info_.get(row.node), row);
        // The tab control takes the result as consent to the change; both tabs here may be opened
        // at any time.
        return true;
    }

    // The attributes and the set panel exclude each other: the worn view shows the first, any
    // other view the second. Views other than Tumo get the ancient set's text.
    void showSet(int view) {
        bool shows = view != WornFigure::Worn;
        widget.get("panel_suit").setVisible(shows);
        info_.setVisible(!shows);
        if (!shows) return;
        bool tumo = view == WornFigure::Tumo;
        widget.get<Text>("txt_suit_title").set(tumo ? "屠魔套装属性" : "远古套装属性");
        std::string readout = tumo ? Role::tumoReadout() : Role::ancientReadout();
        // The list is rebuilt only when the text differs from the one it holds. Going back to the
        // worn view hides the list but keeps its text, so returning to the same set costs nothing
        // more.
        if (readout == readout_) return;
        readout_ = readout;
        SetText::showIn(widget.get("list_suit"), readout_);
    }

    Node info_;
    Com_listView special_;
    Com_tab tabs_;
    std::string readout_;                          // the one that shows
};
PANEL(Panel_role_player);
