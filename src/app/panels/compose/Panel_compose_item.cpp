// Makes one item of its single material. Its argument is the item's id.
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/myutil/colored.h"
#include "app/panels/compose/recipes.h"
#include "app/ui/answers.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "engine/layout.h"

// All the work is done in onOpen(), which fills the window for one item and binds the button;
// init() merely closes it when the composing is granted.
class Panel_compose_item : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_compose.csb");
        on(S_325_IntIdMsg, ifGranted([this] { close(); }));
        return widget;
    }

    void onOpen(const Value& itemId) override {
        Value recipe = itemId ? GameConfigManager::getGameCompositeById(itemId) : Value();
        std::vector<Recipes::Material> materials = Recipes::materialsOf(recipe);
        // A missing id leads here as well, through an empty recipe, so below this line there is a
        // first material to show.
        if (materials.empty()) return close();
        MyUtil::setItemInfo(widget.get("img_item_bg"), {.id = itemId});
        showItemName(widget.get("res_name"), itemId);
        widget.get<UIRichText>("res_desc").setString(GameConfigManager::getItemInfo(itemId)["desc"][1]);

        const Recipes::Material& material = materials.front();
        // Counts anew at each call, so the text, its colour and the check on the button agree with
        // the bag of that moment. The id and, further down, the need are copied, because the
        // vector of materials ends with onOpen() while the callbacks live on.
        auto held = [id = material.id]() -> int { return net().getItemCountById({}, id); };
        MyUtil::setItemInfo(widget.get("node_item"), {.id = material.id});
        const Text count = widget.get<Text>("txt_count");
        followPurse(count, [=, need = material.need] { count.set(formatText("%d/%s", {held(), need})).setColor(metTint(held() >= need)); });
        Recipes::showPrice(widget, recipe);
        Layout::arrange(widget.get("lay_cost"));

        Node button = widget.get("btn_ok");
        button.onClick([=, need = material.need] {
            if (held() < need) return net().showErrTxt("所需物品不足");
            net().sendPbMsg(C_325_EqupCompose, Recipes::request(recipe));
            // Keeps a second tap from sending the request again while the answer is on its way.
            MyUtil::setButtonEnable(button, false);
        });
    }
};

static Value sample() { return "I5207701"; }
PANEL(Panel_compose_item, .layerLv = 3, .shade = 0, .sample = sample);
