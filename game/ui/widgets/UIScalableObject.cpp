/*
 * Animates a scale between two values with a single routine. StartScaling replaces a running
 * routine with a new ScaleLoop, which calls Scale once per frame. Both the end of a run without
 * looping and disabling during a run raise _finishAction, whose first handlers stop the routine
 * and pass the news on to stopEvent.
 */
#include "game/ui/widgets/UIScalableObject.h"

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"

namespace game {

void UIScalableObject::OnCreated() {
    _finishAction.Add({this, [this] { _coroutine.Stop(); }});
    _finishAction.Add({this, [this] { stopEvent(); }});
}
void UIScalableObject::OnEnabled() {
    if (playOnAwake) StartScaling();
}
void UIScalableObject::OnDisabled() {
    // The scale stays where it was; it doesn't jump to the final one.
    if (_coroutine.IsRunning()) _finishAction();
}

void UIScalableObject::StartScaling() {
    // Two loops at once would overwrite each other's scale.
    _coroutine.Stop();
    _coroutine = StartRoutine(ScaleLoop());
}
void UIScalableObject::StartScaling(float duration) {
    // The new length stays in force for later starts.
    animationLength = duration;
    StartScaling();
}

Routine UIScalableObject::ScaleLoop() {
    float time = 0, direction = 1;
    while (true) {
        Scale(animationLength > 0 ? time / animationLength : 1);
        co_await NextFrame{};
        time += Clock::Delta() * direction;
        bool isAtEnd = direction > 0 ? time >= animationLength : time <= 0;
        if (!isAtEnd) continue;
        // Overshoot is cut off: with length 1, a time of 1.05 becomes 1, and PingPong turns back
        // from there.
        time = direction > 0 ? animationLength : 0;
        if (!loop) break;
        if (loopType == LoopType::Repeat) {
            time = 0;
        } else {
            direction = -direction;
        }
    }
    // The last frame drawn fell short of the end, so the final scale is set here.
    Scale(1);
    _finishAction();
}

void UIScalableObject::Scale(float share) {
    Vector3 scale = Lerp(startScale, finalScale, type == ScaleType::Curve ? curve.Evaluate(share) : share);
    if (objectsForScale.empty()) GetTransform().SetLocalScale(scale);
    // Lost entries are skipped; a list holding nothing else scales nothing, not even this object.
    for (const Ref<Transform>& object : objectsForScale) {
        if (object) object->SetLocalScale(scale);
    }
}

DESCRIBE(UIScalableObject, objectsForScale, playOnAwake, loop, loopType, startScale, finalScale, animationLength, type,
         curve)

}  // namespace game
