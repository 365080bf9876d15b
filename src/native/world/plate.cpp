// Name plates and health bars. The native part makes their lines; the game dresses them in its callbacks.
#include <algorithm>
#include <cmath>
#include <optional>

#include "core/clock.h"
#include "core/format.h"
#include "engine/rects.h"
#include "native/events.h"
#include "native/world/figure.h"
#include "native/world/monster_quality.h"
#include "native/world/world.h"

using namespace Const;

namespace {

constexpr Size kBar{62, 7};
constexpr double kBloodTime = 6000;                // ms for which a blow shows the bar

}  // namespace

// A line of the plate by its name; without a text there is none.
Text Figure::line(std::string_view name, const std::string& text, float size, Color color) {
    Text label(plate.child(name).id());
    if (text.empty()) {
        label.remove();
        return {};
    }
    if (!label) {
        label = Text::create(text, size, color);
        label.setAnchor({0.5f, 0.5f});
        label.setOutline({12, 10, 16, 225}, 2);
        plate.add(label, 1, name);
    }
    label.set(text);
    return label;
}

// The plate of a drop is the drop itself, which also tells how many there are.
void Figure::nameDrop() {
    plate = sprite;
    std::string name = ghost.NetAttr(net_name).str();
    if (int count = number(net_show_count); count > 1) name += formatText("(%d)", {count});
    Text label = line("mNameLabel", name, 17, Color::hex(0xb8b4ac));
    label.setPosition(22, 46).setDrawnOver(Stage::view());
    NativeEvents::raise("set_item_name", id, label);
}

// Guild and fairy rank stand above a player's name, without a gap where one of them is missing.
void Figure::namePlayersRanks() {
    constexpr std::pair<const char*, int> kLines[]{{"mOtherLabel", net_guild_name}, {"mOther1Label", net_xianliname}};
    float up = 20;
    for (auto [name, key] : kLines) {
        Text rank = line(name, ghost.NetAttr(key).str(), 15, Color::hex(0x8fc4ff));
        if (!rank) continue;
        rank.setPosition(0, up);
        up += 18;
    }
}

void Figure::placePlate() {
    if (!plate) {
        plateStand = sprite.add(Node::create("plate stand"), 1000).setDrawnOver(Stage::view());
        plate = plateStand.add(Node::create("plate"));
    }
    plate.setPosition(TILE_CENTER_WIDTH, height() + (blood_ ? 14.f : 0.f));
    blood_.setPosition(TILE_CENTER_WIDTH - kBar.w / 2, height() - 6);
}

void Figure::rename() {
    if (!sprite || kind == GHOST_TRAP) return;
    if (kind == GHOST_ITEM) return nameDrop();
    placePlate();
    Color color = kind == GHOST_NPC ? Color::hex(0xffe066) : Color();
    Text label = line("mNameLabel", ghost.NetAttr(net_name).str(), 17, color);
    switch (kind) {
        case GHOST_THIS:
        case GHOST_PLAYER:
            namePlayersRanks();
            NativeEvents::raise("show_player_title", id, plate);
            break;
        case GHOST_HERO:
        case GHOST_FOLLOWER:
            line("mOtherLabel", ghost.NetAttr(net_guild_name).str(), 14, Color::hex(0x8fc4ff)).setPosition(0, 18);
            NativeEvents::raise("show_hero_title", id, plate);
            break;
        case GHOST_NPC: NativeEvents::raise("set_npc_name", id, label); break;
        default: NativeEvents::raise("set_monster_name", id, label);
    }
}

void Figure::showBlood() {
    bloodUntil_ = Clock::now() + kBloodTime;
    updateBlood();
}

void Figure::updateBlood() {
    double most = ghost.NetAttr(net_maxhp).num();
    double now = ghost.NetAttr(net_hp).num();
    bool wanted = !motion.dead() && most > 0 && (flag(net_show_hp) || Clock::now() < bloodUntil_);
    bool chosen = effects_.contains("selected");
    if (kind == GHOST_MONSTER)                     // ordinary monsters have their names shown when they matter
        plate.setVisible((!motion.dead() || flag(net_can_relive)) &&
                         (wanted || chosen || flag(net_show_name) || number(net_monster_quality) >= MonsterQuality::Elite));
    if (wanted != bool(blood_)) {
        if (wanted) {
            blood_ = sprite.add(ColorLayer::create({14, 10, 14, 200}, kBar), 999, "mBloodBg");
            blood_.add(ColorLayer::create(Color(), {kBar.w - 2, kBar.h - 2}), 0, "mBlood").setPosition(1, 1);
            blood_.add(ColorLayer::create({255, 255, 255, 70}, {kBar.w - 2, 2}), 1, "shine").setPosition(1, kBar.h - 3);
            bloodShown_ = 1;
        } else {
            blood_.remove();
            blood_ = {};
        }
        rename();                                  // the plate stands over the bar
        if (!blood_) return;
    }
    if (!wanted) return;
    double share = std::clamp(now / most, 0.0, 1.0);
    bloodShown_ += (share - bloodShown_) * 0.2;    // runs after the true value
    Color color = own || number(net_pk_relation) != PK_ENEMY ? Color::hex(0x4fd05a) : Color::hex(0xe8443a);
    blood_.child("mBlood").setColor(color).setSize({(kBar.w - 2) * static_cast<float>(bloodShown_), kBar.h - 2});
    blood_.child("shine").setSize({(kBar.w - 2) * static_cast<float>(bloodShown_), 2});
}

