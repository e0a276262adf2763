#pragma once
#include <vector>

namespace game {

class IUnit;

/// All units by their ids. None ever leaves: pooled ones keep theirs.
struct UnitStorage {
    static void Register(IUnit* unit);  // gives it its id
    static IUnit* Get(int id);          // nullptr: none has it, or it went with its scene
    static std::vector<IUnit*> All();   // that exist, pooled ones too
};

}  // namespace game
