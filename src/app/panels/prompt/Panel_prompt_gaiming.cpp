// Renames the character or, with the other card, the guild.
#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"

// Sends a new name for the character or the guild, depending on the item the panel was opened
// with. onUpdate() sets kind_, which chooses the label and goes out with the typed name in
// rename().
class Panel_prompt_gaiming : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_prompt_gaiming.csb");
        widget.get("btn_ok").onClick([this] { rename(); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        // An id other than I4604001 means the guild.
        kind_ = args["itemInfo"]["id"] == "I4604001" ? Character : Guild;
        widget.get<Text>("txt_minchen").set(kind_ == Character ? LangConst("txt_gaiming_1") : LangConst("txt_gaiming_2"));
    }

private:
    enum Kind { Character, Guild };

    void rename() {
        const Record request{{"strValue", widget.get<EditBox>("img_input").text()}, {"intValue", kind_}};
        // Looks at the request that was sent, not at kind_, which a later onUpdate() may have
        // changed.
        auto takeName = [](const Value& answer, const Value& sent) {
            if (sent["intValue"] == Character) net().setName(answer["strValue"].str());
        };
        ask(C_46_IntStrMsg, request, {.store = takeName, .draw = [this] { close(); }});
    }

    Kind kind_ = Character;
};

static Value sample() { return {{"itemInfo", Record{{"id", "I4604001"}}}}; }
PANEL(Panel_prompt_gaiming, .layerLv = 3, .shade = 0, .sample = sample);
