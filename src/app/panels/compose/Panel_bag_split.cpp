// Splitting, a page of the bag window: one piece at a time becomes the material that its row names.
#include "app/const/system_ids.h"
#include "app/manager/config/items.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/net/state/disposal.h"
#include "app/server_days.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

namespace {

using GameConfigManager::getItemInfo;

// Ties a tab button to the system whose opening governs it. With waitsForSystem the tab stays
// hidden until that system is open; without it the tab can show earlier.
struct ClassTab {
    const char* node;
    const char* system;
    bool waitsForSystem = false;
};
// In the order of the classes of ItemConst.
constexpr ClassTab kTabs[]{
    {"img_equip", SystemId::kSoulInfusion},
    {"img_qiling", SystemId::kSplit},
    {"img_tumo", SystemId::kSplit},
    {"img_feisheng", SystemId::kAscensionSplit, true},
    {"img_yuanshen", SystemId::kPrimalSpirit},
    {"img_zhuansheng", SystemId::kRebirthGear, true},
    {"img_rongyu", SystemId::kHonourCalamity, true}};

// An open row settles it at once. A row that opens by day is judged by the server's day alone,
// even for tabs that do not wait. In the other modes a tab such as img_equip shows regardless,
// while img_feisheng needs isOpenById() to agree.
bool hasCome(const ClassTab& tab) {
    constexpr int kByDay = 7;
    Value row = FunManager::getOpenByDataId(tab.system);
    if (row["isOpen"]) return true;
    if (row["mode"] == kByDay) return game::getSvrOpenDay() >= row["par"][1].num();
    return !tab.waitsForSystem || FunManager::isOpenById(tab.system, true);
}

Value getEquipsInfo(int itemClass) {
    Value items = bagItems([&](const Value& item) {
        return ItemConst::checkItemType(item["id"]) == itemClass && splitsToday(getItemInfo(item["id"]));
    });
    // Higher types come first, and within a type the lower levels. Where either piece has no
    // level, the ids are compared as text.
    items.sort([](const Value& first, const Value& second) {
        Value a = getItemInfo(first["id"]);
        Value b = getItemInfo(second["id"]);
        if (a["type"] != b["type"]) return a["type"].num() > b["type"].num();
        return a["level"] && b["level"] ? a["level"].num() < b["level"].num() : a["id"].str() < b["id"].str();
    });
    return items;
}

// A row may name several yields, but the first alone is shown; a row without any gives an empty
// ItemInfo.
MyUtil::ItemInfo yieldOf(const Value& item) {
    std::vector<MyUtil::ItemInfo> yields = MyUtil::itemsOf(getItemInfo(item["id"])["deReceive"]);
    return yields.empty() ? MyUtil::ItemInfo{} : yields.front();
}

// Fairy power goes before money: a row with both prices shows the first, and one with neither
// gives an empty text.
std::string costOf(const Value& row) {
    if (Value price = row["deXianli"]) return LangConst("split_cost_xl", metColor(hasXianli(price)), price);
    if (Value price = row["deConsum"]) return LangConst("split_cost", metColor(hasMoney(price)), price);
    return "";
}

void showPiece(Node cell, const Value& item) {
    MyUtil::ItemInfo yield = yieldOf(item);
    showItemRecord(cell.get("item_icon"), item).setTouchable(false);           // a tap selects
    showItemName(cell.get("txt_name"), item["id"]);
    cell.get<UIRichText>("txt_huode")
        .setString(LangConst("deReceive", ItemConst::getItemRichName(yield.id, ItemConst::ownJob, true), yield.count));
}

}  // namespace

// showPanel() is the centre: opening the page, changing the tab, losing pieces and a finished
// split all lead to it. It refills the list, settles which piece is selected and passes that to
// updataRightUI(), which keeps it in splitItem_ for split() to send.
class Panel_bag_split : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_fenjie.csb");
        MyUtil::downAndLoadTexture(widget.get("img_fenjie_bg"), "imgbg/bg_fenjie.jpg", true);
        pieces_ = Com_listView(widget.get("list_fenjie"), List{}, {.repeatX = 2, .repeatY = 4}, showPiece);
        pieces_.addSelectListener([this](Node, const Value& item) { updataRightUI(item); });
        widget.get("btn_fenjie").onClick([this] { split(); });
        on(EVENT_ATTRIBUTE_CHANGE, [this] { refreshLeftCount(); });
        onWhileShown(EVENT_BAG_CHANGE, [this] { dropGonePieces(); });
        // Comes after the list is built, because the callback of the tabs fills pieces_ through
        // showPanel().
        rePosSystems();
        return widget;
    }

    void onOpen(const Value&) override { showPanel(curPage_); }

