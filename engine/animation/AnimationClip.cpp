#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/ClipReader.h"
#include "engine/base/Errors.h"

namespace engine {

bool ClipEvent::IsBetween(float from, float to, bool loops) const {
    float at = loops ? Time + std::ceil(from - Time) : Time;
    return at >= from && at < to;
}

AnimationClip::AnimationClip() = default;
AnimationClip::~AnimationClip() = default;

const AnimationClip* AnimationClip::Find(std::string_view name) {
    static const ClipReader::Clips clips = [] {
        ClipReader::Clips read;
        ClipReader reader(read);
        for (const std::string& file : AnimationFiles(".clips")) reader.Read(ReadAnimationFile(file), file);
        return read;
    }();
    auto found = clips.find(name);
    return found == clips.end() ? nullptr : found->second.get();
}

const AnimationClip& AnimationClip::Get(std::string_view name) {
    const AnimationClip* clip = Find(name);
    if (clip == nullptr) throw Error("There is no animation clip " + std::string(name));
    return *clip;
}

void AnimationClip::Sample(float time, Pose& pose) const {
    float at = std::clamp(time, 0.0f, 1.0f) * static_cast<float>(_poses.size() - 1);
    std::size_t index = std::min(static_cast<std::size_t>(at), _poses.size() - 2);
    const Pose &a = _poses[index], &b = _poses[index + 1];
    float u = at - static_cast<float>(index);
    // Neighbours are so close that the turns needn't be normalised here: blending and writing the bones do it.
    for (int i = 0; i < Pose::JointCount; ++i) pose.Turns[i] = a.Turns[i] * (1 - u) + b.Turns[i] * u;
    pose.HipsAt = a.HipsAt + (b.HipsAt - a.HipsAt) * u;
    for (int foot = 0; foot < 2; ++foot) pose.FeetAt[foot] = a.FeetAt[foot] + (b.FeetAt[foot] - a.FeetAt[foot]) * u;
}

Vector3 AnimationClip::RootAt(float time) const {
    if (_root.empty()) return Vector3{0};
    float at = std::clamp(time, 0.0f, 1.0f) * static_cast<float>(_root.size() - 1);
    std::size_t index = std::min(static_cast<std::size_t>(at), _root.size() - 2);
    return _root[index] + (_root[index + 1] - _root[index]) * (at - static_cast<float>(index));
}

}  // namespace engine
