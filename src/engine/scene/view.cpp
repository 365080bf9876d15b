#include "engine/view.h"

#include <SDL.h>
#include <png.h>

#include <cmath>
#include <cstdlib>
#include <utility>

#include "core/clock.h"
#include "core/report.h"
#include "engine/game_hall.h"
#include "engine/input.h"
#include "engine/node.h"
#include "engine/scene/canvas.h"
#include "engine/scene/data.h"
#include "engine/scene/pictures.h"
#include "engine/scene/window_events.h"

namespace {

struct State {
    View::Options options;
    SDL_Window* window = nullptr;
    SDL_Surface* memory = nullptr;                 // the frame without a window
    SDL_Renderer* renderer = nullptr;
    std::function<void()> resized;
    std::function<void(bool)> away;
    bool isAway = false, running = true;
    std::vector<std::function<void()>> handlers;
    double lastFrame = 0;
    int frameRate = 60;
    std::string clipboard;                         // without a window
} view;

void dropRenderer() {
    if (view.renderer) SDL_DestroyRenderer(view.renderer);
    if (view.memory) SDL_FreeSurface(view.memory);
    view.renderer = nullptr;
    view.memory = nullptr;
    Pictures::setRenderer(nullptr);
}

// A frame without a window is only drawn when somebody looks, so its renderer is made then.
bool makeRenderer() {
    if (view.renderer) return true;
    if (view.window) view.renderer = SDL_CreateRenderer(view.window, -1, SDL_RENDERER_PRESENTVSYNC);
    else {
        view.memory = SDL_CreateRGBSurfaceWithFormat(
            0, static_cast<int>(view.options.pixels.w), static_cast<int>(view.options.pixels.h), 32, SDL_PIXELFORMAT_ARGB8888);
        if (view.memory) view.renderer = SDL_CreateSoftwareRenderer(view.memory);
    }
    if (!view.renderer) {
        reportError(std::string("no renderer: ") + SDL_GetError());
        return false;
    }
    Pictures::setRenderer(view.renderer);
    return true;
}

// A window that the desktop has no room for shrinks, and keeps its shape.
Size withinDesktop(Size wanted) {
    constexpr float kTitleBar = 40;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return wanted;
    float share = std::min({1.f, static_cast<float>(room.w) / wanted.w, (static_cast<float>(room.h) - kTitleBar) / wanted.h});
    return {std::floor(wanted.w * share), std::floor(wanted.h * share)};
}

void placeScene() { scene::root().setSize(view.options.design); }

bool isMinimised() { return view.window && (SDL_GetWindowFlags(view.window) & SDL_WINDOW_MINIMIZED); }

void drawFrame() {
    if (!makeRenderer()) return;
    SDL_SetRenderDrawColor(view.renderer, 0, 0, 0, 255);
    SDL_RenderClear(view.renderer);
    Canvas canvas(view.renderer, view.options.pixels, View::visible(), View::origin());
    scene::draw(canvas);
    SDL_RenderPresent(view.renderer);
}

}  // namespace

namespace View {

bool open(const Options& options) {
    dropRenderer();
    if (view.window) SDL_DestroyWindow(view.window);
    view.window = nullptr;
    view.options = options;
    view.lastFrame = Clock::now();
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");             // a finger is a finger only
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (options.window) {
        if (SDL_Init(SDL_INIT_VIDEO) != 0) {
            reportError(std::string("no display: ") + SDL_GetError());
            return false;
        }
        Size size = withinDesktop(options.pixels);
        view.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.w),
                                       static_cast<int>(size.h), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!view.window || !makeRenderer()) return false;
        int w = 0, h = 0;
        SDL_GetRendererOutputSize(view.renderer, &w, &h);
        view.options.pixels = {static_cast<float>(w), static_cast<float>(h)};
        SDL_StopTextInput();                       // until an edit box has the focus
    }
    placeScene();
    return true;
}

