#include "engine/scene/window_events.h"

#include <SDL.h>

#include <algorithm>
#include <map>

#include "engine/input.h"
#include "engine/view.h"
#include "engine/widgets.h"

namespace {

std::map<SDL_FingerID, int> fingers;               // the system's numbers and ours, which begin at 0

Vec2 toScene(float x, float y) {                   // from shares of the window, y down
    return {View::origin().x + x * View::visible().w, View::origin().y + (1 - y) * View::visible().h};
}

Vec2 mouse(SDL_Window* window, int x, int y) {
    int w = 1, h = 1;
    SDL_GetWindowSize(window, &w, &h);
    return toScene(static_cast<float>(x) / static_cast<float>(w), static_cast<float>(y) / static_cast<float>(h));
}

int fingerOf(SDL_FingerID system) {
    auto [entry, fresh] = fingers.try_emplace(system, 0);
    if (fresh)
        while (std::any_of(fingers.begin(), fingers.end(),
                           [&](const auto& other) { return other.first != system && other.second == entry->second; }))
            ++entry->second;
    return entry->second;
}

void finger(Touch::Phase phase, const SDL_TouchFingerEvent& event) {
    Input::touch(phase, toScene(event.x, event.y), fingerOf(event.fingerId));
    if (phase == Touch::Ended) fingers.erase(event.fingerId);
}

// True for a key that only edits the text.
bool edit(const SDL_Keysym& key) {
    constexpr int kFar = 1 << 20;
    const bool selects = key.mod & KMOD_SHIFT;
    switch (key.sym) {
        case SDLK_BACKSPACE: Input::erase(); break;
        case SDLK_DELETE: Input::erase(true); break;
        case SDLK_LEFT: Input::moveCursor(-1, selects); break;
        case SDLK_RIGHT: Input::moveCursor(1, selects); break;
        case SDLK_HOME: Input::moveCursor(-kFar, selects); break;
        case SDLK_END: Input::moveCursor(kFar, selects); break;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: Input::enter(); break;
        case SDLK_UP: Input::moveCursorByLines(-1); break;
        case SDLK_DOWN: Input::moveCursorByLines(1); break;
        case SDLK_a:
        case SDLK_c:
        case SDLK_x:
        case SDLK_v:
            if (!(key.mod & (KMOD_CTRL | KMOD_GUI))) return false;
            if (key.sym == SDLK_a) Input::selectAll();
            else if (key.sym == SDLK_v) Input::paste();
            else Input::copy(key.sym == SDLK_x);
            break;
        default: return false;
    }
    return true;
}

void key(const SDL_KeyboardEvent& event) {
    bool down = event.type == SDL_KEYDOWN;
    SDL_Keycode sym = event.keysym.sym;
    if (EditBox::focused() && down && edit(event.keysym)) return;
    if (event.repeat) return;                      // a held key counts once, but in a text
    if (sym == SDLK_ESCAPE || sym == SDLK_AC_BACK) Input::key(Input::kEscape, down);
    else if ((sym >= ',' && sym <= '9') || (sym >= 'a' && sym <= 'z')) Input::key(Input::keyCode(static_cast<char>(sym)), down);
}

void letGo() {
    fingers.clear();
    Input::cancelTouches();
}

void changed(SDL_Window* window, int what) {
    if (what == SDL_WINDOWEVENT_MINIMIZED || what == SDL_WINDOWEVENT_HIDDEN || what == SDL_WINDOWEVENT_FOCUS_LOST) letGo();
    if (what == SDL_WINDOWEVENT_MINIMIZED) View::setAway(true);
    else if (what == SDL_WINDOWEVENT_RESTORED) View::setAway(false);
    else if (what == SDL_WINDOWEVENT_SIZE_CHANGED) {
        int w = 0, h = 0;
        SDL_GetRendererOutputSize(SDL_GetRenderer(window), &w, &h);
        View::resize({static_cast<float>(w), static_cast<float>(h)});
    }
}

}  // namespace

namespace WindowEvents {

bool handle() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        SDL_Window* window = SDL_GetWindowFromID(event.window.windowID);
        switch (event.type) {
            case SDL_QUIT: return false;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button == SDL_BUTTON_LEFT)
                    Input::touch(event.type == SDL_MOUSEBUTTONDOWN ? Touch::Began : Touch::Ended,
                                 mouse(window, event.button.x, event.button.y));
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.state & SDL_BUTTON_LMASK) Input::touch(Touch::Moved, mouse(window, event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEWHEEL: {
                int x = 0, y = 0;
                SDL_GetMouseState(&x, &y);
                Input::wheel(mouse(window, x, y), event.wheel.preciseY);
                break;
            }
            case SDL_FINGERDOWN: finger(Touch::Began, event.tfinger); break;
            case SDL_FINGERMOTION: finger(Touch::Moved, event.tfinger); break;
            case SDL_FINGERUP: finger(Touch::Ended, event.tfinger); break;
            case SDL_KEYDOWN:
            case SDL_KEYUP: key(event.key); break;
            case SDL_TEXTINPUT: Input::text(event.text.text); break;
            case SDL_TEXTEDITING: Input::compose(event.edit.text); break;
            case SDL_APP_DIDENTERBACKGROUND:
                letGo();
                View::setAway(true);
                break;
            case SDL_APP_WILLENTERFOREGROUND: View::setAway(false); break;
            case SDL_WINDOWEVENT: changed(window, event.window.event); break;
            default: break;
        }
    }
    return true;
}

void startTyping(const Rect& where) {
    SDL_Window* window = SDL_GetKeyboardFocus();
    if (!window) return;
    int w = 1, h = 1;
    SDL_GetWindowSize(window, &w, &h);
    Vec2 origin = View::origin();
    float scale = static_cast<float>(w) / View::visible().w;
    SDL_Rect area{static_cast<int>((where.x - origin.x) * scale), h - static_cast<int>((where.y + where.h - origin.y) * scale),
                  static_cast<int>(where.w * scale), static_cast<int>(where.h * scale)};
    SDL_SetTextInputRect(&area);
    SDL_StartTextInput();
}

void stopTyping() {
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}

}  // namespace WindowEvents
