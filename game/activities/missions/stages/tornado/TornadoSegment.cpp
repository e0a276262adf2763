#include "game/activities/missions/stages/tornado/TornadoSegment.h"

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(DisableObjectDetectorComponent)
DESCRIBE(AbstractTornadoSegment, _timeScaleCurve, _enterPoint)
DESCRIBE_DERIVED(TornadoSegment, AbstractTornadoSegment, obstacleSet)

float AbstractTornadoSegment::Length() const { return Distance(EnterPosition(), ExitPosition()); }

void AbstractTornadoSegment::InvokeSegmentCleared() {
    _isCleared = true;
    _onSegmentCleared(this);
}

void TornadoSegment::OnStart() {
    for (const Ref<SceneObject>& obstacle : obstacleSet) {
        obstacle->GetOrAdd<DisableObjectDetectorComponent>()->OnObjectDisable().Add(
            {this, &TornadoSegment::ObjectDisabled});
    }
}

void TornadoSegment::ObjectDisabled() {
    if (++_obstaclesGone == static_cast<int>(obstacleSet.size())) InvokeSegmentCleared();
}

}  // namespace game
