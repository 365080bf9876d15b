// Confirms the purchase of a listing of the auction: {id, price of all of it, item}.
#include <charconv>

#include "app/ui/items/item_face.h"
#include "app/ui/window.h"

class Panel_buy : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_buy.csb");
        widget.get("btn_quxiao_0").onClick([this] { close(); });
        return widget;
    }

    void onUpdate(const Value& listing) override {
        showItemRecord(widget.get("img_bgitem02_0"), listing["item"]);
        showItemName(widget.get("txt_itemname"), listing["item"]["id"]);
        int price = wholeNumber(listing["price"].str());
        widget.get<Text>("txt_danjia").set(price > 0 ? Value(price) : LangConst["no_money"]);
        Node button = widget.get("btn_goumai_0");
        button.onClick([this, id = listing["id"], price] { buy(id, price); });
        MyUtil::setButtonEnable(button, price > 0);
    }

private:
    // The price of a link in the chat is a text that a player may have written. 0 for anything but a whole number.
    static int wholeNumber(const std::string& text) {
        int number = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        return error == std::errc() && end == text.data() + text.size() ? number : 0;
    }

    void buy(const Value& id, int price) {
        net().sendPacketCallBack(C_273_Int2StrMsg, {{"intValue", price}, {"intValue2", 0}, {"strValue", id}}, [](const Value&, int) {
            net().dispatchEvent(EVENT_AUCTION_BUY_RESP);
        });
        close();
    }
};

static Value sample() { return {{"id", "lot-1"}, {"price", 600}, {"item", Record{{"id", "I2700003"}, {"count", 5}}}}; }
PANEL(Panel_buy, .layerLv = 3, .shade = 0, .sample = sample);
