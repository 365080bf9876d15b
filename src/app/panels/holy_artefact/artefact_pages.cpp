// Awakening and consecration: the two lines along which each of the four worn holy artefacts is activated and raised.
// {tab} is the artefact, from 1.
#include <algorithm>
#include <map>

#include "app/colours.h"
#include "app/const/ItemConst.h"
#include "app/manager/EffectManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/skills.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/art/element_emblem.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// Draws both lines with one page class, which learns from a Line what state, level, rows, events
// and texts to use. select sets the place, and refreshView draws the present and the next level,
// the skills and the cost from it. The two main buttons only send requests; the page changes when
// the line's events or a change of the purse come in. Places count from 0 in the code and the
// requests, but from 1 in the tab argument, node names and texts.
constexpr int kPlaces = 4, kSkillSlots = 5;

struct Artefact {
    // The picture takes one letter for its look, as in btn_yssq_f_p.png for the first artefact
    // when pressed.
    const char *item, *picture;
};
// The index is the place that goes out in requests and into the configuration, so the order must
// stay.
constexpr Artefact kArtefacts[kPlaces] = {
    {"SQ3000001", "btn_yssq_f_%s.png"},
    {"SQ3001001", "btn_yssq_h_%s.png"},
    {"SQ3002001", "btn_yssq_b_%s.png"},
    {"SQ3003001", "btn_yssq_l_%s.png"},
};

struct Line {
    int kind;                                      // in the messages
    // Pointers to members, called on net() at each draw, so the page keeps no copy of state or
    // level that could grow stale.
    int (ElementState::*state)(const Value& place) const;
    int (ElementState::*level)(const Value& place) const;
    Value (*rows)(int place);                      // by level
    Key activated, raised;
    const char *help, *attributesTitle, *stepTitle;
    int firstPlaceholder, levelsPerSkill;          // of the skills that are still to come
};

struct Skill {
    Value fullId;
    int level = 0;                                 // that unlocks it
    bool isPlaceholder = false;
};

bool isWorn(int place) { return bool(net().getItemInfo(ItemConst::shengqiEquipIndex, place)); }

void showAttributes(Node list, const Value& row) {
    List lines;
    for (int position = 1; const Value& key : row["magic0"].items()) {
        // The position moves on before the attribute is looked up. If the second of three keys has
        // no configuration, its line is left out and the third still gets the third value.
        const std::string value = MyUtil::getMagicValueTxt(key, row["magicPar0"][position++], MyUtil::Percent::OneDecimal);
        if (const Value attribute = getMagicCfg(key))
            lines.push(Record{{"title", attribute["name"].str() + ":"}, {"value", value}, {"color", attribute["sysColor"]}});
    }
    // The description gets a line of its own after the attributes, with neither title nor value.
    if (row["desc"]) lines.push(Record{{"desc", row["desc"]}});
    Com_listView(list, lines, {.fadeIn = false}, [](Node cell, const Value& line) {
        constexpr uint32_t kPlainTitle = 0xBE8F55;
        const uint32_t color = line["color"] ? static_cast<uint32_t>(line["color"].i()) : kPlainTitle;
        cell.get<Text>("txt_title").set(line["title"]).setColor(game::getColor(color));
        cell.get<Text>("txt_value").set(line["value"]);
        cell.get<UIRichText>("txt_desc").setString(line["desc"]);
    });
}

std::string itemCostText(const Value& costs) {
    std::string text;
    for (const Value& cost : costs.items()) {
        const int held = net().getItemCountById({}, cost[1]);
        const int need = cost[2].i();
        const char* color = metColor(held >= need);
        // The number in the link is what is still missing, but at least 1: with 10 needed, holding
        // 4 gives 6 and holding 12 gives 1.
        text += formatText("<a color='%s' face='simhei.ttf' href='event:tips_%s_%d'><u>%s</u></a>",
                           {color, cost[1], std::max(1, need - held), ItemConst::getItemName(cost[1])});
        text += formatText("<font color='%s'>(%d/%d)</font>", {color, held, need});
    }
    // Without costs the text stays empty, so the label does not stand alone.
    return text.empty() ? text : formatText("消耗:%s", {text});
}

