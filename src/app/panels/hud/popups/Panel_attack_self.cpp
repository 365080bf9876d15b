// The enemy players who strike the player just now; a tap aims at one. Each hit opens it anew with {attack_player}.
#include <algorithm>

#include "app/server_days.h"
#include "app/ui/window.h"
#include "engine/actions.h"
#include "native/world/avatars.h"

using namespace Const;

namespace {

constexpr size_t kMost = 3;
// Counted from an attacker's latest hit, not from the first.
constexpr double kForgottenAfterMs = 5000;

bool isEnemy(const CCNetGhost& player) { return player.NetAttr(net_pk_relation) == PK_ENEMY; }

void rock(Node sword, float firstDegrees) {
    sword.run(act::forever(act::sequence({act::rotateTo(0.2, firstDegrees), act::rotateTo(0.2, -firstDegrees)})));
}

void showHealth(Node cell, const CCNetGhost& player) {
    // A value that is not known yet counts as 1: with both missing the bar is full, and the
    // division never meets a missing maximum.
    auto valueOf = [&](int key) { return player.NetAttr(key).isNumber() ? player.NetAttr(key).num() : 1; };
    Com_progressBar(cell.get("blood")).setAmount(valueOf(net_hp), valueOf(net_maxhp));
}

// Fills one card of the list. The id is copied into the click handler, which runs long after
// player has gone out of scope.
void showAttacker(Node cell, const Value& entity) {
    CCNetGhost player(entity);
    cell.get<Text>("txt_name").set(net().getRealName(player.NetAttr(net_name)));
    cell.get("img_bg").onClick([id = player.NetAttr(net_id)] { CCGhostManager::selectSomeOne(id); });
    showHealth(cell, player);
    // A card can be filled again on a later redraw. The mark lives on the card itself, so that its
    // swords are set rocking once and endless actions do not pile up.
    if (cell.fields()["rocks"]) return;
    cell.fields().set("rocks", true);
    rock(cell.get("dao_1"), -10);
    rock(cell.get("dao_2"), 10);
}

// Hits enter through onUpdate(); events and a timer take attackers out through removeIf(). Both
// end in redraw(), which closes the panel when nobody is left.
class Panel_attack_self : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_attack_self.csb");
        list_ = Com_listView(widget.get("list"), List{}, {.fadeIn = false}, showAttacker);
        return widget;
    }

    void onOpen(const Value&) override {
        LayerManager::close("Panel_xsbosstip");
        auto removeEntity = [this](const Value& event) {
            removeIf([id = event["par"][net_id]](const Attacker& attacker) { return attacker.id() == id; });
        };
        on({EVENT_REMOVE_ATTACKER, EVENT_GHOST_DIE, EVENT_GHOST_REMOVE}, removeEntity);
        on(EVENT_PK_RELATION_CHANGE, [this] { removeIf([](const Attacker& attacker) { return !isEnemy(attacker.player); }); });
        on(EVENT_NOTIFY_INJURY, [this](const Value& event) {
            // Items of the list count from 1 and stand in the order of attackers_, because
            // redraw() fills it from there. Only the bar changes, so the list need not be built
            // anew.
            for (int index = 1; const Attacker& attacker : attackers_)
                if (Node cell = list_.getItemAtIndex(index++); attacker.id() == event["id"]) showHealth(cell, attacker.player);
        });
        on(EVENT_SELF_DEAD, [this] { close(); });
        on(EVENT_MAP_ENTER, [this] { close(); });
        // Checked once a second, so a card goes between 5 and about 6 seconds after the last hit.
        widget.every(1, [this](double) {
            removeIf([now = game::getTime()](const Attacker& attacker) { return now - attacker.hitAt >= kForgottenAfterMs; });
        });
    }

    void onUpdate(const Value& args) override {
        CCNetGhost player(args["attack_player"]);
        if (!player) return;
        auto known = std::ranges::find(attackers_, player.NetAttr(net_id), &Attacker::id);
        // A known attacker keeps his place and only his time is renewed, so cards do not jump
        // about under the finger. A new one goes to the front, if he is an enemy.
        if (known != attackers_.end()) known->hitAt = game::getTime();
        else if (isEnemy(player)) attackers_.insert(attackers_.begin(), {player, game::getTime()});
        // One is added at most, so taking off one is enough. The last is the one who joined first,
        // even if he has struck again since: with C, B, A on show, D pushes out A.
        if (attackers_.size() > kMost) attackers_.pop_back();
        redraw();
    }

private:
    struct Attacker {
        CCNetGhost player;
        double hitAt;                              // ms
        Value id() const { return player.NetAttr(net_id); }
    };

    void removeIf(const std::function<bool(const Attacker&)>& goes) {
        if (std::erase_if(attackers_, goes) > 0) redraw();
    }

    // The list is no wider than its cards, so the map beside them takes taps.
    void redraw() {
        // This also closes a panel that was opened by a hit from someone who is no enemy.
        if (attackers_.empty()) return close();
        List players;
        for (const Attacker& attacker : attackers_) players.push(attacker.player);
        // Two cards make the list two card widths wide.
        list_.setSize({list_.getItemSize().w * static_cast<float>(players.size()), list_.height()});
        list_.setData(players);
    }

    Com_listView list_;
    std::vector<Attacker> attackers_;              // the newest first
};

Value sample() {
    // The relation must be PK_ENEMY, or onUpdate() would not take the sample in and the panel
    // would close at once. Its health bar stands at 7 of 10.
    CCNetGhost enemy = CCNetGhost::create();
    for (const auto& [key, value] :
         {std::pair<int, Value>{net_id, "r3"}, {net_name, "血手"}, {net_pk_relation, PK_ENEMY}, {net_hp, 7}, {net_maxhp, 10}})
        enemy.set(key, value);
    return {{"attack_player", enemy}};
}

}  // namespace

PAGE(Panel_attack_self, .sample = sample);
