// An NPC's way onto the guild map (par1 1), or off the map (2).
#include <algorithm>

#include "app/panels/family/guild.h"

// Asks the player to confirm entering or leaving the guild map. init hides what the prompt layout
// has to spare and puts an empty rich text into its scroll view; onUpdate then fills the text and
// sets up the button from par1, so one widget serves both ways.
class Panel_family_jump : public Panel {
public:
    Node init(const Value&) override {
        constexpr float kFontSize = 19;
        widget = LayerManager::LoadWidget("UI_prompt_big.csb");
        for (const char* unused : {"txt_desc", "txt_time", "lay_check", "btn_cancel"}) widget.get(unused).setVisible(false);
        Layout::arrange(widget.get("btn_ok").parent());
        widget.get<Text>("txt_title").set(LangConst("family_home"));
        scroll_ = widget.get<ScrollView>("scroll_txt");
        message_ = UIRichText::create({.width = scroll_.width(), .fontSize = kFontSize, .align = 1});
        scroll_.add(message_, 0, "txt_message");
        return widget;
    }

    void onUpdate(const Value& args) override {
        int way = args["par1"].i();
        message_.setString(way == Enter ? LangConst("family_in") : LangConst("family_quit"));
        // The inner area is at least as high as the view: in a view 200 high, a text of 120 is
        // centred in 200, while one of 300 gets an area of 300 and scrolls.
        scroll_.setInnerSize({scroll_.width(), std::max(scroll_.height(), message_.getRealHeight())});
        message_.setAnchor({0.5f, 0.5f}).setPosition(scroll_.width() / 2, scroll_.innerSize().h / 2);
        widget.get<Button>("btn_ok").setTitle(way == Enter ? "进入" : "退出").onClick([this, way] {
            if (way == Enter) net().onterFamilyMap(GameConfigManager::getGameFamilyconst("mapId"));
            if (way == Leave) net().leaveMap(net().mCurMapId);
            close();
        });
    }

private:
    enum Way { Enter = 1, Leave };

    ScrollView scroll_;
    UIRichText message_;
};

static Value sample() { return {{"par1", 1}}; }
PANEL(Panel_family_jump, .noTop = true, .sample = sample);