// The two windows derived from it supply a Line and add no behaviour of their own.
class ArtefactPage : public Panel {
public:
    explicit ArtefactPage(const Line& line) : line_(line) {}

    Node init(const Value&) override {
        constexpr int kShine = 470017;
        widget = LayerManager::LoadWidget("uilayout/UI_shengqi_juexing.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_yssq_juexing.jpg", true);
        MyUtil::showBinEffect(kShine, widget.get("btn_active"));
        widget.get("lay_attr_title").get<Text>("txt_heading").set(line_.attributesTitle);
        widget.get("lay_up_title").get<Text>("txt_heading").set(line_.stepTitle);
        for (int place = 0; place < kPlaces; ++place) typeButton(place).onClick([this, place] { select(place); });
        for (int slot = 0; slot < kSkillSlots; ++slot) skillSlot(slot).onClick([this, slot] { showSkillTip(slot); });
        widget.get("btn_active").onClick([this] { request(C_3092_Int2IdMsg); });
        widget.get("btn_up").onClick([this] { request(C_3093_Int2IdMsg); });
        bindWaysOut();
        return widget;
    }

    void onOpen(const Value& args) override {
        constexpr int kFirstSkillEffect = 470265;
        on(line_.activated, [this] { refreshView(); });
        on(line_.raised, [this] {
            EffectManager::showEffect("xianbanUp");
            refreshView();
        });
        // The bag and the attribute below can change only what is affordable, so the cost and the
        // dots are redrawn and the rest is left alone.
        on(EVENT_BAG_CHANGE, [this] { refreshCost(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_FairyNum}, [this] { refreshCost(); }));
        // The effects have consecutive ids, 470265 for slot 0 to 470269 for slot 4. They are made
        // once here, and showSkills then merely shows or hides their nodes.
        for (int slot = 0; slot < kSkillSlots; ++slot)
            MyUtil::showBinEffect(kFirstSkillEffect + slot, skillSlot(slot).get("node_effect"), {.scale = 1.116f, .forceCreate = true});
        // The tab is brought into range before it becomes a place: 0 opens the first artefact and
        // 9 the fourth, which is place 3.
        select(std::clamp(args["tab"].i(), 1, kPlaces) - 1);
    }

private:
    Node typeButton(int place) const { return widget.get("btn_type_" + std::to_string(place + 1)); }
    Node skillSlot(int slot) const { return widget.get("skill_" + std::to_string(slot + 1)); }
    bool isActive() const { return (net().*line_.state)(place_) == 1; }
    int level() const { return (net().*line_.level)(place_); }
    // A level that the table lacks gives an empty value, by which the callers recognise the top
    // level.
    Value rowAt(int level) const { return line_.rows(place_)[Value(level)]; }
    // Nothing is redrawn on sending; the change shows when the activated or raised event arrives.
    void request(int id) { ask(id, {{"intValue", line_.kind}, {"intValue2", place_}}); }

    void bindWaysOut() {
        constexpr int kArtefactBosses = 4;
        MyUtil::bindHelp(widget.get("btn_desc"), line_.help);
        widget.get("txt_goto").onClick([this] { leaveFor("Panel_jzboss_base", {{"yuansu_tab", kArtefactBosses}}); });
        widget.get("btn_huanwu").onClick([this] { leaveFor("Panel_pet_base", {{"tab", "Panel_zuzhou_huanwu"}}); });
        widget.get("txt_hecheng").onClick([this] {
            constexpr int kFirstRecipe = 10;       // the compose page counts the four from -10 to -7
            LayerManager::open("Panel_bag", formatText("4_7,-%d", {kFirstRecipe - place_}));
        });
    }

