#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/KeyCurve.h"
#include "engine/animation/Pose.h"

namespace engine {

class AnimatedProperty;

/// A point in a clip with a name. In an animator's state it becomes the state's event of that name; a `call` goes to
/// the components beside the animator or player, as Component::OnAnimationEvent.
struct ClipEvent {
    std::string Name, Text;
    float Time = 0;  // share of the clip
    bool IsCall = false;

    /// Whether it lies in this part of the way, given in clips: once per loop, however the steps fall.
    bool IsBetween(float from, float to, bool loops) const;
};

/// Some object's property over time: "Panel/Arrow", alpha.
struct ClipTrack {
    std::string Path;  // below the player's object; empty: that object
    const AnimatedProperty* Property = nullptr;
    KeyCurve Values;
};

/// Authored movement: of a person, of other objects by tracks, or both. Read from the clip files of content/animation/,
/// whose first lines explain the form; an asset, so it lives until the program ends.
class AnimationClip {
public:
    AnimationClip();
    ~AnimationClip();
    AnimationClip(const AnimationClip&) = delete;
    AnimationClip& operator=(const AnimationClip&) = delete;

    /// By name, of all clip files; an unknown one is an error.
    static const AnimationClip& Get(std::string_view name);
    static const AnimationClip* Find(std::string_view name);

    const std::string& Name() const { return _name; }
    float Length() const { return _length; }  // s
    bool Loops() const { return _loops; }
    bool IsGait() const { return _isGait; }  // a step of each foot: gaits blend on one common phase
    bool IsOfPerson() const { return !_poses.empty(); }
    float RootSpeed() const { return _rootSpeed; }  // m/s, of a gait; other clips move by RootAt
    std::span<const ClipEvent> Events() const { return _events; }
    std::span<const ClipTrack> Tracks() const { return _tracks; }

    // `time`: share of the clip, 0 to 1
    void Sample(float time, Pose& pose) const;
    Vector3 RootAt(float time) const;  // m, from the start

private:
    friend class ClipReader;
    std::string _name;
    float _length = 1, _rootSpeed = 0;
    bool _loops = false, _isGait = false;
    std::vector<Pose> _poses;  // evenly spread, first and last included
    std::vector<Vector3> _root;
    std::vector<ClipEvent> _events;
    std::vector<ClipTrack> _tracks;
};

}  // namespace engine
