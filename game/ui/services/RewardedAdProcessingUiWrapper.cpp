#include "game/ui/services/RewardedAdProcessingUiWrapper.h"

#include <utility>

#include "engine/program/Application.h"
#include "game/common/Binding.h"
#include "game/ui/common/CommonViewModels.h"
#include "game/ui/services/IUIHintsService.h"

namespace game {

BINDING(RewardedAdProcessingUiWrapper) { builder.Bind<RewardedAdProcessingUiWrapper>(); }

void RewardedAdProcessingUiWrapper::Initialize(ProcessingButtonViewModel& button, Clicked onClick, AdEvent onSuccess,
                                               AdFailed onFail, std::string placement) {
    _processingButtonViewModel = &button;
    _clickAction = std::move(onClick);
    _successAction = std::move(onSuccess);
    _failAction = std::move(onFail);
    _placement = std::move(placement);
    SetProcessing(false);
    button.Click.AddListener({this, &RewardedAdProcessingUiWrapper::OnClick});
}

void RewardedAdProcessingUiWrapper::Dispose(bool invokeFailAction) {
    if (_processingButtonViewModel != nullptr) {
        if (invokeFailAction && _processingButtonViewModel->IsProcessing.Value()) {
            _failAction("", "AdLoadingInterrupted");
        }
        _processingButtonViewModel->Click.RemoveListener({this, &RewardedAdProcessingUiWrapper::OnClick});
        SetProcessing(false);
    }
    _processingButtonViewModel = nullptr;
    _clickAction = nullptr;
    _successAction = nullptr;
    _failAction = nullptr;
    _placement.clear();
}

/// The ad's results go to the owner attached when they arrive.
void RewardedAdProcessingUiWrapper::OnClick() {
    if (_processingButtonViewModel->IsProcessing.Value()) return ShowHint("ui_hint_message/ADIsLoading");
    _clickAction(_adsService->IsRewardedReady());
    if (!Application::HasNetwork()) {
        _failAction("", "NoInternet");
        return ShowHint("ui_hint_message/NetworkError");
    }
    SetProcessing(true);
    const ShowAdResult result =
        _adsService->ShowRewarded({this,
                                   [this](const std::string& adUnitId) {
                                       SetProcessing(false);
                                       _successAction(adUnitId);
                                   }},
                                  {this, [this] { SetProcessing(false); }},
                                  {this,
                                   [this](const std::string& adUnitId, const std::string& reason) {
                                       if (reason != "NotReady") SetProcessing(false);
                                       _failAction(adUnitId, reason);
                                   }},
                                  _placement);
    if (result != ShowAdResult::NotReady) return;
    SetProcessing(false);
    _adsService->LoadRewarded();
    ShowHint("ui_hint_message/NoAds");
}

void RewardedAdProcessingUiWrapper::SetProcessing(bool isProcessing) {
    if (_processingButtonViewModel != nullptr) _processingButtonViewModel->IsProcessing.SetValue(isProcessing);
}
void RewardedAdProcessingUiWrapper::ShowHint(const char* term) {
    if (_processingButtonViewModel != nullptr)
        _hintService->Show(_processingButtonViewModel->ViewTransform.Value(), term);
}

}  // namespace game
