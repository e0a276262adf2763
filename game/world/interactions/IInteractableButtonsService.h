#pragma once
#include <memory>

#include "engine/base/ReactiveProperty.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IPointOfInterestPositionProvider;
struct InteractiveButtonViewModel;

/// A button over something in the world.
class IInteractableButton {
public:
    virtual ~IInteractableButton() = default;
    virtual IPointOfInterestPositionProvider& PositionProvider() const = 0;
    virtual Task<> ClickAsync() = 0;
};
class IInteractableButtonsService {
public:
    virtual ~IInteractableButtonsService() = default;
    virtual void AddButton(std::shared_ptr<IInteractableButton> button) = 0;
    virtual void RemoveButton(std::shared_ptr<IInteractableButton> button) = 0;
    virtual IReadOnlyReactiveProperty<std::shared_ptr<IInteractableButton>>& CurrentActiveButton() = 0;  // may be empty
};

class IInteractableButtonViewFactory {
public:
    virtual ~IInteractableButtonViewFactory() = default;
    /// Shows the button there for as long as the returned subscription lives.
    virtual Subscription FillViewModel(std::shared_ptr<IInteractableButton> buttonSource,
                                       InteractiveButtonViewModel& viewModel) = 0;
};

}  // namespace game
