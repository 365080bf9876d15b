// The constellations: one chain of star points, broken through one after the other for attributes and skills.
#include <cmath>
#include <map>
#include <numbers>

#include "app/manager/config/ascension.h"
#include "app/manager/config/skills.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

constexpr int kSlots = 7;
constexpr Color kLit{255, 214, 110}, kDark{70, 76, 96};

// One number holds the whole progress: at level 9 the points with index 1 to 9 are lit, 10 is the
// next, and those after it are neither.
bool isLit(const Value& point) { return net().mXingXiuLv >= point["index"].i(); }
bool isNext(const Value& point) { return point["index"].i() == net().mXingXiuLv + 1; }
bool canBreakThrough(const Value& point) { return isNext(point) && net().checkXingXiuUpgrade(); }

// Answers its name with its level.
std::string showSkill(Node place, const Value& skillId) {
    Value row = getSkillById(skillId);
    MyUtil::setSkillModeInfo(place, {.skillId = skillId});
    return formatText("%s LV.%d", {row["name"], row["lv"].i()});
}

// In words, for where the art is missing.
std::string nameOf(const Value& point) { return LangConst["xingxiu_names"][point["type"]].str(); }

// Half the way from a point to its neighbour.
void addLine(Node slot, Node neighbour, const char* name) {
    // For a way of (30, 40) the distance is 50, so the line is 25 long. atan2 gives about 53
    // degrees counted counterclockwise, and the minus turns that into the rotation of the node,
    // -53.
    Vec2 way = neighbour.position() - slot.position();
    Node line = slot.add(ColorLayer::create(kDark, {std::hypot(way.x, way.y) / 2, 3}), -1, name);
    // Anchored at the middle of its left end, the line starts in the centre of the slot and turns
    // about that point.
    line.setAnchor({0, 0.5f}).setPosition(slot.width() / 2, slot.height() / 2);
    line.setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
}

}  // namespace

// Progress is the single level net().mXingXiuLv, and what is lit, next or payable is derived from
// it at each drawing. The choice is kept apart, as constellation and star. A redraw runs from the
// left list to its selection listener, then to the seven points and the details of the chosen one.
// Clicking a point redraws only the details. A breakthrough raises the level and starts again at
// the left list.
class Panel_xingxiu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_xingxiu.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/xingxiu_bg.jpg", true);
        MyUtil::bindHelp(widget.get("btn_help"), "xingxiu_main");
        for (int star = 1; star <= kSlots; ++star) {
            slotAt(star).onClick([this, star] { PointCallBack(star); });
            // Each link is made of two halves: between stars 2 and 3 lie the img_line_0 of slot 2
            // and the img_line of slot 3. Each half takes the colour of its own point, so the link
            // is half lit while only star 2 is. The bounds leave out neighbours 0 and 8.
            if (star > 1) addLine(slotAt(star), slotAt(star - 1), "img_line");
            if (star < kSlots) addLine(slotAt(star), slotAt(star + 1), "img_line_0");
        }
        widget.get("btn_tupo").onClick([this] { CallBackTuPo(); });
        widget.get("btn_txt_go").onClick([this] { goToBoss(); });
        widget.get("btn_zong_skill").onClick([this] { updateZongSkillShow(); });

        tbData = getGameXingXiu();
        // Has to run before updateLeft, which selects nCurSelLeft in the list and draws from it.
        calSelLeftMid();
        updateLeft();
        list_.jumpToIndex(nCurSelLeft);
        return widget;
    }

