// The hints at growing stronger, beside the skills. A tap follows one and drops it.
#include <algorithm>

#include "app/manager/guide/hints.h"
#include "app/myutil/commands.h"
#include "app/ui/window.h"

// Lists hints that come with onUpdate or, while the panel is open, with EVENT_STRONGER_PLAYER;
// both lead to refreshList. That turns the record into a sorted list, stops if nothing has
// changed, and otherwise resizes the panel before it sets the rows. An empty record closes the
// panel. A tap leads to follow, which runs the hint's command, removes the hint by its key and
// closes the panel.
class Panel_up_tips : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_up_tips.csb");
        ListOptions options{.spaceY = kGap, .hideTailItem = true, .fadeIn = false};
        list_ = Com_listView(widget.get("list"), List{}, options, [this](Node row, const Value& hint) {
            row.setName(hint["title"].str());      // for the guide's arrows
            row.get<Button>("btn_hint").setTitle(hint["title"].str()).onClick([this, hint] { follow(hint); });
        });
        on(EVENT_STRONGER_PLAYER, [this](const Value& event) { refreshList(event["list"]); });
        return widget;
    }

    void onUpdate(const Value& event) override { refreshList(event["list"]); }

private:
    static constexpr float kGap = 4, kMargin = 8, kRowHeight = 44;

    void refreshList(const Value& strongList) {
        List hints;
        for (const auto& [key, hint] : strongList.fields()) {
            // The key goes into the hint itself, because the sort below and later follow need it
            // there.
            hint.set("key", key.text());
            hints.push(hint);
        }
        if (hints.empty()) return close();
        // A fixed order, descending by key, also lets the comparison below ignore the order in
        // which the fields came.
        hints.sort([](const Value& a, const Value& b) { return a["key"].str() > b["key"].str(); });
        if (hints.same(list_.getData())) return;   // every change of the bag announces the list, also under the player's finger
        fitTo(hints.size());
        list_.setData(hints);
        // Panel_guide takes away its pointers at this panel and, 0.2 seconds later, looks their
        // targets up again among the new rows.
        LayerManager::callPanel("Panel_guide", "aimAgain", name);
    }

    void fitTo(size_t hints) const {
        constexpr size_t kMostRows = 4;
        // The last row has no gap below it: 2 hints give 2 * 48 - 4 = 92, and from 4 on the height
        // stays at 188. Zero hints would give -4, but refreshList returns before that.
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
