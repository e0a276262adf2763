#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitFactory;

/// Moves the player every frame, and everyone else every other frame.
class UnitsMovementManager final : public Implements<ITickable> {
public:
    explicit UnitsMovementManager(IUnitFactory* factory);
    void UnitSpawned(IUnit* unit);
    void UnitDestroyed(IUnit* unit);
    void Tick() override;

private:
    Ref<IUnit> _player;
    std::vector<Ref<IUnit>> _enemy;  // everyone but the player
};

}  // namespace game
