#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "engine/program/Application.h"
#include "game/common/Binding.h"
#include "game/mediators/utility/IPriceViewModelFactory.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/services/IAdsService.h"
#include "game/ui/common/CommonViewModels.h"
#include "game/ui/services/IUIHintsService.h"
#include "game/world/interactions/InteractableButtons.h"

namespace game {
namespace {

/// Tells the player why pressing the button shows no ad; it doesn't handle the payment. The listener must not use this
/// object: a press that hides the button destroys the wrapper before the listener runs.
class PayButtonClickWrapper {
public:
    PayButtonClickWrapper(const IPrice& price, InteractiveButtonViewModel& viewModel, IAdsService& adsService,
                          IUIHintsService& hintService)
        : _viewModel(viewModel) {
        const auto* resourcePrice = dynamic_cast<const ResourcePrice*>(&price);
        if (resourcePrice == nullptr || resourcePrice->Resources.empty()) throw ArgumentOutOfRangeError("_price");
        const IResource* resource = resourcePrice->Resources.front().get();
        const bool isInterstitial = dynamic_cast<const InterstitialAdToken*>(resource) != nullptr;
        if (!isInterstitial && dynamic_cast<const AdToken*>(resource) == nullptr) return;
        _clickAction = {&viewModel, [&viewModel, &adsService, &hintService, isInterstitial] {
                            const char* hint = Hint(viewModel, adsService, isInterstitial);
                            if (hint != nullptr) hintService.Show(viewModel.ViewTransform.Value(), hint);
                        }};
        viewModel.Click.AddListener(_clickAction);
    }
    ~PayButtonClickWrapper() {
        if (_clickAction) _viewModel.Click.RemoveListener(_clickAction);
    }
    PayButtonClickWrapper(const PayButtonClickWrapper&) = delete;
    PayButtonClickWrapper& operator=(const PayButtonClickWrapper&) = delete;

private:
    static const char* Hint(const InteractiveButtonViewModel& viewModel, const IAdsService& adsService,
                            bool isInterstitial) {
        if (viewModel.Price->ShowLoading.Value()) return "ui_hint_message/ADIsLoading";
        if (!Application::HasNetwork()) return "ui_hint_message/NetworkError";
        const bool isReady = isInterstitial ? adsService.IsInterstitialReady() : adsService.IsRewardedReady();
        return isReady ? nullptr : "ui_hint_message/NoAds";
    }

    InteractiveButtonViewModel& _viewModel;
    Delegate<void()> _clickAction;
};

class InteractableButtonViewFactory final : public Implements<IInteractableButtonViewFactory> {
public:
    InteractableButtonViewFactory(IPriceViewModelFactory* priceViewModelFactory, IAdsService* adsService,
                                  IUIHintsService* hintService)
        : _priceViewModelFactory(priceViewModelFactory), _adsService(adsService), _hintService(hintService) {}

    Subscription FillViewModel(std::shared_ptr<IInteractableButton> buttonSource,
                               InteractiveButtonViewModel& viewModel) override {
        const auto* freeButton = dynamic_cast<const FreeInteractableButton*>(buttonSource.get());
        viewModel.HasPrice.SetValue(freeButton == nullptr);
        if (freeButton != nullptr) {
            viewModel.LabelId.SetValue(freeButton->LabelId);
            return {};
        }
        const auto* button = dynamic_cast<const PayInteractableButton*>(buttonSource.get());
        if (button == nullptr) throw ArgumentOutOfRangeError("buttonSource");
        viewModel.LabelId.SetValue(button->LabelId);
        Subscription price = _priceViewModelFactory->FillViewModel(*viewModel.Price, *button->Price);
        auto guard = std::make_unique<PayButtonClickWrapper>(*button->Price, viewModel, *_adsService, *_hintService);
        return Subscription([buttonSource, guard = std::move(guard), price = std::move(price)]() mutable {
            price.End();
            guard.reset();
        });
    }

private:
    IPriceViewModelFactory* _priceViewModelFactory;
    IAdsService* _adsService;
    IUIHintsService* _hintService;
};

}  // namespace

BINDING(InteractableButtonViewFactory) { builder.BindInterfacesTo<InteractableButtonViewFactory>(); }

}  // namespace game