// Crowds ---------------------------------------------------------------------------------------------------------

namespace {

// What its lines cover on the screen, where they belong.
Rect linesOf(const Figure& figure) {
    if (!figure.plate || !figure.plate.visible() || !figure.sprite.visible()) return {};
    Rect all;
    for (const Node& line : figure.plate.children()) {
        Rect box = line.worldBox();
        if (!line.visible() || box.w <= 0 || box.h <= 0) continue;
        all = all.w > 0 ? around(all, box) : box;
    }
    const Vec2 aside = figure.plateStand.position();
    return {all.x - aside.x, all.y - aside.y, all.w, all.h};
}

// Who comes first keeps its place: whom one fights before all others.
int rankOf(const Figure& figure) {
    if (figure.id == world().selected && !figure.own) return 0;
    if (figure.isFoe() && figure.isBoss()) return 1;
    switch (figure.kind) {
        case GHOST_THIS: return 2;
        case GHOST_NPC: return 3;
        case GHOST_PLAYER: return 4;
        case GHOST_MONSTER: return 5;
        default: return 6;
    }
}

// The shortest way to where they lie on nobody else's, up or aside; none when nobody would know there whose they are. A gap
// parts those side by side.
std::optional<Vec2> wayOut(const std::vector<Rect>& taken, const Rect& lines) {
    constexpr float kHighest = 75, kFarthest = 60, kTouching = 3, kGap = 10;
    constexpr int kSteps = 5;
    Rect moved = lines;
    for (int step = 0; step < kSteps; ++step) {
        auto clash = std::ranges::find_if(taken, [&](const Rect& other) {
            const Rect both = Rect{moved.x - kGap, moved.y, moved.w + 2 * kGap, moved.h}.cut(other);
            return both.w > kTouching && both.h > kTouching;
        });
        if (clash == taken.end()) return Vec2{moved.x - lines.x, moved.y - lines.y};
        const float up = clash->y + clash->h - moved.y;
        const bool right = lines.centre().x >= clash->centre().x;
        const float aside = right ? clash->x + clash->w + kGap - moved.x : clash->x - kGap - moved.x - moved.w;
        if (std::abs(aside) < up) moved.x += aside;
        else moved.y += up;
        if (moved.y - lines.y > kHighest || std::abs(moved.x - lines.x) > kFarthest) return {};
    }
    return {};
}

// Its lines go to their place, and fade where there is none.
void settle(const Figure& figure, const std::optional<Vec2>& place, double ms) {
    constexpr double kMoves = 150;                 // ms
    constexpr int kOpaque = 255;
    const float share = static_cast<float>(std::min(1.0, ms / kMoves));
    const Node& stand = figure.plateStand;
    const int faded = static_cast<int>(std::ceil(kOpaque * share));
    stand.setOpacity(std::clamp(stand.opacity() + (place ? faded : -faded), 0, kOpaque));
    const Vec2 now = stand.position(), left = place.value_or(now) - now;
    if (left == Vec2{}) return;
    const bool arrives = std::abs(left.x) + std::abs(left.y) < 1;
    stand.setPosition(arrives ? *place : now + left * share);
}

bool isPet(const Figure& figure) { return figure.kind == GHOST_HERO || figure.kind == GHOST_FOLLOWER; }

// Pets run about close to each other: their names cross nothing on their way, but vanish and come back where they can stay.
void settlePet(const Figure& figure, const std::optional<Vec2>& place, double ms) {
    constexpr double kComesBack = 400;             // ms
    constexpr int kOpaque = 255;
    const Node& stand = figure.plateStand;
    const Vec2 left = place.value_or(Vec2{}) - stand.position();
    const bool stays = place && std::abs(left.x) + std::abs(left.y) < 1;
    stand.setPosition(place.value_or(Vec2{}));
    const double gained = std::ceil(kOpaque * std::clamp(ms / kComesBack, 0.0, 1.0));         // the clock may leap
    stand.setOpacity(stays ? std::min(kOpaque, stand.opacity() + static_cast<int>(gained)) : 0);
}

}  // namespace

void Stage::keepPlatesApart(double ms) {
    constexpr Size kOwnBody{50, 80};               // his pets stand close to the player, but their names don't cover him
    std::vector<FigureRef> named;
    if (world().own) named.push_back(world().own);
    for (const FigureRef& figure : world().figures)
        if (figure->plateStand) named.push_back(figure);
    std::ranges::stable_sort(named, {}, [](const FigureRef& figure) { return rankOf(*figure); });

    std::vector<Rect> taken;
    for (const FigureRef& figure : named) {
        Rect lines = linesOf(*figure);
        if (lines.w <= 0) continue;
        const std::optional<Vec2> place = wayOut(taken, lines);
        if (isPet(*figure)) settlePet(*figure, place, ms);
        else settle(*figure, place, ms);
        if (!place) continue;
        lines.x += place->x;
        lines.y += place->y;
        taken.push_back(lines);
        if (figure->own) taken.push_back({lines.centre().x - kOwnBody.w / 2, lines.y - kOwnBody.h, kOwnBody.w, kOwnBody.h});
    }
}
