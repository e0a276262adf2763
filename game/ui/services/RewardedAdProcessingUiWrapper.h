#pragma once
#include <string>

#include "engine/container/Implements.h"
#include "game/metagame/services/IAdsService.h"

namespace game {

class IUIHintsService;
struct ProcessingButtonViewModel;

/// Lets one button at a time play an ad for a reward; only its owner knows what the reward is. Attached again just
/// before each press.
class RewardedAdProcessingUiWrapper final : public Implements<> {
public:
    using Clicked = Delegate<void(bool)>;  // whether an ad is ready

    RewardedAdProcessingUiWrapper(IAdsService* adsService, IUIHintsService* hintService)
        : _adsService(adsService), _hintService(hintService) {}

    void Initialize(ProcessingButtonViewModel& button, Clicked onClick, AdEvent onSuccess, AdFailed onFail,
                    std::string placement);
    /// Releases the button. If an ad is still pending, it can count as failed.
    void Dispose(bool invokeFailAction);

private:
    void OnClick();
    void SetProcessing(bool isProcessing);
    void ShowHint(const char* term);

    IAdsService* _adsService;
    IUIHintsService* _hintService;
    Ref<ProcessingButtonViewModel> _processingButtonViewModel;
    Clicked _clickAction;
    AdEvent _successAction;
    AdFailed _failAction;
    std::string _placement;
};

}  // namespace game
