#pragma once

namespace engine {
class IObjectResolver;
class SceneObject;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

struct ShootingRangeCopies {
    /// With its services, and active.
    static SceneObject* Make(IObjectResolver& resolver, const SceneObject& prefab, Transform* parent = nullptr);
};

}  // namespace game
