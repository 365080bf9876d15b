// The money tree: shaking it for diamonds, who has shaken most, and the ways into its three maps.
#include "app/manager/config/digging.h"
#include "app/manager/config/maps.h"
#include "app/myutil/costs.h"
#include "app/ui/hosts/own_window.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

// Sells shakes of the money tree and shows the ranking, as a page of a host window or in a window
// of its own. What the configuration decides, the costs and the maps, is filled in by init, while
// the ranking waits for the answer to 261. A shake sends 262, and its answer has the same shape as
// the first one, so both end in showRanking.
constexpr int kRanks = 3, kMaps = 3;
constexpr int kManyShakes = 10;
constexpr int kShakeEffect = 470074;

class Panel_yaoqianshu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_yaoqianshu.csb");
        // Without a host the bare page gets a frame, and widget then means the framed whole. This
        // must precede the lookups and handlers below.
        if (host.empty()) widget = inOwnWindow(widget, "UI_yaoqianshu_frame.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/yaoqian_bg.jpg", true);
        widget.get<Text>("txt_desc").set(LangConst("yaoqianshu_5", GameConfigManager::getYaoQianShuConst()[2]["value"]));
        widget.get("btn_yao1").onClick([this] { shake(1); });
        widget.get("btn_yao2").onClick([this] { shake(kManyShakes); });
        showCosts();
        showMaps();
        // Entering one of the tree's own maps closes the window, whichever way the player got
        // there; other map changes leave it open.
        on(EVENT_MAP_ENTER, [this] {
            for (const Value& row : GameConfigManager::getYaoQianShuModel().items())
                if (row["mapId"] == net().mCurMapId) return close();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        // A result other than 0 means there is no ranking to show, and the window closes again.
        net().sendPacketCallBack(C_261_NULL, {}, whileOpen([this](const Value& tree, int result) {
            if (result == 0) showRanking(tree);
            else close();
        }));
    }

private:
    void showCosts() const {
        for (auto [label, shakes] : {std::pair{"txt_cost1", 1}, {"txt_cost2", kManyShakes}}) {
            // Row 1 holds the price of one shake: at a price of 5 the labels read 5 and 50.
            double price = GameConfigManager::getYaoQianShuConst()[1]["value"].num() * shakes;
            tintWhile(widget.get<Text>(label).set(LangConst("yaoqianshu_4", price)), [price] { return hasDiamonds(price); });
        }
    }

    void showMaps() const {
        for (int place = 1; place <= kMaps; ++place) {
            const Value map = GameConfigManager::getYaoQianShuModel()[place]["mapId"];
            widget.get<Text>(formatText("txt_map_%d", {place})).set(GameConfigManager::getMapInfo(map)["name"]);
            widget.get(formatText("btn_into_%d", {place})).onClick([map] { net().flyByTransfer(map); });
        }
    }

    void showRanking(const Value& tree) const {
        for (int rank = 1; rank <= kRanks; ++rank) {
            const Value entry = tree["list"][rank];
            // With fewer than three players in the ranking, the remaining places get an empty
            // name.
            widget.get<Text>(formatText("txt_playername%d", {rank})).set(entry ? net().getRealName(entry["strValue"]) : "");
            widget.get<Text>(formatText("txt_playercost%d", {rank})).set(entry["intValue"]);
        }
        widget.get<Text>("txt_costnum").set(LangConst("yaoqianshu_1", tree["count"].i()));
    }

    void shake(int times) {
        ask(C_262_IntIdMsg, {{"intValue", times}}, [this](const Value& tree) {
            Node crown = widget.get("img_effecf");
            // An effect still running from the last shake is taken off first, so that quick shakes
            // do not pile up.
            MyUtil::removeBinEffectFrom(crown);
            MyUtil::showBinEffect(kShakeEffect, crown, {.loop = 1});
            showRanking(tree);
            showCosts();
        });
    }
};
PANEL(Panel_yaoqianshu);
