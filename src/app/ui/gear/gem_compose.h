// Composing all loose gems upwards at one stroke: what it would cost, the question, and the glow of the link that offers it.
//
//     compose.showGlow(link, gems);               // after each change of the gems
//     link.onClick([...] { compose.offer(gems); });
#pragma once
#include <string>
#include <vector>

#include "engine/node.h"

struct GemCompose {                                // in this order
    std::vector<int> colours;
    int topLevel = 0;                              // the highest that it makes
    int perStep = 0;                               // so many gems make one of the next level
    Value (*gemOf)(int colour, int level);         // its item id, which is also that of its recipe
    std::string question;                          // its blanks: the cost's colour, and the cost
    int check = 0;                                 // the kind of question that the player can silence
    int request = 0;

    struct Stack {
        int colour = 0, level = 0, count = 0;
    };
    double cost(const std::vector<Stack>& gems) const;         // in money; what one level makes goes on into the next
    void offer(const std::vector<Stack>& gems) const;
    void showGlow(Node link, const std::vector<Stack>& gems) const;        // while there is something to compose, and money for it
};
