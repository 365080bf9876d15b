// How an event has ended for the player.
#include "app/manager/config/welfare.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/items/centred_items.h"
#include "app/ui/window.h"

// The four-symbols maze. {res}: 1 victory, else defeat.
class Panel_activity_sxmz_res : public Panel {
public:
    // The battle for the city inherits this layout and replaces only what onUpdate writes.
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_public_activity_result.csb"); }

    void onUpdate(const Value& args) override {
        constexpr int kVictory = 1, kDefeat = 2;
        bool won = args["res"] == kVictory;
        // The kills are not among the arguments; they are the player's value at the moment the
        // result is shown.
        int kills = net().getPlayerValue(Const::net_conKillNum).i();
        showWordedArt(widget.get("img_reward"), won ? "sx_guanju.png" : "sx_huodong.png", won ? "迷阵冠军" : "参与奖励");
        tell(won ? formatText("本次活动共击杀<font color='#FF0000'>%d</font>位玩家", {kills}) : "您在活动中已战败!");
        // Rewards are found by the "type" of a row, 1 for victory and 2 for defeat, and not by its
        // key. Any "res" other than 1 takes the rows of defeat.
        for (const auto& [type, row] : GameConfigManager::getSxmzCfg().fields())
            if (row["type"] == (won ? kVictory : kDefeat))
                showCentredItems(widget.get("listv_items"), MyUtil::itemsOf(row["value"]), won ? 35 : 140);
    }

protected:
    void tell(const std::string& markup) const { widget.get<UIRichText>("lb_temp").setString(markup); }
};
PANEL(Panel_activity_sxmz_res, .sample = [] { return Value(Record{{"res", 1}, {"num", 1}}); });

// The battle for the king's city.
class Panel_activity_zhuizong_sxmz_res : public Panel_activity_sxmz_res {
public:
    // The arguments are ignored and the base method is not called, so neither kills nor rewards
    // appear.
    void onUpdate(const Value&) override {
        showWordedArt(widget.get("img_reward"), "xyzb_end.png", "仙域争霸");
        tell("本次仙域争霸活动已结束");
        widget.get("listv_items").setVisible(false);
        // Comes after the list is hidden, so that the arrangement takes that into account.
        Layout::arrange(widget);
    }
};
PANEL(Panel_activity_zhuizong_sxmz_res);
