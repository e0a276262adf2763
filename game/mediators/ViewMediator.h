#pragma once
#include <utility>

#include "engine/container/Implements.h"
#include "game/mediators/IViewMediator.h"
#include "game/ui/binding/IViewModel.h"

namespace game {

/// Base of the mediators whose window enables and disables them.
class ViewMediator : public Implements<IViewMediator> {
protected:
    /// From the first request to show the window until it is hidden. Further ones change nothing: a window that stops
    /// the game twice would leave it standing still for good.
    void Follow(IWindowViewModelBase& window) {
        window.TryShow().AddListener({this, [this](CompleteAction) {
                                          if (!std::exchange(_isEnabled, true)) Enable();
                                      }});
        window.Hide().AddListener({this, [this](CompleteAction) {
                                       if (std::exchange(_isEnabled, false)) Disable();
                                   }});
    }
    bool IsEnabled() const { return _isEnabled; }

private:
    bool _isEnabled = false;
};

}  // namespace game
