// Shows the picture that a link names. While it is missing, a text of the same name tells what it is about.
#include <filesystem>

#include "app/const/LangConst.h"
#include "app/ui/window.h"
#include "engine/files.h"

class Panel_hd_mrt : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_panel_mrt.csb"); }

    void onOpen(const Value& path) override {
        Image picture = widget.get<Image>("bg");
        if (path.isText() && Files::safeRelative(path.view())) MyUtil::downAndLoadTexture(picture, path, true);
        Value words = LangConst["poster_" + std::filesystem::path(path.str()).stem().string()];
        Node waiting = widget.get<UIRichText>("txt_waiting").setString((words ? words : LangConst["poster_waiting"]).str());
        Layout::arrange(widget);
        auto follow = [picture, waiting](double) { waiting.setVisible(!picture.loaded()); };       // it may be on its way
        follow(0);
        waiting.every(0.2, follow);
    }
};
PANEL(Panel_hd_mrt, .sample = [] { return "imgbg/img_qudaofuli.jpg"; });
