/*
 * Draws the ground of the current map as a grid of pieces that are painted when the camera comes
 * near, and sets trees and other standing things among the figures. settle() has to run before
 * draw(): it notices a change of map, drops the pieces and makes the terrain painter that draw()
 * uses. draw() then visits the pieces around the camera, creates and paints what is lacking, and
 * fades the scenery that hides the own figure. Scenery is chosen from the tile's coordinates
 * alone, so a piece that was dropped gets the same things back. The small map is painted apart
 * from this, straight from the tile letters.
 */
#include "native/world/ground.h"

#include <cmath>
#include <memory>
#include <optional>
#include <unordered_map>

#include "engine/files.h"
#include "engine/scene/canvas.h"
#include "engine/scene/data.h"
#include "engine/scene/pictures.h"
#include "engine/textures.h"
#include "engine/view.h"
#include "native/art/scenery.h"
#include "native/art/terrain.h"
#include "native/world/world.h"

namespace {

// The ground is painted in pieces as the camera comes near them: on arrival all that is seen, then a few rows a frame
// ahead of the way. Nothing is painted unless somebody looks.
constexpr int kTiles = 4;                          // of a piece, each way
constexpr int kWidth = kTiles * kTileWidth, kHeight = kTiles * kTileHeight;
constexpr int kRowsAFrame = 80;
constexpr float kAhead = 350;                      // points beyond the screen
// A threshold and no ceiling: pieces visited in the current frame stay even when there are more
// than this.
constexpr size_t kMostPieces = 160;

// Goes through two stages: while picture is empty, pixels holds the first rows painted so far;
// afterwards pixels is empty and picture is drawn.
struct Piece {
    std::vector<uint8_t> pixels;                   // until it is finished
    int rows = 0;
    Picture picture;
    std::vector<Node> objects;                     // that stand on it
    uint64_t used = 0;
    // The objects hang on the stage of the figures and not under the ground, so they would stay
    // there if the piece did not take them down. A copy would take down the same objects when it
    // dies, which is why pieces are built in place and not copied.
    ~Piece() {
        for (const Node& object : objects) object.remove();
    }
};

// The same tile gives the same number each time. Unsigned arithmetic may wrap here without harm,
// and the last shift leaves 24 bits, from which the callers cut their separate choices.
uint32_t mixed(int x, int y) {
    uint32_t bits = static_cast<uint32_t>(x) * 73856093u ^ static_cast<uint32_t>(y) * 19349663u;
    return (bits ^ bits >> 13) * 0x5bd1e995u >> 8;
}

// Painted once for a name and variant, then shared by all tiles that show it. The foot is measured
// from the top of the picture but the anchor from below: a foot at 30, 90 in a picture of 60 by
// 100 gives the anchor 0.5, 0.1.
Image pictureOf(const art::Scenery& thing, int variant) {
    const std::string picture = "art." + thing.name + "." + std::to_string(variant);
    auto paint = [thing, variant](Painter& painter) { thing.paint(art::Brush(painter, thing.foot), variant); };
    if (!Textures::exists(picture)) Textures::paint(picture, static_cast<int>(thing.size.w), static_cast<int>(thing.size.h), paint);
    const Image image = Image::create(picture);
    image.setAnchor({thing.foot.x / thing.size.w, 1 - thing.foot.y / thing.size.h});
    return image;
}

struct GroundData : NodeData {
    WIDGET_DATA(GroundData, Ground, NodeData)
    GroundData() = default;
    // Copies the node's own data and leaves the map null, so the copy settles by itself and paints
    // its own pieces. The pieces and the terrain have one owner and cannot be shared.
    GroundData(const GroundData& other) : NodeData(other) {}

    void settle() override {
        // The address alone is not enough, as a new map may be allocated where the old one was.
        if (map == world().map.get() && (!map || mapId == map->id())) return;
        map = world().map.get();
        mapId = map ? map->id() : "";
        size = map ? map->size() : Size();
        pieces.clear();
        terrain = map ? std::make_unique<Terrain>(*map) : nullptr;
    }

    void draw(Canvas& canvas, const Transform& at, Color tint) override {
        ++clock;
        Vec2 corner = at.inverse().apply(View::origin());
        Size screen = View::visible();
        Rect seen{corner.x, corner.y, screen.w, screen.h};
        bool ahead = true;                         // one piece ahead of the way gets its rows in this frame
        eachPiece(seen, kAhead, [&](int column, int row, const Rect& area) {
            // Row 2, column 3 has the key 2003. Keys stay distinct as long as a map has fewer than
            // 1000 columns of pieces.
            auto [place, isNew] = pieces.try_emplace(row * 1000 + column);
            Piece& piece = place->second;
            if (isNew) standAll(piece, column, row);  // what is tall reaches into the screen from below it
            piece.used = clock;
            Rect shown = area.cut(seen);
            bool now = shown.w > 0 && shown.h > 0;
            // The order of the tests matters: finished pieces and those on the screen do not use
            // up the one turn for painting ahead. A piece on the screen gets all its remaining
            // rows at once, since it is drawn in the next line.
            if (!piece.picture && (now || std::exchange(ahead, false))) paint(piece, column, row, now ? kHeight : kRowsAFrame);
            if (now) canvas.picture(piece.picture, at, area, tint);
        });
        // Whatever was visited above carries the present clock, so this drops just the pieces out
        // of reach, together with their scenery.
        if (pieces.size() > kMostPieces) std::erase_if(pieces, [&](const auto& piece) { return piece.second.used < clock; });
        clearSight();
    }

