/*
 * Finds the picture and the frame data for a sheet such as "cloth/100000.png", and paints a
 * substitute when the device has no such file. addImage looks for the file through onDevice; on a
 * miss it asks once for a download and has paintSheet paint a single row. getFrameData makes the
 * same look-up, so that frame data and picture come from the same source. run, hangFrame and
 * showFrame then cut frames from the picture and place them. The steps share one record, known,
 * which remembers wearers, files read, textures painted and sheets missed, until remAllAnimate
 * empties it.
 */
#include "native/art/sheets.h"

#include <algorithm>
#include <charconv>
#include <set>
#include <unordered_map>

#include "core/json.h"
#include "engine/actions.h"
#include "engine/files.h"
#include "engine/skin.h"
#include "engine/textures.h"
#include "native/art/creature.h"
#include "native/art/effect.h"
#include "native/art/person.h"
#include "native/const.h"
#include "native/downloads.h"
#include "native/jobs.h"

using namespace Const;
using enum FrameData::Field;

namespace {

constexpr const char* kFolders[] = {"cloth/", "weapon/", "wing/", "effect/"};     // by group
constexpr double kFrameTime = 0.08;                // of effects

// The size of one painted frame, and the point in it that stands on the ground.
struct Layout { Size cell; Vec2 feet; };
constexpr Layout kPerson{{86, 118}, {43, 110}};
constexpr Layout kCreature{{132, 134}, {66, 118}};
constexpr Layout kWeapon{{148, 156}, {74, 132}};
constexpr Layout kWings{{124, 132}, {62, 118}};
constexpr Layout kLight{{128, 168}, {64, 116}};
constexpr Layout kGate{{120, 124}, {60, 96}};

// States that paintSheet merges must have equal counts here, since it takes the count from the
// number before merging.
int framesOf(int state) {
    switch (state) {
        case STATE_WALK:
        case STATE_RUN: return 6;
        case STATE_ATTACK:
        case STATE_ATTACK2:
        case STATE_ATTACK3:
        case STATE_ATTACK4: return 5;
        case STATE_DIE: return 1;
        default: return 4;
    }
}

struct Known {
    std::unordered_map<int, Wearer> wearers;       // of bodies, by id: what the map has seen, previews show as well
    std::unordered_map<std::string, FrameData> files;          // by the sheet's name without its ending; nothing: not here
    // Painted holds the texture names made by paintSheet; missed holds the sheets that were
    // already reported and requested.
    std::set<std::string, std::less<>> painted, missed;
} known;

bool isPlainCloth(int id) { return id >= 1000 && id < 1100; }  // of who wears no clothes of his own
bool isPerson(int cloth) { return isPlainCloth(cloth) || (cloth >= 100000 && !art::isPet(cloth)); }
bool isOfItem(int id) { return id >= 300000; }
// The look of an item ends in the job, that of a fashion has it in the middle.
int jobOf(int id) {
    // Fashion 211105 gives 211105 / 1000 % 10 = 1, item 300005 gives 5 % 3 = 2. The last remainder
    // keeps the result within the three jobs.
    constexpr int kFashions = 100000;
    return (id >= kFashions && !isOfItem(id) ? id / 1000 % 10 : id % 10) % 3;
}

// Looks that turn whoever wears them into a beast.
constexpr const char* kShapes[] = {"青狐", "赤狼", "玄豹", "金狮", "银龙", "火凤", "冰麟", "雷鹏", "天罗", "混沌"};
constexpr int kFirstShape = 300156;
// With ten names these are 300156 to 300165. The id less the first one is the index of the name,
// so the order of the names counts.
bool isShape(int id) { return id >= kFirstShape && id < kFirstShape + static_cast<int>(std::size(kShapes)); }

Wearer wearerOf(int id) {
    // A shape is settled by its id, before what the map has told. An id nobody has described falls
    // back to a guess from the number alone; creature -1 stands for a person.
    if (isShape(id)) return wearerNamed(id, kShapes[id - kFirstShape]);
    if (auto found = known.wearers.find(id); found != known.wearers.end()) return found->second;
    const int job = jobOf(id);
    return {.creature = isPerson(id) ? -1 : static_cast<int>(art::creatureNamed("", id)), .job = job, .male = !isWomansJob(job)};
}

const Layout& layoutOf(int group, int id) {
    if (group == BIZ_GROUP_EFFECT) return kLight;
    if (group == BIZ_GROUP_WEAPON) return kWeapon;
    if (group == BIZ_GROUP_WING) return kWings;
    // Only bodies depend on the wearer. Describing an id anew as a creature or a person can
    // therefore change the cell of its sheets.
    return wearerOf(id).creature < 0 ? kPerson : kCreature;
}

// "cloth/100000.png": its group and number.
bool split(std::string_view sheet, int& group, int& number) {
    for (group = 0; group < 4; ++group) {
        std::string_view folder = kFolders[group];
        if (!sheet.starts_with(folder)) continue;
        const char* begin = sheet.data() + folder.size();
        auto [end, error] = std::from_chars(begin, sheet.data() + sheet.size(), number);
        // The number must be followed by exactly ".png": "cloth/12x.png" is refused.
        return error == std::errc() && std::string_view(end, static_cast<size_t>(sheet.data() + sheet.size() - end)) == ".png";
    }
    // Here the group has run up to 4, so callers may use group and number only after true.
    return false;
}

// "21" job "0" or "1" (men's) number: most fashions tell whom they make of their wearer. Some are alike for all.
bool isCostume(int id) { return id / 10000 == 21; }
bool isCommonCostume(int id) { return id >= 300150 && id <= 300154; }

void paintFrame(art::Brush brush, int group, int id, int state, const Wearer& who, int direction, float moment) {
    art::PersonPose pose = art::PersonPose::at(state, moment);
    if (group == BIZ_GROUP_WEAPON) return art::paintWeapon(brush, who.job, id, direction, pose);
    if (group == BIZ_GROUP_WING) return art::paintWings(brush, isOfItem(id) ? id / 10 : id, direction, pose);      // alike for every job
    // A tint below 0 means that none was given, and the id picks the colouring instead.
    if (who.creature >= 0)
        return art::paintCreature(brush, art::Creature(who.creature), who.tint < 0 ? id : who.tint, who.coat, direction, state, moment);
    if (isCostume(id) || isCommonCostume(id)) {
        const int job = isCostume(id) ? jobOf(id) : who.job;
        // In 211105 the job is 1, the next digit 1 makes it a man's, and the costume is 5. The
        // common costumes have no such digits and ask the wearer.
        const bool isMans = isCostume(id) ? id / 100 % 10 == 1 : who.male;
        // At least 1, because costume 0 is the default, with which the robe is worn.
        return art::paintPerson(brush, {.job = job, .male = isMans, .costume = std::max(1, id % 100)}, direction, pose);
    }
    // Shifts the eight robes so that an id with remainder 2 gets robe 0: 300002 gives (2 + 6) % 8
    // = 0.
    const int robe = isPlainCloth(id) ? who.job : (id % 8 + 6) % 8;  // the first armour has the job's colours too
    art::paintPerson(brush, {who.job, who.male, robe, art::Kin::Human, who.old, art::Hat(who.hat)}, direction, pose);
}

}  // namespace

