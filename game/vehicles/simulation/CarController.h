#pragma once
#include <memory>
#include <vector>

#include "engine/loop/Routine.h"
#include "game/vehicles/simulation/CarConfigs.h"
#include "game/vehicles/simulation/VehicleController.h"
#include "game/vehicles/simulation/ZeroCounter.h"

namespace game {

class CarController_Simplify;
class DamageableObject;
class IPowerUp;
class TrailerController;

/// A car's engine, gearbox, brakes and steering, including help with catching a slide.
class CarController : public VehicleController {
public:
    float SteerWheelMaxAngle = 0;  // degrees, at full steer
    Ref<Transform> SteerWheel;     // the one in the cockpit; may be missing
    bool StartEngineInAwake = false;
    float StartEngineDellay = 0.5f;                // s
    Ref<Transform> TrailerConnectorPosition;       // where a trailer is attached; may be missing
    std::uint32_t TrailerConnectorMask = 0;        // layers of trailers' hitches
    Ref<DamageableObject> EngineDamageableObject;  // the more damaged, the less power it gives; may be missing
    EngineConfig Engine;
    SteerConfig Steer;
    GearboxConfig Gearbox;

    Event<float>& OnStartEngineAction() { return _onStartEngineAction; }  // with the seconds it takes
    Event<>& OnStopEngineAction() { return _onStopEngineAction; }
    Event<>& BackFireAction() { return _backFireAction; }
    Event<int>& OnChangeGearAction() { return _onChangeGearAction; }  // with the new gear

    // Set when a trailer is near or attached.
    Ref<TrailerController> ConnectedTrailer, NearestTrailer;
    bool CanConnectTrailer = false;
    Event<>& OnConnectTrailer() { return _onConnectTrailer; }
    /// Gives the car to the player of a scene made only for driving, or takes it away.
    void EnterInCar();
    static void ExitFromCar();

    bool BlockControl() const { return _blockControl; }  // ignores all controls
    void SetBlockControl(bool blockControl) { _blockControl = blockControl; }
    /// On a starting line: it revs without moving.
    bool WaitStartState() const { return _waitStartState; }
    void SetWaitStartState(bool isWaiting) { _waitStartState = isWaiting; }
    void SetHorizontalInputInWaiting(float input) { _horizontalInputInWaiting = input; }

    bool EngineIsOn() const { return _engineIsOn; }
    float EngineRPM() const { return _engineRpm; }
    void SetEngineRPM(float rpm) { _engineRpm = rpm; }
    float TargetRPM() const { return _targetRpm; }
    float EngineLoad() const { return _engineLoad; }  // -1 (engine braking) to 1 (pulling)
    float EngineHealth() const;                       // 0 to 1
    float MaxRPM() const { return Engine.MaxRPM; }
    float MinRPM() const { return Engine.MinRPM; }
    float CurrentMotorTorque() const;  // share of its maximum
    float CurrentAcceleration() const { return _currentAcceleration; }
    float CurrentBrake() const { return _currentBrake; }
    float CurrentTurbo() const { return _currentTurbo; }
    float BoostAmount() const { return _boostAmount; }  // s
    bool InBoost() const { return _inBoost; }
    bool InHandBrake() const;
    bool InSpeedUp() const { return static_cast<bool>(_inSpeedUp); }
    bool AbsIsActive() const { return _absIsActive; }
    float CurrentSteerAngle() const { return _currentSteerAngle; }  // degrees
    int CurrentGear() const { return _currentGear; }                // -1 reverse, 0 neutral, 1 and up
    void SetCurrentGear(int gear);
    float CurrentGearRatio() const { return _allGearsRatio[static_cast<std::size_t>(_currentGear + 1)]; }
    bool InChangeGear() const { return _changeGearTimer > 0; }
    const CarController_Simplify* CarControllerSimplify() const { return _simplify; }  // nullptr: not simplified yet

    void StartEngine();
    void StopEngine();
    void NextGear();
    void PrevGear();
    void AddPowerUp(std::shared_ptr<IPowerUp> powerUp);
    void RemovePowerUp(const std::shared_ptr<IPowerUp>& powerUp);
    const std::vector<std::shared_ptr<IPowerUp>>& PowerUps() const { return _powerUps; }

    void SetSimplify(bool isSimplify) override;
    /// Stops both models while other code moves its body.
    void StopSimplified();
    void UpdatePhysics(bool forceUpdate, float deltaTime) override;
    void UpdateView(float deltaTime) override;
    void ResetVehicle() override;
    void Slip() override { StopEngine(); }

protected:
    void OnCreated() override;
    void OnDisabled() override;
    float HorizontalControl() const;  // the current steering input

private:
    Routine StartEngineRoutine();
    void UpdateEngine(float deltaTime);
    void WaitForStart();
    void ReadControls();
    void UpdateCutOff(float deltaTime);  // at excessive revs, it gets no fuel for a moment
    void UpdateRevs(float deltaTime);
    float DrivenRpm() const;  // of the driven wheels
    void UpdateTurboAndBoost(float deltaTime);
    void BackFire();
    void UpdateTransmission(float deltaTime);
    void DriveWheels();
    void ShiftByItself();
    void UpdateBrakes();
    void UpdateSteering(float deltaTime);
    void HelpToTurn(float deltaTime);
    float YawRate() const;
    void SetYawRate(float rate);

    CarController_Simplify* _simplify = nullptr;
    Event<float> _onStartEngineAction;
    Event<> _onStopEngineAction, _backFireAction, _onConnectTrailer;
    Event<int> _onChangeGearAction;
    float _steerWheelStartAngle = 0;
    bool _blockControl = false;
    bool _waitStartState = false;
    float _horizontalInputInWaiting = 0;

    bool _engineIsOn = false;
    Routine _startRoutine;
    float _engineRpm = 0, _targetRpm = 0, _engineLoad = 0;
    float _maxMotorTorque = 0;  // per driven wheel
    float _cutOffTimer = 0;
    bool _inCutOff = false;
    float _currentAcceleration = 0, _currentBrake = 0, _currentTurbo = 0;
    float _boostAmount = 0;
    bool _inBoost = false;
    std::vector<std::shared_ptr<IPowerUp>> _powerUps;
    ZeroCounter _inSpeedUp;

    float _prevSteerAngle = 0, _currentSteerAngle = 0;
    std::vector<GroundlessDriveReceiver*> _steeringReceivers;
    bool _absIsActive = false;

    float _changeGearTimer = 0;
    std::vector<float> _allGearsRatio{0, 0};  // reverse, neutral, first gear …
    std::vector<VehicleDriveReceiver*> _driven;
    int _currentGear = 0;

    DESCRIBED(CarController)
};

}  // namespace game
