#pragma once
#include <coroutine>

#include "engine/loop/Coroutine.h"

namespace engine {

/// Written like a task, but started by a component or a routine host, which runs its first step inside the start call.
/// It may be stopped from inside its own step: that step runs on to its next wait, later ones never run. Copies are the
/// same routine; one that was never started is freed with its last copy.
class Routine {
public:
    struct promise_type;

    Routine() = default;
    Routine(const Routine& other);
    Routine(Routine&& other) noexcept;
    Routine& operator=(Routine other) noexcept;
    ~Routine();

    /// Runs the first step at once. Ends with the host too, not only with the object its code belongs to.
    void Start(Lifetime& host);
    bool IsRunning() const;
    /// When called from outside, its locals are destroyed at once.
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

/// The inner one's first step runs at once; the outer one resumes in the frame in which the inner one ends.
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
