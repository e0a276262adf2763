#pragma once
#include <initializer_list>

namespace engine {

struct CancellationState;

/// Tells whether somebody wants it to stop. One that was made by itself is never cancelled.
class CancellationToken {
public:
    CancellationToken() = default;
    CancellationToken(const CancellationToken& other);
    CancellationToken(CancellationToken&& other) noexcept;
    CancellationToken& operator=(CancellationToken other) noexcept;
    ~CancellationToken();
    bool IsCancelled() const;
    void ThrowIfCancelled() const;
    bool operator==(const CancellationToken& other) const { return _state == other._state; }

private:
    friend class CancellationSource;
    CancellationState* _state = nullptr;
};

/// Copies are the same source.
class CancellationSource {
public:
    CancellationSource();
    static CancellationSource Linked(std::initializer_list<CancellationToken> tokens);
    CancellationToken Token() const { return _token; }
    void Cancel();  // those who wait notice it in their next phase, never inside this call
    bool IsCancelled() const { return _token.IsCancelled(); }

private:
    CancellationToken _token;
};

}  // namespace engine
