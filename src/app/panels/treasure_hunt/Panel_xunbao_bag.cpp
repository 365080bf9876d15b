// The warehouse in which the hunt's prizes land. The client keeps no copy of it: each page is asked for.
#include <algorithm>

#include "app/UserConfig.h"
#include "app/editions.h"
#include "app/manager/TipsManager.h"
#include "app/panels/treasure_hunt/hunt.h"
#include "app/ui/items/swipe.h"

// kPageSize is both the number of cells that init builds and the size that goToPage asks for. The
// two have to agree, since a cell shows the item at its own index. 50 pages of 40 make a capacity
// of 2000.
constexpr int kPages = 50, kPageSize = 40;
constexpr int kStore = ItemConst::xunBaoStoreIndex, kEverything = -1;
constexpr char kGradeSetting[] = "XunBaoRecycle";

// Only the page on view is held, in items_. Opening, paging and the bulk buttons all end in
// goToPage, whose answer replaces items_ and redraws the cells. Taking out a single item is the
// exception: it blanks that entry on the spot and doesn't ask for the page again.
class Panel_xunbao_bag : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xunbao_cangku.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_xunbao02.jpg", true);
        // The cells are built before the first answer comes. They read items_ whenever they are
        // drawn, so after a change to it a refresh is enough.
        cells_ = Com_listView(widget.get("list_cangku"), kPageSize, {.itemModel = Com_item::create()},
                              [this](Com_item cell, const Value&, int index) { showItem(cell, items_[index]); });
        widget.get("btn_cz").setVisible(!game::isForbiddenRecharge()).onClick([this] { goRecharge(); });
        Hunt::showPurse(widget);
        bindPaging();
        bindGrades();
        bindBulkButtons();
        return widget;
    }

    void onOpen(const Value&) override { goToPage(page_); }

