// Tells players of the PC client that the game also runs on the phone, with the code that leads there.
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/textures.h"
#include "app/ui/widgets/UIRichText.h"
#include "engine/textures.h"
#include "native/downloads.h"

class Panel_pc_code : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_pc_code.csb"); }

    void onOpen(const Value&) override {
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/ac718_codebg.png");        // the code is part of it
        widget.get("img_code").setVisible(!CCDownManager::canFetch() && !Textures::exists("imgbg/ac718_codebg.png"));
        MyUtil::downAndLoadTexture(widget.get("img_title"), "title/sjcw.png");
        Node place = widget.get("panel_desc");
        UIRichText text = UIRichText::create({.width = place.width() - 20, .fontSize = 28, .align = 2}, place);
        text.setString("本游戏现已增加双端互通功能，<br>手机、PC均可玩本游戏。<br>手机端请扫描下方二维码进行下载!");
        place.setSize({place.width(), text.getRealHeight()});
        text.setAnchor({0.5f, 0.5f}).setPosition(place.width() / 2, place.height() / 2);
    }
};
PANEL(Panel_pc_code, .noTop = true);
