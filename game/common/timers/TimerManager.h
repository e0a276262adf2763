#pragma once
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"

namespace game {
using namespace engine;
class ICoroutineContainer;
}  // namespace game

namespace game::DefaultUtils {

class Timer;

/// Ticks its timers once per real second, while there are any.
class TimerManager final : public Implements<IInitializable> {
public:
    TimerManager();
    ~TimerManager();
    static TimerManager* Instance();  // the first one created

    void Initialize() override {}
    static void Register(Timer* timer);
    static void Unregister(Timer* timer);
    void RegisterTimer(Timer* timer);
    void UnregisterTimer(Timer* timer);
    bool IsStarted(const Timer* timer) const;

private:
    Routine Ticker();
    void StartTicker();
    void StopTicker();

    std::vector<Timer*> _timers;
    ICoroutineContainer* _timerRoutine = nullptr;  // only used by the first manager
};

}  // namespace game::DefaultUtils
