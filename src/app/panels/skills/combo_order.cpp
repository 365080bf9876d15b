/*
 * Shows the four pair skills above and the four slots of the cast order below, and lets the player
 * drag from one to the other. The order lives in the net client's list of skill prefixes; the page
 * keeps no copy and reads it through skillAt. A drop changes that list, redraws the slots and
 * sends all four to the server. Only after the server accepts are the event and the caller's
 * callback fired. Icons and frames come from the shared skill parts.
 */
#include "app/panels/skills/combo_order.h"

#include "app/panels/skills/combo.h"
#include "app/panels/skills/skill_parts.h"
#include "app/ui/items/slot_drag.h"
#include "app/ui/window.h"

using namespace Skills;

namespace ComboOrder {

namespace {

constexpr int kEmpty = -1;
// The blank first entry lets "typeShow" count from 1, so 2 gives "群".
constexpr Const::Rows kKinds{"", "控", "群", "单"};                // by "typeShow"

Node numbered(Node page, const char* stem, int number) { return page.get(stem + std::to_string(number)); }

// Nothing while its pair is not complete
Value activeRow(const Value& prefix) {
    for (const Value& row : Combo::suitSkills().items())
        if (row["id"] == prefix && row["lv"].i() > 0) return row;
    return {};
}

// Turns the stored -1 into an empty Value, so that callers can test a slot simply for truth.
Value skillAt(int slot) {
    Value prefix = net().getLianZhanSkill()[slot];
    return prefix == kEmpty ? Value() : prefix;
}

void showFrame(Node slot, bool isLit) {
    loadFrame(slot.as<Image>(), isLit ? "lianji002.png" : "lianji004.png", isLit ? "cell.selected" : "cell");
}

void showSuit(Node page, int pair, const Value& row) {
    Node slot = numbered(page, "btn_top_skill_", pair);
    Node card = numbered(page, "img_top_bg_", pair);
    // Level 0 means the pair is incomplete; its skill is still shown, but grey and marked "未激活".
    bool isActive = row["lv"].i() > 0;
    Color ink = isActive ? Color{255, 222, 120} : Color{255, 255, 255};
    showFrame(slot, isActive);
    showIcon(slot.get("img_icon"), row).setGary(!isActive);
    card.get<Text>("img_skill_name").set(row["name"]).setColor(ink);
    card.get<Text>("img_skill_lv").set(isActive ? row["lv"].str() + "级" : "未激活").setColor(ink);
    loadFrame(numbered(card, "img_skill_type", pair).as<Image>(), "img_lianji_type" + row["typeShow"].str() + ".png", "button.danger");
    numbered(card, "img_skill_type_txt", pair).as<Text>().set(kKinds[row["typeShow"].i()]);
}

void showOrder(Node page) {
    for (int number = 1; number <= Combo::kPairs; ++number) {
        Node slot = numbered(page, "btn_btm_skill_", number);
        // A slot can hold a prefix whose pair has since lost a piece. It is then drawn like an
        // empty one, with the add sign, while the stored order stays as it is.
        Value row = activeRow(skillAt(number));
        showFrame(slot, bool(row));
        showIcon(slot.get("img_icon"), row);
        slot.get("img_add").setVisible(!row);
    }
}

void ReqSaveSKillData(const std::function<void()>& saved) {
    const Value& order = net().getLianZhanSkill();
    // The message has three integers and one string, so the fourth slot travels as text. An empty
    // slot is sent as -1.
    Value sent{{"intValue", order[1]}, {"intValue2", order[2]}, {"intValue3", order[3]}, {"strValue", order[4].str()}};
    net().sendPacketCallBack(C_3352_Int3StrMsg, sent, [sent, saved](const Value&, int result) {
        // Any result but 0 ends here: no event, and saved is not called.
        if (result != 0) return;
        net().setLianZhanSkill(sent);
        net().dispatchEvent(EVENT_LZ_SET_SKILL);
        saved();
    });
}

}  // namespace

void initLayerDrag(Node page, std::function<void()> saved) {
    // Worked out at each call from the equipment worn then, so only complete pairs can be dragged.
    auto learntSuits = [page] {
        std::vector<SlotDrag::Source> suits;
        Value rows = Combo::suitSkills();
        for (int pair = 1; pair <= Combo::kPairs; ++pair)
            if (rows[pair]["lv"].i() > 0) suits.push_back({numbered(page, "btn_top_skill_", pair), rows[pair]["id"]});
        return suits;
    };
    auto saveOrder = [page, saved = std::move(saved)] {
        // The slots are redrawn at once, without waiting for the server's answer.
        showOrder(page);
        ReqSaveSKillData(saved);
    };
    // Reading, writing and lifting all go through the stored order. Writing without a prefix
    // stores kEmpty, and a slot whose pair is incomplete cannot be lifted.
    SlotDrag::install(
        page, {
                  .sources = learntSuits,
                  .slots = [page] { return SlotDrag::numbered(page, "btn_btm_skill_", Combo::kPairs); },
                  .first = 1,
                  .last = Combo::kPairs,
                  .read = skillAt,
                  .write = [](int slot, const Value& prefix) { net().getLianZhanSkill().set(slot, prefix ? prefix : kEmpty); },
                  .canLift = [](int slot) { return bool(activeRow(skillAt(slot))); },
                  .floating = [](const Value& prefix) { return floatingIcon(activeRow(prefix)); },
                  .dropped = saveOrder,
              });
}

void refreshSkillSet(Node page) {
    Value suits = Combo::suitSkills(), combo = Combo::comboSkill();
    for (int pair = 1; pair <= Combo::kPairs; ++pair) showSuit(page, pair, suits[pair]);
    showOrder(page);
    // The big icon shows the combo skill itself, grey while its level is 0, that is, while no pair
    // is complete.
    showIcon(page.get("img_big_skill"), combo).setLevel(combo["lv"]).setGary(combo["lv"] == 0);
}

}  // namespace ComboOrder
