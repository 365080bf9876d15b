/*
 * Drives a page of several types whose records, rows, dots and figure come from a subclass.
 * choose() sets type_, and row() and nextRow() derive from it and the recorded level what the page
 * shows. Steps go through auto_, which gets each request from sendUp(); the answer is stored under
 * the type it was sent for, then the page is redrawn if still open. Whether the current row has
 * "tupoId" decides between a single payment and feeding, for the cost, the buttons and the end of
 * a run.
 */
#include "app/ui/raising/mount_page.h"

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/actions.h"

namespace {

constexpr int kStageLevels = 11;

bool isSpecial(const Value& row, const Value& attribute) {
    for (const Value& hidden : row["hideMagicList"].items())
        if (hidden == attribute) return true;
    return false;
}

bool hasSpecial(const Value& row) {
    for (const Value& attribute : row["magicIds"].items())
        if (isSpecial(row, attribute)) return true;
    return false;
}

// The line of a special effect stays blank: its block tells of it.
std::string attributeLines(const Value& row, int greenLines) {
    std::string lines;
    for (int i = 1; i <= static_cast<int>(row["magicPars"].size()); ++i) {
        // The break is written before the test for a special effect. If the second of three
        // attributes is special, the text is the first, two breaks and the third, so the third
        // keeps its line.
        if (i > 1) lines += "<br/>";
        if (isSpecial(row, row["magicIds"][i])) continue;
        // greenLines counts positions in the row, not lines written: a special attribute among the
        // first ones uses up one of them.
        lines += MyUtil::getMagicAttrTxt(row["magicIds"][i], row["magicPars"][i], {.value_color = i <= greenLines ? kMetColor : ""});
    }
    return lines;
}

void showSpecial(Node block, const char* icon, const char* text, const Value& row, bool shown) {
    block.setVisible(shown);
    // Leaves before the row is read, since a hidden block may belong to a level that has no row.
    if (!shown) return;
    MyUtil::loadTextureToVirutalSize(block.get(icon), row["skillIcon"], true);
    block.get<UIRichText>(text).setString(row["magicDesc"]);
}

}  // namespace

Node MountPage::init(const Value&) {
    widget = LayerManager::LoadWidget(options_.layout);
    MyUtil::downAndLoadTexture(widget.get("bg"), options_.backdrop, true);
    MyUtil::bindHelp(widget.get("btn_wenhao"), options_.help);
    // The order of the children gives the type, from 1. Slots without a record are hidden but
    // still kept in slots_, so that the loops over it can count the types the same way.
    for (int type = 1; const Node& slot : widget.get("panel_yishou").children()) {
        slot.setVisible(bool(recordOf(type))).onClick([this, type] { choose(type); });
        slots_.push_back(slot);
        ++type;
    }
    auto canPay = [this] { return holdsPortion(); };
    auto_.bind(*this, widget,
               {.nextStep = [this] { return sendUp(); }, .mayStart = canPay, .staysAfterRefusal = options_.stopStaysAfterRefusal});
    widget.get("btn_active").onClick([this] { auto_.sendOnce(); });
    box_ = ShowBox(widget.get<CheckBox>("check_huanhua"),
                   {.isOn = [this] { return shownType() == type_; }, .ask = [this](bool on) { askToShow(on ? type_ : 0); }});
    return widget;
}

void MountPage::onOpen(const Value&) { choose(firstType()); }

void MountPage::choose(int type) {
    type_ = type;
    // sendUp() reads type_ at every step, so a run left going would carry on with the newly chosen
    // type.
    auto_.stop();
    updateUI();
    // Kept out of updateUI(), which also runs after each answer and would start the figure anew
    // every time.
    showEffect();
}

// Drawing --------------------------------------------------------------------------------------------------------

void MountPage::updateUI() {
    updateList();
    updateInfo();
    updateCheckBox();
    updateRed();
    updateAttrDesc();
}

void MountPage::updateList() const {
    for (int type = 1; const Node& slot : slots_) {
        const int level = levelOf(type);
        if (slot.visible()) MyUtil::loadTextureToVirutalSize(slot.get("icon"), slotPicture(type), true).setGray(level == 0);
        slot.get<Text>("txt_name").set(rowOf(type, level)["name"]);
        // Rounds up to the stage: levels 1 to 11 give 1, level 12 gives (12 + 10) / 11 = 2. Level
        // 0 would give 0, and is hidden.
        slot.get<Text>("lab_lv").set(formatText("%d阶", {(level + kStageLevels - 1) / kStageLevels})).setVisible(level > 0);
        slot.get("img_selected").setVisible(type == type_);
        ++type;
    }
}

void MountPage::updateInfo() {
    constexpr int kPlainAttributes = 3;
    const Value now = row();
    const Value next = nextRow();
    const bool active = levelOf(type_) > 0;
    showWordedArt(widget.get("img_name"), now["title"].str(), now["name"].str());
    widget.get<Text>("font_lv").set(uprightGrade(now["showLv"].i(), "级")).setVisible(active);
    Com_progressBar(widget.get("panel_bar")).setAmount(recordOf(type_)["exp"], now["needExp"].num());

    widget.get("panel_not_active").setVisible(!active);
    widget.get("panel_active").setVisible(active);
    widget.get<UIRichText>("list_now_attr").setString(attributeLines(now, 0)).setVisible(active);
    widget.get<UIRichText>("list_next_attr").setString(attributeLines(next, kPlainAttributes)).setVisible(bool(next));
    widget.get("img_ymj").setVisible(!next);
    updateCostUI();
}

