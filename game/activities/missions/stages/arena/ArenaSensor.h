#pragma once
#include "engine/base/Subscription.h"
#include "game/units/minds/sensors/UnitLocalSensor.h"

namespace game {

class IArenaResource;
class IArenaResourceSpawner;
class IScoreBoard;

/// For contests with resources that keep reappearing: chooses one to run for, and notices who else is close to it.
class DetectBestArenaResourceSensor : public BaseUnitLocalSensor {
public:
    /// Called by the contest; with nullptr for both when it is over.
    void Setup(IArenaResourceSpawner* resourceSpawner, IScoreBoard* scoreBoard);
    void Reset() override;

private:
    void OnInitialize() override;
    void OnDestroyed() override { Setup(nullptr, nullptr); }
    void OnUpdateSensor(float deltaTime) override;
    void UpdateBestResource();
    void UpdateOpponent();
    bool CanBeOpponent(const IUnit* unit) const;
    void OnResourceSpawned(IArenaResource* resource);
    void OnResourceCollected(IUnit* collector, IArenaResource* resource);
    void RestartPlan();

    bool detectPlayer = false;  // the player can be an opponent
    IArenaResourceSpawner* _resourceSpawner = nullptr;
    Subscriptions _subscriptions;  // to the current spawner
    IScoreBoard* _scoreBoard = nullptr;
    bool _canCollectResources = false;
    bool _resourceDetected = false;

    DESCRIBED(DetectBestArenaResourceSensor)
};

}  // namespace game
