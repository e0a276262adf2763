#include "game/ui/services/CountdownPopupService.h"

#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"

namespace game {

BINDING(CountdownPopupService) { builder.Bind<ICountdownPopupService, CountdownPopupService>(); }

Task<> CountdownPopupService::CountdownAsync(int seconds, CountdownMessageConfig config,
                                             CancellationToken cancellationToken) {
    auto* popup = _windowProvider->GetPopup<CountdownPopupViewModel>(true);
    popup->FinalWord.SetValue(config.FinalMessage);
    popup->IsStart.SetValue(config.IsStart);
    popup->PopupType.SetValue(config.CountdownType);
    popup->ShowCountdown.Execute(seconds);
    bool isCancelled = false;
    if (config.IsStart) {
        isCancelled = co_await Quiet(RealSeconds{static_cast<float>(seconds), cancellationToken});
    } else {  // the game may be paused meanwhile
        isCancelled = co_await Quiet(Seconds{static_cast<float>(seconds), cancellationToken});
    }
    if (isCancelled) popup->ForceHide.Execute();
}

}  // namespace game
