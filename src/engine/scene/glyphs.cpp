#include "engine/scene/glyphs.h"

#include <SDL.h>
#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <bit>
#include <cmath>
#include <map>
#include <unordered_map>
#include <utility>

#include "core/report.h"
#include "engine/files.h"
#include "engine/scene/canvas.h"
#include "engine/scene/pictures.h"

namespace {

constexpr int kPage = 1024;                        // atlas pages are squares of this size
constexpr int kWidestOutline = 16;                 // pixels
constexpr char32_t kFirstChinese = 0x2e80, kWideBlank = 0x3000, kUnreadable = 0xfffd;

struct Glyph { int page = -1; SDL_Rect part{}; };

struct Face {                                      // opening a large font takes 20 ms, so one serves all sizes
    TTF_Font* handle = nullptr;
    int size = 0, outline = 0;
};

struct Font {
    Face* face = nullptr;                          // null when no font was found
    int size = 0, outline = 0;
    float height = 0, ascent = 0;
    std::unordered_map<char32_t, float> advances;
    std::unordered_map<char32_t, Glyph> glyphs;
    TTF_Font* ready() const {                      // the face in this size
        if (std::exchange(face->size, size) != size) TTF_SetFontSize(face->handle, size);
        if (std::exchange(face->outline, outline) != outline) TTF_SetFontOutline(face->handle, outline);
        return face->handle;
    }
};

struct Page { SDL_Texture* texture = nullptr; int x = 0, y = 0, row = 0; };

struct Key {
    std::string file;
    int size, outline;
    auto operator<=>(const Key&) const = default;
};

struct Cache {
    std::map<std::string, Face> faces;             // by path
    std::map<Key, Font> fonts;
    std::vector<Page> pages;
    int epoch = -1;
};
Cache& cache = *new Cache;                         // never freed: the font library ends before our own statics do

// The system's Chinese fonts, the better looking first. The collection's third face is the simplified Chinese one.
struct SystemFont { const char* path; int face; };
constexpr SystemFont kSystemFonts[] = {
    {"/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc", 2},
    {"/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", 0},
    {"/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf", 0},
    {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf", 0},
};

constexpr SystemFont kTitleFonts[] = {{"/usr/share/fonts/opentype/noto/NotoSerifCJK-Bold.ttc", 2}};

// As memory: processes that are forked off would move each other's place in an open file.
SDL_RWops* mapped(const std::string& path) {
    const int file = ::open(path.c_str(), O_RDONLY);
    if (file < 0) return nullptr;
    struct stat state {};
    void* bytes = fstat(file, &state) == 0 ? mmap(nullptr, static_cast<size_t>(state.st_size), PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    ::close(file);
    return bytes == MAP_FAILED ? nullptr : SDL_RWFromConstMem(bytes, static_cast<int>(state.st_size));
}

Face* open(const std::string& path, int index = 0) {
    auto [entry, fresh] = cache.faces.try_emplace(path);
    Face& face = entry->second;
    if (fresh) {
        if (SDL_RWops* font = mapped(path)) face.handle = TTF_OpenFontIndexRW(font, 1, 20, index);
        if (face.handle) TTF_SetFontHinting(face.handle, TTF_HINTING_LIGHT);
    }
    return face.handle ? &face : nullptr;
}

Face* faceOf(const std::string& file) {
    if (!TTF_WasInit()) TTF_Init();
    if (file == "title") {                         // for headings: strokes as of a brush
        for (const SystemFont& font : kTitleFonts)
            if (Face* face = open(font.path, font.face)) return face;
    } else if (!file.empty()) {
        std::string path = Files::resolve(file);
        if (!path.empty())
            if (Face* face = open(path)) return face;
    }
    for (const SystemFont& font : kSystemFonts)
        if (Face* face = open(font.path, font.face)) return face;
    static bool told = false;
    if (!std::exchange(told, true)) reportError("no font found: install a Chinese font, for example the package fonts-noto-cjk");
    return nullptr;
}

Font& fontOf(const std::string& file, int size, int outline) {
    size = std::clamp(size, 4, 400);
    outline = std::clamp(outline, 0, kWidestOutline);
    auto [entry, fresh] = cache.fonts.try_emplace(Key{file, size, outline});
    Font& font = entry->second;
    if (!fresh) return font;
    font.face = faceOf(file);
    font.size = size;
    font.outline = outline;
    if (font.face) {
        font.height = static_cast<float>(TTF_FontHeight(font.ready()));
        font.ascent = static_cast<float>(TTF_FontAscent(font.ready()));
    }
    return font;
}

// Dark red, blue and purple sink into dark windows and into their own outline. A pale outline would blur small characters, so
// they get a dark one, and a sheen on their strokes.
constexpr Color kDarkEdge{8, 6, 12, 200};
constexpr float kSheen = 0.42f;
float lightOf(Color color) {
    static const auto linear = [] {
        std::array<float, 256> all;
        for (size_t part = 0; part < all.size(); ++part) all[part] = std::pow(static_cast<float>(part) / 255, 2.2f);
        return all;
    }();
    return 0.2126f * linear[color.r] + 0.7152f * linear[color.g] + 0.0722f * linear[color.b];
}

constexpr float kThinStrokes = 18;                 // the size up to which a dark outline drowns pure red (0.21) too

// Small blue and purple characters in a thick outline, as the names on the map, show little but the outline until they are pale.
Color paled(Color color, const Glyphs::Style& style) {
    constexpr float kThickOutline = 2, kEnoughLight = 0.46f;
    const bool isBluish = color.b >= 0x80 && color.b >= color.r * 3 / 4 && color.g < color.b * 3 / 4;
    if (!isBluish || style.outline < kThickOutline || style.size > kThinStrokes) return color;
    auto lift = [](uint8_t part) { return static_cast<uint8_t>(part + (255 - part) / 8); };
    while (lightOf(color) < kEnoughLight) color = {lift(color.r), lift(color.g), lift(color.b), color.a};
    return color;
}

bool isDeep(Color color, const Glyphs::Style& style) {
    float leastLight = style.outline > 0 && style.size <= kThinStrokes ? 0.3f : 0.165f;
    int strongest = std::max(color.r, color.b);
    if (strongest < 0x80 || color.g > strongest / 2) return false;         // black and brown are meant for light grounds
    return lightOf(color) < leastLight;
}

// The game's pure greens, glaring or dull, all say "met" and are drawn as one. Pure red, violet and the brown of resting tabs are
// not deep, yet tiring to read: they get some white.
Color lifted(Color color) {
    constexpr float kEnoughLight = 0.3f;
    const auto [weakest, strongest] = std::minmax({color.r, color.g, color.b});
    if (strongest < 0x80) return color;
    if (color.g == strongest && std::max(color.r, color.b) <= strongest / 6) return {0x58, 0xe8, 0x68, color.a};
    const bool isPure = weakest <= strongest / 3, isBrown = color.r == strongest && color.r < 0xa0 && color.b < color.r * 3 / 5;
    if (!(isPure || isBrown) || lightOf(color) >= kEnoughLight) return color;
    auto lift = [](uint8_t part) { return static_cast<uint8_t>(part + (255 - part) * 3 / 10); };
    return {lift(color.r), lift(color.g), lift(color.b), color.a};
}

int roundSize(float size) { return static_cast<int>(std::lround(size)); }
Font& measuring(const Glyphs::Style& style) { return fontOf(style.font, roundSize(style.size), 0); }

float advanceOf(Font& font, char32_t c, float size) {
    auto known = font.advances.find(c);
    if (known != font.advances.end()) return known->second;
    float advance = c < kFirstChinese ? size / 2 : size;  // without a font texts still have a sensible width
    int pixels = 0;
    if (font.face && TTF_GlyphMetrics32(font.ready(), c, nullptr, nullptr, nullptr, nullptr, &pixels) == 0)
        advance = static_cast<float>(pixels);
    return font.advances[c] = advance;
}

Glyph& glyphOf(Font& font, char32_t c) {
    auto [entry, fresh] = font.glyphs.try_emplace(c);
    Glyph& glyph = entry->second;
    if (!fresh || !font.face) return glyph;
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(font.ready(), c, {255, 255, 255, 255});
    if (!surface) return glyph;
    if (surface->w < kPage && surface->h < kPage) {
        if (cache.pages.empty()) cache.pages.emplace_back();
        Page* page = &cache.pages.back();
        if (page->x + surface->w + 1 > kPage) {
            page->x = 0;
            page->y += page->row + 1;
            page->row = 0;
        }
        if (page->y + surface->h + 1 > kPage) page = &cache.pages.emplace_back();
        if (!page->texture) {
            page->texture = SDL_CreateTexture(Pictures::renderer(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, kPage, kPage);
            SDL_SetTextureScaleMode(page->texture, SDL_ScaleModeLinear);
        }
        glyph = {static_cast<int>(cache.pages.size()) - 1, {page->x, page->y, surface->w, surface->h}};
        SDL_UpdateTexture(page->texture, &glyph.part, surface->pixels, surface->pitch);
        page->x += surface->w + 1;
        page->row = std::max(page->row, surface->h);
    }
    SDL_FreeSurface(surface);
    return glyph;
}

// From its upper left corner; "zoom" is its pixels to a point.
void drawGlyph(Canvas& canvas, const Transform& at, const Glyph& glyph, Vec2 corner, float zoom, Color tint) {
    if (glyph.page < 0) return;
    const auto& [x, y, w, h] = glyph.part;
    const Rect part{static_cast<float>(x), static_cast<float>(y), static_cast<float>(w), static_cast<float>(h)};
    Rect area{corner.x, corner.y - part.h / zoom, part.w / zoom, part.h / zoom};
    if (at.upright() && zoom == canvas.density()) {  // on whole pixels characters stay sharp
        auto snap = [zoom](float value, float shift) { return std::round((value + shift) * zoom) / zoom - shift; };
        area.x = snap(area.x, at.tx);
        area.y = snap(area.y, at.ty);
    }
    canvas.texture(cache.pages[static_cast<size_t>(glyph.page)].texture, {kPage, kPage}, part, at, area, tint);
}

}  // namespace

namespace Glyphs {

char32_t next(std::string_view text, size_t& at) {
    auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    unsigned char first = byte(at++);
    if (first < 0x80) return first;
    if (first < 0xc2 || first >= 0xf5) return kUnreadable;
    const int more = std::countl_one(first) - 1;
    char32_t c = first & (0x3f >> more);
    for (int i = 0; i < more; ++i) {
        if (at >= text.size() || (byte(at) & 0xc0) != 0x80) return kUnreadable;
        c = c << 6 | (byte(at++) & 0x3f);
    }
    return c;
}

std::string first(std::string_view text) {
    size_t end = 0;
    if (!text.empty()) next(text, end);
    return std::string(text.substr(0, end));
}

float width(std::string_view text, const Style& style) {
    Font& font = measuring(style);
    float sum = 0;
    for (size_t at = 0; at < text.size();) sum += advanceOf(font, next(text, at), style.size) + style.letterSpacing;
    return sum;
}

Ruler::Ruler(const Style& style) : font_(&measuring(style)), size_(style.size), spacing_(style.letterSpacing) {}
float Ruler::width(char32_t c) const { return advanceOf(*static_cast<Font*>(font_), c, size_) + spacing_; }

bool mayBreak(char32_t before, char32_t after) {
    constexpr std::u32string_view kNeverFirst = U"，。！？；：、）》」』】”’…,.!?;:)]}%", kNeverLast = U"（《「『【“‘([{";
    return before == ' ' || ((before >= kFirstChinese || after >= kFirstChinese) && kNeverFirst.find(after) == std::u32string_view::npos &&
                             kNeverLast.find(before) == std::u32string_view::npos);
}

float lineHeight(const Style& style) {
    Font& font = measuring(style);
    return font.face ? std::min(font.height, std::ceil(style.size * 1.3f)) : style.size * 1.3f;
}

float ascent(const Style& style) {
    // Chinese fonts are much taller than their characters; the line is cut to 1.3 of the size around them.
    return lineHeight(style) - std::ceil(style.size * 0.26f);
}

Color readable(Color color) { return lifted(color); }

// The textures go with their renderer.
static void forgetOldPages() {
    if (std::exchange(cache.epoch, Pictures::epoch()) == Pictures::epoch()) return;
    for (auto& [key, font] : cache.fonts) font.glyphs.clear();
    cache.pages.clear();
}

void draw(Canvas& canvas, const Transform& at, Vec2 corner, std::string_view text, const Style& style, Color color) {
    forgetOldPages();
    color = paled(canvas.shaded(color), style);
    // Squeezed or enlarged texts are drawn from characters of the size they end up with.
    float zoom = canvas.density() * std::max(0.1f, std::hypot(at.c, at.d));
    int pixelSize = roundSize(style.size * zoom);
    float baseline = corner.y + lineHeight(style) - ascent(style);
    Font& measure = measuring(style);
    auto pass = [&](int outline, Color tint) {
        Font& font = fontOf(style.font, pixelSize, outline);
        if (!font.face) return;
        const float rise = font.ascent - static_cast<float>(font.outline);  // the library counts the outline twice
        const float edge = static_cast<float>(font.outline) / zoom;
        float x = corner.x;
        for (size_t i = 0; i < text.size();) {
            const char32_t c = next(text, i);
            const float advance = advanceOf(measure, c, style.size) + style.letterSpacing;
            if (c > ' ' && c != kWideBlank) drawGlyph(canvas, at, glyphOf(font, c), {x - edge, baseline + rise / zoom}, zoom, tint);
            x += advance;
        }
    };
    bool deep = isDeep(color, style);
    if (float outline = deep ? std::max(1.f, style.outline) : style.outline; outline > 0) {
        Color edge = deep ? kDarkEdge : style.outlineColor;
        float thin = std::min(1.f, outline * zoom);            // in a small window a full pixel would drown the characters
        edge.a = static_cast<uint8_t>(static_cast<float>(edge.a * color.a) / 255 * thin);
        pass(std::max(1, roundSize(outline * zoom)), edge);
    }
    pass(0, deep ? color : lifted(color));
    if (deep) pass(0, {255, 255, 255, static_cast<uint8_t>(color.a * kSheen)});
}

}  // namespace Glyphs
