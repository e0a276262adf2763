#include "game/activities/missions/environment/MoveObjectComponent.h"

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"

namespace game {

DESCRIBE(MoveObjectComponent, startDelay, movingObject, moveSpeed, loopType, easingCurve, pauseDuration, anchors)

void MoveObjectComponent::OnEnabled() {
    if (anchors.empty()) return;
    _currentIndex = 0;
    _nextIndex = 1;
    movingObject->SetLocalPosition(anchors.front()->LocalPosition());
    if (anchors.size() > 1) StartRoutine(MoveRoutine());
}

Routine MoveObjectComponent::MoveRoutine() {
    co_await Seconds{startDelay};
    for (;;) {
        co_await Leg(_currentIndex, _nextIndex);
        if (pauseDuration > 0) co_await Seconds{pauseDuration};
        std::tie(_currentIndex, _nextIndex) = NextPair();
    }
}

std::pair<int, int> MoveObjectComponent::NextPair() const {
    const int count = static_cast<int>(anchors.size());
    switch (loopType) {
        case TransformLoopType::Repeat:
            if (_nextIndex >= count - 1) return {0, 1};
            return {_currentIndex + 1, _nextIndex + 1};
        case TransformLoopType::PingPong: {
            const int step = _nextIndex > _currentIndex ? 1 : -1;
            int next = _nextIndex + step;
            if (next >= count) next = count - 2;
            return {_currentIndex + step, next < 0 ? 1 : next};
        }
        case TransformLoopType::Loop:
            return {(_currentIndex + 1) % count, (_nextIndex + 1) % count};
    }
    return {_currentIndex, _nextIndex};
}

Routine MoveObjectComponent::Leg(int from, int to) {
    // If both anchors are in the same place, the leg has no length: it takes one frame, without moving.
    const float duration = Distance(anchors[from]->Position(), anchors[to]->Position()) / moveSpeed;
    for (float time = 0; time <= duration; time += Clock::Delta()) {
        const float share = duration > 0 ? Clamp01(easingCurve.Evaluate(time / duration)) : 1;
        movingObject->SetLocalPosition(Lerp(anchors[from]->LocalPosition(), anchors[to]->LocalPosition(), share));
        co_await NextFrame{};
    }
}

}  // namespace game
