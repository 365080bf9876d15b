// The ascension tab: activating and raising the ascension, its skills, and the figure among its equipment.
#include "app/UserConfig.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/items.h"
#include "app/manager/config/skills.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/role/role_parts.h"
#include "app/ui/answers.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// Shows one of two faces, chosen by level(): at 0 the offer to activate with its price, above that
// the figure, its equipment and the cost of rising. showState sets the parts common to both, and
// showUnopened and showOpened add their own. showOpened is called at the start, on attribute
// changes and after a reply, so it must bear repeated calls. Item changes redraw just the
// equipment.
constexpr int kTopLevel = 12;
constexpr int kOuterSlots = 10, kSlots = 18;       // the others lie in the second container

// Capped at the top level, so that level() + 1 never goes beyond 13, whatever the server sends.
int level() { return std::min(kTopLevel, net().getPlayerValue(Const::attr_feisheng).i()); }

// An empty row hides the card. showState uses this for the current card before activation and for
// the next card at the top.
void showLevel(Node card, const Value& row) {
    card.setVisible(bool(row));
    if (!row) return;
    card.get<Text>("Text_11").set(row["desc"]);
    card.get<Text>("Text_best_name").set(getSkillById(row["skillId"])["name"]);
    // Integer division drops the last three digits before 1 is added, so 123045 becomes 123001,
    // the first id of its thousand.
    MyUtil::setSkillModeInfo(card.get("node_skill"), {.skillId = row["skillId"].i64() / 1000 * 1000 + 1});
}

std::string requirement(const Value& row) {
    // A row without a level requirement gives an empty text. showOpened passes the current level's
    // row, so each row states what it takes to leave its level.
    if (!row["needLv"]) return "";
    return formatText(
        "<font>等级需求：</font><font color = '%s'>%s</font><br/><font>所需修为：</font><font color = '%s'>%s/%s</font>",
        {metColor(reaches(Const::net_level, row["needLv"])), row["needLv"], metColor(reaches(Const::attr_feisheng_exp, row["feishengExp"])),
         MyUtil::formatNum(playerValue(Const::attr_feisheng_exp)), MyUtil::formatNum(row["feishengExp"])});
}

void showAllLevels() {
    std::string lines;
    // Runs from level 1 to the first missing row, so the rows must be numbered without gaps.
    // Levels up to the player's own get the colour of a met condition.
    for (int one = 1; Value row = getXiuweiLv(one); ++one)
        lines += formatText("<font color = '%s'>%s</font><br/>", {metColor(one <= level()), row["desc"]});
    LayerManager::open("Panel_sys_desc", {{"desc", lines}});
}

void buyCultivation() {
    // Cultivation is offered only while a next level exists.
    if (getFeiShengCfg(level() + 1)) LayerManager::open("Panel_xiuwei_buy");
    else net().showErrTxt("飞升等级已满");
}

void showTip(const Value& item) {
    constexpr int kInnerType = 7;
    // The item's type tells which container it lies in. The container and the take-off action are
    // both chosen by it and have to match.
    bool inner = getItemInfo(item["id"])["type"] == kInnerType;
    int container = inner ? ItemConst::feisehngIndex_2 : ItemConst::feisehngIndex_1;
    Value takeOff = takeOffButton({{"posX", container}, {"itemId", item["id"]}}, inner ? "takeOffEquip_fs2" : "takeOffEquip_fs1");
    TipsManager::showTips({{"itemInfo", item}, {"itemId", item["id"]}, {"posX", container}, {"posY", item["currentIndexY"]}}, List{takeOff});
}

}  // namespace

