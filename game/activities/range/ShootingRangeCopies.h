#pragma once

namespace engine {
class IObjectResolver;
class SceneObject;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

struct ShootingRangeCopies {
    /// Creates an active copy that has its services.
    static SceneObject* Make(IObjectResolver& resolver, const SceneObject& prefab, Transform* parent = nullptr);
};

}  // namespace game
