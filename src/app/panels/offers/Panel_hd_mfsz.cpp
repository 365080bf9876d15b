// Four pieces of a fashion for free, one after the other: each has a tab with its two conditions.
#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "app/server_days.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/textures.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

// A reply first settles the statuses of the pieces in order, then draw() shows them; a claim
// settles them again from the kept entries. Tabs, conditions and list entries all count from 1,
// like the rows they are read from.
class Panel_hd_mfsz : public ActivityPage {
public:
    Panel_hd_mfsz() : ActivityPage({.layout = "UI_hd_mfsz.csb", .fillsBanner = false}) {}

private:
    // In a tab's list, entries 1 and 2 are the conditions and entry 3 is the piece itself.
    static constexpr int kTabs = 4, kPieceEntry = 3;
    enum Effects { kMaleClothes = 1, kFemaleClothes, kWeapons, kWings, kFootprints };      // of the first row's "effects"

    // The row is always that of this one activity, whatever argument the window was opened with.
    Value rowOf(const Value&) const override { return GameConfigManager::getOpenSvrActive(Const::Activity_mfsz); }

    void build() override {
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/bg_mfsz.png", true);
        // Neither row of tabs starts with a choice, because chooseTab needs a reply; draw() makes
        // the first one.
        tabs_ = Com_tab(widget.get("lay_tabs"), [this](int tab) { return chooseTab(tab); }, {.defaultIndex = 0});
        figures_ = Com_tab(widget.get("lay_figures"), [this](int figure) { showPreview(figure); }, {.defaultIndex = 0});
        on({EVENT_JINRITUIJIAN_CWSL_CHANGE, EVENT_JINRITUIJIAN_VIP_TEQUAN_CHANGE, EVENT_USE_CZTH_CHANGE, EVENT_ACTIVE_TOUZI},
           [this] { refresh(); });
    }

    void onReply(const Value&) override {
        // Red dots, locks and the first open tab are all read from the statuses, so these must be
        // settled before drawing.
        settleStatuses();
        startsOver_ = true;
    }

    void draw() override {
        for (int tab = 1; tab <= kTabs; ++tab) {
            RedNodeManager::showRed(tabButton(tab), statusOfTab(tab) == Active_CanGet);
            MyUtil::setGray(tabButton(tab), isLocked(tab));
        }
        // Reads the flag and clears it in one step. A draw that follows no reply only refreshes
        // the tab in view, and leaves the player's choice, the figure and the countdown alone.
        if (!std::exchange(startsOver_, false)) return showTab(tabs_.getSelected());

        tabs_.setSelected(firstOpenTab());
        figures_.setSelected(kMaleClothes);
        // Removing the old node also ends its chain of footprints, so that two never run side by
        // side.
        widget.get("node_steps").removeChildren();
        playFootprint(widget.get("node_steps").add(Node::create()), 1);

        auto text = [](double seconds) { return LangConst("txt_tzjl_4") + AppUtil::formatTimer(seconds); };
        MyUtil::showCountDown(widget.get("txt_time"), std::max(ActiveManager::getLeftTime(row()) / 1000, 0.0), text, [this] { end(); });
    }

    // ---- Which piece can be had

    Value piece(int tab) const { return subRows()[tab]; }
    int statusOfTab(int tab) const { return statusOf(piece(tab)["id"]); }
    Value conditionState(int tab, int condition) const { return util::splitList(entryOf(piece(tab)["id"])["str"])[condition]; }

    // The tab found is never locked, since all the tabs before it are taken. With every piece
    // taken it falls back to the first.
    int firstOpenTab() const {
        for (int tab = 1; tab <= kTabs; ++tab)
            if (statusOfTab(tab) != Active_HasGet) return tab;
        return 1;
    }

