#include <algorithm>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/freeplay/FreePlayStatusConfig.h"
#include "game/activities/freeplay/IFreePlayStatusProvider.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/scene/ISceneService.h"
#include "game/ui/services/IViewNavigationTrackingService.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

class FreePlayStatusConfiguration final : public Implements<IFreePlayStatusConfiguration> {
public:
    explicit FreePlayStatusConfiguration(IConfigProviderService* configProviderService)
        : _configProviderService(AssertUtils::NotNull(configProviderService, "configProviderService")) {}

    std::span<const UnitAttribute> NotFreePlayUnitAttributes() const override {
        return Config().notFreePlayUnitAttributes;
    }
    std::span<const SceneId> FreePlayScenes() const override { return Config().freePlayScenes; }
    std::span<const MissionType> NotFreePlayCampaignMissionTypes() const override {
        return Config().notFreePlayCampaignMissionTypes;
    }
    std::span<const std::string> NotFreePlayViews() const override { return Config().notFreePlayViews; }

private:
    const FreePlayStatusConfig& Config() const { return *_configProviderService.Get<FreePlayStatusConfig>(); }

    IConfigProviderService& _configProviderService;
};

class FreePlayStatusProvider final : public Implements<IFreePlayStatusProvider, IAsyncStartable, IDisposable> {
public:
    FreePlayStatusProvider(IPlayerProvider* playerProvider, IViewNavigationTrackingService* viewNavigationTracking,
                           ISceneService* sceneService, IFreePlayStatusConfiguration* configuration)
        : _playerProvider(playerProvider),
          _viewNavigationTracking(viewNavigationTracking),
          _sceneService(sceneService),
          _configuration(configuration) {}

    bool IsFreePlay() const override { return _isFreePlay; }
    Event<bool>& OnStatusChanged() override { return _onStatusChanged; }

    Task<> StartAsync(CancellationToken token) override {
        const Ref<IUnit> player = co_await _playerProvider->GetPlayerAsync(token);
        player->State()->Attributes()->SubscribeToAnyChange(_configuration->NotFreePlayUnitAttributes(),
                                                            {this, &FreePlayStatusProvider::OnAttributeChanged},
                                                            _subscriptions);
        _subscriptions.Add(_sceneService->OnSceneChanged().Subscribe({this, &FreePlayStatusProvider::OnSceneChanged}));
        OnSceneChanged(_sceneService->CurrentSceneId());
        _subscriptions.Add(
            _viewNavigationTracking->CurrentViewChanged().Subscribe({this, &FreePlayStatusProvider::OnViewChanged}));
        OnViewChanged(_viewNavigationTracking->CurrentViewName());
    }
    void Dispose() override { _subscriptions.Clear(); }

private:
    template <class List, class T> static bool Contains(const List& list, const T& item) {
        return std::find(list.begin(), list.end(), item) != list.end();
    }
    void OnAttributeChanged(bool, IUnit* player) {
        _isAttributePassed = !player->State()->Attributes()->HasAny(_configuration->NotFreePlayUnitAttributes());
        Update();
    }
    void OnSceneChanged(const SceneId& scene) {
        _isScenePassed = Contains(_configuration->FreePlayScenes(), scene);
        Update();
    }
    void OnViewChanged(const std::string& view) {
        _isViewPassed = !Contains(_configuration->NotFreePlayViews(), view);
        Update();
    }
    void Update() {
        const bool isFreePlay = _isAttributePassed && _isScenePassed && _isViewPassed;
        if (isFreePlay == _isFreePlay) return;
        _isFreePlay = isFreePlay;
        _onStatusChanged(isFreePlay);
    }

    IPlayerProvider* _playerProvider;
    IViewNavigationTrackingService* _viewNavigationTracking;
    ISceneService* _sceneService;
    IFreePlayStatusConfiguration* _configuration;
    bool _isFreePlay = false;
    bool _isAttributePassed = false, _isScenePassed = false, _isViewPassed = false;
    Event<bool> _onStatusChanged;
    Subscriptions _subscriptions;
};

}  // namespace

BINDING(FreePlayStatusConfiguration) { builder.Bind<IFreePlayStatusConfiguration, FreePlayStatusConfiguration>(); }
BINDING(FreePlayStatusProvider) { builder.BindInterfacesTo<FreePlayStatusProvider>(); }

}  // namespace game
