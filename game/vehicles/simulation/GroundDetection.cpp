/*
 * Answers which ground settings apply to a type or an object, through one shared instance.
 * OnCreated registers the instance and copies its configs into a lookup table, so later changes to
 * Configs have no effect. The static methods then read that table, and they differ in what they do
 * when no instance exists.
 */
#include "game/vehicles/simulation/GroundDetection.h"

#include "engine/base/Log.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/Settings.h"

namespace game {
namespace {

Ref<GroundDetection> s_instance;

}  // namespace

DESCRIBE(GroundConfig, Caption, GroundType, IdleParticles, SlipParticles, TemperatureDependent, SpeedDependent,
         WheelStiffness)
DESCRIBE(ObjectGroundEntity, GroundType)
DESCRIBE(GroundDetection, DefaultGroundType, Configs, DontDestroyOnLoad)

std::shared_ptr<const GroundConfig> ObjectGroundEntity::GetGroundConfig(Vector3) const {
    return GroundDetection::GetGroundConfig(GroundType);
}

void GroundDetection::OnCreated() {
    if (s_instance) return Destroy();
    s_instance = this;
    if (DontDestroyOnLoad) Object().KeepAcrossScenes();
    for (const GroundConfig& config : Configs) {
        // The first config of a type wins.
        if (_configsDict.Find(config.GroundType) != nullptr) {
            Log::Error("Has duplicate type configs");
        } else {
            _configsDict[config.GroundType] = std::make_shared<const GroundConfig>(config);
        }
    }
    // This has to follow the loop. If the default type has no config either, the result is null,
    // and so is a later lookup of an unknown type.
    _defaultGroundConfig = Find(DefaultGroundType);
}

std::shared_ptr<const GroundConfig> GroundDetection::Find(GroundType type) const {
    const auto* found = _configsDict.Find(type);
    return found != nullptr ? *found : _defaultGroundConfig;
}

std::shared_ptr<const GroundConfig> GroundDetection::GetDefaultGroundConfig() {
    if (!s_instance) {
        const SceneObject* source = B::ResourcesSettings().DefaultGroundDetection;
        if (source == nullptr) return nullptr;
        // The clone's OnCreated is expected to set s_instance, which is why it is tested again
        // below.
        SceneObject::Clone(*source);
    }
    return s_instance ? s_instance->_defaultGroundConfig : nullptr;
}

std::shared_ptr<const GroundConfig> GroundDetection::GetGroundConfig(GroundType type) {
    if (s_instance) return s_instance->Find(type);
    Log::Error("Scene without GroundDetection");
    return std::make_shared<const GroundConfig>();
}

const IGroundEntity* GroundDetection::GetGroundEntity(const SceneObject& object) {
    if (!s_instance) {
        Log::Error("Scene without GroundDetection");
        return nullptr;
    }
    const auto [at, isNew] = s_instance->_groundsDictionary.try_emplace(object.InstanceId());
    // Objects without a ground entity are remembered too, which saves repeated searches; an entity
    // added to the object after its first lookup isn't noticed.
    if (isNew) at->second = object.Get<IGroundEntity>();
    return at->second.Get();
}

}  // namespace game
