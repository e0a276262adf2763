#include "game/activities/missions/stages/tornado/AnimatedDestroyableByTornadoObject.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"
#include "game/common/assets/IGameObjectFactory.h"

namespace game {

AnimatedDestroyableByTornadoObject::AnimatedDestroyableByTornadoObject(Transform* tornadoTransform,
                                                                       ClipPlayer* animatedObject,
                                                                       float triggerAnimationDistance,
                                                                       IGameObjectFactory* gameObjectFactory)
    : _tornadoTransform(tornadoTransform),
      _animation(animatedObject),
      _triggerAnimationDistanceSqr(triggerAnimationDistance * triggerAnimationDistance),
      _gameObjectFactory(AssertUtils::NotNull(gameObjectFactory, "gameObjectFactory")) {}

bool AnimatedDestroyableByTornadoObject::TryDestroy() {
    if (_animationIsTriggered || !_animation || !_tornadoTransform) return false;
    const Vector3 way = _animation->GetTransform().Position() - _tornadoTransform->Position();
    if (SquaredLength(way) > _triggerAnimationDistanceSqr) return false;
    _animationIsTriggered = true;
    _animation->Play();
    return true;
}

void AnimatedDestroyableByTornadoObject::Dispose() {
    if (_animation) _gameObjectFactory.Destroy(&_animation->Object());
}

}  // namespace game
