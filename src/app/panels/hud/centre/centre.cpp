/*
 * Builds the parts that both layouts of the centre share and connects them to events and to the
 * functions offered through var. Changes of attributes and buffs arrive here, and go through
 * virtual handlers so that each layout can decide how to show them. addSharedParts has to run
 * before any of those handlers, as they use the parts it creates.
 */
#include "app/panels/hud/centre/centre.h"

#include "app/control/main_role/MainRole.h"
#include "app/panels/hud/shared/cooldown.h"
#include "app/ui/window.h"

static void showBuff(Node cell, const Value& buff) {
    constexpr int kShade = 90;                     // light, as a fresh buff lies all under it
    showBuffRing(cell.get("img_buff"), buff);
    cell.get("cd_mask").setOpacity(kShade);
}

void Centre::addSharedParts(std::unique_ptr<ChatStrip> strip, Node ballsNeighbour) {
    strip_ = std::move(strip);
    balls_.emplace(widget, ballsNeighbour);
    spirit_.emplace(widget);
    autoPlay_.emplace(widget);
    buffs_ = Com_listView(widget.get("list_buff"), List{}, {.spaceX = 0, .hideTailItem = true, .fadeIn = false}, showBuff);
    offerFunctions();

    on(EVENT_SELF_DEAD, [](const Value& event) {
        MainRole::stopMoveAndFight();
        LayerManager::open("Panel_relive", event["params"]);
    });
    on(EVENT_UPDATE_BUFF, [this] { handleBuffChanged(); });
    on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChange(event["msg"]); });

    // The first drawing comes last because the handlers reach into spirit_ and buffs_. A gain of 0
    // draws the bar without claiming an increase.
    strip_->setChatShowType();
    handleBuffChanged();
    handleYuanShenBtnState();
    handleYuanShenExpBar(0);
}

void Centre::offerFunctions() {
    var.set("setChatType", [this](const Value& tab) { strip_->setChatType(tab.i()); });
    // The arguments count from 1: first the button, then whether it glows.
    var.set("setChatBtnAction", [this](const Value& args) { strip_->setChatBtnAction(args[1].i(), bool(args[2])); });
    var.set("stopChatActionByType", [this](const Value& channel) { strip_->stopChatActionByType(channel.i()); });
    var.set("removeBtnTipsByName", [this](const Value& name) { balls_->removeBtnTipsByName(name.str()); });
    var.set("getYuanShenFunPos", [this] {
        Vec2 corner = spirit_->node().toWorld({});
        return Record{{"x", corner.x}, {"y", corner.y}};
    });
}

void Centre::handleAttrChange(const Value& changes) {
    if (changes[Const::net_yuanshen_lv]) {
        handleYuanShenBtnState();
        handleYuanShenExpBar(0);
    }
    // An energy that goes from 100 to 120 passes on a gain of 20.
    if (Value energy = changes[Const::net_yuanshen_energy]) handleYuanShenExpBar(gainOf(energy));
}

void Centre::showBuffs(const Value& buffs) const {
    List shown;
    for (const auto& [instance, buff] : buffs.fields()) {
        Value row = buff["data"];
        // The flags are read from the buff's data row, but the whole buff is pushed, as showBuff
        // needs it.
        if (row["needShow"] == 1 && (row["showType"] == 1 || row["showType"] == 2)) shown.push(buff);
    }
    buffs_.setData(shown).setVisible(!shown.empty());
}
