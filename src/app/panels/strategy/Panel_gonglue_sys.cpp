// The preview of systems: the next three that will open, and those that have, each with a reward for its opening.
#include <algorithm>

#include "app/const/system_ids.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/guide.h"
#include "app/manager/guide/element_gems.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/commands.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "core/report.h"

namespace {

// The numbers of the tabs, also used in the "tab" argument of onOpen().
constexpr int kComingPage = 1, kOpenedPage = 2;
constexpr int kComingSlots = 3;
constexpr int kClaimGlow = 470290;

// The values of "previewMode" in the system table; each decides how conditionOf() reads the
// parameters.
enum PreviewMode { ByLevel = 0, ByLevelAndDay = 7, ByHuaShen = 17, ByElement = 20, ByElementAndDay = 21, ByRealm = 22 };

// Never below 1, even when no element has been raised.
int highestElementLevel() { return std::max(1, GuideManager::getYuanSuHighestLevel()); }

// The realm numbers here are not the types of the calamity families: 1 is 化身 here but 化誉 there. An
// unlisted number gives an empty text.
std::string realmCondition(const Value& par) {     // {day, realm, level}
    switch (par[2].i()) {
        case 1: return formatText("化身%d级开启", {par[3]});
        case 2: return formatText("化戒%d级开启", {par[3]});
        case 4: return formatText("化生%d级开启", {par[3]});
        case 5: return formatText("化誉%d级开启", {par[3]});
        default: return "";
    }
}

std::string conditionOf(const Value& system) {     // "" when it can't be told
    const Value par = system["previewPar"];
    // Lists count from 1, so the size is the index of the last entry.
    const Value last = par[par.size()];
    // With a first parameter of 10 on server day 7 the text says 3 days. It is a lambda so that
    // only the modes with a day work it out.
    auto days = [&] { return formatText("%d天后开启", {par[1].num() - game::getSvrOpenDay()}); };
    switch (system["previewMode"].i()) {
        case ByLevel: return formatText("%d级开启", {last});
        // The level is named first, and the days only once it is reached: with {10, 80} a player
        // of level 75 reads "80级开启", and one of level 80 reads the days left.
        case ByLevelAndDay: return net().mLevel < par[2].i() ? formatText("%d级开启", {last}) : days();
        case ByHuaShen: return formatText("化身%s开启", {GameConfigManager::getGameHuaShenCfgByLv(par[1])["name"]});
        case ByElement: return formatText("任意元素%d级开启", {par[1]});
        case ByElementAndDay: return highestElementLevel() < par[2].i() ? formatText("任意元素%d级开启", {last}) : days();
        // This mode alone takes "par" instead of "previewPar".
        case ByRealm: return realmCondition(system["par"]);
        default: return "";
    }
}

// A system without "lowLv" has no reward at all; otherwise anything but state 1, which a claim
// sets, counts as still to be had.
bool hasRewardLeft(const Value& system) { return system["lowLv"] && net().getSysRewardState(system["id"]) != 1; }

}  // namespace

