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

/// Spreads the creation of many NPCs over several frames: four in the first, three in each later one.
class SpawnPacing {
public:
    bool IsFrameFull() {  // called after each NPC
        const bool isFull = _spawned >= 3;
        _spawned = isFull ? 1 : _spawned + 1;
        return isFull;
    }

private:
    int _spawned = 0;
};

struct StageEnemies {
    /// Switches on the AI of an enemy that has waited for the stage to begin.
    static void Activate(IUnit* enemy);
    /// The enemies have lost: they stop fighting and run away from that place until the routine is stopped.
    static Routine Flee(std::vector<Ref<IUnit>> enemies, Vector3 from);
    /// Waits until dying enemies have fallen.
    static Task<> ReturnAsync(IUnitFactory* unitFactory, std::vector<Ref<IUnit>> enemies);
};

}  // namespace game
