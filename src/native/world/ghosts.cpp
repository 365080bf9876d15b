/*
 * Fills and empties the world, moves it on with time and answers which figures are where. The own
 * figure is held in w.own, the others in w.figures, and both kinds in w.byId, so a change has to
 * touch both places. The lists of ids come from collect() over w.figures and therefore leave the
 * own figure out. Events may make the game add or remove figures, so update(), changeMap() and
 * initClient() go through copies of the list.
 */
#include "native/world/ghosts.h"

#include <cmath>
#include <numbers>

#include "core/clock.h"
#include "native/event_ids.h"
#include "native/events.h"
#include "native/sockets.h"
#include "native/world/world.h"

using namespace Const;

namespace {

// More than 2 tiles away an idle pet walks after its owner; from 9 on it is put beside it at once.
constexpr int kLeash = 2, kLost = 9;               // tiles between a pet and its owner

// Kind 0 means any. A monster is left out as soon as either its motion or its record has it dead,
// while the dead of other kinds stay listed.
bool listed(const Figure& figure, int kind) {
    if (kind && figure.kind != kind) return false;
    return figure.kind != GHOST_MONSTER || !(figure.motion.dead() || figure.flag(net_dead));
}

template <class Test> NetCC::Ids collect(int kind, const Test& test) {
    NetCC::Ids ids;
    for (const FigureRef& figure : world().figures)
        if (listed(*figure, kind) && test(*figure)) ids.push_back(figure->id);
    return ids;
}

// Off both lists before it leaves, so that a listener of its leaving no longer finds it. Pass a
// reference of one's own, not the element inside w.figures, which the erase would pull away while
// it is still needed.
void remove(const FigureRef& figure) {
    World& w = world();
    std::erase(w.figures, figure);
    w.byId.erase(figure->id);
    figure->leave();
}

// How far a tile lies ahead in a direction and beside it, in tiles.
Vec2 ahead(Tile from, Tile to, int direction) {
    Tile step = kSteps[direction & 7];
    // A diagonal step is longer, and dividing by its length makes both results true distances: two
    // tiles along a diagonal are 2.83 ahead and 0 beside. The sign of the second tells the side.
    float length = direction % 2 ? std::sqrt(2.f) : 1;
    float dx = static_cast<float>(to.x - from.x);
    float dy = static_cast<float>(to.y - from.y);
    float sx = static_cast<float>(step.x) / length;
    float sy = static_cast<float>(step.y) / length;
    return {dx * sx + dy * sy, dx * sy - dy * sx};
}

// On its owner's tile, or on that of the player's spirit pet.
bool isInTheWay(const Figure& pet, const Figure& owner) {
    // Who is just walking across the tile does not count, so the pet is not driven off by a
    // passing step.
    auto sharesTile = [&](const Figure& other) { return !other.motion.moving() && other.motion.tile() == pet.motion.tile(); };
    auto isSpiritThere = [&](const FigureRef& other) { return other->kind == GHOST_FOLLOWER && sharesTile(*other); };
    return sharesTile(owner) || (owner.own && std::ranges::any_of(world().figures, isSpiritThere));
}

// Pets keep to their owners by themselves: behind them on the right, as a spirit pet keeps to the left.
void followOwner(Figure& pet) {
    FigureRef owner = world().find(pet.ghost.NetAttr(net_owner_id));
    // A pet that is walking or doing something else is left to finish, so no new way is sought
    // with each update.
    if (!owner || pet.motion.state() != STATE_IDLE || !world().map) return;
    int far = distance(owner->motion.tile(), pet.motion.tile());
    if (far <= kLeash && !isInTheWay(pet, *owner)) return;
    // Three eighths of a turn clockwise: an owner facing 6, left, gives 9 % 8 = 1, the tile up and
    // to the right.
    Tile beside = owner->motion.tile() + kSteps[(owner->motion.direction() + 3) % 8];
    beside = world().map->paths().reachable(owner->motion.tile(), beside);
    // Its place may be the very tile it stands on; without this it would be sent there again and
    // again.
    if (beside == pet.motion.tile()) return;
    if (far >= kLost) pet.place(beside, owner->motion.direction());
    else pet.motion.travel(*world().map, beside, true, 0);
}

}  // namespace

