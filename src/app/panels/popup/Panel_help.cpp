// Helps with what the player lacks: a row of the help table, with ways to get it and what can be bought at once.
#include "app/const/ItemConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/layers/after_closing.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/gray.h"
#include "app/myutil/items.h"
#include "app/myutil/texts.h"
#include "app/myutil/textures.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/UIRichText.h"

namespace {

// Where the item is sold: some only on one page of the shop.
struct Offer { std::string id; Value page, goods; };
// The page is picked by the id as given, before it is made plain: _I2214001 is looked up on page
// 1, I2214001 on page 3. Other items, apart from I2610001, leave the page empty. The goods are
// then searched under the plain id.
Offer offerOf(const std::string& item) {
    const std::string id = GameConfigManager::plainItemId(item);
    Value page;                                    // of the mall, where several sell the item
    if (item == "I2610001" || item == "_I2214001") page = 1;
    if (item == "I2214001") page = 3;
    return {id, page, GameConfigManager::getGoodsCfgByItemId(id, page)};
}

// The first limit that there is, for the day, of the server or for ever
Value limitOf(const Value& goods) {
    // A limit that is absent or -1 does not apply, and the next one is tried. With a
    // personLimitCount of -1 and a serverLimitCount of 5 the result is 5; if none applies, it is
    // empty.
    for (Key limit : {Key("personLimitCount"), Key("serverLimitCount"), Key("lifeCount")})
        if (Value count = goods[limit]; count && count.num() > -1) return count;
    return {};
}

void showOffer(Node cell, const Value& item) {
    constexpr int kUnlimited = 99;
    Offer offer = offerOf(item.str());
    Value limit = limitOf(offer.goods);
    // Three cases: an item that is not sold leaves 0 and disables the button, goods without a
    // limit count as 99, and otherwise the limit itself is used. The 99 serves only the purchase,
    // as the text of what is left is hidden without a limit.
    int left = 0;
    if (offer.goods) left = limit ? limit.i() : kUnlimited;
    MyUtil::setItemInfo(cell.get("img_icon"), {.id = item});
    cell.get<Text>("txt_name").set(ItemConst::getItemName(item)).setColor(MyUtil::getItemQualityColor4b(item));
    MyUtil::loadTextureToVirutalSize(cell.get("img_type"), currencyOf(offer.goods["moneyType"]).picture, true).setVisible(bool(offer.goods));
    cell.get<Text>("txt_cost").set(offer.goods["currPrice"]);
    cell.get<Text>("txt_left").set("剩余数量：" + limit.str()).setVisible(bool(limit));
    Button buy = cell.get<Button>("btn_buy");
    buy.onClick([offer, left] { offerToBuy(offer.id, 1, {{"limit_count", left}, {"bType", offer.page}}); });
    MyUtil::setButtonEnable(buy, left > 0);
}

// Drops the picture and moves the rest one place forward: {picture, "open", "Panel_x", 1} becomes
// {"open", "Panel_x", 1}, with the verb at place 1.
Value commandOf(const Value& way) {                // {picture, verb, arguments ...}
    List command;
    for (int i = 2; i <= static_cast<int>(way.size()); ++i) command.push(way[i]);
    // For this picture the fourth and fifth entries are joined with a comma into one argument: "a"
    // and "b" give "a,b" at place 3.
    if (way[1] == "hechengs.png" && way[5]) command.set(3, way[4].str() + "," + way[5].str());
    return command;
}

}  // namespace

