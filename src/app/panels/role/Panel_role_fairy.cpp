// The fairy tab: the fairy rank and the next one, and what it takes to rise.
#include "app/manager/EffectManager.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/maps.h"
#include "app/manager/guide/hints.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/role/role_parts.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// clang-format off
constexpr const char* kRankPictures[] = {
    "xingzhe.png", "youxia.png", "sanren.png", "tianshi.png", "panguan.png", "zhenren.png", "zunzhe.png", "dixian.png",
    "tianxian.png", "shangxian.png", "jinxian.png", "xianjun.png", "xianzun.png", "xiandi.png", "shenjun.png", "shenzun.png",
    "shendi.png", "shengzhu.png", "shengdi.png", "zhizun.png", "xbszimg1.png", "xbzzimg2.png", "xbszimg3.png"};
// clang-format on

int rank() { return std::max(1, net().getPlayerValue(Const::attr_Fairy).i()); }
// Level and fairy power are both checked against the row of the current rank, not of the next: the
// row of rank 3 holds what it takes to leave rank 3.
bool enoughLevel() { return net().mLevel >= getFairyCfg(rank())["needLv"].num(); }
bool enough() { return hasXianli(getFairyCfg(rank())["xianLi"]); }

// Fills one column, for the current rank or the one after it. A rank without a row hides its
// column, which is how the next column vanishes at the top. The parameter hides the function
// rank() in here.
void showRank(Node column, int rank) {
    Value row = getFairyCfg(rank);
    column.setVisible(bool(row));
    if (!row) return;
    // Ranks count from 1 and pictures from 0, so rank 1 takes the first. Past the 23 pictures the
    // column keeps the one it has.
    if (rank <= std::ssize(kRankPictures)) MyUtil::loadTextureToVirutalSize(column.get("img_rank"), kRankPictures[rank - 1]);
    // The first entry is the attack, a pair such as "120,180" that is shown as "120-180"; the
    // second is the health.
    Value top = util::splitList(row["magicParTop"]);
    std::string attack = top[1].str();
    util::replaceAll(attack, ",", "-");
    column.get("lay_attack").get<Text>("txt_value").set(attack);
    column.get("lay_hp").get<Text>("txt_value").set(top[2]);

    Value attributes = util::splitList(row["magicNameBottom"]);
    Value values = util::splitList(row["magicParBottom"]);
    // Names and values are parallel lists read from position 1, in step with the three lines. A
    // line without a value is hidden.
    for (int i = 1; const char* name : {"lay_attr1", "lay_attr2", "lay_attr3"}) {
        Node line = column.get(name).setVisible(bool(values[i]));
        line.get<Text>("txt_label").set(getMagicNameById(attributes[i]).str() + ":");
        line.get<Text>("txt_value").set(MyUtil::getMagicValueTxt(attributes[i], values[i]));
        ++i;
    }
    // A rank need not have a map; then the name stays empty and the line is hidden.
    Value map = row["mapId"] ? getMapInfo(row["mapId"])["name"] : Value();
    column.get("lay_map").setVisible(bool(map)).get<Text>("txt_value").set(map);
    Layout::arrange(column);
}

// Finds the position of "bestLoot" among the names and returns the value at the same position: if
// it is the third name, the third value. A rank without it gives 0.
double bestLootOf(const Value& row) {
    Value attributes = util::splitList(row["magicNameBottom"]);
    for (size_t i = 1; i <= attributes.size(); ++i)
        if (attributes[i] == "bestLoot") return util::splitList(row["magicParBottom"])[i].num();
    return 0;
}

}  // namespace

// handleLevelChange redraws the whole tab from the player's current rank, at the start and after
// every attribute event. rankUp only sends the request, so the new rank appears through that
// event. The red dot on the purchase button is refreshed apart from this, by setRedNode.
class Panel_role_fairy : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kGlow = 470290;
        widget = LayerManager::LoadWidget("UI_role_xianban.csb");
        MyUtil::downAndLoadTexture(widget.get("img_beijing"), "imgbg/bg_xianbanbeijing.jpg");
        // Created once, before the first handleLevelChange, which then only shows or hides it.
        glow_ = MyUtil::showBinEffect(kGlow, widget.get("btn_up"), {.offset = {0, -2}, .scaleX = 1.2f});
        widget.get("btn_up").onClick([this] { rankUp(); });
        widget.get("btn_get").onClick([] { LayerManager::open("Panel_fairy_buy"); });
        widget.get("btn_gomap").onClick([] { Role::leaveFor("Panel_jzboss_base", {{"tab", 2}, {"bType", 2}}); });
        MyUtil::bindHelp(widget.get("btn_help"), "xianban");
        var.set("setRedNode", [this] { setRedNode(); });       // for the exchange of fairy power
        // Not filtered by attribute, as rank, level and fairy power each alter what is shown.
        on(EVENT_ATTRIBUTE_CHANGE, [this] { handleLevelChange(); });
        handleLevelChange();
        setRedNode();
        return widget;
    }

private:
    void handleLevelChange() {
        constexpr Color kPlain{230, 212, 189};
        Value row = getFairyCfg(rank());
        showRank(widget.get("lay_now"), rank());
        showRank(widget.get("lay_next"), rank() + 1);
        widget.get("img_full").setVisible(!getFairyCfg(rank() + 1));
        widget.get<Text>("txt_best_loot").set(MyUtil::percentText(bestLootOf(row)));
        widget.get<Text>("txt_need_level")
            .set(row["needLv"].str() + LangConst("common_level"))
            .setColor(enoughLevel() ? kPlain : Const::COLOR_RED);
        widget.get<Text>("txt_need_power").set(row["xianLi"]);
        widget.get<Text>("txt_own_power").set(playerValue(Const::attr_FairyNum)).setColor(metTint(enough()));
        // The button glows only when both conditions are met, the same two that rankUp tests.
        glow_.setVisible(enough() && enoughLevel());
    }

    void setRedNode() const { RedNodeManager::showRed(widget.get("btn_get"), GuideManager::checkStrongBuyXianLi(), {-5, -5}); }

    void rankUp() {
        // The level is tested first, so a player who lacks both is told of the level alone. The
        // effect waits for the reply to the request.
        if (!enoughLevel()) net().showError("e_xianban1");
        else if (!enough()) net().showError("e_xianban2");
        else ask(C_212_IdMsg, {}, [] { EffectManager::showEffect("xianbanUp"); });
    }

    Node glow_;
};
PANEL(Panel_role_fairy);
