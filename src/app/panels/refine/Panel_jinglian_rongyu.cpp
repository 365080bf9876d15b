// Refines the ten slots of the honour equipment, which all devour the same pieces.
#include "app/manager/config/honour.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/refine/devour_window.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// All slots feed on the same pieces, so the base keeps the picks when another slot is chosen and
// does not read the bag again for it.
class Panel_jinglian_rongyu : public DevourWindow {
public:
    Panel_jinglian_rongyu()
        : DevourWindow({
              .layout = "UI_jinglian.csb",
              .slotNode = "img_item_",
              .largeNode = "img_item_change",
              .slotNames = "equipRYTitle",
              .slots = 10,
              .firstChosen = 2,
              .experience = "fashenExp",
              .columns = 4,
              .leastRows = 4,
              .request = C_2308_FashenJingLianResp,
              .slotsSharePieces = true,
          }) {}

    // The base init loads the widget, so it has to run before the lines that look up nodes.
    Node init(const Value& args) override {
        DevourWindow::init(args);
        MyUtil::downAndLoadTexture(widget.get("img_right_bg"), "imgbg/img_ry_jl.jpg", true);
        widget.get<UIRichText>("txt_desc").setString(LangConst["desc_ry_jinglian"].str());
        // Here the number in the node's name is the grade itself: txt_lv_4 picks pieces up to
        // level 4.
        for (int grade : {3, 4, 5}) widget.get("txt_lv_" + std::to_string(grade)).onClick([this, grade] { handleTextSelect(grade); });
        widget.get("btn_suit").onClick([this] { showSuitAttrTips(); });
        return widget;
    }

private:
    static constexpr int kTopLevel = 25;

    Progress progressOf(int slot) const override {
        Value place = net().getRyJingLianByPlace(slot);
        return {place["level"].i(), place["exp"].num()};
    }

    // The experience is cut to a whole number before it is stored. The red-dot check follows the
    // store so that it sees the new level.
    void store(int slot, Progress progress) override {
        net().setRyJingLianByPlace(slot, progress.level, static_cast<int>(progress.exp));
        RedNodeManager::checkWM();
    }

    Value rowAt(int slot, int level) const override { return getGameRongYuJingLianByPlace(slot, level); }
    // One limit holds for each slot, so the argument is ignored.
    int topLevel(int) const override { return kTopLevel; }
    // The pieces are shared, so the experience lying in the bag is the same for whichever slot
    // asks.
    double bagExperience(int) const override { return RedNodeManager::getBagRYJingLianExp(); }

    // The text is built at the click, so it shows the levels of that moment. A tier is described
    // by its name here, not by a list of attributes.
    void showSuitAttrTips() const {
        constexpr int kNamesPerLine = 4;
        auto gives = [](const SetText& set, const Value& tier) { return set.line(tier["lv"].i(), tier["name"].str()); };
        SetText::showTip("荣誉装备精炼套装属性", suitText(getRongYuJingLianSuit(), kNamesPerLine, gives));
    }
};
PANEL(Panel_jinglian_rongyu);
