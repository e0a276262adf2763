/*
 * Declares how a spawner tells the factory which NPC to make: ids, a pose and a last
 * initialization step. A blueprint is itself such a step, so one can be put among the actions of
 * another.
 */
#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct AgentBehaviourId;
class IUnit;
struct SkinId;
struct UnitId;
struct WeaponId;

class INpcInitializationAction {
public:
    virtual ~INpcInitializationAction() = default;
    virtual void InvokeInitialize(IUnit* unit) = 0;
};

/// The unit factory's instructions for making an NPC.
class INpcBlueprint : public INpcInitializationAction {
public:
    virtual const game::UnitId& UnitId() const = 0;
    virtual const game::SkinId& SkinId() const = 0;
    virtual const game::WeaponId& WeaponId() const = 0;
    virtual const game::AgentBehaviourId& AgentBehaviourId() const = 0;
    virtual Vector3 Position() const = 0;
    virtual Quaternion Rotation() const = 0;
};

}  // namespace game
