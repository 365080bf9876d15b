// The divine rings: three groups of five places, each with the set that it forms and the next one. {tab} names the group.
#include "app/const/item_types.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/welfare.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/attributes/combat_power.h"
#include "app/ui/attributes/overview.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// Draws three groups of five ring places, one group to a tab, with the set each group forms and
// the next one. Worn rings are read from net() at each redraw, and the weakest of a group's five
// decides its set. initPanel redraws the places and red dots of every group, while initText and
// refreshEffect draw just the group in tab_, so selectTab has to run before them. Putting a ring
// on only sends a request; the window redraws once an attribute event names attr_shenjie_power.
struct Group {
    const char *box, *picture, *skillPicture;
};
constexpr Group kGroups[] = {{"lay_mabi", "img_mabi", "img_mabi_shenjie.jpg"},
                             {"lay_fuhuo", "img_fuhuo", "img_fuhuo_shenjie.jpg"},
                             {"lay_huti", "img_huti", "img_huti_shenjie.jpg"}};
constexpr int kGroupCount = std::ssize(kGroups), kRings = 5, kTopSetLevel = 6;

// Groups and slots count from 1 but places from 0, so group 2, slot 3 is (2 - 1) * 5 + 3 - 1 = 7.
// The groups take places 0-4, 5-9 and 10-14.
int placeOf(int group, int slot) { return (group - 1) * kRings + slot - 1; }
Value wornAt(int place) { return net().getItemInfo(ItemConst::reJieIndex, place); }

// 0 unless all five are worn.
int setLevel(int group) {
    // Starting at the top level also caps the result: rings of levels 7, 8, 7, 9 and 7 give 6,
    // while 6, 4, 5, 4 and 6 give 4.
    int lowest = kTopSetLevel;
    for (int slot = 1; slot <= kRings; ++slot) lowest = std::min(lowest, levelWornAt(ItemConst::reJieIndex, placeOf(group, slot)));
    return lowest;
}

// The extra test keeps pieces of other equipment types out. An empty result means that the bag has
// nothing for this place, and both showSlot and wearEquipItem rely on that.
Value getCanWearItem(int place) {
    return bestBagPiece(ItemConst::reJieIndex, place, [](const Value&, const Value& row) { return row["type"] == EquipType::kRing; });
}

// The target place comes from the ring's own item row, not from the slot that was tapped. Without
// a ring the player gets a hint and no request is sent.
void wearEquipItem(const Value& ring) {
    if (!ring) return MyUtil::showTxtTips("没有符合条件的装备");
    const Value request{
        {"fromx", ItemConst::packgeIndex},         {"fromy", ring["currentIndexY"]}, {"tox", ItemConst::reJieIndex},
        {"toy", getItemInfo(ring["id"])["place"]}, {"realid", ring["realId"]},
    };
    net().sendPbMsg(C_341_EquipPutOn, request);
}

// The take-off button carries the ring's unique id and the container and place from the ring's own
// record, so its action needs nothing from this window.
void addTips(const Value& ring) {
    const Record params{{"realId", ring["realId"]}, {"posX", ring["currentIndexX"]}, {"posY", ring["currentIndexY"]}};
    TipsManager::showTips({{"itemId", ring["id"]}, {"itemInfo", ring}},
                          List{Record{{"name", "脱下"}, {"actType", "downTeJie"}, {"params", params}}});
}

// The rings and their sets together; "" while no ring is worn.
std::string summary() {
    AttrSums sums;
    std::string skills;
    // Goes over all fifteen places, so rings on the tabs not shown count as well.
    for (int place = 0; place < kGroupCount * kRings; ++place)
        if (Value ring = wornAt(place)) sums.addBasicsOf(getItemInfo(ring["id"]));
    for (int group = 1; group <= kGroupCount; ++group) {
        const Value set = getShenJieCfg(group, setLevel(group));
        if (!set) continue;
        // The two lists run in parallel: the value at position i belongs to the attribute at
        // position i. A value may itself be a pair, such as "120,180", hence the second split at
        // the comma.
        const Value keys = util::splitList(set["magicId"]);
        const Value values = util::splitList(set["magicPar"]);
        for (size_t i = 1; i <= keys.size(); ++i) sums.add(keys[i], util::splitList(values[i], ","));
        skills += "<br/>" + set["skillDesc"].str();
    }

    std::string text;
    const Value keys = sums.attributes(), totals = sums.values();
    // This list fixes the order of the lines, whatever order the sums were collected in.
    // Attributes outside it are summed but not written.
    for (const char* key : {"mixAttack_zl_a", "mixDefense_zl_a", "hp_zl_a", "shanbi_zl"})
        for (size_t i = 1; i <= keys.size(); ++i) {
            if (keys[i] != key) continue;
            // An attribute with a second total reads as a range, "120 - 180"; otherwise the first
            // total stands alone.
            const std::string total = totals[i][1].str() + (totals[i][2] ? " - " + totals[i][2].str() : "");
            util::addPart(text, "<br/>", colored(getMagicNameById(key).str() + ":", MyUtil::kNameColor) + total);
        }
    return text + skills;
}

}  // namespace

