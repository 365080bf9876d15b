/*
 * Lays boxes over a darkened cover as large as the visible screen. popUp() and the alerts both
 * build on coverScreen(), and closing removes the cover with everything on it. popUp() hands back
 * the box for the caller to fill, while alert() and alertOk() hand back the cover.
 */
#include "app/ui/widgets/Com_prompt.h"

#include "app/ui/panel.h"
#include "engine/layout.h"
#include "engine/view.h"
#include "engine/widgets.h"

// What stands on the cover keeps its place in proportion.
static void followScreen(Node cover, Node shade) {
    // Read before the cover is resized, since the children are moved by the ratio of new to old: x
    // = 400 on a width of 800 becomes 600 on 1200.
    const Size before = cover.size();
    const Size screen = View::visible();
    cover.setSize(screen).setPosition(cover.parent().toLocal(View::centre()));
    shade.setSize(screen);
    for (Node child : cover.children()) child.setPosition(child.x() * screen.w / before.w, child.y() * screen.h / before.h);
}

Node coverScreen(Node parent, int z) {
    Node cover = Node::create();
    // The centre of the view is converted into the parent's coordinates, so the cover lies over
    // the screen wherever the parent stands.
    cover.setSize(View::visible()).setAnchor({0.5f, 0.5f}).setPosition(parent.toLocal(View::centre())).setTouchable(true);
    Node shade = cover.add(ColorLayer::create(Color::hex(0), cover.size()).setAnchor({0, 0}).setOpacity(150));
    EventProxy(cover).addEventListener(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE, [cover, shade](const Value&) { followScreen(cover, shade); });
    return parent.add(cover, z);
}

Node windowOf(Node node) {
    Node top = node;
    // The walk goes on after a hit, so a panel further out overwrites one further in.
    for (Node up = node; up; up = up.parent())
        if (up.part<std::shared_ptr<Panel>>()) top = up;
    return top;
}

Node popUp(Node window, std::string_view layout, bool closesBeside) {
    Node box = Layout::load(layout);
    // Checked before the cover is made; a layout that fails to load would otherwise leave a dark
    // screen without a box.
    if (!box) return {};
    Node cover = coverScreen(windowOf(window), 1000);
    cover.add(box).setAnchor({0.5f, 0.5f}).setPosition(cover.width() / 2, cover.height() / 2);
    if (closesBeside) cover.onClick([cover] { cover.remove(); });
    box.child("btn_close").onClick([cover] { cover.remove(); });
    return box;
}

namespace Com_prompt {

// Above the 1000 of popUp() when both have the same parent.
constexpr int kOnTop = 100000;
constexpr char kName[] = "Com_prompt";

// One that is asked again, as by a second press of the back key, takes the place of the first.
static Node show(Node parent, std::string_view text) {
    // Only a box with the same text on the same parent is replaced; different questions can stand
    // together.
    for (const Node& other : parent.children())
        if (other.name() == kName && other.get<Text>("txt_desc").text() == text) other.remove();
    Node cover = coverScreen(parent, kOnTop);
    Node box = cover.add(Layout::load("UI_alert.csb"));
    box.setAnchor({0.5f, 0.5f}).setPosition(cover.width() / 2, cover.height() / 2);
    box.get<Text>("txt_desc").set(text);
    // The name is what the loop above looks for the next time.
    return cover.setName(kName);
}

static void bind(Node box, const char* button, std::string_view title, std::function<void()> call) {
    // The box here is the whole cover from show(), so the shade goes with it. An empty function
    // just closes.
    box.get<Button>(button).setTitle(title).onClick([box, call = std::move(call)] {
        box.remove();
        if (call) call();
    });
}

Node alert(Node parent, std::string_view text, std::function<void()> ok, std::function<void()> cancel, std::string_view okTitle,
           std::string_view cancelTitle, int) {
    Node box = show(parent, text);
    bind(box, "btn_ok", okTitle, std::move(ok));
    bind(box, "btn_cancel", cancelTitle, std::move(cancel));
    return box;
}

Node alertOk(Node parent, std::string_view text, std::function<void()> ok, std::string_view okTitle, int) {
    Node box = show(parent, text);
    Node left = box.get("btn_cancel");
    Node right = box.get("btn_ok");
    left.setVisible(false);
    // The one button left moves to the middle between the two: 200 and 400 give 300.
    right.setX((left.x() + right.x()) / 2);
    bind(box, "btn_ok", okTitle, std::move(ok));
    return box;
}

}  // namespace Com_prompt
