/*
 * Takes coroutines from wait to wait until they end. A frame is the living coroutine; its counted
 * result outlives it and tells the listeners. Suspend puts the frame into a list of FrameWaits or
 * lets it listen to another result, and Resume runs it on. Stop destroys a waiting frame at once,
 * but only marks a running one, which is buried at its next wait and destroyed by FreeBuried after
 * the step has returned.
 */
#include "engine/loop/Coroutine.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/loop/FrameWaits.h"
#include "engine/loop/Waits.h"

namespace engine {
namespace {

// Coroutines stopped from inside their own step: they are now at a wait that they never leave. Each is freed as soon as
// the call that ran it returns, since a frame mustn't be freed during its own suspension.
CoroutineFrame* s_buried = nullptr;

}  // namespace

// ---- results

void CoroutineResult::Release() {
    if (--Uses != 0) return;
    if (State == TaskState::Failed && !Observed) Log::Exception(Error, "A task that nobody waited for failed");
    delete this;
}

bool CoroutineResult::End(TaskState state, std::exception_ptr error, bool later) {
    if (State != TaskState::Running) return false;
    State = state;
    Error = std::move(error);
    // Forgotten before it ended: only now is it known whether there is an error to log.
    if (Forgotten) Forget();
    if (_first == nullptr) return true;
    if (later) {
        FrameWaits::NotifyLater(*this);
    } else {
        Tell();
    }
    return true;
}

void CoroutineResult::Tell() {
    // A listener may give up the last handle, so the result holds itself until the loop is done.
    Hold();
    while (_first != nullptr) {
        EndListener& listener = *_first;
        // Taken off the list before the call, since the listener may go on to wait for something
        // else and be linked again.
        _first = std::exchange(listener._next, nullptr);
        listener.OnEnded();
    }
    Release();
}

void CoroutineResult::Listen(EndListener& listener) {
    EndListener** slot = &_first;
    while (*slot != nullptr) slot = &(*slot)->_next;
    *slot = &listener;
}

void CoroutineResult::Unlisten(EndListener& listener) {
    for (EndListener** slot = &_first; *slot != nullptr; slot = &(*slot)->_next) {
        if (*slot != &listener) continue;
        *slot = std::exchange(listener._next, nullptr);
        return;
    }
}

void CoroutineResult::ThrowUnlessSucceeded() {
    Observed = true;
    switch (State) {
        case TaskState::Succeeded:
            return;
        case TaskState::Running:
            throw InvalidOperationError("The task has not ended yet");
        case TaskState::Cancelled:
            throw OperationCancelledError();
        case TaskState::Failed:
            std::rethrow_exception(Error);
    }
}

void CoroutineResult::Forget() {
    Forgotten = true;
    if (State != TaskState::Failed || Observed) return;
    // Marks the error as seen, so that Release doesn't log it a second time.
    Observed = true;
    Log::Exception(Error);
}

// ---- frames

CoroutineFrame::CoroutineFrame(CoroutineResult* result, bool isRoutine)
    : _result(result), _isRoutine(isRoutine), _isRunning(!isRoutine) {
    _result->Frame = this;
    WholeRun().Adopt(*this);
}

CoroutineFrame::~CoroutineFrame() {
    WaitNode::Leave();
    if (_awaited != nullptr) StopAwaiting();
    _result->Frame = nullptr;
    // Has no effect if the result has already ended. Otherwise a frame destroyed early counts as
    // cancelled, and its listeners hear of it in the next update, not in the middle of this
    // destructor.
    _result->End(TaskState::Cancelled, nullptr, true);
    _result->Release();
}

Lifetime& CoroutineFrame::WholeRun() {
    struct Run : Lifetime {};
    static auto& run = *new Run;  // never destroyed: coroutines still waiting at exit are left alone
    return run;
}

void CoroutineFrame::Resume() {
    _isRunning = true;
    _handle.resume();
    // This frame may be among those freed here, so nothing after this line may touch a member.
    FreeBuried();
}

void CoroutineFrame::FreeBuried() {
    while (s_buried != nullptr) {
        CoroutineFrame* frame = std::exchange(s_buried, s_buried->_nextBuried);
        // Read before the frame is destroyed. If A waits for B and B for C, and A is stopped while
        // C runs, C is freed first, then B, then A.
        CoroutineFrame* outer = frame->_outer;
        frame->_handle.destroy();
        // The routine waiting for it was stopped too, but had to stay until this one had cleaned up.
        if (outer != nullptr && outer->_isStopped) outer->Bury();
    }
}

bool CoroutineFrame::Bury() {
    _isRunning = false;
    _nextBuried = std::exchange(s_buried, this);
    return true;
}

bool CoroutineFrame::Suspend(const Wait& wait) {
    if (_isStopped) return Bury();
    if (wait.Token.IsCancelled()) return false;
    // Thrown while the frame still counts as running, because the coroutine goes on with this
    // exception. Routines may pass a negative time.
    if (wait.Amount < 0 && !_isRoutine) throw ArgumentOutOfRangeError("A task can't wait for a negative time");
    _isRunning = false;
    FrameWaits::Add(*this, wait, _isRoutine);
    return true;
}

bool CoroutineFrame::Suspend(CoroutineResult& until, bool stopsWithMe) {
    if (_isStopped) {
        if (stopsWithMe && until.Frame != nullptr) until.Frame->Stop();
        return Bury();
    }
    if (until.State != TaskState::Running) return false;
    _isRunning = false;
    _awaited = &until;
    // Keeps the result alive even if its last handle goes away during the wait; OnEnded or
    // StopAwaiting releases it.
    _awaited->Hold();
    _awaited->Listen(*this);
    // This link lets Stop reach the inner routine, and lets the inner one bury this frame when it
    // is done.
    if (stopsWithMe) until.Frame->_outer = this;
    return true;
}

void CoroutineFrame::StopAwaiting() {
    CoroutineResult& awaited = *std::exchange(_awaited, nullptr);
    awaited.Unlisten(*this);
    awaited.Release();
}

void CoroutineFrame::OnEnded() {
    // Cleared before resuming, since the coroutine may wait for another result in the same step.
    // Tell has already unlinked this listener.
    std::exchange(_awaited, nullptr)->Release();
    Resume();
}

// Returns true only if the frame has been destroyed, so the caller mustn't touch it afterwards.
bool CoroutineFrame::Stop() {
    if (_isStopped) return false;
    _isStopped = true;
    // Handles see the cancellation at once, even if the coroutine still runs on to its next wait.
    _result->End(TaskState::Cancelled, nullptr, true);
    if (_isRunning) return false;  // it runs on to its next wait
    WaitNode::Leave();
    if (_awaited != nullptr) {
        // Only a routine that was to stop with this one is taken along; any other awaited result
        // just loses a listener.
        CoroutineFrame* inner =
            _awaited->Frame != nullptr && _awaited->Frame->_outer == this ? _awaited->Frame : nullptr;
        StopAwaiting();
        if (inner != nullptr && !inner->Stop()) return false;  // freed after the inner one
    }
    _handle.destroy();
    return true;
}

void CoroutineFrame::EndByOwner() { Stop(); }

void CoroutineFrame::Fail() {
    try {
        // Throws the current exception again to sort it by type. Finish reports the outcome later.
        throw;
    } catch (const OperationCancelledError&) {
        _outcome = TaskState::Cancelled;
    } catch (...) {
        _outcome = TaskState::Failed;
        _error = std::current_exception();
    }
}

void CoroutineFrame::Finish() noexcept {
    // The stopped outer routine had to stay until this one was done, and can now be freed after
    // the current step.
    if (_outer != nullptr && _outer->_isStopped) _outer->Bury();
    _result->End(_outcome, std::move(_error));
}

}  // namespace engine
