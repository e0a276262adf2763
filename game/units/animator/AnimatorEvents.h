/*
 * Defines state behaviours that tell listeners about moments in an animation, each with a text, an
 * effect or a sound. AbstractAnimatorEvent follows the state and decides which triggers to fire,
 * and AnimatorEventOf stores triggers of one kind and connects callbacks to them. Gameplay code
 * normally goes through AnimatorEventUtility, using the names in AnimatorEventsConfig for text
 * events. Triggers must be in place before callbacks are registered, as a callback reaches only
 * the triggers present at that time.
 */
#pragma once
#include <algorithm>
#include <span>
#include <string_view>
#include <vector>

#include "engine/animation/StateBehaviour.h"
#include "game/units/animator/AnimatorEventTriggers.h"

namespace engine {
class Animator;
}

namespace game {

/// A behaviour that reports moments of its state.
class AbstractAnimatorEvent : public StateBehaviour {
public:
    // Must come before the updates, as it resets the loop counts and notes whether there are timed
    // triggers.
    void OnStateEntered(Animator& animator, const AnimatorState& state) override;
    void OnStateUpdated(Animator& animator, const AnimatorState& state) override;
    void OnStateLeft(Animator& animator, const AnimatorState& state) override;

protected:
    // Count and Trigger let the base class walk a list whose element type only the subclass knows.
    // The triggers differ in size, so a plain pointer to the base couldn't step through them.
    virtual std::size_t Count() const = 0;
    virtual AbstractAnimatorEventTrigger& Trigger(std::size_t index) = 0;

private:
    // False until a state with a timed trigger is entered; until then updates return at once.
    bool _hasNormalizedEvents = false;
};

// TriggerKind must derive from AbstractAnimatorEventTrigger and have an event OnTriggerEvent of
// its type Told.
template <class TriggerKind> class AnimatorEventOf : public AbstractAnimatorEvent {
public:
    using Callback = typename TriggerKind::Told::Handler;

    void RegisterEvents(const Callback& callback) {  // only once, however often this is called
        for (TriggerKind& trigger : eventTriggers) {
            trigger.OnTriggerEvent.Remove(callback);
            trigger.OnTriggerEvent.Add(callback);
        }
    }
    // Does nothing to triggers that don't have the callback, so it may be called without a
    // registration.
    void RemoveEvents(const Callback& callback) {
        for (TriggerKind& trigger : eventTriggers) trigger.OnTriggerEvent.Remove(callback);
    }

    // Held by value together with their listeners, so removing a trigger also drops its callbacks.
    std::vector<TriggerKind> eventTriggers;

protected:
    std::size_t Count() const override { return eventTriggers.size(); }
    // The index isn't checked; it must be below Count().
    AbstractAnimatorEventTrigger& Trigger(std::size_t index) override { return eventTriggers[index]; }
};

/// In a controller: `event check4Hit .3`, or `enter` or `exit` instead of the time. Events in a clip work without this.
class StringAnimatorEvent : public AnimatorEventOf<StringAnimatorEventTrigger> {
public:
    bool HasEvent(std::string_view eventName) const;
    void RegisterEvents(std::string_view eventName, const Callback& callback);  // only once, even if repeated
    // Hides the version in AnimatorEventOf, which would replace the callback instead of adding to
    // it.
    void RegisterEvents(const Callback& callback);                              // added twice, called twice
    void RemoveEvents(std::string_view eventName, const Callback& callback);
    using AnimatorEventOf::RemoveEvents;
};
/// `effect PRESET TIME`
class EffectAnimatorEvent : public AnimatorEventOf<EffectAnimatorEventTrigger> {};
/// `sound NAME TIME`
class SoundAnimatorEvent : public AnimatorEventOf<SoundAnimatorEventTrigger> {};
/// `genderSound NAME male|female TIME`
class GenderSoundAnimatorEvent : public AnimatorEventOf<GenderSoundAnimatorEventTrigger> {};

/// The names of text events known to gameplay code; case matters.
struct AnimatorEventsConfig {
    // Must equal the word in the controller exactly: `event check4Hit .3` is found by this
    // constant, `event check4hit .3` is not.
    static constexpr const char* CHECK_FOR_HIT = "check4Hit";
    static constexpr const char* CHECK_FOR_SPECIAL_HIT = "check4Special";
    static constexpr const char* CHECK_FOR_HIT_START = "check4HitStart";
    static constexpr const char* CHECK_FOR_HIT_END = "check4HitEnd";
    static constexpr const char* WEB_SPAWN = "spawnWeb";
    static constexpr const char* WEB_DESPAWN = "despawnWeb";
    static constexpr const char* WEB_SHOOT = "webShoot";
    static constexpr const char* THROW = "throw";
    static constexpr const char* PICKUP = "pickUp";
    // The text, not the constant's name, is what counts: this one listens for addEvasion and the
    // next for removeEvasion.
    static constexpr const char* START_EVASION = "addEvasion";
    static constexpr const char* STOP_EVASION = "removeEvasion";
    static constexpr const char* START_MOVE = "startMove";
    static constexpr const char* START_JUMP = "startJump";
    static constexpr const char* STOP_MOVE = "stopMove";
    static constexpr const char* SHOOT = "shoot";
    static constexpr const char* DisableAttackColliders = "disableAttackColliders";
    static constexpr const char* EnableRHandColliders = "enableRHand";
    static constexpr const char* EnableLHandColliders = "enableLHand";
};

// Text events can be picked by name across a whole animator; effects and sounds are registered on
// behaviours that the caller has already collected.
struct AnimatorEventUtility {
    using TextCallback = StringAnimatorEvent::Callback;

    /// For events of that name in all states.
    static void RegisterEvent(Animator* animator, std::string_view eventName, const TextCallback& callback);
    // Needs a callback equal to the registered one, so keep it if it is to be removed later.
    static void RemoveEvent(Animator* animator, std::string_view eventName, const TextCallback& callback);

    /// For all events of these behaviours.
    static void RegisterEvent(const TextCallback& callback, std::span<StringAnimatorEvent* const> behaviours);
    // The Remove functions that take a list skip null entries; the Register functions need every
    // pointer to be valid.
    static void RemoveEvent(const TextCallback& callback, std::span<StringAnimatorEvent* const> behaviours);
    static void RegisterEffectEvent(const EffectAnimatorEvent::Callback& callback,
                                    std::span<EffectAnimatorEvent* const> behaviours);
    static void RemoveEffectEvent(const EffectAnimatorEvent::Callback& callback,
                                  std::span<EffectAnimatorEvent* const> behaviours);
    static void RegisterSoundEvent(const SoundAnimatorEvent::Callback& callback,
                                   std::span<SoundAnimatorEvent* const> behaviours);
    static void RemoveSoundEvent(const SoundAnimatorEvent::Callback& callback,
                                 std::span<SoundAnimatorEvent* const> behaviours);
    // The bool given to the callback is true for a male sound.
    static void RegisterGenderSoundEvent(const GenderSoundAnimatorEvent::Callback& callback,
                                         std::span<GenderSoundAnimatorEvent* const> behaviours);
    static void RemoveGenderSoundEvent(const GenderSoundAnimatorEvent::Callback& callback,
                                       std::span<GenderSoundAnimatorEvent* const> behaviours);
};

}  // namespace game
