#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"
#include "game/units/attributes/Conditions.h"

namespace game {
using namespace engine;

/// One variant of a triggered animation.
struct AnimationDuration {
    AnimationDuration() = default;
    AnimationDuration(int index, float duration, float durationAfterHit, std::string clip)
        : index(index), duration(duration), durationAfterHit(durationAfterHit), clip(std::move(clip)) {}

    int index = 0;               // the value of the trigger's "…Id" parameter
    float duration = 0;          // s
    float durationAfterHit = 0;  // s from the start: if the blow hit, it counts as finished by then
    std::string clip;            // the clip it was measured from

    DESCRIBED(AnimationDuration)
};

struct AnimationDurationsPack {
    std::string triggerName;
    std::vector<AnimationDuration> durations;

    DESCRIBED(AnimationDurationsPack)
};

/// How long the animations of a skin's controller take, and which variants exist.
struct UnitAnimatorPreset {
    struct AnimationsDurationList {
        std::vector<AnimationDurationsPack> triggerPacks;

        DESCRIBED(AnimationsDurationList)
    };

    static constexpr float AfterHit = 0.12f;  // s: after this, the next blow can follow one that hit

    static UnitAnimatorPreset* Instance();  // the asset "UnitAnimatorPreset"

    /// For unknown animations it returns 0 and logs an error. The first pack of that name counts.
    float GetDuration(std::string_view trigger, int index) const;
    float GetDurationAfterHit(std::string_view trigger, int index) const;
    /// Returns the index if it is known, or if the trigger isn't; otherwise one that is known.
    int GetValidIndex(std::string_view key, int index) const;

    /// Animations that the controllers can play but the file leaves out are measured from the clips.
    void AfterLoad();

    std::vector<std::string> controllers;
    std::shared_ptr<IUnitCondition> CanStartIdleAnimation;  // whether a special idle can start; none: always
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
