// Achievements by category, and the medal that their points raise. {tab = 2} opens at the medal.
#include <algorithm>
#include <set>

#include "app/manager/EffectManager.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/welfare.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/widgets/Com_TableView.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;

// Data takes one path: query() asks the server, fill() rebuilds entries_ and the categories,
// choose() selects a category, and its listener calls showCategory(), which fills the table. A
// claim changes one entry in place and moves on to the next reward without asking again. The medal
// page draws from level_ and points_, which the same answers keep up to date.
class Panel_chengjiu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_chengjiu.csb");
        // Set before showPoints, which looks up the cost by level_.
        level_ = net().achieveLevel;
        showPoints(net().achievePoint);
        categories_ = Com_listView(widget.get("list_btn"), List{}, [this](Node cell, const Value& category) {
            cell.get<Text>("title").set(LangConst["ChengJiuTitle"][category]);
            // The dot is worked out from entries_ while the cell is drawn, so a changed status
            // shows only after a refresh.
            RedNodeManager::showRed(cell, bool(firstToClaim(category.i())), {-8, -8});
        });
        categories_.addSelectListener([this](Node, const Value& category) { showCategory(category.i()); });
        table_ = Com_TableView(widget.get("list_chengjiu"), List{}, {}, [this](Node cell, const Value& entry) { showEntry(cell, entry); });
        widget.get("btn_duihuan").onClick([this] { raiseMedal(); });
        widget.get("btn_kuaisugoumai").onClick([] { offerToBuy("I2208001"); });
        MyUtil::bindHelp(widget.get("btn_wenhao"), "chengjiu");
        on(EVENT_ACHIEVE_CHANGE, [this] {
            showPoints(net().achievePoint);
            const int waited = std::exchange(waiting_, net().achievementCount);
            // A count that rises from 2 to 3 asks the server again; one that falls from 3 to 2
            // after a claim does not.
            if (waiting_ > waited) query();        // one was reached just now
        });
        return widget;
    }

    void onOpen(const Value& args) override {
        tabs_ = Com_tab({widget.get("tab_1"), widget.get("tab_2")}, [this](int tab) { showTab(tab); },
                        {.defaultIndex = args["tab"].i() == Medal ? Medal : Achievements});
        // Taken before any change is compared, so rewards that were already waiting do not count
        // as new.
        waiting_ = net().achievementCount;
        query();
    }

