// The own death: who did it, and the ways back to life that the map allows. The argument is the killer's id, if anybody's.
#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/vip.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/boxes.h"
#include "app/myutil/colored.h"
#include "app/myutil/items.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "app/ui/maps/relive.h"
#include "core/format.h"
#include "engine/rich_text.h"
#include "native/world/ghosts.h"

using namespace Const;

// Turns the relive rules of the map into buttons, each with its own waiting time, and lets two of
// the ways start by themselves. onOpen reads the rules, arrange sets the panes, offer runs the
// wait of a button and countToRelive the automatic return. Taps and countdowns alike end in
// sendRelive, whose answer closes the window. The cost of rising on the spot is drawn apart from
// this, again whenever the bag or the day changes.
class Panel_relive : public Panel {
    // The values 0, 1 and 2 are those of the map's rules and also go to the server as intValue, so
    // neither their order nor their numbers may change.
    enum Kind { InPlace, RevivePoint, Home };

public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_relive.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/relive_bg.jpg", true);
        buyToo_ = widget.get<CheckBox>("btn_checkbox");
        MyUtil::bindNode2CheckBox(widget.get("txt_autobuy"), buyToo_);
        widget.get("btn_yuandi").onClick([this] { reliveCurrentPos(); });
        widget.get("btn_fuhuodian").onClick([this] { reliveFuhuodian(); });
        widget.get("btn_huicheng").onClick([this] { reliveHome(); });
        on({EVENT_BAG_CHANGE, EVENT_DAY_UPDATE}, [this] { showCost(); });      // he may have bought a pill
        return widget;
    }

    void onOpen(const Value& killer) override {
        widget.get<UIRichText>("txt_death")
            .setString("[" + AppUtil::formatSeconds2Date(net().getServerTimeSecond(), AppUtil::kTimeOfDay) + "] " + story(killer));
        Value row = GameConfigManager::getMapReliveInfo(net().mCurMapId);
        // A map without relive rules gives nothing to choose from, so the window closes again.
        if (!row) return close();
        arrange(row["rules"]);
        for (int i = 1; i <= static_cast<int>(row["rules"].size()); ++i) {
            int kind = row["rules"][i].i();
            // Each rule has its parameters at the same position, in milliseconds: first the wait
            // before the button works, then the time until the way is taken automatically. 5000
            // gives a wait of 5 seconds.
            double wait = row["rulePars"][i][1].num() / 1000;
            Value automatic = row["rulePars"][i][2];
            if (kind == InPlace) {
                showCost();
                offer("btn_yuandi", LangConst("btn_relive0"), wait);
            } else if (kind == RevivePoint) {
                offer("btn_fuhuodian", LangConst("btn_relive1"), wait);
                // A rule without an automatic time falls back to 1000 seconds; one of 10000 ms
                // counts from 10.
                countToRelive("txt_time", automatic ? automatic.num() / 1000 : 1000, kind);
            } else if (kind == Home) {
                offer("btn_huicheng", LangConst("btn_relive2"), wait);
                countToRelive("text", automatic.num() / 1000, kind);
            }
        }
    }

