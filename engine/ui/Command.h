#pragma once
#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Lifetime.h"

namespace engine {

/// Unlike with an Event, adding an equal listener moves it to the end, and one removed during a run is still called in
/// that run.
template <class... Args> class Command : public Lifetime {
public:
    using Listener = Delegate<void(Args...)>;
    void Execute(Args... args) const {
        auto listeners = _listeners;  // changes replace the list, so this copy stays as it is
        if (listeners == nullptr) return;
        for (const Listener& listener : *listeners) listener(args...);
    }
    void AddListener(Listener listener) {
        auto changed = Without(listener);
        changed->push_back(std::move(listener));
        _listeners = std::move(changed);
    }
    void RemoveListener(const Listener& listener) { _listeners = Without(listener); }

private:
    std::shared_ptr<std::vector<Listener>> Without(const Listener& listener) const {
        auto copy = _listeners == nullptr ? std::make_shared<std::vector<Listener>>()
                                          : std::make_shared<std::vector<Listener>>(*_listeners);
        std::erase(*copy, listener);
        return copy;
    }
    std::shared_ptr<std::vector<Listener>> _listeners;
};
using ActionCommand = Command<>;
template <class... Args> using NotifyCommand = Command<Args...>;

}  // namespace engine
