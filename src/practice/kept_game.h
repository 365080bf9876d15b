// The practice game in a file of the player's own: written some seconds after something has changed and at the end, read at
// the next start.
#pragma once
#include <string>

namespace Practice {

class Game;

class KeptGame {
public:
    KeptGame(Game& game, std::string file);
    ~KeptGame();

    void look();                                   // as often as one likes
    const std::string& setAside() const { return setAside_; }      // the new name of a file that could not be read

private:
    void read();
    void write();

    Game& game_;
    std::string file_, written_, setAside_;
    double nextLook_ = 0;                          // ms
};

}  // namespace Practice
