/*
 * Raises a place through one request to the server and puts costs and attributes into words and
 * colours. The answer flows through the kind's setLevel into the player's state before "raised"
 * runs, so the callback already reads the new level.
 */
#include "app/ui/raising/place_levels.h"

#include "app/manager/EffectManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"

void askToRaisePlace(Panel& page, const PlaceKind& kind, int place, std::function<void()> raised) {
    // Kind and callback are captured by copy because the answer comes after this call has
    // returned. An empty answer leaves the level as it was, with no effect and no callback.
    page.ask(C_2231_Int2IdMsg, {{"intValue", place}, {"intValue2", kind.type}}, {.store = [kind, raised](const Value& answer) {
        if (answer.empty()) return;
        (net().*kind.setLevel)(answer["intValue"].i(), answer["intValue2"].i());
        EffectManager::showEffect("xianbanUp");
        raised();
    }});
}

void showItemCost(Node icon, Text count, const Value& cost) {
    MyUtil::setItemInfo(icon, {.id = cost[1], .is_bind = 1});
    // With a cost of {7601001, 2} and five held, the text is "5/2".
    int held = net().getItemCountById({}, cost[1]);
    count.set(formatText("%d/%d", {held, cost[2]}));
    count.setColor(metTint(holdsCost(cost)));
}

void showCostCell(Node cell, const Value& cost) {
    showItemCost(cell.get("node"), cell.get<Text>("txt_num"), cost);
    showItemName(cell.get("txt_name"), cost[1]);
}

std::string levelAttribute(const Value& attribute, const Value& values, const char* nameColor, const char* valueColor) {
    // Two values such as 10 and 20 are a range and stay raw; one value, or none, which is written
    // as 0, takes the percentage form.
    MyUtil::Percent percent = values.size() > 1 ? MyUtil::Percent::Raw : MyUtil::Percent::OneDecimal;
    return MyUtil::getMagicAttrTxt(attribute, values ? values : Value(0), {nameColor, valueColor, ":", percent});
}

std::string levelAttributes(const Value& attributes, const Value& values, const char* valueColor) {
    std::string lines;
    for (size_t i = 1; i <= attributes.size(); ++i)
        lines += (i > 1 ? "<br/>" : "") + levelAttribute(attributes[i], values[i], "", valueColor);
    return lines;
}
