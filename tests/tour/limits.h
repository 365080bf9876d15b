// A second account for the tour's record: the veteran where things end. What he may buy is bought, his levels are the last ones, and his
// server was merged.
#pragma once

// Steps of the practice game (res/practice/README.md).
inline constexpr char kAtTheLimits[] = R"json([
["set", "player.vip", 11],
["set", "player.hefuTime", "${join([opened + 2 * 86400000])}"],
["for", "row in GameShop", [["set", "auction.boughtToday[row.shopId]", "${row.personLimitCount || row.lifeCount}"]]],

["for", "row in GameFeiJianHuanHua", [["set", "pre2.feiJianFashionList[intValue=row.skinId].intValue2", "${row.lv}"]]]
])json";
