// The server's seven rankings, ten places a page, and what the chosen player wears. Opened with {tab}.
#include <map>

#include "app/const/Const.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/membership.h"
#include "app/ui/players/worn_figure.h"
#include "app/ui/widgets/Com_pageViewLarge.h"
#include "app/ui/window.h"
#include "engine/rich_text.h"

using namespace GameConfigManager;

namespace {

// Shows seven rankings page by page and the figure of the chosen player. chooseBoard() clears the
// view and asks for page 1; showPage() stores each answer in pages_, joins the stored pages into
// one list and selects a row. A selected entry leads to askForPlayer(), whose answer is drawn by
// showFigure(). tab_ picks the Board, the texts and the stored pages alike, so it must match the
// entries in the view.
constexpr int kPerPage = 10;

// What fills the blanks of a ranking's text in "rank_desc"; nothing where the level has no row.
Value guildOf(const Value& entry) {
    std::string guild = entry["familyname"].str();
    // The name is escaped because it ends up in rich text, where markup in it would be read as
    // such.
    return guild.empty() ? List{"#FF0000", LangConst("common_empty")} : List{"#BE8F55", escapeMarkup(guild)};
}

// The names are given in the order of the blanks in the text. A missing row gives an empty Value,
// for which showEntry() writes the common_empty text.
Value fieldsOf(const Value& row, std::initializer_list<Key> names) {
    List values;
    for (Key name : names) values.push(row[name]);
    return row ? values : Value();
}

struct Board {
    const char* type;                              // as the server names it
    Value (*values)(const Value& entry);
};
constexpr int kPrestige = 2;
// In the order of the tabs, with tab 1 at index 0. The texts in rank_type, rank_title and
// rank_desc are looked up by the same tab, so a change of order here has to be made there too.
constexpr Board kBoards[]{
    {"1", guildOf},
    {"5", [](const Value& entry) { return fieldsOf(entry, {"lv"}); }},
    {"6", [](const Value& entry) { return fieldsOf(getFairyCfg(entry["zhuanshengLv"].i()), {"name"}); }},
    {"7",
     [](const Value& entry) { return fieldsOf(getWeiMingCfgByTypeAndLv(kPrestige, std::max(1, entry["commonTouxianLv"].i())), {"name"}); }},
    {"8", [](const Value& entry) { return fieldsOf(getWingInfo(entry["cloaklv"].i()), {"name"}); }},
    {"9", [](const Value& entry) { return fieldsOf(getFumoByLv(entry["fumolv"].i()), {"jieji", "star", "name"}); }},
    {"10", [](const Value& entry) { return fieldsOf(getShenTongCfg(entry["shentonglv"].i()), {"name", "jieji"}); }},
};

std::string ownPlaceText(int place) {
    constexpr int kLastTold = 50;
    // Place 0 or below has a text of its own; 50 is still told as a number, and 51 gives rank_out.
    if (place <= 0) return LangConst("rank_out_1");
    return place > kLastTold ? LangConst("rank_out") : std::to_string(place);
}

}  // namespace

class Panel_rank : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_rank.csb");
        view_ = Com_pageViewLarge(widget.get("list_people"), {}, {.repeatX = 1, .repeatY = kPerPage, .spaceY = 2, .hideTailItem = true},
                                  [this](Node cell, const Value& entry) { showEntry(cell, entry); });
        view_.addSelectListener([this](Node, const Value& entry) { askForPlayer(entry); });
        view_.onPage([this](int page) { showPageButtons(page, pageCount_); });       // a swipe among those that were fetched
        // showPageButtons() enables these only where there is a page before or after, which keeps
        // the requested page in range.
        widget.get("btn_left").onClick([this] { askForPage(page_ - 1); });
        widget.get("btn_right").onClick([this] { askForPage(page_ + 1); });
        int first = args["tab"].i();
        // A missing or unknown tab opens the first one; an index beyond kBoards would read outside
        // the array.
        bool exists = first >= 1 && first <= std::ssize(kBoards);
        // Made after view_, because choosing a board already uses it.
        tabs_ = Com_tab(widget.get("lay_list"), [this](int tab) { chooseBoard(tab); }, {.defaultIndex = exists ? first : 1});
        return widget;
    }

    Value subject() const override { return tab_; }

