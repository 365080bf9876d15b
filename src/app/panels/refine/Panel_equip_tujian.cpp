// The atlas of equipment: all pieces by category and level, and the way to where a category is found.
#include <map>
#include <tuple>

#include "app/manager/config/items.h"
#include "app/manager/config/welfare.h"
#include "app/myutil/commands.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"
#include "engine/textures.h"

namespace {

// The atlas is gathered once, in init(), as a tree of categories, levels and pieces, and
// afterwards the lists only pass parts of it on. Choosing a category fills the list of levels, and
// choosing a level fills the pieces. category_ has to be set before the levels are drawn, because
// their captions and the button for finding equipment read it.
bool isListed(const Value& piece, const Value& category) {
    // The category is tested first, since a piece of an unknown sub-type arrives with an empty
    // one. The lowest level itself still counts: with a lowLv of 60, a piece of level 60 is
    // listed.
    return category && piece["level"] && piece["level"].num() >= category["lowLv"].num() && piece["type3"] != 1 && piece["type3"] != 2;
}

// Compares quality first, then place, type3 and id. Of several places only the first counts, so
// "5;6" gives 5; without a semicolon the whole text is taken. Ids are compared as text, which puts
// "10" before "9".
auto rankOf(const Value& piece) {
    std::string places = piece["place"].str();
    return std::tuple(piece["quality"].i(), Value(places.substr(0, places.find(';'))).i(), piece["type3"].i(), piece["id"].str());
}

// In the order of their numbers: {id, name, cmd, groups}. A group is the list of the pieces of one level.
Value gatherCategories() {
    // One category covers several sub-types, so a second map leads from each sub-type back to its
    // row. The ordered map of rows gives the order by number.
    std::map<int, Value> rows, ofSubType;
    for (const auto& [key, row] : GameConfigManager::getGameEquipTuJian().fields()) {
        rows[row["id"].i()] = row;
        for (const Value& subType : row["type"].items()) ofSubType[subType.i()] = row;
    }
    std::map<int, std::map<int, List>> pieces;     // by category and level
    for (const Value& piece : GameConfigManager::equipConfigs.rows().items()) {
        // Looking up an unknown sub-type yields an empty value, which isListed() then turns down.
        Value category = piece["type2"] ? ofSubType[piece["type2"].i()] : Value();
        if (isListed(piece, category)) pieces[category["id"].i()][piece["level"].i()].push(piece);
    }
    List categories;
    for (const auto& [id, row] : rows) {
        List groups;
        // The inner map hands out the levels in rising order. A category without pieces gets an
        // empty list of groups but still appears, and showCategory() provides for that.
        for (const auto& [level, group] : pieces[id]) {
            group.sort([](const Value& a, const Value& b) { return rankOf(a) < rankOf(b); });
            groups.push(group);
        }
        categories.push({{"id", id}, {"name", row["name"]}, {"cmd", row["cmd"]}, {"groups", groups}});
    }
    return categories;
}

std::string captionOf(const Value& category, const Value& group) {
    static const std::map<int, std::string> kSuffixes{{3, "·屠魔"}, {5, "·守护"}, {6, "·神戒"}};
    // The first piece speaks for the whole group, which holds at least one, as groups arise only
    // when a piece is added.
    Value grade = group[1]["leftbottom"];
    if (!grade) return category["name"].str();
    auto suffix = kSuffixes.find(category["id"].i());
    // Category 3, for example, puts its own suffix after the grade; a category that is not in the
    // table gets the general word for equipment.
    return grade.str() + (suffix == kSuffixes.end() ? "装备" : suffix->second);
}

void showPiece(Node cell, const Value& piece) {
    MyUtil::setItemInfo(cell.get("node_item"), {.id = piece["id"], .is_bind = 0});
    showItemName(cell.get("txt_name"), piece["id"]);
}

// A list of buttons of which the selected one stands out. Without their art they are the skin's tabs.
Com_listView tabList(Node list, std::function<std::string(const Value&)> caption, std::function<void(const Value&)> chosen,
                     const char* picture, const char* chosenPicture) {
    // Captured by value, like the lambdas below, because the callbacks live on after this function
    // has returned.
    auto dress = [=](Node cell, bool on) {
        Button tab = cell.get<Button>("btn_tab");
        if (!Textures::exists(picture)) tab.load(on ? "tab.selected" : "tab");
        else tab.load(on ? chosenPicture : picture).titleText().setColor(on ? Color{244, 192, 80} : Color{147, 113, 82});
    };
    Com_listView tabs(list, List{}, [=](Node cell, const Value& entry) {
        cell.get<Button>("btn_tab").setTitle(caption(entry));
        // A newly drawn cell starts out unselected; the select listener dresses the chosen one
        // afterwards.
        dress(cell, false);
    });
    auto select = [=](Node cell, const Value& entry) {
        dress(cell, true);
        chosen(entry);
    };
    return tabs.addSelectListener(select, [=](Node cell) { dress(cell, false); });
}

}  // namespace

class Panel_equip_tujian : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_equip_tujian.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/img_gonglue_bg.jpg", true);
        pieces_ = Com_listView(widget.get("list_item"), List{}, {.hideTailItem = true}, showPiece);
        // Must exist before the list of categories below, whose first selection runs
        // showCategory() and fills this one.
        groups_ = tabList(widget.get("list_level"), [this](const Value& group) { return captionOf(category_, group); },
                          [this](const Value& group) { showGroup(group); }, "tabzongxiangciji.png", "zongxiangcijitab.png");
        tabList(widget.get("list_type"), [](const Value& category) { return category["name"].str(); },
                [this](const Value& category) { showCategory(category); }, "tabzongxiang.png", "zongxiangtab1.png")
            .setData(gatherCategories())
            .setSelected(1);
        // Reads category_ at the click, so one handler serves whichever category is chosen by
        // then.
        widget.get("btn_get").onClick([this] { MyUtil::clickTaskAction(category_["cmd"]); });
        return widget;
    }

private:
    void showCategory(const Value& category) {
        category_ = category;
        groups_.setData(category["groups"]).jumpToTop();
        // With no level to select, no listener would run and the pieces of the previous category
        // would stay, so the list is emptied by hand.
        if (category["groups"].empty()) showGroup(List{});
        else groups_.setSelected(1);
    }

    void showGroup(const Value& group) {
        constexpr size_t kInView = 16;
        // Up to 16 pieces fit without scrolling, so the list is held still; from 17 on it can be
        // moved. The jump to the top drops the position of the group shown before.
        pieces_.setData(group).jumpToTop().setNoMove(group.size() <= kInView);
    }

    Value category_;
    Com_listView groups_, pieces_;
};
PANEL(Panel_equip_tujian);
