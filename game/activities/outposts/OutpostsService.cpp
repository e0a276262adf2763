#include <algorithm>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/outposts/IOutpostInstance.h"
#include "game/activities/outposts/IOutpostsService.h"
#include "game/activities/outposts/OutpostArea.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/common/Binding.h"
#include "game/metagame/progress/IOutpostProgressService.h"
#include "game/metagame/progress/Outpost.h"
#include "game/metagame/shop/ContentMerger.h"

namespace game {
namespace {

class OutpostsExploreService final : public Implements<IOutpostsExploreService> {
public:
    OutpostsExploreService(IOutpostConfigurationSet* configurationSet, IOutpostProgressService* progressService)
        : _configurationSet(configurationSet), _progressService(progressService) {}
    Event<>& OnOutpostExplored() override { return _onOutpostExplored; }
    Task<bool> TryExploreAsync(std::vector<OutpostId> ids) override {
        return TryExploreAsync(std::move(ids), _configurationSet->DefaultStatus());
    }
    Task<bool> TryExploreAsync(std::vector<OutpostId> ids, OutpostStatus status) override {
        bool isAnyNew = false;
        for (const OutpostId& id : ids) isAnyNew |= _progressService->TryExplore(id, status);
        if (isAnyNew) _onOutpostExplored();
        co_return isAnyNew;
    }

private:
    Event<> _onOutpostExplored;
    IOutpostConfigurationSet* _configurationSet;
    IOutpostProgressService* _progressService;
};

class OutpostsService final : public Implements<IOutpostsService, IOutpostsCheatsService, IInitializable, IDisposable> {
public:
    OutpostsService(IOutpostsExploreService* outpostsExploreService,
                    IOutpostExpandedConfigurationSet* expandedConfigurations, IOutpostInstanceFactory* instanceFactory,
                    IOutpostProgressService* progressService, IOutpostCheatsProgressService* cheatsProgressService)
        : _outpostsExploreService(outpostsExploreService),
          _expandedConfigurations(expandedConfigurations),
          _instanceFactory(instanceFactory),
          _progressService(progressService),
          _cheatsProgressService(cheatsProgressService) {}

    void Initialize() override {
        _explorations =
            _outpostsExploreService->OnOutpostExplored().Subscribe({this, &OutpostsService::OnOutpostExplored});
    }
    void Dispose() override {
        _logic.Cancel();
        _explorations.End();
    }

    Event<>& OnRewardReady() override { return _onRewardReady; }
    Event<const OutpostId&>& OnOutpostAttacked() override { return _onOutpostAttacked; }
    Event<const OutpostId&, OutpostStatus>& OnOutpostChangeState() override { return _onOutpostChangeState; }
    bool HasNotCollectedReward() const override { return _hasNotCollectedReward; }

    void SetVisibility(bool isVisible) override {
        if (std::exchange(_isOutpostsVisible, isVisible) == isVisible) return;
        for (const auto& instance : _outpostInstances) instance->SetVisibility(isVisible);
    }

    Task<> StartAsync() override {
        co_await Until{[this] { return !_isProcessRunning; }};  // the previous run must be cleared first
        co_await SpawnAsync();
        _logic = CancellationSource();
        RunLogicAsync(_logic.Token()).Forget();
    }
    Task<> StopAndClearAsync() override {
        _logic.Cancel();
        const auto instances = std::move(_outpostInstances);
        _outpostInstances.clear();
        for (const auto& instance : instances) {
            instance->OnAttackReflected().Remove({this, &OutpostsService::OnAttackReflected});
            co_await _instanceFactory->DespawnAsync(instance);
        }
        _isProcessRunning = false;
    }

