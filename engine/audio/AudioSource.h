#pragma once
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class SoundFile;
struct Voice;

enum class AudioRolloff : std::uint8_t { Logarithmic, Linear, Custom };
DESCRIBE_ENUM(AudioRolloff, Logarithmic, Linear, Custom)

/// Plays sounds from where it stands. The fields may be written at any time. Sounds run in real time, also without a
/// loudspeaker, so that they end when they should in every run.
class AudioSource : public Component {
public:
    AudioClip Clip;
    float Volume = 1;  // 0..1
    float Pitch = 1;   // and speed; 0 stands still
    bool IsMuted = false;
    bool Loops = false;
    bool PlaysAtOnce = false;  // when it gets active
    bool FallsIn = false;      // and then where others are who play the same: equal music from several places is one
    float SpatialBlend = 0;    // 0: the same everywhere; 1: from its place
    // these for one in space
    AudioRolloff Rolloff = AudioRolloff::Logarithmic;
    AnimationCurve RolloffCurve = AnimationCurve::Linear(0, 1, 1, 0);  // gain over the share of MaxDistance
    float MinDistance = 1;                                             // m, up to which it is as loud as it can be
    float MaxDistance = 100;                                           // m
    float DopplerLevel = 1;                                            // 0: none
    float Spread = 0;                                                  // degrees, how wide it is
    std::string Output;                                                // the mixer's group

    ~AudioSource() override;
    void Play();  // from the start
    void PlayDelayed(float seconds);
    /// Beside whatever plays; `factor` times the volume.
    void PlayOneShot(const AudioClip& clip, float factor = 1);
    void Stop();                                                   // all of it
    bool IsPlaying() const { return _main.IsOn; }                  // the clip, one-shots aside
    float Time() const { return static_cast<float>(_main.Time); }  // s, in the clip

    /// Once at a point, from an object of its own.
    static void PlayAt(const AudioClip& clip, Vector3 position, float volume = 1, std::string output = {});
    static std::vector<AudioSource*> All();  // that are on

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class AudioSources;
    struct Run {
        const SoundFile* File = nullptr;
        double Time = 0;  // s, in the recording
        float Delay = 0;  // s
        float Factor = 1;
        int Number = 0;  // tells runs apart
        bool IsOn = false;
        bool IsNew = true;  // began in this frame
    };
    void FallIn();
    Run Begin(const AudioClip& clip, float factor, float delay) const;
    void Advance(Run& run, float seconds, bool loops) const;
    void Speak(const Run& run, bool loops, std::vector<Voice>& voices) const;

    Run _main;
    std::vector<Run> _shots;
    Vector3 _lastPosition{0};
    float _doppler = 1;
    bool _hasPlace = false;
    DESCRIBED(AudioSource)
};

}  // namespace engine
