#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/mediators/IViewMediator.h"
#include "game/metagame/progress/ISafeHouseStatusProvider.h"
#include "game/ui/binding/IView.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/indicators/IndicatorsPopupViewModel.h"

namespace game {
namespace {

/// Shows a popup for signs in the world and creates their views in advance; other code puts the signs into it.
template <class Popup, class Sign, int PrewarmPoolAmount> class WorldSignsMediator
    : public Implements<IViewMediator, IInitializable> {
public:
    WorldSignsMediator(IWindowProvider* windowProvider, IComponentViewFactory* componentViewFactory)
        : _windowProvider(windowProvider), _componentViewFactory(componentViewFactory) {}
    void Initialize() override {
        _componentViewFactory->PrewarmPool<Sign>(PrewarmPoolAmount, true);
        _viewModel = _windowProvider->GetPopup<Popup>(true);
        _viewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
    }
    void Enable() override { _viewModel->Show().Execute(nullptr); }
    void Disable() override {}

protected:
    Popup* _viewModel = nullptr;

private:
    IWindowProvider* _windowProvider;
    IComponentViewFactory* _componentViewFactory;
};
class IndicatorsPopupViewMediator final
    : public WorldSignsMediator<IndicatorsPopupViewModel, SimpleIndicatorViewModel, 15> {
public:
    IndicatorsPopupViewMediator(IWindowProvider* windowProvider, IComponentViewFactory* componentViewFactory,
                                ISafeHouseStatusProvider* safeHouseStatusProvider)
        : WorldSignsMediator(windowProvider, componentViewFactory), _safeHouseStatusProvider(safeHouseStatusProvider) {}
    /// The signs point to places in the city, which is in no direction from the safe house.
    void Initialize() override {
        WorldSignsMediator::Initialize();
        _isInSafeHouse = _safeHouseStatusProvider->IsInSafeHouse().Subscribe(
            {this, [this](bool isInside) { _viewModel->AreInvisible.SetValue(isInside); }});
    }

private:
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    Subscription _isInSafeHouse;
};
class WorldSpritesPopupViewMediator final
    : public WorldSignsMediator<WorldSpriteSetPopupViewModel, WorldSpriteViewModel, 10> {
public:
    using WorldSignsMediator::WorldSignsMediator;
};

}  // namespace

BINDING(IndicatorsPopupViewMediator) { builder.BindInterfacesTo<IndicatorsPopupViewMediator>(); }
BINDING(WorldSpritesPopupViewMediator) { builder.BindInterfacesTo<WorldSpritesPopupViewMediator>(); }

}  // namespace game
