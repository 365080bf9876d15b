// The foot of the phone's screen: the globe between the chat strip and the task card, and the small buttons around them.
#include "app/const/system_ids.h"
#include "app/editions.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/panels/hud/centre/centre.h"
#include "app/panels/hud/centre/globe.h"
#include "app/panels/hud/centre/task_card.h"
#include "app/panels/hud/shared/pet_button.h"
#include "app/panels/hud/shared/taps.h"
#include "app/ui/window.h"
#include "engine/actions.h"

namespace {

// Its channels are labels, which blink while a line waits.
class LabelledStrip : public ChatStrip {
public:
    explicit LabelledStrip(Node layer) : ChatStrip(layer, {.lines = 3, .width = 360, .runSpacing = 3}), row_(layer.get("lay_chat_type")) {}

private:
    static constexpr float kGap = 5;

    Image labelOf(int channel) const { return row_.get<Image>("type_" + std::to_string(channel)); }

    static void light(Image label, bool lit) {
        MyUtil::loadTextureToVirutalSize(label, lit ? "chat_cur.png" : "chat_no.png");
        // The name stands in for the picture and is hidden once the label has one loaded.
        label.get<Text>("txt_name").setColor(Color::hex(lit ? 0xFFF3D6 : 0xB9B2A4)).setVisible(!label.loaded());
    }

    // Redraws the row from left to right, each label starting 5 after the end of the one before.
    // The chosen channel is remembered because stopAlert needs it later to bring back the right
    // look.
    void showChannels(int chosen) override {
        chosen_ = chosen;
        float x = labelOf(1).x();
        for (int channel = 1; channel <= kChannels; ++channel) {
            Image label = labelOf(channel);
            label.get<Text>("txt_name").set(channelName(channel));
            light(label, channel == chosen);
            label.setX(x);
            x += label.width() + kGap;
        }
    }

    void playCurChannelShine(int channel) override {
        Image label = labelOf(channel);
        auto show = [label](bool lit) { return act::call([=] { light(label, lit); }); };
        // An alert may come while the label already blinks; without this a second loop would run
        // beside the first and upset its rhythm.
        label.stopAllActions();
        label.run(act::forever(act::sequence({act::delay(0.2), show(true), act::delay(0.2), show(false)})));
    }

    void stopAlert(int channel) override {
        labelOf(channel).stopAllActions();
        // The blinking can be cut off in either phase, so the label is drawn anew: lit if its
        // channel is the chosen one, dark otherwise.
        light(labelOf(channel), channel == chosen_);
    }

    Node row_;
    int chosen_ = 1;
};

// Builds the phone's layout on top of Centre: it supplies the strip and the pet button, and
// overrides what happens when the buffs or the primal spirit change. The rest is its own, namely
// the task card, the voice notice and the row of small buttons that closes up when there is no pet
// button.
class Layer_minicenter : public Centre {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_main_center.csb");
        petOut_ = widget.get<Button>("btn_baobao");
        Globe::addTo(widget, {1, 4});
        return widget;
    }

    void onOpen(const Value&) override {
        PetButton::bind(petOut_);
        opensWithSound(widget.get("btn_rank"), "Panel_rank");
        opensWithSound(widget.get("btn_paimai"), "Panel_bag", {{"par1", 2}});
        widget.get("btn_pet").onClick([] { LayerManager::open("Panel_pet_base", {{"tab", 1}}); });
        resetLeftBottomButton();
        addSharedParts(std::make_unique<LabelledStrip>(widget), petOut_);
        // The callback looks strip_ up when it runs, not here, so it works on whichever strip the
        // panel holds at that time.
        card_.emplace(widget.get("panel_task"), [this] { strip_->setChatShowType(); });

        on(EVENT_PET_CHANGE, [this] { PetButton::handlePetState(petOut_); });
        on(EVENT_VOICE_STATR_CHANGE, [this](const Value& event) { onVoiceStateChange(event["state"].i()); });
        on(EVENT_SYSTEM_OPEN, [this](const Value& event) {
            if (event["data"]["id"] == SystemId::kPets) welcomePet();
            if (event["data"]["id"] == SystemId::kPrimalSpirit) handleYuanShenBtnState();
        });
    }

private:
    void resetLeftBottomButton() const {
        constexpr float kStep = 55.5f;
        // With the pet button visible at 300, the other two go to 244.5 and 189. While it is
        // hidden they move up to 300 and 244.5.
        float x = petOut_.x() - (petOut_.visible() ? kStep : 0);
        widget.get("btn_rank").setX(x);
        widget.get("btn_paimai").setX(x - kStep);
    }

    void welcomePet() {
        // The button must be visible before resetLeftBottomButton runs, since that reads its
        // visibility to decide whether to leave room.
        petOut_.setVisible(true);
        LayerManager::open("Panel_hero_bar");
        balls_->adaptTipsBtn();
        resetLeftBottomButton();
        if (game::isTW()) PlatformManager::doPetActive();
    }

    // It takes the place of the pet's.
    void handleYuanShenBtnState() override {
        bool open = FunManager::isOpenById(SystemId::kPrimalSpirit);
        // The two buttons get opposite visibility from one test, so exactly one of them is
        // switched on after each call.
        spirit_->node().setVisible(open);
        widget.get("btn_pet").setVisible(!open);
    }

    void handleBuffChanged() override { showBuffs(BuffManager::getBuffs(net().mId)); }

    void onVoiceStateChange(int state) {
        using namespace Const;
        int before = std::exchange(voiceState_, state);
        Node notice = widget.get("voice_test");
        // A failure that follows VOICE_STATE_NO_LIMIT shows no notice, because that state has
        // already put up its own error below.
        bool failed = state == VOICE_STATE_FALL && before != VOICE_STATE_NO_LIMIT;
        if (failed) {
            notice.get<Text>("text").set("发送失败");
            notice.setVisible(true);
        }
        // The upload results write no text themselves; they just let a notice that is still up
        // disappear after a second.
        if (failed || state == VOICE_STATE_UPLOAD_FALL || state == VOICE_STATE_UPLOAD_SUCCESS) {
            // An earlier hide may still be waiting and would cut the new notice short; stopping it
            // gives each notice its full second.
            notice.stopAllActions();
            notice.run(act::sequence({act::delay(1), act::hide()}));
        }
        if (state == VOICE_STATE_NO_LIMIT) net().showErrTxt("麦克风启用失败");
    }

    Button petOut_;
    std::optional<TaskCard> card_;
    int voiceState_ = Const::VOICE_STATE_SENDING;
};

}  // namespace

PAGE(Layer_minicenter, .sampleCommand = "gmwaiting");
