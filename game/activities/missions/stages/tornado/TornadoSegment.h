#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/activities/missions/stages/tornado/ITornadoSegment.h"

namespace game {

/// Reports when its object is switched off or destroyed.
class DisableObjectDetectorComponent : public Component {
public:
    Event<>& OnObjectDisable() { return _onObjectDisable; }

protected:
    void OnDisabled() override { _onObjectDisable(); }

private:
    Event<> _onObjectDisable;

    DESCRIBED(DisableObjectDetectorComponent)
};

class AbstractTornadoSegment : public Component, public ITornadoSegment {
public:
    Event<ITornadoSegment*>& OnSegmentCleared() override { return _onSegmentCleared; }
    const AnimationCurve& TimeScaleCurve() const override { return _timeScaleCurve; }
    bool IsCleared() const override { return _isCleared; }
    SceneObject& GameObject() const override { return Object(); }
    Vector3 EnterPosition() const override { return _enterPoint->Position(); }
    Vector3 ExitPosition() const override { return GetTransform().Position(); }
    float Length() const override;
    bool IsSlowMotionActive() const override { return _isSlowMotionActive; }
    void SetIsSlowMotionActive(bool isActive) override { _isSlowMotionActive = isActive; }

protected:
    void InvokeSegmentCleared();

private:
    AnimationCurve _timeScaleCurve = AnimationCurve::Constant(1);
    Transform* _enterPoint = nullptr;
    Event<ITornadoSegment*> _onSegmentCleared;
    bool _isSlowMotionActive = false;
    bool _isCleared = false;

    DESCRIBED(AbstractTornadoSegment)
};

/// Counts as cleared when all its obstacles are gone.
class TornadoSegment : public AbstractTornadoSegment {
protected:
    void OnStart() override;

private:
    void ObjectDisabled();

    std::vector<Ref<SceneObject>> obstacleSet;
    int _obstaclesGone = 0;

    DESCRIBED(TornadoSegment)
};

}  // namespace game
