// The game hall's paid membership: what it brings, and its gifts. The window's {tab} is the "type" of a tab.
#include "app/myutil/membership.h"
#include "app/const/Const.h"
#include "app/manager/TipsManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/events.h"
#include "app/manager/config/items.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/commands.h"
#include "app/panels/game_hall/hall_gift_page.h"
#include "app/panels/game_hall/hall_window.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using GameConfigManager::getKZLZHDByType;

namespace {

constexpr int kOpeningPage = 1, kHomePage = 3;     // of the platform

// A row with "lv" 3 gives "vq_icon_3.png".
std::string iconOf(const Value& row) { return "vq_icon_" + row["lv"].str() + ".png"; }
// The position is a template argument so that each instance is a plain function without
// parameters, as the .sample of the pages below takes it.
template <int position> Value tabRow() { return ActiveManager::getKZLZHDActiveData(position); }

}  // namespace

// The tabs are the rows of the activity data, each row being handed to its page as the argument.
// Links on the privileges page open this same window by a tab's type, so a second opening has to
// choose the named tab.
class Panel_kzvqhd_base : public ListTabHost {
public:
    Panel_kzvqhd_base() : ListTabHost({.layout = "UI_kzvqhd_base.csb", .secondOpen = SecondOpen::ChoosesNamedTab}) {}

private:
    std::vector<ListTab> listTabs() override { return hallTabs(ActiveManager::getKZLZHDActiveData(), "title/kzvqtq.png"); }
};
PANEL(Panel_kzvqhd_base);

// The privileges, each with the way to it.
class Panel_kzvqhd_vqtq : public Panel {
public:
    // The entries are fixed, so the list is built once here; only the frame depends on the tab and
    // is left to onOpen.
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kzvqhd_vqtq.csb");
        widget.get<UIRichText>("txt_home").setString(ActiveLangConst["kzvqhd_txt_2"]);
        widget.get("lay_home").onClick([] { MyUtil::openMembershipPage(kHomePage); });
        // Each entry is name, description and command, read below as entry[1] to entry[3] because
        // lists count from 1. The last number of a command that opens Panel_kzvqhd_base is the
        // "type" of a tab there.
        Value entries = List{List{"钻石充值", "前往充值，获得钻石", "open,Panel_hd_sclb_base,6"},
                             List{"新手礼包", "成为会员即可领取一次", "open,Panel_kzvqhd_base,2"},
                             List{"每日礼包", "会员等级越高，每日奖励越丰厚", "open,Panel_kzvqhd_base,1"},
                             List{"升级礼包", "角色达到指定等级即可领取", "open,Panel_kzvqhd_base,3"},
                             List{"专属称号", "会员独享的尊贵称号", "open,Panel_kzvqhd_base,4"}};
        Com_listView(widget.get("list"), entries, [](Node cell, const Value& entry) {
            cell.get<Text>("txt_name").set(entry[1]);
            cell.get<Text>("txt_desc").set(entry[2]);
            // The command becomes a list of words: "open,Panel_kzvqhd_base,2" gives "open",
            // "Panel_kzvqhd_base" and "2". It is captured by value, as the local is gone by the
            // time of a tap.
            Value command = List{};
            for (const std::string& word : util::split(entry[3].str(), ",")) command.push(word);
            // The whole cell and its button lead to the same place.
            for (Node way : {cell, cell.get("btn_go")}) way.onClick([command] { MyUtil::doLinkCmd(command); });
        });
        return widget;
    }

    void onOpen(const Value& tab) override { showHallFrame(widget, tab); }
};
PAGE(Panel_kzvqhd_vqtq, .sample = tabRow<1>);

// The newcomer's gift.
class Panel_kzvqhd_xslb : public HallGiftPage {
public:
    Panel_kzvqhd_xslb() : HallGiftPage("UI_kzvqhd_xslb.csb", kMembership) {}

private:
    // For this type the config lookup is used as one row, not as a list of rows like on the daily
    // and level pages.
    void draw() override { showOnlyGift(getKZLZHDByType(type())); }
};
PAGE(Panel_kzvqhd_xslb, .sample = tabRow<2>);

