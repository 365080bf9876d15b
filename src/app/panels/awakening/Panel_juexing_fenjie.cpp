// Turns spare runes into materials. A kind that is chosen goes whole.
#include "app/manager/config/awakening.h"
#include "app/manager/config/items.h"
#include "app/panels/awakening/awakening.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// The limit counts kinds of runes, not single runes: fifteen kinds may be chosen, however many
// copies each has. Qualities run from 0 to 7.
constexpr int kMostKinds = 15, kQualities = 8;
constexpr int kCellStep = 3;                       // of both grids

// Their values count from "first".
std::vector<DropDown::Choice> qualityChoices(int first, std::string_view ending) {
    // With first = 0 a choice's value is the quality itself, as "put all" wants it. With first = 1
    // quality 0 becomes 1 and quality 7 becomes 8, which leaves 0 free for all().
    std::vector<DropDown::Choice> choices;
    for (int quality = 0; quality < kQualities; ++quality) {
        std::string label = LangConst["fuwen_quality_text"][quality].str() + std::string(ending);
        choices.push_back({first + quality, label, Const::color_quality_4b[quality]});
    }
    return choices;
}

DropDown::Choice all() { return {0, "全部", {255, 255, 255}}; }

Com_item showRune(Node cell, const Value& rune, std::function<void()> tapped) {
    // The grids are filled up with empty cells to whole rows. Such a cell still gets a handler,
    // but a tap on it ends here and never reaches the caller's function with an empty rune.
    auto tap = [isRune = !rune.empty(), tapped = std::move(tapped)] {
        if (isRune) tapped();
    };
    return MyUtil::setItemInfo(cell.get("node_item"), {.id = rune["id"], .count = rune["count"], .is_bind = 0, .clickCall = tap});
}

}  // namespace

// Two grids work on one set of picks. The bag grid offers what the filters let through, the other
// shows sele_list_info, and the result text is worked out from the picks after each change.
// Nothing leaves the bag until the server has answered sendFenJie().
class Panel_juexing_fenjie : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_juexing_fenjie.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bag"), "imgbg/jxbg_tujian_center.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_center"), "imgbg/jxbg_center_fuwen.png", true);
        return widget;
    }

    void onOpen(const Value&) override {
        initGradeList();
        initJobList();
        initBagGradeList();
        refreshGrids();
        widget.get("btn_fangru").onClick([this] { handlePutAll(); });
        widget.get("btn_fenjie").onClick([this] { sendFenJie(); });
    }

