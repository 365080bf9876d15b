// All that stands on the map, behind NetCC and CCGhostManager.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "native/world/figure.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"

struct World {
    std::unique_ptr<WorldMap> map;
    std::vector<FigureRef> figures;                // in order of arrival, without the own one
    std::unordered_map<std::string, FigureRef> byId;           // the own one too
    FigureRef own;
    std::string selected;
    int area = -1;                                 // under the own figure
    double updated = -1;                           // when, by the clock
    Vec2 aside;                                    // of the own figure, where the camera looks
    std::optional<double> shakesAt;                // by the clock too
    std::function<void(const NetCC::Step&)> sendStep;
    std::function<void(Tile, int direction)> sendRest;

    FigureRef find(const Value& id) const {
        auto found = byId.find(id.str());
        return found == byId.end() ? nullptr : found->second;
    }
};
World& world();

// The nodes that show it. They outlive the scenes to which they are added.
namespace Stage {

Node view();
Node floor();                                      // under everything that stands
Node drops();
Node figures();                                    // lower ones cover higher ones
Node above();
void look(Vec2 at);                                // the camera
void watchFight(double ms);                        // the same, on the own figure and towards whom it fights
void keepPlatesApart(double ms);
int depth(float y);                                // z in figures()

}  // namespace Stage
