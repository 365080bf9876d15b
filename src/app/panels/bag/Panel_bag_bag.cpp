// The bag's slots beside the player's figure, and what a tap on an item offers.
#include "app/const/GlobalDef.h"
#include "app/const/item_types.h"
#include "app/const/privileges.h"
#include "app/manager/CmdManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/items.h"
#include "app/manager/config/skills.h"
#include "app/manager/item_actions/item_refs.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/net/state/item_place.h"
#include "app/server_days.h"
#include "app/ui/players/worn_figure.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

using CmdManager::refOf;

// Draws the bag's slots from the state in net() and turns taps into tips, uses or the purchase of
// more slots. Slots count from 0 and list cells from 1, so the code converts between them at each
// crossing. The grid holds the slots that are still for sale too; those from size() on are locked.
// useOf picks from an item's configuration row what can be done with it, and both the tip and the
// double click act on that one choice. Item and cooldown events redraw the cells.
class Panel_bag_bag : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_bag.csb");
        WornFigure::embed(widget.get("layer_role"));
        bindAmounts();
        on(EVENT_ATTRIBUTE_CHANGE, [this] { showAmounts(); });

        // The list is made once with room for the slots for sale, so a purchase needs only a
        // refresh and no new length.
        cells_ = Com_listTable(widget.get("list_item"), bagMax() + kForSale, {.itemModel = Com_item::create(), .scrollbar = WINDOWS_APP},
                               [this](Com_item cell, const Value&, int index) { showSlot(cell, index - 1); });
        showScrollHint(cells_, widget.get("img_bottom"));
        on(EVENT_ITEM_CHANGE, [this] { cells_.refresh(); });
        // A cooldown touches only that part of the cells, which spares redrawing whole slots.
        on(EVENT_ITEM_CD, [this] {
            for (const Node& cell : cells_.getItems()) Com_item(cell.id()).showCoolDown();
        });

        bind("btn_zhengli", "finishing_bag_2", [] { net().sendPbMsg(C_318_Int2IdMsg, {{"intValue", 1}}); });
        bind("btn_yijian", "use_bag_2", [] { net().sendUseAllItem(); });
        widget.get("btn_equiprecover").onClick([] { recycle(); });
        // Asks the window for its second tab, the auction, and passes that page {par = 2};
        // Panel_bag::wishOf takes the list apart.
        widget.get("btn_suishenshop").onClick([] { LayerManager::open("Panel_bag", {{"par1", List{2, Record{{"par", 2}}}}}); });
        return widget;
    }

    void onOpen(const Value& wish) override {
        if (wish == "huishou") LayerManager::open("Panel_bag_recycle");
    }

