// The atlas of the treasures: the places of one group, and what the worn treasures and their set give.
#include <map>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/treasures.h"
#include "app/myutil/commands.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/attributes/overview.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// Builds both lists of the atlas from the treasure table: the groups once in init, the places
// whenever a group is chosen. A choice runs through chooseGroup, which remembers it in shown_,
// fills places_ and writes the attribute text. The marks and the element layer are then set from
// shown_ and not from the tapped position. onOpen ends by selecting the first group, so the first
// display takes the same path as a tap.
constexpr int kComingSoon = 1000, kOfElements = 1, kTreasureEvent = 8022;

// A row of each group in their order, and after them the entry that promises more.
Value groupEntries() {
    // The map sorts the groups by index whatever the order of the table. try_emplace keeps the
    // first entry of each index, so later rows of a group change neither its name nor its type.
    std::map<int, Value> groups;
    for (const auto& [id, row] : getGameZhenBao().fields())
        groups.try_emplace(row["index"].i(), Record{{"name", row["cellName"]}, {"index", row["index"]}, {"type", row["type"]}});
    List entries;
    for (const auto& [index, entry] : groups) entries.push(entry);
    // chooseGroup knows this entry by its index, so no real group may use 1000. Type 0 keeps the
    // element badge off it.
    entries.push({{"name", "敬请期待"}, {"index", kComingSoon}, {"type", 0}});
    return entries;
}

// The highest treasure of each place.
Value placesOf(int group) {
    std::map<int, Value> highest;
    for (const auto& [id, row] : getGameZhenBao().fields()) {
        if (row["index"] != group) continue;
        // Keyed by place, so the result runs in the order of the places: levels 1, 2 and 3 of one
        // place leave only the row of level 3.
        Value& best = highest[row["place"].i()];
        if (!best || row["lv"].num() > best["lv"].num()) best = row;
    }
    List places;
    for (const auto& [place, row] : highest) places.push(row);
    return places;
}

Value wornAt(const Value& place) {
    const Value id = net().getZhenBaoInfoByPlace(place);
    // A place with nothing worn gives an empty Value, which showPlace reads as locked.
    return id ? getGameZhenBao(id) : Value();
}

std::string block(const std::string& title, const AttrSums& sums) {
    const std::string lines = MyUtil::getMagicAttrLines(sums.attributes(), sums.values());
    return formatText("<font color='#FFDE78' size='21'>%s</font><br/>%s<br/>",
                      {title, lines.empty() ? "<font color='#9A948A'>尚未收藏</font>" : lines});
}

std::string totalBlock() {
    AttrSums sums;
    // Counts the worn treasures of all groups, whereas groupBlock counts only the places handed to
    // it.
    for (const Value& id : net().getZhenBaoInfo().items())
        sums.addAll(getGameZhenBao(id)["basicMagicId"], getGameZhenBao(id)["basicMagicPar"]);
    return block("总属性", sums);
}

std::string groupBlock(const Value& group, const Value& places) {
    AttrSums sums;
    SetText set;
    for (const Value& place : places.items()) {
        const Value worn = wornAt(place["place"]);
        sums.addAll(worn["basicMagicId"], worn["basicMagicPar"]);
        // Places with nothing worn are entered too, because the suit below hangs on the whole
        // group.
        set.add({}, worn["lv"]);
    }
    std::string text = block(group["name"].str(), sums);
    // The suit follows the lowest level of the group: worn levels 3, 2 and 4 look up the suit of
    // level 2. With a lowest level of 0 none is looked up and the text ends after the attributes.
    if (Value suit = set.lowest() > 0 ? getGameZhenBaoSuit(group["index"], set.lowest()) : Value())
        text += suit["conDesc"].str() + "<br/>" + MyUtil::getMagicAttrLines(suit["basicMagicId"], suit["basicMagicPar"]);
    return text;
}

void showPlace(Node cell, const Value& highest) {
    const Value worn = wornAt(highest["place"]);
    // An empty place shows its highest treasure, grey and locked, as the goal; a filled one shows
    // what is worn, even if its level is lower.
    const Value id = (worn ? worn : highest)["id"];
    MyUtil::setItemInfo(cell.get("node_item"), {.id = id, .is_bind = 0, .showEffect = bool(worn)}).setGray(!worn);
    cell.get<Text>("txt_name").set(ItemConst::getItemName(id)).setColor(MyUtil::getItemQualityColor4b(id));
    cell.get("img_lock").setVisible(!worn);
}

}  // namespace

class Panel_xszc_tujian : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xszc_tujian.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/xszc_bg_1.png", true);
        MyUtil::bindHelp(widget.get("btn_help"), "xszc_tujian");
        places_ = Com_listView(widget.get("list_place"), List{}, showPlace);
        groups_ = Com_listView(widget.get("list_group"), groupEntries(), [this](Node cell, const Value& group, int index) {
            constexpr Color kChosen{244, 192, 80}, kOther{147, 113, 82};
            // Colour and tab image are read from shown_ when the cell is drawn, so a change of
            // shown_ has no effect here until groups_ is refreshed.
            cell.get<Text>("title").set(group["name"]).setColor(index == shown_ ? kChosen : kOther);
            cell.get("img_element").setVisible(group["type"] == kOfElements);
            showArtOver(cell.get("img_tab"), index == shown_ ? "zongxiangtab1.png" : "tabzongxiang.png");
        });
        groups_.addSelectListener([this](Node, const Value& group, int index) { chooseGroup(group, index); });
        return widget;
    }

    void onOpen(const Value&) override {
        const Value event = ActiveManager::getYunYingDataByAlone(kTreasureEvent);
        const Node go = widget.get("btn_go").onClick([event] { MyUtil::doLinkCmd(List{"open", event["panelType"], event["id"]}); });
        // Needs both a running event and a window known under its name; otherwise the tap would
        // have nowhere to lead.
        MyUtil::setButtonEnable(go, event && Panels::known(ActiveManager::getAloneName(kTreasureEvent).str()));
        groups_.setSelected(1);
    }

private:
    void chooseGroup(const Value& group, int index) {
        // This entry can be tapped but not chosen: shown_ stays, and markSelected below moves the
        // mark back. With group 2 shown, a tap here gives the hint and leaves 2 marked.
        if (group["index"] == kComingSoon) {
            MyUtil::showTxtTips(LangConst["txt_huanchong_txt_4"]);
        } else {
            shown_ = index;
            const Value places = placesOf(group["index"].i());
            places_.setData(places);
            SetText::showIn(widget.get("list_attr"), totalBlock() + "<br/>" + groupBlock(group, places));
        }
        groups_.markSelected(shown_).refresh();
        widget.get("lay_element").setVisible(groups_.getData()[shown_]["type"] == kOfElements && !net().checkIsOpenYuanSu());
    }

    // A position in groups_, counted from 1, and not the index that the treasure table gives the
    // group.
    int shown_ = 1;
    Com_listView groups_, places_;
};
PAGE(Panel_xszc_tujian);
