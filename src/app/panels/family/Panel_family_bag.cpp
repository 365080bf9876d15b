// The guild's storehouse: members give equipment for points and take it out for points. {real_id} shows that piece.
#include <algorithm>
#include <utility>

#include "app/UserConfig.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/items.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"
#include "app/ui/items/swipe.h"
#include "app/ui/items/tap_mode.h"

using namespace GameConfigManager;

namespace {

// Fills two grids: the bag's pieces that may be given away, and one page of the storehouse at a
// time. askPage sends for a page, and showPage takes the answer into stored_ and redraws, while
// showBag works from the player's own bag. A finished deed is written into the log at once by
// noteDeed, which then has the page fetched again. stored_ is empty until a page has come, which
// also keeps the destroy levels locked. onOpen clears the old page and log before it sends its
// requests.
constexpr int kLowestLevel = 21, kHighestFilter = 37, kHighestDestroyed = 35;
// Indexed by kind, 0 or 1; showPage puts these in place of a setting of 0.
constexpr int kUsualDestroyed[]{21, 25};           // while the guild has set none
constexpr char kFilterSetting[] = "familyBagLv1", kTapSetting[] = "FamilyBagStoreState";
// The numbers matter: a log line carries the deed in intValue, TookOut as 0 and Donated as 1, and
// showLog reads the server's lines and the page's own in the same way.
enum Deed { TookOut, Donated };

int pageCells() { return getGlobalInt("familyStorePageNums").i(); }
// The inner limit of 1 protects this division, the outer one the remainder in the swipe handler. A
// maximum of 200 at 25 cells a page makes 8 pages.
int pageCount() { return std::max(1, getGameFamilyconst("familyBagMax").i() / std::max(1, pageCells())); }
int bagCapacity() { return getGlobalInt("bagMax").i() + net().mBagExpand; }

// An empty value fails first, so the content of an empty slot can be passed in. A piece must also
// be unbound, be equipment and be worth points.
bool canDonate(const Value& item) {
    return item && item["isBinded"].i() == 0 && ItemConst::isEquipment(item["id"]) && getItemInfo(item["id"])["jiFen"];
}

std::vector<DropDown::Choice> levelChoices(Key text, int highest) {
    constexpr int kLevelsOfBand = 5;
    constexpr uint32_t kBands[]{0xffffff, 0x379aff, 0xae00ff, 0xffcc00, 0xff6000, 0xff0000, 0xff42f8};
    std::vector<DropDown::Choice> choices;
    for (int level = kLowestLevel; level <= highest; ++level) {
        // Five levels share a colour: 21 to 25 give band 4, and 26 gives 25 / 5 = 5. Level 37
        // would give 7, past the end of the table, and is held at the last band, 6.
        int band = std::min((level - 1) / kLevelsOfBand, static_cast<int>(std::size(kBands)) - 1);
        choices.push_back({level, LangConst(text, level), Color::hex(kBands[band])});
    }
    return choices;
}

}  // namespace

class Panel_family_bag : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kTidyRest = 10;              // s
        widget = LayerManager::LoadWidget("UI_banghui_bag.csb");
        initGrids();
        initDropDowns();
        log_ = widget.get<ListView>("list_log");
        MyUtil::bindHelp(widget.get("btn_wenhao"), "familyBag");
        Button tidy = widget.get<Button>("btn_zhengli").setTitle(LangConst("finishing_bag_1"));
        tidy.onClick([this, tidy] {
            // Set before the request, because the result arrives as an ordinary item change and
            // this flag is what tells showBag to pack the grid.
            tidying_ = true;
            net().sendPbMsg(C_318_Int2IdMsg, {{"intValue", ItemConst::packgeIndex}});
            MyUtil::pauseButton(tidy, kTidyRest, LangConst("finishing_bag_2"));
        });

        // The flag is read and cleared in one step: the first change after tidying packs the grid,
        // and later ones leave the pieces in their cells.
        onWhileShown(EVENT_ITEM_CHANGE, [this] { showBag(std::exchange(tidying_, false)); });
        onWhileShown(S_921_FamilyStoreResp, ifGranted([this](const Value& page) { showPage(page); }));
        onWhileShown(S_922_NULL, ifGranted([this] { noteDeed(Donated); }));
        onWhileShown(S_923_NULL, ifGranted([this] { noteDeed(TookOut); }));
        // Once new destroy levels are accepted the page is fetched again, and showPage sets both
        // drop-downs from the answer.
        onWhileShown(S_925_NULL, ifGranted([this] { askPage(page_); }));
        onWhileShown(S_924_SundayWelfareResp, ifGranted([this](const Value& log) {
            lines_.clear();
            // Putting every line in front reverses the list: 1, 2, 3 becomes 3, 2, 1, which is the
            // order showLog relies on when it cuts off the tail.
            for (const Value& line : log["list"].items()) lines_.insert(lines_.begin(), line);
            showLog();
        }));
        return widget;
    }

    void onOpen(const Value& args) override {
        located_ = args["real_id"].str();
        Value saved = UserConfig::getConf(kFilterSetting);
        // A piece to be located overrides the saved level: the filter then starts at the lowest
        // one.
        filter_.choose(saved && located_.empty() ? saved.i() : kLowestLevel);
        page_ = 1;
        tidying_ = false;
        // Drops the page of the last visit, so the grid is drawn empty and the destroy levels stay
        // locked until showPage fills this again.
        stored_ = {};
        store_.refresh();
        lines_.clear();
        showLog();
        showBag(true);
        askPage(page_, located_);
        bool nearlyFull = RedNodeManager::checkFamilyBagRed();
        for (const DropDown& level : destroyed_) RedNodeManager::showRed(level, nearlyFull);
        net().sendPbMsg(C_924_NULL);
    }

