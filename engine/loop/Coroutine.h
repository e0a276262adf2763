#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <span>
#include <string_view>
#include <type_traits>

#include "engine/base/Lifetime.h"
#include "engine/base/Recycled.h"

// The parts of tasks and routines. Only Task, Routine and the waits need it.

namespace engine {

struct Wait;
class CoroutineFrame;

enum class TaskState { Running, Succeeded, Failed, Cancelled };

/// Called when a task or routine has ended.
class EndListener {
public:
    virtual void OnEnded() = 0;

protected:
    ~EndListener() = default;

private:
    friend struct CoroutineResult;
    EndListener* _next = nullptr;
};

/// How a coroutine ended. Outlives its frame, so handles can always ask.
struct CoroutineResult {
    virtual ~CoroutineResult() = default;
    static void* operator new(std::size_t size) { return Recycled::Take(size); }
    static void operator delete(void* memory, std::size_t size) { Recycled::Give(memory, size); }
    void Hold() { ++Uses; }
    void Release();
    /// The first end wins. Listeners are called in order, inside this call, or in the next update if `later`.
    bool End(TaskState state, std::exception_ptr error = nullptr, bool later = false);
    void Listen(EndListener& listener);
    void Unlisten(EndListener& listener);
    /// Throws the error it failed with, or a cancellation.
    void ThrowUnlessSucceeded();
    void Forget();
    void Tell();

    std::uint32_t Uses = 1;
    TaskState State = TaskState::Running;
    bool Observed = false;
    bool Forgotten = false;
    std::exception_ptr Error;
    CoroutineFrame* Frame = nullptr;  // while there is one

private:
    EndListener* _first = nullptr;
};

/// An entry in a list of coroutines waiting for a phase. Removes itself when its coroutine is freed.
struct WaitNode {
    WaitNode* Next = nullptr;
    WaitNode* Previous = nullptr;
    std::uint64_t Order = 0;
    std::int64_t Frame = 0;
    double Due = 0;
    const Wait* For = nullptr;  // nullptr: due at once
    void Leave();
};

/// The base of all promises: one running or waiting coroutine.
class CoroutineFrame : public OwnedFrame, private EndListener, private WaitNode {
public:
    /// Runs on to its next wait.
    void Resume();
    /// Ends it where it is waiting, with the routines that it waits for. If it is running right now, it ends at its
    /// next wait: false.
    bool Stop();
    /// false: no need to wait, go on.
    bool Suspend(const Wait& wait);
    bool Suspend(CoroutineResult& until, bool stopsWithMe);
    void EndByOwner() override;
    /// Ends all coroutines that belong to no object.
    static void EndWholeRun() { WholeRun().EndTasks(); }
    static void* operator new(std::size_t size) { return Recycled::Take(size); }
    static void operator delete(void* memory, std::size_t size) { Recycled::Give(memory, size); }

protected:
    CoroutineFrame(CoroutineResult* result, bool isRoutine);
    ~CoroutineFrame();
    void SetHandle(std::coroutine_handle<> handle) { _handle = handle; }
    CoroutineResult& Result() const { return *_result; }
    void Fail();                  // inside a catch block
    void Finish() noexcept;       // at the very end, after the locals are destroyed
    static Lifetime& WholeRun();  // owns coroutines that belong to no object; a reset ends them

private:
    friend struct FrameWaits;
    static void FreeBuried();
    void OnEnded() override;
    bool Test();
    void StopAwaiting();
    bool Bury();

    std::coroutine_handle<> _handle;
    CoroutineResult* _result;
    CoroutineResult* _awaited = nullptr;
    CoroutineFrame* _outer = nullptr;  // the routine waiting for this one
    CoroutineFrame* _nextBuried = nullptr;
    std::exception_ptr _error;
    TaskState _outcome = TaskState::Succeeded;
    bool _isRoutine;
    bool _isRunning;
    bool _isStopped = false;
};

template <class T> struct IsView : std::false_type {};
template <class C, class Traits> struct IsView<std::basic_string_view<C, Traits>> : std::true_type {};
template <class T, std::size_t N> struct IsView<std::span<T, N>> : std::true_type {};

/// A coroutine's arguments must still exist when it resumes.
template <class... Parameters> struct CheckParameters {
    static_assert(!(std::is_reference_v<Parameters> || ...),
                  "a coroutine's parameters are values or Ref<T>: a reference may be gone when it goes on");
    static_assert(!(IsView<std::remove_cv_t<Parameters>>::value || ...),
                  "a coroutine's parameters are values: pass std::string or std::vector, a view's text may be gone");
};

/// The promise of a member function or closure: ends with the object it belongs to.
template <class Promise, class Object> struct OwnedPromise : Promise {
    OwnedPromise() {  // a closure's own object isn't passed
        static_assert(std::is_empty_v<Object>, "a closure that is a coroutine captures nothing: pass it parameters");
    }
    template <class... Parameters> explicit OwnedPromise(Object& object, Parameters&&...) {
        if constexpr (std::is_base_of_v<Lifetime, Object>) {
            const_cast<std::remove_const_t<Object>&>(object).Adopt(*this);
        } else {
            static_assert(std::is_empty_v<Object>,
                          "a coroutine belongs to a class with a Lifetime, and ends with its object");
        }
    }
};
template <class Promise, class... Parameters> struct PromiseFor : CheckParameters<Parameters...> {
    using promise_type = Promise;
};
template <class Promise, class Object, class... Parameters> struct PromiseFor<Promise, Object&, Parameters...>
    : CheckParameters<Parameters...> {
    using promise_type = OwnedPromise<Promise, Object>;
};

}  // namespace engine
