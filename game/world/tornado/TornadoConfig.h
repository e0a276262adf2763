#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/container/Implements.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class ITornadoConfig {
public:
    virtual ~ITornadoConfig() = default;
    virtual Vector2 MinMaxSpeed() const = 0;
    virtual float ThrowObjectForce() const = 0;
    virtual float GrabObjectRadius() const = 0;
    virtual bool IsImpactPlayer() const = 0;  // on foot
    virtual int DefaultDps() const = 0;       // damage per second to things it holds
    virtual int UnitDps() const = 0;
    virtual int PlayerDps() const = 0;
    virtual int PlayerVehicleDps() const = 0;
    virtual Vector2 PlayerGrabDuration() const = 0;  // minimum and maximum seconds
    virtual float PlayerGrabImmuneDuration() const = 0;
};
struct TornadoConfig : ITornadoConfig {
    Vector2 MinMaxSpeed() const override { return minMaxSpeed; }
    float ThrowObjectForce() const override { return throwObjectForce; }
    float GrabObjectRadius() const override { return grabObjectRadius; }
    bool IsImpactPlayer() const override { return isImpactPlayer; }
    int DefaultDps() const override { return defaultDps; }
    int UnitDps() const override { return unitDps; }
    int PlayerDps() const override { return playerDps; }
    int PlayerVehicleDps() const override { return playerVehicleDps; }
    Vector2 PlayerGrabDuration() const override { return playerGrabDuration; }
    float PlayerGrabImmuneDuration() const override { return playerGrabImmuneDuration; }

    Vector2 minMaxSpeed{0};
    float throwObjectForce = 0;
    bool isImpactPlayer = false;
    float grabObjectRadius = 0;
    int defaultDps = 0;
    int unitDps = 0;
    int playerDps = 0;
    int playerVehicleDps = 0;
    Vector2 playerGrabDuration{0};
    float playerGrabImmuneDuration = 0;

    DESCRIBED(TornadoConfig)
};

struct TornadoTemplateConfig {
    std::string Id;
    const SceneObject* tornadoTemplate = nullptr;

    DESCRIBED(TornadoTemplateConfig)
};
struct TornadoConfigsSet {
    const TornadoTemplateConfig* GetConfig(std::string_view id) const;  // an unknown id gives the first one

    std::vector<TornadoTemplateConfig> tornadoConfigs;

    DESCRIBED(TornadoConfigsSet)
};

}  // namespace game
