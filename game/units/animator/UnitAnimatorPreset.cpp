/*
 * Answers how long each triggered animation takes and which variants exist, from one shared asset.
 * AfterLoad completes the data: it goes through the controllers' variants, adds those the file
 * left out and fills in times that aren't above zero. The lookups then search the packs by trigger
 * and index. Find returns a pointer into those packs, so it mustn't be kept while they are being
 * changed.
 */
#include "game/units/animator/UnitAnimatorPreset.h"

#include <algorithm>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/base/Log.h"
#include "engine/scene/Assets.h"
#include "game/common/log/DevLogs.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/units/animator/AnimatorEvents.h"

namespace game {

namespace {

// The time from the start until the next blow can follow.
float UntilFollowed(const AnimationClip& clip, float duration) {
    // Event times are fractions of the clip. With a duration of 1 s, a check at 0.4 gives 0.4 +
    // 0.12 = 0.52 s; one at 0.95 would give 1.07 and is cut to 1. Without a check the whole
    // duration counts.
    for (const ClipEvent& event : clip.Events()) {
        if (event.Name == AnimatorEventsConfig::CHECK_FOR_HIT) {
            return std::min(duration, event.Time * duration + UnitAnimatorPreset::AfterHit);
        }
    }
    return duration;
}

}  // namespace

UnitAnimatorPreset* UnitAnimatorPreset::Instance() {
    // Loaded at the first call; later calls return the same pointer.
    static UnitAnimatorPreset* instance = Assets::Load<UnitAnimatorPreset>("UnitAnimatorPreset");
    return instance;
}

const AnimationDuration* UnitAnimatorPreset::Find(std::string_view trigger, int index) const {
    for (const AnimationDurationsPack& pack : triggerDurations.triggerPacks) {
        if (pack.triggerName != trigger) continue;
        for (const AnimationDuration& duration : pack.durations) {
            if (duration.index == index) return &duration;
        }
        // A later pack with the same name isn't searched, even if it has the index.
        break;
    }
    Log::Error("Trigger " + std::string(trigger) + " " + std::to_string(index) + " not inited in animator preset");
    return nullptr;
}

float UnitAnimatorPreset::GetDuration(std::string_view trigger, int index) const {
    const AnimationDuration* found = Find(trigger, index);
    return found == nullptr ? 0 : found->duration;
}

float UnitAnimatorPreset::GetDurationAfterHit(std::string_view trigger, int index) const {
    const AnimationDuration* found = Find(trigger, index);
    return found == nullptr ? 0 : found->durationAfterHit;
}

int UnitAnimatorPreset::GetValidIndex(std::string_view key, int index) const {
    for (const AnimationDurationsPack& pack : triggerDurations.triggerPacks) {
        // An empty pack has nothing to draw from, so it is passed over as if the trigger were
        // unknown.
        if (pack.triggerName != key || pack.durations.empty()) continue;
        for (const AnimationDuration& duration : pack.durations) {
            if (duration.index == index) return index;
        }
        if (auto warning = DevLogs::Warning()) {
            warning.Log("[AbstractUnitAnimator] Can't find trigger " + std::string(key) + " with index " +
                        std::to_string(index));
        }
        int count = static_cast<int>(pack.durations.size());
        int place = RandomServiceProvider::GetDefault()->Range(0, count - 1);
        // The draw gives a place, not an index: with variants 0, 3 and 5, place 1 returns 3.
        return pack.durations[static_cast<std::size_t>(place)].index;
    }
    return index;
}

void UnitAnimatorPreset::AfterLoad() {
    std::vector<AnimationDurationsPack>& packs = triggerDurations.triggerPacks;
    for (const std::string& controller : controllers) {
        for (const TriggerVariant& variant : AnimatorController::Get(controller).Variants()) {
            auto pack = std::find_if(packs.begin(), packs.end(),
                                     [&](auto& known) { return known.triggerName == variant.Trigger; });
            // Takes the iterator that insert returns, since the old one is invalid once the vector
            // has grown.
            if (pack == packs.end()) pack = packs.insert(packs.end(), {variant.Trigger, {}});
            auto entry = std::find_if(pack->durations.begin(), pack->durations.end(),
                                      [&](auto& known) { return known.index == variant.Id; });
            if (entry == pack->durations.end()) {
                entry = pack->durations.insert(entry, {variant.Id, 0, 0, variant.Clip->Name()});
            }
            // Only gaps are filled, so times above zero in the file win. The duration comes first
            // because the next line uses it: 0.8 s with a check at 0.5 gives 0.4 + 0.12 = 0.52 s.
            if (entry->duration <= 0) entry->duration = variant.Seconds;
            if (entry->durationAfterHit <= 0) entry->durationAfterHit = UntilFollowed(*variant.Clip, entry->duration);
        }
    }
}

DESCRIBE(AnimationDuration, index, duration, durationAfterHit, clip)
DESCRIBE(AnimationDurationsPack, triggerName, durations)
DESCRIBE(UnitAnimatorPreset::AnimationsDurationList, triggerPacks)
DESCRIBE(UnitAnimatorPreset, controllers, CanStartIdleAnimation, defaultHits, defaultDefends, defaultEvasions,
         defaultDeaths, defaultStandUp, triggerDurations)

}  // namespace game
