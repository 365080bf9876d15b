// Handing in equipment for a reward: single pieces and whole sets while their periods run, and some pieces at any time.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/ItemConst.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/colored.h"
#include "app/myutil/recycle_rows.h"
#include "app/panels/red_packet/recycle_price.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

using namespace RecycleRows;

// Three pages hand in equipment through one base class. RecyclePage picks the rows by type,
// sub-tab and merge time, sorts them by rank() and lets the page's showItem() draw them. A click
// leads through onClickRecycle(), which asks first if a piece is better than the worn one, to
// handIn(); the answer then updates the counts shared through net() and rebuilds the list. Bag and
// recycling events only refresh the rows where they stand.
int claimedByAll(const Value& row) { return net().recycleInfo[row["realId"]]["count"].i(); }
int claimedByMe(const Value& row) { return net().recycleSelfInfo[row["realId"]].i(); }
int inBag(const Value& itemId) { return net().getItemCountById(ItemConst::packgeIndex, itemId); }
Color qualityOf(const Value& itemId) { return MyUtil::getItemQualityColor4b(itemId); }

// Pieces, or whole sets.
int getItemCont(const Value& row) {
    // The scarcest piece decides how many sets are complete: 2, 1 and 3 in the bag make one set,
    // and a missing piece makes none. A single piece is a list of one, so its own count comes out.
    // An empty list gives 0.
    std::optional<int> fewest;
    for (const Value& piece : util::splitList(row["equipId"]).items()) fewest = std::min(inBag(piece), fewest.value_or(inBag(piece)));
    return fewest.value_or(0);
}

// It may be for a later level.
bool isBetterThanWorn(const Value& piece) { return net().isBatterthanWear(piece, true); }

struct Recycling {                                 // in this order
    // Its number serves directly as the key for the rows and for the period left, so the values
    // must agree with the configuration.
    Type type;
    const char *layout, *list;
    // Both ends belong to the range: 1 to 4 makes four buttons, and the set page starts from 0.
    int firstTab, lastTab;                         // the numbers of the buttons "img_tab_"
    bool hasPeriod() const { return type != kPermanent; }      // then it also has other rows after a merge
};

class RecyclePage : public Panel {
public:
    explicit RecyclePage(const Recycling& kind) : kind_(kind) {}

    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(kind_.layout);
        // Kept at 0 for the permanent page, which makes isMerged() false there. Its rows and its
        // first button thus stay the same after a merge.
        mergeTime_ = kind_.hasPeriod() ? net().getSvrMergeTime() : 0;
        // The list is made before the sub-tabs, because the callback of a tab fills it.
        list_ = Com_listView(widget.get(kind_.list), {}, {.hideTailItem = true, .fadeIn = false}, [this](Node cell, const Value& row) {
            cell.get("btn").onClick([this, row] { onClickRecycle(row); });
            showItem(cell, row);
        });
        if (kind_.hasPeriod()) showPeriod();
        makeSubTabs();
        on(EVENT_RECYCLE_EQUIP, [this] { updateListView(); });
        // What is in the bag decides whether a row can be handed in, so the buttons and the held
        // amount must follow it.
        on(EVENT_BAG_CHANGE, [this] { updateListView(); });
        return widget;
    }

protected:
    virtual void showItem(Node cell, const Value& row) const = 0;
    // With the same rank for all rows, their index alone decides the order, as on the set page.
    virtual int rank(const Value& /*row*/) const { return 0; }         // rows of a lower one stand first

    const Recycling kind_;

