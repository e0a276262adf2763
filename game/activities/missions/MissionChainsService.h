/*
 * Declares the service behind IMissionChainsService together with the state it carries from one
 * step of a mission to the next. The injected services are held as plain pointers and not freed
 * here, while the acceptor, the point provider and the running mission are held by smart pointers.
 * The small queries answer from stored flags or from the progress service, so they can be asked
 * between the asynchronous steps.
 */
#pragma once
#include <memory>

#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/IMissionChainsService.h"
#include "game/activities/missions/IMissionsAcceptor.h"
#include "game/common/INeedInitialize.h"

namespace game {

class IGameFeaturesConfiguration;
class IGlobalActivitiesStorage;
class ILastCollectedRewardStorage;
class IMission;
class IMissionChainProgressService;
class IMissionFactory;
class IPerformanceTrackingMonitor;
class IStoryScenes;
class MissionPointProvider;
struct IWindowProvider;
struct MissionChainId;
struct MissionChainProgress;
struct MissionChainsDatabase;
struct MissionPassedPopupViewModel;
struct MissionTasksPopupViewModel;
struct SubStageAnalyticData;

/// Offers the next mission of every chain, runs the accepted one, and turns the outcome into progress and rewards. The
/// caller decides what happens in between.
class MissionChainsService final : public Implements<IMissionChainsService, INeedInitialize> {
public:
    MissionChainsService(MissionChainsDatabase* database, IMissionChainProgressService* missionChainProgressService,
                         IMissionsAcceptorFactory* missionsAcceptorFactory, IMissionFactory* missionFactory,
                         IWindowProvider* windowProvider, ILastCollectedRewardStorage* lastCollectedRewardStorage,
                         IGlobalActivitiesStorage* globalActivitiesStorage,
                         IGameFeaturesConfiguration* gameFeaturesConfiguration,
                         IPerformanceTrackingMonitor* performanceTrackingMonitor, IStoryScenes* storyScenes);
    // Defined in the source file, because destroying the unique_ptr needs the complete
    // MissionPointProvider, which is just forward-declared here.
    ~MissionChainsService();
    void Initialize() override;

    Event<const std::string&>& OnMissionCompleted() override { return _onMissionCompleted; }
    const std::optional<std::string>& LastCompletedMission() const override { return _lastCompletedMission; }
    bool IsAtItsPeak() const override;
    bool HasAcceptedMission() const override;
    bool IsAtLeisure() const override;
    bool CanGiveUp() const override;
    // Changes no progress yet: the next ClearAndDestroyAsync carries the request out. If the
    // accepted mission can't be given up, the flag becomes false and the call has no effect.
    void GiveUp() override { _isGivenUp = CanGiveUp(); }
    bool HasReadyToAcceptMissions() const override { return _hasReadyToAcceptMissions; }
    Task<> WaitForAcceptMissionAsync(CancellationToken cancellationToken) override;
    Task<> PrepareAsync(CancellationToken cancellationToken) override;
    Task<MissionResponse> StartAsync(CancellationToken cancellationToken) override;
    Task<> ClearAndDestroyAsync(bool forceClearEntities, MissionClearReason clearReason,
                                CancellationToken cancellationToken) override;
    const MissionDatabaseEntry* TryGetMissionForChain(const MissionChainDatabaseEntry& chain) const override;

private:
    IMissionsAcceptor::Offer MakeOffer() const;
    bool IsDisabled(const MissionDatabaseEntry& mission) const;
    // Call it only while a mission is accepted, since it reads the accepted progress.
    const MissionDatabaseEntry* AcceptedMission() const;
    void Accept(const MissionChainId& chainId);
    void ShowRunning(bool isRunning);
    void ResumeScenes() const;
    bool IsWonWith(const MissionChainProgress& progress, int missions) const;  // if this many more are won
    void CompleteMission();
    void FailMission(const IMission& mission, MissionResponse response);
    void OnStageStart();
    void OnStageComplete();
    void OnSubStageComplete(const SubStageAnalyticData& data);

    Event<const std::string&> _onMissionCompleted;
    // Empty until the first win; failed missions leave it as it is.
    std::optional<std::string> _lastCompletedMission;
    bool _wasLastAtItsPeak = false;  // when the last mission was won
    MissionChainsDatabase* _database;
    IMissionChainProgressService* _missionChainProgressService;
    IMissionsAcceptorFactory* _missionsAcceptorFactory;
    IMissionFactory* _missionFactory;
    IWindowProvider* _windowProvider;
    ILastCollectedRewardStorage* _lastCollectedRewardStorage;
    IGlobalActivitiesStorage* _globalActivitiesStorage;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IPerformanceTrackingMonitor* _performanceTrackingMonitor;
    IStoryScenes* _storyScenes;
    // Points to an entry obtained from the database and is not owned. Accept and PrepareAsync set
    // it, and CompleteMission takes the name and the reward from it.
    const MissionDatabaseEntry* _currentMissionDatabaseEntry = nullptr;
    // Null unless a mission has been prepared and not yet cleared. It is shared because StartAsync
    // keeps its own reference while the mission is cleared.
    std::shared_ptr<IMission> _currentMissionLoop;
    Subscriptions _stageListeners;
    // Both popups are null until Initialize has fetched them.
    MissionTasksPopupViewModel* _missionTaskPopup = nullptr;
    MissionPassedPopupViewModel* _missionPassedPopup = nullptr;
    // Owned here, as the acceptor gets a raw pointer to it. Members are destroyed in reverse
    // order, so this service lets go of the acceptor before the provider is destroyed.
    std::unique_ptr<MissionPointProvider> _databasePointProvider;
    std::shared_ptr<IMissionsAcceptor> _missionsAcceptor;
    // Copied from the mission, so it remains usable for analytics and the completion event after
    // the mission object has been dropped.
    std::string _missionId;
    bool _hasReadyToAcceptMissions = false;
    bool _isGivenUp = false;
};

}  // namespace game
