// One page of the warehouse beside the bag. The client keeps nothing of the warehouse: each page is asked for.
#include "app/const/GlobalDef.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/items.h"
#include "app/panels/bag/store_pages.h"
#include "app/ui/items/swipe.h"
#include "app/ui/items/tap_mode.h"
#include "app/ui/window.h"
#include "engine/textures.h"

// Shows one warehouse page next to the bag and moves items between them, singly or many at once.
// page_ is the page the player chose; store_data_ is what the last accepted answer brought, so the
// two differ while a request is under way. showPage sets the first and sends the request, and
// refreshStoreList fills the second and redraws. Taking items out goes by store_data_, putting
// them in by page_. An item change redraws the bag and asks for the page again.
class Panel_bag_store : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_cangku.csb");
        mode_ = TapMode(widget.get("lay_mode"), {.setting = "BagStoreState", .doubleTapAlways = true});
        store_ = Com_listView(widget.get("list_cangku"), StorePage::slots(), {.itemModel = Com_item::create().setSide(kCell)},
                              [this](Com_item cell, const Value&, int index) { showStored(cell, index - 1); });
        bag_ = Com_listView(widget.get("list_bag"), {}, {.itemModel = Com_item::create().setSide(kCell), .scrollbar = WINDOWS_APP},
                            [this](Com_item cell, const Value&, int index) { showCarried(cell, index - 1); });
        initListGrade();
        widget.get("btn_get").onClick([this] { sendGetAll(); });
        widget.get("btn_save").onClick([this] { sendPutAll(); });
        bindSort("btn_storege", [this] { return Record{{"intValue", page_.container()}, {"intValue2", page_.getStoreIndex()}}; });
        bindSort("btn_bag", [] { return Record{{"intValue", ItemConst::packgeIndex}}; });
        // Moving items changes nothing here by itself; this event brings the result to both grids.
        on(EVENT_ITEM_CHANGE, [this] {
            showBag();
            requestPage();
        });
        // Comes after the lists are made, since showPage marks entries in pages_ and titles_ and
        // fills bag_.
        showPage({1});
        updateChangePage(false);
        return widget;
    }

    // Slots that were bought meanwhile are no change of items.
    void onOpen(const Value&) override {
        // The page is kept between openings, so only a changed number of slots calls for a new bag
        // grid.
        if (bag_.getItemNums() != bagSize()) showBag();
    }

