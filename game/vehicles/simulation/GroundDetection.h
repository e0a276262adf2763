#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
class SceneObject;
}  // namespace engine

namespace game {
using namespace engine;

enum class GroundType { Default, Asphalt, Ground, Sand, Gravel, Dirt, Desert };
DESCRIBE_ENUM(GroundType, Default, Asphalt, Ground, Sand, Gravel, Dirt, Desert)

/// What a kind of ground does to wheels.
struct GroundConfig {
    std::string Caption;
    game::GroundType GroundType = game::GroundType::Default;
    Ref<ParticleSystem> IdleParticles, SlipParticles;  // of wheels that roll, and that slip; may be absent
    bool TemperatureDependent = false;                 // only tyres that have slipped for a while smoke
    bool SpeedDependent = false;                       // more of them at speed
    float WheelStiffness = 0;                          // factor on the tyres' grip

    DESCRIBED(GroundConfig)
};

/// Something of the scene that tells what ground it is.
class IGroundEntity : public Component {
public:
    virtual std::shared_ptr<const GroundConfig> GetGroundConfig(Vector3 position) const = 0;
};
class ObjectGroundEntity : public IGroundEntity {
public:
    game::GroundType GroundType = game::GroundType::Default;
    std::shared_ptr<const GroundConfig> GetGroundConfig(Vector3 position) const override;

private:
    DESCRIBED(ObjectGroundEntity)
};

/// The scene's kinds of ground. A scene without one gets the vehicles' own.
class GroundDetection : public Component {
public:
    GroundType DefaultGroundType = GroundType::Asphalt;
    std::vector<GroundConfig> Configs;
    bool DontDestroyOnLoad = false;  // survives scene loads

    static std::shared_ptr<const GroundConfig> GetDefaultGroundConfig();
    static std::shared_ptr<const GroundConfig> GetGroundConfig(GroundType type);
    static const IGroundEntity* GetGroundEntity(const SceneObject& object);  // nullptr: none

protected:
    void OnCreated() override;

private:
    std::shared_ptr<const GroundConfig> Find(GroundType type) const;

    OrderedMap<GroundType, std::shared_ptr<const GroundConfig>> _configsDict;
    std::shared_ptr<const GroundConfig> _defaultGroundConfig;
    std::unordered_map<int, Ref<IGroundEntity>> _groundsDictionary;  // by the objects' ids; empty: it tells nothing

    DESCRIBED(GroundDetection)
};

}  // namespace game
