#pragma once
#include "engine/base/Delegate.h"
#include "engine/base/Errors.h"
#include "engine/base/Lifetime.h"
#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Task.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/activities/missions/stages/BaseMissionStageServicesContainer.h"
#include "game/activities/missions/utility/ChallengeVehicleWrapper.h"
#include "game/common/scene/ISceneLoader.h"

namespace game {
using namespace engine;

/// The configuration shared by all challenges with their own car.
struct CarChallengeStageConfig : AbstractMissionStageConfig {
    LocalizationId DescriptionLocalizationId;  // shown with the cutscene
    int CountdownDuration = 3;                 // s, until "GO!"
    int ChallengeDuration = 60;                // s of driving
    float CompleteWaitDuration = 1;            // s of braking at the end
    const CarConfiguration* Car = nullptr;
    MissionPointId StartPoint;
    SceneId LevelSceneId;                        // loaded in addition to the city
    MissionPointId TeleportAfterChallengePoint;  // in the city

    DESCRIBED(CarChallengeStageConfig)
};

/// A challenge's level and car, from the fade before it to the fade after it. Both are removed however it ends, except
/// that a winner keeps the car.
class CarChallenge final : public Lifetime {
public:
    CarChallenge(const CarChallengeStageConfig& config, const BaseMissionStageServicesContainer& services,
                 ICarPool* carPool, ICarTrafficService* carTrafficService);
    ICarAI* Car() const { return _car.Get(); }
    IVehicle* Vehicle() const;  // nullptr if the car was removed
    bool IsChallengeCar(const IVehicle* vehicle) const { return vehicle != nullptr && vehicle == Vehicle(); }
    ChallengeVehicleWrapper& Wrapper() { return *_wrapper; }
    const ChallengeVehicleWrapper& Wrapper() const { return *_wrapper; }

    /// Works behind a black screen. Returns the level's controller.
    template <class Controller> Task<Ref<Controller>> SpawnCarAndLevel(bool injectDependencies) {
        co_await CoverScreen();
        Ref<Controller> controller =
            co_await LoadAdditiveAndGetComponent<Controller>(_services.SceneLoader(), LevelName(), injectDependencies);
        if (!controller) throw OperationCancelledError("The challenge ended while its level was loading");
        SpawnCar();
        co_return controller;
    }
    /// Plays the cutscene and the countdown, with the player in the car.
    Task<> Start(Ref<ICutscene> cutscene, bool isCarSeen, CancellationToken cancellationToken);
    /// Calls `onEnd` behind the black screen, once everything is cleaned up.
    Routine End(bool isWon, Delegate<void()> onEnd);
    void Abort();  // does nothing if it has already ended

private:
    Task<> CoverScreen();
    std::string LevelName() const;
    void SpawnCar();
    void CleanUp();

    const CarChallengeStageConfig& _config;
    const BaseMissionStageServicesContainer _services;
    Owned<ChallengeVehicleWrapper> _wrapper;
    Ref<ICarAI> _car;
    bool _isOn = false;  // there are changes to clean up
    bool _isScreenCovered = false;
};

}  // namespace game
