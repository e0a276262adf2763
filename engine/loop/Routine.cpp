#include "engine/loop/Routine.h"

#include <utility>

#include "engine/base/Errors.h"

namespace engine {

struct Routine::Shared final : CoroutineResult {
    /// Ends the routine with its host; the object whose code it runs has a link of its own.
    struct HostLink : OwnedFrame {
        explicit HostLink(Shared& routine) : Held(routine) {}
        void EndByOwner() override {
            if (Held.Frame != nullptr) Held.Frame->Stop();
        }
        Shared& Held;
    };
    HostLink Host{*this};
    bool IsStarted = false;
};

Routine::promise_type::promise_type() : CoroutineFrame(new Shared, true) {}

Routine Routine::promise_type::get_return_object() {
    SetHandle(std::coroutine_handle<promise_type>::from_promise(*this));
    Routine routine;
    routine._shared = static_cast<Shared*>(&Result());
    routine._shared->Hold();
    return routine;
}

Routine::Routine(const Routine& other) : _shared(other._shared) {
    if (_shared != nullptr) _shared->Hold();
}
Routine::Routine(Routine&& other) noexcept : _shared(std::exchange(other._shared, nullptr)) {}
Routine& Routine::operator=(Routine other) noexcept {
    std::swap(_shared, other._shared);
    return *this;
}
Routine::~Routine() {
    if (_shared == nullptr) return;
    bool isLast = _shared->Uses == 2;  // only this handle and the frame itself are left
    if (isLast && !_shared->IsStarted && _shared->Frame != nullptr) _shared->Frame->Stop();
    _shared->Release();
}

void Routine::Start(Lifetime& host) {
    if (_shared == nullptr) throw ArgumentNullError("The routine to start is none");
    if (_shared->IsStarted) throw InvalidOperationError("The routine was started before");
    Routine kept = *this;  // its first step may drop this handle
    host.Adopt(kept._shared->Host);
    kept._shared->Forget();
    kept.StartNow();
}

void Routine::StartNow() {
    if (_shared == nullptr || _shared->IsStarted) return;
    _shared->IsStarted = true;
    if (_shared->Frame != nullptr) _shared->Frame->Resume();
}

bool Routine::IsRunning() const {
    return _shared != nullptr && _shared->IsStarted && _shared->State == TaskState::Running;
}

void Routine::Stop() {
    if (_shared != nullptr && _shared->Frame != nullptr) _shared->Frame->Stop();
}

CoroutineResult* RoutineWait::Result() const { return Awaited._shared; }

void RoutineWait::await_resume() {
    if (CoroutineResult* result = Result()) result->ThrowUnlessSucceeded();
}

}  // namespace engine
