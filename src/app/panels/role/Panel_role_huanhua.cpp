// The transformation tab: its level in stages of ten stars, and the weapon and clothes skins that the levels unlock.
#include <map>

#include "app/manager/EffectManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/role/role_parts.h"
#include "app/ui/answers.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

enum Kind { kAll = 1, kWeapons, kClothes };        // the tabs over the skins
constexpr int kWeaponType = 2, kClothesType = 0;

// The skins ------------------------------------------------------------------------------------------------------

// What a tab lists: each entry a list of skin rows, the pair of one item level or a single one. Of those that the level has
// not unlocked yet only the next two show.
Value entriesOf(int kind) {
    constexpr int kLockedShown = 2;
    // The key sorts by item level first and then by id, which puts the skins of one level next to
    // each other for the grouping below. Ids compare as text, not as numbers.
    std::map<std::pair<int, std::string>, Value> sorted;
    for (const auto& [id, skin] : getGameHuanHuaActiveCfgs().fields())
        if (kind == kAll || skin["type"] == (kind == kWeapons ? kWeaponType : kClothesType))
            sorted[{getItemInfo(skin["id"])["level"].i(), skin["id"].str()}] = skin;

    Value entries = List{};
    int locked = 0, lastLevel = -1;
    for (const auto& [order, skin] : sorted) {
        // Under the first tab a new entry starts where the item level changes; under the others
        // each skin gets an entry of its own. The start value -1 makes the first skin open one.
        if (kind != kAll || order.first != lastLevel) {
            // At level 10, skins that need 5, 12, 20 and 30 give three entries: 12 and 20 are the
            // two locked ones, and 30 ends the loop. Stopping instead of skipping relies on needLv
            // rising along the sorted order. For a pair, the first skin alone is tested.
            if (skin["needLv"].i() > net().getHuanHuaLv() && ++locked > kLockedShown) break;
            entries.push(List{});
        }
        // Lists count from 1, so the index size() is the entry that was opened last.
        entries[entries.size()].push(skin);
        lastLevel = order.first;
    }
    return entries;
}

void showSkin(Node place, const Value& skin) {
    place.setVisible(bool(skin));
    if (!skin) return;
    Value id = skin["id"];
    auto offer = [id] { LayerManager::open("Panel_huanhua_active", {{"item_id", id}}); };
    // The icon is grey until its skin has been activated, and a click opens the activation panel
    // for it in either state.
    MyUtil::setItemInfo(place, {.id = id, .is_bind = 0, .clickCall = offer}).setGray(!net().checkIsHuanHuaById(id));
    RedNodeManager::showRed(place, GuideManager::checkEquipHuanHuaById(id));       // a mark on the icon would be as grey as the icon
}

void showEntry(Node cell, const Value& skins) {
    showSkin(cell.get("node_skin1"), skins[1]);
    // The cells of both lists are drawn here, and the second place is looked up with find()
    // because a cell may have just one. A missing skin hides its place, which is also how the
    // empty filler entries stay blank.
    if (Node second = cell.find("node_skin2")) showSkin(second, skins[2]);
}

// The level ------------------------------------------------------------------------------------------------------

// The stage's glyphs, "03j", as they read: "十三阶".
std::string stageWords(int stage) {
    // The grade comes with line breaks for upright writing; they are taken out because this text
    // stands on one line.
    std::string words = uprightGrade(stage);
    std::erase(words, '\n');
    return words;
}

void showAttributes(RichText list, const Value& row, bool needsBreakthrough) {
    std::string text = Role::attributeLines(row["magic"], row["magicAttr"], {.percent = MyUtil::Percent::OneDecimal});
    // The red remark says that a breakthrough activates the tip. It is added just when the row has
    // a tip and the caller found that the next level begins a new stage.
    if (row["tips"]) text += "<br/>" + row["tips"].str() + (needsBreakthrough ? "<font color='#FF0000'>(突破可激活)</font>" : "");
    list.set(text).setVisible(bool(row));
}

std::string materialText(int level) {
    if (level == 0) return "";
    Value row = stepFrom(level, getGameHuanHuaCfgByLv);
    // No step from this level means that the top is reached, which is told in red instead of a
    // cost. Level 0 was handled before, as activation costs diamonds and is shown by showPrice().
    if (!row) return "<font color='#FF0000'>已满级</font>";
    std::string text;
    for (int number = 1; const Value& cost : row["consumeItems"].items()) {
        int held = net().getItemCountById({}, cost[1]);
        // Two materials share the first line; the break comes before the third.
        if (number++ == 3) text += "<br/>";
        text += ItemConst::getItemRichName(cost[1]) +
                formatText("<font color='%s'>(%d/%d)</font>", {metColor(holdsCost(cost)), held, cost[2]});
    }
    return text;
}

}  // namespace

// showLevel() redraws what hangs on the level, and showSkins() fills the list of the selected tab.
// The two main buttons send the same request, for activating and for raising, and the screen
// follows when events come back: a new level through celebrateLevel(), an activated skin through
// refreshSkins(), a change in the bag through followBag(). Both lists are made before the tab
// control because its callback writes to them.
class Panel_role_huanhua : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_huanhua.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg_left"), "imgbg/bg_huanhua_left.jpg");
        MyUtil::downAndLoadTexture(widget.get("img_huobg"), "imgbg/role_bglong.png");
        MyUtil::showBinEffect(Role::kInvitingGlow, widget.get("btn_active"));
        MyUtil::bindHelp(widget.get("btn_wenhao"), "huanhua");
        widget.get("btn_active").onClick([this] { ask(C_1296_NULL, {}); });
        widget.get("btn_up").onClick([this] {
            if (net().getHuanHuaLv() > 0) ask(C_1296_NULL, {});
            else net().showErrTxt("暂未激活，请先激活");
        });
        pairs_ = Com_listView(widget.get("list_all"), {}, {.repeatX = 2}, showEntry);
        singles_ = Com_listView(widget.get("list_type"), {}, {.repeatX = 5}, showEntry);
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int kind) { showSkins(kind); });
        showLevel();

        on(EVENT_HUANHUA_LV, [this] { celebrateLevel(); });
        on(EVENT_HUANHUA_ACTIVE, [this] { refreshSkins(); });
        on(EVENT_BAG_CHANGE, [this](const Value& event) { followBag(event["msg"]); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_gold, Const::attr_bind_gold}, [this] { showPrice(); }));
        return widget;
    }

