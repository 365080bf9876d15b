/*
 * Loads pictures into nodes by name and fits the node's size to the picture where that is wanted.
 * downAndLoadTexture() decides whether a picture is loaded at once or requested first; both ways
 * end in loadTextureToVirutalSize(), which treats buttons and images differently.
 */
#include "app/myutil/textures.h"

#include "engine/actions.h"
#include "engine/textures.h"
#include "native/downloads.h"

namespace MyUtil {

Node loadTextureToVirutalSize(Node view, const Value& name, bool noSz) {
    if (!view || !name) return {};
    // A button takes the picture but keeps its size; loadBtnTextureToVirutalSize() is the one that
    // resizes it.
    if (scene::isKind(view, "Button")) Button(view.id()).load(name.str());
    else if (Image image = view.as<Image>(); image.load(name.str()).loaded() && !noSz) image.useNaturalSize();
    return view;
}

void loadBtnTextureToVirutalSize(Node button, const Value& name, bool noSz) {
    if (!button || !name) return;
    button.as<Button>().load(name.str());
    if (Size size = Textures::sizeOf(name.str()); size.w > 0 && !noSz) button.setSize(size);
}

Node loadBigTexture(Node view, const Value& name, bool noSz) { return loadTextureToVirutalSize(view, "uiimage/" + name.str(), noSz); }

Node loadMoneyTexture(Node view, std::string_view kind) {
    if (kind == "vcoin") loadTextureToVirutalSize(view, "img_vcoin.png");
    else if (kind == "bcoin") loadTextureToVirutalSize(view, "img_vcoin_bind.png");
    else if (kind == "gold") loadTextureToVirutalSize(view, "img_gmoney.png");
    return view;
}

void downAndLoadTexture(Node view, const Value& path, bool noSz) {
    if (!view || !path) return;
    std::string name = path.str();
    // Where nothing can be fetched the picture is loaded anyway, so that the view is not left
    // hidden for good.
    bool here = name.find('/') == std::string::npos || Textures::exists(name) || !CCDownManager::canFetch();
    if (here) {
        loadTextureToVirutalSize(view, name, noSz).setVisible(true);
        return;
    }
    view.setVisible(false);
    // Other names are ignored: the view stays hidden until its own picture arrives.
    CCDownManager::requestAddWithCallBack(name, false, [view, name, noSz](const std::string& arrived) {
        if (arrived == name) loadTextureToVirutalSize(view, name, noSz).setVisible(true);
    });
}

void downLoadTextureLeftTopAlign(Node view, const Value& path, const Value& y) {
    view.setAnchor({0, 1});
    if (y) view.setPosition(0, static_cast<float>(y.num()));
    downAndLoadTexture(view, path);
}

void showActiveLoading(Node parent, bool on) {
    constexpr std::string_view kName = "loading_img";
    Node mark = parent.child(kName);
    if (!mark) mark = parent.add(Image::create("loading_circle.png"), 0, kName).setPosition(parent.width() / 2, parent.height() / 2);
    // A second call with "on" would otherwise add another rotation to the running one. When off,
    // the mark stays in the parent and is found by its name next time.
    mark.stopAllActions();
    mark.setVisible(on);
    if (on) mark.run(act::forever(act::rotateBy(1, 180)));
}

}  // namespace MyUtil
