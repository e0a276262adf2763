#include "engine/loop/Cancellation.h"

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"

namespace engine {

struct CancellationState {
    std::uint32_t Uses = 1;
    bool Cancelled = false;
    std::vector<CancellationToken> Parents;
};

CancellationToken::CancellationToken(const CancellationToken& other) : _state(other._state) {
    if (_state != nullptr) ++_state->Uses;
}
CancellationToken::CancellationToken(CancellationToken&& other) noexcept
    : _state(std::exchange(other._state, nullptr)) {}
CancellationToken& CancellationToken::operator=(CancellationToken other) noexcept {
    std::swap(_state, other._state);
    return *this;
}
CancellationToken::~CancellationToken() {
    if (_state != nullptr && --_state->Uses == 0) delete _state;
}
bool CancellationToken::IsCancelled() const {
    if (_state == nullptr) return false;
    if (_state->Cancelled) return true;
    for (const CancellationToken& parent : _state->Parents) {
        if (parent.IsCancelled()) return _state->Cancelled = true;
    }
    return false;
}
void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled()) throw OperationCancelledError();
}

CancellationSource::CancellationSource() { _token._state = new CancellationState; }
CancellationSource CancellationSource::Linked(std::initializer_list<CancellationToken> tokens) {
    CancellationSource source;
    source._token._state->Parents = tokens;
    return source;
}
void CancellationSource::Cancel() { _token._state->Cancelled = true; }

}  // namespace engine
