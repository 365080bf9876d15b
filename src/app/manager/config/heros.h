// Pets, compose recipes, auction categories and demon taming.
#pragma once
#include <string>

#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameHeros, "GameHeros", start);                               // ten stars a grade: the key counts through both
TABLE(gameHuanchong, "GameHuanchong", lazy);                        // pet skins, from 1001
TABLE(GameComposite, "GameComposite", loader);                      // by the item that is made
TABLE(GameAuctionRole, "GameAuctionRole", start);
TABLE(GameFumo, "GameFuMo", start);

Value getHero(const Value& grade, int star = 1);                    // also of a skin
inline constexpr Row getHeroByLv{gameHeros};
inline Value getHeroByGrade(const Value& grade) { return grade ? gameHeros[(grade.i() - 1) * 10 + 1] : Value(); }
Value getHuanchong(const Value& id = {}, int level = 1);            // without an id the list of all skins at level 1

struct HeroLine { std::string text; double delay = 0; };            // seconds until the next
HeroLine getRandomHeroTalk();                                       // no text when the pet has nothing to say

inline void loadCompositeCfg() { GameComposite.loadOnce(); }
inline constexpr Whole getGameComposite{GameComposite};
inline constexpr Row   getGameCompositeById{GameComposite};
inline constexpr Whole getAuctionRole{GameAuctionRole};
inline constexpr Row   getFumoByLv{GameFumo};

}  // namespace GameConfigManager
