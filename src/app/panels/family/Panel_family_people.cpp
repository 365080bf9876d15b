// The members of the guild, and what can be done with them.
#include <utility>

#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/job_name.h"
#include "app/myutil/membership.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"
#include "app/ui/players/player_row.h"

namespace {

// Lists the guild's members in one of three orders, all of them or only those online, with a menu
// behind each row. The server's answer fills data_; refreshPanel sorts it, showOnline passes the
// filtered rows to the list, and updateOnline writes the head count. A change of a member isn't
// patched into data_: the whole list is asked for again. kOrders counts the orders, for the icon
// tables and for cycling.
enum Order { ByPost, StrongestFirst, WeakestFirst, kOrders };
// Indexed by Order, like the table below, so a new order needs an icon at the same place in both.
constexpr const char* kOrderIcons[kOrders]{"img_jieidian.png", "mainarrow_down.png", "mainarrow_up.png"};
// Stands in when the picture for the same order fails to load.
constexpr const char* kPlainOrderIcons[kOrders]{"glyph.sort", "icon.down", "icon.up"};
// Kept outside the panel and not reset by onOpen, so the chosen order outlasts a closing.
UntilLogout<int> order(ByPost);

bool isOnline(const Value& member) { return member["status"].i() == 0; }

// Each comparison is strict, as sorting requires: equal members must come out false both ways. By
// post, the status is compared first, so an online member of rank 3 (0, 3) stands before an
// offline one of rank 1 (1, 1).
bool comesBefore(const Value& a, const Value& b) {
    if (*order == StrongestFirst) return a["zhanDouLi"].num() > b["zhanDouLi"].num();
    if (*order == WeakestFirst) return a["zhanDouLi"].num() < b["zhanDouLi"].num();
    return std::pair(a["status"].i(), a["rank"].i()) < std::pair(b["status"].i(), b["rank"].i());
}

}  // namespace

class Panel_family_people : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_chengyuan.csb");
        list_ = Com_listView(widget.get("ListView_1"), List{}, [this](Node cell, const Value& member) { showMember(cell, member); });
        onlineOnly_ = widget.get<CheckBox>("xianshi_bh").onChange([this](bool only) { showOnline(only); });
        MyUtil::bindText2CheckBox(onlineOnly_);
        widget.get("txt_gx").onClick([this] {
            // Steps 0, 1, 2 and back to 0.
            order = (*order + 1) % kOrders;
            refreshPanel();
        });
        widget.get("tuichu_bh").onClick([] { PromptManager::showPrompt("您确定退出帮会吗？", [] { net().sendPbMsg(C_865_NULL); }); });
        widget.get("tanhe_bh").onClick([] { net().sendPbMsg(C_864_NULL); });
        widget.get("shenqing_bh").onClick(openApplications);

        onWhileShown(S_857_RowsMemberResp, ifGranted([this](const Value& members) {
            data_ = members["list"];
            refreshPanel();
        }));
        onWhileShown(S_904_MenberInfoChangeResp, [] { askMembers(); });
        onWhileShown(EVENT_FAMILY_RED_POINT_UPDATE, [this] { onUpdateRedPoint(); });
        onWhileShown(EVENT_FAMILY_INFO, [this] { updateOnline(); });
        return widget;
    }

    void onOpen(const Value&) override {
        // While this is empty, updateOnline leaves the count alone and outranks refuses everyone,
        // so nothing is judged by the list of an earlier visit.
        data_ = {};
        onlineOnly_.setSelected(false);
        refreshPanel();
        onUpdateRedPoint();
        net().sendMsgAndGetFamilyInfo();
        askMembers();
    }

private:
    static void askMembers() { net().sendPbMsg(C_857_IdMsg, {{"strValue", Guild::ownId()}}); }

    static void openApplications() {
        // A smaller number is a higher post. A rank that isn't known yet is refused in the same
        // way as one below Elder.
        Value post = net().getFamilyInfoByKey("rank");
        if (post && post.i() <= Guild::Elder) LayerManager::open("Panel_family_shenhe");
        else net().showError("family_14");
    }

    void refreshPanel() const {
        Image icon = widget.get<Image>("Image_1");
        if (!icon.load(kOrderIcons[*order]).loaded()) icon.load(kPlainOrderIcons[*order]);
        // Sorts data_ itself, so members() needs only to filter and keeps the order.
        if (data_) data_.sort(comesBefore);
        showOnline(onlineOnly_.selected());
        updateOnline();
    }

    Value members(bool onlineOnly) const {
        List found;
        for (const Value& member : data_.items())
            if (!onlineOnly || isOnline(member)) found.push(member);
        return found;
    }

    void showOnline(bool only) const {
        // Read before the rows are replaced and restored after, so that a refresh or a change of
        // filter keeps the player's place in the list.
        float scrolled = list_.percent();
        list_.setData(members(only));
        list_.ScrollView::jumpToPercent(scrolled);
    }

    void updateOnline() const {
        Value limit = Guild::memberLimit(net().getFamilyInfoByKey("lv"));
        widget.get("tanhe_bh").setVisible(Guild::ownPost() != Guild::Leader);
        // Counts those online whatever the checkbox says: 12 online out of 30 members, with a
        // limit of 50, reads 12/50.
        if (data_ && limit) widget.get<Text>("txt_nums").set(formatText("%d/%d", {members(true).size(), limit}));
    }

    void onUpdateRedPoint() const { RedNodeManager::showRed(widget.get("shenqing_bh"), net().getFamilyApplyState() == 1); }

    void showMember(Node cell, const Value& member) {
        cell.get<Text>("txt_mingcheng").set(net().getRealName(member["name"]));
        cell.get<Text>("txt_zhiwei").set(Guild::postName(member["rank"]));
        cell.get<Text>("txt_dengji").set(member["lv"]);
        cell.get<Text>("txt_zhiye").set(jobName(member["vocation"].i()));
        cell.get<Text>("txt_gongxian").set(member["zhanDouLi"]);
        bool online = isOnline(member);
        cell.get<Text>("txt_zhuangtai").set(LangConst["familyPeopleStatus"][online ? 0 : 1]).setColor(metTint(online));
        MyUtil::setKZLZIcon(cell.get("panel_lz"), member["zuanInfo"]);
        cell.onClick([this, member] { openMenu(member); });
    }

    // Finds the player's own row by id and compares the ranks in the list. The player must be an
    // Elder or higher and strictly above the other, so equals are out of reach, and so is the
    // player's own row. Without an own row the answer is false.
    bool outranks(const Value& member) const {
        for (const Value& own : data_.items())
            if (own["id"] == net().mId) return own["rank"].i() <= Guild::Elder && own["rank"].i() < member["rank"].i();
        return false;
    }

    void openMenu(const Value& member) const {
        using namespace PlayerMenu;
        member.extend();
        member.set("familyId", Guild::ownId());
        // Changing a rank and kicking are offered only to someone who outranks the member; the
        // other four entries are for everybody.
        if (outranks(member)) open(member, {Inspect, Chat, Friend, Team, ChangeRank, KickFromGuild}, besideGuildList());
        else open(member, {Inspect, Chat, Friend, Team}, besideGuildList());
    }

    Com_listView list_;
    CheckBox onlineOnly_;
    Value data_;                                   // nothing until the members have come
};
PAGE(Panel_family_people);
