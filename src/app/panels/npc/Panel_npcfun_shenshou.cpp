// The keeper of the divine beasts offers two things: to pray for a token, and to exchange one.
#include "app/ui/window.h"

class Panel_npcfun_shenshou : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_npcfun_shenshou.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg1"), "imgbg/shenshou_bg_002.jpg", true);
        MyUtil::downAndLoadTexture(widget.get("img_bg2"), "imgbg/shenshou_bg_001.jpg", true);
        widget.get("btn1").onClick([] { LayerManager::open("Panel_shenshou_qidao"); });
        widget.get("btn2").onClick([] { LayerManager::open("Panel_shenshou_zhihuan"); });
        return widget;
    }

    void onOpen(const Value&) override {
        widget.get<UIRichText>("txt_desc1").setString(LangConst["txt_sys_desc"]["shenshou_qf"]);
        widget.get<UIRichText>("txt_desc2").setString(LangConst["txt_sys_desc"]["shenshou_zh"]);
    }
};
PANEL(Panel_npcfun_shenshou, .noTop = true);
