#pragma once

namespace game {

class IUnit;

/// All units by their ids. None ever leaves: pooled ones keep theirs.
struct UnitStorage {
    static void Register(IUnit* unit);  // gives it its id
    static IUnit* Get(int id);          // nullptr: none has it
};

}  // namespace game
