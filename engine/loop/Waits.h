#pragma once
#include <coroutine>
#include <functional>
#include <utility>

#include "engine/loop/Cancellation.h"

namespace engine {

// What tasks and routines can wait for. All take a cancellation token as last argument; a cancelled one throws at once.
// One that begins during the update phase resumes in the next frame at the earliest.
struct Wait {
    CancellationToken Token{};
    bool await_ready() const noexcept { return false; }
    template <class Promise> void await_suspend(std::coroutine_handle<Promise> frame) const { Park(frame); }
    void await_resume() const {}
    void Park(std::coroutine_handle<> frame) const;
};
struct NextUpdate : Wait {};  // co_await NextUpdate{};
struct NextFrame : Wait {};   // never in this frame: what a routine's "one frame" means
struct BeforeLateUpdate : Wait {};
struct AfterLateUpdate : Wait {};
struct AfterPhysicsStep : Wait {};
struct EndOfFrame : Wait {};
struct Seconds : Wait {  // game time; at least one frame, also for 0
    explicit Seconds(float amount, CancellationToken token = {}) : Wait{std::move(token)}, Amount(amount) {}
    float Amount;
};
struct RealSeconds : Wait {  // goes on while the game is paused
    explicit RealSeconds(float amount, CancellationToken token = {}) : Wait{std::move(token)}, Amount(amount) {}
    float Amount;
};
struct Until : Wait {  // tested once per frame in the update phase
    explicit Until(std::function<bool()> holds, CancellationToken token = {})
        : Wait{std::move(token)}, Holds(std::move(holds)) {}
    std::function<bool()> Holds;
};
struct QuietWait {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const;
    bool await_resume() const;
};
/// bool cancelled = co_await Quiet(NextUpdate{token});   tells a cancellation in place of throwing it
template <class T> QuietWait Quiet(T) { return {}; }

}  // namespace engine
