// The lucky drops of VIPs: how many the player has, and the announcement of one.
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"
#include "engine/actions.h"

// Two windows share this code. The first adds up the player's lucky drops in two kinds and shows a
// box for each kind that has any. The second announces a single drop: it hides the other windows
// while it is up and brings them back when it closes. Further notices reach it through an event
// while it is open, and its type_ decides whether they may replace the one on show.
class Panel_vip_baolvtips : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_vip_baolvtips.csb"); }

    void onOpen(const Value&) override {
        int plain = 0, super = 0;
        for (const Value& entry : net().luckyLootInfo.items()) {
            // The kind is read from the text: whatever contains "svip" counts as super, the rest
            // as plain. A negative count adds nothing.
            const bool isSuper = entry["strValue"].str().find("svip") != std::string::npos;
            (isSuper ? super : plain) += std::max(0, entry["intValue"].i());
        }
        showCount(widget.get("box_vip"), plain);
        showCount(widget.get("box_svip"), super);
        // Comes after both boxes have been shown or hidden, since the arrangement depends on which
        // are there.
        Layout::arrange(widget.get("lay_boxes"));
    }

private:
    static void showCount(Node box, int count) { box.setVisible(count > 0).get<Text>("txt_count").set(count); }
};
PANEL(Panel_vip_baolvtips, .layerLv = 3, .shade = 1, .sampleCommand = "gmluckycount");

// It stands alone on the screen, so it lies on the layer of the tips.
class Panel_vip_luckloot : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_vip_baolv.csb");
        on(EVENT_LUCKLOOT_UPDATE, [this](const Value& event) { onUpdate(event); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        const Value notice = args["msg"];
        if (!notice) return close();
        // A plain notice must not push a super one away, while a super one may replace either
        // kind. With type 2 on show, a notice of type 1 is dropped.
        if (type_ == kSuper && notice["type"] != kSuper) return;
        type_ = notice["type"].i();

        // Lists count from 1, so this is the first drop, and further ones in the notice are not
        // shown.
        const Value drop = notice["list"][1];
        MyUtil::setItemInfo(widget.get("node_item"), {.id = drop["strValue"], .count = drop["intValue"]});
        showItemName(widget.get("txt_name"), drop["strValue"]);
        MyUtil::loadTextureToVirutalSize(widget.get("img_kind"), type_ == kSuper ? "title_zs_lucky.png" : "cjbl_baolv.png");
        MyUtil::loadTextureToVirutalSize(widget.get("img_desc"), type_ == kSuper ? "img_zs_luck.png" : "cjsq_baolv.png");
        // Whatever is hidden from here on has to be brought back in onClose().
        showWindows(false);
        LayerManager::setBottomVisible(false);
        shake();
    }

    void onClose(bool byDispose) override {
        constexpr int kWindowLevel = 2;
        if (byDispose) return;
        showWindows(true);
        // The bottom stays hidden if a window of that level is still open and visible.
        LayerManager::setBottomVisible(!LayerManager::hasOpenedAndVisiblePanels(kWindowLevel));
    }

private:
    static constexpr int kSuper = 2;

    static void showWindows(bool visible) {
        LayerManager::getLayerByName("center_layer").layer.setVisible(visible);
        LayerManager::setTopLayerVisible(visible);
    }

    // For half a second.
    void shake() const {
        constexpr float kDegrees = 3;
        const Node prize = widget.get("lay_prize");
        // One swing takes 0.025 + 0.05 + 0.025 = 0.1 seconds, and five make the half second. The
        // middle part has twice the angle to cover and so twice the time. It ends at 0, which
        // leaves the prize upright.
        const Action swing = act::sequence({act::rotateTo(0.025, kDegrees), act::rotateTo(0.05, -kDegrees), act::rotateTo(0.025, 0)});
        // A second notice may come during the shaking, and two swings at once would pull at the
        // same rotation.
        prize.stopAllActions();
        prize.run(act::repeat(swing, 5));
    }

    int type_ = 0;
};

static Value sampleDrop() {
    return Record{{"msg", Record{{"type", 2}, {"list", List{Record{{"strValue", "I2601013"}, {"intValue", 2}}}}}}};
}
PANEL(Panel_vip_luckloot, .layerLv = 4, .shade = 0, .sample = sampleDrop);
