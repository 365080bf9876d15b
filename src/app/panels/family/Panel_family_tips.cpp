// Tells that the storehouse has the mate of a piece of the player's: {strValue = item, strValue2 = its realId, type}.
#include "app/UserConfig.h"
#include "app/panels/family/guild.h"
#include "app/server_days.h"
#include "engine/actions.h"

// Shows a notice about an item in the storehouse for about ten seconds, then fades and closes. A
// further notice replaces the texts and starts the time afresh. The player can go to the item in
// the guild window, or dismiss the notice, which also records the day.
class Panel_family_tips : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_bag_tips.csb");
        widget.get("btn_go").onClick([this] { goToItem(); });
        widget.get("btn_cancle").onClick([this] {
            // Stores the server's day number and not a mere flag, so the entry holds for that day
            // only.
            UserConfig::setConf("FamilyBagTips", game::getSvrOpenDay());
            UserConfig::save();
            close();
        });
        return widget;
    }

    void onOpen(const Value& notice) override {    // also for each further notice
        constexpr double kStay = 10, kFade = 0.2;  // s
        Value itemId = notice["strValue"];
        realId_ = notice["strValue2"];
        widget.get<UIRichText>("txt_1").setString(
            LangConst("family_txt_13", MyUtil::getItemQualityColor(itemId), ItemConst::getItemName(itemId)));
        widget.get<UIRichText>("txt_2").setString(LangConst("family_txt_14", LangConst["family_txt_15"][notice["type"].i()]));
        // The earlier run may be waiting or halfway through its fade. Left alone, it would close
        // the panel on the new notice; the opacity is restored for the same reason.
        widget.stopAction(leaving_);
        widget.setOpacity(255);
        leaving_ = widget.run(act::sequence({act::delay(kStay), act::sineOut(act::fadeOut(kFade)), act::call([this] { close(); })}));
    }

private:
    void goToItem() const {
        constexpr int kStorehouseTab = 8;
        // An open guild window is told by event and is not opened again; otherwise it opens on the
        // tab of the storehouse. Both ways carry the piece's realId.
        if (LayerManager::isPanelOpened(Guild::kWindow)) net().dispatchEvent(EVENT_FAMILY_FAMILY_BAG, {{"real_id", realId_}});
        else LayerManager::open(Guild::kWindow, {{"tab", kStorehouseTab}, {"real_id", realId_}});
        close();
    }

    Value realId_;
    int leaving_ = 0;
};

static Value sample() { return {{"strValue", "E3004036"}, {"strValue2", "stored-4-36"}, {"type", 1}}; }
PANEL(Panel_family_tips, .layerLv = 4, .align = PanelAlign{.anchor = {1, 0}, .screen = {1, 0}, .offset = {-220, 230}}, .openNoSound = 1,
      .esc = true, .sample = sample);
