#pragma once
#include <cstdint>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class IShelterConfigurations {
public:
    virtual ~IShelterConfigurations() = default;
    virtual std::uint32_t EnvironmentLayers() const = 0;
    virtual float MinimalHeight() const = 0;
    virtual float MaxLength() const = 0;
    virtual float Radius() const = 0;
};
struct ShelterConfigurations : IShelterConfigurations {
    using Implemented = InterfaceList<IShelterConfigurations>;
    std::uint32_t EnvironmentLayers() const override { return environmentLayers; }
    float MinimalHeight() const override { return minimalHeight; }
    float MaxLength() const override { return maxLength; }
    float Radius() const override { return radius; }

    std::uint32_t environmentLayers = 0;  // layers that stop shots
    float minimalHeight = 0;              // m; lower surfaces aren't cover
    float radius = 0;                     // m, of a place behind the shelter
    float maxLength = 0;                  // m; longer surfaces are split

    DESCRIBED(ShelterConfigurations)
};

}  // namespace game
