#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/units/movement/states/AbstractKorvexMovementState.h"
#include "game/units/movement/states/MovementStateSettings.h"

namespace game {

class ICoroutineContainer;
class ISignalObservable;
class IUnitState;
class PlayerAcrobaticInputListener;
class UnitAnimationsStyle;
struct MovementSpeed;
struct MovementStats;

/// Standing, walking, running. Root motion carries the body along; this state turns it and sets the speed.
class KorvexGroundedMovementState final : public AbstractKorvexMovementState<KorvexGroundedMovementStateSettings> {
public:
    KorvexGroundedMovementState(IUnit* unit, const KorvexGroundedMovementStateSettings& config,
                                ISignalObservable* signalObservable);
    ~KorvexGroundedMovementState();
    void Enter() override;
    void Exit() override;
    void Move(Vector3 moveDirection, Vector3 lookDirection, float deltaTime) override;

private:
    void RunOn();
    void ResetSeat();
    void UpdateRoot(Vector3 rootPosition, Quaternion rootRotation);
    void ArriveFromTeleport(float deltaTime);
    void TurnTo(Vector3 direction, float factor);
    void UpdateAnimation(const MovementSpeed& speed, float deltaTime);
    bool RunsAgainstWall(float deltaTime);
    void JumpRequested();
    void SitToVehicleRequested();
    bool CanStartSpecialIdleAnimation() const;
    void TryStartSpecialIdle(UnitAnimationsStyle& style);
    Routine SpecialIdleRoutine();
    const MovementStats& Stats() const;
    void SetAnimatorFloat(int parameter, float value, float damping, float deltaTime);

    ISignalObservable* _signalObservable;
    ICoroutineContainer* _specialIdleLauncherRoutine = nullptr;
    float _switchToSpecialIdleDelay = 0;  // s
    float _rotationMagnitude = 0;
    Vector3 _velocity{0};  // as measured in the last update
    float _inputSmooth = 0;
    float _stuckFor = 0;  // s
    Ref<PlayerAcrobaticInputListener> _acrobaticInput;
    float _sprintWeight = 0;   // 0..1
    float _sinceTeleport = 0;  // s, until his arrival is complete
    Vector3 _lastPosition{0};
    Vector3 _lastCharacterAngle{0};
    Vector2 _relativeInput{0};  // side, forward
    Vector3 _moveDirection{0};
    IUnitState* _unitState = nullptr;
    Subscriptions _subscriptions;  // only while he is in this state
};

}  // namespace game