// Fills a FrameData in three ways. Only read() gives it a table of values; for the other two
// GetValue works them out from cell and feet.
struct SheetReader {
    static FrameData painted(int group, int number) {
        bool effect = group == BIZ_GROUP_EFFECT;
        const Layout& layout = layoutOf(group, number / 100);
        FrameData data;
        data.frames_ = effect ? 10 : framesOf(number % 100);
        // Five rows, for directions 0 to 4; the other three are mirrored from them.
        data.directions_ = effect ? 1 : 5;
        data.cell_ = layout.cell;
        data.feet_ = layout.feet;
        return data;
    }
    // The painted gate has 16 frames, not the 10 of other painted effects, hence its own data.
    static FrameData gate() {
        FrameData data;
        data.frames_ = 16;
        data.directions_ = 1;
        data.cell_ = kGate.cell;
        data.feet_ = kGate.feet;
        return data;
    }
    static FrameData read(const std::string& file) {
        auto text = Files::read(file);
        Value rows = text ? parseJson(*text) : Value();
        // A missing file and one without a first row both give empty data, which counts as "not
        // here".
        if (rows[1].empty()) return {};
        FrameData data;
        auto values = std::make_shared<std::vector<int>>();
        data.directions_ = static_cast<int>(rows.size());
        // The first row sets the frame count for the rest. Rows, frames and fields count from 1 in
        // the JSON, but from 0 in GetValue.
        data.frames_ = static_cast<int>(rows[1].size());
        // Row by row, then frame, then field: GetValue relies on this order for its index.
        for (const Value& row : rows.items())
            for (int frame = 1; frame <= data.frames_; ++frame)
                for (int field = 1; field <= kFields; ++field) values->push_back(row[frame][field].i());
        data.values_ = std::move(values);
        return data;
    }
};

