/*
 * Finds pictures by name and makes textures of their pixels when they are first needed. A Picture
 * is a part of shared Pixels, which hold a function that loads the surface and one texture for
 * each shading. Sheets, raw or encoded bytes and painters all enter as frames; other names are
 * tried as files. A new renderer raises the epoch, after which Pixels drop their textures and load
 * again, so a load function has to work more than once.
 */
#include "engine/textures.h"

#include <SDL.h>
#include <SDL_image.h>

#include <cctype>
#include <cstring>
#include <memory>
#include <pugixml.hpp>
#include <utility>
#include <vector>

#include "core/by_name.h"
#include "core/report.h"
#include "engine/files.h"
#include "engine/scene/painter.h"
#include "engine/scene/pictures.h"
#include "engine/scene/pvr.h"
#include "engine/skin.h"

namespace {

struct Cache {
    ByName<Picture> files;                         // missing ones too, as empty pictures
    ByName<Picture> frames;
    // The names of the frames that each sheet brought, for removeSheet to take out again.
    ByName<std::vector<std::string>> sheets;
    SDL_Renderer* renderer = nullptr;
    int epoch = 0;
    int changes = 0;                               // of the files, when missing ones were last forgotten
};
Cache& cache = *new Cache;                         // never freed: the graphics library ends before our own statics do

// The caller owns the surface and gets null on failure. The stream reads from the bytes without
// copying them, which is fine as the image is complete before they go; the last argument 1 closes
// the stream. Other formats are converted to RGBA32, so that their pixels have one layout.
SDL_Surface* decode(const std::string& bytes) {
    if (Pvr::isOne(bytes)) return Pvr::read(bytes);
    SDL_Surface* surface = IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
    if (!surface) return nullptr;
    SDL_Surface* plain = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(surface);
    return plain;
}

SDL_Surface* readSurface(const std::string& path) {
    auto bytes = Files::read(path);
    return bytes ? decode(*bytes) : nullptr;
}

Size sized(int width, int height) { return {static_cast<float>(width), static_cast<float>(height)}; }

// Loads nothing yet, which is why the size must be known beforehand.
std::shared_ptr<Pixels> pixelsOf(std::function<SDL_Surface*()> load, Size size) {
    auto pixels = std::make_shared<Pixels>();
    pixels->load = std::move(load);
    pixels->size = size;
    return pixels;
}

// The painter runs when a texture is made, and again for each further shading or renderer. What it
// captures must therefore still be valid later, and it should paint the same each time.
std::shared_ptr<Pixels> painted(int width, int height, std::function<void(Painter&)> paint, float density) {
    auto render = [width, height, density, paint = std::move(paint)] {
        Painter painter(width, height, density);
        paint(painter);
        return painter.finish();
    };
    return pixelsOf(std::move(render), sized(width, height));
}

// Replaces a frame of the same name. Pictures handed out before share the old pixels and keep them
// alive.
void keep(std::string_view name, std::shared_ptr<Pixels> pixels) {
    Size size = pixels->size;
    cache.frames[std::string(name)] = {std::move(pixels), {0, 0, size.w, size.h}, size, false};
}

// A missing file gives an empty picture without a word; one that is there but can't be read is
// reported.
Picture loadFile(std::string_view name) {
    std::string path(name);
    if (!Files::exists(path)) return {};
    SDL_Surface* surface = readSurface(path);
    if (!surface) {
        reportError("picture \"" + path + "\" can't be read: " + SDL_GetError());
        return {};
    }
    Size size{static_cast<float>(surface->w), static_cast<float>(surface->h)};
    // What was read for the size is kept for the first drawing.
    auto first = std::make_shared<std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>>(surface, SDL_FreeSurface);
    // The first call hands over the kept surface and leaves null behind, so later calls read the
    // file again. If nothing is ever drawn, the pointer frees the surface.
    auto load = [path, first] { return *first ? first->release() : readSurface(path); };
    return {pixelsOf(load, size), {0, 0, size.w, size.h}, size, false};
}

// "{{2,4},{30,40}}" and the like
std::vector<float> numbersIn(const char* text) {
    std::vector<float> numbers;
    while (*text) {
        if (std::isdigit(static_cast<unsigned char>(*text)) || *text == '-') {
            char* end;
            numbers.push_back(std::strtof(text, &end));
            // A lone minus is no number and leaves end at text; stepping one character on avoids
            // an endless loop.
            text = end == text ? text + 1 : end;
        } else ++text;
    }
    return numbers;
}

// In a property list each value is the element right after its key. Without such a key the node is
// empty, and reading from it yields empty strings.
pugi::xml_node valueOf(pugi::xml_node dictionary, const char* name) {
    for (pugi::xml_node key : dictionary.children("key"))
        if (!std::strcmp(key.child_value(), name)) return key.next_sibling();
    return {};
}

}  // namespace

