// Makes a list as high as so many of its rows; as one, without any.
#pragma once
#include <algorithm>

#include "engine/scroll.h"

inline void fitToRows(const ListView& list, size_t rows) {
    const auto count = static_cast<float>(std::max<size_t>(rows, 1));
    list.setSize({list.width(), count * (list.model().height() + list.spacing()) - list.spacing()});
}
