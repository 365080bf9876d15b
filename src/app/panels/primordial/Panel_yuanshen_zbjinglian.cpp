// Refining the primordial spirit's slots with spare pieces of their side, and the skill that all eight levels of a side earn.
#include <algorithm>

#include "app/manager/config/items.h"
#include "app/manager/config/refine.h"
#include "app/manager/config/skills.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/panels/primordial/sides.h"
#include "app/ui/widgets/Com_top_money.h"
#include "app/ui/window.h"

using namespace GameConfigManager;
using namespace Primordial;

namespace {

// Read from net() on every call, so the panel holds no copy that could fall behind after a
// refinement.
int levelOf(int slot) { return net().getYuanShenJingLianByPlace(slot).i(); }

// A range of 10 and 20 reads "10-20", a single number just "10". The list counts from 1.
std::string valueText(const Value& numbers) { return numbers.size() > 1 ? numbers[1].str() + "-" + numbers[2].str() : numbers[1].str(); }

// The skill table begins at level 1.
Value unlearntSkill(const Side& side) {
    if (side.type == kYin.type)
        return {{"name", "神铸·刹印lv.0"},
                {"lv", 0},
                {"desc", "<font color='#ae00ff'>阴阳灭世斩</font>攻击触发造成真实伤害的几率提升<font color='#00ff00'>0%</font>"}};
    return {{"name", "神铸·影杀lv.0"},
            {"lv", 0},
            {"desc", "<font color='#aeff00'>阴阳灭世斩</font>攻击触发造成真实伤害提升<font color='#00ff00'>0</font>"}};
}

// As it lies in the bag now; nothing when it has left.
Value findInBag(const Value& piece) {
    // Compared by realId, since pieces of the same kind share their item id.
    for (const auto& [slot, item] : net().getBagItemInfo(ItemConst::packgeIndex).fields())
        if (item["realId"] == piece["realId"]) return item;
    return {};
}

}  // namespace

class Panel_yuanshen_zbjinglian : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuanshen_zbjinglian.csb");
        MyUtil::downAndLoadTexture(widget.get("imgBg_yin"), "imgbg/img_yuanshen_bgYin.jpg", true);
        MyUtil::downAndLoadTexture(widget.get("imgBg_yang"), "imgbg/img_yuanshen_bgYang.jpg", true);
        MyUtil::bindHelp(widget.get("btn_shuoming"), "yuanshen_shenzhu");
        tabs_ = Com_tab(widget.get("img_tab_yang"), [] {});      // its own tab shows as chosen
        widget.get("img_tab_yin").get("btn_tab").onClick([this] {
            close();
            LayerManager::open("Panel_yuanshen_zhuangbei");
        });
        for (int offset = 0; offset < kSlotsOfASide; ++offset) slotButton(offset).onClick([this, offset] { select(offset); });
        widget.get("btn_change").onClick([this] { turnTo(side_->other()); });
        widget.get("btnNeed").onClick([this] { offerMaterials(); });
        widget.get("btn_up").onClick([this] { refine(); });
        // Fills everything that depends on the side, so it has to come after the layout is loaded.
        turnTo(kYin);
        return widget;
    }

    void onOpen(const Value&) override {
        Com_top_money::createTo(widget);
        widget.get("btn_close").onClick([this] {
            close();
            // The equipment panel opens this one without closing itself, so it may still be open
            // beneath and has to go as well.
            LayerManager::close("Panel_yuanshen_zhuangbei");
            LayerManager::open("Panel_role_yuanshen");
        });
    }