int FrameData::GetValue(int direction, int frame, int field) const {
    // Anything out of range reads as 0, empty data included.
    if (direction < 0 || direction >= directions_ || frame < 0 || frame >= frames_ || field < 0 || field >= kFields) return 0;
    // With 6 frames, direction 1 and frame 2 start at (1 * 6 + 2) * kFields.
    if (values_) return (*values_)[static_cast<size_t>((direction * frames_ + frame) * kFields + field)];
    auto width = static_cast<int>(cell_.w);
    auto height = static_cast<int>(cell_.h);
    switch (field) {
        case X: return frame * width;
        case Y: return direction * height;
        case Width: return width;
        case Height: return height;
        // Measured from the ground point to the cell's corner: a person with feet at 43, 110 gets
        // -41 and -110.
        case OffsetX: return 2 - static_cast<int>(feet_.x);
        case OffsetY: return -static_cast<int>(feet_.y);
        default: return 0;
    }
}

// Nothing unless the picture is here too.
static const FrameData& onDevice(const std::string& sheet) {
    // An absent sheet gets an entry too, so the disk is asked once per name. The reference lasts
    // until fetch erases the entry or remAllAnimate clears the map.
    auto [file, isNew] = known.files.try_emplace(sheet);
    if (isNew && Files::exists(sheet + ".png")) file->second = SheetReader::read(sheet + ".json");
    return file->second;
}

FrameData CCBinManager::getFrameData(int group, int number) {
    if (group < 0 || group > 3) return {};
    const FrameData& file = onDevice(kFolders[group] + std::to_string(number));
    // A valid group thus gets data in either case. To learn which it is, ask painted().
    return file ? file : SheetReader::painted(group, number);
}

