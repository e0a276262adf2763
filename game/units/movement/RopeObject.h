#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "game/common/pools/PoolableGameObject.h"

namespace engine {
class LineRenderer;
}

namespace game {

/// A rope hanging from a point that may move. It can be let out and pulled in, even while somebody slides down it.
class RopeObject : public AbstractPoolableGameObject {
public:
    float Distance() const { return _distance; }  // m
    void SetDistance(float distance) { _distance = distance; }
    Vector3 Direction() const { return _direction; }
    void SetDirection(Vector3 direction) { _direction = direction; }
    Vector3 StartPosition() const { return GetTransform().Position(); }
    Vector3 EndPosition() const { return StartPosition() + _direction * _distance; }

    void InitializeRope(Transform* targetPoint, Vector3 direction, float distance, float duration);
    /// Moves the loose end to this point, relative to the rope's start, within `duration` seconds.
    Task<> SetEndPointAsync(Vector3 endPoint, float duration, bool returnAfterEffect);
    void Activate() override;
    void Deactivate() override;

protected:
    void OnUpdate() override;

private:
    Ref<LineRenderer> line;
    Ref<Transform> _targetTransform;
    float _distance = 0;
    Vector3 _direction{0};

    DESCRIBED(RopeObject)
};

}  // namespace game