private:
    static std::string story(const Value& killer) {
        CCNetGhost ghost = killer.isText() ? NetCC::getGhostByID(killer) : CCNetGhost();
        // A player is named, a monster is named with its level, and with no ghost or no monster
        // row the neutral sentence remains. The player's name is escaped because it goes into
        // markup, where a character such as an opening angle bracket would be read as a tag.
        if (ghost && ghost.NetAttr(net_type) == GHOST_PLAYER)
            return "玩家<font color='#FF0000'>" + escapeMarkup(ghost.NetAttr(net_name).str()) + "</font> 杀死了您";
        Value monster = ghost ? GameConfigManager::getMonster(ghost.NetAttr(net_template_id)) : Value();
        if (!monster) return "很遗憾您被击杀了";
        return formatText("<font color='#FF0000'>%s[%s级]</font> 击杀了您", {monster["name"], monster["lv"]});
    }

    // Those offered stand from left to right; one alone stands in the middle.
    void arrange(const Value& rules) {
        auto offered = [&](int kind) {
            for (const Value& rule : rules.items())
                if (rule == kind) return true;
            return false;
        };
        // Both positions are read before the loop moves a pane; afterwards they would no longer
        // mark the two ends.
        float left = widget.get("pane_fuhuodian").x();
        float right = widget.get("pane_yuandi").x();
        bool alone = rules.size() < 2;
        bool first = true;
        widget.get("img_line").setVisible(!alone);
        // The order of this list is the order on the screen. With Home and InPlace offered, Home
        // finds first still true and goes left, and InPlace goes right.
        for (auto [kind, place] : {std::pair{RevivePoint, "pane_fuhuodian"}, {Home, "pane_huicheng"}, {InPlace, "pane_yuandi"}}) {
            Node pane = widget.get(place);
            if (!pane.setVisible(offered(kind)).visible()) continue;
            if (alone) pane.setX((left + right) / 2);
            else pane.setX(std::exchange(first, false) ? left : right);
        }
    }

    void showCost() {
        // What the vip level grants less what has been used: 3 granted and 1 used leave 2. The
        // difference may fall below zero, hence the comparisons with 0 instead of a test for
        // equality.
        int free = GameConfigManager::getVipInfoByLv(net().getPlayerValue(net_vip))["relive"].i() - MainRole::getAttr(net_relive_count).i();
        widget.get<Text>("txt_vip_free").set(formatText(LangConst("pc_death1"), {free})).setVisible(free > 0);
        // Either the free count or the cost is shown, never both.
        for (const char* part : {"img_item", "text_count", "txt_autobuy", "btn_checkbox"}) widget.get(part).setVisible(free <= 0);
        if (free > 0) return;
        constexpr int kBag = 1;
        Value item = GameConfigManager::getGlobalPars("BUY_FUHUOZHU");
        int held = net().getAllItemCountById(kBag, item);
        int cost = net().getPlayerValue(attr_Relive_item_count).i();
        MyUtil::setItemInfo(widget.get("img_item"), {.id = item});
        widget.get<Text>("text_count").set(formatText("%d/%d", {held, cost})).setColor(metTint(held >= cost));
        // Only the missing pieces are priced: 1 held of 3 at a price of 20 makes 40. With enough
        // held the price is 0 and the bracket is dropped.
        const double price = GameConfigManager::getGoodsCfgByItemId(item)["currPrice"].num() * std::max(0, cost - held);
        widget.get<Text>("txt_autobuy").set("自动购买复活丹" + (price > 0 ? "(" + numberText(price) + "钻石)" : ""));
    }

    // Calls at once and then every second until the answer is false.
    static void everySecond(Node node, std::function<bool()> tick) {
        // Runs before the timer exists, so the label is right from the start. The timer's copy of
        // tick is taken after this call, and a counter kept inside goes on from where it stands.
        if (!tick()) return;
        // The timer's number is known only once every has returned, after the callback was made.
        // The shared cell lets the callback read it later and stop its own timer.
        auto timer = std::make_shared<int>();
        *timer = node.every(1, [=](double) {
            if (!tick()) node.stopTimer(*timer);
        });
    }

    void offer(const char* way, const std::string& title, double wait) {
        auto button = widget.get<Button>(way);
        // left lives in the closure and counts down from call to call. A wait of 2 shows (2), then
        // (1), then the bare title with the button freed; only that last call answers false and
        // stops the timer.
        everySecond(button, [=, left = wait]() mutable {
            bool waits = left > 0;
            button.setTitle(title + (waits ? "(" + numberText(left) + ")" : "")).setGray(waits).setTouchable(!waits);
            --left;
            return waits;
        });
    }

    // It waits for a way that the player has just chosen, else he would pay to rise here and be taken away.
    void countToRelive(const char* place, double seconds, int kind) {
        auto text = widget.get<Text>(place);
        everySecond(text, [=, this, left = seconds]() mutable {
            // From 2 seconds the text shows 2, then 1, and the third call sends the request.
            if (left > 0) {
                text.set(numberText(left--));
                return true;
            }
            // Answering true keeps the timer alive, so this is tested again every second until the
            // pending request is settled.
            if (isAsking()) return true;
            sendRelive(kind);
            return false;
        });
    }

    void reliveFuhuodian() { sendRelive(RevivePoint); }
    void reliveHome() { sendRelive(Home); }
    // The only way that hands on the check box; the other two leave buy at false and send 0.
    void reliveCurrentPos() { sendRelive(InPlace, buyToo_.selected()); }

    // Only the way that costs waits for an earlier request. The server may have closed the window before its answer comes.
    void sendRelive(int kind, bool buy = false) {
        if (kind != InPlace) endAsking();
        ask(C_395_Int2IdMsg, {{"intValue", kind}, {"intValue2", buy ? 1 : 0}}, {.store = reliveCallBack, .draw = [this] { close(); }});
    }

    CheckBox buyToo_;
};
// It goes without delay: the next death may come in the same frame.
PANEL(Panel_relive, .layerLv = 3, .shade = 0, .closeNoDelay = true, .notAutoClose = true, .notEsc = true);
