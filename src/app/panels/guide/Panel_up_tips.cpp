// The hints at growing stronger, beside the skills. A tap follows one and drops it.
#include <algorithm>

#include "app/manager/free_hands.h"
#include "app/manager/guide/hints.h"
#include "app/myutil/commands.h"
#include "app/myutil/place.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "engine/input.h"

class Panel_up_tips : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_up_tips.csb");
        ListOptions options{.spaceY = kGap, .hideTailItem = true, .fadeIn = false};
        list_ = Com_listView(widget.get("list"), List{}, options, [this](Node row, const Value& hint) {
            row.setName(hint["title"].str());      // for the guide's arrows
            row.get<Button>("btn_hint").setTitle(hint["title"].str()).onClick([this, row, hint] { follow(meant(row, hint)); });
        });
        on(EVENT_STRONGER_PLAYER, [this](const Value& event) { refreshList(event["list"]); });
        MyUtil::clickOtherPlace(widget, [this](const Touch& touch) { closeBeside(touch.point); });
        on(EVENT_KEYBOARD_DOWN, [this](const Value& event) { closeOnKey(event); });
        on(EVENT_PANEL_OPENED, [this] {
            if (FreeHands::windowIsOpen()) close();            // half covered it would take no tap
        });
        return widget;
    }

    void onUpdate(const Value& event) override { refreshList(event["list"]); }

private:
    static constexpr float kGap = 4, kMargin = 8, kRowHeight = 44;

    // A window above takes Escape first.
    void closeOnKey(const Value& event) {
        if (event["key"] != Input::kEscape || event["taken"]) return;
        event.set("taken", true);
        close();
    }

    // Its button closes it, too.
    void closeBeside(Vec2 point) {
        const Panel* skills = LayerManager::getMiniSkill();
        const Node button = skills ? skills->widget.find("btn_tisheng") : Node();
        if (!widget.hit(point) && !(button && button.hit(point))) close();
    }

    void refreshList(const Value& strongList) {
        List hints;
        for (const auto& [key, hint] : strongList.fields()) {
            hint.set("key", key.text());
            hints.push(hint);
        }
        if (hints.empty()) return close();
        hints.sort([](const Value& a, const Value& b) { return a["key"].str() > b["key"].str(); });
        if (hints.same(list_.getData())) return;   // every change of the bag announces the list, also under the player's finger
        rememberPlaces();
        fitTo(hints.size());
        list_.setData(hints);
        LayerManager::callPanel("Panel_guide", "aimAgain", name);
    }

    void rememberPlaces() {
        before_.clear();
        movedAt_ = game::getTime();
        int index = 0;
        for (const Node& row : list_.getItems())
            if (const Value hint = list_.getData()[++index]) before_.emplace_back(row.worldBox(), hint);
    }

    // What stood there when the hand set out: the rows may have moved meanwhile.
    Value meant(const Node& row, const Value& hint) const {
        constexpr double kOnTheWay = 400;          // ms
        if (game::getTime() - movedAt_ > kOnTheWay) return hint;
        const Vec2 point = row.worldBox().centre();
        for (const auto& [box, earlier] : before_)
            if (box.contains(point)) return earlier;
        return hint;
    }

    void fitTo(size_t hints) const {
        constexpr size_t kMostRows = 4;
        float height = static_cast<float>(std::min(hints, kMostRows)) * (kRowHeight + kGap) - kGap;
        list_.setSize({list_.width(), height});
        for (Node frame : {widget, widget.get("img_bg")}) frame.setSize({frame.width(), height + 2 * kMargin});
    }

    void follow(Value hint) const {
        MyUtil::clickTaskAction(hint["cmd"]);
        GuideManager::removeStrongByKey(hint["key"].str());
        close();
    }

    Com_listView list_;
    std::vector<std::pair<Rect, Value>> before_;   // the places of the rows until they moved last
    double movedAt_ = 0;                           // ms
};

static Value sampleHints() {
    Value hints = Record{};
    hints.set("qianghua", {{"title", LangConst("player_up_qh")}, {"cmd", List{"open", "Panel_casting_base", 1}}});
    hints.set("level", {{"title", LangConst("player_up_level")}, {"cmd", List{"open", "Panel_role", 2}}});
    hints.set("hero", {{"title", LangConst("player_up_hero")}, {"cmd", List{"open", "Panel_pet_base", 1}}});
    hints.set("fsqianghua", {{"title", LangConst("player_up_fsqh")}, {"cmd", List{"open", "Panel_casting_base", 3}}});
    return {{"list", hints}};
}
PANEL(Panel_up_tips, .layerLv = 1, .zorder = 110, .align = PanelAlign{{0.5f, 0}, {1, 0}, {-240, 372}}, .needAdapt = 10,
      .sample = sampleHints);
