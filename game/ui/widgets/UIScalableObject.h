/*
 * Declares a component that scales a list of objects, or itself, over time, with settings that are
 * read anew while the animation runs.
 */
#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

/// Scales objects up and down repeatedly.
class UIScalableObject : public Component {
public:
    // PingPong runs back the way it came, while Repeat jumps to the start.
    enum class LoopType { PingPong = 0, Repeat = 1 };
    enum class ScaleType { Linear = 0, Curve = 1 };

    std::vector<Ref<Transform>> objectsForScale;  // none: this object itself
    bool playOnAwake = true;
    bool loop = true;
    LoopType loopType = LoopType::PingPong;
    Vector3 startScale{1}, finalScale{1};
    float animationLength = 1;  // s
    ScaleType type = ScaleType::Linear;
    // Maps the share of time to the share of scaling; read only when type is Curve.
    AnimationCurve curve;

    // Raised when a run without looping ends or a running one is disabled; it raises StopEvent in
    // turn.
    Event<>& FinishAction() { return _finishAction; }
    Event<>& StopEvent() { return stopEvent; }
    void StartScaling();
    void StartScaling(float duration);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine ScaleLoop();
    void Scale(float share);

    Event<> _finishAction, stopEvent;
    // The running ScaleLoop, kept so that it can be stopped before another starts.
    Routine _coroutine;
    DESCRIBED(UIScalableObject)
};
DESCRIBE_ENUM(UIScalableObject::LoopType, PingPong, Repeat)
DESCRIBE_ENUM(UIScalableObject::ScaleType, Linear, Curve)

}  // namespace game
