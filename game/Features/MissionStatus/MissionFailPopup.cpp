#include "game/Features/MissionStatus/MissionFailPopup.h"

#include "engine/loop/Waits.h"
#include "game/Services/ConfigProvider/ConfigProviderService.h"
#include "game/Settings/FailReasonToLocalizationIdConfig.h"
#include "game/UI_Bindings/Providers/IWindowProvider.h"
#include "game/UI_Implementations/Popups/MissionStatus/MissionStatusViewModels.h"

namespace game {

Task<> ShowMissionFailed(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                         FailMissionStageReason reason, float seconds, CancellationToken token) {
    FailPopupViewModel* popup = windowProvider->GetPopup<FailPopupViewModel>(true);
    const auto& texts = configProviderService->Get<FailReasonToLocalizationIdConfig>()->ReasonLocalizationSet;
    const LocalizationId* text = texts.Find(reason);  // without one the game goes on all the same
    popup->IsMissionFail.SetValue(true);
    popup->ShowFailReason.SetValue(text != nullptr);
    if (text != nullptr) popup->FailReasonId.SetValue(std::string(text->Value().value_or("")));
    popup->ShowDuringSeconds.Execute(1);
    co_await Seconds{seconds, token};
    popup->HideDuringSeconds.Execute(1);
    co_await Seconds{1, token};
}

}  // namespace game