    void eachPiece(const Rect& seen, float beyond, const std::function<void(int, int, const Rect&)>& visit) const {
        auto index = [](float points, int side, int most) {
            return std::clamp(static_cast<int>(std::floor(points / static_cast<float>(side))), 0, most);
        };
        // Index of the last piece, which may be a partial one: 10 tiles give 9 / 4 = 2, so columns
        // 0 to 2, the last of them 2 tiles wide.
        int columns = (map->LogicWidth() - 1) / kTiles;
        int rows = (map->LogicHeight() - 1) / kTiles;
        // Points on the map count from below. On a map 2000 high, a view 600 high whose lower edge
        // is at 1000 starts 400 from the top.
        float top = size.h - seen.y - seen.h;      // pieces count from the top
        for (int row = index(top - beyond, kHeight, rows); row <= index(top + seen.h + beyond, kHeight, rows); ++row)
            for (int column = index(seen.x - beyond, kWidth, columns); column <= index(seen.x + seen.w + beyond, kWidth, columns); ++column) {
                float width = std::min<float>(kWidth, size.w - static_cast<float>(column * kWidth));
                float height = std::min<float>(kHeight, size.h - static_cast<float>(row * kHeight));
                // The height is subtracted as well because the rectangle wants its lower edge.
                visit(column, row, {static_cast<float>(column * kWidth), size.h - static_cast<float>(row * kHeight) - height, width, height});
            }
    }

    // Continues at piece.rows, where the call before stopped, and turns the pixels into a picture
    // once the last row is there.
    void paint(Piece& piece, int column, int row, int rows) {
        int left = column * kWidth, top = row * kHeight;
        int width = std::min(kWidth, static_cast<int>(size.w) - left);
        int height = std::min(kHeight, static_cast<int>(size.h) - top);
        // Four bytes a pixel. On later calls the size is the same, so the rows already painted are
        // kept.
        piece.pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
        rows = std::min(rows, height - piece.rows);
        terrain->paint(left, top + piece.rows, width, rows, &piece.pixels[static_cast<size_t>(piece.rows * width) * 4]);
        piece.rows += rows;
        if (piece.rows < height) return;
        // Has to wait for the last row, as it works on the whole piece.
        terrain->scatter(left, top, width, height, piece.pixels.data());
        // The name is borrowed just long enough to fetch the picture. All pieces use the same one
        // in turn, so it must be free again before the next is finished.
        Textures::add("ground", width, height, std::exchange(piece.pixels, {}));
        piece.picture = Pictures::find("ground");
        Textures::remove("ground");
    }

    void standAll(Piece& piece, int column, int row) {
        for (int y = row * kTiles; y < std::min((row + 1) * kTiles, map->LogicHeight()); ++y)
            for (int x = column * kTiles; x < std::min((column + 1) * kTiles, map->LogicWidth()); ++x) stand(piece, {x, y});
    }

    // What stands on a tile for good, among the figures.
    void stand(Piece& piece, Tile tile) {
        Ground ground = map->ground(tile);
        uint32_t bits = mixed(tile.x, tile.y);
        // Two in five trees are left out, and just where inWood() holds, so that the edge of a
        // wood stays closed.
        if (ground == Ground::Tree && bits % 5 < 2 && inWood(tile)) return;  // nobody misses some trees within a wood
        const std::optional<art::Scenery> thing = art::sceneryOn(ground, map->file().look, static_cast<int>(bits / 4 % 16));
        if (!thing) return;
        const Image object = pictureOf(*thing, static_cast<int>(bits % 4));
        Vec2 at = map->logicPosToPixesPos(tile);
        if (thing->grows) {
            // Moves by up to 10 points sideways and 6 up or down, and scales from 0.9 to 1.145.
            // With bits = 100 the tree moves by -9, -6, has the scale 0.9 and is not mirrored.
            at = at + Vec2{static_cast<float>(bits / 64 % 21) - 10, static_cast<float>(bits / 2048 % 13) - 6};
            float grown = 0.9f + static_cast<float>(bits / 32768 % 8) * 0.035f;
            object.setScale({bits & 8 ? -grown : grown, grown});
        }
        // The depth is taken before the step to the middle of the tile, as it is for figures, so
        // that both sort by the same measure.
        Stage::figures().add(object, Stage::depth(at.y)).setPosition(at + Vec2{Const::TILE_CENTER_WIDTH, -Const::TILE_CENTER_HEIGHT});
        piece.objects.push_back(object);
    }