namespace {

// Sheets have no rows for the directions to the left: those are the ones to the right in a mirror.
bool isMirrored(int direction) { return direction > DIR_DOWN; }

int rowOf(const FrameData& data, int direction) {
    // Directions 5, 6 and 7 use rows 3, 2 and 1. Data with fewer rows, such as an effect's single
    // one, falls back to row 0.
    int row = isMirrored(direction) ? 8 - direction : direction;
    return row < data.DirCount() ? row : 0;
}

std::string keyOf(const Wearer& who) {
    std::string key;
    // A property that changes the painting must be listed here, or two different wearers would
    // share one texture. The commas keep 1, 12 apart from 11, 2.
    for (int part : {who.creature, who.job, int(who.male), int(who.old), who.hat, int(who.coat), who.tint})
        key += std::to_string(part) + ",";
    return key;
}

// One row of a painted sheet.
std::string paintSheet(int group, int number, const Wearer& who, int direction, int fine = 1) {
    bool effect = group == BIZ_GROUP_EFFECT;
    number = std::max(number, 0);                  // the id of a look is the server's, and chooses among our colours
    int id = number / 100;
    int state = number % 100;
    // Merging states lets them share a texture, since the name below is made from the merged
    // state.
    if (!effect && state == STATE_WALK) state = STATE_RUN;         // painted alike
    if (!effect && state >= STATE_ATTACK2 && state <= STATE_ATTACK4) state = STATE_ATTACK;
    const bool isTold = who.creature < 0 && isOfItem(id);          // by its number; people on the map wear such clothes too
    // Has to come before the frame data and the layout are fetched: both look up this wearer to
    // choose between the cells of a person and a creature.
    if (group == BIZ_GROUP_CLOTH && !isTold) known.wearers[id] = who;
    FrameData data = SheetReader::painted(group, number);
    int row = rowOf(data, direction);
    // The "#" keeps painted names apart from file names. The row belongs in the name because each
    // row is a texture of its own; effects have only one and ignore the wearer.
    std::string name = kFolders[group] + std::to_string(effect ? number : id * 100 + state) + "#";
    if (!effect) name += keyOf(who) + std::to_string(row);
    if (fine > 1) name += "x" + std::to_string(fine);
    // Inserting is also the test: a name that was there already has its texture, and nothing is
    // painted twice.
    if (!known.painted.insert(name).second) return name;
    const Layout& layout = layoutOf(group, id);
    auto width = static_cast<int>(layout.cell.w);
    auto height = static_cast<int>(layout.cell.h);
    auto paintOne = [=](Painter& painter, int frame) {
        art::Brush brush(painter, layout.feet);
        // Runs from 0 to just under 1: five frames give 0, 0.2, 0.4, 0.6 and 0.8. A looping action
        // thus does not show its start twice.
        float moment = static_cast<float>(frame) / static_cast<float>(data.FrameCount());
        if (effect) art::paintLight(brush, art::lightOf(number), art::lightColor(number), moment);
        else paintFrame(brush, group, id, state, who, row, moment);
    };
    // The frames grow by the factor fine, and it is passed on as the scale, so the painters go on
    // using the layout's points.
    Textures::paintFrames(name, data.FrameCount(), width * fine, height * fine, paintOne, static_cast<float>(fine));
    return name;
}

}  // namespace

namespace CCCacheManager {

// Without a dot, rfind gives npos and the whole name is kept.
static std::string withoutEnding(std::string_view sheet) { return std::string(sheet.substr(0, sheet.rfind('.'))); }

bool has(std::string_view sheet) { return bool(onDevice(withoutEnding(sheet))); }

void fetch(std::string_view sheet, std::function<void()> came) {
    if (!CCDownManager::canFetch()) return;
    std::string name = withoutEnding(sheet);
    // The JSON goes first and the picture second, because onDevice takes the picture as the sign
    // that a sheet is here. Erasing the entry afterwards makes the next look-up read the new
    // files.
    CCDownManager::requestAddWithCallBack(name + ".json", false, [=](const std::string&) {
        CCDownManager::requestAddWithCallBack(name + ".png", false, [=](const std::string&) {
            known.files.erase(name);
            ++arrivals;
            if (came) came();
        });
    });
}

// True when it has to be painted.
static bool misses(std::string_view sheet, int& group, int& number) {
    // False either for a sheet on the device or for a name that is no sheet. In both cases
    // addImage returns the name as it came.
    if (has(sheet) || !split(sheet, group, number)) return false;
    // True only the first time, so drawing the same sheet repeatedly does not report or request it
    // again.
    if (known.missed.emplace(sheet).second) {
        Skin::tellMissing(sheet, layoutOf(group, number / 100).cell);
        fetch(sheet);
    }
    return true;
}

std::string addImage(std::string_view sheet, int direction, int fine) {
    int group = 0, number = 0;
    if (!misses(sheet, group, number)) return std::string(sheet);
    Wearer who = wearerOf(number / 100);
    // The known wearers are bodies, so for a weapon the job is read from its own id.
    if (group == BIZ_GROUP_WEAPON) who.job = jobOf(number / 100);
    return paintSheet(group, number, who, direction, fine);
}

std::string addImage(std::string_view sheet, const Wearer& who, int direction) {
    int group = 0, number = 0;
    if (!misses(sheet, group, number)) return std::string(sheet);
    // A shape replaces the person: whoever wears it is painted as the beast.
    const bool isBeast = group == BIZ_GROUP_CLOTH && isShape(number / 100);
    return paintSheet(group, number, isBeast ? wearerOf(number / 100) : who, direction);
}

}  // namespace CCCacheManager

