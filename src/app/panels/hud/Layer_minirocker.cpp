// The joystick, and all touches that no control has taken: each becomes a tap on somebody, a walk by joystick or a touch of the map.
#include <cmath>
#include <numbers>

#include "app/const/GlobalDef.h"
#include "app/panels/hud/shared/taps.h"
#include "app/scenes/UISceneGame.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "engine/input.h"
#include "engine/view.h"

// One finger is followed from began until it ends or is cancelled. It starts undecided; engaged_
// turns true once it drives the joystick, and that flag decides whether lifting it stops a walk or
// counts as a touch of the map.
class Layer_minirocker : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_main_minirocker.csb");
        rocker_ = widget.get("btn_rocker").setTouchable(false);
        rockerTouch_ = widget.get("img_rockerBg").setOpacity(Opacity_RockerBg);
        return widget;
    }

    void onOpen(const Value&) override {
        // Hidden parts also fail the visible() test in began, so on Windows a press cannot land on
        // the base; a long enough drag from the corner still engages the joystick.
        for (Node drawn : {rocker_, rockerTouch_, widget.get("layer_block")}) drawn.setVisible(!WINDOWS_APP);
        setRockerPosition(defaultPos, Opacity_Rocker);
        registerLayerTouch();
    }

private:
    static constexpr float kRadius = 101;
    static constexpr Vec2 defaultPos{kRadius, kRadius};
    static constexpr int Opacity_Rocker = 115, Opacity_RockerBg = 153;

    void registerLayerTouch() {
        Input::listen(widget, {.began = [this](const Touch& touch) { return began(touch); },
                               .moved = ifFollowed(&Layer_minirocker::moved),
                               .ended = ifFollowed(&Layer_minirocker::ended),
                               .cancelled = ifFollowed(&Layer_minirocker::cancelled),
                               .swallow = true});
    }

    // Wraps a step so that it runs for the followed finger alone. An empty followed_ equals no id,
    // so after forgetTouch late events of the same finger are dropped too.
    std::function<void(const Touch&)> ifFollowed(void (Layer_minirocker::*step)(const Touch&)) {
        return [this, step](const Touch& touch) {
            if (followed_ == touch.id) (this->*step)(touch);
        };
    }

    bool began(const Touch& touch) {
        constexpr double kLeastGap = 50;           // ms
        if (game::getTime() - lastTouchTime_ < kLeastGap || refusedForNoControl()) return false;
        lastTouchTime_ = game::getTime();
        bool onBase = rockerTouch_.visible() && rockerTouch_.hit(touch.point);
        // This comes before the test for a followed finger, so a second finger can tap somebody
        // while the first one walks. Such a touch is claimed but not followed, hence its end sends
        // no map touch.
        if (!onBase && UISceneGame::handleGhostsTouched(touch.point)) return true;
        if (followed_) return false;
        followed_ = touch.id;
        if (onBase) activeRocker(touch.point);
        return true;
    }

    void moved(const Touch& touch) {
        // Compared with squared lengths to spare a root: a drag of (6, 8) gives 100 and counts,
        // (6, 7) gives 85 and is ignored. Engaging takes more than 500, about 22 units.
        constexpr float kDeadZone = 100, kEngagingDrag = 500;      // squares of distances
        // Losing control lets go of the joystick but not of the finger, so the same drag can
        // engage it again once control is back.
        if (MainRole::notControl && engaged_) onRockerReleased();
        if (refusedForNoControl()) return;
        Vec2 way = touch.point - touch.start;
        float squared = way.x * way.x + way.y * way.y;
        if (squared < kDeadZone) return;
        if (engaged_) onRockerMoved(widget.toLocal(touch.point));
        else if (!hitRockAreaTest(touch.start)) UISceneGame::findingTouchMove(touch.point);
        else if (squared > kEngagingDrag) activeRocker(touch.start);
    }

    void ended(const Touch& touch) {
        forgetTouch();
        // A finger that never engaged the joystick ends as a map touch, even if it was dragged.
        // forgetTouch leaves engaged_ alone, so the flag is still valid here.
        if (engaged_) onRockerReleased();
        else net().dispatchEvent(EVENT_MAP_TOUCHED, {{"pos", Record{{"x", touch.point.x}, {"y", touch.point.y}}}});
    }

    void cancelled(const Touch&) {
        forgetTouch();
        // A cancelled touch resets the joystick whether or not it was engaged, and sends no map
        // touch.
        onRockerReleased();
    }

    void forgetTouch() {
        followed_.reset();
        MainRole::_rockCliecked = false;
    }

    // Where a drag becomes the joystick.
    bool hitRockAreaTest(Vec2 point) const {
        constexpr float kLeastSide = 500, kLowest = 95;
        float Rocker_Width = std::max(kLeastSide, View::visible().w / 2 - 400);
        float Rocker_Height = std::max(kLeastSide, View::visible().h / 4 - 50);
        // A view 2200 wide gives 700 and keeps it; one 2400 wide gives 800 and drops to 600. Below
        // 1800 the least side of 500 holds.
        if (Rocker_Width > 700) Rocker_Width = 600;
        Vec2 origin = widget.toWorld({});
        return point.x < origin.x + Rocker_Width && point.y > View::origin().y + kLowest && point.y < origin.y + Rocker_Height;
    }

    // The base moves to the given point, so later moves are measured from where the finger began
    // and not from the resting corner.
    void activeRocker(Vec2 onScreen) {
        engaged_ = true;
        setRockerPosition(widget.toLocal(onScreen), 255);
        UISceneGame::findingTouchStart(onScreen);
    }

    void onRockerMoved(Vec2 point) const {
        Vec2 way = point - rockerCenter_;
        float distance = std::hypot(way.x, way.y);
        // The knob stays within the radius: at 202 from the centre the factor is 0.5, which puts
        // it at 101. Nearer in, the factor is held at 1 and the knob sits under the finger.
        rocker_.setPosition(rockerCenter_ + way * std::min(1.f, kRadius / distance));
        // Sectors count from the right against the clock, directions from the top with it.
        double degrees = std::atan2(way.y, way.x) * 180 / std::numbers::pi;
        // Adding 22.5 centres each sector on its direction: straight up is 90 degrees, 112.5 / 45
        // = 2.5, sector 2. Angles below the horizontal give negative sectors, so floor is needed
        // where a plain cast would round towards zero.
        int sector = static_cast<int>(std::floor((degrees + 22.5) / 45));
        UISceneGame::findingTouchDir((Const::DIR_RIGHT - sector + 8) % 8, true);
    }

    void onRockerReleased() {
        engaged_ = false;
        setRockerPosition(defaultPos, Opacity_Rocker);
        UISceneGame::findingTouchEnd(Const::center());
    }

    void setRockerPosition(Vec2 centre, int knobOpacity) {
        rockerCenter_ = centre;
        rockerTouch_.setPosition(centre);
        rocker_.setPosition(centre).setOpacity(knobOpacity);
    }

    Node rocker_, rockerTouch_;
    Vec2 rockerCenter_;
    std::optional<int> followed_;                  // the finger
    bool engaged_ = false;
    double lastTouchTime_ = 0;
};
PAGE(Layer_minirocker);