Pixels::~Pixels() {
    if (epoch != Pictures::epoch()) return;        // its textures went with their renderer
    for (auto& [how, texture] : textures) SDL_DestroyTexture(texture);
}

SDL_Texture* Pixels::texture(const Shading* shading) {
    static const Shading plain;
    // Textures of a former renderer went with it, so they are only forgotten here and not
    // destroyed.
    if (epoch != Pictures::epoch()) {
        textures.clear();
        epoch = Pictures::epoch();
    }
    const Shading& how = shading ? *shading : plain;
    for (auto& [drawn, texture] : textures)
        if (drawn == how) return texture;
    SDL_Surface* surface = load();
    if (!surface) return nullptr;
    if (how.look != Shading::Plain) {
        // Such a surface lies on memory it doesn't own, as those from Textures::add do. Shading it
        // in place would change the source, and the next shading would come on top of it, so a
        // copy is shaded and the original freed.
        if (surface->flags & SDL_PREALLOC)
            surface = SDL_DuplicateSurface(std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>(surface, SDL_FreeSurface).get());
        shade(*surface, how);
    }
    SDL_Texture* made = SDL_CreateTextureFromSurface(Pictures::renderer(), surface);
    // The texture has its own copy of the pixels, so the surface can go even if making the texture
    // failed. A failure is not stored, and the next call tries again.
    SDL_FreeSurface(surface);
    if (!made) return nullptr;
    SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
    textures.emplace_back(how, made);
    return made;
}

namespace Pictures {

Picture find(std::string_view name) {
    if (name.empty()) return {};
    // Frames win over files of the same name.
    if (auto frame = cache.frames.find(name); frame != cache.frames.end()) return frame->second;
    if (cache.changes != Files::changes()) {       // what was missing may have come
        cache.changes = Files::changes();
        // Only the empty entries go; pictures already read stay as they are.
        std::erase_if(cache.files, [](const auto& known) { return !known.second; });
    }
    auto file = cache.files.find(name);
    // A miss is stored too, so a name asked for in each frame doesn't search the files each time.
    if (file == cache.files.end()) file = cache.files.emplace(name, loadFile(name)).first;
    return file->second;
}

int epoch() { return cache.epoch; }
SDL_Renderer* renderer() { return cache.renderer; }
// Raising the epoch makes all textures so far invalid at once; each Pixels notices at its next
// use.
void setRenderer(SDL_Renderer* renderer) {
    cache.renderer = renderer;
    ++cache.epoch;
}

}  // namespace Pictures

