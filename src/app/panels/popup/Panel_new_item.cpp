// Offers to use what has just come into the bag; some items use themselves after three seconds. Fragments of level pills
// show as an offer to compose them.
#include <algorithm>
#include <cmath>

#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/const/item_ids.h"
#include "app/manager/CmdManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/guide.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/numbers.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "app/ui/answers.h"
#include "app/ui/items/offer_place.h"
#include "app/ui/widgets/Com_item.h"
#include "engine/actions.h"

// Runs one window in two modes. onUpdate stores the item and picks the mode: fragments of level
// pills switch to composing, where composeCount works out how many pills can be made, and other
// items go to showOffer, which starts a countdown towards use for those that use themselves. Bag
// and money events keep the window in step with the net client's state, and an ordinary close asks
// the net client for the next new item.
constexpr int kSkillBook = 40;                     // type of items

class Panel_new_item : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_new_item.csb");
        btn_use_ = widget.get<Button>("btn_use");
        var.set("getShowItemInfo", [this] { return item_; });
        var.set("updateUseCount", [this](const Value& item) { updateUseCount(item); });
        var.set("showComPoseDan", [this] { showComPoseDan(); });
        // The result is dropped: composeCount is called for its side effect, which closes the
        // window once the money no longer pays for a single pill.
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_money}, [this] {
            if (show_type_ == Compose) composeCount();
        }));
        on(EVENT_BAG_CHANGE, [this] { followBag(); });
        return widget;
    }

    // Has to be recorded before enter first moves the widget. Each entry starts from this place,
    // so repeated updates don't make the window drift.
    void onOpen(const Value&) override { place_ = widget.position(); }

    void onUpdate(const Value& args) override {
        item_ = args["itemInfo"];
        if (item_["id"] == ItemId::kLevelPillPart) show_type_ = Compose;
        if (show_type_ == Compose) showComPoseDan();
        else showOffer();
    }

    void onClose(bool byDispose) override {
        if (!byDispose) net().checkIsNextNewItem();
    }