private:
    enum Tab { Achievements = 1, Medal };

    void query() {
        net().sendPacketCallBack(C_1282_NULL, {}, whileOpen([this](const Value& body, int result) {
            if (result == 0) fill(body);
        }));
    }

    void showTab(int tab) {
        widget.get("lay_chengjiu").setVisible(tab == Achievements);
        widget.get("lay_xunzhang").setVisible(tab == Medal);
        if (tab == Medal) showMedal();
    }

    void showPoints(int points) {
        widget.get<Text>("txt_jifen").set(LangConst("chengjiu_3", points));
        Value cost = medalOf(level_)["maxCount"];
        MyUtil::checkTextColor(widget.get<Text>("txt_cost_value").set(cost), net().achievePoint >= cost.i());
        // Kept for showMedal, which draws the points again without an answer at hand.
        points_ = points;
    }

    // Achievements -----------------------------------------------------------------------------------------------

    void fill(const Value& state) {
        level_ = state["lv"].i();
        showPoints(state["achievementPoint"].i());
        entries_ = List{};
        std::set<int> categories;
        for (const Value& one : state["list"].items()) {
            Value row = GameConfigManager::getChengJiuCfgById(one["strValue"].str());
            // Achievements without a config row and hidden ones are left out, so they do not
            // create a category either.
            if (!row || row["isHide"].i() != 0) continue;
            // Rows count types from 0 and the page from 1, which leaves 0 free to mean that no
            // category is chosen.
            int category = row["type"].i() + 1;
            // The sum must match the Active_ values: 0 + 0 is unfinished, 1 + 0 can be claimed, 1
            // + 1 has been claimed.
            int status = one["intValue"].i() + one["intValue3"].i();       // complete, and claimed
            entries_.push({{"row", row}, {"category", category}, {"status", status}, {"count", one["intValue2"].i()}});
            categories.insert(category);
        }
        // The sorted order also decides which reward firstToClaim finds first.
        entries_.sort([](const Value& a, const Value& b) { return a["row"]["index"].num() < b["row"]["index"].num(); });
        List numbers;
        // The set has removed duplicates and sorted the numbers.
        for (int category : categories) numbers.push(category);
        categories_.setData(numbers);
        // A category already chosen survives new data; otherwise the first with a waiting reward
        // opens, or else simply the first.
        if (category_ > 0) choose(category_);
        else if (Value waiting = firstToClaim()) choose(waiting["category"]);
        else if (!numbers.empty()) choose(numbers[1]);
    }

    void choose(const Value& category) {
        Value numbers = categories_.getData();
        // Places count from 1 and the loop ends at the first empty one. A category that is not
        // listed leaves the selection as it was.
        for (int place = 1; numbers[place]; ++place)
            if (numbers[place] == category) categories_.setSelected(place);
    }

    void showCategory(int category) {
        category_ = category;
        List shown;
        // Claimable entries come first, then unfinished ones, then claimed ones, each group in the
        // order of the rows.
        for (int status : {Active_CanGet, Active_NotGet, Active_HasGet})
            for (const Value& entry : entries_.items())
                if (entry["category"] == category && entry["status"] == status) shown.push(entry);
        table_.setData(shown);
    }

    void showEntry(Node cell, const Value& entry) {
        Value row = entry["row"];
        Value amounts = util::splitList(row["rewardPars"]);
        bool complete = entry["status"] != Active_NotGet;
        cell.get<Text>("txt_money").set(amounts[1]);
        cell.get<Text>("txt_cjnum").set(amounts[2]);
        cell.get<Text>("txt_chengjiuneirong").set(row["desc"]);
        // A complete entry shows its full count, such as (10/10), whatever count the server sent.
        Value count = complete ? row["maxCount"] : entry["count"];
        Text progress = cell.get<Text>("txt_chengjiujindu").set(formatText("(%s/%s)", {count, row["maxCount"]}));
        MyUtil::checkTextColor(progress, complete);
        MyUtil::loadTextureToVirutalSize(cell.get("img_icon"), formatText("cj_%s.png", {row["icon"]}), true);
        ClaimRow(cell).show(
            {.status = entry["status"], .claim = [this, entry] { claim(entry); }, .unreachedTitle = "未达成", .glow = ClaimRow::kGlow});
    }

    void claim(const Value& claimed) {
        const std::string id = claimed["row"]["id"].str();
        auto drawAnswer = [this, id] {
            for (const Value& entry : entries_.items()) {      // they may have come anew meanwhile
                if (entry["row"]["id"].str() != id) continue;
                entry.set("status", Active_HasGet);
                // Must follow the new status, because the cells ask firstToClaim again for their
                // red dots.
                categories_.refresh();
                // The player may have turned to another category before the answer came; that page
                // is then left alone.
                if (entry["category"] == category_) showNextToClaim(entry);
            }
        };
        ask(C_1283_IdMsg, {{"strValue", id}}, {.store = [] { net().subAchievementCount(); }, .draw = drawAnswer});
    }

    void showNextToClaim(const Value& claimed) {
        // More in this category: rebuilding the table brings the next reward to the top. Failing
        // that, the page moves to another category with one.
        if (firstToClaim(category_)) return showCategory(category_);
        if (Value waiting = firstToClaim()) return choose(waiting["category"]);
        Value shown = table_.getData();            // it was the last one, and stays where it is
        // Places count from 1 but cells from 0, so place 3 redraws cell 2.
        for (int place = 1; shown[place]; ++place)
            if (shown[place] == claimed) table_.updateCellAtIndex(place - 1);
    }

    Value firstToClaim(std::optional<int> category = {}) const {
        for (const Value& entry : entries_.items())
            if (entry["status"] == Active_CanGet && (!category || entry["category"] == *category)) return entry;
        return {};
    }

    // The medal --------------------------------------------------------------------------------------------------

    void showMedal() {
        Value medal = medalOf(level_);
        // Empty at the highest level, which hides the cost and the buttons and shows the mark for
        // the maximum.
        Value next = medalOf(level_ + 1);
        widget.get("img_maxlv").setVisible(!next);
        for (const char* part : {"lay_next", "btn_kuaisugoumai", "btn_duihuan", "txt_cost", "txt_cost_value"})
            widget.get(part).setVisible(bool(next));
        showAttributes(medal, "now");
        showAttributes(next, "next");
        showPoints(points_);
        lightStars(widget.get("lay_star"), medal["star"].i());
        MyUtil::loadTextureToVirutalSize(widget.get("img_cjtitle"), medal["title"], true);

        // The effect is rebuilt only when its picture changes, so returning to the tab does not
        // restart it.
        if (!medal || medal["imgResBig"] == effect_) return;
        Node place = widget.get("img_xunzhang");
        MyUtil::removeBinEffectFrom(place);
        MyUtil::showBinEffect(medal["imgResBig"], place);
        // The exchange yields the previous effect. It is empty the first time, so opening the page
        // does not celebrate, while a later change does.
        if (std::exchange(effect_, medal["imgResBig"])) EffectManager::showEffect("chengjiu");
    }

    void showAttributes(const Value& medal, const char* side) {
        for (std::string number : {"0", "1", "2"}) {
            std::string value = medal["magicPar" + number].str();
            // A range stored as "3,5" is shown as "3-5". Without a medal both label and value
            // become empty, which clears the old text.
            std::ranges::replace(value, ',', '-');
            std::string label = medal ? GameConfigManager::getMagicNameById(medal["magicId" + number]).str() + ":" : "";
            widget.get<Text>(formatText("txt_attr_%s_%s", {side, number})).set(label);
            widget.get<Text>(formatText("txt_%s_value_%s", {side, number})).set(value);
        }
    }

    void raiseMedal() {
        auto storeAnswer = [this](const Value& answer) {
            // Set before the points, so a redraw that they set off already uses the cost of the
            // new level.
            level_ = answer["intValue"].i();
            net().setAchievePoint(answer["intValue2"].i());
            net().setAchieveLevel(level_);
        };
        ask(C_1285_NULL, {}, {.store = storeAnswer, .draw = [this] { showMedal(); }});
    }

    // The rows are keyed by text. A level without a row gives an empty value, which callers take
    // as no medal.
    static Value medalOf(int level) { return GameConfigManager::getChengJiuXunZhangCfg(std::to_string(level)); }

    Com_tab tabs_;
    Com_listView categories_;                      // of their numbers, from 1
    Com_TableView table_;
    List entries_;                                 // {row, category, status, count}, in the order of the rows
    int category_ = 0, level_ = 0, points_ = 0;
    int waiting_ = 0;                              // rewards, when it last asked
    Value effect_;                                 // of the medal that shows
};
PANEL(Panel_chengjiu);

RED_DOTS({"CJ_1", "Panel_chengjiu", "tab_1"},
         {"CJ_2", "Panel_chengjiu", "tab_2"});
