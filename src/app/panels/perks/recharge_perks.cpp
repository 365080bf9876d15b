// What today's recharge unlocks: the work-start welfare, and the buff that saves diamonds.
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/recharge.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

class Panel_hd_kgfl : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_kaigongfuli.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/kaigongfuli.png", true);
        MyUtil::bindHelp(widget.get("btn_wenhao"), "kgfl");
        EventLines::showRechargeLink(widget.get("txt_go"));
        widget.get("btn_received").onClick([this] { ask(C_1189_NULL, {}); });      // ActiveManager ends the event, and closes this
        on(EVENT_ATTRIBUTE_CHANGE, EventLines::ifRecharged([this] { showMissing(); }));
        return widget;
    }

    void onOpen(const Value&) override {
        EventLines::countToMidnight(widget.get("txt_time"), EventLines::untilGone(), [this] { close(); });
        showRewards();
        showMissing();
    }

private:
    void showMissing() const {
        const double missing = EventLines::stillToRecharge(getGlobalPars("kgflprice"));
        widget.get<UIRichText>("txt_desc").setString(LangConst("txt_hd_kgfl1", missing));
        MyUtil::setButtonEnable(widget.get("btn_received"), missing == 0);
    }

    void showRewards() const {
        constexpr size_t kPlaces = 4;
        const std::vector<MyUtil::ItemInfo> rewards = MyUtil::itemsOf(getKgflReawrd());
        for (size_t at = 0; at < kPlaces; ++at) {
            const Node place = widget.get("img_reward_" + std::to_string(at + 1)).setVisible(at < rewards.size());
            if (place.visible()) MyUtil::setItemInfo(place, {.id = rewards[at].id, .count = rewards[at].count, .is_bind = true});
        }
        Layout::arrange(widget.get("lay_rewards"));
    }
};
PANEL(Panel_hd_kgfl);

class Panel_hd_szmj : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_szmj.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/bg_szmj.jpg", true);
        EventLines::showRechargeLink(widget.get("txt_go"));
        widget.get<Text>("txt_effect").set(LangConst("txt_buff_desc_szmj"));
        widget.get("btn_get").onClick([this] { ask(C_3023_NULL, {}, {.store = &dealMsg3023, .draw = [this] { updateUI(); }}); });
        on(EVENT_ATTRIBUTE_CHANGE, EventLines::ifRecharged([this] { updateUI(); }));
        on(EVENT_UPDATE_BUFF, [this] { updateUI(); });         // the buff may come only after the answer
        return widget;
    }

    void onOpen(const Value&) override { updateUI(); }

private:
    static void dealMsg3023() { net().dispatchEvent(EVENT_SZMJ_UPDATE); }

    void updateUI() const {
        const bool carried = BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_szmj);
        EventLines::countToMidnight(widget.get("txt_time"), EventLines::labelled(LangConst("txt_tzjl_4")));
        const double missing = EventLines::stillToRecharge(getGlobalPars("szmjneedcz"));
        widget.get<UIRichText>("txt_cost").setString(LangConst("txt_hd_szmj_txt1", missing));
        for (const char* part : {"btn_get", "txt_cost", "txt_go"}) widget.get(part).setVisible(!carried);
        widget.get("txt_get").setVisible(carried);
    }
};
PANEL(Panel_hd_szmj);
