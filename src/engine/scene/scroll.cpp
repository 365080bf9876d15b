/*
 * Moves one inner node inside a clipped view by a single offset. A finger, the wheel, a running
 * glide and the jumps of ScrollView lead to moveTo(), which places the node, brightens the scroll
 * bar, asks for frames and tells the handler. A touch goes through takeOver() and touched() to
 * drag(); letGo() hands the throw to glideTo(), and frame() carries it out step by step. Content
 * that shrinks can leave the offset too large until settle() runs, so VIEW and ASK call that
 * first.
 */
#include "engine/scene/scroll.h"

#include <cmath>
#include <utility>

#include "engine/scene/canvas.h"
#include "engine/scene/pictures.h"
#include "engine/skin.h"

namespace {

constexpr float kSlack = 8;                        // points that a finger may tremble before a tap becomes a drag
constexpr float kOver = 60;                        // a throw runs at most this far over the end, and comes back
constexpr double kComeBack = 0.3;                  // seconds from there
constexpr double kFriction = 3.2;                  // the speed falls to 1/e in a third of a second
constexpr float kResistance = 0.4f;                // beyond its end a list follows the finger by this share
constexpr double kStoodStill = 90;                 // ms without a move, after which lifting the finger throws nothing
constexpr double kFrame = 5;                       // ms; a mouse moves several times in a frame, all told at its start
constexpr float kNearlyThere = 20;                 // a list that has no further to run looks still: its rows are tapped
constexpr float kNotch = 80;                       // points for a step of the wheel

}  // namespace

void ScrollData::childGone(NodeData& child) {
    if (&child == inner) inner = nullptr;
    if (&child == model) model = nullptr;
}

float ScrollData::range() const {
    if (!inner) return 0;
    return std::max(0.f, horizontal ? inner->size.w - size.w : inner->size.h - size.h);
}

// The wish is kept even without an inner node, because resized() and setHorizontal() apply it
// again. Across the scrolling direction the node takes the size of the view: a vertical view of
// 200 x 300 that is asked for 500 x 1000 gets 200 x 1000.
void ScrollData::setInner(Size wanted) {
    innerWanted = wanted;
    if (!inner) return;
    inner->size = {std::max(size.w, horizontal ? wanted.w : 0), std::max(size.h, horizontal ? 0 : wanted.h)};
    placeInner();
}

// The y axis points up, so offset 0 lines up the upper edges. With a view 100 high and content 300
// high, y is -200 at offset 0 and reaches 0 at offset 200, the end of the range.
void ScrollData::placeInner() {
    if (inner) inner->position = horizontal ? Vec2{-offset, 0} : Vec2{0, size.h - inner->size.h + offset};
}

// A drag or a glide may be beyond the ends on purpose and is left alone. The getters come through
// here too, so the handler is not called at once: asking for a value must not run it.
void ScrollData::settle() {
    if (dragging || glideSeconds > 0 || (offset >= 0 && offset <= range())) return;
    offset = std::clamp(offset, 0.f, range());     // the content became shorter
    placeInner();
    scene::wantFrames(*this, true);                // the next frame tells
}

// The value is noted before the call, so a handler that moves the view again gets one event for
// the new place, and one that sets the same offset ends the recursion.
void ScrollData::tell() {
    if (told == offset) return;
    told = offset;
    onScroll();
}

void ScrollData::moveTo(float points) {
    offset = points;
    placeInner();
    bright = 0.8;
    scene::wantFrames(*this, true);
    tell();
}

void ScrollData::glideTo(float points, double seconds) {
    if (seconds <= 0) return moveTo(points);
    glideFrom = offset;
    glideEnd = points;
    glideSeconds = seconds;
    glided = 0;
    scene::wantFrames(*this, true);
}

// The offset stays where it is, even beyond an end; settle() or the caller's moveTo() brings it
// back.
void ScrollData::stop() {
    glideSeconds = 0;
    speed = 0;
}

float ScrollData::along(const Touch& touch) const {
    Vec2 point = handle().toLocal(touch.point);
    return horizontal ? -point.x : point.y;
}

bool ScrollData::takeOver(const Touch& touch) {
    if (!scrollable || range() <= 0) return false;
    if (touch.phase == Touch::Began)               // a list that runs is stopped, not tapped
        return glideSeconds > kComeBack && std::fabs(glideEnd - offset) > kNearlyThere;
    // Later in the touch the way must be longer than the slack and at least as long as the way
    // across: 10 points up and 6 aside start a scroll, 10 up and 12 aside do not. follow() then
    // measures from this point, so the distance already covered is not added as one jump.
    Vec2 way = touch.point - touch.start;
    float own = std::fabs(horizontal ? way.x : way.y);
    float other = std::fabs(horizontal ? way.y : way.x);
    if (own <= kSlack || own < other) return false;
    follow(touch);
    return true;
}

