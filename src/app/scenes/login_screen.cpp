#include "app/scenes/login_screen.h"

#include "app/const/LangConst.h"
#include "app/game.h"
#include "app/net/NetClient.h"
#include "app/ui/Com_prompt.h"
#include "core/random.h"
#include "engine/actions.h"
#include "engine/files.h"
#include "engine/layout.h"
#include "engine/rich_text.h"
#include "engine/view.h"

namespace LoginScreen {

// Small lights rise through the night, each at its own pace.
static void addFireflies(Node background) {
    constexpr int kCount = 18;
    for (int i = 0; i < kCount; ++i) {
        auto random = [](int low, int high) { return static_cast<float>(randomInt(low, high)); };
        ColorLayer light = ColorLayer::create(Color::hex(0xffd98a), {5, 5});
        light.setScale(random(5, 10) / 10).setRotation(45).setOpacity(0);
        double seconds = random(7, 14);
        float width = background.width(), height = background.height();
        auto startAnywhere = [=](Node node) { node.setPosition(random(0, 100) / 100 * width, random(0, 60) / 100 * height); };
        Action drift = act::moveBy(seconds, {random(-60, 60), random(80, 220)});
        Action glimmer = act::sequence({act::fadeTo(seconds / 2, randomInt(90, 200)), act::fadeTo(seconds / 2, 0)});
        light.run(act::forever(act::sequence({act::callWith(startAnywhere), act::together({drift, glimmer})})));
        background.add(light);
    }
}

void addBackground(Node scene) {
    std::string picture = game::getLoadingPath();
    Image background = Image::create(picture.empty() || !Files::exists(picture) ? "backdrop" : picture);
    auto fillScreen = [background](const Value&) {
        game::setNodeRepositionm(background, {0.5f, 0.5f});
        background.setScale(background.scale() * 1.02f);       // its frame lies outside
    };
    fillScreen({});
    addFireflies(scene.add(background, -1));
    EventProxy(background).addEventListener(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE, fillScreen);
}

Node addPage(Node scene, std::string_view layout) {
    Node page = Layout::load(layout);
    scene.add(page).setAnchor({0.5f, 0.5f}).setPosition(scene.width() / 2, scene.height() / 2);
    EventProxy(page).addEventListener(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE, [page](const Value&) {
        page.setSize(View::visible());
        Layout::arrange(page);
    });
    return page;
}

Node addWindow(Node scene, std::string_view layout) {
    Node cover = coverScreen(scene), window = cover.add(Layout::load(layout));
    window.setAnchor({0.5f, 0.5f}).setPosition(cover.width() / 2, cover.height() / 2);
    if (Node close = window.find("btn_close")) {
        close.onClick([cover] { cover.remove(); });
        closeOnEscape(cover);
    }
    return cover;
}

static void showTip(Node scene, const std::string& markup) {
    scene.removeChild("tip");
    RichText text = RichText::create(0, 22);
    text.set(markup);
    Image ground = Image::create("toast");
    ground.setSize({text.textSize().w + 80, text.textSize().h + 24});
    ground.add(text.setAnchor({0.5f, 0.5f}).setPosition(ground.width() / 2, ground.height() / 2));
    ground.setAnchor({0.5f, 0.5f}).setPosition(scene.width() / 2, scene.height() * 0.3f);
    ground.run(act::sequence({act::delay(2.5), act::fadeOut(0.5), act::removeSelf()}));
    scene.add(ground, 1000, "tip");
}

void showTips(Node scene) {
    EventProxy(scene).addEventListener(EVENT_TEXT_TIPS, [scene](const Value& event) { showTip(scene, event["params"]["text"].str()); });
}

}  // namespace LoginScreen
