// The field bosses grade by grade: who they are, and the maps where they live.
#include <algorithm>
#include <map>
#include <tuple>

#include "app/manager/config/GameConfigManager.h"
#include "app/manager/config/boss_levels.h"
#include "app/myutil/map_conditions.h"
#include "app/panels/boss/boss_maps.h"
#include "app/server_days.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "native/downloads.h"

using namespace GameConfigManager;

// Shows a menu of boss grades and, for the chosen grade, its bosses as figures and the maps where
// they live. A choice is drawn at once from fetched_ while the answer kept there is fresh;
// otherwise the server is asked, and its answer is sorted and stored before it is drawn. grade_
// holds the latest choice, so a late answer for another grade is stored but not drawn.
// setMapListInfo expects fetched_ to hold an entry for grade_.
class Panel_fight_message : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bossjz_message.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_jizhanboss01.jpg", true);
        maps_ = Com_listView(widget.get("list_map"), List{}, renderMapListItem);
        return widget;
    }

    void onOpen(const Value& args) override {
        // Keeps the grade within the table: 0 becomes 1, and a number above kGrades becomes the
        // last grade. Anything that is not a number gives 1.
        int grade = args["bType"].isNumber() ? std::clamp(args["bType"].i(), 1, kGrades) : 1;
        Com_listView list(widget.get("list_grade"), kGrades, [](Node cell, const Value&, int index) {
            // Grades count from 1 and the level table from 0, so grade 3 reads
            // kFieldBossLevels[2].
            std::string level = std::to_string(kFieldBossLevels[index - 1]) + LangConst("common_level");
            cell.get<Text>("txt_name").set(LangConst["boss_grade_title"][index].str() + "[" + level + "]");
        });
        list.addSelectListener([this](Node, const Value&, int index) { handleBossListSelect(index); }).setSelected(grade);
        // A grade after the eighth may lie below the visible part of the menu, so the menu moves
        // to its end.
        if (grade > kGradesInSight) list.jumpToPercent(1);
    }

private:
    static constexpr int kGrades = std::size(kFieldBossLevels), kGradesInSight = 8, kGradeMenu = 1;
    static constexpr double kKeptMs = 20000;

    struct Fetched {
        Value monster_map;                         // {map = its row, count, isOpen}
        double get_time = 0;
    };

    void handleBossListSelect(int grade) {
        grade_ = grade;
        auto kept = fetched_.find(grade);
        // An answer exactly kKeptMs old still counts as fresh.
        if (kept != fetched_.end() && game::getTime() - kept->second.get_time <= kKeptMs) return setMapListInfo();
        // Until the answer comes the former grade's maps and figures stay on view, and after a
        // failure they remain. The grade is captured because grade_ may have changed by then.
        net().sendPacketCallBack(C_1019_IntIdMsg, {{"intValue", grade}}, whileOpen([this, grade](const Value& reply, int result) {
            if (result == 0) handleGetBossList(grade, reply["list"]);
        }));
    }

    void handleGetBossList(int grade, const Value& counts) {
        Value mapsOfGrade = getJZBossCfg()[grade];
        List entries;
        for (const Value& count : counts.items()) {
            Value id = count["strValue"];
            // Counts for maps that the configuration does not list under this grade are dropped.
            if (!mapsOfGrade[id]) continue;
            entries.push({{"map", getMapInfo(id)}, {"count", count["intValue"]}, {"isOpen", MyUtil::getMapJoinConditions(id).met}});
        }
        // false sorts before true, so the negation puts open maps first. Then index decides, and
        // last the id as text, which puts "m10" before "m9".
        auto order = [](const Value& entry) { return std::tuple(!entry["isOpen"], entry["map"]["index"].num(), entry["map"]["id"].str()); };
        entries.sort([&](const Value& a, const Value& b) { return order(a) < order(b); });
        // Replaces the former answer together with its time, so the keeping period starts again.
        fetched_[grade] = {entries, game::getTime()};
        if (grade == grade_) setMapListInfo();
    }

    void setMapListInfo() {
        maps_.setData(fetched_[grade_].monster_map);
        Node stage = widget.get("lay_bosses");
        // The stage is used again for each grade; without this the new figures would be added to
        // the old ones.
        stage.removeChildren();
        Value ids = util::splitList(getJZBossByType(kGradeMenu, true)[grade_]["monsterIds"], ",");
        for (size_t place = 1; place <= ids.size(); ++place) {
            Value monster = getMonster(ids[place]);
            Node figure = stage.add(LayerManager::LoadWidget("UI_bossjz_bossnode.csb"));
            figure.setAnchor({0.5f, 0});
            // Spreads the figures evenly, with a free step at both ends: three bosses on a width
            // of 800 stand at 200, 400 and 600. The anchor at the middle of the bottom edge makes
            // these the centres.
            figure.setPosition(stage.size().w / (ids.size() + 1) * place, 0);
            figure.get<Text>("txt_name").set(monster["name"]);
            figure.get<Text>("txt_grade").set(LangConst["monLevel"][monster["dengjie"].i()]);
            const std::string picture = "picicon/jbosshead/" + ids[place].str() + ".png";
            // The head is downloaded only when fetching is possible; otherwise the monster is
            // passed along as well, to show a picture without the download.
            if (CCDownManager::canFetch()) MyUtil::downAndLoadTexture(figure.get("img_head"), picture);
            else showMonsterPicture(figure.get("img_head"), picture, monster);
        }
    }

    static void renderMapListItem(Node cell, const Value& entry) {
        bool isOpen = bool(entry["isOpen"]);
        BossHall::showMapCell(cell, entry["map"], entry["count"], isOpen);
        cell.get("btn_go").onClick([map = entry["map"]] { BossHall::goToBossMap(map, map["id"]); });
        // A closed map keeps its row, but its button is disabled.
        MyUtil::setButtonEnable(cell.get("btn_go"), isOpen);
    }

    std::map<int, Fetched> fetched_;               // by grade
    int grade_ = 1;
    Com_listView maps_;
};
PANEL(Panel_fight_message);
