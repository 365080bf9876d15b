// Divine beasts: the window, and its page with the beasts, their attributes and skills.
#include "app/const/system_ids.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/levels.h"
#include "app/manager/guide/hints.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/players/model.h"
#include "app/ui/raising/skill_up_box.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

// A frame with a single tab: the button "btn_1" leads to the page Panel_shenshou. The red dot
// entry below names the same button, so the two must stay in step.
class Panel_shenshou_base : public TabHost {
public:
    Panel_shenshou_base()
        : TabHost("uilayout/UI_shenshou_base.csb", {{"btn_1", "Panel_shenshou", "shenshou013.png", SystemId::kDivineBeast}},
                  {.hidesClosed = true}) {}
};
PANEL(Panel_shenshou_base);

RED_DOTS({"shenshou", "Panel_shenshou_base", "btn_1"});

namespace {

Value recordOf(int type) { return net().tbShenShouList[type]; }    // nothing reads as not activated

Value skillRowsOf(int type) {
    static constexpr Rows kByType{gameShenShouSkill, "type"};
    return kByType(type);
}

// A number below 1 is taken as a share and shown as a percentage, while 1 and above is shown as it
// stands. Text holds a range: "10,20" becomes "10-20".
std::string valueText(const Value& value) {
    if (value.isNumber()) return value.num() < 1 ? MyUtil::percentText(value) : value.str();
    std::string range = value.str();
    util::replaceAll(range, ",", "-");
    return range;
}

// Without a row the mark shows in place of the lines.
void showAttributes(Node column, const char* mark, const Value& row) {
    std::string lines;
    // magicIds and magicPars run side by side, and the values are indexed from 1.
    for (int position = 1; const Value& key : row["magicIds"].items())
        lines += formatText("<font>%s：</font><font color = '%s'>%s</font><br/>",
                            {getMagicNameById(key), "#00FF00", valueText(row["magicPars"][position++])});
    column.get<UIRichText>("txt_attr").setString(lines).setVisible(bool(row));
    column.get(mark).setVisible(!row);
}

}  // namespace

// The list on the page picks a beast, and onSelected() draws all the rest from net()'s record of
// it and the config rows. Raising the skill, sending a beast out and the change event all end in
// handleShenShouChanged(), which redraws the list and the chosen beast together.
class Panel_shenshou : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kBeastGoods = 5;
        widget = LayerManager::LoadWidget("uilayout/UI_shenshou.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/shenshou_bg_003.jpg", true);
        MyUtil::bindHelp(widget.get("btn_help"), "shenshou_main");
        widget.get("btn_shangdian").onClick([] { LayerManager::open("Panel_shop", {{"tab", kBeastGoods}}); });
        widget.get("btn_upgrade").onClick([this] { LayerManager::open("Panel_shenshou_up", {{"b_type", type_}}); });
        widget.get("btn_chuzhan").onClick([this] { CallBackChuZhan(); });
        widget.get("btn_fight").onClick([] {
            LayerManager::open("Panel_jzboss_base", "1_14");
            // The host window is closed by its name, because this page is just a tab within it.
            LayerManager::close("Panel_shenshou_base");
        });
        skill_.bind(widget, [this] { raiseSkill(); }, "imgbg/shenshou_bg_004.jpg");
        on(EVENT_SHENSHOU_CHANGED, [this] { handleShenShouChanged(); });
        return widget;
    }

    void onOpen(const Value&) override {
        const int beasts = static_cast<int>(getGameShenShouCfgsByType().size());
        outType_ = net().getPlayerValue(Const::attr_shenshou_res).i();
        // One entry more than there are beasts. List positions count from 1 and serve as the
        // beast's type, so with 5 beasts entry 6 has no config row.
        list_ = Com_listView(widget.get("ListView_fabao"), beasts + 1, [this](Node cell, const Value&, int type) { drawEntry(cell, type); });
        // The extra entry can't be chosen: the mark goes back to type_ and the details stay. The
        // listener is added before the first selection, which has to reach onSelected() to fill
        // the page.
        list_.addSelectListener([this, beasts](Node, const Value&, int type) {
            if (type <= beasts) onSelected(type);
            else list_.markSelected(type_);
        });
        list_.setSelected(1);
    }

    Value subject() const override { return type_; }

