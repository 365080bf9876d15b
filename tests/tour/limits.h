// A second account for the tour's record: the veteran where things end. What he may buy is bought, what he raises is at its last
// step, he holds all three privilege cards and stands below the first VIP level with another name, and his server was merged.
#pragma once

// Steps of the practice game (res/practice/README.md). Of a table's rows the last one of each kind holds.
inline constexpr char kAtTheLimits[] = R"json([
["set", "player.vip", 11],
["set", "player.hefuTime", "${join([opened + 2 * 86400000])}"],
["for", "card in [1, 2, 3]", [["set", "attributes[join(['attr_Vip', card, '_EndTime'])]", "${today + 10 * card * 86400000}"]]],
["for", "row in GameShop", [
  ["set", "mall.boughtToday[row.shopId]", "${row.personLimitCount}"],
  ["set", "mall.boughtEver[row.shopId]", "${row.lifeCount}"]]],

["set", "attr_xiulian_lv", "${size(GameXiulian) - 1}"],
["set", "attr_rongyu_lv", "${size(GameRongYuCfg) - 1}"],
["set", "attr_ShenTong", "${size(GameShentong) - 1}"],
["set", "attr_zhuansheng_lv", "${size(GameZhuanShengCfg)}"],
["set", "attr_Fairy", "${size(GameFairy)}"],
["set", "player.achievementData", "${size(AchievementBadge) - 1}"],
["set", "player.cloak.lv", "${size(GameWingInfo)}"],
["set", "pre2.xingXiuLv", "${size(GameXingXiu)}"],
["set", "pre.huanHuaLv", "${size(GameHuanHuaCfg) - 1}"],
["set", "net_yuanshen_lv", "${size(GameYuanshenLvUp) - 1}"],
["for", "place in range(0, 11)", [
  ["set", "pre.intensifyList[intValue=place].intValue2", "${size(Strengthens) - 1}"],
  ["set", "pre.equipPanGuMap[intValue=place].intValue2", 10]]],
["for", "row in GameYuanSuLevelCfgs", [["set", "pre.yslvList[intValue=row.type].intValue2", "${row.lv}"]]],
["for", "row in GameXingHe", [["set", "pre.liuDaoCloudGraph[intValue=row.type].intValue2", "${row.lv}"]]],
["for", "row in GameYuanSuShentong", [["set", "pre.ysShenTongLvList[intValue=row.type].intValue2", "${row.lv}"]]],
["for", "row in GameShenJi", [["set", "pre2.shenJiLv[intValue=row.type].intValue2", "${row.lv}"]]],
["for", "row in GameFeiJian", [["set", "pre2.feiJianList[intValue=row.type].intValue2", "${row.lv}"]]],
["for", "row in GameFeiJianHuanHua", [["set", "pre2.feiJianFashionList[intValue=row.skinId].intValue2", "${row.lv}"]]],
["for", "row in GameYiShou", [["set", "pre2.yishouList[intValue=row.type].intValue2", "${row.lv}"]]],
["for", "row in GameYiShouHuanHua", [["set", "pre2.yishouFashionList[intValue=row.skinId].intValue2", "${row.lv}"]]]
])json";