void ScrollData::touched(const Touch& touch) {
    if (touch.phase == Touch::Began) {
        stop();
        dragging = scrollable && range() > 0;
        follow(touch);
    } else if (dragging) {
        // Whatever phase is not a move ends the drag, so dragging cannot stay set after the finger
        // is gone.
        if (touch.phase == Touch::Moved) drag(touch);
        else letGo(touch);
    }
}

void ScrollData::follow(const Touch& touch) {
    finger = along(touch);
    fingerTime = touch.time;
    moved = 0;
}

void ScrollData::drag(const Touch& touch) {
    float now = along(touch);
    float step = now - finger;
    finger = now;
    moved += step;
    // Moves that come too close together are summed up, as dividing by a tiny time would give wild
    // speeds. The new value counts 70 percent: 8 points in 16 ms are 500 points a second, and a
    // speed of 0 becomes 350. The content itself follows at every event.
    if (touch.time - fingerTime >= kFrame) {
        speed = speed * 0.3 + moved / (touch.time - fingerTime) * 1000 * 0.7;
        fingerTime = touch.time;
        moved = 0;
    }
    bool over = offset + step < 0 || offset + step > range();
    moveTo(offset + (over ? step * kResistance : step));
}

// The content runs on by the speed it was given.
void ScrollData::letGo(const Touch& touch) {
    dragging = false;
    if (touch.time - fingerTime > kStoodStill) speed = 0;
    const double thrown = std::exchange(speed, 0);
    // Content let go beyond an end only glides back to it; the speed of the finger is dropped.
    const float within = std::clamp(offset, 0.f, range());
    if (offset != within) return glideTo(within, kComeBack);

    // A speed that decays at the rate kFriction covers speed / kFriction points in all, so 640
    // points a second run 200 points. rest() is virtual and may choose another place and time.
    const Rest end = rest(offset + static_cast<float>(thrown / kFriction), thrown);
    const float at = std::clamp(end.at, -kOver, range() + kOver);
    if (std::fabs(at - offset) <= 1) return scene::wantFrames(*this, true);
    // With offset 150, range 200 and a throw of 1280, the run would end at 550 but is cut at 260.
    // That is 110 of 400 points, a share of 0.275, so 1.25 seconds shrink to about 0.34. The
    // return above for ways of a point or less keeps the divisor from being zero.
    const double share = (at - offset) / (end.at - offset);        // of the way, where the end stops it
    glideTo(at, share < 1 ? std::max(kComeBack, end.seconds * share) : end.seconds);
}

bool ScrollData::wheel(float notches) {
    if (!scrollable || range() <= 0) return false;
    // Counting from the goal of a running glide lets quick notches add up: two notches of -1 from
    // offset 100 aim at 180 and then at 260, if rest() leaves the place as it is.
    float from = glideSeconds > 0 ? glideEnd : offset;
    glideTo(std::clamp(rest(from - notches * kNotch, -notches * 1000).at, 0.f, range()), 0.25);
    return true;
}

void ScrollData::frame(double seconds) {
    bright = std::max(0.0, bright - seconds);
    if (glideSeconds > 0) {
        glided += seconds;
        bool ended = glided >= glideSeconds;
        // The glide starts fast and slows down; half the time covers about 88 percent of the way.
        // The divisor makes the curve reach exactly 1 at the end.
        double share = ended ? 1 : (1 - std::exp(-4 * glided / glideSeconds)) / (1 - std::exp(-4.0));
        // Cleared before moveTo(), since the handler called there may start a new glide, which
        // clearing later would wipe out.
        if (ended) glideSeconds = 0;
        moveTo(glideFrom + (glideEnd - glideFrom) * static_cast<float>(share));
        if (ended && (offset < 0 || offset > range())) glideTo(std::clamp(offset, 0.f, range()), kComeBack);
    } else if (!dragging) settle();
    tell();
    // Frames go on after the last movement until the bar has dimmed. The test comes after tell(),
    // so movement begun by the handler keeps them coming.
    if (bright <= 0 && glideSeconds <= 0 && !dragging) scene::wantFrames(*this, false);
}

void ScrollData::draw(Canvas& canvas, const Transform& at, Color tint) {
    if (ground.empty()) return;
    if (Picture picture = Pictures::find(ground)) canvas.picture(picture, at, {0, 0, size.w, size.h}, tint);
    else Skin::drawMissing(canvas, ground, at, size, tint);
}

void ScrollData::drawOver(Canvas& canvas, const Transform& at, Color tint) {
    float most = range();
    if (!scrollbar || !scrollable || most <= 0) return;
    float track = length() - 4;
    // The thumb has the share of the track that the view has of the content, but at least 24
    // points. A view of 204 over content of 408 gives a track of 200 and a thumb of 100.
    float thumb = std::max(24.f, track * length() / (length() + most));
    float from = 2 + (track - thumb) * std::clamp(offset / most, 0.f, 1.f);
    // Full strength lasts while bright is at least 0.5, then it fades to 45 percent; after
    // moveTo() sets 0.8 that is 0.3 seconds of full strength and 0.5 of fading.
    tint.a = static_cast<uint8_t>(tint.a * (0.45 + 0.55 * std::min(1.0, bright * 2)));
    Vec2 corner = horizontal ? Vec2{from, 1} : Vec2{size.w - 5, size.h - from - thumb};
    Skin::draw(canvas, "scrollbar", Transform{1, 0, 0, 1, corner.x, corner.y}.then(at), horizontal ? Size{thumb, 4} : Size{4, thumb}, tint);
}