    // The way to the bag does not pass through here, and so leaves this window open.
    void leaveFor(const std::string& window, const Value& args) const {
        LayerManager::open(window, args);
        close();
    }

    void select(int chosen) {
        place_ = chosen;
        // All four are redrawn, because the artefact chosen before has to lose its pressed look
        // and its mark.
        for (int place = 0; place < kPlaces; ++place) {
            const Node button = typeButton(place);
            const char* look = "e";                // the picture's letter: empty, pressed or normal
            // An artefact that is not worn keeps the empty look even when chosen; only img_sele
            // then marks it.
            if (isWorn(place)) look = place == chosen ? "p" : "n";
            showArtOver(button.get("img_face"), formatText(kArtefacts[place].picture, {look}));
            MyUtil::setGray(button.get<Image>("img_emblem").load(elementEmblem(place + 1)), !isWorn(place));
            button.get<Text>("txt_name").set(LangConst["tips_shengqi_active"][place + 1]);
            button.get("img_sele").setVisible(place == chosen);
        }
        MyUtil::setGray(widget.get<Image>("img_artefact").load(elementEmblem(chosen + 1)), !isWorn(chosen));
        widget.get<Text>("txt_artefact").set(LangConst["tips_shengqi_active"][chosen + 1]);
        refreshView();
    }

    // Handles an inactive artefact, one that can still rise and one at the top, where there is no
    // next row and img_full takes the place of the second list.
    void refreshView() const {
        const Value now = rowAt(level());
        const Value next = rowAt(level() + 1);
        widget.get("lay_up").setVisible(isActive());
        widget.get("lay_active").setVisible(!isActive());
        widget.get<UIRichText>("txt_active")
            .setString(formatText("穿戴：<a color='%s' face='simhei.ttf' href='event:tips_%s'><u>%s</u></a>激活",
                                  {metColor(isWorn(place_)), kArtefacts[place_].item, LangConst["tips_shengqi_active"][place_ + 1]}));
        widget.get<Text>("txt_lv_now").set(formatText("当前%d级", {level()}));
        // An inactive artefact shows no present values even if its level has a row. The image in
        // the next line has the opposite condition, so exactly one of the two is visible.
        showAttributes(widget.get("list_now").setVisible(now && isActive()), now);
        widget.get("img_not_active").setVisible(!now || !isActive());
        showAttributes(widget.get("list_next").setVisible(bool(next)), next);
        widget.get("img_full").setVisible(!next);
        showSkills();
        refreshCost();
    }

    // Gives the real skills first, then placeholders up to kSkillSlots. The callers index the
    // result by slot and rely on its having at least that many entries.
    std::vector<Skill> skills() const {
        constexpr int kIdStep = 1000;
        std::map<int, Value> byLevel;
        // The map sorts the skills by level, whatever order the fields come in. Of two rows with
        // the same level, the later one read stays.
        for (const auto& [level, row] : line_.rows(place_).fields())
            if (row["skillId"]) byLevel[row["lv"].i()] = row["skillId"];
        std::vector<Skill> found;
        for (const auto& [level, fullId] : byLevel) found.push_back({fullId, level});
        // For awakening at place 1 with three skills found, slot 3 gets the id 142203001 + 1000 *
        // (5 * 1 + 3) = 142211001 and the level 5 * 4 = 20.
        for (int slot = static_cast<int>(found.size()); slot < kSkillSlots; ++slot)
            found.push_back({line_.firstPlaceholder + kIdStep * (kSkillSlots * place_ + slot), line_.levelsPerSkill * (slot + 1), true});
        return found;
    }

