// A monster's picture in an image. While the picture is missing, its figure stands on a cell of some quality.
//
//     showMonsterHead(cell.get("img_head"), getMonster(id));
#pragma once
#include <string>

#include "core/value.h"
#include "engine/node.h"

void showMonsterPicture(Node image, const std::string& picture, const Value& monster, int quality = 5);
void showMonsterHead(Node image, const Value& monster);
void showCardPicture(Node image, const Value& card);       // of a divine card's monster, on a cell of its grade
