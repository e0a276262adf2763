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

/// What every challenge in a car of its own is told.
struct CarChallengeStageConfig : AbstractMissionStageConfig {
    LocalizationId DescriptionLocalizationId;  // shown with the cutscene
    int CountdownDuration = 3;                 // s, until "GO!"
    int ChallengeDuration = 60;                // s of driving
    float CompleteWaitDuration = 1;            // s of braking at the end
    const CarConfiguration* Car = nullptr;
    MissionPointId StartPoint;
    SceneId LevelSceneId;                        // comes on top of the city
    MissionPointId TeleportAfterChallengePoint;  // in the city

    DESCRIBED(CarChallengeStageConfig)
};

/// The level and the car of a challenge, from the fade before it to the fade after it. However it ends, both are gone
/// then, but for the car of who has won.
class CarChallenge final : public Lifetime {
public:
    CarChallenge(const CarChallengeStageConfig& config, const BaseMissionStageServicesContainer& services,
                 ICarPool* carPool, ICarTrafficService* carTrafficService);
    ICarAI* Car() const { return _car.Get(); }
    IVehicle* Vehicle() const;  // nullptr: the car is gone
    bool IsChallengeCar(const IVehicle* vehicle) const { return vehicle != nullptr && vehicle == Vehicle(); }
    ChallengeVehicleWrapper& Wrapper() { return *_wrapper; }
    const ChallengeVehicleWrapper& Wrapper() const { return *_wrapper; }

    /// Behind a black screen. Returns what leads the level.
    template <class Controller> Task<Ref<Controller>> SpawnCarAndLevel(bool injectDependencies) {
        co_await CoverScreen();
        Ref<Controller> controller =
            co_await LoadAdditiveAndGetComponent<Controller>(_services.SceneLoader(), LevelName(), injectDependencies);
        if (!controller) throw OperationCancelledError("The challenge ended while its level was loading");
        SpawnCar();
        co_return controller;
    }
    /// The cutscene and the countdown; the player sits in the car then.
    Task<> Start(Ref<ICutscene> cutscene, bool isCarSeen, CancellationToken cancellationToken);
    /// `onEnd` is told behind the black screen, when all is cleaned up.
    Routine End(bool isWon, Delegate<void()> onEnd);
    void Abort();  // unless it has ended

private:
    Task<> CoverScreen();
    std::string LevelName() const;
    void SpawnCar();
    void CleanUp();

    const CarChallengeStageConfig& _config;
    const BaseMissionStageServicesContainer _services;
    Owned<ChallengeVehicleWrapper> _wrapper;
    Ref<ICarAI> _car;
    bool _isOn = false;  // there is something to clean up
    bool _isScreenCovered = false;
};

}  // namespace game
