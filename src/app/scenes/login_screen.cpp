/*
 * Builds the shared pieces of the login scenes: a background at the back, pages and windows above
 * it, and short messages on top. The background and a page fit themselves to the screen once when
 * added and again through a listener on their own node whenever the orientation changes. A window
 * sits on a cover, and the cover is what the caller gets back, so removing it takes the window
 * along.
 */
#include "app/scenes/login_screen.h"

#include "app/editions.h"
#include "app/geometry.h"
#include "app/net/NetClient.h"
#include "app/scenes/living_vista.h"
#include "app/ui/widgets/Com_prompt.h"
#include "engine/actions.h"
#include "engine/files.h"
#include "engine/layout.h"
#include "engine/rich_text.h"
#include "engine/view.h"

namespace LoginScreen {

void addBackground(Node scene) {
    const std::string picture = game::getLoadingPath();
    const bool painted = picture.empty() || !Files::exists(picture);
    const Node background = scene.add(painted ? createVista() : Image::create(picture), -1);
    auto fillScreen = [background, painted](const Value&) {
        const Size screen = View::visible();
        // The larger ratio wins, so the vista leaves no bare edge and may overhang on one axis:
        // 1000 by 500 on a screen of 1200 by 800 gives 1.2 and 1.6, and is scaled by 1.6.
        if (painted)
            background.setPosition(View::centre()).setScale(std::max(screen.w / background.width(), screen.h / background.height()));
        else game::setNodeRepositionm(background, {0.5f, 0.5f});
    };
    fillScreen({});
    EventProxy(background).addEventListener(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE, fillScreen);
}

Node addPage(Node scene, std::string_view layout) {
    Node page = Layout::load(layout);
    scene.add(page).setAnchor({0.5f, 0.5f}).setPosition(scene.width() / 2, scene.height() / 2);
    auto fillScreen = [page](const Value&) {
        page.setSize(View::visible());
        Layout::arrange(page);
    };
    fillScreen({});
    EventProxy(page).addEventListener(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE, fillScreen);
    return page;
}

Node addWindow(Node scene, std::string_view layout) {
    Node cover = coverScreen(scene);
    Node window = cover.add(Layout::load(layout));
    window.setAnchor({0.5f, 0.5f}).setPosition(cover.width() / 2, cover.height() / 2);
    window.find("btn_close").onClick([cover] { cover.remove(); });
    return cover;
}

static void showTip(Node scene, const std::string& markup) {
    // The previous message goes first, found by its name, so that errors in quick succession
    // replace each other instead of piling up.
    scene.removeChild("tip");
    RichText text = RichText::create(0, 22);
    text.set(markup);
    Image ground = Image::create("toast");
    ground.setSize({text.textSize().w + 80, text.textSize().h + 24});
    ground.add(text.setAnchor({0.5f, 0.5f}).setPosition(ground.width() / 2, ground.height() / 2));
    ground.setAnchor({0.5f, 0.5f}).setPosition(scene.width() / 2, scene.height() * 0.84f);       // over every field and button
    ground.run(act::sequence({act::delay(2.5), act::fadeOut(0.5), act::removeSelf()}));
    scene.add(ground, 1000, "tip");
}

void showTips(Node scene) {
    EventProxy(scene).addEventListener(EVENT_TEXT_TIPS, [scene](const Value& event) { showTip(scene, event["params"]["text"].str()); });
}

}  // namespace LoginScreen
