// At the beasts' envoy: praying for a token, and exchanging one. The answers open the bar of arrival.cpp by themselves.
#include "app/manager/TipsManager.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/items.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/window.h"

namespace {

// The common part of both pages: a layout, a list of items, a cost line and one button. A derived
// page supplies the list through buildCfg() and the button's deed through CallBackOk(); Look holds
// what else differs.
class ShrinePage : public Panel {
public:
    // "help" is a key in LangConst's "txt_sys_desc", and "cost" is the name of the beast constant
    // that holds the price.
    struct Look { const char *layout, *backdrop, *button, *help, *cost; };
    explicit ShrinePage(const Look& look) : look_(look) {}

    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(look_.layout);
        MyUtil::downAndLoadTexture(widget.get("img_bg"), look_.backdrop, true);
        widget.get<UIRichText>("txt_desc").setString(LangConst["txt_sys_desc"][Value(look_.help)]);
        widget.get(look_.button).onClick([this] { CallBackOk(); });
        list_ = Com_listView(widget.get("ListView"), 0, {.itemModel = Com_item::create()}, [](Com_item cell, const Value& item) {
            auto showTip = [](const Value& id) { TipsManager::show(id, {}, {}, true); };
            cell.set({.itemId = item["id"], .count = item["count"], .isBind = true, .clickCall = showTip});
        });
        // Calls the virtual buildCfg(), so it belongs here and not in the constructor, where the
        // derived page doesn't exist yet. It also needs list_ to be made.
        updateSetAll();
        return widget;
    }

protected:
    virtual Value buildCfg() const = 0;            // the list: {id, count} of each
    virtual void CallBackOk() = 0;

    void updateSetAll() const {
        list_.setData(buildCfg());
        updateCostUI();
    }

    Com_listView list_;

private:
    void updateCostUI() const { CostLine(widget.get("txt_consume")).show(CostLine::of(GameConfigManager::getShenShouConst(look_.cost))); }

    const Look look_;
};

}  // namespace

// Lists the items of the exchange table by id, without counts. The request carries nothing, as
// there is nothing to choose.
class Panel_shenshou_qidao : public ShrinePage {
public:
    Panel_shenshou_qidao()
        : ShrinePage({"uilayout/UI_shenshou_qidao.csb", "imgbg/shenshou_bg_005.jpg", "btn_qidao", "shenshou_qf", "choujiang"}) {}

private:
    Value buildCfg() const override {
        List outcomes;
        for (const Value& id : GameConfigManager::getShenShouZhiHuanTb().items()) outcomes.push(Record{{"id", id}});
        return outcomes;
    }

    void CallBackOk() override { ask(C_3386_NULL, {}); }
};
PANEL(Panel_shenshou_qidao);

// The player picks a token from the bag, sees it in the preview and exchanges it. token_ holds the
// choice between the tap and the button.
class Panel_shenshou_zhihuan : public ShrinePage {
public:
    Panel_shenshou_zhihuan()
        : ShrinePage({"uilayout/UI_shenshou_zhihuan.csb", "imgbg/shenshou_bg_006.jpg", "btn_zhihuan", "shenshou_zh", "zhihuan"}) {}

    void onOpen(const Value&) override {
        list_.addSelectListener([this](Node, const Value& item) { choose(item["id"]); });
        // Comes from the result pop-up. The list is rebuilt from the bag first; then the mark and
        // the choice are cleared, so the next exchange needs a new pick.
        on(EVENT_SHENSHOU_ZHIHUAN, [this] {
            updateSetAll();
            list_.markSelected(0);
            choose({});
        });
    }

private:
    Value buildCfg() const override {
        constexpr int kBeastItem = 60, kToken = 6001;
        // Both type and type2 of the item's config row must match, which leaves other items out of
        // the list.
        return bagItems([](const Value& item) {
            const Value row = GameConfigManager::getItemInfo(item["id"]);
            return row["type"] == kBeastItem && row["type2"] == kToken;
        });
    }

    // An empty token clears the choice and hides the preview; onOpen() uses this after an
    // exchange.
    void choose(const Value& token) {
        token_ = token;
        const Node preview = widget.get("img_icon").setVisible(bool(token));
        if (token) MyUtil::setItemInfo(preview, {.id = token, .count = 1, .showEffect = false});
    }

    void CallBackOk() override {
        if (token_) ask(C_3387_IdMsg, {{"strValue", token_}});
        else net().showErrTxt("请选择道具");
    }

    Value token_;
};
PANEL(Panel_shenshou_zhihuan);