class Panel_role_feisheng : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_feisheng.csb");
        MyUtil::downAndLoadTexture(widget.get("img_beijing"), "imgbg/bg_pet.jpg");
        // Activating and raising send the same request; showState decides which of the two buttons
        // is visible.
        for (const char* button : {"btn_jihuo", "btn_shengji"}) widget.get(button).onClick([this] { ascend(); });
        widget.get("btn_buy").onClick(buyCultivation);
        widget.get("btn_what").onClick(showAllLevels);
        widget.get("txt_gomap").onClick([] { Role::leaveFor("Panel_jzboss_base", {{"kuafu_tab", 2}}); });
        if (level() > 0) showOpened();
        else showUnopened();

        on(EVENT_ITEM_CHANGE, [this] { showEquipment(); });
        // Only changes of the level or the cultivation matter here. This also draws the opened
        // face when the level arrives after the reply.
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_feisheng_exp, Const::attr_feisheng}, [this] { showOpened(); }));
        return widget;
    }

    void onOpen(const Value&) override {
        UserConfig::setConf("IsTipsOpenFS", 1);
        UserConfig::save();
        RedNodeManager::checkFeiSheng();
        RedNodeManager::checkHead();
    }

private:
    void showState() {
        bool opened = level() > 0;
        // Before activation this is the row of level 1. At the top there is none, so the button to
        // rise is replaced by the picture for a full level.
        Value next = getFeiShengCfg(level() + 1);
        widget.get("panel_bg1").setVisible(opened);
        for (const char* part : {"btn_jihuo", "img_weijihuo_5", "lay_invite"}) widget.get(part).setVisible(!opened);
        showLevel(widget.get("node_now"), opened ? getFeiShengCfg(level()) : Value());
        showLevel(widget.get("node_next"), next);
        widget.get("btn_shengji").setVisible(bool(next));
        widget.get("yimanji_7").setVisible(!next);
    }

    void showUnopened() {
        showState();
        // In row 0 this field is compared with the player's diamonds, while requirement() compares
        // it with cultivation for the later levels.
        Value price = getFeiShengCfg(0)["feishengExp"];
        widget.get<Text>("count_1_0").set(price).setColor(metTint(hasDiamonds(price)));
        MyUtil::showBinEffect(Role::kInvitingGlow, widget.get("btn_jihuo"));
    }

    // The reply to the activation can come before the level does.
    void showOpened() {
        if (level() <= 0) return;
        showState();
        // The figure is made once and kept; later redraws change only the texts, pictures and
        // equipment around it.
        if (!figure_) figure_ = PlayerFigure(widget.get("node_effect")).showOwn();
        widget.get<UIRichText>("node_cost").setString(requirement(getFeiShengCfg(level())));
        MyUtil::loadTextureToVirutalSize(widget.get("img_feishenglevel"), formatText("feisheng_rank%d.png", {level()}));
        MyUtil::loadTextureToVirutalSize(widget.get("img_dengjie"), formatText("%djie.png", {level()}));
        showEquipment();
    }

    void showEquipment() {
        for (int slot = 0; slot < kSlots; ++slot) {
            // Slots 0-9 are places 0-9 of the first container, and slots 10-17 places 0-7 of the
            // second: slot 12 is place 2 there.
            Value item = slot < kOuterSlots ? net().getItemInfo(ItemConst::feisehngIndex_1, slot)
                                            : net().getItemInfo(ItemConst::feisehngIndex_2, slot - kOuterSlots);
            Node frame = widget.get("slot_" + std::to_string(slot));
            // The remainder lets both containers share one list of names, so slot 12 uses the same
            // entry as slot 2. The name shows only while the slot is empty.
            frame.get<Text>("txt_slot").set(LangConst["qianghuaFsTitle"][slot % kOuterSlots]).setVisible(!item);
            showPlaceDrawing(frame, LangConst["qianghuaFsTitle"][slot % kOuterSlots]);
            Role::showWorn(frame, item, [item] { showTip(item); });
        }
    }

    void ascend() {
        constexpr int kBurst = 470039;
        ask(C_2131_NULL, {}, [this] {
            MyUtil::showBinEffect(kBurst, widget, {.loop = 1});
            // Has an effect only if the new level is already here; otherwise the attribute event
            // draws it later.
            showOpened();
        });
    }

    PlayerFigure figure_;
};
PANEL(Panel_role_feisheng);
