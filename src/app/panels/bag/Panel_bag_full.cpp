// The bag is full: recycle, or go to the warehouse.
#include "app/const/privileges.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/window.h"

// Each button opens its target only if the privilege is there, but closes this panel in either
// case. The check box stores under Const::BAG_FULL that the prompt is no longer wanted.
class Panel_bag_full : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_full.csb");
        silence_ = widget.get<CheckBox>("check_se");
        MyUtil::bindText2CheckBox(silence_);
        silence_.onChange([](bool silenced) {
            if (silenced) PromptManager::addNoPrompt(Const::BAG_FULL);
            else PromptManager::delNoPrompt(Const::BAG_FULL);
        });
        widget.get("btn_recycle").onClick([this] {
            if (MyUtil::checkPrivilege(Privilege::kByLevel, Privilege::kRecyclingLevel)) LayerManager::open("Panel_bag_recycle");
            close();
        });
        widget.get("btn_bag").onClick([this] {
            // Tab 3 is the store in Panel_bag, which asks for the same card again.
            if (MyUtil::checkPrivilege(Privilege::kByCard, Privilege::kDiamondCard)) LayerManager::open("Panel_bag", {{"tab", 3}});
            close();
        });
        return widget;
    }

    // Read at each opening, because init builds the box without a state and the setting lives in
    // PromptManager, not here.
    void onOpen(const Value&) override { silence_.setSelected(PromptManager::checkNoPromptByType(Const::BAG_FULL)); }

private:
    CheckBox silence_;
};
PANEL(Panel_bag_full, .layerLv = 3);