private:
    Node slotButton(int offset) const { return widget.get("btn_" + std::to_string(offset + 1)); }
    // Turns the offset within the ring into the slot of the worn equipment: offset 3 is slot 45
    // for kYin and slot 37 for kYang.
    int chosenSlot() const { return side_->firstSlot + chioceIndex; }
    int topLevel() const { return getYuanshenLevelInfoMax(side_->type)["strengLv"].i(); }

    // How many levels a piece would add, which depends on the level in its item row and on the
    // side. Without a piece, or without a row in the table, it is 1.
    int gainOf(const Value& piece) const {
        Value gain = piece ? getgameYuanShenJingLianUpLevel(side_->type, getItemInfo(piece["id"])["level"]) : Value();
        return gain ? gain.i() : 1;
    }

    void turnTo(const Side& side) {
        // The side is set first because everything below reads it. The material is dropped before
        // select(0), as it belongs to the side being left and would otherwise be checked against a
        // slot of the new one.
        side_ = &side;
        material_ = {};
        showToggle(widget.get("btn_change"), side);
        select(0);
        upDataLevelInfo();
        upDataSkillInfo();
    }

    void select(int offset) {
        chioceIndex = offset;
        for (int other = 0; other < kSlotsOfASide; ++other) slotButton(other).get("img").setVisible(other == offset);
        setUpInfo();
        // The material survives a change of slot, but the new slot may stand at a higher level,
        // where the same piece overshoots the top. So the check is made again, and may ask again.
        if (material_) checkUpLevel(material_);
    }

    // The chosen slot --------------------------------------------------------------------------------------------

    void setUpInfo() const {
        int level = levelOf(chosenSlot());
        bool atTop = level >= topLevel();
        showValues(widget.get("imgNow"), level, true);
        // The preview is capped: level 9 with a gain of 3 and a top of 10 shows 10. Without
        // material the level and values appear as question marks. At the top the box is still
        // filled, then hidden by the next line.
        showValues(widget.get("imgNext"), std::min(level + gainOf(material_), topLevel()), bool(material_));
        widget.get("imgNext").setVisible(!atTop);
        widget.get("lay_need").setVisible(!atTop);
        widget.get("layer_up").get("img_levelMax").setVisible(atTop);

        Node icon = widget.get("nodeItem");
        // The icon is added anew on each call, so the one before must go first or they would pile
        // up.
        icon.removeChildren();
        if (material_) MyUtil::setItemInfo(icon, {.id = material_["id"]}).setTouchable(false);
        widget.get<Text>("labItemName").set(material_ ? getItemInfo(material_["id"])["name"][1].str() : "");
        widget.get<Text>("labNeed").set(material_ ? "1/1" : "0/1").setColor(metTint(bool(material_)));
    }

    void showValues(Node box, int level, bool isKnown) const {
        // The keys name the two attributes and the values belong to the given level. Both lists
        // count from 1, while the labels in the layout count from 0.
        Value keys = getDataInfoByIndex(side_->type, chioceIndex);
        Value values = getYuanShenLevelInfoByLevel(side_->type, level, chioceIndex);
        box.get<Text>("Text_1").set(isKnown ? "神铸lv." + std::to_string(level) : "神铸lv.???");
        for (int i : {0, 1}) {
            box.get<Text>("labType_" + std::to_string(i)).set(LangConst[keys[i + 1].str()]);
            box.get<Text>("labInfo_" + std::to_string(i)).set(isKnown ? valueText(values[i + 1]) : "???");
        }
    }

    void offerMaterials() {
        List spare;
        // hasPiece() reads type and place from the item table, so the row is looked up by id. The
        // list itself takes the bag records, because refine() later needs their realId.
        for (const auto& [slot, item] : net().getBagItemInfo(ItemConst::packgeIndex).fields())
            if (side_->hasPiece(getItemInfo(item["id"]))) spare.push(item);
        // The callback reaches into this panel from another one, so it is wrapped in whileOpen
        // instead of being handed over bare.
        auto take = whileOpen([this](const Value& piece) { checkUpLevel(piece); });
        LayerManager::open("Panel_choice_item", {{"list", spare}, {"clickCall", [take](const Value& piece) mutable { take(piece); }}});
    }

    void checkUpLevel(Value piece) {
        // Reaching the top exactly is fine: level 7 with a gain of 3 and a top of 10 is accepted
        // without a word, while level 8 would make 11 and brings the question. Agreeing takes the
        // piece; refusing clears the material, even one that was accepted earlier for another
        // slot.
        if (levelOf(chosenSlot()) + gainOf(piece) <= topLevel()) return setMaterial(piece);
        PromptManager::showPrompt("消耗当前元神装备进行神铸会超出等级上限，是否确认继续神铸？",
                                  whileOpen([this, piece] { setMaterial(piece); }), whileOpen([this] { setMaterial({}); }));
    }

    void setMaterial(const Value& piece) {
        material_ = piece;
        setUpInfo();
    }

    // The request names only a slot of the bag, in which another piece may lie by now.
    void refine() {
        // A click while an answer is awaited is dropped, so the same piece is not offered twice.
        if (isAsking()) return;
        // material_ is the record as it was when chosen. The current one is fetched, since its
        // currentIndexY is what the request sends. If the piece has left the bag, the choice is
        // cleared and the player is told to pick another.
        Value piece = material_ ? findInBag(material_) : Value();
        if (!piece) {
            setMaterial({});
            return net().showErrTxt("请选择装备");
        }
        // Slot and level come from the answer and not from chosenSlot(), because the player may
        // have selected another slot or side in the meantime.
        auto store = [](const Value& answer) {
            if (!answer.empty()) net().setYuanShenJingLianByPlace(answer["intValue"].i(), answer["intValue2"].i());
        };
        // Redraws from the levels in net(), so it relies on store having written them. After an
        // empty answer nothing changes and the material stays chosen.
        auto draw = [this](const Value& answer) {
            if (answer.empty()) return;
            setMaterial({});
            upDataLevelInfo();
            upDataSkillInfo();
        };
        ask(C_1245_Int2IdMsg, {{"intValue", chosenSlot()}, {"intValue2", piece["currentIndexY"]}}, {.store = store, .draw = draw});
    }

    // The whole side ---------------------------------------------------------------------------------------------

    void upDataLevelInfo() const {
        for (int offset = 0; offset < kSlotsOfASide; ++offset) {
            int level = levelOf(side_->firstSlot + offset);
            slotButton(offset).get<Text>("txt_lv_0").set(formatText("+%d", {level})).setVisible(level > 0);
        }
    }

    void upDataSkillInfo() const {
        Node panel = widget.get("layer_yuanshen_zhuangbei_xinx");
        // One level for the whole side, unlike the level of a single slot in levelOf(). It picks
        // the row of the skill, and the row after it is the preview.
        int level = getGameYuanShenJingLianSkillByType(side_->type);
        bool atTop = level >= getGameYuanShenJingLianSkillMaxLevel(side_->skill);
        auto title = [this](int of) { return formatText("神铸[%s]%d阶全套", {side_->word, of}); };
        panel.get<Text>("Text_title").set(title(level));
        panel.get<Text>("lb_nengliang").set(atTop ? "已满级" : title(level + 1));
        panel.get("img_levelMax").setVisible(atTop);

        Value now = getSkill(side_->skill, level);
        if (!now) now = unlearntSkill(*side_);
        Value next = getSkill(side_->skill, level + 1);
        showSkill(panel.get("node_lb_now"), now);
        // At the highest level there is no following row. The block is hidden then, and is filled
        // with the current row so that showSkill() has something to read.
        showSkill(panel.get("node_lb_next").setVisible(!atTop), next ? next : now);
    }

    void showSkill(Node block, const Value& row) const {
        int level = row["lv"].i();
        block.get<Text>("skillName").set(row["name"]);
        block.get<UIRichText>("skillInfo").setString(row["desc"].str());
        // The id is the skill times 1000 plus the level: 142201 at level 3 gives 142201003. Level
        // 0 borrows the id of level 1, as there is no row for 0, while setLevel() still gets the
        // true 0.
        MyUtil::setSkillModeInfo(block.get("imgBg"), {.skillId = side_->skill * 1000 + std::max(level, 1), .isJpg = true}).setLevel(level);
    }

    // Points at one of the constants kYin and kYang, which outlive the panel. It is not owned and
    // is never null.
    const Side* side_ = &kYin;
    int chioceIndex = 0;                           // the chosen slot's offset within the side
    Value material_;                               // the record of the piece to consume
    Com_tab tabs_;
};
PANEL(Panel_yuanshen_zbjinglian, .layerLv = 3, .shade = 0);
