// The chakra wheel: draws raise twelve attributes by chance, and each three of them raise a skill.
#include <map>

#include "app/manager/config/awakening.h"
#include "app/manager/config/shop.h"
#include "app/manager/config/skills.h"
#include "app/myutil/costs.h"
#include "app/panels/chakra/chakra.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/actions.h"

using namespace GameConfigManager;

namespace {

constexpr int kAttributes = 12, kSkills = 4, kTopSkill = 4, kTopSum = 12000;
constexpr int kDraws[]{1, 10, 50};

int levelOf(int entry) { return net().tbLunPanList[entry].i(); }
// Skill levels follow the attributes in the same list: skill 1 is entry 13 and skill 4 is entry
// 16.
int skillLevelOf(int skill) { return levelOf(kAttributes + skill); }
// Three types in a row share a skill: types 1 to 3 give 1, and type 7 gives 6 / 3 + 1 = 3.
int skillOf(int type) { return (type - 1) / (kAttributes / kSkills) + 1; }
// Goes by the skills alone: a single one below kTopSkill keeps the wheel open for draws, whatever
// the attributes have reached.
bool chkIsMax() {
    return !anyOf(1, kSkills, [](int skill) { return skillLevelOf(skill) < kTopSkill; });
}

// Answers the skill's row.
Value showSkill(Node place, int skill) {
    int level = skillLevelOf(skill);
    Value prefix = getGameLunPanSkillCfgByTypeLv(skill, level)["skill"];
    // The id is put together from the prefix and the level, so prefix 12 at level 3 becomes 12003.
    // Level 0 is drawn grey.
    MyUtil::setSkillModeInfo(place, {.skillId = prefix.i64() * 1000 + level, .hideBox = true}).setLevel(level).setGary(level == 0);
    return getSkill(prefix, level);
}

}  // namespace

// All levels on show are read from net().tbLunPanList, so a redraw needs no arguments. A draw runs
// from sendMsg through store, which notes the gains and saves the new levels, to lightAfter, which
// lights the hit attributes in turn, and ends in checkEnd, which redraws and lets the player ask
// again.
class Panel_lunpan : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_lunpan.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/img_lunpan_bg.jpg", true);
        MyUtil::bindHelp(widget.get("btn_desc"), "mailun");
        constexpr int kDiamonds = 2;
        const Value price = getGoodsCfgByItemIdMoneyType("I7701000", kDiamonds)["currPrice"];
        widget.get("check_auto_buy").get<Text>("txt").set(formatText("不足时%d钻石一份", {price}));
        MyUtil::bindText2CheckBox(widget.get<CheckBox>("check_auto_buy"));
        for (int count : kDraws) numbered("btn_choujiang", count).onClick([this, count] { sendMsg(count); });
        for (int type = 1; type <= kAttributes; ++type) {
            Node item = numbered("item_", type);
            item.onClick([type] { LayerManager::open("Panel_lunpan_attr_tips", {{"lv", levelOf(type)}, {"type", type}}); });
            // The effect node becomes a sibling of the item, so the item's position can be given
            // to it unchanged, and it can leave the item when it flies.
            item.parent().add(Node::create("eff_" + std::to_string(type)), 1);
        }
        // Has to follow the loop, since it looks up the effect nodes made there.
        resetUi();
        updateSetAll();
        return widget;
    }