private:
    void initGradeList() {
        // Only remembers the choice. It takes effect at the next "put all" and leaves the runes
        // already picked alone.
        auto picked = [this](const Value& quality) { sele_quality = quality.i(); };
        dropDown(widget.get("img_grade"), {.choices = qualityChoices(0, "及以下"), .chosen = sele_quality, .picked = picked});
    }

    void initJobList() {
        initFilter("img_job", chose_job,
                   {all(),
                    {1, LangConst("class0"), {77, 151, 153}},
                    {2, LangConst("class1"), {146, 72, 153}},
                    {3, LangConst("class2"), {153, 112, 70}}});
    }

    void initBagGradeList() {
        std::vector<DropDown::Choice> choices = qualityChoices(1, "");
        choices.insert(choices.begin(), all());
        initFilter("img_bag_grade", chose_quality, std::move(choices));
    }

    // The closure keeps a reference to the filter, not a copy, so the argument must live as long
    // as the drop-down does. Both callers pass a member of this panel.
    void initFilter(std::string_view node, int& filter, std::vector<DropDown::Choice> choices) {
        auto picked = [this, &filter](const Value& choice) {
            filter = choice.i();
            refreshBagList();
        };
        dropDown(widget.get(node), {.choices = std::move(choices), .chosen = filter, .picked = picked});
    }

    // The grids ----------------------------------------------------------------------------------------------------

    void refreshGrids() {
        refreshSeleList();
        refreshBagList();
    }

    void refreshBagList() {
        constexpr int kLeastCells = 18;
        // The filters are one higher than the configured numbers, so that 0 can mean all: choosing
        // class0 sets chose_job to 1 and matches skills whose "pro" is 0. The job is not in the
        // rune's own row and is looked up through level 1 of its skill.
        cur_bag_info = Awakening::bagRunes([this](const Value& row) {
            bool jobFits = chose_job == 0 || getSkill(row["skillPreId"], 1)["pro"] == chose_job - 1;
            return jobFits && (chose_quality == 0 || row["quality"] == chose_quality - 1);
        });
        auto drawOffered = [this](Node cell, const Value& rune) {
            Com_item icon = showRune(cell, rune, [this, cell, rune] {
                // With fifteen kinds picked, taps in this grid change nothing; a tap in the chosen
                // grid makes room again.
                if (sele_list_info.isFull()) return;
                // The tapped cell gets its mark directly, so only the chosen grid has to be
                // redrawn and the bag list is not rebuilt under the finger.
                showPicked(MyUtil::getItemIcon(cell.get("node_item")), sele_list_info.toggle(rune));
                refreshSeleList();
            });
            showPicked(icon, !rune.empty() && sele_list_info.has(rune));
        };
        Com_listView(widget.get("list_bag"), inWholeRows(cur_bag_info, kCellStep, kLeastCells / kCellStep), {.repeatX = 6, .fadeIn = false},
                     drawOffered);
    }

    // Ends with the result text, so whoever changes the picks need only call this to keep the
    // totals right.
    void refreshSeleList() {
        Value chosen = sele_list_info.items();
        Awakening::sortRunes(chosen);
        auto drawChosen = [this](Node cell, const Value& rune) {
            showRune(cell, rune, [this, rune] {
                sele_list_info.remove(rune);
                // Both grids are redrawn here, since the rune's mark in the bag grid has to go as
                // well.
                refreshGrids();
            });
        };
        Com_listView(widget.get("list_sele"), inWholeRows(chosen, kCellStep, kMostKinds / kCellStep), {.repeatX = 3, .fadeIn = false},
                     drawChosen);
        refreshResultList();
    }

    // Adds up the yield of all picks by item, so two kinds that give the same item share one line.
    // The yield depends on the rune's quality alone and is given per copy: three copies with a
    // "count1" of 2 add 6 of "item1". Without any yield the text is empty and the hint shows
    // instead.
    void refreshResultList() const {
        Record totals;
        for (const Value& rune : sele_list_info.items().items()) {
            auto add = [&](const Value& item, const Value& count) {
                // A quality may yield fewer than two items; the missing one is passed over.
                if (item) totals.set(item, totals[item].num() + count.num() * rune["count"].num());
            };
            Value yield = getgameSkillFuWenSplitByQuality(getGameSkillFuWenById(rune["id"])["quality"]);
            add(yield["item1"], yield["count1"]);
            add(yield["item2"], yield["count2"]);
        }
        std::string lines;
        for (const auto& [item, total] : totals.fields()) {
            std::string link = ItemConst::getItemRichName(item.text(), ItemConst::ownJob, true);
            util::addPart(lines, "<br/>", formatText("分解可获得%s:<font color='#00ff00'>%d</font>", {link, total}));
        }
        widget.get<UIRichText>("txt_result").setString(lines);
        widget.get("txt_hint").setVisible(lines.empty());
    }

    // The buttons --------------------------------------------------------------------------------------------------

    void handlePutAll() {
        // Goes through the filtered list, not the whole bag, so the job and quality filters narrow
        // what is put in. A sele_quality of 2 takes qualities 0, 1 and 2. The list is sorted with
        // the best quality first, and so the better runes are added first. Earlier picks stay.
        for (const Value& rune : cur_bag_info.items())
            if (getGameSkillFuWenById(rune["id"])["quality"].i() <= sele_quality) sele_list_info.add(rune);
        refreshGrids();
    }

    void sendFenJie() {
        if (sele_list_info.empty()) return net().showErrTxt("未选择要分解的符文");
        List ids;
        // Ids go without counts, because a chosen kind is used up whole.
        for (const Value& rune : sele_list_info.items().items()) ids.push(rune["id"]);
        // The picks are cleared before the redraw, or the chosen grid and the totals would still
        // show runes that are gone. refreshGrids() reads the bag anew and so relies on the counts
        // that the store step writes.
        auto draw = [this] {
            sele_list_info.clear();
            refreshGrids();
        };
        ask(C_3339_BossGuanzhuResp, {{"list", ids}},
            {.store = [](const Value& answer) { Awakening::storeRuneCounts(answer); }, .draw = draw});
    }

    int sele_quality = 0;                          // "put all" takes this quality and those below
    int chose_job = 0, chose_quality = 0;          // the filters: 0 for all, else one more than the job or quality
    // Untouched by the filters: a picked rune stays picked, and is sent, while the bag grid hides
    // it.
    ItemPicks sele_list_info{kMostKinds};
    // Rebuilt by refreshBagList() and read by handlePutAll(), so it has to match the filters in
    // force.
    Value cur_bag_info;                            // what the filters let through
};
PANEL(Panel_juexing_fenjie);
