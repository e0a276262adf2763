#pragma once
#include <memory>
#include <string>

#include "game/common/storage/StorageData.h"

namespace game::DefaultUtils {

/// Counts down to a moment that the player's preferences remember under the timer's name: it goes on while the game is
/// closed. The metagame has timers of its own.
class Timer final : public Lifetime {
public:
    Timer(std::string timerName, int delayInSeconds, bool autoRegisterNextTrigger, bool autoStartTimer);
    ~Timer();

    Event<>& TimerTriggerAction() { return _timerTriggerAction; }   // the moment has come
    Event<int>& TimerUpdateAction() { return _timerUpdateAction; }  // every second before it: whole seconds left
    DateTimeStorageData& TriggerDate();
    int Seconds();  // whole ones until the moment; negative after it
    bool IsStarted() const;

    void Start();                   // goes on towards the stored moment
    void Start(TimeSpan duration);  // towards a new one
    void Stop();                    // keeps the moment
    void Tick() { SecondsToTrigger(); }
    int SecondsToTrigger();
    void SetNextTriggerTime(DateTime date);
    void RegisterNextTriggerDate();  // its own delay from now
    void InitDelay(int delay);
    /// {0}, {1}, {2}: hours without whole days, minutes, seconds.
    std::string GetFormatedTime(const std::string& format);

private:
    void Schedule() { TriggerDate().SetValue(DateTime::UtcNow() + TimeSpan::FromSeconds(_delayInSeconds)); }
    void ScheduleAfterTrigger();

    std::string _timerName;
    int _delayInSeconds;  // when it sets the next moment by itself
    bool _autoRegisterNextTrigger;
    bool _isRescheduled = false;  // by a handler of the trigger
    std::unique_ptr<DateTimeStorageData> _nextTimerTrigger;
    Event<> _timerTriggerAction;
    Event<int> _timerUpdateAction;
};

}  // namespace game::DefaultUtils