    void showSkills() const {
        constexpr Color kLocked{170, 170, 170}, kReached{244, 192, 80};
        const std::vector<Skill> all = skills();
        for (int slot = 0; slot < kSkillSlots; ++slot) {
            const Skill& skill = all[static_cast<size_t>(slot)];
            // At level 7 a skill of level 5 is lit and one of level 10 stays grey.
            const bool reached = level() >= skill.level;
            const Node node = skillSlot(slot).setVisible(isActive());
            node.get<Text>("txt_title").set(formatText("%d级", {skill.level})).setColor(reached ? kReached : kLocked);
            MyUtil::setGray(node.get<Image>("icon").load(formatText("skill/%d.png", {getSkillById(skill.fullId)["id"]})), !reached);
            node.get("node_effect").setVisible(reached);
        }
    }

    // The list is built again in the same way as for drawing, so the slot means the skill that is
    // on show.
    void showSkillTip(int slot) const {
        const Skill skill = skills()[static_cast<size_t>(slot)];
        if (skill.isPlaceholder) return net().showErrTxt("暂未开放，敬请期待");
        if (Value row = getSkillById(skill.fullId))
            LayerManager::open("Panel_skill_tips", {{"isJpg", false}, {"skill_lv", row["lv"]}, {"skill_id", row["id"]}});
    }

    void refreshCost() const {
        // The price of a step stands in the row it starts from: going from 4 to 5 reads row 4,
        // provided that row 5 exists. At the top the step is empty, and so are both cost texts.
        const Value step = rowAt(level() + 1) ? rowAt(level()) : Value();
        const Value power = step["consume1"];
        widget.get<UIRichText>("txt_cost").setString(itemCostText(step["consume0"]));
        widget.get<UIRichText>("txt_cost_xianli")
            .setString(power ? formatText("仙力:<font color='%s'>%d</font>", {metColor(hasXianli(power)), power}) : "");
        // All four artefacts are tested, not just the chosen one, since they draw on the same bag.
        // The guide counts the lines from 1, the messages from 0.
        for (int place = 0; place < kPlaces; ++place)
            RedNodeManager::showRed(typeButton(place), GuideManager::canRaiseShengQi(line_.kind + 1, place), {-6, -6});
    }

    const Line line_;
    int place_ = 0;
};

}  // namespace

// Skills still to come are announced for levels 5, 10, 15, 20 and 25.
class Panel_shengqi_juexing : public ArtefactPage {
public:
    Panel_shengqi_juexing()
        : ArtefactPage({
              .kind = 0,
              .state = &ElementState::getActiveStateYSSQByPlace,
              .level = &ElementState::getLevelYSSQByPlace,
              .rows = [](int place) { return getGameYuanSuShengQiCfgByPlace(place); },
              .activated = EVENT_ACTIVE_SHENGQI,
              .raised = EVENT_LEVEL_SHENGQI,
              .help = "shengqi_qiling",
              .attributesTitle = "启灵属性",
              .stepTitle = "启灵升级",
              .firstPlaceholder = 142203001,
              .levelsPerSkill = 5,
          }) {}
};
PANEL(Panel_shengqi_juexing);

// Skills still to come are announced every 3 levels, from 3 to 15. Their ids follow on from
// awakening's, whose last one, at place 3 and slot 4, is 142203001 + 1000 * 19 = 142222001.
class Panel_shengqi_shenzhu : public ArtefactPage {
public:
    Panel_shengqi_shenzhu()
        : ArtefactPage({
              .kind = 1,
              .state = &ElementState::getActiveStateYSSQSZByPlace,
              .level = &ElementState::getLevelYSSQSZByPlace,
              .rows = [](int place) { return getGameYuanSuShengQiSZCfgByPlace(place); },
              .activated = EVENT_ACTIVE_SHENGQISZ,
              .raised = EVENT_LEVEL_SHENGQISZ,
              .help = "shengqi_shenzhu",
              .attributesTitle = "开光属性",
              .stepTitle = "开光升级",
              .firstPlaceholder = 142223001,
              .levelsPerSkill = 3,
          }) {}
};
PANEL(Panel_shengqi_shenzhu);