namespace {

// Kept on the image itself, so that the next run() can find and stop the action before starting
// another.
struct Playing { int action = 0; };

void cutFrame(const Image& image, const FrameData& data, int direction, int frame) {
    int row = rowOf(data, direction);
    auto value = [&](int field) { return static_cast<float>(data.GetValue(row, frame, field)); };
    // A turned frame lies on its side in the sheet, so its width and height change places in the
    // region.
    bool turned = value(Turn) == FrameData::kTurned;
    // A painted texture holds just the row asked for, so its Y is 0 even where the data counts
    // five rows.
    image.setRegion({value(X), data.painted() ? 0 : value(Y), value(turned ? Height : Width), value(turned ? Width : Height)}, turned);
    image.setFlip(isMirrored(direction), false);
}

// Where the middle of a frame lies, from the middle of the tile.
Vec2 frameCentre(const FrameData& data, int direction, int frame) {
    bool mirrored = isMirrored(direction);
    int row = rowOf(data, direction);
    auto value = [&](int field) { return static_cast<float>(data.GetValue(row, frame, field)); };
    float x = value(OffsetX) + value(Width) / 2 + 32 - TILE_CENTER_WIDTH;
    // Mirroring comes down to -(OffsetX + Width / 2): a painted person has -41 + 43 = 2, which
    // becomes -2. The height is 110 - 118 / 2 = 51 above the ground point.
    return {mirrored ? 32 - TILE_CENTER_WIDTH - x : x, -value(OffsetY) - value(Height) / 2};
}

// Frames differ in size, and all of them hang on the image's position.
void hangFrame(const Image& image, const FrameData& data, int direction, int frame) {
    cutFrame(image, data, direction, frame);
    Vec2 centre = frameCentre(data, direction, frame);
    // The anchor is a share of the image's size, so the offset is divided by it; the 1 prevents a
    // division by zero. For a person 118 high and centred at 51 it is 0.5 - 51 / 118 = 0.07, close
    // to the feet.
    image.setAnchor({0.5f - centre.x / std::max(1.f, image.width()), 0.5f - centre.y / std::max(1.f, image.height())});
}

// Runs the frames of one direction on an image, in place of what runs there. 0 loops: for ever.
void run(const Image& image, const FrameData& data, int direction, int loops, std::function<void(Node)> ended) {
    Playing* playing = image.part<Playing>();
    if (!playing) playing = &image.attach<Playing>();
    image.stopAction(playing->action);
    // Endless playing also counts one pass here, which act::forever then repeats.
    int count = data.FrameCount() * std::max(loops, 1);
    Action frames(kFrameTime * count, [=](Node node) {
        return [=](double at) {
            // At the very end the quotient reaches count. Two loops of 10 frames would give 20 %
            // 10 = 0 and flash the first frame, so it is held at 19, which is frame 9.
            hangFrame(Image(node.id()), data, direction, std::min(static_cast<int>(at / kFrameTime), count - 1) % data.FrameCount());
        };
    });
    // Shows the first frame at once, before the action takes its first step.
    hangFrame(image, data, direction, 0);
    // The callback is used only with a finite number of loops.
    playing->action = image.run(loops > 0 ? act::sequence({frames, act::callWith(std::move(ended))}) : act::forever(frames));
}

}  // namespace

