#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"

namespace game {
using namespace engine;

struct TimeoutError : Error {
    TimeoutError() : Error("The operation has timed out.") {}
};

struct TaskExtensions {
    /// Ends with the task, or throws a TimeoutError after this much real time. The task itself keeps running.
    template <class T> static Task<T> TimeoutAfter(Task<T> task, TimeSpan timeout) {
        struct Delay {
            static Task<> Wait(float seconds, CancellationToken token) { co_await RealSeconds{seconds, token}; }
            ~Delay() { Source.Cancel(); }
            CancellationSource Source;
        } delay;
        Task<> isLate = Delay::Wait(static_cast<float>(timeout.TotalSeconds()), delay.Source.Token());
        isLate.Forget();
        co_await WhenEnded(task, isLate);
        if (task.IsRunning()) throw TimeoutError();
        co_return co_await task;
    }

    /// Awaits one round of something that repeats for the whole game. False: it failed, which is logged; the next round
    /// may succeed.
    static Task<bool> Round(Task<> task, CancellationToken token, const char* whose) {
        try {
            co_await task;
        } catch (const std::exception&) {
            if (token.IsCancelled()) throw;
            Log::Exception(std::current_exception(), whose);
            co_return false;
        }
        co_return true;
    }

private:
    /// Ignores errors: the caller gets them by awaiting the task.
    template <class T> static Task<> WhenEnded(Task<T> task, Task<> isLate) {
        try {
            co_await WhenAny(task, isLate);
        } catch (...) {
        }
    }
};

}  // namespace game