void close() {
    scene::clear();
    dropRenderer();
    if (view.window) SDL_DestroyWindow(view.window);
    view = State();
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void setDesign(Size design) {
    view.options.design = design;
    placeScene();
}
Size design() { return view.options.design; }

Size visible() {
    const auto& [window, design, pixels, title] = view.options;
    float scale = std::min(pixels.w / design.w, pixels.h / design.h);
    return scale > 0 ? Size{pixels.w / scale, pixels.h / scale} : design;
}

Vec2 origin() {
    Size shown = visible();
    return {(view.options.design.w - shown.w) / 2, (view.options.design.h - shown.h) / 2};
}

void resize(Size pixels) {
    if (pixels.w < 1 || pixels.h < 1 || pixels == view.options.pixels) return;
    view.options.pixels = pixels;
    if (!view.window) dropRenderer();
    placeScene();
    auto handler = view.resized;
    if (handler) guarded("resize", handler);
}

void onResize(std::function<void()> handler) { view.resized = std::move(handler); }
void onAway(std::function<void(bool)> handler) { view.away = std::move(handler); }
void setAway(bool away) {
    if (std::exchange(view.isAway, away) == away) return;
    if (auto handler = view.away) guarded("away", [&] { handler(away); });
}

void onFrame(std::function<void()> handler) { view.handlers.push_back(std::move(handler)); }
void clearFrameHandlers() { view.handlers.clear(); }
void setRunning(bool on) {
    view.running = on;
    view.lastFrame = Clock::now();
}
void setFrameRate(int framesPerSecond) { view.frameRate = std::clamp(framesPerSecond, 10, 240); }

bool frame(bool draw) {
    double start = Clock::now();
    double seconds = std::max(0.0, start - view.lastFrame) / 1000;
    view.lastFrame = start;
    scene::beginFrame();
    if (view.window && !WindowEvents::handle()) return false;
    if (!view.running) {
        if (view.window) SDL_Delay(50);
        return true;
    }
    auto handlers = view.handlers;
    for (auto& handler : handlers) guarded("frame", handler);
    scene::update(seconds);
    if (draw && !isMinimised()) drawFrame();
    scene::buryDead();
    if (view.window && !Clock::isManual()) {
        double rest = 1000.0 / view.frameRate - (Clock::now() - start);
        if (rest > 1) SDL_Delay(static_cast<uint32_t>(rest));
    }
    return true;
}

bool savePicture(const std::string& path) {
    if (!makeRenderer()) return false;
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = static_cast<png_uint_32>(view.options.pixels.w),
                    .height = static_cast<png_uint_32>(view.options.pixels.h),
                    .format = PNG_FORMAT_RGB,
                    .flags = PNG_IMAGE_FLAG_FAST};  // tight packing would take longer than all else in a run of pictures
    std::vector<png_byte> pixels(PNG_IMAGE_SIZE(image));
    bool read = SDL_RenderReadPixels(view.renderer, nullptr, SDL_PIXELFORMAT_RGB24, pixels.data(),
                                     static_cast<int>(PNG_IMAGE_ROW_STRIDE(image))) == 0;
    if (read && png_image_write_to_file(&image, path.c_str(), 0, pixels.data(), 0, nullptr)) return true;
    reportError("picture \"" + path + "\" can't be saved: " + (read ? image.message : SDL_GetError()));
    return false;
}

void openAddress(const std::string& url) {
    if (!url.starts_with("https://") && !url.starts_with("http://"))
        return reportError("address refused: only http and https open in the browser");
    if (view.window) SDL_OpenURL(url.c_str());
}

void setClipboard(const std::string& text) {
    if (view.window) SDL_SetClipboardText(text.c_str());
    else view.clipboard = text;
}

std::string clipboard() {
    if (!view.window) return view.clipboard;
    char* held = SDL_GetClipboardText();
    std::string text = held ? held : "";
    SDL_free(held);
    return text;
}

}  // namespace View

namespace GameHall {

static std::string last;

void open(const std::string& address) {
    if (!address.starts_with("kzgameprotocol:")) return reportError("address refused: not one of the game hall");
    last = address;
    if (view.window) SDL_OpenURL(address.c_str());
}

const std::string& lastAddress() { return last; }

}  // namespace GameHall
