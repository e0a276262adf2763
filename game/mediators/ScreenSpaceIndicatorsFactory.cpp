#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/base/TypeName.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/indicators/IScreenSpaceIndicatorsFactory.h"
#include "game/ui/indicators/IndicatorsPopupViewModel.h"
#include "game/world/points/PointsOfInterest.h"

namespace game {
namespace {

/// Signs that point to things, even from the screen's edge.
class ScreenSpaceIndicatorsFactory final : public Implements<IScreenSpaceIndicatorsFactory, IInitializable> {
public:
    ScreenSpaceIndicatorsFactory(IWindowProvider* windowProvider, IConfigProviderService* configProvider,
                                 IGameFeaturesConfiguration* gameFeaturesConfiguration)
        : _windowProvider(windowProvider),
          _configProvider(configProvider),
          _gameFeaturesConfiguration(gameFeaturesConfiguration) {}
    void Initialize() override { _indicatorsPopup = _windowProvider->GetPopup<IndicatorsPopupViewModel>(true); }

    std::shared_ptr<SimpleIndicatorViewModel> Create(IPointOfInterest* pointOfInterest) override {
        const auto* mission = dynamic_cast<const MissionPointOfInterest*>(pointOfInterest);
        const IndicatorType type = TypeOf(*pointOfInterest);
        const IndicatorSettings* settings = _configProvider->Get<IndicatorsConfig>()->Get(type);
        if (settings == nullptr) {
            throw KeyNotFoundError("No settings for indicators of type " + std::to_string(static_cast<int>(type)));
        }
        auto indicator = MakeShared<SimpleIndicatorViewModel>();
        indicator->Position.SetValue(pointOfInterest->PositionProvider().Position());
        indicator->Icon.SetValue(settings->Icon);
        indicator->IconColor.SetValue(settings->IconColor);
        indicator->ShowOffScreen.SetValue(settings->ShowIconOffScreen);
        indicator->ShowArrow.SetValue(settings->ShowArrow && !_gameFeaturesConfiguration->IsIndicatorArrowDisabled());
        indicator->IconSize.SetValue(settings->IconSize);
        indicator->ArrowColor.SetValue(settings->ArrowColor);
        indicator->HideIconOnScreen.SetValue(mission != nullptr ? mission->HideOnScreen : HasOwnSign(*pointOfInterest));
        _indicatorsPopup->SimpleIndicators.Add(indicator);
        return indicator;
    }
    void Destroy(std::shared_ptr<SimpleIndicatorViewModel> indicator) override {
        _indicatorsPopup->SimpleIndicators.Remove(indicator);
    }

private:
    /// Over its head, for whoever looks at it.
    static bool HasOwnSign(const IPointOfInterest& point) {
        return dynamic_cast<const UnitWorldSpritePointOfInterest*>(&point) != nullptr ||
               dynamic_cast<const GenericUnitWorldSpritePointOfInterest*>(&point) != nullptr;
    }
    static IndicatorType TypeOf(const IPointOfInterest& point) {
        if (const auto* mission = dynamic_cast<const MissionPointOfInterest*>(&point)) return mission->IndicatorType;
        if (dynamic_cast<const EnemyPointOfInterest*>(&point) != nullptr) return IndicatorType::EnemyAlert;
        if (dynamic_cast<const OutpostPointOfInterest*>(&point) != nullptr) return IndicatorType::Outpost;
        if (const auto* sprite = dynamic_cast<const UnitWorldSpritePointOfInterest*>(&point)) {
            return sprite->Config.IndicatorType;
        }
        if (const auto* sprite = dynamic_cast<const GenericUnitWorldSpritePointOfInterest*>(&point)) {
            return sprite->Config.IndicatorType;
        }
        throw NotImplementedError("Config type " + ShortNameOf(typeid(point)) + " not implemented");
    }

    IWindowProvider* _windowProvider;
    IConfigProviderService* _configProvider;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IndicatorsPopupViewModel* _indicatorsPopup = nullptr;
};

/// Signs that hang in the world.
class WorldSpriteFactory final : public Implements<IWorldSpriteFactory, IInitializable> {
public:
    explicit WorldSpriteFactory(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override { _popup = _windowProvider->GetPopup<WorldSpriteSetPopupViewModel>(true); }
    std::shared_ptr<WorldSpriteViewModel> Create() override {
        auto sprite = MakeShared<WorldSpriteViewModel>();
        _popup->WorldSprites.Add(sprite);
        return sprite;
    }
    void Destroy(std::shared_ptr<WorldSpriteViewModel> sprite) override { _popup->WorldSprites.Remove(sprite); }

private:
    IWindowProvider* _windowProvider;
    WorldSpriteSetPopupViewModel* _popup = nullptr;
};

}  // namespace

BINDING(ScreenSpaceIndicatorsFactory) { builder.BindInterfacesTo<ScreenSpaceIndicatorsFactory>(); }
BINDING(WorldSpriteFactory) { builder.BindInterfacesTo<WorldSpriteFactory>(); }

}  // namespace game
