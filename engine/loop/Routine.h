#pragma once
#include <coroutine>

#include "engine/loop/Coroutine.h"

namespace engine {

/// Written like a task, but started by a component or a routine host, which run its first step inside the start call.
/// Stopping it from inside its own step is normal: the step runs on to its next wait, later ones never run.
/// Copies are the same routine; one that nobody started is freed with the last of them.
class Routine {
public:
    struct promise_type;

    Routine() = default;
    Routine(const Routine& other);
    Routine(Routine&& other) noexcept;
    Routine& operator=(Routine other) noexcept;
    ~Routine();

    /// Runs the first step at once. Ends with the host too, not only with the object that its code belongs to.
    void Start(Lifetime& host);
    bool IsRunning() const;
    /// From outside it closes what it has open at once.
    void Stop();
    bool operator==(const Routine& other) const { return _shared == other._shared; }

private:
    friend struct RoutineWait;
    struct Shared;
    void StartNow();
    Shared* _shared = nullptr;
};

struct Routine::promise_type : CoroutineFrame {
    promise_type();
    Routine get_return_object();
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept {
        Finish();
        return {};
    }
    void return_void() {}
    void unhandled_exception() { Fail(); }
};

/// The nested one's first step runs at once; the outer one goes on in the frame in which it ends.
struct RoutineWait {
    Routine Awaited;
    bool await_ready() {
        Awaited.StartNow();
        return false;
    }
    template <class Promise> bool await_suspend(std::coroutine_handle<Promise> frame) {
        CoroutineResult* result = Result();
        return result != nullptr && frame.promise().Suspend(*result, true);
    }
    void await_resume();

private:
    CoroutineResult* Result() const;
};
inline RoutineWait operator co_await(const Routine& routine) { return {routine}; }

}  // namespace engine

template <class... Parameters> struct std::coroutine_traits<engine::Routine, Parameters...>
    : engine::PromiseFor<engine::Routine::promise_type, Parameters...> {};
