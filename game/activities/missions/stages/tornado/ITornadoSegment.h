#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

/// A section of the fall through a tornado, entered from the top.
class ITornadoSegment {
public:
    virtual ~ITornadoSegment() = default;
    virtual Event<ITornadoSegment*>& OnSegmentCleared() = 0;   // only once
    virtual const AnimationCurve& TimeScaleCurve() const = 0;  // by the remaining share of its length
    virtual bool IsCleared() const = 0;                        // all its obstacles are gone
    virtual SceneObject& GameObject() const = 0;
    virtual Vector3 EnterPosition() const = 0;
    virtual Vector3 ExitPosition() const = 0;
    virtual float Length() const = 0;  // m
    virtual bool IsSlowMotionActive() const = 0;
    virtual void SetIsSlowMotionActive(bool isActive) = 0;
};

}  // namespace game
