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

/// Plays sounds from its position. The fields may be written at any time. Sounds run in real time, even without a
/// loudspeaker, so they always end when they should.
class AudioSource : public Component {
public:
    AudioClip Clip;
    float Volume = 1;  // 0..1
    float Pitch = 1;   // and speed; 0 stops it
    bool IsMuted = false;
    bool Loops = false;
    bool PlaysAtOnce = false;  // on activation
    bool FallsIn = false;      // then joins in with other sources playing the same: music from several places stays in
                               // time
    float SpatialBlend = 0;    // 0: the same everywhere; 1: from its place
    // the following only matter for a sound in space
    AudioRolloff Rolloff = AudioRolloff::Logarithmic;
    AnimationCurve RolloffCurve = AnimationCurve::Linear(0, 1, 1, 0);  // gain over the share of MaxDistance
    float MinDistance = 1;                                             // m, up to which it has its full volume
    float MaxDistance = 100;                                           // m
    float DopplerLevel = 1;                                            // 0: none
    float Spread = 0;                                                  // degrees, how wide it is
    std::string Output;                                                // the mixer's group

    ~AudioSource() override;
    void Play();  // from the start
    void PlayDelayed(float seconds);
    /// On top of whatever is playing; `factor` times the volume.
    void PlayOneShot(const AudioClip& clip, float factor = 1);
    void Stop();                                                   // including one-shots
    bool IsPlaying() const { return _main.IsOn; }                  // the clip, not one-shots
    float Time() const { return static_cast<float>(_main.Time); }  // s, in the clip

    /// Plays once at a point, from a temporary object.
    static void PlayAt(const AudioClip& clip, Vector3 position, float volume = 1, std::string output = {});
    static std::vector<AudioSource*> All();  // active ones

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
        int Number = 0;  // identifies the run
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
