/*
 * Declares an activator that combines distance to a fixed point with the state of one activity.
 * The constructor already subscribes and starts the routine, so the object works from then on
 * until Dispose() ends both.
 */
#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Vector.h"
#include "engine/container/EntryPoints.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Transform.h"
#include "game/metagame/core/GameplayActivityType.h"
#include "game/world/activators/IActivator.h"

namespace game {

class IGlobalActivitiesProvider;

/// Active while something is close to a place and no activity of one kind is running. Between the two distances it
/// keeps its state.
class DistanceAndActivityBasedActivator final : public Lifetime, public IActivator, public IDisposable {
public:
    DistanceAndActivityBasedActivator(IGlobalActivitiesProvider* globalActivitiesProvider, Vector3 anchorPosition,
                                      Transform* observableTransform, float acceptDistance, float disableDistance,
                                      GameplayActivityType conflictedActivity);

    Event<bool>& OnChangeState() override { return _onChangeState; }
    bool IsActive() const override { return _isActive; }
    // Also open to callers; while the distance is being checked, a state set here lasts only until
    // a check disagrees.
    void SetIsActive(bool isActive);
    void Dispose() override;

private:
    Subscription SubscribeToActivity(IGlobalActivitiesProvider& activities, GameplayActivityType conflictedActivity);
    void OnConflictedActivityChanged(bool isRunning);
    Routine CheckDistance();

    Event<bool> _onChangeState;
    bool _isActive = false;
    // Must stay declared before _disposable: the subscription is made in the initialiser list, and
    // a later default value would overwrite what its handler had stored.
    bool _isConflictedActivityRunning = false;
    Vector3 _anchorPosition;
    Ref<Transform> _observableTransform;
    float _acceptDistance, _disableDistance;  // m
    Subscription _disposable;
    Routine _routine;
};

}  // namespace game
