#pragma once

namespace engine {
class IObjectResolver;
class SceneObject;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

struct ShootingRangeCopies {
    /// The copy has its services injected and is active.
    static SceneObject* Make(IObjectResolver& resolver, const SceneObject& prefab, Transform* parent = nullptr);
};

}  // namespace game
