// Prestige: the player's title beside the next one, the ladder of all titles, and the three players who have most.
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/colored.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

// Bounds the ladder only. The titles on the main view find their end by a missing row.
constexpr int kTopLevel = 15;

Value titleOf(int level) {
    constexpr int kPrestigeTrack = 2;
    return GameConfigManager::getWeiMingCfgByTypeAndLv(kPrestigeTrack, level);
}

// Into a <PrestigeTitle/>. The values show as they are stored, also those of shares.
void showTitle(Node card, const Value& row) {
    std::string lines;
    // Ends at the first empty place in "magicId", so an empty row gives an empty text and wipes
    // what the card showed before.
    for (int i = 1; row["magicId"][i]; ++i) {
        const Value value = row["magicPar"][i];
        // Each value is a list of one or two numbers: 10 alone shows "10", 10 and 20 show the
        // range "10-20".
        const std::string amount = value[2] ? value[1].str() + "-" + value[2].str() : value[1].str();
        util::addPart(lines, "<br/>",
                      colored(GameConfigManager::getMagicNameById(row["magicId"][i]).str() + ":", MyUtil::kNameColor) + " " + amount);
    }
    showWordedArt(card.get("img_touxian"), row["nameUrl"].str(), row["name"].str());
    card.get<UIRichText>("txt_attr").setString(lines);
}

}  // namespace

// Two views share the window, the pair of titles and the ladder, and one of them is visible at a
// time. The titles are filled again whenever the player's level or points change, the ladder once
// at opening, and the three stands when the server answers.
class Panel_weiming : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kPrestigeRanking = 4;
        widget = LayerManager::LoadWidget("uilayout/UI_weiming.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_weiming.jpg", true);
        MyUtil::bindHelp(widget.get("btn_help"), "weiming");
        // The ladder's visibility is itself the state, so there is no flag to keep in step with
        // it.
        widget.get("btn_switch").onClick([this] { showLadder(!widget.get("list_ladder").visible()); });
        widget.get("btn_rank").onClick([] { LayerManager::open("Panel_rank", {{"tab", kPrestigeRanking}}); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_WMLevel, Const::attr_WMNums}, [this] { fillTitles(); }));
        // An answer without a body changes nothing, and the stands keep the empty look that
        // onOpen() gave them.
        net().sendPacketCallBack(C_1301_NULL, {}, whileOpen([this](const Value& body, int) {
            if (body) setRankPlayerModal(body["list"]);
        }));
        return widget;
    }

    void onOpen(const Value&) override {
        fillTitles();
        fillLadder();
        showLadder(false);
        // Shows all three places as unoccupied until the ranking is there.
        setRankPlayerModal({});
    }

private:
    void showLadder(bool on) const {
        widget.get("list_ladder").setVisible(on);
        widget.get("lay_attr").setVisible(!on);
        widget.get<Button>("btn_switch").setTitle(on ? "我的头衔" : "全部头衔");
    }

    void fillTitles() const {
        const int level = net().getPlayerValue(Const::attr_WMLevel).i();
        // Either row may be missing, below the first title or above the last. That card is then
        // hidden, and "img_next" between them shows only if both exist.
        const Value now = titleOf(level);
        const Value next = titleOf(level + 1);
        showTitle(widget.get("lay_now").setVisible(bool(now)), now);
        showTitle(widget.get("lay_next").setVisible(bool(next)), next);
        widget.get("img_next").setVisible(now && next);
        // Comes after the cards are shown or hidden, as the arrangement depends on which are
        // visible.
        Layout::arrange(widget.get("lay_titles"));
        // The goal is what the next title needs; at the highest title it is the need of the
        // present one, so the bar still has a goal.
        Com_progressBar(widget.get("bar_exp")).setAmount(net().getPlayerValue(Const::attr_WMNums), (next ? next : now)["needExp"]);
    }

    void fillLadder() const {
        List levels;
        // Counts down, so the highest title comes first in the list.
        for (int level = kTopLevel; level >= 1; --level) levels.push(level);
        auto drawRung = [](Node cell, const Value& level) {
            const Value row = titleOf(level.i());
            // The picture is chosen by the level, 7 giving title7.png, and not by "nameUrl" as on
            // the cards.
            showWordedArt(cell.get("img_touxian"), formatText("title%d.png", {level}), row["name"].str());
            cell.get<Text>("txt_need").set(row["needExp"]);
        };
        // Passes just the level on; the tip looks up the row for itself.
        Com_listView(widget.get("list_ladder"), levels, drawRung).addSelectListener([](Node, const Value& level) {
            LayerManager::open("Panel_weiming_tips", {{"lv", level}});
        });
    }

    // Handles all three stands each time. With two players in the list the third stand loses its
    // figure and name and shows "img_nobody".
    void setRankPlayerModal(const Value& players) const {
        constexpr int kPlaces = 3;
        for (int place = 1; place <= kPlaces; ++place) {
            const Value player = players[place];
            const Node stand = widget.get("lay_player_" + std::to_string(place));
            const Node figure = stand.get("node_modle").setVisible(bool(player));
            stand.get("img_nobody").setVisible(!player);
            stand.get<Text>("txt_name").set(player ? net().getRealName(player["name"]) : "");
            // Skips after the stand has been cleared and not before, or an old name could remain.
            if (!player) continue;
            const Look::Outfit outfit{
                .job = player["vocation"].i(),
                .clothItem = Look::wornAt(player["addList"], ItemConst::CLOTHES),
                .weaponItem = Look::wornAt(player["addList"], ItemConst::WEAPON),
            };
            PlayerFigure(figure).show(Look::of(outfit));
        }
    }
};
PANEL(Panel_weiming);

// One title of the ladder.
class Panel_weiming_tips : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("uilayout/UI_weiming_tips.csb");
        // The root of this layout is itself a title card, so it goes to showTitle() directly.
        showTitle(widget, titleOf(args["lv"].i()));
        MyUtil::clickOtherPlace(widget, [this] { close(); });
        return widget;
    }
};
PANEL(Panel_weiming_tips, .layerLv = 4, .esc = true, .sample = [] { return Record{{"lv", 7}}; });
