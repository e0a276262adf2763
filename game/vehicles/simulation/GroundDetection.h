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

/// The effect of a kind of ground on wheels.
struct GroundConfig {
    std::string Caption;
    game::GroundType GroundType = game::GroundType::Default;
    Ref<ParticleSystem> IdleParticles, SlipParticles;  // of rolling and of slipping wheels; may be missing
    bool TemperatureDependent = false;                 // tyres only smoke after slipping for a while
    bool SpeedDependent = false;                       // more particles at speed
    float WheelStiffness = 0;                          // multiplies the tyres' grip

    DESCRIBED(GroundConfig)
};

/// A scene object that knows its kind of ground.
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

/// The scene's kinds of ground. Scenes without this component use the vehicles' own.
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
    std::unordered_map<int, Ref<IGroundEntity>> _groundsDictionary;  // by object id; empty: the object doesn't say

    DESCRIBED(GroundDetection)
};

}  // namespace game
