#pragma once
#include <span>

#include "engine/base/Event.h"
#include "engine/base/ReactiveCollection.h"

namespace game {
using namespace engine;

class IUnit;
class NpcController;

class INpcProvider {
public:
    virtual ~INpcProvider() = default;
    virtual IReadOnlyReactiveCollection<NpcController*>& ActiveEnemy() = 0;
    virtual IReadOnlyReactiveCollection<NpcController*>& TakingDamageNpc() = 0;
    virtual std::span<IUnit* const> AliveEnemies() const = 0;   // active NPCs, including dead ones
    virtual std::span<IUnit* const> AliveNpcUnits() const = 0;  // active NPCs, including dead ones
    virtual IReadOnlyReactiveCollection<NpcController*>& ActiveNPC() = 0;
    virtual void Activate(NpcController* npc) = 0;
    virtual void Disable(NpcController* npc) = 0;
    virtual void Forget(NpcController* npc) = 0;  // it is being destroyed
    virtual void AddTakingDamageNpc(NpcController* npc) = 0;
};
/// The units that NPCs can target.
class INpcTargetsStorage {
public:
    virtual ~INpcTargetsStorage() = default;
    virtual std::span<IUnit* const> Targets() const = 0;
    virtual Event<IUnit*>& OnTargetRemove() = 0;
    virtual Event<IUnit*>& OnTargetAdd() = 0;
    virtual void Add(IUnit* unit) = 0;
    virtual void Remove(IUnit* unit) = 0;
    virtual void Clear() = 0;
    /// For his return after a defeat: everyone now around leaves him alone until he walks off or fights.
    virtual void Spare(IUnit* unit) = 0;
    virtual bool IsSpared(const IUnit* unit, const IUnit& by) = 0;
};

}  // namespace game
