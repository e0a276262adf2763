#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class INpcBlueprint;
class IUnit;
struct UnitAgentConfig;
struct UnitPreset;

/// Makes units or takes them from the pool, and returns them there.
class IUnitFactory {
public:
    virtual ~IUnitFactory() = default;
    virtual Event<IUnit*>& OnSpawnUnit() = 0;
    virtual Event<IUnit*>& OnReturnUnit() = 0;
    virtual Event<IUnit*>& OnSpawnPlayer() = 0;
    virtual IUnit* Player() const = 0;  // nullptr before the first spawn
    virtual Task<> PrewarmNpcAsync(int count) = 0;
    virtual Task<> PrewarmAgentsAsync(std::vector<const UnitAgentConfig*> agents) = 0;
    virtual IUnit* SpawnPlayer(const UnitPreset& preset, Vector3 position, Quaternion rotation,
                               float healthNormalized) = 0;
    virtual IUnit* SpawnNpc(INpcBlueprint& blueprint) = 0;
    /// Gives an NPC the blueprint's behaviour and weapon, even during play.
    virtual void Equip(IUnit& unit, const INpcBlueprint& blueprint) = 0;
    virtual void Return(IUnit* unit) = 0;
};

}  // namespace game
