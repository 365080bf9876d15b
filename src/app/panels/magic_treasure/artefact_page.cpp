/*
 * Runs the page common to the artefact panels; kind_ holds the tables and messages in which they
 * differ. askList fills in the statuses and selects a row, choose draws what is known of it and
 * asks for its details, and the answers go into records_ before anything is redrawn. Upgrades go
 * step by step through auto_, which gets each request from nextStep and asks goesOn whether to
 * continue. Since answers may come after another row was chosen, they are stored under the type
 * they were asked for and not under type_.
 */
#include "app/panels/magic_treasure/artefact_page.h"

#include <algorithm>

#include "app/manager/config/skills.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"
#include "engine/actions.h"

namespace {

std::string attributeLines(const Value& row) {
    return MyUtil::getMagicAttrLines(row["magicIds"], row["magicPars"], {.value_color = kMetColor});
}

// The link opens the item's tip, with a button that uses it when one is held.
std::string activationLine(const Value& item) {
    const bool held = holds(item, 1);
    return formatText("<font>使用道具 </font><a color='%s' href='event:tipsAct_%s_%s'>%s</a><font> 激活</font>",
                      {metColor(held), item, held ? "bagUseItem2" : "bagUseItem", ItemConst::getItemName(item)});
}

std::string breakThroughLine(const Value& item, const Value& count) {
    // The colour goes by the full count: with 2 held of 3 needed the link has the colour of an
    // unmet cost.
    return formatText("<font>使用道具 </font><a color='%s' href='event:tips_%s'>%s*%d</a><font> 突破</font>",
                      {metColor(holds(item, count)), item, ItemConst::getItemName(item), count});
}

}  // namespace

void showArtefactTitle(Node page, const Value& row, const std::string& namePicture) {
    showWordedArt(page.get("img_fabaoname"), namePicture, row["name"].str());
    // A row with showLv 0 borrows the art of tier 1; there is no picture asked for at 0.
    showTierArt(page.get("img_dengjie"), std::max(row["showLv"].i(), 1));
}

Node ArtefactPage::init(const Value&) {
    constexpr float kBob = 5;
    constexpr double kBobSeconds = 0.3;
    widget = LayerManager::LoadWidget(kind_.layout);
    MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_yuanshen_bg.jpg", true);
    // Ends at the first type without rows, so types must be numbered from 1 without gaps. The
    // records have to exist before the list is built, because its size and drawEntry depend on
    // them.
    for (int type = 1; !kind_.rows(type).empty(); ++type) records_[type] = {};

    list_ = Com_listView(widget.get("ListView_fabao"), static_cast<int>(records_.size()), [this](Node cell, const Value&, int type) {
        drawEntry(cell, type);
    });
    list_.addSelectListener([this](Node, const Value&, int type) { choose(type); });
    const Node more = widget.get("img_bottom");
    showScrollHint(list_, more);
    // Up by 5 in 0.3 s and down by 5 in 0.3 s: each round ends where it began, so the arrow
    // doesn't drift.
    more.run(act::forever(act::sequence({act::moveBy(kBobSeconds, {0, kBob}), act::moveBy(kBobSeconds, {0, -kBob})})));

    auto_.bind(*this, widget, {.nextStep = [this] { return nextStep(); }});
    skill_.bind(widget, [this] { raiseSkill(); });
    widget.get("btn_active").onClick([this] { activateOrBreakThrough(); });
    MyUtil::bindNode2CheckBox(widget.get("txt_auto"), widget.get<CheckBox>("check_auto"));
    // Hidden until drawDetails has a row to show; no type is chosen before the list has been
    // answered.
    widget.get("lay_detail").setVisible(false);
    return widget;
}

// An activation may also come from an item's tip.
void ArtefactPage::onOpen(const Value&) {
    // Listening to the message itself catches an activation wherever it was sent from. The list
    // gives the new status but no level, so the details are asked for as well.
    on(kind_.activate, ifGranted([this](const Value&) {
        askList(true);
        askDetail(type_);
    }));
    askList(false);
}

// Drawing --------------------------------------------------------------------------------------------------------