private:
    // The entry after the last beast promises more.
    void drawEntry(Node cell, int type) const {
        const Value first = getGameShenShouCfgByTypeLv(type, 1);
        const Node icon = MyUtil::loadTextureToVirutalSize(cell.get("img_icon"), first ? first["imageIcon"] : Value("shenshou005.png"), true);
        const Node name = cell.get<Text>("txt_fabaoname").set(first ? first["name"] : Value("敬请期待"));
        // Beasts without a record have level 0 and are grey, and so is the extra entry.
        for (const Node& part : {icon, name}) MyUtil::setGray2(part, recordOf(type)["lv"].i() < 1);
        cell.get("img_chuzhan").setVisible(first && type == outType_);
        RedNodeManager::showRed(cell, first && net().checkShenShouSkillUpgrade(type));
    }

    void onSelected(int type) {
        type_ = type;
        const Value record = recordOf(type);
        const int level = record["lv"].i();
        const Value row = getGameShenShouCfgByTypeLv(type, level);
        // A beast that isn't activated has no row for its level, so level 1 lends its name and
        // model.
        const Value look = row ? row : getGameShenShouCfgByTypeLv(type, 1);
        showAttributes(widget.get("node_lb_now"), "sp_weijihuo", row);
        // Past the top level there is no row, and the mark for a full level appears instead of the
        // next values.
        showAttributes(widget.get("node_lb_next"), "img_level_full_1", getGameShenShouCfgByTypeLv(type, level + 1));
        showModel(widget.get("node_effcc"), look["bigResId"], look["imageIcon"].str());
        widget.get<Text>("txt_name").set(look["name"]);
        for (const char* node : {"btn_upgrade", "node_up"}) widget.get(node).setVisible(level > 0);
        widget.get<Text>("Text_lv").set(std::to_string(level));
        Com_progressBar(widget.get("load_add")).setAmount(record["exp"].num(), row["needExp"].num(), row["needExp"] ? "" : "已满级");

        // The button works for an activated beast that isn't out. One at level 0 keeps the
        // ordinary title but is disabled; the one that is out gets the other title and is disabled
        // too.
        const bool isOut = level > 0 && type == outType_;
        MyUtil::setButtonEnable(widget.get<Button>("btn_chuzhan").setTitle(isOut ? "已出战" : "出战"), level > 0 && !isOut);
        skill_.show({.rows = skillRowsOf(type), .level = record["skillLv"].i()});
    }

    // May be reached from an event or an answer, hence the test that the widget and list exist.
    // After the refresh the mark is set anew and the details are drawn for the same type_.
    void handleShenShouChanged() {
        if (!widget || !list_) return;
        list_.refresh().markSelected(type_);
        onSelected(type_);
    }

    void raiseSkill() {
        auto store = [this](const Value& answer, const Value& sent) {
            // Uses the type that was sent, not type_, as the player may have picked another beast
            // before the answer came. The level is stored first because the redraw below reads it
            // from the record.
            if (const Value record = recordOf(sent["intValue"].i())) record.set("skillLv", answer["intValue"]);
            GuideManager::checkStrongShenShou();
            RedNodeManager::checkShenShouMain();
            RedNodeManager::checkQH();
            handleShenShouChanged();
        };
        ask(C_3383_IntIdMsg, {{"intValue", type_}}, {.store = store, .draw = [this] { skill_.celebrate(); }});
    }

    // The player's value, and with it the beast on the map, comes in a message of its own.
    void CallBackChuZhan() {
        auto store = [this](const Value&, const Value& sent) {
            // Taken from the request, since the player's value may still be the old one at this
            // moment.
            outType_ = sent["intValue"].i();
            handleShenShouChanged();
        };
        ask(C_3384_IntIdMsg, {{"intValue", type_}}, {.store = store});
    }

    Com_listView list_;
    SkillUpBox skill_;
    int type_ = 1;
    // The beast that is out. 0 matches no entry, as types count from 1.
    int outType_ = 0;
};
PANEL(Panel_shenshou);
