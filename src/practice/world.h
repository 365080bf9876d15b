// What stands where in the practice game, and what the player carries. Maps, the links between them, monsters
// and people are those of the design tables.
#pragma once
#include <map>
#include <string>

#include "core/value.h"

class PracticeWorld {
public:
    PracticeWorld();

    // All that the server knows, as "res/practice/start.json" begins it.
    Value state;

    // Does what a step of a rule names, and answers the steps that follow from it.
    Value act(const std::string& name, const Value& argument);

private:
    struct Place { std::string map; int x = 0, y = 0; };
    Place find(const std::string& id) const;
    Place here() const;

    Value go(const Value& id);
    Value arrive(const Value& login);
    Value back(const Value&);
    Value sight(const Value&);
    Value talk(const Value& npc);
    Value drop(const Value& item);
    Value pick(const Value& drops);
    Value give(const Value& item);
    Value items(const Value& container);
    Value share(const Value& realId);
    Value take(const Value& item);
    Value use(const Value& item);
    Value move(const Value& way);
    int freeSlot(int container) const;
    Value strengthen(const Value& place);
    Value attributes(const Value& changes);
    Value strike(const Value& cast);
    Value rest(const Value&);
    Value revive(const Value& way);
    void fill(const std::string& map);

    std::string filled_;                           // the map of the next two
    Value around_;                                 // its monsters, as the player sees them
    std::map<std::string, double> fallen_;         // when those died that lie there, ms
    Value maps_, links_, npcs_, monsters_, equips_;
    int lastId_ = 0;
};
