// The guide's overlay: it keeps the pointers, rows of GameGuideArrow, and watches the touches that end them without taking any.
// It is opened with {doInfo = {"1", arrow id}, cfg = the step that asks}, once for each pointer, and closes after the last one.
//
//     panel, node          the target: a path of names and list positions, "lay_fight,Panel_mubiao,list_near,2"
//     subPanel             the node that gets the pointer, in place of the panel's root
//     arrowtype, dir       0 an arrow, else a bubble; its side (pointer.h), and from there offsetX and offsetY
//     isLight              1 with a frame around the target, 2 the frame leads; guideEffect 1: a frame closes in on it
//     tirggerTime          ms until it taps the target itself; with clickPars -1 it resumes the main task instead
//     check                a step that must pass, or its turn goes to the next one
//     nextId               follows it, unless the step nextCheckId passes: then it comes again
//
// A panel may find its targets itself, with var["getGuideTarget"](path), and a target may tell whether it shows, with the field
// "checkIsVisible". Others call removeArrowById, removeArrowByGroup, getArrowById, getArrowByPanel and aimAgain through callPanel.
#include <cmath>
#include <map>
#include <set>

#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/guide.h"
#include "app/manager/guide/GuideManager.h"
#include "app/panels/guide/pointer.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/input.h"

using GameConfigManager::getGameGuideArrow;
using GuideManager::checkGuideById;

namespace {

// Lists of cells count from 1, plain ones from 0.
Node stepInto(Node node, const Value& step) {
    if (std::isnan(numberOf(step.str(), NAN))) return node.find(step.str());
    if (scene::isKind(node, PageView::kKind)) return node.as<PageView>().page(step.i() + 1);
    if (!scene::isKind(node, ListView::kKind)) return {};
    Com_listView list(node.id());
    return list.getItemNums() > 0 ? list.getItemByIndex(step.i()) : list.item(step.i() + 1);
}

Node findTarget(const Panel& panel, const Value& path) {
    if (Value lookUp = panel.var["getGuideTarget"]) return Node(lookUp(path));
    Node node = LayerManager::getTargetNode(panel.name, path[1]);
    for (size_t step = 2; node && step <= path.size(); ++step) node = stepInto(node, path[step]);
    return node;
}

bool isVisible(Node target) {
    Value ownTest = target.fields()["checkIsVisible"];
    return ownTest ? bool(ownTest()) : target.visible();
}

void scrollTo(Node target) {
    for (Node parent = target.parent(); parent; parent = parent.parent())
        if (scene::isKind(parent, ScrollView::kKind)) parent.as<ScrollView>().jumpTo(target);
}

void resumeMainTask() {
    TaskControl::setStopAutoTaskStatus(true);
    if (MainRole::getState() == Const::STATE_IDLE && !LayerManager::isPanelOpened("Panel_yabiao_tab"))
        TaskControl::beginAutoMainTask({}, true);
}

void clickForPlayer(const Value& row, Node target) {
    constexpr int kResumes = -1, kAtTasks = 2;
    const Value how = row["arrowtype"].i() == 0 ? row["clickPars"] : Value();
    const bool fights = MainRole::_autoFight || MainRole::_attackTargetId;     // and stands still between two blows
    if (fights && (how == kResumes || row["groupid"] == kAtTasks)) return;
    if (how == kResumes) return resumeMainTask();
    if (target.hasClick()) return target.click();
    if (Value task = how && target ? TaskControl::getTaskById(target.fields()["taskData"]["id"]) : Value()) TaskControl::doTaskAction(task);
}

}  // namespace

class Panel_guide : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_guide.csb");
        initTouch();
        var.set("removeArrowById", [this](const Value& id) { removeArrowById(id.str()); });
        var.set("removeArrowByGroup", [this](const Value& group) { removeArrowByGroup(group); });
        var.set("aimAgain", [this](const Value& panel) { aimAgain(panel); });
        var.set("getArrowById", [this](const Value& id) { return arrows_.contains(id.str()) ? Value(arrows_[id.str()].arrow) : Value(); });
        var.set("getArrowByPanel", [this](const Value& panel) { return getArrowByPanel(panel); });
        on(EVENT_GUIDE_CLOSE, [this](const Value& event) { removeArrowByGroup(event["groupId"]); });
        on(EVENT_GUAJI_XUNLU, [this](const Value& event) { handleAutoFightChange(event["params"]); });
        return widget;
    }

    void onUpdate(const Value& request) override {
        step_ = request["cfg"];
        onUpdateArrow(request["doInfo"][2]);
    }

    void onClose(bool) override {
        for (const std::string& id : idsWhere([](const ShownArrow&) { return true; })) takeAway(id);
    }

