// The day's red-packet boss: a value fills up, the boss is summoned and killed, and then the next day is awaited.
#include "app/AppUtil.h"
#include "app/manager/config/events.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/costs.h"
#include "app/myutil/creatures.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "engine/textures.h"

using namespace GameConfigManager;

namespace {

// The page draws one of four states from two values held elsewhere: the player's packet value and
// the id of the summoned boss. A negative value means that the day is done and outweighs a boss
// that is still set; otherwise a set boss is pending, and without one the value is either still
// filling or full. setShowInfo() works all this out afresh on opening, on the boss event and on a
// change of the value, so the page keeps no state of its own that could go stale.
double packetValue() { return playerValue(Const::attr_hongbao_value); }
bool isDoneToday() { return packetValue() < 0; }
bool isBossPending() { return !net().mHongBaoBoss.empty() && !isDoneToday(); }

}  // namespace

class Panel_hongbaofuli_hbdb : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_redpacket_db.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_hb_db_bg.jpg", true);
        widget.get<UIRichText>("txt_desc").setString(LangConst["hbdb_desc"]);
        bar_ = Com_progressBar(widget.get("nod_bar"));
        // Without the picture the bar falls back to a plain colour.
        if (!Textures::exists("img_hb_db_bar.png")) bar_.setColor(Color::hex(0xE8502E));
        else bar_.load("img_hb_db_bar.png");
        constexpr int kButtonGlow = 470348;
        MyUtil::showBinEffect(kButtonGlow, widget.get("btn_active"), {.offset = {0, -9}});
        widget.get("btn_active").onClick([this] { ask(C_3035_NULL, {}); });
        widget.get("btn_go_boss").onClick([this] { goToBossHall(); });
        on(EVENT_HONGBAO_BOSS, [this] { setShowInfo(); });
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChange(event); });
        return widget;
    }

    void onOpen(const Value&) override { setShowInfo(); }

private:
    void handleAttrChange(const Value& event) const {
        // Other attributes change too; only the packet value concerns this page, and skipping the
        // rest spares needless redrawing of the boss and the countdown.
        if (event["msg"].has(Const::attr_hongbao_value)) setShowInfo();
    }

    void setShowInfo() const {
        const double cap = getCurMaxValue();
        // With a cap of 500, a value of 500 brings up the button, while 499 still shows the
        // amount. A pending boss or a finished day rules the button out.
        const bool isFull = !isDoneToday() && !isBossPending() && packetValue() >= cap;
        widget.get("btn_active").setVisible(isFull);
        widget.get("lay_value").setVisible(!isFull && !isBossPending());
        // While a boss is pending the bar is drawn full, whatever the value says. A negative value
        // is never seen, as the bar is hidden once the day is done.
        bar_.setAmount(isBossPending() ? cap : packetValue(), cap).setVisible(!isDoneToday());
        showBoss(isBossPending() ? getMonster(net().mHongBaoBoss) : Value());

        const Text value = widget.get<Text>("txt_value");
        // The same text shows either the countdown or the amount. A countdown still running would
        // write over the amount, so it is stopped before either is set.
        MyUtil::stopCountDown(value);
        if (isDoneToday()) {
            showWordedArt(widget.get("img_type"), "img_hb_czsj.png", "重置时间");
            MyUtil::showCountDown(value, AppUtil::getZeroDownTime(net().getServerTimeSecond()), AppUtil::kClock);
        } else {
            showWordedArt(widget.get("img_type"), "img_hb_hbdb.png", "大爆值");
            value.set(formatText("%d/%d", {packetValue(), cap}));
        }
    }

    // An empty value stands for no boss: the texts then fall back to the general ones and the
    // packet picture takes the place of the figure.
    void showBoss(const Value& boss) const {
        const Value grade = LangConst["monLevel"][boss["dengjie"].i()];
        widget.get<UIRichText>("txt_level_title")
            .setString(boss ? LangConst("hbdb_skill", boss["name"], grade) : LangConst["hbdb_level"].str());
        widget.get("btn_go_boss").get<Text>("text").set(boss ? LangConst("hbdb_skill_mons", boss["name"], grade) : "激战BOSS");
        widget.get("img_packet").setVisible(!boss);
        // Cleared on every call, or repeated redraws would stack one figure on another.
        widget.get("node_boss").removeChildren();
        if (boss) MyUtil::showCreature(widget.get("node_boss"), boss["resId"], boss["name"], {.offX = -20, .offY = -20});
    }

    void goToBossHall() const {
        // The grade is passed on only while a boss is pending; otherwise the window opens without
        // a wish.
        LayerManager::open("Panel_jzboss_base", isBossPending() ? Value{{"grade", getMonster(net().mHongBaoBoss)["dengjie"]}} : Value());
        close();
    }

    Com_progressBar bar_;
};
PAGE(Panel_hongbaofuli_hbdb, .daily = true);
