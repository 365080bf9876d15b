// What a real window sends, on the system's dummy display.
#include <SDL.h>

#include "engine/input.h"
#include "scene_fixture.h"

class SystemWindowTest : public SceneTest {
protected:
    void SetUp() override {
        // SDL reads these when its video starts, so they must be set before View::open. The base
        // SetUp is not called because it would open the view without a window.
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_RENDER_DRIVER", "software", 1);
        Clock::setManual(1000, 1800000000);
        ASSERT_TRUE(View::open({.design = {1000, 500}, .pixels = {500, 500}}));
        root = scene::root();
        View::frame(false);                        // the window's own first events
    }
    void TearDown() override {
        SceneTest::TearDown();
        // The variables belong to the whole process, so they are removed for the tests that
        // follow.
        unsetenv("SDL_VIDEODRIVER");
        unsetenv("SDL_RENDER_DRIVER");
    }
    static void push(SDL_Event event, uint32_t type) {
        event.type = type;
        // SDL_Event is a union, and window, key, button and text events keep their windowID in the
        // same place, so this one line serves them all.
        event.window.windowID = SDL_GetWindowID(SDL_GetKeyboardFocus());
        SDL_PushEvent(&event);
    }
    static void mouse(uint32_t type, int x, int y) {
        SDL_Event event{};
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
        push(event, type);
    }
    static void key(uint32_t type, SDL_Keycode code) {
        SDL_Event event{};
        event.key.keysym.sym = code;
        push(event, type);
    }
};

TEST_F(SystemWindowTest, MouseAndKeysArriveInDesignUnits) {
    std::vector<Vec2> taps;
    std::vector<int> keys;
    Input::listen(root, {.began = [&](const Touch& touch) {
        taps.push_back(touch.point);
        return false;
    }});
    Input::onKey(root, [&](int code, bool) { keys.push_back(code); });
    // One pixel is two units, so the view shows 1000 units in height, 250 more than the design on
    // either side. The top left pixel is thus at y 500 + 250 = 750.
    mouse(SDL_MOUSEBUTTONDOWN, 0, 0);              // the window is square, so the scene shows more above and below
    key(SDL_KEYDOWN, SDLK_m);
    key(SDL_KEYDOWN, SDLK_ESCAPE);
    key(SDL_KEYDOWN, SDLK_F1);
    SDL_Event held{};
    held.key.keysym.sym = SDLK_m;
    held.key.repeat = 1;
    push(held, SDL_KEYDOWN);
    // The events only wait in SDL's queue until this frame handles them all. The repeat of the
    // held M is not told as another press.
    View::frame(false);
    EXPECT_EQ(taps, (std::vector<Vec2>{{0, 750}}));
    EXPECT_EQ(keys, (std::vector{136, 6}));

    EditBox edit = root.add(EditBox::create({400, 80})).as<EditBox>();
    edit.set("一二").setPosition(500, 250);
    edit.focus();
    SDL_Event typed{};
    std::snprintf(typed.text.text, sizeof typed.text.text, "三");
    // Events of different kinds must keep their order within a frame: 一二 becomes 一, then 一三; Left
    // steps before 三, Delete removes it, and Return gives up the focus.
    key(SDL_KEYDOWN, SDLK_BACKSPACE);
    push(typed, SDL_TEXTINPUT);
    key(SDL_KEYDOWN, SDLK_LEFT);
    key(SDL_KEYDOWN, SDLK_DELETE);
    key(SDL_KEYDOWN, SDLK_RETURN);
    View::frame(false);
    EXPECT_EQ(edit.text(), "一");
    EXPECT_FALSE(EditBox::focused());
}

TEST_F(SystemWindowTest, TellsWhenThePlayerLeavesAndComesBack) {
    SDL_Event minimized{}, restored{};
    minimized.window.event = SDL_WINDOWEVENT_MINIMIZED;
    restored.window.event = SDL_WINDOWEVENT_RESTORED;
    struct Case { uint32_t type; SDL_Event leaves, comes; };
    // Window events share one type and differ in window.event, so the type is given beside them.
    // The phone's events are types of their own, marked by 0.
    const Case cases[]{
        {SDL_WINDOWEVENT, minimized, restored},
        {0, {.type = SDL_APP_DIDENTERBACKGROUND}, {.type = SDL_APP_WILLENTERFOREGROUND}},      // a phone
    };
    std::vector<bool> told;
    int letGo = 0;
    View::onAway([&](bool away) { told.push_back(away); });
    Input::listen(root, {.cancelled = [&](const Touch&) { ++letGo; }});
    for (const auto& [type, leaves, comes] : cases) {
        // The button goes down and never comes up, so leaving has to cancel the touch.
        mouse(SDL_MOUSEBUTTONDOWN, 0, 0);
        for (const SDL_Event& event : {leaves, comes}) {
            push(event, type ? type : event.type);
            View::frame(false);
        }
        // exchange also empties the record, so the second case starts from nothing.
        EXPECT_EQ(std::exchange(told, {}), (std::vector{true, false})) << type;
        EXPECT_EQ(std::exchange(letGo, 0), 1) << "nobody tells when the button comes up";
    }
}
