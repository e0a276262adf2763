#pragma once
#include "engine/base/Ref.h"
#include "engine/scene/Transform.h"

namespace engine {
class ClipPlayer;
}

namespace game {
using namespace engine;

class IGameObjectFactory;

class IDestroyableByTornadoObject {
public:
    virtual ~IDestroyableByTornadoObject() = default;
    virtual bool IsDestroyed() const = 0;
    virtual bool TryDestroy() = 0;  // returns true only once, when it breaks
};

/// Collapses when the tornado comes near.
class AnimatedDestroyableByTornadoObject final : public IDestroyableByTornadoObject {
public:
    AnimatedDestroyableByTornadoObject(Transform* tornadoTransform, ClipPlayer* animatedObject,
                                       float triggerAnimationDistance, IGameObjectFactory* gameObjectFactory);
    bool IsDestroyed() const override { return _animationIsTriggered; }
    bool TryDestroy() override;
    void Dispose();

private:
    Ref<Transform> _tornadoTransform;
    Ref<ClipPlayer> _animation;
    float _triggerAnimationDistanceSqr;  // m²
    IGameObjectFactory& _gameObjectFactory;
    bool _animationIsTriggered = false;
};

}  // namespace game
