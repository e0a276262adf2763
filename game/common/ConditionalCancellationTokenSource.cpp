/*
 * Polls a condition once per update from construction on and cancels its own token source when the
 * condition holds; a cancellation from elsewhere ends the polling at the next check.
 */
#include "game/common/ConditionalCancellationTokenSource.h"

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"

namespace game {

ConditionalCancellationTokenSource::ConditionalCancellationTokenSource(std::function<bool()> cancelCondition)
    : _condition(std::move(cancelCondition)) {
    if (!_condition) throw ArgumentNullError("Value cannot be null.", "cancelCondition");
    Monitor().Forget();
}

Task<> ConditionalCancellationTokenSource::Monitor() {
    while (!_cts.IsCancelled()) {
        if (_condition()) {
            _cts.Cancel();
        } else {
            co_await NextUpdate{};
        }
    }
}

}  // namespace game
