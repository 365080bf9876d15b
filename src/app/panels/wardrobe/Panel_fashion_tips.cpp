// The tip of a fashion, a shield's look or a title: {itemId = its id, bType, validTime = seconds of trial, actions}.
#include "app/AppUtil.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/own_look.h"
#include "app/panels/wardrobe/fashions.h"
#include "app/ui/widgets/block_tip.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Wardrobe;
using namespace GameConfigManager;

namespace {

// Shared by the previews that can have a footprint behind the figure: a suit without colours, and
// a footprint fashion.
constexpr MyUtil::FigureOptions kRunning{.dir = Const::DIR_DOWN_RIGHT, .state = Const::STATE_RUN, .delay = kFrameDelay};

void showFigure(Node stage, const Look& look, const MyUtil::FigureOptions& options = {}) {
    MyUtil::showPlayerModal(stage, look.cloth, look.weapon, look.wing, options);
}

// Behind a figure that runs
void showTrail(Node stage, int footprint) {
    // 0 means there is no footprint, which suitFootprint() can return for a suit; the figure then
    // runs without a trail.
    if (!footprint) return;
    // The same art is drawn at two offsets, so that it reads as two steps, and the negative zOrder
    // keeps both below the figure.
    for (Vec2 offset : {Vec2{-20, -50}, Vec2{-55, -30}})
        MyUtil::showBinEffect(footprint, stage, {.offset = offset, .zOrder = -100, .forceCreate = true});
}

const char* litIf(bool lit) { return lit ? "#00FF00" : "#FFE4B2"; }

// "" for an attribute that is not known
std::string attributeText(const Value& key, const Value& values) {
    Value name = getMagicNameById(key);
    return name && values ? name.str() + ":" + MyUtil::getMagicValueTxt(key, values) : "";
}

}  // namespace

class Panel_fashion_tips : public BlockTip {
public:
    Node init(const Value& args) override {
        constexpr int kFashionTip = 1, kShieldTip = 3;
        // FashionList opens the tip without bType and so gets the fashion form.
        const int form = args["bType"] ? args["bType"].i() : kFashionTip;
        // Forms 1 and 3 look the id up among the fashions; any other number is taken for a title.
        // The kind also decides which field holds the name, showName or name.
        const LookKind& kind = form == kFashionTip || form == kShieldTip ? kFashions : kTitles;
        row_ = kind.rowOf(args["itemId"]);
        // An id without a row ends here, before begin(), so no tip is started that would have
        // nothing to tell.
        if (!row_) return {};
        begin(row_[kind.nameField]);
        if (form == kFashionTip) tellFashion(args["validTime"]);
        else if (form == kShieldTip) tellShield();
        else tellTitle();
        return finish(args["actions"]);
    }

private:
    void tellFashion(const Value& trial) {
        // The suit is tested before the type, because a suit covers the whole figure and needs its
        // own preview whatever its type says.
        if (isSuit(row_)) previewSuit();
        else if (row_["type"] == kCloth) previewBothSexes();
        else previewOnPlayer();
        addBlock(LangConst("txt_fashion_desc"), row_["desc"].str());
        addAttributes();
        addRefinement();
        addSuit();
        // This one fashion gets an extra block with the skills that forging can give it.
        if (row_["id"] == "ws002") addForgingSkills();
        addTime("txt_fashion_time", timeText(trial));
    }

    void tellShield() {
        showArt(stages(1)[0], shieldArt(row_), "emblem:blue shield -");
        addBlock(LangConst("txt_fashion_desc"), row_["desc"].str());
    }

