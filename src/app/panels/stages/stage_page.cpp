/*
 * Fills in what PlaceLevelPage leaves open for a family of gear that is activated once and then
 * raised place by place. The family's type selects the table rows, the player's state and the
 * requests, so one class serves all families. Clicks only send requests; the page redraws when the
 * events of activation and raising come in. The suit isn't stored but worked out from the lowest
 * place whenever it is shown.
 */
#include "app/panels/stages/stage_page.h"

#include <algorithm>
#include <cmath>

#include "app/manager/config/honour.h"
#include "app/manager/guide/growth.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/raising/place_levels.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// The highest stage a suit can have, also where the search for the lowest place starts.
constexpr int kTopSuit = 10;
constexpr char kBaseAttributes[] = "equipBaseMagic_p";         // its second value is the share by which they rise
constexpr char kGrey[] = "#AAAAAA", kPurple[] = "#ae00ff", kBlue[] = "#379AFF";

}  // namespace

// The base is built before the members, so it copies from the parameter, which is moved from only
// afterwards. gear_ reads family_ and therefore must stay declared after it.
StagePage::StagePage(Family family)
    : PlaceLevelPage({.layout = family.layout,
                      .slots = calamityGear(family.type)->places,
                      .buttonStaysAtTop = true,
                      .background = family.background,
                      .lockedBackground = "imgbg/bg_ryzb_wjh.jpg"}),
      family_(std::move(family)),
      gear_(*calamityGear(family_.type)) {}

Node StagePage::init(const Value& args) {
    PlaceLevelPage::init(args);
    MyUtil::bindHelp(widget.get("btn_desc"), family_.help);
    widget.get("btn_goto").onClick([this] {
        LayerManager::open("Panel_shenghun_base", {{"tab", 2}});
        close();
    });
    // Both activating and raising change what every part of the page shows, so either event
    // redraws it all.
    for (const Key& event : {gear_.activated, gear_.raised}) on(event, [this] { updateUI(); });
    // The price's tint depends on what the player holds, so it is renewed only when one of the
    // possible currencies changes.
    on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_gold, Const::attr_bind_gold, Const::attr_FairyNum}, [this] { refreshActiveCost(); }));
    refreshActiveCost();
    return widget;
}

// Activation -----------------------------------------------------------------------------------------------------

bool StagePage::isActive() const { return net().*gear_.active > 0; }

void StagePage::activate() { ask(C_2235_IntIdMsg, {{"intValue", family_.type}}); }

void StagePage::refreshActiveCost() const {
    // The values of buyType in the cost table. With any other value no unit is shown and the
    // player counts as holding 0.
    enum { FairyPower = 1, Diamonds = 2 };
    Value row = getGameZaiBianCostByType(family_.type);
    const int currency = row["buyType"].i();
    const char* unit = "";
    double held = 0;
    if (currency == FairyPower) {
        unit = "仙力";
        held = playerValue(Const::attr_FairyNum);
    } else if (currency == Diamonds) {
        unit = "钻石";
        held = net().getDiamond();
    }
    Text price = widget.get<Text>("txt_value").set(row["buy"].str() + unit);
    price.setColor(metTint(held >= row["buy"].num()));
}

// The places -----------------------------------------------------------------------------------------------------

int StagePage::levelOf(int slot) const { return net().getZBLevelByPos(slot, family_.type).i(); }

// A stage without a row shows as a top stage that gives nothing.
std::optional<PlaceLevelPage::Level> StagePage::levelAt(int slot, int level) const {
    Value row = getGameRongYuZaiBianCfgByLevel(level, family_.type);
    // A missing row ends the stages, except at the place's own stage: there an empty Level is
    // returned, so that a place can still be drawn.
    if (!row && level != levelOf(slot)) return std::nullopt;
    // One row serves all places of a stage, with a set of columns for each: slot 3 reads "magic3"
    // and "magicPar3".
    std::string column = std::to_string(slot);
    return Level{row["magic" + column], row["magicPar" + column], costsAt(row, slot)};
}

