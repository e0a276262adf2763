#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/launchMethods/ILaunchMissionMethod.h"

namespace game {

class IAsyncPoolStorage;
class IGameFeaturesConfiguration;
class IGlobalActivitiesProvider;
class IHeroRules;
class IInteractableButtonsService;
class ILaunchMissionCountdownService;
class IMapIconFactory;
class IPlayerProvider;
class IUnit;
class IWorldProvider;
class IVehicle;
class PoolableGameObject;
struct MapIconViewModel;
struct MissionPointConfig;
struct IWindowProvider;
struct ReachPositionLaunchMissionMethodConfig;

struct LaunchMissionServices {
    IPlayerProvider* PlayerProvider;
    IMapIconFactory* MapIconFactory;
    IGameFeaturesConfiguration* GameFeaturesConfiguration;
    ILaunchMissionCountdownService* LaunchMissionCountdownService;
    IWorldProvider* WorldProvider;
    IAsyncPoolStorage* AsyncPoolStorage;
    IHeroRules* HeroRules;
    IGlobalActivitiesProvider* GlobalActivitiesProvider;
    IInteractableButtonsService* Buttons;
    IWindowProvider* WindowProvider;
};

/// A stand in the street, also shown on the map. The player accepts the mission by staying near it for a moment.
class ReachPositionLaunchMissionMethod final : public Implements<ILaunchMissionMethod> {
public:
    ReachPositionLaunchMissionMethod(const ReachPositionLaunchMissionMethodConfig& config,
                                     IMissionPointProvider* missionPointProvider, const LaunchMissionServices& services)
        : _config(config), _missionPointProvider(missionPointProvider), _services(services) {}
    Task<> WaitForAcceptAsync(CancellationToken cancellationToken) override;
    Task<> DestroyAsync(CancellationToken cancellationToken) override;

private:
    void ShowPoint();
    void Clear();
    void OnMissionStandChunkLODChanged(int chunkLod);
    void ShowStand();
    void HideStand();
    bool IsWithinReach();
    bool IsWithin(float distance) const;
    bool IsParkedWithinReach();
    bool IsReadyToAccept();
    void TellWhyNot();
    void TakeBackNotice();
    bool IsMissionRunning() const;
    Task<bool> AskAsync(CancellationToken token);
    Task<bool> CountdownAsync(CancellationToken token);
    Task<> WhileReadyAsync(CancellationToken token);

    const ReachPositionLaunchMissionMethodConfig& _config;
    IMissionPointProvider* _missionPointProvider;
    LaunchMissionServices _services;
    Ref<IUnit> _player;
    const IVehicle* _arriving = nullptr;  // the car he is driving outside the area; only for comparison
    Ref<PoolableGameObject> _stand;
    const MissionPointConfig* _standPoint = nullptr;
    std::shared_ptr<MapIconViewModel> _mapIcon;
    Subscription _chunkSubscription;
    float _tellAt = 0;        // s; when to tell somebody waiting there in vain
    float _noticeEnds = 0;    // s, real time; when it disappears by itself
    float _freeAt = 0;        // s; when he has read how a mission ended near here
    bool _canAccept = false;  // the surrounding world is loaded in full detail
};

}  // namespace game
