// How chat lines show: the channel, who says it to whom, and what players put into their texts:
//     /wx                                                            an emoticon, a row of Const::expressions_item
//     *lualocal_goto_m10101_40_46_lua云海(40,46)abiaoqian             a place on a map
//     *lualocal_item_I2100001_r1_item-1_0_lua{I2100001}abiaoqian     an item that the speaker has
//     {I2100001}                                                     the name of an item
// An "_" inside an id is written "&".
#pragma once
#include <string>

#include "core/value.h"

namespace ChatText {

std::string markup(const Value& line);             // of the history (net/state/chat.h)
std::string preview(const Value& line);            // the same for the HUD's strip: smaller, and its names are no links
bool isSpoken(const Value& line);

std::string placeLink(const Value& mapId, int x, int y, const std::string& label);
std::string itemLink(const Value& item);           // an item of the player's

}  // namespace ChatText