private:
    Node slotAt(int star) const { return widget.get("item_" + std::to_string(star)); }
    Value chosen() const { return tbData[nCurSelLeft][nCurSelMid]; }

    void calSelLeftMid() {
        Value point = getGameXingXiuByIndex(net().mXingXiuLv + 1);
        // Behind the last point there is no next one, so the last point reached is chosen. If that
        // is missing too, the choice stays at constellation 1, star 1.
        if (point.empty()) point = getGameXingXiuByIndex(net().mXingXiuLv);
        if (point.empty()) return;
        nCurSelLeft = point["type"].i();
        nCurSelMid = point["star"].i();
    }

    void updateLeft() {
        Value next = getGameXingXiuByIndex(net().mXingXiuLv + 1);
        auto showEntry = [this, next](Node cell, const Value&, int type) {
            Value first = tbData[type][1];
            MyUtil::loadTextureToVirutalSize(cell.get("img_icon"), first["typeImageName"], true);
            cell.get<Text>("txt_name").set(nameOf(first));
            // At most one constellation gets the dot, the one that holds the next point, and only
            // while the breakthrough is possible.
            RedNodeManager::showRed(cell, next["type"] == type && canBreakThrough(next), {-6, -6});
        };
        list_ = Com_listView(widget.get("left_list"), static_cast<int>(tbData.size()), {.fadeIn = false}, showEntry);
        // The middle and the details are drawn from this listener, so it is attached before the
        // entry is selected.
        list_.addSelectListener([this](Node, const Value&, int type) { onSelectedLeft(type); }).setSelected(nCurSelLeft);
    }

    void onSelectedLeft(int type) {
        // Only a real change goes back to star 1. When calSelLeftMid has chosen constellation 3,
        // star 5, selecting entry 3 finds the same type and keeps star 5.
        if (type != nCurSelLeft) nCurSelMid = 1;
        nCurSelLeft = type;
        for (int other = 1; other <= list_.getItemNums(); ++other) {
            Node mark = list_.getItemAtIndex(other).get("img_selected").setVisible(false);
            if (other == type) showArtOver(mark, tbData[type][1]["selImage"].str());
        }
        updateMidPoint();
        updateSelect();
    }

    void updateMidPoint() const {
        Value points = tbData[nCurSelLeft];
        for (int star = 1; star <= kSlots; ++star) {
            Value point = points[star];
            // A constellation may have fewer points than slots: with five, slots 6 and 7 are
            // hidden, and slot 5 also hides its line towards the missing sixth.
            Node slot = slotAt(star).setVisible(bool(point));
            RedNodeManager::showRed(slot, canBreakThrough(point));
            slot.get("img_liang").setVisible(isLit(point));
            slot.get("img_hei").setVisible(!isLit(point));
            slot.get<Text>("txt_name").set(point["name"]);
            slot.child("img_line").setColor(isLit(point) ? kLit : kDark);
            slot.child("img_line_0").setColor(isLit(point) ? kLit : kDark).setVisible(bool(points[star + 1]));
        }
    }

    void PointCallBack(int star) {
        nCurSelMid = star;
        updateSelect();
    }

    void updateSelect() const {
        Value point = chosen();
        for (int star = 1; star <= kSlots; ++star) slotAt(star).get("img_selected").setVisible(star == nCurSelMid);
        updateConsume(point);
        widget.get<Text>("txt_skill").set(showSkill(widget.get("node_skill"), point["skillShow"]));
        widget.get<Text>("txt_title_name").set(point["name"]);
        widget.get<UIRichText>("list_add_attr").setString(MyUtil::getMagicAttrLines(point["magicIds"], point["magicPars"]));
        updateMidNameAndBtn(point);
    }

    void updateConsume(const Value& point) const {
        CostLine cost(widget.get("txt_cost"));
        // Shows only the first item and count of the point, and nothing once the point is lit or
        // when it needs no item.
        cost.show({.id = point["item"][1], .need = point["itemCnt"][1]}).setVisible(point["item"][1] && !isLit(point));
    }

    void updateMidNameAndBtn(const Value& point) const {
        showWordedArt(widget.get("Image_name"), point["typeMidImage"].str(), nameOf(point));
        // The button is enabled for the next point even when checkXingXiuUpgrade says no; only the
        // red dot asks for both.
        MyUtil::setButtonEnable(widget.get("btn_tupo"), isNext(point));
        RedNodeManager::showRed(widget.get("btn_tupo"), canBreakThrough(point));
    }

    // The server takes the next point, whichever is chosen. The choice stays on it afterwards.
    void CallBackTuPo() {
        // The level rises before the event goes out, so listeners already read the new one.
        auto store = [] {
            net().raiseXingXiu();
            net().dispatchEvent(EVENT_XINGXIU_SHENGJI);
        };
        ask(C_3451_NULL, {}, {.store = store, .draw = [this] { updateLeft(); }});
    }

    void goToBoss() const {
        // The text holds two numbers: "2_5" would open tab 2 with group 5.
        Value link = util::splitList(chosen()["map"], "_");
        LayerManager::open("Panel_jzboss_base", {{"xingxiu_tab", link[1].i()}, {"group_id", link[2].i()}});
        close();
    }

    void updateZongSkillShow() const {
        std::map<int64_t, Value> highest;          // the points, by the prefix of their skill
        for (const auto& [index, point] : getGameXingXiuBefByIndex(net().mXingXiuLv).fields()) {
            if (!point["skill"]) continue;
            // Skills whose ids differ only in the last three digits count as one: 300101 and
            // 300102 share the prefix 300, and the one from the point with the higher index stays.
            // The map is ordered by prefix, and so is the list shown.
            Value& kept = highest[point["skill"].i64() / 1000];
            if (point["index"].num() > kept["index"].num()) kept = point;
        }
        List skills;
        for (const auto& [prefix, point] : highest) skills.push(point["skill"]);

        Node box = popUp(widget, "UI_xingxiu_skills.csb", false);
        Com_listView(box.get("list_skill"), skills,
                     [](Node cell, const Value& skill) { cell.get<Text>("txt_cardname").set(showSkill(cell.get("node_icon"), skill)); });
    }

    Value tbData;                                  // the points, by constellation and star
    int nCurSelLeft = 1, nCurSelMid = 1;           // the chosen constellation, and its star
    Com_listView list_;
};
PANEL(Panel_xingxiu);
