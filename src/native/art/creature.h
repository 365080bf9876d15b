// Monsters, pets and what can be collected, painted in eight directions.
#pragma once
#include <string_view>

#include "native/art/brush.h"

namespace art {

enum class Creature {
    Beast,
    Boar,
    Cat,
    Leopard,
    Bear,
    Panda,
    Hare,
    Deer,
    Turtle,
    Toad,
    Bird,
    Snake,
    Spider,
    Spirit,
    Mushroom,
    Golem,
    Treant,
    Ore,
    Herb,
    Fungus,
    Chest,
    Banner,
    Fire,
    Cart,
    Demon,
    Undead,
    Person
};

constexpr bool isPet(int look) { return look / 10000 == 15; }  // the numbers of pets begin so

// What its name says it is; else the number chooses one.
Creature creatureNamed(std::string_view name, int number);
uint32_t coatNamed(std::string_view name);         // the colour that its name tells of, or 0
int tintNamed(std::string_view name);              // chooses one where it tells of none; -1 without a name

float heightOf(Creature kind);                     // in points
void paintCreature(Brush brush, Creature kind, int tint, uint32_t coat, int direction, int state, float moment);

}  // namespace art
