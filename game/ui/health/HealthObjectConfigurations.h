#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class IHealthObjectConfigurations {
public:
    virtual ~IHealthObjectConfigurations() = default;
    virtual Vector3 UnitHeadOffset() const = 0;
    virtual Vector3 VehicleHealthBarOffset() const = 0;
};
/// Where health bars are placed.
struct HealthObjectConfigurations : IHealthObjectConfigurations {
    using Implemented = InterfaceList<IHealthObjectConfigurations>;
    Vector3 UnitHeadOffset() const override { return unitHealthOffset; }
    Vector3 VehicleHealthBarOffset() const override { return vehicleHealthBarOffset; }

    Vector3 unitHealthOffset{0};
    Vector3 vehicleHealthBarOffset{0};

    DESCRIBED(HealthObjectConfigurations)
};

}  // namespace game
