/*
 * Tells a skill where to aim, which transform is its target, if any, and whether the camera's
 * rotation is blocked meanwhile.
 */
#pragma once
#include "engine/base/Vector.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class ISkillTarget {
public:
    virtual ~ISkillTarget() = default;
    virtual Vector3 TargetPosition() const = 0;
    virtual Transform* Target() const = 0;  // nullptr: none
    virtual bool HasTarget() const = 0;
    virtual bool IsCameraRotationBlocked() const = 0;
};

}  // namespace game
