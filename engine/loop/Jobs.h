#pragma once
#include <cstddef>
#include <exception>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"

// Work beside the main thread, on plain values only: never on objects, components, services, or anything with a Ref.

namespace engine {

/// The state of one job, shared by a worker and the main thread.
class JobState {
public:
    virtual ~JobState() = default;
    static void Start(std::shared_ptr<JobState> job);
    bool IsFinished() const;
    void Finish();  // waits for it; throws the error it failed with

protected:
    virtual void Work() = 0;

private:
    void Run();
    std::int64_t _startFrame = 0;
    bool _isDone = false;
    std::exception_ptr _error;
};

/// Started now, read later:  _route = Job([graph = Copy(), from, to] { return FindRoute(graph, from, to); });
///                           if (_route.IsFinished()) Draw(_route.Result());
/// Copies are the same job. Dropping it doesn't stop it: it runs on, and its result is discarded.
template <class T> class Job {
public:
    Job() = default;  // none: never finished
    template <class Work>
        requires std::is_invocable_r_v<T, Work&>
    explicit Job(Work work) {
        auto state = std::make_shared<StateOf<Work>>(std::move(work));
        _state = state;
        JobState::Start(std::move(state));
    }
    explicit operator bool() const { return _state != nullptr; }
    /// Never in the frame that started it.
    bool IsFinished() const { return _state != nullptr && _state->IsFinished(); }
    /// Waits for it if needed; throws the error it failed with.
    const T& Result() const {
        _state->Finish();
        return *_state->Value;
    }
    Task<T> Await() const { return AwaitResult(*this); }

private:
    struct State : JobState {
        std::optional<T> Value;
    };
    template <class Body> struct StateOf final : State {
        explicit StateOf(Body&& body) : Do(std::move(body)) {}
        void Work() override { this->Value.emplace(Do()); }
        Body Do;
    };
    static Task<T> AwaitResult(Job job) {
        while (!job.IsFinished()) co_await NextUpdate{};
        co_return job.Result();
    }
    std::shared_ptr<State> _state;
};
template <class Work> explicit Job(Work) -> Job<std::invoke_result_t<Work&>>;

struct Jobs {
    /// Calls work(begin, end) for all of 0 to count in parts of `batch`, on several cores; returns when all is done.
    /// Rethrows the first error.
    template <class Work> static void ForEach(std::size_t count, std::size_t batch, Work&& work) {
        RunParts(count, batch, &work, [](void* all, std::size_t begin, std::size_t end) {
            (*static_cast<std::remove_reference_t<Work>*>(all))(begin, end);
        });
    }
    /// On (the default), every job is finished in the frame after its start, so that runs are repeatable; the main
    /// thread may have to wait for it. Off, nothing waits.
    static void SetRepeatable(bool on);
    /// Waits for all of them, before the program ends: a job could use something static that is already gone.
    static void Finish();

private:
    static void RunParts(std::size_t count, std::size_t batch, void* all,
                         void (*work)(void* all, std::size_t begin, std::size_t end));
};

}  // namespace engine
