// Announces a system that has opened, then lets its icon fly to the HUD button where the system lives from now on.
//
// A part of the HUD names the end of the flight by a function in its "var", which answers {x, y} on the screen:
// "getFunPos" of "minitop" and "miniskill" gets the row, "getYuanShenFunPos" of "minicenter" nothing.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/ui/window.h"
#include "engine/actions.h"

class Panel_sysopen : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_sysopen.csb");
        icon_ = widget.get("img_sysicon");
        widget.get("img_bg").onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value& row) override {
        constexpr int kGlow = 470081;
        constexpr double kShownSeconds = 6;
        row_ = row;
        MyUtil::showBinEffect(kGlow, widget.get("effect"));
        MyUtil::loadTextureToVirutalSize(icon_, row["openIcoId"]);
        widget.get<Text>("txt_name").set(row["name"].str());
        widget.get<Text>("txt_script").set(row["openDescribe"].str());
        widget.after(kShownSeconds, [this] { close(); });
    }

    void preClose() override {                     // the icon outlives the panel, and keeps its place on the screen
        Vec2 place = icon_.worldBox().centre();
        icon_.detach().setAnchor({0.5f, 0.5f}).setPosition(place);
    }

    void onClose(bool byDispose) override {
        if (byDispose) icon_.remove();
        else runFlyAction(icon_, row_);
    }

private:
    static Value buttonPlace(const Value& row) {
        enum Area { TopGrid, SkillArea };
        Value target = row["parentId"] ? FunManager::getOpenByDataId(row["parentId"]) : row;
        if (target["id"] == SystemId::kPrimalSpirit) return LayerManager::callPanel("minicenter", "getYuanShenFunPos");
        if (target["id"] == SystemId::kBosses || target["aid"] == int(TopGrid))
            return LayerManager::callPanel("minitop", "getFunPos", target);
        return target["aid"] == int(SkillArea) ? LayerManager::callPanel("miniskill", "getFunPos", target) : Value();
    }

    static void runFlyAction(Node icon, const Value& row) {
        constexpr double kFlightSeconds = 0.3, kPauseSeconds = 0.3;
        constexpr int kOverAllTips = 1000;
        auto land = [icon, row](double pause) {
            icon.remove();
            net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", row}});
            FunManager::triggerNextWaitOpening(pause);
        };
        Value place = buttonPlace(row);
        if (!place) return land(0);
        Node layer = LayerManager::getLayerByName("tips_layer").layer;
        Vec2 end = layer.toLocal({static_cast<float>(place["x"].num()), static_cast<float>(place["y"].num())});
        layer.add(icon, kOverAllTips).setPosition(layer.toLocal(icon.position()));
        icon.run(act::sequence({act::backIn(act::moveTo(kFlightSeconds, end)), act::call([land] { land(kPauseSeconds); })}));
    }

    Node icon_;
    Value row_;
};
// Between the frame of the target and the banner of a new level, and clear of the offer that the same task brings.
PANEL_AS("sys_open", Panel_sysopen, .layerLv = 4, .align = PanelAlign{.screen = {0.5f, 0.84f}}, .openNoSound = 1, .closeNoDelay = true,
         .sample = [] { return FunManager::getOpenByDataId(SystemId::kForge); });
