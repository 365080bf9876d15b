// A figure of the map behind its Avatar handle: what it does, and the nodes that show it. Drops and traps are
// figures that stand still.
#pragma once
#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/widgets.h"
#include "native/world/ghost.h"
#include "native/world/motion.h"

class Figure final : public Motion::Owner {
public:
    Figure(std::string id, CCNetGhost record, bool own);

    const std::string id;
    const int kind;                                // GHOST_...
    const bool own;
    CCNetGhost ghost;
    Motion motion{*this};
    std::array<int, Const::avatar_attr_max> values{};          // those that others count up and down
    bool onMap = true;

    void update(double ms);
    int value(int slot) const;                     // avatar_...
    void take(CCNetGhost record);                  // another record for the same entity
    void leave();                                  // its nodes go, its values stay
    void place(Tile tile, int direction);
    void revive();                                 // where its record says
    void tellRest();                               // the server, when it has the own figure elsewhere or walking
    void changeStatus(int status, int value);
    bool drawn() const;                            // by the player's settings
    bool walks() const { return kind != Const::GHOST_ITEM && kind != Const::GHOST_TRAP; }
    int number(int key) const { return ghost.NetAttr(key).i(); }
    bool flag(int key) const;                      // true, or a number above 0
    bool isFoe() const;                            // a monster that the player may fight
    bool isBoss() const;

    // Looks
    void dress();                                  // from the record, anew
    void rename();
    void showBlood();                              // for a while
    void flinch();                                 // under a blow
    void setTint(Color color);
    void setShader(std::string_view name);
    float height() const;                          // at which the name stands, over the sprite's origin
    void addEffect(const std::string& key, int effect, int order, Vec2 offset, float scale);
    void remEffect(const std::string& key);
    void layTrap(const std::array<int, 6>& effects);
    void drawRange(int width, int height);

    // A figure's feet stand half a tile to the right of and below the origin of its sprites.
    Node sprite, body, plate, artefact, wingEffect;
    Node plateStand;                               // keeps the plate off those of others
    std::array<Image, 3> dresses;                  // cloth, weapon, wing

private:
    double tileTime(bool running) const override;
    bool mayMove() const override;
    void tileReached() override;
    void stepBegan(Tile to) override;
    void actionBegan() override;
    void actionEnded(int state) override;
    void arrived(Tile wanted, int flag) override;

    void dressMount();
    void dressWing();
    void dressArtefact();
    void build();
    void buildFigure();
    void buildDrop();
    struct Pose {
        int state, direction, frame;
        bool operator==(const Pose&) const = default;
    };
    void pose();                                   // as it is at this moment
    void stand();
    void show(const Pose& pose);
    void sway(bool painted);
    void updateBlood();
    void colorDresses();
    void placePlate();
    void nameDrop();
    void namePlayersRanks();
    Text line(std::string_view name, const std::string& text, float size, Color color);

    std::optional<Tile> restTold_;                 // of the own figure: the server has it standing there
    double clock_ = 0;                             // ms that it has lived, without those in which it was frozen
    Vec2 shownAt_{-1, -1};
    std::optional<Pose> shownPose_;                // nothing: all is to be drawn anew
    int sheetsSeen_ = 0;
    std::array<int, 3> statuses_{};                // hidden and frozen count, invisible is 1 or 0
    double bloodUntil_ = 0, bloodShown_ = 1;
    Node blood_;
    Color tint_;
    bool paralysed_ = false;                       // its colour goes before the tint
    double struckAt_ = -1000;                      // on its own clock
    float ahead_ = 0;                              // of its feet the body is, the way it faces
    bool flushed_ = false;
    std::map<std::string, Node> effects_;
};
using FigureRef = std::shared_ptr<Figure>;
