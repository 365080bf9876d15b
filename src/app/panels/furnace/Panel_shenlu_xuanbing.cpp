// One piece of the divine furnace: its level and the next one, what the step costs, and where its experience is found.
#include "app/const/ItemConst.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;
using namespace GameConfigManager;

namespace {

// Shows one piece of the furnace and lets the player activate it or raise its level. The same
// class serves the three kinds: kind_ picks the table of levels, and piece_ the player values,
// help and words. onRefreshInfo redraws from the current level on opening, on changes of bag or
// attributes, and after an answer. The buttons only ask the server; the new level is then read
// from the player values and not counted here.
enum Kind { kXuanBing = 1, kXueYu, kLingBao };     // the server counts them from 0

struct Piece {
    int level, experience;                         // player values
    const char *name, *help, *standIn;
};
// In the order of Kind, as the constructor takes the place kind - 1.
constexpr Piece kPieces[] = {{attr_XuanBingLv, attr_XuanBingExp, "玄兵", "xuanbing", "emblem:red sword -"},
                             {attr_XueYuLv, attr_XueYuExp, "血玉", "xueyu", "emblem:pink drop -"},
                             {attr_LingBaoLv, attr_LingBaoExp, "灵宝", "lingbao", "emblem:teal gourd -"}};

constexpr int kStars = 10, kWays = 3, kBasicRows = 3, kExtraRow = 4;

std::string numbered(const char* stem, int number) { return stem + std::to_string(number); }

// Values count from 1. The extra row formats its first value by the key, and the third kind does
// so with the whole list. For the first kind a lone value in row 1 is a percentage; the rest show
// their first value as it is.
std::string valueText(Kind kind, int row, const Value& key, const Value& values) {
    if (row == kExtraRow) return MyUtil::getMagicValueTxt(key, values[1]);
    if (kind == kLingBao) return MyUtil::getMagicValueTxt(key, values);
    return kind == kXuanBing && row == 1 && values.size() == 1 ? MyUtil::percentText(values[1]) : values[1].str();
}

}  // namespace

class Panel_shenlu_xuanbing : public Panel {
public:
    // The reference points into a constant table that lasts as long as the program.
    explicit Panel_shenlu_xuanbing(Kind kind = kXuanBing) : kind_(kind), piece_(kPieces[kind - 1]) {}

    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenlu_xuanbing.csb");
        MyUtil::bindHelp(widget.get("btn_wenhao"), piece_.help);
        for (int title : {1, 2}) text(numbered("txt_title_", title)).set(LangConst[numbered("shenlu_", title)]);
        text("txt_desc_1").set(LangConst["shenlu_4"]);
        widget.get("btn_jihuo").onClick([this] { onClickJihuo(); });
        for (const char* button : {"btn_shengji", "btn_shengjie"}) widget.get(button).onClick([this] { onClickUpLV(); });
        inItQianWang();
        onWhileShown(EVENT_BAG_CHANGE, [this] { onRefreshInfo(); });
        // Attributes change for many reasons; only these four cause a redraw here.
        onWhileShown(EVENT_ATTRIBUTE_CHANGE,
                     ifChanged({piece_.level, piece_.experience, attr_gold, attr_bind_gold}, [this] { onRefreshInfo(); }));
        return widget;
    }

    void onOpen(const Value&) override { onRefreshInfo(); }

