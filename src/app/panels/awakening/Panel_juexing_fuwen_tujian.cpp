// The atlas of runes, by job and skill. "tab" is the job, as the atlas counts them.
#include "app/manager/config/awakening.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/Com_top_money.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

// Three lists, each filled by the choice in the one before: a job gives its two skills, a skill
// gives its cards. atlas_ is read again at each opening.
class Panel_juexing_fuwen_tujian : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("uilayout/UI_juexing_fuwen_tujian.csb"); }

    void onOpen(const Value& args) override {
        atlas_ = GameConfigManager::getGameJueXingTuJian();
        // The order is tied to the atlas: the place of a job in this list, counted from 1, is the
        // index used on atlas_.
        List jobs{List{"玄女", "jxbtn_huang_t.png"}, List{"荒神", "jxbtn_lan_t.png"}, List{"剑魂", "jxbtn_zi_t.png"}};
        Com_listView list(widget.get("list_job"), jobs, {.clickSound = true}, [](Node cell, const Value& job) {
            cell.get<Text>("txt_name").set(job[1]);
            showArtOver(cell.get("img_job"), job[2].str());
        });
        list.addSelectListener([this](Node, const Value&, int job) { showSkills(atlas_[job]); });
        // Comes after the listener, which is what fills the skill list. A missing or unknown "tab"
        // falls back to the first job.
        list.setSelected(atlas_[args["tab"].i()] ? args["tab"].i() : 1);
        Com_top_money::createTo(widget);
    }

private:
    void showSkills(const Value& runesByType) {
        // The list of skills has no names of its own; each takes the name from its first rune.
        Com_listView list(widget.get("list_skill"), List{runesByType[1], runesByType[2]},
                          [](Node cell, const Value& runes) { cell.get<Text>("txt_name").set(runes[1]["skill"]); });
        list.addSelectListener([this](Node, const Value& runes) { showCards(runes); }).setSelected(1);
    }

    void showCards(const Value& runes) const {
        constexpr float kSpacing = 30;
        ListOptions grid{.repeatX = 2, .repeatY = 3, .spaceX = kSpacing, .spaceY = kSpacing, .hideTailItem = true};
        Com_listView cards(widget.get("list_card"), runes, grid, [](Node cell, const Value& rune) {
            cell.get<Text>("txt_name").set(rune["name"]);
            MyUtil::setItemInfo(cell.get("node_item"), {.id = rune["itemid"], .is_bind = 0});
        });
        // The card list is reused for each skill, so it goes back to the top before the hint is
        // set up.
        showScrollHint(cards.jumpToTop(), widget.get("img_bottom"));
    }

    Value atlas_;
};
PANEL(Panel_juexing_fuwen_tujian);