namespace Textures {

bool exists(std::string_view picture) { return bool(Pictures::find(picture)); }
Size sizeOf(std::string_view picture) { return Pictures::find(picture).size; }

void addSheet(std::string_view frameList, std::string_view texture) {
    if (cache.sheets.contains(frameList)) return;
    auto text = Files::read(frameList);
    if (!text) return Skin::tellMissing(frameList, {});
    pugi::xml_document document;
    if (!document.load_buffer(text->data(), text->size())) return reportError("sheet \"" + std::string(frameList) + "\" does not parse");
    Picture whole = loadFile(texture);
    const std::string plain(frameList.substr(0, frameList.rfind('.')));
    // Tried only when the named texture gave nothing: for a list "a/b.plist" these are a/b.png,
    // a/b.webp and a/b.jpg. If all fail, the sheet isn't noted, so a later call may try again.
    for (const char* ending : {".png", ".webp", ".jpg"})  // a sheet in a format of its own may have a plain picture beside it
        if (!whole) whole = loadFile(plain + ending);
    if (!whole) return;
    std::vector<std::string>& names = cache.sheets[std::string(frameList)];
    pugi::xml_node frames = valueOf(document.child("plist").child("dict"), "frames");
    for (pugi::xml_node key : frames.children("key")) {
        pugi::xml_node row = key.next_sibling();
        pugi::xml_node area = valueOf(row, "frame");
        pugi::xml_node turned = valueOf(row, "rotated");
        // Two layouts of the list are understood, which differ in the names of these keys.
        if (!area) {
            area = valueOf(row, "textureRect");
            turned = valueOf(row, "textureRotated");
        }
        std::vector<float> n = numbersIn(area.child_value());
        if (n.size() < 4) continue;
        // A property list writes a truth value as the name of the element, not as its text.
        bool isTurned = !std::strcmp(turned.name(), "true");
        // A turned frame lies on its side in the sheet, so its area there has the sides swapped
        // while its size stays upright: {{2,4},{30,40}} covers 40 by 30 at 2, 4 and is shown as 30
        // by 40.
        Rect part = isTurned ? Rect{n[0], n[1], n[3], n[2]} : Rect{n[0], n[1], n[2], n[3]};
        cache.frames[key.child_value()] = {whole.pixels, part, {n[2], n[3]}, isTurned};
        names.emplace_back(key.child_value());
    }
}

void removeSheet(std::string_view frameList) {
    auto sheet = cache.sheets.find(frameList);
    if (sheet == cache.sheets.end()) return;
    for (const std::string& name : sheet->second) cache.frames.erase(name);
    cache.sheets.erase(sheet);
}

void purgeUnused() {
    // A count of 1 means that only the cache holds the pixels; empty pictures have 0 and go as
    // well. Frames are not touched.
    std::erase_if(cache.files, [](const auto& file) { return file.second.pixels.use_count() <= 1; });
}

void add(std::string_view name, int width, int height, std::vector<uint8_t> rgba) {
    auto bytes = std::make_shared<std::vector<uint8_t>>(std::move(rgba));
    auto surface = [bytes, width, height] {
        // The surface only points to the bytes, so the function holds a share of them. There must
        // be width * height * 4 of them, as each row takes width * 4.
        return SDL_CreateRGBSurfaceWithFormatFrom(bytes->data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    };
    keep(name, pixelsOf(surface, sized(width, height)));
}

// Decodes once to check the bytes and learn the size, then keeps them encoded and decodes again
// for a texture. On failure nothing is stored under the name.
bool addEncoded(std::string_view name, std::string bytes) {
    SDL_Surface* surface = decode(bytes);
    if (!surface) return false;
    const Size size = sized(surface->w, surface->h);
    SDL_FreeSurface(surface);
    keep(name, pixelsOf([bytes = std::move(bytes)] { return decode(bytes); }, size));
    return true;
}

void paint(std::string_view name, int width, int height, std::function<void(Painter&)> paint, float density) {
    keep(name, painted(width, height, std::move(paint), density));
}

void paintFrames(std::string_view name, int frames, int width, int height, const std::function<void(Painter&, int)>& paint, float density) {
    // The whole has no surface of its own and yields no texture; the images are in its frames,
    // each painted when needed. It only states the full size: 8 frames of 64 make 512 across.
    auto whole = pixelsOf([]() -> SDL_Surface* { return nullptr; }, sized(width * frames, height));
    for (int frame = 0; frame < frames; ++frame)
        whole->frames.push_back(painted(width, height, [paint, frame](Painter& painter) { paint(painter, frame); }, density));
    keep(name, whole);
}

// Takes out frames only; a picture read from a file stays known.
void remove(std::string_view name) {
    if (auto frame = cache.frames.find(name); frame != cache.frames.end()) cache.frames.erase(frame);
}

}  // namespace Textures