namespace CCAnimManager {

// A painted effect of 10 frames lasts 0.8 seconds per pass. The 1 keeps the time above zero when
// there are no frames.
double seconds(int effect) { return kFrameTime * std::max(1, CCBinManager::getFrameData(BIZ_GROUP_EFFECT, effect).FrameCount()); }

bool getBinAnimateAsync(const Node& sprite, int group, int effect, int direction, int loops, bool, bool retain, std::function<void()> ended) {
    std::string sheet = CCCacheManager::addImage((group >= 0 && group < 4 ? kFolders[group] : "effect/") + std::to_string(effect) + ".png");
    FrameData data = CCBinManager::getFrameData(group, effect);
    // False means that nothing was started and the callback will not come.
    if (sheet.empty() || !data || !scene::isKind(sprite, Image::kKind)) return false;
    Image image(sprite.id());
    image.load(sheet);
    // An earlier run without retain may have left the sprite hidden.
    image.setVisible(true);
    run(image, data, direction, loops, [retain, ended = std::move(ended)](Node node) {
        if (!retain) node.setVisible(false);
        if (ended) ended();
    });
    return true;
}

void remAllAnimate() {
    // Texture names handed out before this are gone afterwards, and wearers have to be described
    // again. The gate's texture is not in the list and stays.
    for (const std::string& name : known.painted) Textures::remove(name);
    known = {};
}

}  // namespace CCAnimManager

// Replaces what was known of this id. Textures already painted stay, as their names carry the
// wearer they were made for.
void describeWearer(int clothId, const Wearer& wearer) { known.wearers[clothId] = wearer; }

Wearer wearerNamed(int clothId, std::string_view name) {
    return {.creature = static_cast<int>(art::creatureNamed(name, clothId)), .coat = art::coatNamed(name), .tint = art::tintNamed(name)};
}

void nameCreature(int clothId, std::string_view name) { describeWearer(clothId, wearerNamed(clothId, name)); }

// 0 for a person. For an id not yet described, the answer rests on the number alone.
float paintedCreatureHeight(int clothId) {
    const int creature = wearerOf(clothId).creature;
    return creature < 0 ? 0 : art::heightOf(art::Creature(creature));
}

void playGate(const Node& place, int effect) {
    Image light = Image::create();
    FrameData data = CCBinManager::getFrameData(BIZ_GROUP_EFFECT, effect);
    place.add(light);
    // A gate from a file plays like any other effect. Otherwise the general painted light is
    // passed over for a special one, shared by all gates whatever the effect's number.
    if (!data.painted()) {
        CCAnimManager::getBinAnimateAsync(light, BIZ_GROUP_EFFECT, effect);
        return;
    }
    // The data has to be exchanged along with the picture, or run() would cut 10 frames of the
    // wrong size from a strip of 16.
    data = SheetReader::gate();
    auto width = data.GetValue(0, 0, Width);
    auto height = data.GetValue(0, 0, Height);
    if (!Textures::exists("art.gate"))
        Textures::paintFrames("art.gate", data.FrameCount(), width, height, [=](Painter& painter, int frame) {
            art::paintGate(art::Brush(painter, kGate.feet), static_cast<float>(frame) / static_cast<float>(data.FrameCount()));
        });
    light.load("art.gate");
    run(light, data, 0, 0, {});
}

void showFrame(const Image& image, const FrameData& data, int direction, int frame) {
    cutFrame(image, data, direction, frame);
    // Places the image by its middle, unlike hangFrame, which moves the anchor. The image must
    // therefore still have its anchor in the middle, not one left by run().
    image.setPosition(frameCentre(data, direction, frame) + Vec2{TILE_CENTER_WIDTH, -TILE_CENTER_HEIGHT});
}