private:
    static constexpr float kCell = 64;

    static int bagSize() { return GameConfigManager::getGlobalPars("bagMax").i() + net().mBagExpand; }

    // Pages ------------------------------------------------------------------------------------------------------

    void initListGrade() {
        // A page that isn't granted is grey but still takes taps; turnTo then decides whether it
        // can be shown or only a message appears.
        auto bindEntry = [this](Node entry, StorePage page) { entry.setGray(!page.isGranted()).onClick([this, page] { turnTo(page); }); };
        pages_ = Com_listView(widget.get("lay_page_btn"), StorePage::kCount, [bindEntry](Node button, const Value&, int number) {
            button.get<Text>("text").set(std::to_string(number));
            bindEntry(button, {number});
        });
        auto goesOff = [this](const char* arrow) {
            return [button = widget.get(arrow)](bool atEnd) { MyUtil::setButtonEnable(button, !atEnd); };
        };
        // Each arrow is switched off while the strip of page buttons stands at the end it leads
        // to.
        pages_.addScrollEndListener(goesOff("btn_xia"), false, goesOff("btn_shang"));
        titles_ = Com_listView(widget.get("list_grade"), StorePage::kCount, [bindEntry](Node row, const Value&, int number) {
            row.get<Text>("text").set(StorePage{number}.title());
            bindEntry(row, {number});
        });
        titles_.fields().set("overlay", true);
        widget.get("panel_heika").fields().set("overlay", true);
        // The list of titles works as a drop-down: this button toggles it, and showPage closes it
        // again.
        widget.get("btn_grade").onClick([this] { titles_.setVisible(!titles_.visible()); });
        widget.get("btn_shang").onClick([this] { updateChangePage(false); });
        widget.get("btn_xia").onClick([this] { updateChangePage(true); });
        widget.get("btn_gradeup").onClick([this] { step(-1); });
        widget.get("btn_gradedown").onClick([this] { step(1); });
        onPageSwipe(store_, [this](int by) {
            // Swiping wraps around. Adding kCount keeps the remainder from going negative: with 10
            // pages, one back from page 1 gives (0 - 1 + 10) % 10 + 1 = 10, and one on from page
            // 10 gives 1.
            const StorePage next{(page_.number - 1 + by + StorePage::kCount) % StorePage::kCount + 1};
            // The strip follows only if the page did turn: to its far end for the black card's
            // pages, to its start for the others.
            if (turnTo(next)) updateChangePage(next.isBlackCard());
        });
    }

    void step(int by) {
        int number = page_.number + by;
        // Unlike a swipe, these buttons stop at the first and last page.
        if (number >= 1 && number <= StorePage::kCount) showPage({number});
    }

    // The result tells the swipe whether to move the strip; on a refusal the page's title serves
    // as the message.
    bool turnTo(StorePage page) {
        if (page.canBeShown()) showPage(page);
        else net().showErrTxt(page.title());
        return page.canBeShown();
    }

    void showPage(StorePage page) {
        // Set first, because the request and the bag's cells both read it.
        page_ = page;
        requestPage();
        for (int number = 1; const Node& button : pages_.getItems()) markPageButton(button.as<Image>(), number++ == page.number);
        titles_.markSelected(page.number).setVisible(false);
        widget.get<Button>("btn_grade").setTitle(formatText("第%d页", {page.number}));
        showBag();                                 // its items go to this page now
    }

    static void markPageButton(const Image& button, bool current) {
        const char* art = current ? "btntongyong2_01.png" : "btntongyongbtn.png";
        const char* standIn = current ? "tab.selected" : "tab";
        button.load(Textures::exists(art) ? art : standIn);
    }

    void updateChangePage(bool end) const { pages_.jumpToPercent(end ? 1 : 0); }

    void requestPage() {
        Record body{{"intValue", page_.container()}, {"intValue2", page_.getStoreIndex()}, {"intValue3", StorePage::slots()}};
        // The page number is copied when asking. If the player has gone from page 2 to 3 before
        // the answer for 2 arrives, that answer is dropped; a failed one leaves the grid as it
        // was.
        net().sendPacketCallBack(C_344_Int3StrMsg, body, whileOpen([this, asked = page_.number](const Value& answer, int result) {
            if (result == 0 && asked == page_.number) refreshStoreList(answer);
        }));
    }

    // The two grids ----------------------------------------------------------------------------------------------

    void refreshStoreList(const Value& answer) {
        // Starts from an empty record, so that nothing of the former page stays in positions the
        // answer doesn't mention.
        store_data_ = {.page = page_};
        for (const Value& item : answer["addList"].items()) {
            // The server counts positions through the pages. With 30 slots a page and store index
            // 2, number 65 becomes 65 - 60 = 5; what falls outside the page is left out.
            int position = item["currentIndexY"].i() - page_.getStoreIndex() * StorePage::slots();
            if (position >= 0 && position < StorePage::slots()) store_data_.items.set(position, item);
        }
        Key words = page_.isBlackCard() ? Key("storege_heika_num") : Key("storege_storege_num");
        widget.get<Text>("txt_cangkunum").set(LangConst(words, answer["type"].i(), page_.storeSize()));
        // lacksCard reads store_data_, so this must follow its replacement above.
        widget.get("panel_heika").setVisible(lacksCard() && store_data_.page.canBeShown());
        store_.refresh();
    }

    bool lacksCard() const { return store_data_.page.isBlackCard() && !store_data_.page.isGranted(); }

    void showBag() const {
        // The data is just a number of cells; showCarried fetches each item from net() when its
        // cell is drawn.
        bag_.setData(bagSize());
        widget.get<Text>("txt_bagnum").set(LangConst("storege_bag_num", net().getBagCount(), bagSize()));
    }

    void showStored(const Com_item& cell, int position) const {
        Value item = store_data_.items[position];
        // Uses the page the items came from, not page_: during a request the old items are still
        // on view and must be taken from their own page.
        showItem(cell, item, "取出", "getFromDepot", store_data_.page);
        // Only empty cells are locked, so an item lying in a page without its card isn't shown as
        // locked.
        cell.setClock(!item && lacksCard());
    }

    // Items put away go to the chosen page, which is why showPage redraws the bag.
    void showCarried(const Com_item& cell, int slot) const { showItem(cell, net().getItemInfo({}, slot), "放入", "putToDepot", page_); }

    void showItem(const Com_item& cell, const Value& item, const char* title, const char* action, StorePage page) const {
        Record params{{"data", item}, {"currentPage", page.getStoreIndex()}, {"type", page.storeType()}};
        mode_.show(cell, {.itemInfo = item, .minCount = 1}, {{"name", title}, {"actType", action}, {"params", params}});
        cell.setIsBetter(item && net().isBatterthanWear(item, true));
    }

    // Many at once -----------------------------------------------------------------------------------------------

    void sendGetAll() const {
        // Free bag slots limit the number taken: with 2 free, the first two items of the answer
        // are sent. With none free the list stays empty and nothing is sent.
        int room = bagSize() - net().getBagCount();
        List items;
        for (const auto& [position, item] : store_data_.items.fields())
            if (room-- > 0) items.push(item);
        if (!items.empty()) net().sendGetItemsFromStorege(items, store_data_.page.getStoreIndex(), store_data_.page.storeType());
    }

    void sendPutAll() const {
        if (store_data_.page.number != page_.number) return;   // how much room the new page has is not known yet
        int room = StorePage::slots() - static_cast<int>(store_data_.items.size());
        List items;
        for (int slot = 0; slot < bagSize(); ++slot) {
            Value item = net().getItemInfo({}, slot);
            // The count of room stands last in the condition, so that empty slots and items that
            // can't be stored don't use it up.
            if (item && GameConfigManager::getItemInfo(item["id"])["isPut"] == 1 && room-- > 0) items.push(item);
        }
        if (!items.empty()) net().sendAddItemsToStorege(items, page_.getStoreIndex(), page_.storeType());
    }

    // The request is built by a function at the tap, because the page may have changed since the
    // button was bound.
    void bindSort(const char* node, std::function<Record()> what) const {
        Button button = widget.get<Button>(node);
        button.setTitle(LangConst("finishing_cangku_1")).onClick([button, what] {
            net().sendPbMsg(C_318_Int2IdMsg, what());
            MyUtil::pauseButton(button, 10, LangConst("finishing_cangku_2"));
        });
    }

    StorePage page_;
    struct {                                       // what the grid shows: the former page, until the answer is here
        StorePage page;
        Record items = {};                         // by position on the page, in the order of the answer
    } store_data_;
    TapMode mode_;
    Com_listView store_, bag_, pages_, titles_;
};
PAGE(Panel_bag_store);
