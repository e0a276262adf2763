/*
 * Ticks the started timers once a second from a single routine. The routine starts with the first
 * timer and stops when the last one leaves. The list holds plain pointers it does not own, so a
 * timer takes itself out in its destructor.
 */
#include "game/common/timers/TimerManager.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/timers/Timer.h"

namespace game::DefaultUtils {

BINDING(TimerManager) { builder.BindInterfacesTo<TimerManager>(); }

namespace {

TimerManager* s_instance = nullptr;

// Starting or stopping a timer needs a manager; Instance() is the way to ask without an exception.
TimerManager& TheManager() {
    if (s_instance == nullptr) throw InvalidOperationError("There is no timer manager yet");
    return *s_instance;
}

}  // namespace

TimerManager::TimerManager() {
    // The first manager stays in charge; a further one takes no routine container, and its
    // destructor leaves the first alone.
    if (s_instance != nullptr) return;
    s_instance = this;
    _timerRoutine = CoroutineRunnerRoot::Instance().GetContainer();
}
TimerManager::~TimerManager() {
    if (s_instance != this) return;
    s_instance = nullptr;
    _timerRoutine->Recycle();
}
TimerManager* TimerManager::Instance() { return s_instance; }

void TimerManager::Register(Timer* timer) {
    if (timer != nullptr) TheManager().RegisterTimer(timer);
}
void TimerManager::Unregister(Timer* timer) {
    if (timer != nullptr) TheManager().UnregisterTimer(timer);
}

void TimerManager::RegisterTimer(Timer* timer) {
    // Starting a timer twice must not make it tick twice a second.
    if (!IsStarted(timer)) _timers.push_back(timer);
    if (_timers.size() == 1) StartTicker();
}

void TimerManager::UnregisterTimer(Timer* timer) {
    std::erase(_timers, timer);
    if (_timers.empty()) StopTicker();
}

bool TimerManager::IsStarted(const Timer* timer) const {
    return timer != nullptr && std::find(_timers.begin(), _timers.end(), timer) != _timers.end();
}

Routine TimerManager::Ticker() {
    while (!_timers.empty()) {
        // Uses an index and rereads the size, because a tick can add or remove timers and so
        // invalidate iterators.
        for (std::size_t i = 0; i < _timers.size(); ++i) _timers[i]->Tick();
        // Real seconds, so timers go on while the game's time is stopped.
        co_await RealSeconds{1};
    }
}

void TimerManager::StartTicker() {
    if (_timerRoutine != nullptr) _timerRoutine->Start(Ticker());
}
void TimerManager::StopTicker() {
    if (_timerRoutine != nullptr) _timerRoutine->Stop();
}

}  // namespace game::DefaultUtils
