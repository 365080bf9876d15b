// Rolls the dice that raise the player's attack: {itemId = the dice}.

#include "app/const/Const.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/effects.h"
#include "app/myutil/gray.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "core/format.h"

// Asks the server for a roll and learns the result from a change of the attribute rather than from
// a direct reply. roll then hides the last result, plays the effect for 1.2 seconds, and only
// afterwards refreshes the numbers and shows the new face.
class Panel_shaizi : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shaizi.csb");
        result_ = widget.get<Image>("img_result");
        btn_yao_ = widget.get<Button>("btn_yao");
        btn_yao_.onClick([this] { ask(C_43_IdMsg, {{"strValue", itemId_}}); });
        // The rise is the face that was thrown: from 12 to 17 gives 5, and so the picture
        // shaizi_5.png.
        on(EVENT_ATTR_SHAIZI, [this](const Value& event) { roll(event["newValue"].i() - event["oldValue"].i()); });
        return widget;
    }

    void onOpen(const Value& args) override {
        itemId_ = args["itemId"];
        updateUI();
    }

private:
    void updateUI() {
        Value row = GameConfigManager::getItemInfo(itemId_);
        int held = net().getItemCountById({}, itemId_);
        // Uses are counted by type2, so dice that share it also share the count: a limit of 10
        // with 3 uses leaves 7.
        int left = row["useCountType"].i() - net().itemTypeUseCount[row["type2"]].i();
        auto show = [this](const char* text, const std::string& value, bool enough) {
            widget.get<Text>(text).set(value).setColor(metTint(enough));
        };
        show("txt_costvalue", formatText("%d/%d", {held, 1}), held >= 1);
        show("txt_left_count", std::to_string(left), left > 0);
        widget.get<Text>("txt_attackvalue").set(formatText("0-%d", {net().mShaizi}));
    }

    void roll(int face) {
        constexpr int kRolling = 470093;
        constexpr double kSeconds = 1.2;
        Node place = widget.get("node_effect");
        MyUtil::showBinEffect(kRolling, place, {.offset = {0, -43}});
        result_.setVisible(false);
        // Stays off until the effect ends, so that no second request goes out from the button
        // while the dice roll.
        MyUtil::setButtonEnable(btn_yao_, false);
        widget.after(kSeconds, [this, place, face] {
            // Waits until now because the new attack range would give the result away during the
            // roll.
            updateUI();
            MyUtil::loadTextureToVirutalSize(result_, formatText("shaizi_%d.png", {face}));
            result_.setVisible(true);
            MyUtil::setButtonEnable(btn_yao_, true);
            MyUtil::removeBinEffectFrom(place);
        });
    }

    Value itemId_;
    Image result_;
    Button btn_yao_;
};

static Value sample() { return {{"itemId", "I4601001"}}; }
PANEL(Panel_shaizi, .layerLv = 3, .shade = 0, .sample = sample);
