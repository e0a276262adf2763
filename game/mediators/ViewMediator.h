#pragma once
#include <utility>

#include "engine/container/Implements.h"
#include "game/mediators/IViewMediator.h"
#include "game/ui/binding/IViewModel.h"

namespace game {

/// Base of mediators that are enabled and disabled by their window.
class ViewMediator : public Implements<IViewMediator> {
protected:
    /// Enabled from the first request to show the window until it is hidden. Further requests change nothing: a window
    /// that paused the game twice would leave it paused for good.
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
