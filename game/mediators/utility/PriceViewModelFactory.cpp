#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/mediators/utility/IPriceViewModelFactory.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/ui/common/CommonViewModels.h"
#include "game/ui/common/ResourceIconSettings.h"
#include "game/ui/services/AdsReadinessWrapper.h"

namespace game {
namespace {

/// Shows only a price's first resource.
class PriceViewModelFactory final : public Implements<IPriceViewModelFactory> {
public:
    PriceViewModelFactory(IAssetDatabase* assetDatabase, IResourceIconConfiguration* resourceIconConfiguration,
                          IAdsService* adsService)
        : _assetDatabase(assetDatabase),
          _resourceIconConfiguration(resourceIconConfiguration),
          _adsService(adsService) {}

    Subscription FillViewModel(PriceViewModel& viewModel, const IPrice& price) override {
        if (dynamic_cast<const FreePrice*>(&price) != nullptr) throw NotImplementedError("A free price has no tag");
        const auto* resourcePrice = dynamic_cast<const ResourcePrice*>(&price);
        if (resourcePrice == nullptr) throw ArgumentOutOfRangeError("price");
        if (resourcePrice->Resources.empty()) return {};

        const IResource* resource = resourcePrice->Resources.front().get();
        const bool isCash = dynamic_cast<const Cash*>(resource) != nullptr;
        const bool isInterstitial = dynamic_cast<const InterstitialAdToken*>(resource) != nullptr;
        if (!isCash && !isInterstitial && dynamic_cast<const AdToken*>(resource) == nullptr) {
            throw ArgumentOutOfRangeError("price");
        }
        viewModel.ShowLoading.SetValue(false);
        if (isCash) viewModel.Amount.SetValue(resource->Amount());
        viewModel.IconSprite.SetValue(_assetDatabase->GetSprite(_resourceIconConfiguration->GetIcon(*resource)));
        viewModel.ShowAmountLabel.SetValue(isCash);
        if (isCash) return {};
        Delegate<void(bool)> follow{&viewModel,
                                    [&viewModel](bool isReady) { viewModel.ShowLoading.SetValue(!isReady); }};
        return Subscription([watcher = MakeShared<AdsReadinessWrapper>(*_adsService, !isInterstitial, follow)] {});
    }

private:
    IAssetDatabase* _assetDatabase;
    IResourceIconConfiguration* _resourceIconConfiguration;
    IAdsService* _adsService;
};

}  // namespace

BINDING(PriceViewModelFactory) { builder.BindInterfacesTo<PriceViewModelFactory>(); }

}  // namespace game
