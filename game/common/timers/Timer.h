#pragma once
#include <memory>
#include <string>

#include "game/common/storage/StorageData.h"

namespace game::DefaultUtils {

/// Counts down to a moment saved in the player's preferences under the timer's name, so it continues while the game is
/// closed. The metagame has its own timers.
class Timer final : public Lifetime {
public:
    Timer(std::string timerName, int delayInSeconds, bool autoRegisterNextTrigger, bool autoStartTimer);
    ~Timer();

    Event<>& TimerTriggerAction() { return _timerTriggerAction; }   // the moment has come
    Event<int>& TimerUpdateAction() { return _timerUpdateAction; }  // every second before that: whole seconds left
    DateTimeStorageData& TriggerDate();
    int Seconds();  // whole seconds until the moment; negative after it
    bool IsStarted() const;

    void Start();                   // continues towards the saved moment
    void Start(TimeSpan duration);  // sets a new one
    void Stop();                    // keeps the saved moment
    void Tick() { SecondsToTrigger(); }
    int SecondsToTrigger();
    void SetNextTriggerTime(DateTime date);
    void RegisterNextTriggerDate();  // its default delay from now
    void InitDelay(int delay);
    /// {0}, {1}, {2}: hours, minutes and seconds; whole days are dropped.
    std::string GetFormatedTime(const std::string& format);

private:
    void Schedule() { TriggerDate().SetValue(DateTime::UtcNow() + TimeSpan::FromSeconds(_delayInSeconds)); }
    void ScheduleAfterTrigger();

    std::string _timerName;
    int _delayInSeconds;  // used when the timer sets the next moment itself
    bool _autoRegisterNextTrigger;
    bool _isRescheduled = false;  // by a handler of the trigger
    std::unique_ptr<DateTimeStorageData> _nextTimerTrigger;
    Event<> _timerTriggerAction;
    Event<int> _timerUpdateAction;
};

}  // namespace game::DefaultUtils
