#pragma once
#include "engine/base/Subscription.h"
#include "game/units/minds/sensors/UnitLocalSensor.h"

namespace game {

class IArenaResource;
class IArenaResourceSpawner;
class IScoreBoard;

/// For a contest with resources that reappear: selects the best one for the unit, and detects rivals close to it.
class DetectBestArenaResourceSensor : public BaseUnitLocalSensor {
public:
    /// Called by the contest that the unit takes part in; with nullptr for both when it is over.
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

    bool detectPlayer = false;  // the player may be a rival
    IArenaResourceSpawner* _resourceSpawner = nullptr;
    Subscriptions _subscriptions;  // to the spawner
    IScoreBoard* _scoreBoard = nullptr;
    bool _canCollectResources = false;
    bool _resourceDetected = false;

    DESCRIBED(DetectBestArenaResourceSensor)
};

}  // namespace game
