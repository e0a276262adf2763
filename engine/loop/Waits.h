#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <utility>

#include "engine/loop/Cancellation.h"

namespace engine {

enum class WaitFor : std::uint8_t {
    NextUpdate,
    NextFrame,
    Seconds,
    RealSeconds,
    Until,
    BeforeLateUpdate,
    AfterLateUpdate,
    AfterPhysicsStep,
    EndOfFrame,
};

// Everything that tasks and routines can wait for. All take a cancellation token as last argument; a cancelled one
// throws at once. A task waiting for a negative time gets an ArgumentOutOfRangeError; a routine waits for one frame
// instead. A wait that begins during the update phase ends in the next frame at the earliest.
struct Wait {
    Wait(WaitFor what, CancellationToken token, double amount = 0)
        : Token(std::move(token)), Amount(amount), What(what) {}
    bool await_ready() const noexcept { return false; }
    template <class Promise> bool await_suspend(std::coroutine_handle<Promise> frame) const {
        return frame.promise().Suspend(*this);
    }
    void await_resume() const { Token.ThrowIfCancelled(); }

    CancellationToken Token;
    double Amount;
    WaitFor What;
};
struct NextUpdate : Wait {  // co_await NextUpdate{};
    explicit NextUpdate(CancellationToken token = {}) : Wait(WaitFor::NextUpdate, std::move(token)) {}
};
struct NextFrame : Wait {  // never in this frame: a routine's "one frame"
    explicit NextFrame(CancellationToken token = {}) : Wait(WaitFor::NextFrame, std::move(token)) {}
};
struct BeforeLateUpdate : Wait {
    explicit BeforeLateUpdate(CancellationToken token = {}) : Wait(WaitFor::BeforeLateUpdate, std::move(token)) {}
};
struct AfterLateUpdate : Wait {
    explicit AfterLateUpdate(CancellationToken token = {}) : Wait(WaitFor::AfterLateUpdate, std::move(token)) {}
};
struct AfterPhysicsStep : Wait {
    explicit AfterPhysicsStep(CancellationToken token = {}) : Wait(WaitFor::AfterPhysicsStep, std::move(token)) {}
};
struct EndOfFrame : Wait {
    explicit EndOfFrame(CancellationToken token = {}) : Wait(WaitFor::EndOfFrame, std::move(token)) {}
};
struct Seconds : Wait {  // game time; at least one frame, even for 0
    explicit Seconds(float amount, CancellationToken token = {}) : Wait(WaitFor::Seconds, std::move(token), amount) {}
};
struct RealSeconds : Wait {  // goes on while the game is paused
    explicit RealSeconds(float amount, CancellationToken token = {})
        : Wait(WaitFor::RealSeconds, std::move(token), amount) {}
};
struct Until : Wait {  // tested once per frame in the update phase
    explicit Until(std::function<bool()> holds, CancellationToken token = {})
        : Wait(WaitFor::Until, std::move(token)), Holds(std::move(holds)) {}
    void await_resume() const {
        if (Failure) std::rethrow_exception(Failure);
        Wait::await_resume();
    }
    std::function<bool()> Holds;
    mutable std::exception_ptr Failure;  // thrown by the condition; passed on to the waiting coroutine
};

template <class T> struct QuietWait : T {
    explicit QuietWait(T wait) : T(std::move(wait)) {}
    bool await_resume() const { return this->Token.IsCancelled(); }
};
/// bool cancelled = co_await Quiet(NextUpdate{token});   returns a cancellation instead of throwing it
template <class T> QuietWait<T> Quiet(T wait) { return QuietWait<T>(std::move(wait)); }

}  // namespace engine
