#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitFactory;

/// Spreads the spawning of many NPCs over time: four in the first frame, then three per frame.
class SpawnPacing {
public:
    bool IsFrameFull() {  // call it after each of them
        const bool isFull = _spawned >= 3;
        _spawned = isFull ? 1 : _spawned + 1;
        return isFull;
    }

private:
    int _spawned = 0;
};

struct StageEnemies {
    /// Makes an enemy that has only been standing there think and fight.
    static void Activate(IUnit* enemy);
    /// For the losing side: they stop fighting and run away from that place until the routine is stopped.
    static Routine Flee(std::vector<Ref<IUnit>> enemies, Vector3 from);
    /// Those who have beaten the player stay until he is brought away. Dying enemies can finish falling first.
    static Task<> ReturnAsync(IUnitFactory* unitFactory, std::vector<Ref<IUnit>> enemies);
    /// Waits until the player has left this place or has been brought elsewhere, so that nothing vanishes before his
    /// eyes.
    static Task<> UntilGone(Ref<IUnit> player);
    static Until UntilRevived(Ref<IUnit> player);  // or gone
};

}  // namespace game