private:
    Text text(std::string_view node) const { return widget.get<Text>(node); }
    int level() const { return net().getPlayerValue(piece_.level).i(); }
    // This table takes the kind from 0, while getShenluType in inItQianWang takes it from 1. A
    // level without a row gives an empty Value, which is how onRefreshInfo sees that there is no
    // next one.
    Value rowAt(int level) const { return getShenluModelByType(kind_ - 1)[level]; }
    Value equipAt(int level) const { return rowAt(level) ? getItemInfo(rowAt(level)["itemId"]) : Value(); }
    // Read from the row of the present level, so it describes the step that leads out of it. It
    // decides the price, the words on the buttons and the message sent.
    bool isBreakThrough() const { return rowAt(level())["istupo"] == 1; }

    // Showing --------------------------------------------------------------------------------------------------------

    void onRefreshInfo() {
        const bool isActive = level() > 0;
        const bool hasNext = bool(rowAt(level() + 1));
        showAffordable(widget.get("btn_jihuo").setVisible(!isActive), !isActive);
        chengWidgetVisible(isActive);
        text("txt_title_3").set(LangConst[isActive ? Key("shenlu_3") : Key("shenlu_0")]);
        widget.get("lay_next").setVisible(hasNext);
        widget.get("lay_step").setVisible(isActive && hasNext);
        widget.get("img_max_level").setVisible(isActive && !hasNext);
        // Comes after the columns were shown or hidden, so the layout knows which of them remain.
        Layout::arrange(widget.get("lay_columns"));
        showColumn("next", equipAt(level() + 1));

        // Only the second kind changes its background: quality 3 loads bg_shenlu_4.jpg. The
        // others, and a piece not yet active, use number 1.
        const int ground = isActive && kind_ == kXueYu ? equipAt(level())["quality"].i() + 1 : 1;
        MyUtil::downAndLoadTexture(widget.get("img_bg01"), formatText("imgbg/bg_shenlu_%d.jpg", {ground}), true);
        if (!isActive) return;
        showColumn("now", equipAt(level()));
        showLevel(rowAt(level()));
        if (hasNext) showStep(rowAt(level()));
    }

    void chengWidgetVisible(bool shown) const {
        for (const char* part : {"lay_title", "lay_star", "btn_wenhao", "lay_now", "img_effect"}) widget.get(part).setVisible(shown);
        widget.get("img_dormant").setVisible(!shown);
        text("txt_dormant").set(formatText("%s尚未激活", {piece_.name})).setVisible(!shown);
    }

    // Rows 1 to 3 read basicMP1 to basicMP3 and row 4 reads addMP1. A row without a key, a known
    // attribute or values loses its text and is hidden with its parent, and the column then closes
    // up.
    void showColumn(const std::string& column, const Value& equip) const {
        for (int row = 1; row <= kExtraRow; ++row) {
            const std::string stem = row <= kBasicRows ? numbered("basicMP", row) : "addMP1";
            const Value key = equip[stem + "Id"], values = equip[stem + "Par"];
            const bool isGiven = key && getMagicCfg(key) && values;
            text(formatText("txt_attr_%s_type_%d", {column, row}))
                .set(isGiven ? getMagicNameById(key).str() + ":" : "")
                .parent()
                .setVisible(isGiven);
            text(formatText("txt_attr_%s_%d", {column, row})).set(isGiven ? valueText(kind_, row, key, values) : "");
        }
        Layout::arrange(widget.get("lay_" + column));
    }

    void showLevel(const Value& row) {
        // exchange stores the new id and returns the old one, so the model is loaded only when it
        // differs and not at each redraw.
        if (std::exchange(shownModel_, row["resId"]) != row["resId"]) showModel(widget.get("img_effect"), row["resId"], piece_.standIn);
        lightStars(widget.get("lay_star"), row["Estar"].i());

        // The name is set upright, one sign to a line.
        std::string upright;
        for (const std::string& sign : MyUtil::convertToCharTable(ItemConst::getItemName(row["itemId"])))
            util::addPart(upright, "\n", sign);
        showWordedArt(widget.get("Img_title"), row["nameId"].str() + ".png", upright, "hud");
        showGrade(row["index"].i());

        // Rounds up, so that ten levels make a stage: level 10 is still stage 1 and level 11
        // begins stage 2.
        const int stage = (row["index"].i() + kStars - 1) / kStars;
        float plate = 1;                           // its height: for four signs, or for two or three
        // Stage 10 takes half the height, 15 and 30 take 0.8, and 21 the full one.
        if (stage <= 10) plate = 0.5f;
        else if (stage < 20 || stage % 10 == 0) plate = 0.8f;
        widget.get("img_dengjie").setScale({1, plate});
        text("txt_font").set(uprightGrade(stage));
        Layout::arrange(widget.get("lay_title"));
    }

    // Blood jade gains a grade with each hundred levels.
    void showGrade(int level) const {
        constexpr struct { const char *picture, *word; } kGrades[] = {
            {"img_shenlu_wang.png", "王"}, {"img_shenlu_huang.png", "皇"}, {"img_shenlu_xian.png", "仙"}, {"img_shenlu_shen.png", "神"}};
        // Level 100 still gives 0 and shows no grade, 101 gives the first and 301 the fourth. From
        // 501 on the number lies beyond the table and the picture is hidden.
        const int grade = (level - 1) / 100;
        const bool hasGrade = kind_ == kXueYu && grade >= 1 && grade <= std::ssize(kGrades);
        const Node image = widget.get("img_grade").setVisible(hasGrade);
        if (hasGrade) showWordedArt(image, kGrades[grade - 1].picture, kGrades[grade - 1].word, "button.danger");
    }

    // A breakthrough is paid in diamonds, another step in the piece's own experience. Having
    // exactly the cost counts as enough. The tenth star swaps one button for the other, though
    // both lead to onClickUpLV.
    void showStep(const Value& row) {
        const bool breaks = isBreakThrough();
        const bool endsStage = row["Estar"] == kStars;
        const double cost = (breaks ? row["topoCount"] : row["exp"]).num();
        const double owned = breaks ? net().getDiamond() : playerValue(piece_.experience);
        const Value needLv = equipAt(level())["needLv"];
        text("txt_desc_2").set(breaks ? Value("突破消耗钻石:") : LangConst[formatText("shenlu_%d_2", {kind_})]);
        text("txt_desc_3").set(breaks ? Value("拥有钻石:") : LangConst[formatText("shenlu_%d_3", {kind_})]);
        text("txt_xiaohao").set(cost);
        text("txt_yongyou").set(owned).setColor(metTint(cost <= owned));
        text("txt_lv").set(needLv).setColor(metTint(net().mLevel >= needLv.num()));
        Layout::arrange(widget.get("lay_step"));
        widget.get("btn_shengji").setVisible(!endsStage);
        widget.get("btn_shengjie").setVisible(endsStage);
        showWordedArt(widget.get("img_shengji"), breaks ? "btn_sl_tp.png" : "img_shengji.png", breaks ? "突破" : "升级");
        showWordedArt(widget.get("img_shengjie"), breaks ? "btn_sl_tp.png" : "img_shengjie.png", breaks ? "突破" : "升阶");
    }

    // Doing ----------------------------------------------------------------------------------------------------------

    void onClickJihuo() {
        ask(C_1257_IntIdMsg, {{"intValue", kind_ - 1}}, [this] {
            onRefreshInfo();
            RedNodeManager::checkShenLu();
            RedNodeManager::checkShenLuPanel();
        });
    }

    void onClickUpLV() {
        constexpr int kLevelUp = 470039;
        // The message is chosen at the click, from the level held then. The effect and the redraw
        // wait for the answer.
        ask(isBreakThrough() ? C_1276_IntIdMsg : C_1258_IntIdMsg, {{"intValue", kind_ - 1}}, [this] {
            MyUtil::showBinEffect(kLevelUp, widget.get("img_effect_0"), {.loop = 1});
            onRefreshInfo();
            RedNodeManager::checkShenLuPanel();
        });
    }

    // A way is "label&action&parameter", where a window may be followed by its tab.
    void inItQianWang() {
        const Value ways = util::splitList(getShenluType(kind_)["getFun"], ";");
        // Fewer than three ways leave the remaining rows hidden.
        for (int number = 1; number <= kWays; ++number) {
            const Value way = util::splitList(ways[number], "&");
            widget.get(numbered("lay_qianwang_", number)).setVisible(bool(ways[number]));
            text(numbered("txt_tujing_", number)).set(way[1]);
            // Parts count from 1: in "a&openUI&b" the label is way[1], the action way[2] and its
            // parameter way[3]. The list is copied, as the handler outlives this loop.
            widget.get(numbered("btn_qianwang_", number)).onClick([way] { onClickBtnGo(way[2], way[3], way[4]); });
        }
    }

    // Actions other than these two are passed on as a list, with the tab as a number if there is
    // one. Afterwards the window around this page closes, whichever way was taken.
    static void onClickBtnGo(const Value& action, const Value& parameter, const Value& tab) {
        if (action == "openUI") LayerManager::open(parameter.str());
        else if (action == "transfer") net().fly2Npc(parameter);
        else MyUtil::clickTaskAction(tab ? List{action, parameter, tab.i()} : List{action, parameter});
        LayerManager::close("Panel_shenlu_base");
    }

    const Kind kind_;
    const Piece& piece_;
    // The resId drawn last; empty at first, so the first level shown loads its model.
    Value shownModel_;
};
PAGE(Panel_shenlu_xuanbing);

// Differs by its kind alone, which also brings the grades and the changing background.
struct Panel_shenlu_xueyu : Panel_shenlu_xuanbing {
    Panel_shenlu_xueyu() : Panel_shenlu_xuanbing(kXueYu) {}
};
PAGE(Panel_shenlu_xueyu);

// Kind 3, sent to the server as 2.
struct Panel_shenlu_lingbao : Panel_shenlu_xuanbing {
    Panel_shenlu_lingbao() : Panel_shenlu_xuanbing(kLingBao) {}
};
PAGE(Panel_shenlu_lingbao);
