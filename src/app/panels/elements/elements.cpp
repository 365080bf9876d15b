/*
 * Everything here goes by an element number from 1 to kCount, which finds the title, the button
 * and its picture, so a page need keep only the chosen number.
 */
#include "app/panels/elements/elements.h"

#include "app/const/LangConst.h"
#include "core/format.h"
#include "engine/widgets.h"

namespace Elements {

std::string nameOf(int element) { return LangConst["yuansu_title"][element].str(); }

int wantedBy(const Value& args) {
    const int element = args["tab"].i();
    return element >= 1 && element <= kCount ? element : 1;
}

Node buttonOf(Node page, int element) { return page.get("lay_btns").get(formatText("btn_%d", {element})); }

void bindButtons(Node page, const std::function<void(int)>& chosen) {
    // Each handler holds its own copy of the callback and the number, so it still works after the
    // loop has ended.
    for (int element = 1; element <= kCount; ++element) buttonOf(page, element).onClick([chosen, element] { chosen(element); });
}

void showChosen(Node page, int chosen) {
    for (int element = 1; element <= kCount; ++element)
        buttonOf(page, element).as<Button>().load(formatText(element == chosen ? "btn_ys_%d_2.png" : "btn_ys_%d_1.png", {element}));
}

}  // namespace Elements
