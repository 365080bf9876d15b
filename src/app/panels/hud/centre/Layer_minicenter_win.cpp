// The foot of the PC's screen, around the skill bar: a chat panel that folds away, the primal spirit and the bounty.
#include "app/const/system_ids.h"
#include "app/manager/buff/BuffManager.h"
#include "app/panels/hud/centre/centre.h"
#include "app/panels/hud/shared/bounty.h"
#include "app/panels/hud/shared/taps.h"
#include "app/ui/window.h"
#include "engine/actions.h"
#include "engine/textures.h"
#include "engine/view.h"

namespace {

// Its channels are tabs, which shine while a line waits.
class TabbedStrip : public ChatStrip {
public:
    // Each child of the row gets its two pictures before Com_tab is built over it. Com_tab calls
    // onChangeChatChannel itself, so a change of tab need not pass through showChannels.
    explicit TabbedStrip(Node layer) : ChatStrip(layer, {.lines = 6, .width = 358, .runSpacing = 5}), row_(layer.get("lay_chat_type")) {
        for (const Node& tab : row_.children()) {
            tab.fields().set("normalImg", "tabchat.png");
            tab.fields().set("selectImg", "tabchat1.png");
        }
        bool tintsTitles = Textures::exists("tabchat.png");            // the tabs' colours are too dark for a plain button
        tabs_ = Com_tab(row_, [this](int channel) { onChangeChatChannel(channel); }, {.defaultIndex = 0, .isButtonTitle = tintsTitles});
    }

private:
    // Channels count from 1, so the layout has to hold tab_1 up to tab_6.
    Button tabOf(int channel) const { return row_.get<Button>("tab_" + std::to_string(channel)); }

    void showChannels(int chosen) override {
        // The titles are written anew on each call because channelName depends on net().isKuaFu(),
        // and the strip is redrawn on every map entry.
        for (int channel = 1; channel <= kChannels; ++channel) tabOf(channel).setTitle(channelName(channel));
        tabs_.setSelected(chosen);
    }

    void playCurChannelShine(int channel) override {
        Node shine = tabOf(channel).get("imgshine");
        // The old blink is stopped first, or each further line would add another endless loop to
        // the same node.
        shine.setVisible(true).stopAllActions();
        shine.run(act::forever(act::sequence({act::fadeIn(0.2), act::fadeOut(0.2)})));
    }

    void stopAlert(int channel) override { tabOf(channel).get("imgshine").setVisible(false).stopAllActions(); }

    Node row_;
    Com_tab tabs_;
};

class Layer_minicenter_win : public Centre {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_main_center_win.csb");
        return widget;
    }

    void onOpen(const Value&) override {
        // The strip must be complete here: addSharedParts ends by drawing everything, which
        // already calls showChannels and the handlers overridden below.
        addSharedParts(std::make_unique<TabbedStrip>(widget));
        onClickWithSound(widget.get("btn_shoufang"), [this] { foldChat(); });
        on(EVENT_WINDOW_RESIZED, [this] { keepToLeftEdge(); });
        on(EVENT_SYSTEM_CLOSE, [this](const Value& event) {
            if (event["data"]["id"] == SystemId::kBounty) strip_->setChatShowType();
        });

        Node bounty = widget.get("btn_boss");
        Bounty::bind(bounty);
        on(EVENT_BOSS_XUANSHNAG, [bounty] { Bounty::checkShowXSOrAttack(bounty); });
        on(EVENT_BOSS_XUANSHNAG_DEATH, [bounty] { Bounty::handleXSBossDeath(bounty); });
        // Entering the map that the player was already on leaves the bounty button as it is.
        on(EVENT_MAP_ENTER, [bounty](const Value& event) {
            if (event["lastMapId"] != net().mCurMapId) Bounty::checkShowXSOrAttack(bounty);
        });
        // The events above tell of later changes, so the first state is fetched by hand.
        Bounty::checkShowXSOrAttack(bounty);
    }

private:
    void foldChat() const {
        Node chat = widget.get("panel_chat");
        chat.setVisible(!chat.visible());
        // The picture is chosen after the toggle, so visible() is already the new state: an open
        // chat gets renwuhuishou.png.
        widget.get<Button>("btn_shoufang").load(chat.visible() ? "renwuhuishou.png" : "renwuzhankai.png");
    }

    void keepToLeftEdge() const {
        // Half of what the window shows beyond the design width lies left of zero: a design of
        // 1280 in a view of 1600 gives -160.
        float leftEdge = (View::design().w - View::visible().w) / 2;
        for (const char* part : {"btn_shoufang", "img_shoufang", "panel_chat", "list_buff"}) widget.get(part).setX(leftEdge);
    }

    void handleYuanShenBtnState() override { spirit_->node().setVisible(SpiritButton::isAwake()); }

    void handleYuanShenExpBar(double gain) override {
        // An awake spirit without a challenge left is hidden and the gain is dropped. In all other
        // cases the bar is updated as in the base class.
        if (SpiritButton::isAwake() && !SpiritButton::hasChallengeLeft()) spirit_->hide();
        else spirit_->handleYuanShenExpBar(gain);
    }

    void handleBuffChanged() override {
        // Without a value for the player's own id the list keeps what it showed.
        if (Value buffs = BuffManager::getBuffs(net().mId)) showBuffs(buffs);
    }
};

}  // namespace

PAGE(Layer_minicenter_win, .sampleCommand = "gmwaiting");