    // A piece waits for the one before, and can be claimed as soon as that is taken and its own conditions are met.
    void settleStatuses() {
        // Empty for the first piece, which is therefore never locked and keeps the status it came
        // with.
        Value before;
        for (int tab = 1; tab <= kTabs && piece(tab); ++tab) {
            Value entry = keptEntry(piece(tab)["id"]);
            bool locked = before && before != Active_HasGet;
            bool met = conditionState(tab, 1).i() == 1 && conditionState(tab, 2).i() == 1;
            // If piece 1 is taken and both conditions of piece 2 are at 1, piece 2 becomes
            // claimable here, while piece 3 stays locked until 2 is taken.
            if (before == Active_HasGet && met && entry["status"] != Active_HasGet) entry.set("status", Active_CanGet);
            // A locked piece is reported as NotGet, but its entry keeps its own status; the next
            // turn judges by the entry, not by what was reported.
            ActiveManager::updateSubActiveStatus(activityId(), piece(tab)["id"], locked ? Const::Active_NotGet : entry["status"].i(), true);
            before = entry["status"].i();
        }
    }

    void claimPiece(int tab) {
        claim(piece(tab)["id"], {.store = [this, tab] {
            Value entry = keptEntry(piece(tab)["id"]);
            // Counts the remaining pieces down at once, though not below the row's own minimum:
            // with a minimum of 50, 51 becomes 50 and then stays there.
            entry.set("count", std::max(entry["count"].num() - 1, piece(tab)["completeConditionPar"][3].num()));
            // Taking this piece can free the next one, so the whole chain is settled again.
            settleStatuses();
            if (allTaken()) end();
        }});
    }

    void end() {
        ActiveManager::showActive(row()["hdId"], false);
        close();
    }

    // ---- The tabs

    Node tabButton(int tab) const { return widget.get("btn_" + std::to_string(tab)); }

    bool isLocked(int tab) const { return tab > 1 && statusOfTab(tab - 1) != Active_HasGet; }

    // Answers whether the tab may be chosen. Without a reply or a piece it refuses silently; a
    // locked tab also tells the player why, in the words named by the piece's desc.
    bool chooseTab(int tab) {
        if (!reply() || !piece(tab)) return false;
        if (isLocked(tab)) {
            net().showErrTxt(LangConst[piece(tab)["desc"]].str());
            return false;
        }
        for (int other = 1; other <= kTabs; ++other) {
            // The second digit is 2 for the chosen tab and 1 for the rest: choosing tab 2 gives
            // 11, 22, 31 and 41. All four are set, so the former choice loses its highlight.
            std::string picture = formatText("mfsz_img_%d%d.png", {other, other == tab ? 2 : 1});
            showWordedArt(tabButton(other).get("Image_7"), picture, pieceName(other));
        }
        showWordedArt(widget.get("Image_24"), formatText("mfsz_txt_%d.png", {tab}), "达成两个条件，免费领取" + pieceName(tab));
        showTab(tab);
        return true;
    }

    // The first entry of rewardPar is the piece, as id and count; the two after it are what the
    // conditions show.
    std::string pieceName(int tab) const { return ItemConst::getItemName(piece(tab)["rewardPar"][1][1]); }

    void showTab(int tab) {
        if (!piece(tab)) return;
        widget.get<Text>("txt_num").set(entryOf(piece(tab)["id"])["count"]);
        // The tab is captured, so the cells belong to the tab they were built for and not to a
        // later choice.
        Com_listView(widget.get("listview"), kPieceEntry, {.fadeIn = false}, [this, tab](Node cell, const Value&, int entry) {
            bool isPiece = entry == kPieceEntry;
            const char* condition = entry == 1 ? "条件一" : "条件二";
            const char* title = isPiece ? "免费奖励" : condition;
            showWordedArt(cell.get("bg_title"), formatText("mfsz_bg_%d%d.png", {tab, entry}), title);
            showWordedArt(cell.get("img_ground"), isPiece ? "mfsz_bg_4.png" : "mfsz_bg_5.png", "", isPiece ? "cell.selected" : "cell");
            cell.get("icon").removeChildren();     // it may have held a skill
            if (isPiece) showPiece(cell, tab);
            else showCondition(cell, tab, entry);
        });
    }