    bool inWood(Tile tile) const {
        // Looks at every second direction. Tiles outside the map count as wood, so a wood may run
        // over its edge.
        for (int direction = 0; direction < 8; direction += 2)
            if (map->inside(tile + kSteps[direction]) && map->ground(tile + kSteps[direction]) != Ground::Tree) return false;
        return true;
    }

    // Who walks behind a tree sees through it.
    void clearSight() {
        if (!world().own) return;
        Vec2 own = world().own->motion.position() + Vec2{Const::TILE_CENTER_WIDTH, -Const::TILE_CENTER_HEIGHT};
        for (auto& [place, piece] : pieces)
            for (const Node& object : piece.objects) {
                // What is lower than this stays opaque, even in front of the figure.
                if (object.height() < 120) continue;
                Vec2 way = own - object.position();
                // The figure is behind when it stands higher on the map than the object's foot,
                // but not so high that it shows above the top.
                bool hides = std::fabs(way.x) < object.width() * 0.45f && way.y > 2 && way.y < object.height() - 50;
                int wanted = hides ? 125 : 255;
                int now = object.opacity();
                // At most 14 a frame: from 255 down to 125 takes ten frames, nine full steps and
                // one of 4.
                if (now != wanted) object.setOpacity(now + std::clamp(wanted - now, -14, 14));
            }
    }

    const WorldMap* map = nullptr;
    std::string mapId;
    std::unique_ptr<Terrain> terrain;
    std::unordered_map<int, Piece> pieces;
    uint64_t clock = 0;
};

}  // namespace

Node createGround() {
    auto data = std::make_unique<GroundData>();
    data->name = "ground";
    return scene::adopt(std::move(data));
}

void paintMinimap(const WorldMap& map) {
    std::string name = "minimap/" + map.resource() + ".jpg";
    if (Files::exists(name)) return;
    // A map whose longer side is 100 tiles gets 9 pixels a tile; one of 60 would get 15 and is
    // held at 12, one of 600 would get 1 and is raised to 2.
    int scale = std::clamp(900 / std::max(map.LogicWidth(), map.LogicHeight()), 2, 12);
    // The painter takes its own copy of the file, so it does not depend on the map object staying
    // alive.
    Textures::paint(name, map.LogicWidth() * scale, map.LogicHeight() * scale, [file = map.file(), scale](Painter& painter) {
        // From the ground upwards. Each tile is a round blot that runs into its neighbours.
        struct Layer { std::string_view letters; uint32_t colour; float side, corner; };      // in tiles
        const GroundLook& look = groundLook(file.look);
        // Later layers cover earlier ones. Water is painted twice for this reason: sand 2.0 tiles
        // wide, then the deep colour 1.45 wide, which leaves a shore of 0.275 tiles around it.
        const Layer layers[]{
            {",", look.shade, 1.7f, 0.85f}, {"~", look.sand, 2.0f, 1.0f},  {"~", look.deep, 1.45f, 0.7f},  {":", look.earth, 1.4f, 0.6f},
            {"=", look.stone, 1.45f, 0.6f}, {"+@A", 0xcfc8b8, 1.2f, 0.2f}, {"-", 0x9a6c44, 1.1f, 0},       {"#HKPVS", 0x8a5a4c, 1.1f, 0},
            {"oWCg", 0x84868c, 1.0f, 0.4f}, {"LF", 0xf0d890, 0.7f, 0.35f}, {"b", look.trees, 0.9f, 0.45f}, {"TY", look.trees, 1.6f, 0.8f},
            {"B", 0xe8a0bc, 1.4f, 0.7f},
        };
        auto unit = static_cast<float>(scale);
        painter.fill(shape::Box{{0, 0, painter.size().w, painter.size().h}}, Color::hex(look.grass));
        for (const Layer& layer : layers)
            for (int y = 0; y < file.height; ++y)
                for (int x = 0; x < file.width; ++x) {
                    const auto letter = static_cast<char>(file.tiles[static_cast<size_t>(y * file.width + x)]);
                    if (layer.letters.find(letter) == std::string_view::npos) continue;
                    float side = layer.side * unit;
                    // At 9 pixels a tile, a side of 1.7 is 15.3 pixels and reaches 3.15 beyond the
                    // tile on each side. For sides below 1 this is negative and the blot stays
                    // inside.
                    float beyond = (side - unit) / 2;
                    Rect blot{static_cast<float>(x) * unit - beyond, static_cast<float>(y) * unit - beyond, side, side};
                    painter.within(blot);
                    painter.fill(shape::Box{blot, layer.corner * unit}, Color::hex(layer.colour));
                }
    });
}
