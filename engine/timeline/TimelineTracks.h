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

/// Moves an object on a smooth way through its keys, and sets the camera that may be on it. A body gets the speed of
/// its way, so that wheels turn and dust flies.
class PoseTrack final : public TimelineTrack {
public:
    struct Key {
        float Time = 0;                 // s
        Vector3 Position{0};            // m, seen from the player's object
        Vector3 Turn{0};                // degrees; 370 is once round and 10
        std::optional<Vector3> LookAt;  // in place of the turn: a point that it faces; all keys up to a cut have one
        float FieldOfView = 0;          // degrees; 0: as it is
        bool IsCut = false;             // there at once, not on the way from the key before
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

/// Lets a person or thing play clips. They go over what its animator shows by itself.
class AnimationTrack final : public TimelineTrack {
public:
    struct Part {
        std::string Clip;
        float Start = 0;    // s
        float Length = 0;   // s, 0: once through the clip
        float From = 0;     // s, where in the clip it begins
        float Fade = 0.2f;  // s, in from what was before, and out when nothing follows at once
        float Speed = 1;
        DESCRIBED(Part)
    };
    std::vector<Part> Parts;  // in the order of time

    float Length() const override;
    TimelineTarget Choose(SceneObject& object) const override;
    void Show(SceneObject& object, const Transform& origin, float time) const override;
    void AfterLoad();

private:
    std::vector<const AnimationClip*> _clips;
    DESCRIBED(AnimationTrack)
};

/// Switches an object on for some stretches of time, and off between them.
class ActivationTrack final : public TimelineTrack {
public:
    std::vector<Vector2> Spans;  // s: from, to
    float Length() const override { return Spans.empty() ? 0 : Spans.back().y; }
    void Show(SceneObject& object, const Transform& origin, float time) const override;
    DESCRIBED(ActivationTrack)
};

/// Any property that clips can move, too: "alpha", "scale", …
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
