// What a prayer or an exchange brought, first as a bar and then as a pop-up: {showType = "qiDao" or "zhiHuan", itemId}.
#include "app/manager/config/companions.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/players/obtain.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// Anything else, a missing showType included, is treated as a prayer.
static bool isExchange(const Value& args) { return args["showType"] == "zhiHuan"; }
static Value sample() { return {{"showType", "qiDao"}, {"itemId", "I7601004"}}; }

// Fills a bar for a moment and then passes its own args on to Panel_shenshou_get, which shows what
// was gained.
class Panel_shenshou_bar : public ObtainBar {
public:
    Panel_shenshou_bar() : ObtainBar("uilayout/UI_shenshou_bar.csb") {}

    // A result that comes meanwhile changes nothing here; the pop-up tells of its gain too.
    void onOpen(const Value& args) override {
        constexpr double kTick = 0.01;
        constexpr int kOver = 103;
        const bool exchange = isExchange(args);
        showWordedArt(widget.get("img_txt"), exchange ? "shenshou010.png" : "shenshou014.png", exchange ? "正在置换" : "正在祈祷");
        // A prayer goes by 2 and passes 103 on tick 52 (104), an exchange goes by 3 and passes it
        // on tick 35 (105). The args are captured by copy because the ticks come after onOpen()
        // has returned.
        timer_ = widget.every(kTick, [this, args, step = exchange ? 3 : 2](double) {
            fill_ += step;
            if (fill_ <= kOver) return (void)bar_.setPercent(static_cast<float>(fill_));
            LayerManager::open("Panel_shenshou_get", args);
            close();
        });
    }

    // Stops the ticks, so that a bar that was closed doesn't open the pop-up later or open it
    // twice.
    void onClose(bool) override { widget.stopTimer(timer_); }

private:
    int fill_ = 0;
    int timer_ = 0;
};
PANEL(Panel_shenshou_bar, .layerLv = 3, .shade = 0, .openNoSound = 1, .closeNoDelay = true, .notEsc = true, .sample = sample);

// An exchange shows the item itself. A prayer hides that icon and shows the beast's model, if the
// item leads to a beast type; otherwise the name stands without a model.
class Panel_shenshou_get : public ObtainPopup {
public:
    Panel_shenshou_get() : ObtainPopup("uilayout/UI_shenshou_get.csb") {}

private:
    void show(Node stage, const Value& args) override {
        const Value item = args["itemId"];
        const Node icon = widget.get("img_icon").setVisible(isExchange(args));
        showWordedArt(widget.get("img_name"), "", ItemConst::getItemName(item));
        if (isExchange(args)) {
            // Tells Panel_shenshou_zhihuan to read the bag again and drop its chosen token, now
            // that the result is on show.
            net().dispatchEvent(EVENT_SHENSHOU_ZHIHUAN);
            MyUtil::setItemInfo(icon, {.id = item, .count = 1, .showEffect = false});
        } else if (const Value type = getGameShenShouTypeByItemId(item)) {
            // The look comes from level 1, whatever level the player's own beast has.
            const Value beast = getGameShenShouCfgByTypeLv(type, 1);
            showModel(stage, beast["bigResId"], beast["imageIcon"].str());
        }
        net().showAllWaittingItem();
    }
};
PANEL(Panel_shenshou_get, .layerLv = 3, .shade = 1, .sample = sample);
