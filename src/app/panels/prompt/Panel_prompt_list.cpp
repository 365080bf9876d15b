// What a special monster leaves to those who collected from it: a free gift or a better one for diamonds.
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/monsters.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/costs.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/follow_purse.h"
#include "core/format.h"
#include "native/world/ghosts.h"

// Shows the two gifts a monster offers and sends the player's choice. onUpdate() passes a
// successful offer to show(), which remembers the monster's id and draws the gifts, prices and
// buttons. The buttons send that id with the chosen option, and the panel closes in the callback
// of ask(). The second price is hidden when a buff covers it.
constexpr int kRefreshing = 6666;                  // sub-type of monsters whose second gift the privilege pays

class Panel_prompt_list : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_prompt_list.csb");
        // The request counts options from 0 while the widgets count from 1, so btn_2 sends 1.
        for (int option : {0, 1})
            widget.get("btn_" + std::to_string(option + 1)).onClick([this, option] {
                // Until an offer has been shown there is no id to send, and a click does nothing.
                if (!monster_.empty()) ask(C_656_IntStrMsg, {{"strValue", monster_}, {"intValue", option}}, [this] { close(); });
            });
        return widget;
    }

    Value subject() const override { return monster_; }

    void onUpdate(const Value& offer) override {
        if (offer["result"] == 0) show(offer["msg"]);
        // Done for a refused offer too, so that collecting ends whatever the result.
        SkillControl::breakCollect();
    }

private:
    void show(const Value& offer) {
        monster_ = offer["id"].str();
        Com_listView(widget.get("list"), offer["list"], [](Node cell, const Value& option) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = option["strValue"], .count = option["intValue2"], .is_bind = true});
            cell.get<Text>("txt_name").set(formatText("%s*%s", {ItemConst::getItemName(option["strValue"]), option["intValue2"]}));
        });
        // The offer's list is counted from 1, like the widget names. In the sample the first gift
        // costs 0 and reads 免费领取 with no cost line; the second reads 钻石领取 with 50钻石 below.
        for (int option : {1, 2}) {
            int price = offer["list"][option]["intValue"].i();
            std::string number = std::to_string(option);
            widget.get<Button>("btn_" + number).setTitle(price == 0 ? "免费领取" : "钻石领取");
            const Text cost = widget.get<Text>("txt_cost_" + number).set(formatText("%d钻石", {price}));
            tintWhile(cost, [price] { return hasDiamonds(price); }).setVisible(price > 0);
        }
        Value row = GameConfigManager::getMonster(NetCC::getGhostByID(monster_).NetAttr(Const::net_template_id));
        // Both must hold: the monster is of this sub-type and the player has the buff.
        bool paid = row["subType"] == kRefreshing && BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_szmj);
        widget.get("txt_szmj_refresh").setVisible(paid);
        // Has to follow the loop, which shows this line again for any price above 0.
        if (paid) widget.get("txt_cost_2").setVisible(false);
    }

    std::string monster_;
};

static Value sample() {
    const List offers{
        Record{{"strValue", "I5290001"}, {"intValue", 0}, {"intValue2", 1}},
        Record{{"strValue", "I5290001"}, {"intValue", 50}, {"intValue2", 10}},
    };
    return {{"result", 0}, {"msg", Record{{"id", "m1"}, {"list", offers}}}};
}
PANEL(Panel_prompt_list, .layerLv = 3, .shade = 0, .sample = sample);
