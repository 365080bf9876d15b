// The practice game in a file of the player's own: written some seconds after something has changed and at the end, read at
// the next start. While one client keeps it, a second one only reads it.
#pragma once
#include <string>

#include "engine/files.h"

namespace Practice {

class Game;

class KeptGame {
public:
    KeptGame(Game& game, std::string file);
    ~KeptGame();

    void look();                                   // as often as one likes
    std::string takeNews();                        // what the player must know of it, once; mostly nothing

private:
    void read();
    void write();

    Game& game_;
    std::string file_, written_, news_;
    Files::Lock lock_;                             // held by the client that keeps the game
    bool isKeeper_ = true, toldOfFailure_ = false;
    double nextLook_ = 0;                          // ms
};

}  // namespace Practice
