#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/KeyCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/timeline/Timeline.h"

namespace engine {

class AnimatedProperty;
class AnimationClip;

/// Moves an object on a smooth path through its keys, and controls the camera that may be on it. A body gets a matching
/// speed, so wheels turn and dust flies.
class PoseTrack final : public TimelineTrack {
public:
    struct Key {
        float Time = 0;                 // s
        Vector3 Position{0};            // m, relative to the player's object
        Vector3 Turn{0};                // degrees; 370 is one full turn and 10
        std::optional<Vector3> LookAt;  // instead of the turn: a point that it faces; all keys up to a cut need one
        float FieldOfView = 0;          // degrees; 0: unchanged
        bool IsCut = false;             // jumps there instead of moving from the key before
        DESCRIBED(Key)
    };
    std::vector<Key> Keys;

    float Length() const override { return Keys.empty() ? 0 : Keys.back().Time; }
    void Show(SceneObject& object, const Transform& origin, float time) const override;
    void AfterLoad();

private:
    struct Shot {
        float Start = 0;
        KeyCurve Position, Turn, LookAt, FieldOfView;
    };
    std::vector<Shot> _shots;
    DESCRIBED(PoseTrack)
};

/// Makes a person or thing play clips, which override its animator.
class AnimationTrack final : public TimelineTrack {
public:
    struct Part {
        std::string Clip;
        float Start = 0;    // s
        float Length = 0;   // s, 0: once through the clip
        float From = 0;     // s, where it starts in the clip
        float Fade = 0.2f;  // s, for fading in, and for fading out unless another part follows at once
        float Speed = 1;
        DESCRIBED(Part)
    };
    std::vector<Part> Parts;  // in order of time

    float Length() const override;
    TimelineTarget Choose(SceneObject& object) const override;
    void Show(SceneObject& object, const Transform& origin, float time) const override;
    void AfterLoad();

private:
    std::vector<const AnimationClip*> _clips;
    DESCRIBED(AnimationTrack)
};

/// Switches an object on for some periods, and off between them.
class ActivationTrack final : public TimelineTrack {
public:
    std::vector<Vector2> Spans;  // s: from, to
    float Length() const override { return Spans.empty() ? 0 : Spans.back().y; }
    void Show(SceneObject& object, const Transform& origin, float time) const override;
    DESCRIBED(ActivationTrack)
};

/// Any property that clips can animate: "alpha", "scale", …
class PropertyTrack final : public TimelineTrack {
public:
    struct Key {
        float Time = 0;  // s
        Vector3 Value{0};
        DESCRIBED(Key)
    };
    std::string Path;  // of the node below the object; empty: itself
    std::string Property;
    std::vector<Key> Keys;

    float Length() const override { return Keys.empty() ? 0 : Keys.back().Time; }
    void Show(SceneObject& object, const Transform& origin, float time) const override;
    void AfterLoad();

private:
    const AnimatedProperty* _property = nullptr;
    KeyCurve _values;
    DESCRIBED(PropertyTrack)
};

}  // namespace engine
