#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Delegate.h"
#include "engine/base/Event.h"

namespace game {
using namespace engine;

class EffectPreset;

enum class AnimatorEventTriggerType : std::uint8_t { NormalizedTime, EnterState, ExitState };

/// A moment in an animator's state that fires an event.
class AbstractAnimatorEventTrigger {
public:
    virtual ~AbstractAnimatorEventTrigger() = default;
    virtual void TriggerEvent() = 0;
    void Init() { _loopCount = 0; }
    /// Fires at most once per loop and once per call: after a long frame it catches up.
    void UpdateEventTrigger(float time);

    AnimatorEventTriggerType eventTriggerType = AnimatorEventTriggerType::NormalizedTime;
    float normalizedTime = 0;  // 0 to 1, in one loop

private:
    int _loopCount = 0;  // how often it has fired since the state was entered
};

class StringAnimatorEventTrigger : public AbstractAnimatorEventTrigger {
public:
    using Told = Event<const std::string&>;
    void TriggerEvent() override { OnTriggerEvent(eventName); }
    std::string eventName = "New Event";
    Told OnTriggerEvent;
};

class EffectAnimatorEventTrigger : public AbstractAnimatorEventTrigger {
public:
    using Told = Event<const EffectPreset*>;
    void TriggerEvent() override { OnTriggerEvent(effect); }
    const EffectPreset* effect = nullptr;
    Told OnTriggerEvent;
};

class SoundAnimatorEventTrigger : public AbstractAnimatorEventTrigger {
public:
    using Told = Event<const std::string&>;
    void TriggerEvent() override { OnTriggerEvent(soundName); }
    std::string soundName;
    Told OnTriggerEvent;
};

class GenderSoundAnimatorEventTrigger : public AbstractAnimatorEventTrigger {
public:
    using Told = Event<const std::string&, bool>;
    void TriggerEvent() override { OnTriggerEvent(soundName, forMale); }
    std::string soundName;
    bool forMale = false;
    Told OnTriggerEvent;
};

}  // namespace game