private:
    Node numbered(const char* name, int number) const { return widget.get(name + std::to_string(number)); }

    void updateSetAll() const {
        updateLeft();
        updateCostUI();
        updateRightAttr();
        updateRightSkillSet();
    }

    void updateLeft() const {
        int sum = 0;
        for (int type = 1; type <= kAttributes; ++type) {
            int level = levelOf(type);
            Value row = getGameLunPanCfgByTypeLv(type, level);
            Node item = numbered("item_", type);
            item.get<Text>("lab_lv").set(formatText("%d/%s", {level, util::splitList(row["lv"], ",")[2]}));
            // Only attributes hit by the last draw have an entry; the rest, and all of them before
            // the first draw, show no gain.
            item.get<Text>("lottery_times").set(tbRwdSub.contains(type) ? formatText("+%d", {tbRwdSub.at(type)}) : "");
            MyUtil::loadTextureToVirutalSize(item.get("icon"), row["imageName"], true).setGray(level == 0);
            showArtOver(item.get("icon_bg").setGray(level == 0), row["imageColor"].str());
            sum += level;
        }
        for (int skill = 1; skill <= kSkills; ++skill) showSkill(numbered("skill_", skill), skill);
        widget.get<Text>("txt_lv").set(formatText("%d/%d", {sum, kTopSum}));
    }

    void updateCostUI() const {
        for (int count : kDraws)
            CostLine(numbered("txt_consume", count)).show(CostLine::of(getGameLunPanConst("choujiang" + std::to_string(count))));
    }

    void updateRightAttr() const {
        // Attributes at level 0 are left out. The list and the picture img_wjh exclude each other:
        // the picture shows just when nothing has been reached.
        List reached;
        for (int type = 1; type <= kAttributes; ++type)
            if (levelOf(type) > 0) reached.push(type);
        widget.get("img_wjh").setVisible(reached.empty());
        Com_listView(widget.get("list_now_attr").setVisible(!reached.empty()), reached, {.fadeIn = false}, [](Node cell, const Value& type) {
            int level = levelOf(type.i());
            Value row = getGameLunPanCfgByTypeLv(type, level);
            std::string attribute = MyUtil::getMagicAttrTxt(row["magicIds"][1], chakraValue(row, level));
            cell.get<UIRichText>("txt").setString(formatText("<font color='#ffde78'>Lv.%d </font>%s", {level, attribute}));
        });
    }

    void updateRightSkillSet() const {
        constexpr Color kGold{255, 222, 120};
        for (int skill = 1; skill <= kSkills; ++skill) {
            Node block = numbered("right_skill_", skill);
            Value row = showSkill(block.get("node_icon"), skill);
            Color color = row["lv"].i() > 0 ? kGold : Const::COLOR_WHITE;
            block.get<Text>("skill_lv").set(formatText("Lv%d:", {row["lv"].i()})).setColor(color);
            block.get<Text>("skill_name").set(row["name"]).setColor(color);
        }
    }

    // A draw -----------------------------------------------------------------------------------------------------

    void sendMsg(int count) {
        // A click while a draw is still running is dropped, so tbRwdSub can't be replaced while
        // lightAfter walks through it.
        if (isAsking()) return;
        if (chkIsMax()) return net().showErrTxt("已满级，无法启动转盘");
        auto store = [this](const Value& answer) {
            tbRwdSub.clear();
            // The gain must be worked out before setLunPanList below, because levelOf still reads
            // the old level here: from 5 to 8 gives 3. Entries above 12 are skills and get no gain
            // of their own.
            for (const Value& pair : answer["list"].items())
                if (int entry = pair["intValue"].i(); entry >= 1 && entry <= kAttributes)
                    tbRwdSub[entry] = pair["intValue2"].i() - levelOf(entry);
            net().setLunPanList(answer["list"]);
        };
        auto runAction = [this] {
            resetUi();
            // 0 lies below every type, so the walk starts at the lowest attribute that was hit.
            lightAfter(0);
        };
        int autoBuy = widget.get<CheckBox>("check_auto_buy").selected() ? 1 : 0;
        ask(C_3391_Int2IdMsg, {{"intValue", count}, {"intValue2", autoBuy}}, {.store = store, .draw = runAction, .holds = true});
    }

    // Brings the wheel back to rest before a draw. A flier stays beside its skill after a flight,
    // or may still be under way, so its actions are stopped, its effect is removed and it returns
    // to its item.
    void resetUi() const {
        for (int type = 1; type <= kAttributes; ++type) {
            Node item = numbered("item_", type);
            item.get("img_selected").setVisible(false);
            item.get<Text>("lottery_times").set("");
            Node flier = numbered("eff_", type).setPosition(item.position());
            flier.stopAllActions();
            MyUtil::removeBinEffectFrom(flier);
        }
    }

    // The attributes that were hit light up one by one.
    void lightAfter(int type) {
        constexpr double kTick = 0.01;
        widget.after(kTick, [this, type] {
            // Finds the next higher type in the map, lights it and goes on from there. With hits
            // on 2, 5 and 9 they light up after one, two and three ticks, and the fourth finds
            // nothing more and calls checkEnd.
            auto next = tbRwdSub.upper_bound(type);
            if (next == tbRwdSub.end()) return checkEnd();
            numbered("item_", next->first).get("img_selected").setVisible(true);
            lightAfter(next->first);
        });
    }

    void checkEnd() {
        // The new levels have been stored since the answer came, but are drawn only now, after the
        // last light. The gains appear with them, as resetUi had emptied their labels.
        updateSetAll();
        endAsking();
        for (const auto& [type, gain] : tbRwdSub) playFlyEff(type);
    }

    void playFlyEff(int type) const {
        constexpr int kSpark = 470586;
        constexpr double kFlight = 0.1, kGlow = 1;
        constexpr Vec2 kBeside{10, 0};
        Node flier = numbered("eff_", type);
        MyUtil::showBinEffect(kSpark, flier);
        // The spark flies to just right of the skill that the attribute belongs to, type 7 to
        // skill_3, glows there and is then removed. The target is the skill's own position, so
        // fliers and skills have to share one coordinate space.
        flier.run(act::sequence({act::moveTo(kFlight, numbered("skill_", skillOf(type)).position() + kBeside), act::delay(kGlow),
                                 act::callWith(MyUtil::removeBinEffectFrom)}));
    }

    std::map<int, int> tbRwdSub;                   // the levels that the last draw added, by attribute
};
PANEL(Panel_lunpan);
