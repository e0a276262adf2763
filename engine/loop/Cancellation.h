#pragma once
#include <initializer_list>
#include <utility>

namespace engine {

struct CancellationState;

/// Knows whether it should stop. A default one is never cancelled.
class CancellationToken {
public:
    CancellationToken() = default;
    CancellationToken(const CancellationToken& other) : _state(other._state) {
        if (_state != nullptr) Hold();
    }
    CancellationToken(CancellationToken&& other) noexcept : _state(std::exchange(other._state, nullptr)) {}
    CancellationToken& operator=(CancellationToken other) noexcept {
        std::swap(_state, other._state);
        return *this;
    }
    ~CancellationToken() {
        if (_state != nullptr) Release();
    }
    bool IsCancelled() const { return _state != nullptr && AskState(); }
    void ThrowIfCancelled() const {
        if (IsCancelled()) Throw();
    }
    bool operator==(const CancellationToken& other) const { return _state == other._state; }

private:
    friend class CancellationSource;
    void Hold();
    void Release();
    bool AskState() const;
    [[noreturn]] static void Throw();
    CancellationState* _state = nullptr;
};

/// Copies share the same source.
class CancellationSource {
public:
    CancellationSource();
    static CancellationSource Linked(std::initializer_list<CancellationToken> tokens);
    CancellationToken Token() const { return _token; }
    void Cancel();  // waiting coroutines notice in their next phase, never inside this call
    bool IsCancelled() const { return _token.IsCancelled(); }

private:
    CancellationToken _token;
};

}  // namespace engine
