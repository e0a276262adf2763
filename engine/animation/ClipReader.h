#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/StatementReader.h"

namespace engine {

/// Turns clip files into clips: curves of channels become evenly spaced poses, so playback only needs those.
class ClipReader {
public:
    using Clips = std::map<std::string, std::unique_ptr<AnimationClip>, std::less<>>;
    explicit ClipReader(Clips& clips) : _clips(clips) {}
    void Read(std::string_view text, std::string_view file);

private:
    /// The body's middle first; of each pair of limbs, the left one first.
    enum Channel {
        Hip,
        HipTurn,
        Torso,
        Head,
        Root,
        Arm,
        Fore = Arm + 2,
        Hand = Fore + 2,
        Foot = Hand + 2,
        Roll = Foot + 2,
        ChannelCount = Roll + 2
    };
    using Curves = std::array<KeyCurve, ChannelCount>;

    static bool IsPlace(int channel) {
        return channel == Hip || channel == Root || channel == Foot || channel == Foot + 1;
    }
    static Vector3 Mirrored(int channel, Vector3 value);
    static KeyCurve Mirrored(int channel, KeyCurve curve);

    void Begin(const Statement& line);
    void End();
    void ReadChannel(const Statement& line);
    void ReadEvent(const Statement& line);
    void ReadTrack(const Statement& line);
    static KeyCurve ReadKeys(const Statement& line, std::size_t first);
    void StepWithBothFeet();
    void BakePoses();
    Pose PoseAt(float time) const;

    Clips& _clips;
    std::map<std::string, Curves, std::less<>> _curves;  // of the clips read so far, as others may build on them
    std::unique_ptr<AnimationClip> _clip;
    Curves _now;
    std::array<bool, ChannelCount> _isOwn{};  // not copied from another clip
};

}  // namespace engine
