#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/animation/AnimatorController.h"
#include "engine/animation/StateBehaviour.h"

namespace engine {

class AnimationClip;

/// A controller as the animator runs it: with names resolved to numbers.
struct AnimatorGraph {
    /// One clip, or several blended by a parameter's value.
    struct Motion {
        struct Child {
            float At = 0;
            int Motion = 0;
        };
        const AnimationClip* Clip = nullptr;
        int Parameter = -1;
        bool IsPicked = false;  // plays only the nearest child, with a short fade between them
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
            Stride,   // the phase is between Value and Other, across the seam if Value is greater
            Drops,    // fell below Value in this frame, after Other seconds above it
            Rises     // is greater than in the last frame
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
        // Most belong to a block with one trigger: while it isn't set, all transitions before BlockEnd are closed.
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
        int FirstBehaviour = 0;  // among those of all states
    };
    struct Layer {
        std::string Name;
        float Weight = 1;
        std::uint32_t Joints = 0;   // of Pose::Joint
        bool IsAdded = false;       // added to the layers below instead of replacing them
        std::vector<State> States;  // starts in the first one
        std::vector<Transition> FromAny;
    };

    std::vector<AnimatorParameter> Parameters;
    std::vector<int> Hashes;  // of the parameters
    std::vector<Motion> Motions;
    std::vector<Layer> Layers;
    std::vector<TriggerVariant> Variants;
    /// For conditions that depend on the past: how long a parameter was above a value.
    struct Memory {
        int Parameter = -1;
        float Value = 0;
    };
    std::vector<Memory> Memories;
    int GroundParameter = -1, CarriedParameter = -1, LeanParameter = -1;
    bool IsOfPerson = false;  // has clips that need bones
    float StartPhase = 0;     // of the step with which a standing person starts walking

    int FindParameter(int hash) const {
        for (std::size_t i = 0; i < Hashes.size(); ++i) {
            if (Hashes[i] == hash) return static_cast<int>(i);
        }
        return -1;
    }
};

}  // namespace engine
