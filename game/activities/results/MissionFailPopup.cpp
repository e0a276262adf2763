#include "game/activities/results/MissionFailPopup.h"

#include "engine/loop/Waits.h"
#include "game/activities/results/FailReasonToLocalizationIdConfig.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {

Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         FailMissionStageReason reason, float seconds, CancellationToken token) {
    FailPopupViewModel* popup = windowProvider->GetPopup<FailPopupViewModel>(true);
    const auto& texts = configProviderService->Get<FailReasonToLocalizationIdConfig>()->ReasonLocalizationSet;
    const LocalizationId* text = texts.Find(reason);  // without one the game goes on all the same
    popup->IsMissionFail.SetValue(true);
    popup->ShowFailReason.SetValue(text != nullptr);
    if (text != nullptr) popup->FailReasonId.SetValue(text->Text());
    popup->ShowDuringSeconds.Execute(1);
    co_await Seconds{seconds, token};
    popup->HideDuringSeconds.Execute(1);
    co_await Seconds{1, token};
}

}  // namespace game
