#pragma once

namespace game {

/// The current input of a vehicle's driver.
class ICarControl {
public:
    virtual ~ICarControl() = default;
    virtual float Acceleration() const = 0;  // 0 to 1; starts an engine that is off
    virtual float BrakeReverse() const = 0;  // 0 to 1; acts as the throttle in reverse gear
    virtual float Horizontal() const = 0;    // -1 (left) to 1
    virtual float Pitch() const = 0;         // only for bikes
    virtual bool HandBrake() const = 0;
    virtual bool Boost() const = 0;
};

/// Input written by the vehicle's owner.
class ChangableCarControl final : public ICarControl {
public:
    float Acceleration() const override { return _acceleration; }
    void SetAcceleration(float acceleration) { _acceleration = acceleration; }
    float BrakeReverse() const override { return _brakeReverse; }
    void SetBrakeReverse(float brakeReverse) { _brakeReverse = brakeReverse; }
    float Horizontal() const override { return _horizontal; }
    void SetHorizontal(float horizontal) { _horizontal = horizontal; }
    float Pitch() const override { return _pitch; }
    void SetPitch(float pitch) { _pitch = pitch; }
    bool HandBrake() const override { return _handBrake; }
    void SetHandBrake(bool handBrake) { _handBrake = handBrake; }
    bool Boost() const override { return _boost; }
    void SetBoost(bool boost) { _boost = boost; }

private:
    float _acceleration = 0, _brakeReverse = 0, _horizontal = 0, _pitch = 0;
    bool _handBrake = false, _boost = false;
};

}  // namespace game
