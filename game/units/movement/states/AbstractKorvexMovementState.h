#pragma once
#include "engine/base/Lifetime.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "game/common/IStateMachine.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitMovementSettings;
class PositionOnSurfaceController;

/// The base of the states for a person on his feet, in the air, or lying down. Directions are horizontal.
class KorvexMovementState : public Lifetime, public IBaseState {
public:
    explicit KorvexMovementState(IUnit* unit);
    ~KorvexMovementState() override;
    bool IsGrounded() const;
    IUnitMovementSettings* Settings() const;
    virtual void Move(Vector3 moveDirection, Vector3 lookDirection, float deltaTime) = 0;
    void OnUpdate(float deltaTime) override;
    void OnFixedUpdate(float) override {}

protected:
    void TrySetWalkingSurface();  // the player remembers what he is standing on
    IUnit* Unit;

private:
    Ref<PositionOnSurfaceController> _surfaceController;  // may be absent
};

template <class TSettings> class AbstractKorvexMovementState : public KorvexMovementState {
public:
    AbstractKorvexMovementState(IUnit* unit, const TSettings& config) : KorvexMovementState(unit), Config(config) {}

protected:
    const TSettings& Config;
};

}  // namespace game