private:
    enum ShowType { Use = 1, Compose = 2 };

    void showOffer() {
        Value id = item_["id"];
        showName(id);
        showIcon();
        widget.get<Text>("txt_acceptitem")
            .set(GameConfigManager::getItemInfo(id)["type"] == kSkillBook ? LangConst("new_skill_title") : LangConst("new_item_title"));
        // For an item that uses itself, the close button doesn't refuse the offer but uses the
        // item at once.
        widget.get("btn_close").onClick([this] { usesItself() ? use() : close(); });
        btn_use_.setTitle(LangConst("common_use")).onClick([this] { use(); });
        // Comes before countDown because it stops the countdown that runs on the button.
        enter();
        if (usesItself()) countDown();
        TipsManager::registPanelCloseTips(name);
    }

    void showComPoseDan() {
        // This can also be called by name through var, so it checks the mode itself.
        if (show_type_ != Compose) return;
        int count = composeCount();
        // composeCount has already closed the window in this case.
        if (count <= 0) return;
        widget.get<Text>("txt_acceptitem").set("合成");
        widget.get("btn_close").onClick([this] { close(); });
        btn_use_.setTitle("合成").onClick([this] { compose(); });
        showName(net().mLevelUpNeed);
        icon({.itemId = net().mLevelUpNeed, .count = count, .autoClick = true});
        enter();
    }

    bool usesItself() const { return bool(GameConfigManager::getGamePrompt(item_["id"])["autoUse"]); }
    bool isPill() const { return ItemConst::isDengJiDan(GameConfigManager::getItemInfo(item_["id"])["type"].i()); }

    void showName(const Value& id) {
        widget.get<Text>("txt_item_name").set(Com_item::getItemName(id)).setColor(MyUtil::getItemQualityColor4b(id));
    }

    // A pill shows no count, as use spends only one at a time; for the same reason followBag
    // passes pills over.
    void showIcon() { icon({.itemId = item_["id"], .count = isPill() ? Value() : item_["count"], .autoClick = true}); }

    void icon(const ItemParam& item) {
        // Updates can come many times in the life of the window, so the icon is made once and then
        // refilled.
        if (!icon_) icon_ = widget.get("img_item_bg").add(Com_item::create()).setPosition(50.5f, 50.5f).as<Com_item>();
        icon_.setItemInfo2(item);
    }

    // Puts the widget below its resting place by the y of its background and slides it up again:
    // with a y of 120 it starts 120 lower and arrives after 0.2 seconds. Running actions are
    // stopped first, or an unfinished slide would add its movement to the new one.
    void enter() {
        float slide = widget.get("bg").y();
        MyUtil::stopCountDown(btn_use_);
        widget.stopAllActions();
        widget.setPosition(place_ - Vec2{0, slide}).setOpacity(255).setVisible(true);
        widget.run(act::sineOut(act::moveBy(0.2, {0, slide})));
    }

    void countDown() {
        constexpr int kSeconds = 3;
        MyUtil::showCountDown(btn_use_, kSeconds, [](double left) { return LangConst("use_item_title", left); }, [this] { use(); });
    }

    // Some of them may be used in the bag meanwhile.
    void followBag() {
        const Value held = net().getItemByRealId(item_["currentIndexX"], item_["realId"].str());
        // An item that is gone leaves the offer as it is; use finds that out and sends nothing.
        // The comparison with the icon's count avoids a redraw when the bag changed elsewhere.
        if (show_type_ != Use || isPill() || !held || held["count"] == icon_.param().count) return;
        item_ = held;
        showIcon();
    }

    void updateUseCount(const Value& item) {       // more of it came
        item_ = item;
        showIcon();
        if (usesItself() && !isPill()) countDown();
    }

    // Trusts the stored slot only if the same realId still lies there; otherwise it just closes.
    // Pills go out one at a time: with 3 held, one is sent and the window enters again with the
    // held record for the next. A last pill, like any other item, leads on to the close.
    void use() {
        int container = item_["currentIndexX"].i();
        int slot = item_["currentIndexY"].i();
        Value held = net().getItemInfo(container, slot);
        bool there = held && held["realId"] == item_["realId"];           // it may have been moved or used elsewhere
        if (there && isPill()) {
            net().sendPbMsg(C_307_Int3Str2Msg,
                            {{"intValue", ItemConst::packgeIndex}, {"intValue2", slot}, {"intValue3", 1}, {"strValue", item_["realId"]}});
            if (held["count"].i() > 1) return onUpdate({{"itemInfo", held}});
        } else if (there) {
            CmdManager::execute("bagUseItem", {{"realId", item_["realId"]}, {"itemId", item_["id"]}, {"posX", container}, {"posY", slot}});
        }
        close();
    }

    // How many pills the fragments, the money and the levels that a pill works for allow. Closes when there is none.
    int composeCount() {
        const std::string& pill = net().mLevelUpNeed;
        // With a pill good up to level 79 and a player at 70, room is 10. 50 fragments at 4 a pill
        // would make 12, cut to 10; a price of 1000 and money of 7000 cut that to 7; 4 pills
        // already held leave room for 6, which is the result.
        int highest = GameConfigManager::getItemInfo(pill)["useMPPar"][2][1].i();
        int room = highest - net().mLevel + 1;
        // The check for a positive number of fragments per pill also keeps the division from a
        // zero.
        int count = net().mLevelDanNum > 0 ? std::min(net().getItemCountById({}, ItemId::kLevelPillPart) / net().mLevelDanNum, room) : 0;
        double price = GameConfigManager::getGameCompositeById(pill)["needMoney"].num();
        if (count * price > net().mMoney) count = Value(net().mMoney / price).i();
        // Pills already in the bag will use up some of the levels too, so they come off the room.
        count = std::min(count, room - net().getItemCountById({}, pill));
        if (count <= 0) close();
        return count;
    }

    void compose() {
        // Counts again at the click, since fragments, money or level may have changed after the
        // icon was drawn.
        if (int count = composeCount(); count > 0)
            net().sendPbMsg(C_325_EqupCompose, {{"realId", net().mLevelUpNeed}, {"count", count}, {"isBinded", 1}});
        close();
    }

    int show_type_ = Use;
    Value item_;                                   // what it offers
    Com_item icon_;
    Button btn_use_;
    Vec2 place_;                                   // where it comes to rest
};

static Value sample() { return {{"itemInfo", Record{{"id", "I2101001"}, {"count", 5}, {"currentIndexX", 1}}}}; }
PANEL(Panel_new_item, .layerLv = 1, .align = kOfferPlace, .needAdapt = 10, .openNoSound = 1, .closeNoDelay = true, .sample = sample);
static const OfferOnPc onPc("Panel_new_item", 4);
