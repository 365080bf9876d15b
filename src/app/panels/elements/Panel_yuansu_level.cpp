// Raising one of the four elements with cultivation points, and buying those with the character's levels: {tab = the element}.
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/guide/growth.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/net/once.h"
#include "app/panels/elements/elements.h"
#include "app/ui/answers.h"
#include "app/ui/art/element_emblem.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;
using namespace GameConfigManager;

namespace {

// The bands are "650,10000;700,20000": the highest character level of each, and its points.
Value pointsOfOneExchange() {
    // The first band whose limit is not below the character's level wins, so the bands must stand
    // in ascending order. With the two above, level 650 gives 10000 points, 651 gives 20000, and
    // 701 is past the last band and gives 0.
    for (const std::string& band : util::split(getYuanSuConstByKey("single_exp").str(), ";")) {
        const Value pair = util::splitList(band, ",");
        if (pair[1].num() >= net().mLevel) return pair[2];
    }
    return 0;
}

// An empty row stands for a level that is not configured: the picture for a full element then
// replaces the list. The same function serves the current level and the next.
void showAttributes(Node panel, const Value& row) {
    panel.get("img_full").setVisible(!row);
    const Node list = panel.get("list_attr").setVisible(bool(row));
    Com_listView(list, row ? row["magicID"] : List{}, {.fadeIn = false}, [row](Node cell, const Value& attribute, int index) {
        cell.get<Text>("txt_name").set(getMagicCfg(attribute)["name"]);
        cell.get<Text>("txt_value").set(MyUtil::getMagicValueTxt(attribute, row["magicPar"][index], MyUtil::Percent::OneDecimal));
    });
}

// Takes the row of the current level, since that row holds the price of leaving it. The points
// come first, then one line for each required element level.
List conditionsOf(const Value& row) {
    List lines;
    lines.push(formatText("升级消耗元素修为：<font color='%s'>%d/%d</font>",
                          {metColor(reaches(attr_yuansu_exp, row["needexp"])), playerValue(attr_yuansu_exp), row["needexp"].num()}));
    for (int position = 1; const Value& kind : row["cumId"].items()) {
        // position has to advance before the kind is tested, because cumId and needpars run
        // parallel and skipped kinds take up a place too. If consumYsLv is second in cumId, its
        // parameters are needpars[2]; {2, 30} there asks for element 2 at level 30.
        const Value needed = row["needpars"][position++];
        if (kind != consumYsLv) continue;
        const int level = net().getYuanSuLevelByIndex(needed[1].i());
        lines.push(formatText("%s元素等级需求：<font color='%s'>%d/%d</font>级",
                              {Elements::nameOf(needed[1].i()), metColor(level >= needed[2].num()), level, needed[2]}));
    }
    return lines;
}

}  // namespace

class Panel_yuansu_level : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuansu_level.csb");
        const Value multiple = getYuanSuConstByKey("numexchange");
        Elements::bindButtons(widget, [this](int element) { select(element); });
        widget.get("btn_up").onClick([this] { raise(); });
        widget.get("btn_duihuan").onClick([this, multiple] { offerSingleExchange(multiple); });
        widget.get<Button>("btn_duihuan_5").setTitle(formatText("%d倍兑换", {multiple})).onClick([this] { exchange(Multiple); });
        return widget;
    }

    void onOpen(const Value& args) override {
        // Each payment is told of its answer and also of the attribute that goes with it: the
        // element levels for step_, the exchanges left for exchange_.
        on(C_3101_IntIdMsg, [this] { step_.told(); });
        on(C_3100_IntIdMsg, [this] { exchange_.told(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_yuansu_lv}, [this] { step_.told(); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_duihuan_ys}, [this] { exchange_.told(); }));
        // The character's level selects the band of points, so the exchange has to be drawn again.
        on(EVENT_LEVEL_CHANGE, [this] { showExchange(); });
        // attr_yuansu_lv and attr_duihuan_ys each have two listeners, one for the payment above
        // and one for the display here. Dropping either leaves the other half out of date.
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_yuansu_exp, attr_yuansu_lv}, [this] { showElement(); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_duihuan_ys, attr_money, attr_gold, attr_bind_gold}, [this] { showExchange(); }));
        // select() draws what depends on the element. The exchange is the same for all of them, so
        // it is drawn separately and is not repeated when another element is chosen.
        select(Elements::wantedBy(args));
        showExchange();
    }

