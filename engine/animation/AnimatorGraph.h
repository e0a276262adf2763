#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/animation/AnimatorController.h"
#include "engine/animation/StateBehaviour.h"

namespace engine {

class AnimationClip;

/// A controller as the animator runs it: names are resolved to numbers.
struct AnimatorGraph {
    /// One clip, or several that share the weight by a parameter's value.
    struct Motion {
        struct Child {
            float At = 0;
            int Motion = 0;
        };
        const AnimationClip* Clip = nullptr;
        int Parameter = -1;
        bool IsPicked = false;  // only the nearest child, with a short fade in between
        std::vector<Child> Children;
    };
    struct Condition {
        enum class Kind : std::uint8_t {
            Equal,
            NotEqual,
            Less,
            Greater,  // a parameter and a value; a trigger is greater than 0
            After,    // seconds in this state
            Past,     // place in its loops
            Stride,   // the step's phase lies between Value and Other, over the seam when need be
            Drops,    // fell below Value in this frame, after Other seconds above
            Rises     // more than in the last frame
        };
        Kind Test = Kind::Equal;
        int Parameter = -1, Memory = -1;
        float Value = 0, Other = 0;
    };
    struct Transition {
        int To = 0;
        float Fade = 0.15f;  // s
        float At = 0;        // place in the new state's loop
        bool LandsOnFeet = false;
        bool IsWhenOver = false;
        std::vector<Condition> When;
        // Most belong to a block with one trigger: while that is not set, all before BlockEnd are closed.
        int Trigger = -1;
        std::size_t BlockEnd = 0;
    };
    struct Behaviour {
        StateBehaviourKind::Make Make = nullptr;
        std::vector<std::string> Words;
    };
    struct State {
        std::string Name;
        int Hash = 0;
        int Motion = -1;  // none: the layers below show through
        float Speed = 1;
        int SpeedParameter = -1, SideParameter = -1, ForwardParameter = -1;
        std::vector<Transition> Transitions;
        std::vector<Behaviour> Behaviours;
    };
    struct Layer {
        std::string Name;
        float Weight = 1;
        std::uint32_t Joints = 0;   // of Pose::Joint
        bool IsAdded = false;       // on top of what is below, not in its place
        std::vector<State> States;  // begins with the first
        std::vector<Transition> FromAny;
    };

    std::vector<AnimatorParameter> Parameters;
    std::vector<int> Hashes;  // of the parameters
    std::vector<Motion> Motions;
    std::vector<Layer> Layers;
    std::vector<TriggerVariant> Variants;
    /// For conditions that look back: how long a parameter was above a value.
    struct Memory {
        int Parameter = -1;
        float Value = 0;
    };
    std::vector<Memory> Memories;
    int GroundParameter = -1, CarriedParameter = -1, LeanParameter = -1;
    bool IsOfPerson = false;  // has clips that need bones
    float StartPhase = 0;     // of the step with which a standing person sets off

    int FindParameter(int hash) const {
        for (std::size_t i = 0; i < Hashes.size(); ++i) {
            if (Hashes[i] == hash) return static_cast<int>(i);
        }
        return -1;
    }
};

}  // namespace engine
