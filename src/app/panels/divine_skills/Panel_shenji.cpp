// The lines of divine skills: the chosen one's level, skill and attributes, and its next step. Level 0 shows the finished line.
#include "app/manager/config/levels.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/treasures.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// {cur, next} for each attribute, as markup; the attack's two ends are a cell each. Without "next" there are no next values.
Value attributeCells(const Value& row, const Value& next) {
    List cells;
    // Drops "then" when there is no next row, and the empty "next" tells the cell to show its own
    // text instead.
    auto add = [&](const std::string& name, const Value& now, const Value& then) {
        cells.push({{"cur", "<font color='#BE8F55'>" + name + ":</font><font color='#E6D4BD'>" + now.str() + "</font>"},
                    {"next", next ? then : Value()}});
    };
    // Ids and values count from 1, so the size itself is the last index.
    for (size_t i = 1; i <= row["magicIds"].size(); ++i) {
        const Value key = row["magicIds"][i];
        const Value now = row["magicPars"][i];
        const Value then = next["magicPars"][i];
        // This key holds both ends in one text: "10,20" becomes a cell with 10 and a cell with 20.
        // The list can thus be longer than magicIds.
        if (key == "mixAttack_zl_a") {
            add("最小攻击", util::splitList(now, ",")[1], util::splitList(then, ",")[1]);
            add("最大攻击", util::splitList(now, ",")[2], util::splitList(then, ",")[2]);
        } else {
            add(getMagicNameById(key).str(), MyUtil::getMagicValueTxt(key, now), MyUtil::getMagicValueTxt(key, then));
        }
    }

    const Value skill = getSkillById(row["skillId"]);
    const std::string name = "<font color='#e721ff'>" + skill["name"].str();
    // The skill comes last, after all attributes, and its next level is read from the skill of the
    // next row.
    cells.push({{"cur", name + ":Lv.</font><font color='#e721ff'>" + skill["lv"].str() + "</font>"},
                {"next", next ? Value(name + ":</font><font color='#00ff00'>Lv." + getSkillById(next["skillId"])["lv"].str() + "</font>")
                              : Value()}});
    return cells;
}

}  // namespace

// Everything shown depends on line_ and its level in net(). updateSetAll() fills the list and
// selects line_ again, which leads through the select listener to updateSelect(), where the
// details are drawn. An upgrade takes the same path once the server reports it.
class Panel_shenji : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenji.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/shenji_bg.jpg", true);
        MyUtil::bindHelp(widget.get("btn_help"), "shenji_main");
        widget.get("btn_shengji").onClick([this] { CallBackShengJi(); });
        lines_ = Com_listView(widget.get("list"), 0, [](Node cell, const Value&, int line) {
            MyUtil::loadTextureToVirutalSize(cell.get("img_icon"), getGameShenJiCfg()[line][1]["imageIcon"], true);
            // Grey marks a line with no entry in net()'s list.
            cell.setGray(!net().tbShenJiList.has(line));
            RedNodeManager::showRed(cell, net().checkShenJiUpgrade(line));
        });
        lines_.addSelectListener([this](Node, const Value&, int line) {
            line_ = line;
            updateSelect();
        });
        attributes_ = Com_listView(widget.get("list_attr"), List{}, {.fadeIn = false}, [this](Node cell, const Value& texts) {
            cell.get<UIRichText>("curTxt").setString(texts["cur"]);
            // No next value has two meanings. Above level 0 the line is at its top and says so; at
            // level 0 the finished line is on show, so text and arrow are left out.
            const char* withoutNext = level() > 0 ? "已满级" : "";
            cell.get<UIRichText>("nextTxt").setString(texts["next"] ? texts["next"].str() : withoutNext);
            cell.get("Image_arr").setVisible(level() > 0);
        });
        on(S_3431_Int2IdMsg, ifGranted([this] { updateSetAll(); }));      // net() has stored the level
        return widget;
    }

    void onOpen(const Value&) override { updateSetAll(); }

private:
    // A line without an entry counts as level 0.
    int level() const { return net().tbShenJiList[line_].i(); }

    // Selecting line_ again keeps the player's line through a refresh.
    void updateSetAll() const { lines_.setData(getGameShenJiCfg().size()).setSelected(line_); }

    void updateSelect() const {
        const Value row = getGameShenJiCfgByTypeLv(line_, level());
        // At level 0 this is the row of level 1.
        const Value next = getGameShenJiCfgByTypeLv(line_, level() + 1);
        showModel(widget.get("node_eff"), row["effectId"], row["imageIcon"].str());
        showWordedArt(widget.get("Image_name"), row["nameImage"].str(), getSkillById(row["skillId"])["name"].str());
        widget.get("img_weijihuo").setVisible(level() == 0);
        widget.get("txt_lv_0").setVisible(level() != 0);
        widget.get<Text>("txt_lv").set(level()).setVisible(level() != 0);
        updateSkill(row["skillId"]);
        // The price stands in the present row, but is shown just when there is a step to pay for.
        updateConsume(next ? row["itemId"] : Value());
        // At level 0 the next row is withheld here, as its values would stand beside those of the
        // finished line. The price above and the button below still get it, so the first step can
        // be taken.
        attributes_.setData(attributeCells(row, level() > 0 ? next : Value()));
        updateBtnState(next);
    }

    void updateSkill(const Value& fullId) const {
        const Value skill = getSkillById(fullId);
        const Node box = widget.get("node_skill");
        MyUtil::setSkillModeInfo(box.get("node_icon"), {.skillId = fullId}).regisTouchTips();
        // At level 0 the skill shown is that of the finished line, so a red note says that it
        // comes with the full level.
        const char* preview = level() == 0 ? "<font color = '#FF0000'>(满级获得)</font>" : "";
        box.get<UIRichText>("txt_skill_name").setString(skill["name"].str() + "Lv." + skill["lv"].str() + preview);
        box.get<UIRichText>("txt_skill_desc").setString(skill["desc"]);
    }

    void updateConsume(const Value& cost) const { CostLine(widget.get("txt_active_cost").setVisible(bool(cost))).show(CostLine::of(cost)); }

    void updateBtnState(const Value& next) const {
        // The title depends on the row that the step leads to, not on the present one. Without
        // such a row the button is disabled and names the full level.
        const char* deed = next["isTuPo"] == 1 ? "突破" : "升级";
        const Button button = widget.get<Button>("btn_shengji").setTitle(next ? deed : "已满级");
        MyUtil::setButtonEnable(button, bool(next));
    }

    // Sends just the line; the page changes when S_3431_Int2IdMsg arrives.
    void CallBackShengJi() { ask(C_3431_IntIdMsg, {{"intValue", line_}}); }

    // Counts from 1, like the list's positions and the config's lines.
    int line_ = 1;
    Com_listView lines_, attributes_;
};
PANEL(Panel_shenji);