private:
    struct ShownArrow {
        Value row;
        Node btn, arrow, arrow_light;
        Value guide_cfg;
        bool touched = false;                      // a touch has begun on its target
    };

    // Showing ------------------------------------------------------------------------------------------------------

    void onUpdateArrow(const Value& first) {
        std::set<std::string> visited;
        for (Value row = getGameGuideArrow(first); row && visited.insert(row["id"].str()).second; row = getGameGuideArrow(row["nextId"])) {
            if (!row["check"] || checkGuideById(row["check"])) return show(row);
            if (comesAgain(row)) return;
        }
    }

    static bool comesAgain(const Value& row) { return row["nextCheckId"] && checkGuideById(row["nextCheckId"]); }

    Pointing getAddNode(const Value& row) const {
        const Panel* panel = LayerManager::getPanelByName(row["panel"].str());
        if (!panel || arrows_.contains(row["id"].str())) return {};
        Node target = findTarget(*panel, util::splitList(row["node"], ","));
        if (!target || !isVisible(target)) return {};
        Node inner = row["subPanel"] ? panel->widget.find(row["subPanel"].str()) : Node();
        return {row, target, inner ? inner : panel->widget};
    }

    void show(const Value& row) {
        Pointing pointing = getAddNode(row);
        if (!pointing.target) return;
        scrollTo(pointing.target);
        std::string id = row["id"].str();
        Node pointer = row["arrowtype"].i() == 0 ? createArrow(widget.get("arrow_node"), pointing)
                                                 : createBubble(widget.get("bubble"), pointing);
        Node light = row["isLight"] ? createLight(widget.get("arrow_light"), pointing.target) : Node();
        pointer.fields().set("target", pointing.target);
        arrows_[id] = {row, pointing.target, pointer, light, step_};

        if (row["guideEffect"] == 1) showGuideAction(widget.get("img_line"), pointing);
        if (Value ms = row["tirggerTime"]) {
            if (ms.num() <= 0) pointer.setVisible(false);
            pointer.after(ms.num() / 1000, whileOpen([this, pointing] { timeIsUp(pointing); }));
        }
        if (pointer.visible()) hideWithTarget(pointer, pointing.target);
        pointer.onExit(whileOpen([this, id] {
            if (arrows_.contains(id)) removeArrowById(id, true);
        }));
    }

    // A part of the HUD may fold its buttons away and stay itself.
    void hideWithTarget(Node pointer, Node target) const {
        constexpr double kSeconds = 0.1;
        pointer.every(kSeconds, whileOpen([pointer, target](double) { pointer.setVisible(!target || target.shown()); }));
    }

    Value getArrowByPanel(const Value& panel) const {
        List found;
        for (const auto& [id, shown] : arrows_)
            if (shown.row["panel"] == panel) found.push(shown.arrow);
        return found;
    }

    // What ends a pointer ------------------------------------------------------------------------------------------

    void initTouch() {
        auto began = [this](const Touch& touch) { return onTouchBegin(touch.point); };
        auto ended = [this](const Touch& touch) { onTouchEnded(touch.point); };
        Input::listen(widget.get("layer_touch"), {.began = began, .ended = ended});
    }

    static bool isOn(const ShownArrow& shown, Vec2 point) { return shown.btn.shown() && shown.btn.hit(point); }

    bool onTouchBegin(Vec2 point) {
        for (auto& [id, shown] : arrows_) shown.touched = shown.touched || isOn(shown, point);
        return true;
    }

    void onTouchEnded(Vec2 point) {
        for (const std::string& id : idsWhere([point](const ShownArrow& shown) { return shown.touched && isOn(shown, point); }))
            removeArrowById(id);
    }

    void timeIsUp(const Pointing& pointing) {
        auto onTarget = idsWhere([&](const ShownArrow& shown) { return shown.btn == pointing.target; });
        clickForPlayer(pointing.row, pointing.target);
        for (const std::string& id : onTarget) removeArrowById(id);
    }

    void handleAutoFightChange(const Value& params) {
        if (params["mType"] == "autoFight" || MainRole::_autoFight) return;
        for (const char* id : {"guajiSetArrow1", "guajiSetArrow4", "allmapguajiSet1"}) removeArrowById(id);
    }

    // Removing -----------------------------------------------------------------------------------------------------

    template <class Test> std::vector<std::string> idsWhere(const Test& passes) const {
        std::vector<std::string> ids;
        for (const auto& [id, shown] : arrows_)
            if (passes(shown)) ids.push_back(id);
        return ids;
    }

    ShownArrow takeAway(const std::string& id, bool notRemove = false) {
        ShownArrow shown = std::move(arrows_.extract(id).mapped());
        if (!notRemove) {
            shown.arrow.remove();
            shown.arrow_light.remove();
        }
        return shown;
    }

    // Nothing follows them.
    void removeArrowByGroup(const Value& group) {
        for (const std::string& id : idsWhere([&](const ShownArrow& shown) { return shown.row["groupid"] == group; })) takeAway(id);
    }

    // "notRemove": its nodes are going with their panel.
    void removeArrowById(const std::string& id, bool notRemove = false) {
        if (id == "bossTreasureArrow") net().dispatchEvent(EVENT_BOSS_TREATURE_TICK);
        if (!arrows_.contains(id)) return;
        ShownArrow shown = takeAway(id, notRemove);
        if (shown.guide_cfg) shown.guide_cfg.set("lastTime", game::getTime());
        soon([this, row = shown.row] { onUpdateArrow(comesAgain(row) ? row["id"] : row["nextId"]); });
    }

    // A list of that panel has new rows.
    void aimAgain(const Value& panel) {
        for (const std::string& id : idsWhere([&](const ShownArrow& shown) { return shown.row["panel"] == panel; }))
            soon([this, row = takeAway(id).row] { show(row); });
    }

    void soon(std::function<void()> next) {
        constexpr double kPause = 0.2;
        ++following_;
        widget.after(kPause, [this, next = std::move(next)] {
            next();
            if (--following_ == 0 && arrows_.empty()) close();
        });
    }

    std::map<std::string, ShownArrow> arrows_;
    Value step_;                                   // of the last request
    int following_ = 0;                            // removals whose next pointer is still to come
};

static Value samplePointer() { return {{"doInfo", List{"1", "tuoguanArrow1"}}}; }
PANEL(Panel_guide, .layerLv = 4, .zorder = 900, .openNoSound = 1, .closeNoDelay = true, .notAutoClose = true, .sample = samplePointer);
