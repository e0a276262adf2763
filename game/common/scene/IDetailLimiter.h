#pragma once

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

/// Keeps a new object within the detail allowed by the device's quality level, now and later.
class IDetailLimiter {
public:
    virtual ~IDetailLimiter() = default;
    virtual void LimitShaders(SceneObject& object) = 0;  // for effects and other pooled things
    virtual void LimitLods(SceneObject& object) = 0;     // for people and cars
};

}  // namespace game
