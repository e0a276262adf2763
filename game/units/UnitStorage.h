#pragma once
#include <vector>

namespace game {

class IUnit;

/// All units by their ids. None is ever removed: pooled ones keep their ids.
struct UnitStorage {
    static void Register(IUnit* unit);  // gives it its id
    static IUnit* Get(int id);          // nullptr: unknown id, or the unit went with its scene
    static std::vector<IUnit*> All();   // all that exist, including pooled ones
};

}  // namespace game
