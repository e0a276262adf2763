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

/// A named point in a clip. In an animator's state it raises the state's event of that name; a `call` calls
/// Component::OnAnimationEvent on the components beside the animator or player.
struct ClipEvent {
    std::string Name, Text;
    float Time = 0;  // share of the clip
    bool IsCall = false;

    /// Whether it lies between these two times, given in clips: once per loop, however long the steps are.
    bool IsBetween(float from, float to, bool loops) const;
};

/// An object's property over time: "Panel/Arrow", alpha.
struct ClipTrack {
    std::string Path;  // below the player's object; empty: that object
    const AnimatedProperty* Property = nullptr;
    KeyCurve Values;
};

/// Authored movement: of a person, of other objects by tracks, or both. Read from the clip files in content/animation/,
/// which explain their format in their first lines. An asset, so it lives until the program ends.
class AnimationClip {
public:
    AnimationClip();
    ~AnimationClip();
    AnimationClip(const AnimationClip&) = delete;
    AnimationClip& operator=(const AnimationClip&) = delete;

    /// By name, from all clip files; throws if unknown.
    static const AnimationClip& Get(std::string_view name);
    static const AnimationClip* Find(std::string_view name);

    const std::string& Name() const { return _name; }
    float Length() const { return _length; }  // s
    bool Loops() const { return _loops; }
    bool IsGait() const { return _isGait; }  // one step of each foot: gaits share a common phase when blending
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
    std::vector<Pose> _poses;  // evenly spaced, including the first and last
    std::vector<Vector3> _root;
    std::vector<ClipEvent> _events;
    std::vector<ClipTrack> _tracks;
};

}  // namespace engine