private:
    // Hidden buttons are handed to Com_tab as well, so that a tab's position stays equal to its
    // item class. Positions count from 1: if img_equip is hidden and img_qiling shows, first
    // becomes 2. It stays 0 when no tab shows.
    void rePosSystems() {
        std::vector<Node> buttons;
        int first = 0;
        for (const ClassTab& tab : kTabs) {
            buttons.push_back(widget.get(tab.node).setVisible(hasCome(tab)));
            if (first == 0 && buttons.back().visible()) first = static_cast<int>(buttons.size());
        }
        Layout::arrange(widget.get("lay_tab_0ji"));
        tabs_ = Com_tab(buttons, [this](int itemClass) { showPanel(itemClass); }, {.defaultIndex = first});
    }

    // Selects the piece with the realId of chosen if it is still listed, otherwise the first one,
    // or position 0 in an empty list. The argument may be splitItem_ itself, which updataRightUI()
    // overwrites, so chosen must not be read after that call.
    void showPanel(int itemClass, const Value& chosen = {}) {
        curPage_ = itemClass;
        Value items = getEquipsInfo(itemClass);
        int selected = items.empty() ? 0 : 1;
        for (int position = 1; const Value& item : items.items()) {
            if (chosen && item["realId"] == chosen["realId"]) selected = position;
            ++position;
        }
        pieces_.setData(items).jumpToTop().markSelected(selected).jumpToIndex(selected);
        updataRightUI(items[selected]);
        widget.get("txt_rongyu_tips").setVisible(itemClass == ItemConst::rongyuType);
        refreshLeftCount();
    }

    void dropGonePieces() {
        // Bag changes that take none of the listed pieces stop here, which keeps the scroll
        // position. New pieces therefore appear at the next showPanel().
        if (!anyHasLeftBag(pieces_.getData())) return;
        if (hasLeftBag(splitItem_)) LayerManager::cameUnderTheFinger();            // the next piece
        showPanel(curPage_, splitItem_);
    }

    // An empty record is stored too: it hides the right side and makes split() refuse.
    void updataRightUI(const Value& item) {
        splitItem_ = item;
        for (const char* name : {"img_item", "img_rectem", "txt_cost"}) widget.get(name).setVisible(bool(item));
        if (!item) return;
        showItemRecord(widget.get("img_item"), item);
        MyUtil::setItemInfo(widget.get("img_rectem"), yieldOf(item));
        // The cost is given as a function, not as finished text, so that its colour can follow
        // what the player holds.
        followWords(widget.get("txt_cost"), [row = getItemInfo(item["id"])] { return costOf(row); });
    }

    void refreshLeftCount() {
        // No value means that the class has no limit to show and the line is hidden; 0 is a real
        // count and is shown in the colour of an unmet need.
        std::optional<double> left = splitsLeft(curPage_);
        Node line = widget.get("txt_left_count").setVisible(left.has_value());
        if (left) line.get<Text>("text").set(formatText("%d次", {*left})).setColor(metTint(*left > 0));
    }

    void split() {
        constexpr int kBurst = 470032;
        if (!splitItem_) return net().showErrTxt(LangConst("no_item"));
        // The piece is captured by value as it was sent, since a tap can change splitItem_ before
        // the answer comes.
        net().sendDecomposeEquip(splitItem_, ItemConst::packgeIndex, whileOpen([this, sent = splitItem_](const Value&, int result) {
            if (result != 0) return;
            MyUtil::showBinEffect(kBurst, widget, {.offset = {310, 85}, .loop = 1});
            // If the bag change came first, dropGonePieces() may already have moved on to another
            // piece; that one also differs from the sent piece and stays selected. Otherwise the
            // empty argument selects the first of the list.
            const bool choseAnother = splitItem_ && splitItem_["realId"] != sent["realId"];        // while the answer was on its way
            showPanel(curPage_, choseAnother ? splitItem_ : Value());
            LayerManager::cameUnderTheFinger();    // the next piece
        }));
    }

    int curPage_ = ItemConst::equipType;
    Value splitItem_;                              // the record of the chosen piece
    Com_listView pieces_;
    Com_tab tabs_;
};
PAGE(Panel_bag_split);

// The node names repeat those of kTabs, so a renamed tab has to be changed in both places.
RED_DOTS({"splitEquip", "Panel_bag_split", "img_equip"},
         {"splitqiling", "Panel_bag_split", "img_qiling"},
         {"splitTumo", "Panel_bag_split", "img_tumo"},
         {"splitFeisheng", "Panel_bag_split", "img_feisheng"},
         {"splitYuanshen", "Panel_bag_split", "img_yuanshen"},
         {"splitZhuanSheng", "Panel_bag_split", "img_zhuansheng"},
         {"splitRongyu", "Panel_bag_split", "img_rongyu"});
