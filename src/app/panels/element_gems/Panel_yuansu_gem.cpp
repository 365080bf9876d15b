// Setting element gems into the holes of the twelve places, opening holes, and composing the gems of the bag.

#include "app/manager/TipsManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/levels.h"
#include "app/manager/guide/element_gems.h"
#include "app/manager/guide/gem_holes.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/net/once.h"
#include "app/ui/answers.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/gear/gem_compose.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

using namespace GameConfigManager;
using namespace GemHoles;
using GuideManager::GemStep;

namespace {

constexpr char kOpeningStone[] = "I2712001";

// The colours are the same codes that iconOfColor knows, so a new colour has to be added in both
// places.
const GemCompose kCompose{
    .colours = {1, 2, 4, 8, 16, 32},
    .topLevel = 5,
    .perStep = 3,
    .gemOf = [](int colour, int level) { return getGameYuanSuMineIdByColorAndLv(colour, level); },
    .question = "您本次合成需要消耗<font color='%s'>%d元宝</font><br/><font color='#FF0000'>一键合成只能合1-5级元素宝石",
    .check = Const::YUANSU_GEM_COMPUSE,
    .request = C_3229_NULL,
};

const char* iconOfColor(int color) {
    switch (color) {
        case 1: return "img_ysbs_green.png";
        case 2: return "img_ysbs_red.png";
        case 4: return "img_ysbs_blue.png";
        case 8: return "img_ysbs_pink.png";
        case 16: return "img_ysbs_purple.png";
        case 32: return "img_ysbs_yellow.png";
        // An unknown colour gives an empty name, which showIfAny takes as a sign to hide the
        // image. markOf does the same for GemStep::None.
        default: return "";
    }
}

const char* markOf(GemStep step) {
    switch (step) {
        case GemStep::Open: return "img_ysbs_up.png";
        case GemStep::Replace: return "img_ysbs_re.png";
        case GemStep::Add: return "img_ysbs_add.png";
        case GemStep::None: break;
    }
    return "";
}

// An empty gem gives an empty text, which wipes the level that a hole or cell showed before.
std::string levelText(const Gem& gem) { return gem ? formatText("%d级", {gem.lv}) : ""; }

void showIfAny(Image image, std::string_view picture) {
    image.setVisible(!picture.empty());
    if (!picture.empty()) image.load(picture);
}

// Requests count the holes from 0. One without a gem leaves its hole open and empty.
void storeHole(const Value& sent) {
    // Works from the request that was sent: its hole 0 is kept as hole 1. The red dots are checked
    // afterwards, so that they see the new content of the hole.
    net().setYuanSuGemItemByPlace(sent["intValue"], sent["intValue2"].i() + 1, sent["strValue"].str());
    RedNodeManager::checkYuanSuGemAllState();
}

}  // namespace

// Everything on the right depends on place_, the chosen place, and on bag_, the gems as they were
// when showHoles last ran. A tap sends a request; on success storeHole writes the change into the
// client's own state and showAll draws from there. The left side shows all places at once and so
// does not depend on the choice.
class Panel_yuansu_gem : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuansu_xiangqian.csb");
        MyUtil::downAndLoadTexture(widget.get("bg_left"), "imgbg/bg_ys_bs.jpg", true);
        for (int place = 0; place < kPlaces; ++place) {
            tileOf(place).get<Text>("txt_type").set(LangConst["equipTitle"][place]);
            tileOf(place).onClick([this, place] { select(place); });
        }
        for (int hole = 1; hole <= kHoles; ++hole) {
            nodeOf(hole).onClick([this, hole] { tapHole(hole); });
            nodeOf(hole).get("btn").onClick([this, hole] { tapHoleButton(hole); });
        }
        buildBag();
        MyUtil::bindHelp(widget.get("btn_desc"), "ys_gem");
        widget.get("btn_xiangqian").onClick([this] { wearAll(); });
        widget.get("btn_zhaichu").onClick([this] { removeAll(); });
        widget.get("txt_compuse").onClick([this] { kCompose.offer(stacks()); });
        widget.get("btn_suit").onClick([] {
            LayerManager::open("Panel_sys_desc", {{"title", "原石总等级属性加成"}, {"desc", setBonusText()}});
        });
        showWorn();
        return widget;
    }

    void onOpen(const Value&) override {
        // A change in the bag leaves the worn gems as they are, so showWorn is not needed here.
        on(EVENT_BAG_CHANGE, ifItemsChanged(goesIntoHoles, [this] {
            showHoles();
            showMarks();
        }));
        showMarks();
    }

    // The first call finds place_ at -1 and draws place 0. With place 0 already chosen, select
    // returns at once and nothing is drawn again.
    void onUpdate(const Value&) override { select(0); }

