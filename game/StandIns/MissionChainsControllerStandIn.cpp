#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI_Bindings/Providers/IWindowProvider.h"
#include "game/UI_Implementations/Popups/Loading/LoadingPopupViewModel.h"

namespace game {
namespace {

/// There are no missions yet. The loading picture goes all the same, so that one sees the place.
class NoMissions final : public Implements<IInitializable> {
public:
    NoMissions(SignalBus* signalBus, IWindowProvider* windowProvider)
        : _signalBus(signalBus), _windowProvider(windowProvider) {}
    void Initialize() override {
        _signalBus->Subscribe<LoginCompleteSignal>({this, [this] { Begin().Forget(); }});
    }

private:
    Task<> Begin() {
        LoadingPopupViewModel* loading = _windowProvider->GetPopup<LoadingPopupViewModel>(true);
        loading->UpdateProgress.Execute(1, 0, 0);
        co_await Seconds{0.3f};
        loading->Hide().Execute(nullptr);
    }
    SignalBus* _signalBus;
    IWindowProvider* _windowProvider;
};

}  // namespace

STAND_IN(MissionChainsController) { builder.BindInterfacesTo<NoMissions>(); }

}  // namespace game
