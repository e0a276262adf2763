/*
 * Plays single clips on objects and calls their events. Enabled players stand in one shared list,
 * which a frame hook goes through in the animation phase; Advance moves a player's time on, shows
 * the clip through Sample and then calls the events passed. Time is kept in seconds and isn't
 * wrapped or cut at the end, which is how Play and OnEnabled know that a clip has ended.
 */
#include "engine/animation/ClipPlayer.h"

#include <algorithm>
#include <cmath>
#include <exception>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/TrackTargets.h"
#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"

namespace engine {

struct ClipPlayers {
    static std::vector<ClipPlayer*>& All() {
        // Made on first use, so it doesn't depend on the order in which files set up their
        // statics.
        static std::vector<ClipPlayer*> all;
        return all;
    }
    static void AdvanceAll() {
        std::vector<ClipPlayer*>& all = All();
        // By index, and with the size read each time, because an event may enable a player and
        // make the vector move. Disabled ones become nullptr and keep the other indices valid;
        // they are erased after the loop.
        for (std::size_t i = 0; i < all.size(); ++i) {
            if (all[i] == nullptr || !all[i]->_isPlaying) continue;
            try {
                all[i]->Advance(all[i]->UsesRealTime ? Clock::RealDelta() : Clock::Delta());
            } catch (...) {
                Log::Exception(std::current_exception(), "clip player");
            }
        }
        std::erase(all, nullptr);
    }
};

namespace {

const FrameHook advance{FramePhase::Animation, &ClipPlayers::AdvanceAll};

}  // namespace

ClipPlayer::ClipPlayer() = default;
// Takes the player off the list, so that no pointer to it remains; harmless if it was disabled
// before.
ClipPlayer::~ClipPlayer() { OnDisabled(); }

/// The default clip restarts each time. A chosen one that has ended isn't shown again: otherwise a hint already
/// followed would return after every cutscene.
void ClipPlayer::OnEnabled() {
    ClipPlayers::All().push_back(this);
    const bool isDone = _hasChosen && !Loops() && _time >= Length();
    if (PlaysAtOnce && !isDone) Play();
}

void ClipPlayer::OnDisabled() {
    _isPlaying = false;
    auto found = std::find(ClipPlayers::All().begin(), ClipPlayers::All().end(), this);
    if (found != ClipPlayers::All().end()) *found = nullptr;
}

const AnimationClip* ClipPlayer::Clip() const {
    // Once SetClip has been called the default no longer counts, even if the clip chosen was
    // nullptr.
    if (!_hasChosen && !DefaultClip.empty()) return &AnimationClip::Get(DefaultClip);
    return _clip;
}

void ClipPlayer::SetClip(const AnimationClip* clip) {
    _hasChosen = true;
    if (clip != _clip) _time = 0;
    _clip = clip;
}

void ClipPlayer::Play() {
    if (Clip() == nullptr) return;
    // Only a clip that ran to its end starts over; one interrupted by disabling goes on from where
    // it was.
    if (!_isPlaying && !Loops() && _time >= Length()) _time = 0;
    _isPlaying = true;
}

bool ClipPlayer::Play(std::string_view name) {
    if (name != DefaultClip && std::find(Clips.begin(), Clips.end(), name) == Clips.end()) return false;
    SetClip(&AnimationClip::Get(name));
    _time = 0;
    Play();
    return true;
}

void ClipPlayer::Stop() {
    _isPlaying = false;
    _time = 0;
}

void ClipPlayer::Sample() {
    const AnimationClip* clip = Clip();
    if (clip == nullptr) return;
    float loops = NormalizedTime();
    // A looping clip at 2.25 shows 0.25; one that doesn't loop stays at its last moment.
    _targets.Apply(*clip, Object(), clip->Loops() ? loops - std::floor(loops) : std::clamp(loops, 0.0f, 1.0f));
}

float ClipPlayer::Length() const { return Clip() == nullptr ? 0 : Clip()->Length(); }
bool ClipPlayer::Loops() const { return Clip() != nullptr && Clip()->Loops(); }
float ClipPlayer::NormalizedTime() const { return Clip() == nullptr ? 0 : _time / Clip()->Length(); }
void ClipPlayer::SetNormalizedTime(float time) { _time = time * Length(); }

void ClipPlayer::Advance(float seconds) {
    const AnimationClip& clip = *Clip();
    float from = _time / clip.Length();
    _time += seconds;
    Sample();
    float to = _time / clip.Length();
    bool isOver = !clip.Loops() && to >= 1;
    if (isOver) _isPlaying = false;  // before the events, as one of them may play it again
    // Only this local value is raised, so _time still tells the real end. The events come after
    // Sample, so they find the object as it is at the new time.
    if (isOver) to += 1;             // includes events at the very end
    for (const ClipEvent& event : clip.Events()) {
        if (event.IsBetween(from, to, clip.Loops())) CallAnimationEvent(Object(), event.Name, event.Text);
    }
}

DESCRIBE(ClipPlayer, DefaultClip, Clips, PlaysAtOnce, UsesRealTime)

}  // namespace engine
