/*
 * Draws a subduing page from two table rows, the one of the present level and the one after it. A
 * derived class supplies the level, the rows and the wording of attributes; handleLevelChange
 * fetches the rows, shows or hides the parts that depend on activation and on a next level, and
 * then passes the rows to the drawing methods, ending with the derived class's own parts. The
 * stage and the artefact last drawn are remembered between calls, to notice a rise and to spare
 * the effect a reload.
 */
#include "app/panels/subduing/subduing_page.h"

#include "app/manager/EffectManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"

Node SubduingPage::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    MyUtil::bindHelp(widget.get("btn_wenhao"), help_);
    widget.get("Bbtn_shengjie").onClick([this] { handleLevelUPClicked(); });
    return widget;
}

void SubduingPage::handleLevelChange(bool celebrates) {
    const Value row = rowAt(level());
    const Value next = rowAt(level() + 1);
    widget.get("lay_stage").setVisible(isOpen());
    widget.get("lay_now").setVisible(isOpen());
    widget.get("img_not_active").setVisible(!isOpen());
    widget.get("lay_next").setVisible(bool(next));
    widget.get("img_level_full").setVisible(!next);
    widget.get("lay_step").setVisible(next && isOpen());

    showArtefact(row);
    showLevel("now", "fomo_level_attr", row);
    showLevel("next", "fomo_level_attr_next", next);
    showCost(row);
    showOwnParts(row);

    // The old stage is swapped out at every drawing, celebrated or not, so the next comparison is
    // with what was last seen. Going from 2 to 3 plays the effect; a new star within stage 2
    // doesn't.
    const int before = std::exchange(stage_, row["jieji"].i());
    if (celebrates && stage_ == before + 1) EffectManager::showEffect("shengJie");
}

void SubduingPage::showArtefact(const Value& row) {
    constexpr float kLargest = 220;
    showTierArt(widget.get("img_dengjie"), row["jieji"].i());
    lightStars(widget.get("lay_star"), row["star"].i());

    const std::string artefact = isOpen() ? row["resId"].str() + standIn() : "";
    // The same artefact is left running, so a rise that changes only stars or numbers doesn't
    // restart its effect.
    if (std::exchange(artefact_, artefact) == artefact) return;
    if (isOpen()) showModel(widget.get("node_effect"), row["resId"], standIn(), {}, kLargest);
    else widget.get("node_effect").removeChildren();
}

void SubduingPage::showLevel(const char* column, const char* ratioLine, const Value& row) const {
    std::vector<AttributeLine> lines;
    // Lists count from 1, and the id and the amount of an attribute stand at the same position.
    for (size_t at = 1; at <= row["magicId1"].size(); ++at) lines.push_back(lineOf(row["magicId1"][at], row["magicPar1"][at]));
    showAttributeColumn(widget, column, lines);
    widget.get<UIRichText>(ratioLine).setString(LangConst("fumo_text_for", numberText(row["skillId"].num() * 100)));
}

void SubduingPage::showCost(const Value& row) const {
    // The prices are copied into the function, so it can word the cost again after the row is
    // gone.
    followWords(widget.get("txt_cost"), [money = row["needmoney"], xianli = row["needxianli"]] {
        const char* moneyColor = metColor(hasMoney(money));
        if (xianli.num() <= 0) return LangConst("fumo_cost", moneyColor, money.num());
        return LangConst("fumo_costxianli", moneyColor, money, metColor(hasXianli(xianli)), xianli);
    });
}
