#include "engine/loop/Task.h"

namespace engine {
namespace {

/// Listens to all tasks and completes the one that represents them; frees itself after the last of them.
struct Gathering {
    struct Listener final : EndListener {
        Gathering* Whole = nullptr;
        CoroutineResult* Result = nullptr;
        bool IsWaiting = false;
        void OnEnded() override { Whole->OnEnded(*this); }
    };
    explicit Gathering(const std::vector<CoroutineResult*>& results) : Listeners(results.size()) {
        for (std::size_t i = 0; i < results.size(); ++i) {
            Listeners[i].Whole = this;
            Listeners[i].Result = results[i];
            results[i]->Hold();
        }
    }
    virtual ~Gathering() = default;
    void Listen() {
        Running = Listeners.size() + 1;
        for (Listener& listener : Listeners) {
            if (IsOver) {
                listener.Result->Release();
                --Running;
            } else if (listener.Result->State == TaskState::Running) {
                listener.IsWaiting = true;
                listener.Result->Listen(listener);
            } else {
                OnEnded(listener);
            }
        }
        EndOne();
    }
    /// The tasks still running no longer matter, and may never end.
    void StopWaiting() {
        IsOver = true;
        for (Listener& listener : Listeners) {
            if (!std::exchange(listener.IsWaiting, false)) continue;
            listener.Result->Unlisten(listener);
            listener.Result->Release();
            --Running;
        }
    }
    void OnEnded(Listener& listener) {
        listener.IsWaiting = false;
        OnTaskEnded(static_cast<int>(&listener - Listeners.data()), *listener.Result);
        listener.Result->Release();
        EndOne();
    }
    void EndOne() {
        if (--Running > 0) return;
        OnAllEnded();
        delete this;
    }
    virtual void OnTaskEnded(int index, CoroutineResult& result) = 0;
    virtual void OnAllEnded() {}

    std::vector<Listener> Listeners;
    std::size_t Running = 0;
    bool IsOver = false;
};

template <class T> void PassOn(TaskSource<T>& source, CoroutineResult& result) {
    result.Observed = true;
    if (result.State == TaskState::Failed) {
        source.TrySetError(result.Error);
    } else {
        source.TrySetCancelled();
    }
}

struct AnyGathering final : Gathering {
    using Gathering::Gathering;
    TaskSource<int> First;
    void OnTaskEnded(int index, CoroutineResult& result) override {
        StopWaiting();
        if (result.State == TaskState::Succeeded) {
            First.TrySetResult(index);
        } else {
            PassOn(First, result);
        }
    }
};

struct AllGathering final : Gathering {
    explicit AllGathering(const std::vector<CoroutineResult*>& results) : Gathering(results), Results(results) {
        for (CoroutineResult* result : Results) result->Hold();
    }
    std::vector<CoroutineResult*> Results;
    TaskSource<> All;
    void OnTaskEnded(int, CoroutineResult&) override {}
    void OnAllEnded() override {
        for (CoroutineResult* result : Results) {
            if (result->State != TaskState::Succeeded) PassOn(All, *result);
        }
        for (CoroutineResult* result : Results) result->Release();
        All.TrySetResult();
    }
};

}  // namespace

Task<int> WhenAnyOf(std::vector<CoroutineResult*> results) {
    auto* gathering = new AnyGathering(results);
    Task<int> first = gathering->First.GetTask();
    gathering->Listen();
    return first;
}

Task<> WhenAll(std::vector<Task<>> tasks) {
    std::vector<CoroutineResult*> results;
    for (const Task<>& task : tasks) results.push_back(&task.Shared());
    auto* gathering = new AllGathering(results);
    Task<> all = gathering->All.GetTask();
    gathering->Listen();
    return all;
}

}  // namespace engine
