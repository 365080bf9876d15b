/*
 * Counts the cells of the mine's bag and prices the next ones. The server's total holds free,
 * miners' and bought cells together, so bought() is what remains after taking off the other two,
 * and that number decides which price rows come next.
 */
#include "app/ui/gear/mine_cells.h"

#include "app/manager/config/elements.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "core/format.h"

using namespace GameConfigManager;

namespace MineCells {

int open() { return net().getPlayerValue(Const::attr_yuansu_gem_bag).i(); }

// Each miner has a row of its own, so the rows from 1 to the number of miners are added up.
int ofMiners(int miners) {
    int cells = 0;
    for (int miner = 1; miner <= miners; ++miner) cells += getGameYuanSuMineZhaoMuByCount(miner)["cellNum"].i();
    return cells;
}

int bought() { return open() - ofMiners(net().mGemMineNums) - getGameYuanSuMineConstByKey("cellCount_Defaul").i(); }

std::string priceText(int count) {
    double money = 0;
    double diamonds = 0;
    // Prices go by how many were bought before: after 5, the next two cost rows 6 and 7.
    for (int before = bought(), cell = 1; cell <= count; ++cell) {
        Value row = getGameYuanSuMineBagOpenById(before + cell);
        money += row["needMoney"].num();
        diamonds += row["needGold"].num();
    }
    std::string text = "是否花费";
    // Each currency is coloured by whether the player holds enough of that one alone.
    auto add = [&text](bool held, double amount, const char* currency) {
        text = formatText("%s<font color='%s'>%d%s</font>", {text, metColor(held), amount, currency});
    };
    if (money > 0) add(hasMoney(money), money, "元宝");
    if (money > 0 && diamonds > 0) text += "和";
    if (diamonds > 0) add(hasDiamonds(diamonds), diamonds, "钻石");
    return text;
}

Value request(int count) {
    constexpr int kMineBag = 3;
    // With 20 open and 3 wanted this sends 22, the last new cell when counted from 0.
    return {{"intValue", kMineBag}, {"intValue2", open() + count - 1}, {"intValue3", count}};
}

}  // namespace MineCells