Value StagePage::slotName(int slot) const { return LangConst[family_.titles][family_.firstTitle + slot]; }

bool StagePage::canRise(int slot) const { return GuideManager::canRaiseZaiBian(family_.type, slot); }

void StagePage::raise(int slot) { ask(C_2236_Int2IdMsg, {{"intValue", slot}, {"intValue2", family_.type}}); }

// The suit -------------------------------------------------------------------------------------------------------

void StagePage::showSets() {
    // The lowest place sets the suit: places at 3, 5 and 2 make a suit of stage 2, with stage 3 as
    // the next. A single place at 0 leaves it unactivated.
    int stage = kTopSuit;
    for (int slot = 0; slot < slotCount(); ++slot) stage = std::min(stage, levelOf(slot));
    Value now = getGameRongYuZaiBianSuitCfgByLevel(stage, family_.type);
    Value next = getGameRongYuZaiBianSuitCfgByLevel(stage + 1, family_.type);
    auto title = [this](int of) { return formatText("灾变%d阶%d件套", {of, slotCount()}); };

    widget.get<Text>("txt_suit_title_6").set(stage > 0 ? title(stage) : "尚未激活");
    widget.get("img_noactive_1").setVisible(!now);
    setSuitAttrList(widget.get("suit_list_now"), now, false);
    widget.get<Text>("txt_suit_title_12").set(title(stage + 1));
    widget.get("img_noactive_2").setVisible(!next);
    setSuitAttrList(widget.get("suit_list_next"), next, true);
}

void StagePage::setSuitAttrList(Node list, const Value& suit, bool isNext) const {
    List lines;
    auto add = [&](const std::string& text, bool centred) { lines.push({{"text", text}, {"centred", centred}}); };
    bool raisesBase = false;
    // Lists in a Value count from 1, and "magic" and "magicPar" run in parallel.
    for (size_t i = 1; i <= suit["magic"].size(); ++i) {
        bool isBase = suit["magic"][i] == kBaseAttributes;
        add(suitLine(suit["magic"][i], suit["magicPar"][i], isNext), isBase);
        raisesBase |= isBase;
    }
    // When the next suit doesn't raise the base attributes yet, two fixed lines announce that it
    // comes at stage 2. The 115% in them is plain text and must be kept in step with the table by
    // hand.
    if (suit && isNext && !raisesBase) {
        add(formatText("<font color='#ae00ff'>%s之力lv1：</font><font color='#FF0000'>（2阶解锁）</font>", {family_.word}), true);
        add("<font color='#ae00ff'>" + family_.word + "装备基础属性提高至115%</font>", true);
    }
    // Without a row the list is hidden but still filled, with no lines, so nothing of an earlier
    // suit stays in it.
    Com_listView(list.setVisible(bool(suit)), lines, [](Node cell, const Value& line) {
        cell.get<UIRichText>("txt_line").setHorizontalAlignment(line["centred"] ? 1 : 0).setString(line["text"]);
    });
}

std::string StagePage::suitLine(const Value& key, const Value& values, bool isNext) const {
    if (key == kBaseAttributes) {
        // A share of 0.15 gives 100 + 15 = 115. It is rounded because the text wants a whole
        // number and a decimal fraction may be stored slightly off.
        double percent = std::round(100 + 100 * values[2].num());
        return formatText("<font color='%s'>%s装备基础属性提升至%d%%</font>", {isNext ? kGrey : kPurple, family_.word, percent});
    }
    // All of the next suit is grey, so this comes before the attribute that has a colour of its
    // own.
    if (isNext) return levelAttribute(key, values, kGrey, kGrey);
    if (key == "mixYsAttack_zl_p") return levelAttribute(key, values, kBlue, kBlue);
    return levelAttribute(key, values, MyUtil::kNameColor, MyUtil::kValueColor);
}
