#include "game/activities/range/ShootingRangeProps.h"

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/range/ShootingRangeReworkedController.h"
#include "game/units/damage/DestroyableProps.h"

namespace game {

DESCRIBE(EnvironmentShootingTargetView, _destroyableObject, score, sendScore, moveDown, _controller)
DESCRIBE(ShootingCarMoveConfig, startDelay, needRotation, startPosition, moveDuration, endPosition, stayDuration, ease,
         loop)
DESCRIBE(ShootingCarMover, destroyableObject, _moveConfig)

void EnvironmentShootingTargetView::OnEnabled() {
    _destruction =
        _destroyableObject->OnChangeDestroyedState().Subscribe({this, &EnvironmentShootingTargetView::HandleDestroy});
    if (!moveDown) return;
    _sequence = Tween::Sequence()
                    .Append(Tween::LocalMoveBy(GetTransform(), {0, -9.99f, 0}, 1.6f).SetEase(Ease::InCubic))
                    .Append(Tween::LocalMoveBy(GetTransform(), {0, -3, 0}, 0.6f).SetEase(Ease::OutBounce))
                    .SetUnscaled();
}

void EnvironmentShootingTargetView::OnDisabled() {
    _destruction.End();
    _sequence.Kill();
}

void EnvironmentShootingTargetView::HandleDestroy(bool isDestroyed) {
    if (isDestroyed && sendScore) _controller->AddScore(score, HitBoxType::Head, GetTransform().Position());
    _sequence.Kill();
}

void ShootingCarMover::OnEnabled() {
    if (destroyableObject) {
        _destruction = destroyableObject->OnChangeDestroyedState().Subscribe({this, &ShootingCarMover::HandleDestroy});
    }
    const ShootingCarMoveConfig& move = _moveConfig;
    const Vector3 way = Normalized(move.startPosition - move.endPosition);
    if (move.needRotation && way != Vector3{0}) GetTransform().SetForward(way);
    GetTransform().SetLocalPosition(move.startPosition);
    _moveSequence =
        Tween::Sequence()
            .AppendInterval(move.startDelay)
            .Append(Tween::LocalMove(GetTransform(), move.endPosition, move.moveDuration).SetEase(move.ease))
            .AppendInterval(move.stayDuration)
            .Append(Tween::LocalMove(GetTransform(), move.startPosition, move.moveDuration).SetEase(move.ease))
            .AppendInterval(move.stayDuration)
            .SetLoops(move.loop, true)
            .SetUnscaled();
}

void ShootingCarMover::OnDisabled() {
    _destruction.End();
    _moveSequence.Kill();
}

}  // namespace game