    void tellTitle() {
        showTitle(stages(1)[0], row_);
        if (row_["desc"]) addBlock(LangConst("txt_title_desc"), row_["desc"].str());
        std::string lines;
        // Config lists count from 1, and magicName[i] belongs to magicPar[i]. Unknown attributes
        // come back as "" and are left out.
        for (size_t i = 1; i <= row_["magicName"].size(); ++i)
            if (std::string text = attributeText(row_["magicName"][i], row_["magicPar"][i]); !text.empty()) lines += green(text) + "<br/>";
        if (row_["magicName"]) addBlock(LangConst("txt_title_attr"), lines);
        if (row_["titleTime"]) addTime("txt_title_time", row_["titleTime"].str());
    }

    // Previews ---------------------------------------------------------------------------------------------------

    int art(int sex) const { return getFashionShowId(row_["id"], sex, net().mJob).i(); }
    int ownArt() const { return art(net().getPlayerValue(Const::net_gender).i()); }

    // Without colours the suit is shown once, running, in the art for the player's own sex and
    // job, with the footprint of the worn element behind it. With colours each entry of swModel
    // gets a stage of its own: four entries give four standing figures, and no trail.
    void previewSuit() {
        Value colours = row_["swModel"];
        if (colours.empty()) {
            Node stage = stages(1)[0];
            showFigure(stage, {.cloth = ownArt()}, kRunning);
            return showTrail(stage, suitFootprint(row_, wornElement()));
        }
        // Raised before each use, so the first stage takes colours[1], the first entry of a list
        // that counts from 1.
        int colour = 0;
        for (const Node& stage : stages(static_cast<int>(colours.size())))
            showFigure(stage, {.cloth = colours[++colour].i()}, {.delay = kFrameDelay});
    }

    // The first stage shows the art for sex 0 and the second that for sex 1. Only the cloth
    // changes; the rest of the look stays as the player has it now.
    void previewBothSexes() {
        Look look = currentLook();
        int sex = 0;
        for (const Node& stage : stages(2)) {
            look.cloth = art(sex++);
            showFigure(stage, look);
        }
    }

    // Puts the one fashion on the player's present look and leaves the other parts alone, so it is
    // seen together with what is worn. A type that is none of these three leaves the stage empty.
    void previewOnPlayer() {
        Node stage = stages(1)[0];
        Look look = currentLook();
        if (row_["type"] == kFootprint) {
            showFigure(stage, look, kRunning);
            // A footprint is no part of the look, so its art goes to the trail and not into a
            // field of Look.
            showTrail(stage, ownArt());
        } else if (row_["type"] == kWeapon) {
            look.weapon = ownArt();
            showFigure(stage, look, {.dir = Const::DIR_DOWN_RIGHT});
        } else if (row_["type"] == kWing) {
            look.wing = ownArt();
            showFigure(stage, look);
        }
    }

    // Blocks -----------------------------------------------------------------------------------------------------

    // "" for an attribute that is not known
    static std::string line(const Attribute& attribute) {
        Value name = getMagicNameById(attribute.key);
        return name ? name.str() + ":" + green(MyUtil::getMagicValueTxt(attribute.key, attribute.values)) + "<br/>" : "";
    }

    void addAttributes() {
        constexpr int kMostTold = 3;
        std::string lines;
        for (const Attribute& attribute : attributesOf(row_, kMostTold)) {
            // A value that names a buff is told by the buff's own description in place of name and
            // number. The buff is tested first, so only a fighting_zl without one is left out.
            if (Value buff = attribute.buffWord()) lines += buff["desc2"].str() + "<br/>";
            else if (attribute.key != "fighting_zl") lines += line(attribute);
        }
        if (!lines.empty()) addBlock(LangConst("txt_fashion_attr"), lines);
    }

    // Tells what the refinement reached so far gives. The level comes from the player's entry, so
    // a fashion that is not owned or not yet refined has level 0 and gets no block.
    void addRefinement() {
        const int level = kFashions.levelOf(row_["id"]);
        Value refined = kFashions.levelRow(row_["id"], level);
        if (level == 0 || !refined) return;
        std::string lines;
        // Unlike the basic attributes, which stop at three, all those of the level are listed.
        for (const Attribute& attribute : attributesOfLevel(refined)) {
            Value buff = attribute.buffWord();
            lines += buff ? formatText("<font color='#00FF00'>%s</font><br/>", {buff["desc2"]}) : line(attribute);
        }
        addBlock(LangConst("txt_fashion_jl_attr"), lines, 0);
    }

