/*
 * Keeps the flag that tokens ask for in a state on the heap, which lives until its last token is
 * gone. Cancel only sets the flag and calls nobody. A linked source holds its parents' tokens and
 * asks them whenever it is asked itself.
 */
#include "engine/loop/Cancellation.h"

#include <cstdint>
#include <vector>

#include "engine/base/Errors.h"

namespace engine {

struct CancellationState {
    // Starts at 1 for the source's own token, which takes the state without Hold.
    std::uint32_t Uses = 1;
    bool Cancelled = false;
    std::vector<CancellationToken> Parents;
};

void CancellationToken::Hold() { ++_state->Uses; }
void CancellationToken::Release() {
    if (--_state->Uses == 0) delete _state;
}
bool CancellationToken::AskState() const {
    if (_state->Cancelled) return true;
    for (const CancellationToken& parent : _state->Parents) {
        // Keeps a parent's answer, so later calls needn't ask the parents again.
        if (parent.IsCancelled()) return _state->Cancelled = true;
    }
    return false;
}
void CancellationToken::Throw() { throw OperationCancelledError(); }

CancellationSource::CancellationSource() { _token._state = new CancellationState; }
CancellationSource CancellationSource::Linked(std::initializer_list<CancellationToken> tokens) {
    CancellationSource source;
    source._token._state->Parents = tokens;
    return source;
}
void CancellationSource::Cancel() { _token._state->Cancelled = true; }

}  // namespace engine
