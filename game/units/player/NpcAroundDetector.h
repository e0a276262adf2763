#pragma once
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/player/IUnitAroundDetector.h"

namespace game {

class TriggerCollisionDetector;

/// Knows the NPCs near the player, and the closest one that can be a target.
class NpcAroundDetector : public Component, public IUnitAroundDetector {
public:
    std::span<const Ref<IUnit>> UnitsAround() const override { return _unitsAround; }
    IUnit* ClosestUnit() const override { return _closestUnit.Get(); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override { UpdateClosest(); }
    void OnDisabled() override;

private:
    void OnEnter(SceneObject* object);
    void OnExit(SceneObject* object);
    void UpdateClosest();

    float detectRadius = 0;  // m
    Ref<TriggerCollisionDetector> _detector;
    std::vector<Ref<IUnit>> _unitsAround;
    Ref<IUnit> _closestUnit;
    Subscriptions _subscriptions;

    DESCRIBED(NpcAroundDetector)
};

}  // namespace game
