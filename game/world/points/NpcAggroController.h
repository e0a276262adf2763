/*
 * Declares the component that ties a point of interest to an NPC's enemy sensor and health. No
 * mark can appear before Connect; after it, the two handlers keep the point up to date.
 */
#pragma once
#include <memory>

#include "engine/base/Subscription.h"
#include "game/units/UnitComponent.h"
#include "game/units/minds/IAggroSign.h"

namespace game {

class EnemyPointOfInterest;
class EnemySensor;
class IPointsOfInterestStorage;

/// Marks an NPC that is hunting the player.
class NpcAggroController : public UnitComponent, public IAggroSign {
public:
    void Connect(IObjectResolver& game) override;

protected:
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void OnTargetChanged(IUnit* previous, IUnit* target);
    void OnHealthChanged(const int& health);
    void Hide();

    EnemySensor* enemySensor = nullptr;  // if missing, that of its object
    float showIconDistance = 40;         // m
    // The storage gets a raw pointer, so the point has to be removed there before it is released.
    std::shared_ptr<EnemyPointOfInterest> _pointOfInterest;
    IPointsOfInterestStorage* _pointsOfInterestStorage = nullptr;
    Subscriptions _subscriptions;

    DESCRIBED(NpcAggroController)
};

}  // namespace game
