// Refines the fifteen slots of the divine rings. Each of their three kinds devours its own rings, so many a day.
#include "app/const/item_types.h"
#include "app/manager/config/refine.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/panels/refine/devour_window.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

constexpr int kSlots = 15, kSlotsOfKind = 5;

// Slots 0 to 4 are kind 0, 5 to 9 kind 1 and 10 to 14 kind 2; slot 7 gives 7 / 5 = 1.
int kindOf(int slot) { return slot / kSlotsOfKind; }           // paralysis, revival, protection
std::string helpText() { return LangConst["txt_sys_desc"]["ring_jinglian"].str(); }
// Serves both the small slot icons and the large one, which each have an img_lv node.
void showPicture(Node icon, int slot) {
    const Image picture = icon.get<Image>("img_lv");
    MyUtil::loadTextureToVirutalSize(picture, formatText("img_jl_type_%d.png", {slot}), true);
    picture.setVisible(picture.loaded());          // else the slot's own drawing shows
}

}  // namespace

class Panel_jinglian_ring : public DevourWindow {
public:
    Panel_jinglian_ring()
        : DevourWindow({
              .layout = "UI_jinglian_ring.csb",
              .slotNode = "item_",
              .largeNode = "item",
              .slotNames = "equipRingTitle",
              .slots = kSlots,
              .experience = "jieLingExp",
              .columns = 3,
              .leastRows = 4,
              .request = C_2111_JielingJingLianResp,
              .hidesFullBar = true,
              .noneToPick = "没有符合条件的装备",
          }) {}

    // The base init comes first because it loads the widget. It also selects the first slot, so
    // showChosen and refreshCostStr already run before the lines below.
    Node init(const Value& args) override {
        DevourWindow::init(args);
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/img_jl_jz_bg.png", true);
        widget.get<UIRichText>("txt_desc").setString(helpText());
        for (int slot = 0; slot < kSlots; ++slot) showPicture(slotIcon(slot), slot);
        // The argument is the highest level to pick, not the number in the button's name: btn_lv_1
        // picks pieces up to level 2, btn_lv_2 up to level 3.
        widget.get("btn_lv_1").onClick([this] { handleTextSelect(2); });
        widget.get("btn_lv_2").onClick([this] { handleTextSelect(3); });
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int tab) { selectTab(tab); });
        // The day's count comes from the server after the page is drawn. Until this event the
        // description shows the help text alone.
        on(EVENT_RING_JINGLIAN_NUM, [this] { refreshTextDesc(); });
        // The break-through material is no piece of the grid, so its held count and the red marks
        // are refreshed here, apart from the base's handling of devoured pieces.
        on(EVENT_ITEM_CHANGE, [this] {
            refreshCostStr();
            refreshRedNode();
        });
        return widget;
    }

    void onOpen(const Value&) override { askCountLeft(); }

    void onClose(bool byDispose) override {
        if (byDispose) return;
        RedNodeManager::dumpBag(1);
        RedNodeManager::checkQH();
    }

private:
    Progress progressOf(int slot) const override {
        Value ring = net().getRingJianLianByIndex(slot);
        return {ring["lv"].i(), ring["exp"].num()};
    }

    void store(int slot, Progress progress) override { net().setRingJingLianInfo(slot, progress.level, progress.exp); }
    Value rowAt(int slot, int level) const override { return getGameRingJingLianByTypeLv(slot, level); }
    // Levels count from 0, so a table of 11 rows has 10 as its top level.
    int topLevel(int slot) const override { return static_cast<int>(getGameRingJingLianTab(slot).size()) - 1; }
    // The list of sums counts from 1 and kinds from 0, hence the + 1: slot 7 is of kind 1 and
    // reads entry 2.
    double bagExperience(int slot) const override { return RedNodeManager::getBagRingJingLianExp()[kindOf(slot) + 1].num(); }
    int countLeft() const override { return net().mLeftJLRingCount; }
    // Lets refine go out with no piece picked once the experience fills the level; refreshCostStr
    // shows what that step costs.
    bool breaksThrough() const override { return true; }
    // Devouring uses up the day's allowance, so the count is asked for again after each refining.
    void onRefined() override { askCountLeft(); }

    // Sub types count up from 300 in the order of the slots: 307 is place 7, kind 1, and feeds
    // slots 5 to 9. The test for place >= 0 is needed because division rounds toward zero, so 299
    // would give -1 / 5 = 0 and pass as the first kind.
    bool devours(int slot, const Value& itemRow) const override {
        constexpr int kFirstSubType = 300;
        int place = itemRow["type2"].i() - kFirstSubType;
        return itemRow["type"] == EquipType::kRing && place >= 0 && kindOf(place) == kindOf(slot);
    }

    // Runs from handleSelectPlace after chosen_ is set, which refreshCostStr relies on when it
    // reads chosenRow.
    void showChosen(int slot, Node largeIcon) override {
        constexpr const char* kGrounds[]{"img_jl_jz_mb.png", "img_jl_jz_fh.png", "img_jl_jz_fahu.png"};
        MyUtil::loadTextureToVirutalSize(largeIcon.get("img_bg"), kGrounds[kindOf(slot)], true);
        showPicture(largeIcon, slot);
        refreshCostStr();
    }

    static void askCountLeft() { net().sendPbMsg(C_2112_NULL); }

    // Tab 2 swaps the grid for the suit text, which is built from the levels at that moment; the
    // other tabs show the grid.
    void selectTab(int tab) {
        constexpr int kSuit = 2, kNamesPerLine = 2;
        widget.get("list_bag").setVisible(tab != kSuit);
        widget.get("list_rich").setVisible(tab == kSuit);
        if (tab != kSuit) return;
        auto gives = [](const SetText& set, const Value& tier) { return set.attributes(tier["lv"].i(), tier["magic"], tier["value"]); };
        SetText::showIn(widget.get("list_rich"), suitText(getGameRingJingLianSuit(), kNamesPerLine, gives));
    }

    void refreshTextDesc() {
        widget.get<UIRichText>("txt_desc")
            .setString(
                formatText("%s<br/>今日剩余吞噬数量:<font color='%s'>%d件</font>", {helpText(), metColor(countLeft() > 0), countLeft()}));
        refreshRedNode();
    }

    // needItem holds the item id at 1 and the amount at 2. A level without it needs no material,
    // and the line is hidden.
    void refreshCostStr() {
        UIRichText line = widget.get<UIRichText>("txt_cost");
        Value cost = chosenRow()["needItem"];
        line.setVisible(bool(cost));
        if (!cost) return;
        Value id = cost[1];
        int held = net().getItemCountById({}, id);
        int need = cost[2].i();
        std::string link = buyLink(id, held, need);
        line.setString(formatText("突破需要：%s<font color='%s'> (%d/%d)</font>", {link, metColor(held >= need), held, need}));
    }

    Com_tab tabs_;
};
PANEL(Panel_jinglian_ring);
