// The cells of the stone mine's bag: some come free, some with each miner, and the others are bought one after another.
#pragma once
#include <string>

#include "core/value.h"

namespace MineCells {

int open();
int ofMiners(int miners);
int bought();

std::string priceText(int count);                  // of the next so many, as markup: "是否花费200000元宝和50钻石"
Value request(int count);                          // the body of C_309_ItemExpand that buys them

}  // namespace MineCells