class Panel_gonglue_sys : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_gonglue_sys.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_gl_list_bg.jpg", true);
        widget.get("btn_reward").onClick([this] { clickBtnReward(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        // The data comes first, since both lists and the choice of the tab depend on it.
        initData();
        setOpendList();
        setPreList();
        // A waiting reward brings up the opened page even if the arguments ask for no tab.
        bool showsOpened = RedNodeManager::checkSysReward() || args["tab"].i() == kOpenedPage;
        Com_tab tab(widget.get("lay_tab"), [this](int page) { return selectTab(page); },
                    {.defaultIndex = showsOpened ? kOpenedPage : kComingPage});
        // selectTab() refuses the opened page when nothing has opened, which leaves no tab
        // selected; the coming page then takes its place.
        if (!tab.getSelected()) tab.setSelected(kComingPage);
    }

private:
    void initData() {
        for (const Value& system : FunManager::getOpenedData().items())
            if (system["previewMode"]) open_data.push(system);
        // Systems that still need a trigger may be open already, so each is asked for and sorted
        // into one of the two lists.
        for (const Value& system : FunManager::getNeedTrigger().items()) {
            if (!system["previewMode"]) continue;
            // The divine weapon is decided by its fashion and not by isOpenById(): from here it
            // never joins the opened ones, and once the fashion is owned it is left out
            // altogether.
            if (system["id"] != SystemId::kDivineWeapon) (FunManager::isOpenById(system["id"], true) ? open_data : close_data).push(system);
            else if (!net().fashionList["ws002"]) close_data.push(system);     // it promises this fashion
        }
        // The two lists run in opposite directions: indexes 3, 5 and 8 stand as 8, 5, 3 among the
        // opened and as 3, 5, 8 among the coming.
        open_data.sort([](const Value& a, const Value& b) { return a["sortIndex"].num() > b["sortIndex"].num(); });
        close_data.sort([](const Value& a, const Value& b) { return a["sortIndex"].num() < b["sortIndex"].num(); });
    }

    // Returning false keeps the tab from being selected; the pictures are switched only after that
    // check.
    bool selectTab(int page) const {
        if (page == kOpenedPage && open_data.empty()) {
            net().showErrTxt("暂无开启功能");
            return false;
        }
        widget.get("img_1").setVisible(page == kComingPage);
        widget.get("img_2").setVisible(page == kOpenedPage);
        return true;
    }

    // What is to come ------------------------------------------------------------------------------------------------

    void setPreList() const {
        // There are always three slots, however many systems are left. With two to come, the third
        // is given an empty value, which showComing() draws as a placeholder.
        Com_listView(widget.get("list_pre"), kComingSlots,
                     [this](Node slot, const Value&, int index) { showComing(slot, close_data[index]); });
    }

    static void showComing(Node slot, const Value& system) {
        slot.get<Image>("img_icon").load(system ? system["previewImg"].str() : "img_gl_wenhao.png");
        slot.get("img_no_open").setVisible(!system);
        slot.get("lay_words").setVisible(bool(system));
        auto condition = slot.get<Text>("txt_condition");
        condition.setVisible(bool(system));
        // An empty slot stops here, with its words and condition already hidden.
        if (!system) return;
        const Value words = GameConfigManager::getSysOpenWrodCfg(system["id"]);
        // Missing words are only reported; the slot is still drawn, with its icon and condition.
        if (!words) reportError("系统预告文字说明为空: " + system["id"].str());
        slot.get<Text>("txt_desc_title_1").set(words["ontitle1"]);
        slot.get<Text>("txt_desc_title").set(words["ontitle2"]);
        slot.get<UIRichText>("txt_desc_1").setString(words["ondesc1"]);
        slot.get<UIRichText>("txt_desc").setString(words["ondesc2"]);
        // If the condition can't be told, the label keeps the text it has.
        if (std::string text = conditionOf(system); !text.empty()) condition.set(text);
    }

    // What has opened ------------------------------------------------------------------------------------------------

    void setOpendList() {
        opened_ = Com_listView(widget.get("list_open"), open_data, [](Node row, const Value& system) {
            row.get<Image>("img_icon").load(system["previewImg"].str());
            row.get<Text>("txt_name").set(system["name"]);
            RedNodeManager::showRed(row, hasRewardLeft(system), {-12, -12});
        });
        // Added before the selection below, which relies on it to fill the right side.
        opened_.addSelectListener([this](Node, const Value& system) { setRightInfo(system); });
        // With nothing opened there is no row to select, and shown_ stays empty.
        if (open_data.empty()) return;
        int first = 1;
        // Walking from the end, the last hit is the topmost row in state 0: for states 1, 0, 1, 0
        // it finds row 4, then settles on row 2. Without a hit the first row is taken.
        for (int index = static_cast<int>(open_data.size()); index >= 1; --index)
            if (net().getSysRewardState(open_data[index]["id"]) == 0) first = index;
        opened_.jumpToIndex(first).setSelected(first);
    }

    void setRightInfo(const Value& system) {
        const Value words = GameConfigManager::getSysOpenWrodCfg(system["id"]);
        // A system without words changes nothing: the right side and shown_ both keep the previous
        // one, so the button still matches what is displayed.
        if (!words) return;
        shown_ = system;
        Node right = widget.get("lay_right");
        right.get<Text>("txt_desc_title_0").set(words["title2"]);
        right.get<Text>("txt_desc_title_2").set(words["title3"]);
        right.get<UIRichText>("txt_desc_1").setString(words["desc"]);
        right.get<UIRichText>("txt_desc_0").setString(words["desc2"]);
        right.get<UIRichText>("txt_desc_2").setString(words["desc3"]);
        right.get<Image>("sys_icon").load(system["previewImg"].str());
        right.get<Text>("txt_sys_name").set(system["name"]);
        showReward();
    }

    // Also called after a claim, so it has to undo what it showed before: the reward is hidden,
    // the glow removed and the title changed from claiming to going there.
    void showReward() const {
        bool waits = hasRewardLeft(shown_);
        MyUtil::showItems(widget.get("list_reward"), shown_["lowLv"]);
        widget.get("lay_reward").setVisible(waits);
        auto button = widget.get<Button>("btn_reward").setTitle(waits ? "领取" : "前往");
        if (waits) MyUtil::showBinEffect(kClaimGlow, button, {.offset = {0, -2}});
        else MyUtil::removeBinEffectFrom(button);
        // Arranged last, once the reward is filled and shown or hidden.
        Layout::arrange(widget.get("img_right_bottom"));
    }

    void clickBtnReward() {
        if (!shown_) return;
        // The button has two uses, told apart by the same test that sets its title: without a
        // reward left it follows the system's command.
        if (!hasRewardLeft(shown_)) return MyUtil::clickTaskAction(shown_["cmd"]);
        // The id comes from the request that was sent and not from shown_, because another system
        // may have been selected before the answer arrives.
        auto storeAnswer = [](const Value&, const Value& sent) {
            net().setSysRewardOne(sent["strValue"], 1);
            RedNodeManager::checkMainTiSheng();
            RedNodeManager::checkSysReward();
        };
        // Both calls go through hasRewardLeft(), so the new state must be stored before this runs;
        // the refresh takes the red dot off the row.
        auto drawAnswer = [this] {
            opened_.refresh();
            showReward();
        };
        ask(C_3022_IdMsg, {{"strValue", shown_["id"]}}, {.store = storeAnswer, .draw = drawAnswer});
    }

    List open_data, close_data;                    // rows of SysOpens
    Com_listView opened_;
    Value shown_;                                  // the system on the right
};
PANEL(Panel_gonglue_sys);

RED_DOTS({"gl_sys_1", "Panel_gonglue_sys", "btn_2"});
