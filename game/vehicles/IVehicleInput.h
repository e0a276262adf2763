#pragma once

namespace game {

/// The driver's current input.
class IVehicleInput {
public:
    virtual ~IVehicleInput() = default;
    virtual float Steer() const = 0;         // -1 (left) to 1
    virtual float Acceleration() const = 0;  // -1 (backwards) to 1
    virtual float Brake() const = 0;         // 0 to 1; above 0.5 it is the handbrake
    virtual void SetInput(float acceleration, float steer, float brake) = 0;
    virtual void Reset() = 0;
};
class IVehicleView {
public:
    virtual ~IVehicleView() = default;
    virtual void SetForceDisable(bool forceDisable) = 0;  // not drawn
};

}  // namespace game