class Panel_shenjie : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_ring.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/ring_bg.png");
        // The layer has the same handler as the button, so a tap on the open tips closes them
        // again.
        for (const char* toggle : {"btn_tips", "lay_tips"}) widget.get(toggle).onClick([this] { addTaoZhuangTips(); });
        widget.get("lay_tips").fields().set("overlay", true);
        widget.get("btn_jl").onClick([] { LayerManager::open("Panel_jinglian_ring"); });
        widget.get("txt_get_way_wabao").onClick([this] {
            close();
            MyUtil::clickTaskAction(List{"wabao"});
        });
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttChange(event["msg"]); });
        initPanel();
        return widget;
    }

    void onOpen(const Value& args) override {
        // A {tab} out of range still opens a real group: 0 gives the first and 9 the third.
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int tab) { selectTab(tab); },
                        {.defaultIndex = std::clamp(args["tab"].i(), 1, kGroupCount)});
    }

private:
    Node boxOf(int group) const { return widget.get(kGroups[group - 1].box); }

    void selectTab(int tab) {
        // The exchange stores the new tab and yields the old one, so choosing the shown tab again
        // does nothing. The initial 0 matches no tab, which lets the first choice through.
        if (std::exchange(tab_, tab) == tab) return;
        for (int group = 1; group <= kGroupCount; ++group) {
            boxOf(group).setVisible(group == tab);
            widget.get(kGroups[group - 1].picture).setVisible(group == tab);
        }
        initText();
        refreshEffect();
    }

    void handleAttChange(const Value& changes) {
        if (!changes.has(Const::attr_shenjie_power)) return;
        initPanel();
        initText();
        refreshEffect();
    }

    // The places -----------------------------------------------------------------------------------------------------

    void initPanel() const {
        // Hidden groups are drawn too, since the red dot on each tab depends on that group's own
        // places.
        for (int group = 1; group <= kGroupCount; ++group) {
            bool hasRingToWear = false;
            // Every slot must be visited even after a fitting ring is found, because showSlot also
            // draws it. A short-circuiting || would leave the later slots stale.
            for (int slot = 1; slot <= kRings; ++slot)
                hasRingToWear |= showSlot(boxOf(group).get("img_" + std::to_string(slot)), placeOf(group, slot));
            RedNodeManager::showRed(widget.get("tab_" + std::to_string(group)), hasRingToWear);
        }
        CombatPower::show(widget, playerValue(Const::attr_shenjie_power));
    }

    // True when it is empty and the bag has a ring for it.
    static bool showSlot(Node slot, int place) {
        const Value worn = wornAt(place);
        // The bag is searched only for an empty place, so a better ring than the worn one raises
        // no red dot.
        const Value fitting = worn ? Value() : getCanWearItem(place);
        auto tapped = [worn] { addTips(worn); };
        MyUtil::setItemInfo(slot.get("node_item"), {.id = worn["id"], .is_bind = worn["isBinded"].i(), .clickCall = tapped})
            .setVisible(bool(worn));
        slot.get("img").onClick([fitting] { wearEquipItem(fitting); }).setVisible(bool(fitting));
        return bool(fitting);
    }

    void refreshEffect() {
        constexpr int kEffects[kRings] = {470265, 470266, 470267, 470268, 470269};
        for (int slot = 1; slot <= kRings; ++slot) {
            const bool isWorn = bool(wornAt(placeOf(tab_, slot)));
            Node& effect = effects_[slot - 1];
            // An effect is created when its slot first needs it and afterwards only shown or
            // hidden, so changing tabs does not stack up copies.
            if (isWorn && !effect) effect = MyUtil::showBinEffect(kEffects[slot - 1], widget.get("eff_spr"));
            effect.setVisible(isWorn);
        }
    }

    // The sets -------------------------------------------------------------------------------------------------------

    void initText() const {
        // At level 0 the current set is hidden and the next box shows level 1. When there are no
        // titles for level + 1, the next box gives way to the picture for a full set.
        const int level = setLevel(tab_);
        const bool hasNext = bool(titlesAt(level + 1));
        showSet(widget.get("lay_now").setVisible(level > 0), level);
        showSet(widget.get("lay_next").setVisible(hasNext), level + 1);
        widget.get("img_weijihuo").setVisible(level == 0);
        widget.get("img_manji").setVisible(!hasNext);

        const Node centre = boxOf(tab_).get("img_zhong");
        const Value set = getShenJieCfg(tab_, level);
        // This runs on every tab or power change, and the effect below is made anew each time, so
        // the old one has to go first.
        MyUtil::removeBinEffectFrom(centre);
        showWordedArt(centre, set ? "click_01.png" : "ring_gai.png", "");
        if (set) MyUtil::showBinEffect(set["effect"], centre, {.offset = {-10, -60}, .createnew = true});
        widget.get(kGroups[tab_ - 1].picture).setGray(!set);
    }

    Value titlesAt(int level) const { return LangConst["shenJieTitle_" + std::to_string(tab_)][level]; }

    void showSet(Node box, int level) const {
        constexpr Color kLacking{170, 170, 170};
        constexpr int kLines = 3;
        for (int slot = 1; slot <= kRings; ++slot) {
            // Compares each ring with the level of the box being drawn. In the box for level 4, a
            // ring of level 5 is green and one of level 3 grey, which shows the player what still
            // holds the set back.
            const bool counts = levelWornAt(ItemConst::reJieIndex, placeOf(tab_, slot)) >= level;
            box.get<Text>("txt_ring" + std::to_string(slot)).set(titlesAt(level)[slot]).setColor(counts ? Const::COLOR_GREEN : kLacking);
        }
        const Value set = getShenJieCfg(tab_, level);
        const Value keys = util::splitList(set["magicId"]);
        const Value values = util::splitList(set["magicPar"]);
        for (int line = 1; line <= kLines; ++line) {
            // A set may give fewer than three attributes. The spare lines are blanked, or they
            // would keep the text of the group shown before.
            const bool isGiven = !keys[line].str().empty();
            std::string value = values[line].str();
            util::replaceAll(value, ",", "-");
            box.get<Text>(formatText("txt_att0%d_0", {line})).set(isGiven ? getMagicNameById(keys[line]).str() + ":" : "");
            box.get<Text>(formatText("txt_att0%d", {line})).set(isGiven ? value : "");
        }
        MyUtil::loadTextureToVirutalSize(box.get("img_skill"), kGroups[tab_ - 1].skillPicture, true);
        box.get<UIRichText>("txt_att04").setString(set["skillDesc"]);
    }

    void addTaoZhuangTips() const {
        const Node tip = widget.get("lay_tips");
        tip.setVisible(!tip.visible());
        // The summary is built only when the layer opens, and so reflects the rings worn at that
        // moment. Layout comes last because the text's length varies.
        if (!tip.visible()) return;
        const bool wearsAny = !net().getBagItemInfo(ItemConst::reJieIndex).empty();
        for (const char* part : {"txt_att", "txt_sums"}) tip.get(part).setVisible(wearsAny);
        for (const char* part : {"txt_att_0", "txt_att_1_0"}) tip.get(part).setVisible(!wearsAny);
        tip.get<UIRichText>("txt_sums").setString(summary());
        Layout::arrange(tip);
    }

    // Counts from 1, with 0 until the first selection. initText, showSet and refreshEffect index
    // by it and need a selected tab.
    int tab_ = 0;
    Com_tab tabs_;
    Node effects_[kRings];                         // shared by the groups
};
PANEL(Panel_shenjie);

RED_DOTS({"ring_jl", "Panel_shenjie", "btn_jl"});