    bool TryCapture() override {
        for (const auto& instance : _outpostInstances) {
            if (!instance->AvailableToAttack()) continue;
            SetStatus(*instance, OutpostStatus::Captured);
            _onOutpostAttacked(instance->Id());
        }
        return true;
    }
    void StopAll() override {
        for (const auto& instance : _outpostInstances) instance->StopMission(FailMissionStageReason::Restart);
    }
    void RefreshAll() override {
        for (const auto& instance : _outpostInstances) instance->RestartMission();
    }
    bool TryCollectRewards(std::vector<std::shared_ptr<IContent>>& reward) override {
        _hasNotCollectedReward = false;
        std::vector<std::shared_ptr<IContent>> collected;
        for (const auto& instance : _outpostInstances) {
            if (!instance->ReadyToCollectReward()) continue;
            instance->CollectRewards();
            std::vector<std::shared_ptr<IContent>> contents;
            if (!_progressService->TryCollectReward(instance->Id(), contents)) continue;
            collected.insert(collected.end(), contents.begin(), contents.end());
        }
        reward = _contentMerger.Combine(collected);
        return !reward.empty();
    }
    bool IsOutpostCaptured(const std::string& outpostId) const override {
        auto found = std::find_if(_outpostInstances.begin(), _outpostInstances.end(),
                                  [&](const auto& instance) { return instance->Id().Value() == outpostId; });
        return found != _outpostInstances.end() && (*found)->Status() == OutpostStatus::Captured;
    }

    Task<> ExploreAllAsync() override {
        _cheatsProgressService->ExploreAll();
        co_await SpawnAsync();
        if (!_isProcessRunning) co_await StartAsync();
    }
    Task<> ForgetAllAsync() override {
        _cheatsProgressService->ForgetAll();
        co_await StopAndClearAsync();
    }

private:
    void OnOutpostExplored() { SpawnAsync().Forget(); }

    /// Makes an instance for each discovered outpost that has none yet.
    Task<> SpawnAsync() {
        const std::vector<std::shared_ptr<Outpost>> explored = _progressService->ExploredOutposts();
        for (const auto& outpost : explored) {
            const OutpostId id = outpost->ID();
            const bool isThere = std::any_of(_outpostInstances.begin(), _outpostInstances.end(),
                                             [&](const auto& instance) { return instance->Id() == id; });
            if (isThere) continue;
            const std::shared_ptr<IOutpostInstance> instance = co_await _instanceFactory->SpawnAsync(
                id, _expandedConfigurations->GetExpanded(id), OutpostAreaStorage::Get(id));
            instance->OnAttackReflected().Add({this, &OutpostsService::OnAttackReflected});
            instance->SetVisibility(_isOutpostsVisible);
            _outpostInstances.push_back(instance);
            _onOutpostChangeState(id, instance->Status());
        }
    }

    Task<> RunLogicAsync(CancellationToken token) {
        _isProcessRunning = true;
        co_await SpawnAsync();
        while (const bool goesOn = !co_await Quiet(NextFrame{token})) {
            for (std::size_t i = 0; i < _outpostInstances.size(); ++i) _outpostInstances[i]->Tick(Clock::Delta());
        }
    }

    void SetStatus(IOutpostInstance& instance, OutpostStatus status) {
        _progressService->SetStatus(instance.Id(), status);
        instance.SetStatus(status);
        _onOutpostChangeState(instance.Id(), status);
    }
    void OnAttackReflected(IOutpostInstance* instance) {
        SetStatus(*instance, OutpostStatus::Free);
        _hasNotCollectedReward = true;
        _onRewardReady();
        _progressService->CompleteMission();
    }

    Event<> _onRewardReady;
    Event<const OutpostId&> _onOutpostAttacked;
    Event<const OutpostId&, OutpostStatus> _onOutpostChangeState;
    IOutpostsExploreService* _outpostsExploreService;
    IOutpostExpandedConfigurationSet* _expandedConfigurations;
    IOutpostInstanceFactory* _instanceFactory;
    IOutpostProgressService* _progressService;
    IOutpostCheatsProgressService* _cheatsProgressService;
    ContentMerger _contentMerger;
    std::vector<std::shared_ptr<IOutpostInstance>> _outpostInstances;
    CancellationSource _logic;
    Subscription _explorations;
    bool _isProcessRunning = false;
    bool _isOutpostsVisible = false;
    bool _hasNotCollectedReward = false;
};

}  // namespace

BINDING(OutpostsExploreService) { builder.BindInterfacesTo<OutpostsExploreService>(); }
BINDING(OutpostsService) { builder.BindInterfacesTo<OutpostsService>(); }

}  // namespace game
