#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/SoundFile.h"
#include "engine/base/JsonWriter.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Application.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(AudioSource, Clip, Volume, Pitch, IsMuted, Loops, PlaysAtOnce, FallsIn, SpatialBlend, Rolloff, RolloffCurve,
         MinDistance, MaxDistance, DopplerLevel, Spread, Output)

/// All active sources, and their update each frame.
class AudioSources {
public:
    static std::vector<AudioSource*>& All() {
        static auto& all = *new std::vector<AudioSource*>;
        return all;
    }
    static void Hear() {
        Ears& ears = Present();
        const Transform* listener = AudioListener::Present();
        Vector3 before = ears.Position;
        ears.IsThere = listener != nullptr;
        if (listener != nullptr) {
            ears.Position = listener->Position();
            ears.Rotation = listener->Rotation();
        }
        ears.Velocity = VelocityOf(before, ears.Position);

        static std::vector<Voice> voices;
        voices.clear();
        float seconds = Clock::RealDelta();
        const bool isPaused = Clock::TimeScale() == 0, isAway = !Application::HasFocus();
        for (AudioSource* source : All()) {
            if (isAway) continue;                                // the player is in another window
            if (isPaused && source->SpatialBlend > 0) continue;  // the world is frozen; music and windows go on
            if (!source->_main.IsOn && source->_shots.empty()) {
                source->_hasPlace = false;
                continue;
            }
            Vector3 position = source->GetTransform().Position();
            source->_doppler = source->_hasPlace ? Doppler(*source, VelocityOf(source->_lastPosition, position)) : 1;
            source->_lastPosition = position;
            source->_hasPlace = true;
            source->Advance(source->_main, seconds, source->Loops);
            source->Speak(source->_main, source->Loops, voices);
            for (AudioSource::Run& shot : source->_shots) {
                source->Advance(shot, seconds, false);
                source->Speak(shot, false, voices);
            }
            std::erase_if(source->_shots, [](const AudioSource::Run& shot) { return !shot.IsOn; });
        }
        AudioOutput::Show(voices);
    }

    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (const AudioSource* source : All()) {
            if (source->IsPlaying()) names.emplace_back(source->Clip.Value().value_or(""));
            for (const AudioSource::Run& shot : source->_shots) {
                if (shot.IsOn) names.push_back(shot.File->Name());
            }
        }
        return names;
    }

    struct Ears {
        Vector3 Position{0}, Velocity{0};
        Quaternion Rotation{1, 0, 0, 0};
        bool IsThere = false;
    };
    static Ears& Present() {
        static Ears ears;
        return ears;
    }

private:
    static Vector3 VelocityOf(Vector3 from, Vector3 to) {
        constexpr float Fastest = 120;  // m/s: faster is a teleport, not a movement
        Vector3 velocity = Clock::RealDelta() > 0 ? (to - from) / Clock::RealDelta() : Vector3{0};
        return glm::length(velocity) > Fastest ? Vector3{0} : velocity;
    }
    static float Doppler(const AudioSource& source, Vector3 velocity) {
        constexpr float SpeedOfSound = 343;
        Vector3 way = source.GetTransform().Position() - Present().Position;
        float distance = glm::length(way);
        if (distance < 0.1f || source.DopplerLevel <= 0) return 1;
        float apart = glm::dot(velocity - Present().Velocity, way / distance);  // m/s
        return std::clamp(1 - apart / SpeedOfSound * source.DopplerLevel * source.SpatialBlend, 0.5f, 2.0f);
    }
};

namespace {

const FrameHook s_hear{FramePhase::AfterLateUpdate, &AudioSources::Hear};

/// All sounds playing, or whether the given one is: StepGrass also matches StepGrass1 and so on.
std::string DescribeSounds(IObjectResolver&, std::string_view wanted) {
    const std::vector<std::string> names = AudioSources::Names();
    const auto isWanted = [wanted](std::string_view name) {
        return name == wanted || name.substr(0, name.find_last_not_of("0123456789") + 1) == wanted;
    };
    if (!wanted.empty()) return std::ranges::any_of(names, isWanted) ? "true" : "false";
    return WriteJson(names);
}
const Query s_sounds{"sounds", "the sounds playing now", &DescribeSounds};

}  // namespace

AudioSource::~AudioSource() { std::erase(AudioSources::All(), this); }
std::vector<AudioSource*> AudioSource::All() { return AudioSources::All(); }

