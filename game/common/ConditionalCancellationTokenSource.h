#pragma once
#include <functional>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

/// Cancels itself as soon as its condition is true, even if it is true from the start.
class ConditionalCancellationTokenSource final : public Lifetime {
public:
    explicit ConditionalCancellationTokenSource(std::function<bool()> cancelCondition);
    ~ConditionalCancellationTokenSource() { Cancel(); }

    CancellationToken Token() const { return _cts.Token(); }
    void Cancel() { _cts.Cancel(); }

private:
    Task<> Monitor();

    std::function<bool()> _condition;
    CancellationSource _cts;
};

}  // namespace game