void MountPage::updateCostUI() {
    const Value now = row();
    const bool rises = bool(nextRow());
    // There are three cases. Without a next row both the button and the feeding panel are hidden;
    // with "tupoId" only the button shows; otherwise only the feeding panel.
    const bool paysOnce = rises && now["tupoId"];
    const Node button = widget.get("btn_active").setVisible(paysOnce);
    widget.get("panel_tupo_hide").setVisible(rises && !paysOnce);
    showAffordable(button, paysOnce && holds(now["tupoId"], now["tupoCount"]));

    const CostLine cost(widget.get("txt_active_cost"));
    cost.setVisible(rises);
    // The top level leaves here too, with its cost line already hidden.
    if (!paysOnce) return void(cost.show({.id = now["itemId"], .need = now["itemCount"].num()}));
    // Level 0 has a row of its own, whose "tupoId" is the item for the activation; the same button
    // then reads differently.
    const bool activates = now["lv"] == 0;
    showWordedArt(button.get("img_words"), activates ? "btn_jihuo.png" : "btn_com_tupo.png", activates ? "激活" : "突破");
    std::string pattern = now["desc"].str();
    // The text becomes a format pattern, so its own percent signs are doubled first. "5% %kun"
    // turns into "5%% %%kun" and then into "5%% %s". In the other order the sign of "%s" would be
    // doubled as well. The marker must begin with a percent sign.
    util::replaceAll(pattern, "%", "%%");
    util::replaceAll(pattern, "%" + options_.marker, "%s");
    cost.show({.id = now["tupoId"], .need = now["tupoCount"], .pattern = pattern});
}

void MountPage::updateAttrDesc() const {
    const Value now = row();
    const Value next = nextRow();
    showSpecial(widget.get("lay_special"), "icon", "txt_desc", now, bool(now["skillIcon"]));
    // The current block goes by "skillIcon", the next one by whether one of its attributes is
    // listed as hidden. An absent next row has no attributes, so its block is hidden.
    showSpecial(widget.get("lay_next_special"), "next_icon", "next_txt_desc", next, hasSpecial(next));
}

void MountPage::updateRed() {
    for (int type = 1; const Node& slot : slots_) RedNodeManager::showRed(slot, canRise(type++));
    // While the row asks for a single payment, canRise() speaks of that payment, so the feeding
    // buttons get no dot.
    const bool feeds = options_.feedingHasDot && !row()["tupoId"] && canRise(type_);
    for (const char* button : {"btn_up", "btn_up_auto"}) RedNodeManager::showRed(widget.get(button), feeds);
}

void MountPage::flyIn(Node figure) {
    constexpr Vec2 kStart{613, 268}, kFirstPass{-292, -111};       // from its place
    constexpr double kSlow = 1.5, kFast = 0.8;
    constexpr int kReturnOpacity = 100;
    // Remembered at the first call only: a later call may interrupt a flight, and the position
    // would then be somewhere on the way.
    if (!figureHome_) figureHome_ = figure.position();
    const Vec2 home = *figureHome_;
    // Each sweep starts from the same point off the home position, sets its opacity, and fades in
    // while it moves. The first ends beyond home after 1.5 seconds, the second at home after
    // another 0.8.
    auto sweep = [&](int opacity, double seconds, Vec2 to) {
        return act::sequence({act::place(home + kStart), act::fadeTo(0, opacity),
                              act::together({act::fadeIn(seconds), act::sineInOut(act::moveTo(seconds, to))})});
    };
    figure.stopAllActions();
    figure.setOpacity(0).run(act::sequence({sweep(0, kSlow, home + kFirstPass), sweep(kReturnOpacity, kFast, home)}));
    const Node standIn = widget.get("node_mount");             // stays at its place
    standIn.stopAllActions();
    // Hidden for 1.5 + 0.8 = 2.3 seconds, the length of both sweeps, so that it appears when the
    // figure comes to rest.
    standIn.run(act::sequence({act::hide(), act::delay(kSlow + kFast), act::show()}));
}

// Steps ----------------------------------------------------------------------------------------------------------

bool MountPage::holdsPortion() const {
    // A portion is what one step takes, not what the whole level needs. A lack is reported here,
    // so the caller need not tell the player.
    const bool held = holds(row()["itemId"], row()["itemCount"].num());
    if (!held) net().showError(options_.lackError, List{row()["itemId"]});
    return held;
}

// An answer for another type than the one on view still changes its slot. A run ends where the level changes.
UpgradeStep MountPage::sendUp() {
    if (!maySend()) return {};
    // The type is copied at sending, because choose() may have changed type_ before the answer
    // comes. Storing is not bound to the open page; only the redraw is.
    auto storeAnswer = [this, type = type_, redraw = whileOpen([this] { updateUI(); })](const Value& answer) mutable {
        store(type, answer);
        redraw();
    };
    // The request names just the type, so activating, feeding and breaking through are the same
    // step. The level at sending is kept for goesOn: a run sent at level 14 goes on while it is
    // still 14 and the row has no "tupoId".
    return {.id = options_.request,
            .body = {{"intValue", type_}},
            .store = storeAnswer,
            .goesOn = [this, level = levelOf(type_)](const Value&) { return levelOf(type_) == level && !row()["tupoId"]; }};
}
