// The star-core tab of the skill window: five cores that rise by materials, and a centre whose level is the lowest of theirs.
#include "app/manager/config/awakening.h"
#include "app/manager/config/skills.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/attributes/overview.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

// The centre's number follows directly on the five cores, so a loop up to kCentre takes in all
// six. The same number picks the "item_" node, the name in LangConst and the config row.
constexpr int kKinds = 5, kCentre = 6;

// The centre has a getter of its own; passing 6 to getXingHeLv would ask for a core.
int levelOf(int type) { return type == kCentre ? net().getXingHeMidLv() : net().getXingHeLv(type); }
// With ahead = 1 it reads the row of the next level. The panel takes a missing row there as the
// sign that the top level is reached.
Value rowOf(int type, int ahead = 0) { return GameConfigManager::getGameXingHeCfgByTypeLv(type, levelOf(type) + ahead); }

// The name of the row's buff for the player's job, and what it does; "" without a buff.
std::string buffText(const Value& row) {
    if (!row["buffId"]) return "";
    Value words = GameConfigManager::getBuffWords(row["buffId"]);
    // The name holds one part per job, split at "^". Jobs count from 0 and these lists from 1,
    // hence the + 1: job 2 reads the third part.
    return util::splitList(words["name"], "^")[net().getPlayerValue(Const::net_job).i() + 1].str() + words["desc2"].str();
}

void callMidTips() {
    Overview text;
    // At level 0 the box opens with its title alone.
    if (levelOf(kCentre) == 0) return text.show("终极伤害属性");
    text.heading("【属性】");
    for (int type = 1; type <= kKinds; ++type) {
        text.run(" " + LangConst["xinghe_name"][type].str() + rowOf(type)["stage"].str() + "      ", Overview::kActive);
        // The gap comes after cores 2 and 4, which groups the five names as two, two and one.
        if (type % 2 == 0) text.gap();
    }
    text.gap().gap();
    if (std::string buff = buffText(rowOf(kCentre)); !buff.empty()) text.heading("【已激活】").line(" " + buff);
    text.show("终极伤害属性");
}

void ShuXingOpenCallBack() {
    constexpr size_t kSummed = 3;                  // attributes of a row
    AttrSums sums;
    std::vector<std::string> buffs;
    bool anyLit = false;
    for (int type = 1; type <= kCentre; ++type) {
        // A core at level 0 adds neither attributes nor a buff, and when all six are at 0 only the
        // title is shown.
        if (levelOf(type) == 0) continue;
        anyLit = true;
        Value row = rowOf(type);
        // The centre is left out of the sums, so the total is that of the five cores; it adds only
        // its buff to the second section.
        if (type != kCentre) sums.addAll(row["magicIds"], row["magicPars"], kSummed);
        if (row["buffId"]) buffs.push_back(buffText(row));
    }
    Overview text;
    if (anyLit) text.heading("【总属性】").lines(sums.lines(), " ").gap().heading("【终极伤害信息】").lines(buffs, " ").gap();
    text.show("属性总览");
}

}  // namespace

class Panel_xinghe : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_xinghe.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/xinghe_img_bg.png", true);
        MyUtil::bindHelp(widget.get("btn_desc"), "liudaoyuntu");
        widget.get("btn_wenhao").onClick(ShuXingOpenCallBack);
        widget.get("btn_upgrade").onClick([this] { sendUpgrade(); });
        // The centre opens its tip instead of being selected. That keeps type_ within 1 to 5, so
        // an upgrade request never names the centre.
        coreOf(kCentre).onClick(callMidTips);
        for (int type = 1; type <= kKinds; ++type) coreOf(type).onClick([this, type] { select(type); });
        // Draws both halves for the first time; it has to come after the widget is loaded, since
        // coreOf looks its nodes up there.
        select(1);
        return widget;
    }

private:
    Node coreOf(int type) const { return widget.get("item_" + std::to_string(type)); }

    void select(int type) {
        // Set before the redraw, because both update methods read type_.
        type_ = type;
        updateLeft();
        updateRightAttr();
    }

    void updateLeft() const {
        // All six are redrawn at each call, as one upgrade can also lift the centre's level.
        for (int type = 1; type <= kCentre; ++type) {
            Node core = coreOf(type);
            // Level 0 shows the inactive mark and greys the core: the centre as a whole, the
            // others only at their "icon".
            bool isDark = levelOf(type) == 0;
            core.get<Text>("txt_name").set(LangConst["xinghe_name"][type]);
            core.get<Text>("lab_lv").set(rowOf(type)["stage"]);
            core.get("weijihuo").setVisible(isDark).setGray(true);
            core.get("img_selected").setVisible(type == type_);
            (type == kCentre ? core : core.get("icon")).setGray(isDark);
            if (type != kCentre) RedNodeManager::showRed(core, net().checkXingHeUpgrade(type), {-5, -5});
        }
    }

    void updateRightAttr() const {
        bool isLit = levelOf(type_) > 0;
        // Read even at level 0, because the name line and the cost need the row although its
        // attributes stay hidden.
        Value now = rowOf(type_);
        Value next = rowOf(type_, 1);
        widget.get<Text>("txt_core").set(LangConst["xinghe_name"][type_].str() + " · " + now["stage"].str());
        widget.get("panel_not_active").setVisible(!isLit);
        showLevel("list_now_attr", "now_att_buff", isLit ? now : Value());
        showLevel("list_next_attr", "next_att_buff", next);
        widget.get("img_ymj").setVisible(!next);
        widget.get("img_ymj_0").setVisible(!next);
        widget.get("btn_upgrade").setVisible(bool(next));
        // The price of the next level stands in the present row. At the top level an empty row
        // goes in, which hides both cost lines.
        updateCostUI(next ? now : Value());
    }

    void showLevel(const char* listName, const char* buffName, const Value& row) const {
        // magicIds and magicPars run in parallel: the cell's index finds the value that belongs to
        // its attribute.
        Com_listView list(widget.get(listName), row["magicIds"], {.fadeIn = false}, [row](Node cell, const Value& attribute, int index) {
            cell.get<UIRichText>("txt").setString(MyUtil::getMagicAttrTxt(attribute, row["magicPars"][index]));
        });
        list.setVisible(bool(row));
        widget.get<UIRichText>(buffName).setString(buffText(row)).setVisible(bool(row["buffId"]));
    }

    void updateCostUI(const Value& row) const {
        for (int line : {1, 2}) {
            Value id = row["itemId"][line];
            CostLine(widget.get("txt_cost" + std::to_string(line))).show({.id = id, .need = row["itemCount"][line]}).setVisible(bool(id));
        }
        // Comes last, when it is settled which of the two lines are visible.
        Layout::arrange(widget.get("lay_cost"));
    }

    // Whether the materials are enough, the server decides.
    void sendUpgrade() {
        // The core is taken from the request that was sent and not from type_, since the player
        // may have selected another one before the answer arrives.
        auto storeAnswer = [](const Value& answer, const Value& sent) {
            net().setXingHeInfo(sent["intValue"], answer);
            net().dispatchEvent(EVENT_XINGHE_UPGRADE);
        };
        ask(C_3373_IntIdMsg, {{"intValue", type_}}, {.store = storeAnswer, .draw = [this] { select(type_); }});
    }

    int type_ = 1;
};
PANEL(Panel_xinghe);