private:
    void showItem(Com_item cell, const Value& item) {
        // The reset comes before the test, so that a cell whose place is now empty loses the item
        // it showed before.
        cell.reset();
        if (!item) return;
        cell.set({.itemInfo = item, .showEffect = true, .clickCall = [this, item] { offerToTakeOut(item); }});
        cell.setIsBetter(net().isBatterthanWear(item["id"], true));
    }

    void offerToTakeOut(const Value& item) {
        // The item is sought again by its realId, because the page may have been turned between
        // the offer and the answer. If it isn't on the page any more, nothing is blanked.
        auto taken = whileOpen([this](const Value& realId) {
            // The list counts from 1. The entry becomes false instead of being removed, so the
            // items after it keep their cells.
            for (size_t index = 1; index <= items_.size(); ++index)
                if (items_[index]["realId"] == realId) items_.set(index, false);
            cells_.refresh();
        });
        const Record params{{"itemId", item["realId"]}, {"posX", kStore}, {"posY", item["currentIndexY"]}, {"callbackFun", taken}};
        TipsManager::show(item["id"], item, List{Record{{"name", "取出"}, {"actType", "takeOut"}, {"params", params}}});
    }

    void goRecharge() const {
        // Openers count the tabs without the event's hunt, so the warehouse is 2 here, although
        // the window holds it as tab 3.
        constexpr int kThisTab = 2;
        LayerManager::open("Panel_hd_sclb_base", {{"type", Const::recharge_cz}, {"pre", Record{{"name", Hunt::kWindow}, {"tab", kThisTab}}}});
        close();
    }

    // Pages, from 0 --------------------------------------------------------------------------------------------------------

    void bindPaging() {
        std::vector<DropDown::Choice> pages;
        for (int page = 0; page < kPages; ++page) pages.push_back({page, std::to_string(page + 1)});
        auto pick = [this](const Value& page) { goToPage(page.i()); };
        picker_ = dropDown(widget.get("img_page"), {.choices = pages, .picked = pick, .list = "list_grade"});
        widget.get("btn_gradeup").onClick([this] { goToPage(page_ - 1); });
        widget.get("btn_gradedown").onClick([this] { goToPage(page_ + 1); });
        onPageSwipe(cells_, [this](int step) { goToPage(page_ + step); });
    }

    void goToPage(int page) {
        // Wraps at both ends: -1 gives (-1 + 50) % 50 = 49, and 50 gives 0. The buttons can
        // therefore pass page_ - 1 and page_ + 1 unchecked.
        page_ = (page + kPages) % kPages;
        picker_.choose(page_).showText(formatText("%d/%d", {page_ + 1, kPages}));
        const Record query{{"intValue", kStore}, {"intValue2", page_}, {"intValue3", kPageSize}};
        // The page number is captured when the request leaves. If the player turns pages quickly,
        // the answer for a page already left is dropped instead of being drawn under the wrong
        // number.
        net().sendPacketCallBack(C_344_Int3StrMsg, query, whileOpen([this, asked = page_](const Value& body, int result) {
            if (result != 0 || asked != page_) return;
            // "type" carries the count that is shown against the capacity: 120 reads "120/2000".
            widget.get<Text>("txt_0").set(formatText("%d/%d", {body["type"].i(), kPages * kPageSize}));
            items_ = body["addList"];
            cells_.refresh();
            Hunt::showPurse(widget);
        }));
    }

    // All at once ----------------------------------------------------------------------------------------------------------

    void bindGrades() {
        constexpr int kPurple = 3;                 // its place among the colours
        std::vector<DropDown::Choice> grades = DropDown::numbered(LangConst["xunbao_recycle_grade"]);
        // The first grade takes the colour at 3, the second the one at 4 and so on, so the colour
        // table has to reach as far as the grades do.
        for (int quality = kPurple; DropDown::Choice& grade : grades) grade.color = Const::color_quality_4b[quality++];
        auto save = [](const Value& grade) {
            UserConfig::setConf(kGradeSetting, grade);
            UserConfig::save();
        };
        // A setting outside the choices is moved to the nearest one: 0 becomes 1, and 9 among five
        // grades becomes 5.
        int saved = std::clamp(UserConfig::getConf(kGradeSetting).i(), 1, static_cast<int>(grades.size()));
        grade_ = dropDown(widget.get("img_recycle_bg"), {.choices = grades, .chosen = saved, .picked = save, .list = "list_recycle_grade"});
    }

    void bindBulkButtons() {
        widget.get("btn_bag").onClick([this] { ask(C_318_Int2IdMsg, {{"intValue", kStore}}, thenFirstPage()); });
        widget.get("btn_bag_0").onClick([this] { ask(C_1702_NULL, {}, thenFirstPage()); });
        widget.get("btn_yijian").onClick([this] {
            ask(C_345_Int2StrMsg, {{"intValue", kStore}, {"intValue2", kEverything}}, thenFirstPage([](const Value& used) {
                if (used) LayerManager::open("Panel_yijianshiyong", {{"list", used["list"]}});
            }));
        });
        widget.get("btn_recycle").onClick([this] { recycle(); });
    }

    void recycle() {
        constexpr int kTiersAGrade = 5, kTiersBelow = 15;
        AskSteps steps = thenFirstPage([](const Value& gain) { LayerManager::open("Panel_recycle_money", {{"text", gain["index"]}}); });
        // A refusal asks for the current page again, whereas success goes to the first page.
        steps.refused = [this] { goToPage(page_); };
        // Grade 1 sends 5 * 1 + 15 = 20, grade 2 sends 25, and each further grade 5 more.
        const int tier = kTiersAGrade * grade_.chosen().i() + kTiersBelow;
        ask(C_347_Int3IdMsg, {{"intValue", kStore}, {"intValue2", kEverything}, {"intValue3", tier}}, steps);
    }

    // The answers are kept from their handlers, which take them for the bag's.
    AskSteps thenFirstPage(AskStep tell = [] {}) {
        // A bulk action can touch pages that aren't held here, so items_ isn't patched but asked
        // for anew from page 0.
        return {.store = std::move(tell), .draw = [this] { goToPage(0); }};
    }

    int page_ = 0;
    Value items_;                                  // of that page; false for one that was taken out
    Com_listView cells_;
    DropDown picker_, grade_;
};
PAGE(Panel_xunbao_bag);
