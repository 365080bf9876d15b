// Offers to wear a new piece that beats the worn one: {equip_info = the item, add_attr = {attr_title, attr_value}}. For a
// beginner it does so by itself.
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/CmdManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/manager/item_actions/item_refs.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/current_map.h"
#include "app/ui/items/offer_place.h"
#include "app/ui/window.h"
#include "engine/scheduler.h"

using namespace GameConfigManager;

// Holds one offered item until a check refuses it, the player dismisses it or the server moves it.
// wear makes the checks and sends the request, whether the button, the countdown or a beginner's
// cross calls it. EVENT_ITEM_CHANGE then closes the window, and closing looks for the next offer.
class Panel_hight_equip : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hight_equip.csb");
        var.set("getShowItemInfo", [this] { return item_; });
        wear_ = widget.get<Button>("btn_wear");
        wear_.onClick([this] { wear(); });
        // Any move of the offered item closes the window, also one that this window did not
        // request.
        on(EVENT_ITEM_CHANGE, [this](const Value& event) {
            for (const Value& moved : event["params"]["changeList"].items())
                if (moved["realId"] == item_["realId"]) return close();
        });
        return widget;
    }

    void onOpen(const Value& args) override {
        item_ = args["equip_info"];
        showItem();
        showChanges(args["add_attr"]);
        widget.get("btn_close").onClick([this] {
            if (isBeginner() && !sent_) wear();
            else close();
        });
        if (isBeginner()) countDown(kSecondsToDecide);
        TipsManager::registPanelCloseTips(name);
    }

    void onClose(bool byDispose) override {
        // A running countdown would otherwise go on and call wear for a closed window.
        widget.stopTimer(timer_);
        if (!byDispose) Scheduler::once(0.1, [] { net().checkIsNextHightEquip(); });
    }

private:
    static constexpr int kSecondsToDecide = 5, kLastBeginnerLevel = 150;

    // Level 150 still counts, 151 does not.
    static bool isBeginner() { return net().mLevel <= kLastBeginnerLevel; }

    void showItem() const {
        auto [title, color] = ItemConst::getNameAndColor(item_["id"]);
        widget.get<Text>("txt_name").set(title).setColor(color);
        auto showTip = [item = item_] {
            Record request = CmdManager::refOf(item);
            request.set("itemInfo", item);
            TipsManager::showTips(request);
        };
        MyUtil::setItemInfo(widget.get("img_item_bg"), {.id = item_["id"], .is_bind = item_["isBinded"].i(), .clickCall = showTip});
    }

    void showChanges(const Value& changes) const {
        Com_listView(widget.get("list_attr"), changes["attr_title"], [changes](Node row, const Value& attribute, int index) {
            Value change = changes["attr_value"][index];
            Text value = row.get<Text>("txt_value");
            row.get<Text>("txt_title").set(getMagicCfg(attribute)["name"]);
            value.set(MyUtil::getMagicValueTxt(attribute, change));
            // A list of values is coloured by its last number, a single value by itself: {-5, 10}
            // counts as a gain, and so does 0.
            MyUtil::checkTextColor(value, (change.isList() ? change[change.size()] : change).num() >= 0);
        });
    }

    // Calls itself once a second with one less. From 5 the button shows 5, 4, 3, 2, 1; after five
    // seconds it is locked and wear runs without a tap.
    void countDown(int left_time) {
        if (left_time == 0) {
            wear_.setTouchable(false);
            return wear();
        }
        wear_.setTitle(LangConst("wear_equip_title", left_time));
        timer_ = widget.after(1, [this, left_time] { countDown(left_time - 1); });
    }

    // It stays until the server moves the item.
    void wear() {
        // A tap during the countdown must stop it, or wear would run a second time.
        widget.stopTimer(timer_);
        wear_.setTitle(LangConst("common_wear"));
        if (!item_ || !mayChangeHere()) return close();
        // The offered record may be out of date, so the piece is looked up in the bag again by its
        // realId; if it is gone, the window closes.
        const Value item = net().getItemByRealId(ItemConst::packgeIndex, item_["realId"].str());
        if (!item || !mayWear(getItemInfo(item["id"]))) return close();
        if (!net().offerToWear(item).better) return close();       // the player has put on something better meanwhile
        sent_ = true;
        CmdManager::execute("wearEquip", CmdManager::refOf(item));
    }

    static bool mayChangeHere() {
        constexpr int kCrossServerMode = 5;
        // One matching mode among those of the map is enough to refuse.
        for (const Value& mode : currentMap()["pkmodes"].items()) {
            if (mode.i() != kCrossServerMode) continue;
            net().showError("e_34004");
            return false;
        }
        return true;
    }

    // Two types are first measured against a level of the player and refused with a message of
    // their own. After that a wing depends on its feature being open, and the other types on
    // CmdManager.
    static bool mayWear(const Value& row) {
        using namespace EquipType;
        int type = row["type"].i();
        int level = row["level"].i();
        // A missing configuration value counts as not reached.
        auto reaches = [level](const Value& allowed) { return allowed && allowed.i() >= level; };
        if (type == kHonour && !reaches(getRongYuCfgByLevel(net().getPlayerValue(Const::attr_rongyu_lv).i())["equipJie"])) {
            // The message gets 2 * level - 1, so a piece of level 3 is named with 5.
            net().showError("e_fashen3", List{2 * level - 1});
            return false;
        }
        if (type == kHolySoul && !reaches(getGameShengHunCfgByLv(net().getPlayerValue(Const::attr_yuansu_shenghun_lv).i())["equipLv"])) {
            net().showErrTxt("圣魂等级不足");
            return false;
        }
        return type == kWing ? FunManager::isOpenById(SystemId::kWing) : CmdManager::isWearable(type);
    }

    Value item_;                                   // what it offers
    Button wear_;
    int timer_ = 0;
    bool sent_ = false;                            // the server may have refused: the cross closes it now
};

static Value sample() {
    Value item = net().getItemByRealId(ItemConst::packgeIndex, "gear-1");
    return {{"equip_info", item}, {"add_attr", ItemConst::getEquipAttrChange(net().getItemInfo(0, ItemConst::CLOTHES)["id"], item["id"])}};
}
PANEL(Panel_hight_equip, .layerLv = 1, .align = kOfferPlace, .needAdapt = 10, .openNoSound = 1, .closeNoDelay = true, .sample = sample);
static const OfferOnPc onPc("Panel_hight_equip");