private:
    void chooseBoard(int tab) {
        // Emptied before tab_ changes, or old entries could be drawn with the fields and text of
        // the new ranking.
        view_.setData({});
        tab_ = tab;
        Value kind = LangConst["rank_type"][tab];
        widget.get<Text>("txt_type").set(kind.str());
        widget.get<Text>("txt_type_title").set(formatText(LangConst("rank_type_title"), {kind}));
        widget.get<Text>("txt_rank_title").set(LangConst["rank_title"][tab].str());
        widget.get<Text>("txt_banghui").set("");
        // Page 1 of 1 disables both buttons until the answer brings the real count.
        showPageButtons(1, 1);
        showFigure({});
        askForPage(1);
    }

    void askForPage(int page) {
        Record request{{"intValue", page}, {"strValue", kBoards[tab_ - 1].type}};
        net().sendPacketCallBack(C_750_IntStrMsg, request, whileShown([this](const Value& answer, int result) {
            // A failed request leaves the present page and its buttons as they are.
            if (result == 0) showPage(answer);
        }));
    }

    void showPage(const Value& answer) {
        std::map<int, Value>& pages = pages_[tab_];
        Value fetched = answer["list"];
        // Sorted here, so the rows don't depend on the order in the answer.
        fetched.sort([](const Value& a, const Value& b) { return a["index"].i() < b["index"].i(); });
        // A missing or zero page counts as the first.
        int shown = std::max(1, answer["curPage"].i());
        pages[shown] = fetched;

        List entries;
        // Joins the unbroken run from page 1. Pages from an earlier visit to this tab are
        // included, so after page 1 is fetched again, 2 and 3 may follow it at once.
        for (int page = 1; pages.contains(page); ++page)
            for (const Value& entry : pages[page].items()) entries.push(entry);
        view_.setData(entries).jumpToPage(shown);
        // Comes after the jump, whose page callback may still pass on the old pageCount_, and
        // before page_ is used below.
        showPageButtons(shown, std::max(1, answer["status"].i()));
        // An empty page has nobody to show. Otherwise its first row is selected, counted from 1
        // through all pages: page 2 gives (2 - 1) * 10 + 1 = 11.
        if (fetched.empty()) showFigure({});
        else view_.setSelected((page_ - 1) * kPerPage + 1);
        widget.get<Text>("txt_banghui").set(ownPlaceText(answer["chrList"]["index"].i()));
    }

    void showPageButtons(int page, int pageCount) {
        page_ = page;
        // Kept for the swipe callback, which knows the page but not the count.
        pageCount_ = pageCount;
        widget.get<Text>("txt_page").set(formatText("%d/%d", {page, pageCount}));
        MyUtil::setButtonEnable(widget.get("btn_left"), page > 1);
        MyUtil::setButtonEnable(widget.get("btn_right"), page < pageCount);
    }

    void showEntry(Node cell, const Value& entry) {
        constexpr const char* kMedals[]{"1st.png", "2nd.png", "3rd.png"};
        int place = entry["index"].i();
        // Places 1 to 3 show a medal, and from 4 on the number stands instead.
        bool hasMedal = place >= 1 && place <= std::ssize(kMedals);
        if (hasMedal) cell.get<Image>("img_mingci").load(kMedals[place - 1]);
        // Medal and number are both set for each entry, since a cell may have shown another place
        // before.
        cell.get("img_mingci").setVisible(hasMedal);
        cell.get<Text>("txt_mingci").set(std::to_string(place)).setVisible(!hasMedal);
        cell.get<Text>("txt_name").set(net().getRealName(entry["name"]));
        MyUtil::setKZLZIcon(cell.get("panel_lz"), entry["zuanInfo"]);
        Value values = kBoards[tab_ - 1].values(entry);
        cell.get<UIRichText>("txt_lv").setString(values ? formatText(LangConst["rank_desc"][tab_].str(), values) : LangConst("common_empty"));
    }

    void askForPlayer(const Value& entry) {
        // Noted before the request goes out, so that its answer can be matched with the latest
        // choice.
        chosen_ = entry["id"];
        Record request{{"strValue", entry["serverId"]}, {"strValue2", chosen_}};
        net().sendPacketCallBack(C_26_Str2Msg, request, whileShown([this, asked = chosen_](const Value& player, int result) {
            // If A and then B was chosen, an answer for A that comes late is dropped and doesn't
            // replace B's figure.
            if (result == 0 && asked == chosen_) showFigure(player);
        }));
    }

    void showFigure(const Value& player) {
        constexpr Const::Rows<const char*, 3> kJobs{"job_hs.png", "job_jh.png", "job_xv.png"};
        // The former figure goes first, or the new one would be put on top of it in the same node.
        figure_.remove();
        WornFigure* figure = WornFigure::embed(widget.get("node_equip"), {{"notClick", false}, {"player", player}});
        if (figure) figure_ = figure->widget;
        // An empty player, as when a ranking is opened, leaves a bare figure and hides the job
        // icon.
        if (figure && !player) figure->hideAllEquipAndCloth();
        widget.get<Image>("img_job").load(kJobs[player["vocation"].i()]).setVisible(bool(player));
    }

    Com_tab tabs_;
    Com_pageViewLarge view_;
    Node figure_;
    int tab_ = 1, page_ = 1, pageCount_ = 1;
    std::map<int, std::map<int, Value>> pages_;    // the entries fetched so far, by tab and page
    Value chosen_;                                 // the player's id
};
PANEL(Panel_rank, .layerLv = 2);