private:
    static constexpr int kForSale = 50;            // slots that can be bought

    static int bagMax() { return GameConfigManager::getGlobalPars("bagMax").i(); }
    // Slots that can be used now. If bagMax were 100 and 20 slots had been bought, slots 0 to 119
    // would be open and 120 to 149 locked.
    static int size() { return bagMax() + net().mBagExpand; }

    void bindAmounts() {
        auto explain = [this](const char* ground, Key title, int kind) {
            MyUtil::regisTouchTipsListener(widget.get(ground), {{"title", LangConst[title]}, {"bType", kind}});
        };
        explain("img_moneynum_bg", "money_text", 1);
        explain("img_zuanshinum_bg", "common_diamond", 2);
        explain("img_xianlinum_bg", "fairy_text", 3);
        showAmounts();
    }

    void showAmounts() {
        widget.get<Text>("txt_money").set(MyUtil::formatNum(net().mMoney));
        widget.get<Text>("txt_zuanshi").set(MyUtil::formatNum(net().getDiamond()));
        widget.get<Text>("txt_xianli").set(MyUtil::formatNum(playerValue(Const::attr_FairyNum)));
    }

    // The server does these for the whole bag, so not more often than every ten seconds.
    void bind(const char* name, Key counting, void (*ask)()) {
        Button button = widget.get<Button>(name);
        button.onClick([button, counting, ask] {
            ask();
            MyUtil::pauseButton(button, 10, LangConst(counting));
        });
    }

    static void recycle() {
        if (!MyUtil::checkPrivilege(Privilege::kByLevel, Privilege::kRecyclingLevel, "Panel_bag")) return;
        // The bag is hidden only if the recycling panel did open; otherwise the player would be
        // left with neither.
        if (LayerManager::open("Panel_bag_recycle")) LayerManager::setPanelVisible("Panel_bag", false);    // until the recycling ends
    }

    // Slots ------------------------------------------------------------------------------------------------------

    void showSlot(const Com_item& cell, int slot) {
        // The slot is handed to the cell as posY, and the tap hands back the number that tap()
        // takes as the slot.
        cell.set({.posY = slot, .minCount = 1, .clickCall = [this](const Value&, const Value& tapped) { tap(tapped.i()); }});
        Value item = cell.itemInfo();
        cell.setClock(slot >= size()).setIsBetter(item && net().isBatterthanWear(item)).setShowRedPoint(item && waits(item)).showCoolDown();
        // On other platforms a double click isn't bound, and the tip is the way to use an item.
        if (WINDOWS_APP) cell.setDoubleClickFunc([slot] { useAtOnce(slot); });
    }

    // Something can be done with it.
    static bool waits(const Value& item) {
        constexpr int kOpensGemHole = 2712;
        Value row = GameConfigManager::getItemInfo(item["id"]);
        if (row["needExp"] && item["currentExp"].num() >= row["needExp"].num()) return true;
        return row["type"] == ItemType::kGem && row["type2"] == kOpensGemHole ? net().gemOpenState : row["showPoint"] == 1;
    }

    void tap(int slot) {
        // The lock is checked before the item. slot + 1 serves twice here: as the cell's number in
        // the list, and as the number of slots the bag must have for this one to be open.
        if (Com_item(cells_.getItemAtIndex(slot + 1).id()).isClock()) return buySlots(slot + 1);
        if (Value item = net().getItemInfo({}, slot)) showTip(item);
    }

    void buySlots(int wanted) {
        // Buying a slot includes the locked ones before it: with 120 open slots, a tap on slot 122
        // wants 123 and so buys 3.
        int count = wanted - size();
        if (count <= 0) return;                    // bought meanwhile
        PromptManager::showPrompt(offerOf(wanted), whileOpen([this, wanted, count] {
            // The price in the prompt was for exactly this count, so a bag that has grown even
            // partly towards the wanted size cancels the purchase too.
            if (wanted - size() != count) return;  // bought meanwhile
            // The slot in the request counts from 0, hence wanted - 1, while the last number is
            // how many are bought.
            ask(C_309_ItemExpand, {{"intValue", 0}, {"intValue2", wanted - 1}, {"intValue3", count}},
                {.store = [count] { net().addBoughtSlots(count); }, .draw = [this] { cells_.refresh(); }});
        }));
    }

    static std::string offerOf(int wanted) {
        double price = 0;
        // Prices are stored by the running number of the extra slot, not by its place in the bag.
        // With bagMax 100, 20 bought and 123 wanted, rows 21, 22 and 23 are added up.
        for (int slot = net().mBagExpand + 1; slot <= wanted - bagMax(); ++slot)
            price += GameConfigManager::getGameBagOpenById(slot)["needMoney"].num();
        // With a total of zero the offer names no price. The colour depends on whether the
        // diamonds suffice, but the offer is made either way.
        const std::string sum = price > 0 ? colored(numberText(price) + "钻石", hasDiamonds(price)) : "";
        return formatText("是否花费%s将背包扩展到%d格", {sum, wanted});
    }

    // Items ------------------------------------------------------------------------------------------------------

    enum class Use { None, Wear, Appraise, Dig, Sharpen, Plain };

    // Equipment is settled first and by its own rules; canUse counts only for other items.
    static Use useOf(const Value& row) {
        constexpr int kWhetstone = 4005;
        int type = row["type"].i();
        if (ItemConst::isEquipment(row["id"])) {
            // Must come before the test for wearing, or a piece that is still unappraised could be
            // offered for wear.
            if (type == EquipType::kHonour && row["type3"] == EquipType::kUnappraised) return Use::Appraise;
            return CmdManager::isWearable(type) && !(row["canDress"] == 0) ? Use::Wear : Use::None;
        }
        if (row["canUse"] != 1) return Use::None;
        if (type == ItemType::kTreasureMap) return Use::Dig;
        return type == ItemType::kBook && row["type2"] == kWhetstone ? Use::Sharpen : Use::Plain;
    }

    // Each tip starts with the button to drop the item; what useOf finds adds one green button, or
    // two for the whetstone.
    static void showTip(const Value& item) {
        Value row = GameConfigManager::getItemInfo(item["id"]);
        List buttons{Record{{"name", LangConst("common_del")}, {"actType", "dropItem"}, {"params", refOf(item)}}};
        auto add = [&](Value button) {
            button.set("norImg", "btn_green_1.png");
            button.set("preImg", "btn_green_2.png");
            buttons.push(button);
        };
        auto addAction = [&](Key text, const char* action) {
            add(Record{{"name", LangConst(text)}, {"actType", action}, {"params", refOf(item)}});
        };
        switch (useOf(row)) {
            case Use::Wear: addAction("common_wear", "wearEquip"); break;
            case Use::Plain: addAction("common_use", "bagUseItem"); break;
            // The callbacks run after this method has returned, so they hold their own copies of
            // row and item.
            case Use::Dig: add(TipsManager::tipButton(LangConst("common_use"), [row] { dig(row); })); break;
            case Use::Appraise: add(TipsManager::tipButton(LangConst("common_jd"), [item] { appraise(item); })); break;
            case Use::Sharpen:
                add(TipsManager::tipButton("升级刀刀切割", [item] { sharpen(item, 0); }));
                // The number picks what the whetstone improves, 0 for the blade and 1 for the
                // mystery, and travels to the server in strValue2.
                if (hasMystery()) add(TipsManager::tipButton("升级神兽奥义", [item] { sharpen(item, 1); }));
                break;
            case Use::None: break;
        }
        // Equipment is shown through a request that carries the whole item along with its
        // reference; other items go by id.
        if (ItemConst::isEquipment(item["id"])) {
            Record request = refOf(item);
            request.set("itemInfo", item);
            TipsManager::showTips(request, buttons);
        } else TipsManager::show(item["id"], item, buttons);
    }

    // A double click: what the tip would offer, where there is nothing to choose.
    static void useAtOnce(int slot) {
        Value item = net().getItemInfo({}, slot);
        // An empty or locked slot has no item, and a double click on it does nothing.
        if (!item) return;
        Value row = GameConfigManager::getItemInfo(item["id"]);
        // These two kinds aren't put on by a double click: they fall through to the tip, where the
        // player decides. The whetstone and items without a use end there too.
        bool precious = row["type"] == EquipType::kHolySoul || row["type"] == EquipType::kRebirth;
        Use use = useOf(row);
        if (use == Use::Wear && !precious) CmdManager::execute("wearEquip", refOf(item));
        else if (use == Use::Plain) CmdManager::execute("bagUseItem", refOf(item));
        else if (use == Use::Dig) dig(row);
        else if (use == Use::Appraise) appraise(item);
        else showTip(item);
    }

    static void appraise(const Value& item) { LayerManager::open("Panel_rongyu_jianding", {{"item_info", item}}); }

    static void sharpen(const Value& item, int what) { net().sendPbMsg(C_303_Int2Str2Msg, itemPlace(item, "strValue2", what)); }

    static bool hasMystery() {                     // the secret of the divine beast, from its day on
        constexpr int kMystery = 190001;
        Value skill = GameConfigManager::getSkill(kMystery, 0);
        // A skill without an opening day counts as opening on day 9999, which keeps its button
        // away until then.
        return skill && game::getSvrOpenDay() >= (skill["openday"] ? skill["openday"].num() : 9999);
    }

    static void dig(const Value& map) {
        constexpr int kPiece = 3003;
        // A piece of a map isn't dug with: it leads to the action in its row, before level and
        // daily count are looked at.
        if (map["type2"] == kPiece) return MyUtil::clickTaskAction(map["openType"]);
        if (net().mLevel < map["needLv"].num()) return net().showError("e_10024");
        if (playerValue(Const::attr_Wabao_Count) <= 0) return net().showErrTxt("今日挖宝已达到最大次数");
        LayerManager::open("Panel_wabao_index", {{"item", map}});
        // Reached only when the checks have passed; a refused attempt leaves the bag open.
        LayerManager::close("Panel_bag");
    }

    Com_listTable cells_;
};
PAGE(Panel_bag_bag);
