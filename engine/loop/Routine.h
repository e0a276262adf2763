#pragma once
#include <coroutine>

namespace engine {

/// Written like a task, but started by a component or a routine host, which run its first step inside the start call.
/// Stopping it from inside its own step is normal: the step runs on to its next wait, later ones never run.
class Routine {
public:
    struct promise_type;
    bool IsRunning() const;
    void Stop();
};
struct Routine::promise_type {
    Routine get_return_object() { return {}; }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { throw; }
};
struct RoutineWait {
    bool await_ready();
    void await_suspend(std::coroutine_handle<>);
    void await_resume();
};
RoutineWait operator co_await(const Routine& routine);

}  // namespace engine
