/*
 * Plays a list of routines one after another on a runner. Start drops what is there and begins
 * anew; BaseRoutine then awaits each entry and ends with _onComplete, while Stop ends a run early
 * with _onStop. Handlers may start new routines, so state is reset before they are called.
 */
#include "game/common/routines/CoroutineContainer.h"

#include "engine/base/Log.h"
#include "engine/loop/Task.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {

CoroutineContainer::CoroutineContainer() : _runner(&CoroutineRunnerRoot::Instance()) {}

void CoroutineContainer::Start(Routine routine) {
    Stop();
    Add(std::move(routine));
    TryStart();
}

bool CoroutineContainer::TryStart() {
    // The list is left as it is, so a later call can still start it.
    if (!_runner || !_runner->IsExist() || !_runner->IsActive()) return false;
    if (IsPlaying()) {
        Log::Error("Attempt to start running routine");
        return false;
    }
    ++_run;
    _baseRoutine = BaseRoutine();
    try {
        _runner->StartCoroutine(_baseRoutine);
    } catch (const std::exception&) {
        Log::Error("Attempt to start routine on disabled object");
    }
    return true;
}

Routine CoroutineContainer::BaseRoutine() {
    // Kept to notice a restart. If a completion handler calls Start during run 4, _run becomes 5,
    // and this run leaves the new routines alone.
    int run = _run;
    _isPlaying = true;
    bool isCutOff = false;
    for (std::size_t index = 0; index < _routines.size() && !isCutOff; ++index) {
        try {
            co_await _routines[index];
        } catch (const OperationCancelledError&) {  // the routine's object is gone
            isCutOff = true;
        } catch (...) {
            Log::Exception(std::current_exception());
            isCutOff = true;
        }
    }
    // A cancelled or failed routine skips the rest of the list and counts as a stop, so
    // _onComplete isn't called.
    if (isCutOff) {
        Stop();
        co_return;
    }
    _isPlaying = false;
    _onComplete();
    if (run == _run) ClearRoutines();  // otherwise a handler has started something new
}

void CoroutineContainer::Stop() {
    bool wasPlaying = IsPlaying();
    ClearRoutines();
    _isPlaying = false;  // set before handlers run, as they may start something new
    if (wasPlaying) _onStop();
}

void CoroutineContainer::ClearRoutines() {
    // Both members are emptied before the base routine is stopped, so that a call coming back here
    // finds nothing left to stop.
    Routine base = std::exchange(_baseRoutine, {});
    auto routines = std::exchange(_routines, {});
    base.Stop();
}

void CoroutineContainer::TakeBack() {
    // Comes before the handlers are cleared, so that they still hear of this last stop.
    Stop();
    _onComplete.Clear();
    _onStop.Clear();
    _isPooled = true;
}

void CoroutineContainer::Recycle() {
    if (_runner) _runner->ReturnContainer(this);
}

}  // namespace game
