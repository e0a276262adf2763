#pragma once

namespace game {

/// How a vehicle is driven at present.
class IVehicleInput {
public:
    virtual ~IVehicleInput() = default;
    virtual float Steer() const = 0;         // -1 (left) to 1
    virtual float Acceleration() const = 0;  // -1 (back) to 1
    virtual float Brake() const = 0;         // 0 to 1; the handbrake above 0.5
    virtual void SetInput(float acceleration, float steer, float brake) = 0;
    virtual void Reset() = 0;
};
class IVehicleView {
public:
    virtual ~IVehicleView() = default;
    virtual void SetForceDisable(bool forceDisable) = 0;  // not drawn
};

}  // namespace game
