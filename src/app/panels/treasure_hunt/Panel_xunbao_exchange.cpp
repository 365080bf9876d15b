// Goods for the hunt's points, in five categories, and who has exchanged what.
#include <algorithm>

#include "app/manager/config/treasurehunt.h"
#include "app/myutil/colored.h"
#include "app/panels/treasure_hunt/hunt.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/Com_TableView.h"

constexpr int kCategories = 5;

class Panel_xunbao_exchange : public Panel {
public:
    Node init(const Value& category) override {
        widget = LayerManager::LoadWidget("UI_xunbao_duihuan.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_xunbao03.jpg", true);
        goods_ = Com_listView(widget.get("ListView_2"), List{}, [this](Node cell, const Value& row) { showGoods(cell, row); });
        auto showCategory = [this](int tab) {
            // Tabs count from 1 and the configured categories from 0, so tab 1 asks for category
            // 0. The goods also depend on how many days the server has been open.
            goods_.setData(GameConfigManager::getTreasureFen(tab - 1, game::getSvrOpenDay())).jumpToTop();
        };
        // The category comes from whoever opens the window: 5 stays 5, 9 becomes 5, and 0 becomes
        // the first.
        Com_tab(widget.get("lay_tab"), showCategory, {.defaultIndex = std::clamp(category.i(), 1, kCategories)});

        records_ = Com_TableView(widget.get("ListView_1"), List{}, {}, Hunt::showRecord);
        showRecords();
        on(EVENT_XUNBAO_EXCHANGE, [this] { showRecords(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_Xunbao_Score}, [this] { showPoints(); }));
        // The list is kept in net() and outlives this page, so it is asked for only while empty.
        // Until then showRecords has drawn what there was.
        if (net().xunbaoExchangeList.empty()) net().sendPbMsg(C_1710_NULL);
        return widget;
    }

    void onOpen(const Value&) override { showPoints(); }

private:
    void showPoints() const {
        widget.get<Text>("txt_jifen").set(Hunt::points());
        // The prices are tinted by the points in hand, so the goods are redrawn along with the
        // total.
        goods_.refresh();
    }

    void showRecords() const {
        List newestFirst;
        // Inserting at 1 turns the order round: a, b, c becomes c, b, a.
        for (const Value& record : net().xunbaoExchangeList.items()) newestFirst.insert(1, record);
        records_.setData(newestFirst);
    }

    void showGoods(Node cell, const Value& row) {
        const Value id = row["itemId"], extra = row["needItemId"];
        // Stays empty for goods that cost points alone; otherwise it names the second item needed,
        // in the colour of its quality.
        std::string besides;
        if (extra) besides = formatText("+<font color='%s'>%s</font>", {MyUtil::getItemQualityColor(extra), Com_item::getItemName(extra)});
        MyUtil::setItemInfo(cell.get("img_itemicon"), {.id = id});
        showItemName(cell.get("txt_name"), id);
        const std::string price = colored(row["costPar"], Hunt::points().num() >= row["costPar"].num());
        cell.get<UIRichText>("txt_").setString(LangConst("xunbao_desc", price, besides));
        cell.get("btn_duihuan").onClick([this, id] { ask(C_1704_IntStrMsg, {{"strValue", id}}); });
    }

    Com_listView goods_;
    Com_TableView records_;
};
PAGE(Panel_xunbao_exchange);
