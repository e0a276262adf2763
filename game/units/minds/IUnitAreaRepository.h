#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IUnit;

/// Places reserved by NPCs, identified by the hash of their memory.
class IUnitAreaRepository {
public:
    virtual ~IUnitAreaRepository() = default;
    virtual void ReservePosition(Vector3 position, int memoryHash) = 0;
    virtual void ReleasePosition(int memoryHash) = 0;
    virtual bool CanReservePosition(Vector3 position, int memoryHash) const = 0;
};
/// Counts the attackers of an enemy, as only a limited number may attack at once.
class INpcAttackersRepository {
public:
    virtual ~INpcAttackersRepository() = default;
    virtual bool TryReserveAttackSlot(IUnit* unit) = 0;
    virtual void ReleaseAttackSlot(IUnit* unit) = 0;
};

}  // namespace game
