/*
 * Fires triggers as an animator state is entered, played and left, connects listeners to them, and
 * builds the four kinds of behaviour from words of text. When a behaviour is built, WithMoment
 * makes it with a single trigger, and the function of its kind then fills in the name or effect.
 * At run time, entering a state restarts its timed triggers and updates carry them on. Listeners
 * live in the triggers themselves, so AnimatorEventUtility has no state of its own.
 */
#include "game/units/animator/AnimatorEvents.h"

#include <charconv>

#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"
#include "engine/scene/Assets.h"
#include "game/common/effects/EffectPreset.h"

namespace game {

// Exit triggers are passed over here; they wait for OnStateLeft.
void AbstractAnimatorEvent::OnStateEntered(Animator&, const AnimatorState& state) {
    for (std::size_t i = 0; i < Count(); ++i) {
        AbstractAnimatorEventTrigger& trigger = Trigger(i);
        if (trigger.eventTriggerType == AnimatorEventTriggerType::EnterState) {
            trigger.TriggerEvent();
        } else if (trigger.eventTriggerType == AnimatorEventTriggerType::NormalizedTime) {
            // Never cleared again: it only spares states without timed triggers the loop on each
            // update.
            _hasNormalizedEvents = true;
            // The count must restart before the check below. With 3 loops left over from the last
            // visit, a trigger at .3 would stay silent until time 3.3.
            trigger.Init();
            // Checked at once, so a trigger at 0 fires on entry, and entering at .5 also fires one
            // at .3.
            trigger.UpdateEventTrigger(state.Time);
        }
    }
}

void AbstractAnimatorEvent::OnStateUpdated(Animator&, const AnimatorState& state) {
    // In a state that doesn't loop, time past 1 is no second loop. Without this test a trigger at
    // .3 would fire again at 1.3.
    if ((!state.Loops && state.Time > 1) || !_hasNormalizedEvents) return;
    for (std::size_t i = 0; i < Count(); ++i) {
        AbstractAnimatorEventTrigger& trigger = Trigger(i);
        if (trigger.eventTriggerType == AnimatorEventTriggerType::NormalizedTime)
            trigger.UpdateEventTrigger(state.Time);
    }
}

void AbstractAnimatorEvent::OnStateLeft(Animator&, const AnimatorState&) {
    for (std::size_t i = 0; i < Count(); ++i) {
        // Timed triggers that weren't reached are not made up for: leaving at .2 drops one at .3.
        if (Trigger(i).eventTriggerType == AnimatorEventTriggerType::ExitState) Trigger(i).TriggerEvent();
    }
}

bool StringAnimatorEvent::HasEvent(std::string_view eventName) const {
    return std::any_of(eventTriggers.begin(), eventTriggers.end(),
                       [&](const StringAnimatorEventTrigger& trigger) { return trigger.eventName == eventName; });
}

void StringAnimatorEvent::RegisterEvents(std::string_view eventName, const Callback& callback) {
    for (StringAnimatorEventTrigger& trigger : eventTriggers) {
        // Goes on after a match, because several triggers may share a name, such as two hits in
        // one animation.
        if (trigger.eventName != eventName) continue;
        // Removing first keeps a repeated registration from calling the listener twice.
        trigger.OnTriggerEvent.Remove(callback);
        trigger.OnTriggerEvent.Add(callback);
    }
}

void StringAnimatorEvent::RegisterEvents(const Callback& callback) {
    // Nothing is removed first, unlike in the version with a name, so each further call adds the
    // callback again.
    for (StringAnimatorEventTrigger& trigger : eventTriggers) trigger.OnTriggerEvent.Add(callback);
}

void StringAnimatorEvent::RemoveEvents(std::string_view eventName, const Callback& callback) {
    for (StringAnimatorEventTrigger& trigger : eventTriggers) {
        if (trigger.eventName == eventName) trigger.OnTriggerEvent.Remove(callback);
    }
}

namespace {

// The call is resolved by the type of Behaviour: StringAnimatorEvent uses its own RegisterEvents,
// which adds on every call, while the other three use that of AnimatorEventOf, which keeps one.
template <class Behaviour, class Callback>
void RegisterAll(const Callback& callback, std::span<Behaviour* const> behaviours) {
    // Used without a test, so the list must hold no null pointers.
    for (Behaviour* behaviour : behaviours) behaviour->RegisterEvents(callback);
}
template <class Behaviour, class Callback>
void RemoveAll(const Callback& callback, std::span<Behaviour* const> behaviours) {
    for (Behaviour* behaviour : behaviours) {
        // Null entries are allowed here, unlike in RegisterAll.
        if (behaviour != nullptr) behaviour->RemoveEvents(callback);
    }
}

// Reads the moment at the end of a line: a share of the loop, or enter or exit.
template <class Behaviour> std::unique_ptr<Behaviour> WithMoment(std::span<const std::string> words, std::size_t at) {
    // The words come without the kind: `event check4Hit .3` arrives as "check4Hit" and ".3", so at
    // is 1 and the size must be 2.
    if (words.size() != at + 1) throw Error("expected " + std::to_string(at + 1) + " words, the moment last");
    auto behaviour = std::make_unique<Behaviour>();
    // The only trigger added, which the callers then reach as eventTriggers[0].
    auto& trigger = behaviour->eventTriggers.emplace_back();
    const std::string& moment = words[at];
    if (moment == "enter") {
        trigger.eventTriggerType = AnimatorEventTriggerType::EnterState;
    } else if (moment == "exit") {
        trigger.eventTriggerType = AnimatorEventTriggerType::ExitState;
    } else {
        // The type keeps its default, NormalizedTime. The number is read the same way in every
        // locale, with a point.
        auto [end, error] = std::from_chars(moment.data(), moment.data() + moment.size(), trigger.normalizedTime);
        // The whole word must be used up: ".3s" is read as .3 but stops before the "s", so it is
        // refused.
        if (error != std::errc() || end != moment.data() + moment.size()) throw Error("no moment: " + moment);
    }
    return behaviour;
}

const StateBehaviourKind text{"event", [](std::span<const std::string> words) -> std::unique_ptr<StateBehaviour> {
                                  // Comes first because it checks the number of words; only then
                                  // is words[0] sure to exist.
                                  auto behaviour = WithMoment<StringAnimatorEvent>(words, 1);
                                  behaviour->eventTriggers[0].eventName = words[0];
                                  return behaviour;
                              }};
const StateBehaviourKind sound{"sound", [](std::span<const std::string> words) -> std::unique_ptr<StateBehaviour> {
                                   auto behaviour = WithMoment<SoundAnimatorEvent>(words, 1);
                                   behaviour->eventTriggers[0].soundName = words[0];
                                   return behaviour;
                               }};
const StateBehaviourKind effect{"effect", [](std::span<const std::string> words) -> std::unique_ptr<StateBehaviour> {
                                    auto behaviour = WithMoment<EffectAnimatorEvent>(words, 1);
                                    // Loaded while the line is read, not when the trigger fires;
                                    // the trigger keeps just the pointer.
                                    behaviour->eventTriggers[0].effect = Assets::Load<EffectPreset>(words[0]);
                                    return behaviour;
                                }};
const StateBehaviourKind genderSound{"genderSound",
                                     [](std::span<const std::string> words) -> std::unique_ptr<StateBehaviour> {
                                         // The moment is the third word here, after the name and
                                         // the gender.
                                         auto behaviour = WithMoment<GenderSoundAnimatorEvent>(words, 2);
                                         // Without this check a misspelt "male" would quietly
                                         // count as female, since forMale is a plain comparison.
                                         if (words[1] != "male" && words[1] != "female")
                                             throw Error("neither male nor female: " + words[1]);
                                         behaviour->eventTriggers[0].soundName = words[0];
                                         behaviour->eventTriggers[0].forMale = words[1] == "male";
                                         return behaviour;
                                     }};

}  // namespace

// The animator must not be null. Repeating a registration is harmless, since the version with a
// name replaces the callback.
void AnimatorEventUtility::RegisterEvent(Animator* animator, std::string_view eventName, const TextCallback& callback) {
    for (StringAnimatorEvent* behaviour : animator->Behaviours<StringAnimatorEvent>()) {
        // HasEvent only saves a call; RegisterEvents compares the names itself.
        if (behaviour->HasEvent(eventName)) behaviour->RegisterEvents(eventName, callback);
    }
}

// Undoes RegisterEvent for the same name and an equal callback; triggers with other names keep
// theirs.
void AnimatorEventUtility::RemoveEvent(Animator* animator, std::string_view eventName, const TextCallback& callback) {
    for (StringAnimatorEvent* behaviour : animator->Behaviours<StringAnimatorEvent>()) {
        if (behaviour->HasEvent(eventName)) behaviour->RemoveEvents(eventName, callback);
    }
}

// Unlike the version that takes a name, this adds the callback again on each call.
void AnimatorEventUtility::RegisterEvent(const TextCallback& callback,
                                         std::span<StringAnimatorEvent* const> behaviours) {
    RegisterAll(callback, behaviours);
}
void AnimatorEventUtility::RemoveEvent(const TextCallback& callback, std::span<StringAnimatorEvent* const> behaviours) {
    RemoveAll(callback, behaviours);
}
// Keeps one copy of the callback per trigger, however often it is called; so do the sound versions
// below.
void AnimatorEventUtility::RegisterEffectEvent(const EffectAnimatorEvent::Callback& callback,
                                               std::span<EffectAnimatorEvent* const> behaviours) {
    RegisterAll(callback, behaviours);
}
void AnimatorEventUtility::RemoveEffectEvent(const EffectAnimatorEvent::Callback& callback,
                                             std::span<EffectAnimatorEvent* const> behaviours) {
    RemoveAll(callback, behaviours);
}
void AnimatorEventUtility::RegisterSoundEvent(const SoundAnimatorEvent::Callback& callback,
                                              std::span<SoundAnimatorEvent* const> behaviours) {
    RegisterAll(callback, behaviours);
}
void AnimatorEventUtility::RemoveSoundEvent(const SoundAnimatorEvent::Callback& callback,
                                            std::span<SoundAnimatorEvent* const> behaviours) {
    RemoveAll(callback, behaviours);
}
// The callback also gets forMale, and it is called for both genders, so the listener must choose.
void AnimatorEventUtility::RegisterGenderSoundEvent(const GenderSoundAnimatorEvent::Callback& callback,
                                                    std::span<GenderSoundAnimatorEvent* const> behaviours) {
    RegisterAll(callback, behaviours);
}
void AnimatorEventUtility::RemoveGenderSoundEvent(const GenderSoundAnimatorEvent::Callback& callback,
                                                  std::span<GenderSoundAnimatorEvent* const> behaviours) {
    RemoveAll(callback, behaviours);
}

}  // namespace game
