// The offer to activate the divine cards, and the skill that comes with them. The card window hears the answer.
#include "app/manager/config/treasures.h"
#include "app/myutil/costs.h"
#include "app/panels/cards/cards.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

class Panel_shenka_activate : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenka_jihuo.csb");
        const Value price = GameConfigManager::getCardContent("jhgold");
        tintWhile(widget.get<Text>("txt_cost").set(price.str() + LangConst("common_diamond")), [price] { return hasDiamonds(price); });
        Cards::showCardSkill(widget);
        showAffordable(widget.get("btn_jihuo").onClick([this] { ask(C_2154_NULL, {}); }), true);
        return widget;
    }
};
PANEL(Panel_shenka_activate);
