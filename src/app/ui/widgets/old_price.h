// An earlier price, struck out, in the <OldPrice/> of a cell. Without a price there is no sign of it.
#pragma once
#include "engine/widgets.h"

inline void showOldPrice(Node cell, const Value& price) {
    Text text = cell.find("txt_yuanjia").as<Text>();
    text.set(price.isNumber() ? "原价：" + price.str() : price.str()).setVisible(bool(price));
    Node line = cell.find("img_huajiaxian");
    line.setSize({text.textSize().w + 6, line.height()}).setVisible(bool(price));
}
