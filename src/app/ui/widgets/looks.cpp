/*
 * Puts a state on whatever node it is given by asking its kind at run time. showSelected goes from
 * item to image to button, with pictureFor working out the picture for the last two; showWords and
 * showTitle do the same for texts and titles.
 */
#include "app/ui/widgets/looks.h"

#include "app/ui/widgets/Com_item.h"
#include "engine/rich_text.h"
#include "engine/skin.h"
#include "engine/textures.h"

// The picture for the state, or nothing when there is none for it.
static std::string pictureFor(const Node& node, std::string picture, bool on) {
    // The suffix comes off first, so repeated calls agree: "x.selected" and "x" both give
    // "x.selected" for on and "x" for off. A skin without the selected form gives nothing in
    // either state, and the caller then leaves the picture alone.
    constexpr std::string_view kSelected = ".selected";
    if (Value own = on ? node.fields()["selectImg"] : node.fields()["normalImg"]) return own.str();
    if (picture.ends_with(kSelected)) picture.resize(picture.size() - kSelected.size());
    const std::string selected = picture + std::string(kSelected);
    if (!Skin::has(selected)) return "";
    return on ? selected : picture;
}

bool showSelected(const Node& node, bool on) {
    if (scene::isKind(node, "Com_item")) {
        Com_item(node.id()).setSelected(on);
        return true;
    }
    if (scene::isKind(node, "Image")) {
        Image image(node.id());
        std::string picture = pictureFor(node, image.picture(), on);
        if (!picture.empty()) image.load(picture);
        return !picture.empty();
    }
    if (!scene::isKind(node, "Button")) return false;
    Button button(node.id());
    std::string picture = pictureFor(node, button.picture(), on);
    bool drawn = Textures::exists(picture.empty() ? button.picture() : picture) || Skin::has(picture);
    // An empty picture with drawn art stays empty, so the button keeps its look and the answer is
    // false.
    if (!drawn && !button.title().empty()) picture = on ? "tab.selected" : "tab";          // no art, but words to stand on it
    if (!picture.empty()) button.load(picture);
    return !picture.empty();
}

void lightStars(const Node& row, int lit) {
    for (int number = 1; const Node& star : row.children()) star.setGray(number++ > lit);
}

void showWords(const Node& text, std::string_view markup) {
    if (scene::isKind(text, "RichText")) RichText(text.id()).set(markup);
    else text.as<Text>().set(plainText(markup));
}

// The title found at the first call is stored before setTitle replaces it, so an empty title can
// bring it back.
void showTitle(const Button& button, std::string_view title) {
    if (!button) return;
    Value fields = button.fields();
    if (!fields.has("ownTitle")) fields.set("ownTitle", button.title());
    button.setTitle(title.empty() ? fields["ownTitle"].str() : std::string(title));
}
