#pragma once
#include <cstdint>
#include <span>

namespace engine {
class Collider;
class SceneObject;
}  // namespace engine

namespace game {
using namespace engine;

class IUnitAnimator;
class IUnitBody;
class IUnitMovement;
class IUnitState;

struct MovementUtility {
    /// Moves the body by as much as root motion moved the skin.
    static void ApplyRootMotion(IUnitAnimator* unitAnimator, IUnitBody& unitBody);
    static void AddMovingAttribute(IUnitState& unitState);
    static void RemoveMovingAttribute(IUnitState& unitState);
    static void LookAtTarget(IUnitMovement& movement, const SceneObject* target, bool ignoreState);
    static bool IsCollidedWithGround(const IUnitBody& unitBody, std::uint32_t walkableLayer, bool canMove,
                                     std::span<Collider*> colliders);
};

}  // namespace game
