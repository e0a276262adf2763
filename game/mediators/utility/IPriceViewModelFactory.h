#pragma once
#include "engine/base/Subscription.h"

namespace game {
using namespace engine;

class IPrice;
struct PriceViewModel;

/// Shows prices on price tags.
class IPriceViewModelFactory {
public:
    virtual ~IPriceViewModelFactory() = default;
    /// The tag follows the price as long as the returned subscription lives. End it before showing another price.
    virtual Subscription FillViewModel(PriceViewModel& viewModel, const IPrice& price) = 0;
};

}  // namespace game
