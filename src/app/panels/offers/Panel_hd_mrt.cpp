// Shows the picture that a link names.
#include "app/ui/window.h"
#include "engine/files.h"

class Panel_hd_mrt : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_panel_mrt.csb"); }

    void onOpen(const Value& path) override {
        Image picture = widget.get<Image>("bg");
        if (path.isText() && Files::safeRelative(path.view())) MyUtil::downAndLoadTexture(picture, path, true);
        Node waiting = widget.get("txt_waiting");
        auto follow = [picture, waiting](double) { waiting.setVisible(!picture.loaded()); };       // it may be on its way
        follow(0);
        waiting.every(0.2, follow);
    }
};
PANEL(Panel_hd_mrt, .sample = [] { return "imgbg/img_qudaofuli.jpg"; });
