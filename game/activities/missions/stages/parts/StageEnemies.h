#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitFactory;

/// Spreads the making of many NPCs: four in the first frame, three in each later one.
class SpawnPacing {
public:
    bool IsFrameFull() {  // asked after each of them
        const bool isFull = _spawned >= 3;
        _spawned = isFull ? 1 : _spawned + 1;
        return isFull;
    }

private:
    int _spawned = 0;
};

struct StageEnemies {
    /// An enemy that only stood there until the stage began thinks and fights from now on.
    static void Activate(IUnit* enemy);
    /// They have lost: none of them fights any more, and each runs away from there until the routine is stopped.
    static Routine Flee(std::vector<Ref<IUnit>> enemies, Vector3 from);
    /// Enemies that are dying are let fall first.
    static Task<> ReturnAsync(IUnitFactory* unitFactory, std::vector<Ref<IUnit>> enemies);
};

}  // namespace game
