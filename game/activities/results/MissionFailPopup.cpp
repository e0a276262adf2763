#include "game/activities/results/MissionFailPopup.h"

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"
#include "game/activities/results/FailReasonToLocalizationIdConfig.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/log/DevLogs.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {

Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         const char* headline, FailMissionStageReason reason, float seconds, CancellationToken token) {
    FailPopupViewModel* popup = windowProvider->GetPopup<FailPopupViewModel>(true);
    popup->MissionFailId.SetValue(headline);
    popup->IsMissionFail.SetValue(true);
    popup->ShowFailReason.SetValue(false);
    try {
        popup->FailReasonId.SetValue(
            configProviderService->Get<FailReasonToLocalizationIdConfig>()->GetLocalizationId(reason).Text());
        popup->ShowFailReason.SetValue(true);
    } catch (const KeyNotFoundError&) {  // without the reason the game goes on all the same
        DevLogs::LogException(std::current_exception());
    }
    popup->ShowDuringSeconds.Execute(1);
    co_await Quiet(Seconds{seconds, token});  // whoever breaks it off does not leave it there
    popup->HideDuringSeconds.Execute(1);
    co_await Seconds{1, token};
}

}  // namespace game
