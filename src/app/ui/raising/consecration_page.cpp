/*
 * Fills the place-level page from the consecration table for one kind, whose player state is
 * reached through the member pointers in kind_. The base page draws through the overrides here, so
 * each level passes through levelOf(), which reads as 0 until the kind is activated. Activating
 * and raising send a request, and both end in showChange(), which checks the red dots and redraws.
 * The two sets are derived from the same levels each time they are drawn; nothing about them is
 * stored.
 */
#include "app/ui/raising/consecration_page.h"

#include <algorithm>

#include "app/manager/config/refine.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/costs.h"
#include "app/ui/raising/place_levels.h"
#include "app/ui/window.h"

// The base init has to come first: it loads the widget on which the buttons below are looked up,
// and draws the page once.
Node ConsecrationPage::init(const Value& args) {
    PlaceLevelPage::init(args);
    drawWhileHidden();                             // in showChange()
    widget.get("btn_desc").onClick([this] { LayerManager::open("Panel_sys_desc", {{"desc", LangConst[kind_.help]}}); });
    widget.get("btn_goto").onClick([this] {
        LayerManager::open("Panel_kaiguang_map", kind_.mapArgs);
        LayerManager::close("Panel_casting_base");
    });
    // The text is put together at the tap, not at init, so it tells the levels as they are then.
    widget.get("btn_suit_tips").onClick([this] {
        std::string text = formatText("<font face='simhei.ttf' color='#FFDE78'>套装%s效果</font><br/>%s<br/><br/><br/>%s",
                                      {kind_.word, describe(kind_.sets[0]), describe(kind_.sets[1])});
        LayerManager::open("Panel_sys_desc", {{"title", kind_.word + "套装"}, {"desc", text}});
    });
    return widget;
}

// The places -----------------------------------------------------------------------------------------------------

bool ConsecrationPage::isActive() const { return net().*kind_.active; }

// What the places have reached counts from the activation on.
int ConsecrationPage::levelOf(int slot) const { return isActive() ? (net().*kind_.level)(placeOf(slot)) : 0; }

// Each slot has its own pair of columns, numbered like the slots from 0: slot 3 reads "magic3" and
// "magicPar3". A level without a row gives nothing, which the base page shows as the end of the
// levels.
std::optional<PlaceLevelPage::Level> ConsecrationPage::levelAt(int slot, int level) const {
    Value row = GameConfigManager::getGameKaiGuangCfgByTypeLv(kind_.type, level);
    if (!row) return std::nullopt;
    std::string column = std::to_string(slot);
    return Level{row["magic" + column], row["magicPar" + column], costsAt(row, slot)};
}

// Takes the place of the base's check of held costs. It passes the slot itself, while the player
// state and the raising request get placeOf(slot).
bool ConsecrationPage::canRise(int slot) const { return RedNodeManager::canConsecrate(kind_.type, levelOf(slot), slot); }

// At level 0 the frame is hidden and no picture is looked up. From level 1 on the level is part of
// the file name, as in kg_1.png.
void ConsecrationPage::showChosen(int slot, Node largeIcon) {
    int level = levelOf(slot);
    Node frame = largeIcon.get("img_quality").setVisible(level > 0);
    if (level > 0) MyUtil::loadTextureToVirutalSize(frame, formatText("kg_%d.png", {level}), true);
}

void ConsecrationPage::activate() {
    ask(C_2230_IntIdMsg, {{"intValue", kind_.type}}, {.store = [this] {
        // Set before the redraw, because isActive() and levelOf() both read it; otherwise the page
        // would be drawn locked again.
        net().*kind_.active = true;
        showChange();
    }});
}

void ConsecrationPage::raise(int slot) {
    askToRaisePlace(*this, {kind_.type, kind_.setLevel}, placeOf(slot), [this] { showChange(); });
}

// Also while another tab hides the page: it is not drawn anew when it comes back, and keeps the chosen place.
void ConsecrationPage::showChange() {
    RedNodeManager::checkZuanZaoButtons();
    RedNodeManager::checkDuanZao();
    // The dots above are checked even without a widget; only the drawing needs one.
    if (widget) updateUI();
}

// The sets -------------------------------------------------------------------------------------------------------

int ConsecrationPage::setLevel(const Set& set) const {
    std::vector<int> levels;
    for (int slot = 0; slot < slotCount(); ++slot) levels.push_back(levelOf(slot));
    // Sorted downwards, the entry at pieces - 1 is the highest level that so many places have
    // reached. With levels 5, 3, 3, 1 a set of two is at 3, and a set of four at 1. The piece
    // count must lie between 1 and slotCount().
    std::ranges::sort(levels, std::greater());
    return levels[static_cast<size_t>(set.pieces) - 1];
}

Value ConsecrationPage::setRow(const Set& set, int level) const {
    return GameConfigManager::getGameKaiGuangSuitByTypeLv(kind_.type, level)[set.pieces];
}

void ConsecrationPage::showSets() {
    setSuitShowInfo(widget.get("lay_set_1"), kind_.sets[0]);
    setSuitShowInfo(widget.get("lay_set_2"), kind_.sets[1]);
}

void ConsecrationPage::setSuitShowInfo(Node box, const Set& set) const {
    int level = setLevel(set);
    double now = setRow(set, level)["magicPar"][1][1].num();
    // The number of the following level is added in brackets only where it is above 0.
    double next = setRow(set, level + 1)["magicPar"][1][1].num();
    auto written = [&](double number) {
        return set.isShare ? MyUtil::percentText(number, MyUtil::Percent::Whole) : formatText("%d", {number});
    };
    std::string effect = formatText(set.effect, {written(now)});
    if (next > 0) effect += formatText("<font color='#FF0000'>(下级%s)</font>", {written(next)});

    std::string grade = level > 0 ? formatText("%d阶", {level}) : "";
    box.get<Text>("txt_suit_title").set(formatText("%s%s%d件套", {kind_.word, grade, set.pieces}));
    box.get<Text>("txt_tips").set(formatText("%s:LV.%d", {set.name, level}));
    box.get<UIRichText>("txt_effect").setString(effect);
    // The tap comes after this method has returned, so skill and level are copied into the
    // handler.
    auto openTip = [skill = set.skill, level] {
        LayerManager::open("Panel_skill_tips", {{"isJpg", true}, {"skill_lv", level}, {"skill_id", skill}});
    };
    box.get("img_skill").onClick(openTip).setTouchable(level > 0);
}

std::string ConsecrationPage::describe(const Set& set) const {
    SetText places{.perLine = slotCount() / 2, .gap = "   "};
    for (int slot = 0; slot < slotCount(); ++slot) places.add(slotName(slot), levelOf(slot));
    int level = setLevel(set);
    // A set at level 0 is measured against level 1, so that its count and names tell how far the
    // first level is, not who has reached 0.
    int measure = std::max(level, 1);
    std::string text = formatText("<font face='simhei.ttf' color='#e5d5a7'>%s%d件套装(%d/%d)</font><br/>%s",
                                  {kind_.word, set.pieces, places.count(measure), set.pieces, places.names(measure)});
    // Lists the level reached and the one after it, the latter in grey. A level without a row is
    // left out, so a set at the top shows only its own.
    for (int tier : {level, level + 1})
        if (Value row = setRow(set, tier))
            text += formatText("<br/><font color='#379AFF'>%d件%d阶套装</font><br/><font color='%s'>%s</font>",
                               {set.pieces, tier, tier == level ? "#ae00ff" : "#AAAAAA", row["desc"]});
    return text;
}
