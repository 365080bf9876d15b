// Six guild skills, each an attribute that the player raises with contribution.
#include <map>

#include "app/control/task/TaskControl.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/skills.h"
#include "app/manager/guide/GuideManager.h"
#include "app/myutil/colored.h"
#include "app/panels/family/guild.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/follow_purse.h"

using GameConfigManager::getFakeSkill;
using GameConfigManager::getMagicNameById;

namespace {

// From this level on a cell says so in words instead of level and maximum, and no longer shows the
// lock.
constexpr int kTopLevel = 30;
// clang-format off
const std::map<int, const char*> kTitles{          // by skill
    {10000, "bh_muling.png"}, {10001, "bh_jinmin.png"}, {10002, "bh_houtu.png"},
    {10003, "bh_mingmu.png"}, {10004, "bh_liehuo.png"}, {10005, "bh_lingfeng.png"}};
// clang-format on

void showIcon(Node place, const Value& row) {
    // Looks for the icon of an earlier call first. Cells and the details are drawn repeatedly, and
    // creating one each time would stack icons in the same place.
    Com_skill icon(place.child("icon").id());
    if (!icon) {
        icon = Com_skill::create().setSide(place.width());
        place.add(icon, 0, "icon").setAnchor({0.5f, 0.5f}).setPosition(place.width() / 2, place.height() / 2);
    }
    icon.showFake(row["icon"]);
}

}  // namespace

// Shows the guild skills in a grid and the chosen one with its next level and price. The server
// sends only the levels; showLevels() joins them with the configured rows. Selecting a row draws
// its details, and a successful raise asks for the levels again instead of counting up locally.
class Panel_family_skills : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_jineng.csb");
        grid_ = Com_listView(widget.get("ListView_4"), List{}, {.fadeIn = false}, showSkill);
        grid_.addSelectListener([this](Node, const Value& row, int index) {
            // Kept so that the grid, filled anew after a raise, can return to the same skill.
            chosen_ = index;
            showDetails(row);
        });
        return widget;
    }

    void onOpen(const Value&) override {
        chosen_ = 1;
        askLevels();
    }

private:
    void askLevels() {
        net().sendPacketCallBack(C_915_IdMsg, {}, whileShown([this](const Value& skills, int result) {
            // A failed request leaves the skills as they were drawn before.
            if (result == 0) showLevels(skills["list"]);
        }));
    }

    // A skill that the server leaves out has not been learnt.
    void showLevels(const Value& learnt) const {
        std::map<int, int> levels;
        // Looking up an id that is missing here yields 0, which is how a skill not yet learnt gets
        // its row of level 0.
        for (const Value& skill : learnt.items()) levels[skill["strValue"].i()] = skill["intValue"].i();
        List rows;
        // Goes by the ids in kTitles and not by the server's order, so a skill keeps its place,
        // and chosen_ its meaning, from one answer to the next.
        for (const auto& [id, title] : kTitles)
            if (Value row = getFakeSkill(id, levels[id])) rows.push(row);
        widget.get("lay_details").setVisible(!rows.empty());
        grid_.setData(rows).setSelected(chosen_);
        if (TaskControl::getTaskById("Tzs1005")) GuideManager::showArrowById("familyguild2");
    }

    static void showSkill(Node cell, const Value& row) {
        bool top = row["lv"].i() >= kTopLevel;
        showIcon(cell.get("Image_20"), row);
        // at() throws for an id that the map lacks; the rows are built from the map's own ids.
        showWordedArt(cell.get("name"), kTitles.at(row["id"].i()), row["name"].str());
        cell.get<Text>("txt_shengming_1").set(getMagicNameById(row["mainMagicId"]));
        cell.get<Text>("txt_4_1").set(top ? "满级" : row["lv"].str() + "/" + row["maxLv"].str());
        // With the guild at level 3 and a condition of 5 the lock is shown; from guild level 5 it
        // is gone.
        cell.get("Image_21").setVisible(!top && Guild::level() < row["lvUpConditionListPar"].i());
        cell.get<Text>("txt_jiesuo").set("帮会" + row["lvUpConditionListPar"].str() + "级解锁");
    }

    void showDetails(const Value& row) {
        // There is no row beyond the last configured level. The widgets for the next level then
        // give way to "Image_1", and the return below keeps the rest from reading an absent row.
        Value next = getFakeSkill(row["id"], row["lv"].i() + 1);
        showIcon(widget.get("img_diban_6"), row);
        widget.get<Text>("txt_dengji").set(row["name"].str() + " LV." + row["lv"].str());
        showAttribute("txt_gongji", "txt_gongji_0", row);
        for (const char* ofNext : {"bnt_xiaji", "bnt_jiantou", "txt_xiaohao_0", "txt_gongxian", "Button_3"})
            widget.get(ofNext).setVisible(bool(next));
        widget.get("Image_1").setVisible(!next);
        if (!next) return;

        showAttribute("txt_gongji_1", "txt_gongji_2", next);
        // The price stands in the row of the present level: going from 4 to 5 is paid by the row
        // of 4.
        Value cost = row["lvUpCostListPar"];
        Text costText = widget.get<Text>("txt_xiaohao_0");
        // The label and the price are captured by value, so the closure does not depend on this
        // call's variables. Holding 120 of 200 gives "120/200" in the tint for a condition not
        // met.
        followPurse(costText, [costText, cost] {
            costText.set(numberText(Guild::contribution()) + "/" + cost.str()).setColor(metTint(Guild::contribution() >= cost.num()));
        });
        // Set anew for each selection, so the button raises the skill now shown.
        widget.get("Button_3").onClick([this, id = row["id"].str()] { ask(C_916_IdMsg, {{"strValue", id}}, [this] { askLevels(); }); });
    }

    void showAttribute(const char* label, const char* value, const Value& row) const {
        widget.get<Text>(label).set(getMagicNameById(row["mainMagicId"]).str() + ":");
        widget.get<Text>(value).set(MyUtil::getMagicValueTxt(row["mainMagicId"], row["mainMagicPar"]));
    }

    Com_listView grid_;
    int chosen_ = 1;
};
PAGE(Panel_family_skills);
