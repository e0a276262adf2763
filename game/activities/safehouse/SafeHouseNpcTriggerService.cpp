#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/container/Implements.h"
#include "game/activities/safehouse/ISafeHouseWatches.h"
#include "game/activities/safehouse/SafeHouseZones.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/screens/shop/ShopViewModels.h"
#include "game/ui/services/IFadePopupService.h"

namespace game {
namespace {

constexpr float FadeDuration = 0.3f;  // s, at least

class SafeHouseNpcTriggerService final : public Implements<ISafeHouseNpcTriggerService> {
public:
    SafeHouseNpcTriggerService(SafeHouseConfig* config, IMissionAcceptAwaiterFactory* acceptAwaiterFactory,
                               IUINavigator* uiNavigator, IFadePopupService* fadePopupService)
        : _config(config),
          _uiNavigator(uiNavigator),
          _fadePopupService(fadePopupService),
          _zones(acceptAwaiterFactory, config) {}

    void ActivateNpcTriggers() override {
        DeactivateNpcTriggers();
        _cts.emplace();
        Watch(_cts->Token()).Forget();
    }
    void DeactivateNpcTriggers() override {
        if (_cts) _cts->Cancel();
        _cts.reset();
    }

private:
    Task<> Watch(CancellationToken token) {
        const bool isCancelled = co_await Quiet(WatchUntilCancelled(token));
        if (isCancelled) co_await _zones.DisarmAsync({});
    }
    Task<> WatchUntilCancelled(CancellationToken token) {
        std::vector<const ReachPositionLaunchMissionMethodConfig*> zones;
        for (const NpcTriggerConfig& zone : _config->NpcTriggerConfigs) zones.push_back(&zone.LaunchConfig);
        if (zones.empty()) co_return;
        for (;;) {
            token.ThrowIfCancelled();
            const int entered = co_await _zones.WaitForAnyAsync(zones, token);
            co_await _fadePopupService->ShowAsync(FadeDuration);
            _fadePopupService->HideImmediately();
            try {
                Execute(_config->NpcTriggerConfigs[static_cast<std::size_t>(entered)]);
            } catch (const std::exception&) {  // the other sellers must go on working
                Log::Exception(std::current_exception(), "SafeHouseNpcTriggerService");
            }
            co_await _zones.DisarmAsync(token);
        }
    }
    void Execute(const NpcTriggerConfig& zone) {
        switch (zone.TriggerBehaviour) {
            case NpcTriggerBehaviour::OpenWeaponShop:
                return OpenShop(ShopTabType::Consumables, ShopOpenReason::WeaponZoneEntered);
            case NpcTriggerBehaviour::OpenClothesShop:
                return OpenShop(ShopTabType::Clothes, ShopOpenReason::SkinsZoneEntered);
            case NpcTriggerBehaviour::None:
                break;
        }
        throw NotImplementedError(Format("NpcTriggerBehaviour not implemented (LaunchPoint={0}, TriggerBehaviour={1})",
                                         zone.LaunchConfig.MissionLaunchPointId.Text(), NameOf(zone.TriggerBehaviour)));
    }
    void OpenShop(ShopTabType tab, ShopOpenReason reason) {
        _uiNavigator->Show<ShopScreenViewModel>()->OpenTab.Execute(tab);
        Analytics::ShopOpened(reason);
    }

    SafeHouseConfig* _config;
    IUINavigator* _uiNavigator;
    IFadePopupService* _fadePopupService;
    SafeHouseZones _zones;
    std::optional<CancellationSource> _cts;
};

}  // namespace

BINDING(SafeHouseNpcTriggerService) { builder.BindInterfacesTo<SafeHouseNpcTriggerService>(); }

}  // namespace game