// onUpdate keeps the help row in help_, from which the ways, the goods and the height are all
// drawn. Buying redraws only the goods. Choosing a way closes the panel first and then carries out
// the command.
class Panel_help : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_help.csb");
        // The full size is noted before fit can shrink the background, so a later help with goods
        // can grow back to it.
        full_ = widget.get("img_bg").size();
        desc_ = UIRichText::create(
            {.width = 460, .fontSize = 18, .fontColor = "#E5E5E5", .spaceX = 3, .anchor = Vec2{0.5f, 0.5f}, .align = 1},
            widget.get("img_topbg"));
        return widget;
    }

    void onOpen(const Value&) override {
        on({EVENT_SHOP_LIMIT_REFRESH, EVENT_SHOP_BUY_SUC}, [this] { handleRefreshList(); });
    }

    void onUpdate(const Value& help) override {
        constexpr int kCrusade = 26;               // it also offers the unbound order
        help_ = help;
        // The push changes the list held by the row. The check for a single entry keeps the order
        // from being added again when the same row comes back.
        if (help["id"] == kCrusade && help["showid"].size() == 1) help["showid"].push("_I2214001");
        showWays();
        handleRefreshList();
        fit();
    }

private:
    void showWays() {
        List ways;
        // Only ways that open a window depend on a function being open; other verbs are listed
        // without a check.
        for (const Value& way : help_["getWay"].items())
            if (way[2] != "open" || FunManager::checkIsOpen(way[3].str(), way[4], true)) ways.push(way);
        auto drawWay = [this](Node cell, const Value& way) {
            MyUtil::loadTextureToVirutalSize(cell.get("img_icon"), way[1]);
            cell.onClick([this, way] { clickFunc(way); });
        };
        Com_listView(widget.get("list_get_way"), ways, {.spaceX = 5, .spaceY = 15, .hideTailItem = true}, drawWay);
        // The description fills in when no way is left to list, and is emptied otherwise, since
        // the panel may be updated with another help.
        desc_.setString(ways.empty() ? help_["desc"].str() : "");
    }

    void handleRefreshList() { Com_listView(widget.get("list_quick"), help_["showid"], showOffer); }

    // Without anything to buy only the upper part stays.
    void fit() {
        constexpr float kShort = 186;
        bool sells = !help_["showid"].empty();
        Node bg = widget.get("img_bg");
        Node top = widget.get("img_topbg");
        Node close = widget.get("btn_close");
        float height = sells ? full_.h : kShort;
        bg.setSize({full_.w, height});
        widget.get("img_bottombg").setVisible(sells);
        // The upper part hangs from the top edge, so it has to move with the height: at a height
        // of 186, a part 40 high has its middle at 186 - 20 = 166.
        top.setY(height - top.height() / 2);
        // The close button is placed from the middle of the background, hence bg.y() plus half the
        // height rather than the full height.
        close.setY(bg.y() + height / 2 - close.height() / 2);
    }

    void clickFunc(const Value& way) {
        const Value command = commandOf(way), verb = command[1];
        // A way leaves the present windows if it sends the player to an NPC or opens a window of
        // level 2, which would otherwise lie among the old ones.
        bool leaves = verb == "flynpc" || (verb == "open" && LayerManager::getPanelLv(command[2].str()) == 2);
        if (leaves || verb == "wabao") LayerManager::closePanelsByLv(2);
        if (leaves && !MainRole::isDead()) LayerManager::closePanelsByLv(3);       // the ways back to life are on that level
        close();
        // The command was copied out before closing and is captured alone, so the action needs
        // nothing of the panel that is gone by then.
        afterClosing(command[2].str(), [command] { MyUtil::clickTaskAction(command); });       // it may lead to a window that was open
    }

    Value help_;
    Size full_;
    UIRichText desc_;
};

// Shows the shape of a help row: each way is a picture, a verb and its arguments, and showid lists
// the items to buy.
static Value sample() {
    return {{"id", 3},
            {"getWay", List{List{"xltask.png", "flynpc", "N1030110"}, List{"jzboss.png", "open", "Panel_jzboss_base", 1},
                            List{"duihuanxianli.png", "open", "Panel_fairy_buy"}}},
            {"showid", List{"_I2500001", "I2600003", "_I2300001"}}};
}
PANEL(Panel_help, .layerLv = 3, .shade = 1, .sample = sample);