    void showPiece(Node cell, int tab) {
        Value item = piece(tab)["rewardPar"][1];
        int status = statusOfTab(tab);
        MyUtil::setItemInfo(cell.get("icon"), {.id = item[1], .count = item[2]});
        cell.get<Text>("txt").set(pieceName(tab));
        cell.get("img_ok").setVisible(false);
        cell.get("img_get").setVisible(status == Active_HasGet);
        Button button = cell.get<Button>("btn_buy").setTitle(LangConst("txt_qdhd_hyzp9"));
        // If the picture is not there, the general button style takes its place.
        button.load(Textures::exists("btntongyon2.png") ? "btntongyon2.png" : "button.primary");
        button.onClick([this, tab] { claimPiece(tab); }).setVisible(status != Active_HasGet);
        // The button stays in view but disabled until the piece is claimable, which covers a
        // locked piece too; once taken, img_get replaces it.
        MyUtil::setButtonEnable(button, status == Active_CanGet);
    }

    void showCondition(Node cell, int tab, int condition) {
        // Only the second condition of the last tab shows a skill, and its link goes through
        // goToSkill instead of linkPar.
        bool isSkill = tab == kTabs && condition == 2;
        Value shown = piece(tab)["rewardPar"][condition + 1];
        if (isSkill) MyUtil::setSkillInfo(cell.get("icon"), shown);
        else MyUtil::setItemInfo(cell.get("icon"), {.id = shown, .count = 1});
        cell.get<Text>("txt").set(util::splitList(piece(tab)["titleImgId"], ",")[condition]);

        int state = conditionState(tab, condition).i();
        cell.get("img_ok").setVisible(state == 1);
        cell.get("img_get").setVisible(false);
        // Only state 0 leads anywhere. The state is the one at the time of drawing, and a refresh
        // builds the cell anew.
        cell.get("btn_buy").setVisible(state != 1).onClick([=, this] {
            if (state != 0) return;
            if (isSkill) goToSkill();
            else followLink(util::splitList(piece(tab)["linkPar"])[condition]);
        });
    }

    static void followLink(const Value& link) {    // "x&x&open,Panel_role,2"
        // The example's third part splits into open, Panel_role and 2, so Panel_role opens with 2.
        // A link without a window's name does nothing.
        Value command = util::splitList(util::splitList(link, "&")[3], ",");
        if (command[2]) MyUtil::OpenPanel(command[2].str(), command[3]);
    }

    // It is a super-value offer for three days, and composed from then on.
    void goToSkill() {
        // Day 2 gets the message, days 3 to 5 open the offer above this window, and from day 6 the
        // bag takes this window's place.
        constexpr int kFirstDay = 3, kLastDay = 5;
        int day = game::getSvrOpenDay();
        if (day < kFirstDay) {
            net().showErrTxt(LangConst("txt_mfsz_1"));
        } else if (day <= kLastDay) {
            LayerManager::open("Panel_czth", Const::Activity_Czth_ddqg);
        } else {
            LayerManager::open("Panel_bag", "4_1,3");
            close();
        }
    }

    // ---- The preview

    void showPreview(int figure) const {
        // Jobs count from 0 and the entries from 1, hence the + 1. The figure's number serves as
        // the kind of effect, so the tabs must keep the order male, female.
        auto ofJob = [&](int kind) { return piece(1)["effects"][kind][net().mJob + 1].i(); };
        PlayerFigure(widget.get("node_effect")).show({.cloth = ofJob(figure), .weapon = ofJob(kWeapons), .wing = ofJob(kWings)});
    }

    void playFootprint(Node place, int position) {
        // The first piece's row holds the effects for the whole preview. A node that is gone or an
        // empty list ends the chain here, before the remainder below could divide by 0.
        Value footprints = piece(1)["effects"][kFootprints];
        if (!place || !footprints[position]) return;
        // Goes round: with three footprints, 1 leads to 2, 2 to 3, and 3 back to 1.
        int next = position % static_cast<int>(footprints.size()) + 1;
        MyUtil::showBinEffect(footprints[position], place, {.loop = 1, .forceCreate = true}, [this, place, next] {
            // The next effect starts from a timer of the node, and not inside the callback of the
            // one that has just ended.
            place.after(0, [this, place, next] { playFootprint(place, next); });
        });
    }

    Com_tab tabs_, figures_;
    bool startsOver_ = false;                      // a reply goes back to the first open tab and the male figure
};
PANEL(Panel_hd_mfsz);