void AudioSource::OnEnabled() {
    AudioSources::All().push_back(this);
    _hasPlace = false;
    if (PlaysAtOnce) Play();
    if (PlaysAtOnce && FallsIn) FallIn();
}
void AudioSource::FallIn() {
    for (const AudioSource* other : AudioSources::All()) {
        if (other != this && other->_main.IsOn && other->_main.File == _main.File) _main.Time = other->_main.Time;
    }
}
void AudioSource::OnDisabled() {
    std::erase(AudioSources::All(), this);
    Stop();
}

AudioSource::Run AudioSource::Begin(const AudioClip& clip, float factor, float delay) const {
    static int number = 0;
    Run run;
    run.File = IsActiveAndEnabled() ? SoundFile::Find(clip) : nullptr;
    run.IsOn = run.File != nullptr;
    run.Factor = factor;
    run.Delay = delay;
    run.Number = ++number;
    return run;
}

void AudioSource::Play() { PlayDelayed(0); }
void AudioSource::PlayDelayed(float seconds) { _main = Begin(Clip, 1, std::max(seconds, 0.0f)); }
void AudioSource::PlayOneShot(const AudioClip& clip, float factor) {
    if (Run run = Begin(clip, factor, 0); run.IsOn) _shots.push_back(run);
}
void AudioSource::Stop() {
    _main.IsOn = false;
    _shots.clear();
}

void AudioSource::PlayAt(const AudioClip& clip, Vector3 position, float volume, std::string output) {
    const SoundFile* file = SoundFile::Find(clip);
    if (file == nullptr) return;
    SceneObject* object = SceneObject::Create("Sound");
    object->GetTransform().SetPosition(position);
    auto* source = object->Add<AudioSource>();
    source->SpatialBlend = 1;
    source->Output = std::move(output);
    source->PlayOneShot(clip, volume);
    object->Destroy(file->Length() + 0.1f);
}

void AudioSource::Advance(Run& run, float seconds, bool loops) const {
    if (!run.IsOn || std::exchange(run.IsNew, false)) return;
    if (run.Delay > 0) {
        run.Delay -= seconds;
        if (run.Delay > 0) return;
        seconds = -run.Delay;
    }
    run.Time += static_cast<double>(seconds) * std::max(Pitch, 0.0f) * _doppler;
    if (run.Time < run.File->Length()) return;
    if (loops) {
        run.Time = std::fmod(run.Time, run.File->Length());
    } else {
        run.IsOn = false;
    }
}

void AudioSource::Speak(const Run& run, bool loops, std::vector<Voice>& voices) const {
    constexpr float Slowest = 0.02f;
    float pitch = Pitch * _doppler;
    if (!run.IsOn || run.Delay > 0 || IsMuted || pitch < Slowest) return;
    const AudioSources::Ears& ears = AudioSources::Present();
    if (!ears.IsThere && SpatialBlend > 0) return;

    Voice voice{.Number = run.Number, .File = run.File, .Time = run.Time, .Loops = loops, .Pitch = pitch};
    voice.Gain = Volume * run.Factor * AudioMixer::Main().GainOf(Output);
    if (SpatialBlend > 0) {
        Vector3 way = GetTransform().Position() - ears.Position;
        float distance = glm::length(way), gain = 1;
        switch (Rolloff) {
            case AudioRolloff::Logarithmic:
                gain = distance > MinDistance ? std::max(MinDistance, 0.01f) / std::min(distance, MaxDistance) : 1;
                break;
            case AudioRolloff::Linear:
                gain = MaxDistance > MinDistance
                           ? std::clamp((MaxDistance - distance) / (MaxDistance - MinDistance), 0.0f, 1.0f)
                           : distance <= MinDistance;
                break;
            case AudioRolloff::Custom:
                gain = RolloffCurve.Evaluate(MaxDistance > 0 ? distance / MaxDistance : 0);
                break;
        }
        voice.Gain *= 1 + (gain - 1) * SpatialBlend;
        // A very near sound comes from all around.
        if (distance > 0) {
            Quaternion back(ears.Rotation.w, -ears.Rotation.x, -ears.Rotation.y, -ears.Rotation.z);
            voice.Direction = back * (way / std::max(distance, 1.0f)) * SpatialBlend;
        }
        constexpr float Smallest = 0.95f;  // both ears hear each sound, though not equally
        voice.Radius = std::max(Smallest, std::sin(std::clamp(Spread, 0.0f, 180.0f) * 0.00872664626f));
    }
    if (voice.Gain > 0) voices.push_back(voice);
}

}  // namespace engine