// Changes the view when it is there; answers the handle.
#define VIEW(statement)                                  \
    if (auto* data = scene::dataAs<ScrollData>(*this)) { \
        data->settle();                                  \
        statement;                                       \
    }                                                    \
    return *this
// Answers from the view, or "otherwise" when it is gone.
#define ASK(answer, otherwise)                     \
    auto* data = scene::dataAs<ScrollData>(*this); \
    if (!data) return otherwise;                   \
    data->settle();                                \
    return answer

ScrollView ScrollView::create(Size size, bool horizontal) {
    return scene::makeScroll<ScrollView>(std::make_unique<ScrollData>(), size, horizontal);
}

Node ScrollView::inner() const { ASK(data->inner->handle(), Node()); }
const ScrollView& ScrollView::setInnerSize(Size size) const { VIEW(data->setInner(size)); }
Size ScrollView::innerSize() const { ASK(data->inner->size, Size()); }
bool ScrollView::horizontal() const { ASK(data->horizontal, false); }

const ScrollView& ScrollView::setHorizontal(bool on) const {
    if (auto* data = scene::dataAs<ScrollData>(*this)) {
        data->settle();
        data->horizontal = on;
        data->setInner(data->innerWanted);
    }
    return *this;
}

const ScrollView& ScrollView::setScrollable(bool on) const { VIEW(data->scrollable = on); }
const ScrollView& ScrollView::setGround(std::string_view picture) const { VIEW(data->ground = picture); }
const ScrollView& ScrollView::setScrollbar(bool on) const { VIEW(data->scrollbar = on); }

const ScrollView& ScrollView::jumpToPercent(float percent) const {
    if (auto* data = scene::dataAs<ScrollData>(*this)) {
        data->settle();
        // A glide still running would overwrite the new place in its next frame, so it is stopped
        // first.
        data->stop();
        data->moveTo(data->range() * std::clamp(percent, 0.f, 100.f) / 100);
    }
    return *this;
}

const ScrollView& ScrollView::scrollToPercent(float percent, double seconds) const {
    VIEW(data->glideTo(data->range() * std::clamp(percent, 0.f, 100.f) / 100, seconds));
}

const ScrollView& ScrollView::setOffset(float points) const {
    if (auto* data = scene::dataAs<ScrollData>(*this)) {
        data->settle();
        data->stop();
        data->moveTo(std::clamp(points, 0.f, data->range()));
    }
    return *this;
}

float ScrollView::offset() const { ASK(data->offset, 0); }
// Beyond the ends this goes below 0 or above 100. Content that fits has no range and answers 0.
float ScrollView::percent() const { ASK((data->range() > 0 ? data->offset / data->range() * 100 : 0), 0); }
bool ScrollView::atStart() const { ASK(data->offset <= 1, true); }
bool ScrollView::atEnd() const { ASK(data->offset >= data->range() - 1, true); }
const ScrollView& ScrollView::onScroll(std::function<void()> handler) const { VIEW(data->onScroll = std::move(handler)); }

const ScrollView& ScrollView::jumpTo(Node item, Vec2 viewAnchor, Vec2 itemAnchor) const {
    auto* data = scene::dataAs<ScrollData>(*this);
    if (!data || !item) return *this;
    data->settle();
    Size size = item.size();
    Vec2 point{size.w * itemAnchor.x, size.h * itemAnchor.y};
    NodeData* up = item.data();
    // The walk stops below the inner node, so the point ends up in its coordinates and the present
    // offset plays no part.
    for (; up && up != data->inner; up = up->parent) point = scene::localTransform(*up).apply(point);
    if (!up) return *this;                         // it is not in this view
    // Anchors count from the bottom, offsets from the top. In content 1000 high, a point at y 600
    // lies 400 below the top; with a view of 300 and anchor 0.5 the offset is 400 - 150 = 250.
    float wanted = data->horizontal ? point.x - data->size.w * viewAnchor.x
                                    : data->inner->size.h - point.y - data->size.h * (1 - viewAnchor.y);
    data->stop();
    data->moveTo(std::clamp(wanted, 0.f, data->range()));
    return *this;
}

Node ScrollView::model() const { ASK((data->model ? data->model->handle() : Node()), Node()); }
const ScrollView& ScrollView::setModel(Node item) const {
    auto* data = scene::dataAs<ScrollData>(*this);
    if (!data || !item || item.data() == data->model) return *this;
    if (data->model) data->model->handle().remove();
    // While this is set, addTarget() answers the view and not the inner node. It must be cleared
    // again right after add(), or later children would land beside the content and not scroll.
    data->addsBeside = true;                       // it stays below the view, where find() sees it
    add(item.setVisible(false), 1);
    data->addsBeside = false;
    return *this;
}