namespace NetCC {

void initClient() {
    World& w = world();
    for (const FigureRef& figure : std::vector(w.figures)) remove(figure);
    if (w.own) w.own->leave();
    // The senders were set from outside by onOwnStep() and onOwnRest(), so they outlast the new
    // world, while the rest starts from nothing.
    auto sendStep = std::move(w.sendStep);
    auto sendRest = std::move(w.sendRest);
    w = World();
    w.sendStep = std::move(sendStep);
    w.sendRest = std::move(sendRest);
}

void update() {
    World& w = world();
    double now = Clock::now();
    // The first update, and a clock that was set back, count as no time, so nobody leaps.
    double ms = w.updated < 0 ? 0 : std::max(0.0, now - w.updated);
    w.updated = now;
    // The copied pointer keeps the figure alive to the end of its update, even if a listener puts
    // another in its place.
    if (w.own) FigureRef(w.own)->update(ms);
    for (const FigureRef& figure : std::vector(w.figures)) {       // what one tells the game may take others away
        if (!figure->onMap) continue;
        figure->update(ms);
        if (figure->kind == GHOST_HERO) followOwner(*figure);
    }
    if (!w.own || !w.map) return;
    int area = w.map->getArea(w.own->motion.tile().x, w.own->motion.tile().y);
    if (area != w.area) {
        w.area = area;
        NativeEvents::raise(EVENT::HOSTEVENT_AREA_CHANGE, area, w.map->getAreaPk(area));
    }
    // A listener of the area change may have taken the own figure away, so it is asked for once
    // more.
    if (w.own) Stage::watchFight(ms);
    Stage::keepPlatesApart(ms);
}

void changeMap(std::string_view id, std::string_view, const Value& resource, int x, int y, int direction) {
    World& w = world();
    bool same = w.map && w.map->id() == id;
    for (const FigureRef& figure : std::vector(w.figures)) {
        // A jump within the same map keeps its NPCs, as it keeps the loaded map.
        if (same && figure->kind == GHOST_NPC) continue;
        remove(figure);
        // Raised after the removal: the id is no longer found, so the record goes along for its
        // last values.
        NativeEvents::raise(EVENT::HOSTEVENT_MAP_BYE, figure->id, figure->kind, figure->ghost);
    }
    if (!same) {
        w.map.reset();                             // its furniture goes first
        w.map = std::make_unique<WorldMap>(std::string(id), resource.str(), MapFile::load(resource.str(), {x, y}));
    }
    // Lets the next update() tell the area again after a change of map, even if its number is the
    // one from before.
    w.area = -1;
    if (!w.own) return;
    // The way that was being walked belongs to where the figure stood before.
    w.own->motion.clearTravel();
    w.own->place({x, y}, direction);
    // Says nothing if this tile is the one the server was last told.
    w.own->tellRest();
    Stage::look(w.own->motion.position());
}

WorldMap* getMap() { return world().map.get(); }

void addMainGhost(const CCNetGhost& record, const Value& id) {
    World& w = world();
    if (!record) return;
    // The same id keeps the same Figure, so handles given out earlier go on working.
    if (w.own && w.own->id == id.str()) return w.own->take(record);
    if (w.own) {
        // Done by hand, as the own figure is not in the list that remove() clears.
        w.byId.erase(w.own->id);
        w.own->leave();
    }
    w.own = std::make_shared<Figure>(id.str(), record, true);
    w.byId[w.own->id] = w.own;
    w.own->dress();
    w.own->rename();
    NativeEvents::raise(EVENT::HOSTEVENT_SET_AVATAR_SCALE, w.own->id);
}

void addNetGhost(const CCNetGhost& record, const Value& id) {
    World& w = world();
    if (!record) return;
    FigureRef figure = w.find(id);
    // The kind of a figure is fixed for its life, so the same id with another kind needs a new
    // one.
    if (figure && figure->kind == record.NetAttr(net_type).i()) {
        figure->take(record);
    } else {
        // For a new id before login both are null and thus equal; the second test lets that case
        // pass.
        if (figure == w.own && figure) return;     // nobody else takes the own figure's place
        if (figure) remove(figure);
        figure = std::make_shared<Figure>(id.str(), record, false);
        w.figures.push_back(figure);
        w.byId[figure->id] = figure;
        figure->dress();
        figure->rename();
    }
    NativeEvents::raise(EVENT::HOSTEVENT_SET_AVATAR_SCALE, figure->id);
}

void remNetGhostByID(const Value& id) {
    // The own figure stays: it goes with initClient(), or when addMainGhost() brings another id.
    if (FigureRef figure = world().find(id); figure && figure != world().own) remove(figure);
}

CCNetGhost getMainGhost() { return world().own ? world().own->ghost : CCNetGhost(); }

CCNetGhost getGhostByID(const Value& id) {
    FigureRef figure = world().find(id);
    return figure ? figure->ghost : CCNetGhost();
}

Ids getNearGhost(int kind, bool) {
    return collect(kind, [](const Figure&) { return true; });
}

CCNetGhost getNearestGhost(int kind) {
    const World& w = world();
    const Figure* nearest = nullptr;
    float least = 0;
    for (const FigureRef& figure : w.figures) {
        if (!w.own || !listed(*figure, kind)) continue;
        Vec2 way = figure->motion.position() - w.own->motion.position();
        // Squares order as the distances do, so no root is needed. Of two equally near the first
        // in the list stays.
        float far = way.x * way.x + way.y * way.y;
        if (!nearest || far < least) {
            nearest = figure.get();
            least = far;
        }
    }
    return nearest ? nearest->ghost : CCNetGhost();
}

Ids getGhostAtPos(int x, int y, int kind, bool) { return getGhostsAroundPos(x, y, kind, 0); }

Ids getGhostsAroundPos(int x, int y, int kind, int radius) {
    return collect(kind, [&](const Figure& figure) { return distance(figure.motion.tile(), {x, y}) <= radius; });
}

Ids getGhostsRectange(int x, int y, int kind, int length, int width, int direction, bool) {
    return collect(kind, [&](const Figure& figure) {
        Vec2 way = ahead({x, y}, figure.motion.tile(), direction);
        // The half tile takes in the starting row and allows for rounding. Straight ahead with
        // length 3 and width 3, rows 0 to 3 count, with one tile to either side.
        return way.x > -0.5f && way.x <= static_cast<float>(length) + 0.5f && std::fabs(way.y) <= static_cast<float>(width) / 2;
    });
}

Ids getGhostsSectorRange(int x, int y, int kind, int length, int degrees, int direction, bool) {
    return collect(kind, [&](const Figure& figure) {
        Tile tile = figure.motion.tile();
        // The starting tile lies in no direction, so it counts before an angle is asked for.
        if (tile == Tile{x, y}) return true;
        Vec2 way = ahead({x, y}, tile, direction);
        double angle = std::fabs(std::atan2(way.y, way.x)) * 180 / std::numbers::pi;
        // The degrees are the whole opening: 90 allows 45 to either side. The 0.01 keeps a tile
        // right on the edge, which rounding may put a trace beyond.
        return distance(tile, {x, y}) <= length && angle <= degrees / 2.0 + 0.01;
    });
}

// The first text of a message body, without the message's definition.
static std::string firstText(std::string_view body) {
    size_t at = 0;
    // Seven bits a byte, the lowest first, and a set high bit means that more follow: 0xAC 0x02
    // gives 44 + 256 = 300. It ends with the body or after ten bytes.
    auto number = [&] {
        uint64_t value = 0;
        for (int shift = 0; at < body.size() && shift < 64; shift += 7) {
            auto byte = static_cast<uint8_t>(body[at++]);
            value |= static_cast<uint64_t>(byte & 0x7f) << shift;
            if (byte < 0x80) break;
        }
        return value;
    };
    while (at < body.size()) {
        // The low three bits say how the field is stored; its number is ignored, so the first
        // field with a length is taken, whichever it is.
        uint64_t wire = number() & 7;
        if (wire == 2) {
            uint64_t size = number();
            // A size larger than the rest yields what is left, as substr cuts it.
            return std::string(body.substr(std::min(at, body.size()), size));
        }
        // Fields before the text are skipped by their storage: a number, eight bytes or four. The
        // length of other kinds is unknown, so the search ends there with an empty text.
        if (wire == 0) number();
        else if (wire == 1) at += 8;
        else if (wire == 5) at += 4;
        else break;
    }
    return {};
}

void setNetMsgListen(int messageId, bool on) {
    // A handler is set either way. "on" decides whether a message reaches the listeners as a raw
    // frame holding just its first text; otherwise its bytes go on as they came.
    CSocketManager::handleNatively(messageId, [on](int socketFlag, ByteArray bytes) {
        MsgFrame frame = MsgFrame::read(bytes);
        if (on && frame.type == PAYLOAD_MESSAGE) {
            ByteArray raw;
            raw.writeString(firstText(frame.payload));
            frame.type = PAYLOAD_RAW;
            frame.payload = raw.take();
            std::string whole = frame.bytes();
            bytes = ByteArray(whole);
        }
        NativeEvents::raise(EVENT::HOSTEVENT_ON_MESSAGE, socketFlag, std::move(bytes));
    });
}

Node view() { return Stage::view(); }

Tile tileAt(Vec2 screenPoint) { return pixesPosToLogicPos(Stage::view().toLocal(screenPoint)); }

void onOwnStep(std::function<void(const Step&)> send) { world().sendStep = std::move(send); }
void onOwnRest(std::function<void(Tile, int)> send) { world().sendRest = std::move(send); }

}  // namespace NetCC

namespace AstarPath {

const std::vector<uint8_t>& getStepList() {
    // Lasts as long as the program, so that a reference can be returned without an own figure too.
    // The other one belongs to the figure's motion and must not be kept beyond it.
    static const std::vector<uint8_t> kNone;
    return world().own ? world().own->motion.steps() : kNone;
}
int getLeftStepNum() { return static_cast<int>(getStepList().size()); }

}  // namespace AstarPath
