// The attributes of a level, each a name and a value in two texts: "txt_attr_now_1" and "txt_value_now_1" ...
//
//     <AttributeColumn of="now"/>                 three lines; <LongAttributeColumn of="next"/> has five
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/node.h"

struct AttributeLine {                             // in this order
    std::string name, value;                       // without a name the line is hidden
    std::optional<Color> nameColor = {}, valueColor = {};
};

void showAttributeColumn(Node page, std::string_view of, const std::vector<AttributeLine>& lines);

std::optional<Color> ownColorOf(const Value& attribute);       // few have one