void ArtefactPage::drawEntry(Node cell, int type) const {
    // The first row stands for the whole type: its item gives the icon and, once active, the
    // colour of the name.
    const Value first = kind_.rows(type)[1];
    const int status = records_.at(type).status;
    const Color color = status == active ? MyUtil::getItemQualityColor4b(first["itemId"]) : Color::hex(0xB4B4B4);
    cell.get<Text>("txt_fabaoname").set(first["name"]).setColor(color);
    MyUtil::loadTextureToVirutalSize(cell.get("img_icon"), ItemConst::getItemIconPath(first["itemId"], true), true).setGray(status != active);
    cell.get("fabao_canon_5").setVisible(status == canActivate);
    // A type that can be activated shows its mark in place of the status text.
    cell.get<Text>("txt_status").set(status == active ? "已激活" : "未激活").setVisible(status != canActivate);

    const Value skillRows = kind_.skillRows(type);
    const Value learnt = net().getSkill(GameConfigManager::skillOf(skillRows[1]["skillId"]));
    // Without a learnt skill there is no dot, and the cost is not looked up. Otherwise the row of
    // the present level names the cost: at level 3 it is row 3.
    RedNodeManager::showRed(cell, learnt && holdsCost(skillRows[learnt["lv"].i()]["itemId"]));
}

void ArtefactPage::drawDetails() {
    constexpr float kModelScale = 1.2f;
    const Value now = row();
    widget.get("lay_detail").setVisible(bool(now));
    if (!now) return;
    // Details are redrawn after every upgrade answer, so the model is loaded again only when its
    // id has changed.
    if (!now["bigResId"].same(model_))
        showModel(widget.get("node_effcc"), now["bigResId"], formatText(kind_.standIn, {type_}), {.scale = kModelScale});
    model_ = now["bigResId"];
    showArtefactTitle(widget, now, namePicture());
    drawAttributes();
    drawUpgradeArea();
    skill_.show(skill());
    widget.get("panel_line").setVisible(chosen().skillLv == 0);
    drawOwnParts();
}

void ArtefactPage::drawAttributes() const {
    const bool owned = chosen().lv > 0;
    const Value next = nextRow();
    // A row with a tupoId must be broken through first, so a notice takes the place of the next
    // attributes.
    const std::string coming = row()["tupoId"] ? "<br/><font color='#00FF00'>可突破当前等级</font>" : attributeLines(next);
    widget.get<UIRichText>("node_lb_now").setString(attributeLines(row())).setVisible(owned);
    widget.get("sp_weijihuo").setVisible(!owned);
    widget.get<UIRichText>("node_lb_next").setString(coming).setVisible(bool(next));
    for (const char* mark : {"img_level_full_1", "img_level_full_2"}) widget.get(mark).setVisible(!next);
}

// There are three cases: at the top both areas are hidden; at level 0, or where the row has a
// tupoId, lay_need asks for a single payment; in between node_up shows the bar and the running
// cost.
void ArtefactPage::drawUpgradeArea() const {
    const Value now = row();
    const bool rises = bool(nextRow());
    const bool activates = chosen().lv == 0;
    const bool paysOnce = rises && (activates || now["tupoId"]);
    widget.get("node_up").setVisible(rises && !paysOnce);
    widget.get("lay_need").setVisible(paysOnce);
    if (!paysOnce) {
        Com_progressBar(widget.get("load_add")).setAmount(chosen().exp, now["needExp"]);
        CostLine(widget.get("node_consume")).show({.id = now["itemId"], .need = now["itemCount"]});
        widget.get<Text>("txt_auto").set(autoBuyWords(now["itemId"]));
        return;
    }
    const Value item = activates ? now["itemId"] : now["tupoId"];
    const Node button = widget.get("btn_active");
    widget.get<UIRichText>("node_lb_need").setString(activates ? activationLine(item) : breakThroughLine(item, now["tupoCount"]));
    showWordedArt(button.get("img_words"), activates ? "btn_jihuo.png" : "btn_com_tupo.png", activates ? "激活" : "突破");
    // One item lights the button, the same test that activateOrBreakThrough makes before it sends.
    showAffordable(button, holds(item, 1));
}

RaisedSkill ArtefactPage::skill() const { return {.rows = kind_.skillRows(type_), .level = chosen().skillLv, .promisesTop = true}; }

// Asking ---------------------------------------------------------------------------------------------------------

