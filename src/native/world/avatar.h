// The drawn figure of an entity: what it does and how it looks.
//
// An Avatar is a handle. Once the entity has left, its nodes are gone and its orders do nothing, while its values stay
// readable. Tiles are those of the map, directions 0 up and clockwise.
#pragma once
#include <memory>
#include <optional>
#include <string_view>

#include "engine/widgets.h"
#include "native/world/ghost.h"
#include "native/world/tile.h"

class Figure;

class Avatar {
public:
    Avatar() = default;                            // nothing
    explicit Avatar(std::shared_ptr<Figure> figure) : figure_(std::move(figure)) {}
    explicit operator bool() const { return figure_ != nullptr; }
    friend bool operator==(const Avatar& a, const Avatar& b) { return a.figure_ == b.figure_; }

    CCNetGhost getNetGhost() const;
    Value NetAttr(int key) const { return getNetGhost().NetAttr(key); }
    int PAttr(int slot) const;                     // avatar_...
    void addPAttr(int slot, int change) const;

    // Walking. Event 22 tells the own figure's arrival (tile asked for, flag), event 47 a follower's.
    void startAutoMoveToPos(int x, int y, int flag = 0) const;   // or as near as a way leads
    void moveToPos(int x, int y) const { startAutoMoveToPos(x, y); }
    void autoMoveOneStep(int x, int y) const;      // one action toward the tile, without an arrival
    void clearAutoMove() const;
    void moveInDirection(int direction) const;     // on and on, along walls too; -1 lets go
    void addWalkPath(int direction, int tiles) const;            // after what is queued already
    std::optional<Tile> findAttackPosition(const Value& ghostId, int range) const;   // a free one, the nearest

    // Actions. Event 28 tells the own figure's state whenever an action has ended.
    // Walk and run go to the tile.
    void handleNotifyUseSkill(int state, int x, int y, double ms, int = -1, int = -1, int repeat = 1) const;
    void handleNotifyHitBack(int x, int y, int state, double ms) const;
    void handleNotifyTurn(int direction) const;
    void handleNotifyStop(int direction, int x, int y) const;    // 0, 0: where it stands
    void handleNotifyDie(int = 0) const;
    void handleNotifyRelive() const;
    void nextAction() const;
    void remAllAction() const;                     // what is queued
    void doIdle() const;
    void handleStatusChange(int status, int value) const;        // hidden and frozen count up and down, invisible is 1 or 0

    // Nodes. The sprite stands on the tile; what is added to getSprite2() goes behind the body below 0.
    Node getSprite() const;
    Node getSprite2() const;
    Node getNameSprite() const;
    Node getDressSprite(int part) const;           // 0 cloth, 1 weapon, 2 wing
    Node getWingEffectSprite() const;
    Node getFaBaoSprite() const;
    float getCurHeight() const;                    // where the name plate stands

    // Looks, drawn anew from the value record.
    void handleAvatarChange() const;
    void handleFabaoChange() const { handleAvatarChange(); }
    void handleWingEffectChange() const { handleAvatarChange(); }
    void handleNotifyMount() const { handleAvatarChange(); }
    void updateName(bool = false) const;
    void setItemName() const { updateName(); }
    void updateFaBaoPos() const;
    void showBloodBar(double change = 0, bool forced = false) const;          // for a while
    void setShowHide(bool shown) const;
    void setShaderName(std::string_view name) const;             // "Shader_mabi", "Shader_shihua", "" for none
    void setColor(Color color = {}) const;

    // One effect a key: a second one takes the first one's place. Below 0 it lies under the figure.
    void addEffect(const Value& key, int effect, int order, float x = 0, float y = 0, float scale = 0, bool = false, bool = false) const;
    void remEffect(const Value& key) const;

    // Traps. A loop of 1 lasts as long as the trap.
    void initEffectIds(int appearing, int then, int top, int bottom, int topLoop = 1, int bottomLoop = 1) const;
    void initRangePars(int, int width, int height) const;

private:
    std::shared_ptr<Figure> figure_;
};
