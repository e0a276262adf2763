/*
 * Carries the state for the interaction button and for the offer popup, whose nested buttons have
 * models of their own that are created along with the popup's.
 */
#pragma once
#include <memory>
#include <string>

#include "engine/base/Owned.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Type.h"
#include "engine/ui/Command.h"
#include "game/metagame/core/Resources.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/common/CommonViewModels.h"

namespace game {
using namespace engine;

// The offer view compares this with the mode set on each look; a value that no look carries leaves
// them all off.
enum class InteractableOfferViewMode { Ads, Cash };
DESCRIBE_ENUM(InteractableOfferViewMode, Ads, Cash)
struct InteractableOfferPopupViewModel : PopupViewModelBase {
    ReactiveProperty<std::string> InteractionButtonLabel;  // a term
    ReactiveProperty<bool> IsButtonActive;
    ReactiveProperty<InteractableOfferViewMode> Mode;
    // Goes to every look that has an amount text, whichever mode is current.
    ReactiveProperty<int> ResourceAmount;
    std::shared_ptr<ProcessingButtonViewModel> WatchAdButton = MakeShared<ProcessingButtonViewModel>();
    ActionCommand InteractionClick;
};
struct InteractionsPopupViewModel : PopupViewModelBase {
    std::shared_ptr<InteractiveButtonViewModel> Button = MakeShared<InteractiveButtonViewModel>();
};

}  // namespace game
