// The cells of the events' sales, drawn from plain data. They are GoodsCells; all prices are diamonds.
#pragma once
#include <functional>
#include <string>

#include "engine/node.h"

namespace SaleCells {

double tenthsOf(const Value& rate);                // 0.8, also as a text, is 8
void showPresentPrice(Node cell, double price);    // "现价：800", in green or red

// One step of a flash sale's chain, a row of GameXsqgGift or GameHfthGift, in a cell of "UI_qdhd_xsqg.csb".
void showFlashGift(Node cell, const Value& gift, bool soldOut, std::function<void()> buy);

}  // namespace SaleCells