private:
    Node tileOf(int place) const { return widget.get(formatText("item_%d", {place + 1})); }
    Node nodeOf(int hole) const { return widget.get(formatText("gem_%d", {hole})); }
    // The levels are a list that counts from 1, while the cost fields below are named from 0: hole
    // 1 reads needLv[1] and costItemId0.
    Value neededLevel(int hole) const { return getGameYuanSuMineOpenByPlace(place_)["needLv"][hole].num(); }
    Value costOf(int hole) const { return getGameYuanSuMineOpenByPlace(place_)[formatText("costItemId%d", {hole - 1})]; }
    bool hasLevelFor(int hole) const { return GuideManager::getYuanSuTotalLevel() >= neededLevel(hole).num(); }

    std::vector<GemCompose::Stack> stacks() const {
        std::vector<GemCompose::Stack> all;
        for (const Gem& gem : bag_) all.push_back({gem.color, gem.lv, gem.count});
        return all;
    }

    // What shows ---------------------------------------------------------------------------------------------------

    void select(int place) {
        if (place == place_) return;
        // Has to be set before showHoles, because the hole methods read the place from here.
        place_ = place;
        widget.get("img_sele").setPosition(tileOf(place).position());
        widget.get("item_center").get<Text>("txt_type").set(LangConst["equipTitle"][place]);
        showPlaceDrawing(widget.get("item_center"), LangConst["equipTitle"][place]);
        showHoles();
    }

    // For changes to the holes themselves, which touch the icons and attributes of the places as
    // well as the right side.
    void showAll() {
        showHoles();
        showWorn();
        showMarks();
    }

    void showWorn() const {
        for (int place = 0; place < kPlaces; ++place)
            for (int hole = 1; hole <= kHoles; ++hole)
                showIfAny(tileOf(place).get(formatText("kong_%d", {hole})).get<Image>("icon"), iconOfColor(wornIn(place, hole).color));
        Com_listView(widget.get("list_attribute"), wornAttributes(), {.fadeIn = false}, [](Node cell, const Value& line) {
            const Value attribute = getMagicCfg(line["key"]);
            cell.get<Text>("txt_name").set(attribute["name"].str() + ":");
            // Percentages are kept as fractions: 0.05 shows as 5.00%.
            cell.get<Text>("txt_value")
                .set(attribute["isPercent"] == 1 ? formatText("%.2f%%", {line["value"].num() * 100}) : line["value"].str());
        });
    }

    void showMarks() const {
        for (int place = 0; place < kPlaces; ++place)
            showIfAny(tileOf(place).get<Image>("img_state"), markOf(GuideManager::findYuanSuGemStep(place)));
    }

    void showHoles() {
        // Read before anything is drawn, since showHole looks here for a fitting gem and the cells
        // of the list take their contents from here.
        bag_ = inBag();
        for (int hole = 1; hole <= kHoles; ++hole) showHole(hole);
        showBag();
    }

    // A worn gem shows its icon, and a button if the bag offers a replacement. A locked hole shows
    // the lock. An open, empty hole shows a plus if the bag has a gem for it, but no button, as a
    // tap on the hole itself sets the gem.
    void showHole(int hole) const {
        const bool bagOffers = bool(bestFor(place_, hole, bag_));
        std::string picture;
        std::string action;
        if (const Gem gem = wornIn(place_, hole)) {
            picture = ItemConst::getItemIconPath(gem.id);
            action = bagOffers ? "替换" : "";
        } else if (isLocked(place_, hole)) {
            picture = "img_ysbs_suo.png";
            // Holes are opened in turn, so only the first locked one gets a button: with holes 1
            // and 2 open, hole 3 has it and hole 4 has none.
            if (hole == 1 || !isLocked(place_, hole - 1)) action = GuideManager::canOpenYuanSuSocket(place_, hole) ? "可开孔" : "开孔";
        } else if (bagOffers) {
            picture = "img_ysbs_gem_add.png";
        }
        showIfAny(nodeOf(hole).get<Image>("img_state"), picture);
        nodeOf(hole).get<Text>("txt_level").set(levelText(wornIn(place_, hole)));
        nodeOf(hole).get<Button>("btn").setTitle(action).setVisible(!action.empty());
    }

    static constexpr int kColumns = 3, kLeastRows = 4;

    void buildBag() {
        const ListOptions grid{.itemModel = Com_item::create().setSide(72), .spaceX = 10, .spaceY = 10, .fadeIn = false};
        list_ = Com_listView(widget.get("list_bag"), List{}, grid, [this](Com_item cell, const Value&, int index) {
            // The index counts from 1 and the grid is filled up to whole rows, so it may run past
            // the bag: with 7 stacks, cell 8 is drawn empty.
            const Gem gem = index <= std::ssize(bag_) ? bag_[index - 1] : Gem{};
            if (gem) cell.set({.itemId = gem.id, .count = gem.count, .clickCall = [this, gem] { tapBagGem(gem); }});
            else cell.set({});
            cell.setGrade(levelText(gem));
        });
        list_.addScrollEndListener([this](bool atEnd) {
            // The hint that there is more below needs over 12 stacks, which is what the least
            // number of rows holds.
            widget.get("img_bottom").setVisible(!atEnd && std::ssize(bag_) > kColumns * kLeastRows);
        });
    }

    void showBag() const {
        list_.setData(cellsInWholeRows(bag_.size(), kColumns, kLeastRows)).setNoMove(bag_.empty());
        widget.get("txt_tips").setVisible(bag_.empty());
        kCompose.showGlow(widget.get("txt_compuse"), stacks());
    }

    static bool goesIntoHoles(const Value& change) {
        // The opening stone belongs here although it is no gem: the wording of the button on a
        // locked hole can change with the number held.
        return change["itemId"] == kOpeningStone || getGameYuanSuMineCfgById(change["itemId"]);
    }

    // What the player does -------------------------------------------------------------------------------------------

    // Several of these may be under way at once, and none costs anything.
    void change(int request, const Value& body) {
        // The callback holds the body and the panel's name but not the panel itself. The server
        // has changed the hole even if the window is gone by then, so the change is stored in
        // either case, and drawing is left to whichever panel is found under that name.
        sendUnlessDoubleTapped(request, body, [body, page = name](const Value&, int result) {
            if (result != 0) return;
            storeHole(body);
            auto* shown = dynamic_cast<Panel_yuansu_gem*>(LayerManager::getPanelByName(page));     // it may have been opened anew
            if (shown) shown->showAll();
        });
    }

    void inlay(int place, int hole, const Gem& gem) {
        // The callers pass on what bestFor returns without a check, so an empty gem ends here and
        // nothing is sent.
        if (gem) change(C_3225_Int2StrMsg, {{"intValue", place}, {"intValue2", hole - 1}, {"strValue", gem.id}});
    }

    // The request carries no gem, and by that storeHole knows to leave the hole empty.
    void takeOut(int place, int hole) { change(C_3226_Int2IdMsg, {{"intValue", place}, {"intValue2", hole - 1}}); }

    void wearAll() {
        // The plan is made once, before the first request goes out, and each of its gems then
        // travels in a request of its own.
        for (const Inlay& planned : planWear(place_, bag_)) inlay(place_, planned.hole, planned.gem);
    }

    void removeAll() {
        for (int hole = 1; hole <= entries(place_); ++hole)
            if (wornIn(place_, hole)) takeOut(place_, hole);
    }

    void tapBagGem(const Gem& gem) {
        // The place is the one chosen at the tap, even if another is selected while the tip is
        // open. The hole is looked up only when the button is pressed, so that changes made
        // meanwhile count. Holes start at 1, which leaves 0 to mean that none fits.
        auto wear = whileOpen([this, gem, place = place_] {
            if (const int hole = holeFor(place, gem)) inlay(place, hole, gem);
            else MyUtil::showTxtTips("暂无孔位可镶嵌");
        });
        TipsManager::show(gem.id, {}, List{TipsManager::tipButton("穿戴", wear)});
    }

    void tapHole(int hole) {
        if (const Gem gem = wornIn(place_, hole))
            TipsManager::show(gem.id, {},
                              List{TipsManager::tipButton("卸下", whileOpen([this, hole, place = place_] { takeOut(place, hole); }))});
        else if (isLocked(place_, hole)) explainLock(hole);
        else inlay(place_, hole, bestFor(place_, hole, bag_));
    }

    void explainLock(int hole) const {
        const Value cost = costOf(hole);
        // A cost is a pair that counts from 1: the item's id, then the amount.
        const std::string price = ItemConst::getItemName(cost[1]) + "*" + cost[2].str();
        const std::string desc = formatText(
            LangConst("yuansu_gem_clock_desc"), {metColor(hasLevelFor(hole)), neededLevel(hole), metColor(holdsCost(cost)), price});
        LayerManager::open("Panel_touch_tips", {{"desc", desc}});
    }

    // On an open hole the button sets the bag's best gem, also in place of a worn one. On a locked
    // hole the level is checked before the cost, so a player who lacks both is told of the level
    // and not offered a purchase that would not open the hole yet.
    void tapHoleButton(int hole) {
        if (!isLocked(place_, hole)) return inlay(place_, hole, bestFor(place_, hole, bag_));
        if (!hasLevelFor(hole)) return MyUtil::showTxtTips(formatText("元素总等级不足%d级", {neededLevel(hole)}));
        if (!holdsCost(costOf(hole))) return buyMissing(costOf(hole));
        // Opening uses up an item, so it goes through ask and not through change. The request
        // names no gem, so storeHole records the hole as open and empty.
        ask(C_3227_Int2IdMsg, {{"intValue", place_}, {"intValue2", hole - 1}},
            {.store = [](const Value&, const Value& sent) { storeHole(sent); }, .draw = [this] { showAll(); }});
    }

    void buyMissing(const Value& cost) {
        auto bought = whileOpen([this](const Value& purchase) {
            // A purchase only refreshes the view. The hole stays locked until its button is
            // pressed again.
            if (purchase["result"] == 0) showAll();
        });
        MyUtil::showTxtTips("所需道具不足");
        // Comes out above 0, because this is reached only when the cost is not held: 5 needed and
        // 2 held leave 3 to buy.
        const int missing = cost[2].i() - net().getItemCountById({}, cost[1]);
        offerToBuy(cost[1], missing, {{"onBuySuc", bought}});
    }

    int place_ = -1;                               // none yet
    // Also what the taps choose from, so it has to be read anew after each change of the gems, as
    // showHoles does.
    Gems bag_;
    Com_listView list_;
};
PANEL(Panel_yuansu_gem);
