#pragma once
#include "engine/base/Subscription.h"
#include "game/units/minds/sensors/UnitLocalSensor.h"

namespace game {

class IArenaResource;
class IArenaResourceSpawner;
class IScoreBoard;

/// In a contest for things that appear again and again: which one it goes for, and who is close to that, too.
class DetectBestArenaResourceSensor : public BaseUnitLocalSensor {
public:
    /// By the contest that it takes part in; both nullptr when that is over.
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

    bool detectPlayer = false;  // he may be an opponent
    IArenaResourceSpawner* _resourceSpawner = nullptr;
    Subscriptions _subscriptions;  // to that spawner
    IScoreBoard* _scoreBoard = nullptr;
    bool _canCollectResources = false;
    bool _resourceDetected = false;

    DESCRIBED(DetectBestArenaResourceSensor)
};

}  // namespace game
