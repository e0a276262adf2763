#pragma once

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

/// Keeps what a new object shows within the device's quality level, from then on.
class IDetailLimiter {
public:
    virtual ~IDetailLimiter() = default;
    virtual void LimitShaders(SceneObject& object) = 0;  // effects and other pooled things
    virtual void LimitLods(SceneObject& object) = 0;     // people and cars
};

}  // namespace game
