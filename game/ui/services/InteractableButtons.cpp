#include "game/ui/services/InteractableButtons.h"

#include <algorithm>

#include "game/common/Binding.h"

namespace game {

BINDING(InteractableButtonsService) { builder.BindInterfacesTo<InteractableButtonsService>(); }

void InteractableButtonsService::AddButton(std::shared_ptr<IInteractableButton> button) {
    if (std::ranges::find(_buttons, button) == _buttons.end()) _buttons.push_back(std::move(button));
    Elect();
}
void InteractableButtonsService::RemoveButton(std::shared_ptr<IInteractableButton> button) {
    std::erase(_buttons, button);
    Elect();
}
void InteractableButtonsService::Elect() {
    _currentActiveButton.SetValue(_buttons.empty() ? nullptr : _buttons.front());
}

}  // namespace game
