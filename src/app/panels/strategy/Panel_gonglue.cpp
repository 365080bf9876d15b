// Advice on growing: how the player stands, a small reward, and topics that are either a guide to read or ways to go.
#include "app/const/privileges.h"
#include "app/const/system_ids.h"
#include "app/manager/SoundManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/welfare.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/stronger_way.h"
#include "app/ui/window.h"

namespace {

// The first is a topic's type, but the second is a position in the list sorted by id: a new topic
// with a lower id would shift what "btn_strong" selects.
constexpr int kTextTopic = 1, kStrongerTopic = 4;
constexpr int kClaimGlow = 470291;

// Run both after a claim and when the server says that the reward was claimed before, so that the
// dots end up alike either way.
void markRewardSeen() {
    RedNodeManager::updateForceRedStatus(SystemId::kStrategy);
    RedNodeManager::checkMainTiSheng();
    RedNodeManager::checkGongLue();
}

}  // namespace

class Panel_gonglue : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_gonglue.csb");
        MyUtil::downAndLoadTexture(widget.get("img_top"), "imgbg/img_gonglue_top.jpg", true);
        return widget;
    }

    void onOpen(const Value&) override {
        bindButtons();
        showHeader();
        initLeftList();
        on(EVENT_ATTRIBUTE_CHANGE, [this] { showStanding(); });
        // The listener is set before the request goes out, so the answer can't be missed. Until it
        // comes, the rank and the reward button stand as in the layout.
        on(S_3021_Int3IdMsg, ifGranted([this](const Value& state) { handleReceiveInitInfo(state); }));
        net().sendPbMsg(C_3021_NULL);
    }

private:
    void showHeader() const {
        widget.get<Image>("img_head").load(Const::Player_Head[net().mJob]);
        for (const MyUtil::ItemInfo& reward : MyUtil::itemsOf(GameConfigManager::getGlobalPars("GLReward")))
            MyUtil::setItemInfo(widget.get("node_item"), reward);
        showStanding();
    }

    void showStanding() const {
        widget.get<Text>("txt_fight").set(net().getPlayerValue(Const::attr_Fight));
        widget.get<Text>("txt_level").set(Value(net().mLevel));
        int vip = net().getPlayerValue(Const::net_vip).i();
        // Levels above the last plain one are counted afresh: if that were 10, level 10 would show
        // as VIP 10 and level 12 as SVIP 2.
        bool isSuper = vip > Privilege::kLastPlainLevel;
        showWordedArt(widget.get("img_vip"), isSuper ? "SVIP.png" : "VIP.png", isSuper ? "SVIP" : "VIP");
        widget.get<Text>("txt_vip").set(Value(isSuper ? vip - Privilege::kLastPlainLevel : vip));
    }

    void initLeftList() {
        List topics;
        for (const Value& topic : GameConfigManager::gameGonglue.rows().items()) topics.push(topic);
        // The order of the rows isn't relied on; the first selection and kStrongerTopic both count
        // on this sorting.
        topics.sort([](const Value& a, const Value& b) { return a["id"].num() < b["id"].num(); });
        topics_ = Com_listView(widget.get("list_type"), topics, [](Node cell, const Value& topic) {
            cell.get<Text>("title").set(topic["name"]);
            cell.get("img_nb").setVisible(topic["type"] == kTextTopic);
        });
        // The listener is added before the first row is selected, so that this selection already
        // fills the right side.
        topics_.addSelectListener([this](Node, const Value& topic) { setRightPanel(topic); }).setSelected(1);
    }

    // Guide and list share the right side, so one is hidden whenever the other shows. The topic's
    // id doubles as the type under which its ways are found.
    void setRightPanel(const Value& topic) const {
        bool isText = topic["type"] == kTextTopic;
        widget.get("scroll_gonglue").setVisible(isText);
        widget.get("list_right").setVisible(!isText);
        if (isText) return showGuide(topic["text"]);
        auto drawWay = [](Node cell, const Value& way) { showStrongerWay(cell, way); };
        // The same list serves one topic after another, so it is sent back to the top for each.
        Com_listView(widget.get("list_right"), GameConfigManager::getGameStrongerByType(topic["id"]), drawWay).jumpToTop();
    }

    void showGuide(const Value& markup) const {
        constexpr float kMargin = 16;
        auto scroll = widget.get<ScrollView>("scroll_gonglue");
        auto text = widget.get<UIRichText>("txt_gonglue").setString(markup);
        // The text has to be set before it is measured. In a view 500 high, a text of 600 needs
        // 632 with its margins, while one of 100 keeps the full 500, so that short guides still
        // begin at the top.
        float height = std::max(scroll.height(), text.getRealHeight() + 2 * kMargin);
        scroll.setInnerSize({scroll.width(), height}).jumpToPercent(0);
        // Anchored by its top left corner, with y counted from the bottom: an inner height of 632
        // puts the top at 616.
        text.setAnchor({0, 1}).setPosition(kMargin, height - kMargin);
    }

    void showReward(bool claimed) const {
        auto button = widget.get<Button>("btn_get_reward").setTitle(claimed ? "已领取" : "领取");
        MyUtil::setGray(button, claimed);
        // The glow is taken off explicitly, because the same button may have been given it before
        // the claim.
        if (claimed) MyUtil::removeBinEffectFrom(button);
        else MyUtil::showBinEffect(kClaimGlow, button);
    }

    void bindButtons() {
        // The click sound plays before the action, which is moved into the handler and lives as
        // long as that does.
        auto withSound = [this](const char* button, std::function<void()> act) {
            widget.get(button).onClick([act = std::move(act)] {
                SoundManager::playClickSound();
                act();
            });
        };
        withSound("btn_equip", [] { LayerManager::open("Panel_equip_tujian"); });
        // topics_ is read at the click and not here, since initLeftList() fills it only after the
        // buttons are bound.
        withSound("btn_strong", [this] { topics_.setSelected(kStrongerTopic); });
        withSound("btn_recharge", [] { LayerManager::open("Panel_hd_sclb_base", {{"type", Const::recharge_cz}}); });
        widget.get("txt_look").onClick([] { LayerManager::open("Panel_rank"); });
        widget.get("btn_vip").onClick([] { LayerManager::open("Panel_vip_base"); });
        widget.get("btn_get_reward").onClick([this] {
            // Sent without fields, this asks for the page's own reward; Panel_gonglue_sys sends
            // the same request with a system's id. The storing part uses nothing of the page, only
            // the drawing part does.
            ask(C_3022_IdMsg, {}, {.store = [] { markRewardSeen(); }, .draw = [this] { showReward(true); }});
        });
    }

    void handleReceiveInitInfo(const Value& state) const {
        // A rank of 0 or less means that the player isn't on the list.
        int rank = state["intValue2"].i();
        bool claimed = state["intValue3"] == 1;
        widget.get<Text>("txt_rank").set(rank > 0 ? std::to_string(rank) : "未上榜");
        showReward(claimed);
        // The dots are checked again only if this one is still forced on, not at each opening
        // after the claim.
        if (claimed && RedNodeManager::isForceShowRed(SystemId::kStrategy)) markRewardSeen();
    }

    Com_listView topics_;
};
PANEL(Panel_gonglue);