private:
    bool isMerged() const { return mergeTime_ > 0; }

    // Called only for kinds with a period. The time left comes in milliseconds and is divided by
    // 1000 for the countdown; when it runs out, the page closes.
    void showPeriod() const {
        const double msLeft = periodLeft(int{kind_.type});
        auto words = [](double seconds) { return LangConst["recyledesc0"].str() + AppUtil::formatTimer(seconds, AppUtil::kDaysInWords); };
        widget.get("txt_time").setVisible(msLeft > 0);
        if (msLeft > 0) MyUtil::showCountDown(widget.get("txt_time"), msLeft / 1000, words, [this] { close(); });

        widget.get("lay_merge").setVisible(isMerged());
        widget.get<UIRichText>("txt_goto").setString(LangConst["recyledesc3"]).onClick([this] {
            LayerManager::open("Panel_jzboss_base");
            close();
        });
    }

    // A merged server has no use for the first button, and on the set page the others then stand for the rows before theirs.
    void makeSubTabs() {
        // Only visible buttons are collected, so the index given to the callback counts from 1
        // among those and need not match the number in the name.
        std::vector<Node> buttons;
        for (int number = kind_.firstTab; number <= kind_.lastTab; ++number) {
            const Node button = widget.get("img_tab_" + std::to_string(number));
            // setVisible() hands back the node, so visible() reads the state just set. The first
            // button goes only on a merged server.
            if (button.setVisible(!isMerged() || number != kind_.firstTab).visible()) buttons.push_back(button);
        }
        Layout::arrange(widget.get("lay_tab"));
        // On the merged piece page img_tab_2 has index 1 and gives 1 + 1 - 1 = 1, its old rows. On
        // the merged set page img_tab_1 has index 1 and gives 0 + 1 - 1 = 0. Without a merge the
        // first button gives 0 on each page.
        const int firstType1 = isMerged() && kind_.type == kPieces ? 1 : 0;
        tabs_ = Com_tab(buttons, [this, firstType1](int index, Button button) { btnStateChange(firstType1 + index - 1, button.title()); });
    }

    void btnStateChange(int type1, std::string title) {
        // Choosing the current tab again changes nothing and keeps the scroll position. The start
        // value of -1 matches no tab, so the first choice gets through.
        if (std::exchange(type1_, type1) == type1) return;
        title_ = std::move(title);
        initListItem();
        list_.jumpToTop();
    }

    void initListItem() const {
        std::vector<Value> rows;
        // For a set equipId holds several ids, so the item is looked up only for rows without a
        // set name. A single piece unknown to the item table is dropped.
        for (const Value& row : getRecycleByType(int{kind_.type}, mergeTime_).items())
            if (row["type1"].i() == type1_ && (row["suitName"] || getItemInfo(row["equipId"]))) rows.push_back(row);
        // Rank comes first, then index: rank 0 with index 9 stands before rank 1 with index 2.
        // Rows equal in both keep the order of the configuration.
        std::ranges::stable_sort(rows, {}, [this](const Value& row) { return std::pair{rank(row), row["index"].i()}; });
        List sorted;
        for (const Value& row : rows) sorted.push(row);
        list_.setData(sorted);
        showCostItem();
    }

    // Redraws the rows without sorting them again, so a row whose rank has changed moves only when
    // initListItem() runs next, after a hand-in or a change of tab.
    void updateListView() const {
        list_.refresh();
        showCostItem();
    }

    void showCostItem() const {
        // The first row speaks for the whole tab. An empty list or a row without such an item
        // leaves the texts untouched, as does a server that was never merged.
        const Value item = list_.getData()[1]["cumItemId"];
        if (!isMerged() || !item) return;
        const std::string itemName = ItemConst::getItemName(item);
        widget.get<Text>("txt_desc_1").set(LangConst("recyledesc1", title_, itemName));
        Text held = widget.get<Text>("txt_desc_2").set(LangConst("recyledesc2", itemName + "*" + std::to_string(inBag(item))));
        held.setColor(metTint(inBag(item) > 0)).onClick([item] { TipsManager::show(item); });
    }

    void onClickRecycle(const Value& row) {
        // The first better piece brings up the prompt and ends the loop, so a set with two of them
        // asks once, and consent hands in the whole set.
        for (const Value& piece : util::splitList(row["equipId"]).items()) {
            if (!isBetterThanWorn(piece)) continue;
            return PromptManager::showPrompt(ItemConst::getItemName(piece) + "优于当前穿戴的装备，是否回收？",
                                             whileOpen([this, row](const Value&) { handIn(row); }));
        }
        handIn(row);
    }

    void handIn(const Value& row) {
        auto store = [this, row] {
            // The player's own count is raised here by one, so that personalLeft() is right at
            // once. The permanent kind has no personal limit and keeps no such count.
            if (kind_.type != kPermanent) net().setRecycled(row["realId"], claimedByMe(row) + 1);
            // Must come before the list is rebuilt, since rank() asks the red-dot manager for the
            // status of each row.
            RedNodeManager::handleRecyleChanged({{"id", row["realId"]}});
            // The answer may come after the page is gone. The counts above are still brought up to
            // date, but there is no list left to fill.
            if (widget) initListItem();
        };
        // After the rebuild another row may lie where the last one was tapped, so the draw step
        // deals with what is now under the finger.
        auto spareTheNextPiece = &LayerManager::cameUnderTheFinger;
        ask(C_2022_IdMsg, {{"strValue", row["realId"]}}, {.store = store, .draw = spareTheNextPiece});
    }

    double mergeTime_ = 0;
    int type1_ = -1;
    std::string title_;                            // of its button
    Com_listView list_;
    Com_tab tabs_;
};

// Single pieces, two a line: first those that can be handed in now, last those of which nothing is left.
class PiecePage : public RecyclePage {
public:
    using RecyclePage::RecyclePage;

private:
    // The tighter limit counts: 8 left on the server and 1 for the player make 1. Permanent rows
    // know only the server's limit.
    int getLeftCount(const Value& row) const {
        return kind_.type == kPermanent ? serverLeft(row) : std::min(serverLeft(row), personalLeft(row));
    }

