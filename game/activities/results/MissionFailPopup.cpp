/*
 * Shows the popup for a failed mission or a knocked-out hero and waits until it may go. Both
 * public functions first fill the shared FailPopupViewModel, then hand over to ShowAsync, which
 * fades it in, waits for time or for Submit, and starts the fade-out. As the view model is shared,
 * both functions set its flags themselves instead of relying on what the last showing left.
 */
#include "game/activities/results/MissionFailPopup.h"

#include "engine/base/Errors.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/results/FailReasonToLocalizationIdConfig.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/input/IInputService.h"
#include "game/common/input/InputActionId.h"
#include "game/common/log/DevLogs.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {

namespace {

/// The game goes on while the popup fades, because a player who has lost wants to try again at once.
Task<> ShowAsync(IWindowProvider* windowProvider, IInputService* inputService, float seconds, CancellationToken token) {
    constexpr float Appears = 1, Leaves = 1;  // s
    const IInputActionControl* submit = inputService->GetState(InputActionId::Submit);
    const float start = Clock::Time();
    FailPopupViewModel* popup = windowProvider->GetPopup<FailPopupViewModel>(true);
    // These would cover the words.
    windowProvider->GetPopup<NotificationPopupViewModel>(true)->Hide().Execute(nullptr);
    windowProvider->GetPopup<MissionPassedPopupViewModel>(true)->HideDuringSeconds.Execute(0.3f);  // he has just won
    popup->ShowDuringSeconds.Execute(Appears);
    // The popup is also hidden if the wait is cancelled.
    co_await Quiet(Until(
        [submit, start, seconds] {
            const float shown = Clock::Time() - start;
            // With 3 s, a press at 0.5 s does not count yet because the popup is still fading in,
            // a press at 1.2 s ends the wait, and without a press it ends at 3 s. If `seconds` is
            // below 1, time runs out before Submit can count.
            return shown >= seconds || (shown >= Appears && submit->State() == ButtonState::Press);
        },
        token));
    popup->HideDuringSeconds.Execute(Leaves);
    // Thrown after the fade-out has started, so the popup still leaves, but a cancelled caller
    // does not go on. The fade-out itself is not awaited.
    token.ThrowIfCancelled();
}

}  // namespace

Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         IInputService* inputService, const char* headline, FailMissionStageReason reason,
                         float seconds, CancellationToken token) {
    FailPopupViewModel* popup = windowProvider->GetPopup<FailPopupViewModel>(true);
    popup->MissionFailId.SetValue(headline);
    popup->IsMissionFail.SetValue(true);
    // Stays off until the lookup below succeeds, so a reason without a text does not leave the
    // previous failure's reason on display.
    popup->ShowFailReason.SetValue(false);
    try {
        popup->FailReasonId.SetValue(
            configProviderService->Get<FailReasonToLocalizationIdConfig>()->GetLocalizationId(reason).Text());
        popup->ShowFailReason.SetValue(true);
    } catch (const KeyNotFoundError&) {  // the game goes on even without a reason
        DevLogs::LogException(std::current_exception());
    }
    co_await ShowAsync(windowProvider, inputService, seconds, token);
}

Task<> ShowKnockedOut(IWindowProvider* windowProvider, IInputService* inputService, CancellationToken token) {
    FailPopupViewModel* popup = windowProvider->GetPopup<FailPopupViewModel>(true);
    popup->IsMissionFail.SetValue(false);
    popup->ShowFailReason.SetValue(false);
    co_await ShowAsync(windowProvider, inputService, 3, token);
}

}  // namespace game