private:
    // The two grids ----------------------------------------------------------------------------------------------

    void initGrids() {
        constexpr float kCell = 75;
        constexpr int kSingleTap = 1, kDoubleTap = 2;
        // Written before TapMode is built on the setting, so that a first visit starts with the
        // double tap.
        if (!UserConfig::getConf(kTapSetting)) UserConfig::setConf(kTapSetting, kDoubleTap);
        mode_ = TapMode(widget.get("lay_mode"), {.setting = kTapSetting, .doubleValue = kDoubleTap, .singleValue = kSingleTap});
        auto drawOffered = [this](Com_item cell, const Value&, int index) {
            // The list counts its cells from 1 and the vector from 0. stored_ is a Value and takes
            // the cell's index as it is.
            showItem(cell, offered_[static_cast<size_t>(index - 1)], "family_txt_7", "putToFamilyBag");
        };
        bag_ = Com_listView(widget.get("list_bag"), List{},
                            {.itemModel = Com_item::create().setSide(kCell), .delayRender = true, .fadeIn = false}, drawOffered);
        auto drawStored = [this](Com_item cell, const Value&, int index) {
            Value item = stored_[index];
            showItem(cell, item, "family_txt_8", "getFromFamilyBag");
            cell.setSelected(item && item["realId"] == located_);
        };
        store_ = Com_listView(widget.get("list_cangku"), pageCells(), {.itemModel = Com_item::create().setSide(kCell), .fadeIn = false},
                              drawStored);
        // The grid holds exactly one page and need not scroll, which leaves the swipe free to turn
        // pages.
        store_.setNoMove(true);
        // The pages form a ring. With 8 pages, going back from page 1 gives (0 - 1 + 8) % 8 + 1 =
        // 8. Without the added count the remainder would be negative.
        onPageSwipe(store_, [this](int by) { askPage((page_ - 1 + by + pageCount()) % pageCount() + 1); });
    }

    void showItem(const Com_item& cell, const Value& item, Key title, const char* action) const {
        const std::string points = item ? " " + getItemInfo(item["id"])["jiFen"].str() + "分" : "";
        // The action gets the page counted from 0, while page_ counts from 1. The number is fixed
        // when the cell is drawn, so page_ has to be right before a refresh.
        Record move{{"name", LangConst(title) + points}, {"actType", action}, {"params", Record{{"data", item}, {"currentPage", page_ - 1}}}};
        mode_.show(cell, {.itemInfo = item}, move).setIsBetter(item && net().isBatterthanWear(item, true));
    }

    // Unless the grid is packed anew, a piece keeps its cell and one that went leaves a hole.
    void showBag(bool packed) {
        if (packed) offered_.clear();
        // A grown bag adds empty cells at the end and leaves the others as they are.
        offered_.resize(static_cast<size_t>(bagCapacity()));
        // Pieces not yet shown go into the first hole. After a clear every cell is a hole, so
        // pieces from slots 0, 3 and 7 land in cells 0, 1 and 2.
        for (int slot = 0; slot < bagCapacity(); ++slot) {
            Value item = net().getItemInfo(ItemConst::packgeIndex, slot);
            auto isIt = [&](const Value& shown) { return shown["realId"] == item["realId"]; };
            if (!canDonate(item) || std::ranges::any_of(offered_, isIt)) continue;
            auto hole = std::ranges::find_if(offered_, &Value::isNothing);
            if (hole != offered_.end()) *hole = item;
        }
        // Every shown piece is looked up again by its real id, since it may have changed. One that
        // is gone or can no longer be given empties its cell.
        for (Value& item : offered_) {
            if (item) item = net().getItemByRealId(ItemConst::packgeIndex, item["realId"].str());
            if (!canDonate(item)) item = {};
        }
        bag_.setData(offered_.size());
    }

    void askPage(int page, const std::string& holding = "") {
        // Taken over at once, so that a refresh sent before the answer arrives already asks for
        // the new page.
        page_ = page;
        net().sendPbMsg(C_921_Int2StrMsg, {{"intValue", filter_.chosen()}, {"intValue2", page}, {"strValue", holding}});
    }

    void showPage(const Value& page) {
        const int settings[]{page["wySetting"].i(), page["sfSetting"].i()};
        for (int kind : {0, 1}) destroyed_[kind].choose(settings[kind] == 0 ? kUsualDestroyed[kind] : settings[kind]);
        // The answer decides the page, since a search for a certain piece may end on another page
        // than the one asked for.
        page_ = page["page"].i();
        stored_ = page["addList"];
        widget.get<Text>("txt_bagnum").set(LangConst("family_txt_4", page["score"].i()));
        widget.get<Text>("txt_cangkunum").set(LangConst("family_txt_12", page_, page["totalCount"].i(), getGameFamilyconst("familyBagMax")));
        store_.refresh();
    }

    // Levels -----------------------------------------------------------------------------------------------------

    void initDropDowns() {
        auto picked = [this](const Value& level) {
            remember(kFilterSetting, level);
            askPage(page_);
        };
        auto choices = levelChoices("family_txt_2", kHighestFilter);
        filter_ = dropDown(widget.get("panel_select"), {.choices = choices, .picked = picked, .list = "list_auto"});
        for (int kind : {0, 1}) destroyed_[kind] = destroyedLevels(kind);
    }

    DropDown destroyedLevels(int kind) {
        auto picked = [this, kind](const Value& level) {
            // Kind 0 is kept as familyBagLv2 and kind 1 as familyBagLv3; familyBagLv1 belongs to
            // the filter.
            remember("familyBagLv" + std::to_string(kind + 2), level);
            // The request carries both levels, so the one that was not touched is sent along as it
            // stands.
            net().sendPbMsg(C_925_Int2IdMsg, {{"intValue", destroyed_[0].chosen()}, {"intValue2", destroyed_[1].chosen()}});
        };
        // stored_ is tested first, so a tap before the page has come brings no message about the
        // player's post.
        auto allowed = [this] { return stored_ && mayDestroy(); };         // not before the guild's levels are known
        auto choices = levelChoices("family_txt_3", kHighestDestroyed);
        return dropDown(widget.get("panel_cuihui_" + std::to_string(kind + 1)),
                        {.choices = choices, .chosen = kUsualDestroyed[kind], .picked = picked, .allowed = allowed, .list = "list_auto"});
    }

    // A higher number is a lower post, so anything above Deputy is refused. The check also shows
    // the message, so it suits a tap but not drawing.
    static bool mayDestroy() {
        if (Guild::ownPost() > Guild::Deputy) MyUtil::showTxtTips(LangConst("family_txt_11"));
        return Guild::ownPost() <= Guild::Deputy;
    }

    static void remember(const std::string& setting, const Value& level) {
        UserConfig::setConf(setting, level);
        UserConfig::save();
    }

    // The log ----------------------------------------------------------------------------------------------------

    void noteDeed(Deed deed) {
        constexpr double kGatherAnswers = 0.2;     // s: several answers make one request
        // The answers bring no item with them, so the piece is the one net() has noted.
        const std::string& itemId = net().mFaimlyEquipId;
        Value points = getItemInfo(itemId)["jiFen"];
        if (deed == TookOut) located_.clear();
        MyUtil::showTxtTips(LangConst(deed == Donated ? Key("family_txt_9") : Key("family_txt_10"), ItemConst::getItemName(itemId), points));
        // Has the same fields as a line of the server's log, so that showLog can draw both.
        Record line{{"intValue", deed}, {"intValue2", points}, {"strValue", net().getPlayerValue(Const::net_name)}, {"strValue2", itemId}};
        lines_.insert(lines_.begin(), line);
        showLog();
        // The first answer starts the timer and the flag turns away the others until it fires:
        // answers at 0, 0.05 and 0.15 s lead to one request at 0.2 s.
        if (std::exchange(refreshing_, true)) return;
        widget.after(kGatherAnswers, [this] {
            refreshing_ = false;
            askPage(page_);
        });
    }

    void showLog() {
        // The newest lines stand first, so shortening drops the oldest. Taking the smaller size
        // keeps resize from adding empty lines.
        lines_.resize(std::min(lines_.size(), static_cast<size_t>(getGameFamilyconst("familyBagLogMax").i())));
        log_.clear();
        for (const Value& line : lines_) {
            Value itemId = line["strValue2"];
            Key text = line["intValue"] == Donated ? Key("family_txt_5") : Key("family_txt_6");
            Node row = log_.pushModel();
            row.get<UIRichText>("rich_txt")
                .setString(LangConst(text, MyUtil::shownName(line["strValue"]), MyUtil::getItemQualityColor(itemId),
                                     ItemConst::getItemName(itemId), line["intValue2"]));
            row.onClick([itemId] { TipsManager::showTips({{"itemId", itemId}, {"playerInfo", Record{}}}); });
            Layout::arrange(row);
        }
    }

    TapMode mode_;
    Com_listView bag_, store_;
    ListView log_;
    DropDown filter_, destroyed_[2];
    std::vector<Value> offered_, lines_;           // the cells of the bag grid; the log, newest first
    Value stored_;                                 // the items of the page; nothing until it has come
    // The real id of the piece to mark in the storehouse; empty when there is none, and cleared
    // once something has been taken out.
    std::string located_;
    int page_ = 1;
    bool tidying_ = false, refreshing_ = false;
};
PAGE(Panel_family_bag);

RED_DOTS({"familyBagWq", "Panel_family_bag", "panel_cuihui_1"},
         {"familyBagSf", "Panel_family_bag", "panel_cuihui_2"});
