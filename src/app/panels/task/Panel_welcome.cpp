// Greets a new character. When it closes, by a tap or by itself, the first task begins.
#include "app/control/task/TaskControl.h"
#include "app/scenes/living_vista.h"
#include "app/ui/window.h"
#include "engine/files.h"

class Panel_welcome : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kSecondsShown = 5;
        constexpr char kArt[] = "imgbg/bg_welcom.png";
        widget = LayerManager::LoadWidget("UI_welcome.csb");
        MyUtil::downAndLoadTexture(widget.get("Image_1"), kArt, true);
        // Checked once, while the window is built: without the picture file at that moment the
        // vista is put into the image node.
        if (!Files::exists(kArt)) showVista(widget.get("Image_1"));
        const Button go = widget.get<Button>("btn_go");
        go.onClick([this] { close(); });
        // The button's own title is read first and becomes the format, so the seconds stand behind
        // the caption: "Go" turns into "Go(%d)".
        MyUtil::showCountDown(go, kSecondsShown, go.title() + "(%d)", [this] { close(); });
        return widget;
    }

    void onClose(bool byDispose) override {
        if (!byDispose) TaskControl::beginAutoMainTask();
    }

private:
    static void showVista(const Node& place) {
        const Node vista = place.setClip(true).add(createVista());
        // The height decides the scale: a vista 800 high in a place 400 high is set to 0.5. What
        // then reaches past the sides is cut by setClip.
        vista.setPosition(place.width() / 2, place.height() / 2).setScale(place.height() / vista.height());
    }
};
PANEL(Panel_welcome, .layerLv = 3, .shade = 1);
