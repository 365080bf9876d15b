// The element shields of the selected monster, in place of the HUD's team list: {avatarId}.
#include <algorithm>

#include "app/panels/boss/elements.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/widgets/fit_to_rows.h"
#include "app/ui/window.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace BossHall;

// onUpdate() takes the target, updateUI() reads its shields from the avatar and showShields()
// hands them to the list. The shield event runs the last two steps again for the same target.
class Panel_yuansu_boss_dun : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_monster_yuansu.csb"), Tab::Boss);
        list_ = Com_listView(widget.get("list"), List{}, {.fadeIn = false}, showShield);
        on(EVENT_NOTIFY_YUANSUDUN_CHANGE, [this] { updateUI(); });
        on(EVENT_CLOSE_MINI_DUN, [this] { close(); });
        on(EVENT_PANEL_CLOSED, [this](const Value& event) {
            if (event["pName"] == "Panel_ghosthead") close();
        });
        return widget;
    }

    void onUpdate(const Value& args) override {
        // An unset target_ doesn't count as a match, so the first call gets through even without
        // an id.
        if (target_ && args["avatarId"] == target_) return;
        target_ = args["avatarId"];
        updateUI();
    }

private:
    void updateUI() {
        // Looked up anew each time, as the monster may have gone since the last update; then the
        // panel closes.
        Avatar avatar = CCGhostManager::getPixesGhostByID(target_);
        if (!avatar) return close();

        List shields;
        bool holds = false;
        for (int kind = 1; kind <= Elements::kCount; ++kind) {
            double left = avatar.NetAttr(kElements[kind - 1].shield).num();
            double most = avatar.NetAttr(kElements[kind - 1].mostShield).num();
            // A used-up shield keeps its row, as the maximum decides: 0 of 500 is listed, while an
            // element with a maximum of 0 is not.
            if (most > 0) shields.push({{"kind", kind}, {"left", left}, {"most", most}});
            holds = holds || left > 0;
        }
        showShields(shields);

        // A monster without any shields doesn't count as empty; it must have had some, all of them
        // now at 0.
        bool isEmpty = !shields.empty() && !holds;
        // Called on the change to empty, not again on each event that finds the shields still
        // down.
        if (isEmpty && !wasEmpty_) LayerManager::callPanel("minitask", "showTeamGroupNoClost");
        wasEmpty_ = isEmpty;
    }

    void showShields(const Value& shields) const {
        // Has to come before setData(), since the list's old data tells whether the number of rows
        // changes.
        if (shields.size() != list_.getData().size()) {
            fitToRows(list_, shields.size());
            fitBand();
        }
        list_.setData(shields);
    }

    static void showShield(Node cell, const Value& shield) {
        constexpr int kDimmed = 150;               // so that the numbers can be read
        const Element& element = kElements[shield["kind"].i() - 1];
        showWordedArt(cell.get("img_type"), formatText("txt_bar_%d.png", {shield["kind"]}), element.name);
        cell.get("txt_words").setColor(element.color);
        Image fill = cell.get<Image>("Image_6");
        // If the element's own bar picture can't be loaded, a pale bar is tinted with its colour.
        bool painted = fill.load(formatText("img_bar_%d.png", {shield["kind"]})).loaded();
        if (!painted) fill.load("bar.pale").setColor(element.color).setOpacity(kDimmed);
        Node bar = cell.get("dun_bar");
        // updateUI() lists just shields with a maximum above 0, so the division is defined. 200 of
        // 400 fills half the bar, and more than the maximum fills no more than all of it.
        double share = std::clamp(shield["left"].num() / shield["most"].num(), 0.0, 1.0);
        fill.setSize({bar.width() * static_cast<float>(share), bar.height()}).setVisible(share > 0);
        cell.get<Text>("txt_desp").set(formatText("%d/%d", {shield["left"], shield["most"]}));
    }

    Com_listView list_;
    Value target_;
    bool wasEmpty_ = false;
};

// Selects the first monster found nearby and hands over its id; with none around, the id is empty.
static Value aimAtAMonster() {
    NetCC::Ids near = NetCC::getNearGhost(Const::GHOST_MONSTER);
    Value id = near.empty() ? Value() : Value(near.front());
    CCGhostManager::selectSomeOne(id);
    return Record{{"avatarId", id}};
}
MAP_TRACKER(Panel_yuansu_boss_dun, .sample = aimAtAMonster, .sampleMap = "m34801");
