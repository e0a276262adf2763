#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"
#include "game/units/attributes/Conditions.h"

namespace game {
using namespace engine;

/// One variant of an animation that a trigger starts.
struct AnimationDuration {
    AnimationDuration() = default;
    AnimationDuration(int index, float duration, float durationAfterHit, std::string clip)
        : index(index), duration(duration), durationAfterHit(durationAfterHit), clip(std::move(clip)) {}

    int index = 0;               // the value of the trigger's "…Id" parameter
    float duration = 0;          // s
    float durationAfterHit = 0;  // s, from its start: once it has hit, it counts as finished then
    std::string clip;            // what it was measured from

    DESCRIBED(AnimationDuration)
};

struct AnimationDurationsPack {
    std::string triggerName;
    std::vector<AnimationDuration> durations;

    DESCRIBED(AnimationDurationsPack)
};

/// How long the animations of a skin's controller take, and which it plays when nobody names one.
struct UnitAnimatorPreset {
    struct AnimationsDurationList {
        std::vector<AnimationDurationsPack> triggerPacks;

        DESCRIBED(AnimationsDurationList)
    };

    static constexpr float AfterHit = 0.12f;  // s: a blow that hit may be followed by the next one

    static UnitAnimatorPreset* Instance();  // the asset "UnitAnimatorPreset"

    /// 0, with an error in the log, for what it does not know: the first pack of that name counts.
    float GetDuration(std::string_view trigger, int index) const;
    float GetDurationAfterHit(std::string_view trigger, int index) const;
    /// The index itself when it is known, or when nothing is known of the trigger; else one that is.
    int GetValidIndex(std::string_view key, int index) const;

    /// Whatever the controllers can play and the file leaves out is measured from the clips.
    void AfterLoad();

    std::vector<std::string> controllers;
    std::shared_ptr<IUnitCondition> CanStartIdleAnimation;  // whether a special idle may begin; none: always
    std::vector<int> defaultHits{0, 1};
    std::vector<int> defaultDefends{0, 1, 2};
    std::vector<int> defaultEvasions{0};
    std::vector<int> defaultDeaths{0, 1};
    std::vector<int> defaultStandUp{0};
    AnimationsDurationList triggerDurations;

private:
    const AnimationDuration* Find(std::string_view trigger, int index) const;

    DESCRIBED(UnitAnimatorPreset)
};

}  // namespace game