// The daily gifts: one for each level of membership, and two more.
class Panel_kzvqhd_mrlb : public HallGiftPage {
public:
    Panel_kzvqhd_mrlb() : HallGiftPage("UI_kzvqhd_mrlb.csb", kMembership) {}

private:
    // The first seven rows fill the main list and the rest go to the second one. Both lists count
    // their own positions from 1, while the statuses run on through all rows, so the order of the
    // config rows must match the order of the server's list.
    void draw() override {
        constexpr int kLevels = 7, kExtraPictures = 4;
        Value levels = List{}, extras = List{};
        Value rows = getKZLZHDByType(type());
        for (const Value& row : rows.items()) (levels.size() < kLevels ? levels : extras).push(row);
        Com_listView(widget.get("list"), levels, [this](Node cell, const Value& row, int position) {
            showWordedArt(cell.get("img_icon"), iconOf(row), formatText("会员%d级", {row["lv"]}), "header");
            showGift(cell, row, position);
        });
        Com_listView(widget.get("list_extra"), extras, [this](Node cell, const Value& row, int position) {
            // The first extra gift has position 1 here and so gets picture 4 + 1, "vq_mrlb_5.png".
            showWordedArt(cell.get("img_icon"), formatText("vq_mrlb_%d.png", {kExtraPictures + position}), "额外礼包", "header");
            // Shifted past the levels: the first extra gift has its status at 7 + 1 = 8.
            showGift(cell, row, kLevels + position);
        });
    }
};
PAGE(Panel_kzvqhd_mrlb, .sample = tabRow<3>);

// The gifts for the character's levels. Their buttons stay on, to tell what is missing.
class Panel_kzvqhd_sjlb : public HallGiftPage {
public:
    Panel_kzvqhd_sjlb() : HallGiftPage("UI_kzvqhd_sjlb.csb", kMembership) {}

private:
    void draw() override {
        Com_listView(widget.get("list"), getKZLZHDByType(type()), [this](Node cell, const Value& row, int position) {
            showWordedArt(cell.get("img_icon"), iconOf(row), "升级礼包", "header");
            cell.get<Text>("txt_level").set(formatText("(%d级)", {row["lv"]}));
            showGift(cell, row, position);
            // Comes after showGift, so that the button ends up enabled whatever state the claim
            // row gave it.
            MyUtil::setButtonEnable(cell.get("btn_get"), true);
            cell.get("btn_get").onClick([this, row, position] {
                // With "lv" 50, a character of level 49 gets the hint and no request is sent; from
                // level 50 on the claim goes to the server.
                if (net().mLevel < row["lv"].i()) MyUtil::showTxtTips(LangConst["txt_zztxz_1"]);
                else claim(row, position);
            });
        });
    }
};
PAGE(Panel_kzvqhd_sjlb, .sample = tabRow<4>);

// The members' title.
class Panel_kzvqhd_zsch : public HallGiftPage {
public:
    Panel_kzvqhd_zsch() : HallGiftPage("UI_kzvqhd_zsch.csb", kMembership) {}

private:
    // The title is found through the gift: its first item's "useMPPar" holds the title's id, which
    // leads to the name and the effect. The gift must therefore hold at least one item, and that
    // item must be one that grants a title.
    void draw() override {
        Value gift = getKZLZHDByType(type());
        // itemsOf gives a container counted from 0, unlike the config lists, whose first element
        // is [1].
        Value item = MyUtil::itemsOf(gift["items"]).at(0).id;
        Value title = GameConfigManager::getGameTitleById(GameConfigManager::getItemInfo(item)["useMPPar"][1][1]);
        Node plate = widget.get("node_title").onClick([item] { TipsManager::show(item); });
        plate.get<Text>("txt_name").set(title["name"]);
        // A title without a positive "icoUrl" has no effect to play and shows its name alone.
        if (title["icoUrl"].i() > 0) MyUtil::showBinEffect(title["icoUrl"], plate);
        // The second argument is the way offered to a player who has yet to join: the platform's
        // opening page.
        showOnlyGift(gift, [] { MyUtil::openMembershipPage(kOpeningPage); });
        showArtOver(widget.get("img_claim"), "btn_vq_lqjl.png");
        showArtOver(widget.get("img_join"), "vq_mrlb_3.png");
    }
};
PAGE(Panel_kzvqhd_zsch, .sample = tabRow<5>);