private:
    // The numbers are sent to the server as intValue, 1 for single and 2 for multiple, so the
    // order must stay.
    enum Exchange { Single = 1, Multiple };

    void select(int element) {
        cur_index = element;
        MyUtil::downAndLoadTexture(widget.get("img_type"), formatText("imgbg/bg_ys_level_%d.jpg", {element}), true);
        showWordedArt(widget.get("img_title_level"), formatText("img_ys_level_%s.png", {Elements::kWords[element - 1]}),
                      Elements::nameOf(element) + "元素等级");
        // The emblem stands in while the large background is not loaded. It therefore has to come
        // after the download call, whose result it asks for.
        widget.get<Image>("img_emblem").load(elementEmblem(element)).setVisible(!widget.get<Image>("img_type").loaded());
        Elements::showChosen(widget, element);
        showElement();
    }

    // Draws the chosen element from its level and the rows for that level and the one above. When
    // the higher row is missing the element is at its highest level, and the button for raising it
    // gives way to the sign for a full one.
    void showElement() const {
        const int level = net().getYuanSuLevelByIndex(cur_index);
        const Value row = getYuanSuCfgByTypeAndLevel(cur_index, level);
        const Value next = getYuanSuCfgByTypeAndLevel(cur_index, level + 1);
        widget.get<Text>("txt_level").set(numberText(level));
        showAttributes(widget.get("img_now"), row);
        showAttributes(widget.get("img_next"), next);
        widget.get("img_full_1").setVisible(!next);
        widget.get("btn_up").setVisible(bool(next));
        Com_listView(widget.get("list_conditions"), conditionsOf(row), {.fadeIn = false},
                     [](Node cell, const Value& line) { cell.get<UIRichText>("txt_condition").setString(line); });
        // All the buttons are marked again, not just the chosen one: the elements draw on the same
        // points, and the level of one can be a condition of another.
        for (int element = 1; element <= Elements::kCount; ++element)
            RedNodeManager::showRed(Elements::buttonOf(widget, element), GuideManager::canRaiseYuanSu(element));
    }

    void showExchange() const {
        // The colour tells whether the amount is enough, judged anew on each call from what the
        // player holds.
        auto show = [this](const char* node, const std::string& text, bool met) { widget.get<Text>(node).set(text).setColor(metTint(met)); };
        const Value money = getYuanSuConstByKey("money");
        const Value diamonds = getYuanSuConstByKey("mul_consum");
        widget.get<Text>("txt_level_now").set(numberText(net().mLevel));
        // One exchange is shown as costing one character level, such as 700 to 699.
        widget.get<Text>("txt_level_next").set(numberText(net().mLevel - 1));
        widget.get<Text>("txt_xiuwei").set(pointsOfOneExchange());
        show("txt_gold", money.str(), hasMoney(money));
        show("txt_cost", diamonds.str() + LangConst("common_diamond"), hasDiamonds(diamonds));
        show("txt_left", numberText(playerValue(attr_duihuan_ys)), playerValue(attr_duihuan_ys) > 0);
    }

    void offerSingleExchange(const Value& multiple) {
        constexpr char kQuestion[] =
            "<br/><br/><br/><br/><br/><font color='#00FF00'>%d倍兑换</font>收益更高，是否确定<font color='#FF0000'>单倍兑换</font>";
        // The prompt can outlast this panel, and exchange() uses the panel's members, hence
        // whileOpen(). The multiple exchange is requested without a question.
        PromptManager::showPrompt(formatText(kQuestion, {multiple}), whileOpen([this] { exchange(Single); }), {},
                                  {{"check", HUASHEN_USE_FREE}});
    }

    void raise() {
        step_.pay([this] { return ask(C_3101_IntIdMsg, {{"intValue", cur_index}}); });
    }
    void exchange(Exchange kind) {
        // kind is captured by reference, so this relies on pay() calling the lambda before it
        // returns.
        exchange_.pay([&] { return ask(C_3100_IntIdMsg, {{"intValue", static_cast<int>(kind)}}); });
    }

    // Counts from 1, as the configuration and the messages do; tables such as kWords are read at
    // one less.
    int cur_index = 1;
    SlowPayment step_, exchange_;
};
PANEL(Panel_yuansu_level);
