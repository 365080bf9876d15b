// Tells a young character with little life left of the healer, and flies it there.
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/window.h"

// Offers a flight to the healer, and closes by itself once the offer has lost its point, on the
// answer to a healing or on the player's own death. The check box writes to PromptManager at once,
// so its setting holds whichever button is pressed afterwards.
class Panel_recover_tips : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_recover_tips.csb");
        widget.get<CheckBox>("check_se").onChange([](bool silenced) {
            if (silenced) PromptManager::addNoPrompt(Const::RECOVER_HP_TIP);
            else PromptManager::delNoPrompt(Const::RECOVER_HP_TIP);
        });
        widget.get("btn_sure").onClick([this] { flyToHealer(); });
        for (const char* button : {"btn_cancle", "btn_close"}) widget.get(button).onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_40_IdMsg, [this] { close(); });
        on(EVENT_SELF_DEAD, [this] { close(); });
    }

private:
    void flyToHealer() {
        net().fly2Npc("N1010101");
        // Closes without waiting for the flight to be carried out.
        close();
    }
};
PANEL(Panel_recover_tips, .layerLv = 3, .notHideMainUI = true);