private:
    static constexpr size_t kPairsInView = 8, kSinglesInView = 20;

    void showLevel() {
        int level = net().getHuanHuaLv();
        bool active = level > 0;
        for (const char* part : {"btn_active", "img_weijihuo", "lay_invite"}) widget.get(part).setVisible(!active);
        // Until the first activation the tabs take no touch, and showSkins() keeps both lists
        // hidden at level 0.
        for (const Node& tab : widget.get("lay_tab").children()) tab.setTouchable(active);
        widget.get("lay_right").setVisible(active);

        Value row = getGameHuanHuaCfgByLv(level);
        Value next = getGameHuanHuaCfgByLv(level + 1);
        lightStars(widget.get("lay_star"), starsOfStage(level));
        widget.get<Text>("txt_font").set(stageWords(row["jie"].i()));
        widget.get<Button>("btn_up").setTitle(row["isTuop"] == 1 ? "突破" : "升级");
        showAttributes(widget.get<RichText>("list_now"), row, false);
        showAttributes(widget.get<RichText>("list_next"), next, next["jie"].i() > row["jie"].i());
        widget.get("img_full").setVisible(!next);
        showPrice();
        showMaterials();
        showDots();
    }

    void showPrice() {
        // The price of the activation stands in the row of level 0, whatever the present level is.
        Value price = getGameHuanHuaCfgByLv(0)["consumeGold"];
        widget.get<UIRichText>("txt_price")
            .setString(formatText("消耗:<font color='%s'>%d钻石</font>", {metColor(hasDiamonds(price)), price}));
    }

    void showMaterials() { widget.get<UIRichText>("txt_cost").setString(materialText(net().getHuanHuaLv())); }

    void showDots() {
        bool weapon = false, other = false;
        // One pass sorts the activatable skins into weapons and the rest; the first tab gets a dot
        // when either group has one.
        for (const auto& [id, skin] : getGameHuanHuaActiveCfgs().fields())
            if (GuideManager::checkEquipHuanHuaById(skin["id"])) (skin["type"] == kWeaponType ? weapon : other) = true;
        RedNodeManager::showRed(widget.get("btn_1"), weapon || other);
        RedNodeManager::showRed(widget.get("btn_2"), weapon);
        RedNodeManager::showRed(widget.get("btn_3"), other);
    }

    void showSkins(int kind) {
        bool all = kind == kAll;
        size_t inView = all ? kPairsInView : kSinglesInView;
        size_t perRow = all ? 2 : 5;
        Value entries = entriesOf(kind);
        // The count is taken before the filler entries are added. Otherwise 5 and 6 pairs would
        // both count as 8, and celebrateLevel() could not tell that one is new.
        if (all) pairCount_ = entries.size();
        Com_listView list = all ? pairs_ : singles_;
        list.setNoMove(entries.size() <= inView);
        while (entries.size() < inView || entries.size() % perRow != 0) entries.push(List{});
        // By now the list is padded with empty entries to fill the view and its last row: 5 pairs
        // become 8, 9 become 10, and 21 single skins become 25.
        list.setData(entries);
        pairs_.setVisible(all && net().getHuanHuaLv() > 0);
        singles_.setVisible(!all && net().getHuanHuaLv() > 0);
    }

    // Activation changes how a skin looks, not which skins are listed, so the cells are redrawn
    // without building the entries again. The hidden list can wait, since showSkins() sets its
    // data when its tab is selected.
    void refreshSkins() {
        (tabs_.getSelected() == kAll ? pairs_ : singles_).refresh();
        showDots();
    }

    void followBag(const Value& changes) {
        bool skins = false;
        // The changes are keyed by item id. One that belongs to a skin is enough to redraw the
        // skins; the materials are written again in any case.
        for (const auto& [id, change] : changes.fields()) skins = skins || getGameHuanHuaActiveCfgById(id.text());
        if (skins) refreshSkins();
        showMaterials();
    }

    void celebrateLevel() {
        constexpr int kNewEntry = 409088;
        EffectManager::showEffect("xianbanUp");
        showLevel();
        // showSkins() overwrites the count, so the old one is saved first. If it goes from 5 to 7,
        // the entries 6 and 7 get the effect.
        size_t before = pairCount_;
        showSkins(tabs_.getSelected());
        // Under the weapon and clothes tabs the count is not updated, so it is equal here and
        // nothing is marked.
        if (pairCount_ == before) return;
        for (size_t at = before + 1; at <= pairCount_; ++at)
            MyUtil::showBinEffect(kNewEntry, pairs_.getItemAtIndex(static_cast<int>(at)), {.loop = 2});
        // With more pairs than fit the view, the new ones are at the end, so the list is scrolled
        // there.
        if (pairCount_ > kPairsInView) pairs_.jumpToPercent(1);
    }

    Com_listView pairs_, singles_;
    Com_tab tabs_;
    size_t pairCount_ = 0;                         // when they were last listed
};
PANEL(Panel_role_huanhua);
