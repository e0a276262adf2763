#pragma once
#include <optional>

#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/common/MissionPoints.h"

namespace game {

class IChallengeConfigurationSet;
class IChallengeProgressService;
class IConditionFactory;
class IConfigProviderService;
class IFadePopupService;
class IGameFeaturesConfiguration;
class IPlayerProvider;
class IPlayerRespawnPositionProvider;
class IPlayerTransformFollower;
class ISafeHouseService;
class ISafeHouseStatusProvider;
class ISceneService;
struct MissionDatabaseEntry;

/// Moves the player to a place and turns the camera the way he then looks.
class PlayerRepositioningService final : public Implements<IPlayerRepositioningService> {
public:
    PlayerRepositioningService(IPlayerProvider* playerProvider, ISceneService* sceneService,
                               IPlayerRepositioningConfiguration* configuration,
                               IPlayerTransformFollower* playerTransformFollower,
                               IPlayerRespawnPositionProvider* respawnPositionProvider,
                               IChallengeConfigurationSet* challengeConfigurationSet,
                               IChallengeProgressService* challengeProgressService, IConditionFactory* conditionFactory,
                               IGameFeaturesConfiguration* gameFeaturesConfiguration,
                               ISafeHouseStatusProvider* safeHouseStatusProvider, ISafeHouseService* safeHouseService,
                               IConfigProviderService* configProviderService, ILastPlaceProvider* lastPlace,
                               IFadePopupService* fadePopupService);
    Task<bool> TryMoveToSpawnPoint() override;
    Task<bool> TryMoveToClosestChallengeRespawnPoint() override;
    Task<> MoveToSafeHouse(SafeHouseEnterReason reason) override;
    Task<> MoveFromSafeHouseToCity(SafeHouseExitReason reason) override;
    void MoveToPoint(Vector3 position, Quaternion rotation) override;
    Task<> JumpToPoint(Vector3 position, Quaternion rotation, Delegate<void()> inTheDark) override;
    Task<> BringToPoint(Vector3 position, Quaternion rotation, Delegate<void()> inTheDark) override;
    void SetCameraLookToPoint(Vector3 position, Quaternion lookRotation) override;

private:
    struct Place {
        Vector3 Position{0};
        Quaternion Rotation{1, 0, 0, 0};
    };
    Task<> Teleport(Place place);
    Place EntryPoint(std::optional<Vector3> from) const;  // the scene's nearest one
    Task<bool> MoveToSpawnPoint(std::optional<Vector3> from);
    bool MoveToSceneSpawnPoint(std::optional<Vector3> from);
    bool IsOpen(const MissionDatabaseEntry& challenge) const;
    bool TryFindChallenge(std::optional<Vector3> from, Place& place) const;
    Place SafeHousePoint(const MissionPointId& id) const;
    Subscription EndOfDarkness();  // brings the picture back when it ends, even after an error

    IPlayerProvider* _playerProvider;
    ISceneService* _sceneService;
    IPlayerRepositioningConfiguration* _configuration;
    IPlayerTransformFollower* _playerTransformFollower;
    IPlayerRespawnPositionProvider* _respawnPositionProvider;
    IChallengeConfigurationSet* _challengeConfigurationSet;
    IChallengeProgressService* _challengeProgressService;
    IConditionFactory* _conditionFactory;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    ISafeHouseService* _safeHouseService;
    IConfigProviderService* _configProviderService;
    ILastPlaceProvider* _lastPlace;
    IFadePopupService* _fadePopupService;
};

}  // namespace game