    int rank(const Value& row) const override {
        // The order of these names is the order on the screen, as their numbers go straight into
        // the sort.
        enum { kClaimable, kOpen, kUsedUp };
        if (RedNodeManager::getRedBagStatus(row["realId"])) return kClaimable;
        return getLeftCount(row) > 0 ? kOpen : kUsedUp;
    }

    // The number for display only; getLeftCount() decides whether a row is open. With a showcount
    // of 50 and 45 claimed, 5 is raised to 10, and if the server has only 4 left, 4 is shown.
    int shownLeft(const Value& row) const {
        constexpr int kNeverBelow = 10;
        if (kind_.type == kPermanent || !row["showcount"]) return serverLeft(row);
        return std::min(std::max(row["showcount"].i() - claimedByAll(row), kNeverBelow), serverLeft(row));
    }

    void showItem(Node cell, const Value& row) const override {
        const Value id = row["equipId"];
        const bool isLeft = getLeftCount(row) > 0;
        MyUtil::setItemInfo(cell.get("item_icon"), {.id = id});
        cell.get<Text>("txt_name").set(ItemConst::getItemName(id)).setColor(qualityOf(id));
        cell.get<Text>("txt_price").set(RecyclePrice(row).text());
        Text left = cell.get<Text>("txt_num").set(std::to_string(shownLeft(row)));
        left.setColor(metTint(shownLeft(row) > 0));
        // The word for "recycled" appears only if the player has handed one in; a row used up by
        // others keeps the normal caption.
        cell.get<Text>("txt_1_0").set(!isLeft && claimedByMe(row) > 0 ? "已\n回收" : "回收");
        // Needs both a claim that is left and a piece in the bag.
        MyUtil::setButtonEnable(cell.get("btn"), isLeft && getItemCont(row) > 0);
    }
};

}  // namespace

class Panel_hongbaofuli_shoushi : public PiecePage {
public:
    Panel_hongbaofuli_shoushi() : PiecePage({kPieces, "uilayout/UI_redpacket_shoushi.csb", "item_list", 1, 4}) {}
};
PAGE(Panel_hongbaofuli_shoushi);

class Panel_hongbaofuli_yongjiu : public PiecePage {
public:
    Panel_hongbaofuli_yongjiu() : PiecePage({kPermanent, "uilayout/UI_redpacket_yongjiu.csb", "item_list", 1, 3}) {}
};
PAGE(Panel_hongbaofuli_yongjiu);

// Leaves rank() as it is, so a set keeps its place in the list even when it is used up.
class Panel_hongbaofuli_taozhuang : public RecyclePage {
public:
    Panel_hongbaofuli_taozhuang() : RecyclePage({kSets, "uilayout/UI_redpacket_taozhuang.csb", "list_item", 0, 4}) {}

private:
    void showItem(Node cell, const Value& row) const override {
        // Only the player's own limit swaps the button for num4. If the server has run out or the
        // set is incomplete, the button stays in view but is disabled.
        const bool mayClaim = personalLeft(row) > 0;
        cell.get<UIRichText>("txt_name").setString("<u>" + row["suitName"].str() + "</u>").onClick([this, row] { togglePieces(row); });
        cell.get<Text>("num1").set(std::to_string(getItemCont(row)));
        cell.get<Text>("num2").set(RecyclePrice(row).text());
        cell.get<Text>("num3").set(formatText("剩余%d套", {serverLeft(row)}));
        cell.get("num4").setVisible(!mayClaim);
        MyUtil::setButtonEnable(cell.get("btn").setVisible(mayClaim), getItemCont(row) > 0 && serverLeft(row) > 0);
    }

    void togglePieces(const Value& row) const {
        constexpr float kLine = 26, kFrame = 20;
        const ListView tip = widget.get<ListView>("lay_tips");
        // Flips the tip and reads the new state: a second click on a name hides it and stops here,
        // so the list is built only when it is about to be seen.
        if (!tip.setVisible(!tip.visible()).visible()) return;
        const Value pieces = util::splitList(row["equipId"]);
        tip.fields().set("overlay", true);
        // The height follows the number of pieces: three lines make 26 * 3 + 20 = 98.
        tip.setSize({tip.width(), kLine * static_cast<float>(pieces.size()) + kFrame});
        auto drawPiece = [tip](Node line, const Value& id) {
            constexpr Color kMissing{150, 150, 150};
            // A piece that is not in the bag is greyed, which shows at a glance what the set still
            // lacks.
            line.get<Text>("txt_piece").set(ItemConst::getItemName(id) + "*1").setColor(inBag(id) > 0 ? qualityOf(id) : kMissing);
            line.onClick([tip] { tip.setVisible(false); });
        };
        // The tip is sized to hold all its lines, so scrolling is switched off.
        Com_listView(tip, pieces, {.fadeIn = false}, drawPiece).setNoMove(true);
    }
};
PAGE(Panel_hongbaofuli_taozhuang);
