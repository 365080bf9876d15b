// What using or taking apart many items at once brought, an item a row.
//
// {list, title, title1, title2}: the rows are records {strValue = the item, intValue = how many, strValue2 = "id,count&id,count",
// or "" when the item itself tells what it gives}; the titles are those of the window and its two columns.
#include <cmath>

#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/items.h"
#include "app/myutil/texts.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/util.h"
#include "core/format.h"

namespace {

// "kind" is compared with the first entry of an item's "useMPId"; "text" must hold exactly one %d,
// which takes the total amount.
struct Unit { std::string_view kind; const char* text; };      // of the item's use, and of what it gives
// clang-format off
constexpr Unit kUnits[]{
    {"M_xiuwei", "%d仙力"}, {"M_AddHuFuExp", "%d灵宝经验"}, {"M_AddXueYuExp", "%d血玉经验"}, {"M_AddXuanBingExp", "%d玄兵经验"},
    {"M_BindMoney", "%d元宝"}, {"M_RMB", "%d钻石"}, {"M_RMB2", "%d钻石"}, {"M_RMB3", "%d钻石"}, {"M_Gold", "%d钻石"}, {"M_addGiveGold", "%d钻石"},
    {"M_AchievementPoint", "%d成就"}, {"M_AddLingShi", "%d灵石"}, {"M_QilingJifen", "%d器灵魂石"}, {"M_FamilyGongxian", "%d帮派贡献"},
    {"M_addYuanShen", "%d元神经验"}, {"M_AddLingQi", "%d灵气"}, {"M_KaPaiExp", "%d神卡经验"}, {"M_feisheng", "%d飞升修为"}, {"M_addPk", "减少%dPK值"},
    {"M_AddWeiwang", "%d威名值"}, {"M_FaShen", "%d荣誉值"}, {"M_JLHuaShenExp", "%d化戒经验"}, {"M_ShengHun", "%d圣魂值"}, {"M_ZhuanShengReal", "%d转生值"},
    {"M_AddLieHunExp", "%d神魂经验"}, {"M_AddShouhunEquip", "%d狩魂经验"}, {"M_liuDaoSoul", "%d灵魂值"}};
// clang-format on

// "id,count&id,count"
Value itemsOf(const std::string& text, const char* between) {
    // An entry that does not split into exactly two parts is dropped, so "a,5&b" gives one item.
    // The separator inside an entry is passed in, because a row writes "id,count" but an item's
    // configuration uses "*".
    List items;
    for (const std::string& entry : util::split(text, "&"))
        if (auto part = util::split(entry, between); part.size() == 2) items.push({{"id", part[0]}, {"count", Value(part[1]).i()}});
    return items;
}

// Tells the gain in words for items that give points and no other items. The amount for one use
// stands in the configuration and is multiplied by the number used: 500 of M_BindMoney used 3
// times reads "1500元宝". Just the first use effect counts, and a kind that is not in the table
// gives an empty text.
std::string gainOf(const Value& item, int used) {
    Value kind = item["useMPId"][1];
    Value first = item["useMPPar"][1][1];
    // Skill experience has two parameters, so it cannot stand in the table: the first picks the
    // skill, where 7 becomes the item I4001007 whose name is shown, and the second is the amount.
    if (kind == "M_SkillExp") {
        Value skill = formatText("I40010%02d", {first.i()});
        return formatText("%d点%s技能经验", {item["useMPPar"][2][1].num() * used, ItemConst::getItemName(skill)});
    }
    // The wording of M_addPk already says that points are taken off, so the sign is dropped: -10
    // used twice reads "减少20PK值".
    for (const Unit& unit : kUnits)
        if (kind == unit.kind) return formatText(unit.text, {kind == "M_addPk" ? std::abs(first.num() * used) : first.num() * used});
    return "";
}

void showName(Node text, const Value& id) { text.as<Text>().set(ItemConst::getItemName(id)).setColor(MyUtil::getItemQualityColor4b(id)); }

// What the row itself lists comes first, then the contents that the configuration names for a
// M_LIBAOXG item, and the gain in words last.
void showGains(Node cell, const Value& row) {
    Value item = GameConfigManager::getItemInfo(row["strValue"]);
    std::string given = row["strValue2"].str();
    Value gains = List{};
    if (!given.empty()) gains = itemsOf(given, ",");
    else if (item["useMPId"][1] == "M_LIBAOXG") gains = itemsOf(item["useMPPar"][1][1].str(), "*");
    // The list of items and the text share the cell, and exactly one of them is visible. Both are
    // set on each drawing, so a cell filled again for another row shows nothing of the old one.
    cell.get("list_icon").setVisible(!gains.empty());
    cell.get<Text>("txt_get").set(gainOf(item, row["intValue"].i())).setVisible(gains.empty());
    Com_listView(cell.get("list_icon"), gains, [](Node gain, const Value& won) {
        MyUtil::setItemInfo(gain.get("icon_bg"), {.id = won["id"], .count = won["count"]});
        showName(gain.get("txt_name"), won["id"]);
    });
}

}  // namespace

// Holds no state of its own: onUpdate() draws the whole window from its arguments, so it can run
// again with other rows.
class Panel_yijianshiyong : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_yijianshiyong.csb"); }

    void onUpdate(const Value& args) override {
        // Without a list there is nothing to tell, and the panel closes before it touches any
        // text.
        if (!args["list"]) return close();
        // A title that is not given leaves the layout's own text in place.
        for (auto [text, title] : {std::pair{"txt_title", args["title"]}, {"txt_title1", args["title1"]}, {"txt_title2", args["title2"]}})
            if (title) widget.get<Text>(text).set(title);
        Com_listView(widget.get("list"), args["list"], {.hideTailItem = true}, [](Node cell, const Value& row) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = row["strValue"], .count = row["intValue"]});
            showName(cell.get("txt_item"), row["strValue"]);
            showGains(cell, row);
        });
    }
};

static Value sample() {
    // Rows without the third argument get "" and so take the way through the item's configuration.
    auto row = [](const char* id, int count, const char* gains = "") {
        return Record{{"strValue", id}, {"intValue", count}, {"strValue2", gains}};
    };
    return {{"list", List{row("I3800009", 3), row("I4300012", 2, "I2600003,5&I2300001,20"), row("I2500001", 12),
                          row("I4300015", 1, "I2300001,30"), row("I4004001", 2)}}};
}
PANEL(Panel_yijianshiyong, .layerLv = 3, .shade = 0, .sample = sample);
