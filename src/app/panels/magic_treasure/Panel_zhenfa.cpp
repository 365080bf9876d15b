// Formations: what each gives at the player's level of it, and at the next. It only shows.
#include "app/manager/config/treasures.h"
#include "app/manager/guide/hints.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/panels/magic_treasure/artefact_page.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

// Builds the list from the configuration and the levels from net().zhenfaRespList, and redraws the
// details at each selection. It sends no request of its own, so what it shows is as fresh as that
// stored list.
class Panel_zhenfa : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_specail_zhenfa.csb");
        // Types are numbered from 1 without gaps, each with a row for level 0. If types 1 to 3
        // have one and type 4 has none, the count is 3; a type after a gap would not be listed.
        int count = 0;
        while (rowOf(count + 1, 0)) ++count;
        Com_listView list(widget.get("ListView_fabao"), count, [](Node cell, const Value&, int type) { drawEntry(cell, type); });
        // The listener is added before the first selection, so that this one already draws the
        // details.
        list.addSelectListener([this](Node, const Value&, int type) { drawDetails(type); }).setSelected(1);
        return widget;
    }

    void onOpen(const Value&) override {
        RedNodeManager::updateForceNodeRedStatus("zhenfa");
        RedNodeManager::checkFaBao();
        GuideManager::checkStrongZhenfa();
    }

private:
    // Level 0 stands for a formation not yet activated.
    static int levelOf(int type) { return net().zhenfaRespList[type]["lv"].i(); }
    static Value rowOf(int type, int level) { return GameConfigManager::getZhenFaByTypeAndLv(type, level); }
    static std::string pictureOf(int type) { return formatText("zhenfa_model_%d.png", {type}); }

    static void drawEntry(Node cell, int type) {
        const int level = levelOf(type);
        cell.get<Text>("txt_fabaoname").set(rowOf(type, 0)["name"]);
        // The tier shown is the row's showLv, not the level that finds the row.
        cell.get<Text>("txt_status").set(level > 0 ? formatText("%d阶", {rowOf(type, level)["showLv"]}) : "未激活");
        MyUtil::loadTextureToVirutalSize(cell.get("img_icon"), pictureOf(type), true).setGray(level == 0);
    }

    void drawDetails(int type) const {
        constexpr float kStandIn = 210;
        const int level = levelOf(type);
        const Value now = rowOf(type, level);
        // At level 4 these are rows 4 and 5. At level 0 the first is the base row, which still
        // gives name and model, and the second shows what activation brings. At the top level next
        // is empty, and that is what reveals the mark of the full level.
        const Value next = rowOf(type, level + 1);
        showModel(widget.get("node_effcc"), now["bigResId"], pictureOf(type), {}, kStandIn);
        showArtefactTitle(widget, now, formatText("zhenfa_name_%d.png", {type}));
        widget.get("img_dengjie").setVisible(level > 0);
        widget.get<UIRichText>("node_lb_now").setString(MyUtil::getMagicAttrLines(now["magicIds"], now["magicPars"]));
        widget.get<UIRichText>("node_lb_next")
            .setString(MyUtil::getMagicAttrLines(next["magicIds"], next["magicPars"], {.value_color = kMetColor}));
        widget.get("sp_weijihuo").setVisible(level == 0);
        widget.get("img_level_full_1").setVisible(!next);
    }
};
PANEL(Panel_zhenfa);