void ArtefactPage::askList(bool keepsChoice) {
    net().sendPacketCallBack(kind_.askList, {}, whileOpen([this, keepsChoice](const Value& body, int result) {
        if (result != 0) return;
        // Types that the tables don't have are skipped, as the list has no row for them.
        for (const Value& entry : body["list"].items())
            if (records_.contains(entry["intValue"].i())) recordOf(entry["intValue"].i()).status = entry["intValue2"].i();
        list_.refresh();
        const GuideManager::Found raisable = kind_.hint(true, true);
        const int suggested = raisable ? raisable.type : 1;
        // After an activation the player stays on the same type. On opening, the first one that
        // can be raised is suggested, or type 1 if there is none.
        const int type = keepsChoice ? type_ : suggested;
        // Selecting runs the select listener, and with it choose; this is how the details get
        // drawn at first.
        list_.setSelected(type).jumpToIndex(type);
    }));
}

// The answer does not name the type.
void ArtefactPage::askDetail(int type) {
    net().sendPacketCallBack(kind_.askDetail, {{"intValue", type}}, whileOpen([this, type](const Value& body, int result) {
        if (result != 0) return;
        Artefact& record = recordOf(type);
        record.lv = body["lv"].i();
        record.exp = body["exp"].num();
        record.skillLv = body["skillLv"].i();
        record.index = body["index"].i();
        // The record is stored in any case, but drawn only if its type is still the chosen one.
        if (type == type_) drawDetails();
    }));
}

// The run has to stop here: nextStep reads type_, so a run begun on one artefact would go on
// feeding the next. The details are drawn twice, at once from the stored record and again when the
// answer has come.
void ArtefactPage::choose(int type) {
    type_ = type;
    auto_.stop();
    widget.get<CheckBox>("check_auto").setSelected(false);
    drawDetails();
    askDetail(type);
}

// One item is enough to send: how many a break-through takes is for the server to say.
void ArtefactPage::activateOrBreakThrough() {
    const bool activates = chosen().lv == 0;
    const Value item = activates ? row()["itemId"] : row()["tupoId"];
    if (!holds(item, 1)) net().showErrTxt("道具不足");
    else if (activates) ask(kind_.activate, {{"strValue", item}, {"intValue", 1}});
    else auto_.sendOnce();
}

UpgradeStep ArtefactPage::nextStep() {
    // The type is captured when the request is built, so a late answer still reaches the right
    // record. Whether the level rose must be found out before lv is overwritten.
    auto store = [this, type = type_](const Value& answer) {
        Artefact& record = recordOf(type);
        const bool rose = record.lv != answer["intValue"].i();
        record.lv = answer["intValue"].i();
        record.exp = answer["intValue2"].num();
        storeUpgrade(type, answer);
        if (rose) checkHints(true);
    };
    return {.id = kind_.upgrade,
            .body = {{"intValue", type_}, {"intValue2", widget.get<CheckBox>("check_auto").selected() ? 1 : 0}},
            .store = store,
            .draw = [this] { drawDetails(); },
            .goesOn = [this, level = chosen().lv](const Value&) { return goesOn(level); }};
}

// The feed that completes the level is the last of a run: it still goes out, with the start buttons back already.
bool ArtefactPage::goesOn(int levelBefore) {
    const Value now = row();
    // A run ends at a new level, and also where the row has no needExp or upExp, as at a
    // break-through there is nothing left to fill.
    if (chosen().lv != levelBefore || !now["needExp"] || !now["upExp"]) return false;
    // With needExp 100 and upExp 10 this holds at exp 90: one more feed fills the bar, so the run
    // is stopped, yet true is returned and that feed is sent. At 80 it simply goes on.
    if (chosen().exp == now["needExp"].num() - now["upExp"].num()) auto_.stop();
    return true;
}

void ArtefactPage::raiseSkill() {
    // Only the refresh of the list is tied to the open window; the record and the hints are
    // updated apart from it.
    auto store = [this, redraw = whileOpen([this] { list_.refresh(); })](const Value& answer, const Value& sent) mutable {
        recordOf(sent["intValue"].i()).skillLv = answer["intValue"].i();
        checkHints(false);
        redraw();
    };
    auto draw = [this] {
        drawDetails();
        skill_.celebrate();
    };
    ask(kind_.raiseSkill, {{"intValue", type_}}, {.store = store, .draw = draw});
}

// The flag is passed on to the kind's own hint: a risen level checks silently, a raised skill does
// not. The red dots are recounted in both cases.
void ArtefactPage::checkHints(bool silently) const {
    kind_.hint(silently);
    RedNodeManager::checkSpecail();
    RedNodeManager::checkFaBao();
    RedNodeManager::checkQH();
}