    void addSuit() {
        Value suit = row_["suitId"] ? getFashionSuitById(row_["suitId"]) : Value();
        if (!suit) return;
        std::string text;
        int listed = 0;
        int owned = 0;
        for (const Value& id : suit["suitIds"].items()) {
            const bool held = bool(kFashions.owned(id));
            // The bool counts as 0 or 1, so owned ends as the number of pieces held; the bonuses
            // below depend on it.
            owned += held;
            text += formatText("<font face='simhei.ttf' color = '%s'>%s   </font>", {litIf(held), getFashionById(id)["showName"]});
            // Two pieces to a line: the break follows the second, the fourth and so on.
            if (++listed % 2 == 0) text += "<br/>";
        }
        int bonus = 0;
        for (Key heading : {Key("txt_fashion_suit_1"), Key("txt_fashion_suit_2"), Key("txt_fashion_suit_3")}) {
            // Raised before the check for a missing key, so that heading, attname and attvalue
            // keep the same number even when a bonus in between is absent.
            const std::string number = std::to_string(++bonus);
            Value key = suit["attname" + number];
            if (!key) continue;
            text += LangConst(heading, suit["name"]) + "<br/>";
            const std::string gain = attributeText(key, suit["attvalue" + number]);
            // Bonus n needs n + 1 pieces. With three pieces held, bonuses 1 and 2 are green, since
            // 3 > 1 and 3 > 2, and the third stays pale.
            text += formatText("<font face='simhei.ttf' color = '%s'>%s</font><br/>", {litIf(owned > bonus), gain});
        }
        addBlock(LangConst("txt_fashion_suit"), text);
    }

    // Of the weapon that forging the divine sword grants
    void addForgingSkills() {
        constexpr int kPerLevel = 10000;
        const bool owned = bool(kFashions.owned(row_["id"]));
        std::string text = owned ? "" : "每次铸剑，随机获得以下任意一个技能：<br/>";
        for (const char* buff : {"SB_buff1", "SB_buff2", "SB_buff4", "SB_buff5"}) {
            std::string skill = getBuffWords(buff)["desc2"].str();
            // The description carries {0} where the amount belongs, which grows with the player's
            // level: at level 50 it becomes 500000.
            util::replaceAll(skill, "{0}", std::to_string(net().mLevel * kPerLevel));
            text += formatText("<font face='simhei.ttf' color='%s'>%s</font><br/>", {"#ae00ff", skill});
        }
        // The hint on how to obtain the weapon, like the opening line above, is told only to those
        // who do not own it.
        if (!owned) text += "激活所有技能即可拥有绝世神兵<br/>";
        addBlock(LangConst("txt_title_skill"), text + "<font color='#00FF00'>前往buff状态列表可查看已激活的神兵技能</font>");
    }

    std::string timeText(const Value& trial) const {
        // -1 is what openTip() in the fashion list passes for a fashion owned for good, and an
        // unowned one comes without a time. Both fall through to the row's own timedesc, or to
        // "permanent" if it has none; so do all fashions that are not suits.
        if (isSuit(row_) && trial && trial.num() != -1) return AppUtil::formatTimer(trial.num(), AppUtil::kDaysOrHours) + "试用";
        return row_["timedesc"] ? row_["timedesc"].str() : "永久";
    }

    void addTime(Key title, const std::string& time) { addBlock(LangConst(title), "时限：" + green(time)); }

    // Set by init() before any block is built; all the methods that tell or preview read it.
    Value row_;
};
PANEL(Panel_fashion_tips, .layerLv = 4, .shade = 1, .sample = [] { return Value{{"itemId", "fs002"}}; });
